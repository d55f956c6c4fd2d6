/*
 * Draws the aiming on the field from objects that Initialize clones once and that are then
 * switched on and off. Showing the selecting range also slows the game, and both last as long as
 * their handles are held. Each update passes the aim to the shapes, places the marker and searches
 * for the targets that the skill would hit, whose outlines are kept in _outlined. Hiding the
 * effect range also ends those outlines, but the game's speed comes back through
 * HideSkillSelectingRange.
 */
#include "battle/control/SkillSettingProcessorVisualizer.h"

#include <algorithm>

#include "battle/ai/TargetSearch.h"
#include "battle/control/AimingShapes.h"
#include "battle/control/TargetOutline.h"
#include "battle/units/BattleUtility.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Template.h"
#include "ui/effects/EnvironmentManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::battle {

using data::SkillVariableRangeType;

Task<> SkillSettingProcessorVisualizer::Initialize(Ptr<Transform> rootObj,
                                                   Ptr<ui::IBattleResourceSource> battleResourceSource,
                                                   Ptr<ui::ISystemSePlayer> systemSePlayer,
                                                   CancellationToken token) {
    const auto& source = *battleResourceSource;
    const auto root = rootObj->GetSceneObject();
    _rangePoint = platform::Clone(*source.GetSkillRangePointPrefab(), root);
    _rangePoint->SetActive(false);
    for (const auto& prefab : {source.GetSkillRangeRing00Prefab(), source.GetSkillRangeRing01Prefab(),
                               source.GetSkillRangeRectangle00Prefab(),
                               source.GetSkillRangeRectangle01Prefab(), source.GetSkillRangeFan00Prefab()}) {
        const auto copy = platform::Clone(*prefab, root);
        // A prefab without this component is still cloned, but it stays inactive and is never
        // updated.
        if (const auto shape = copy->GetComponent<SkillSettingRange>()) {
            shape->Initialize(systemSePlayer);
            _shapes.push_back(shape);
        }
        copy->SetActive(false);
    }
    // An empty object that is never drawn; its transform gives the hit range its rotation.
    _rangeObj = SceneObject::Create("SkillEffectRange", root);
    co_return;
}

void SkillSettingProcessorVisualizer::ShowSkillSelectingRange(const Vector3& position, float rangeRadius,
                                                              float holeRadius) {
    // Lets go of the old handles before new ones are taken, so two ranges or two slowdowns never
    // overlap.
    HideSkillSelectingRange();
    _skillRange = ui::EnvironmentManager::GetInstance()->AutoReleaseSkillRange(
        {GameConfigParam::SkillRangeEffect_DispCircleEffectIntensity, position, rangeRadius, holeRadius});
    _gameSpeed = GameSceneManager::Instance()->AutoReleaseGameSpeed(GameConfigVariableParam::GameSpeed_Skill);
}
// Both handles go together, so the game can't stay slow after the circle has gone.
void SkillSettingProcessorVisualizer::HideSkillSelectingRange() { _skillRange = _gameSpeed = nullptr; }

void SkillSettingProcessorVisualizer::ShowSkillEffectRange(const data::Skill& skill,
                                                           const SkillSettingOwnerInfo& ownerInfo) {
    // All shapes are told of the skill, not just a chosen one, so the choice of what to show is
    // left to them.
    for (const auto& shape : _shapes) shape->SetSkillMode(skill, *ownerInfo.SettingAgent);
}

void SkillSettingProcessorVisualizer::UpdateSkillEffectRange(const SkillSettingUpdateVisualInfo& info) {
    const auto& range = info.Skill.SkillVariableRange;
    const auto& agent = *info.OwnerInfo.SettingAgent;
    for (const auto& shape : _shapes) {
        shape->DispProcessSkillEffect(info.SkillTargetPosition, agent, info.TimingRate,
                                      range.IsFixedCenter());
    }
    const bool isCircle = range.RangeType == SkillVariableRangeType::Circle;
    // Other range types leave the marker as it is, hidden since the last HideSkillEffectRange.
    if (isCircle || range.RangeType == SkillVariableRangeType::FanRadius) {
        _rangePoint->SetActive(true);
        // A fixed centre marks the owner. A free circle follows the finger, even where the skill
        // can't land, while a free fan marks the corrected target.
        _rangePoint->GetTransform()->SetPosition(range.IsFixedCenter() ? agent.ExecutorPosition()
                                                 : isCircle            ? info.SettingTouchPosition
                                                                       : info.SkillTargetPosition);
    }
    if (info.IsInvokable) {
        UpdateTargetOutline(info);
    } else {
        TargetOutline::End(_outlined);
    }
}

void SkillSettingProcessorVisualizer::HideSkillEffectRange(EffectRangeHideType hideType) {
    // Hiding may be asked for before Initialize has made the marker.
    if (_rangePoint) _rangePoint->SetActive(false);
    for (const auto& shape : _shapes) {
        if (!shape) continue;
        switch (hideType) {
            case EffectRangeHideType::Hide:
                shape->HideSkillEffect();
                break;
            case EffectRangeHideType::Fade:
                shape->FadeOutSkillEffect();
                break;
            case EffectRangeHideType::Execute:
                // Not awaited, so the shape finishes its display by itself while the hiding goes
                // on.
                shape->ExecuteSkillEffect().Forget();
                break;
        }
    }
    TargetOutline::End(_outlined);
}

// Whom the skill will reach at its full extent.
void SkillSettingProcessorVisualizer::UpdateTargetOutline(const SkillSettingUpdateVisualInfo& info) {
    const auto way = info.SkillTargetPosition - info.OwnerInfo.SettingAgent->ExecutorPosition();
    // With the target right on the owner there is no direction, so the last rotation is kept.
    if (way.x != 0 || way.z != 0)  // a fan opens away from its owner
        _rangeObj->GetTransform()->SetRotation(Quaternion::LookRotation({way.x, 0, way.z}));
    // Built at rate 1, not at info.TimingRate, so the outlines don't come and go as the gauge
    // moves.
    const auto range = BattleUtility::CreateSkillRange(
        info.Skill, info.SkillTargetPosition, *info.OwnerInfo.SettingAgent, _rangeObj->GetTransform(), 1);
    const auto checker = info.OwnerInfo.RelationChecker();
    if (!range.IsValidRange() || !checker || !info.SkillSequenceData) return;
    const auto& sequence = *info.SkillSequenceData;
    const auto owner = info.OwnerInfo.SkillOwner();
    // The search's own filter: it hands back the candidate to keep it and null to drop it. One
    // applicable hit check among the skill's parameters is enough, so a target is outlined even if
    // the others don't apply to it.
    const auto isHit = [&](const Ptr<ITarget>& candidate) -> Ptr<ITarget> {
        const auto receiver = candidate->QueryAttackReceiver();
        const bool applies = receiver && std::ranges::any_of(sequence.HitCheckParams, [&](const auto& param) {
                                 return receiver->IsApplicable(owner, param);
                             });
        return applies ? candidate : nullptr;
    };
    // A skill for the own side looks for characters alone; one against the other side also takes
    // field objects.
    const auto flags = sequence.IsTargetMyTeam ? RelativeTargetFlags::MySideCharacter
                                               : WithFlags(RelativeTargetFlags::OtherSideCharacter,
                                                           RelativeTargetFlags::FieldObject);
    // Starts empty in every update, so a search without results ends all outlines.
    TargetCollection targets;
    TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromRange(range), checker.get(), flags,
        TargetSearchParam::CreateWithOWParam(0, {}, isHit), &targets);
    // Compares with the last update, so targets that left the range lose their outline.
    TargetOutline::Change(_outlined, targets);
}

}  // namespace game::battle
