#include "platform/card/Card.h"
#include "platform/card/CardImage.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/PaintSteps.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/TextBlock.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

void TakeGlyph(CardQuad& quad, const GlyphImage& image, const CardPlace& place, Pixel tint) {
    quad.left = float(place.left);
    quad.top = float(place.top);
    quad.wide = float(image.width);
    quad.high = float(image.height);
    quad.color = quad.rightColor = quad.downColor = tint;
    quad.source = place.texture == 0 ? QuadSource::Atlas : QuadSource::Own;
}

void Strike(Painter& painter, const Letter& letter, Vector2 pen, float size, float advance,
            const Color& color) {
    const float thickness = std::max(size / 16, 1 / painter.Transform().Scale());
    const Color own = letter.hasColor ? Color(letter.color) : color;
    painter.FillRect({pen.x, pen.y - size * 0.33f, advance, thickness},
                     own.WithAlpha(own.a * (letter.hasColor ? color.a : 1)));
}

// One that is missing leaves a frame.
void DrawPicture(Painter& painter, const Letter& letter, Vector2 pen, float size, float advance,
                 const Color& color) {
    const Rect place{pen.x, pen.y - size * 0.88f, advance, size * Font::c_ascent};
    if (letter.sprite) {
        painter.DrawSprite(*letter.sprite, place, Color::White.WithAlpha(color.a));
    } else {
        painter.StrokeRounded({place.x + 1, place.y + 1, place.width - 2, place.height - 2}, size / 6,
                              size / 12, color);
    }
}

}  // namespace

void Painter::DrawText(TextBlock& text, Vector2 at, const Color& color) {
    if (text._letters.empty() || color.a * _opacity <= 0) return;
    // Letters may reach over their lines, a slanted one or its outline.
    const float margin = text.UsedSize() * 0.5f + text._format.outline + text._format.drop;
    const float width = std::max(text._box.x, text._size.x), height = std::max(text._box.y, text._size.y);
    const Rect area{at.x - margin, at.y - margin, width + 2 * margin, height + 2 * margin};
    if (!IsVisible(area)) return;

    const float scale = _transform.Scale();
    if (scale <= 0 || !std::isfinite(scale)) return;
    if (_onCard) OpenMaskOnCard();
    text.DrawGlyphs(scale);
    Font& font = text.UsedFont();
    const Bitmap& page = font.GetTexture()->Picture();
    const SourceStep letters({page.Row(0), page.Width()}, font.Version());
    const Pixel own = Tint(color);

    const bool isCrisp =
        _transform.IsUpright() && std::abs(_transform.right.x - _transform.down.y) < 1e-3f * scale;
    const Vector2 origin = _transform.Apply(at);
    const int left = Maths::RoundToInt(origin.x), top = Maths::RoundToInt(origin.y);
    const auto placeOf = [&](const TextBlock::DrawnGlyph& glyph) {
        return Rect{at.x + glyph.x / scale, at.y + glyph.y / scale, glyph.image.width / scale,
                    glyph.image.height / scale};
    };
    const auto drawOnCard = [&, clip = ClipOnCard()](const TextBlock::DrawnGlyph& glyph, Pixel tint) {
        const GlyphImage& image = glyph.image;
        const Area area{left + glyph.x, top + glyph.y, left + glyph.x + image.width,
                        top + glyph.y + image.height};
        CardImage* onCard = font.OnCard(image);
        if (image.width == 0 || !onCard || (isCrisp && area.And(_clip).IsEmpty())) return;
        const CardPlace place = CardPictures::Instance().Show(*onCard, page.Row(image.top) + image.left,
                                                              page.Width(), image.width, image.height);
        CardQuad quad{.right = {float(image.width), 0},
                      .down = {0, float(image.height)},
                      .place = {float(area.left), float(area.top)}};
        if (!isCrisp) quad = QuadAt(placeOf(glyph));
        TakeGlyph(quad, image, place, tint);
        quad.clip = clip;
        if (_blend == BlendMode::Add) quad.flags = CardQuad::c_addsLight;
        Card::Current()->quads.Add(*_onCard, BlendOnCard(), place.texture) = quad;
    };
    const auto draw = [&](const TextBlock::DrawnGlyph& glyph, Pixel tint) {
        if (_onCard) return drawOnCard(glyph, tint);
        const GlyphImage& image = glyph.image;
        const Rect part{float(image.left), float(image.top), float(image.width), float(image.height)};
        if (!isCrisp) return DrawPart(*font.GetTexture(), placeOf(glyph), part, tint);
        const Area place{left + glyph.x, top + glyph.y, left + glyph.x + image.width,
                         top + glyph.y + image.height};
        Put(PictureStep{letters, part, place, tint, true}, place);
    };
    if (!text._outlines.empty()) {
        const Color outline = text._format.outlineColor;
        const Pixel tint = Tint(outline.WithAlpha(outline.a * color.a));
        if (const int drop = Maths::RoundToInt(text._format.drop * scale); drop > 0) {
            for (auto glyph : text._outlines) glyph.y += drop, draw(glyph, tint);
        }
        for (const auto& glyph : text._outlines) draw(glyph, tint);
    }
    const auto tintOf = [&](const Letter& letter) {
        const Color colored = letter.color;
        return letter.hasColor ? Tint(colored.WithAlpha(colored.a * color.a)) : own;
    };
    for (const auto& glyph : text._glyphs)
        draw(glyph, text._isPlain ? own : tintOf(text._letters[glyph.letter]));
    if (text._isPlain) return;

    for (const auto& line : text._lines) {
        for (size_t i = line.first; i < line.last; ++i) {
            const Letter& letter = text._letters[i];
            if (!letter.isPicture && !letter.isStruck) continue;
            const float size = letter.size * text._shrink, advance = text.AdvanceOf(i);
            const Vector2 pen = at + Vector2{line.x + text._x[i], line.baseline};
            if (letter.isStruck) Strike(*this, letter, pen, size, advance, color);
            if (letter.isPicture) DrawPicture(*this, letter, pen, size, advance, color);
        }
    }
}

}  // namespace platform
