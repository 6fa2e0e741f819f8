#pragma once

#include "engine/core/ReaderController.h"
#include "engine/core/ReaderView.h"

namespace engine {

// Stands between the book reader's controller, the book viewer and the rest of the engine.
class ReaderMediator : public runtime::View {
public:
    explicit ReaderMediator(std::shared_ptr<ReaderController> controller);

    const std::shared_ptr<ReaderController>& controller() const { return _controller; }
    const std::shared_ptr<ReaderView>& bookReaderView() const { return _view; }
    void setBookReaderView(std::shared_ptr<ReaderView> view);

    void setBookmarks(const runtime::Value& favorites); // rows; the pages among them count
    void setAnnotationsList(const runtime::Value& sets); // { data, selectedId, preventSaving }
    void refreshHint(); // the user's resources have changed
    void setResourcesOpened(bool areOpened);

    // Saves the drawing in view and finishes what is still being stored, then sends "DISPOSE_COMPLETE" and
    // leaves.
    void dispose();

protected:
    void joinedStage() override;

private:
    using Event = runtime::Event;

    void onViewerReady();
    void onStageResized();
    void listenToViewer();
    void listenToController();

    void onPageData(Event& event);
    void onPageButtons(Event& event);
    void onDrawing(Event& event);
    void onResourceAdded(Event& event);

    void onPageLoaded();
    void onPageButtonClicked(Event& event);
    void onFavorite(Event& event);
    void onToggleResourcesPanel(Event& event);
    void passOn(Event& event);

    runtime::Value drawing() const;
    void tearDownOnceStored();
    void tearDown();

    std::shared_ptr<ReaderController> _controller; // none once it is torn down
    std::shared_ptr<ReaderView> _view;
    std::shared_ptr<BookViewerMediator> _viewer; // none before it is ready

    runtime::Value _bookmarks;
    runtime::Value _annotationSets;
    Autosave _drawing{ *this, "ce que vous avez dessiné ou écrit sur une page", [this] { return drawing(); },
        [this](const runtime::Value& page, const runtime::Value& drawing, const Autosave::Answer& answer) {
            if (_controller)
                _controller->saveDrawingToolsData(page, drawing, answer);
        } };
    bool _isTearingDown = false;
};

} // namespace engine
