#pragma once

#include "runtime/components/Component.h"
#include "runtime/views/InputEvents.h"

namespace runtime {

namespace popup {
inline const EventType Open = "open"; // laid out, in its place and seen
inline const EventType Close = "close"; // once for each opening; info is { commit, data }
// A press outside, as a PointerEvent. Preventing its default keeps a popup open that would close.
inline const EventType PressOutside = "pressOutside";
} // namespace popup

// Stands above the screen until it is closed, in the middle of the window unless its wishes say otherwise.
// It may be opened again.
//
//     auto question = std::make_shared<DeleteQuestion>();
//     question->listen(popup::Close, this, &Editor::onAnswer);
//     question->open(*this, true);
//
// Its events climb to its owner as if it lay there. What the pointer does in it stays in it: only
// listeners on the whole stage still hear moves and releases.
class Popup : public Container {
public:
    Popup();
    ~Popup() override;
    QStringList styleClasses() const override { return { "Popup" }; }

    // A modal one dims all beneath it and catches its presses. The popup closes when its owner leaves.
    virtual void open(View& owner, bool modal = false);
    void growLike(const View& owner); // whose bar may be larger on a dense screen; before it opens
    void close(bool commit = false, Value data = {}); // nothing happens when it isn't open
    bool isOpen() const { return _isOpen; }
    bool isModal() const { return _isModal; }
    View* owner() const;

    void setClosesOutside(bool closes) { _closesOutside = closes; } // on a press outside
    bool closesOutside() const { return _closesOutside; }

    // Whether a view lies in this popup or in one that was opened from it.
    bool holds(const View* view) const;

    EventDispatcher* eventParent(const Event& event) const override;

protected:
    // Runs in each layout of the window, once the wishes of the popup have been followed.
    virtual void settle(QSizeF window) { }
    virtual void pressedOutside(PointerEvent& press);
    virtual void back() { close(); } // the back key, of a modal one or one that closes outside
    QString skinState() const override; // "normal", "closed", "disabled" or "disabledAndClosed"
    void leftStage() override;

private:
    friend class PopupLayer;

    std::weak_ptr<Owner> _owner;
    bool _isOpen = false;
    bool _isModal = false;
    bool _closesOutside = false;
};

} // namespace runtime
