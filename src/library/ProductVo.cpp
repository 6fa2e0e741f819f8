#include "library/ProductVo.h"

#include "library/Base64.h"
#include "library/Covers.h"
#include "runtime/system/Settings.h"

#include <QDir>
#include <QFileInfo>

namespace library {

namespace {
const QString ClassAlias = QStringLiteral("com.ruk.kova20.libraryModule.proxy.vo.ProductVo");
const QString MarkerSuffix = QStringLiteral(".version");
constexpr qint64 MegaByte = 1048576;

struct TextField {
    const char* name;
    QString ProductVo::*field;
};
constexpr TextField TextFields[] = {
    { "EAN13", &ProductVo::EAN13 },
    { "title", &ProductVo::title },
    { "authors", &ProductVo::authors },
    { "image", &ProductVo::image },
    { "UIDProduct", &ProductVo::UIDProduct },
    { "URL", &ProductVo::URL },
    { "LastModified", &ProductVo::LastModified },
    { "newLastModified", &ProductVo::newLastModified },
    { "ContentLength", &ProductVo::ContentLength },
    { "DataBinaryHeader", &ProductVo::DataBinaryHeader },
};

bool isFolderName(const QString& name)
{
    return !name.isEmpty() && name != "." && name != ".." && !name.contains(u'/') && !name.contains(u'\\')
        && !name.contains(QChar::Null);
}

// Empty, not a number, or left out by the service: nobody knows.
std::optional<qint64> announcedSize(const QString& contentLength)
{
    bool isNumber = false;
    const auto size = contentLength.toLongLong(&isNumber);
    return isNumber && size > 0 ? std::optional(size) : std::nullopt;
}

QString folderOf(const QString& ean13)
{
    return runtime::storageFolder() + "/databinary/" + ean13;
}
} // namespace

std::shared_ptr<ProductVo> ProductVo::createFromJSon(const runtime::Value& productRecord)
{
    const auto header = productRecord["URLHeader"];
    const auto entry = productRecord["EntryQuarvo"].at(0);
    const auto ean13 = productRecord["EAN13"].toText();
    if (!header.isObject() || entry.isNothing() || !isFolderName(ean13))
        return nullptr;

    auto product = std::make_shared<ProductVo>();
    product->title = entry["TETITISC"].toText();
    product->authors = entry["TEPNAISC"].toText();
    product->image = entry["TEGRDIMG"].toText();
    product->EAN13 = ean13;
    product->UIDProduct = productRecord["UIDProduct"].toText();
    product->URL = productRecord["URL"].toText();
    product->ContentLength = header["Content-Length"].toText();
    product->DataBinaryHeader = header["0"].toText();
    product->setLastModified(header["Last-Modified"].toText());
    product->newLastModified = product->LastModified;
    return product;
}

std::shared_ptr<ProductVo> ProductVo::createFromValue(const runtime::Value& stored)
{
    auto product = std::make_shared<ProductVo>();
    for (const auto& [name, field] : TextFields)
        product.get()->*field = stored[name].toText();
    product->isNew = stored["isNew"].toBool();
    product->hasUpdate = stored["hasUpdate"].toBool();
    return product; // a download doesn't outlive the application
}

runtime::Value ProductVo::toValue() const
{
    auto object = runtime::Value::object();
    for (const auto& [name, field] : TextFields)
        object.set(name, this->*field);
    object.set("isNew", isNew);
    object.set("hasUpdate", hasUpdate);
    object.setClassName(ClassAlias);
    return object;
}

QString ProductVo::packageFile() const
{
    return folderOf(EAN13) + "/datas.binary";
}

bool ProductVo::downloaded()
{
    const QFileInfo package(packageFile());
    if (!package.isFile())
        return false;
    if (package.size() != announcedSize(ContentLength).value_or(package.size()))
        hasUpdate = true;
    return true;
}

QString ProductVo::dataBinary() const
{
    return QFileInfo(packageFile()).isFile() ? packageFile() : QString();
}

bool ProductVo::removeDataBinary()
{
    return QFile::remove(packageFile()) || !QFileInfo::exists(packageFile());
}

QString ProductVo::filesize() const
{
    const QFileInfo package(packageFile());
    const auto size = package.isFile() ? std::optional(package.size()) : announcedSize(ContentLength);
    return size ? QString::number(*size / MegaByte) + " Mo" : QString();
}

QString ProductVo::getProductThumb() const
{
    return Covers::addressOf(image);
}

// Beside the package lies an empty-looking file whose name tells its version.
void ProductVo::setLastModified(const QString& version)
{
    LastModified = version;

    const QString marker = Base64::encode(version).replace(u'/', u'_') + MarkerSuffix;
    const QDir folder(folderOf(EAN13));
    const auto markers = folder.entryList({ u'*' + MarkerSuffix + u'*' }, QDir::Files | QDir::Hidden);
    if (markers == QStringList(marker))
        return;

    for (const auto& old : markers)
        QFile::remove(folder.filePath(old));
    folder.mkpath(".");
    QFile file(folder.filePath(marker));
    if (file.open(QIODevice::WriteOnly))
        file.write("\1", 1);
}

void ProductVo::takePackage(const QString& version)
{
    setLastModified(version);
    newLastModified = version;
    hasUpdate = false;
    ContentLength = QString::number(QFileInfo(packageFile()).size());
}

void ProductVo::takeAnnouncement(const ProductVo& fresh)
{
    // Without a version the service hasn't looked at the package: nothing new is known of it.
    if (!fresh.LastModified.isEmpty())
        newLastModified = fresh.LastModified;
    hasUpdate = newLastModified != LastModified;
    URL = fresh.URL;
    authors = fresh.authors;
    title = fresh.title;
    ContentLength = fresh.ContentLength;
}

void ProductVo::setDownloadProgress(double percent)
{
    if (std::exchange(_downloadProgress, percent) != percent)
        dispatch(PROGRESS_CHANGE);
}

} // namespace library
