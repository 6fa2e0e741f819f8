/*
 * Gives popups their look: a sheet with a shadow and, above it, a padded place for the content.
 * The skins for popups and callouts are the same class with different padding. The skin state of
 * the popup decides whether any of it is seen.
 */
#include "runtime/popups/PopupSkins.h"

#include "runtime/components/StyleSheet.h"
#include "runtime/looks/ButtonPainter.h"

namespace runtime {
namespace {

// Painted once with its shadow: a live one would be blurred anew whenever something above it changes.
class Sheet : public View {
public:
    Sheet() { fillParent(); }
    // The shadow is drawn beyond the box but isn't hit.
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void draw(QPainter& painter) override
    {
        ButtonPainter::shared().draw(painter, look(), ButtonState::Up, size());
    }
    QRectF drawnArea() const override { return ButtonPainter::drawnArea(look(), size()); }

private:
    static const ButtonLook& look()
    {
        static const ButtonLook sheet{
            .name = "PopupSheet",
            .layers = { { .fill = theme::Paper,
                .corners = theme::Corner,
                .filters = { { .color = theme::rgb(0, 100), .blur = 20, .distance = 6 } } } },
        };
        return sheet;
    }
};

} // namespace

void PopupSkin::build()
{
    stateGroup("closedGroup", { "closed", "disabledAndClosed" });
    _chrome = make<View>();
    _chrome->fillParent();
    // Made before the content, so that it lies beneath.
    _chrome->make<Sheet>();
    auto content = _chrome->make<View>();
    content->wish({ .left = _padding, .right = _padding, .top = _padding, .bottom = _padding });
    offer("contentGroup", content);
}

void PopupSkin::stateApplied()
{
    // Hides sheet and content together in both closed states.
    _chrome->setVisible(!isIn("closedGroup"));
    setAlpha(isIn("disabled") ? 0.5 : 1);
}

void addPopupSkins()
{
    // The constructor of Popup comes here each time, but the skins need registering only once.
    once([] {
        skins::add("PopupSkin", [] { return std::make_shared<PopupSkin>(theme::Margin); });
        skins::add("CalloutSkin", [] { return std::make_shared<PopupSkin>(theme::Step); });
        // A Dialog has no entry here; it also names "Popup" among its style classes.
        StyleSheet::shared().addDefaults({ { "Popup", "PopupSkin" }, { "Callout", "CalloutSkin" } });
    });
}

} // namespace runtime
