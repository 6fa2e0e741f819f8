/*
 * Turns the bytes of a package's XML into a stream reader, and its elements and attributes into
 * texts and numbers.
 */
#include "books/XmlText.h"

#include "runtime/values/Numbers.h"

#include <cmath>

namespace books {

PackageXml::PackageXml(const QByteArray& file)
    : QXmlStreamReader(QString()) // which keeps it to UTF-8
{
    addData(file.isValidUtf8() ? file : QString::fromUtf8(file).toUtf8());
}

void PackageXml::countRecord()
{
    // Record 300,000 still passes, the next one raises an error. From then on atEnd() is true,
    // which also ends loops such as that of readText().
    if (++_records > MostRecords)
        raiseError("too many records");
}

QString readText(QXmlStreamReader& xml)
{
    QString text;
    // Depth 1 is the element already begun. One inside it takes the depth to 2 and back, so only
    // the outer end tag, or an error, ends the loop.
    for (int depth = 1; depth > 0 && !xml.atEnd();) {
        switch (xml.readNext()) {
        case QXmlStreamReader::StartElement:
            ++depth;
            break;
        case QXmlStreamReader::EndElement:
            --depth;
            break;
        case QXmlStreamReader::Characters:
            text += xml.text();
            break;
        default:
            break;
        }
    }
    return text.trimmed();
}

// An import reads tens of thousands of them: QStringView::toDouble() takes ten times as long.
double numberIn(QStringView text)
{
    const auto trimmed = text.trimmed();
    char digits[32];
    if (trimmed.size() > qsizetype(sizeof digits))
        return text.toDouble();
    std::transform(trimmed.begin(), trimmed.end(), digits, [](QChar c) { return c.toLatin1(); });
    // The length goes along because nothing terminates the digits.
    const auto number = runtime::decimalNumber({ digits, std::size_t(trimmed.size()) });
    return std::isfinite(number) ? number : 0;
}

} // namespace books
