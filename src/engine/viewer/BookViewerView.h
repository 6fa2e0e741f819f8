/*
 * Gathers the reader's skin parts in one component and gives the core one set of calls to reach
 * them. Several setters go straight on to a single part, such as the page viewer or the bottom
 * bar, and keep nothing here. What belongs to the screen itself, such as the link history and the
 * open comparator, sits in private members. Saving captures, files and links is left to a
 * UserResources member, which listens to this screen's parts and dispatches its requests through
 * the screen.
 */
#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "engine/players/sets/AnnotationsPanel.h"
#include "engine/viewer/UserResources.h"
#include "engine/viewer/additions/AddResourceToolsBar.h"
#include "engine/viewer/additions/LinkResourcePopup.h"
#include "engine/viewer/additions/SaveResourcePopup.h"
#include "engine/viewer/bars/BottomBarView.h"
#include "engine/viewer/bars/TopBarView.h"
#include "engine/viewer/bookmarks/BookmarksPanel.h"
#include "engine/viewer/collections/CollectionBar.h"
#include "engine/viewer/comparator/ComparatorPanel.h"
#include "engine/viewer/comparator/Comparatore.h"
#include "engine/viewer/drawer/ResourcesSidePanel.h"
#include "engine/viewer/index/BookIndex.h"
#include "engine/viewer/page/PageViewer.h"
#include "engine/viewer/tools/BookToolsBar.h"

namespace engine {

// The reader screen: the page with its bars, tools and panels. It wires them together, and says upward only
// what it can't do itself. "PAGE_VIEWER_READY" tells that it can take a page.
class BookViewerView : public runtime::Component {
public:
    template <class T>
    using Part = runtime::SkinPart<T>;
    static constexpr auto Required = runtime::Need::Required;

    // The string is the name under which the skin supplies the part, so it has to match the name
    // that the skin gives it.
    Part<runtime::View> pageContainer{ *this, "pageContainer", Required };
    Part<PageViewer> pageViewer{ *this, "pageViewer", Required };
    Part<runtime::Button> prevPage{ *this, "prevPage", Required };
    Part<runtime::Button> nextPage{ *this, "nextPage", Required };
    Part<TopBarView> topBar{ *this, "topBar", Required };
    Part<BottomBarView> bottomBar{ *this, "bottomBar", Required };
    Part<runtime::Button> printBtn{ *this, "printBtn" };

    // At most one of these bars is open.
    Part<ToolsBar> drawingToolsBar{ *this, "drawingToolsBar", Required };
    Part<BookToolsBar> bookToolsBar{ *this, "bookToolsBar", Required };
    Part<AddResourceToolsBar> addResourceToolsBar{ *this, "addResourceToolsBar", Required };

    Part<BookIndex> bookIndex{ *this, "bookIndex", Required };
    // The panels without Required may be absent from a skin, so test for one before using it.
    Part<BookmarksPanel> bookmarksPanel{ *this, "bookmarksPanel" };
    Part<CollectionBar> collectionBar{ *this, "collectionBar" };
    Part<AnnotationsPanel> annotationsPanel{ *this, "annotationsPanel" };
    Part<ResourcesSidePanel> resourceSidePanel{ *this, "resourceSidePanel" };
    Part<ComparatorPanel> comparatorPanel{ *this, "comparatorPanel" };
    Part<SaveResourcePopup> saveResourcePopup{ *this, "saveResourcePopup", Required };
    Part<LinkResourcePopup> linkResourcePopup{ *this, "linkResourcePopup", Required };

    BookViewerView();
    QStringList styleClasses() const override { return { "BookViewerView" }; }

    // What the core gives: see BookViewerMediator.
    void setConfigData(const runtime::Value& config);
    void setPageData(const runtime::Value& record);
    // This and the other inline setters dereference a required part at once, so the skin must have
    // supplied it before the core calls them.
    void preparePage(const runtime::Value& record) { pageViewer->prepare(record); }
    void setPageButtonData(const runtime::Value& rows) { pageViewer->setPageButtonData(rows); }
    void setIsFavorite(bool isFavorite) { bottomBar->setIsFavorite(isFavorite); }
    void setBookmarks(const runtime::Value& rows);
    void setAnnotationsList(const runtime::Value& sets);
    void setBookIndexData(const runtime::Value& index); // { book_structures, notYetDownloaded }
    void setResourceDrawerList(const runtime::Value& rows);
    void setCollections(const runtime::Value& items);
    void openSidePanel();
    void setResourcesOpened(bool isOpened);
    // Completes the capture that is being named: the record joins the rectangle already held
    // there, and its title becomes the proposed name.
    void setResourceRecord(const runtime::Value& record) { _userResources.setRecord(record); }
    runtime::Value drawingToolsData() const { return pageViewer->annotationsData(); }
    void setDrawingToolsData(const runtime::Value& document) { pageViewer->setAnnotationsData(document); }

    void toggleIndex(bool isShown);

    // The pages that links have led away from, the last one at the end.
    void saveHistory(const runtime::Value& entry); // { id, title, half }
    runtime::Value popHistory();
    // Returns a reference to the member, so a caller that wants to keep the history past the next
    // change needs a copy.
    const runtime::Value& getHistory() const { return _history; } // null before the first entry

    void dispose();

protected:
    // UserResources compares slots with this screen's parts but is no component itself, so the
    // same slots have to reach its own partAdded, or its listeners are never attached.
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;

private:
    void listenToPage();
    void listenToBottomBar();
    void send(runtime::EventType type, const runtime::Value& info = nullptr);
    void sendAgain(runtime::Event& event);

    void openBar(runtime::View* bar);
    void closeBar(runtime::View& bar);
    void toggleBar(runtime::View& bar, const runtime::Event& event);
    void toggleResources(runtime::Event& event);
    void toggleBookmarks();
    void closeBookmarks();
    void zoomBy(double step);
    void onZoomMode(runtime::Event& event);
    void showDragMode();
    void goBack();
    void openComparator();
    void closeComparator();
    void print();

    runtime::Value _pageData;
    runtime::Value _history = nullptr;
    std::shared_ptr<Comparatore> _comparator; // while it is open
    // Gets the screen while that is still being constructed, so its constructor only stores the
    // reference. As the last member it is destroyed first, while the parts it refers to still
    // exist.
    UserResources _userResources{ *this };
};

} // namespace engine
