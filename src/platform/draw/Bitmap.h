#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/draw/Span.h"
#include "platform/math/Color.h"

namespace platform {

Pixel ToPixel(const Color& color);
Color ToColor(Pixel pixel);

struct PictureSize {
    int width = 0, height = 0;
};

// A picture in memory; the first row is the top one.
class Bitmap {
public:
    Bitmap() = default;
    Bitmap(int width, int height, const Color& color = Color::Clear);

    // A PNG or JPEG file; none when it is broken, of another kind or larger than any picture of the game.
    static std::optional<Bitmap> Decode(std::span<const uint8_t> file);

    static PictureSize SizeOf(std::span<const uint8_t> file);  // PNG, JPEG or SVG; read from its beginning
    // Of 0xAARRGGBB whose colours are not multiplied by alpha, as files hold them; the pitch is in bytes.
    static Bitmap FromUnmultiplied(const void* pixels, int width, int height, int pitch);

    int Width() const { return _width; }
    int Height() const { return _height; }
    bool IsEmpty() const { return _pixels.empty(); }
    bool IsOpaque() const;
    Pixel* Row(int y) { return _pixels.data() + size_t(y) * _width; }
    const Pixel* Row(int y) const { return _pixels.data() + size_t(y) * _width; }
    Color At(int x, int y) const { return ToColor(Row(y)[x]); }

    void Resize(int width, int height);  // what was there is gone
    // More rows below, which stay where they are as long as there is room.
    void AddRows(int count);
    void MakeRoom(int rows) { _pixels.reserve(size_t(_width) * rows); }
    void Fill(const Color& color);
    Bitmap Half() const;                         // each pixel the mean of four
    Bitmap Scaled(int width, int height) const;  // smooth in both directions
    Bitmap Part(int x, int y, int width, int height) const;

    std::vector<uint8_t> ToPng() const;
    std::vector<uint8_t> ToJpeg(int quality = 90) const;  // over black where it is transparent
    void Save(const std::string& path) const;             // by its ending, .jpg or .png

private:
    int _width = 0;
    int _height = 0;
    std::vector<Pixel> _pixels;
};

}  // namespace platform
