/*
 * Turns a legacy drawing, counted in page pixels, into the document that a board reads. The scale
 * is worked out once from the page, then each tool becomes a note or a drawn element and one
 * rectangular spot is taken over, all gathered in an AnnotationsVO whose toXML writes the result.
 * Tools of a type that isn't listed here are left out.
 */
#include "engine/board/DataConverter.h"

#include "engine/board/AnnotationsVO.h"
#include "runtime/values/Value.h"

using namespace runtime;

namespace engine {
namespace {

// Also "0xFF8800", as colours are written there.
double number(const XmlNode& element, QStringView name)
{
    // "0xFF8800" gives 16746496. Digits that aren't hexadecimal give NaN, while an empty text
    // reads as 0.
    const auto text = element.childText(name).trimmed();
    if (text.startsWith(u"0x", Qt::CaseInsensitive)) {
        bool isNumber = false;
        const auto number = text.mid(2).toULongLong(&isNumber, 16);
        return isNumber ? double(number) : qQNaN();
    }
    return readNumber(text);
}

QRectF box(const XmlNode& element, const BoardScale& scale)
{
    const QPointF start(number(element, u"startX"), number(element, u"startY"));
    const QPointF end(number(element, u"endX"), number(element, u"endY"));
    return scale.toDocument(QRectF(start, end));
}

QString strokeText(const QString& legacy, const BoardScale& scale)
{
    // With 4 by 6 pixels to a unit, "80:60|160:120" becomes the points 20, 10 and 40, 20.
    QStringList points;
    for (const auto& point : legacy.split('|', Qt::SkipEmptyParts)) {
        const auto x = readNumber(point.section(':', 0, 0)), y = readNumber(point.section(':', 1));
        points << pointText(scale.toDocument(QPointF(x, y)));
    }
    return points.join('|');
}

void add(AnnotationsVO& all, const XmlNode& tool, const BoardScale& scale)
{
    static const std::pair<QStringView, QString> types[] = {
        { u"matita", DrawRecord::Pencil },
        { u"evidenziatore", DrawRecord::Marker },
        { u"rettangolo", DrawRecord::Square },
        { u"ovale", DrawRecord::Round },
    };
    const auto type = tool.childText(u"type");
    const auto color = numberText(number(tool, u"fillColor"));
    // Any status but "open" closes the note. The table above has no entry for notes, so the loop
    // adds nothing more.
    if (type == u"postit")
        all.postItDataArray.push_back({ box(tool, scale), tool.childText(u"text"),
            tool.childText(u"fontSize"), color, tool.childText(u"status") != u"open" });
    for (const auto& [legacy, name] : types) {
        if (type != legacy)
            continue;
        DrawRecord record{ name, {}, color };
        if (record.isShape()) {
            record.drawData = boxText(box(tool, scale));
            record.alphaType = numberText(number(tool, u"fillAlpha"));
        } else {
            record.drawData = strokeText(tool.childText(u"arrPoints"), scale);
            record.alphaType = numberText(number(tool, u"borderAlpha"));
            // NaN fails this comparison, so an unreadable or negative size leaves lineSize null.
            if (const auto size = number(tool, u"borderSize"); size >= 0)
                record.lineSize = numberText(size);
        }
        all.drawDataArray.push_back(record);
        // Positions and records share their index, so both lists have to grow together.
        all.drawDataPositions.emplace_back();
    }
}

} // namespace

XmlNode::Ptr DataConverter::convertLegacyAnnotationsXML(
    const XmlNode& legacy, QSizeF page, double percentWidth)
{
    // A page of 800 by 600 pixels that is 200 percent wide gives 4 by 6 pixels to a unit. Without
    // a page the numbers are taken over as they are.
    const auto scale
        = page.isEmpty() ? BoardScale() : BoardScale{ page.width() / percentWidth, page.height() / 100 };
    AnnotationsVO all;
    if (const auto tools = legacy.child(u"tools")) {
        for (const auto& tool : tools->elements(u"tool"))
            add(all, *tool, scale);
    }
    for (const auto& spot : legacy.elements(u"spot")) {
        const bool isFirst = !all.spotData; // a board has one
        if (isFirst && spot->childText(u"type") == u"spot_rettangolo"
            && !spot->childText(u"startX").isEmpty())
            all.spotData = SpotRecord{ DrawRecord::Square, boxText(box(*spot, scale)) };
    }
    return all.toXML();
}

} // namespace engine
