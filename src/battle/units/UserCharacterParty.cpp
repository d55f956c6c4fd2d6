#include <algorithm>
#include <cmath>

#include "battle/field/FieldItem.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleUtility.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ElementResources.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffContainerKinds.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// A user's character in its party, and the battle's beginning and end.
namespace game::battle {

using EffectType = data::BuffConstants::BuffEffectType;

// ---- Led by the party

AutoReleaseHandle UserCharacterController::AutoReleaseControlFromParty(bool keepCurrentAction) {
    if (!_controlFromParty) {
        _controlFromParty = std::make_shared<AutoReleaseProvider<bool>>(
            AutoValidationAdapter(this), [this](const bool& keep) {
                if (!keep) PlayerAIController()->CancelPriorityMoveStrategy();
            });
    }
    std::vector<AutoReleaseHandle> handles{NavMeshController()->AutoReleaseDisableAgent()};
    handles.push_back(keepCurrentAction ? PlayerAIController()->AutoReleaseStopDefaultMoveStrategy()
                                        : AutoReleaseSetAIStateFlag(AIStateFlag::IgnoreMove));
    handles.push_back(_controlFromParty->CreateAutoRelease(keepCurrentAction));
    return std::make_shared<AutoReleaseObjectBinder>(std::move(handles));
}

void UserCharacterController::PostUpdateScene() {
    if (IsInPartyControl() && _param.FormationAnchor) {
        const auto place = _param.FormationAnchor->GetPositionAsTransform();
        const bool keepsRotation = _controlFromParty->EnterParam() && IsInSkill();
        MoveCharacterModule().SetMovePosition(place->Position());
        MoveCharacterModule().SetMoveRotation(keepsRotation ? GetTransform()->Rotation() : place->Rotation());
    }
    BaseCharacterController::PostUpdateScene();
}

Vector3 UserCharacterController::GetFormationOffset(const Vector3& forward) const {
    return _param.FormationAnchor ? _param.FormationAnchor->GetOffsetPosition(forward) : Vector3();
}
bool UserCharacterController::IsFrontCharacter() const {
    return !_param.FormationAnchor || _param.FormationAnchor->IsFrontPosition();
}
float UserCharacterController::GetBaseStatusMoveSpeed() const {
    const auto party = PartyBaseController();
    return party ? party->Speed() : BaseCharacterController::GetBaseStatusMoveSpeed();
}
void UserCharacterController::CallBattleSynchronization() {
    BaseCharacterController::CallBattleSynchronization();
    if (const auto party = PartyBaseController()) party->BattleSynchronization();
}

bool UserCharacterController::IsKnockBack(const AttackAction& attackAction,
                                          const DamageParam& damageParam) const {
    const auto party = PartyBaseController();
    return BaseCharacterController::IsKnockBack(attackAction, damageParam) &&
           (!party || party->IsKnockBack(const_cast<UserCharacterController*>(this), attackAction));
}
void UserCharacterController::OnKnockBack(const KnockBackParam& knockBackParam) {
    const auto party = PartyBaseController();
    if (!party || !party->OnKnockBack(this, knockBackParam))
        BaseCharacterController::OnKnockBack(knockBackParam);
}

Ptr<PseudoAvoidanceRoute> UserCharacterController::AvoidanceRoute() const {
    const auto party = PartyBaseController();
    const bool isWithParty = party && party->IsInPartyRange(const_cast<UserCharacterController*>(this));
    return isWithParty ? party->Pivot()->AvoidanceRoute() : BaseCharacterController::AvoidanceRoute();
}

void UserCharacterController::OnMoveAction(const AIMoveAction& action) {
    BaseCharacterController::OnMoveAction(action);
    if (action.ActionType == AIMoveActionType::Stop) {
        _autoRelease_FieldObjectSearchDistance = nullptr;
    } else if (!_autoRelease_FieldObjectSearchDistance && (action.ActionType == AIMoveActionType::ToTarget ||
                                                           action.ActionType == AIMoveActionType::ToPoint ||
                                                           action.ActionType == AIMoveActionType::Step)) {
        _autoRelease_FieldObjectSearchDistance = AutoReleaseFieldObjectSearchDistance(1);
    }
}

void UserCharacterController::OnHitFieldObject(const Ptr<FieldObjectController>& fieldObject) {
    if (Cast<FieldItemController>(fieldObject))
        CallEventListener({world::EventSubscribeType::Player_HitFieldItem, {}}, fieldObject);
}

// ---- Speed

AutoReleaseHandle UserCharacterController::AutoReleaseObjectSpeedUpFromParty() {
    const auto refresh = [this] { RefreshMoveEffect(); };
    return TakeHandle(_speedUpMode, this, refresh, refresh);
}

void UserCharacterController::UpdateMoveEffect(bool moving) {
    _moveEffectEnableSelf = moving;
    RefreshMoveEffect();
}
void UserCharacterController::RefreshMoveEffect() {
    BaseCharacterController::UpdateMoveEffect(_moveEffectEnableSelf && IsDragSpeedUp());
}

void UserCharacterController::UpdateMotion() {
    BaseCharacterController::UpdateMotion();
    SpeedLayer().SetSpeed(
        SpeedLayerType::DragDash,
        IsDragSpeedUp() ? SpeedLayerParam::Create_Motion(GameConfigParam::VirtualPadDragDashMotionSpeedRate)
                        : SpeedLayerParam::None);
}

void UserCharacterController::UpdateBuffActionSpeed(world::IBuffModule& updatedBuffModule) {
    if (updatedBuffModule.FindBuffExists_EffectType(EffectType::Invalid_ActionSpeed)) {
        SetBuffActionSpeed(0);
        return;
    }
    const auto speed =
        updatedBuffModule.CalculateBuffValue(EffectType::Param_ActionSpeed, world::MultiValue(1));
    SetBuffActionSpeed(speed.Cast_D2F() * (IsDragSpeedUp() ? UserCharacterSpeedUpRateOnDragMode : 1));
}

// At its own speed, whatever slows the character meanwhile.
void UserCharacterController::PlaySkillMotion(int nameHash) { KeepSkillMotion(nameHash).Forget(); }
Task<> UserCharacterController::KeepSkillMotion(int nameHash) {
    const auto handle = AutoReleaseSpeedLayer(SpeedLayerParam::Create_Motion(1, 10));
    _autoRelease_Skill_ExecutorMotionSpeed = handle;
    const auto end = OnRelease([self = Ptr<UserCharacterController>(this), handle] {
        if (self && self->_autoRelease_Skill_ExecutorMotionSpeed == handle)
            self->_autoRelease_Skill_ExecutorMotionSpeed = nullptr;
    });
    if (const auto motion = MotionPresenter()) co_await motion->WaitPlayMotion(nameHash);
}

// ---- The battle's beginning

void UserCharacterController::SetupInGameStart(const Ptr<Transform>& parent) {
    _autoRelease_NavMesh_DisableAgent = NavMeshController()->AutoReleaseDisableAgent();
    GetTransform()->SetParent(parent, false);
    GetTransform()->SetLocalPosition({});
    GetTransform()->SetLocalRotation({});  // but not the size
}

Task<> UserCharacterController::JumpInGameStart(Ptr<Transform> parent, Vector3 landingPoint) {
    if (const auto motion = MotionPresenter()) {
        motion->PlayMotion(IsDioramaElementsMatch() ? AnimationParam::AnimatorHash_StartInGameJump1
                                                    : AnimationParam::AnimatorHash_StartInGameJump2);
    }
    co_await GetAppTask().Delay(60);
    co_await FlyIn(parent, landingPoint);

    _autoRelease_NavMesh_DisableAgent = nullptr;
    const auto landed = NavMeshController()->RawNextPosition();
    SetHomePosition(landed);
    NavMeshController()->Warp(landed);
    const auto size = GetTransform()->LocalScale();
    GetTransform()->SetParent(parent, true);
    GetTransform()->SetLocalScale(size);  // after a long frame, the board that he has left is tiny
    PlayShinyEffect();
    if (IsDioramaElementsMatch()) {
        ui::EffectManager::GetInstance()->PlayForget(
            ui::EffectType::Game, EffectNames::Formation_ElementMatch, landed, {},
            ui::EffectSetupParam::Create_PathFormat(
                {ElementResources::GetElementAlias(UserCharacter().ElementType)}));
    }
}

// Up from the ship in a curve, and down onto the field below it.
Task<> UserCharacterController::FlyIn(Ptr<Transform> parent, Vector3 landingPoint) {
    const auto transform = GetTransform();
    const auto ship = transform->Parent();
    const float height = (ship ? ship->LocalPosition().y : 0) - 1.5f;
    const auto party = PartyBaseController();
    const auto forward = party ? party->PivotTransform()->Forward() : Vector3::Forward;
    const Vector3 place = landingPoint + GetFormationOffset(forward);
    const auto way = PathSamplingParam().CalcStandingPosition(place).value_or(place) - transform->Position();
    const auto task = GetAppTask();
    float moveTime = 0, jumpTime = 0;
    while (moveTime < IN_GAME_MOVE_TIME) {
        const float deltaTime = TimeEx::GameDeltaTime();
        moveTime = std::min(moveTime + deltaTime, IN_GAME_MOVE_TIME);
        jumpTime = std::min(jumpTime + deltaTime, IN_GAME_JUMP_TIME);
        const float rate = moveTime / IN_GAME_MOVE_TIME;
        const float curve = std::sin(jumpTime * std::numbers::pi_v<float> / IN_GAME_JUMP_TIME);
        float y = transform->LocalPosition().y;
        if (jumpTime <= IN_GAME_JUMP_TIME / 2) {
            y = curve * IN_GAME_JUMP_DISTANCE;
        } else if (moveTime <= jumpTime) {
            y = curve * (height + IN_GAME_JUMP_DISTANCE) - height;
        }
        transform->SetLocalPosition({way.x * rate, y, way.z * rate});
        co_await task.Yield();
    }
}

void UserCharacterController::PlayShinyEffect() {
    if (UserCharacter().ColorFlag) PlayEffect("StartShiny", ui::EffectType::Game).Forget();
}
void UserCharacterController::PlayProtectionEffect(EnumElementType groundElement) {
    if (IsDioramaElementsMatch() && UserCharacter().GetElementType() == groundElement) {
        PlayEffect(
            "StartProtectionChara", ui::EffectType::Game,
            ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(groundElement)}))
            .Forget();
    }
    PlayEffect("StartRank", ui::EffectType::Game,
               ui::EffectSetupParam::Create_PathFormat({std::to_string(UserCharacter().Rank)}))
        .Forget();
}
void UserCharacterController::PlayHealContinueEffect() {
    PlayEffect("Skill_HealContinue", ui::EffectType::Game).Forget();
}

// ---- End, death, revival

void UserCharacterController::OnInGameEnd() {
    SetCharacterStateFlag(CharacterStateFlag::IgnoreDamage, true);
    if (const auto module = BuffModuleIfCreated()) {
        module->UnregisterBuffMatch([](const world::BuffContainer_Base& container) {
            return !container.IsFlag(world::BuffFlag::KeepDead);
        });
    }
    const auto ai = PlayerAIController();
    ai->SetStateFlag(AIStateFlag::TargetSearchable, false);
    _autoRelease_GameEnd = AutoReleaseSetAIStateFlag(WithFlags(
        WithFlags(AIStateFlag::IgnoreMove, AIStateFlag::IgnoreAttack), AIStateFlag::TargetUnsearchable));
    ai->CancelPriorityMoveStrategy();
    BaseCharacterController::OnInGameEnd();
}

// It still fights nobody.
void UserCharacterController::DisposeAutoReleaseGameEndAIStateInvalid() {
    BaseCharacterController::DisposeAutoReleaseGameEndAIStateInvalid();
    if (_autoRelease_GameEnd) _autoRelease_GameEnd = AutoReleaseSetAIStateFlag(AIStateFlag::IgnoreAttack);
}

void UserCharacterController::PlayDeadPhase() {
    BaseCharacterController::PlayDeadPhase();
    if (_characterStatusUIPresenter) _characterStatusUIPresenter->HideHPGauge();
    const auto [start, way] = BattleUtility::GetBrowAwayParameters(GetTransform(), *DyingInfo);
    PlayBlowAway(start, way, GetCancellationToken()).Forget();
}

void PvpCharacterController::PlayDeadPhase() {
    if (!_isPartyEliminated) PlayDrop("Player_Dead", "", 0, !IsLeader()).Forget();
}

void UserCharacterController::Revival() {
    ResetDeadStateFlag();
    SetCharacterStateFlag(CharacterStateFlag::Invalid, false);
    OnRivive();
    Activate();
    SetHP(BaseStatus().MaxHP());
    ResetSkillCooldown();
    ResetBuffResistant();
    world::BuffCreateParam param;
    param.CreateId = data::BuffConstants::BuffCreateId::Invincible;
    param.SetupAction = [](world::BuffContainer_Base& container) {
        if (auto* effect = container.Effect())
            effect->SetEffectTime(GameConfigParam::ContinueInvincibleTime, true, true);
    };
    BuffModule()->RegisterCreateBuff(world::BuffId(GameConfigParam::ContinueInvincibleBuffName), param);
    PlayerAIController()->OnRevival();
    RestoreAlpha();
    if (const auto motion = MotionPresenter()) {
        motion->PlayMotion(AnimationParam::AnimatorHash_Jump);
        motion->SetMotionTrigger(AnimationParam::TriggerHash_RecoverColor);
    }
    PlayHealContinueEffect();
}

void UserCharacterController::OnDestroyed() {
    BaseCharacterController::OnDestroyed();
    _autoRelease_GameEnd = nullptr;
}

}  // namespace game::battle
