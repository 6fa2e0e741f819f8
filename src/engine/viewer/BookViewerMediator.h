#pragma once

#include "engine/viewer/BookViewerView.h"

namespace books {
class DBManagerV2;
}

namespace engine {

// The viewer's only contact with the core. What the screen says is stopped here and said again from here,
// where the core listens; what the core gives goes to the screen. The screen sends "PAGE_VIEWER_READY" when
// it can take something.
class BookViewerMediator : public runtime::View {
public:
    const std::shared_ptr<BookViewerView>& bookViewer() const { return _bookViewer; }
    void setBookViewer(std::shared_ptr<BookViewerView> screen);
    void dispose(); // takes the screen along

    void setConfigData(const runtime::Value& config); // before the first page
    void setPageData(const runtime::Value& record); // a new record for every page
    void preparePage(const runtime::Value& record); // likely to be the next one
    void setPageButtonData(const runtime::Value& rows); // the marks on it; null: none
    void setIsFavorite(bool isFavorite); // the page in view
    void setBookmarks(const runtime::Value& rows);
    void setAnnotationsList(const runtime::Value& sets); // of { id, name, selected }
    void setResourceDrawerList(const runtime::Value& rows);
    void setCollections(const runtime::Value& items);
    void openSidePanel(); // the drawer
    void setResourcesOpened(bool isOpened); // the panel of resources, from elsewhere

    bool isPageReady() const; // else another one is on its way
    void finishWriting(); // before the drawings of a page are read for the last time
    runtime::Value drawingToolsData() const; // an XML element; null without a screen
    void setDrawingToolsData(const runtime::Value& document);

    // The pages that a link has led away from, the last one at the end.
    void addToHistory(const runtime::Value& entry); // { id, title, half }
    runtime::Value getHistory() const; // null before the first entry
    void popHistory();

private:
    void relay(runtime::Event& event);
    void onReady();
    void onPageButton(runtime::Event& event);
    void onCurrentPageRequest(runtime::Event& event);
    void onIndexRequest(runtime::Event& event);
    void loadIndex();
    runtime::Value addParts(books::DBManagerV2& data, const runtime::Value& sections);

    std::shared_ptr<BookViewerView> _bookViewer;
    runtime::Value _config;
};

} // namespace engine
