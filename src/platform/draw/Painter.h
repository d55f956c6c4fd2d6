#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "platform/card/CardQuad.h"
#include "platform/draw/Span.h"
#include "platform/math/Color.h"
#include "platform/math/Rect.h"

namespace platform {

class Bitmap;
class PaintQueue;
struct CardPlane;
struct PictureEffect;
class RenderTexture;
class Sprite;
class TextBlock;
class Texture;

// Where drawings land: the pixel of a point x, y is origin + right * x + down * y. Pictures count from the
// top left.
struct Transform2D {
    Vector2 right{1, 0};
    Vector2 down{0, 1};
    Vector2 origin;

    static constexpr Transform2D At(Vector2 origin, float scale = 1) {
        return {{scale, 0}, {0, scale}, origin};
    }

    constexpr Vector2 Apply(Vector2 p) const { return origin + right * p.x + down * p.y; }
    constexpr Transform2D operator*(const Transform2D& inner) const {
        return {right * inner.right.x + down * inner.right.y, right * inner.down.x + down * inner.down.y,
                Apply(inner.origin)};
    }
    constexpr bool IsUpright() const { return right.y == 0 && down.x == 0 && right.x > 0 && down.y > 0; }
    float Scale() const;  // how much larger an area's sides become
    constexpr bool operator==(const Transform2D& o) const {
        return right.Equals(o.right) && down.Equals(o.down) && origin.Equals(o.origin);
    }
};

// A part of a picture in whole pixels.
struct PixelArea {
    int left, top, right, bottom;
    bool IsEmpty() const { return left >= right || top >= bottom; }
    PixelArea And(const PixelArea& o) const;
};

struct DrawVertex {
    Vector2 position;
    Vector2 uv;  // 0 to 1 from the texture's top left
    Color32 color{255, 255, 255};
};

// Which part of an image is shown, for gauges.
enum class FillMethod : uint8_t { None, Horizontal, Vertical, Radial };
struct ImageFill {
    FillMethod method = FillMethod::None;
    float amount = 1;          // 0 to 1
    bool fromEnd = false;      // from the right, from the top, against the clock
    float startAngle = 90.0f;  // of a radial fill, in degrees from the right against the clock
};

// Draws into a picture: the same for a window, a render texture and a file. What lies on the graphics card is
// drawn there.
class Painter {
public:
    explicit Painter(Bitmap& target);
    explicit Painter(RenderTexture& target);
    ~Painter();
    Painter(const Painter&) = delete;

    int Width() const { return _width; }
    int Height() const { return _height; }

    // These hold for the drawings that follow.
    void SetTransform(const Transform2D& transform) { _transform = transform; }
    const Transform2D& Transform() const { return _transform; }
    void SetOpacity(float opacity) { _opacity = opacity; }
    float Opacity() const { return _opacity; }
    void SetBlend(BlendMode blend) { _blend = blend; }

    // While it lives, nothing is drawn outside of the area, nor outside of the clips around it.
    class [[nodiscard]] Clip;
    bool IsVisible(const Rect& area) const;

    void Clear(const Color& color);
    void FillRect(const Rect& area, const Color& color);
    void FillRounded(const Rect& area, float radius, const Color& color) {
        FillRounded(area, radius, color, color);
    }
    void FillRounded(const Rect& area, float radius, const Color& top, const Color& bottom);
    void StrokeRounded(const Rect& area, float radius, float width, const Color& color);  // inside the area
    // Reaches out by softness.
    void DrawShadow(const Rect& area, float radius, float softness, const Color& color);

    void DrawTexture(Texture& texture, const Rect& to, const Color& tint = Color::White);
    // A part of 0 to 1.
    void DrawTexture(Texture& texture, const Rect& to, const Rect& uv, const Color& tint);
    void DrawTexture(Texture& texture, const Rect& to, const Rect& uv, const Color& tint,
                     const PictureEffect& effect);
    // Edges of a sprite with a border keep their size. Sizes count in texels times scale.
    void DrawSprite(const Sprite& sprite, const Rect& to, const Color& tint = Color::White,
                    float borderScale = 1, const ImageFill& fill = {});
    void DrawTiled(const Sprite& sprite, const Rect& to, const Color& tint, float scale = 1);
    void DrawMesh(std::span<const DrawVertex> vertices, std::span<const uint16_t> triangles,
                  Texture* texture);
    void DrawText(TextBlock& text, Vector2 at, const Color& color = Color::White);

    // What is drawn in between is kept apart, and lands together: where the mask's drawings are opaque, or
    // where they are not when it is inverted. Without BeginMask all of it lands.
    void BeginLayer(const Rect& area);
    void BeginMask(bool isInverted = false);
    void EndLayer(float opacity = 1);

private:
    friend class PaintQueue;
    friend class SolidPainter;
    using Area = PixelArea;

    // What all comes down to, in memory: done at once, or kept by a queue. See PaintSteps.h.
    struct FillStep;
    struct PolygonStep;
    struct RoundStep;
    struct SourceStep;
    struct PictureStep;
    struct TurnedPictureStep;
    struct TriangleStep;
    struct EffectStep;
    struct LayerStep;
    struct MaskStep;
    struct LayerEndStep;
    template <class Step>
    void Put(const Step& step, const Area& area, bool isHiding = false);

    struct Layer {
        Area area{}, outerClip{};
        CardPlane *contentOnCard = nullptr, *maskOnCard = nullptr, *outerOnCard = nullptr;
        std::optional<CardQuad> plateAsMask;  // as long as the mask is nothing more
        bool isMasked = false, isInverted = false;
        float outerOpacity = 1;
        BlendMode outerBlend = BlendMode::Normal;
    };
    class TextPen;
    struct LayerInMemory {
        std::unique_ptr<Bitmap> content, mask;
        Area area{};
        bool isInverted = false;
        Pixel* outerPixels = nullptr;
        int outerPitch = 0, outerLeft = 0, outerTop = 0;
    };

    Painter(Bitmap& target, const Area& clip);  // draws at once

    Pixel* At(int x, int y) const { return _pixels + ptrdiff_t(y - _top) * _pitch + (x - _left); }
    void SetPlane(Bitmap& bitmap, int left, int top);
    void OpenLayer(const Area& area);
    void OpenMask(bool isInverted);
    void CloseLayer(Pixel tint);

    Area PixelsOf(const Rect& area) const;    // an upright area's, as drawn
    Area AreaAround(const Rect& area) const;  // all that it may touch
    Pixel Tint(const Color& color) const;
    void FillRound(RoundStep shape, const Color& top, const Color& bottom);
    void FillPolygon(std::span<const Vector2> points, Pixel color);
    void DrawPart(Texture& texture, const Rect& to, const Rect& texels, Pixel tint);
    void DrawTriangle(const DrawVertex* const corners[3], const SourceStep& source, Vector2 size);
    void DrawPie(const Sprite& sprite, const Rect& to, const Color& tint, const ImageFill& fill);

    // The same on the card, where it differs; see card/PaintOnCard.cpp.
    CardQuad QuadAt(const Rect& area) const;
    std::array<int16_t, 4> ClipOnCard() const;
    // What adds light is told apart by its quad, so that both are drawn together.
    BlendMode BlendOnCard() const { return _blend == BlendMode::Add ? BlendMode::Normal : _blend; }
    void AddQuad(const CardQuad& quad, unsigned texture = 0, unsigned mask = 0);
    void ClearOnCard(Pixel color);
    void FillOnCard(const Rect& area, QuadShape shape, float radius, float width, const Color& top,
                    const Color& bottom);
    void DrawPartOnCard(Texture& texture, const Rect& to, const Rect& texels, float texelsPerPixel,
                        Pixel tint);
    void DrawMeshOnCard(std::span<const DrawVertex> vertices, std::span<const uint16_t> triangles,
                        Texture* texture);
    CardPlane* OpenLayerOnCard(const Area& area);
    void OpenMaskOnCard();  // when a mask is more than a plate
    void CloseLayerOnCard(const Layer& layer, Pixel tint);

    CardPlane* _onCard = nullptr;  // that is drawn into now, or the pixels in memory
    Pixel* _pixels = nullptr;
    int _pitch = 0, _left = 0, _top = 0;
    int _width = 0, _height = 0;

    Transform2D _transform;
    float _opacity = 1;
    BlendMode _blend = BlendMode::Normal;
    Area _clip{};
    PaintQueue* _queue = nullptr;  // where drawings wait
    std::vector<Layer> _layers;
    std::vector<LayerInMemory> _layersInMemory;
};

class Painter::Clip final {
public:
    Clip(Painter& painter, const Rect& area);
    ~Clip() { _painter._clip = _outer; }
    Clip(const Clip&) = delete;

private:
    Painter& _painter;
    Area _outer;
};

}  // namespace platform
