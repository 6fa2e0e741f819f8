#pragma once

#include "engine/board/AnnotationsVO.h"
#include "runtime/pictures/Picture.h"

#include <QPainter>
#include <QPainterPath>
#include <QPen>

namespace engine {

// How a stroke, a line or a shape looks on the board, in its pixels. It never changes, and any thread may
// paint it.
class Ink {
public:
    using Ptr = std::shared_ptr<const Ink>;

    static Ptr of(const DrawRecord& record, const BoardScale& scale); // none: it can't be drawn

    QRectF area() const { return _area; } // all that it touches
    QRectF middle() const
    {
        return _line.isEmpty() ? _area : _line.controlPointRect();
    } // however thick it is
    bool isAt(QPointF point) const; // as far as a finger can tell
    // Half transparent ink darkens what lies beneath, as that of a marker does; letters stay black.
    QPainter::CompositionMode mode() const;
    void paint(QPainter& painter) const;

    QPen pen() const { return _pen; }

private:
    void addHead(QPointF tip, QPointF from);

    QPainterPath _line;
    QPen _pen = Qt::NoPen; // of the line, and around the heads
    QPainterPath _body; // of a shape, or the heads of a line
    QColor _color;
    QRectF _area;
};

// Elements as they lie on a board. An element keeps its number while it is moved and changed.
class InkPicture : public runtime::Picture {
public:
    struct Element {
        int number;
        Ink::Ptr ink;
        QPointF place;
    };

    InkPicture(QSizeF size, std::vector<Element> elements);

    bool has(int number) const;
    QSizeF size() const override { return _size; }
    void draw(QPainter& painter) const override;
    qsizetype bytes() const override { return 0; } // the board has the elements anyway
    bool blends() const override { return _blends; }

private:
    QSizeF _size;
    std::vector<Element> _elements;
    bool _blends = false;
};

} // namespace engine
