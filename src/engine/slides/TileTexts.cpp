/*
 * Shows a tile's title and comment as painted text or as input fields, depending on whether the
 * tile is edited and the comment is open. A change of either state goes through openComment(),
 * which rebuilds the child views and has the parent lay out again. Typing goes straight into the
 * tile's record and is then announced with Typed. Where a field exists it shows the text; where it
 * is missing, draw() paints it.
 */
#include "engine/slides/TileTexts.h"

#include "engine/slides/SlideSkins.h"

#include <QPainter>

using namespace runtime;

namespace engine::slides {
namespace {

constexpr auto CommentColor = theme::rgb(0x555555);
constexpr double Inset = 6;
constexpr double TextSize = 13;

// Else the tile below would open what it shows, or go along with the finger.
void keepPresses(View& control)
{
    for (const auto& type : { pointer::Press, pointer::Click })
        control.listen(type, &control, [](Event& event) { event.stopPropagation(); });
}

} // namespace

TileTexts::TileTexts(NodeData& data)
    : _data(data)
{
    showParts();
}

// Works from the record alone, whatever is open at the moment: a title and a comment give 28 + 25
// = 53, a title alone 28, neither 0.
double TileTexts::closedHeight(const NodeData& data)
{
    return (data.title.isEmpty() ? 0 : TITLE_BAR_HEIGHT)
        + (data.comment.isEmpty() ? 0 : COMMENT_BAR_CLOSE_HEIGHT);
}

double TileTexts::titleHeight() const
{
    // While editing, an empty title keeps its bar, or there would be no place to type one.
    return _isEdited || !_data.title.isEmpty() ? TITLE_BAR_HEIGHT : 0;
}

double TileTexts::commentHeight() const
{
    if (_isCommentOpen)
        return COMMENT_BAR_OPEN_HEIGHT;
    return _data.comment.isEmpty() ? 0 : COMMENT_BAR_CLOSE_HEIGHT;
}

void TileTexts::edit(bool isEdited)
{
    // Set first, because openComment() builds the parts from it. Selecting a tile thus opens its
    // comment, and deselecting closes it.
    _isEdited = isEdited;
    openComment(isEdited);
}

void TileTexts::openComment(bool isOpen)
{
    _isCommentOpen = isOpen;
    showParts();
    invalidateSize();
    // The parent places this view by barsHeight(), which has just changed.
    if (parent())
        parent()->invalidateLayout();
}

void TileTexts::showParts()
{
    // Starts from nothing; the pointers left null tell layOut() and draw() which parts are
    // missing.
    removeChildren();
    _titleTf = nullptr;
    _commentTa = nullptr;
    _openCommentBtn = nullptr;
    if (_isEdited)
        _titleTf = field<TextInput>("titleTf", _data.title, "| Titre", theme::OnGraphite);
    if (_isCommentOpen) {
        _commentTa = field<TextArea>("commentTa", _data.comment, "| Commentaire", CommentColor);
        // An open comment that is only read uses the same field, locked.
        _commentTa->setEditable(_isEdited);
    }
    if (!_isEdited && !_data.comment.isEmpty()) {
        _openCommentBtn = make<ToggleButton>();
        _openCommentBtn->setName("openCommentBtn");
        _openCommentBtn->setSkinName(OpenCommentSkinName);
        _openCommentBtn->setSelected(_isCommentOpen);
        _openCommentBtn->setToolTip("Commentaire");
        keepPresses(*_openCommentBtn);
        _openCommentBtn->listen(pointer::Click, this, [this] { openComment(!_isCommentOpen); });
    }
    invalidateLayout();
    redraw();
}

template <class Field>
std::shared_ptr<Field> TileTexts::field(const char* name, QString& text, const char* prompt, QColor color)
{
    auto field = make<Field>();
    field->setName(name);
    field->setSkinName(TextSkinName);
    field->setTextSize(TextSize);
    field->setTextColor(color);
    field->setPrompt(prompt);
    field->setText(text);
    // The text is captured by reference and so must belong to the record, which has to outlive the
    // field. The field is captured as a plain pointer, since a shared one in its own listener
    // would keep it alive.
    field->listen(text::Change, this, [this, &text, field = field.get()] {
        text = field->text();
        dispatch(Typed);
    });
    keepPresses(*field);
    return field;
}

void TileTexts::layOut(QSizeF size)
{
    View::layOut(size);
    const QRectF title(0, 0, size.width(), titleHeight());
    const QRectF comment(0, title.bottom(), size.width(), commentHeight());
    // The button is a square at the right end of the comment bar: on a tile 200 wide it starts at
    // 175, and an open comment gets the 175 before it.
    const auto button = _openCommentBtn ? COMMENT_BAR_CLOSE_HEIGHT : 0;
    if (_titleTf)
        place(*_titleTf, title);
    if (_commentTa)
        place(*_commentTa, comment.adjusted(0, 0, -button, 0));
    if (_openCommentBtn)
        place(*_openCommentBtn, { comment.right() - button, comment.top(), button, button });
}

void TileTexts::draw(QPainter& painter)
{
    const QRectF title(0, 0, width(), titleHeight());
    const QRectF comment(0, title.bottom(), width(), commentHeight());
    painter.fillRect(title, theme::Graphite);
    painter.fillRect(comment, theme::Backdrop);
    const auto write = [&](TextBlock& block, const QString& text, QRectF area, QColor color) {
        block.set(text, { theme::font(TextSize), Qt::AlignLeft | Qt::AlignVCenter });
        block.draw(painter, area, color);
    };
    if (!_titleTf && !title.isEmpty())
        write(_title, _data.title, title.adjusted(Inset, 0, -Inset, 0), theme::OnGraphite);
    // The closed bar has room for one line, so the text is cut at the first line break.
    if (!_commentTa && !comment.isEmpty())
        write(_comment, _data.comment.section('\n', 0, 0),
            comment.adjusted(Inset, 0, -COMMENT_BAR_CLOSE_HEIGHT, 0), CommentColor);
}

} // namespace engine::slides
