/*
 * Reads the fills and lines of a shape into the styles that a ShapeBuilder takes. The generation
 * settles which fields there are, such as alpha, long counts and rich lines. A morph stores its
 * values in pairs, and the small readers at the bottom (number, color, matrix) take both and mix
 * them by the ratio, so the code above them serves both kinds of shape. The reader is shared with
 * the caller and must stand at the count of the fills; afterwards it stands behind the lines.
 */
#include "StyleReader.h"

#include "Dictionary.h"
#include "StyleCodes.h"
#include "Twips.h"

#include <cmath>

namespace runtime::movies {
namespace {

Qt::PenCapStyle capStyle(quint32 code)
{
    return code == 0 ? Qt::RoundCap : code == 1 ? Qt::FlatCap : Qt::SquareCap;
}

Qt::PenJoinStyle joinStyle(quint32 code)
{
    return code == 0 ? Qt::RoundJoin : code == 1 ? Qt::BevelJoin : Qt::MiterJoin;
}

constexpr qreal LeastStep = 1e-5; // between the stops of a gradient
constexpr int MostStops = 15;

// A gradient forgets all but the last of the stops at one place.
void append(QGradientStops& stops, qreal place, const QColor& color)
{
    // Stops at one place, or out of order after a morph has mixed them, are moved just behind the
    // one before, so that both colours stay: 0.5 and 0.5 become 0.5 and 0.50001.
    if (!stops.isEmpty() && place <= stops.last().first)
        place = std::min(1.0, stops.last().first + LeastStep);
    stops.append({ place, color });
}

// Colours mixed as light mixes, by enough stops that a straight line between them does.
QGradientStops mixedAsLight(const QGradientStops& stops)
{
    constexpr int Steps = 16;
    constexpr qreal Gamma = 2.2;
    QGradientStops mixed;
    for (qsizetype i = 0; i + 1 < stops.size(); ++i) {
        const auto& [start, from] = stops[i];
        const auto& [end, to] = stops[i + 1];
        for (int step = 0; step < Steps; ++step) {
            const qreal part = qreal(step) / Steps;
            auto mix = [part](qreal one, qreal other) {
                // Out of the curve, mixed, and back into it: halfway between 0 and 1 this gives
                // about 0.73, where plain mixing gives 0.5. Alpha has no such curve and is mixed
                // plainly.
                return std::pow((1 - part) * std::pow(one, Gamma) + part * std::pow(other, Gamma), 1 / Gamma);
            };
            const auto color = QColor::fromRgbF(float(mix(from.redF(), to.redF())),
                float(mix(from.greenF(), to.greenF())), float(mix(from.blueF(), to.blueF())),
                float((1 - part) * from.alphaF() + part * to.alphaF()));
            append(mixed, start + (end - start) * part, color);
        }
    }
    // Each stretch leaves out its own end, since the next one begins there; only the last has to
    // be added. Two stops become 17. There must be at least one.
    mixed.append(stops.last());
    return mixed;
}

} // namespace

StyleReader::StyleReader(BitReader& reader, Dictionary& dictionary, int generation)
    : _reader(reader)
    , _dictionary(dictionary)
    , _hasAlpha(generation >= 3)
    , _hasRichLines(generation >= 4)
    , _hasLongCounts(generation >= 2)
{
}

StyleReader StyleReader::ofMorph(BitReader& reader, Dictionary& dictionary, int generation, qreal ratio)
{
    // As generation 3 it gets alpha and long counts, which both kinds of morph have; rich lines
    // depend on the morph's own generation, set below.
    StyleReader styles(reader, dictionary, 3);
    styles._isMorph = true;
    styles._ratio = ratio;
    styles._hasRichLines = generation >= 2;
    return styles;
}

ShapeBuilder::Styles StyleReader::read()
{
    ShapeBuilder::Styles styles;
    // Each style takes from the allowance, and a failed reader ends the loop, so a damaged count
    // of up to 65535 can't keep it going.
    for (int i = count(); i > 0 && !_reader.isFailed() && _dictionary.allowance().take(); --i)
        styles.fills.push_back(fill());
    for (int i = count(); i > 0 && !_reader.isFailed() && _dictionary.allowance().take(); --i)
        styles.lines.push_back(_hasRichLines ? richLine() : line());
    return styles;
}

int StyleReader::count()
{
    constexpr int Long = 0xff;
    const int count = _reader.u8();
    // Without long counts, 255 is just a count of 255.
    return count == Long && _hasLongCounts ? _reader.u16() : count;
}

Paint StyleReader::fill()
{
    const int kind = _reader.u8();
    if (kind == SolidFill)
        return Paint(color());
    // Kinds that aren't listed go by this border too: 0x11 is read as a gradient and drawn as a
    // radial one.
    return kind < TiledPicture ? gradient(kind) : picture(kind);
}

Shape::Line StyleReader::line()
{
    Shape::Line line;
    line.pen = QPen(
        Qt::black, number([this] { return _reader.u16(); }), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
    line.paint = Paint(color());
    return line;
}

Shape::Line StyleReader::richLine()
{
    Shape::Line line;
    line.pen.setWidthF(number([this] { return _reader.u16(); }));
    // From here to the other end's two bits the fields fill 16 bits. A morph has them once, unlike
    // its width and colours.
    line.pen.setCapStyle(capStyle(_reader.bits(2)));
    line.pen.setJoinStyle(joinStyle(_reader.bits(2)));
    const bool hasFill = _reader.flag();
    line.growsAcross = !_reader.flag();
    line.growsDown = !_reader.flag();
    _reader.bits(6); // bent to whole pixels, which no zoomed page wants; reserved
    line.closes = !_reader.flag();
    _reader.bits(2); // the other end, which painters draw as this one
    if (line.pen.joinStyle() == Qt::MiterJoin)
        line.pen.setMiterLimit(_reader.fixed8());
    line.paint = hasFill ? fill() : Paint(color());
    return line;
}

Paint StyleReader::gradient(int kind)
{
    const auto toShape = matrix();
    const auto spread = QGradient::Spread(std::min(_reader.bits(2), 2u)); // numbered alike
    const bool isLight = _reader.bits(2) == 1;
    QGradientStops stops;
    for (int i = int(_reader.bits(4)); i > 0; --i) {
        auto [place, color] = stop();
        // The pairs alternate, start then end for each stop, so both must be read before the next
        // one.
        if (_isMorph) {
            const auto [endPlace, endColor] = stop();
            place = mixed(place, endPlace), color = mixed(color, endColor);
        }
        append(stops, place, color);
    }
    if (stops.isEmpty())
        return {};
    // Painters mix two colours in a way of their own, which forgets the last one when both are at the end.
    if (stops.size() == 2 && stops.first().first > 0)
        stops.prepend({ 0, stops.first().second });

    const qreal focus = kind == FocalRadialFill ? number([this] { return _reader.fixed8(); }) : 0;
    // The focus is a part of the radius, along the x axis: 0.5 puts the focal point at 8192. The
    // matrix turns and stretches it from there.
    QGradient gradient = QRadialGradient({}, GradientReach, { focus * GradientReach, 0 });
    if (kind == LinearFill)
        gradient = QLinearGradient(-GradientReach, 0, GradientReach, 0);
    // Set only now, since the assignment for a linear gradient replaces the whole object.
    gradient.setSpread(spread);
    gradient.setInterpolationMode(QGradient::ComponentInterpolation);
    gradient.setStops(isLight ? mixedAsLight(stops) : stops);
    QBrush brush(gradient);
    brush.setTransform(toShape);
    return brush;
}

Paint StyleReader::picture(int kind)
{
    // Number and matrix are read before the bitmap is looked up, so that the next style is found
    // even when the picture is missing.
    const int id = _reader.u16();
    const auto toShape = matrix();
    // 0x43 has both bits: clipped and rough. 0x40 has neither: tiled and smooth.
    const bool isTiled = !(kind & ClippedPicture), isSmooth = !(kind & RoughPicture);
    auto bitmap = _dictionary.bitmap(id);
    if (!bitmap)
        return {};
    return PictureFill{ std::move(bitmap), toShape, isTiled, isSmooth };
}

template <typename Read>
qreal StyleReader::number(Read read)
{
    // Widths of 20 and 60 at a ratio of 0.25 give 30.
    const qreal start = read();
    return _isMorph ? mixed(start, read()) : start;
}

QGradientStop StyleReader::stop()
{
    // The highest place is 0.99985. Fifteen stops there end at 0.99999, still below 1, so append
    // needn't press two of them together.
    constexpr qreal Last = 1 - MostStops * LeastStep; // others at the same place find room behind it
    const qreal place = _reader.u8() / 255.0 * Last;
    return { place, _reader.color(_hasAlpha) };
}

QColor StyleReader::color()
{
    const auto start = _reader.color(_hasAlpha);
    return _isMorph ? mixed(start, _reader.color(_hasAlpha)) : start;
}

QColor StyleReader::mixed(const QColor& start, const QColor& end) const
{
    auto part = [this](int one, int other) {
        return int(std::lround(mixed(one, other)));
    };
    return QColor(part(start.red(), end.red()), part(start.green(), end.green()),
        part(start.blue(), end.blue()), part(start.alpha(), end.alpha()));
}

QTransform StyleReader::matrix()
{
    const auto start = _reader.matrix();
    if (!_isMorph)
        return start;
    const auto end = _reader.matrix();
    // Mixed number by number, not as a turn: halfway between upright and upside down, the scales 1
    // and -1 meet at 0.
    return QTransform(mixed(start.m11(), end.m11()), mixed(start.m12(), end.m12()),
        mixed(start.m21(), end.m21()), mixed(start.m22(), end.m22()), mixed(start.dx(), end.dx()),
        mixed(start.dy(), end.dy()));
}

} // namespace runtime::movies
