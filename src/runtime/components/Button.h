#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/Label.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/looks/ButtonState.h"
#include "runtime/views/InputEvents.h"

#include <QColor>

namespace runtime {

// Sends pointer::Click when it was pressed and released. Its skin is a row of a table of button looks,
// drawn in one piece, or a class with the states "up", "over", "down" and "disabled".
class Button : public Component {
public:
    SkinPart<Label> labelDisplay{ *this, "labelDisplay" };

    explicit Button(const QString& label = {}, const QString& styleName = {});
    QStringList styleClasses() const override { return { "Button" }; }

    const QString& label() const { return _label; }
    void setLabel(const QString& label);
    QColor color() const { return _color; }
    void setColor(QColor color); // for looks that show the button's own colour

    ButtonState state() const;
    bool hits(QPointF point) const override;

protected:
    virtual bool isSelected() const { return false; }
    virtual void pressed() { }
    virtual void released() { } // over the button, just before the click

    QString skinState() const override { return nameOf(state()); }
    void partAdded(const PartSlot& part) override;
    void enabledChanged() override { letGo(); }
    void leftStage() override { letGo(); }

private:
    void onPress();
    void onRelease(PointerEvent& event);
    void setOver(bool isOver);
    void letGo();

    QString _label;
    QColor _color;
    bool _isOver = false;
    PointerDrag _press{ *this }; // while a finger holds the button
};

} // namespace runtime
