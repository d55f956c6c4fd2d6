#pragma once

#include <cstdint>
#include <vector>

#include "platform/card/CardPass.h"
#include "platform/draw/Span.h"
#include "platform/math/Matrix4x4.h"
#include "platform/math/Rect.h"

namespace platform {

struct CardPlane;
struct SolidLight;
struct SolidShape;

// Where the shapes of one painter go, and how they are seen and lit.
struct CardView {
    uint32_t number = 0;  // tells it from others
    CardPlane* plane = nullptr;
    Matrix4x4 toPlane;  // from the world: -1 to 1 to the right and down over the whole plane
    Vector3 light, towardsEye;
    PlaneArea area;  // nothing is drawn outside
};

// A shape in its place, as the card reads it.
struct CardSolid {
    float placement[3][4];
    Pixel darkest, toBrightest;
    float sharpness = 0, core = 0;  // of a spot; otherwise whether it has two sides, and is mottled
};

// Collects shaded shapes and hands them to the card together: the opaque ones by their kind, what lies over
// them in its order.
class CardSolids {
public:
    void BeginContext();

    static CardView ViewOf(CardPlane& plane, const Rect& viewport, const Matrix4x4& worldToPicture,
                           const Vector3& light, const Vector3& towardsEye);
    void Begin(const CardView& view);  // nothing stands there yet
    void Add(const CardView& view, const SolidShape& shape, const Matrix4x4& placement, Pixel darkest,
             Pixel toBrightest, bool isOpaque, bool isBall);
    void DrawEdges(const CardView& view, bool isBold);
    void Flush();

private:
    enum class Kind : uint8_t { Ball, Spot, Shape };
    struct Item {
        Kind kind;
        uint32_t shape = 0;
    };
    struct View {
        unsigned program = 0;
        int toPlane = 0, light = 0, towardsEye = 0, size = 0;
    };

    void Use(const CardView& view);
    void BindPlane() const;
    void UseProgram(const View& program) const;
    void SendSolids();
    void PointAt(unsigned arrays, unsigned firstAttribute, size_t solid) const;
    void DrawSquares(const View& program, size_t first, size_t count);
    void DrawShapes(uint32_t shape, size_t first, size_t count);

    CardView _view;
    std::vector<CardSolid> _balls, _shapes, _over, _sorted;
    std::vector<uint32_t> _shapeNumbers;  // of each of the shapes
    std::vector<uint32_t> _kinds;  // each number once, the first one first: of two in one plane it is seen
    std::vector<Item> _overItems;

    View _ballProgram, _spotProgram, _shapeProgram;
    unsigned _squareArrays = 0, _shapeArrays = 0, _buffer = 0;
    size_t _used = 0, _start = 0;  // of the buffer, in solids
};

}  // namespace platform
