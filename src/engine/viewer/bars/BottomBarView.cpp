/*
 * Passes values and clicks between the screen and the parts of the bottom bar. The page label and
 * the bookmark flag wait for commitProperties, while the index button itself holds whether the
 * index is open.
 */
#include "engine/viewer/bars/BottomBarView.h"

#include "engine/viewer/bars/BarSkins.h"

using namespace runtime;

namespace engine {

BottomBarView::BottomBarView()
{
    addBarSkins();
}

void BottomBarView::setPageLabel(const QString& label)
{
    _pageLabel = label;
    invalidateProperties();
}

void BottomBarView::setIsFavorite(bool isFavorite)
{
    _isFavorite = isFavorite;
    invalidateProperties();
}

void BottomBarView::setIndexOpen(bool isOpen)
{
    indexBtn->setSelected(isOpen);
    invalidateSkinState();
}

QString BottomBarView::skinState() const
{
    return indexBtn && indexBtn->isSelected() ? "indexOpen" : "normal";
}

void BottomBarView::disableTools()
{
    zoomToolsBar->disableTools();
}

void BottomBarView::partAdded(const PartSlot& part)
{
    if (part == indexBtn)
        indexBtn->listen(pointer::Click, this, &BottomBarView::onIndex);
    invalidateProperties();
}

void BottomBarView::commitProperties()
{
    Component::commitProperties();
    // Each value is handed on once and then forgotten, so a later commit for another reason
    // doesn't overwrite what is being typed.
    if (_pageLabel)
        searchToolsBar->setPageLabel(*std::exchange(_pageLabel, std::nullopt));
    if (_isFavorite && favoriteButton)
        favoriteButton->setIsFavorite(*std::exchange(_isFavorite, std::nullopt));
}

void BottomBarView::onIndex()
{
    // An index that opens closes the book tools first.
    if (indexBtn->isSelected())
        bookToolsBar->selectButton(nullptr);
    dispatch(BookNavigationEvent::toggle(BookNavigationEvent::TOGGLE_INDEX, indexBtn->isSelected()));
}

} // namespace engine
