#pragma once

#include "engine/editors/EditorController.h"
#include "engine/editors/EditorView.h"
#include "runtime/events/FrameClock.h"

namespace engine::editors {

// The host of an editor: does what it asks, and keeps what the user makes in it, some seconds after the first
// change and whichever way the document is left. What can't be stored stays open, unless the book is left.
class EditorMediator : public PlayerMediator {
public:
    void open(const runtime::Value& play) override; // null: on its list
    void close() override;
    void refreshHint() override { host().getReadyToUse(); }

protected:
    explicit EditorMediator(std::shared_ptr<EditorController> controller);

    virtual void run(const runtime::Value& command) = 0; // { cmd, … }, as the editor asks or tells it
    virtual bool storeDocument() = 0; // false: it couldn't be kept

    EditorController& host() const { return static_cast<EditorController&>(controller()); }
    EditorView& window() const { return static_cast<EditorView&>(*view()); }
    Editor& editor() const { return window().editor(); }

    void take(const runtime::Value& answer) override;
    void documentChanged(); // there is something to store
    bool store(); // what isn't stored yet; false: it couldn't be kept

private:
    void connectWindow();
    void leaveDocument();
    void showDrawer(const runtime::Value& links);
    void play(const runtime::Value& resource);
    void openResourcesPanel();

    bool _isForOneDocument = false; // which was played: there is no list to go back to
    bool _isChanged = false;
    runtime::Timer _saving{ [this] {
        store();
    } };
};

} // namespace engine::editors
