/*
 * Lists the sections of a book and sends the reader to the first page of the one tapped. Setters
 * and newly added parts only mark what has changed; commitProperties() then brings title and rows
 * up to date in one go. showSections() takes the index of words out of the rows and keeps it for
 * its button. Both ways of opening meet in open(), which asks for the page and then for the index
 * to close.
 */
#include "engine/viewer/index/BookIndex.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/index/BookIndexSkin.h"
#include "engine/viewer/index/IndexRow.h"
#include "runtime/views/Nearest.h"

using namespace runtime;

namespace engine {

BookIndex::BookIndex()
{
    addIndexSkins();
}

void BookIndex::setBookTitle(const QString& title)
{
    _bookTitle = title;
    invalidateProperties();
}

void BookIndex::setBookStructure(const Value& sections)
{
    _bookStructure = sections;
    _isStructureNew = true;
    invalidateProperties();
}

void BookIndex::partAdded(const PartSlot& part)
{
    if (part == list) {
        list->setSelectable(false);
        list->listen(pointer::Click, this, &BookIndex::openPressed);
    } else if (part == textIndexButton) {
        textIndexButton->listen(pointer::Click, this, [this] { open(_textIndex); });
    }
    // A part that comes late has seen none of the sections, so they count as new again.
    _isStructureNew = true;
    invalidateProperties();
}

void BookIndex::commitProperties()
{
    Component::commitProperties();
    if (titleLabel)
        titleLabel->setText(_bookTitle.isEmpty() ? "Sommaire" : _bookTitle);
    // The flag is cleared as it is read, so a mere change of title doesn't build the rows anew.
    if (std::exchange(_isStructureNew, false))
        showSections();
}

// The index of words is a section, too, but has its button instead of a row.
void BookIndex::showSections()
{
    // A copy, because the index of words is erased from it below while bookStructure() must stay
    // complete.
    auto sections = _bookStructure.items();
    const auto textIndex = std::find_if(sections.begin(), sections.end(),
        [](const Value& section) { return contentOf(section)["skin"] == "text_index"; });
    // Has to be copied before the erase, which invalidates the iterator. Without such a section
    // the value is nothing, and that hides the button.
    _textIndex = textIndex != sections.end() ? *textIndex : Value();
    if (textIndex != sections.end())
        sections.erase(textIndex);

    if (textIndexButton)
        textIndexButton->show(!_textIndex.isNothing());
    if (list)
        list->setRows(indexRows(std::move(sections)));
}

void BookIndex::openPressed(PointerEvent& click)
{
    auto* pressed = click.targetAs<View>();
    const auto* row = nearest<IndexRow>(pressed);
    // The buttons inside a row have their own work to do: a click on one of them must not open the
    // section as well.
    if (row && row->canOpen() && !row->contains(nearest<Button>(pressed)))
        open(row->section());
}

void BookIndex::open(const Value& section)
{
    // A section without pages yields nothing here, and then neither event is sent, so the index
    // stays open.
    const auto first = section["pages"].at(0);
    if (first.isNothing())
        return;
    dispatch(BookNavigationEvent(BookNavigationEvent::SEARCH_PAGE_REQUEST,
        Value::object({ { "page", first["title"] }, { "id", first["resource_id"] } }), true));
    dispatch(BookNavigationEvent::toggle(BookNavigationEvent::TOGGLE_INDEX, false));
}

} // namespace engine
