/*
 * Lays the buttons of the selected element and a panel over the paper, all reckoned in the units
 * of the tool layer. show() takes the buttons from the element and place() sets them; then the
 * panel is checked, and moved only if it is in the way. The element is held by a bare pointer, so
 * show() must be called with another or none before it is destroyed.
 */
#include "engine/editors/SelectionTools.h"

#include <algorithm>

using namespace runtime;

namespace engine::editors {

SelectionTools::SelectionTools(
    std::shared_ptr<const View> content, std::shared_ptr<View> toolLayer, std::shared_ptr<View> panelLayer)
    : _content(std::move(content))
    , _toolLayer(std::move(toolLayer))
    , _panelLayer(std::move(panelLayer))
{
    for (const auto& layer : { _toolLayer, _panelLayer })
        layer->fillParent();
}

QRectF SelectionTools::fromContent(const QRectF& area) const
{
    // The stage is the common ground: out of the content's units into those of the stage, then
    // back into the layer's.
    return _toolLayer->stageTransform().inverted().mapRect(_content->stageTransform().mapRect(area));
}

QPointF SelectionTools::keptInside(QPointF corner, QSizeF size) const
{
    // Something larger than the room would give clamp() an upper bound below the lower one. A
    // panel of 300 in a room of 200 leaves -100, which becomes 0, so it starts at the edge.
    const auto room = _toolLayer->parent()->size() - size;
    return { std::clamp(corner.x(), 0.0, std::max(0.0, room.width())),
        std::clamp(corner.y(), 0.0, std::max(0.0, room.height())) };
}

// ---- The buttons

void SelectionTools::show(SheetElement* element)
{
    _element = element;
    _toolLayer->removeChildren();
    _tools = element ? element->tools() : std::vector<ElementTool>();
    for (const auto& tool : _tools)
        _toolLayer->add(tool.view);
    place();
}

// None leaves the window, or a node at its edge couldn't be deleted.
void SelectionTools::place()
{
    for (const auto& tool : _tools) {
        tool.view->validateNow();
        const auto size = tool.view->preferredSize();
        // The offset is added after the conversion, so it doesn't shrink with the paper. A button
        // of 40 by 40 whose middle belongs at 100, 50 gets its corner at 80, 30.
        const auto corner = fromContent({ tool.place(), QSizeF() }).topLeft() + tool.offset
            - QPointF(size.width(), size.height()) / 2;
        tool.view->moveTo(keptInside(corner, size));
    }
    keepPanelClear();
}

// ---- The panel

void SelectionTools::showPanel(std::shared_ptr<View> panel)
{
    _panelLayer->removeChildren();
    _panel = std::move(panel);
    if (!_panel)
        return;
    _panel->listen(view::Resize, this, &SelectionTools::keepPanelClear);
    _panelLayer->add(_panel);
    _panel->validateNow();
    placePanel();
}

QRectF SelectionTools::elementArea() const
{
    auto area = fromContent(_element->outline());
    // The buttons count where they stand now, so place() has to move them before it checks the
    // panel.
    for (const auto& tool : _tools)
        area |= tool.view->transform().mapRect(QRectF({}, tool.view->preferredSize()));
    return area;
}

// How much of what the user works on, and works with.
double SelectionTools::hiddenBy(const QRectF& panel) const
{
    const auto hidden = [&panel](const QRectF& area) {
        const auto both = panel & area;
        return both.width() * both.height();
    };
    auto all = hidden(elementArea());
    // Both layers fill the view and would count as hidden wherever the panel went, so they are
    // left out.
    for (const auto& control : _panelLayer->parent()->children()) {
        if (control != _toolLayer && control != _panelLayer)
            all += hidden(control->transform().mapRect(control->box()));
    }
    return all;
}

// Before the element and its buttons, or after, below or above them, wherever it hides the least.
void SelectionTools::placePanel()
{
    if (!_panel || !_element)
        return;
    const auto size = _panel->preferredSize();
    const auto element = elementArea();
    const auto around = element.adjusted(-theme::Step, -theme::Step, theme::Step, theme::Step);
    const auto top = fromContent(_element->outline()).top();
    const auto above = around.top() - size.height(), flush = element.right() - size.width();
    std::array corners{ QPointF(around.left() - size.width(), top), QPointF(around.right(), top),
        QPointF(element.left(), around.bottom()), QPointF(flush, around.bottom()),
        QPointF(element.left(), above), QPointF(flush, above) };
    // Corners are pushed into the window before they are compared, since that push may bring the
    // panel over the element.
    for (auto& corner : corners)
        corner = keptInside(corner, size);
    const auto hides = [&](QPointF corner) {
        return hiddenBy({ corner, size });
    };
    // Of equals the first wins, so the order of the corners is the order of preference: left,
    // right, below, above.
    _panel->moveTo(*std::ranges::min_element(corners, {}, hides));
}

// It stays where the user has moved it, until it grows, the element does, or the screen is turned.
void SelectionTools::keepPanelClear()
{
    if (!_panel || !_element)
        return;
    const QRectF panel({ _panel->x(), _panel->y() }, _panel->preferredSize());
    // It has to move if it covers the element or a button, or if keeping it inside would shift it.
    if (panel.intersects(elementArea()) || keptInside(panel.topLeft(), panel.size()) != panel.topLeft())
        placePanel();
}

} // namespace engine::editors
