/*
 * Animates popups and the shade beneath modal ones, on the frame clock. A popup that opens fades
 * in itself. One that closes leaves the stage at once, so a picture of it, the AfterImage, fades
 * in its place; it and the shade remove themselves at the end.
 */
#include "runtime/popups/Fade.h"

#include "runtime/events/FrameClock.h"
#include "runtime/looks/Theme.h"

#include <QPainter>

#include <algorithm>

namespace runtime {
namespace {

constexpr FrameClock::Milliseconds Time{ 120 };
constexpr double Surroundings = 32; // room for the shadow around a popup

// Calls `show` on every frame with the part of the way that lies behind, up to 1.
void overTime(const View& view, std::function<void(double)> show)
{
    FrameClock::instance().animate(view, [show = std::move(show)](FrameClock::Milliseconds since) {
        // After 60 ms this is 0.5, after 150 ms exactly 1. Callers rely on that exact 1 to remove
        // themselves.
        const auto part = std::min(1.0, double(since.count()) / double(Time.count()));
        show(part);
        return part < 1;
    });
}

// A colour alone: fading the whole window as a picture would cost more than all beneath it.
QColor dimming(double part)
{
    auto color = theme::Dimming;
    color.setAlphaF(float(color.alphaF() * part));
    return color;
}

} // namespace

void fadeIn(View& view)
{
    view.setAlpha(0);
    overTime(view, [&view](double part) { view.setAlpha(part); });
}

Shade::Shade(const Popup& popup)
    : Plate(theme::Dimming)
    , _popup(&popup)
{
    fillParent();
}

void Shade::fadeIn()
{
    setFill(dimming(0));
    overTime(*this, [this](double part) {
        // A popup closed within the fade leaves this animation running beside that of fadeAway();
        // it must not paint any more then.
        if (_popup)
            setFill(dimming(part));
    });
}

void Shade::fadeAway()
{
    // From here isOf() is false, so a popup that is opened and closed again finds only its new
    // shade.
    _popup = nullptr;
    setPressable(false);
    overTime(*this, [this](double part) {
        setFill(dimming(1 - part));
        if (part == 1)
            removeFromParent();
    });
}

AfterImage::AfterImage(View& view, double pixelRatio)
{
    wish({ .inLayout = false });
    resizeTo(view.size());
    moveTo(view.x(), view.y());

    // A view of 200 by 100 at a ratio of 2 takes (200 + 64) * 2 = 528 by 328 pixels.
    _picture = QImage((drawnArea().size() * pixelRatio).toSize(), QImage::Format_ARGB32_Premultiplied);
    _picture.setDevicePixelRatio(pixelRatio);
    _picture.fill(Qt::transparent);
    QPainter painter(&_picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // Moves the view in by the margin that drawnArea() adds; draw() starts at the same margin
    // outside the box, so both cancel out.
    painter.translate(Surroundings, Surroundings);
    view.paintTree(painter);
}

void AfterImage::fadeAway()
{
    overTime(*this, [this](double part) {
        setAlpha(1 - part);
        if (part == 1)
            removeFromParent();
    });
}

QRectF AfterImage::drawnArea() const
{
    return box().adjusted(-Surroundings, -Surroundings, Surroundings, Surroundings);
}

void AfterImage::draw(QPainter& painter)
{
    painter.drawImage(drawnArea().topLeft(), _picture);
}

} // namespace runtime
