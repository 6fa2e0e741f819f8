/*
 * Checks the JSON reader and writer with texts that must survive both unchanged, texts that must
 * be refused, and values for which JSON has no form.
 */
#include "runtime/values/Json.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Json, writesBackWhatItRead)
{
    // These texts already have the writer's own form, without blanks and with keys in the given
    // order, so they can be compared letter by letter.
    for (const char* text : {
             R"({"z":1,"a":{"b":[true,false,null]},"m":"é \"x\" \\ \n"})",
             R"([0.1,-2,100000,1e+21,[],{}])",
             R"("alone")",
             "12",
             "null",
         })
        EXPECT_EQ(json::write(json::parse(text).value()).toStdString(), text);
    EXPECT_EQ(json::parse(R"("\u00e9\ud83d\ude00\/")")->toText(), QString::fromUtf8("é😀/"));
}

TEST(Json, whatDoesNotParseIsANormalOutcome)
{
    for (const char* text : { "", "{", "{\"a\":}", "[1,]", "[1 2]", "01", "1.", "-", "nul", "\"open",
             "\"\\x\"", "{a:1}", "1 2", "\"tab\there\"", "<html></html>" })
        EXPECT_FALSE(json::parse(text)) << text;
    // A reader that went one call deeper for each bracket without a limit would run out of stack
    // here.
    EXPECT_FALSE(json::parse(QByteArray(100000, '[')));
}

TEST(Json, leavesOutWhatItCannotSay)
{
    const auto nothing = Value::Function([](const Value::Arguments&) { return Value(); });
    // 0.0 / 0.0 is NaN and becomes null. Undefined and functions vanish from an object, but turn
    // into null in a list, where leaving them out would shift the items behind them.
    const auto object
        = Value::object({ { "a", Value() }, { "b", nothing }, { "c", nullptr }, { "d", 0.0 / 0.0 } });
    EXPECT_EQ(json::write(object), R"({"c":null,"d":null})");
    EXPECT_EQ(json::write(Value::list({ Value(), nothing })), "[null,null]");
}
