#include "screens/worldmap/MapLabel.h"

#include "framework/objects/ComponentExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Rectangle.h"
#include "ui/common/WorldUIUtils.h"

namespace game::screens {

Ptr<SceneObject> MapLabel::Copy(const Ptr<SceneObject>& original, const Ptr<SceneObject>& contentRoot) {
    if (!original) return nullptr;
    const auto object = Clone(*original, contentRoot);
    SetLayerRecursively(object, contentRoot->Layer());
    return object;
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

}  // namespace game::screens
