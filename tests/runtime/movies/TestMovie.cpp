/*
 * Reads vector movies from bytes and compares what they draw with a painter's picture of the same
 * thing. The movies come with their expected painting from made::movies(). Other tests feed
 * damaged or senseless bytes and look at the reason that comes back, or ask whether a movie is
 * more than a still picture.
 */
#include "runtime/movies/Movie.h"
#include "runtime/movies/MovieWriter.h"

#include "MadeMovies.h"
#include "Pictures.h"

using namespace runtime::movies;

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

TEST(Movie, LeavesNoSeamBetweenAreas)
{
    // The edge between the areas lies at 50 * 0.77 = 38.5, in the middle of a pixel. If each area
    // were softened by itself, white would shine through there. Neither red nor blue has any
    // green, so a trace of green tells the seam.
    const auto movie = Movie::read(made::movies().front().file); // red and blue, side by side
    const auto image = painted({ 77, 77 }, [&](QPainter& painter) {
        painter.scale(0.77, 0.77);
        movie->draw(painter);
    });
    for (int x = 10; x < 60; ++x)
        EXPECT_EQ(qGreen(image.pixel(x, 40)), 0) << x;
}

TEST(Movie, ShowsWhatIsLeftOfADamagedFile)
{
    const auto& [name, file, paint] = made::movies().front();
    // The first eight bytes of a file stay unpacked. qCompress puts four bytes of length before
    // its stream, which have no place here.
    const auto packed = "CWS\x0a????" + qCompress(file.sliced(8)).sliced(4); // of no true size
    // The checksum takes the last four bytes of the stream, so four more are missing from the
    // data.
    const auto cut = Movie::read(packed.chopped(8)); // without its end and its checksum
    ASSERT_TRUE(cut);
    expectAlike(painted({ 100, 100 }, [&](QPainter& painter) { cut->draw(painter); }),
        painted({ 100, 100 }, paint), name + ", cut off");
}

TEST(Movie, SaysWhyItCannotBeRead)
{
    // The fourth case gives its length, 15, since it holds zeros: without it the bytes would end
    // at the first of them.
    const std::pair<QByteArray, QString> cases[] = {
        { {}, "no vector movie" },
        { "\x89PNG\r\n\x1a\n picture", "no vector movie" },
        { "FWS\x0a\xff\xff\xff\xff", "no vector movie" },
        { QByteArray("CWS\x0a\xff\xff\0\0damaged", 15), "a vector movie without a useful size" },
        { made::endlessSprites(), "a vector movie that holds too much" },
    };
    for (const auto& [bytes, reason] : cases) {
        QString error;
        EXPECT_FALSE(Movie::read(bytes, &error));
        EXPECT_EQ(error, reason);
    }
}

TEST(Movie, LivesWhenItHasMoreThanAPicture)
{
    // Each case adds one thing to an otherwise empty movie, so that it alone can make the movie
    // living. Lengths are given because the bodies hold zeros.
    const std::pair<const char*, std::function<void(MovieWriter&)>> cases[] = {
        { "frames",
            [](auto& movie) {
                movie.endFrame(2);
            } },
        { "script",
            [](auto& movie) {
                movie.add(Tag::DoAction, { "\x07\x00", 2 });
            } },
        { "moving sprite",
            [](auto& movie) {
                movie.add(Tag::DefineSprite, { "\x01\x00\x02\x00", 4 });
            } },
        { "sprite with a script",
            [](auto& movie) {
                movie.add(Tag::DefineSprite, { "\x01\x00\x01\x00\x02\x03\x07\x00", 8 });
            } },
    };
    // The counterpart to the cases: an empty movie of one frame must not count as living.
    EXPECT_FALSE(Movie::isLiving(MovieWriter(100, 100).write()));
    for (const auto& [name, add] : cases) {
        MovieWriter movie(100, 100);
        add(movie);
        EXPECT_TRUE(Movie::isLiving(movie.write())) << name;
    }
}

} // namespace
