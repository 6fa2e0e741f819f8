/*
 * Keeps a chapter index and shows it through the skin's button and label. Setters only store
 * values and invalidate; commitProperties later writes them into the parts. Opening and choosing
 * go through the menu, whose state also decides the skin state.
 */
#include "ChapterPicker.h"

using namespace runtime;

ChapterPicker::ChapterPicker()
{
    _list->wish({ .width = 280, .maxHeight = 320 });
    _list->listen(pointer::Click, this, &ChapterPicker::choose);
    // skinState asks the menu, so closing has to invalidate it just as openMenu does.
    _menu->listen(popup::Close, this, &ChapterPicker::invalidateSkinState);
}

void ChapterPicker::setChapters(std::vector<Chapter> chapters)
{
    _chapters = std::move(chapters);
    _list->setItems<ChapterRow>(_chapters);
    // An index kept from a longer list could point past the end of the new one.
    setCurrent(0);
    invalidateProperties();
}

void ChapterPicker::setCurrent(int index)
{
    _current = index;
    invalidateProperties(); // what is shown follows with the next update
}

void ChapterPicker::partAdded(const PartSlot& part)
{
    if (part == menuButton)
        menuButton->listen(pointer::Click, this, &ChapterPicker::openMenu);
    invalidateProperties();
}

void ChapterPicker::commitProperties()
{
    Component::commitProperties();
    if (_chapters.empty())
        return;
    const auto& chapter = _chapters[std::size_t(_current)];
    menuButton->setLabel(chapter.title);
    if (pageLabel) // a skin may do without it
        pageLabel->setText(QString("page %1").arg(chapter.page));
}

QString ChapterPicker::skinState() const
{
    return _menu->isOpen() ? "open" : "closed";
}

void ChapterPicker::openMenu()
{
    _list->setSelectedIndex(_current);
    _menu->open(*menuButton);
    invalidateSkinState();
}

void ChapterPicker::choose()
{
    setCurrent(_list->selectedIndex());
    _menu->close(true);
    // Sent last, so listeners that ask current() already get the new chapter.
    dispatchBubbling(Chosen, _current);
}
