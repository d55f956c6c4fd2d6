#pragma once

#include "framework/Platform.h"
#include "platform/camera/Material.h"
#include "platform/draw/Texture.h"
#include "platform/ui/Image.h"
#include "platform/ui/MeshGraphic.h"

namespace game::scenes {

// Covers the screen with a colour, the dark places of its mask first. Animations drive its values, which
// reach the material each frame.
class FadeImage final : public MeshGraphic {
public:
    float Range() const { return _cutoutRange; }  // how much is covered, 0 to 1
    void SetRange(float range);
    Vector2 Offset() const { return _offset; }
    void SetOffset(Vector2 offset);
    float Rotate() const { return _rotate; }  // in degrees
    void SetRotate(float degrees);
    Vector2 Scale() const { return _scale; }
    void SetScale(Vector2 scale);
    void SetColor(const Color& color);
    Ptr<Texture> MainTexture() const override { return TextureOf(_background); }
    void SetShader(std::string name);  // before it wakes

protected:
    void OnCreated() override;
    void OnLateUpdate() override { WriteValues(); }
    void OnDestroyed() override;
    void BuildMesh(MeshBuilder& mesh) override;

private:
    static Ptr<Texture> TextureOf(const Ptr<Image>& image);
    void SetUpMaterial();
    void WriteValues();

    Serialized<Image> _background{"background", Optional};  // both lie hidden, and hold their pictures
    Serialized<Image> _mask{"mask", Optional};              // none fades everywhere at once
    Serialized<float> _cutoutRange{"cutoutRange"};
    Serialized<Vector2> _offset{"offset"};
    Serialized<float> _rotate{"rotate"};
    Serialized<Vector2> _scale{"scale", {1, 1}};
    Serialized<std::string> _shader{"shader"};  // empty for the usual one
    Ref<Material> _materialInstance;            // none when there is no such shader
};

}  // namespace game::scenes
