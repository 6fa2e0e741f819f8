#pragma once

#include "runtime/popups/Popup.h"

namespace runtime {

class KeyEvent;
class Stage;

// Holds the open popups of a stage, the topmost last, and tells them what happens outside them.
class PopupLayer : public View {
public:
    static inline const EventType CoverChange = "popupCoverChange"; // a modal popup came or went

    static PopupLayer& of(Stage& stage);

    void show(const std::shared_ptr<Popup>& popup);
    void drop(Popup& popup);
    bool covers(const View& view) const; // with a modal one

    EventDispatcher* eventParent(const Event& event) const override;

protected:
    void layOut(QSizeF size) override;
    void joinedStage() override;

private:
    bool isSeen() const; // without a window nobody sees a fade, and pictures show things as they are
    std::vector<std::shared_ptr<Popup>> popups() const; // the topmost first
    void onPress(PointerEvent& press);
    void onBack(KeyEvent& event);
};

} // namespace runtime
