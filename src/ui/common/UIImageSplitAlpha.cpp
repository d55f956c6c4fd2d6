/*
 * Joins a base sprite and an opacity sprite into one new picture, pixel by pixel, and gives it to
 * the image components on the same object. Setters store their value and end in Refresh, which
 * loads what is missing, joins if needed and assigns the result.
 */
#include "ui/common/UIImageSplitAlpha.h"

#include "platform/content/DataAsset.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<UIImageSplitAlpha> s_splitAlphaType;

namespace {

Bitmap PartOf(const Texture& texture, const Rect& part) {
    return texture.Picture().Part(static_cast<int>(part.x), static_cast<int>(part.y),
                                  static_cast<int>(part.width), static_cast<int>(part.height));
}

void LoadOnce(Ref<Sprite>& sprite, const std::string& address) {
    // A sprite that is already there wins over the address. Setting an empty one brings the
    // addressed sprite back at the next Refresh.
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

Bitmap UIImageSplitAlpha::Opacity() const {
    const auto& texture = *_alpha->GetTexture();
    if (!_useBaseUV) return PartOf(texture, _alpha->Part());
    const auto& base = *_base->GetTexture();
    const Vector2 scale(static_cast<float>(texture.Width()) / static_cast<float>(base.Width()),
                        static_cast<float>(texture.Height()) / static_cast<float>(base.Height()));
    // With a base texture 1024 wide and an opacity texture 512 wide, a part at x = 200 of width
    // 100 is read at x = 100 with width 50. The lower bound keeps a tiny part at least one pixel
    // large.
    const Vector2 size = Vector2::Max(_base->Part().Size() * scale, Vector2::One);
    return PartOf(texture, Rect::From(_base->Part().Position() * scale, size));
}

Color UIImageSplitAlpha::Tinted(const Color& color) const {
    if (!_instantiateMaterial) return color;
    const Color lit = color * _colorRate.Get() + Color::White * _powerRate.Get();
    // Opacity is put back before the tint, so the two rates change only the colours, while the
    // tint's own alpha still counts.
    return lit.WithAlpha(color.a) * _color.Get();
}

Ref<Sprite> UIImageSplitAlpha::Joined() const {
    Bitmap picture = PartOf(*_base->GetTexture(), _base->Part());
    const Bitmap opacity = _alpha ? Opacity().Scaled(picture.Width(), picture.Height()) : Bitmap();
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            Color color = picture.At(x, y);
            // The base's own alpha is replaced. A brightness of 0.8 with an alpha of 0.5 gives
            // 0.4.
            if (_alpha) color.a = opacity.At(x, y).r * opacity.At(x, y).a;
            picture.Row(y)[x] = ToPixel(Tinted(color));
        }
    }
    const Rect all = Rect::From({}, _base->Size());
    return New<Sprite>(New<Texture>(std::move(picture)), _base->name, all, _base->Border());
}

void UIImageSplitAlpha::Refresh() {
    LoadOnce(_base, _baseAddress);
    LoadOnce(_alpha, _alphaAddress);
    if (!_base) return;
    // With neither an opacity sprite nor a look of its own, the base is shown as it is, without
    // the cost of a copy.
    const auto picture = _alpha || _instantiateMaterial ? Joined() : _base;
    if (const auto image = GetComponent<Image>()) image->SetSprite(picture);
    if (const auto image = GetComponent<RawImage>()) image->SetOwnTexture(picture->GetTexture());
}

}  // namespace game::ui
