/*
 * Settles how a dynamically typed value behaves: its conversions between number and text, what is
 * shared and what is copied, comparison, keys and calls. Copying a Value shares the list or object
 * inside, and only deepCopy() makes a new one. Accordingly == asks whether two values hold the
 * same object, while isDeepEqual() compares the contents.
 */
#include "runtime/values/Value.h"

#include <gtest/gtest.h>

#include <cmath>

using runtime::numberText;
using runtime::Value;

TEST(Value, NumbersBecomeTheShortestTextThatReadsBack)
{
    // Plain digits serve from 0.000001 up to below 1e21, and an exponent beyond that on either
    // side: 1e20 is written out while 1e21 is not. The sign of a negative zero is dropped.
    const std::pair<double, const char*> cases[] = { { 0.0, "0" }, { -0.0, "0" }, { 100000, "100000" },
        { 0.1, "0.1" }, { -2.5, "-2.5" }, { 1.0 / 3, "0.3333333333333333" },
        { 123456789012345680000.0, "123456789012345680000" }, { 1e20, "100000000000000000000" },
        { 1e21, "1e+21" }, { 1.5e300, "1.5e+300" }, { 0.000001, "0.000001" }, { 0.0000015, "0.0000015" },
        { 1e-7, "1e-7" }, { -1234.5678, "-1234.5678" }, { 5e-324, "5e-324" }, { NAN, "NaN" },
        { -INFINITY, "-Infinity" } };
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(numberText(number).toStdString(), text);
        // NaN equals nothing, not even itself, so it is let through. Every other text must give
        // back exactly the same double.
        EXPECT_TRUE(std::isnan(number) || Value(text).toNumber() == number) << text;
    }
}

TEST(Value, TextsAreReadAsWholeNumbersOrNotAtAll)
{
    const std::pair<const char*, double> numbers[] = { { " 12 ", 12 }, { "+3", 3 }, { "", 0 }, { ".5", .5 },
        { "5.", 5 }, { "0x1F", 31 }, { "1e400", INFINITY } };
    for (const auto& [text, number] : numbers)
        EXPECT_EQ(Value(text).toNumber(), number) << text;
    // The C library's strtod would accept "inf" and "nan", and would read "12px" as 12, so its
    // answer alone would not do.
    for (const auto* text : { "12px", "inf", "nan", "-", "1,5", "--1", "+-1", "0xZ", "e5" })
        EXPECT_TRUE(std::isnan(Value(text).toNumber())) << text;

    // The fraction is cut off, not rounded. 1e12 exceeds an int and "abc" is no number, so both
    // give the fallback that was passed.
    EXPECT_EQ(Value("3.9").toInt(), 3);
    EXPECT_EQ(Value(1e12).toInt(-1), -1);
    EXPECT_EQ(Value("abc").toInt(7), 7);
}

TEST(Value, ListsAndObjectsAreSharedUntilCopiedDeeply)
{
    auto row = Value::object({ { "id", 1 }, { "tags", Value::list({ "a" }) } });
    auto copy = row.deepCopy();
    auto alias = row;
    // alias and row hold one object, so both see the new id and the second tag. The copy was made
    // before and has a list of its own, which keeps one tag.
    alias.set("id", 2);
    alias["tags"].append("b");

    EXPECT_EQ(row["tags"].size(), 2);
    EXPECT_EQ(copy["tags"].size(), 1);
    EXPECT_TRUE(row == alias);
    EXPECT_FALSE(row == row.deepCopy());
    EXPECT_TRUE(row.isDeepEqual(row.deepCopy()));
    EXPECT_FALSE(row.isDeepEqual(copy));
}

TEST(Value, DeepCopyKeepsWhatIsSharedInside)
{
    auto node = Value::object({ { "name", "n" } });
    auto root = Value::list({ node, node });
    node.set("root", root); // a circle

    // The list holds the node twice and the node holds the list. The copy has to remember what it
    // has already copied, or it would never end and the two entries would become two nodes.
    const auto copy = root.deepCopy();
    EXPECT_TRUE(copy.at(0) == copy.at(1));
    EXPECT_TRUE(copy.at(0)["root"] == copy);
    EXPECT_FALSE(copy.at(0) == node);
    // What holds itself in a circle is never released, so both circles are opened at the end.
    node.remove("root");
    copy.at(0).remove("root");
}

TEST(Value, IdsAreTheSameAsNumberAndAsText)
{
    const auto longId = 9007199254740991;
    // This is 2^53 - 1, up to which a double holds each whole number exactly. Ids compare as text,
    // so 42 is not "042", and an empty text matches not even itself.
    EXPECT_TRUE(Value(longId).isSameId("9007199254740991"));
    EXPECT_TRUE(Value("p0002").isSameId("p0002"));
    EXPECT_FALSE(Value(42).isSameId("042"));
    EXPECT_FALSE(Value().isSameId(nullptr));
    EXPECT_FALSE(Value("").isSameId(""));
}

TEST(Value, WhatATemporaryOneHoldsMayBeWalked)
{
    const auto made = [] {
        return Value::object({ { "pages", Value::list({ 1, 2 }) } });
    };
    int sum = 0;
    // The object is a temporary. Before C++23 a range for keeps alive only what items() returns,
    // so that has to hold the list itself. The sum is 1 + 2 from the items and 2 from the size of
    // the list.
    for (const auto& page : made()["pages"].items())
        sum += page.toInt();
    for (const auto& [key, pages] : made().entries())
        sum += int(pages.size());
    EXPECT_EQ(sum, 5);
}

TEST(Value, AMissingKeyDiffersFromANullOne)
{
    const auto row = Value::object({ { "cover", nullptr } });
    EXPECT_TRUE(row.has("cover"));
    EXPECT_TRUE(row["cover"].isNull());
    EXPECT_FALSE(row.has("title"));
    EXPECT_TRUE(row["title"].isUndefined());
    EXPECT_TRUE(Value("text")["title"]["deeper"].isUndefined());
}

// Removals move entries while the index of their places stays: every key must still be found.
TEST(Value, LargeObjectsFindEveryKeyAfterManyRemovals)
{
    constexpr int count = 10000;
    auto object = Value::object();
    for (int i = 0; i < count; ++i)
        object.set(QString::number(i), i);
    for (int i = 0; i < count; i += 3)
        EXPECT_TRUE(object.remove(QString::number(i)));
    // Every third key is gone by now, and every sixth comes back at the end with its negative
    // number. So 4 still gives 4, 3 gives undefined and 6 gives -6.
    for (int i = 0; i < count; i += 6)
        object.set(QString::number(i), -i);

    for (int i = 0; i < count; ++i) {
        const auto found = object[QString::number(i)];
        if (i % 3)
            ASSERT_EQ(found, Value(i));
        else
            ASSERT_EQ(found, i % 6 ? Value() : Value(-i));
    }
    // Key 0 was removed and set again, so it now stands behind the keys that stayed. 9996 is the
    // largest multiple of six below 10000 and was set last.
    EXPECT_EQ(object.keys().first(), "1");
    EXPECT_EQ(object.keys().last(), "9996");
}

TEST(Value, AFunctionMayReplaceTheValueThatHoldsIt)
{
    Value holder;
    const auto captured = std::make_shared<int>(5);
    holder = Value(Value::Function([&holder, captured](const Value::Arguments& arguments) {
        // This lets go of the function while it is running. call() has to keep it alive until it
        // returns, or captured would be gone in the next line.
        holder = nullptr;
        return Value(*captured + arguments.at(0).toInt());
    }));
    EXPECT_EQ(holder.call({ 2 }), Value(7));
    EXPECT_TRUE(holder.call({ 2 }).isUndefined());
}
