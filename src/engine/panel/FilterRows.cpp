/*
 * Lays out the rows of the filter lists and fills them from an origin, a chapter or a type.
 * FilterRow sets up the text column and the mark and follows the selection; the derived rows put
 * their own part in front and set the texts.
 */
#include "engine/panel/FilterRows.h"

using namespace runtime;

namespace engine::panel {

FilterRow::FilterRow()
{
    setHighlighted(false);
    wish({ .minHeight = theme::Touch });
    setLayout(row({ .gap = 12, .padding = { 16, 6, 12, 6 }, .across = Align::Center }));
    _texts->setLayout(column({ .gap = 0 }));
    _texts->wish({ .percentWidth = 100 });
    _label->setMaxLines(2);
    _label->wish({ .percentWidth = 100 });
    _mark->setVisible(false);
}

void FilterRow::selectedChanged()
{
    _label->setColor(isSelected() ? Chosen : theme::OnGraphite);
    _mark->setVisible(isSelected());
}

void ListOriginItemRenderer::setItem(const QString& origin)
{
    setName(origin);
    _label->setText(origin);
}

FilesTypeItemRenderer::FilesTypeItemRenderer()
{
    // Made apart from _texts and inserted at 0, since the label is already there and the holder
    // belongs above it.
    _texts->insert(0, _holder);
    _holder->wish({ .percentWidth = 100 });
}

void FilesTypeItemRenderer::setItem(const Chapter& chapter)
{
    setName(chapter.title);
    _label->setText(chapter.title);
    _holder->setText(chapter.holder);
    // A chapter directly in the book has no holder and shows its title alone.
    _holder->show(!chapter.holder.isEmpty());
}

TypesItemRenderer::TypesItemRenderer()
{
    insert(0, _sign);
    _sign->wish({ .width = 28, .height = 28 });
}

void TypesItemRenderer::setItem(const Value& type)
{
    setName(type["name"].toText());
    _label->setText(type["name"].toText());
    _sign->setLearningType(type["id"]);
}

} // namespace engine::panel
