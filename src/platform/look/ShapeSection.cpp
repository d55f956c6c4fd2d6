#include "platform/look/ShapeSection.h"

#include <algorithm>
#include <map>
#include <memory>

#include "platform/camera/Renderer.h"
#include "platform/draw/SolidShape.h"
#include "platform/math/Stored.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"

namespace platform {

RECORDS(AtSection, ShapeSection)

namespace {

constexpr int c_mostSides = 64, c_fewSides = 8;
// A shape as its file draws it is made for a toy of fifty pixels. From so many on it gets curves instead.
constexpr float c_nearby = 90;
constexpr int c_sidesNearby = 36;
constexpr float c_roundingNearby = 0.035f;

using SharedShape = std::shared_ptr<const SolidShape>;

// Shapes made from the same points are one.
template <class Make>
SharedShape Shared(const std::string& key, Make&& make) {
    static std::map<std::string, SharedShape, std::less<>> s_shapes;
    auto& shape = s_shapes[key];
    if (!shape) shape = std::make_shared<const SolidShape>(make());
    return shape;
}

SharedShape TurnedShape(const std::vector<Vector2>& profile, int sides) {
    const std::string key = "Turned" + WriteJson(profile);
    return Shared(key + std::to_string(sides), [&] {
        SolidShape shape = SolidShape::Turned(profile, sides);
        if (sides > c_fewSides) shape.coarse = TurnedShape(profile, c_fewSides).get();
        return shape;
    });
}

SharedShape SawnShape(const std::vector<Vector2>& outline) {
    return Shared("Sawn" + WriteJson(outline), [&] { return SolidShape::Sawn(outline); });
}

template <class Make>
SharedShape WithNearby(const SharedShape& shape, const std::string& key, Make&& make) {
    return Shared(key, [&] {
        SolidShape nearby = make();
        nearby.coarse = shape.get();
        nearby.coarseBelow = c_nearby;
        nearby.isForNearby = true;
        return nearby;
    });
}
SharedShape RoundTurnedShape(const std::vector<Vector2>& profile, int sides) {
    const auto shape = TurnedShape(profile, sides);
    if (sides < c_fewSides) return shape;  // it is meant to have corners
    return WithNearby(shape, "Nearby" + std::to_string(sides) + WriteJson(profile), [&] {
        return SolidShape::Turned(SolidShape::Curved(profile, false), std::max(sides, c_sidesNearby));
    });
}
SharedShape RoundSawnShape(const std::vector<Vector2>& outline) {
    return WithNearby(SawnShape(outline), "NearbySawn" + WriteJson(outline),
                      [&] { return SolidShape::Sawn(SolidShape::Curved(outline, true), c_roundingNearby); });
}

}  // namespace

void AtSection::Apply(SceneObject& object) const {
    const auto transform = object.GetTransform();
    if (position) transform->SetLocalPosition(*position);
    if (rotation) transform->SetLocalEulerAngles(*rotation);
    if (scale) transform->SetLocalScale(*scale);
}

std::string ShapeSection::Apply(SceneObject& object) const {
    const auto renderer = object.GetOrAddComponent<Renderer>();
    if (color) renderer->SetColor(*color);
    if (variety) renderer->SetVariety(*variety);
    if (glow) renderer->SetGlow(*glow);
    if (!kind) return {};
    if (*kind == "Turned") {
        if (profile.size() < 2) return "a turned shape needs a profile of two points at least";
        renderer->SetShape(RoundTurnedShape(profile, std::clamp(sides, 3, c_mostSides)));
    } else if (*kind == "Sawn") {
        if (outline.size() < 3) return "a sawn shape needs an outline of three points at least";
        renderer->SetShape(RoundSawnShape(outline));
    } else if (const auto plain = TryParseEnum<PlainShape>(*kind)) {
        renderer->SetShape(*plain);
    } else {
        return "no shape is called \"" + *kind + "\"";
    }
    return {};
}

}  // namespace platform
