/*
 * Shows the text blocks of a board and turns them back into records. A block keeps its markup
 * beside the label that renders it, so what is saved is the markup as it was set. The area pairs
 * every block with a Placed, which works between the document's units and the view's pixels by the
 * current scale; setScale carries the boxes over to a new one, and records reads them out.
 */
#include "engine/board/BoardText.h"

#include "engine/board/editor/DravelleExtendedRichTextEditor.h"

#include <algorithm>

using namespace runtime;

namespace engine {

using Editor = DravelleExtendedRichTextEditor;

BoardText::BoardText(const QString& markup)
    : _label(make<RichLabel>(RichText(), Editor::TextSize, Editor::TextColor))
{
    setLayout(column({ .across = Align::Stretch }));
    setMarkup(markup);
}

void BoardText::setMarkup(const QString& markup)
{
    _markup = markup;
    _label->setText(RichText::fromMarkup(markup));
}

QRectF BoardText::written() const
{
    return isEmpty() ? QRectF() : _label->textBox().translated(_label->x(), _label->y());
}

bool BoardText::hits(QPointF point) const
{
    // A side shorter than theme::Touch is widened evenly to at least that length, and each end
    // gets no less than theme::Step. An empty text has a null box, so its area lies around the
    // block's own top left corner.
    const auto written = this->written();
    const auto beside = [](double length) {
        return std::max(theme::Step, (theme::Touch - length) / 2);
    };
    const auto across = beside(written.width()), down = beside(written.height());
    return written.adjusted(-across, -down, across, down).contains(point);
}

// ---- All of them

void BoardTextArea::setScale(const BoardScale& scale)
{
    if (scale == _scale)
        return;
    for (auto& [text, place] : _entries) {
        // The box must be read with the old scale, before _scale is replaced below, or it would
        // come out in the wrong units.
        const auto box = place.in(*text, _scale);
        place.put(*text, box, scale);
    }
    _scale = scale;
}

void BoardTextArea::clear()
{
    _entries.clear();
    removeChildren();
}

std::shared_ptr<BoardText> BoardTextArea::add(const TextRecord& record)
{
    const auto text = make<BoardText>(record.text);
    Entry entry{ text };
    if (record.box.height() > 0) {
        entry.place.put(*text, record.box, _scale);
    } else {
        const auto box = _scale.toPixels(record.box);
        text->moveTo(box.topLeft());
        text->setWidth(box.width());
    }
    _entries.push_back(std::move(entry));
    return text;
}

void BoardTextArea::remove(BoardText& text)
{
    std::erase_if(_entries, [&](const Entry& entry) { return entry.text.get() == &text; });
    View::remove(&text);
}

QRectF BoardTextArea::written() const
{
    QRectF written;
    for (const auto& [text, place] : _entries) {
        text->validateNow(); // its lines may not be broken yet
        // An empty text adds a null rectangle, which a union ignores.
        written |= text->written().translated(text->x(), text->y());
    }
    return written;
}

bool BoardTextArea::isTextAt(QPointF point) const
{
    return std::ranges::any_of(_entries, [point](const Entry& entry) {
        return entry.text->hits(point - QPointF(entry.text->x(), entry.text->y()));
    });
}

std::vector<TextRecord> BoardTextArea::records() const
{
    std::vector<TextRecord> records;
    for (const auto& [text, place] : _entries) {
        if (!text->isEmpty())
            records.push_back({ place.in(*text, _scale), text->markup() });
    }
    return records;
}

} // namespace engine
