/*
 * Decides which targets set off a trigger on the floor. Setup copies the master row and builds the
 * range, and after that CheckTrigger takes one of two paths. A trigger of the field object kind
 * waits until BootTrigger_FieldObject has stored an accepted target, which the next CheckTrigger
 * hands out once. The other kinds search their range anew at each call and filter the result by
 * side, leadership and label.
 */
#include "battle/field/Gimmick.h"

#include "battle/ai/TargetSearch.h"
#include "battle/units/UserCharacter.h"
#include "framework/collections/WorkList.h"
#include "platform/template/Template.h"
#include "ui/effects/EffectSetup.h"

namespace game::battle {

using data::GimmickEventType;
using data::GimmickFlag;
using data::GimmickTriggerFlag;
using data::GimmickTriggerType;

static const ComponentType<GimmickController> s_gimmickType;

bool GimmickController::Setup(const data::Gimmick& gimmick) {
    // An empty row leaves the former id, row, range and flags as they were.
    if (gimmick.IsEmpty()) return false;
    _gimmickId = gimmick.GimmickId;
    _masterData = gimmick;
    _range = gimmick.RangeCreateParam
                 ? world::Range::Create(gimmick.RangeCreateParam->Create(), GetTransform())
                 : world::Range();
    _flags = gimmick.Flags();
    return true;
}

bool GimmickController::IsIndividual() const {
    return _masterData.EventType() == GimmickEventType::ScriptIndividual ||
           _masterData.EventType() == GimmickEventType::FieldElement;
}
bool GimmickController::IsEnterBoot() const {
    return !IsFlag(GimmickFlag::ExitBoot) || _masterData.EventType() == GimmickEventType::FieldElement;
}
// FieldElement answers true here and in IsEnterBoot whatever its flags say. GimmickManager
// therefore tracks the target even with DestroyOnBoot, and that tracking entry holds the handle of
// the element.
bool GimmickController::IsExitBoot() const {
    return IsFlag(GimmickFlag::ExitBoot) || _masterData.EventType() == GimmickEventType::FieldElement;
}

ui::EffectTarget GimmickController::EventOwnerEffectTarget() const {
    return ui::EffectTarget(GetSceneObject());
}

// ---- Who sets it off

static bool IsPartyLeader(const Ptr<ITarget>& target) {
    const auto player = GetPlayerController(target);
    return player && player->IsLeader();
}

void GimmickController::CheckTrigger(std::vector<Ptr<ITarget>>& targets) {
    if (!IsFieldObjectTrigger()) {
        SearchInRange(targets);
    } else if (std::exchange(_isValidBootingTrigger, false)) {
        // Flag and target are both cleared as they are read, so one accepted boot is reported in
        // one call only.
        targets.push_back(std::exchange(_bootingTriggerTarget, nullptr));
    }
}

void GimmickController::SearchInRange(std::vector<Ptr<ITarget>>& targets) const {
    const auto triggers = _masterData.TriggerFlags();
    // Leader also searches the whole player side; IsTriggeredBy narrows the result down
    // afterwards.
    const bool isPlayers =
        HasAny(triggers, WithFlags(GimmickTriggerFlag::Leader, GimmickTriggerFlag::Player));
    auto sides = WithFlags(RelativeTargetFlags{}, RelativeTargetFlags::PlayerForce, isPlayers);
    sides = WithFlags(sides, RelativeTargetFlags::EnemyForce, HasAny(triggers, GimmickTriggerFlag::Enemy));
    if (sides == RelativeTargetFlags{} || !_range.IsValidRange()) return;
    if (!IsActiveAndEnabled() && !HasAny(_masterData.Flags(), GimmickFlag::EvenDisabled)) return;

    const auto search = TargetSearchService::GetInstance();
    if (!search) return;
    TargetSearchParam param;
    param.SearchDistance = 0;
    // The dead are asked for too, so that dying inside the range doesn't by itself count as
    // leaving it.
    param.SearchFlag = SearchFlag::IncludeDead;
    const WorkList<Ptr<ITarget>> found;
    search->SearchTarget(TargetSeachOwnInfo::FromRange(_range), nullptr, sides, param, &*found);
    for (const auto& target : found) {
        if (!IsTriggeredBy(target)) continue;
        targets.push_back(target);
        // One accepted target is enough when all count as one; an individual gimmick needs the
        // full list.
        if (!IsIndividual()) return;
    }
}

bool GimmickController::IsTriggeredBy(const Ptr<ITarget>& target) const {
    const auto triggers = _masterData.TriggerFlags();
    const bool isLeaderOnly =
        HasAny(triggers, GimmickTriggerFlag::Leader) && !HasAny(triggers, GimmickTriggerFlag::Player);
    // The leader rule binds only targets with a player controller. With Leader and Enemy both set,
    // an enemy passes and a player who doesn't lead is refused.
    if (isLeaderOnly && GetPlayerController(target) && !IsPartyLeader(target)) return false;

    const auto& label = _masterData.STriggerParam();
    if (label.empty()) return true;
    const auto object = GetBattleObjectController(target);
    const auto* labels = object ? object->ObjectLabelIfCreated() : nullptr;
    // Once the row names a label, a target without an object controller or without created labels
    // is refused.
    return labels && labels->HasLabel(data::ObjectLabelParam(label, true));
}

void GimmickController::BootTrigger_FieldObject(const Ptr<FieldObjectController>& fieldObject,
                                                const Ptr<ITarget>& target) {
    if (!IsFieldObjectTrigger() || IsNullOrInvalidTarget(target)) return;
    const auto triggers = _masterData.TriggerFlags();
    const auto owner = target->TargetOwnerInfo();
    const bool isAccepted = (HasAny(triggers, GimmickTriggerFlag::Enemy) && owner.IsEnemy()) ||
                            (HasAny(triggers, GimmickTriggerFlag::Player) && owner.IsPlayer()) ||
                            (HasAny(triggers, GimmickTriggerFlag::Leader) && IsPartyLeader(target));
    if (!isAccepted) return;
    // One slot only: a second accepted call before the next CheckTrigger replaces the first
    // target.
    _isValidBootingTrigger = true;
    _bootingTriggerTarget =
        _masterData.TriggerType() == GimmickTriggerType::FieldObjectSelf ? Ptr<ITarget>(fieldObject) : target;
}

}  // namespace game::battle
