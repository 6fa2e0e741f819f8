/*
 * Writes a page with MovieWriter, reads it back with Movie and compares the drawing with what
 * QPainter makes of the same orders. Each case holds both sides, one for the writer and one for
 * the painter, and the test at the end shows both at three scales. A difference can thus come from
 * the writer, the reader or the drawing.
 */
#include "runtime/movies/Movie.h"
#include "runtime/movies/MovieWriter.h"

#include "Pictures.h"

#include <QBuffer>

using namespace runtime::movies;

namespace {

// One thing on a page of 200 by 150, told twice: what is written to the movie and what a painter
// is expected to show for it.
struct Case {
    std::string name;
    std::function<void(MovieWriter&)> write;
    std::function<void(QPainter&)> paint;
};

Case filled(const std::string& name, const QPainterPath& path, const QBrush& brush)
{
    // Both functions keep copies of path and brush, since they are called long after the arguments
    // are gone.
    return { name, [=](MovieWriter& page) { page.fill(path, brush); },
        [=](QPainter& painter) {
            painter.fillPath(path, brush);
        } };
}

Case stroked(const std::string& name, const QPainterPath& path, const QPen& pen)
{
    // A painter strays from the edges of a wide curve, and less so when it has nothing to scale.
    auto paint = [=](QPainter& painter) {
        // Path, brush and width are brought to device pixels by hand, and the painter's own
        // transform is then taken away. If one were left out, it would stay at the page's scale.
        const auto toDevice = painter.transform();
        auto brush = pen.brush();
        brush.setTransform(toDevice);
        auto scaled = pen;
        scaled.setBrush(brush);
        // The horizontal scale stands for both directions, so this holds only for views that scale
        // evenly, as those of the test do.
        scaled.setWidthF(pen.widthF() * toDevice.m11());
        painter.resetTransform();
        painter.strokePath(toDevice.map(path), scaled);
    };
    return { name, [=](MovieWriter& page) { page.stroke(path, pen); }, paint };
}

QPainterPath ring()
{
    // The two outlines lie one within the other, and a path fills by the odd-even rule unless told
    // otherwise: the inner one becomes a hole.
    QPainterPath path;
    path.addEllipse(20, 20, 160, 110);
    path.addRoundedRect(60, 40, 70, 50, 20, 20);
    return path;
}

QPainterPath corner()
{
    // A sharp corner at 80, 30, where the joins of lines differ, followed by a curve.
    QPainterPath path({ 30, 120 });
    path.lineTo(80, 30);
    path.cubicTo(100, 20, 160, 60, 150, 120);
    return path;
}

// A linear or radial gradient may be passed as a plain QGradient, because its points are kept in
// the base class.
QGradient coloured(QGradient gradient, QGradient::Spread spread = QGradient::PadSpread)
{
    gradient.setStops({ { 0, Qt::red }, { 0.4, QColor(255, 200, 0) }, { 1, Qt::darkBlue } });
    gradient.setSpread(spread);
    return gradient;
}

QImage photograph()
{
    QImage image(200, 150, QImage::Format_RGB32);
    QPainter(&image).fillRect(image.rect(), coloured(QLinearGradient(0, 0, 200, 150)));
    return image;
}

std::vector<Case> cases()
{
    // The gradient is only 80 long and the ring 160 wide, so its repetition shows.
    auto turned = QBrush(coloured(QLinearGradient(60, 0, 140, 0), QGradient::ReflectSpread));
    turned.setTransform(QTransform().rotate(20));
    QFont font("Lato");
    // Without hinting the letters keep their shape at each scale, as outlines in a movie do.
    font.setPixelSize(22);
    font.setHintingPreference(QFont::PreferNoHinting);
    // Packed once, so that both sides unpack the same bytes and the loss of JPEG can't make a
    // difference.
    QByteArray jpeg;
    QBuffer buffer(&jpeg);
    photograph().save(&buffer, "jpeg", 95);
    // Three quarters of 200 by 150, beginning within a pixel.
    const QRectF place(20.5, 10, 150, 112.5);
    return {
        filled("a colour", ring(), QColor(10, 120, 240, 100)),
        filled("a linear gradient", ring(), coloured(QLinearGradient(20, 20, 180, 130))),
        filled("a turned gradient that comes again", ring(), turned),
        filled("a radial gradient", ring(), coloured(QRadialGradient({ 100, 75 }, 80, { 70, 60 }))),
        stroked("a round line", corner(), QPen(Qt::red, 12, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)),
        stroked("a pointed line", corner(), QPen(Qt::red, 12, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin)),
        stroked("a closed line", ring(), QPen(Qt::red, 3, Qt::SolidLine, Qt::FlatCap, Qt::BevelJoin)),
        stroked("a line of dashes", corner(), QPen(Qt::red, 4, Qt::DashLine)),
        stroked("a line of many colours", corner(), QPen(coloured(QLinearGradient(0, 0, 200, 0)), 20)),
        { "a text",
            [=](MovieWriter& page) {
                page.text({ 10, 60 }, "L’éruption : 42 °", font, Qt::black);
            },
            [=](QPainter& painter) {
                painter.setFont(font);
                painter.drawText(QPointF(10, 60), "L’éruption : 42 °");
            } },
        { "a picture", [=](MovieWriter& page) { page.picture(place, photograph()); },
            [=](QPainter& painter) {
                painter.setRenderHint(QPainter::SmoothPixmapTransform);
                painter.drawImage(place, photograph());
            } },
        { "a photograph", [=](MovieWriter& page) { page.picture(place, jpeg); },
            [=](QPainter& painter) {
                painter.setRenderHint(QPainter::SmoothPixmapTransform);
                painter.drawImage(place, QImage::fromData(jpeg));
            } },
    };
}

TEST(MovieWriter, WritesWhatMovieDraws)
{
    for (const auto& [name, write, paint] : cases()) {
        MovieWriter page(200, 150);
        write(page);
        const auto movie = Movie::read(page.write());
        ASSERT_TRUE(movie) << name;
        // Small, large, and a part of a very large one.
        for (const auto& view :
            { QTransform(), QTransform::fromScale(1.5, 1.5), QTransform(9, 0, 0, 9, -900, -520) }) {
            // An image of 300 by 225 holds the page at 1.5 exactly. At 9 times it shows only the
            // part from 100 to 133 across and from 58 to 83 down. Movie and painter go through the
            // same view.
            auto seen = [&](auto draw) {
                return painted({ 300, 225 }, [&](QPainter& painter) {
                    painter.setTransform(view);
                    draw(painter);
                });
            };
            expectAlike(seen([&](QPainter& painter) { movie->draw(painter); }), seen(paint),
                name + " times " + std::to_string(int(view.m11())));
        }
    }
}

} // namespace
