#pragma once

#include "engine/board/AnnotationsBoard.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/viewer/page/PageContainer.h"
#include "engine/viewer/page/PageNotes.h"
#include "engine/viewer/page/PageZoom.h"

namespace engine {

class PageButton;

// The page, the spread or the half of one that is read, with the marks of its resources and the user's
// drawings. The page before stays in view until the next one is there, drawn.
class PageViewer : public PageZoom {
public:
    static inline const runtime::EventType AnnotationsChanged = "annotationsChanged"; // by the user; bubbles

    PageViewer();

    // Another record shows its page at zoom 1; PAGE_LOADED tells when it can be seen. The same one again does
    // nothing.
    const runtime::Value& pageData() const { return _pageData; }
    void setPageData(const runtime::Value& record);
    bool isReady() const override { return _pageReady; } // its page is in view
    // Reads and draws a page that is likely to be opened next, while nobody waits for another.
    void prepare(const runtime::Value& record);

    // The marks, as links joined with their resources; null: none.
    const runtime::Value& pageButtonData() const { return _pageButtonData; }
    void setPageButtonData(const runtime::Value& rows);
    const runtime::Value& configData() const { return _configData; }
    void setConfigData(const runtime::Value& config);

    // The user's drawings as an XML element; given as that, as text or as null. A text that can't be read
    // comes back as it is, unless the user has drawn something else.
    runtime::Value annotationsData() const;
    void setAnnotationsData(const runtime::Value& document);
    const std::shared_ptr<AnnotationsBoard>& annotationsBoard() const { return _annotationsBoard; }

    QRectF pageOnStage() const; // where there is something to measure on; empty: no page that can be read
    // A point of the stage in percent of the page; across a spread of two pages x runs to 200.
    QPointF convertStageCoordsToPercent(double x, double y) const;

    void dispose();

protected:
    bool isPage(const runtime::View& pressed) const override;
    bool isDrawnOn(const runtime::View& pinched) const override;
    void showMarks(bool areShown) override;
    void commitProperties() override;
    void layOut(QSizeF size) override;

private:
    void onRead(runtime::Event& event);
    void onDrawn(runtime::Event& event);
    void turn();
    void endHiddenNote();
    void layOutBoard();
    double targetPercentW() const;

    void makeButtons();
    void removeButtons();
    bool isMissing(const runtime::Value& row) const;
    void makeAuthorButtons(double iconScale);
    void addButton(const std::shared_ptr<PageButton>& button, const runtime::Value& row);
    void onMoved(runtime::Event& event);
    void onAuthored(runtime::Event& event);
    void loadAnnotations();
    runtime::XmlNode::Ptr annotationsForBoard() const;
    double boardPercentW() const;

    // On the sheet, from below.
    std::shared_ptr<PageContainer> _page = sheet().content().make<PageContainer>();
    std::shared_ptr<runtime::Plate> _notice; // in place of a page that can't be read
    std::shared_ptr<AnnotationsBoard> _annotationsBoard;
    std::shared_ptr<runtime::View> _buttons;
    PageNotes _notes{ *this };

    // Unseen, where the next page is drawn just as it will lie.
    std::shared_ptr<PageSheet> _nextSheet = make<PageSheet>();
    std::shared_ptr<PageContainer> _next = _nextSheet->content().make<PageContainer>();

    runtime::Value _pageData;
    runtime::Value _pageButtonData;
    runtime::Value _configData;
    runtime::XmlNode::Ptr _annotations; // wait for the board
    runtime::Value _unreadable; // a text that was given in their place
    bool _pageReady = false;
    bool _isNew = false; // nobody has been told yet
    bool _rowsChanged = false;
    bool _annotationsChanged = false;
    runtime::Timer _patience{ [this] { // the page before stays until then
        dispatchBubbling(notice::ShowLoadingProgress);
    } };
};

} // namespace engine
