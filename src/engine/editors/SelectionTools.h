#pragma once

#include "engine/editors/SheetElement.h"

namespace engine::editors {

// What stands over a paper for the selected element, and keeps its size however small the paper is shown: its
// buttons, and beside it a panel. Nothing of it leaves the window.
class SelectionTools : public runtime::Owner {
public:
    // The elements count their places in the units of `content`. Both layers lie in one view, with whatever
    // else the user works with.
    SelectionTools(std::shared_ptr<const runtime::View> content, std::shared_ptr<runtime::View> toolLayer,
        std::shared_ptr<runtime::View> panelLayer);

    void show(SheetElement* element); // its buttons, as they are now; none: nothing is selected
    void place(); // after it has moved, or one of its buttons has another size
    void showPanel(std::shared_ptr<runtime::View> panel); // none: it goes
    void placePanel();
    void setPanelVisible(bool isVisible) { _panelLayer->setVisible(isVisible); }

private:
    void keepPanelClear();
    double hiddenBy(const QRectF& panel) const;
    QRectF elementArea() const; // with its buttons
    QRectF fromContent(const QRectF& area) const;
    QPointF keptInside(QPointF corner, QSizeF size) const;

    std::shared_ptr<const runtime::View> _content;
    std::shared_ptr<runtime::View> _toolLayer, _panelLayer;
    SheetElement* _element = nullptr;
    std::vector<ElementTool> _tools;
    std::shared_ptr<runtime::View> _panel; // none: none is shown
};

} // namespace engine::editors
