/*
 * Lets the movie reader parse damaged files and draws what it accepts into a small picture. The
 * seeds are ready-made movies, some of them extreme, and a page written here with a gradient, a
 * stroke and text, both packed and unpacked.
 */
#include "Target.h"

#include "MadeMovies.h"
#include "runtime/movies/Movie.h"
#include "runtime/movies/MovieWriter.h"
#include "runtime/movies/Unpacking.h"

#include <QPainter>

using namespace runtime::movies;

namespace fuzz {
namespace {

// Damage to a packed movie seldom comes further than to its unpacking.
QByteArray plain(const QByteArray& packed)
{
    constexpr qsizetype HeadSize = 8, MostBytes = 1 << 20;
    // Keeps bytes 1 to 7 of the head, puts F in place of the first and unpacks the rest, up to 1
    // MiB.
    return 'F' + packed.first(HeadSize).sliced(1) + unpackedZlib(packed.sliced(HeadSize), MostBytes);
}

} // namespace

std::vector<QByteArray> seeds()
{
    std::vector<QByteArray> files;
    for (const auto& movie : made::movies())
        files.push_back(movie.file);
    for (const auto& endless : { made::endlessSprites(), made::hugePicture(), made::endlessEdges() })
        files.push_back(endless);

    MovieWriter page(200, 100);
    QPainterPath path;
    path.addEllipse(10, 10, 80, 80);
    QRadialGradient gradient({ 50, 50 }, 40, { 40, 40 });
    gradient.setStops({ { 0, Qt::white }, { 0.5, Qt::yellow }, { 1, Qt::red } });
    page.fill(path, gradient);
    page.stroke(path, QPen(Qt::blue, 3));
    page.text({ 10, 95 }, "Les volcans", QFont("Lato"), Qt::black);
    files.push_back(page.write());
    files.push_back(plain(page.write()));
    return files;
}

void read(const QByteArray& bytes)
{
    const auto movie = Movie::read(bytes);
    if (!movie)
        return;
    QImage picture(400, 300, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    // A movie of 200 x 100 is scaled by 2 and 3, so the picture keeps its size whatever the file
    // claims.
    painter.scale(400 / movie->size().width(), 300 / movie->size().height());
    movie->draw(painter);
}

} // namespace fuzz
