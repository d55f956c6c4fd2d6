#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/math/Rect.h"
#include "platform/object/Object.h"

namespace platform {

enum class TextureWrap { Clamp, Repeat };

// A picture that can be drawn.
class Texture : public Object {
public:
    explicit Texture(Bitmap bitmap, std::string name = {});

    // PNG or JPEG. What can't be read gives a warning and a picture that shows it.
    static Ref<Texture> FromFile(const std::string& path);
    static Ref<Texture> FromBytes(std::span<const uint8_t> file, std::string name);

    int Width() const { return _bitmap.Width(); }
    int Height() const { return _bitmap.Height(); }
    bool IsPlaceholder() const { return _isPlaceholder; }
    bool IsOpaque() const { return _isOpaque; }

    const Bitmap& Picture() const { return _bitmap; }
    void SetPicture(Bitmap bitmap);

    // The pixels of a part, from a smaller copy when it is drawn at less than half its size; the part is
    // adapted.
    PixelSource Source(Rect& part, float texelsPerPixel);

    std::string name;
    TextureWrap wrap = TextureWrap::Clamp;

protected:
    Bitmap& Changed();  // to draw into: smaller copies are made anew when needed

private:
    const Bitmap& Smaller(int level);

    Bitmap _bitmap;
    std::vector<Bitmap> _smaller;  // each half the size of the one before
    bool _isPlaceholder = false;
    bool _isOpaque = false;
};

// A picture that is drawn into. Without a size it holds no memory.
class RenderTexture final : public Texture {
public:
    explicit RenderTexture(int width = 0, int height = 0, std::string name = {});

    bool IsCreated() const { return !Picture().IsEmpty(); }
    void Resize(int width, int height);  // transparent afterwards, unless it has this size
    void Release() { Resize(0, 0); }
    Ref<RenderTexture> Copy(int width, int height) const;

    Bitmap& Canvas() { return Changed(); }
};

}  // namespace platform
