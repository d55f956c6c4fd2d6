#include "platform/effect/Outline.h"

#include <algorithm>

#include "platform/camera/RenderTarget.h"
#include "platform/card/CardPass.h"
#include "platform/card/CardPictures.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

constexpr int c_lineWidth = 2;
constexpr Color c_lineColor{1, 0.93f, 0.55f};

// Colours what lies next to the pixels that are covered; only those at their edge are looked at.
void DrawInMemory(const Bitmap& covered, Bitmap& target, const PlaneArea& area) {
    const Pixel color = ToPixel(c_lineColor);
    for (int y = area.top; y < area.top + area.height; ++y) {
        const Pixel *row = covered.Row(y), *above = covered.Row(y - 1), *below = covered.Row(y + 1);
        for (int x = area.left; x < area.left + area.width; ++x) {
            if (row[x] == 0 || (row[x - 1] != 0 && row[x + 1] != 0 && above[x] != 0 && below[x] != 0))
                continue;
            for (int v = -c_lineWidth; v <= c_lineWidth; ++v) {
                for (int u = -c_lineWidth; u <= c_lineWidth; ++u) {
                    if (covered.Row(y + v)[x + u] == 0) target.Row(y + v)[x + u] = color;
                }
            }
        }
    }
}

constexpr CardPass c_drawOnCard(R"(
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy), last = textureSize(first, 0) - 1;
    int width = int(values[1].x);
    if (texelFetch(first, at, 0).a > 0.0) discard;
    float covered = 0.0;
    for (int y = -width; y <= width; ++y) {
        for (int x = -width; x <= width; ++x)
            covered += texelFetch(first, clamp(at + ivec2(x, y), ivec2(0), last), 0).a;
    }
    if (covered == 0.0) discard;
    result = values[0];
}
)");

}  // namespace

void DrawOutline(RenderTexture& covered, RenderTarget& target, const Rect& area) {
    const int left = std::max(int(area.x), 0), right = std::min(int(area.Max().x), target.Width());
    const int top = std::max(int(area.y), 0), bottom = std::min(int(area.Max().y), target.Height());
    if (CardPlane* plane = target.OnCard()) {
        const Vector4 color{c_lineColor.b, c_lineColor.g, c_lineColor.r, 1};  // as it lies in memory
        return c_drawOnCard.Draw(*plane, {left, top, right - left, bottom - top},
                                 {covered.CanvasOnCard()->texture}, {color, {float(c_lineWidth), 0, 0, 0}});
    }
    DrawInMemory(covered.Picture(), *target.InMemory(),
                 {left + c_lineWidth, top + c_lineWidth, right - left - 2 * c_lineWidth,
                  bottom - top - 2 * c_lineWidth});
}

}  // namespace platform
