#pragma once

#include <QString>

namespace reader {

// Android's way to start another application. These answer whether there is one for it.
struct AppLauncher {
    static constexpr auto CALCULATOR = "calculator";
    static constexpr auto VOICE_RECORDER = "voice_recorder";
    static constexpr auto PDF_VIEWER = "pdf_viewer";
    static constexpr auto GENERIC = "generic"; // whichever opens that kind of file

    static bool launchApp(const QString& application, const QString& parameter = {});
};

// Opens a file on Android.
struct FileLauncher {
    static bool launchFile(const QString& path);
};

// Offers a file of the documents folder to the other applications of an iPad.
struct FileLauncherIOS {
    static bool launchFile(const QString& name);
};

} // namespace reader
