/*
 * Holds the rules by which a button's look is chosen and measured: which state its flags give,
 * which label that state shows, how large the button gets and where a part lies in its box. It
 * also checks that names are taken only once within their kind and that the pictograms keep to
 * their grid. Nothing is painted here; the tests compare values.
 */
#include "runtime/looks/ButtonLook.h"
#include "runtime/looks/Names.h"
#include "runtime/looks/Pictogram.h"

#include <gtest/gtest.h>

using namespace runtime;
using enum ButtonState;

TEST(ButtonState, followsTheButtonAndReadsItsOwnName)
{
    struct Case {
        ButtonFlags flags;
        const char* name;
    };
    // Where flags compete, disabled wins over pressed and pressed over hovered. Being selected is
    // no rival but adds to the name of the state.
    const Case cases[] = {
        { {}, "up" },
        { { .hovered = true }, "over" },
        { { .pressed = true, .hovered = true }, "down" },
        { { .enabled = false, .pressed = true, .hovered = true }, "disabled" },
        { { .selected = true }, "upAndSelected" },
        { { .pressed = true, .selected = true }, "downAndSelected" },
        { { .enabled = false, .selected = true }, "disabledAndSelected" },
    };
    for (const auto& [flags, name] : cases) {
        EXPECT_EQ(nameOf(buttonState(flags)), name);
        // The way back from the name must lead to the same state, so no two states may share a
        // name.
        EXPECT_EQ(buttonState(QString(name)), buttonState(flags));
    }
}

TEST(ButtonLook, theLastLabelThatNamesTheStateHolds)
{
    // The first label names no states and so holds for each; the second comes later and takes over
    // while the pointer is over the button.
    const ButtonLook look{ .name = "link",
        .labels = { { .color = Qt::black }, { .states = Over, .color = Qt::red, .isUnderlined = true } } };
    EXPECT_EQ(look.labelIn(Up)->color, QColor(Qt::black));
    EXPECT_TRUE(look.labelIn(Over)->font().underline());
    EXPECT_EQ(ButtonLook{ .name = "picture" }.labelIn(Up), nullptr);
}

TEST(ButtonLook, isAsLargeAsItsLabelAndNeverSmallerThanItsLeast)
{
    const LabelLook padded{ .place = { .margins = { 10, 5, 10, 5 } } };
    const ButtonLook look{ .name = "text", .labels = { padded }, .minimum = { 44, 44 } };
    // Across, 100 and two margins of 10 make 120. Down, 20 and two margins of 5 make only 30,
    // which the minimum lifts to 44.
    EXPECT_EQ(look.sizeFor({ 100, 20 }), QSizeF(120, 44));
    EXPECT_EQ(look.sizeFor({}), QSizeF(44, 44));
    const ButtonLook fixed{ .name = "print", .labels = { padded }, .fixed = { 35, 33 } };
    // A fixed size leaves both the label and its margins out of account.
    EXPECT_EQ(fixed.sizeFor({ 100, 20 }), QSizeF(35, 33));
}

TEST(Place, stretchesOrAligns)
{
    const QSizeF box(100, 40);
    struct Case {
        Place place;
        QRectF area;
    };
    // A side without a size fills what the margins leave: 100 - 2 - 8 = 90. One with a size is
    // centred unless it is aligned: (100 - 24) / 2 = 38. At the bottom, with a margin of 2, it
    // begins at 40 - 24 - 2 = 14.
    const Case cases[] = {
        { {}, { 0, 0, 100, 40 } },
        { { .margins = { 2, 4, 8, 6 } }, { 2, 4, 90, 30 } },
        { { .size = { 24, 24 } }, { 38, 8, 24, 24 } },
        { { .size = { 1, 0 }, .align = Qt::AlignRight }, { 99, 0, 1, 40 } },
        { { .size = { 24, 24 }, .align = Qt::AlignLeft | Qt::AlignBottom, .margins = { 8, 0, 0, 2 } },
            { 8, 14, 24, 24 } },
        { Place{ .size = { 24, 24 } }.movedBy(0, 1), { 38, 9, 24, 24 } },
        { Place{ .size = { 24, 24 }, .align = Qt::AlignRight }.movedBy(-3, 0), { 73, 8, 24, 24 } },
    };
    for (const auto& [place, area] : cases)
        EXPECT_EQ(place.in(box), area);
}

TEST(Names, belongToWhoeverTakesThemFirst)
{
    looks::add({ { .name = "PlayerSkin", .minimum = { 44, 44 } }, { .name = "PlayerSkin" } });
    // Asking also empties the list, which is why it can be empty again below.
    EXPECT_EQ(names::takenTwice(), QStringList("skin \"PlayerSkin\""));
    EXPECT_EQ(looks::find("PlayerSkin")->minimum, theme::Finger);
    // The same word is free in another kind of names.
    EXPECT_TRUE(names::take("style class", "PlayerSkin"));
    EXPECT_TRUE(names::takenTwice().isEmpty());
}

// Tells a slip in the numbers of a drawing.
TEST(Pictogram, allFillTheirGridAndStayInside)
{
    const QRectF grid(0.5, 0.5, 23, 23);
    for (const auto& name : pictogram::names()) {
        const auto area = pictogram::find(name).boundingRect();
        EXPECT_TRUE(grid.contains(area)) << qPrintable(name);
        // The longer side must fill at least 14 of the 24 units, and the middle may stray from 12
        // by no more than 2.
        EXPECT_GE(std::max(area.width(), area.height()), 14) << qPrintable(name);
        EXPECT_NEAR(area.center().x(), 12, 2) << qPrintable(name);
        EXPECT_NEAR(area.center().y(), 12, 2) << qPrintable(name);
    }
}
