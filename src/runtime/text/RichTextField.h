#pragma once

#include "runtime/components/EditableText.h"
#include "runtime/text/FlowLayout.h"

namespace runtime {

class RichTextView;

// A rich text that is edited in place. Positions count characters from its start, with one for the end of
// each paragraph and for each inline box.
class RichTextField : public EditableText {
public:
    struct Range {
        int from = 0;
        int to = 0; // the same: only a caret

        bool isEmpty() const { return from == to; }
        bool operator==(const Range&) const = default;
    };

    RichTextField();
    QStringList styleClasses() const override { return { "RichTextField", "TextArea", "TextInput" }; }

    RichText richText() const;
    void setRichText(const RichText& text);

    // The selection, whichever way it was made.
    Range selection() const;
    void select(Range range);
    void insert(const QString& text); // in its place; asked for like typing

    // What all of a range has in common; what differs isn't set. Of a caret: how the next typed letter looks.
    TextStyle styleOf(Range range) const;
    void setStyle(Range range, const TextStyle& style); // what the style sets, and nothing else
    ParagraphStyle paragraphStyleOf(Range range) const;
    void setParagraphStyle(Range range, const ParagraphStyle& style); // of the paragraphs that hold the range
    Range linkAround(int position) const; // the whole run of that letter's address; empty: it has none

    // The text runs through several boxes, which count from the corner of the field's text.
    void setBoxes(std::vector<QRectF> boxes);
    void setLineHeight(double pixels) { _flow->setLineHeight(pixels); } // 0: as the text needs it
    void setMaxLines(int lines); // what goes beyond is deleted before the caret; 0: none

    std::vector<FlowLayout::PlacedBox> inlineBoxes() const;

protected:
    QString content() const override { return richText().toMarkup(); }
    void edited() override;

private:
    explicit RichTextField(const std::shared_ptr<RichTextView>& view);

    QTextCursor cursorFor(Range range) const;
    void onKey(KeyEvent& event);
    bool endsList(const KeyEvent& event) const;
    void leaveLink();
    void fitLines();

    RichTextView* _view; // the base class holds it
    FlowLayout* _flow; // the native document's own
    int _maxLines = 0;
};

} // namespace runtime
