/*
 * Draws a line of even width and colour around the covered pixels of a picture, leaving those
 * pixels themselves free. On the graphics card one pass writes straight into the target. In memory
 * the lines first go into a picture of their own, which is then painted at the given place.
 */
#include "platform/effect/Outline.h"

#include "platform/camera/RenderTarget.h"
#include "platform/card/CardPass.h"
#include "platform/card/CardPictures.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

constexpr int c_lineWidth = 2;
constexpr Color c_lineColor{1, 0.93f, 0.55f};

// Colours what lies next to the pixels that are covered; only those at their edge are looked at.
void DrawLines(const Bitmap& covered, Bitmap& lines) {
    const Pixel color = ToPixel(c_lineColor);
    // The margin keeps the square around each pixel inside the picture, so covered pixels within
    // two of the border start no line.
    for (int y = c_lineWidth; y < covered.Height() - c_lineWidth; ++y) {
        const Pixel *row = covered.Row(y), *above = covered.Row(y - 1), *below = covered.Row(y + 1);
        for (int x = c_lineWidth; x < covered.Width() - c_lineWidth; ++x) {
            if (row[x] == 0 || (row[x - 1] != 0 && row[x + 1] != 0 && above[x] != 0 && below[x] != 0))
                continue;
            for (int v = -c_lineWidth; v <= c_lineWidth; ++v) {
                for (int u = -c_lineWidth; u <= c_lineWidth; ++u) {
                    if (covered.Row(y + v)[x + u] == 0) lines.Row(y + v)[x + u] = color;
                }
            }
        }
    }
}

// The search runs the other way here: each empty pixel looks for a covered one in the 5 x 5 around
// it. Discarded pixels leave the target as it was.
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

void DrawOutline(RenderTexture& covered, RenderTarget& target, const Rect& place) {
    if (CardPlane* plane = target.OnCard()) {
        const Vector4 color{c_lineColor.b, c_lineColor.g, c_lineColor.r, 1};  // as it lies in memory
        // The covered picture has to be on the card too when the target is, as its plane is used
        // unasked.
        return c_drawOnCard.Draw(*plane, {0, 0, target.Width(), target.Height()},
                                 {covered.CanvasOnCard()->texture}, {color, {float(c_lineWidth), 0, 0, 0}});
    }
    static const auto lines = New<RenderTexture>();
    lines->Resize(covered.Width(), covered.Height());
    // The picture is kept between calls and Resize leaves it alone when the size is the same, so
    // old lines must be wiped.
    lines->Canvas().Fill(Color::Clear);
    DrawLines(covered.Picture(), lines->Canvas());
    target.Paint().DrawTexture(*lines, place);
}

}  // namespace platform
