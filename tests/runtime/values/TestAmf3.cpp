/*
 * Checks the AMF3 writer and reader by a round trip through both, by samples in hex that only the
 * reader sees, and by damaged input, which must come back as none. Nested results are compared as
 * JSON text, while class name, bytes and sharing are looked at directly on the value that was
 * read.
 */
#include "runtime/values/Amf3.h"

#include "runtime/values/Json.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Amf3, readsBackWhatItWrote)
{
    auto shared = Value::object({ { "n", "é" } });
    // AMF3 integers have 29 bits with the sign, so 268435455 and -268435456 are the ends of their
    // range, and 268435456 has to travel as a double. A text of 300 letters needs a length of more
    // than one byte.
    auto object = Value::object(
        { { "whole", 268435455 }, { "least", -268435456 }, { "large", 268435456 }, { "part", 0.5 },
            { "text", QString(300, 'x') }, { "flags", Value::list({ true, false, nullptr, Value() }) },
            { "bytes", QByteArray("\0\1", 2) }, { "one", shared }, { "two", shared } });
    object.setClassName("app.Thing");
    object.set("self", object);

    qsizetype used = 0;
    const auto bytes = amf3::write(object);
    // The bytes added behind must not disturb the reader, which stops after one value and reports
    // through used how far it got.
    const auto read = amf3::read(bytes + "rest", &used).value();
    EXPECT_EQ(used, bytes.size());
    EXPECT_EQ(read.className(), "app.Thing");
    EXPECT_TRUE(read["self"].isUndefined()); // nobody could ever let go of it
    EXPECT_EQ(read["one"], read["two"]);
    EXPECT_EQ(read["bytes"].toBytes(), QByteArray("\0\1", 2));
    Value plain = read;
    plain.remove("self");
    // This object still holds itself; the circle has to be opened before the JSON writer walks
    // through it.
    object.remove("self");
    EXPECT_EQ(json::write(plain), json::write(object));
}

TEST(Amf3, readsWhatOthersWrite)
{
    const std::pair<const char*, const char*> cases[] = {
        { "0a2301"
          "0361"
          "0362"
          "0401"
          "0402",
            R"({"a":1,"b":2})" }, // named by traits alone
        { "0907010401040204"
          "03",
            "[1,2,3]" },
        { "0905"
          "0361"
          "0401"
          "01"
          "0402"
          "0403",
            R"({"a":1,"0":2,"1":3})" }, // an array with names
        { "0d050000000001ffffffff", "[1,-1]" },
        { "1103000603610401", R"({"a":1})" },
        { "080142720000000000"
          "00",
            "1236950581248" },
    };
    for (const auto& [hex, text] : cases) {
        const auto value = amf3::read(QByteArray::fromHex(hex));
        // Stops here when a sample is not read, because the next line takes the value out.
        ASSERT_TRUE(value) << hex;
        EXPECT_EQ(json::write(*value).toStdString(), text);
    }
}

TEST(Amf3, damagedBytesAreNone)
{
    const auto whole = amf3::write(Value::object({ { "list", Value::list({ 1, "two", 0.5 }) } }));
    // Tries each shorter beginning, from no bytes up to all but the last one.
    for (qsizetype size = 0; size < whole.size(); ++size)
        EXPECT_FALSE(amf3::read(whole.first(size))) << size;
    EXPECT_FALSE(amf3::read(QByteArray::fromHex("09ffffffff01"))); // more items than bytes
    EXPECT_FALSE(amf3::read(QByteArray::fromHex("0606"))); // a text that never came
    EXPECT_FALSE(amf3::read(QByteArray("\x09\x03\x01", 3).repeated(100000)));

    const auto most = 5; // the object, its list and what that holds
    // The limit counts values, 1 + 1 + 3 = 5, and may be reached but not passed.
    EXPECT_TRUE(amf3::read(whole, nullptr, most));
    EXPECT_FALSE(amf3::read(whole, nullptr, most - 1));
}

TEST(Amf3, tellsPointsInTimeFromNumbers)
{
    // These are the bytes of the last sample above, which JSON shows as a plain number.
    EXPECT_EQ(amf3::write(amf3::date(1236950581248)).toHex(), "08014272000000000000");
}
