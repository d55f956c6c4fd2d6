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

ENUM(PlainShape, None, Box, Sphere, Capsule, Cylinder, Cone, Plane, Disc, Quad, Block, Ground, Shade, Patch,
     SquarePatch);

// Holds the mesh that a renderer on the same object draws.
class MeshHolder final : public Component {
public:
    Ptr<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh) { _mesh = std::move(mesh); }
    void CopyState(const Component& original) override {
        _mesh = static_cast<const MeshHolder&>(original)._mesh;
    }

protected:
    void OnCreated() override;  // tells the renderer

private:
    Ref<Mesh> _mesh;
};

// Draws a shaded shape at its object: the mesh of the holder beside it, or a plain shape. Of its first
// material it reads the colours "_BaseColor" and "_Color", and "_DamageWhite", the share of a white flash.
class Renderer final : public Component {
public:
    static const std::vector<Renderer*>& All();  // those that are on

    PlainShape Shape() const { return _shape; }
    void SetShape(PlainShape shape) { _shape = shape, SetShape(nullptr); }
    void SetShape(std::shared_ptr<const SolidShape> shape) {
        _fileShape = std::move(shape);
        _bounds = {};
    }  // instead of a plain one
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }
    void SetVariety(float variety) { _variety = variety; }
    void SetGlow(float glow) { _glow = glow; }

    // Those that may be shown elsewhere too; none is a plain look.
    const std::vector<Ptr<Material>>& SharedMaterials() const { return _materials; }
    void SetSharedMaterials(std::vector<Ptr<Material>> materials);
    Ptr<Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials.front(); }
    void SetSharedMaterial(Ptr<Material> material) { SetSharedMaterials({std::move(material)}); }
    // Copies of its own, one at least, made by the first call and owned by it; whoever replaced a material
    // must destroy it.
    const std::vector<Ref<Material>>& OwnMaterials();
    Ptr<Material> OwnMaterial() { return OwnMaterials().front(); }
    void SetMaterial(Ref<Material> material);
    Ptr<Texture> MainTexture() const;  // the material's "_BaseMap"

    Bounds WorldBounds() const;  // around the box that the shape has in its own space
    bool HasShape() const { return ShapeToDraw(); }
    Color ColorToDraw() const;  // with what the material adds
    void Draw(SolidPainter& painter) const { Draw(painter, ColorToDraw()); }
    void Draw(SolidPainter& painter, const Color& color) const;
    bool IsTransparent() const { return ColorToDraw().a < 1; }
    bool IsSoft() const;  // lies over the ground, above what is lower
    bool IsGround() const { return _shape == PlainShape::Ground || _shape == PlainShape::Plane; }

    void CopyState(const Component& original) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class MeshHolder;
    const SolidShape* ShapeToDraw() const;
    const Transform& Place() const;

    Serialized<PlainShape> _shape{"shape"};
    Serialized<Color> _color{"color", Color::White};
    Serialized<float> _variety{"variety"};  // how far its tint may lie from the colour, each copy's another
    Serialized<float> _glow{"glow"};        // the share of light that comes from inside
    float _tint = 0;
    std::shared_ptr<const SolidShape> _fileShape;
    std::vector<Ptr<Material>> _materials;
    std::vector<Ref<Material>> _own;
    mutable Ptr<Transform> _place;
    Ptr<MeshHolder> _meshHolder;  // may be none
    mutable Ptr<Mesh> _drawnMesh;
    mutable std::shared_ptr<const SolidShape> _meshShape;
    struct KnownBounds {
        const SolidShape* shape = nullptr;
        Bounds shapeBox;       // in its own space; without a shape, its origin
        uint32_t version = 0;  // of the transform
        Bounds box;
    };
    mutable KnownBounds _bounds;  // asked for in every frame, and most things stand still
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
