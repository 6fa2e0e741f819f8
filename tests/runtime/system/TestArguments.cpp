/*
 * Checks that Arguments wipes an address from the caller's memory but keeps its text.
 */
#include "runtime/system/Arguments.h"

#include <gtest/gtest.h>

TEST(Arguments, AreKeptOutOfTheProcessList)
{
    char program[] = "tessaro";
    char address[] = "tessaro://password=secret";
    char* given[] = { program, address, nullptr };

    runtime::Arguments arguments(2, given);
    // sizeof counts the closing null, so all 26 bytes must be zero.
    EXPECT_EQ(QByteArray(address, sizeof address), QByteArray(sizeof address, '\0'));
    EXPECT_STREQ(program, "tessaro");
    EXPECT_STREQ(arguments.texts()[0], "tessaro");
    EXPECT_EQ(arguments.texts()[2], nullptr);
    EXPECT_EQ(arguments.rest(), QStringList("tessaro://password=secret"));
}
