/*
 * Gives windows their common frame: a ground, the room for what they show, and a bar with heading,
 * tools and close button. The bar is laid out in its own units and scaled as a whole, so widths
 * are divided by the factor for it, while the room below starts at the multiplied height. Derived
 * skins call build() before they use content() or tools(), which it fills. Two helpers serve
 * windows that have no bar or open at the pointer.
 */
#include "engine/players/frame/WindowSkin.h"

#include "runtime/components/Button.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/text/RichLabel.h"
#include "runtime/views/Stage.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

constexpr double BarHeight = 50; // the host's web pages begin below it
constexpr double BesideTools = 180; // for the title and the close button, also on small screens

// The title, and after it whose work is shown: that is read also where the title has to be cut. Of a long
// name and a long title both begin.
class Heading : public View {
public:
    Heading()
    {
        title->setMaxLines(1);
        // Takes the width that is left in the bar, which pushes the tools and the close button to
        // its end.
        wish({ .percentWidth = 100 });
    }

    std::shared_ptr<RichLabel> title = make<RichLabel>(RichText(), theme::HeadingText, theme::OnGraphite);
    std::shared_ptr<Label> owner = make<Label>(QString(), theme::HeadingText, theme::OnGraphite);

protected:
    QSizeF measure() override
    {
        const auto first = title->preferredSize(), second = owner->preferredSize();
        return { first.width() + second.width(), std::max(first.height(), second.height()) };
    }
    void layOut(QSizeF size) override
    {
        const auto needed = title->preferredSize().width(), after = owner->preferredSize().width();
        // The owner is served first, but the title keeps a third of the width or all it needs, if
        // that is less. In 300, a title of 400 and an owner of 80 get 220 and 80; with an owner of
        // 250 they get 100 and 200. The lower bound never exceeds the upper one, as std::clamp
        // demands.
        const auto width = std::clamp(size.width() - after, std::min(needed, size.width() / 3), needed);
        place(*title, { 0, 0, width, size.height() });
        place(*owner, { width, 0, std::min(after, size.width() - width), size.height() });
    }
};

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
    // The content is not scaled itself, so the bar's height is: with a factor of 1.5 it begins at
    // 75.
    _content->wish({ .left = 0, .right = 0, .top = BarHeight * _scaleFactor, .bottom = 0 });

    _bar = make<Plate>(theme::Graphite);
    _bar->setScale(_scaleFactor);
    _bar->setLayout(row({ .padding = { theme::Margin, 0, 6, 0 }, .across = Align::Center }));
    auto heading = _bar->make<Heading>();
    offer("titleLabel", heading->title);
    offer("ownerLabel", heading->owner);
    _tools = _bar->make<View>();
    _tools->setLayout(row({ .gap = 0, .across = Align::Center }));
    auto close = _bar->make<Button>();
    close->setSkinName("WindowCloseButton");
    offer("closeButton", close);
}

void WindowSkin::layOut(QSizeF size)
{
    Skin::layOut(size);
    // In the bar's units: a window of 1500 with a factor of 1.5 gives 1000, of which the tools may
    // take 820. Below 180 they get nothing rather than a negative width.
    const auto width = size.width() / _scaleFactor;
    place(*_bar, { 0, 0, width, BarHeight });
    _tools->wish({ .maxWidth = std::max(0.0, width - BesideTools) });
}

ButtonLook cornerClose(const QString& name)
{
    using enum ButtonState;
    // Each disc is limited to its own states, so they replace one another; the sign lies over all
    // of them.
    const auto ground = disc(theme::Graphite, 32).edged({ theme::OnGraphite, 2 });
    return { .name = name,
        .layers = { ground.in(Up | Disabled), ground.filled(theme::GraphiteHovered).in(Over),
            ground.filled(theme::Pressed).with({ { .blur = 6, .distance = 2 } }).in(Down),
            sign("close", theme::OnGraphite, 16).faintIn(Disabled) },
        .minimum = theme::Finger };
}

// The window must already be in its container and on the stage. In a container of 1024 by 768, a
// press at 900, 700 puts it at 619, 618, so that the room kept for it ends at the edges.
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
