#pragma once

#include "engine/events/EngineEvent.h"

namespace engine {

// What the parts of the book viewer say: to its screen, and through the viewer's mediator to the core.
class BookNavigationEvent : public EngineEvent<BookNavigationEvent> {
public:
    using EngineEvent::EngineEvent;

    // Pages.
    ENGINE_EVENT(NEXT_PAGE_REQUEST);
    ENGINE_EVENT(PREV_PAGE_REQUEST);
    ENGINE_EVENT(SEARCH_PAGE_REQUEST); // { page: its label }
    ENGINE_EVENT(PAGE_LOADED);
    ENGINE_EVENT(PAGE_BUTTON_CLICKED); // from the mediator: the row of the mark

    // Bars and panels: { selected }.
    ENGINE_EVENT(TOGGLE_TEACHER);
    ENGINE_EVENT(TOGGLE_RESOURCES_PANEL);
    ENGINE_EVENT(TOGGLE_DRAWING_TOOLS_PANEL);
    ENGINE_EVENT(TOGGLE_BOOK_TOOLS_PANEL);
    ENGINE_EVENT(TOGGLE_ADD_RESOURCES_PANEL);
    ENGINE_EVENT(TOGGLE_INDEX);
    ENGINE_EVENT(TOGGLE_BOOKMARKS); // no info
    ENGINE_EVENT(DRAWING_TOOLS_ACTIVATED); // no info: a drawing tool was tapped

    // What the bars open.
    ENGINE_EVENT(OPEN_MAPS_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_LESSONS_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_GLOSSARY);
    ENGINE_EVENT(TOGGLE_CALCULATOR);
    ENGINE_EVENT(PLAY_RESOURCE_REQUEST); // the row of the resource

    // What the user adds to the book.
    ENGINE_EVENT(TOGGLE_CAPTURE); // { selected }
    ENGINE_EVENT(SAVE_CAPTURE);
    ENGINE_EVENT(CURRENT_PAGE_ID_REQUEST);
    ENGINE_EVENT(STORE_DB_RESOURCE_REQUEST); // { infoDB }
    ENGINE_EVENT(SAVE_RESOURCE_FILE); // { infoDB }
    ENGINE_EVENT(SAVE_RESOURCE_MP3); // { infoDB }
    ENGINE_EVENT(SAVE_RESOURCE_LINK);

    // The user's own marks on a page.
    ENGINE_EVENT(ADD_LINK_REQUEST); // { details: { x, y }, resource_id }
    ENGINE_EVENT(UPDATE_LINK_REQUEST); // { id, details: { x, y } }
    ENGINE_EVENT(REMOVE_LINK_REQUEST); // { id }
    ENGINE_EVENT(EDIT_USER_LINK); // from a mark: { id, details: { x, y } }
    ENGINE_EVENT(REMOVE_USER_LINK); // from a mark: { id }
    ENGINE_EVENT(AUTHOR_BUTTON_DATA_CHANGED);

    // Index, drawer, collections and comparator.
    ENGINE_EVENT(BOOK_INDEX_DATA_REQUEST);
    ENGINE_EVENT(DOWNLOAD_BOOK_PART_REQUEST);
    ENGINE_EVENT(DELETE_BOOK_PART_REQUEST);
    ENGINE_EVENT(RESOURCES_DRAWER_REQUEST);
    ENGINE_EVENT(READYTOUSE_ADD_REQUEST); // { items: [{ resource_id }] }
    ENGINE_EVENT(READYTOUSE_REMOVE_REQUEST); // { items: [row] }
    ENGINE_EVENT(GET_COLLECTIONS);
    ENGINE_EVENT(ADD_RESOURCE_TO_COMPARATOR); // { resource_id }
    ENGINE_EVENT(REMOVE_RESOURCE_FROM_COMPARATOR); // { data }

    // Questions that somebody above answers.
    ENGINE_EVENT(FILE_REQUEST); // the reader host

    // Reserved: nothing sends them from the viewer.
    ENGINE_EVENT(ADD_FILE_REQUEST);
    ENGINE_EVENT(ADD_RECORDING_REQUEST);
    ENGINE_EVENT(ADD_RESOURCES_TOOLS_ACTIVATED);
    ENGINE_EVENT(SAVE_FILE_REQUEST);
    ENGINE_EVENT(GET_TOP_RESOURCES);
    ENGINE_EVENT(COMPARATOR_DATA_REQUEST);
};

} // namespace engine
