#pragma once

#include "BookText.h"
#include "Paragraph.h"

#include <QRectF>

class QPainter;

namespace samplebook {

inline constexpr QSizeF PageSize(840, 1120); // 21 by 28 centimetres

// What a page has from its place in the book.
struct PageFrame {
    QString number; // printed at the foot; none on a cover
    QString unit;
    int unitNumber = 0; // 0 outside the units
    QString drawings; // folder
};

// A place on a page where something opens.
struct LinkedArea {
    QString link; // as in Block
    QRectF place;
};

// Lays out one page and paints it. Throws std::runtime_error when its text doesn't fit.
class PagePainter {
public:
    PagePainter(QPainter& painter, const PageText& text, const PageFrame& frame);

    std::vector<LinkedArea> paint();

private:
    void paintBlocks(qreal top);
    qreal paintBlock(const Block& block, QPointF place, qreal width);
    qreal paintFigure(const Block& block, QPointF place, qreal width);
    void paintFoot();

    QPainter& _painter;
    const PageText& _text;
    const PageFrame& _frame;
    std::vector<LinkedArea> _areas;
};

} // namespace samplebook
