#pragma once

#include "runtime/components/List.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/views/DragDrop.h"

namespace engine {

// The drawer at the side of the screen, with the resources that the user has put aside. What is dropped on
// it is put aside, too; its rows can be dragged to the page. It asks for its rows whenever the user opens it.
//
//     drawer->listen(ResourcesSidePanel::NewResource, this, &MapDesk::findMore);
//     drawer->setOffersNew(true); // has a button for that
class ResourcesSidePanel : public runtime::Component {
public:
    static inline const runtime::EventType NewResource = "newResource"; // the user wants to find more

    runtime::SkinPart<runtime::List> list{ *this, "list" };
    runtime::SkinPart<runtime::ToggleButton> collapseButton{ *this, "collapseButton" }; // on while closed
    runtime::SkinPart<runtime::View> dropIndicator{ *this, "dropIndicator" }; // while a drop would be taken
    runtime::SkinPart<runtime::View> hint{ *this, "hint" }; // while there are no rows
    runtime::SkinPart<runtime::Button> newResourceBtn{ *this, "newResourceBtn" };

    explicit ResourcesSidePanel(double closedWidth = 0);
    QStringList styleClasses() const override { return { "ResourcesSidePanel" }; }

    void setResourceDrawerList(const runtime::Value& links); // null: none
    void setOffersNew(bool offersNew);
    bool isOpen() const { return _isOpen; }
    void setOpen(bool isOpen);
    void collapse() { setOpen(false); }
    void expand() { setOpen(true); }
    double closedWidth() const { return _closedWidth; } // of what stays in sight beside the button

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override { return _isOpen ? "normal" : "collapsed"; }

private:
    void showLinks();
    runtime::Value newItems(const runtime::DragData& data) const;
    void toggle();
    void enter(runtime::DragEvent& event);
    void drop(runtime::DragEvent& event);
    void showIndicator(bool isShown);

    const double _closedWidth;
    bool _isOpen = false;
    bool _offersNew = false;
    runtime::Value _links;
};

} // namespace engine
