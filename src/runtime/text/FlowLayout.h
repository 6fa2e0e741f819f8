#pragma once

#include "runtime/text/RichText.h"

#include <QAbstractTextDocumentLayout>

namespace runtime {

// Breaks the paragraphs of a document into lines: in one column, or running through several boxes. After a
// change only its own paragraphs are broken anew; those below them just move.
class FlowLayout : public QAbstractTextDocumentLayout {
public:
    explicit FlowLayout(QTextDocument* document)
        : QAbstractTextDocumentLayout(document)
    {
    }

    // The text goes on in the next box where one is full. None: a column as wide as the document says, and
    // as high as its text.
    void setBoxes(std::vector<QRectF> boxes);
    bool hasBoxes() const { return !_boxes.empty(); }
    void setLineHeight(double pixels); // 0: as the text needs it

    int lineCount() const;
    double naturalWidth() const { return _naturalWidth; } // of the widest line
    QRectF rangeBox(int from, int to) const; // around all of its lines
    QRectF caretBox(int position) const;

    struct PlacedBox {
        QString id;
        QRectF place;
    };
    std::vector<PlacedBox> inlineBoxes() const;

    void draw(QPainter* painter, const PaintContext& context) override;
    int hitTest(const QPointF& point, Qt::HitTestAccuracy accuracy) const override;
    int pageCount() const override { return 1; }
    QSizeF documentSize() const override { return _size; }
    QRectF frameBoundingRect(QTextFrame*) const override { return { QPointF(), _size }; }
    QRectF blockBoundingRect(const QTextBlock& block) const override;

protected:
    void documentChanged(int from, int removed, int added) override;
    void resizeInlineObject(QTextInlineObject item, int position, const QTextFormat& format) override;
    void positionInlineObject(QTextInlineObject, int, const QTextFormat&) override { }
    void drawInlineObject(QPainter*, const QRectF&, QTextInlineObject, int, const QTextFormat&) override { }

private:
    // The boxes one below the other, as if they were one tall column; a depth is a distance from its top.
    struct Column {
        QRectF box;
        double top;
        double bottom() const { return top + box.height(); }
        QPointF at(double depth) const { return box.topLeft() + QPointF(0, depth - top); }
    };
    std::vector<Column> columns() const;

    double breakLines(const QTextBlock& block, double depth); // answers where the next one begins
    void measureAll(double depth);

    std::vector<QRectF> _boxes;
    double _lineHeight = 0;
    double _naturalWidth = 0;
    QSizeF _size;
};

} // namespace runtime
