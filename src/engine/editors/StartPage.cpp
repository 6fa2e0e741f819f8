/*
 * Keeps an editor's document rows, shows those whose titles fit the search, and turns taps into
 * New, Open, Copy and Delete events. New rows come through setData, and the widgets one by one
 * through partAdded; both lead to showList, which builds the visible list afresh from the stored
 * rows and the search text. The same title and the same test serve for showing, searching and
 * counting places, so what reveal works out agrees with what the list holds.
 */
#include "engine/editors/StartPage.h"

#include "books/TitleMarkup.h"
#include "engine/dialogs/CloseAlert.h"
#include "engine/editors/EditorSkins.h"
#include "engine/editors/MapListRenderer.h"

using namespace runtime;

namespace engine::editors {

StartPage::StartPage(Words words)
    : _words(std::move(words))
{
    addEditorSkins();
}

void StartPage::setData(const Value& documents)
{
    // The ids that were there before the exchange. The first row whose id isn't among them is
    // revealed: going from 1, 2 to 1, 2, 3, 4 brings 3 into sight.
    QSet<QString> known;
    for (const auto& document : std::exchange(_documents, documents).items())
        known.insert(document["id"].toText());
    showList();
    for (const auto& document : _documents.items()) {
        if (!known.contains(document["id"].toText()))
            return reveal(document);
    }
}

void StartPage::partAdded(const PartSlot& part)
{
    if (part == newMapBtn) {
        newMapBtn->listen(pointer::Click, this, [this] { dispatch(New); });
    } else if (part == mapsList) {
        mapsList->setSelectable(false);
        mapsList->listen(pointer::Click, this, [this](Event& click) {
            // A click may land on a view deep inside a row, so this climbs until it meets the row.
            // It stops at the list itself, so a click beside the rows opens nothing.
            for (auto* place = click.targetAs<View>(); place && place != mapsList.get();
                 place = place->parent()) {
                if (const auto* row = dynamic_cast<MapListRenderer*>(place))
                    return (void)dispatch(Open, row->document());
            }
        });
        mapsList->listen(MapListRenderer::CopyClick, this, [this](Event& event) {
            if (_copyTaps.takes())
                dispatch(Copy, event.info());
        });
        mapsList->listen(
            MapListRenderer::DeleteClick, this, [this](Event& event) { askToDelete(event.info()); });
    } else if (part == searchTxt) {
        searchTxt->listen(text::Change, this, &StartPage::showList);
    } else if (part == searchBtn) {
        searchBtn->listen(pointer::Click, this, [this] { searchTxt->takeFocus(); });
    }
    // Parts come one at a time, so each arrival tries again, and the list is filled once the last
    // one that showList needs is there.
    showList();
}

void StartPage::showList()
{
    if (!mapsList || !searchTxt || !noMapsLabel)
        return; // the skin is being made
    std::vector<MapListRenderer::Item> items;
    for (const auto& document : _documents.items()) {
        if (isFound(document))
            items.push_back({ document, titleOf(document), _words.pictogram });
    }
    // The label tells an empty collection from a search without a hit; either text is seen only
    // while no row is shown.
    noMapsLabel->setText(_documents.size() == 0 ? _words.noMaps : "Aucun titre ne correspond.");
    noMapsLabel->setVisible(items.empty());
    mapsList->setItems<MapListRenderer>(std::move(items));
}

bool StartPage::isFound(const Value& document) const
{
    // Compares with the title as shown, so a document without one is found by the word that stands
    // in for it.
    return books::searchable(titleOf(document)).contains(books::searchableTyped(searchTxt->text()));
}

void StartPage::reveal(const Value& document)
{
    // A row that the search hides has no place in the list, so the search is cleared and the list
    // rebuilt before the place is counted.
    if (!isFound(document)) {
        searchTxt->setText({});
        showList();
    }
    // Counts only the shown rows ahead of the document. With A, B, C and B filtered out, C is at
    // place 1, not 2.
    int place = 0;
    for (const auto& other : _documents.items()) {
        if (other["id"] == document["id"])
            break;
        place += isFound(other);
    }
    mapsList->reveal(place);
}

QString StartPage::titleOf(const Value& document) const
{
    const auto title = document["title"].toText();
    // A title of nothing but spaces counts as none; any other is returned with its spaces.
    return title.trimmed().isEmpty() ? _words.untitled : title;
}

void StartPage::askToDelete(const Value& document)
{
    const auto question = std::make_shared<engine::CloseAlert>(_words.deletion, titleOf(document));
    // The row is captured by value, since the reference belongs to a click that may be over when
    // the user confirms.
    question->listen(engine::CloseAlert::CONFIRM, this, [this, document] { dispatch(Delete, document); });
    question->open(*this, true);
}

} // namespace engine::editors
