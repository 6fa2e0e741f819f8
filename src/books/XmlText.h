#pragma once

#include <QXmlStreamReader>

namespace books {

// Reads an XML file of a package. They are UTF-8, whatever encoding their first line names. A byte that is
// wrong costs its letter, not the file.
class PackageXml : public QXmlStreamReader {
public:
    explicit PackageXml(const QByteArray& file);
};

// The text of the element that has just begun, with that of all elements inside it, however deep.
// Reads to its end.
QString readText(QXmlStreamReader& xml);

// The number that an attribute holds; 0 when it holds none.
double numberIn(QStringView text);

} // namespace books
