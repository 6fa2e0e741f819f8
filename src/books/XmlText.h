#pragma once

#include <QXmlStreamReader>

namespace books {

// Reads an XML file of a package. They are UTF-8, whatever encoding their first line names. A byte that is
// wrong costs its letter, not the file. A few packed kilobytes can hold more than the memory: a file far
// beyond those of real books counts as damaged.
class PackageXml : public QXmlStreamReader {
public:
    static constexpr qsizetype LargestFile = 32 << 20;
    static constexpr int MostRecords = 300'000;

    explicit PackageXml(const QByteArray& file);

    void countRecord(); // for each thing that the reader keeps of the file

private:
    int _records = 0;
};

// The text of the element that has just begun, with that of all elements inside it, however deep.
// Reads to its end.
QString readText(QXmlStreamReader& xml);

// The number that an attribute holds; 0 when it holds none.
double numberIn(QStringView text);

} // namespace books
