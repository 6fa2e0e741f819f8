#pragma once

#include "engine/core/BookPages.h"
#include "engine/players/base/DrawingStore.h"

#include <cmath>

namespace engine {

// Which page of the book is open, and all that is read and stored for it. Only ReaderMediator hears it.
class ReaderController : public RequestController {
public:
    inline static const QString PAGE_DISPLAY_SINGLE = BookPages::Single;
    inline static const QString PAGE_DISPLAY_DOUBLE = BookPages::Double;
    // The page that is likely to be opened next: { data }, as PAGE_DATA_RESULT.
    inline static const runtime::EventType NEXT_PAGE_DATA_RESULT = "NEXT_PAGE_DATA_RESULT";

    void bookReaderReady(); // the viewer can take pages: reads the settings, then opens the first one
    const runtime::Value& bootstrapData() const { return _bootstrapData; }

    // Pages.
    const QString& userDisplay() const { return _pages.userDisplay(); }
    void setUserDisplay(const QString& display); // opens the page anew when it is another one
    void getNextPage() { openPage(_pages.next()); }
    void getPrevPage() { openPage(_pages.previous()); }
    void searchPage(const runtime::Value& info); // { page, id, half }: by its id, if it is given
    void openPageByID(const runtime::Value& id) { openPage(_pages.withResource(id)); }
    const QString& currentHalf() const { return _pages.shown().half; }
    runtime::Value getPageTitle(const runtime::Value& id) const { return _pages.titleOf(id); }
    void readAhead(); // while nobody waits for anything else

    // What is in view.
    void onPageLoaded(); // by now it is the page that was opened last
    const runtime::Value& currentPageId() const { return _currentPageId; } // the left one of a spread
    const runtime::Value& currentPageData() const { return _currentPageData; } // [{ id, right }]
    // The page that is asked for has the marks in view, as the other half of a printed spread.
    bool hasSameMarks(const runtime::Value& page) const
    {
        return _pages.bookDisplay() == BookPages::Single && page["resource_id"] == _currentPageId;
    }
    double currentChapterID() const { return _currentChapterID; } // not-a-number: in no chapter

    // The user's drawings over it.
    void setSelectedAnnotationId(const runtime::Value& id) { _drawings.select(id); }
    void loadDrawingToolsData() { _drawings.load(_drawingTarget); }
    const runtime::Value& drawingPlace() const { return _drawings.place(); } // as loaded last
    bool isDrawingInView() const { return _drawings.hasLoaded(_drawingTarget); } // that of the page is there
    void saveDrawingToolsData(
        const runtime::Value& place, const runtime::Value& document, Autosave::Answer answer = {})
    {
        _drawings.save(place, document, std::move(answer));
    }

    // The user's links from it.
    void addPageLink(runtime::Value link);
    void updatePageLink(runtime::Value link);
    void removePageLink(const runtime::Value& link);

    // What the user adds to the book.
    runtime::Value resourceInfoPrepareObjDb(runtime::Value rectangle) const; // a crop, ready to be stored
    void resourceInfoStoreDb(const runtime::Value& info); // { infoDB }

    // The lists around the page.
    void getReadyToUse();
    void addReadyToUse(runtime::Value info); // { items }
    void removeReadyToUse(runtime::Value info);
    void getCollections();
    void getComparatorItemRequest(const runtime::Value& item); // with its `callback`

    void setRequestResponce(ITabroRequest& request) override;

private:
    void openPage(const BookPages::Step& step);
    double chapterOf(const runtime::Value& page) const;
    void takeSettings(const runtime::Value& settings);
    void takeConfig(const runtime::Value& config);
    void takePages(const runtime::Value& rows);
    void answerComparator(const ITabroRequest& request, const runtime::Value& data);

    BookPages _pages;
    runtime::Value _bootstrapData;
    runtime::Value _currentPageId;
    runtime::Value _currentPageData;
    runtime::Value _drawingTarget; // the page in view that has the drawing
    double _currentChapterID = NAN;
    DrawingStore _drawings{ *this };
};

} // namespace engine
