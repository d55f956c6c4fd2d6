#include "battle/parties/Party.h"

#include <algorithm>

#include "battle/control/ActionTargetListProcessor.h"
#include "battle/control/BattleCameraStopProcessor.h"
#include "battle/control/SkillSettingAgents.h"
#include "battle/control/TapFlagEffect.h"
#include "battle/control/VirtualPadProcessor.h"
#include "battle/units/BattleManager.h"
#include "framework/math/MathUtility.h"
#include "world/buffs/BuffContainerKinds.h"

namespace game::battle {

// Of the party as one that has a skill: the leader's, but attack and wisdom are everybody's mean.
class PartyBaseController::SpecialSkillStatus final : public data::IBaseObjectStatus {
public:
    SpecialSkillStatus(const UserCharacterController& leader, const MemberList& members)
        : _leader(leader.PlayerStatus()) {
        for (const auto& member : members) {
            if (member) _members.push_back(&member->PlayerStatus());
        }
    }

    int Rank() const override { return _leader.Rank(); }
    int Level() const override { return _leader.Level(); }
    int64_t HP() const override { return _leader.HP(); }
    int64_t MaxHP() const override { return _leader.MaxHP(); }
    int Attack() const override { return Mean(&data::IBaseObjectStatus::Attack); }
    int Defense() const override { return _leader.Defense(); }
    int Wisdom() const override { return Mean(&data::IBaseObjectStatus::Wisdom); }
    int Luck() const override { return _leader.Luck(); }
    int Speed() const override { return _leader.Speed(); }

private:
    int Mean(int (data::IBaseObjectStatus::*value)() const) const {
        double sum = 0;
        for (const auto* member : _members) sum += (member->*value)();
        return MathUtility::SafeDoubleToInt(sum / static_cast<double>(_members.size()));
    }

    const data::IBaseObjectStatus& _leader;
    std::vector<const data::IBaseObjectStatus*> _members;
};

PartyBaseController::PartyBaseController() : _aiStateController(New<PartyAIStateController>()) {}
PartyBaseController::~PartyBaseController() = default;

void PartyBaseController::OnDestroyed() {
    _skillSelectingStop = _inSkillMemberAny = nullptr;
    Group::OnDestroyed();
}

// ---- A frame

void PartyBaseController::UpdateScene() {
    Group::UpdateScene();
    if (IsPlayerDeadAll()) return;
    _virtualPadProcessor->UpdateProcess();
    _aiStateController->Update();
    _pivotController->UpdateScene();
    _skillProcessor->UpdateProcess();
}

void PartyBaseController::PostUpdateScene() {
    Group::PostUpdateScene();
    if (IsPlayerDeadAll()) return;
    WatchPartyMoveSkill();
    _settings.ComboProcessor->UpdateProcess();
    _settings.FeverSkillProcessor->UpdateProcess();
    _pivotController->PostUpdateScene();
    SearchServiceHelper().SetCacheValidity(!std::exchange(_isDirtyController, false));
}

void PartyBaseController::OnUpdateController() {
    _isDirtyController = true;
    Group::OnUpdateController();
}

void PartyBaseController::OnGamePause() {
    _battleCameraStopProcessor->PauseFromMenu();
    _pivotController->OnGamePause();
    _memberPauses.clear();
    EachLiving([this](auto& member) { _memberPauses.push_back(member.AutoReleaseGamePause()); });
}
void PartyBaseController::OnGameResume() {
    _battleCameraStopProcessor->ResumeFromMenu();
    _pivotController->OnGameResume();
    _memberPauses.clear();
}

// ---- Members

Ptr<UserCharacterController> PartyBaseController::GetLeader() const {
    return Controllers.empty() ? nullptr : Controllers.front();
}
PartyBaseController::MemberList PartyBaseController::GetControllers() const {
    MemberList members;
    GetControllerList(members);
    return members;
}
std::vector<Ptr<BaseCharacterController>> PartyBaseController::GetMembers() const {
    return {Controllers.begin(), Controllers.end()};  // each keeps its place
}

bool PartyBaseController::IsPlayerDeadAll() const {
    return std::ranges::all_of(Controllers, [](const Member& member) { return !member || member->IsDead(); });
}
int PartyBaseController::MaxMemberCount() const {
    return _settings.FormationModel->Diorama().CharacterAnchorCount;
}

bool PartyBaseController::IsMoveCompleted() const {
    return !_pivotController->IsMoving() || _pivotController->IsMoveStuck();
}
bool PartyBaseController::IsInPartyRange(const Ptr<ITarget>& target) const {
    return target && world::RangeHelper::CheckCollision(target->TargetPosition(), PartyRange());
}
bool PartyBaseController::IsValidMemberInPartyRange(const Member& member) const {
    return IsNullOrInvalidTarget(member) || member->IsDead() || member->IsMoveStuck() ||
           member->PlayerAIController()->IsStopDefaultMove() || member->IsInSkill() || IsInPartyRange(member);
}
void PartyBaseController::Warp(const Vector3& position, std::optional<Vector3> forward) {
    _pivotController->Warp(position, true, false, forward);
}
Ptr<IVirtualPadEventProvider> PartyBaseController::VirtualPadEvents() const { return _virtualPadProcessor; }
void PartyBaseController::ForceStopMove() { _partyStateSearchStrategy->ForceStop(); }
void PartyBaseController::SetAutoMode(bool active) {
    _settings.AutoModeMediator->SetActive(active);
    ForceStopMove();
}

// ---- What the player may do

bool PartyBaseController::IsIgnoreUserRequest() const {
    return !_inGameStatus->IsCharacterMovableState() || IsInSkillMany() || IsSkillSelecting();
}
bool PartyBaseController::IsTouchDisableState() const {
    return IsIgnoreUserRequest() || !_settings.IsEnableUserInput;
}
bool PartyBaseController::IsSkillSelecting() const {
    return _skillProcessor->IsActive() || _settings.UserPartyUiMediator->IsSelectingIndex();
}
bool PartyBaseController::IsAutoSkillAvailable() const {
    return _inGameStatus->IsUseSkillAvailableState() && !_virtualPadProcessor->IsTapVirtualPad() &&
           !_settings.UserPartyUiMediator->IsSelectingIndex() && !IsKnockBacking() && !IsInSkillMany();
}

void PartyBaseController::OnStartSkillFromClick(int selectIndex, InGameUIClickType clickType) {
    if (clickType == InGameUIClickType::Cancel || !_inGameStatus->IsUseSkillAvailableState()) {
        SkillCancelAndResetSkillAutoUse();
    } else {
        _skillProcessor->ExecuteUserCharacterSkill(selectIndex, clickType == InGameUIClickType::AutoSelect);
    }
}

Ref<ISkillSettingAgent> PartyBaseController::CreateSkillSettingAgent(const Member& member) {
    return New<PartySkillSettingAgent>(this, _pivotController, member);
}
Ref<AutoSkillSelectSetting> PartyBaseController::AutoSkillSelectSetting() const {
    return New<battle::AutoSkillSelectSetting>(3.0f, 2.0f, true);
}
void PartyBaseController::OnRequestAutoSkill(const UsableSkillInfo& usableSkillInfo) {
    _settings.UserPartyUiMediator->OnRequestAutoSkill(usableSkillInfo);
}

// The formation stands while a skill is aimed.
void PartyBaseController::OnStartSkillSelecting(const data::Skill& startSkill) {
    _skillSelectingStop = nullptr;
    _skillSelectingStop = _pivotController->AutoReleaseStopPartyFormation(true, false);
    _partyStateSearchStrategy->ClearActionTargets();
    _settings.UserPartyUiMediator->OnStartSkillSelecting(startSkill);
}
void PartyBaseController::OnEndSkillSelecting(bool cancel) {
    _skillSelectingStop = nullptr;
    _settings.UserPartyUiMediator->OnEndSkillSelecting(cancel);
}
void PartyBaseController::OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) {
    _settings.UserPartyUiMediator->OnUpdateSkillSelectingStatus(selectIndex, isValidTouch);
}
bool PartyBaseController::OnUseSpecialSkill() {
    return !IsPlayerDeadAll() &&
           _settings.FeverSkillProcessor->UseTensionNum(GameConfigParam::Tension_GaugeLimit);
}
void PartyBaseController::PlaySpecialSkillCutIn(std::function<Task<>()> onExecuteSkill) {
    _specialSkillNotification->ShowSpecialSkillCutIn(
        CharacterGroupFlag(), std::move(onExecuteSkill),
        [self = Ptr<PartyBaseController>(this)] { return self && !self->IsPlayerDeadAll(); });
}

// ---- The party as one that has a skill

std::vector<Ptr<ISkillOwner>> PartyBaseController::Members() const {
    std::vector<Ptr<ISkillOwner>> members;
    for (const auto& member : GetControllers()) members.push_back(member);
    return members;
}
const data::ObjectLabel& PartyBaseController::GroupLabel() const {
    static const data::ObjectLabel s_label("@Player");
    return s_label;
}
const data::IBaseObjectStatus* PartyBaseController::Status() const {
    const auto leader = GetLeader();
    _specialSkillStatus = leader ? std::make_unique<SpecialSkillStatus>(*leader, Controllers) : nullptr;
    return _specialSkillStatus.get();
}

// ---- Skills that move the party

void PartyBaseController::OnChangeMemberSkillFlag(const Member& member, bool isSkill) {
    std::erase_if(_memberInSkills, [&](const Member& each) { return !each || each == member; });
    if (isSkill) _memberInSkills.push_back(member);
    if (_memberInSkills.empty()) {
        _inSkillMemberAny = nullptr;
    } else if (!_inSkillMemberAny) {
        _inSkillMemberAny = _pivotController->AutoReleasePartyFormationSkillMode();
    }
}

namespace {

bool MovesParty(const Ptr<UserCharacterController>& member) {
    return member && !member->IsDead() && member->HasPartyMoveSkill() && member->IsInSkillExecuting();
}

}  // namespace

bool PartyBaseController::IsInPartyMoveSkill() const {
    return std::ranges::any_of(_memberInSkills, MovesParty);
}
bool PartyBaseController::IsPartyMoveSkillAvailable() const {
    return !IsInPartyMoveSkill() && std::ranges::all_of(GetControllers(), [](const Member& member) {
        return member->IsDead() || (member->IsSkillMoveReady() && !member->IsInSkillExecuting());
    });
}

// Whoever can't act any more can't carry the party either.
void PartyBaseController::WatchPartyMoveSkill() {
    const auto mover = std::ranges::find_if(_memberInSkills, MovesParty);
    if (mover == _memberInSkills.end()) return;
    const bool isStopped = std::ranges::any_of(_memberInSkills, [](const Member& member) {
        return member && !member->IsDead() && member->IsCharacterStateFlag(CharacterStateFlag::StopAllAction);
    });
    if (isStopped) Member(*mover)->CancelSkill(true);
}

Ptr<IAIStrategyController> PartyBaseController::AIStrategyController() const {
    return _pivotController->PartyAIController();
}

void PartyBaseController::OnCancelPartyMoveSkill(bool forceStop) {
    if (forceStop && !IsKnockBacking())
        _pivotController->AutoReleaseStopPartyFormation(true, false)->Dispose();
}

bool PartyBaseController::OnKnockBack(const Member& member, const KnockBackParam& knockBackParam) {
    const bool isStrong = knockBackParam.IsStrongEffect();
    if (_skillProcessor->IsActive()) {
        if (!isStrong) return false;
        SkillCancelAndResetSkillAutoUse();
    }
    MemberList knockedBack;
    if (!_pivotController->OnKnockBack(knockBackParam, knockedBack)) return false;
    if (isStrong) {
        for (const auto& each : knockedBack) each->CancelSkill(true);
    }
    return true;
}

// ---- Buffs

Ref<world::BuffModule_Base> PartyBaseController::CreateBuffModule() {
    return New<world::BuffModule_PlayerGroup>(Ptr<world::IBuffAgent>(this));
}
Ptr<world::BuffModule_PlayerGroup> PartyBaseController::BuffModulePlayerGroup() {
    return Cast<world::BuffModule_PlayerGroup>(BuffModule());
}
bool PartyBaseController::IsValidBuffTarget(world::BuffTarget target) const {
    return target == world::BuffTarget::All || target == world::BuffTarget::Player;
}

Ptr<ICoveringOwner> PartyBaseController::TryGetCoveringOwner() const {
    for (const auto& member : GetControllers()) {
        const auto module = member->IsActive() ? member->BuffModuleIfCreated() : nullptr;
        if (module &&
            module->FindBuffExists_EffectType(data::BuffConstants::BuffEffectType::Condition_Covering))
            return member;
    }
    return nullptr;
}

void PartyBaseController::SetupBuffEventListener() {
    for (const auto& member : GetControllers()) {
        const auto takeFromOthers = [this, member](const world::EventSubscribeKey&,
                                                   const world::EventPayload& payload) {
            const auto* effectType = payload.Value<world::BuffEffectType>();
            for (const auto& other : GetControllers()) {
                const auto module = other != member ? other->BuffModuleIfCreated() : nullptr;
                if (!module || !effectType) continue;
                module->UnregisterBuffMatch([effectType](const world::BuffContainer_Base& container) {
                    return world::BuffEffectType(container.BuffInfo().EffectType) == *effectType;
                });
            }
            return true;
        };
        member->AddEventListener(world::EventSubscribeKey::CreateFromUniqueBuff(),
                                 std::make_shared<const world::EventListenerFunc>(takeFromOthers));
    }
}

}  // namespace game::battle
