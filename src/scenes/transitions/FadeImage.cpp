#include "scenes/transitions/FadeImage.h"

#include "platform/camera/Shader.h"
#include "platform/math/Maths.h"
#include "platform/template/Template.h"

namespace game::scenes {

namespace {

constexpr const char* c_fadeShader = "Hidden/Fade Alpha";

// A range of 1 lets everything be seen.
void Cover(const Material& material, MeshVertex& corner) {
    const auto color = material.GetColor("_Color");
    corner.color = color.WithAlpha(color.a * std::clamp(1 - material.GetFloat("_Range"), 0.0f, 1.0f));
}
const Shader s_fadeAlpha{c_fadeShader, &Cover};

}  // namespace

static const ComponentType<FadeImage> s_fadeImage;

void FadeImage::SetUpMaterial() {
    const std::string name = _shader->empty() ? c_fadeShader : _shader.Get();
    _materialInstance = Shader::Find(name) ? New<Material>(name) : nullptr;
    SetMaterial(_materialInstance);
}

void FadeImage::OnCreated() {
    MeshGraphic::OnCreated();
    SetUpMaterial();
    if (!_materialInstance) return;
    _materialInstance->SetTexture("_BGTex", _bgTexture);
    _materialInstance->SetTexture("_MaskTex", _maskTexture);
    _materialInstance->SetColor("_Color", GetColor());
    WriteValues();
}

void FadeImage::WriteValues() {
    if (!_materialInstance) return;
    _materialInstance->SetFloat("_Range", 1 - _cutoutRange);
    _materialInstance->SetFloat("_PositionX", _offset->x);
    _materialInstance->SetFloat("_PositionY", _offset->y);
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
    Graphic::SetColor(color);
    if (_materialInstance) _materialInstance->SetColor("_Color", color);
}
void FadeImage::SetShader(std::string name) { _shader = std::move(name); }

void FadeImage::OnDestroyed() {
    SetMaterial(nullptr);
    if (const auto material = std::exchange(_materialInstance, nullptr)) material->Destroy();
    MeshGraphic::OnDestroyed();
}

void FadeImage::BuildMesh(MeshBuilder& mesh) {
    const auto area = GetRectangle()->Area();
    const auto corner = [&](float x, float y) {
        return MeshVertex{.position = {area.x + area.width * x, area.y + area.height * y}, .uv = {x, 1 - y}};
    };
    const MeshVertex corners[] = {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
    mesh.AddQuad(corners);
}

}  // namespace game::scenes
