#pragma once

#include "runtime/system/PlatformInfo.h"

namespace reader {

// How the host fits the screen of a tablet.
struct DeviceScreen {
    double groupScale = 1; // of all that the host shows
    double curScaleFactor = 1; // by how much controls grow
    double paddingTop = 0; // what the system's status bar covers

    static DeviceScreen of(const runtime::PlatformInfo& device)
    {
        DeviceScreen screen{ .curScaleFactor = device.scaleFactor() };
        if (!device.isIos())
            return screen;
        const auto [width, height] = std::pair(device.screen.width(), device.screen.height());
        if (width == 2048 || height == 2048)
            screen.groupScale = screen.curScaleFactor = 2;
        // Later systems leave the room for their status bar themselves.
        if (device.systemName.contains("iphone os 7", Qt::CaseInsensitive))
            screen.paddingTop = width > 2000 || height > 2000 ? 40 : 20;
        return screen;
    }
};

} // namespace reader
