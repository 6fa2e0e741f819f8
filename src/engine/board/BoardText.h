#pragma once

#include "engine/board/Placed.h"
#include "runtime/text/RichLabel.h"

namespace engine {

// A text block on a board. Taps on its links are taps on the block.
class BoardText : public runtime::View {
public:
    explicit BoardText(const QString& markup);

    const QString& markup() const { return _markup; }
    void setMarkup(const QString& markup);
    bool isEmpty() const { return _label->text().text().isEmpty(); }

    QRectF written() const; // around its letters
    // There, and as far around as a finger needs: the page beneath the rest can be pressed.
    bool hits(QPointF point) const override;

private:
    QString _markup;
    std::shared_ptr<runtime::RichLabel> _label;
};

// All of them.
class BoardTextArea : public runtime::View {
public:
    void setScale(const BoardScale& scale);
    void clear();
    std::shared_ptr<BoardText> add(const TextRecord& record); // without a height: as high as its text
    void remove(BoardText& text);
    QRectF written() const; // around the letters of all
    bool isTextAt(QPointF point) const; // as far as a finger can tell
    std::vector<TextRecord> records() const; // none of an empty text

private:
    struct Entry {
        std::shared_ptr<BoardText> text;
        Placed place;
    };
    std::vector<Entry> _entries;
    BoardScale _scale;
};

} // namespace engine
