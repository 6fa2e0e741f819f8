#pragma once

#include "engine/slides/SlideData.h"
#include "runtime/components/TextBlock.h"
#include "runtime/components/TextInput.h"
#include "runtime/components/ToggleButton.h"

namespace engine::slides {

// The title and the comment of a tile, on two bars as wide as its picture. They are read, or typed while the
// tile is selected. A closed comment shows its first line; a button opens the rest.
class TileTexts : public runtime::View {
public:
    static inline const runtime::EventType Typed = "typed"; // the record has changed
    static constexpr double TITLE_BAR_HEIGHT = 28;
    static constexpr double COMMENT_BAR_OPEN_HEIGHT = 100;
    static constexpr double COMMENT_BAR_CLOSE_HEIGHT = 25;

    explicit TileTexts(NodeData& data);

    void edit(bool isEdited); // fields for both, in place of what there is to read
    double barsHeight() const { return titleHeight() + commentHeight(); } // now
    static double closedHeight(const NodeData& data); // while they are read and the comment is closed

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;

private:
    double titleHeight() const;
    double commentHeight() const;
    void openComment(bool isOpen);
    void showParts();
    template <class Field>
    std::shared_ptr<Field> field(const char* name, QString& text, const char* prompt, QColor color);

    NodeData& _data;
    bool _isEdited = false;
    bool _isCommentOpen = false;
    std::shared_ptr<runtime::TextInput> _titleTf; // while it is typed
    std::shared_ptr<runtime::TextArea> _commentTa; // while it is open
    std::shared_ptr<runtime::ToggleButton> _openCommentBtn; // while there is a comment to read
    runtime::TextBlock _title, _comment;
};

} // namespace engine::slides
