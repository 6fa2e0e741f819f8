/*
 * Measures what drawing through a stage costs beside simpler drawing of the same picture. Cinema
 * shows a full-screen film, once with a multiplied view and a half transparent group around it and
 * once with the same views but no effects. Page repaints two marks in opposite corners, against a
 * plain window that paints the same picture by hand. Both comparisons run on windows that were
 * opened and had their events processed before.
 */
#include "Floor.h"
#include "PlainWindow.h"

#include "runtime/views/Stage.h"

#include <QApplication>

using namespace runtime;

namespace {

constexpr QSize Screen(2048, 1536);

QImage filled(QSize size, QColor color)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

// Fills the screen, with another picture in each frame.
class Film : public View {
public:
    void showNext()
    {
        // Swapping exchanges the two images without copying their pixels, so the cost of a frame
        // lies in its drawing.
        std::swap(_shown, _next);
        redraw();
    }

protected:
    // The frame of 1280 x 720 is stretched to the box of the view, so scaling is part of each
    // frame, with effects or without.
    void draw(QPainter& painter) override { painter.drawImage(box(), _shown); }

private:
    static constexpr QSize FrameSize{ 1280, 720 };
    QImage _shown = filled(FrameSize, Qt::darkGreen), _next = filled(FrameSize, Qt::darkBlue);
};

class Paper : public View {
    void draw(QPainter& painter) override { painter.drawImage(0, 0, _picture); }

    QImage _picture = filled(Screen, Qt::white);
};

class Cinema {
public:
    explicit Cinema(bool hasEffects)
    {
        _stage->openWindow("Film");
        _stage->content().make<Paper>()->fillParent();
        const auto below = _stage->content().make<View>();
        const auto group = below->make<View>();
        // Both cinemas get the same tree of views and differ in these two settings only, so the
        // comparison shows the price of the effects and not that of more views.
        below->setMultiplied(hasEffects);
        group->setAlpha(hasEffects ? 0.5 : 1);
        // The film is cast because the elements of a braced list must share one type.
        for (auto& view : { below, group, std::static_pointer_cast<View>(_film) })
            view->fillParent();
        group->add(_film);
        QCoreApplication::processEvents();
    }
    void showFrame()
    {
        _film->showNext();
        _stage->showNow();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<Film> _film = std::make_shared<Film>();
};

// The last corner ends exactly at the edge of the screen: 1984 + 64 = 2048 and 1472 + 64 = 1536. A
// single rectangle around both corners would be the whole screen.
constexpr QRect FirstCorner(0, 0, 64, 64), LastCorner(1984, 1472, 64, 64);

class Mark : public View {
    void draw(QPainter& painter) override { painter.fillRect(box(), Qt::red); }
};

class Page {
public:
    Page()
    {
        _stage->openWindow("Page");
        _stage->content().make<Paper>()->fillParent();
        for (const auto& corner : { FirstCorner, LastCorner }) {
            _marks.push_back(_stage->content().make<Mark>());
            _marks.back()->moveTo(corner.topLeft());
            _marks.back()->resizeTo(corner.size());
        }
        QCoreApplication::processEvents();
    }
    void changeCorners()
    {
        // Both marks ask for their redrawing before any event is processed, so the two changes can
        // share one pass.
        for (const auto& mark : _marks)
            mark->redraw();
        QCoreApplication::processEvents();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::vector<std::shared_ptr<Mark>> _marks;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    Cinema plain(false), layered(true);
    floors.compare(
        "a film in a fading group below a multiplied view", 3, [&] { layered.showFrame(); },
        [&] { plain.showFrame(); });

    Page page;
    const auto picture = filled(Screen, Qt::white);
    // Has to paint what Page shows, a white picture and two red corners, or the two sides would
    // not do the same work.
    bench::PlainWindow plainPage(Screen, [&](QPainter& painter) {
        painter.drawImage(0, 0, picture);
        painter.fillRect(FirstCorner, Qt::red);
        painter.fillRect(LastCorner, Qt::red);
    });
    floors.compare(
        "two small changes in opposite corners of a page", 3, [&] { page.changeCorners(); },
        [&] {
            plainPage.update(FirstCorner);
            plainPage.update(LastCorner);
            QCoreApplication::processEvents();
        });
}
