#include "screens/worldmap/MapLabel.h"

#include <array>

#include "framework/objects/ComponentExtension.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Rectangle.h"
#include "ui/common/WorldUIUtils.h"
#include "ui/widgets/UIButton.h"
#include "world/map/MapTouchArea.h"

namespace game::screens {

namespace {

Rect OnScreen(const Rectangle& part) {
    const auto canvas = part.GetCanvas();
    const auto camera = canvas ? canvas->GetCamera() : nullptr;
    const auto place = [&](const Vector3& corner) {
        const Vector3 point = camera ? camera->WorldToScreenPoint(corner) : corner;
        return Vector2{point.x, point.y};
    };
    const auto corners = part.WorldCorners();
    const Vector2 one = place(corners[0]), other = place(corners[2]);
    return Rect::FromMinMax(Vector2::Min(one, other), Vector2::Max(one, other));
}

// A button that lies over the map and its labels.
class MapCover final : public Component {
public:
    static bool LiesOver(const Rectangle& part) {
        const Rect place = OnScreen(part);
        return std::ranges::any_of(s_covers, [&](const MapCover* cover) {
            return OnScreen(*Cast<Rectangle>(cover->GetTransform())).Overlaps(place);
        });
    }

protected:
    void OnEnabled() override { s_covers.push_back(this); }
    void OnDisabled() override { std::erase(s_covers, this); }

private:
    static inline std::vector<MapCover*> s_covers;
};
const ComponentType<MapCover> s_mapCover;

}  // namespace

Ptr<SceneObject> MapLabel::Copy(const Ptr<SceneObject>& original, const Ptr<SceneObject>& contentRoot) {
    if (!original) return nullptr;
    const auto object = Clone(*original, contentRoot);
    SetLayerRecursively(object, contentRoot->Layer());
    return object;
}

void MapLabel::SetOnTouch(std::function<void()> onTouch) {
    if (_touchArea) world::MapTouchArea::PutOn(_touchArea->GetSceneObject(), std::move(onTouch));
}

void MapLabel::PlaceAt(const Camera& camera, const Vector3& point, bool isRaised) {
    auto& rectangle = *Cast<Rectangle>(GetTransform());
    ui::WorldUIUtils::AdjustRectTransformToAlignWorldPos(rectangle, camera, point);
    if (isRaised) rectangle.SetAnchoredPosition({0, point.y});
}

void MapLabel::SetOpaque(bool isSeen) {
    const auto group = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    group->SetAlpha(isSeen ? 1 : 0);
    group->SetBlocksTouches(isSeen);
}

const Rectangle* MapLabel::Plate() const {
    const auto& parts = GetSceneObject()->Children();
    return parts.empty() ? nullptr : dynamic_cast<const Rectangle*>(parts.front()->GetTransform().Get());
}

// A ship's mast stands out above what can be touched of it, so the label's lower edge counts.
bool MapLabel::LiesOverShip(const Camera& camera) const {
    constexpr float c_mast = 2.5f;
    const auto* plate = Plate();
    if (!plate) return false;
    const Rect place = OnScreen(*plate);
    RaycastHit hit;
    return std::ranges::any_of(std::array{0.2f, 0.5f, 0.8f}, [&](float share) {
        const auto ray = camera.ScreenPointToRay({place.x + place.width * share, place.y});
        return Physics::SphereCastNearest(ray, c_mast, Maths::Infinity, hit, Layers::MaskOf(Layers::Ship),
                                          Physics::Triggers::Collide);
    });
}

void MapLabel::ShowBesideMenus(bool isSeen, bool isInTheWay) {
    constexpr float c_fadesPerSecond = 8;
    const auto* plate = Plate();
    const bool isCovered = isInTheWay || (plate && MapCover::LiesOver(*plate));
    _alpha = Maths::MoveTowards(_alpha, isCovered ? 0 : 1, Time::Delta() * c_fadesPerSecond);
    SetOpaque(isSeen && !isCovered);
    if (isSeen) GetSceneObject()->GetComponent<CanvasGroup>()->SetAlpha(_alpha);
}

}  // namespace game::screens
