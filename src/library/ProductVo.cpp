/*
 * Turns the service's records and stored records into products, and compares what the service
 * announces with the package file on disk. Service records pass through createFromJSon, which
 * refuses unusable ones; stored ones go through createFromValue, which reads back what toValue
 * wrote. Two independent signs raise hasUpdate: differing version texts in takeAnnouncement and a
 * differing file size in downloaded. takePackage brings both back into line after a download. Each
 * version set through setLastModified also queues a small marker file beside the package.
 */
#include "library/ProductVo.h"

#include "library/Base64.h"
#include "library/Covers.h"
#include "runtime/events/Background.h"
#include "runtime/system/PartFile.h"
#include "runtime/system/Settings.h"

#include <QDir>
#include <QFileInfo>

namespace library {

namespace {
const QString ClassAlias = QStringLiteral("com.ruk.kova20.libraryModule.proxy.vo.ProductVo");
const QString MarkerSuffix = QStringLiteral(".version");
constexpr qint64 MegaByte = 1048576;

// Pairs a stored key with its member, so that createFromValue and toValue walk the same table and
// cannot drift apart. A renamed key no longer finds texts stored under the old one.
struct TextField {
    QString name;
    QString ProductVo::*field;
};
const TextField TextFields[] = {
    { QStringLiteral("EAN13"), &ProductVo::EAN13 },
    { QStringLiteral("title"), &ProductVo::title },
    { QStringLiteral("authors"), &ProductVo::authors },
    { QStringLiteral("image"), &ProductVo::image },
    { QStringLiteral("UIDProduct"), &ProductVo::UIDProduct },
    { QStringLiteral("URL"), &ProductVo::URL },
    { QStringLiteral("LastModified"), &ProductVo::LastModified },
    { QStringLiteral("newLastModified"), &ProductVo::newLastModified },
    { QStringLiteral("ContentLength"), &ProductVo::ContentLength },
    { QStringLiteral("DataBinaryHeader"), &ProductVo::DataBinaryHeader },
};

// The EAN13 becomes a part of a path that is written to and deleted from, so a name that could
// lead out of the packages folder is refused.
bool isFolderName(const QString& name)
{
    return !name.isEmpty() && name != "." && name != ".." && !name.contains(u'/') && !name.contains(u'\\')
        && !name.contains(QChar::Null);
}

// Empty, not a number, or left out by the service: nobody knows.
std::optional<qint64> announcedSize(const QString& contentLength)
{
    // "5000" gives 5000; "", "abc", "0" and "-5" all give none.
    bool isNumber = false;
    const auto size = contentLength.toLongLong(&isNumber);
    return isNumber && size > 0 ? std::optional(size) : std::nullopt;
}

QString packagesFolder()
{
    return runtime::storageFolder() + "/databinary/";
}

QString packageOf(const QString& ean13)
{
    return packagesFolder() + ean13 + "/datas.binary";
}

// Beside the package lies an empty-looking file whose name tells its version.
struct Marker {
    QString ean13;
    QString version;

    // Leaves one marker per folder: if the right one exists nothing is touched, otherwise the old
    // ones go first. The folder is created even when no package has arrived yet.
    void write(const QString& packages) const
    {
        const QDir folder(packages + ean13);
        // Base64 may contain "/", which would be read as a folder separator in the file name.
        const auto name = Base64::encode(version).replace(u'/', u'_') + MarkerSuffix;
        if (folder.exists(name))
            return;
        for (const auto& old : folder.entryList({ u'*' + MarkerSuffix + u'*' }, QDir::Files | QDir::Hidden))
            QFile::remove(folder.filePath(old));
        folder.mkpath(".");
        QFile file(folder.filePath(name));
        if (file.open(QIODevice::WriteOnly))
            file.write("\1", 1);
    }
};

// A new list brings hundreds of them, and nobody waits for any: they are written together, once the books
// are seen.
void markVersion(Marker marker)
{
    // Shared by all products. Markers for the same book are written in the order of the calls, so
    // the last version is the one that stays.
    static std::vector<Marker> markers;
    static const runtime::Owner writer;
    const auto writeAll = [] {
        // The exchange empties the list before the work starts, so a marker that comes in later
        // finds it empty and begins a batch of its own.
        const auto work = [all = std::exchange(markers, {}), packages = packagesFolder()] {
            for (const auto& marker : all)
                marker.write(packages);
            return all.size();
        };
        runtime::inBackground(writer, work, [](std::size_t) {});
    };
    // Only the first marker of a batch starts the clock, so this test has to come before the
    // push_back.
    if (markers.empty())
        runtime::FrameClock::instance().start(writer, 2 * runtime::FrameClock::Frame, writeAll);
    markers.push_back(std::move(marker));
}
} // namespace

std::shared_ptr<ProductVo> ProductVo::createFromJSon(const runtime::Value& productRecord)
{
    const auto header = productRecord["URLHeader"];
    const auto entry = productRecord["EntryQuarvo"].at(0);
    const auto ean13 = productRecord["EAN13"].toText();
    // A record needs a header object, at least one entry and a usable EAN13; otherwise there is no
    // product. Other missing texts don't reject it.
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
    // Must follow the assignment of EAN13, because the marker is queued for the folder of that
    // name.
    product->setLastModified(header["Last-Modified"].toText());
    // Equal versions mean that a product starts without an update.
    product->newLastModified = product->LastModified;
    return product;
}

// Writes LastModified straight into the field, so loading a stored list queues no markers, unlike
// setLastModified.
std::shared_ptr<ProductVo> ProductVo::createFromValue(const runtime::Value& stored)
{
    auto product = std::make_shared<ProductVo>();
    for (const auto& [name, field] : TextFields)
        product.get()->*field = stored[name].toText();
    product->isNew = stored["isNew"].toBool();
    product->hasUpdate = stored["hasUpdate"].toBool();
    return product; // a download doesn't outlive the application
}

// The download state is left out, so a clone, which is made from this value, starts with no
// download and a progress of 0.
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
    return packageOf(EAN13);
}

bool ProductVo::downloaded()
{
    const QFileInfo package(packageFile());
    if (!package.isFile())
        return false;
    // An unknown size falls back to the file's own and so never differs. With a file of 5000
    // bytes, an announced "6000" sets hasUpdate and "" doesn't. The flag is only raised here,
    // never cleared.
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
    // Removing fails for a file that doesn't exist, so the second test turns an absent package
    // into a success.
    return QFile::remove(packageFile()) || !QFileInfo::exists(packageFile());
}

void ProductVo::removeUnfinishedPackages()
{
    // Goes by the folders on disk and not by a list of products, so it also reaches books that are
    // no longer in any list.
    for (const auto& ean13 : QDir(packagesFolder()).entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        runtime::PartFile::removeRest(packageOf(ean13));
}

QString ProductVo::filesize() const
{
    const QFileInfo package(packageFile());
    const auto size = package.isFile() ? std::optional(package.size()) : announcedSize(ContentLength);
    // The file's own size goes before the announced one. The division drops the fraction: 13000000
    // bytes give "12 Mo", and less than one megabyte gives "0 Mo".
    return size ? QString::number(*size / MegaByte) + " Mo" : QString();
}

QString ProductVo::getProductThumb() const
{
    return Covers::addressOf(image);
}

void ProductVo::setLastModified(const QString& version)
{
    LastModified = version;
    markVersion({ EAN13, version });
}

// Call it once the file is in its place, since the size is read from the disk. The announced
// length is replaced by that size, so downloaded finds no difference until the service announces
// another.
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
    // With "A" on the device, an announced "B" sets the flag. If the next answer has no version,
    // newLastModified stays "B" and the update remains pending; announcing "A" again clears it.
    hasUpdate = newLastModified != LastModified;
    URL = fresh.URL;
    authors = fresh.authors;
    title = fresh.title;
    ContentLength = fresh.ContentLength;
}

void ProductVo::setDownloadProgress(double percent)
{
    // The new value is stored before the event goes out, so listeners read it already; setting the
    // same percentage twice dispatches once.
    if (std::exchange(_downloadProgress, percent) != percent)
        dispatch(PROGRESS_CHANGE);
}

} // namespace library
