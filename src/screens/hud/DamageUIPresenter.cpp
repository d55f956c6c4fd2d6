/*
 * Lets the damage of a hit fly over the screen as a number taken from one of two pools, one for
 * ordinary and one for critical hits. The presenter clones a parent onto the canvas and fills both
 * pools below it before the first hit. For each hit it takes a copy, tells it its pool and starts
 * it; from there the number runs alone and returns itself when its animation ends. Dispose ends
 * the pools and then the parent.
 */
#include "screens/hud/DamageUIPresenter.h"

#include "framework/async/AsyncFlow.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

static const Template<UILayoutDamageNum> s_damageNum{"Prefabs/UI/InGame/Battle/UI_Layout_DamageNum"};
static const Template<UILayoutDamageNum> s_criticalNum{"Prefabs/UI/InGame/Battle/UI_LayoutVar_CriticalNum"};

// One number

void UILayoutDamageNum::ShowDamageText(int64_t damage, const Vector3& position,
                                       battle::ShowDamageType showDamageType, const Ptr<Camera>& camera) {
    _damageText->SetText(std::to_string(damage));
    const auto rectangle = RectangleOf(*this);
    if (const auto point = ui::ScreenPlacement::PointFor(*rectangle, position, camera))
        rectangle->SetLocalPosition({point->x, point->y, 0});
    // Nobody waits for the flight. Whatever isn't Right flies with the left animation.
    AsyncFlow::Run(Fly(showDamageType == battle::ShowDamageType::Right
                           ? AnimationParam::AnimatorHash_UIDamage_Right
                           : AnimationParam::AnimatorHash_UIDamage_Left));
}

Task<> UILayoutDamageNum::Fly(int32_t state) {
    if (_animator) _animator->Play(state, 0);
    // The number's own token ends this wait if it is destroyed in flight, so nothing below runs on
    // it then.
    while (!ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, state))
        co_await wait::Yield(LoopTiming::Update, GetCancellationToken());
    // A number without a pool has nowhere to return to and ends its own object instead.
    if (Pool) {
        ui::ObjectPoolService::GetInstance()->Release(GetComponent<ui::IPoolItem>(), Pool);
    } else {
        platform::Destroy(GetSceneObject());
    }
}

// All of them

Ref<DamageUIPresenter> DamageUIPresenter::Create(
    Ptr<Camera> camera, const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    return New<DamageUIPresenter>(std::move(camera),
                                  globalBattleResourceSource->GetUIBattleUILayoutDamageNumParent(),
                                  globalBattleResourceSource->GetUIBattleUILayoutDamageNum(),
                                  globalBattleResourceSource->GetUIBattleUILayoutVarCriticalNum());
}

// Members are initialised in the order of their declaration. _uiParent has to stay before the two
// pools in the class, since both Preload calls use it.
DamageUIPresenter::DamageUIPresenter(Ptr<Camera> camera, const Ptr<SceneObject>& uiParent,
                                     const Ptr<SceneObject>& damageNum,
                                     const Ptr<SceneObject>& criticalDamageNum)
    : _camera(std::move(camera)),
      _uiParent(Clone(*uiParent, ui::GameUIManager::GetInstance()->CanvasRoot())),
      _damageNum(Preload(damageNum, 15, _uiParent)),
      _criticalDamageNum(Preload(criticalDamageNum, 5, _uiParent)) {}

Ptr<ui::IPoolItem> DamageUIPresenter::Preload(const Ptr<SceneObject>& original, int count,
                                              const Ptr<SceneObject>& parent) {
    const auto pools = ui::ObjectPoolService::GetInstance();
    // The pool item sits on the original itself and serves as the key for spawning, releasing and
    // disposing.
    const auto source = ui::GetOrAddPoolItem<ui::SceneObjectPoolItem>(original);
    // Set before preloading, so that the first copies already find their parent.
    pools->SetSpawnAndReleaseParent(parent, source);
    pools->Preload(source, count);
    return source;
}

void DamageUIPresenter::ShowDamageText(int64_t damage, const Vector3& position,
                                       battle::ShowDamageType showDamageType, bool, bool critical) {
    const auto& pool = critical ? _criticalDamageNum : _damageNum;
    const auto number = ui::ObjectPoolService::GetInstance()
                            ->Spawn(pool)
                            ->PooledObject()
                            ->GetOrAddComponent<UILayoutDamageNum>();
    // Has to be known before the flight starts, because Fly decides by it how the number ends.
    number->Pool = pool;
    number->ShowDamageText(damage, position, showDamageType, _camera);
}

void DamageUIPresenter::Dispose() {
    // The service may be gone by now; then there are no pools to dispose of, and only the parent
    // is left.
    if (const auto pools = ui::ObjectPoolService::GetInstance(false)) {
        pools->DisposePool(_damageNum);
        pools->DisposePool(_criticalDamageNum);
    }
    SafeDestroySceneObject(_uiParent);  // with those that still fly
}

}  // namespace game::screens
