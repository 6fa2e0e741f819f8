/*
 * Compares a frame of a scrolled grid of covers with the same covers and titles painted straight
 * onto a widget, then a grid of 10,000 covers with one of 100. Grid and Floor both move by one
 * step in showFrame and have the window painted before it returns, so a call is a whole frame. In
 * the end the rows built by the two grids are compared at the same position.
 */
#include "Floor.h"

#include "runtime/components/Label.h"
#include "runtime/components/List.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QPainter>
#include <QStaticText>
#include <QWidget>

#include <cmath>

using namespace runtime;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr int Columns = 8;
constexpr double Gap = 16;
constexpr double TileHeight = 360;
// Eight tiles leave seven gaps: (2048 - 7 * 16) / 8 = 242.
constexpr double TileWidth = (Screen.width() - Gap * (Columns - 1)) / Columns;
constexpr double CoverHeight = 320;
constexpr double ScrollStep = 24;

const QPixmap& cover()
{
    // Made at the first call, because a pixmap needs the application that main creates first. Both
    // sides draw this one picture.
    static const QPixmap picture = [] {
        QPixmap picture(QSizeF(TileWidth, CoverHeight).toSize());
        picture.fill(theme::Accent);
        return picture;
    }();
    return picture;
}

QString title(int index)
{
    return QString("Histoire Géographie %1").arg(index);
}

class Cover : public View {
public:
    Cover() { resizeTo(TileWidth, CoverHeight); }

protected:
    void draw(QPainter& painter) override { painter.drawPixmap(0, 0, cover()); }
};

class Tile : public ListRow {
public:
    // The cover is the same for all items, so the text is all that changes.
    void setItem(const QString& title) { _title->setText(title); }

private:
    std::shared_ptr<Cover> _cover = make<Cover>();
    std::shared_ptr<Label> _title = [this] {
        auto label = make<Label>();
        label->wish({ .left = 0, .right = 0, .bottom = theme::Step });
        return label;
    }();
};

// A grid of covers in a window. Each frame scrolls it a little, there and back.
class Grid {
public:
    explicit Grid(int count)
    {
        std::vector<QString> titles;
        for (int index = 0; index < count; ++index)
            titles.push_back(title(index));
        _list->fillParent();
        _list->setForm({ .across = Columns, .height = TileHeight, .gap = Gap });
        _list->setItems<Tile>(titles);
        _stage->openWindow("Grid");
        _stage->window()->resize(Screen);
        QCoreApplication::processEvents();
        _stage->update();
    }
    void showFrame()
    {
        // The step turns round before it would leave 0 to 2000: from 1992 the next position would
        // be 2016, so it goes back to 1968. Even 100 covers fill 13 rows, 4872 high, so the short
        // grid can scroll that far too.
        if (_list->scroller().position().y() + _step > 2000 || _list->scroller().position().y() + _step < 0)
            _step = -_step;
        _list->scroller().scrollBy({ 0, _step });
        _stage->update();
        QCoreApplication::processEvents(); // paints the window
    }
    int rowsInUse()
    {
        // A fixed position, so that both grids are counted with the same rows in view.
        _list->scroller().scrollTo({ 0, 1000 });
        _stage->update();
        return _list->builtCount();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<List> _list = _stage->content().make<List>();
    double _step = ScrollStep;
};

// The same pictures and texts straight with QPainter. Each title is laid out once.
class Floor : public QWidget {
public:
    Floor()
    {
        resize(Screen);
        show();
        QCoreApplication::processEvents();
    }
    void showFrame()
    {
        if (_position + _step > 2000 || _position + _step < 0)
            _step = -_step;
        _position += _step;
        // update only asks for painting; the events processed next carry it out within the
        // measured call.
        update();
        QCoreApplication::processEvents();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
        painter.setFont(theme::font());
        painter.setPen(theme::Text);
        for (int line = int(_position / (TileHeight + Gap));; ++line) {
            const auto top = line * (TileHeight + Gap) - _position;
            if (top > height())
                return;
            for (int column = 0; column < Columns; ++column) {
                const QPointF corner(column * (TileWidth + Gap), top);
                painter.drawPixmap(corner, cover());
                painter.drawStaticText(corner + QPointF(0, CoverHeight + theme::Step),
                    titleAt(std::size_t(line * Columns + column)));
            }
        }
    }

private:
    const QStaticText& titleAt(std::size_t index)
    {
        // Titles are made when first needed and then kept with their layout. The reference holds
        // only until a later call makes the vector grow.
        while (_titles.size() <= index) {
            _titles.emplace_back(title(int(_titles.size())));
            // Spares the check for rich text that the default format makes.
            _titles.back().setTextFormat(Qt::PlainText);
        }
        return _titles[index];
    }

    std::vector<QStaticText> _titles;
    double _position = 0;
    double _step = ScrollStep;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    Grid hundred(100), many(10000);
    Floor floor;
    floors.compare(
        "a frame of a scrolled grid of covers, 2048 x 1536", 1.5, [&] { many.showFrame(); },
        [&] { floor.showFrame(); });
    floors.compare(
        "  10,000 covers against 100: the frame", 1.2, [&] { many.showFrame(); },
        [&] { hundred.showFrame(); });
    bench::report(
        "  10,000 covers against 100: rows in use", double(many.rowsInUse()) / hundred.rowsInUse(), 1);
}
