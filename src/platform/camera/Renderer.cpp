#include "platform/camera/Renderer.h"

#include <algorithm>

#include "platform/camera/Material.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/draw/Texture.h"
#include "platform/math/Mesh.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<MeshHolder> s_meshHolderType;
static const ComponentType<Renderer> s_rendererType;
static const ComponentType<DirectionalLight> s_directionalLightType;

namespace {

std::vector<Renderer*>& ActiveRenderers() {
    static std::vector<Renderer*> renderers;
    return renderers;
}
std::vector<DirectionalLight*>& ActiveLights() {
    static std::vector<DirectionalLight*> lights;
    return lights;
}
Color s_ambient{0.42f, 0.44f, 0.54f};

const SolidShape* PlainShapeOf(PlainShape shape) {
    switch (shape) {
        case PlainShape::None:
            return nullptr;
        case PlainShape::Box:
            return &SolidShape::Box();
        case PlainShape::Sphere:
            return &SolidShape::Sphere();
        case PlainShape::Capsule:
            return &SolidShape::Capsule();
        case PlainShape::Cylinder:
            return &SolidShape::Cylinder();
        case PlainShape::Cone:
            return &SolidShape::Cone();
        case PlainShape::Plane:
            return &SolidShape::Plane();
        case PlainShape::Disc:
            return &SolidShape::Disc();
        case PlainShape::Quad:
            return &SolidShape::Quad();
        case PlainShape::Block:
            return &SolidShape::Block();
        case PlainShape::Ground:
            return &SolidShape::Ground();
        case PlainShape::Shade:
            return &SolidShape::Shade();
        case PlainShape::Patch:
            return &SolidShape::Patch();
        case PlainShape::SquarePatch:
            return &SolidShape::SquarePatch();
    }
    return nullptr;
}

std::shared_ptr<const SolidShape> ShapeOfMesh(const Mesh& mesh) {
    std::vector<Vector3> points;
    points.reserve(mesh.Indices().size());
    for (const int32_t index : mesh.Indices()) points.push_back(mesh.Vertices()[size_t(index)]);
    return std::make_shared<SolidShape>(SolidShape::FromTriangles(points));
}

}  // namespace

const std::vector<Renderer*>& Renderer::All() { return ActiveRenderers(); }
void MeshHolder::OnCreated() {
    if (const auto renderer = GetComponent<Renderer>()) renderer->_meshHolder = this;
}
void Renderer::OnCreated() { _meshHolder = GetComponent<MeshHolder>(); }
void Renderer::OnEnabled() {
    static uint32_t s_count = 0;
    ActiveRenderers().push_back(this);
    if (_variety > 0 && _tint == 0) _tint = float(++s_count * 2654435761u >> 8) / float(1 << 23) - 1;
}
void Renderer::OnDisabled() { std::erase(ActiveRenderers(), this); }

void Renderer::SetSharedMaterials(std::vector<Ptr<Material>> materials) {
    _materials = std::move(materials);
    _own.clear();
}

void Renderer::SetMaterial(Ref<Material> material) {
    _materials = {material};
    _own = {std::move(material)};
}

const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    if (!_own.empty()) return _own;
    if (_materials.empty()) _materials.emplace_back();
    for (auto& material : _materials) {
        _own.push_back(material ? material->Copy() : New<Material>("", "Plain (Instance)"));
        material = _own.back();
    }
    return _own;
}

Ptr<Texture> Renderer::MainTexture() const {
    const auto material = SharedMaterial();
    return material ? material->GetTexture("_BaseMap") : nullptr;
}

const SolidShape* Renderer::ShapeToDraw() const {
    const auto mesh = _meshHolder ? _meshHolder->GetMesh() : nullptr;
    if (!mesh) return _fileShape ? _fileShape.get() : PlainShapeOf(_shape);
    if (mesh != _drawnMesh) {
        _drawnMesh = mesh;
        _meshShape = ShapeOfMesh(*mesh);
        _bounds = {};
    }
    return _meshShape.get();
}

Color Renderer::ColorToDraw() const {
    static const int baseColor = PropertyId("_BaseColor"), tinted = PropertyId("_Color"),
                     damageWhite = PropertyId("_DamageWhite");
    constexpr Color flash{2.4f, 2.4f, 2.4f};  // white also in the shadow
    const float tint = _tint * _variety;      // towards warm and light, or cool and dark
    Color color = Color{_color->r * (1 + tint), _color->g * (1 + tint * 0.8f), _color->b * (1 + tint * 0.4f),
                        _color->a};
    const auto material = SharedMaterial();
    if (!material) return color;
    for (const int property : {baseColor, tinted}) {
        if (const auto* value = material->FindVector(property))
            color = color * Color{value->x, value->y, value->z, value->w};
    }
    return Color::Lerp(color, flash.WithAlpha(color.a), material->GetFloat(damageWhite));
}

bool Renderer::IsSoft() const {
    const auto* shape = ShapeToDraw();
    return shape && shape->sharpness > 0;
}

// The object has another transform once it has become a rectangle.
const Transform& Renderer::Place() const {
    if (!_place) _place = GetTransform();
    return *_place;
}

Bounds Renderer::WorldBounds() const {
    const SolidShape* shape = ShapeToDraw();
    const Transform& place = Place();
    const uint32_t version = place.Version();
    if (_bounds.shape != shape) {
        _bounds = {shape, {}, version - 1, {}};
        if (shape) _bounds.shapeBox = shape->box;
    }
    if (_bounds.version == version) return _bounds.box;
    const auto& [m] = place.LocalToWorld();
    const auto& [center, extents] = _bounds.shapeBox;
    _bounds.version = version;
    _bounds.box.center = place.LocalToWorld().MultiplyPoint3x4(center);
    for (int i = 0; i < 3; ++i)
        _bounds.box.extents[i] =
            Vector3::Dot({std::abs(m[i][0]), std::abs(m[i][1]), std::abs(m[i][2])}, extents);
    return _bounds.box;
}

void Renderer::Draw(SolidPainter& painter, const Color& color) const {
    if (const auto* shape = ShapeToDraw()) painter.Draw(*shape, Place().LocalToWorld(), color, _glow);
}

void Renderer::CopyState(const Component& original) {
    _materials = static_cast<const Renderer&>(original)._materials;
    SetShape(static_cast<const Renderer&>(original)._fileShape);
}

DirectionalLight* DirectionalLight::Current() {
    const auto& all = ActiveLights();
    const auto brightest =
        std::ranges::max_element(all, {}, [](const auto* light) { return light->Intensity(); });
    return brightest == all.end() ? nullptr : *brightest;
}
void DirectionalLight::OnEnabled() { ActiveLights().push_back(this); }
void DirectionalLight::OnDisabled() { std::erase(ActiveLights(), this); }
Color DirectionalLight::Ambient() { return s_ambient; }
void DirectionalLight::SetAmbient(const Color& color) { s_ambient = color; }

}  // namespace platform
