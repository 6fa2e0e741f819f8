#include "library/Covers.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/Picture.h"
#include "runtime/system/Files.h"
#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QDir>
#include <QNetworkReply>
#include <QSet>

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

// The covers on their way: a screen may ask for one again before it is there.
QSet<QString>& awaited()
{
    static QSet<QString> names;
    return names;
}

void ended(const QString& image, bool isThere)
{
    awaited().remove(image);
    arrivals().dispatch(isThere ? ARRIVED : MISSING, image);
}

void fetch(const QString& image, const QUrl& address, const QString& file)
{
    if (awaited().contains(image))
        return;
    awaited().insert(image);
    auto* network = runtime::http::get(address);
    QObject::connect(network, &QNetworkReply::finished, network, [network, image, file] {
        network->deleteLater();
        if (!runtime::http::isSuccess(*network))
            return ended(image, false);
        runtime::inBackground(
            arrivals(), [bytes = network->readAll(), file] { return keep(bytes, file); },
            [image](bool isKept) { ended(image, isKept); });
    });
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
        fetch(image, address, file);
    return address.toString(QUrl::FullyEncoded);
}

runtime::EventDispatcher& arrivals()
{
    static runtime::EventDispatcher all;
    return all;
}

} // namespace library::Covers
