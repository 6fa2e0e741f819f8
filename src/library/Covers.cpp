#include "library/Covers.h"

#include "library/Addresses.h"
#include "library/Http.h"
#include "runtime/system/Folders.h"

#include <QDir>
#include <QImage>
#include <QNetworkReply>
#include <QSaveFile>
#include <QThreadPool>

namespace library::Covers {

namespace {
QString folder()
{
    return runtime::Folders::storage() + "/thumb/";
}

// None when the name leads out of the folder of the covers.
QString fileOf(const QString& image)
{
    const auto file = QDir::cleanPath(folder() + image);
    return file.startsWith(QDir::cleanPath(folder()) + u'/') ? file : QString();
}

// What doesn't decode as a picture is no cover: sign-in pages and cut answers come here as well.
void keep(const QByteArray& bytes, const QString& file)
{
    if (QImage::fromData(bytes).isNull())
        return;
    QDir().mkpath(QFileInfo(file).path());
    QSaveFile cover(file);
    if (cover.open(QIODevice::WriteOnly) && cover.write(bytes) == bytes.size())
        cover.commit();
}

void fetch(const QUrl& address, const QString& file)
{
    auto* network = http::get(address);
    QObject::connect(network, &QNetworkReply::finished, network, [network, file] {
        network->deleteLater();
        if (http::isSuccess(*network))
            QThreadPool::globalInstance()->start([bytes = network->readAll(), file] { keep(bytes, file); });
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

    const QUrl address(Addresses::covers() + image);
    if (!file.isEmpty())
        fetch(address, file);
    return address.toString(QUrl::FullyEncoded);
}

} // namespace library::Covers
