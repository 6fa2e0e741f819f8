#pragma once

#include "Pieces.h"

#include <QRectF>

namespace samplebook {

inline constexpr QSizeF PageSize(840, 1120); // 21 by 28 centimetres

// What a page has from its place in the book.
struct PageFrame {
    QString number; // printed at the foot; none on a cover
    QString unit;
    int unitNumber = 0; // 0 outside the units
    QString drawings; // folder
    bool showsAnswers = false;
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
    struct Placed {
        const Block* block;
        Piece piece;
        qreal gap; // above it
    };
    // Blocks over the whole width, or two columns side by side.
    struct Band {
        std::vector<Placed> left;
        std::vector<Placed> right;
        qreal height = 0;
    };

    void paintCover();
    qreal paintOpener();
    qreal paintHead();
    void paintFoot();
    void paintText(qreal top);
    static bool isUnderSign(const std::vector<Placed>& above, const Block& block, qreal gap);
    std::vector<Band> bands();
    void paintColumn(const std::vector<Placed>& column, QPointF place, qreal width, qreal height);

    QPainter& _painter;
    const PageText& _text;
    const PageFrame& _frame;
    Palette _palette;
    PieceMaker _pieces;
    std::size_t _firstBlock = 0; // those before are part of the head
    std::vector<LinkedArea> _areas;
};

} // namespace samplebook
