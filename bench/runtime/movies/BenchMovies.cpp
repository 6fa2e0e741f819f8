/*
 * Compares reading a movie with inflating its data and decoding its photographs, and drawing it
 * with painting the same content directly. DensePage gives every picture, path and line of text
 * both to the movie writer and to lists of its own, so the two sides show the same page. The file
 * is written once, after everything has been added. The drawing is measured with a movie read
 * beforehand, so no reading is counted there.
 */
#include "Floor.h"

#include "runtime/movies/Movie.h"
#include "runtime/movies/MovieWriter.h"
#include "runtime/movies/Unpacking.h"

#include <QApplication>
#include <QBuffer>
#include <QGlyphRun>
#include <QPainter>
#include <QTextLayout>

#include <cmath>
#include <limits>
#include <random>

#include <malloc.h>

using namespace runtime::movies;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr QSizeF PageSize(1024, 768);

// A dense page, as a movie and as what a painter draws without one: 10,000 curves, 4,000 glyphs and two
// photographs of two megapixels.
class DensePage {
public:
    DensePage()
    {
        for (int i = 0; i < 2; ++i)
            addPhotograph({ 40.0 + i * 480, 40, 440, 330 });
        // 25 leaves to a row, 8 rows. Leaf 26 is centred at (78, 420). With 50 curves each, 200
        // leaves make the 10,000.
        for (int i = 0; i < 200; ++i)
            addLeaf({ 40.0 + i % 25 * 38, 400.0 + i / 25 * 20 });
        for (int i = 0; i < 40; ++i)
            addLine({ 40, 420.0 + i * 8.5 });
        _file = _writer.write();
    }

    const QByteArray& file() const { return _file; }
    const std::vector<QByteArray>& photographs() const { return _jpegs; }

    // Pictures, paths and text come in the order in which the constructor gave them to the writer,
    // so they cover each other alike.
    void paint(QPainter& painter) const
    {
        for (const auto& [place, picture] : _pictures)
            painter.drawImage(place, picture);
        for (const auto& [path, color] : _paths)
            painter.fillPath(path, color);
        painter.setPen(Qt::black);
        for (const auto& [place, run] : _runs)
            painter.drawGlyphRun(place, run);
    }

private:
    void addPhotograph(const QRectF& place)
    {
        QImage picture(1632, 1224, QImage::Format_RGB32);
        // Without a seed the generator gives the same numbers in every run, so the photographs
        // stay the same. Its grain of 0 to 15 gives the decoder fine detail to work on.
        std::mt19937 random;
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x) {
                const auto grain = int(random() % 16);
                // The mask keeps each channel within 0 to 255. At x = 1631 with a grain of 15, red
                // is 244 + 15 = 259 and wraps to 3.
                picture.setPixel(
                    x, y, qRgb((x * 3 / 20 + grain) & 255, (y / 5 + grain) & 255, (x + y) / 12 & 255));
            }
        }
        QByteArray jpeg;
        QBuffer buffer(&jpeg);
        picture.save(&buffer, "jpeg", 85);
        _jpegs.push_back(jpeg);
        // Decoded from the JPEG rather than copied from the original, so that the painter shows
        // the pixels the movie's bytes hold.
        _pictures.emplace_back(place, QImage::fromData(jpeg));
        _writer.picture(place, jpeg);
    }

    void addLeaf(QPointF middle)
    {
        constexpr int Curves = 50;
        QPainterPath path;
        // A point on an outline with seven bumps, its radius between 10 and 18. Steps run from 0
        // to 50, and 50 is a full turn, back at the start. Half steps serve as control points.
        auto at = [&](double step) {
            const auto angle = step / Curves * 2 * M_PI;
            return middle + QPointF(std::cos(angle), std::sin(angle)) * (14 + 4 * std::sin(7 * angle));
        };
        path.moveTo(at(0));
        for (int i = 0; i < Curves; ++i)
            path.quadTo(at(i + 0.5), at(i + 1));
        // The remainder keeps the hue below 360: a leaf at x = 952 gets 232.
        const QColor color = QColor::fromHsv(int(middle.x()) % 360, 120, 220);
        _paths.emplace_back(path, color);
        _writer.fill(path, color);
    }

    void addLine(QPointF baseline)
    {
        QFont font("Lato");
        font.setPixelSize(9);
        font.setHintingPreference(QFont::PreferNoHinting);
        // The sentence has 53 characters; twice makes 106, cut to 100. Forty lines give 4,000.
        const QString text
            = QString("La lave coule vers la mer et durcit en pierre noire. ").repeated(2).left(100);
        QTextLayout layout(text, font);
        layout.beginLayout();
        auto line = layout.createLine();
        line.setPosition({ 0, -line.ascent() });
        layout.endLayout();
        for (const auto& run : layout.glyphRuns())
            _runs.emplace_back(baseline, run);
        _writer.text(baseline, text, font, Qt::black);
    }

    MovieWriter _writer{ PageSize.width(), PageSize.height() };
    QByteArray _file;
    std::vector<QByteArray> _jpegs;
    std::vector<std::pair<QRectF, QImage>> _pictures;
    std::vector<std::pair<QPainterPath, QColor>> _paths;
    std::vector<std::pair<QPointF, QGlyphRun>> _runs;
};

template <typename Paint>
void draw(Paint paint)
{
    // One image for each type of callable, so each side has its own, made in its first run. Later
    // runs only fill it.
    static QImage screen(Screen, QImage::Format_ARGB32_Premultiplied);
    screen.fill(Qt::white);
    QPainter painter(&screen);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // Twice the page in both directions: 2048 / 1024 and 1536 / 768.
    painter.scale(Screen.width() / PageSize.width(), Screen.height() / PageSize.height());
    paint(painter);
}

} // namespace

int main(int argc, char** argv)
{
    // Freed memory stays with the process. Handing it back and asking for it anew in each round would cost
    // more than what is measured.
    mallopt(M_MMAP_MAX, 0);
    // The setting above keeps large blocks on the heap instead of in mappings that free would give
    // back; this one stops the heap from shrinking. Both have to come before the measured work.
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());

    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    const DensePage page;
    floors.compare(
        "reading a dense page, to inflating it and decoding its photographs", 1.5,
        [&] { benchmark::DoNotOptimize(Movie::read(page.file())); },
        [&] {
            constexpr qsizetype HeadSize = 8, Size = 4 * 1024 * 1024;
            // The compressed data follows the first 8 bytes of the file.
            benchmark::DoNotOptimize(unpackedZlib(QByteArrayView(page.file()).sliced(HeadSize), Size));
            std::vector<QImage> decoded;
            for (const auto& jpeg : page.photographs())
                decoded.push_back(QImage::fromData(jpeg));
            // Keeps the compiler from dropping results that nobody reads.
            benchmark::DoNotOptimize(decoded);
        });

    const auto movie = Movie::read(page.file());
    floors.compare(
        "drawing it, to painting the same paths, glyphs and pictures", 1.3,
        [&] { draw([&](QPainter& painter) { movie->draw(painter); }); },
        [&] { draw([&](QPainter& painter) { page.paint(painter); }); });
}
