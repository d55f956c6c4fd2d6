#pragma once

#include "framework/Platform.h"
#include "platform/file/Bytes.h"

namespace platform {
class MemoryStream;
}

namespace game {

// Reversible scrambling of bytes in place: it hides data from a casual look and protects nothing. Whoever
// scrambled with some arguments gets the data back with the same ones.
class Crypt {
public:
    using Range = std::span<uint8_t>;

    // XOR with a stream of pseudo-random bytes; its own inverse. The two forms are different streams.
    static void CryptXOR(Range data, uint32_t baseValue);
    static void CryptXOR(MemoryStream& memoryStream, int startIndex, int dataSize, uint32_t baseValue);
    static void CryptXOR_Signed(Range data, int32_t baseValue);

    // XOR with a table of bytes that repeats, from a place that depends on the number; its own inverse.
    static uint8_t GetCryptCodeByte(int64_t index, ByteView cryptCode, int cryptInt);
    static void CryptCodeBytes(Range data, ByteView cryptCode, int cryptInt, int startCryptCodeIndex = 0);
    static void CryptCodeBytes2(Range data, ByteView cryptCode1, int cryptInt1, ByteView cryptCode2,
                                int cryptInt2, int startCryptCodeIndex = 0);

    // Mixes the bytes among each other. The taps say which ones, as distances of 0 or more; the keys, if any,
    // add a stream of their own.
    static void CryptTapBytes(bool encrypt, Range data, std::span<const int> tapOrg, int roundCount,
                              uint32_t baseXOR, bool enableCryptEx = false, std::span<const int> exKeys = {},
                              bool bit32 = false);
};

}  // namespace game
