#pragma once

#include "engine/exercises/activity/ItemDisplay.h"
#include "runtime/components/List.h"
#include "runtime/components/TextBlock.h"
#include "runtime/popups/Callout.h"

namespace engine {

// A gap that shows the chosen option, and opens the list of all when it is tapped.
class DropdownDisplay : public DisplayOf<GenericObject> {
public:
    explicit DropdownDisplay(GenericObject gap);
    QStringList styleClasses() const override { return { "DropdownDisplay" }; }

    void refresh() override;
    QSizeF room() const override { return _room; }
    void placeInText(const QRectF& place) override;
    bool hits(QPointF point) const override;

protected:
    QSizeF measure() override { return _room; }
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    void enabledChanged() override;

private:
    QRectF textArea() const;
    void openList();
    void choose();

    runtime::TextBlock _chosen;
    QSizeF _room; // for the longest option
    std::shared_ptr<runtime::Callout> _popup; // made when it is opened first
    std::shared_ptr<runtime::List> _list;
};

} // namespace engine
