/*
 * Checks the scrambling routines in two ways: against fixed values, and by undoing them to get the
 * plain bytes back. A round trip works when both directions get the same seeds, tables and
 * offsets. The remaining tests cover range checks, the checksum, byte comparison and the writers
 * that put the lowest byte first.
 */
#include "framework/bytes/Crypt.h"

#include <gtest/gtest.h>
#include <climits>

#include "framework/bytes/ByteUtility.h"
#include "framework/bytes/PackUtility.h"
#include "platform/file/Stream.h"

namespace game {
namespace {

Bytes CountingBytes(size_t size) {
    Bytes bytes(size);
    for (size_t i = 0; i < size; ++i) bytes[i] = static_cast<uint8_t>(i * 7 + 1);
    return bytes;
}

TEST(Crypt, TheStreamsAreFixedAndTheirOwnInverse) {
    const Bytes plain = CountingBytes(100);
    // The input is all zeros, so the XOR leaves the stream itself: the low 8 bits of one generator
    // output per byte.
    Bytes data(4);
    Crypt::CryptXOR(data, 123456789);  // the generator's published first outputs: 3701687786, 458299110, ...
    EXPECT_EQ(data, (Bytes{3701687786u & 0xFF, 458299110u & 0xFF, 2500872618u & 0xFF, 3633119408u & 0xFF}));

    Bytes first = plain, second = plain;
    Crypt::CryptXOR(std::span(first).subspan(10, 50), 77);
    Crypt::CryptXOR_Signed(std::span(second).subspan(10, 50), 77);
    EXPECT_NE(first, second);
    EXPECT_TRUE(std::equal(first.begin(), first.begin() + 10, plain.begin()));
    EXPECT_TRUE(std::equal(first.begin() + 60, first.end(), plain.begin() + 60));

    MemoryStream stream(plain);
    Crypt::CryptXOR(stream, 10, 50, 77);
    EXPECT_EQ(stream.Content(), first);
    EXPECT_EQ(stream.Position(), 100);

    Crypt::CryptXOR(std::span(first).subspan(10, 50), 77);
    Crypt::CryptXOR_Signed(std::span(second).subspan(10, 50), 77);
    EXPECT_EQ(first, plain);
    EXPECT_EQ(second, plain);
}

TEST(Crypt, CodeTablesRepeatFromTheirOwnStart) {
    const Bytes code = {10, 20, 40};
    const int number = 5;
    Bytes data(7);
    Crypt::CryptCodeBytes(data, code, number, 2);
    for (size_t i = 0; i < data.size(); ++i) {
        EXPECT_EQ(data[i], Crypt::GetCryptCodeByte(static_cast<int64_t>(i) + 2, code, number));
    }
    // The number gives 5 * 5 + 0x5D = 118. Mixed into each of three bytes it cancels down to one,
    // and three places in a row cover the table once, so the XOR is 10 ^ 20 ^ 40 ^ 118 = 64.
    EXPECT_EQ(data[0] ^ data[1] ^ data[2], 10 ^ 20 ^ 40 ^ static_cast<uint8_t>(number * 5 + 0x5D));

    const Bytes other = {1, 2, 3, 4, 5};
    Bytes both(7);
    Crypt::CryptCodeBytes2(both, code, number, other, 9, 2);
    Crypt::CryptCodeBytes(both, other, 9, 2);
    EXPECT_EQ(both, data);
}

TEST(Crypt, TapScramblingCanBeUndone) {
    const std::vector<int> taps = {3, 0, 17, 1000}, keys = {0x1234, -7, 0x7FFF1234};
    for (const size_t size : {1, 2, 5, 64, 257}) {
        for (const bool isExtended : {false, true}) {
            for (const bool bit32 : {false, true}) {
                const Bytes plain = CountingBytes(size);
                Bytes data = plain;
                Crypt::CryptTapBytes(true, data, taps, 3, 0x1A5, isExtended, keys, bit32);
                EXPECT_NE(data, plain);
                Crypt::CryptTapBytes(false, data, taps, 3, 0x1A5, isExtended, keys, bit32);
                EXPECT_EQ(data, plain) << size << isExtended << bit32;
            }
        }
    }
    // Worked out by hand: three bytes, one tap, one round.
    Bytes data = {1, 2, 4};
    const int tap[] = {1};
    // These values come out when, from the last byte down, each is XORed with its predecessor and
    // the first with the already changed last: 4 ^ 2 = 6, 2 ^ 1 = 3, 1 ^ 6 = 7.
    Crypt::CryptTapBytes(true, data, tap, 1, 0);
    EXPECT_EQ(data, (Bytes{7, 3, 6}));
}

TEST(Crypt, RefusesWhatLiesOutsideTheData) {
    Bytes data(8);
    // Four bytes from place 5 would end at 9, past the 8 there are. For the two largest, place + 4
    // wraps to 3 and 1, so a check by plain addition would let them pass.
    for (const size_t place : {size_t(5), size_t(9), SIZE_MAX, SIZE_MAX - 2}) {
        EXPECT_THROW(PackUtility::GetIntFromBytes_LE(data, place), ArgumentOutOfRangeException) << place;
        EXPECT_THROW(PackUtility::SetBytesFromInt_LE(data, place, 1), ArgumentOutOfRangeException) << place;
    }
    MemoryStream stream(data);
    for (const auto& [start, size] : {std::pair(4, 5), {9, 1}, {-1, 4}, {1, INT_MAX}})
        EXPECT_THROW(Crypt::CryptXOR(stream, start, size, 1), ArgumentOutOfRangeException) << start;
    EXPECT_THROW(Crypt::CryptCodeBytes(data, {}, 1), ArgumentException);
}

TEST(ByteUtility, ChecksComparesAndWrites) {
    EXPECT_EQ(CRC32::Calc(BytesOf("123456789")), 0xCBF43926u);
    EXPECT_EQ(CRC32::Calc({}), 0u);

    const Bytes a = {1, 2}, b = {1, 2, 0}, zero = {0}, most = {255}, empty;
    EXPECT_EQ(Misc::BytesCompare(&a, &b), -1);
    // The result here is the difference of the first unequal bytes, 0 - 255, so callers should
    // look at the sign and not expect just -1 or 1.
    EXPECT_EQ(Misc::BytesCompare(&zero, &most), -255);
    EXPECT_EQ(Misc::BytesCompare(&a, &a), 0);
    EXPECT_EQ(Misc::BytesCompare(nullptr, &empty), -1);
    EXPECT_EQ(Misc::BytesCompare(&empty, nullptr), 1);
    EXPECT_EQ(Misc::BytesCompare(nullptr, nullptr), 0);

    Bytes bytes(8);
    EXPECT_EQ(WriteByte::WriteUInt(bytes, 0x04030201), 4);
    EXPECT_EQ(WriteByte::Write4(bytes, 4, 5, 6, 7, 8), 4);
    EXPECT_EQ(bytes, (Bytes{1, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(WriteByte::WriteShort(bytes, -2), 2);
    EXPECT_EQ(bytes[0], 0xFE);
}

}  // namespace
}  // namespace game
