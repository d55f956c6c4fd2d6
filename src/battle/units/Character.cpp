#include "battle/units/Character.h"

#include "battle/ai/AIController.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/flow/HudPorts.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/skills/SkillExecutorController.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/CharacterAnimationEvent.h"
#include "battle/units/CharacterStatusViews.h"
#include "battle/units/Footing.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/task/Time.h"
#include "ui/audio/SystemSePlayer.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

using data::BuffConstants;
using EffectType = BuffConstants::BuffEffectType;

namespace {

const std::string s_noId;

}  // namespace

BaseCharacterController::BaseCharacterController() = default;
BaseCharacterController::~BaseCharacterController() = default;

void BaseCharacterController::SetInterface(
    ObjectRendererPresenterGetterType objectRendererPresenterGetter,
    std::optional<MotionPresenterGetterType> motionPresenterGetter,
    std::optional<EventMediatorGetterType> eventMediatorGetter, Getter<IAttackMediator> attackMediatorGetter,
    Getter<IDamageVisual> damageVisualGetter,
    Getter<world::IBuffVFXCollectionFactory> buffVFXCollectionFactoryGetter,
    Getter<ISkillMediator> skillMediatorGetter, Ptr<ITargetRelationCheckerFactory> targetRelationResolver,
    Ptr<ui::ISystemSePlayer> systemSePlayer) {
    BaseBattleObjectController::SetInterface(std::move(objectRendererPresenterGetter),
                                             std::move(motionPresenterGetter), std::move(eventMediatorGetter),
                                             std::move(targetRelationResolver));
    AttackMediatorGetter = std::move(attackMediatorGetter);
    DamageVisualGetter = std::move(damageVisualGetter);
    BuffVFXCollectionFactoryGetter = std::move(buffVFXCollectionFactoryGetter);
    SkillMediatorGetter = std::move(skillMediatorGetter);
    SystemSePlayer = std::move(systemSePlayer);
}

Task<> BaseCharacterController::BaseInitialize(std::optional<Vector3> spawnPosition) {
    const auto ai = BaseAIController();
    ai->BindAgent(this);
    _changeTarget =
        ai->OnChangeTarget().Subscribe([this](const AIChangeTargetInfo& info) { OnChangeTarget(info); });
    _skillExecutorController = New<battle::SkillExecutorController>(
        ai, this, [this](const SkillOwnerLockParam& param) { OnSkillStart(param); },
        [this](const SkillOwnerLockParam& param) { OnSkillEnd(param); });
    SetSpawnPosition(spawnPosition);
    co_return;
}

Task<> BaseCharacterController::BasePostInitialize() {
    BaseAIController()->SetStateFlag(AIStateFlag::TargetSearchable, true);
    _pseudoAvoidanceRoute =
        New<PseudoAvoidanceRoute>(OwnRange, GameConfigParam::CharacterPseudoAvoidanceResolution);
    for (const auto& action : CreateNavMeshPostAction()) {
        _navMeshPostActions.push_back(NavMeshController()->PostMoveAction().Subscribe([action] {
            if (action) action->DoPostAction();
        }));
    }
    UpdateGroundElement();
    co_return;
}

void BaseCharacterController::PlaySe(const std::string& cueName) const {
    if (SystemSePlayer && !cueName.empty()) SystemSePlayer->PlaySe(cueName).Forget();
}

Ptr<ICharacterStatusUIPresenter> BaseCharacterController::CharacterStatusUIPresenter() const {
    return nullptr;
}

// ---- A frame

void BaseCharacterController::UpdateScene() {
    BaseBattleObjectController::UpdateScene();
    UpdateBuff();
    UpdateStatus();
    if (IsCharacterStateFlag(CharacterStateFlag::DeadStart)) {
        SetCharacterStateFlag(CharacterStateFlag::DeadStart, false);
        SetCharacterStateFlag(CharacterStateFlag::DeadWait, true);
        PlayDeadPhase();
    }
    if (IsCharacterStateFlag(CharacterStateFlag::AllowHitFieldObject)) CheckHitFieldObject();
    if (IsActive()) {
        UpdateMove();
        if (HasAny(BaseAIController()->UpdateAI(), UpdateAIResultFlag::IgnoreMove))
            NavMeshController()->StopAgent();
        NavMeshController()->UpdateScene();
        UpdateMotion();
    }
    UpdateMoveEffect(UpdateMoveEffectMoving());
}

void BaseCharacterController::PostUpdateScene() {
    BaseBattleObjectController::PostUpdateScene();
    UpdateMovePositionAndRotation();
}

// The ground only colours his effects, and seldom changes under him. Not all look in the same frame.
void BaseCharacterController::OnLateUpdate() {
    constexpr int c_framesBetween = 8;
    if ((Time::FrameCount() + GetInstanceId()) % c_framesBetween == 0) UpdateGroundElement();
}

world::LayerUpdateResult BaseCharacterController::OnUpdateSpeed(const SpeedLayerParam& param) {
    NavMeshController()->SetSpeedRate(param.GetValidMove(1));
    MoveCharacterModule().SetRotationSpeedRate(param.GetValidMotion(1));
    return BaseBattleObjectController::OnUpdateSpeed(param);
}

BaseBattleObjectController::GamePauseContext BaseCharacterController::CreateGamePauseContext() {
    return {AutoReleaseSpeedLayer(SpeedLayerParam::Zero), NavMeshController()->AutoReleaseDisableAgent()};
}

// ---- The end

void BaseCharacterController::OnInGameEnd() {
    SetCharacterStateFlag(CharacterStateFlag::Clear, true);
    const auto ai = BaseAIController();
    SetDispose(_autoRelease_GameEnd_AIStateFlag_Invalid, ai->AutoReleaseSetAIStateFlag(AIStateFlag::Invalid));
    SetDispose(_autoRelease_AIStateFlag_IgnoreIdleAction,
               ai->AutoReleaseSetAIStateFlag(AIStateFlag::IgnoreIdleAction));
    SetDispose(_autoRelease_AIStateFlag_TargetUnsearchable,
               ai->AutoReleaseSetAIStateFlag(AIStateFlag::TargetUnsearchable));
    ai->ResetTarget(false);
    ai->SetHomePositionCurrentPosition();
    NavMeshController()->StopAgent();
}

void BaseCharacterController::DisposeAutoReleaseGameEndAIStateInvalid() {
    DisposeAndNull(_autoRelease_GameEnd_AIStateFlag_Invalid);
}

void BaseCharacterController::OnExit() {
    if (_buffModule) _buffModule->UnregisterBuffAll();
}

void BaseCharacterController::OnDestroyed() {
    BaseBattleObjectController::OnDestroyed();
    if (_buffModule) _buffModule->OnDiscard();
    for (auto* handle :
         {&_autoRelease_DeadAlpha, &_autoRelease_DeadDisableAvoidance,
          &_autoRelease_GameEnd_AIStateFlag_Invalid, &_autoRelease_AIStateFlag_IgnoreIdleAction,
          &_autoRelease_AIStateFlag_TargetUnsearchable}) {
        DisposeAndNull(*handle);
    }
}

// ---- Status

BaseCharacterStatus& BaseCharacterController::CharacterStatus() const {
    if (!_characterStatus) _characterStatus = CreateCharacterStatus();
    return *_characterStatus;
}
BaseCharacterStatusProcessor& BaseCharacterController::CharacterRawStatusProcessor() const {
    if (!_characterRawStatusProcessor) _characterRawStatusProcessor = CreateCharacterRawStatusProcessor();
    return *_characterRawStatusProcessor;
}
BaseCharacterStatusProcessor& BaseCharacterController::CharacterStatusProcessor() const {
    if (!_characterStatusProcessor) _characterStatusProcessor = CreateCharacterStatusProcessor();
    return *_characterStatusProcessor;
}
bool BaseCharacterController::IsDead() const { return CharacterStatus().IsDead(); }
const data::IBaseObjectStatus* BaseCharacterController::QueryObjectStatus() const { return &BaseStatus(); }

std::unique_ptr<BaseCharacterStatusProcessor> BaseCharacterController::CreateCharacterRawStatusProcessor()
    const {
    return CharacterStatusViews::Raw([this]() -> const BaseCharacterStatus& { return CharacterStatus(); });
}

std::unique_ptr<BaseCharacterStatusProcessor> BaseCharacterController::CreateCharacterStatusProcessor()
    const {
    return CharacterStatusViews::Buffed([this]() -> const BaseCharacterStatus& { return CharacterStatus(); },
                                        [this]() -> Ptr<world::IBuffModule> {
                                            return const_cast<BaseCharacterController*>(this)->BuffModule();
                                        });
}

// ---- Who it is

const std::string& BaseCharacterController::UniqueCharacterId() const { return s_noId; }
const std::string& BaseCharacterController::CharacterId() const { return s_noId; }

AttackerInfo BaseCharacterController::QueryAttacker() const {
    if (!_attacker) _attacker = CreateAttackerInfo();
    return _attacker;
}
Ptr<IAttackReceiver> BaseCharacterController::QueryAttackReceiver() const {
    return const_cast<BaseCharacterController*>(this);
}
Ptr<IAIController> BaseCharacterController::QueryAIController() const { return BaseAIController(); }
Ptr<BaseCharacterController> BaseCharacterController::GetCharacterController() const {
    return const_cast<BaseCharacterController*>(this);
}

// ---- The model

Ptr<ui::ModelSetting> BaseCharacterController::CreateModelSetting() {
    return GetAddComponent<ui::CharacterModelSetting>(Model() ? SceneTarget(Model()) : SceneTarget(this));
}
Ptr<ui::CharacterModelSetting> BaseCharacterController::CharacterModelSetting() {
    return Cast<ui::CharacterModelSetting>(ModelSetting());
}
Ptr<ui::CharacterModelSetting> BaseCharacterController::CharacterModelSettingIfCreated() const {
    return Cast<ui::CharacterModelSetting>(ModelSettingIfCreated());
}

std::unique_ptr<world::AnimationEvent_Base> BaseCharacterController::CreateAnimationEvent() {
    return std::make_unique<AnimationEvent_Character>([this] { return EventOwnerEffectTarget(); },
                                                      [this] { return FieldElement(); });
}

ui::EffectTarget BaseCharacterController::GetEffectTarget(
    data::EnumCharacterMotionEffectAnchorType anchorType) {
    if (const auto found = _anchoredEffectTargets.find(anchorType); found != _anchoredEffectTargets.end())
        return found->second;

    using Anchor = data::EnumCharacterMotionEffectAnchorType;
    using Locator = ui::CharacterModelSetting::Locator;
    const auto model = CharacterModelSetting();
    const auto bone = [&](Locator locator) { return ui::EffectTarget(model->GetBone(locator), model); };
    ui::EffectTarget target;
    switch (anchorType) {
        case Anchor::Center:
            target = bone(Locator::Effect);
            break;
        case Anchor::Front:
            target = bone(Locator::Attack);
            break;
        case Anchor::Up:
            target = bone(Locator::EffectTop);
            break;
        case Anchor::Down:
            target = bone(Locator::Model);
            break;
        case Anchor::Unique:
            target = EventOwnerEffectTarget();
            break;
        case Anchor::Back: {
            const auto root = model->GetBone(Locator::Model);
            const auto front = model->GetBone(Locator::Attack)->Position() - Footing::PlaceOf(*this);
            const auto back = SceneObject::Create("Back", root->GetSceneObject());
            back->GetTransform()->SetLocalPosition({-front.x, front.y, -front.z});
            target = ui::EffectTarget(back, model);
            break;
        }
        default:
            throw ArgumentOutOfRangeException("anchorType");
    }
    return _anchoredEffectTargets.emplace(anchorType, target).first->second;
}

Task<ui::EffectInfoRef> BaseCharacterController::PlayAttach(
    std::string effectPath, data::EnumCharacterMotionEffectAnchorType anchorType, ui::EffectType type,
    std::optional<ui::EffectSetupParam> setupParam, PlayEffectFlag flags, CancellationToken token) {
    return PlayEffect(std::move(effectPath), GetEffectTarget(anchorType), type, std::move(setupParam), flags,
                      token);
}

}  // namespace game::battle
