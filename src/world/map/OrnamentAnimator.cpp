#include "world/map/OrnamentAnimator.h"

#include "framework/objects/ComponentExtension.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::world {

static const ComponentType<OrnamentAnimator> s_ornamentAnimatorType;

Ptr<OrnamentAnimator> OrnamentAnimator::Create(const Ptr<ui::IWorldMapResourceSource>& resourceSource,
                                               const Ptr<SceneObject>& parent) {
    const auto original = resourceSource ? resourceSource->GetOrnamentAnimator() : nullptr;
    const auto stand = original ? Clone(*original, parent) : SceneObject::Create("OrnamentAnimator", parent);
    stand->GetTransform()->SetLocalPosition({});
    stand->SetActive(true);
    return stand->GetOrAddComponent<OrnamentAnimator>();
}

Ptr<SceneObject> OrnamentAnimator::ModelRoot() {
    if (!_modelRoot) _modelRoot = FindDeepChild(this, "model");
    return _modelRoot ? _modelRoot : GetSceneObject();
}

Ptr<Animator> OrnamentAnimator::Animator() {
    if (!_animator) _animator = GetSceneObject()->GetComponentInChildren<platform::Animator>(true);
    return _animator;
}

Task<> OrnamentAnimator::PlayIdleMotion() {
    return PlayMotion(AnimationParam::AnimatorHash_CommonObject_WorldIdle00);
}
Task<> OrnamentAnimator::PlayVanishMotion() {
    return PlayMotion(AnimationParam::AnimatorHash_CommonObject_WorldVanish00);
}
Task<> OrnamentAnimator::PlayAppearMotion() {
    return PlayMotion(AnimationParam::AnimatorHash_CommonObject_WorldAppear00);
}

Task<> OrnamentAnimator::PlayMotion(int32_t state) {
    const auto animator = Animator();
    if (!animator || !animator->Play(state)) co_return;
    co_await GetAppTask().WaitUntil(
        [animator, state] { return ui::AnimationUtility::CheckAnimatorPlayEndMultiFrame(animator, state); });
}

}  // namespace game::world
