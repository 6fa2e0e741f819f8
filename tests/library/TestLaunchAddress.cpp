/*
 * Reads the start parameters from an address, where an absent key gives nullopt and an empty value
 * gives an empty text.
 */
#include "library/LaunchAddress.h"

#include <gtest/gtest.h>

using namespace library;

namespace {

TEST(LaunchAddress, ReadsPercentEncodedPairs)
{
    struct Case {
        const char* address;
        const char* key;
        std::optional<QString> value;
    };
    // The last of two equal keys wins, keys are case-sensitive, a plus sign stays a plus, and a
    // second equals sign ends the value. Only the first double slash separates the front part. The
    // damaged percent sign in promo does not disturb login.
    const Case cases[] = {
        { "tessaro://login=anna&password=a%3Db%26c&profil=profilEleve", "password", "a=b&c" },
        { "tessaro://login=anna&password=x", "profil", std::nullopt },
        { "tessaro://login=a&login=b", "login", "b" },
        { "tessaro://login=Zo%C3%A9+1", "login", "Zoé+1" },
        { "tessaro://login=a=b", "login", "a" },
        { "tessaro://Login=a", "login", std::nullopt },
        { "tessaro://login=", "login", "" },
        { "tessaro://login&profil=p", "login", std::nullopt },
        { "tessaro://promo=50%&login=anna", "login", "anna" },
        { "?login=anna", "login", "anna" },
        { "a//login=1//2", "login", "1//2" },
        { "", "login", std::nullopt },
    };
    for (const auto& test : cases)
        EXPECT_EQ(LaunchAddress(test.address).value(test.key), test.value) << test.address;
}

TEST(LaunchAddress, StopsAtAValueThatCannotBeDecoded)
{
    // The last two are well-formed escapes, but their bytes are not valid UTF-8. Pairs before the
    // damage stay readable, those after it are lost.
    for (const char* damaged : { "%", "%4", "%zz", "%C3", "%FF" }) {
        const LaunchAddress address(QStringLiteral("t://login=a&password=%1&profil=p").arg(damaged));
        EXPECT_FALSE(address.isReadable()) << damaged;
        EXPECT_EQ(address.value("login"), "a");
        EXPECT_FALSE(address.value("password"));
        EXPECT_FALSE(address.value("profil"));
    }
}

} // namespace
