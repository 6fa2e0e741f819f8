/*
 * Packs and unpacks byte arrays and expects the same bytes back, or none when the input is
 * damaged, cut off or larger than the caller allows.
 */
#include "runtime/values/Deflate.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// The seed is fixed and quint32 wraps around, so each call gives the same bytes. They are taken
// from the top eight bits, as the low bits of such a generator repeat soon.
QByteArray noise(qsizetype size)
{
    QByteArray bytes(size, Qt::Uninitialized);
    quint32 seed = 7;
    for (auto& byte : bytes)
        byte = static_cast<char>((seed = seed * 1664525 + 1013904223) >> 24);
    return bytes;
}

TEST(Deflate, UnpacksWhatItPacked)
{
    const QByteArray cases[] = { "", "a", QByteArray(1'000'000, 'x'), noise(100'000), noise(16 * 1024) };
    for (const auto& bytes : cases)
        EXPECT_EQ(deflate::unpack(deflate::pack(bytes)), bytes) << bytes.size();
}

TEST(Deflate, RefusesWhatIsDamagedCutOffOrTooLarge)
{
    const auto packed = deflate::pack(noise(5000));
    EXPECT_FALSE(deflate::unpack(packed.first(packed.size() / 2)));
    EXPECT_FALSE(deflate::unpack(""));
    EXPECT_FALSE(deflate::unpack("\xFF\xFF\xFF"));
    // The limit is the unpacked size and is inclusive: 5000 bytes pass at 5000 and fail at 4999.
    EXPECT_TRUE(deflate::unpack(packed, 5000));
    EXPECT_FALSE(deflate::unpack(packed, 4999));
}

TEST(Deflate, StopsAtTheEndOfThePackedBytes)
{
    EXPECT_EQ(deflate::unpack(deflate::pack("page") + "what follows"), "page");
}

} // namespace
