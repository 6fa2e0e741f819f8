/*
 * Shows one document as a row with its icon, its title and two buttons. setItem() fills the row
 * and keeps the document, which the buttons send along when they are clicked. A press lights the
 * row up for as long as it lasts.
 */
#include "engine/editors/MapListRenderer.h"

#include <QPainter>

using namespace runtime;

namespace engine::editors {

MapListRenderer::MapListRenderer()
{
    setHighlighted(false);
    setPointerPicture(Qt::PointingHandCursor);
    listen(pointer::Press, this, [this] {
        // Nothing follows the finger; the second function redraws when the press ends, or the
        // highlight would stay.
        _press.begin({}, [this](PointerEvent&) { redraw(); });
        redraw();
    });
    wish({ .minHeight = 56 });
    setLayout(row({ .gap = 12, .padding = { 16, 6, 8, 6 }, .across = Align::Center }));
    _titleTxt->setName("titleTxt");
    _titleTxt->wish({ .percentWidth = 100 });
    addButton("copyButton", "editors.MapCopyButton", "Copier", CopyClick);
    addButton("deleteButton", "editors.MapDeleteButton", "Supprimer", DeleteClick);
}

void MapListRenderer::addButton(const char* name, const char* look, const char* help, const EventType& click)
{
    auto button = make<Button>();
    button->setName(name);
    button->setSkinName(look);
    button->setToolTip(help);
    // The click type is copied because it is needed after this call; the document is read at the
    // click, so a later setItem() counts.
    button->listen(pointer::Click, this, [this, click](Event& event) {
        event.stopPropagation(); // the row isn't opened
        dispatchBubbling(click, _document);
    });
}

void MapListRenderer::setItem(const Item& item)
{
    _document = item.document;
    setName(item.title);
    _mapIcon->setPictogram(item.pictogram);
    _titleTxt->setText(item.title);
}

void MapListRenderer::draw(QPainter& painter)
{
    ListRow::draw(painter);
    if (_press.isActive())
        painter.fillRect(box(), theme::Selection);
    painter.fillRect(QRectF(theme::Gap, height() - 1, width() - 2 * theme::Gap, 1), theme::Hairline);
}

} // namespace engine::editors
