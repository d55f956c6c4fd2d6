/*
 * Turns a member's skill into a target, or into none if its use isn't worthwhile.
 * SelectUsableCharacterSkill walks the members in the given order and takes the first for whom
 * FindSkillEffectTarget finds somebody. That method looks up the rule for the kind of skill,
 * searches for targets it would take effect on, narrows and orders them, and takes the front one.
 * The special skill goes its own way through CheckFeverSkillUsable, which looks around the
 * camera's aim instead of around the member.
 */
#include "battle/ai/AutoUsableSkillSelector.h"

#include <cmath>

#include "battle/ai/TargetSearch.h"
#include "battle/flow/BattleMediators.h"
#include "battle/skills/ObjectAction.h"
#include "battle/units/Character.h"
#include "data/definition/BuffConstants.h"
#include "data/master/ConstAccessors.h"
#include "data/rows/BuffRows.h"
#include "platform/camera/Camera.h"
#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"
#include "platform/math/Plane.h"

namespace game::battle {

namespace {

// Each kind of skill looks for its targets in its own way.
enum class Order { Nearest, BossFirst, Heal, Buff };
// One row of c_rules. A kind of skill without a row is never chosen by FindSkillEffectTarget, so a
// new kind needs one here.
struct AutoSkillRule {
    EnumSkillKind kind;
    RelativeTargetFlags side;
    Order order;
    bool isFiltering = true;          // only those on whom it takes effect
    bool wantsActionTargets = false;  // outside of battles only whom the party was sent against
};

constexpr auto c_enemies = RelativeTargetFlags::OtherSideCharacter;
constexpr auto c_allies = RelativeTargetFlags::MySideCharacter;
constexpr AutoSkillRule c_rules[] = {
    {EnumSkillKind::Attack, c_enemies, Order::BossFirst},
    {EnumSkillKind::Heal, c_allies, Order::Heal},
    {EnumSkillKind::Buff, c_allies, Order::Buff},
    {EnumSkillKind::Debuff, c_enemies, Order::Nearest},
    {EnumSkillKind::RemoveDebuff, WithFlags(c_allies, c_enemies), Order::Nearest},
    {EnumSkillKind::FastMove, c_enemies, Order::BossFirst, true, true},
    {EnumSkillKind::MoveAndBuff, c_enemies, Order::BossFirst, false, true},
};

// Tests the cheap geometry first, then the skill's hit checks. A radius of 0 or less skips the
// range test. One applicable hit check is enough, but a sequence without any fails even when
// isFiltering is off.
bool IsWorthHitting(const BaseCharacterController& invoker, const Ptr<ITarget>& target, bool isFiltering) {
    const auto& skill = invoker.Skill();
    const auto own = invoker.TargetPosition();
    const float radius = skill.AutoUseSkillRadius();
    if (radius > 0 && !world::RangeHelper::CheckCollision(own, target->TargetRange(), radius)) return false;
    const float hole = skill.CircleHoleRadius();
    // Ring-shaped skills miss whoever stands in the middle: with a hole of 3, a target 2 away
    // gives 4 < 9 and is dropped.
    if (hole > 0 && (target->TargetPosition() - own).SqrMagnitude() < hole * hole) return false;
    const auto receiver = target->QueryAttackReceiver();
    const auto sequence = invoker.SkillSequenceData();
    if (!receiver || !sequence) return false;
    const Ptr<IReadOnlySkillOwner> owner = const_cast<BaseCharacterController*>(&invoker);
    return std::ranges::any_of(sequence->HitCheckParams, [&](const auto& param) {
        return !isFiltering || receiver->IsApplicable(owner, param);
    });
}

// The nearest first.
void SearchSkillTargets(const BaseCharacterController& invoker, const AutoSkillRule& rule,
                        std::vector<Ptr<ITarget>>& targets) {
    TargetSearchParam param;
    param.SearchDistance = invoker.Skill().AutoUseSkillRadius();
    // Order::Nearest has no sorting step of its own later on, so it relies on this one.
    param.SearchFlag = SearchFlag::Sort;
    param.SelectFunc = [&](const Ptr<ITarget>& target) -> Ptr<ITarget> {
        return IsWorthHitting(invoker, target, rule.isFiltering) ? target : nullptr;
    };
    TargetSearchService::GetInstance()->SearchTarget(TargetSeachOwnInfo::FromRange(invoker.TargetRange()),
                                                     invoker.TargetOwnerInfo().RelationChecker.get(),
                                                     rule.side, param, &targets);
}

float HpRate(const BaseCharacterController& character) {
    const auto& status = character.BaseStatus();
    // Both sides are cast because whole numbers would divide to 0 for anyone hurt: 30 of 40 must
    // give 0.75. A maximum below 1 counts as rate 0 instead of dividing by zero.
    return status.MaxHP() < 1 ? 0 : static_cast<float>(status.HP()) / static_cast<float>(status.MaxHP());
}

}  // namespace

// ---- Orders

void AutoModeSkillUseConditionComparer::SortSkillEffectTarget_Attack(Characters& effectTargets) {
    // For a boss against a common enemy the result is 0 - 1 = -1, which puts the boss in front.
    Sort(effectTargets, [](const auto& a, const auto& b) { return int(b->IsBoss()) - int(a->IsBoss()); });
}

void AutoModeSkillUseConditionComparer::SelectSkillEffectTarget_Heal(Characters& effectTargets,
                                                                     float hpRateCondition) {
    // With a condition of 0.6, rates of 0.9, 0.5 and 0.2 leave 0.5 and 0.2, and 0.5 comes first. A
    // rate equal to the condition stays in, and the list may end up empty.
    std::erase_if(effectTargets, [&](const auto& each) { return HpRate(*each) > hpRateCondition; });
    Sort(effectTargets, ByDescending([](const auto& each) { return HpRate(*each); }));
}

void AutoModeSkillUseConditionComparer::SortSkillEffectTarget_Buff(
    Characters& effectTargets, const std::vector<std::string>& sortBaseEffectTypes) {
    const auto isRaised = [&](std::string_view effectType) {
        return std::ranges::find(sortBaseEffectTypes, effectType) != sortBaseEffectTypes.end();
    };
    using Types = data::BuffEffectTypes<std::string_view>;
    // These act as factors of 0 or 1 in the sum below, so only raised values count. If attack and
    // speed are raised, 120 + 30 beats 100 + 40. If none of the six is raised, everybody scores 0.
    const bool maxHp = isRaised(Types::Status_MaxHP), attack = isRaised(Types::Status_Attack),
               defense = isRaised(Types::Status_Defense), speed = isRaised(Types::Status_Speed),
               wisdom = isRaised(Types::Status_Wisdom), luck = isRaised(Types::Status_Luck);
    Sort(effectTargets, ByDescending([=](const auto& each) {
             const auto& status = each->BaseStatus();
             return maxHp * status.MaxHP() + attack * status.Attack() + defense * status.Defense() +
                    speed * status.Speed() + wisdom * status.Wisdom() + luck * status.Luck();
         }));
}

// ---- Skills

AutoUsableSkillSelector::AutoUsableSkillSelector(Ptr<IInGameStatus> inGameStatus,
                                                 Ptr<IPartyActionTargets> actionTargets,
                                                 const data::MstConst& mstConst)
    : _inGameStatus(std::move(inGameStatus)),
      _actionTargets(std::move(actionTargets)),
      _hpRateCondition(mstConst.GetValueFloat("AUTO_MODE_SKILL_TYPE_HEAL_HP_RATE_CONDITION")) {}

std::optional<UsableSkillInfo> AutoUsableSkillSelector::CheckFeverSkillUsable(
    const BaseCharacterController& leaderPlayer, const Camera& battleCamera) const {
    // The ray through the middle of the screen is cut with a level plane at the leader's height.
    // That point is the centre of the search, so the leader's own distance to the enemy doesn't
    // matter.
    const auto ray = battleCamera.ViewportPointToRay({0.5f, 0.5f});
    const auto ground = Plane::Through(leaderPlayer.TargetPosition(), Vector3::Up);
    float distance = 0;
    // A camera that looks along the plane or away from it has no point to search around.
    if (!ground.Raycast(ray, distance) || distance <= 0) return std::nullopt;

    const auto& skill = leaderPlayer.SpecialSkill();
    TargetSearchParam param;
    param.SearchDistance = skill.SkillVariableRange.SelectableLength;
    const auto enemy = TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromPosition(ray.GetPoint(distance)),
        leaderPlayer.TargetOwnerInfo().RelationChecker.get(), c_enemies, param);
    if (!enemy) return std::nullopt;
    // The enemy found only proves that the use is worthwhile; it isn't passed on as a target.
    return UsableSkillInfo{.Skill = skill, .IsSpecial = true};
}

std::optional<UsableSkillInfo> AutoUsableSkillSelector::SelectUsableCharacterSkill(
    const std::vector<Ptr<BaseCharacterController>>& members, const std::vector<int>& order,
    bool isEndAttackSkillCoolDown) {
    for (const int index : order) {
        // Indices must fit the list of members, as at() throws otherwise. An empty place in the
        // party is allowed and skipped.
        const auto& member = members.at(static_cast<size_t>(index));
        if (!member || member->IsDead() || !member->IsSkillAvailable() || HasSelfDeathDamageSkill(*member))
            continue;
        // The first member with a target wins, however good the later ones' targets are; fairness
        // comes from the order passed in.
        if (const auto target = FindSkillEffectTarget(*member, isEndAttackSkillCoolDown))
            return UsableSkillInfo{member->Skill(), member, target, false, index};
    }
    return std::nullopt;
}

bool AutoUsableSkillSelector::HasSelfDeathDamageSkill(const BaseCharacterController& character) {
    const auto sequence = character.SkillSequenceData();
    // A loss is a negative rate, so zero or more means that the skill costs the invoker no health.
    if (!sequence || sequence->EstimateSelfDamageHpRate >= 0) return false;
    const auto& status = character.BaseStatus();
    // Rounded up to be on the careful side: a rate of -0.25 on a maximum of 1001 gives 251, which
    // rules the skill out at 251 HP and allows it at 252.
    const float damage =
        std::ceil(-(static_cast<float>(status.MaxHP()) * sequence->EstimateSelfDamageHpRate));
    return static_cast<int64_t>(damage) >= status.HP();
}

// Outside of a battle; false when the party was sent against nobody.
bool AutoUsableSkillSelector::KeepActionTargets(std::vector<Ptr<ITarget>>& enemies) const {
    const auto wanted = _actionTargets->ValidEnemies();
    // Erasing keeps the remaining enemies in their order, so the nearest still comes first.
    std::erase_if(enemies, [&](const auto& each) { return std::ranges::find(wanted, each) == wanted.end(); });
    return !enemies.empty();
}

Ptr<BaseCharacterController> AutoUsableSkillSelector::FindSkillEffectTarget(
    const BaseCharacterController& invoker, bool isEndAttackSkillCoolDown) {
    const auto* rule = std::ranges::find(c_rules, invoker.Skill().SkillKind, &AutoSkillRule::kind);
    if (rule == std::end(c_rules)) return nullptr;
    // Only attack skills wait for the cooldown, and checking it here saves the search.
    if (rule->kind == EnumSkillKind::Attack && !isEndAttackSkillCoolDown) return nullptr;

    ScratchList<Ptr<ITarget>> targets;
    SearchSkillTargets(invoker, *rule, targets);
    // In battle the list is left as it is; outside, the call both trims it and tells whether
    // anybody remains.
    if (rule->wantsActionTargets && !_inGameStatus->IsInBattleState() && !KeepActionTargets(targets))
        return nullptr;

    ScratchList<Ptr<BaseCharacterController>> characters;
    for (const auto& target : targets) {
        // Targets that aren't characters drop out here, so the list can be empty even though the
        // search found something.
        if (auto character = GetCharacterController(target)) characters.push_back(std::move(character));
    }
    using Comparer = AutoModeSkillUseConditionComparer;
    // At most one of these steps applies.
    if (rule->order == Order::BossFirst) Comparer::SortSkillEffectTarget_Attack(characters);
    if (rule->order == Order::Heal) Comparer::SelectSkillEffectTarget_Heal(characters, _hpRateCondition);
    if (rule->order == Order::Buff)
        Comparer::SortSkillEffectTarget_Buff(characters, GetBuffEffectTypeList(invoker));
    return characters.empty() ? nullptr : characters.front();
}

const std::vector<std::string>& AutoUsableSkillSelector::GetBuffEffectTypeList(
    const BaseCharacterController& invoker) {
    const auto sequence = invoker.SkillSequenceData();
    // The entry is made before it is filled, so a skill without usable buffs is remembered too,
    // with an empty list. References into a std::map survive later insertions, which lets callers
    // hold the result.
    const auto [known, isNew] = _skillIdEffectTypeCache.try_emplace(sequence->SkillSequenceId);
    if (!isNew) return known->second;
    for (const auto& id : sequence->BuffIds) {
        // Ids without a master row add nothing.
        if (const auto* buff = data::Master<data::BuffMasterData>().Get(id); buff && !buff->BuffId.empty())
            known->second.push_back(buff->EffectType);
    }
    return known->second;
}

}  // namespace game::battle
