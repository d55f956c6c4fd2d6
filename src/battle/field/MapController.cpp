#include "battle/field/MapController.h"

#include "platform/animation/Animator.h"

namespace game::battle {

Task<> MapController::Initialize() {
    _animatorList = GetSceneObject()->GetComponentsInChildren<Animator>();
    std::erase_if(_animatorList, [](const auto& animator) {
        return !animator->GetSceneObject()->Name().starts_with("gimmick_");
    });
    co_return;
}

void MapController::UpdateScene() {
    std::erase_if(_animatorList, [](const auto& animator) { return !animator; });
}

void MapController::SetGameSpeed(float speed) {
    for (const auto& animator : _animatorList) {
        if (animator) animator->SetSpeed(speed);
    }
}

std::vector<Ptr<Animator>> MapController::EnumerateAnimator(bool includeNull) const {
    auto animators = _animatorList;
    if (!includeNull) std::erase_if(animators, [](const auto& animator) { return !animator; });
    return animators;
}

void MapController::OnDestroyed() {
    ModelObjectComponent::OnDestroyed();
    _animatorList.clear();
}

}  // namespace game::battle
