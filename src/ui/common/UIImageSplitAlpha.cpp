#include "ui/common/UIImageSplitAlpha.h"

#include "platform/content/DataAsset.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<UIImageSplitAlpha> s_splitAlphaType;

namespace {

Bitmap PictureOf(const Sprite& sprite) {
    const Rect& part = sprite.Part();
    return sprite.GetTexture()->Picture().Part(static_cast<int>(part.x), static_cast<int>(part.y),
                                               static_cast<int>(part.width), static_cast<int>(part.height));
}

Bitmap Joined(Bitmap base, const Bitmap& alpha) {
    const Bitmap mask = alpha.Scaled(base.Width(), base.Height());
    for (int y = 0; y < base.Height(); ++y) {
        for (int x = 0; x < base.Width(); ++x) {
            const Color opacity = mask.At(x, y);
            base.Row(y)[x] = ToPixel(base.At(x, y).WithAlpha(opacity.r * opacity.a));
        }
    }
    return base;
}

void LoadOnce(Ref<Sprite>& sprite, const std::string& address) {
    if (sprite || address.empty()) return;
    sprite = Ref<Sprite>::Share(Cast<Sprite>(LoadContent(address, TypeOf<Sprite>())));
}

}  // namespace

void UIImageSplitAlpha::SetBase(Ref<Sprite> base) {
    _base = std::move(base);
    Refresh();
}

void UIImageSplitAlpha::SetAlpha(Ref<Sprite> alpha) {
    _alpha = std::move(alpha);
    Refresh();
}

void UIImageSplitAlpha::SetColor(const Color& color) {
    _color = color;
    if (const auto graphic = GetComponent<Graphic>()) graphic->SetColor(color);
}

void UIImageSplitAlpha::Refresh() {
    LoadOnce(_base, _baseAddress);
    LoadOnce(_alpha, _alphaAddress);
    SetColor(_color);
    if (!_base) return;
    auto picture = _base;
    if (_alpha)
        picture = New<Sprite>(New<Texture>(Joined(PictureOf(*_base), PictureOf(*_alpha))), _base->name);
    if (const auto image = GetComponent<Image>()) image->SetSprite(picture);
    if (const auto image = GetComponent<RawImage>()) image->SetOwnTexture(picture->GetTexture());
}

}  // namespace game::ui
