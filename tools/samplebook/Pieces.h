#pragma once

#include "BookText.h"
#include "Palette.h"
#include "Paragraph.h"

#include <functional>

class QPainter;

namespace samplebook {

// A block of a page, broken into lines of one width: its height is known, and it can be painted anywhere.
struct Piece {
    qreal height = 0;
    std::function<void(QPainter&, QPointF)> paint;
};

// Makes the pieces of one page, from its first block to its last.
class PieceMaker {
public:
    struct Style {
        Palette palette;
        QColor boxes; // their ground
        TextStyle body;
        QString drawings; // their folder
        bool hasNumberedHeadings = false;
        bool showsAnswers = false; // otherwise there are lines to write on
    };

    explicit PieceMaker(const Style& style)
        : _style(style)
    {
    }

    // Texts keep some room free at their right, where a sign lies on the page.
    Piece make(const Block& block, qreal width, qreal sign = 0);
    Piece drawing(const QString& files, qreal width, qreal corner = 0) const; // one over the other

private:
    Piece heading(const Block& block, qreal width);
    Piece point(const QString& text, qreal width, const TextStyle& style) const;
    Piece question(const Block& block, qreal width);
    Piece answer(const Block& block, qreal width) const;
    Piece figure(const Block& block, qreal width) const;
    Piece box(const Block& block, qreal width, qreal sign) const;
    Piece table(const Block& block, qreal width) const;
    Piece tableRow(
        const QStringList& texts, const std::vector<qreal>& widths, bool isHead, const QColor& ground) const;

    Style _style;
    int _heading = 0;
    int _question = 0;
};

Piece textPiece(const QString& text, const TextStyle& style, qreal width);

} // namespace samplebook
