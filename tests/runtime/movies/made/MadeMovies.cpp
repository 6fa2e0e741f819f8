/*
 * Builds small vector movies byte by byte, each with a name and a function that paints what it
 * should show. The lower functions write bodies of tags; movie() puts a head before them and an
 * end behind, and shapeMovie(), pictureMovie() and fieldMovie() add the placing. The groups by
 * subject use these and are joined once into the list that movies() hands out. Positions in the
 * files are in twentieths of a pixel, those of the expected paintings in pixels. Ids must agree
 * between a definition and its placing, and a definition comes before its use.
 */
#include "MadeMovies.h"

#include "MovieParts.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>
#include <QPainterPath>

#include <lzma.h>

namespace made {
namespace {

using Tags = std::vector<std::pair<Tag, QByteArray>>;

// The tags stand one behind the other without an end, so that the result can go into a file as
// well as into a sprite.
QByteArray tagsOf(const Tags& tags)
{
    QByteArray bytes;
    for (const auto& [tag, body] : tags)
        runtime::movies::MovieFile::append(bytes, tag, body);
    return bytes;
}

// Closes the last frame itself. Tags that bring a ShowFrame of their own therefore make a movie of
// several frames.
QByteArray movie(const Tags& tags)
{
    runtime::movies::MovieFile file({ 100, 100 });
    file.addTags(tagsOf(tags));
    file.add(Tag::ShowFrame);
    file.add(Tag::End);
    return file.plain();
}

// The same with a stage that begins elsewhere.
QByteArray withStageAt(QPointF place, const QByteArray& movie)
{
    // These eight bytes are taken over as they are; the rectangle of the stage follows them.
    constexpr qsizetype HeadSize = 8;
    auto stage = [](QPointF place) {
        // In twentieths of a pixel: 2000 is the 100 of the stage that movie() makes.
        return written([&](BitWriter& writer) { writer.rect({ place * 20, QSizeF(2000, 2000) }); });
    };
    // A rectangle takes more or fewer bytes depending on its numbers. The old one is therefore
    // measured by writing it again, and must be the same as movie() had written.
    return movie.first(HeadSize) + stage(place) + movie.sliced(HeadSize + stage({}).size());
}

// One shape, placed as it is.
QByteArray shapeMovie(Tag tag, const Styles& styles, const std::vector<Run>& runs, Tags before = {})
{
    // The shape gets id 1, so definitions handed over in front need another; the pictures use 7.
    // They go first because the shape's fill refers to them.
    before.push_back({ tag, shape(tag, 1, styles, runs) });
    before.push_back({ Tag::PlaceObject2, placed(1, 1) });
    return movie(before);
}

// The count of frames is only written down. It must fit the ShowFrame tags among the contents,
// which are not added here.
QByteArray sprite(int id, const Tags& tags, int frames = 1)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.u16(frames);
        writer.bytes(tagsOf(tags));
        writer.u16(0);
    });
}

// What a placed thing may have besides its place.
struct Extras {
    // What is empty stays out of the file. For the ratio that is -1, since 0 is a ratio too.
    QByteArray colors, filters;
    int ratio = -1;
    int blend = 0;
};

QByteArray placedWith(int depth, int id, const Extras& extras)
{
    return written([&](BitWriter& writer) {
        // The flags announce which fields follow, and the reader knows them only by their order:
        // colours, ratio, filters, blend. A flag without its field would shift everything behind
        // it. No matrix is announced, so the thing is placed as it is.
        writer.u8(0b10 | (extras.colors.isEmpty() ? 0 : 8) | (extras.ratio >= 0 ? 16 : 0));
        writer.u8((extras.filters.isEmpty() ? 0 : 1) | (extras.blend ? 2 : 0));
        writer.u16(depth);
        writer.u16(id);
        writer.bytes(extras.colors);
        if (extras.ratio >= 0)
            writer.u16(extras.ratio);
        writer.bytes(extras.filters);
        if (extras.blend)
            writer.u8(extras.blend);
    });
}

QByteArray colorChange(std::array<int, 4> factors, std::array<int, 4> addends)
{
    return written([&](BitWriter& writer) {
        writer.bits(0b11, 2);
        // Each number takes 10 bits with its sign, enough for -512 to 511. A factor of 256 leaves
        // a colour part as it is, 128 halves it; the addends come after the four factors.
        writer.bits(10, 4);
        for (const auto& parts : { factors, addends }) {
            for (int part : parts)
                writer.bits(quint32(part), 10);
        }
    });
}

// A black one without a soft edge, to the right.
QByteArray shadow(int distance, int flags = 0b001)
{
    return written([=](BitWriter& writer) {
        writer.u8(1); // filter
        writer.u8(0);
        writer.color(Qt::black);
        // Fixed point with 16 bits behind the point: a distance of 10 is written as 0xA0000. With
        // an angle of 0 the shadow falls to the right.
        for (int value : { 0, 0, 0, distance }) // blur, angle
            writer.u32(quint32(value) << 16);
        // Here 8 bits lie behind the point, so this is a strength of 1.
        writer.u16(1 << 8); // strength
        // The three flags take the upper bits and the number of passes the lower five: 0b001
        // becomes 0x21, one pass and the thing itself shown.
        writer.u8(flags << 5 | 1); // inner, cut out, with the thing itself
    });
}

// Once, and only across.
QByteArray blur(int width)
{
    return written([=](BitWriter& writer) {
        writer.u8(1); // filter
        writer.u8(1);
        // The width across in 16.16 fixed point; the height that follows is 0, so nothing spreads
        // up or down.
        writer.u32(quint32(width) << 16);
        writer.u32(0);
        // The passes begin at the fourth bit, so this is one pass.
        writer.u8(1 << 3);
    });
}

QByteArray redToBlue()
{
    return written([](BitWriter& writer) {
        writer.u8(1); // filter
        writer.u8(6);
        // Four rows of five numbers, a row for each resulting part and a column for each source:
        // blue from red is 2 * 5 + 0 = 10, alpha from alpha 3 * 5 + 3 = 18.
        const int ones[] = { 10, 18 }; // blue from red, alpha from alpha
        for (int i = 0; i < 20; ++i)
            writer.u32(i == ones[0] || i == ones[1] ? 0x3f800000 : 0);
    });
}

// Across the left half. Each stop is its place and its colour.
Write gradient(const QByteArrayList& stops)
{
    return [=](BitWriter& writer) {
        writer.u8(0x10); // linear
        // A gradient runs from -16384 to 16384 in its own units. The scale makes that -500 to 500,
        // and the shift 0 to 1000, which is 50 pixels.
        writer.matrix(QTransform(1000 / 32768.0, 0, 0, 1, 500, 0));
        writer.u8(int(stops.size()));
        // Four bytes for each stop, as in ff0000ff: the place 255, then blue. The count above
        // relies on one entry for each stop.
        writer.bytes(QByteArray::fromHex(stops.join()));
    };
}

Write line(int width)
{
    return [=](BitWriter& writer) {
        // Widths are in twentieths of a pixel as well: 10 pixels are written as 200.
        writer.u16(20 * width);
        // Three bytes without alpha, which suits the older kinds of shape. The length is given
        // because of the zeros.
        writer.bytes(QByteArray("\xff\0\0", 3));
    };
}

// Four pixels of four colours.
QImage fourColors()
{
    QImage image(2, 2, QImage::Format_RGB32);
    // Red and green above, blue and yellow below. The same four pixels are spelled out as bytes in
    // several movies, so a change here must be made there too.
    image.setPixel(0, 0, 0xffff0000);
    image.setPixel(1, 0, 0xff00ff00);
    image.setPixel(0, 1, 0xff0000ff);
    image.setPixel(1, 1, 0xffffff00);
    return image;
}

QByteArray packed(const QByteArray& bytes)
{
    // qCompress puts the length in four bytes before the zlib stream; a movie holds the stream
    // alone.
    return qCompress(bytes).mid(4);
}

QByteArray lossless(int id, int kind, QSize size, const QByteArray& pixels, int colors = 0)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.u8(kind);
        writer.u16(size.width());
        writer.u16(size.height());
        // Only pictures with a table of colours have this byte. It holds one less than their
        // number, 3 for four colours.
        if (colors > 0)
            writer.u8(colors - 1);
        writer.bytes(packed(pixels));
    });
}

QByteArray fourColorsWhole(int id)
{
    // Four bytes for each pixel, the first of them not a colour. The rows go from top to bottom,
    // as in fourColors().
    return lossless(id, 5, { 2, 2 },
        QByteArray::fromHex("ffff0000"
                            "ff00ff00"
                            "ff0000ff"
                            "ffffff00"));
}

QByteArray fileOf(const QImage& image, const char* format)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    // The best quality, to keep the colours of a JPEG within the tolerance of the comparison.
    image.save(&buffer, format, 100);
    return buffer.data();
}

QImage plain(QColor color, QSize size = { 32, 32 })
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

// Where the tables of a photograph end and its own part begins: at the header of the frame.
qsizetype tablesEnd(const QByteArray& jpeg)
{
    // The marker of a baseline frame. What lies before it can go into a tag of its own, what
    // begins here into the picture's tag.
    return jpeg.indexOf("\xff\xc0");
}

QByteArray numbered(int id, const QByteArray& bytes)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.bytes(bytes);
    });
}

QByteArray photograph(int id, const QByteArray& file, const QByteArray& alpha)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        // The length of the file tells where the alpha begins, which is packed separately with one
        // byte for each pixel.
        writer.u32(quint32(file.size()));
        writer.bytes(file);
        writer.bytes(packed(alpha));
    });
}

// A picture as large as the movie.
QByteArray pictureMovie(Tags tags, int kind = 0x43, QSize size = { 2, 2 })
{
    // Stretches the picture over the page: with 2 by 2 pixels each covers 50 by 50. The fill asks
    // for id 7, so the tags must define the picture under that number.
    const auto toPixels = QTransform::fromScale(100.0 / size.width(), 100.0 / size.height());
    return shapeMovie(
        Tag::DefineShape, { { picture(kind, 7, toPixels) }, {} }, box(0, 0, 100, 100, 1), std::move(tags));
}

void paintFourColors(QPainter& painter)
{
    // Without smoothing, so the four colours meet in hard edges.
    painter.drawImage(QRect(0, 0, 100, 100), fourColors());
}

std::function<void(QPainter&)> rects(const std::vector<std::pair<QRectF, QColor>>& rects)
{
    return [=](QPainter& painter) {
        // In the given order: a later rectangle covers an earlier one, which is how holes are
        // expected as white ones on top.
        for (const auto& [rect, color] : rects)
            painter.fillRect(rect, color);
    };
}

// A glyph as high as the line.
QByteArray block(int em, int width)
{
    // One bit for the number of a fill and none for lines. The outline starts above the baseline
    // at -em, goes right, down, left and up again, and so closes.
    return written([&](BitWriter& writer) {
        writer.bits(1, 4);
        writer.bits(0, 4);
        writer.bits(0b000011, 6); // a style and a place
        // 17 bits with the sign reach from -65536 to 65535, which leaves room even for the letter
        // that is 60000 wide.
        writer.bits(17, 5);
        writer.bits(0, 17);
        writer.bits(quint32(-em), 17);
        writer.bits(1, 1);
        for (auto step : { QPoint(width, 0), QPoint(0, em), QPoint(-width, 0), QPoint(0, -em) }) {
            writer.bits(0b11, 2);
            // The format stores the width of the numbers less 2, so 15 stands for the 17 bits used
            // below.
            writer.bits(15, 4);
            writer.flag(true);
            writer.bits(quint32(step.x()), 17);
            writer.bits(quint32(step.y()), 17);
        }
        // Six zero bits end the outline. The rest of the byte is filled up, since the next part of
        // a font begins at a whole byte.
        writer.bits(0, 6);
        writer.align();
    });
}

QByteArray oldFont(int id, int width = 512)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.u16(2); // one offset, behind itself
        // In this older font 1024 units are the height of the text, so the usual width of 512 is
        // half of it.
        writer.bytes(block(1024, width));
    });
}

// One with the letter A and all that it takes to set a text.
QByteArray wholeFont(int id, int kerning = 0)
{
    return written([&](BitWriter& writer) {
        // This kind of font counts 20 times finer: 20 * 1024 = 20480 for the height, and again
        // half of it for the width. The glyph looks the same as that of oldFont().
        const auto outline = block(20480, 10240);
        writer.u16(id);
        writer.u8(0b10000100); // measures, wide codes
        writer.u8(0);
        writer.u8(1);
        writer.bytes("F");
        writer.u16(1);
        // Two offsets of two bytes each stand here, so the outline begins 4 bytes after the first
        // of them and the table of codes right behind the outline.
        writer.u16(4);
        writer.u16(int(4 + outline.size()));
        writer.bytes(outline);
        writer.u16('A');
        writer.u16(20480); // ascent
        writer.u16(0);
        writer.u16(0);
        // Three quarters of the height: at 40 pixels the next letter begins 30 further.
        writer.u16(15360); // to the next letter
        writer.rect({});
        // One pair for kerning, A followed by A. With -5120, a quarter of the height, the step
        // shrinks from 30 pixels to 20, and the letters touch.
        writer.u16(1);
        writer.u16('A');
        writer.u16('A');
        writer.u16(kerning);
    });
}

// Two glyphs of 40 pixels, 30 apart, on a baseline at 60.
QByteArray text(Tag tag, int id, int font)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.rect({ 0, 0, 2000, 2000 });
        // In twentieths of a pixel: the text begins at 10, 60.
        writer.matrix(QTransform::fromTranslate(200, 1200));
        // One bit for the number of a glyph and 11 for the step to the next. 600 fits, since 11
        // bits with a sign reach up to 1023.
        writer.u8(1);
        writer.u8(11);
        writer.u8(0b10001100);
        writer.u16(font);
        // Only the later kind of text has alpha in its colour. A byte too many or too few would
        // shift the height and the glyphs behind it.
        writer.bytes(tag == Tag::DefineText2 ? QByteArray("\xff\0\0\xff", 4) : QByteArray("\xff\0\0", 3));
        writer.u16(800);
        writer.u8(2);
        // Twice 12 bits make three whole bytes, so the closing zero follows without any filling.
        for (int i = 0; i < 2; ++i) {
            writer.bits(0, 1);
            writer.bits(600, 11);
        }
        writer.u8(0);
    });
}

QByteArray field(int id, int font, const QByteArray& markup, int height = 100)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        // The height comes in pixels and is turned into twentieths here. It decides where the
        // field cuts off its text.
        writer.rect({ 0, 0, 2000, 20.0 * height });
        writer.u8(0b11100101); // text in lines, a colour, a font
        writer.u8(0b00100010); // a layout, markup
        writer.u16(font);
        writer.u16(800);
        // Blue and opaque, the colour of letters for which the markup names no other.
        writer.bytes(QByteArray("\0\0\xff\xff", 4));
        writer.u8(0);
        // Margins, indent and space between lines, all 0. Any margin that a movie shows beyond the
        // field's own thus comes from its markup.
        for (int i = 0; i < 4; ++i)
            writer.u16(0);
        writer.u8(0); // no variable
        writer.bytes(markup);
        writer.u8(0);
    });
}

QByteArray fieldMovie(const QByteArray& font, const QByteArray& markup, int height = 100)
{
    // The field is told to use font 1, so the font handed over must have been made with that id.
    return movie({ { Tag::DefineFont3, font }, { Tag::DefineEditText, field(2, 1, markup, height) },
        { Tag::PlaceObject2, placed(1, 2) } });
}

QByteArray button(int id, int up, int pressed)
{
    return written([&](BitWriter& writer) {
        writer.u16(id);
        // One record for the button at rest and one for the pressed one. The state also serves as
        // depth: if the pressed picture were drawn by mistake, it would lie on top and show.
        for (int state : { 1, 4 }) {
            writer.u8(state);
            writer.u16(state == 1 ? up : pressed);
            writer.u16(state);
            writer.matrix({});
        }
        writer.u8(0);
    });
}

// From a red square to a blue one beside it.
QByteArray morph(int id)
{
    // Start and end are written separately but have the same number of edges, so each point has
    // one to go to.
    const auto start = written([](BitWriter& writer) { edges(writer, box(0, 0, 40, 40, 1)); });
    const auto end = written([](BitWriter& writer) { edges(writer, box(40, 0, 40, 80, 1)); });
    return written([&](BitWriter& writer) {
        writer.u16(id);
        writer.rect({ 0, 0, 800, 800 });
        writer.rect({ 0, 0, 800, 800 });
        const QByteArray styles("\1\0\xff\0\0\xff\0\0\xff\xff\0", 11);
        // Counted from behind this number to the edges of the end, over the styles and the edges
        // of the start. It has to change with either of them.
        writer.u32(quint32(styles.size() + start.size()));
        writer.bytes(styles);
        writer.bytes(start);
        writer.bytes(end);
    });
}

QByteArray packedByLzma(const QByteArray& file)
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 6);
    // The bare stream without a container: the second entry only ends the list of filters.
    const lzma_filter filters[] = { { LZMA_FILTER_LZMA1, &options }, { LZMA_VLI_UNKNOWN, nullptr } };
    // The thousand bytes more are for a file that hardly shrinks, and for the properties in front.
    QByteArray bytes(file.size() + 1000, '\0');
    lzma_properties_encode(filters, reinterpret_cast<uint8_t*>(bytes.data()));
    // The properties take the first five bytes; the stream is written right behind them, and the
    // encoder moves this number on to its end.
    size_t end = 5;
    lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const uint8_t*>(file.constData()) + 8,
        size_t(file.size()) - 8, reinterpret_cast<uint8_t*>(bytes.data()), &end, size_t(bytes.size()));
    // The head stays unpacked except for its first letter, which tells the packing. Four bytes of
    // zero come between it and the properties.
    return 'Z' + file.mid(1, 7) + QByteArray(4, '\0') + bytes.first(qsizetype(end));
}

const Write Red = color(Qt::red), Green = color(Qt::green), Blue = color(Qt::blue);

std::vector<Movie> shapes()
{
    // The first number of a run is the area to the left of its direction, the second the one to
    // the right, and 0 is none. Going down at 50 has blue, 2, on its left and red, 1, on its
    // right.
    const auto twoHalves = std::vector<Run>{
        // The edge between the halves comes once, the others in no order.
        { 2, 1, 0, { { 50, 10 }, { 50, 90 } } },
        { 2, 0, 0, { { 90, 90 }, { 90, 10 }, { 50, 10 } } }, // the other way round
        { 1, 0, 0, { { 10, 90 }, { 50, 90 } } },
        { 0, 2, 0, { { 90, 90 }, { 50, 90 } } },
        { 0, 1, 0, { { 10, 90 }, { 10, 10 }, { 50, 10 } } },
    };
    // Both outlines run the same way, so a rule that counts directions would fill the middle. What
    // counts is that crossing an edge of the same area leaves it.
    auto ring = box(10, 10, 80, 80, 1);
    ring.push_back(box(30, 30, 40, 40, 1)[0]); // the same way round
    // Red covers 10 to 50 and green 30 to 70. Where they overlap, the later style wins.
    auto crossed = box(10, 10, 40, 40, 1);
    crossed.push_back(box(30, 30, 40, 40, 2)[0]);
    // In the two gradients blue stands only at the very end, 255, together with red. Red therefore
    // fills the left half, where the gradient lies, and blue goes on from its end across the right
    // half.
    return {
        { "an area from edges in any order", shapeMovie(Tag::DefineShape, { { Red, Blue }, {} }, twoHalves),
            rects({ { { 10, 10, 40, 80 }, Qt::red }, { { 50, 10, 40, 80 }, Qt::blue } }) },
        { "a hole", shapeMovie(Tag::DefineShape2, { { Red }, {} }, ring),
            rects({ { { 10, 10, 80, 80 }, Qt::red }, { { 30, 30, 40, 40 }, Qt::white } }) },
        { "half transparent",
            shapeMovie(
                Tag::DefineShape3, { { color(QColor(255, 0, 0, 128), true) }, {} }, box(5, 5, 50, 50, 1)),
            rects({ { { 5, 5, 50, 50 }, QColor(255, 0, 0, 128) } }) },
        { "a gradient whose last colour begins where another ends",
            shapeMovie(Tag::DefineShape, { { gradient({ "00ff0000", "ffff0000", "ff0000ff" }) }, {} },
                box(0, 0, 100, 100, 1)),
            rects({ { { 0, 0, 50, 100 }, Qt::red }, { { 50, 0, 50, 100 }, Qt::blue } }) },
        { "a gradient of two colours that meet at its end",
            shapeMovie(
                Tag::DefineShape, { { gradient({ "ffff0000", "ff0000ff" }) }, {} }, box(0, 0, 100, 100, 1)),
            rects({ { { 0, 0, 50, 100 }, Qt::red }, { { 50, 0, 50, 100 }, Qt::blue } }) },
        { "areas that cover others", shapeMovie(Tag::DefineShape, { { Red, Green }, {} }, crossed),
            rects({ { { 10, 10, 40, 40 }, Qt::red }, { { 30, 30, 40, 40 }, Qt::green } }) },
    };
}

std::vector<Movie> pictures()
{
    const auto red = fileOf(plain(Qt::red), "jpeg");
    // Splits one photograph into tables and picture for the movie that keeps them in separate
    // tags. Each half gets the start or end marker that it lacks.
    const auto end = tablesEnd(red);
    const QSize size(32, 32);
    // One byte for each of the 32 by 32 pixels, 128 of 255.
    const QByteArray half(32 * 32, '\x80');
    // In the picture with counted colours each row is filled up to four bytes: two numbers and two
    // zeros. Colours with alpha are stored already multiplied by it, so a red of 0x80 with an
    // alpha of 0x80 shows as full red, half transparent. The picture that ends before its area
    // lies from 40 to 60; its border pixels go on to the edge, so the colours still meet at 50.
    return {
        { "exact pixels", pictureMovie({ { Tag::DefineBitsLossless, fourColorsWhole(7) } }),
            paintFourColors },
        { "coarse pixels",
            pictureMovie({ { Tag::DefineBitsLossless,
                lossless(7, 4, { 2, 2 },
                    QByteArray::fromHex("7c0003e0"
                                        "001f7fe0")) } }),
            paintFourColors },
        { "counted colours",
            pictureMovie({ { Tag::DefineBitsLossless,
                lossless(7, 3, { 2, 2 },
                    QByteArray::fromHex("ff000000ff000000ffffff00"
                                        "00010000"
                                        "02030000"),
                    4) } }),
            paintFourColors },
        { "pixels with alpha",
            pictureMovie(
                { { Tag::DefineBitsLossless2, lossless(7, 5, { 1, 1 }, QByteArray::fromHex("80800000")) } },
                0x43, { 1, 1 }),
            rects({ { { 0, 0, 100, 100 }, QColor(255, 0, 0, 128) } }) },
        { "a file of another format",
            pictureMovie({ { Tag::DefineBitsJpeg2, numbered(7, fileOf(fourColors(), "png")) } }),
            paintFourColors },
        { "a photograph with the tables of the movie",
            pictureMovie({ { Tag::JpegTables, red.first(end) + "\xff\xd9" },
                             { Tag::DefineBits, numbered(7, "\xff\xd8" + red.sliced(end)) } },
                0x41, size),
            rects({ { { 0, 0, 100, 100 }, QColor(254, 0, 0) } }) },
        { "a photograph behind an empty one",
            pictureMovie({ { Tag::DefineBitsJpeg2, numbered(7, "\xff\xd9\xff\xd8" + red) } }, 0x41, size),
            rects({ { { 0, 0, 100, 100 }, QColor(254, 0, 0) } }) },
        { "a photograph with alpha",
            pictureMovie({ { Tag::DefineBitsJpeg3, photograph(7, red, half) } }, 0x41, size),
            rects({ { { 0, 0, 100, 100 }, QColor(255, 0, 0, 128) } }) },
        { "a picture again and again",
            shapeMovie(Tag::DefineShape, { { picture(0x42, 7, QTransform::fromScale(10, 10)) }, {} },
                box(0, 0, 100, 100, 1), { { Tag::DefineBitsLossless, fourColorsWhole(7) } }),
            [](QPainter& painter) {
                // Two pixels times 10 make a tile of 20, and 5 by 5 tiles fill the page.
                for (int i = 0; i < 25; ++i)
                    painter.drawImage(QRect(i % 5 * 20, i / 5 * 20, 20, 20), fourColors());
            } },
        { "a picture that ends before its area",
            shapeMovie(Tag::DefineShape,
                { { picture(0x43, 7, QTransform::fromScale(10, 10) * QTransform::fromTranslate(40, 40)) },
                    {} },
                box(0, 0, 100, 100, 1), { { Tag::DefineBitsLossless, fourColorsWhole(7) } }),
            rects({ { { 0, 0, 50, 50 }, Qt::red }, { { 50, 0, 50, 50 }, Qt::green },
                { { 0, 50, 50, 50 }, Qt::blue }, { { 50, 50, 50, 50 }, Qt::yellow } }) },
        { "a picture without a shape",
            movie({ { Tag::DefineBitsLossless, fourColorsWhole(7) },
                { Tag::PlaceObject2, placed(1, 7, QTransform::fromTranslate(10, 20)) } }),
            [](QPainter& painter) {
                painter.drawImage(10, 20, fourColors());
            } },
    };
}

std::vector<Movie> placements()
{
    // Red reaches from 0 to 40 and blue from 20 to 60, so they share the square from 20 to 40. The
    // expected pictures below rest on this overlap.
    const auto red = shape(Tag::DefineShape, 1, { { Red }, {} }, box(0, 0, 40, 40, 1));
    const auto blue = shape(Tag::DefineShape, 2, { { Blue }, {} }, box(20, 20, 40, 40, 1));
    const Tags both = { { Tag::DefineShape, red }, { Tag::DefineShape, blue } };
    auto with = [&](Tags tags) {
        // The two shapes go in front, because they must be known before a tag places them.
        tags.insert(tags.begin(), both.begin(), both.end());
        return movie(tags);
    };
    const auto moved = QTransform::fromTranslate(50, 10);
    const QRectF redBox(0, 0, 40, 40), blueBox(20, 20, 40, 40);
    const QRectF common = redBox & blueBox;
    // A placing names depth, id, matrix and, for a mask, the last depth it covers. The mask at 1
    // reaches to 2, so the thing at 3 shows whole. The mask of several things covers 0 to 70
    // across and 0 to 40 down, which leaves the upper half of blue. In the changed colours, 255 *
    // 128 / 256 gives 128 and 0 + 51 gives 51. The shape on its way stands halfway: its left edge
    // at 20, its height 60.
    return {
        { "depths decide what covers what",
            with({ { Tag::PlaceObject2, placed(5, 1) }, { Tag::PlaceObject2, placed(3, 2) } }),
            rects({ { blueBox, Qt::blue }, { redBox, Qt::red } }) },
        { "one that is moved and one that goes",
            with({ { Tag::PlaceObject2, placed(1, 1) }, { Tag::PlaceObject2, placed(2, 2) },
                { Tag::PlaceObject2, written([&](BitWriter& writer) {
                     writer.u8(0b101); // change the matrix
                     // The depth alone says which thing is meant; no id is announced, so the red
                     // one stays and only moves.
                     writer.u16(1);
                     // 1000 and 200 twentieths are 50 and 10 pixels.
                     writer.matrix(QTransform::fromTranslate(1000, 200));
                 }) },
                { Tag::RemoveObject2, QByteArray("\2\0", 2) } }),
            rects({ { redBox.translated(50, 10), Qt::red } }) },
        { "colours changed",
            with({ { Tag::PlaceObject3,
                placedWith(1, 1, { .colors = colorChange({ 128, 256, 256, 256 }, { 0, 51, 0, 0 }) }) } }),
            rects({ { redBox, QColor(128, 51, 0) } }) },
        { "a shadow", with({ { Tag::PlaceObject3, placedWith(1, 1, { .filters = shadow(10) }) } }),
            rects({ { redBox.translated(10, 0), Qt::black }, { redBox, Qt::red } }) },
        { "a shadow that is cut out",
            with({ { Tag::PlaceObject3, placedWith(1, 1, { .filters = shadow(10, 0b011) }) } }),
            rects({ { { 40, 0, 10, 40 }, Qt::black } }) },
        { "a shadow alone", with({ { Tag::PlaceObject3, placedWith(1, 1, { .filters = shadow(10, 0) }) } }),
            rects({ { redBox.translated(10, 0), Qt::black } }) },
        { "an inner shadow",
            with({ { Tag::PlaceObject3, placedWith(1, 1, { .filters = shadow(10, 0b101) }) } }),
            rects({ { redBox, Qt::red }, { { 0, 0, 10, 40 }, Qt::black } }) },
        { "blurred", with({ { Tag::PlaceObject3, placedWith(1, 2, { .filters = blur(20) }) } }),
            [=](QPainter& painter) {
                // A blur of 20 spreads each edge by 10 to both sides: blue rises from 10 to 30, is
                // full up to 50 and fades until 70. On a length of 60 those are the thirds.
                QLinearGradient soft(10, 0, 70, 0);
                soft.setStops(
                    { { 0, Qt::white }, { 1 / 3.0, Qt::blue }, { 2 / 3.0, Qt::blue }, { 1, Qt::white } });
                painter.fillRect(blueBox.adjusted(-10, 0, 10, 0), soft);
            } },
        { "colours mixed anew", with({ { Tag::PlaceObject3, placedWith(1, 1, { .filters = redToBlue() }) } }),
            rects({ { redBox, Qt::blue } }) },
        { "a line on a skewed shape",
            movie({ { Tag::DefineShape,
                        shape(Tag::DefineShape, 1, { {}, { line(10) } },
                            { { 0, 0, 1, { { -150, 50 }, { 150, 50 } } } }) },
                { Tag::PlaceObject2, placed(1, 1, QTransform(1, 0, 1, 1, 0, 0)) } }),
            rects({ { { 0, 50 - 7.9, 100, 15.8 }, Qt::red } }) },
        { "a mask",
            with({ { Tag::PlaceObject2, placed(1, 1, {}, 2) }, { Tag::PlaceObject2, placed(2, 2) },
                { Tag::PlaceObject2, placed(3, 2, moved) } }),
            rects({ { common, Qt::blue }, { blueBox.translated(50, 10), Qt::blue } }) },
        { "an empty mask",
            with({ { Tag::DefineSprite, sprite(9, {}) }, { Tag::PlaceObject2, placed(1, 9, {}, 2) },
                { Tag::PlaceObject2, placed(2, 2) } }),
            rects({ { blueBox, Qt::blue } }) },
        { "notes for programs behind a place",
            with({ { Tag::PlaceObject4, placedWith(1, 1, {}) + "notes" } }), rects({ { redBox, Qt::red } }) },
        { "a stage that begins elsewhere",
            withStageAt({ 30, 10 }, with({ { Tag::PlaceObject2, placed(1, 2) } })),
            rects({ { blueBox.translated(-30, -10), Qt::blue } }) },
        { "a mask of several things",
            with({ { Tag::DefineSprite,
                       sprite(9,
                           { { Tag::PlaceObject2, placed(1, 1) },
                               { Tag::PlaceObject2, placed(2, 1, QTransform::fromTranslate(30, 0)) } }) },
                { Tag::PlaceObject2, placed(1, 9, {}, 2) }, { Tag::PlaceObject2, placed(2, 2) } }),
            rects({ { { 20, 20, 40, 20 }, Qt::blue } }) },
        { "sprites within sprites",
            with({ { Tag::DefineSprite, sprite(8, { { Tag::PlaceObject2, placed(1, 1, moved) } }) },
                { Tag::DefineSprite,
                    sprite(9,
                        { { Tag::PlaceObject2, placed(1, 2) },
                            { Tag::PlaceObject2, placed(2, 8, QTransform::fromTranslate(0, 40)) } }) },
                { Tag::PlaceObject2, placed(1, 9) } }),
            rects({ { blueBox, Qt::blue }, { redBox.translated(50, 50), Qt::red } }) },
        { "a sprite that holds itself",
            with({ { Tag::DefineSprite,
                       sprite(
                           9, { { Tag::PlaceObject2, placed(1, 2) }, { Tag::PlaceObject2, placed(2, 9) } }) },
                { Tag::PlaceObject2, placed(1, 9) } }),
            rects({ { blueBox, Qt::blue } }) },
        { "a first frame with nothing",
            with({ { Tag::ShowFrame, {} }, { Tag::PlaceObject2, placed(1, 1) }, { Tag::ShowFrame, {} },
                { Tag::PlaceObject2, placed(2, 2) } }),
            rects({ { redBox, Qt::red } }) },
        { "a sprite that waits",
            with({ { Tag::DefineSprite,
                       sprite(9,
                           { { Tag::ShowFrame, {} }, { Tag::PlaceObject2, placed(1, 2) },
                               { Tag::ShowFrame, {} } },
                           2) },
                { Tag::PlaceObject2, placed(1, 9) } }),
            rects({ { blueBox, Qt::blue } }) },
        { "a button that nobody presses",
            with({ { Tag::DefineButton, button(9, 1, 2) }, { Tag::PlaceObject2, placed(1, 9) } }),
            rects({ { redBox, Qt::red } }) },
        { "a shape on its way to another",
            movie({ { Tag::DefineMorphShape, morph(1) },
                { Tag::PlaceObject3, placedWith(1, 1, { .ratio = 32768 }) } }),
            rects({ { { 20, 0, 40, 60 }, QColor(128, 0, 128) } }) },
    };
}

std::vector<Movie> blends()
{
    // The results can be reckoned part by part. Multiplied, red is 200 * 100 / 255 = 78. The sum
    // stops at 255, and one less the other stops at 0, as green does with 100 - 180. Inverted
    // takes only the lower colour: 255 - 200 = 55.
    const QColor below(200, 100, 50), above(100, 180, 20);
    const struct {
        const char* name;
        int blend;
        QColor color;
    } cases[] = {
        { "multiplied", 3, QColor(78, 71, 4) },
        { "on a screen", 4, QColor(222, 209, 66) },
        { "the brighter one", 5, QColor(200, 180, 50) },
        { "the darker one", 6, QColor(100, 100, 20) },
        { "the difference", 7, QColor(100, 80, 30) },
        { "the sum", 8, QColor(255, 255, 70) },
        { "one less the other", 9, QColor(100, 0, 30) },
        { "inverted", 10, QColor(55, 155, 205) },
        { "an overlay", 13, QColor(188, 141, 8) },
        { "hard light", 14, QColor(157, 166, 8) },
    };
    std::vector<Movie> movies;
    // Within this loop color is the expected colour and hides the function of that name, hence
    // made::color below.
    for (const auto& [name, blend, color] : cases) {
        movies.push_back({ name,
            movie({ { Tag::DefineShape,
                        shape(Tag::DefineShape, 1, { { made::color(below) }, {} }, box(0, 0, 100, 100, 1)) },
                { Tag::DefineShape,
                    shape(Tag::DefineShape, 2, { { made::color(above) }, {} }, box(20, 20, 40, 40, 1)) },
                { Tag::PlaceObject2, placed(1, 1) },
                { Tag::PlaceObject3, placedWith(2, 2, { .blend = blend }) } }),
            rects({ { { 0, 0, 100, 100 }, below }, { { 20, 20, 40, 40 }, color } }) });
    }

    // A hole in a layer, and none in what isn't the movie's own.
    const Tags hole{ { Tag::PlaceObject2, placed(1, 1) },
        { Tag::PlaceObject3, placedWith(2, 2, { .blend = 12 }) } };
    const Tags parts{ { Tag::DefineShape, shape(Tag::DefineShape, 1, { { Red }, {} }, box(0, 0, 80, 80, 1)) },
        { Tag::DefineShape, shape(Tag::DefineShape, 2, { { Blue }, {} }, box(20, 20, 40, 40, 1)) },
        { Tag::DefineSprite, sprite(3, hole) } };
    // The sprite's upper shape erases instead of painting. With 2 the sprite is a layer of its own
    // and the hole shows the white page; with 1 there is no layer to cut, and red stays whole.
    for (int layer : { 1, 2 }) {
        auto tags = parts;
        tags.push_back({ Tag::PlaceObject3, placedWith(1, 3, { .blend = layer }) });
        movies.push_back({ layer == 2 ? "a hole in a layer" : "a hole without a layer", movie(tags),
            rects({ { { 0, 0, 80, 80 }, Qt::red },
                { { 20, 20, 40, 40 }, layer == 2 ? Qt::white : Qt::red } }) });
    }
    return movies;
}

std::vector<Movie> texts()
{
    // Glyphs of 40 pixels on a baseline at 60 begin at 20. The second stands 30 to the right of
    // the first, and each is 20 wide.
    const auto twoGlyphs = rects({ { { 10, 20, 20, 40 }, Qt::red }, { { 40, 20, 20, 40 }, Qt::red } });
    // Column and line of a letter in a field: 2 pixels of margin, 30 to the next letter, 40 to the
    // next line.
    const auto letter = [](int x, int y) {
        return QRectF(2 + x * 30, 2 + y * 40, 20, 40);
    };
    // A field of 100 has 96 between its margins. Three letters take 90, so text set to the right
    // moves by 6. Four letters would need 120 and break, but with kerning they take 80 and stand
    // as one block. In the field of 60 the second line begins at 42 and is cut after 18.
    return {
        { "a text of the first generation",
            movie({ { Tag::DefineFont, oldFont(1) }, { Tag::DefineText, text(Tag::DefineText, 2, 1) },
                { Tag::PlaceObject2, placed(1, 2) } }),
            twoGlyphs },
        { "a text of the last generation",
            movie({ { Tag::DefineFont3, wholeFont(1) }, { Tag::DefineText2, text(Tag::DefineText2, 2, 1) },
                { Tag::PlaceObject2, placed(1, 2) } }),
            twoGlyphs },
        { "a letter that leads out of the page",
            movie({ { Tag::DefineFont, oldFont(1, 60000) }, { Tag::DefineText, text(Tag::DefineText, 2, 1) },
                { Tag::PlaceObject2, placed(1, 2, QTransform::fromScale(0.5, 0.5)) } }),
            rects({ { { 5, 10, 55, 20 }, Qt::red } }) },
        { "a field with its markup",
            fieldMovie(wholeFont(1), "<p align=\"right\">A<br><font color=\"#00ff00\">AA</font>A</p>"),
            rects({ { letter(2, 0).translated(6, 0), Qt::blue }, { letter(0, 1).translated(6, 0), Qt::green },
                { letter(1, 1).translated(6, 0), Qt::green },
                { letter(2, 1).translated(6, 0), Qt::blue } }) },
        { "a field in capitals with a margin",
            fieldMovie(wholeFont(1), "<TEXTFORMAT LEFTMARGIN=\"10\"><P ALIGN=\"LEFT\">A</P></TEXTFORMAT>"),
            rects({ { letter(0, 0).translated(10, 0), Qt::blue } }) },
        { "a field whose line fits since its letters are kerned",
            fieldMovie(wholeFont(1, -5120), "<font kerning=\"1\">AAAA</font>"),
            rects({ { { 2, 2, 80, 40 }, Qt::blue } }) },
        { "a field that doesn't ask for kerning", fieldMovie(wholeFont(1, -5120), "AA"),
            rects({ { letter(0, 0), Qt::blue }, { letter(1, 0), Qt::blue } }) },
        { "a field that ends within a line", fieldMovie(wholeFont(1), "A<br>A", 60),
            rects({ { letter(0, 0), Qt::blue }, { { 2, 42, 20, 18 }, Qt::blue } }) },
    };
}

std::vector<Movie> all()
{
    std::vector<Movie> movies;
    // The shapes must stay in front, and the two halves first among them: the tests take the movie
    // of red and blue by front().
    for (const auto& group : { shapes(), pictures(), placements(), blends(), texts() })
        movies.insert(movies.end(), group.begin(), group.end());
    // The same movie in another packing has to give the same picture.
    movies.push_back({ "packed by LZMA", packedByLzma(movies.front().file), movies.front().paint });
    return movies;
}

} // namespace

const std::vector<Movie>& movies()
{
    // Built at the first call and kept, so references into the list stay good until the program
    // ends.
    static const auto movies = all();
    return movies;
}

QByteArray endlessSprites()
{
    // Each sprite holds ten of the one before. Ids 2 to 39 make 38 levels and so 10 to the power
    // of 38 shapes to draw, from a file with a few hundred placings. A reader has to stop by
    // counting, as no sprite holds itself.
    constexpr int Levels = 40, Copies = 10;
    Tags tags{ { Tag::DefineShape, shape(Tag::DefineShape, 1, { { Red }, {} }, box(0, 0, 40, 40, 1)) } };
    for (int id = 2; id < Levels; ++id) {
        Tags copies;
        for (int depth = 1; depth <= Copies; ++depth)
            copies.push_back({ Tag::PlaceObject2, placed(depth, id - 1) });
        tags.push_back({ Tag::DefineSprite, sprite(id, copies) });
    }
    // Only the outermost sprite is placed; the others are reached through it.
    tags.push_back({ Tag::PlaceObject2, placed(1, Levels - 1) });
    return movie(tags);
}

QByteArray hugePicture()
{
    // At four bytes a pixel this size asks for 14.4 billion bytes, while the data behind it is a
    // single word. Both sides still fit into the 16 bits of their fields.
    return pictureMovie({ { Tag::DefineBitsLossless, lossless(7, 5, { 60000, 60000 }, "none") } });
}

// Up and down across the whole page.
QByteArray endlessEdges()
{
    constexpr int Edges = 30'000;
    Run run{ 0, 1, 0, {} };
    for (int i = 0; i < Edges; ++i)
        run.points.push_back({ i / 2 % 100, i % 2 * 100 });
    return shapeMovie(Tag::DefineShape, { { Red }, {} }, { run });
}

} // namespace made
