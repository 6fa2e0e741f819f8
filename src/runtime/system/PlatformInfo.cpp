/*
 * Gathers what Qt tells of system, screen and input devices into one value, and derives from it
 * how much larger things are shown. Once replace() has set another device, current() returns that
 * one unchanged, until replace() gets an empty optional.
 */
#include "runtime/system/PlatformInfo.h"

#include <QGuiApplication>
#include <QInputDevice>
#include <QScreen>
#include <QSysInfo>

#include <algorithm>

namespace runtime {
namespace {

#if defined(Q_OS_ANDROID)
constexpr auto Here = System::Android;
#elif defined(Q_OS_IOS)
constexpr auto Here = System::Ios;
#elif defined(Q_OS_MACOS)
constexpr auto Here = System::Mac;
#elif defined(Q_OS_WIN)
constexpr auto Here = System::Windows;
#else
constexpr auto Here = System::Linux;
#endif

std::optional<PlatformInfo>& standIn()
{
    static std::optional<PlatformInfo> info;
    return info;
}

} // namespace

PlatformInfo PlatformInfo::current()
{
    if (standIn())
        return *standIn();

    static const auto name = QSysInfo::prettyProductName();
    PlatformInfo info{ .system = Here, .systemName = name };
    // Without a screen the size stays empty and the density at 96, which scales nothing.
    if (const auto* screen = QGuiApplication::primaryScreen()) {
        info.screen = screen->size();
        info.density = screen->physicalDotsPerInch();
    }
    const auto devices = QInputDevice::devices();
    info.hasTouchScreen = std::any_of(devices.begin(), devices.end(),
        [](const auto* device) { return device->type() == QInputDevice::DeviceType::TouchScreen; });
    return info;
}

void PlatformInfo::replace(std::optional<PlatformInfo> other)
{
    standIn() = std::move(other);
}

double PlatformInfo::scaleFactor() const
{
    // From 200 to 280 the factor is 1.5, above that 2: at 240, 40 pixels become 60.
    if (!isAndroid() || density < 200)
        return 1;
    return density <= 280 ? 1.5 : 2;
}

double PlatformInfo::screenScale() const
{
    constexpr int Dense = 2048; // the longer side of the tablets that don't say so themselves
    // Either side may match, so it makes no difference how the tablet is held.
    return isIos() && (screen.width() == Dense || screen.height() == Dense) ? 2 : 1;
}

} // namespace runtime
