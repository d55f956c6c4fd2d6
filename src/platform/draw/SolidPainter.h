#pragma once

#include <cstdint>
#include <vector>

#include "platform/card/CardSolids.h"
#include "platform/draw/Span.h"
#include "platform/math/Color.h"
#include "platform/math/Matrix4x4.h"
#include "platform/math/Rect.h"

namespace platform {

class Bitmap;
class PaintQueue;
class Painter;
struct PixelArea;
class RenderTexture;
struct SolidShape;

// From the camera's space (x right, y up, z forward) to the picture: -1 to 1 across and up, and a depth of 1
// at the near plane and 0 at the far one.
// Vertical, in degrees.
Matrix4x4 PerspectiveProjection(float fieldOfView, float aspect, float near, float far);
Matrix4x4 OrthographicProjection(float halfHeight, float aspect, float near, float far);

struct SolidLight {
    Vector3 direction{-0.4f, -0.8f, 0.45f};  // in which it shines
    Color color = Color::White;
    Color ambient{0.42f, 0.44f, 0.54f};
};

// Draws shaded shapes into a picture; nearer ones hide those behind them. Keep it for the next frame: it
// holds the memory for the depths.
class SolidPainter {
public:
    // Into a part of the picture, over what is there. The matrix is the projection times the world-to-camera
    // matrix.
    void Begin(Bitmap& target, const Rect& viewport, const Matrix4x4& worldToPicture,
               const SolidLight& light);
    void Begin(Bitmap& target, const Matrix4x4& worldToPicture, const SolidLight& light = {});
    void Begin(RenderTexture& target, const Rect& viewport, const Matrix4x4& worldToPicture,
               const SolidLight& light);  // on the graphics card, if the texture lies there

    // Transparent shapes come last, the farthest first. The glow is the share of light that comes from
    // inside.
    void Draw(const SolidShape& shape, const Matrix4x4& placement, const Color& color, float glow = 0);

    // Between a camera's Begin and End, only every fourth pixel of a queue's picture is computed, and the
    // others lie in between. All of the viewport is drawn over, with this colour where nothing stands.
    void Halve(const Color& background);
    void End();

    // Draws a thin dark line with soft borders round everything that stands before something farther.
    // Between the last opaque shape and the first transparent one. A bold one suits the picture of a single
    // figure.
    void DrawEdges(bool isBold = false);

    // Of a part that is drawn by itself, the neighbours' depths are needed for the lines. Those beside it get
    // colours as well, which nobody needs.
    static constexpr int c_rowsAround = 2, c_columnsAround = 8;

private:
    struct View {
        Rect viewport;
        Matrix4x4 worldToPicture;
        SolidLight light;
        Pixel background = 0;  // opaque when the view is halved
    };
    // What a queue keeps.
    struct CoverStep;
    struct ShapeStep;
    struct EdgeStep;
    struct EnlargeStep;
    void KeepView(const View& view);
    static SolidPainter& OfRows(const Painter& painter, const View& view);
    void BeginRows(Pixel* pixels, int width, const View& view, const PixelArea& rows);
    void BeginHalvedRows(int width, const View& view, const PixelArea& rows);
    void Enlarge(Painter& painter) const;
    void Begin(const View& view, int height);
    void SetLight(const SolidLight& light);
    PixelArea AreaOf(const SolidShape& shape, const Matrix4x4& toPicture) const;
    void PutShape(const SolidShape& shape, const Matrix4x4& placement, const Matrix4x4& toPicture,
                  const Color& color, float glow);

    Pixel* RowOf(int y) {
        const bool isOwn = y >= _ownTop && y < _ownBottom;
        return isOwn ? _pixels + size_t(y - _firstRow) * _width : _unseen.data();
    }
    float* DepthsOf(int y) { return _depths.data() + c_margin + size_t(y - _depthTop) * _width; }

    struct Corner {
        float x, y, depth, light;
    };
    struct Projected {
        Vector4 clip;
        float light;
        Corner corner;  // only valid in front of the near plane
    };

    static bool IsOutside(const Matrix4x4& toPicture, float radius);
    float PixelsAcross(const Matrix4x4& toPicture, float radius) const;
    void SetColor(const Color& color, float glow);
    void DrawBall(const Matrix4x4& placement, const Matrix4x4& toPicture);
    template <bool canGleam>  // towards white where it is brightest
    void DrawRow(int y, int left, int right, const auto& depthAndLight);
    size_t FindOutline(const Matrix4x4& toPicture, Vector2 (&outline)[8]) const;
    void DrawSpot(const SolidShape& spot, const Matrix4x4& toPicture);
    Corner ToPicture(const Vector4& clip, float light) const;
    void DrawClipped(const Projected& a, const Projected& b, const Projected& c, bool isTwoSided);
    void DrawTriangle(const Corner& a, const Corner& b, const Corner& c, bool isTwoSided);

    CardView _onCard;              // with a plane when it draws there
    PaintQueue* _queue = nullptr;  // where shapes wait
    const View* _view = nullptr;   // of the shapes there
    uint64_t _viewHash = 0;
    Pixel* _pixels = nullptr;
    int _width = 0;
    int _firstRow = 0;  // that the pixels begin with
    int _left = 0, _top = 0, _right = 0, _bottom = 0;
    Rect _viewport;
    Matrix4x4 _worldToPicture;
    SolidLight _light;
    Vector3 _towardsEye;
    float _pixelsOfUnit = 0;  // at a distance of one
    std::vector<float> _depths;
    int _depthTop = 0;                  // their first row
    static constexpr int c_margin = 8;  // before and behind them, so that each pixel has neighbours
    int _ownTop = 0, _ownBottom = 0;
    std::vector<Pixel> _unseen;  // where the neighbours' colours go
    std::vector<Pixel> _halved;  // the own rows of a halved view
    std::vector<Projected> _projected;
    bool _isMirrored = false;
    bool _isOpaque = true;
    Pixel _darkest = 0, _toBrightest = 0;  // the shape's colour in the shadow, and what full light adds
};

}  // namespace platform
