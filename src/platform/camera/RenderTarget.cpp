#include "platform/camera/RenderTarget.h"

#include "platform/draw/Bitmap.h"
#include "platform/draw/PaintQueue.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/Texture.h"
#include "platform/effect/Blur.h"

namespace platform {

namespace {

// The target keeps its size, and its memory, since this is done for every frame.
void Copy(const Bitmap& source, Bitmap& target) {
    const int width = target.Width(), height = target.Height();
    if (source.Width() == width && source.Height() == height) {
        target = source;
        return;
    }
    if (source.IsEmpty() || target.IsEmpty()) return;
    const float x = float(source.Width()) / float(width), y = float(source.Height()) / float(height);
    if (x > 2 || y > 2) {
        target = source.Scaled(width, height);
        return;
    }
    const PixelSource pixels{source.Row(0), source.Width(), 0, 0, source.Width(), source.Height()};
    for (int row = 0; row < height; ++row)
        SampleSpan(target.Row(row), pixels, x / 2, (float(row) + 0.5f) * y, x, 0, width);
}

void Stretch(Texture& source, RenderTexture& target) {
    Painter painter(target);
    painter.Clear(Color::Clear);
    painter.DrawTexture(source, {0, 0, float(target.Width()), float(target.Height())});
}

}  // namespace

RenderTarget::RenderTarget(RenderTexture& texture) {
    if (texture.CanvasOnCard()) {
        _onCard = &texture;
    } else {
        _picture = &texture.Canvas();
    }
}

Bitmap* RenderTarget::InMemory() const {
    if (_picture) PaintQueue::DrawNow(*_picture);
    return _picture;
}
CardPlane* RenderTarget::OnCard() const { return _onCard ? _onCard->CanvasOnCard() : nullptr; }

int RenderTarget::Width() const { return _onCard ? _onCard->Width() : _picture->Width(); }
int RenderTarget::Height() const { return _onCard ? _onCard->Height() : _picture->Height(); }

Painter RenderTarget::Paint() { return _onCard ? Painter(*_onCard) : Painter(*_picture); }

void RenderTarget::Begin(SolidPainter& painter, const Rect& viewport, const Matrix4x4& worldToPicture,
                         const SolidLight& light) {
    _onCard ? painter.Begin(*_onCard, viewport, worldToPicture, light)
            : painter.Begin(*_picture, viewport, worldToPicture, light);
}

void RenderTarget::CopyTo(RenderTexture& texture) const {
    _onCard ? Stretch(*_onCard, texture) : Copy(*InMemory(), texture.Canvas());
}
void RenderTarget::Replace(const Texture& texture) {
    _onCard ? Stretch(const_cast<Texture&>(texture), *_onCard) : Copy(texture.Picture(), *InMemory());
}
void RenderTarget::BeginAbove() {
    if (PaintQueue* queue = _picture ? PaintQueue::Of(*_picture) : nullptr) queue->BeginAbove();
}
void RenderTarget::Blur(float radius) {
    if (_onCard) return platform::Blur(*OnCard(), radius);
    platform::Blur(*InMemory(), {0, 0, float(Width()), float(Height())}, radius);
}

}  // namespace platform
