/*
 * Paints buttons into small images and reads single pixels back, to check the layers, colours and
 * edges that a look asks for. The painter keeps the pictures it has made, so other tests count
 * them and the bytes they take. The fixture makes a new painter for each test, which lets the
 * counts begin at 0. Most tests go through its helpers, which paint one button on white.
 */
#include "runtime/looks/ButtonPainter.h"

#include <QImage>
#include <QPainter>

#include <gtest/gtest.h>

using namespace runtime;
using enum ButtonState;

namespace {

constexpr QSizeF Size{ 40, 30 };
const QColor Paper = Qt::white;

class ButtonPainterTest : public testing::Test {
protected:
    // Its room for pictures is 1,048,576 bytes; the test of the limit reckons with this number.
    ButtonPainter painter{ 1 << 20 };

    QImage picture(const ButtonLook& look, ButtonState state = Up, ButtonColors colors = {}, double ratio = 1,
        QPointF at = {})
    {
        // Measured in pixels of the device: at a ratio of 2 the image has 120 by 100 of them,
        // while painting still counts 60 by 50.
        QImage image((QSizeF(60, 50) * ratio).toSize(), QImage::Format_RGB32);
        image.setDevicePixelRatio(ratio);
        image.fill(Paper);
        QPainter onto(&image);
        onto.translate(at);
        painter.draw(onto, look, state, Size, colors);
        return image;
    }
    QColor middle(const ButtonLook& look, ButtonState state = Up, ButtonColors colors = {})
    {
        // The centre of the 40 by 30 button, far from any edge that might be softened.
        return picture(look, state, colors).pixelColor(20, 15);
    }
};

ButtonLook plate(QColor color)
{
    return { .name = "plate", .layers = { { .fill = color } } };
}

} // namespace

TEST_F(ButtonPainterTest, drawsTheLayersOfTheStateFromBackToFront)
{
    // Every layer that names the state is painted, the later over the earlier. A button that is
    // both over and selected thus ends with the third colour, not the second.
    const ButtonLook look{ .name = "tool",
        .layers = { { .fill = 0x333333 }, { .states = OverStates | Down, .fill = 0x474747 },
            { .states = SelectedStates, .fill = 0x515252 } } };

    const std::vector<std::pair<ButtonState, unsigned>> expected{ { Up, 0x333333 }, { Over, 0x474747 },
        { Down, 0x474747 }, { Disabled, 0x333333 }, { UpAndSelected, 0x515252 },
        { OverAndSelected, 0x515252 } };
    for (const auto& [state, color] : expected)
        EXPECT_EQ(middle(look, state), theme::rgb(color)) << qPrintable(nameOf(state));
}

TEST_F(ButtonPainterTest, buttonsOfOneLookSizeAndStateShareOnePicture)
{
    const auto look = plate(Qt::red);
    // Ten places, each a whole pixel from the next: the place must not count as a difference
    // between pictures.
    for (int i = 0; i < 300; ++i)
        picture(look, Up, {}, 1, { i % 10 * 1.0, 0 });
    EXPECT_EQ(painter.pictureCount(), 1);
    picture(look, Over);
    picture(look, Up, { .tint = Qt::blue });
    picture(look, Up, {}, 2);
    // State, tint and pixel ratio each add one picture to the first.
    EXPECT_EQ(painter.pictureCount(), 4);
}

TEST_F(ButtonPainterTest, keepsNoMorePicturesThanAllowed)
{
    const auto look = plate(Qt::red);
    QImage image(600, 600, QImage::Format_RGB32);
    QPainter onto(&image);
    // At four bytes a pixel these take from 40,000 to 79,600 bytes each and nearly 6 million
    // together, so earlier ones have to go.
    for (int width = 100; width < 200; ++width)
        painter.draw(onto, look, Up, QSizeF(width, 100));
    EXPECT_LE(painter.bytes(), 1 << 20);
    EXPECT_GT(painter.pictureCount(), 5);

    // One that is larger than all the room is drawn all the same.
    image.fill(Paper);
    // 600 * 600 * 4 = 1,440,000 bytes, more than the whole room.
    painter.draw(onto, look, Up, { 600, 600 });
    EXPECT_EQ(image.pixelColor(500, 500), QColor(Qt::red));
}

TEST_F(ButtonPainterTest, edgesAreSharpOnDensePixelsAndBetweenPixels)
{
    const auto look = plate(Qt::black);
    const auto dense = picture(look, Up, {}, 2);
    // The 40 by 30 button covers 80 by 60 pixels here, so 79, 59 is its last one.
    EXPECT_EQ(dense.pixelColor(79, 59), QColor(Qt::black));
    EXPECT_EQ(dense.pixelColor(80, 59), Paper);

    // The button moves to the whole pixel at 5 and covers 5 to 44. Painted at 5.4 it would leave
    // grey edges.
    const auto between = picture(look, Up, {}, 1, { 5.4, 5.4 });
    EXPECT_EQ(between.pixelColor(5, 5), QColor(Qt::black));
    EXPECT_EQ(between.pixelColor(4, 5), Paper);
    EXPECT_EQ(between.pixelColor(45, 5), Paper);
}

TEST_F(ButtonPainterTest, aTintShiftsAllButTheColourThatTheButtonHasOfItsOwn)
{
    const auto look = plate(theme::rgb(0x333333));
    EXPECT_EQ(middle(look, Up, { .tint = theme::Chrome }), theme::rgb(0x333333));
    // Red rises by 0x33, green stays and blue ends at 0: the tint shifts each part by itself.
    EXPECT_EQ(middle(look, Up, { .tint = theme::rgb(0xFFCC00) }), theme::rgb(0x663300));

    const ButtonLook swatch{ .name = "swatch", .layers = { { .fill = Fill::ofButton() } } };
    EXPECT_EQ(middle(swatch, Up, { .tint = Qt::blue, .own = Qt::green }), QColor(Qt::green));
}

TEST_F(ButtonPainterTest, aMultipliedLayerDarkensWhatLiesBeneathTheButton)
{
    const ButtonLook look{ .name = "pressed", .layers = { { .fill = 0x808080, .isMultiplied = true } } };
    QImage image(40, 30, QImage::Format_RGB32);
    image.fill(QColor(200, 100, 0));
    QPainter onto(&image);
    painter.draw(onto, look, Up, Size);
    // 0x80 is about half of 255, so 200 becomes 100 and 100 becomes 50, give or take the rounding.
    EXPECT_NEAR(image.pixelColor(20, 15).red(), 100, 1);
    EXPECT_NEAR(image.pixelColor(20, 15).green(), 50, 1);
}

TEST_F(ButtonPainterTest, aShadowFallsOutsideTheButtonInsideItsDrawnArea)
{
    const ButtonLook look{ .name = "raised",
        .layers = { { .fill = Paper, .filters = { { .color = Qt::black, .blur = 4, .distance = 3 } } } } };
    // Placed at 8, 8 the plate ends below at 38, which makes row 39 the shadow's.
    const auto image = picture(look, Up, {}, 1, { 8, 8 });
    EXPECT_LT(image.pixelColor(28, 39).lightness(), 200); // just below
    EXPECT_EQ(image.pixelColor(28, 20), Paper); // not on the plate itself
    const auto area = ButtonPainter::drawnArea(look, Size);
    EXPECT_GT(area.bottom(), Size.height() + 6);
    EXPECT_TRUE(area.contains(QRectF({}, Size)));
}
