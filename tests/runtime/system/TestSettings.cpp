/*
 * Checks how serverSetting() turns a setting into an address, and when it warns. A bare host gets
 * https, a closing slash is dropped, and plain http is kept, with a warning unless the host is
 * this device.
 */
#include "runtime/system/Settings.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// Global because Qt takes the message handler as a plain function pointer, which a lambda with
// captures cannot become.
int warnings = 0;

TEST(Settings, AServerIsAskedInPlainTextOnlyWhereTheSettingSaysSo)
{
    const auto before = qInstallMessageHandler([](auto, auto&, auto&) { ++warnings; });
    struct Case {
        const char* setting;
        const char* address;
        int warnings;
    };
    for (const auto& test : {
             Case{ "", "https://shipped.example", 0 },
             Case{ "covers.example", "https://covers.example", 0 },
             Case{ "https://covers.example/books/", "https://covers.example/books", 0 },
             Case{ "http://127.0.0.1:80", "http://127.0.0.1:80", 0 },
             Case{ "http://localhost:80", "http://localhost:80", 0 },
             Case{ "http://covers.example", "http://covers.example", 1 },
         }) {
        qputenv("TESSARO_TEST_URL", test.setting);
        warnings = 0;
        // Asked three times, an address in plain text may warn only once.
        for (int time = 0; time < 3; ++time)
            EXPECT_EQ(serverSetting("TESSARO_TEST_URL", "shipped.example"), test.address);
        EXPECT_EQ(warnings, test.warnings) << test.setting;
    }
    qInstallMessageHandler(before);
}

} // namespace
