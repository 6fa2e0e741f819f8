/*
 * Checks that encoding takes é as its single Latin-1 byte E9, which gives 6Q==, and not as the two
 * bytes of UTF-8, which would give w6k=.
 */
#include "library/Base64.h"

#include <gtest/gtest.h>

using namespace library;

TEST(Base64, TakesOneBytePerCharacter)
{
    const std::pair<QString, QString> cases[] = {
        { "", "" },
        { "a", "YQ==" },
        { "ab", "YWI=" },
        { "abc", "YWJj" },
        { "é", "6Q==" },
    };
    for (const auto& [text, encoded] : cases) {
        EXPECT_EQ(Base64::encode(text), encoded);
        EXPECT_EQ(Base64::decode(encoded), text);
    }
    EXPECT_NE(Base64::encode("Ω"), Base64::encode("Ж")); // beyond a byte, and still told apart
}
