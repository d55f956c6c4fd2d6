#pragma once

#include "framework/Platform.h"
#include "platform/file/Bytes.h"

namespace game {

class CRC32 {
public:
    static uint32_t Calc(ByteView bytes);  // of IEEE 802.3; 0 for no bytes
};

class Misc {
public:
    // Below 0 when x comes first: a missing array before any other, a shorter one before a longer one, then
    // by the first byte that differs.
    static int BytesCompare(const Bytes* x, const Bytes* y);
};

// Puts values into a buffer, lowest byte first; each tells how many bytes it wrote.
class WriteByte {
public:
    using Buffer = std::span<uint8_t>;

    static int WriteUShort(Buffer bytes, uint16_t value) { return Put(bytes, value); }
    static int WriteShort(Buffer bytes, int16_t value) { return Put(bytes, value); }
    static int WriteUInt(Buffer bytes, uint32_t value) { return Put(bytes, value); }
    static int WriteInt(Buffer bytes, int32_t value) { return Put(bytes, value); }
    static int WriteULong(Buffer bytes, uint64_t value) { return Put(bytes, value); }
    static int WriteLong(Buffer bytes, int64_t value) { return Put(bytes, value); }

    static int Write1(Buffer bytes, size_t offset, uint8_t b0) { return PutAll(bytes, offset, {b0}); }
    static int Write4(Buffer bytes, size_t offset, uint8_t b0, uint8_t b1, uint8_t b2, uint8_t b3) {
        return PutAll(bytes, offset, {b0, b1, b2, b3});
    }
    static int Write8(Buffer bytes, size_t offset, uint8_t b0, uint8_t b1, uint8_t b2, uint8_t b3, uint8_t b4,
                      uint8_t b5, uint8_t b6, uint8_t b7) {
        return PutAll(bytes, offset, {b0, b1, b2, b3, b4, b5, b6, b7});
    }

private:
    template <class T>
    static int Put(Buffer bytes, T value) {
        auto rest = static_cast<uint64_t>(value);
        for (size_t i = 0; i < sizeof(T); ++i, rest >>= 8) bytes[i] = static_cast<uint8_t>(rest);
        return sizeof(T);
    }
    static int PutAll(Buffer bytes, size_t offset, std::initializer_list<uint8_t> values) {
        for (const uint8_t value : values) bytes[offset++] = value;
        return static_cast<int>(values.size());
    }
};

}  // namespace game
