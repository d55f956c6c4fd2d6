#include "platform/camera/RenderTarget.h"

#include "platform/draw/Bitmap.h"
#include "platform/draw/Blur.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

void Copy(const Bitmap& source, Bitmap& target) {
    const bool isSameSize = source.Width() == target.Width() && source.Height() == target.Height();
    target = isSameSize ? source : source.Scaled(target.Width(), target.Height());
}

}  // namespace

int RenderTarget::Width() const { return _picture.Width(); }
int RenderTarget::Height() const { return _picture.Height(); }
void RenderTarget::CopyTo(RenderTexture& texture) const { Copy(_picture, texture.Canvas()); }
void RenderTarget::Replace(const Texture& texture) { Copy(texture.Picture(), _picture); }
void RenderTarget::Blur(float radius) {
    platform::Blur(_picture, {0, 0, float(Width()), float(Height())}, radius);
}

}  // namespace platform
