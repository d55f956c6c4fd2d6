/*
 * Pins down the byte helpers with fixed results and round trips: encrypted, scrambled or packed
 * data must come back equal, and bad input must be refused by an empty optional, false or an
 * exception, depending on the call. The encryption tests take their keys from one search that
 * tries passwords until a pair behaves as asked. The tests of lent builders and streams depend on
 * scope, since a lent object goes back when its holder ends, and on a size limit that the whole
 * process shares.
 */
#include "framework/bytes/Cryptography.h"

#include <gtest/gtest.h>

#include "framework/bytes/PackUtility.h"
#include "framework/memory/CacheUtility.h"

namespace game {
namespace {

// The first pair of its kind whose check byte is as wanted.
AESKeyIV KeyWith(bool canBeDecrypted) {
    // Passwords "0", "1", "2" and so on are tried without an upper bound, so this ends only once a
    // fitting pair turns up.
    for (int i = 0;; ++i) {
        const auto pair = MakeAESKeyIV(std::to_string(i), "salt");
        // A refused pair gives an empty optional, so comparing has_value() with the flag serves
        // both searches.
        if (AESEncrypt(Bytes{1}, pair.Key, pair.IV).has_value() == canBeDecrypted) return pair;
    }
}

TEST(Cryptography, GivesBackWhatItEncryptedAlsoTrailingZeros) {
    const auto [key, iv] = KeyWith(true);
    for (const size_t size : {1u, 15u, 16u, 17u, 100u}) {
        Bytes source(size, 0);
        // The other bytes stay zero, so a decryption that cut trailing zeros along with the
        // padding would return too little.
        source[0] = 7;
        const auto encrypted = AESEncrypt(source, key, iv);
        ASSERT_TRUE(encrypted);
        // Padding adds 1 to 16 bytes: 15 becomes 31 / 16 * 16 = 16, while a full block of 16 grows
        // to 32.
        EXPECT_EQ(encrypted->size(), (size + 16) / 16 * 16);
        EXPECT_EQ(AESDecrypt(*encrypted, key, iv), source);
    }
    EXPECT_EQ(AESEncrypt({}, key, iv), Bytes());
    EXPECT_FALSE(AESDecrypt(Bytes(15, 1), key, iv)) << "no whole block";
    EXPECT_FALSE(AESEncrypt(Bytes{1}, Bytes(3, 1), iv)) << "no such key length";
    EXPECT_EQ(AESSimpleDecrypt(*AESSimpleEncrypt(BytesOf("text"), "password", "salt"), "password", "salt"),
              Bytes({'t', 'e', 'x', 't'}));
}

TEST(Cryptography, RefusesToEncryptWhatCouldNeverBeDecrypted) {
    const auto [key, iv] = KeyWith(false);
    // The length is a valid one, so the refusal below cannot come from the key size.
    EXPECT_EQ(key.size(), 16u);
    EXPECT_FALSE(AESEncrypt(Bytes{1, 2, 3}, key, iv));
}

TEST(Cryptography, HashesPartsOfDataAndStreams) {
    const auto data = BytesOf("0123456789");
    EXPECT_EQ(MakeMD5String(BytesOf("abc")), "900150983cd24fb0d6963f7d28e17f72");
    MemoryStream stream(Bytes(data.begin(), data.end()));
    stream.SetPosition(2);
    EXPECT_EQ(MakeMD5Bytes(stream, 4), MakeMD5Bytes(BytesOf("2345")));
    // Hashing began at position 2 and read 4 bytes, and the stream stays where the reading ended.
    EXPECT_EQ(stream.Position(), 6);
    EXPECT_EQ(MakeMD5Bytes(data, 2, 4), MakeMD5Bytes(BytesOf("2345")));
    EXPECT_EQ(MakeMD5Bytes(data, 8), MakeMD5Bytes(BytesOf("89")));
    // 8 + 4 = 12 runs past the 10 bytes; a count is not cut down to what is left.
    EXPECT_THROW(MakeMD5Bytes(data, 8, 4), ArgumentException);
}

TEST(Cryptography, OrdersBytesAndPacksVectors) {
    const Bytes one{1}, five{5}, three{3}, pair{1, 2}, triple{1, 2, 3};
    EXPECT_EQ(BytesCompare(nullptr, nullptr), 0);
    EXPECT_EQ(BytesCompare(nullptr, &one), -1);
    EXPECT_EQ(BytesCompare(&pair, &triple), -1);
    // The result is not confined to -1, 0 and 1, so callers can rely on no more than its sign.
    EXPECT_EQ(BytesCompare(&five, &three), 2);
    EXPECT_EQ(BytesCompare(&triple, 1, &pair, 1, 1), 0);
    // The count of 3 reaches past the end of the pair, and the side that still has a byte is the
    // greater.
    EXPECT_EQ(BytesCompare(&triple, 0, &pair, 0, 3), 1);
    const Vector3 v{1.5f, -0.0f, 1e-30f};
    EXPECT_TRUE(BytesToVector3(Vector3ToBytes(v))->Equals(v));
    // Three floats of four bytes need 12, so 11 are refused.
    EXPECT_FALSE(BytesToVector3(Bytes(11)));
}

TEST(PackUtility, HashesTextsAsTheServerDoes) {
    EXPECT_EQ(PackUtility::GetIntHashFromText(""), 0);
    EXPECT_EQ(PackUtility::GetIntHashFromText("a"), 48);
    EXPECT_EQ(PackUtility::GetIntHashFromText("abc"), 1610612820);
    EXPECT_EQ(PackUtility::GetIntHashListFromText(""), std::vector<int>{1});
    EXPECT_EQ(PackUtility::GetIntHashListFromText("a"), std::vector<int>{0});
    EXPECT_EQ(PackUtility::GetIntHashListFromText("abc"), (std::vector<int>{1073741864, 40, 1610612772}));
    EXPECT_EQ(PackUtility::BitRotate_r(1, 1), 0x80000000u);
    // The distance wraps at the word size: 33 acts as 1 and carries the top bit round to the
    // bottom.
    EXPECT_EQ(PackUtility::BitRotate_l(0x80000000u, 33), 1u);
}

TEST(PackUtility, UndoesItsScrambling) {
    using Version = PackUtility::Version;
    for (const auto version : {Version::Default, Version::V1, Version::V2}) {
        for (const size_t size : {1u, 16u, 32768u, 32769u}) {
            for (const char* key : {"", "a", "ab", "a longer key"}) {
                Bytes data(size);
                for (size_t i = 0; i < size; ++i) data[i] = static_cast<uint8_t>(i * 31);
                const auto original = data;
                EXPECT_TRUE(PackUtility::CryptDataFromKey(true, data, key, true, version));
                // A single byte may come out of the scrambling unchanged, so a difference is
                // demanded from two bytes on.
                if (size > 1) EXPECT_NE(data, original);
                EXPECT_TRUE(PackUtility::CryptDataFromKey(false, data, key, true, version));
                EXPECT_EQ(data, original) << size << " " << key;
            }
        }
    }
    Bytes data{1, 2, 3};
    EXPECT_FALSE(PackUtility::CryptDataFromKey(true, data, "key", true, static_cast<Version>(3)));
    EXPECT_EQ(data, (Bytes{1, 2, 3}));
}

TEST(PackUtility, PacksNumbersLowestByteFirst) {
    Bytes bytes(8);
    PackUtility::SetBytesFromInt_LE(bytes, 2, 0x01020304);
    EXPECT_EQ(bytes, (Bytes{0, 0, 4, 3, 2, 1, 0, 0}));
    EXPECT_EQ(PackUtility::GetIntFromBytes_LE(bytes, 2), 0x01020304);
    EXPECT_EQ(PackUtility::GetShortFromBytes_LE(Bytes{0xFF, 0xFF}, 0), -1);
    // Eight bytes from index 1 would end at 9, one past the buffer.
    EXPECT_THROW(PackUtility::SetBytesFromLong_LE(bytes, 1, 1), ArgumentOutOfRangeException);
}

TEST(CacheUtility, LendsEmptyObjectsAndKeepsAsManyAsAllowed) {
    {
        const auto text = CacheUtility::GetCache_StringBuilder();
        const auto other = CacheUtility::GetCache_StringBuilder();
        *text += "left over";
    }
    const int idle = CacheUtility::InactiveCount_StringBuilder();
    // The idle count is shared with whatever ran earlier in the process, so only a lower bound
    // holds.
    EXPECT_GE(idle, 2);
    CacheUtility::MaxCacheSize_StringBuilder = 1;
    {
        const auto text = CacheUtility::GetCache_StringBuilder();
        const auto other = CacheUtility::GetCache_StringBuilder();
        EXPECT_EQ(*text + *other, "");
    }
    // Borrowing two leaves idle - 2, and a returned one is kept only below the limit of 1: from 2
    // idle the count goes 0, 1, 1; from 5 it stays at 3.
    EXPECT_EQ(CacheUtility::InactiveCount_StringBuilder(), std::max(idle - 2, 1));
    // The limit is static, so leaving it at 1 would reach later tests.
    CacheUtility::MaxCacheSize_StringBuilder = -1;

    {
        const auto stream = CacheUtility::GetCache_MemoryStream();
        stream->Write(Bytes{1, 2});
    }
    const auto stream = CacheUtility::GetCache_MemoryStream();
    EXPECT_EQ(stream->Length() + stream->Position(), 0);
}

}  // namespace
}  // namespace game
