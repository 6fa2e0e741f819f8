/*
 * Builds the parts that the crop area works with and registers their looks. Pages and grips lie
 * inside the clipped box; handles and buttons lie in a rim that layOut() keeps congruent with the
 * box, so that they can stand out over its edges. The handles pass their presses to the host's
 * take(), as if the grip itself had been pressed, while the buttons are offered as parts and the
 * host listens to them. The names used for parts, skins and looks have to match those on the other
 * side, as they are joined by text alone.
 */
#include "engine/media/crop/ResizableDisplayAreaSkin.h"

#include "engine/media/crop/ResizableDisplayArea.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr double Grip = 24; // how far into the box an edge can be taken
// Size of the round handles and badges; half of it stands out of the box.
constexpr double Knob = 28;

class ResizableDisplayAreaSkin : public Skin {
    void build() override;
    void layOut(QSizeF size) override;

    void addBox();
    void addGuides();
    void addHandles();
    void addButtons();

    // The cast throws for a host of another class, so this skin serves no other component.
    ResizableDisplayArea& area() { return dynamic_cast<ResizableDisplayArea&>(host()); }

    const double _scaleFactor = PlatformInfo::current().scaleFactor();
    std::shared_ptr<View> _rim; // lies around the box, and holds what may stand out of it
    std::shared_ptr<View> _handles;
};

void ResizableDisplayAreaSkin::build()
{
    // The order of building matters: the handles and buttons are made in _rim, which has to exist
    // by then.
    addBox();
    _rim = make<View>();
    // Left out of the normal layout, as layOut() places it by the box.
    _rim->wish({ .inLayout = false });
    _rim->setScale(_scaleFactor);
    addHandles();
    addButtons();
    addGuides();
}

void ResizableDisplayAreaSkin::layOut(QSizeF size)
{
    Skin::layOut(size);
    const auto& box = *area().mainContainer;
    _rim->moveTo(box.x(), box.y());
    // The rim is scaled, so its size is divided by the same factor: for a box 400 wide at factor 2
    // it is 200 wide and covers 400. The knobs grow with the factor, yet the edges still meet.
    _rim->resizeTo(box.width() / _scaleFactor, box.height() / _scaleFactor);
    // The host asks for a new layout when editing is switched on or off, which brings this up to
    // date.
    _handles->setVisible(area().isInteractive());
}

void ResizableDisplayAreaSkin::addBox()
{
    auto box = part<View>("mainContainer");
    // Cuts off what the pages show beyond the region. Whatever is to stand out of the box can't be
    // its child.
    box->setClipped(true);
    box->make<Plate>(theme::Paper)->fillParent();
    for (const auto* page : { "swfLoader", "swfLoader2" })
        offer(page, box->make<PictureView>());

    const auto grip = [&](const char* name, const WishChange& place, const Fill& fill = Qt::transparent) {
        auto plate = box->make<Plate>(fill, theme::Corner);
        plate->wish(place);
        offer(name, plate);
        return plate;
    };
    // The box isn't scaled as the rim is, so the grips take the factor into their own measures.
    const auto deep = Grip * _scaleFactor;
    // The host reads this minimum when an edge is pulled: at factor 1 two grips and the middle
    // need 24 + 24 + 24 = 72.
    grip("dragArea", { .percentWidth = 100, .percentHeight = 100, .minWidth = deep, .minHeight = deep });
    grip("topSensibleArea", { .left = 0, .right = 0, .top = 0, .height = deep });
    grip("bottomSensibleArea", { .left = 0, .right = 0, .bottom = 0, .height = deep });
    grip("leftSensibleArea", { .left = 0, .top = 0, .bottom = 0, .width = deep });
    grip("rightSensibleArea", { .right = 0, .top = 0, .bottom = 0, .width = deep });
    // It shares its corner with the right and bottom grips, so it is made after them and larger,
    // 36 to their 24 at factor 1.
    grip("resizeArea", { .right = 0, .bottom = 0, .width = 1.5 * deep, .height = 1.5 * deep }, theme::Accent)
        ->make<Icon>("scale", deep, theme::OnGraphite)
        ->centerInParent();
}

// Across the middle of each edge.
void ResizableDisplayAreaSkin::addHandles()
{
    _handles = _rim->make<View>();
    _handles->fillParent();
    auto line = _handles->make<Plate>(Fill(), Corners(), Border{ theme::Accent, 2 });
    line->wish({ .left = -1, .right = -1, .top = -1, .bottom = -1 });
    // Presses on the frame line have to reach the grips under it.
    line->setPressable(false);

    const auto handle = [this](const char* name, const auto& grip, const WishChange& place) {
        auto knob = _handles->make<Button>();
        knob->setName(name);
        knob->setSkinName("CropGuideButtonSkin");
        knob->wish({ .width = Knob, .height = Knob });
        knob->wish(place);
        // The grip is captured as the host's part, not as the view in it, and is looked up at the
        // press.
        knob->listen(pointer::Press, this,
            [this, &grip](Event& press) { area().take(*grip, static_cast<const PointerEvent&>(press)); });
    };
    // Half a knob outwards, -14, puts its middle right on the edge.
    constexpr auto Out = -Knob / 2;
    handle("leftButton", area().leftSensibleArea, { .left = Out, .verticalCenter = 0 });
    handle("rightButton", area().rightSensibleArea, { .right = Out, .verticalCenter = 0 });
    handle("topButton", area().topSensibleArea, { .top = Out, .horizontalCenter = 0 });
    handle("bottomButton", area().bottomSensibleArea, { .bottom = Out, .horizontalCenter = 0 });
}

void ResizableDisplayAreaSkin::addButtons()
{
    const auto button = [this](const char* name, const char* look, const WishChange& place) {
        auto button = _rim->make<Button>();
        button->setSkinName(look);
        button->wish(place);
        offer(name, button);
    };
    constexpr double Out = -Knob / 2;
    // This and the delete button share the top left corner; the host shows this one just while
    // editing is off.
    button("activateButton", "CropActivateButton",
        { .left = 0, .top = 0, .width = theme::Touch, .height = theme::Touch });
    button("resetButton", "CropResetButtonSkin", { .right = Out, .top = Out });
    button("deleteButton", "CropDeleteButton", { .left = Out, .top = Out });
}

void ResizableDisplayAreaSkin::addGuides()
{
    const auto guide = [this](const char* name, const WishChange& place) {
        auto line = part<Plate>(name, theme::Pressed);
        line->wish(place);
        // Hidden until a pull begins. The place across the line is left open here, as the host's
        // showGuides() sets it with each move.
        line->setVisible(false);
    };
    guide("horizontalGuide", { .left = 0, .right = 0, .height = 2 });
    guide("verticalGuide", { .top = 0, .bottom = 0, .width = 2 });
}

// ---- The looks of its buttons

const Filter Glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0, 140), .blur = 4 };

// A round plate with a sign; another colour under the mouse, and one when it can't be used.
ButtonLook badge(const QString& name, const QString& pictogram, double disabledAlpha, QColor disabled)
{
    const auto ground = disc(theme::Graphite).edged({ theme::Paper, 2 }).with({ Glow });
    const auto icon = sign(pictogram, theme::OnGraphite, 14);
    // The states share one plate and one sign, and each layer names those it is drawn in. Over and
    // Down look the same.
    return { .name = name,
        .layers
        = { ground.in(Up), ground.filled(theme::Accent).in(Over | Down), ground.filled(disabled).in(Disabled),
            icon.in(Up | Over | Down), icon.faded(disabledAlpha).in(Disabled) },
        .minimum = { Knob, Knob },
        .touchMargin = 4 }; // the button beside it wants its own presses
}

ButtonLook guide()
{
    // The disc is smaller than the knob that carries it, 18 to 28.
    const auto white = disc(theme::Paper, 18).edged({ theme::Accent, 3 }).with({ Glow });
    const auto blue = white.filled(theme::Selection);
    return { .name = "CropGuideButtonSkin",
        .layers = { white.in(Up | Disabled), blue.in(Over),
            blue.with({ Glow, { .blur = 6, .distance = 2 } }).in(Down) },
        .touchMargin = theme::Step };
}

ButtonLook activate()
{
    const auto ground = plate(theme::rgb(0x333333, 150), { 0, 0, theme::Corner, 0 });
    // Beside the button on the corner.
    const auto icon
        = sign("crop", theme::OnGraphite).placed({ .size = { 24, 24 }, .margins = { 8, 8, 0, 0 } });
    // No minimum of its own: the rim gives it the size of a touch target.
    return { .name = "CropActivateButton",
        .layers = { ground.in(Up), ground.filled(theme::Accent).in(Over | Down),
            ground.filled(theme::Hairline).in(Disabled), icon.in(Up | Over | Down),
            icon.filled(theme::Graphite).faded(0.3).in(Disabled) },
        .minimum = { 0, 0 },
        .dimmed = {} };
}

} // namespace

void addCropSkins()
{
    // Each new area calls this, but the looks and skins are to be registered a single time.
    once([] {
        looks::add({ badge("CropResetButtonSkin", "undo", 0.3, theme::SecondaryText),
            badge("CropDeleteButton", "close", 0.5, theme::Graphite), guide(), activate() });
        skins::add<ResizableDisplayAreaSkin>("ResizableDisplayAreaSkin");
        // Ties the class that the component names in styleClasses() to the skin registered above,
        // so a new area gets it without any style of its own.
        StyleSheet::shared().addDefaults({ { "ResizableDisplayArea", "ResizableDisplayAreaSkin" } });
    });
}

} // namespace engine
