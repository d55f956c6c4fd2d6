#include "platform/draw/Texture.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "platform/log/Log.h"

namespace platform {

namespace {

// Soft checks with a frame and a cross: seen at once, and no sore in the eye.
Bitmap PlaceholderPicture() {
    constexpr int size = 64;
    Bitmap bitmap(size, size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const bool isLine = std::min({x, y, size - 1 - x, size - 1 - y}) < 2 || std::abs(x - y) < 2 ||
                                std::abs(x + y - size + 1) < 2;
            const bool isDark = (x / 8 + y / 8) % 2 == 0;
            bitmap.Row(y)[x] = isLine ? 0xFFD83A8C : isDark ? 0xFFE9D5E0 : 0xFFF6ECF2;
        }
    }
    return bitmap;
}

bool IsAllOpaque(const Bitmap& bitmap) {
    for (int y = 0; y < bitmap.Height(); ++y) {
        const Pixel* row = bitmap.Row(y);
        if (std::any_of(row, row + bitmap.Width(), [](Pixel p) { return p >> 24 != 255; })) return false;
    }
    return true;
}

}  // namespace

Texture::Texture(Bitmap bitmap, std::string name) : name(std::move(name)) { SetPicture(std::move(bitmap)); }

Ref<Texture> Texture::FromFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::vector<uint8_t> bytes{std::istreambuf_iterator<char>(file), {}};
    return FromBytes(bytes, path);
}

Ref<Texture> Texture::FromBytes(std::span<const uint8_t> file, std::string name) {
    if (auto bitmap = Bitmap::Decode(file)) return New<Texture>(std::move(*bitmap), std::move(name));

    Log::Warning("The image " + name + (file.empty() ? " is missing." : " can't be read."));
    auto texture = New<Texture>(PlaceholderPicture(), std::move(name));
    texture->_isPlaceholder = true;
    return texture;
}

void Texture::SetPicture(Bitmap bitmap) {
    _isOpaque = IsAllOpaque(bitmap);
    Changed() = std::move(bitmap);
}

Bitmap& Texture::Changed() {
    _smaller.clear();
    return _bitmap;
}

const Bitmap& Texture::Smaller(int level) {
    while (int(_smaller.size()) < level) {
        _smaller.push_back(_smaller.empty() ? _bitmap.Half() : _smaller.back().Half());
    }
    return level == 0 ? _bitmap : _smaller[level - 1];
}

PixelSource Texture::Source(Rect& part, float texelsPerPixel) {
    int level = 0;
    const auto canHalve = [&] { return std::min(Width(), Height()) >> (level + 1) > 0; };
    for (; texelsPerPixel >= 2 && canHalve(); texelsPerPixel /= 2) ++level;

    const Bitmap& bitmap = Smaller(level);
    const float x = float(bitmap.Width()) / std::max(Width(), 1),
                y = float(bitmap.Height()) / std::max(Height(), 1);
    part = {part.x * x, part.y * y, part.width * x, part.height * y};
    PixelSource source{bitmap.Row(0), bitmap.Width(), 0, 0, bitmap.Width(), bitmap.Height()};
    source.repeat = wrap == TextureWrap::Repeat;
    return source;
}

RenderTexture::RenderTexture(int width, int height, std::string name)
    : Texture(Bitmap(width, height), std::move(name)) {}

void RenderTexture::Resize(int width, int height) {
    if (width != Width() || height != Height()) SetPicture(Bitmap(width, height));
}

Ref<RenderTexture> RenderTexture::Copy(int width, int height) const {
    auto copy = New<RenderTexture>(0, 0, name);
    copy->SetPicture(Picture().Scaled(width, height));
    return copy;
}

}  // namespace platform
