/*
 * Scrambles data under a text key and reads or writes little-endian numbers. The key is hashed, a
 * hash picks one of the fixed records of taps, rounds and base, and Crypt does the work with them.
 * V1 uses a single hash and the first few records; other versions use a hash per UTF-16 unit and
 * all records. Long data outside V1 is mixed only in blocks. Key, version, length and flags steer
 * these choices, so both directions need the same ones.
 */
#include "framework/bytes/PackUtility.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "framework/bytes/Crypt.h"
#include "platform/object/Exception.h"
#include "platform/text/Unicode.h"

namespace game {

namespace {

constexpr int c_keyCount = 50;
constexpr int c_keyCountV1 = 10;
constexpr size_t c_mostMixedWhole = 0x8000;
constexpr int c_positive = 0x7FFFFFFF;

// Floors are generated from what these scramble, so they never change.
constexpr auto c_cryptList = [] {
    std::array<PackUtility::KeyData, c_keyCount> list{};
    for (int i = 0; i < c_keyCount; ++i) {
        // Record 8, for example, has the taps 1, 10, 28 and 58, 3 rounds and the base 397 - 256 =
        // 141.
        list[i] = {{i % 7, 3 + i * 5 % 11, 17 + i * 3 % 13, 31 + i * 7 % 29},
                   1 + i % 3,
                   static_cast<uint8_t>(i * 37 + 101)};
    }
    return list;
}();

template <class T>
void PutLittleEndian(PackUtility::Range bytes, size_t index, T value) {
    // The first test keeps the subtraction in the second from wrapping around.
    if (index > bytes.size() || sizeof(T) > bytes.size() - index)
        throw ArgumentOutOfRangeException("The number doesn't fit the bytes");
    std::memcpy(bytes.data() + index, &value, sizeof(T));
}
template <class T>
T TakeLittleEndian(ByteView data, size_t index) {
    if (index > data.size() || sizeof(T) > data.size() - index)
        throw ArgumentOutOfRangeException("The number isn't in the bytes");
    T value;
    std::memcpy(&value, data.data() + index, sizeof(T));
    return value;
}
// The copies above take the machine's own byte order, which has to be the little-endian one.
static_assert(std::endian::native == std::endian::little);

bool IsKnown(PackUtility::Version version) {
    return version >= PackUtility::Version::Default && version <= PackUtility::Version::V2;
}

}  // namespace

uint32_t PackUtility::BitRotate_r(uint32_t x, int n) { return std::rotr(x, n & 31); }
uint32_t PackUtility::BitRotate_l(uint32_t x, int n) { return std::rotl(x, n & 31); }

int PackUtility::GetIntHashFromText(std::string_view text) {
    uint32_t hash = 0;
    int position = 0;
    // For "AB", A turned right by 1 leaves 0x20 without the top bit, and B turned by 2 adds 0x10,
    // which makes 0x30. The mask keeps the result from being negative.
    for (const auto unit : ToUtf16(text)) hash = (hash + BitRotate_r(unit, ++position)) & c_positive;
    return static_cast<int>(hash);
}

std::vector<int> PackUtility::GetIntHashListFromText(std::string_view text) {
    const auto units = ToUtf16(text);
    // The list is never empty: callers take its last element and divide by its size.
    if (units.empty()) return {1};
    std::vector<int> hashes;
    uint32_t sum = 0;
    int position = 0;
    for (const auto unit : units) {
        sum ^= BitRotate_r(unit, ++position) & c_positive;
        hashes.push_back(static_cast<int>(sum));
    }
    // The first hash would depend on the first unit alone, so it is remade from the sum of all.
    // "AB" gives 0x40000020 and 0x30.
    hashes[0] = static_cast<int>((sum ^ BitRotate_r(units[0], position)) & c_positive);
    return hashes;
}

void PackUtility::SetBytesFromLong_LE(Range bytes, size_t index, int64_t dataValue) {
    PutLittleEndian(bytes, index, dataValue);
}
void PackUtility::SetBytesFromInt_LE(Range bytes, size_t index, int32_t dataValue) {
    PutLittleEndian(bytes, index, dataValue);
}
void PackUtility::SetBytesFromShort_LE(Range bytes, size_t index, int16_t dataValue) {
    PutLittleEndian(bytes, index, dataValue);
}
int64_t PackUtility::GetLongFromBytes_LE(ByteView data, size_t index) {
    return TakeLittleEndian<int64_t>(data, index);
}
int32_t PackUtility::GetIntFromBytes_LE(ByteView data, size_t index) {
    return TakeLittleEndian<int32_t>(data, index);
}
int16_t PackUtility::GetShortFromBytes_LE(ByteView data, size_t index) {
    return TakeLittleEndian<int16_t>(data, index);
}

const PackUtility::KeyData& PackUtility::GetCryptKeyFromHash(int intHash, Version version) {
    // A hash of 48 picks record 8 in V1 and record 48 otherwise.
    return c_cryptList[(intHash & c_positive) % (version == Version::V1 ? c_keyCountV1 : c_keyCount)];
}

bool PackUtility::CryptDataFromKey(bool encrypt, Range data, std::string_view key, bool enableCryptEx,
                                   Version version) {
    if (!IsKnown(version)) return false;
    const bool isFirst = version == Version::V1;
    // Exactly 0x8000 bytes are still mixed whole. The block path uses the hashes as keys whatever
    // enableCryptEx says.
    if (!isFirst && data.size() > c_mostMixedWhole) return CryptBlockDataFromKey(encrypt, data, key, version);

    auto hashes = isFirst ? std::vector<int>{GetIntHashFromText(key)} : GetIntHashListFromText(key);
    const auto& record = GetCryptKeyFromHash(hashes.back(), version);
    // Comes after the record is picked, which needs the unfolded hash. V1 steps its key without
    // folding, so the key must fit 16 bits by now.
    if (isFirst) hashes[0] = (hashes[0] ^ (hashes[0] >> 16)) & 0xFFFF;
    Crypt::CryptTapBytes(encrypt, data, record.taps, record.round, record.baseXor, enableCryptEx, hashes,
                         !isFirst);
    return true;
}

bool PackUtility::CryptBlockDataFromKey(bool encrypt, Range data, std::string_view key, Version version) {
    if (data.empty()) return true;
    if (!IsKnown(version)) return false;
    const bool isFirst = version == Version::V1;
    const auto hashes = isFirst ? std::vector<int>{GetIntHashFromText(key)} : GetIntHashListFromText(key);
    // Counts from the end and wraps around, so in V1 every n gives the one hash.
    const auto hashFromEnd = [&](size_t n) { return hashes[hashes.size() - 1 - n % hashes.size()]; };

    const auto scrambleAll = [&] {
        if (isFirst) {
            Crypt::CryptXOR(data, static_cast<uint32_t>(hashes[0]));
        } else {
            Crypt::CryptXOR_Signed(data, hashes[0]);
        }
    };
    const size_t parts = (isFirst ? 20 : 30) + hashFromEnd(1) % 7;
    const size_t blockSize = isFirst ? 400 + hashFromEnd(0) % 51 : 1000 + hashFromEnd(0) % 101;
    // Never below blockSize, so blocks can't overlap. In V1 a hash of 48 gives 26 parts and blocks
    // of 448: 26000 bytes have a block every 1000, with only the XOR between them, while 4000
    // bytes are covered without gaps.
    const size_t stride = std::max(data.size() / parts, blockSize);
    const auto& record = GetCryptKeyFromHash(hashFromEnd(2), version);

    // The XOR over everything comes first here and last when undoing, since the blocks were mixed
    // from bytes already XORed.
    if (encrypt) scrambleAll();
    for (size_t at = 0; at < data.size(); at += stride) {
        // The last block may be shorter; the taps are reduced to its size.
        const auto block = data.subspan(at, std::min(blockSize, data.size() - at));
        if (isFirst) {
            Crypt::CryptTapBytes(encrypt, block, record.taps, record.round, record.baseXor);
        } else {
            Crypt::CryptTapBytes(encrypt, block, record.taps, record.round, record.baseXor, true, hashes,
                                 true);
        }
    }
    if (!encrypt) scrambleAll();
    return true;
}

}  // namespace game
