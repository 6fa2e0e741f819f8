#pragma once

#include "runtime/components/Button.h"

namespace engine::editors {

class EditorSheet;

// A button or a handle of the selected element. It keeps its size however small the paper is shown.
struct ElementTool {
    std::shared_ptr<runtime::View> view;
    std::function<QPointF()> place; // of its middle, on the paper
    QPointF offset{}; // from there, in pixels
};

// What lies on a sheet: a node of a map, a tile of a slide, a link. Its sheet alone selects it.
class SheetElement : public runtime::View {
public:
    bool isSelected() const { return _isSelected; }
    // On the paper: all that has to lie on it.
    virtual QRectF outline() const = 0;
    virtual std::vector<ElementTool> tools() { return {}; } // while it is selected

protected:
    EditorSheet* sheet() const; // none: it doesn't lie on one
    bool isEditable() const;
    virtual void selectedChanged() { }
    void tellChanged(); // the user has changed it

    // One that does something when it is clicked leaves the second tap of a double one to the element.
    static std::shared_ptr<runtime::Button> toolButton(
        const QString& name, const QString& look, const QString& help, std::function<void()> clicked);

private:
    friend class EditorSheet;
    void setSelected(bool isSelected);

    bool _isSelected = false;
};

} // namespace engine::editors
