/*
 * Turns the text of elements and attributes into numbers, flags, colours and markup. The take
 * functions write into a variable that already holds its default, so a caller can read one
 * attribute after another, and an empty text leaves a string, flag or colour alone.
 */
#include "engine/exercises/format/Reading.h"

#include "runtime/values/Value.h"

#include <QRectF>

#include <algorithm>
#include <cmath>

namespace engine::reading {

// Farther than any exercise reaches, and near enough for whoever lays it out.
constexpr double Farthest = 20000;

double number(const QString& text, double fallback)
{
    const auto number = text.isEmpty() ? fallback : runtime::Value(text).toNumber();
    return std::isfinite(number) ? std::clamp(number, -Farthest, Farthest) : fallback;
}

void take(const QString& text, QString& value)
{
    if (!text.isEmpty())
        value = text;
}

void take(const QString& text, double& value, double least, double most)
{
    // The present value is the fallback, so unusable text brings it back, still clamped to the
    // range. If it was NaN before, it comes back as NaN and stays.
    const auto number = reading::number(text, value);
    if (!std::isnan(number))
        value = std::clamp(number, least, most);
}

void take(const QString& text, bool& value)
{
    if (!text.isEmpty())
        value = text == "true";
}

void takeColor(const QString& text, quint32& value)
{
    if (text.isEmpty())
        return;
    // Wraps into 32 bits: -1 becomes 0xFFFFFFFF. The remainder is taken first because converting a
    // double too large for qint64 is undefined.
    const auto number = std::trunc(runtime::Value(text).toNumber());
    value = std::isfinite(number) ? quint32(qint64(std::fmod(number, 0x1p32))) : 0;
}

QString markup(const Xml& element)
{
    if (element.elements().empty())
        return element.text();
    QString all;
    for (const auto& child : element.children())
        all += child->kind() == Xml::Kind::CData ? child->text() : child->write();
    return all;
}

QString markup(const Xml& element, QStringView child)
{
    const auto found = element.child(child);
    return found ? markup(*found) : QString();
}

QRectF area(const Xml& element)
{
    return { number(element.attribute(u"x")), number(element.attribute(u"y")),
        std::max(0.0, number(element.attribute(u"width"))),
        std::max(0.0, number(element.attribute(u"height"))) };
}

} // namespace engine::reading
