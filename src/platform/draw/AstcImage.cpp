#define ASTCENC_DYNAMIC_LIBRARY
#include "platform/draw/AstcImage.h"

#include <astcenc.h>

#include <memory>

namespace platform {

namespace {

constexpr int c_largestAstcSide = 8192;

using AstcContext = std::unique_ptr<astcenc_context, decltype(&astcenc_context_free)>;

AstcContext MakeAstcContext(int blockWidth, int blockHeight) {
    astcenc_config config;
    astcenc_context* context = nullptr;
    const bool isPossible =
        astcenc_config_init(ASTCENC_PRF_LDR_SRGB, blockWidth, blockHeight, 1, ASTCENC_PRE_FASTEST,
                            ASTCENC_FLG_DECOMPRESS_ONLY, &config) == ASTCENC_SUCCESS &&
        astcenc_context_alloc(&config, 1, &context) == ASTCENC_SUCCESS;
    return {isPossible ? context : nullptr, astcenc_context_free};
}

}  // namespace

std::optional<Bitmap> DecodeAstc(std::span<const uint8_t> blocks, int width, int height, int blockWidth,
                                 int blockHeight) {
    if (width < 1 || height < 1 || width > c_largestAstcSide || height > c_largestAstcSide)
        return std::nullopt;
    const auto context = MakeAstcContext(blockWidth, blockHeight);
    if (!context) return std::nullopt;
    const auto columns = size_t(width + blockWidth - 1) / blockWidth;
    const auto rows = size_t(height + blockHeight - 1) / blockHeight;
    const auto size = columns * rows * 16;
    if (blocks.size() < size) return std::nullopt;

    std::vector<uint8_t> texels(size_t(width) * height * 4);
    void* slice = texels.data();
    astcenc_image image{unsigned(width), unsigned(height), 1, ASTCENC_TYPE_U8, &slice};
    const astcenc_swizzle asStored{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
    if (astcenc_decompress_image(context.get(), blocks.data(), size, &image, &asStored, 0) !=
        ASTCENC_SUCCESS) {
        return std::nullopt;
    }
    Bitmap bitmap(width, height);
    const uint8_t* texel = texels.data();
    for (int y = height - 1; y >= 0; --y) {
        for (int x = 0; x < width; ++x, texel += 4) {
            bitmap.Row(y)[x] =
                ToPixel({texel[0] / 255.0f, texel[1] / 255.0f, texel[2] / 255.0f, texel[3] / 255.0f});
        }
    }
    return bitmap;
}

}  // namespace platform
