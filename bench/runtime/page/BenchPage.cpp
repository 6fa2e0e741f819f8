/*
 * Compares a frame of a zoomed double page, with its board and marks, with copying ready pictures
 * to a window. Reader builds the views and returns from its constructor when the visible ones have
 * reported that they are drawn, so the preparation isn't measured. ReadyPictures holds its images
 * at screen resolution, already zoomed. Both take their sizes and the places of the marks from the
 * same constants.
 */
#include "Floor.h"
#include "PlainWindow.h"
#include "runtime/pictures/DensePage.h"

#include "runtime/pictures/PictureView.h"
#include "runtime/views/Stage.h"

#include <QApplication>

using namespace runtime;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr double Zoom = 1.5;
constexpr QSizeF SheetSize(2048, 1448); // two pages
constexpr int Marks = 100;
constexpr QSizeF MarkSize(40, 40);

// 200 strokes of a marker, which darken each other where they cross.
class Strokes : public Picture {
public:
    QSizeF size() const override { return SheetSize; }
    qsizetype bytes() const override { return 0; }
    void draw(QPainter& painter) const override
    {
        // White changes nothing when multiplied, so the empty parts of the board leave the pages
        // beneath as they are.
        painter.fillRect(QRectF({}, size()), Qt::white);
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.setPen(QPen(QColor(255, 240, 120), 24, Qt::SolidLine, Qt::RoundCap));
        // Ten strokes to a row, 20 rows. Stroke 13 runs from (630, 90) to (810, 115).
        for (int stroke = 0; stroke < 200; ++stroke)
            painter.drawLine(QPointF(stroke % 10 * 200 + 30, stroke / 10 * 70 + 20),
                QPointF(stroke % 10 * 200 + 210, stroke / 10 * 70 + 45));
    }
};

class Mark : public Picture {
public:
    QSizeF size() const override { return MarkSize; }
    qsizetype bytes() const override { return 0; }
    void draw(QPainter& painter) const override
    {
        painter.setBrush(QColor(229, 0, 91));
        painter.drawEllipse(QRectF({}, MarkSize).adjusted(2, 2, -2, -2));
    }
};

QPointF placeOfMark(int index)
{
    // Ten marks to a row. Mark 57 is at (1420, 720).
    return { 20 + index % 10 * 200.0, 20 + index / 10 * 140.0 };
}

// A zoomed double page, with marks and a board on it.
class Reader {
public:
    Reader()
    {
        _stage->openWindow("Reader");
        _sheet->resizeTo(SheetSize);
        _sheet->setScale(Zoom);
        for (int side = 0; side < 2; ++side) {
            auto page = std::make_shared<PictureView>(bench::densePage(quint32(side)));
            // Moved before place, which reads the position to tell whether the view is on the
            // screen.
            page->moveTo(side * SheetSize.width() / 2, 0);
            place(page, { SheetSize.width() / 2, SheetSize.height() });
        }
        auto board = std::make_shared<PictureSurface>(std::make_shared<Strokes>());
        board->setCompositionMode(QPainter::CompositionMode_Multiply);
        // Added after the pages and before the marks, so it darkens the pages and lies under the
        // marks.
        place(board, SheetSize);
        const auto picture = std::make_shared<Mark>();
        for (int index = 0; index < Marks; ++index) {
            auto mark = std::make_shared<PictureSurface>(picture);
            mark->moveTo(placeOfMark(index));
            place(mark, MarkSize);
        }
        // Waits for 59 reports: two pages, the board and the 56 marks in the first 7 columns and 8
        // rows. There is no time limit, so a visible view that never reports would hold the
        // program here.
        while (_drawn < _expected)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    void showFrame()
    {
        // Nothing changes between frames, so the stage is told to draw again before it shows.
        _stage->redraw();
        _stage->showNow();
    }

private:
    void place(const std::shared_ptr<PictureSurface>& view, QSizeF size)
    {
        view->resizeTo(size);
        // Listens before the view is added, so that no report is missed. The lambda holds this, so
        // the Reader must stay where it is.
        view->listen(picture::Drawn, view.get(), [this] { ++_drawn; });
        _sheet->add(view);
        const auto area = QRectF(QPointF(view->x(), view->y()) * Zoom, size * Zoom);
        // Zoomed, the sheet measures 3072 x 2172 and reaches beyond the screen. A mark at x = 1420
        // starts at 2130, right of the 2048 pixels, and isn't waited for.
        _expected += area.intersects(QRectF({}, Screen)) ? 1 : 0;
    }

    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<View> _sheet = _stage->content().make<View>();
    int _drawn = 0, _expected = 0;
};

// The same pictures, ready in the pixels of the screen.
class ReadyPictures {
public:
    void draw(QPainter& painter) const
    {
        painter.drawImage(0, 0, _left);
        painter.drawImage(_left.width(), 0, _right);
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.drawImage(0, 0, _strokes);
        // Back to the usual mode, or the marks would be multiplied with the pages too.
        painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        for (int index = 0; index < Marks; ++index)
            painter.drawImage((placeOfMark(index) * Zoom).toPoint(), _mark);
    }

private:
    static QImage ready(const Picture& picture, QSizeF size, QImage::Format format)
    {
        QImage image(size.toSize(), format);
        // Leaves the corners around the round mark transparent. The strokes paint their own white
        // ground over it.
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.scale(Zoom, Zoom);
        picture.draw(painter);
        return image;
    }
    // Plain white will do, since copying opaque pixels costs the same whatever they show.
    static QImage page(int left, int right)
    {
        QImage image(right - left, Screen.height(), QImage::Format_RGB32);
        image.fill(Qt::white);
        return image;
    }
    // The right page starts at 1024 * 1.5 = 1536, which leaves 512 pixels of it on the screen.
    static constexpr int Middle = int(SheetSize.width() / 2 * Zoom);

    QImage _left = page(0, Middle), _right = page(Middle, Screen.width());
    QImage _strokes = ready(Strokes(), Screen, QImage::Format_RGB32);
    QImage _mark = ready(Mark(), MarkSize* Zoom, QImage::Format_ARGB32_Premultiplied);
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    Reader reader;
    const ReadyPictures pictures;
    // Refers to pictures, which is declared earlier and so outlives the window.
    bench::PlainWindow floor(Screen, [&](QPainter& painter) { pictures.draw(painter); });
    floors.compare(
        "a frame of a zoomed double page with 100 marks and a board", 1.5, [&] { reader.showFrame(); },
        [&] { floor.repaint(); });
}
