/*
 * Tests what Picture::read makes of raw bytes and what it refuses. The tests build their bytes
 * through the samples helpers, read them, and judge the result by its size, its byte count or
 * single pixels that drawn() has painted. The plain sample image is expected to be 40 by 20, red
 * at (5, 10) and not red at (35, 10), so that a pixel on each side tells a right drawing from an
 * empty or evenly filled one. Frames, PDF output and the references inside an SVG have tests of
 * their own.
 */
#include "runtime/pictures/Picture.h"

#include "runtime/pictures/Animation.h"
#include "runtime/pictures/Samples.h"

#include <QPainter>
#include <QPdfWriter>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// Paints at the picture's own size onto clear ground, so a spot that the picture leaves out stays
// transparent and cannot pass for red.
QImage drawn(const Picture& picture)
{
    QImage image(picture.size().toSize(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    picture.draw(painter);
    return image;
}

// Leaves some room in each channel, because JPEG does not give back exact colours: (250, 8, 3)
// still counts as red. Alpha is not looked at.
bool isRed(QColor color)
{
    return color.red() > 240 && color.green() < 15 && color.blue() < 15;
}

} // namespace

TEST(Picture, tellsKindsByTheirContent)
{
    const std::pair<const char*, QByteArray> kinds[] = {
        { "PNG", samples::png() },
        { "JPEG", samples::encoded(samples::image(), "jpeg") },
        { "SVG", samples::svg() },
        { "movie", samples::movie() },
    };
    for (const auto& [kind, bytes] : kinds) {
        QString error;
        const auto picture = Picture::read(bytes, &error);
        // Ends the test at the first kind that cannot be read, since the picture is dereferenced
        // right below.
        ASSERT_TRUE(picture) << kind << ": " << error.toStdString();
        EXPECT_EQ(picture->size(), QSizeF(40, 20)) << kind;
        const auto image = drawn(*picture);
        EXPECT_TRUE(isRed(image.pixelColor(5, 10))) << kind;
        EXPECT_FALSE(isRed(image.pixelColor(35, 10))) << kind;
    }
}

TEST(Picture, keepsNoMorePixelsThanAskedFor)
{
    const auto photo = samples::encoded(samples::image().scaled(800, 400), "jpeg");
    // The limit counts pixels, not bytes: 80 * 40 = 3200 pixels of four bytes make the 12800 bytes
    // expected next.
    const auto small = Picture::read(photo, nullptr, 80 * 40);
    ASSERT_TRUE(small);
    EXPECT_EQ(small->bytes(), 80 * 40 * 4);
    // The size stays that of the photo, so layout does not depend on how many pixels were kept.
    EXPECT_EQ(small->size(), QSizeF(800, 400));
    // x = 380 lies just left of the middle at 400. A drawing made at the kept 80 by 40 would leave
    // this spot clear.
    EXPECT_TRUE(isRed(drawn(*small).pixelColor(380, 200)));
    EXPECT_EQ(Picture::read(photo)->bytes(), 800 * 400 * 4);
}

// Qt's own PDFs make colours opaque that grow clear.
TEST(Picture, isDrawnIntoPdfsAsThePixelsThatAreSeen)
{
    QByteArray pdf;
    QBuffer buffer(&pdf);
    buffer.open(QIODevice::WriteOnly);
    {
        // The block ends the painter before pdf is read, because the document is not complete
        // until then.
        QPdfWriter writer(&buffer);
        writer.setResolution(720);
        QPainter painter(&writer);
        painter.setClipRect(0, 0, 1440, 720); // two inches by one
        // The 40 by 20 movie becomes 4000 by 2000 units, far more than the clip of 1440 by 720
        // lets through.
        painter.scale(100, 100);
        Picture::read(samples::movie())->draw(painter);
    }
    // Just the visible two inches by one are stored, at 300 pixels an inch: 2 * 300 = 600 and 1 *
    // 300 = 300.
    EXPECT_TRUE(pdf.contains("/Width 600\n/Height 300\n")) << pdf.left(1500).toStdString();
}

TEST(Picture, playsFrames)
{
    const auto picture = Picture::read(samples::gif());
    ASSERT_TRUE(picture);
    // Drawn without being played, an animation shows its first frame.
    EXPECT_EQ(drawn(*picture).pixelColor(0, 0), Qt::red);

    const auto animation = picture->play();
    ASSERT_TRUE(animation);
    // Each call to next() moves on by one frame, so the order of the calls below matters: red,
    // blue, then the end.
    const auto first = animation->next();
    EXPECT_EQ(drawn(*first.picture).pixelColor(0, 0), Qt::red);
    EXPECT_EQ(first.time.count(), 100);
    EXPECT_EQ(drawn(*animation->next().picture).pixelColor(0, 0), Qt::blue);
    // A frame without a picture marks the end.
    EXPECT_FALSE(animation->next().picture);
}

TEST(Picture, refusesWhatIsNone)
{
    auto huge = samples::gif();
    // Both sizes become 65535, which makes about 4.3 billion pixels, while the rest of the GIF
    // stays as it was.
    huge.replace(6, 4, QByteArray(4, '\xff')); // width and height
    QByteArray nested = R"(<g id="a0"><rect width="1" height="1"/></g>)";
    // Each group uses the one before it ten times, so a9 stands for 10^9 rectangles although the
    // text holds just 90 use elements.
    for (int i = 1; i <= 9; ++i) {
        const auto use = "<use xlink:href=\"#a" + QByteArray::number(i - 1) + "\"/>";
        nested += "<g id=\"a" + QByteArray::number(i) + "\">" + use.repeated(10) + "</g>";
    }

    const std::pair<const char*, QByteArray> cases[] = {
        { "nothing", "" },
        { "a text", "no picture at all" },
        { "a web page", "<!doctype html><html><body>Sign in</body></html>" },
        { "a cut PNG", samples::png().first(40) },
        { "a GIF of 4 gigapixels", huge },
        { "a broken JPEG", "\xff\xd8\xff\xe0 and then nothing" },
        { "a broken SVG", samples::svg("<g>") },
        { "an SVG without a size", "<svg xmlns=\"http://www.w3.org/2000/svg\"/>" },
        { "an SVG of a billion elements", samples::svg(nested) },
        { "an SVG that holds itself", samples::svg(R"(<g id="a"><use xlink:href="#a"/></g>)") },
    };
    for (const auto& [name, bytes] : cases) {
        // Declared anew for each case, so that a message left by the case before cannot pass for
        // this one's.
        QString error;
        EXPECT_FALSE(Picture::read(bytes, &error)) << name;
        EXPECT_FALSE(error.isEmpty()) << name;
    }
}

TEST(Picture, fetchesNothingThatAnSvgNames)
{
    const QTemporaryDir folder;
    const auto file = folder.filePath("red.png").toUtf8();
    ASSERT_TRUE(samples::image().save(file));
    QFile style(folder.filePath("red.css"));
    ASSERT_TRUE(style.open(QIODevice::WriteOnly) && style.write("rect { fill: #f00 }") > 0);
    style.close();

    const auto image = [](const QByteArray& address) {
        return "<image width=\"40\" height=\"20\" xlink:href=\"" + address + "\"/>";
    };
    // This SVG names the file itself. Wrapped in a data address below, it checks that a picture
    // inside a picture may not reach out either.
    const auto inner = samples::svg(image(file));
    const QByteArray cases[] = {
        samples::svg(image(file)),
        samples::svg(image("file://" + file)),
        samples::svg(image("data:image/svg+xml;base64," + inner.toBase64())),
        "<?xml-stylesheet type=\"text/css\" href=\"" + style.fileName().toUtf8() + "\"?>"
            + samples::svg(R"(<rect width="20" height="20"/>)").mid(21),
    };
    for (const auto& bytes : cases) {
        const auto picture = Picture::read(bytes);
        // A reference that is not followed does not spoil the picture: it must still be read, just
        // without the red.
        ASSERT_TRUE(picture) << bytes.constData();
        EXPECT_FALSE(isRed(drawn(*picture).pixelColor(5, 10))) << bytes.constData();
    }

    // The counterpart: a PNG carried inside the SVG is drawn. Without this check, the cases above
    // would also pass if images were left out altogether.
    const auto inside
        = Picture::read(samples::svg(image("data:image/png;base64," + samples::png().toBase64())));
    ASSERT_TRUE(inside);
    EXPECT_TRUE(isRed(drawn(*inside).pixelColor(5, 10)));
}
