#pragma once

#include "engine/exercises/activity/ItemDisplay.h"
#include "runtime/components/TextBlock.h"

namespace engine {

// One option to tick, in one of several styles: a box or a disc with a sign, a line under or through the
// text, a colour behind it or a frame around it.
class QcmDisplay : public DisplayOf<QcmObject> {
public:
    explicit QcmDisplay(QcmObject option);
    QStringList styleClasses() const override { return { "QcmDisplay" }; }

    // What is shown; solutions are shown without touching what the user has chosen.
    bool isSelected() const { return _selected; }
    void setSelected(bool selected);
    void refresh() override { setSelected(item().selected); }

    void placeByStyle() override;
    void setWords(const QRectF& words) override { _words = words; }
    QRectF touchArea() const { return box(); }
    bool hits(QPointF point) const override;

protected:
    QSizeF measure() override;
    void draw(QPainter& painter) override;

private:
    void toggle();
    void fitLabel();
    bool hasSign() const;
    double beforeLabel() const; // where it begins
    QRectF signArea() const; // of the box or disc; empty: the style has none
    QRectF labelArea() const;
    void drawSign(QPainter& painter) const;
    void drawAround(QPainter& painter) const;

    bool _selected = false;
    runtime::TextBlock _label;
    double _labelWidth = 0;
    QRectF _words; // beside it in a text
};

} // namespace engine
