#pragma once

#include "runtime/system/PlatformInfo.h"

#include <algorithm>

namespace reader {

// How the host fits the screen of a tablet.
struct DeviceScreen {
    double groupScale = 1; // of all that the host shows
    double curScaleFactor = 1; // by how much controls grow
    double paddingTop = 0; // what the system's status bar covers

    static DeviceScreen of(const runtime::PlatformInfo& device)
    {
        const auto scale = device.screenScale();
        DeviceScreen screen{ .groupScale = scale, .curScaleFactor = scale * device.scaleFactor() };
        // Later systems leave the room for their status bar themselves.
        if (device.isIos() && device.systemName.contains("iphone os 7", Qt::CaseInsensitive))
            screen.paddingTop = std::max(device.screen.width(), device.screen.height()) > 2000 ? 40 : 20;
        return screen;
    }
};

} // namespace reader
