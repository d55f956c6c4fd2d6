#pragma once

#include <memory>
#include <vector>

#include "platform/math/Bounds.h"
#include "platform/math/Color.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

class Material;
class Mesh;
class SolidPainter;
class Texture;
struct SolidShape;

ENUM(PlainShape, None, Box, Sphere, Capsule, Cylinder, Cone, Plane, Disc, Quad);

// Holds the mesh that a renderer on the same object draws.
class MeshHolder final : public Component {
public:
    Ptr<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh) { _mesh = std::move(mesh); }
    void CopyState(const Component& original) override {
        _mesh = static_cast<const MeshHolder&>(original)._mesh;
    }

private:
    Ref<Mesh> _mesh;
};

// Draws a shaded shape at its object: the mesh of the holder beside it, or a plain shape. Its colour is
// multiplied with the material's "_BaseColor".
class Renderer final : public Component {
public:
    static const std::vector<Renderer*>& All();  // those that are on

    PlainShape Shape() const { return _shape; }
    void SetShape(PlainShape shape) { _shape = shape; }
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }

    // The one that may be shown elsewhere too; none is a plain look.
    Ptr<Material> SharedMaterial() const { return _material; }
    void SetSharedMaterial(Ptr<Material> material);
    // A copy of its own, made by the first call and owned by it; whoever replaced the material must destroy
    // it.
    Ptr<Material> OwnMaterial();
    void SetMaterial(Ref<Material> material);
    Ptr<Texture> MainTexture() const;  // the material's "_BaseMap"

    Bounds WorldBounds() const;
    void Draw(SolidPainter& painter) const;
    bool IsTransparent() const;

    void CopyState(const Component& original) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    const SolidShape* ShapeToDraw() const;
    Color ColorToDraw() const;

    Serialized<PlainShape> _shape{"shape"};
    Serialized<Color> _color{"color", Color::White};
    Ptr<Material> _material;
    Ref<Material> _own;
    mutable Ptr<Mesh> _drawnMesh;
    mutable std::shared_ptr<const SolidShape> _meshShape;
};

// Shines on everything in the scene. The brightest one counts.
class DirectionalLight final : public Component {
public:
    static DirectionalLight* Current();

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }
    float Intensity() const { return _intensity; }
    void SetIntensity(float intensity) { _intensity = intensity; }

    static Color Ambient();  // light without a direction
    static void SetAmbient(const Color& color);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Serialized<Color> _color{"color", Color::White};
    Serialized<float> _intensity{"intensity", 1.0f};
};

}  // namespace platform
