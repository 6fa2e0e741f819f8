#include "library/Covers.h"

#include "library/Addresses.h"
#include "library/Http.h"
#include "library/PartFile.h"
#include "library/Settings.h"

#include <QDir>
#include <QImage>
#include <QNetworkReply>
#include <QThreadPool>

namespace library::Covers {

namespace {
QString folder()
{
    return storageFolder() + "/thumb/";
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
    if (!QImage::fromData(bytes).isNull())
        PartFile::replace(file, bytes);
}

// One thread: the same cover may have been asked for several times.
QThreadPool& keeper()
{
    static QThreadPool pool;
    pool.setMaxThreadCount(1);
    return pool;
}

void fetch(const QUrl& address, const QString& file)
{
    auto* network = http::get(address);
    QObject::connect(network, &QNetworkReply::finished, network, [network, file] {
        network->deleteLater();
        if (http::isSuccess(*network))
            keeper().start([bytes = network->readAll(), file] { keep(bytes, file); });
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
