#include "world/map/MapTouchArea.h"

#include "framework/settings/GameConstants.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"

namespace game::world {

static const ComponentType<MapTouchArea> s_mapTouchAreaType;

void MapTouchArea::PutOn(const Ptr<SceneObject>& part, std::function<void()> onTap) {
    if (const auto button = part->GetComponent<Button>()) Destroy(button);
    part->SetTag(TagName::IGNORE_TAP_UI);
    part->GetOrAddComponent<MapTouchArea>()->OnTap = std::move(onTap);
}

}  // namespace game::world
