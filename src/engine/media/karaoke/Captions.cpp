/*
 * Reads a caption file from XML into a title and blocks of timed lines, and its style entries into
 * a CaptionStyle. Text that can't be used doesn't stop the reading: a bad size or colour leaves
 * the value that was there, and a bad time becomes NaN, for which Line::isAt() is false at any
 * time. Only XML that can't be parsed gives no result.
 */
#include "engine/media/karaoke/Captions.h"

#include "runtime/values/Xml.h"

#include <limits>

using runtime::XmlNode;

namespace engine {
namespace {

// Empty text counts as 0, anything else that isn't a number as NaN, which is neither above nor
// below any limit.
double number(const QString& text)
{
    bool isNumber = true;
    const double value = text.isEmpty() ? 0 : text.toDouble(&isNumber);
    return isNumber ? value : std::numeric_limits<double>::quiet_NaN();
}

void readInto(double& size, const QString& text)
{
    constexpr double Most = 200; // a page is no larger
    if (const auto value = number(text); value > 0 && value <= Most)
        size = value;
}

void readInto(QColor& color, const QString& text)
{
    bool isColor = false;
    const auto value = text.toUInt(&isColor, 16); // "0xRRGGBB"
    // A QColor made from a QRgb is opaque, so "0x80CC0000" gives the same red as "0xCC0000".
    if (isColor)
        color = QRgb(value);
}

void readInto(QString& family, const QString& text)
{
    family = text;
}

void readStyle(const XmlNode& root, CaptionStyle& style)
{
    // The type of the field picks the readInto(); an empty entry keeps the field as it came in.
    const auto read = [&root](const char* name, auto& value) {
        const auto text = root.childText(QString::fromLatin1(name)).trimmed();
        if (!text.isEmpty())
            readInto(value, text);
    };
    read("captionsFontSize", style.captionsFontSize);
    read("captionsFontColor", style.captionsFontColor);
    read("captionsFontFamily", style.captionsFontFamily);
    read("tapescriptFontSize", style.tapescriptFontSize);
    read("tapescriptFontColor", style.tapescriptFontColor);
    read("tapescriptFontFamily", style.tapescriptFontFamily);
    read("tapescriptHighlightColor", style.tapescriptHighlightColor);
    read("tapescriptSpeakerColor", style.tapescriptSpeakerColor);
    read("tapescriptSpeakerMutedColor", style.tapescriptSpeakerMutedColor);
    read("titleFontSize", style.titleFontSize);
    read("titleFontColor", style.titleFontColor);
    read("titleFontFamily", style.titleFontFamily);
}

double timeOf(const XmlNode& node, QStringView name)
{
    const auto time = node.childText(name).trimmed();
    // "63.5" and "1:03.5" are the same moment.
    return time.contains(':') ? Captions::convertTimeFormatToSeconds(time) : number(time);
}

Captions::Line lineOf(const XmlNode& node)
{
    return { timeOf(node, u"start"), timeOf(node, u"end"), node.childText(u"text").trimmed() };
}

} // namespace

double Captions::convertTimeFormatToSeconds(const QString& time)
{
    // "1:02:03.5" gives 3600 + 120 + 3.5 = 3723.5. A part that is no number makes the whole NaN.
    const auto parts = time.split(':');
    if (parts.size() == 3)
        return number(parts[0]) * 3600 + number(parts[1]) * 60 + number(parts[2]);
    return parts.size() > 1 ? number(parts[0]) * 60 + number(parts[1])
                            : std::numeric_limits<double>::quiet_NaN();
}

std::optional<Captions> Captions::read(const QByteArray& xml, CaptionStyle& style)
{
    const auto root = XmlNode::parse(QByteArrayView(xml));
    if (!root)
        return {};
    readStyle(*root, style);
    Captions captions;
    if (const auto title = root->child(u"title")) {
        captions.title = lineOf(*title);
        // Asked of the text, since an empty time has already become 0 in lineOf().
        captions.isTitleTimed = !title->childText(u"start").trimmed().isEmpty()
            && !title->childText(u"end").trimmed().isEmpty();
    }
    for (const auto& node : root->descendants(u"block")) {
        Block block{ .speaker = node->childText(u"speaker").trimmed() };
        for (const auto& span : node->elements(u"span"))
            block.lines.push_back(lineOf(*span));
        captions.blocks.push_back(std::move(block));
    }
    return captions;
}

} // namespace engine
