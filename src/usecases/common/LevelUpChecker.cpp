/*
 * Decides whether a level-up badge is shown by comparing what a unit still needs with the
 * experience that all spare units would give together. Units in teams are the candidates, and
 * material units outside them are the supply, so no unit stands on both sides. The checks for any
 * unit work out the totals anew. Those for a single unit read totals stored by UpdateTotalExp,
 * which has to run first, and again after units or teams change.
 */
#include "usecases/common/LevelUpChecker.h"

#include <algorithm>
#include <unordered_set>

#include "data/master/MasterAccessors.h"
#include "data/user/UserFormations.h"

namespace game::usecases {
namespace {

// Leaves out team members and units that are no material. The set spares a walk through the member
// list for each unit.
template <class Units>
auto MaterialsOf(const Units& units, const std::vector<std::string>& members) {
    const std::unordered_set<std::string> inTeams(members.begin(), members.end());
    auto materials = units.GetAll();
    std::erase_if(materials,
                  [&](const auto& unit) { return inTeams.contains(unit->Id) || !unit->IsExpMaterial(); });
    return materials;
}

// With LevelUpExp() 500 and Exp 380 a total of 120 is enough and 119 isn't. A unit without an
// element is looked up as Unknown, and an element missing from the totals counts as 0.
template <class Unit>
bool CanLevelUp(const Unit& unit, const LevelUpChecker::Totals& totals) {
    if (unit.IsMaxLevel()) return false;
    const auto total = totals.find(unit.ElementType.value_or(EnumElementType::Unknown));
    return (total != totals.end() ? total->second : 0) >= unit.LevelUpExp() - unit.Exp;
}

// Ids without a unit are left out.
template <class Units>
bool CanAnyLevelUp(const Units& units, const std::vector<std::string>& ids,
                   const LevelUpChecker::Totals& totals) {
    return std::ranges::any_of(ids, [&](const std::string& id) {
        const auto unit = units.Get(id);
        return unit && CanLevelUp(*unit, totals);
    });
}

}  // namespace

// Has to run before the first sum: the bonus field starts at 0, which would lower the factor of a
// matching character by 1.
void LevelUpChecker::OnInjected() {
    using Keys = data::MstConstKeyDef;
    _trainingElementMatchBonus = _mstConst->GetValueFloat(Keys::TRAINING_ELEMENT_MATCH_BONUS);
    _rankExpRateList = _mstConst->GetValueConvertedJson<std::map<int, float>>(Keys::RANKUP_EXP_RATE);
}

// The bonus reaches characters alone, so isSameElement changes nothing for ornaments. With
// TrainingExp 100, Exp 1000, a rank rate of 1.25 and a bonus of 1.5, a matching character gives 20
// + 1.75 * 100 = 195, and one that doesn't match 20 + 125 = 145.
template <class Unit>
int64_t LevelUpChecker::ExpOf(const Unit& material, bool isSameElement) const {
    return _calculator->CalculateReinforceExp(material.TrainingExp(), material.Exp, material.Rank,
                                              isSameElement ? _trainingElementMatchBonus : 1,
                                              _rankExpRateList, std::is_same_v<Unit, data::UserCharacter>);
}

std::vector<data::UserCharacters::Shared> LevelUpChecker::GetAllExpMaterialsForCharacter() const {
    return MaterialsOf(*_userCharacters, _userFormations->GetAllFormationCharacterUniqueIds());
}
std::vector<data::UserOrnaments::Shared> LevelUpChecker::GetAllExpMaterialsForOrnament() const {
    return MaterialsOf(*_userOrnaments, _userFormations->GetAllFormationOrnamentUniqueIds());
}

LevelUpChecker::Totals LevelUpChecker::CalcTotalCharacterExpForAllElements(
    const std::vector<data::UserCharacters::Shared>& materials) const {
    Totals totals;
    // The entries must exist first, because the loop over the materials adds to those it finds and
    // creates none.
    for (int element = 0; element < static_cast<int>(EnumElementType::Max); ++element)
        totals[static_cast<EnumElementType>(element)] = 0;
    for (const auto& material : materials) {
        const int64_t other = ExpOf(*material, false);
        // If A gives 195 to its own element and 145 to others, and B of another element gives 60
        // and 40, the totals are 235 for A's element, 205 for B's and 185 for the rest.
        for (auto& [element, total] : totals)
            total += material->ElementType == element ? ExpOf(*material, true) : other;
    }
    return totals;
}

// An ornament's worth doesn't depend on the element, so one sum serves all entries.
LevelUpChecker::Totals LevelUpChecker::CalcTotalOrnamentExpForAllElements(
    const std::vector<data::UserOrnaments::Shared>& materials) const {
    int64_t sum = 0;
    for (const auto& material : materials) sum += ExpOf(*material, false);
    Totals totals;
    for (int element = 0; element < static_cast<int>(EnumElementType::Max); ++element)
        totals[static_cast<EnumElementType>(element)] = sum;
    return totals;
}

int64_t LevelUpChecker::CalcTotalMaterialExpForCharacter(
    const std::vector<data::UserCharacters::Shared>& materials,
    const data::UserCharacter& baseCharacter) const {
    int64_t sum = 0;
    for (const auto& material : materials)
        sum += ExpOf(*material, material->ElementType == baseCharacter.ElementType);
    return sum;
}
int64_t LevelUpChecker::CalcTotalMaterialExpForOrnament(
    const std::vector<data::UserOrnaments::Shared>& materials, const data::UserOrnament&) const {
    // The base ornament plays no part, since the totals hold the same sum for each element.
    return CalcTotalOrnamentExpForAllElements(materials)[EnumElementType::Unknown];
}

// Stores what the badge checks for a single unit compare with, so a list of units can be checked
// without summing up the materials for each.
void LevelUpChecker::UpdateTotalExp() {
    _totalCharacterExpDic = CalcTotalCharacterExpForAllElements(GetAllExpMaterialsForCharacter());
    _totalOrnamentExpDic = CalcTotalOrnamentExpForAllElements(GetAllExpMaterialsForOrnament());
}

// Each unit is measured against the whole supply, not a share of it. True means that at least one
// can level up, not that all can together.
bool LevelUpChecker::IsShowLevelBadgeUpAnyCharacter() {
    return CanAnyLevelUp(*_userCharacters, _userFormations->GetAllFormationCharacterUniqueIds(),
                         CalcTotalCharacterExpForAllElements(GetAllExpMaterialsForCharacter()));
}
bool LevelUpChecker::IsShowLevelBadgeUpAnyOrnament() {
    return CanAnyLevelUp(*_userOrnaments, _userFormations->GetAllFormationOrnamentUniqueIds(),
                         CalcTotalOrnamentExpForAllElements(GetAllExpMaterialsForOrnament()));
}

// A unit outside the teams gets no badge, as it may itself be part of the stored total. Passing a
// list of one reuses the handling of an id without a unit.
bool LevelUpChecker::IsShowCharacterLevelUpBadge(const std::string& uniqueId) {
    return _userFormations->IsExist(uniqueId) &&
           CanAnyLevelUp(*_userCharacters, {uniqueId}, _totalCharacterExpDic);
}
bool LevelUpChecker::IsShowOrnamentLevelUpBadge(const std::string& uniqueId) {
    return _userFormations->IsExist(uniqueId) &&
           CanAnyLevelUp(*_userOrnaments, {uniqueId}, _totalOrnamentExpDic);
}

}  // namespace game::usecases
