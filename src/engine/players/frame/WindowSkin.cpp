#include "engine/players/frame/WindowSkin.h"

#include "runtime/components/Button.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/text/RichLabel.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double BarHeight = 50; // the host's web pages begin below it
constexpr double BesideTools = 180; // for the title and the close button, also on small screens

void addBarLooks()
{
    once([] { looks::add({ looks::onBar("WindowCloseButton", "close") }); });
}

} // namespace

WindowSkin::WindowSkin(Fill ground)
    : _ground(std::move(ground))
    , _scaleFactor(PlatformInfo::current().scaleFactor())
{
    addBarLooks();
}

void WindowSkin::build()
{
    make<Plate>(_ground)->fillParent(); // also keeps presses from the page
    _content = make<View>();
    _content->wish({ .left = 0, .right = 0, .top = BarHeight * _scaleFactor, .bottom = 0 });

    _bar = make<Plate>(theme::Graphite);
    _bar->setScale(_scaleFactor);
    _bar->setLayout(row({ .padding = { theme::Margin, 0, 6, 0 }, .across = Align::Center }));
    auto title = _bar->make<RichLabel>(RichText(), theme::HeadingText, theme::OnGraphite);
    title->setMaxLines(1);
    title->wish({ .percentWidth = 100 });
    offer("titleLabel", title);
    _tools = _bar->make<View>();
    _tools->setLayout(row({ .gap = 0, .across = Align::Center }));
    auto close = _bar->make<Button>();
    close->setSkinName("WindowCloseButton");
    offer("closeButton", close);
}

void WindowSkin::layOut(QSizeF size)
{
    Skin::layOut(size);
    const auto width = size.width() / _scaleFactor;
    place(*_bar, { 0, 0, width, BarHeight });
    _tools->wish({ .maxWidth = std::max(0.0, width - BesideTools) });
}

ButtonLook cornerClose(const QString& name)
{
    using enum ButtonState;
    const auto disc = [](ButtonStates states, QColor color, Filters shadows = {}) {
        return Layer{ .states = states,
            .fill = color,
            .border = { theme::OnGraphite, 2 },
            .corners = Round,
            .place = { .size = { 32, 32 } },
            .filters = std::move(shadows) };
    };
    const auto cross = [](ButtonStates states, double alpha) {
        return Layer{ .states = states,
            .pictogram = "close",
            .fill = theme::OnGraphite,
            .place = { .size = { 16, 16 } },
            .alpha = alpha };
    };
    return { .name = name,
        .layers = { disc(Up | Disabled, theme::Graphite), disc(Over, theme::GraphiteHovered),
            disc(Down, theme::Pressed, { { .blur = 6, .distance = 2 } }), cross(Up | Over | Down, 1),
            cross(Disabled, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

void placeNearPointer(View& window)
{
    constexpr QSizeF Room{ 405, 150 };
    constexpr double BelowFinger = 30;
    const auto* container = window.parent();
    const auto pointer = window.stage()->pointerPoint();
    window.wish({ .left = std::min(pointer.x(), container->width() - Room.width()),
        .top = std::min(pointer.y() + BelowFinger, container->height() - Room.height()) });
}

} // namespace engine
