/*
 * Reads an annotations document into lists of plain records and writes such lists as a document
 * again. Reading is lenient: unknown elements are passed over, and one with an unusable type or
 * place is dropped while the others stay. Colours, font sizes and points stay text in the records;
 * the read functions here turn them into values when they are needed, with points written as "x
 * y|x y".
 */
#include "engine/board/AnnotationsVO.h"

#include "runtime/values/Numbers.h"
#include "runtime/values/Value.h"

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

// Beyond this no place is on any board, and painting would take forever.
constexpr double Farthest = 1e5;

bool isPlace(double number)
{
    return std::abs(number) <= Farthest; // false for not-a-number
}

bool isPlace(QPointF point)
{
    return isPlace(point.x()) && isPlace(point.y());
}

constexpr std::string_view Blanks = " \t\r\n"; // other programs break long lines

std::string_view trimmed(std::string_view text)
{
    // With nothing but blanks both searches find npos: min() cuts the first to the size, and npos
    // + 1 wraps to 0, so the result is empty.
    text.remove_prefix(std::min(text.size(), text.find_first_not_of(Blanks)));
    return text.substr(0, text.find_last_not_of(Blanks) + 1);
}

double numberIn(std::string_view text)
{
    text = trimmed(text);
    // Missing or blank is 0, so a drawn element without pos_x stands at 0.
    return text.empty() ? 0 : decimalNumber(text);
}

// Says a text that is there, though it may be empty.
QString given(const XmlNode& element, QStringView name)
{
    const auto text = element.childText(name);
    // addGiven() leaves out null texts only, so a field read here, even a missing one, is written
    // as an element again.
    return text.isNull() ? QString("") : text;
}

std::optional<QRectF> readPlace(const XmlNode& element)
{
    const auto number = [&](QStringView name) {
        return readNumber(element.childText(name));
    };
    const QPointF corner(number(u"x"), number(u"y")), size(number(u"width"), number(u"height"));
    // One number too far drops the whole place; missing ones count as 0.
    if (!isPlace(corner) || !isPlace(size))
        return {};
    return QRectF(corner, QSizeF(size.x(), size.y()));
}

void addPlace(XmlNode& element, const QRectF& box)
{
    const std::pair<const char*, double> numbers[]
        = { { "x", box.x() }, { "y", box.y() }, { "width", box.width() }, { "height", box.height() } };
    for (const auto& [name, number] : numbers)
        element.append(XmlNode::element(name, numberText(number)));
}

void addText(XmlNode& element, const QString& text)
{
    element.append(XmlNode::element("text"))->append(XmlNode::text(text, true));
}

void addGiven(XmlNode& element, const char* name, const QString& text)
{
    if (!text.isNull())
        element.append(XmlNode::element(name, text));
}

} // namespace

QRectF BoardScale::toPixels(const QRectF& box) const
{
    return { toPixels(box.topLeft()), QSizeF(box.width() * x, box.height() * y) };
}

QRectF BoardScale::toDocument(const QRectF& pixels) const
{
    // The way back from toPixels(), by division, so neither factor may be 0. With factors of 8 and
    // 6, 400 by 120 pixels become 50 by 20.
    return { toDocument(pixels.topLeft()), QSizeF(pixels.width() / x, pixels.height() / y) };
}

// ---- Texts

double readNumber(const QString& text)
{
    const auto latin = text.toLatin1();
    return numberIn(std::string_view(latin.data(), std::size_t(latin.size())));
}

QColor readColor(const QString& text)
{
    const auto color = readNumber(text);
    // Colours are decimal: 16711680 is 0xFF0000, red. Negative, too large and not-a-number all
    // fail the range and give black.
    return QColor::fromRgb(color >= 0 && color <= 0xFFFFFF ? QRgb(color) : 0);
}

std::vector<QPointF> readPoints(const QString& text)
{
    const auto latin = text.toLatin1();
    std::vector<QPointF> points;
    points.reserve(std::size_t(latin.count('|')) + 1);
    // From "1 2|3 4" the first turn takes the 3 characters before the bar and removes 4, the
    // second takes the rest. A bar at the end adds no point, but two in a row add one at 0, 0.
    for (std::string_view rest(latin.data(), std::size_t(latin.size())); !rest.empty();) {
        const auto end = std::min(rest.size(), rest.find('|'));
        const auto point = trimmed(rest.substr(0, end));
        rest.remove_prefix(std::min(rest.size(), end + 1));
        // Without a blank this is the point's length, so "5" is read as 5, 0.
        const auto blank = std::min(point.size(), point.find_first_of(Blanks));
        points.emplace_back(numberIn(point.substr(0, blank)), numberIn(point.substr(blank)));
        // One point out of range gives up the whole list; readBox() then finds too few.
        if (!isPlace(points.back()))
            return {};
    }
    return points;
}

QString pointText(QPointF point)
{
    return numberText(point.x()) + ' ' + numberText(point.y());
}

QString boxText(const QRectF& box)
{
    // The second pair is the size, not the far corner: 30 by 40 at 10, 20 is "10 20|30 40".
    return pointText(box.topLeft()) + '|' + pointText({ box.width(), box.height() });
}

std::optional<QRectF> readBox(const QString& text)
{
    const auto points = readPoints(text);
    // Corner and size are both needed; further points are ignored.
    if (points.size() < 2)
        return {};
    return QRectF(points[0], QSizeF(points[1].x(), points[1].y()));
}

// ---- The document

AnnotationsVO AnnotationsVO::fromXML(const XmlNode& document)
{
    AnnotationsVO all;
    const auto annotations = document.child(u"annotations");
    if (!annotations)
        return all;
    for (const auto& element : annotations->elements()) {
        if (element->name() == u"draw_data") {
            DrawRecord record{ element->childText(u"type"), given(*element, u"data"),
                given(*element, u"color_type"), given(*element, u"alpha_type") };
            // Shapes keep these two null, so toXML() writes no such elements for them.
            if (record.isStroke()) {
                record.lineSize = given(*element, u"line_size");
                record.lineType = given(*element, u"line_type");
            }
            const QPointF position(
                readNumber(element->childText(u"pos_x")), readNumber(element->childText(u"pos_y")));
            // Both lists grow together or not at all, since toXML() pairs them by index.
            if ((record.isStroke() || record.isShape()) && isPlace(position)) {
                all.drawDataArray.push_back(std::move(record));
                all.drawDataPositions.push_back(position);
            }
        } else if (element->name() == u"post_it_data") {
            // Only the exact word true folds a note; a missing or other entry leaves it open.
            if (const auto box = readPlace(*element))
                all.postItDataArray.push_back(
                    { *box, element->childText(u"text"), element->childText(u"font_size"),
                        element->childText(u"color_type"), element->childText(u"closed") == u"true" });
        } else if (element->name() == u"text_data") {
            if (const auto box = readPlace(*element))
                all.textDataArray.push_back({ *box, element->childText(u"text") });
        }
    }
    if (const auto spot = annotations->child(u"spot_data")) {
        SpotRecord record{ spot->childText(u"type"), spot->childText(u"data") };
        // The box is read only as a test; the record keeps the text as it came.
        if (readBox(record.drawData))
            all.spotData = std::move(record);
    }
    return all;
}

XmlNode::Ptr AnnotationsVO::toXML() const
{
    // As long as there is a source, the lists are not looked at: whoever changes them must drop it
    // first. A copy goes out, so that the receiver cannot change this one.
    if (source)
        return source->deepCopy();
    auto root = XmlNode::element("root");
    const auto annotations = root->append(XmlNode::element("annotations"));
    for (std::size_t index = 0; index < drawDataArray.size(); ++index) {
        const auto& record = drawDataArray[index];
        const auto element = annotations->append(XmlNode::element("draw_data"));
        element->append(XmlNode::element("type", record.type));
        element->append(XmlNode::element("data", record.drawData));
        element->append(XmlNode::element("pos_x", numberText(drawDataPositions[index].x())));
        element->append(XmlNode::element("pos_y", numberText(drawDataPositions[index].y())));
        addGiven(*element, "color_type", record.colorType);
        addGiven(*element, "line_size", record.lineSize);
        addGiven(*element, "alpha_type", record.alphaType);
        addGiven(*element, "line_type", record.lineType);
    }
    for (const auto& note : postItDataArray) {
        const auto element = annotations->append(XmlNode::element("post_it_data"));
        addPlace(*element, note.box);
        addText(*element, note.text);
        element->append(XmlNode::element("font_size", note.fontSize));
        element->append(XmlNode::element("color_type", note.chromeColor));
        element->append(XmlNode::element("closed", note.isClosed ? "true" : "false"));
    }
    for (const auto& text : textDataArray) {
        const auto element = annotations->append(XmlNode::element("text_data"));
        addPlace(*element, text.box);
        addText(*element, text.text);
    }
    if (spotData) {
        const auto element = annotations->append(XmlNode::element("spot_data"));
        element->append(XmlNode::element("type", spotData->type));
        element->append(XmlNode::element("data", spotData->drawData));
    }
    return root;
}

bool AnnotationsVO::isSame(const AnnotationsVO& other) const
{
    // Whether there is a source makes no difference. The order within each list counts.
    return drawDataArray == other.drawDataArray && drawDataPositions == other.drawDataPositions
        && postItDataArray == other.postItDataArray && textDataArray == other.textDataArray
        && spotData == other.spotData;
}

} // namespace engine
