/*
 * Turns painted paths, text and pictures into the tags of a movie. Each painting call takes a new
 * id, appends a definition to _tags and places it at the next depth, which is why later things
 * cover earlier ones. Fills, strokes and pictures all end in shape(), while text() writes its own
 * definition and gathers its glyphs in _fonts. endFrame() shows what was placed and clears it
 * away, and write() puts the gathered fonts ahead of the tags in the finished file.
 */
#include "MovieWriter.h"

#include "BitWriter.h"
#include "OutlineWriter.h"
#include "StyleWriter.h"
#include "Twips.h"

#include <QBuffer>
#include <QGlyphRun>
#include <QImageReader>
#include <QTextLayout>
#include <QtEndian>

#include <cmath>
#include <stdexcept>

namespace runtime::movies {
namespace {
constexpr int MostIds = 0xffff;
// The count of glyphs goes out as one byte, so writeRun splits longer runs.
constexpr int MostGlyphs = 0xff; // in one run
constexpr qreal WidestLine = 1e6;
constexpr int WholeColors = 5; // pictures with 8 bits of alpha, red, green and blue

const auto ToTwips = QTransform::fromScale(TwipsPerPixel, TwipsPerPixel);

// A run of glyphs, all of one font, from a layout whose origin is the baseline's start.
void writeRun(BitWriter& writer, const QGlyphRun& run, GlyphSet& font, const QColor& color)
{
    const auto glyphs = run.glyphIndexes();
    const auto places = run.positions();
    auto twips = [&](qsizetype glyph) {
        return int(std::lround(places[glyph].x() * TwipsPerPixel));
    };

    // 600 glyphs become three records of 255, 255 and 90, each with its own font, colour and
    // place.
    for (qsizetype first = 0; first < glyphs.size(); first += MostGlyphs) {
        const auto end = std::min<qsizetype>(first + MostGlyphs, glyphs.size());
        writer.u8(0b1000'1111); // a run with its own font, colour and place
        writer.u16(font.id());
        writer.color(color);
        writer.u16(twips(first));
        writer.u16(int(std::lround(places[first].y() * TwipsPerPixel)));
        writer.u16(int(std::lround(run.rawFont().pixelSize() * TwipsPerPixel)));
        writer.u8(int(end - first));
        for (auto i = first; i < end; ++i) {
            writer.bits(quint32(font.indexOf(glyphs[i])), 16);
            // An advance is the difference of two rounded places, not a rounded difference, so
            // errors don't add up along the line: places of 10.4, 20.8 and 31.2 twips round to 10,
            // 21 and 31 and give advances of 11 and 10. The last glyph of the whole run has no
            // next one and gets 0.
            writer.bits(quint32(i + 1 < glyphs.size() ? twips(i + 1) - twips(i) : 0), 16);
        }
        writer.align();
    }
}
} // namespace

MovieWriter::MovieWriter(qreal width, qreal height)
    : _size(width, height)
{
}

void MovieWriter::fill(const QPainterPath& path, const QBrush& brush)
{
    // A list of one fill, which shape() refers to as number 1, and then an empty list of lines.
    BitWriter styles;
    styles.u8(1);
    writeFill(styles, brush);
    styles.u8(0); // lines
    shape(path, path.boundingRect(), styles.data(), false);
}

void MovieWriter::stroke(const QPainterPath& path, const QPen& pen)
{
    if (pen.style() == Qt::NoPen)
        return;
    // Dashes are cut into an outline and painted as an area. The winding rule keeps places filled
    // where pieces of the outline overlap; the odd-even rule would leave holes there.
    if (pen.style() != Qt::SolidLine) {
        QPainterPathStroker dashes(pen);
        auto outline = dashes.createStroke(path);
        outline.setFillRule(Qt::WindingFill);
        fill(outline, pen.brush());
        return;
    }

    BitWriter styles;
    styles.u8(0); // fills
    styles.u8(1);
    writeLine(styles, pen);
    // A mitred corner can stick out far beyond the path, and the bounds have to hold it. A pen 4
    // wide with a miter limit of 2 widens them by 8 pixels on each side.
    const qreal reach = pen.widthF() * std::max(1.0, pen.miterLimit());
    shape(path, path.boundingRect().adjusted(-reach, -reach, reach, reach), styles.data(), true);
}

qreal MovieWriter::text(QPointF baseline, const QString& text, const QFont& font, const QColor& color)
{
    QFont exact(font);
    // Hinting would fit glyphs to the pixels of one screen, but a movie is shown at other scales
    // too.
    exact.setHintingPreference(QFont::PreferNoHinting);
    QTextLayout layout(text, exact);
    layout.beginLayout();
    auto line = layout.createLine();
    if (!line.isValid())
        return 0;
    line.setLineWidth(WidestLine); // before it, the line has no ascent yet
    // Lifting the line by its ascent brings its baseline to y = 0. Glyph places then count from
    // the baseline's start, and the matrix below alone puts the text on the page.
    line.setPosition({ 0, -line.ascent() });
    layout.endLayout();

    BitWriter runs;
    // A layout falls back to other fonts for characters that the first one lacks, so one text may
    // bring several runs, each with its own glyph set.
    for (const auto& run : layout.glyphRuns()) {
        if (!run.glyphIndexes().isEmpty())
            writeRun(runs, run, glyphsOf(run.rawFont()), color);
    }

    const qreal reach = line.height(); // glyphs may leave their boxes
    const int id = nextId();
    BitWriter writer;
    writer.u16(id);
    writer.rect(ToTwips.mapRect(line.naturalTextRect().adjusted(-reach, -reach, reach, reach)));
    writer.matrix(QTransform::fromTranslate(baseline.x() * TwipsPerPixel, baseline.y() * TwipsPerPixel));
    // This width and the next must agree with the bits that writeRun gives to each glyph.
    writer.u8(16); // bits of a glyph's place in its font
    writer.u8(16); // bits of its advance
    writer.bytes(runs.data());
    // A zero byte where another run could begin ends the list.
    writer.u8(0);
    add(Tag::DefineText2, writer.data());
    place(id);
    return line.naturalTextWidth();
}

void MovieWriter::picture(const QRectF& place, const QImage& picture)
{
    if (picture.isNull())
        return;
    const auto pixels = picture.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    QByteArray bytes(pixels.sizeInBytes(), Qt::Uninitialized);
    // Big-endian words put the bytes in the order alpha, red, green, blue on every machine. Rows
    // of 32-bit pixels have no padding, so the picture converts in one go: 2 by 3 pixels are 6
    // words, or 24 bytes.
    qToBigEndian<quint32>(pixels.constBits(), pixels.width() * qsizetype(pixels.height()), bytes.data());

    const int id = nextId();
    BitWriter writer;
    writer.u16(id);
    writer.u8(WholeColors);
    writer.u16(pixels.width());
    writer.u16(pixels.height());
    writer.bytes(QByteArrayView(qCompress(bytes)).sliced(4)); // without the length that Qt puts before it
    add(Tag::DefineBitsLossless2, writer.data());
    fillWithPicture(place, id, pixels.size());
}

void MovieWriter::picture(const QRectF& place, const QByteArray& jpeg)
{
    QBuffer buffer;
    buffer.setData(jpeg);
    buffer.open(QIODevice::ReadOnly);
    // Asks for the size only, since the data goes into the movie as it came. Data that can't be
    // read as a JPEG has an empty size, and then no id is taken and nothing is painted.
    const QSize size = QImageReader(&buffer, "jpeg").size();
    if (size.isEmpty())
        return;

    const int id = nextId();
    BitWriter writer;
    writer.u16(id);
    writer.bytes(jpeg);
    add(Tag::DefineBitsJpeg2, writer.data());
    fillWithPicture(place, id, size);
}

// Frames are shown first and cleared afterwards, from the top depth down, which leaves _depth at 0
// for the next page. With two things placed, endFrame(3) writes three ShowFrame tags and then
// removes depths 2 and 1. Only depths given out by place() are counted here.
void MovieWriter::endFrame(int count)
{
    for (int frame = 0; frame < count; ++frame)
        add(Tag::ShowFrame, {});
    _frames += count;
    for (; _depth > 0; --_depth) {
        BitWriter depth;
        depth.u16(_depth);
        add(Tag::RemoveObject2, depth.data());
    }
}

void MovieWriter::add(Tag tag, QByteArrayView body)
{
    MovieFile::append(_tags, tag, body);
}

QByteArray MovieWriter::write() const
{
    // Without any endFrame() the movie is a single page, whose one frame is shown further down.
    const bool isPage = _frames == 0;
    MovieFile file(_size, MovieFile::Version, isPage ? 1 : _frames);
    file.add(Tag::FileAttributes, QByteArray(4, '\0'));
    file.add(Tag::SetBackgroundColor, QByteArray(3, '\xff'));
    // A font has to be defined before the text that uses it. Its glyphs are known only once all
    // text is painted, so the fonts are kept apart from _tags until now.
    for (const auto& font : _fonts)
        file.add(Tag::DefineFont3, font.written());
    file.addTags(_tags);
    if (isPage)
        file.add(Tag::ShowFrame);
    file.add(Tag::End);
    return file.packed();
}

int MovieWriter::nextId()
{
    // Ids go into 16 bits. They run from 1 to 65,535, shared by fonts, texts, shapes, pictures and
    // whatever callers define; 0 is never given out.
    if (_lastId == MostIds)
        throw std::length_error("a movie page holds 65,535 things at most");
    return ++_lastId;
}

void MovieWriter::place(int id)
{
    BitWriter writer;
    writer.u8(0b10); // a new one, where it was defined
    writer.u16(++_depth);
    writer.u16(id);
    add(Tag::PlaceObject2, writer.data());
}

// Finds the set of this font or starts one under a new id. The reference points into a vector, so
// it holds only until the next new font is added.
GlyphSet& MovieWriter::glyphsOf(const QRawFont& font)
{
    for (auto& known : _fonts) {
        if (known.isOf(font))
            return known;
    }
    return _fonts.emplace_back(font, nextId());
}

void MovieWriter::shape(const QPainterPath& path, const QRectF& bounds, const QByteArray& styles, bool isLine)
{
    const int id = nextId();
    BitWriter writer;
    writer.u16(id);
    // The first rectangle has room for the width of a line, the second holds the bare edges; for a
    // fill they are the same.
    writer.rect(ToTwips.mapRect(bounds));
    writer.rect(ToTwips.mapRect(path.boundingRect()));
    // Together with the flag and the two bits after it this makes one whole byte, so the styles
    // start on a byte of their own.
    writer.bits(0, 5);
    writer.flag(path.fillRule() == Qt::WindingFill);
    writer.bits(isLine ? 0b01 : 0b00, 2); // lines that scale with the page
    writer.bytes(styles);
    OutlineWriter edges(writer, isLine ? 0 : 1, isLine ? 1 : 0);
    edges.add(ToTwips.map(path));
    edges.end();
    add(Tag::DefineShape4, writer.data());
    place(id);
}

void MovieWriter::fillWithPicture(const QRectF& place, int picture, QSize size)
{
    QPainterPath path;
    path.addRect(place);
    // Stretches the picture over the place. For one 200 pixels wide at x = 30 with a width of 100,
    // the scale is 0.5, and its right edge lands at 200 * 0.5 + 30 = 130. Both callers turn empty
    // pictures away first, so nothing is divided by zero.
    QTransform pixelsToPage(
        place.width() / size.width(), 0, 0, place.height() / size.height(), place.x(), place.y());
    BitWriter styles;
    styles.u8(1);
    writeFill(styles, picture, pixelsToPage * ToTwips);
    styles.u8(0); // lines
    shape(path, path.boundingRect(), styles.data(), false);
}

} // namespace runtime::movies
