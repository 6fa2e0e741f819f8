/*
 * Replaces the current PlatformInfo by made-up devices to check the scale factor and the tablet
 * flag.
 */
#include "runtime/system/PlatformInfo.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(PlatformInfo, OnlyDenseAndroidScreensGrowTheirControls)
{
    struct Case {
        System system;
        double density;
        double factor;
        bool isTablet;
    };
    // The cases sit on both sides of the steps: 199 gives 1, 200 to 280 give 1.5 and 281 gives 2.
    // Elsewhere even 320 leaves the factor at 1.
    for (const auto& [system, density, factor, isTablet] : {
             Case{ System::Android, 199, 1, true },
             Case{ System::Android, 200, 1.5, true },
             Case{ System::Android, 280, 1.5, true },
             Case{ System::Android, 281, 2, true },
             Case{ System::Ios, 320, 1, true },
             Case{ System::Linux, 320, 1, false },
         }) {
        PlatformInfo::replace(PlatformInfo{ .system = system, .density = density });
        EXPECT_EQ(PlatformInfo::current().scaleFactor(), factor) << density;
        EXPECT_EQ(PlatformInfo::current().isTablet(), isTablet);
    }
    // Ends the replacement, which would otherwise last into later tests.
    PlatformInfo::replace(std::nullopt);
    EXPECT_FALSE(PlatformInfo::current().screen.isEmpty());
    EXPECT_FALSE(PlatformInfo::current().systemName.isEmpty());
}
