/*
 * Walks through a book of four pages or four spreads and compares the places visited, written as
 * short strings, with the expected ones. Walk sets how the book and the user want pages displayed,
 * then the rows, and goes to the first place. From there a test turns with '>' and '<', or jumps
 * to a step found by printed text or by resource id. No engine or database takes part.
 */
#include "engine/core/BookPages.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using runtime::Value;

// Four pages, or four printed spreads.
Value pages(bool areSpreads)
{
    auto rows = Value::list();
    for (int order = 1; order <= 4; ++order) {
        // Order 1 is titled "12 - 13" and order 4 "18 - 19", so on a spread the even number stands
        // on the left half and the odd one on the right.
        const auto title = areSpreads ? QString("%1 - %2").arg(10 + 2 * order).arg(11 + 2 * order)
                                      : QString::number(order);
        rows.append(
            Value::object({ { "order", order }, { "resource_id", 100 + order }, { "title", title } }));
    }
    return rows;
}

class Walk {
public:
    Walk(const char* book, const char* user)
    {
        // Spreads are set up as single rows that hold two printed pages, plain pages as a book
        // shown two at a time; the user's display is then laid over that.
        const bool isSpread = QString(book) == "spreads";
        _pages.setBookDisplay(isSpread ? BookPages::Single : BookPages::Double, isSpread);
        _pages.setUserDisplay(user);
        _pages.setRows(pages(isSpread));
        go(_pages.first());
    }

    void go(const BookPages::Step& step)
    {
        // A step without a value leaves the place as it was, so a turn that leads nowhere shows up
        // as a repeated place.
        if (step)
            _pages.setShown(*step);
    }
    void go(QChar step) { go(step == '>' ? _pages.next() : _pages.previous()); }

    // "2left", or the pages of a spread: "2+3"
    std::string place() const
    {
        // Resource ids are 100 above the order, so 102 and 103 in view give "2+3"; the half is
        // added behind, as in "2left".
        QStringList shown;
        const auto pages = _pages.inView();
        for (const auto& page : pages.items())
            shown << QString::number(page["id"].toInt() - 100);
        return (shown.join('+') + _pages.shown().half).toStdString();
    }

    BookPages* operator->() { return &_pages; }

private:
    BookPages _pages;
};

TEST(BookPages, AreTurnedAsTheyAreShown)
{
    const struct {
        const char *book, *user, *steps, *places;
    } cases[] = {
        { "pages", "double", ">>><<", "1 2+3 4 4 2+3 1" },
        { "pages", "single", "<>>", "1 1 2 3" },
        { "spreads", "double", ">>>><", "1 2 3 4 4 3" },
        { "spreads", "single", "<>>><<<", "1left 1left 1right 2left 2right 2left 1right 1left" },
        { "spreads", "single", ">>>>>>>><",
            "1left 1right 2left 2right 3left 3right 4left 4right 4right 4left" },
    };
    for (const auto& [book, user, steps, places] : cases) {
        Walk walk(book, user);
        // The starting place is noted before any turn, so a case lists one more place than it has
        // steps: ">>><<" gives six.
        auto visited = walk.place();
        for (const auto step : QString(steps)) {
            walk.go(step);
            visited += ' ' + walk.place();
        }
        EXPECT_EQ(visited, places) << book << ' ' << user;
    }
}

TEST(BookPages, AreFoundByWhatIsPrintedOnThem)
{
    // The search begins on 1right. "15" is the odd number of "14 - 15" and so opens 2right; "16"
    // is found despite its blanks. A whole title keeps the half in view, and a text that matches
    // nothing leaves the walk on 1right.
    const std::pair<const char*, const char*> cases[] = {
        { "15", "2right" },
        { " 16 ", "3left" },
        { "18 - 19", "4right" }, // the half that was in view
        { "1", "1right" }, // no such page
        { " ", "1right" },
    };
    for (const auto& [text, place] : cases) {
        Walk walk("spreads", "single");
        walk.go('>');
        walk.go(walk->named(text));
        EXPECT_EQ(walk.place(), place) << text;
    }
}

TEST(BookPages, BeginOnTheirLeftWhateverHalfWasInView)
{
    Walk walk("spreads", "single");
    walk.go('>');
    walk.go(walk->withResource(103));
    EXPECT_EQ(walk.place(), "3left");
    walk.go(walk->withResource(102, "right")); // where somebody has been
    EXPECT_EQ(walk.place(), "2right");
}

TEST(BookPages, OfOneSpreadOpenTogetherAndShareTheirDrawings)
{
    Walk walk("pages", "double");
    // Either page of the pair opens both, and drawings belong to the left one, 102.
    for (const int page : { 102, 103 }) {
        walk.go(walk->withResource(page));
        EXPECT_EQ(walk.place(), "2+3");
        EXPECT_EQ(walk->drawingTarget(), 102);
    }
    // Shown alone, page 3 still draws on 102, so its request has to say that it is the right side.
    walk->setUserDisplay(BookPages::Single);
    walk.go(walk->withResource(103));
    EXPECT_EQ(walk.place(), "3");
    EXPECT_EQ(walk->drawingTarget(), 102);
    EXPECT_EQ(walk->request(walk->shown())["isRight"], true);
    walk.go(walk->withResource(101));
    EXPECT_EQ(walk->drawingTarget(), 101); // nothing lies on its left
}

} // namespace
} // namespace engine
