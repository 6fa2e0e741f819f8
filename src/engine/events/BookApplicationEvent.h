#pragma once

#include "runtime/events/Event.h"

namespace engine {

#define ENGINE_EVENT(name) inline static const runtime::EventType name = #name

// What the parts of the reading engine say to each other and to the reader host. The text of the type is
// what counts, so any event of that type does; `info` is shared by all who hear it, and some add to it.
class BookApplicationEvent : public runtime::Event {
public:
    explicit BookApplicationEvent(
        runtime::EventType type, runtime::Value info = nullptr, bool bubbles = false, bool cancelable = false)
        : Event(type, bubbles, cancelable, std::move(info))
    {
    }

    std::unique_ptr<Event> clone() const override;

    // Questions to the reader host. They climb the display tree and are answered before the dispatch returns;
    // only a saved file is answered when it is written.
    ENGINE_EVENT(BOOTSTRAP_DATA_REQUEST);
    ENGINE_EVENT(RESOURCE_REQUEST);
    ENGINE_EVENT(SETTING_REQUEST);
    ENGINE_EVENT(FILE_REQUEST);
    ENGINE_EVENT(RESOURCE_LINKS_REQUEST);
    ENGINE_EVENT(SAVE_FILE_REQUEST);
    ENGINE_EVENT(ADD_LINK);
    ENGINE_EVENT(GET_LINKS);
    ENGINE_EVENT(UPDATE_LINK);
    ENGINE_EVENT(REMOVE_LINK);
    ENGINE_EVENT(ADD_RESOURCE);
    ENGINE_EVENT(GET_RESOURCES);
    ENGINE_EVENT(UPDATE_RESOURCE);
    ENGINE_EVENT(REMOVE_RESOURCE);
    ENGINE_EVENT(GET_RESOURCES_TYPES);
    ENGINE_EVENT(RESOURCE_REF_REQUEST);
    ENGINE_EVENT(REGISTER_DEBUG);
    ENGINE_EVENT(OPEN_EXTERNAL_PLAYER_REQUEST);
    ENGINE_EVENT(GET_USER_BOOKS);

    // Registrations and results, from a controller to its own mediator.
    ENGINE_EVENT(REGISTER_REQUEST);
    ENGINE_EVENT(BOOTSTRAP_DATA_RESULT);
    ENGINE_EVENT(FAVORITES_CHANGED);
    ENGINE_EVENT(ANNOTATION_LIST_CHANGED);
    ENGINE_EVENT(PAGE_DATA_RESULT);
    ENGINE_EVENT(PAGE_BUTTON_DATA_RESULT);
    ENGINE_EVENT(DRAWING_TOOLS_DATA_RESULT);
    ENGINE_EVENT(DRAWING_TOOLS_SET_DATA_RESULT);
    ENGINE_EVENT(RESOURCES_TYPES_RESULT);
    ENGINE_EVENT(READYTOUSE_RESULT);
    ENGINE_EVENT(ADD_RESOURCE_RESULT);
    ENGINE_EVENT(COLLECTIONS_RESULT);
    ENGINE_EVENT(CROP_DATA_RESULT);
    ENGINE_EVENT(CROP_USER_DATA_GET_RESULT);
    ENGINE_EVENT(CROP_USER_DATA_SET_RESULT);
    ENGINE_EVENT(EXERCISE_DATA_RESULT);
    ENGINE_EVENT(EXERCISE_USER_DATA_RESULT);
    ENGINE_EVENT(EXERCISE_SETTINGS_RESULT);
    ENGINE_EVENT(EXERCISE_REPORT_RESULT);
    ENGINE_EVENT(EXERCISE_USER_VIEW_RESULT);
    ENGINE_EVENT(VIDEO_DATA_RESULT);
    ENGINE_EVENT(AUDIO_DATA_RESULT);
    ENGINE_EVENT(GALLERY_DATA_RESULT);
    ENGINE_EVENT(KARAOKE_DATA_RESULT);
    ENGINE_EVENT(INA_DATA_RESULT);
    ENGINE_EVENT(SWF_DATA_RESULT);
    ENGINE_EVENT(RESOURCES_FILTER_RESULT);
    ENGINE_EVENT(RESOURCES_TREE_RESULT);
    ENGINE_EVENT(MAP_REQUEST_RESULT);
    ENGINE_EVENT(MAP_LIST_CHANGED);
    ENGINE_EVENT(SEND_DATA);

    // What a resource is opened with, from the resource controller to its mediator.
    ENGINE_EVENT(OPEN_EXERCISE_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_VIDEO_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_AUDIO_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_SWF_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_GALLERY_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_KARAOKE_REQUEST);
    ENGINE_EVENT(OPEN_CROP_REQUEST);
    ENGINE_EVENT(OPEN_INA_REQUEST);
    ENGINE_EVENT(OPEN_BROWSER_REQUEST);
    ENGINE_EVENT(OPEN_COLLECTION_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_PAGE_REQUEST);
    ENGINE_EVENT(OPEN_MAPS_PLAYER_REQUEST);
    ENGINE_EVENT(OPEN_LESSONS_PLAYER_REQUEST);

    // What a mediator of the engine asks of the resource mediator.
    ENGINE_EVENT(PLAY_RESOURCE_REQUEST);
    ENGINE_EVENT(TOGGLE_RESOURCES_PANEL);
    ENGINE_EVENT(ADD_FAVORITE);
    ENGINE_EVENT(REMOVE_FAVORITE);
    ENGINE_EVENT(IS_FAVORITE);
    ENGINE_EVENT(ANNOTATION_LIST_SELECTION);
    ENGINE_EVENT(ADD_ANNOTATION_LIST);
    ENGINE_EVENT(RENAME_ANNOTATION_LIST);
    ENGINE_EVENT(REMOVE_ANNOTATION_LIST);
    ENGINE_EVENT(TOGGLE_CALCULATOR);
    ENGINE_EVENT(OPEN_CALCULATOR);
    ENGINE_EVENT(CLOSE_CALCULATOR);
    ENGINE_EVENT(REFRESH_RESOURCE_HINT);
    ENGINE_EVENT(DOWNLOAD_BOOK_PART_REQUEST);
    ENGINE_EVENT(OPEN_GLOSSARY);
    ENGINE_EVENT(RESOURCES_DRAWER_REQUEST);
    ENGINE_EVENT(RESOURCES_DRAWER_DELETE_REQUEST);
    ENGINE_EVENT(BOOKS_LIBRARY_DATA_CHANGED);

    // Notices of the players, for the virtual classes.
    ENGINE_EVENT(RESOURCE_READY);
    ENGINE_EVENT(RESOURCE_CLOSED);
    ENGINE_EVENT(VC_USER_DATA_REQUEST);

    // Inside the viewer, the resources panel and the editors.
    ENGINE_EVENT(READYTOUSE_ADD_REQUEST);
    ENGINE_EVENT(READYTOUSE_REMOVE_REQUEST);
    ENGINE_EVENT(COMPARATOR_ITEM_DATA_REQUEST);
    ENGINE_EVENT(RESOURCES_TREE_REQUEST);
    ENGINE_EVENT(RESOURCES_TYPES_REQUEST);
    ENGINE_EVENT(REQUEST_DATA);
    ENGINE_EVENT(EXERCISE_MEDIA_PLAYER_REQUEST);

    // Reserved: nothing sends or hears them.
    ENGINE_EVENT(BOOK_NAVIGATION_DATA_REQUEST);
    ENGINE_EVENT(CROP_STORE_DATA);
    ENGINE_EVENT(BOOKS_LIBRARY_DATA_RESULT);
    ENGINE_EVENT(BOOKS_LIBRARY_DATA_REQUEST);
    ENGINE_EVENT(GET_USER_DATA);
    ENGINE_EVENT(GET_ALLOWED_RESOURCES);
};

// Plain events that the engine, the viewer and the host share as well.
namespace notice {
inline const runtime::EventType ShowLoadingProgress = "SHOW_LOADING_PROGRESS";
inline const runtime::EventType HideLoadingProgress = "HIDE_LOADING_PROGRESS";
inline const runtime::EventType DisposeComplete = "DISPOSE_COMPLETE";
inline const runtime::EventType CloseReaderClick = "CLOSE_READER_CLICK";
inline const runtime::EventType ShowAlert = "SHOW_ALERT";
inline const runtime::EventType PageViewerReady = "PAGE_VIEWER_READY";
inline const runtime::EventType OnClickCloseButton = "ON_CLICK_CLOSE_BUTTON";
inline const runtime::EventType LearningTypeAssetsRequest = "LEARNING_TYPE_ASSETS_REQUEST";
inline const runtime::EventType OpenWebView = "OPEN_WEB_VIEW";
inline const runtime::EventType CloseWebView = "CLOSE_WEB_VIEW";
inline const runtime::EventType PrintRequest = "PRINT_REQUEST";
inline const runtime::EventType VirtualClassesRequest = "VIRTUAL_CLASSES_REQUEST";
inline const runtime::EventType DeleteBookPartRequest = "DELETE_BOOK_PART_REQUEST";
} // namespace notice

#undef ENGINE_EVENT

} // namespace engine
