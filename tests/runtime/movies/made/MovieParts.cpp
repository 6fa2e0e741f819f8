/*
 * Builds the bodies of movie tags. A Write is a deferred step: color and picture return one, and
 * shape runs them in list order between the bounds and the edges, all into one BitWriter. Callers
 * give pixels, which become twips, 20 to a pixel, on writing.
 */
#include "MovieParts.h"

namespace made {
namespace {

constexpr int Twips = 20;

// Only the offset is scaled, as the placed shape is already in twips: a move of 5 becomes 100, a
// scale of 2 stays 2.
QTransform inTwips(const QTransform& matrix)
{
    return QTransform(
        matrix.m11(), matrix.m12(), matrix.m21(), matrix.m22(), matrix.dx() * Twips, matrix.dy() * Twips);
}

void writeStyles(BitWriter& writer, const std::vector<Write>& styles)
{
    writer.u8(int(styles.size()));
    for (const auto& write : styles)
        write(writer);
}

} // namespace

QByteArray written(const Write& write)
{
    BitWriter writer;
    write(writer);
    return writer.data();
}

void edges(BitWriter& writer, const std::vector<Run>& runs)
{
    // Three bits hold styles 0 to 7, with 0 for none. Fifteen signed bits end at 16383 twips,
    // about 819 pixels.
    constexpr int StyleWidth = 3, EdgeWidth = 15;
    writer.align();
    writer.bits(StyleWidth, 4);
    writer.bits(StyleWidth, 4);
    for (const auto& run : runs) {
        auto place = run.points.front() * Twips;
        writer.bits(0b001111, 6); // styles and a place
        writer.bits(EdgeWidth, 5);
        writer.bits(quint32(place.x()), EdgeWidth);
        writer.bits(quint32(place.y()), EdgeWidth);
        for (int style : { run.left, run.right, run.line })
            writer.bits(quint32(style), StyleWidth);
        for (size_t i = 1; i < run.points.size(); ++i) {
            // Steps are relative: from 10 to 30 pixels is 600 - 200 = 400, then place moves on to
            // 600.
            const auto step = run.points[i] * Twips - place;
            writer.bits(0b11, 2); // a straight edge
            writer.bits(EdgeWidth - 2, 4);
            writer.flag(true); // both ways
            writer.bits(quint32(step.x()), EdgeWidth);
            writer.bits(quint32(step.y()), EdgeWidth);
            place += step;
        }
    }
    writer.bits(0, 6);
    writer.align();
}

// With y growing downwards, a clockwise path has its inside on the right, so fill goes there and
// left stays 0.
std::vector<Run> box(int left, int top, int width, int height, int fill, int line)
{
    const int right = left + width, bottom = top + height;
    return { { 0, fill, line,
        { { left, top }, { right, top }, { right, bottom }, { left, bottom }, { left, top } } } };
}

QByteArray shape(Tag tag, int id, const Styles& styles, const std::vector<Run>& runs)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.rect({ 0, 0, 100 * Twips, 100 * Twips });
        if (tag == Tag::DefineShape4) {
            writer.rect({ 0, 0, 100 * Twips, 100 * Twips });
            writer.u8(0);
        }
        writeStyles(writer, styles.fills);
        writeStyles(writer, styles.lines);
        edges(writer, runs);
    });
}

Write color(QColor color, bool hasAlpha)
{
    return [=](BitWriter& writer) {
        writer.u8(0);
        for (int part : { color.red(), color.green(), color.blue() })
            writer.u8(part);
        if (hasAlpha)
            writer.u8(color.alpha());
    };
}

Write picture(int kind, int id, QTransform toPixels)
{
    return [=](BitWriter& writer) {
        writer.u8(kind);
        writer.u16(id);
        // The whole matrix is scaled here, unlike in placed: at identity one picture pixel covers
        // 20 twips.
        writer.matrix(toPixels * QTransform::fromScale(Twips, Twips));
    };
}

QByteArray placed(int depth, int id, QTransform matrix, int clipDepth)
{
    return written([&](BitWriter& writer) {
        // The high bit announces the clip depth written last.
        writer.u8(clipDepth > 0 ? 0b1000110 : 0b110);
        writer.u16(depth);
        writer.u16(id);
        writer.matrix(inTwips(matrix));
        if (clipDepth > 0)
            writer.u16(clipDepth);
    });
}

} // namespace made
