#pragma once

#include "platform/draw/Painter.h"

namespace platform {

class Bitmap;
class RenderTexture;
class Texture;

// The picture that a camera draws: the screen's or a texture's. Features read and change it only through
// this, wherever its pixels lie.
class RenderTarget {
public:
    explicit RenderTarget(Bitmap& picture) : _picture(picture) {}

    int Width() const;
    int Height() const;
    Vector2 Size() const { return {float(Width()), float(Height())}; }

    Painter Paint() { return Painter(_picture); }  // over what is there
    void CopyTo(RenderTexture& texture) const;     // which keeps its size
    void Replace(const Texture& texture);
    void Blur(float radius);  // in pixels

private:
    Bitmap& _picture;
};

}  // namespace platform
