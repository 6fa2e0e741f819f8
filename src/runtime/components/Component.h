#pragma once

#include "runtime/components/SkinPart.h"
#include "runtime/views/View.h"

namespace runtime {

class Skin;

// A view that keeps its behaviour and leaves its look to a skin. The skin is found by name through the
// style sheet when the component joins the stage, and stays until another one is set.
//
//     class SearchBar : public Component {
//     public:
//         SkinPart<TextInput> input{ *this, "input", Need::Required };
//         SkinPart<Button> clearButton{ *this, "clearButton" };
//         QStringList styleClasses() const override { return { "SearchBar" }; }
//
//     protected:
//         void partAdded(const PartSlot& part) override
//         {
//             if (part == clearButton)
//                 clearButton->listen(pointer::Click, this, &SearchBar::clear);
//         }
//     };
class Component : public View {
public:
    Component();
    ~Component() override;

    // Under these names the style sheet looks for the skin, the nearest class first.
    virtual QStringList styleClasses() const { return {}; }
    const QString& styleName() const { return _styleName; }
    void setStyleName(const QString& name); // one of several looks of a class: "Button.save"

    Skin* skin() const { return _skin.get(); } // none before the component is on a stage or measured
    // A skin of its own, whatever the style sheet says; none takes it off until the next update. Throws
    // std::logic_error when a required part is missing.
    void setSkin(std::shared_ptr<Skin> skin);
    void setSkinName(const QString& name);

    // A word of help beside the mouse that rests here; empty: none.
    const QString& toolTip() const { return _toolTip; }
    void setToolTip(const QString& text);

    // The component whose skin declared a view; none for one that isn't part of a skin.
    static Component* declaring(const View& view);

protected:
    // The state that the skin should show now; after a change of what it depends on, call
    // invalidateSkinState().
    virtual QString skinState() const;
    void invalidateSkinState();

    // A part arrives when the skin makes it and goes with the skin. Listeners that this component has
    // added to the part are dropped by themselves.
    virtual void partAdded(const PartSlot& part) { }
    virtual void partRemoved(const PartSlot& part) { }

    // Classes that override these call them first.
    void commitProperties() override;
    void joinedStage() override;
    void enabledChanged() override { invalidateSkinState(); }

    QSizeF measure() override;
    void layOut(QSizeF size) override;

private:
    friend class PartSlot;
    friend class Skin;

    void findSkin();
    void wear(std::shared_ptr<Skin> skin);
    void dropSkin();
    void addPart(const QString& name, const std::shared_ptr<Owner>& part);
    void checkParts() const;
    void updateToolTip();
    [[noreturn]] void refuse(const PartSlot& slot, const char* fault) const;
    bool wearsOnlySkin() const;

    std::shared_ptr<Skin> _skin;
    PartSlot* _firstPart = nullptr;
    QString _styleName;
    QString _skinName; // its own, in place of the style sheet's
    bool _stateChanged = true;
    QString _toolTip;
};

// A component with children of its own, which the skin's part "contentGroup" receives. They stay the
// same when the skin changes, and belong to whoever added them, not to the skin.
class Container : public Component {
public:
    SkinPart<View> contentGroup{ *this, "contentGroup" };

    Container();
    ~Container() override;
    View& content() { return *_content; }
    QStringList styleClasses() const override { return { "Container" }; }

protected:
    void partAdded(const PartSlot& part) override;
    void partRemoved(const PartSlot& part) override;

private:
    std::shared_ptr<View> _content;
};

} // namespace runtime
