/*
 * Reads products from a folder's list and turns each into its record for the product list. A
 * record looks at the package on the disk at the time of the call, so a replaced file shows its
 * new date and size the next time.
 */
#include "service/Product.h"

#include "service/HttpMessage.h"

namespace service {

QJsonObject Product::record(const QString& address) const
{
    const QFileInfo file(package);
    // A product without its package is still listed, but with a 404 line and with neither date nor
    // length.
    QJsonObject header{ { "0", QString::fromLatin1(statusLine(file.isFile() ? 200 : 404)) } };
    if (file.isFile()) {
        header["Last-Modified"] = QString::fromLatin1(httpDate(file.lastModified()));
        header["Content-Length"] = QString::number(file.size());
    }
    const QJsonObject entry{
        { "TETITISC", title }, { "TEPNAISC", authors },
        { "TEGRDIMG", "/" + coverName() }, // follows the address of the covers as it is
    };
    return {
        { "UIDProduct", uid },
        { "EAN13", ean13 },
        { "URL", address + "/packages/" + packageName() },
        { "URLHeader", header },
        { "EntryQuarvo", QJsonArray{ entry } },
    };
}

std::optional<std::vector<Product>> readProducts(const QString& folder)
{
    const QDir directory(folder);
    QFile file(directory.filePath("products.json"));
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const auto document = QJsonDocument::fromJson(file.readAll());
    // An empty array is fine and gives an empty list; none means that the file couldn't be read or
    // holds no array.
    if (!document.isArray())
        return std::nullopt;

    const auto pathOf = [&](const QJsonValue& name) {
        // A missing name has to stay empty, since joined with the folder it would give the
        // folder's own path, and the service takes an empty cover path as the sign to use the
        // bytes.
        return name.toString().isEmpty() ? QString() : directory.filePath(name.toString());
    };
    std::vector<Product> products;
    for (const QJsonValue entry : document.array()) {
        // Missing fields become empty strings or an empty list; no entry is turned away for them.
        Product product;
        product.ean13 = entry["ean13"].toString();
        product.uid = "P-" + product.ean13;
        product.title = entry["title"].toString();
        product.authors = entry["authors"].toString();
        product.package = pathOf(entry["package"]);
        product.cover = pathOf(entry["cover"]);
        product.code = entry["code"].toString();
        product.teacherResources = entry["teacherResources"].toVariant().toStringList();
        products.push_back(std::move(product));
    }
    return products;
}

} // namespace service
