/*
 * Stores what a window is given and writes it to the parts later: the setters for data and
 * favourite only keep the value, raise a flag and ask for commitProperties(). That writes the
 * title and then calls showData() of the derived class. Leaving the stage ends in dispose().
 */
#include "engine/players/frame/WindowView.h"

#include "engine/text/TagConverter.h"

using namespace runtime;

namespace engine {

void WindowView::setData(const Value& data)
{
    _data = data;
    _dataChanged = true;
    invalidateProperties();
}

// Also when it is as before: the user may have flipped the button for the last resource.
void WindowView::setIsFavorite(bool isFavorite)
{
    _isFavorite = isFavorite;
    _isFavoriteNew = true;
    invalidateProperties();
}

void WindowView::setOwner(const QString& name)
{
    if (ownerLabel)
        ownerLabel->setText(name.isEmpty() ? QString() : " – " + name);
}

void WindowView::partAdded(const PartSlot& part)
{
    if (part == closeButton)
        closeButton->listen(pointer::Click, this, &WindowView::clickClose);
}

void WindowView::commitProperties()
{
    PlayerView::commitProperties();
    // The button is asked for first: without one the flag stays up, and a later button still gets
    // the state.
    if (favoriteButton && std::exchange(_isFavoriteNew, false))
        favoriteButton->setSelected(_isFavorite);
    if (!std::exchange(_dataChanged, false))
        return;
    // A title that cannot be converted clears the label, so the one before does not stay.
    if (titleLabel)
        titleLabel->setText(
            TagConverter::getTextFlowFromString(_data["title"].toText()).value_or(RichText()));
    showData();
}

void WindowView::clickClose()
{
    dispatch(notice::OnClickCloseButton);
}

void WindowView::leftStage()
{
    PlayerView::leftStage();
    dispose();
}

} // namespace engine
