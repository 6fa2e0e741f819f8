/*
 * Shows views with filters, transparency and transforms in a real window and compares it pixel by
 * pixel with a snapshot of the same stage. The window is painted in parts as views change, while
 * the snapshot is made in one go, so whatever was not repainted, or was painted differently, shows
 * up as a difference. A test changes some views and calls difference(), which first gives the
 * window time to catch up. Patch counts its drawings, which tells whether an untouched view was
 * left alone.
 */
#include "runtime/views/Stage.h"

#include <QPainter>
#include <QScreen>
#include <QTest>
#include <QWidget>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class Patch : public View {
public:
    explicit Patch(QColor color = Qt::black, QRectF area = { 0, 0, 100, 100 })
        : _color(color)
    {
        moveTo(area.topLeft());
        resizeTo(area.size());
    }
    // Only stores the color; the caller has to ask for redraw() to see it.
    void setColor(QColor color) { _color = color; }

protected:
    void draw(QPainter& painter) override
    {
        ++drawings;
        painter.fillRect(box(), _color);
    }

public:
    int drawings = 0;

private:
    QColor _color;
};

const Filter Fall{ .color = Qt::black, .blur = 6, .distance = 10, .angle = 0 };
const Filter Relief{ .kind = Filter::Kind::Bevel, .color = Qt::black, .blur = 4, .distance = 4 };

class Effects : public testing::Test {
protected:
    Effects()
    {
        stage->openWindow("Test");
        // Until the window is exposed it paints nothing that could be compared.
        EXPECT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
    }

    // How far the window, as it was painted bit by bit, is from a picture of the stage.
    int difference()
    {
        // Lets the event loop run, so that waiting updates and paint events are done before the
        // window is read.
        QTest::qWait(30);
        auto* window = stage->window();
        const auto ratio = window->devicePixelRatioF();
        // Without a display only plain screens can be read; on a dense one the window is painted anew.
        const auto shown
            = (ratio == 1 ? window->screen()->grabWindow(window->winId()) : window->grab()).toImage();
        // Takes the window's own background color, or each place where the stage paints nothing
        // would differ.
        const auto expected = stage->snapshot(ratio, window->palette().base().color());
        int most = 0;
        for (int y = 0; y < expected.height(); ++y) {
            for (int x = 0; x < expected.width(); ++x) {
                const QColor a = expected.pixelColor(x, y), b = shown.pixelColor(x, y);
                most = std::max({ most, std::abs(a.red() - b.red()), std::abs(a.green() - b.green()),
                    std::abs(a.blue() - b.blue()) });
            }
        }
        return most;
    }

    std::shared_ptr<Stage> stage = Stage::create({ 300, 200 });
    View& content = stage->content();
};

} // namespace

TEST_F(Effects, areTheSameInTheWindowAndInPicturesOfIt)
{
    const std::pair<const char*, std::function<void(View&)>> cases[] = {
        { "upright",
            [](View&) {
            } },
        { "turned",
            [](View& plate) {
                plate.setRotation(30);
            } },
        { "mirrored",
            [](View& plate) {
                // Scaling goes out from the view's origin, so the plate, 120 wide, reaches from
                // 250 back to 130.
                plate.moveTo(250, 40), plate.setScale(-1, 1);
            } },
        { "zoomed, and partly outside",
            [](View& plate) {
                // 120 by 90 becomes 300 by 225, which hangs over the stage on the left and at the
                // top.
                plate.moveTo(-40, -90), plate.setScale(2.5);
            } },
        { "clipped",
            [](View& plate) {
                plate.setClipped(true);
            } },
        { "multiplied",
            [](View& plate) {
                plate.setMultiplied(true);
            } },
        { "one more around it",
            [](View& plate) {
                plate.parent()->setAlpha(0.8);
            } },
        { "groups around nothing but another one",
            [](View& plate) {
                // Neither of these groups draws anything itself, so the area to paint comes from
                // the patch inside alone.
                const auto outer = plate.parent()->make<View>(), inner = outer->make<View>();
                outer->setAlpha(0.5);
                inner->setMultiplied(true);
                inner->make<Patch>(Qt::green, QRectF(20, 20, 60, 60))->setAlpha(0.7);
            } },
    };
    for (const auto& [name, change] : cases) {
        const auto group = content.make<View>();
        group->make<Patch>(QColor(250, 240, 120), QRectF(0, 0, 300, 200));
        const auto plate = group->make<Patch>(QColor(40, 120, 200), QRectF(110, 40, 120, 90));
        plate->setFilters({ Fall });
        const auto button = plate->make<Patch>(Qt::white, QRectF(30, 20, 80, 40));
        button->setAlpha(0.5);
        // Ends at 100 in a button 80 wide, and at 130 in the plate that is 120 wide, so the
        // clipped case has something to cut off.
        const auto label = button->make<Patch>(Qt::red, QRectF(10, 10, 90, 10)); // reaches out
        label->setFilters({ Relief });
        change(*plate);
        EXPECT_LE(difference(), 8) << name;

        // The label lies under a half transparent button and a plate with a shadow, so its old and
        // new place concern their effects too.
        label->moveTo(20, 20); // only this is painted anew
        EXPECT_LE(difference(), 8) << name << ", after a small change";
        // Each case starts on an empty stage.
        content.removeChildren();
    }
}

TEST_F(Effects, whatALayoutMovesLeavesNothingBehind)
{
    content.make<Patch>(Qt::white, QRectF(0, 0, 300, 200));
    const auto line = content.make<View>();
    line->setLayout(row({ .gap = 0 }));
    const auto first = line->make<Patch>(Qt::red, QRectF(0, 0, 40, 40));
    line->make<Patch>(Qt::blue, QRectF(0, 0, 40, 40));
    EXPECT_EQ(difference(), 0);
    for (const int width : { 150, 20 }) {
        // The layout moves the blue patch when the red one changes its width, first away to 150
        // and then back to 20. Its old place has to be painted over as well, although nobody moved
        // it directly.
        first->setWidth(width);
        stage->window()->update(); // it paints before the next tick of the clock
        EXPECT_EQ(difference(), 0) << width;
    }
}

TEST_F(Effects, aSmallChangePaintsLittle)
{
    const auto paper = content.make<Patch>(Qt::white, QRectF(0, 0, 300, 200));
    const auto bystander = content.make<Patch>(Qt::blue, QRectF(100, 80, 50, 50));
    const auto corner = content.make<Patch>(Qt::red, QRectF(0, 0, 10, 10));
    EXPECT_EQ(difference(), 0);

    bystander->drawings = 0;
    corner->setColor(Qt::green);
    // The two changed areas lie in opposite corners with the bystander between them. Joined into
    // one rectangle they would cover the whole stage and draw it too.
    corner->redraw();
    paper->redraw({ 290, 190, 10, 10 }); // in the opposite corner
    // An empty area must not be taken for the whole view.
    paper->redraw(QRectF()); // nothing
    QTest::qWait(30);
    // Read before difference(), whose snapshot may draw the view again and raise the count.
    EXPECT_EQ(bystander->drawings, 0);
    EXPECT_EQ(difference(), 0);
}
