#include "engine/viewer/page/PageLooks.h"

#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

// Small and round on the corner of something; it answers also beside itself.
ButtonLook badge(const QString& name, const Filters& filters)
{
    const auto ground = disc(theme::Graphite).edged({ theme::Paper, 1.5 });
    return { .name = name,
        .layers = { ground.with(filters), ground.filled(theme::Pressed).in(DownStates),
            sign("close", theme::Paper, 12) },
        .minimum = { 20, 20 },
        .touchMargin = theme::Step };
}

// Lets the page shine through a little, so that one still sees where one writes.
class NoteSkin : public Skin {
    void build() override
    {
        _plate = make<Plate>(theme::rgb(0xFFFFFF, 230), 2);
        _plate->fillParent();
        part<View>("textDisplay")->wish({ .left = 4, .right = 4, .top = 2, .bottom = 2 });
    }
    void stateApplied() override
    {
        _plate->setBorder({ isIn("focused") ? theme::Accent : theme::Hairline, 1 });
    }

    std::shared_ptr<Plate> _plate;
};

} // namespace

void addPageLooks()
{
    once([] {
        const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0, 179), .strength = 2 };
        looks::add({ badge("DeleteBtnSkin", { glow }), badge("ZoomEditCloseButton", {}) });
        skins::add<NoteSkin>("NoteSkin");
        StyleSheet::shared().addDefaults({ { "TextArea.zoomEditTextArea", "NoteSkin" } });
    });
}

} // namespace engine
