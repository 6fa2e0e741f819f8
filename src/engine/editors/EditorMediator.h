#pragma once

#include "engine/editors/EditorController.h"
#include "engine/editors/EditorView.h"
#include "engine/requests/Autosave.h"

namespace engine::editors {

// The host of an editor: does what it asks, and keeps what the user makes in it, some seconds after the first
// change and whichever way the document is left. What can't be stored stays open, unless the book is left.
class EditorMediator : public PlayerMediator {
public:
    void open(const runtime::Value& play) override; // null: on its list
    void close() override;
    void refreshHint() override;

protected:
    // `work` is what the user makes, as it is named when it can't be stored.
    explicit EditorMediator(std::shared_ptr<EditorController> controller, QString work = "votre travail");

    virtual void run(const runtime::Value& command) = 0; // { cmd, … }, as the editor asks or tells it
    virtual bool storeDocument() = 0; // false: it couldn't be kept
    virtual runtime::Value documentId() const = 0; // of what is open; not stored yet: 0

    EditorController& host() const { return static_cast<EditorController&>(controller()); }
    EditorView& window() const { return static_cast<EditorView&>(*view()); }
    Editor& editor() const { return window().editor(); }

    void take(const runtime::Value& answer) override;
    void documentChanged(); // there is something to store
    bool store() { return _work.save(); } // what isn't stored yet; false: it couldn't be kept

private:
    void connectWindow();
    bool finish(); // before the document is left
    void leaveDocument();
    void closeDocument();
    void showDrawer(const runtime::Value& links);
    void play(const runtime::Value& resource);
    void openResourcesPanel();

    bool _isForOneDocument = false; // which was played: there is no list to go back to
    int _changes = 0; // by the user; stands for the document, which is read only when it has to be stored
    bool _hasFailed = false; // to store it
    Autosave _work;
};

} // namespace engine::editors
