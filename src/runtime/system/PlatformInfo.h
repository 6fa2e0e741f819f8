#pragma once

#include <QSize>
#include <QString>

#include <optional>

namespace runtime {

enum class System { Android, Ios, Mac, Windows, Linux };

// What the device says of itself. Sizes count in the pixels of the stage.
struct PlatformInfo {
    System system = System::Linux;
    QString systemName; // with its version
    QSize screen;
    double density = 96; // pixels per inch
    bool hasTouchScreen = false;

    static PlatformInfo current();
    static void replace(
        std::optional<PlatformInfo> other); // another device for a test, or the real one again

    bool isAndroid() const { return system == System::Android; }
    bool isIos() const { return system == System::Ios; }
    bool isTablet() const { return isAndroid() || isIos(); }
    bool takesFingers() const { return isTablet() || hasTouchScreen; }

    // By how much controls grow on a dense screen. Only Android leaves that to the application.
    double scaleFactor() const;
    // Other dense tablets show a whole screen larger. What lies above all screens grows by both.
    double screenScale() const;
};

} // namespace runtime
