#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"

namespace game {

// Integers in bytes, hashes of texts, and scrambling under a text as key. The scrambling keeps data from
// being read at a glance and gives generated floors their seeds; it protects no secrets.
class PackUtility {
public:
    using Range = std::span<uint8_t>;
    enum class Version { Default = 0, V1 = 1, V2 = 2 };  // V2 is the same as Default

    struct KeyData {
        std::array<int, 4> taps;
        int round;
        uint8_t baseXor;
    };

    static uint32_t BitRotate_r(uint32_t x, int n);
    static uint32_t BitRotate_l(uint32_t x, int n);

    // By 16-bit units; never negative.
    static int GetIntHashFromText(std::string_view text);
    static std::vector<int> GetIntHashListFromText(std::string_view text);  // one for each unit, at least one

    // Lowest byte first.
    static void SetBytesFromLong_LE(Range bytes, size_t index, int64_t dataValue);
    static void SetBytesFromInt_LE(Range bytes, size_t index, int32_t dataValue);
    static void SetBytesFromShort_LE(Range bytes, size_t index, int16_t dataValue);
    static int64_t GetLongFromBytes_LE(ByteView data, size_t index);
    static int32_t GetIntFromBytes_LE(ByteView data, size_t index);
    static int16_t GetShortFromBytes_LE(ByteView data, size_t index);

    static const KeyData& GetCryptKeyFromHash(int intHash, Version version = Version::Default);
    // In place; the same arguments undo it. False, and nothing done, for an unknown version. Above 32768
    // bytes only blocks are mixed.
    static bool CryptDataFromKey(bool encrypt, Range data, std::string_view key, bool enableCryptEx = true,
                                 Version version = Version::Default);
    static bool CryptBlockDataFromKey(bool encrypt, Range data, std::string_view key,
                                      Version version = Version::Default);
};

}  // namespace game
