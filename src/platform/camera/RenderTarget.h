#pragma once

#include "platform/draw/Painter.h"

namespace platform {

class Bitmap;
class RenderTexture;
class SolidPainter;
class Texture;
struct Matrix4x4;
struct SolidLight;

// The picture that a camera draws: the screen's or a texture's. Features read and change it only through
// this, wherever its pixels lie.
class RenderTarget {
public:
    explicit RenderTarget(Bitmap& picture) : _picture(&picture) {}
    explicit RenderTarget(RenderTexture& texture);

    int Width() const;
    int Height() const;
    Vector2 Size() const { return {float(Width()), float(Height())}; }

    Painter Paint();  // over what is there
    void Begin(SolidPainter& painter, const Rect& viewport, const Matrix4x4& worldToPicture,
               const SolidLight& light);
    void CopyTo(RenderTexture& texture) const;  // which keeps its size
    void Replace(const Texture& texture);
    void Blur(float radius);  // in pixels
    void BeginAbove();        // see PaintQueue

    // Where its pixels lie, for what is done to each of them: one of the two.
    Bitmap* InMemory() const;
    CardPlane* OnCard() const;

private:
    Bitmap* _picture = nullptr;
    RenderTexture* _onCard = nullptr;  // instead
};

}  // namespace platform
