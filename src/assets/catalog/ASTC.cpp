/*
 * Turns the bytes of an ASTC file into a texture. The 16-byte header is checked first, and only
 * then are the blocks behind it decoded; each check that fails throws.
 */
#include "assets/catalog/ASTC.h"

#include <algorithm>

#include "platform/draw/AstcImage.h"
#include "platform/object/Exception.h"

namespace game::assets {

namespace {

constexpr size_t c_astcHeaderSize = 16;
constexpr uint32_t c_astcMagic = 0x5CA1AB13;
constexpr int64_t c_mostPixels = 16 << 20;  // a small file can claim far more than memory holds

uint32_t LittleEndian(ByteView bytes) {
    uint32_t value = 0;
    // Goes from the last byte to the first: 00 04 00 gives 0, then 4, then 4 * 256 = 1024.
    for (size_t i = bytes.size(); i-- > 0;) value = value << 8 | bytes[i];
    return value;
}

}  // namespace

Ref<Texture> ASTC::MakeFromBytes(ByteView file) {
    if (file.size() < c_astcHeaderSize) throw FormatException("Invalid ASTC data.");
    if (LittleEndian(file.first(4)) != c_astcMagic) throw FormatException("Not a valid ASTC file.");
    const int blockWidth = file[4], blockHeight = file[5];
    constexpr int c_blockSizes[] = {4, 5, 6, 8, 10, 12};
    if (blockWidth != blockHeight || std::ranges::find(c_blockSizes, blockWidth) == std::end(c_blockSizes)) {
        throw ArgumentException("ASTC Block Size is invalid.");
    }
    const auto width = static_cast<int>(LittleEndian(file.subspan(7, 3)));
    const auto height = static_cast<int>(LittleEndian(file.subspan(10, 3)));
    // Each side has three bytes and can reach 16777215, so the product needs 64 bits. A picture of
    // 4096 x 4096 just fits.
    if (int64_t{width} * height > c_mostPixels) throw FormatException("The ASTC picture is too large.");
    auto picture = DecodeAstc(file.subspan(c_astcHeaderSize), width, height, blockWidth, blockHeight);
    if (!picture) throw FormatException("Invalid ASTC data.");
    return New<Texture>(std::move(*picture));
}

}  // namespace game::assets
