/*
 * Tests a team against the entry rules of one dungeon and collects what it breaks, for each
 * character and for the team as a whole. SetDungeon or SetConstraint has to come before
 * CheckViolation, which without rules gives nullopt. A table of tests runs over the members first,
 * then the size of the team is compared with its bounds. Each violation passes through
 * AddViolationFormation, so the team's flags are the union of all the others, and IsStartAvailable
 * needs to read only them.
 */
#include "usecases/map/QuestStartConstraintChecker.h"

#include <algorithm>

#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "framework/math/Flags.h"

namespace game::usecases {

using Flag = QuestStartConstraintRuleFlag;
using data::QuestStartConstraint;
using data::UserCharacter;

void QuestStartConstraintResultModel::AddViolationFormation(Flag flag) {
    FormationResult.ViolationRules = WithFlags(FormationResult.ViolationRules, flag);
}
// The difference keeps its sign: two members where three are the minimum give -1, five where four
// are the maximum give 1.
void QuestStartConstraintResultModel::SetViolationFormationCount(int diffCount, Flag flag) {
    AddViolationFormation(flag);
    FormationResult.DiffFormationCount = diffCount;
}
void QuestStartConstraintResultModel::AddViolationCharacter(int placementIndex, const std::string& uniqueId,
                                                            Flag flag) {
    AddViolationFormation(flag);
    const auto known =
        std::ranges::find(CharacterResults, uniqueId, &QuestStartConstraintCharacterResult::UniqueId);
    // A character has one entry however many rules it breaks; further flags are merged into it and
    // its place stays as first given.
    if (known != CharacterResults.end()) {
        known->ViolationRules = WithFlags(known->ViolationRules, flag);
        return;
    }
    // CheckViolation goes rule by rule, so characters don't arrive in the order of their places.
    // With entries for places 0 and 2, a new one for place 1 goes between them.
    const auto place = std::ranges::upper_bound(CharacterResults, placementIndex, {},
                                                &QuestStartConstraintCharacterResult::PlacementIndex);
    CharacterResults.insert(place, {placementIndex, uniqueId, flag});
}

void QuestStartConstraintChecker::SetDungeon(const data::UserDungeon& userDungeon) {
    // Comes first so that a dungeon without a constraint, or with an unknown or empty one, doesn't
    // keep the rules of the dungeon before it.
    ClearConstraint();
    if (userDungeon.QuestStartConstraintId.empty()) return;
    const auto* constraint = _mstQuestStartConstraints->Get(userDungeon.QuestStartConstraintId);
    if (constraint && !constraint->IsEmpty()) SetConstraint(*constraint);
}

namespace {

struct Member {
    int index;
    data::UserCharacters::Shared character;
};

// The rules of one constraint, for one character each. Bounds of 0 are none.
struct CharacterRule {
    Flag flag;
    bool (*isBroken)(const QuestStartConstraint& constraint, const UserCharacter& character);
};

// An empty list makes every value missing, so these tests may run only for rules that the
// constraint really has; CheckViolation filters by AllRules for that.
bool IsMissing(const std::vector<int>& allowed, int value) { return !std::ranges::count(allowed, value); }

constexpr CharacterRule c_characterRules[] = {
    {Flag::Rarity,
     [](const auto& constraint, const auto& character) {
         return IsMissing(constraint.CharacterRarities, character.GetRarity());
     }},
    {Flag::ElementType,
     [](const auto& constraint, const auto& character) {
         return IsMissing(constraint.ElementTypes, static_cast<int>(character.GetElementType()));
     }},
    {Flag::AttackDistanceType,
     [](const auto& constraint, const auto& character) {
         return IsMissing(constraint.AttackDistanceTypes,
                          static_cast<int>(character.MasterData().AttackDistanceType()));
     }},
    {Flag::MinLevel,
     [](const auto& constraint, const auto& character) {
         // Both level bounds are inclusive: with a minimum of 30, level 30 passes and 29 doesn't.
         return constraint.MinCharacterLevel > 0 && character.Level < constraint.MinCharacterLevel;
     }},
    {Flag::MaxLevel,
     [](const auto& constraint, const auto& character) {
         return constraint.MaxCharacterLevel > 0 && character.Level > constraint.MaxCharacterLevel;
     }},
};

}  // namespace

std::optional<QuestStartConstraintResultModel> QuestStartConstraintChecker::CheckViolation(
    const data::UserFormation* userFormation) const {
    const Flag rules = _constraint ? _constraint->AllRules() : Flag::None;
    if (rules == Flag::None) return std::nullopt;

    std::vector<Member> members;
    if (userFormation) {
        for (const auto& placement : userFormation->Placements()) {
            const auto character =
                placement.IsCharacter() ? _userCharacters->Get(placement.TargetUniqueId) : nullptr;
            // Places that hold no character, or one the player's data doesn't know, are left out,
            // so they don't count towards the size of the team either.
            if (character) members.push_back({userFormation->GetIndex(placement.TargetUniqueId), character});
        }
    }

    QuestStartConstraintResultModel result;
    const int count = static_cast<int>(members.size());
    if (count == 0) {  // an empty team fulfils nothing
        result.AddViolationFormation(rules);
        return result;
    }
    for (const auto& rule : c_characterRules) {
        if (!HasAny(rules, rule.flag)) continue;
        for (const auto& [index, character] : members) {
            if (rule.isBroken(*_constraint, *character))
                result.AddViolationCharacter(index, character->Id, rule.flag);
        }
    }
    // The result has room for one difference, so at most one of the two bounds is reported, the
    // minimum first.
    const int min = _constraint->MinCharacterCount, max = _constraint->MaxCharacterCount;
    if (min > 0 && count < min) {
        result.SetViolationFormationCount(count - min, Flag::MinCharacterCount);
    } else if (max > 0 && count > max) {
        result.SetViolationFormationCount(count - max, Flag::MaxCharacterCount);
    }
    // A team that breaks nothing still gets a result, with no flags set; nullopt is kept for the
    // case without rules.
    return result;
}

}  // namespace game::usecases
