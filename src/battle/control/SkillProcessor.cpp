/*
 * Takes a skill from choice to completion by two routes that meet in ExecuteAsync. An ordinary
 * skill, chosen in UpdateAutoSkill or asked for through ExecuteUserCharacterSkill, is aimed first
 * and then fired by OnSkillExecute. The special skill skips the aiming and goes from the button
 * through its cut-in. A choice of auto mode stays in _autoSkill while it is under way, and
 * together with the pause timer it decides when the next one may be made.
 */
#include "battle/control/SkillProcessor.h"

#include <algorithm>

#include "battle/flow/BattleCameraController.h"
#include "battle/parties/Party.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "platform/task/CompletionSource.h"

namespace game::battle {

void SkillProcessor::Initialize(InitializeParam param) {
    _param = std::move(param);
    const auto object = GetSceneObject();
    _autoModeSkillUseProcessor = object->GetOrAddComponent<AutoModeSkillUseProcessor>();
    _autoModeSkillUseProcessor->Initialize(_param.AutoSkillSelectSetting, _param.TensionGaugeStatus,
                                           _param.BattleCameraController->BattleCamera(), _param.Party,
                                           _param.InGameStatus, _param.ActionTargets, *_param.MstConst);
    _param.AutoModeMediator->AddAutoModeControls(_autoModeSkillUseProcessor);
    _param.AutoModeMediator->AddAutoModeOptionControls(_autoModeSkillUseProcessor);
    _skillSettingProcessor = object->GetOrAddComponent<battle::SkillSettingProcessor>();

    auto& pad = *_param.VirtualPadEventProvider;
    pad.StateEventAction().Subscribe(this, [this](const VirtualPadPartyStateEventData& data) {
        if (data.StateEventType == VirtualPadPartyStateEventType::SkillSelectingCancel)
            SkillCancelAndResetSkillAutoUse();
    });
    // The end of a touch, by release or cancel, drops the automatic choice and holds the next one
    // off for a second.
    pad.EventAction().Subscribe(this, [this](const VirtualPadPartyMoveEventData& data) {
        using State = VirtualPadState;
        if (data.State == State::NonDragUp || data.State == State::Up || data.State == State::Cancel)
            HoldAutoSkill(1);
    });
}

void SkillProcessor::PostInitialize(const Ptr<ISkillSettingProcessorVisualizer>& visualizer) {
    _skillSettingProcessor->PostInitialize(visualizer, this, _param.BattleCameraController, _param.SePlayer,
                                           _param.VirtualPad);
}

void SkillProcessor::UpdateProcess() {
    UpdateAutoSkill();
    // Reported before UpdateScene, so listeners get the selection as it stood before this frame's
    // aiming update.
    _param.SkillProcessorNotification->OnUpdateSkillSelectingStatus(_skillSettingProcessor->SelectIndex(),
                                                                    _skillSettingProcessor->IsValidTouch());
    _skillSettingProcessor->UpdateScene();
}

void SkillProcessor::UpdateAutoSkill() {
    // Counts game time. A pause of 1 second at 0.25 per frame reaches zero in the fourth update,
    // and that same update may already choose again.
    if (_pauseSkillInvokeTime > 0) _pauseSkillInvokeTime -= TimeEx::GameDeltaTime();
    // An ordinary skill is given up when its invoker is gone or dead, or it would block the next
    // choice. A special one isn't tied to its invoker, as SpecialSkillExecutor picks who performs
    // it.
    if (_autoSkill && !_autoSkill->IsSpecial) {
        const auto& invoker = _autoSkill->Invoker;
        if (IsNullOrInvalidTarget(invoker) || invoker->TargetState().IsDead) ClearAutoUseSkillInfo();
    }
    if (_autoSkill || _pauseSkillInvokeTime > 0 || !_param.AutoSkillProcessorAgent->IsAutoSkillAvailable())
        return;
    _autoModeSkillUseProcessor->UpdateState();
    _autoSkill = _autoModeSkillUseProcessor->TargetSkill();
    // Works on a copy because the request may lead back into this object and reset _autoSkill
    // while the callee still holds the reference.
    if (const auto requested = _autoSkill) _param.AutoSkillProcessorAgent->OnRequestAutoSkill(*requested);
}

bool SkillProcessor::IsSkillReadyByUserInteraction(int selectIndex) const {
    const auto member = _param.Party->GetCharacter(selectIndex);
    return !_skillSettingProcessor->IsAutoSelecting() && member && member->IsSkillAvailable();
}

void SkillProcessor::ExecuteUserCharacterSkill(int selectIndex, bool autoSelection) {
    const auto member = _param.Party->GetCharacter(selectIndex);
    // The automatic choice is released here too; left set, it would keep UpdateAutoSkill from
    // choosing another.
    if (!member || !member->IsSkillAvailable()) {
        ClearAutoUseSkillInfo();
        return;
    }
    for (const auto& each : _param.Party->GetControllers()) each->SetCurrentPositionToHomePosition();

    std::optional<Vector3> autoTarget;
    // The target may have vanished since the choice was made. Aiming then starts without a given
    // point, as it does for the player.
    if (autoSelection && _autoSkill && !IsNullOrInvalidTarget(_autoSkill->SkillTarget))
        autoTarget = _autoSkill->SkillTarget->TargetPosition();
    // A skill that moves the whole party is aimed from the party's agent, others from the member's
    // own.
    const auto agent = member->HasPartyMoveSkill() ? _param.Party->CreateSkillSettingAgent(member)
                                                   : member->SkillSettingAgent();
    _pauseSkillInvokeTime = -1;
    _skillSettingProcessor->SetSkillMode(member->Skill(), member->SkillSequenceData(),
                                         {agent, member, selectIndex}, autoTarget);
    _param.SkillProcessorNotification->OnStartSkillSelecting(member->Skill());
    member->PlaySkillMotion(AnimationParam::AnimatorHash_Skill);
    // The handle is kept until OnSkillCancel or OnSkillExecute clears it.
    _ignoreDefaultBattleAction = agent->StartCharacterSkillSettingReady();
}

void SkillProcessor::SkillCancelAndResetSkillAutoUse() {
    _skillSettingProcessor->SkillCancel();
    ClearAutoUseSkillInfo();
}

void SkillProcessor::OnSkillCancel() {
    _param.SkillProcessorNotification->OnEndSkillSelecting(true);
    ClearAutoUseSkillInfo();
    _ignoreDefaultBattleAction = nullptr;
}

void SkillProcessor::OnSkillExecute(const Vector3& waypoint, float timingRate,
                                    const SkillSettingOwnerInfo& ownerInfo) {
    _param.SkillProcessorNotification->OnSkillExecuting();
    // Not awaited, so the selection ends right away and not when the skill does.
    ExecuteAsync(waypoint, timingRate, ownerInfo, false).Forget();
    _param.SkillProcessorNotification->OnEndSkillSelecting(false);
    _ignoreDefaultBattleAction = nullptr;
}

// The special skill strikes where the camera looks. Nothing is paid when that is no place.
void SkillProcessor::OnFeverButtonClick() {
    const auto target = FeverTarget();
    if (!target || !_param.SkillProcessorNotification->OnUseSpecialSkill()) return;
    _skillSettingProcessor->SkillCancel();
    // The point is fixed at the click, with its height set to 0, so camera movement during the
    // cut-in doesn't shift it. The processor may be gone by the time the skill is due, hence the
    // check of self.
    _param.SkillProcessorNotification->PlaySpecialSkillCutIn(
        [self = Ptr<SkillProcessor>(this), point = Vector3(target->x, 0, target->z)]() -> Task<> {
            return self ? self->ExecuteAsync(point, 1, {}, true) : Task<>();
        });
}

std::optional<Vector3> SkillProcessor::FeverTarget() const {
    // Casts a ray through the middle of the screen onto a level plane at the party's base. From 10
    // above that plane, looking down at 45 degrees, it lands 10 ahead. A ray that misses the plane
    // gives no target.
    const auto ray = _param.BattleCameraController->BattleCamera()->ViewportPointToRay({0.5f, 0.5f});
    float distance = 0;
    if (!Plane::Through(_param.Party->GetBasePosition(), Vector3::Up).Raycast(ray, distance)) return {};
    return ray.GetPoint(distance);
}

Ptr<UserCharacterController> SkillProcessor::SpecialSkillExecutor() const {
    // The first living member in the party's order performs it; null when all are dead.
    for (const auto& member : _param.Party->GetControllers()) {
        if (!member->IsDead()) return member;
    }
    return nullptr;
}

// Waypoint and owner are taken by value because the coroutine can outlive the caller's references.
Task<> SkillProcessor::ExecuteAsync(Vector3 waypoint, float timingRate, SkillSettingOwnerInfo ownerInfo,
                                    bool useSpecialSkill) {
    Ptr<UserCharacterController> executor;
    if (useSpecialSkill) {
        executor = SpecialSkillExecutor();
    } else if (!ownerInfo.IsInvalidSkillOwner()) {
        executor = _param.Party->GetCharacter(ownerInfo.SelectingIndex);
    }
    // Reached when the whole party is dead, the owner is invalid or the member is missing. Aiming
    // and the automatic choice are both reset, so neither stays open.
    if (!executor) {
        SkillCancelAndResetSkillAutoUse();
        co_return;
    }
    // Somebody may have begun to aim while the special skill was announced. His card has to come back.
    if (useSpecialSkill && IsActive()) _skillSettingProcessor->SkillCancel();
    _skillSettingProcessor->ExecuteSkill();
    if (_autoSkill) _autoModeSkillUseProcessor->OnExecuteAutoSkill(*_autoSkill);

    const auto& skill = useSpecialSkill ? executor->SpecialSkill() : executor->Skill();
    const auto type = useSpecialSkill ? SkillSequenceType::SpecialSkill : SkillSequenceType::Skill;
    const int sequenceIndex = useSpecialSkill ? 0 : executor->CurrentSkillSequenceIndex();
    // The special skill starts from the executor itself, an ordinary one from the agent that aimed
    // it, which may stand for the whole party.
    const auto position =
        useSpecialSkill ? executor->GetTransform()->Position() : ownerInfo.SettingAgent->ExecutorPosition();
    // Set for ordinary skills alone and set back to false by the callback below, whose type check
    // matches this condition.
    if (!useSpecialSkill) executor->SetDefaultSkillCooldownTime(true);

    CompletionSource<> completion;
    // Fetched before the source moves into the callback, since the local one must not be used
    // after that.
    const auto completed = completion.Task();
    const auto onCompleted = [self = Ptr<SkillProcessor>(this), executor,
                              completion = std::move(completion)](const SkillExecutionResult& result) {
        if (executor && result.SkillSequenceType == SkillSequenceType::Skill)
            executor->SetDefaultSkillCooldownTime(false);
        // The pause starts when the skill ends, not when it is fired, and follows the player's
        // skills as well as automatic ones.
        if (self) self->HoldAutoSkill(self->_param.AutoSkillSelectSetting->SkillUseCoolTime());
        completion.TrySetResult();
    };
    _param.SkillMediator->Execute(executor, type, SkillRangeResult(skill, position, waypoint, timingRate),
                                  onCompleted, sequenceIndex);
    // Resumes when the callback sets the result, so whoever awaits this task waits for the whole
    // skill.
    co_await completed;
}

}  // namespace game::battle
