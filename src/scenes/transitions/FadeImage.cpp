/*
 * Draws a coloured cover whose opacity is worked out corner by corner from a mask. The setters and
 * the late update send the fields to the material through WriteValues, and Cover reads them from
 * there for the vertices that BuildMesh lays out. OnCreated makes the material; before that, or
 * when the shader isn't found, values stay in the fields and nothing is written.
 */
#include "scenes/transitions/FadeImage.h"

#include <cmath>

#include "platform/camera/Shader.h"
#include "platform/draw/Sprite.h"
#include "platform/math/Maths.h"
#include "platform/template/Template.h"

namespace game::scenes {

namespace {

constexpr const char* c_fadeShader = "Hidden/Fade Alpha";

constexpr float c_softness = 0.3f;  // of the edge between covered and open, as a share of the mask's shades
// Cover works at the corners of the mesh, so this grid decides how finely a mask can show.
constexpr int c_columns = 54, c_rows = 96;

// How light the mask is at a place, 0 to 1, between its pixels too. Its edge goes on outside.
float ShadeAt(const Bitmap& mask, Vector2 uv) {
    // The mask must not be empty, which Cover checks first. With a width of 5, a uv.x of 0.6 gives
    // 0.6 * 4 = 2.4, so columns 2 and 3 are mixed with 0.4 of the latter.
    const float x = std::clamp(uv.x, 0.0f, 1.0f) * (mask.Width() - 1);
    const float y = std::clamp(uv.y, 0.0f, 1.0f) * (mask.Height() - 1);
    const int left = int(x), top = int(y);
    // At the last column or row there is no neighbour, so the pixel is mixed with itself.
    const int right = std::min(left + 1, mask.Width() - 1), bottom = std::min(top + 1, mask.Height() - 1);
    const float upper = std::lerp(mask.At(left, top).g, mask.At(right, top).g, x - left);
    const float lower = std::lerp(mask.At(left, bottom).g, mask.At(right, bottom).g, x - left);
    return std::lerp(upper, lower, y - top);
}

// Where the mask, moved, turned and scaled around the middle, has what is seen at a place.
Vector2 PlaceOnMask(const Material& material, Vector2 uv) {
    static const int positionX = PropertyId("_PositionX"), positionY = PropertyId("_PositionY");
    static const int rotate = PropertyId("_Rotate");
    static const int scaleX = PropertyId("_ScaleX"), scaleY = PropertyId("_ScaleY");
    const float x = uv.x - 0.5f - material.GetFloat(positionX);
    // Added where x is subtracted, because uv.y runs against the height of the mesh. An offset of
    // 0.25 puts the middle of the mask at uv.y 0.25, which is three quarters up.
    const float y = uv.y - 0.5f + material.GetFloat(positionY);
    const float turn = material.GetFloat(rotate);
    const float cosine = std::cos(turn), sine = std::sin(turn);
    // A scale of 0 would divide by zero. It gives 0 instead, so that the whole axis reads the
    // middle of the mask. A scale of 2 halves the distance, and the mask looks twice as large.
    const auto divided = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
    return {divided(x * cosine - y * sine, material.GetFloat(scaleX)) + 0.5f,
            divided(x * sine + y * cosine, material.GetFloat(scaleY)) + 0.5f};
}

// A range of 1 lets everything be seen.
void Cover(const Material& material, MeshVertex& corner) {
    static const int range = PropertyId("_Range"), maskTexture = PropertyId("_MaskTex");
    static const int tint = PropertyId("_Color");
    float covered = 1 - material.GetFloat(range);
    if (const auto mask = material.GetTexture(maskTexture); mask && !mask->Picture().IsEmpty()) {
        const float shade = ShadeAt(mask->Picture(), PlaceOnMask(material, corner.uv));
        // The factor 1 + c_softness lets the soft edge pass over all shades. Half covered gives
        // 0.5 * 1.3 = 0.65: shade 0.35 is fully covered, 0.5 half, 0.65 open. At 0 even black
        // stays open, and at 1 even white is covered. The clamp below cuts off what lies beyond.
        covered = (covered * (1 + c_softness) - shade) / c_softness;
    }
    const auto color = material.GetColor(tint);
    corner.color = color.WithAlpha(color.a * std::clamp(covered, 0.0f, 1.0f));
}
const Shader s_fadeAlpha{c_fadeShader, &Cover};

}  // namespace

static const ComponentType<FadeImage> s_fadeImage;

Ptr<Texture> FadeImage::TextureOf(const Ptr<Image>& image) {
    return image && image->GetSprite() ? image->GetSprite()->GetTexture() : nullptr;
}

void FadeImage::SetUpMaterial() {
    const std::string name = _shader->empty() ? c_fadeShader : _shader.Get();
    // An unknown name leaves no material, and the methods that write to it check for that.
    _materialInstance = Shader::Find(name) ? New<Material>(name) : nullptr;
    SetMaterial(_materialInstance);
}

void FadeImage::OnCreated() {
    MeshGraphic::OnCreated();
    SetUpMaterial();
    if (!_materialInstance) return;
    _materialInstance->SetTexture("_BGTex", TextureOf(_background));
    _materialInstance->SetTexture("_MaskTex", TextureOf(_mask));
    _materialInstance->SetColor("_Color", GetColor());
    WriteValues();
}

void FadeImage::WriteValues() {
    if (!_materialInstance) return;
    // Turned around here and back again in Cover, since the material counts how much is open and
    // the field how much is covered.
    _materialInstance->SetFloat("_Range", 1 - _cutoutRange);
    _materialInstance->SetFloat("_PositionX", _offset->x);
    _materialInstance->SetFloat("_PositionY", _offset->y);
    // From degrees to radians, as the sine and cosine in PlaceOnMask need: 90 becomes about
    // 1.5708.
    _materialInstance->SetFloat("_Rotate", _rotate * 0.017453292f);
    _materialInstance->SetFloat("_ScaleX", _scale->x);
    _materialInstance->SetFloat("_ScaleY", _scale->y);
}

void FadeImage::SetRange(float range) {
    _cutoutRange = range;
    WriteValues();
}
void FadeImage::SetOffset(Vector2 offset) {
    _offset = offset;
    WriteValues();
}
void FadeImage::SetRotate(float degrees) {
    _rotate = degrees;
    WriteValues();
}
void FadeImage::SetScale(Vector2 scale) {
    _scale = scale;
    WriteValues();
}
void FadeImage::SetColor(const Color& color) {
    // The base keeps the colour, so one set before there is a material isn't lost: OnCreated reads
    // it back with GetColor.
    Graphic::SetColor(color);
    if (_materialInstance) _materialInstance->SetColor("_Color", color);
}
// Merely stores the name. SetUpMaterial reads it once, in OnCreated, so a later change has no
// effect on the material.
void FadeImage::SetShader(std::string name) { _shader = std::move(name); }

void FadeImage::OnDestroyed() {
    // The graphic lets go of the material before it is destroyed, and the member is emptied so
    // that a late WriteValues finds none.
    SetMaterial(nullptr);
    if (const auto material = std::exchange(_materialInstance, nullptr)) material->Destroy();
    MeshGraphic::OnDestroyed();
}

// Fine enough for the edge of a mask.
void FadeImage::BuildMesh(MeshBuilder& mesh) {
    const auto area = GetRectangle()->Area();
    // Without a mask the corners share one opacity, so a single rectangle will do.
    const int columns = _mask ? c_columns : 1, rows = _mask ? c_rows : 1;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const float x = float(column) / columns, y = float(row) / rows;
            mesh.AddVertex(
                {.position = {area.x + area.width * x, area.y + area.height * y}, .uv = {x, 1 - y}});
            if (row == 0 || column == 0) continue;
            // Indices count along the rows, columns + 1 to each. With 54 columns, row 1 and column
            // 1 give last = 56 and below = 1, so the cell is made of 0, 1, 55 and 56. The first
            // row and column add corners but close no cell.
            const int last = row * (columns + 1) + column, below = last - columns - 1;
            mesh.AddTriangle(below - 1, last - 1, last);
            mesh.AddTriangle(last, below, below - 1);
        }
    }
}

}  // namespace game::scenes
