#pragma once

#include "battle/field/FieldBreakableDirectionSetting.h"
#include "battle/field/FieldObject.h"
#include "battle/field/HideObject.h"
#include "data/records/UserStageDrop.h"
#include "framework/async/AsyncFlow.h"

namespace game::data {
struct FieldBreakable;
}

namespace game::battle {

// Comes with the event FieldBreakable_Break.
struct BreakObjectEventParam {
    battle::BreakType BreakType = battle::BreakType::Default;
    Ptr<ITarget> CausedTarget;  // may be none
};

// Stands in the way until the first hit. Then it breaks, drops what it holds, sinks into the ground and is
// gone. It may be hidden until the party finds it.
class FieldBreakableController final : public Implements<FieldObjectController, IHideStatusUpdateDelegate> {
public:
    static constexpr float DestroyTimeWait = 4, DestroyTimeFall = 2;  // seconds after the break, one by one

    Task<> Initialize(FieldObjectInitializeParam param) override;
    void UpdateScene() override;

    DamageResult OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                          const AttackAction& attackAction,
                          const Ptr<IDamageUIPresenter>& damageUIPresenter) override;
    void BreakObject(const Vector3& targetPosition, BreakType breakType, const Ptr<ITarget>& causedTarget);

    const data::FieldBreakable* MasterData() const;  // none for one without an id
    const std::optional<data::UserStageDrop>& UserStageDrop() const { return _userStageDrop; }
    Ptr<SceneObject> MainModel() const { return GetSceneObject()->Find("model"); }  // may be none

    battle::HideValueObject HideValueObject;
    float HideValue() const { return HideValueObject.HideValue; }
    bool IsHideTarget() const override { return HideValueObject.IsHideTarget; }
    void OnUpdateHideStatus(HideStatus status) override;
    void OnDiscover() override;

    bool IsValidHit() const override { return !IsBreaked && FieldObjectController::IsValidHit(); }
    battle::TargetState TargetState() const override { return {IsBreaked, IsActiveAndEnabled()}; }
    Ptr<IAttackReceiver> QueryAttackReceiver() const override;
    void GetNeedPreloadEffectNames(std::vector<std::string>& names) override;

protected:
    void OnDestroyed() override;
    Task<> OnDelete(Ptr<ITarget> target) override { co_return; }  // the break has set off its gimmicks
    bool CheckRestoreDisableObstacle() const override { return !IsBreaked; }

private:
    enum class DestroyPhase { None, Wait, Fall };

    Ptr<FieldBreakableDirectionSetting> DirectionSetting();
    void SetHiddenModel(bool isHidden);
    void UpdateDestroy();
    Task<> Fall();
    Task<> PlayDrop(std::string dropEffectName, std::string cubeModelName);
    Task<> Appear(CancellationToken token);

    GetComponentCache<FieldBreakableDirectionSetting> _directionSetting;
    std::optional<data::UserStageDrop> _userStageDrop;
    DestroyPhase _destroyPhase = DestroyPhase::None;
    float _destroyTimer = 0;  // when the phase began, in gameplay time
    AutoReleaseHandle _inactiveDynamicNavMesh;
    AsyncFlow::CancellableTaskTokenSource _tokenSource;  // of its discovery
};

}  // namespace game::battle
