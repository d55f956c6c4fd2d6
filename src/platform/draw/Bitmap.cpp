#include "platform/draw/Bitmap.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <memory>

#include "platform/draw/VectorFile.h"
#include "platform/object/Exception.h"

namespace platform {

namespace {

// More than any screen shows, and a picture of this size takes 64 MB.
constexpr int c_maxSide = 8192;
constexpr int64_t c_maxPixels = 16 << 20;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

int BigEndian16(const uint8_t* bytes) { return bytes[0] << 8 | bytes[1]; }

bool IsPng(std::span<const uint8_t> file) {
    return file.size() > 33 && std::memcmp(file.data(), "\x89PNG\r\n\x1a\n", 8) == 0;
}
bool IsJpeg(std::span<const uint8_t> file) { return file.size() > 4 && file[0] == 0xFF && file[1] == 0xD8; }

// Decoders allocate what the header says, so it is read before they see the file.
bool HasFairSize(int64_t width, int64_t height) {
    return width > 0 && height > 0 && width <= c_maxSide && height <= c_maxSide &&
           width * height <= c_maxPixels;
}
PictureSize Fair(int64_t width, int64_t height) {
    if (!HasFairSize(width, height)) return {};
    return {int(width), int(height)};
}
PictureSize SizeOfPng(std::span<const uint8_t> file) {
    const auto* size = file.data() + 16;
    return Fair(int64_t(BigEndian16(size)) << 16 | BigEndian16(size + 2),
                int64_t(BigEndian16(size + 4)) << 16 | BigEndian16(size + 6));
}
PictureSize SizeOfJpeg(std::span<const uint8_t> file) {
    size_t at = 2;
    while (at + 9 < file.size() && file[at] == 0xFF) {
        const int marker = file[at + 1];
        const bool isFrame =
            marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
        if (isFrame) return Fair(BigEndian16(&file[at + 7]), BigEndian16(&file[at + 5]));
        // Decoders pass over marks without a length; here one would hide the frame that they see.
        if (marker < 0xC0 || (marker >= 0xD0 && marker <= 0xD9)) return {};
        at += marker == 0xFF ? 1 : 2 + BigEndian16(&file[at + 2]);
    }
    return {};
}

// A decoder would make room for what a chunk promises.
bool HasWholeChunks(std::span<const uint8_t> png) {
    for (size_t at = 8; at + 12 <= png.size();) {
        const size_t length = size_t(BigEndian16(&png[at])) << 16 | size_t(BigEndian16(&png[at + 2]));
        if (length > png.size() - at - 12) return false;
        at += length + 12;
    }
    return true;
}

Surface DecodeSurface(std::span<const uint8_t> file) {
    const bool isPng = IsPng(file);
    if (Bitmap::SizeOf(file).width == 0 || IsVectorFile(file)) return {nullptr, SDL_FreeSurface};

    if (isPng && !HasWholeChunks(file)) return {nullptr, SDL_FreeSurface};
    SDL_RWops* reader = SDL_RWFromConstMem(file.data(), int(file.size()));
    const Surface source(isPng ? IMG_LoadPNG_RW(reader) : IMG_LoadJPG_RW(reader), SDL_FreeSurface);
    SDL_RWclose(reader);
    return {source ? SDL_ConvertSurfaceFormat(source.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr,
            SDL_FreeSurface};
}

// The opposite of what is stored: colours that are not multiplied by alpha, as files hold them.
Pixel Unmultiplied(Pixel pixel) {
    const Pixel alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255) return pixel;
    const auto part = [&](int shift) {
        return std::min<Pixel>(255, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
    };
    return alpha << 24 | part(16) | part(8) | part(0);
}

size_t AppendToFile(SDL_RWops* writer, const void* data, size_t size, size_t count) {
    auto& file = *static_cast<std::vector<uint8_t>*>(writer->hidden.unknown.data1);
    const auto* bytes = static_cast<const uint8_t*>(data);
    file.insert(file.end(), bytes, bytes + size * count);
    return count;
}

template <class Write>
std::vector<uint8_t> Encode(std::vector<Pixel> pixels, int width, int height, uint32_t format, Write write) {
    std::vector<uint8_t> file;
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4, format),
        SDL_FreeSurface);
    SDL_RWops* writer = SDL_AllocRW();
    writer->hidden.unknown.data1 = &file;
    writer->write = AppendToFile;
    writer->seek = [](SDL_RWops*, Sint64, int) -> Sint64 { return -1; };
    writer->size = [](SDL_RWops*) -> Sint64 { return -1; };
    writer->close = [](SDL_RWops*) { return 0; };
    const bool isWritten = surface && write(surface.get(), writer) == 0;
    SDL_FreeRW(writer);
    if (!isWritten) throw IOException(std::string("The picture could not be written: ") + SDL_GetError());
    return file;
}

}  // namespace

Pixel ToPixel(const Color& color) {
    const Color32 c = color;
    return Fade(0xFF000000u | c.r << 16 | c.g << 8 | c.b, c.a);
}

Color ToColor(Pixel pixel) {
    const Pixel p = Unmultiplied(pixel);
    return Color32(p >> 16 & 255, p >> 8 & 255, p & 255, p >> 24);
}

Bitmap::Bitmap(int width, int height, const Color& color) {
    Resize(width, height);
    if (color.a > 0) Fill(color);
}

PictureSize Bitmap::SizeOf(std::span<const uint8_t> file) {
    if (IsPng(file)) return SizeOfPng(file);
    return IsJpeg(file) ? SizeOfJpeg(file) : SizeOfVectorFile(file);
}

std::optional<Bitmap> Bitmap::Decode(std::span<const uint8_t> file) {
    const Surface surface = DecodeSurface(file);
    if (!surface) return {};
    return FromUnmultiplied(surface->pixels, surface->w, surface->h, surface->pitch);
}

Bitmap Bitmap::FromUnmultiplied(const void* pixels, int width, int height, int pitch) {
    Bitmap bitmap(width, height);
    for (int y = 0; y < height; ++y) {
        const auto* from =
            reinterpret_cast<const Pixel*>(static_cast<const uint8_t*>(pixels) + ptrdiff_t(y) * pitch);
        std::transform(from, from + width, bitmap.Row(y),
                       [](Pixel p) { return p >> 24 == 255 ? p : Fade(p | 0xFF000000u, int(p >> 24)); });
    }
    return bitmap;
}

void Bitmap::Resize(int width, int height) {
    _width = std::max(width, 0);
    _height = std::max(height, 0);
    _pixels.assign(size_t(_width) * _height, 0);
}

void Bitmap::AddRows(int count) {
    _height += count;
    _pixels.resize(size_t(_width) * _height, 0);
}

bool Bitmap::IsOpaque() const {
    return std::ranges::all_of(_pixels, [](Pixel pixel) { return pixel >> 24 == 255; });
}

void Bitmap::Fill(const Color& color) { std::ranges::fill(_pixels, ToPixel(color)); }

Bitmap Bitmap::Half() const {
    Bitmap half(std::max(_width / 2, 1), std::max(_height / 2, 1));
    for (int y = 0; y < half._height; ++y) {
        const Pixel* upper = Row(std::min(2 * y, _height - 1));
        const Pixel* lower = Row(std::min(2 * y + 1, _height - 1));
        Pixel* out = half.Row(y);
        for (int x = 0; x < half._width; ++x) {
            const int left = std::min(2 * x, _width - 1), right = std::min(2 * x + 1, _width - 1);
            Pixel mean = 0;
            for (const int shift : {0, 8, 16, 24}) {
                const Pixel sum = (upper[left] >> shift & 255) + (upper[right] >> shift & 255) +
                                  (lower[left] >> shift & 255) + (lower[right] >> shift & 255);
                mean |= (sum + 2) / 4 << shift;
            }
            out[x] = mean;
        }
    }
    return half;
}

Bitmap Bitmap::Scaled(int width, int height) const {
    if (IsEmpty() || width <= 0 || height <= 0) return Bitmap(width, height);
    if (width * 2 <= _width && height * 2 <= _height) return Half().Scaled(width, height);

    Bitmap scaled(width, height);
    const PixelSource source{_pixels.data(), _width, 0, 0, _width, _height};
    const float xStep = float(_width) / width, yStep = float(_height) / height;
    for (int y = 0; y < height; ++y) {
        SampleSpan(scaled.Row(y), source, 0.5f * xStep, (y + 0.5f) * yStep, xStep, 0, width);
    }
    return scaled;
}

Bitmap Bitmap::Part(int x, int y, int width, int height) const {
    Bitmap part(width, height);
    const int left = std::max(x, 0), right = std::min(x + width, _width);
    for (int row = std::max(y, 0); row < std::min(y + height, _height) && left < right; ++row) {
        std::copy(Row(row) + left, Row(row) + right, part.Row(row - y) + left - x);
    }
    return part;
}

std::vector<uint8_t> Bitmap::ToPng() const {
    auto pixels = _pixels;
    std::ranges::transform(pixels, pixels.begin(), Unmultiplied);
    return Encode(std::move(pixels), _width, _height, SDL_PIXELFORMAT_ARGB8888,
                  [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SavePNG_RW(surface, to, 0); });
}

std::vector<uint8_t> Bitmap::ToJpeg(int quality) const {
    return Encode(_pixels, _width, _height, SDL_PIXELFORMAT_RGB888, [&](SDL_Surface* surface, SDL_RWops* to) {
        return IMG_SaveJPG_RW(surface, to, 0, quality);
    });
}

void Bitmap::Save(const std::string& path) const {
    const bool isJpeg = path.ends_with(".jpg") || path.ends_with(".jpeg");
    const auto bytes = isJpeg ? ToJpeg() : ToPng();
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    file.close();
    if (!file) throw IOException("Can't write the picture " + path);
}

}  // namespace platform
