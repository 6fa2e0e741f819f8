#include "runtime/movies/Movie.h"

#include "MadeMovies.h"
#include "Pictures.h"

using runtime::movies::Movie;

namespace {

TEST(Movie, ShowsWhatItsFormatMeans)
{
    for (const auto& [name, file, paint] : made::movies()) {
        QString error;
        const auto movie = Movie::read(file, &error);
        ASSERT_TRUE(movie) << name << ": " << error.toStdString();
        EXPECT_EQ(movie->size(), QSizeF(100, 100)) << name;
        expectAlike(painted({ 100, 100 }, [&](QPainter& painter) { movie->draw(painter); }),
            painted({ 100, 100 }, paint), name);
    }
}

} // namespace
