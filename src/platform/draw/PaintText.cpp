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

// Draws the parts of one text.
class Painter::TextPen {
public:
    TextPen(Painter& painter, const TextBlock& text, Vector2 at, const Color& color)
        : _painter(painter), _text(text), _at(at), _color(color) {}

    void DrawOutlines() const {
        if (_text._outlines.empty()) return;
        const Pixel tint = TintOf(_text._format.outlineColor);
        if (const int drop = Maths::RoundToInt(_text._format.drop * _scale); drop > 0) {
            for (auto glyph : _text._outlines) glyph.y += drop, Draw(glyph, tint);
        }
        for (const auto& glyph : _text._outlines) Draw(glyph, tint);
    }

    void DrawLetters() const {
        const Pixel usual = _painter.Tint(_color);
        for (const auto& glyph : _text._glyphs) {
            const bool hasColor = !_text._isPlain && _text._letters[glyph.letter].hasColor;
            Draw(glyph, hasColor ? TintOf(_text._letters[glyph.letter].color) : usual);
        }
    }

    void DrawStrikesAndPictures() const {
        if (_text._isPlain) return;
        for (const auto& line : _text._lines) {
            for (size_t i = line.first; i < line.last; ++i) {
                const Letter& letter = _text._letters[i];
                if (!letter.isPicture && !letter.isStruck) continue;
                const float size = letter.size * _text._shrink, advance = _text.AdvanceOf(i);
                const Vector2 pen = _at + Vector2{line.x + _text._x[i], line.baseline};
                if (letter.isStruck) Strike(_painter, letter, pen, size, advance, _color);
                if (letter.isPicture) DrawPicture(_painter, letter, pen, size, advance, _color);
            }
        }
    }

private:
    using Glyph = TextBlock::DrawnGlyph;

    void Draw(const Glyph& glyph, Pixel tint) const {
        if (_painter._onCard) return DrawOnCard(glyph, tint);
        const GlyphImage& image = glyph.image;
        const Rect part{float(image.left), float(image.top), float(image.width), float(image.height)};
        if (!_isCrisp) return _painter.DrawPart(*_font.GetTexture(), PlaceOf(glyph), part, tint);
        const Area place = PixelsOf(glyph);
        _painter.Put(PictureStep{_letters, part, place, tint, true}, place);
    }

    void DrawOnCard(const Glyph& glyph, Pixel tint) const {
        const GlyphImage& image = glyph.image;
        const Area area = PixelsOf(glyph);
        CardImage* onCard = _font.OnCard(image);
        if (image.width == 0 || !onCard || (_isCrisp && area.And(_painter._clip).IsEmpty())) return;
        const CardPlace place = CardPictures::Instance().Show(*onCard, _page.Row(image.top) + image.left,
                                                              _page.Width(), image.width, image.height);
        CardQuad quad{.right = {float(image.width), 0},
                      .down = {0, float(image.height)},
                      .place = {float(area.left), float(area.top)}};
        if (!_isCrisp) quad = _painter.QuadAt(PlaceOf(glyph));
        TakeGlyph(quad, image, place, tint);
        quad.clip = _clipOnCard;
        if (_painter._blend == BlendMode::Add) quad.flags = CardQuad::c_addsLight;
        Card::Current()->quads.Add(*_painter._onCard, _painter.BlendOnCard(), place.texture) = quad;
    }

    Area PixelsOf(const Glyph& glyph) const {
        const int left = _left + glyph.x, top = _top + glyph.y;
        return {left, top, left + glyph.image.width, top + glyph.image.height};
    }
    Rect PlaceOf(const Glyph& glyph) const {
        return {_at.x + glyph.x / _scale, _at.y + glyph.y / _scale, glyph.image.width / _scale,
                glyph.image.height / _scale};
    }
    Pixel TintOf(const Color& own) const { return _painter.Tint(own.WithAlpha(own.a * _color.a)); }

    Painter& _painter;
    const TextBlock& _text;
    const Vector2 _at;
    const Color& _color;

    Font& _font = _text.UsedFont();
    const Bitmap& _page = _font.GetTexture()->Picture();
    const SourceStep _letters{{_page.Row(0), _page.Width()}, _font.Version()};
    const std::array<int16_t, 4> _clipOnCard = _painter.ClipOnCard();

    const Transform2D& _transform = _painter._transform;
    const float _scale = _transform.Scale();
    const bool _isCrisp =  // pixel by pixel, as the font has drawn them
        _transform.IsUpright() && std::abs(_transform.right.x - _transform.down.y) < 1e-3f * _scale;
    const int _left = Maths::RoundToInt(_transform.Apply(_at).x);
    const int _top = Maths::RoundToInt(_transform.Apply(_at).y);
};

void Painter::DrawText(TextBlock& text, Vector2 at, const Color& color) {
    if (text._letters.empty() || color.a * _opacity <= 0) return;
    // Letters may reach over their lines, a slanted one or its outline.
    const float margin = text.UsedSize() * 0.5f + text._format.outline + text._format.drop;
    const float width = std::max(text._box.x, text._size.x), height = std::max(text._box.y, text._size.y);
    if (!IsVisible({at.x - margin, at.y - margin, width + 2 * margin, height + 2 * margin})) return;
    const float scale = _transform.Scale();
    if (scale <= 0 || !std::isfinite(scale)) return;

    if (_onCard) OpenMaskOnCard();
    text.DrawGlyphs(scale);
    const TextPen pen(*this, text, at, color);
    pen.DrawOutlines();
    pen.DrawLetters();
    pen.DrawStrikesAndPictures();
}

}  // namespace platform
