#pragma once

#include <QXmlStreamReader>

namespace books {

// The text of the element that has just begun, with that of all elements inside it, however deep.
// Reads to its end.
QString readText(QXmlStreamReader& xml);

// The number that an attribute holds; 0 when it holds none.
double numberIn(QStringView text);

} // namespace books
