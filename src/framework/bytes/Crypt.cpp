/*
 * Scrambles bytes in place in three ways: XOR with a generator, XOR with a repeating table, and
 * mixing by taps. The first two restart the same stream on each call, so a second call with equal
 * arguments undoes the first. Mixing needs a direction, because both its two stages and the steps
 * inside Diffuse must run in the opposite order to undo it.
 */
#include "framework/bytes/Crypt.h"

#include "platform/file/Stream.h"

namespace game {
namespace {

// Marsaglia's generator with its published start.
struct XorShift {
    uint32_t x;
    uint32_t y = 362436069;
    uint32_t z = 521288629;
    uint32_t w = 88675123;

    // Moves the four words along by one and lets mix make the newest from the old w and t. Only
    // its low 8 bits go out.
    template <class Mix>
    uint8_t Next(Mix mix) {
        const uint32_t t = x ^ (x << 11);
        x = y;
        y = z;
        z = w;
        w = mix(w, t);
        return static_cast<uint8_t>(w);
    }
};

// A table of bytes that is walked again and again.
class CodeWalk {
public:
    // The number sets both mask and start. With number 10, start 3 and a table of 8 bytes, the
    // mask is 10 * 5 + 0x5D = 143 and the place is 13 % 8 = 5. Clearing the top bit gives negative
    // sums a place too.
    CodeWalk(ByteView code, int number, int64_t start)
        : _code(code), _mask(static_cast<uint8_t>(static_cast<uint32_t>(number) * 5 + 0x5D)) {
        if (code.empty()) throw ArgumentException("The table of codes is empty");
        _place = ((static_cast<uint32_t>(number) + static_cast<uint32_t>(start)) & 0x7FFFFFFF) % code.size();
    }

    uint8_t Next() {
        const uint8_t code = _code[_place] ^ _mask;
        if (++_place == _code.size()) _place = 0;
        return code;
    }

private:
    // Only a view: the table must outlive the walk.
    ByteView _code;
    size_t _place;
    uint8_t _mask;
};

// One step of a 16-bit shift register with taps 16, 14, 13 and 11; gives the byte it puts out.
uint8_t StepKey(uint32_t& key, bool bit32) {
    // Folds the upper half into the lower, so 0x00012345 becomes 0x2344. From the second step on
    // the key fits 16 bits and folding changes nothing.
    const uint32_t state = bit32 ? (key & 0xFFFF) ^ (key >> 16) : key;
    const uint32_t feedback = state ^ (state >> 2) ^ (state >> 3) ^ (state >> 5);
    key = ((state >> 1) | (feedback << 15)) & 0xFFFF;
    return static_cast<uint8_t>(state >> 1);
}

void XorWithKeys(Crypt::Range data, uint8_t base, std::span<const int> exKeys, bool bit32) {
    if (exKeys.empty()) {
        for (auto& byte : data) byte ^= base;
        return;
    }
    // A copy, since each step changes its key. The keys take turns: with three, bytes 0, 3 and 6
    // use the first.
    std::vector<uint32_t> keys(exKeys.begin(), exKeys.end());
    size_t next = 0;
    for (auto& byte : data) {
        byte ^= base ^ StepKey(keys[next], bit32);
        if (++next == keys.size()) next = 0;
    }
}

// Each byte in turn is mixed with those at the taps' distances: backwards through the data to scramble,
// forwards, with the taps in reverse, to undo it.
void Diffuse(Crypt::Range data, std::span<const int> tapOrg, int roundCount, bool encrypt) {
    // Must not be 0, as remainders are taken by it; CryptTapBytes returns early for empty data.
    const size_t size = data.size();
    std::vector<size_t> taps;
    for (const int tap : tapOrg) taps.push_back(static_cast<size_t>(tap) % size);
    if (!encrypt) taps = {taps.rbegin(), taps.rend()};

    // The target lies one before the offset. For 3 bytes, scrambling visits targets 2, 1, 0 and
    // undoing visits 0, 1, 2, each with the same offset as before, so every step meets the
    // neighbours it was made with.
    size_t offset = encrypt ? 0 : 1 % size;
    for (size_t left = size * static_cast<size_t>(roundCount); left > 0; --left) {
        const size_t target = offset == 0 ? size - 1 : offset - 1;
        uint8_t mixed = data[target];
        for (const size_t tap : taps) {
            const size_t place = tap + offset < size ? tap + offset : tap + offset - size;
            // A tap of size - 1 lands on the target itself; XOR with its own value would wipe the
            // byte out for good.
            if (place != target) mixed ^= data[place];
        }
        data[target] = mixed;
        if (encrypt) {
            offset = target;
        } else if (++offset == size) {
            offset = 0;
        }
    }
}

}  // namespace

void Crypt::CryptXOR(Range data, uint32_t baseValue) {
    XorShift random{baseValue};
    for (auto& byte : data) {
        byte ^= random.Next([](uint32_t w, uint32_t t) { return w ^ (w >> 19) ^ t ^ (t >> 8); });
    }
}

void Crypt::CryptXOR(MemoryStream& memoryStream, int startIndex, int dataSize, uint32_t baseValue) {
    if (dataSize <= 0) return;
    Bytes content = memoryStream.Content();
    if (startIndex < 0 || startIndex > std::ssize(content) || dataSize > std::ssize(content) - startIndex)
        throw ArgumentOutOfRangeException("The range isn't in the stream");
    CryptXOR(Range(content).subspan(static_cast<size_t>(startIndex), static_cast<size_t>(dataSize)),
             baseValue);
    // Writes the whole content back from the start, so the stream's earlier position is lost.
    memoryStream.SetPosition(0);
    memoryStream.Write(content);
}

void Crypt::CryptXOR_Signed(Range data, int32_t baseValue) {
    XorShift random{static_cast<uint32_t>(baseValue)};
    for (auto& byte : data) {
        // The first byte equals that of the unsigned form; the bits dropped here sit higher up and
        // reach later bytes through the shifts.
        byte ^= random.Next(
            [](uint32_t w, uint32_t t) { return (t & 0x7FFFFFFF) ^ (w >> 19) ^ ((t >> 8) & 0xFF) ^ w; });
    }
}

uint8_t Crypt::GetCryptCodeByte(int64_t index, ByteView cryptCode, int cryptInt) {
    // The byte that CryptCodeBytes would apply first when started at this index.
    return CodeWalk(cryptCode, cryptInt, index).Next();
}

void Crypt::CryptCodeBytes(Range data, ByteView cryptCode, int cryptInt, int startCryptCodeIndex) {
    if (data.empty()) return;
    CodeWalk code(cryptCode, cryptInt, startCryptCodeIndex);
    for (auto& byte : data) byte ^= code.Next();
}

void Crypt::CryptCodeBytes2(Range data, ByteView cryptCode1, int cryptInt1, ByteView cryptCode2,
                            int cryptInt2, int startCryptCodeIndex) {
    CryptCodeBytes(data, cryptCode1, cryptInt1, startCryptCodeIndex);
    CryptCodeBytes(data, cryptCode2, cryptInt2, startCryptCodeIndex);
}

void Crypt::CryptTapBytes(bool encrypt, Range data, std::span<const int> tapOrg, int roundCount,
                          uint32_t baseXOR, bool enableCryptEx, std::span<const int> exKeys, bool bit32) {
    if (data.empty()) return;
    const auto keys = enableCryptEx ? exKeys : std::span<const int>();
    if (encrypt) XorWithKeys(data, static_cast<uint8_t>(baseXOR), keys, bit32);
    if (roundCount > 0) Diffuse(data, tapOrg, roundCount, encrypt);
    if (!encrypt) XorWithKeys(data, static_cast<uint8_t>(baseXOR), keys, bit32);
}

}  // namespace game
