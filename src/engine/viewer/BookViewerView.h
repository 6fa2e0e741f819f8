#pragma once

#include "engine/viewer/page/PageViewer.h"

namespace engine {

// The reader screen: the page with its bars, tools and panels. It sends "PAGE_VIEWER_READY" when it can take a
// page; what it is given before waits for the parts that show it.
class BookViewerView : public runtime::Component {
public:
    runtime::SkinPart<PageViewer> pageViewer{ *this, "pageViewer", runtime::Need::Required };

    QStringList styleClasses() const override { return { "BookViewerView" }; }

    // What the core gives: see BookViewerMediator.
    void setConfigData(const runtime::Value& config);
    void setPageData(const runtime::Value& record);
    void setPageButtonData(const runtime::Value& rows);
    void setIsFavorite(bool isFavorite);
    void setBookmarks(const runtime::Value& rows);
    void setAnnotationsList(const runtime::Value& sets);
    void setBookIndexData(const runtime::Value& index); // { book_structures, notYetDownloaded }
    void setResourcesTypes(const runtime::Value& types);
    void setResourceDrawerList(const runtime::Value& rows);
    void setCollections(const runtime::Value& items);
    void setResourceRecord(const runtime::Value& record); // of the resource that is being saved
    void openSidePanel();
    void setResourcesOpened(bool isOpened);

    runtime::Value drawingToolsData() const;
    void setDrawingToolsData(const runtime::Value& document);

    void saveHistory(const runtime::Value& entry);
    const runtime::Value& getHistory() const { return _history; }
    void popHistory();

    void dispose();

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    runtime::Value _history = nullptr;
};

} // namespace engine
