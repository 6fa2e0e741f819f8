#pragma once

#include <QtCore>

namespace service {

// A book that the service offers. Its package is read anew for every request: replacing the file is
// all it takes to publish an update.
struct Product {
    QString uid;
    QString ean13;
    QString title;
    QString authors;
    QString package; // path of the file; empty: announced, but not to be had yet
    QString cover; // path of the picture
    QByteArray coverBytes; // instead of a file
    QString code; // the package's own, under which the catalogue knows it
    QStringList teacherResources; // files in the package that only teachers see

    QString packageName() const { return ean13 + ".zarn"; }
    QString coverName() const { return ean13 + ".jpg"; }

    // The form in which the product list names it; `address` is the service's own.
    QJsonObject record(const QString& address) const;
};

// Reads "products.json" in a folder, in the form of README.md; none when it can't be read.
std::optional<std::vector<Product>> readProducts(const QString& folder);

// School books that don't exist, with covers, each with the given package. Needs an application object
// for the fonts.
std::vector<Product> inventedProducts(int count, const QString& package = {});

} // namespace service
