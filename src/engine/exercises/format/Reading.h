#pragma once

#include "runtime/values/Xml.h"

// How the files of exercises write values. What is missing, empty or senseless leaves a value as it was.
namespace engine::reading {

using Xml = runtime::XmlNode;

double number(const QString& text, double fallback = 0); // decimal, or hexadecimal behind "0x"
void take(const QString& text, QString& value);
void take(const QString& text, double& value, double least, double most);
void take(const QString& text, bool& value); // "true", or any other text for false
void takeColor(const QString& text, quint32& value); // as a number; "#FF0000" is none, and black

// A text with tags, which most documents write as character data and some as elements.
QString markup(const Xml& element);
QString markup(const Xml& element, QStringView child); // empty when there is none of that name

QRectF area(const Xml& element); // of x, y, width and height

} // namespace engine::reading
