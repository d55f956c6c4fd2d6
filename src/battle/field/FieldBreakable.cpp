/*
 * Runs a breakable object from its first hit to its deletion. OnDamage decides whether a hit
 * counts and passes it to BreakObject, which sets IsBreaked, tells the listeners, starts the
 * visuals and the drop, and starts a countdown. UpdateScene then drives that countdown through the
 * phases Wait and Fall to DeleteObject. Apart from this, the hide status switches the object and
 * its nav mesh marker on and off together, and a discovery shows it after an effect. IsBreaked is
 * the shared guard: once set, further hits and breaks are refused.
 */
#include "battle/field/FieldBreakable.h"

#include "battle/units/AttackDamageEvent.h"
#include "battle/units/Character.h"
#include "battle/units/DamageVisuals.h"
#include "data/mapgen/FieldObject.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/objects/ObjectUtility.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

static const ComponentType<FieldBreakableController> s_breakableType;

// The drop is built from the core field object after the base class has finished. Without a core
// object there is no drop, and the later steps that use it are skipped.
Task<> FieldBreakableController::Initialize(FieldObjectInitializeParam param) {
    co_await FieldObjectController::Initialize(std::move(param));
    if (const auto* object = CoreFieldObject()) {
        _userStageDrop = data::UserStageDrop::Create(object->UID, object->DropItemType, object->DropItemId,
                                                     object->DropItemRank, 0, nullptr);
    }
}

const data::FieldBreakable* FieldBreakableController::MasterData() const {
    const auto* object = CoreFieldObject();
    if (!object || object->FieldBreakableId.empty()) return nullptr;
    return data::Master<data::FieldBreakableMasterData>().Get(object->FieldBreakableId);
}

Ptr<FieldBreakableDirectionSetting> FieldBreakableController::DirectionSetting() {
    return _directionSetting.GetComponentInChildren(this);
}

Ptr<IAttackReceiver> FieldBreakableController::QueryAttackReceiver() const {
    return const_cast<FieldBreakableController*>(this);
}

// The drop's effects are added only if Initialize has already created it. An earlier call yields
// just the names of the break effects. Empty names are left out.
void FieldBreakableController::GetNeedPreloadEffectNames(std::vector<std::string>& names) {
    if (const auto setting = DirectionSetting()) setting->GetNeedPreloadEffectList(names);
    if (!_userStageDrop) return;
    for (auto name : {_userStageDrop->EffectCubeModelName(), _userStageDrop->DropEffectName()}) {
        if (!name.empty()) names.push_back(std::move(name));
    }
}

// ---- The hit

DamageResult FieldBreakableController::OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                                                const AttackAction& attackAction,
                                                const Ptr<IDamageUIPresenter>& damageUIPresenter) {
    const auto refuse = [&](DamageInvalidReasonType reason) {
        return DamageResult{DamageResultType::Invalid, param.Type, {}, false, reason};
    };
    if (IsBreaked) return refuse(DamageInvalidReasonType::Dead);
    const IAttackDamageEvent::Hit hit{attacker, param, attackAction, damageUIPresenter};
    const auto hook = attackAction.EventParam.AttackDamageEvent;
    auto reason = DamageInvalidReasonType::Undefined;
    // The hook can veto the hit before anything has changed. If it gives no reason of its own, the
    // result carries Undefined.
    if (hook && !hook->OnPreDamage(*this, hit, reason)) return refuse(reason);
    if (hook) hook->OnPostDamage(hit);

    // The break needs a position to throw the pieces away from. When the attacker is missing or
    // has none, the object stays whole, yet the hit effect still plays and the result is still a
    // hit.
    if (const auto position = attacker ? attacker->AttackerPosition() : std::nullopt) {
        if (hook) hook->OnBreakObject(*this, hit);
        const bool isSpecial = attackAction.SkillParam.SkillSequenceType == SkillSequenceType::SpecialSkill;
        BreakObject(*position, isSpecial ? BreakType::SpecialSkill : BreakType::Skill,
                    attacker->GetCharacterController());
    }
    const auto scale = GetTransform()->LocalScale();
    // The effect is sized by the wider horizontal side: a scale of (1, 3, 2) gives 2, and the
    // height doesn't count.
    HitEffectVisual::PlayHitEffect(attacker, param, attackAction, EffectTarget(), GetTransform()->Position(),
                                   std::max(scale.x, scale.z), false);
    return {DamageResultType::Hit, param.Type};
}

void FieldBreakableController::BreakObject(const Vector3& targetPosition, BreakType breakType,
                                           const Ptr<ITarget>& causedTarget) {
    // Reads and sets the flag in one step, before any listener is called. A listener that leads
    // back here finds the object broken and can't start a second break, drop or countdown.
    if (std::exchange(IsBreaked, true)) return;
    if (SystemSePlayer) SystemSePlayer->PlaySe(ui::SystemSeCue::ing_object_break_01).Forget();
    CallEventListener({world::EventSubscribeType::FieldBreakable_Break, {}},
                      BreakObjectEventParam{breakType, causedTarget});
    EnterGimmickTrigger(causedTarget);

    // The closure holds the model itself rather than this, because the direction setting calls it
    // later, once its effect has been awaited. With no setting the model is hidden at once.
    const auto hideModel = [model = MainModel()] {
        if (model) model->SetActive(false);
    };
    if (const auto setting = DirectionSetting()) {
        setting->Play(GetTransform(), targetPosition, EffectTarget(), breakType, hideModel,
                      GetCancellationToken());
    } else {
        hideModel();
    }
    if (_userStageDrop) {
        if (auto cube = _userStageDrop->EffectCubeModelName(); !cube.empty())
            PlayDrop(_userStageDrop->DropEffectName(), std::move(cube)).Forget();
    }
    // IsBreaked is already true here, so CheckRestoreDisableObstacle answers false and the way
    // stays open.
    DisableObstacle();
    DisableRealTimeNavMesh();
    _destroyPhase = DestroyPhase::Wait;
    _destroyTimer = TimeEx::GamePlayTime();
}

// A cube with the drop in it floats over the pieces for a while.
Task<> FieldBreakableController::PlayDrop(std::string dropEffectName, std::string cubeModelName) {
    const auto effects = ui::EffectManager::GetInstance();
    const auto root = ModelRoot();
    co_await effects->Play(ui::EffectType::Game, std::move(dropEffectName), root->Position());
    const auto cube = co_await effects->Play(ui::EffectType::Game, std::move(cubeModelName), root->Position(),
                                             root->Rotation());
    // Tied to the end of the task, so the cube is stopped however the task ends. The delay below
    // decides how long it is seen, and starts only after both effects have been awaited.
    const auto stop = OnRelease([cube] {
        if (cube) cube->Stop(false, true);
    });
    const auto controller = cube ? cube->Main_Controller() : nullptr;
    if (const auto animator = controller ? controller->AnimationDriver() : nullptr)
        animator->Play(ui::AnimationUtility::GetAnimatorHash("DropItem_PlayerDead"));
    if (SystemSePlayer) SystemSePlayer->PlaySe(ui::SystemSeCue::ing_cube_drop).Forget();
    co_await GetAppTask().DelaySecond(DestroyTimeWait, TimeMode::GameTime);
}

// ---- The end

void FieldBreakableController::UpdateScene() {
    FieldObjectController::UpdateScene();
    if (!IsDeleting()) UpdateDestroy();
}

// One phase step at most per call. For a break at 10 s, the fall starts on the first update past
// 14 s and the deletion on the first one more than 2 s after that. The timer restarts with the
// fall, so the second limit counts from there and not from the break.
void FieldBreakableController::UpdateDestroy() {
    const float elapsed = TimeEx::GamePlayTime() - _destroyTimer;
    if (_destroyPhase == DestroyPhase::Wait && elapsed > DestroyTimeWait) {
        _destroyPhase = DestroyPhase::Fall;
        _destroyTimer = TimeEx::GamePlayTime();
        Fall().Forget();
    } else if (_destroyPhase == DestroyPhase::Fall && elapsed > DestroyTimeFall) {
        // Leaving the phase first keeps the next updates from starting the deletion again.
        _destroyPhase = DestroyPhase::None;
        DeleteObject().Forget();
    }
}

Task<> FieldBreakableController::Fall() {
    constexpr Vector3 c_offset{0, -4, 0};
    // Runs beside UpdateDestroy and counts its own time, with the same DestroyTimeFall as its
    // limit. The cubic ease makes the start slow: at 1 s of 2 the share is 0.125.
    for (float time = 0; time <= DestroyTimeFall;) {
        time += TimeEx::GameDeltaTime();
        const float share = MathUtility::Easing(time, DestroyTimeFall, EasingType::EaseInCubic);
        GetTransform()->SetPosition(GetTransform()->Position() + c_offset * share);
        co_await GetAppTask().Yield();
    }
}

// ---- Hidden

void FieldBreakableController::SetHiddenModel(bool isHidden) {
    SetHidden(isHidden);
    if (!isHidden) {
        DisposeAndNull(_inactiveDynamicNavMesh);
    } else if (!_inactiveDynamicNavMesh) {
        _inactiveDynamicNavMesh = AutoReleaseInactiveDynamicNavMeshMarker();
    }
    SetActiveObject(!isHidden);
}

void FieldBreakableController::OnUpdateHideStatus(HideStatus status) {
    SetHiddenModel(IsHiddenStatus(status));
}
void FieldBreakableController::OnDiscover() {
    AsyncFlow::CancellableTaskRun(_tokenSource,
                                  [this](CancellationToken token) { return Appear(std::move(token)); });
}
// The object becomes visible only after the effect has been awaited. The token comes from
// _tokenSource, which OnDestroyed cancels.
Task<> FieldBreakableController::Appear(CancellationToken token) {
    co_await ui::EffectManager::GetInstance()->Play(ui::EffectType::Game, "HiddenOBJ_Appear_000",
                                                    GetTransform()->Position(), {}, {}, std::move(token));
    SetHiddenModel(false);
}

// An object may be destroyed while still hidden, so the marker has to be released here as well.
void FieldBreakableController::OnDestroyed() {
    FieldObjectController::OnDestroyed();
    _tokenSource.Cancel();
    DisposeAndNull(_inactiveDynamicNavMesh);
}

}  // namespace game::battle
