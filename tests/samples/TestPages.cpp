/*
 * Checks the steps by which pages are made: a painting recorded by MovieDevice must look the same
 * once its bytes are read back as a movie, a text file must split into pages and blocks, and
 * PagePainter must throw when the text does not fit. The first test paints with one function
 * twice, straight onto an image and through the movie, so that only the recording can make a
 * difference.
 */
#include "samplebook/BookText.h"
#include "samplebook/MovieDevice.h"
#include "samplebook/PagePainter.h"

#include "runtime/movies/Movie.h"

#include <QFile>
#include <QImage>
#include <QPainter>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace samplebook;

namespace {

constexpr QSize Size(300, 200);

// Turned and scaled shapes with strokes and gradients, behind a clip, and a text.
void paintSomeOfAll(QPainter& painter)
{
    painter.setRenderHint(QPainter::Antialiasing);
    // In object mode the coordinates are fractions of the filled shape, so 0 to 1 runs from its
    // top at y 10 to its bottom at y 90.
    QLinearGradient sky(0, 0, 0, 1);
    sky.setCoordinateMode(QGradient::ObjectMode);
    sky.setColorAt(0, Qt::blue);
    sky.setColorAt(1, Qt::white);
    painter.fillRect(QRectF(10, 10, 130, 80), sky);

    painter.save();
    QPainterPath frame;
    frame.addRoundedRect(150, 0, 100, 100, 10, 10);
    // The clip is set before the page is moved and turned, so it stays upright while the rectangle
    // turns. The turned rectangle reaches about 62 to each side of x 200, beyond the clip's 50, so
    // it is really cut.
    painter.setClipPath(frame);
    painter.translate(200, 50);
    painter.rotate(30);
    painter.setPen(QPen(Qt::darkGreen, 6));
    painter.setBrush(Qt::yellow);
    painter.drawRect(-60, -20, 120, 40);
    painter.restore();

    painter.setOpacity(0.5);
    painter.fillRect(QRectF(100, 60, 80, 60), Qt::red);
    painter.setOpacity(1);
    QFont font("Lato");
    font.setPixelSize(40);
    font.setHintingPreference(QFont::PreferNoHinting);
    painter.setFont(font);
    painter.drawText(QPointF(20, 170), "Océan");
}

QImage drawn(const std::function<void(QPainter&)>& paint)
{
    QImage picture(Size, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    paint(painter);
    return picture;
}

std::vector<PageText> read(const QByteArray& text)
{
    QTemporaryDir folder;
    QFile file(folder.filePath("page.txt"));
    EXPECT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(text);
    file.close();
    return readPages(file.fileName());
}

} // namespace

TEST(MovieDevice, keepsWhatIsPainted)
{
    MovieDevice device(Size);
    QPainter painter(&device);
    paintSomeOfAll(painter);
    painter.end();
    const auto movie = runtime::movies::Movie::read(device.write());
    ASSERT_TRUE(movie);

    const auto wanted = drawn(paintSomeOfAll);
    const auto found = drawn([&](QPainter& page) { movie->draw(page); });
    int different = 0; // pixels; edges may differ a little
    for (int y = 0; y < Size.height(); ++y) {
        for (int x = 0; x < Size.width(); ++x)
            different += std::abs(qGray(wanted.pixel(x, y)) - qGray(found.pixel(x, y))) > 60;
    }
    // The limit is 150 of 60000 pixels, a quarter of a percent.
    EXPECT_LT(different, 150);
}

TEST(BookText, isReadBlockByBlock)
{
    // Two list items, a paragraph and a quote make four blocks. The line with "---" only sets the
    // column, and the one in braces becomes the link of the block before it.
    const auto pages
        = read("=== p1 lesson Leçon 1\n# Où ?\n\n--- right\nUn texte\nsur deux lignes\n\n- un\n- deux\n\n"
               "> Titre\n> un\n> deux\n{son align=top-left}\n");
    ASSERT_EQ(pages.size(), 1u);
    const auto& page = pages.front();
    EXPECT_EQ(page.label, "Leçon 1");
    EXPECT_EQ(page.title, QString("Où%1?").arg(QChar(QChar::Nbsp)));
    ASSERT_EQ(page.blocks.size(), 4u);
    // Lines of a paragraph are joined by a space, while those of a quote keep their break.
    EXPECT_EQ(page.blocks[0].text, "Un texte sur deux lignes");
    EXPECT_EQ(page.blocks[0].column, Column::Right);
    EXPECT_EQ(page.blocks[2].text, "deux");
    EXPECT_EQ(page.blocks[3].text, "un\ndeux");
    EXPECT_EQ(page.blocks[3].link, "son align=top-left");
    EXPECT_THROW(read("Un texte sans page"), std::runtime_error);
}

TEST(PagePainter, refusesMoreTextThanAPageHolds)
{
    const auto paint = [](int paragraphs) {
        PageText page{ .code = "p1", .look = "lesson" };
        page.blocks.resize(std::size_t(paragraphs), { .text = "Un paragraphe." });
        drawn([&](QPainter& painter) { PagePainter(painter, page, {}).paint(); });
    };
    EXPECT_NO_THROW(paint(20));
    EXPECT_THROW(paint(100), std::runtime_error);
}
