/*
 * Takes the CRC-32 from zlib and orders byte arrays by length before content.
 */
#include "framework/bytes/ByteUtility.h"

#include <zlib.h>

#include <algorithm>

namespace game {

uint32_t CRC32::Calc(ByteView bytes) {
    return bytes.empty() ? 0 : static_cast<uint32_t>(crc32_z(0, bytes.data(), bytes.size()));
}

int Misc::BytesCompare(const Bytes* x, const Bytes* y) {
    if (!x || !y) return (x ? 1 : 0) - (y ? 1 : 0);
    if (x->size() != y->size()) return x->size() < y->size() ? -1 : 1;
    const auto [a, b] = std::mismatch(x->begin(), x->end(), y->begin());
    // Bytes widen to int, so 01 against FF gives 1 - 255 = -254.
    return a == x->end() ? 0 : *a - *b;
}

}  // namespace game
