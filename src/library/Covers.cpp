#include "library/Covers.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/Picture.h"
#include "runtime/system/Files.h"
#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QDir>
#include <QNetworkReply>

#include <algorithm>

namespace library::Covers {

namespace {
QString folder()
{
    return runtime::storageFolder() + "/thumb/";
}

// None when the name leads out of the folder of the covers.
QString fileOf(const QString& image)
{
    const auto file = QDir::cleanPath(folder() + image);
    return file.startsWith(QDir::cleanPath(folder()) + u'/') ? file : QString();
}

// What can't be read as a picture is no cover: sign-in pages and cut answers come here as well.
bool keep(const QByteArray& bytes, const QString& file)
{
    return runtime::Picture::read(bytes) && runtime::writeFile(file, bytes);
}

struct Cover {
    QString image;
    QUrl address;
    QString file;
};

// Packages may come from the same server, and Qt has six connections to each.
constexpr int MostAtATime = 4;

// The first of them are on their way. A screen may ask for one again before it is there.
QList<Cover>& awaited()
{
    static QList<Cover> covers;
    return covers;
}

void fetch(const Cover& cover);

void ended(const QString& image, bool isThere)
{
    awaited().removeIf([&](const Cover& cover) { return cover.image == image; });
    if (awaited().size() >= MostAtATime)
        fetch(awaited()[MostAtATime - 1]);
    arrivals().dispatch(isThere ? ARRIVED : MISSING, image);
}

void fetch(const Cover& cover)
{
    auto* network = runtime::http::get(cover.address);
    QObject::connect(network, &QNetworkReply::finished, network, [network, cover] {
        network->deleteLater();
        if (!runtime::http::isSuccess(*network))
            return ended(cover.image, false);
        runtime::inBackground(
            arrivals(), [bytes = network->readAll(), file = cover.file] { return keep(bytes, file); },
            [image = cover.image](bool isKept) { ended(image, isKept); });
    });
}

void await(const Cover& cover)
{
    const auto isSame = [&](const Cover& other) {
        return other.image == cover.image;
    };
    if (std::ranges::any_of(awaited(), isSame))
        return;
    awaited().append(cover);
    if (awaited().size() <= MostAtATime)
        fetch(cover);
}
} // namespace

QString addressOf(const QString& image)
{
    if (image.isEmpty())
        return {};

    const auto file = fileOf(image);
    if (QFileInfo(file).isFile())
        return QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded);

    const auto server = runtime::serverSetting("TESSARO_COVERS_URL", "https://covers.tessaro.example");
    const QUrl address(server + "/media/imgArticle" + image);
    if (!file.isEmpty())
        await({ image, address, file });
    return address.toString(QUrl::FullyEncoded);
}

runtime::EventDispatcher& arrivals()
{
    static runtime::EventDispatcher all;
    return all;
}

} // namespace library::Covers
