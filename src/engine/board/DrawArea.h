#pragma once

#include "engine/board/Ink.h"
#include "engine/board/ToolProperties.h"
#include "runtime/pictures/PictureSurface.h"

#include <functional>

namespace engine {

class InkInHand;
class RunningStroke;

// The strokes, lines and shapes of a board, the latest on top. Workers draw them all as one picture; what the
// user draws or moves lies above it until that picture holds it, too.
class DrawArea : public runtime::View {
public:
    DrawArea();
    ~DrawArea() override;

    void setScale(const BoardScale& scale);
    void setEndsAtEdge(bool ends) { _endsAtEdge = ends; } // the hand may run on, what it draws or moves not
    void setElements(const AnnotationsVO& all); // in place of all others
    const std::vector<DrawRecord>& records() const { return _records; }
    std::vector<QPointF> positions() const; // how far each was moved, in the document
    QPointF farthest() const; // to the right and down, in pixels; of lines the middle counts

    // Drawing by hand, from one point through others to the last one. What doesn't end is dropped.
    void begin(const ToolProperties& tool, QPointF point);
    void leadTo(QPointF point);
    void end(QPointF point);
    void drop();

    // Elements that are there, by their place in the order. All in pixels.
    int indexAt(QPointF point) const; // -1: none
    QPointF placeOf(int index) const; // how far it was moved
    std::optional<QRectF> boxOf(int index) const; // from there; only shapes have one
    void erase(int index);
    void setPlace(int index, QPointF place);
    void setBox(int index, const QRectF& box);
    void letGo(); // for now it stays as it is

    // Whether an element is in the picture of all: as it is seen now, or as it is being drawn.
    bool shows(int number) const;
    bool willShow(int number) const;
    bool hits(QPointF point) const override;
    // Where something that lies below takes the presses all the same.
    void yieldTo(std::function<bool(QPointF)> others) { _others = std::move(others); }

protected:
    void layOut(QSizeF size) override;

private:
    struct Element {
        int number; // its own, for as long as it lives
        QPointF position; // in the document
        Ink::Ptr ink;
    };
    bool add(DrawRecord record, QPointF position);
    void showAll();
    void inHand(const Element& element);
    void take(const Element& element);
    void cleanUp();
    void leadStroke(RunningStroke& stroke, QPointF point);
    QString dataTo(QPointF point) const;
    QPointF wayBack(const QRectF& area) const; // from beyond the edge, if it ends there
    QPointF kept(QPointF point) const { return point + wayBack({ point, point }); }
    bool isBeyond(QPointF point) const { return kept(point) != point; }

    // By the same index.
    std::vector<DrawRecord> _records;
    std::vector<Element> _elements;
    int _lastNumber = 0;
    BoardScale _scale;

    std::shared_ptr<runtime::PictureSurface> _all = make<runtime::PictureSurface>();
    std::vector<std::shared_ptr<InkInHand>> _inHand;
    int _taken = 0; // its number; the picture of all does without it
    std::function<bool(QPointF)> _others;
    bool _endsAtEdge = false;

    DrawRecord _drawn; // now, by hand
    QPointF _start;
    std::vector<QPointF> _beyond; // where the hand went after a stroke has met the edge
    std::shared_ptr<runtime::View> _running;
};

// The box of a shape that is drawn from one point to another: never so small that nobody could find it again.
QRectF drawnBox(QPointF start, QPointF end);

} // namespace engine
