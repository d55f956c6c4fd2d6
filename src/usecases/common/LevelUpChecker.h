/*
 * Declares the checker behind the level-up badges and the sums it rests on. The lists of spare
 * units feed the Calc functions, whose totals are compared with what units in teams still need.
 * The two stored totals are written by UpdateTotalExp and read by the checks that take a unique
 * id; the other checks leave them alone.
 */
#pragma once

#include "data/user/OwnedCopies.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/common/ILevelUpChecker.h"
#include "usecases/common/TrainingMaterialReinforceExpCalculator.h"

namespace game::data {
class MstConst;
class UserFormations;
}  // namespace game::data

namespace game::usecases {

class LevelUpChecker final : public Object, public Implements<ui::ILevelUpChecker> {
public:
    // What all materials together give to a unit of an element. Ornaments make no difference there.
    using Totals = std::map<EnumElementType, int64_t>;

    void UpdateTotalExp() override;
    // The ornaments are summed up only when no character qualifies.
    bool IsShowBadge() override {
        return IsShowLevelBadgeUpAnyCharacter() || IsShowLevelBadgeUpAnyOrnament();
    }
    bool IsShowLevelBadgeUpAnyCharacter() override;
    bool IsShowLevelBadgeUpAnyOrnament() override;
    // Answers from the state at the last UpdateTotalExp. Before the first one the supply counts as
    // 0.
    bool IsShowCharacterLevelUpBadge(const std::string& uniqueId) override;
    bool IsShowOrnamentLevelUpBadge(const std::string& uniqueId) override;

    // Those that stand in no team.
    std::vector<data::UserCharacters::Shared> GetAllExpMaterialsForCharacter() const;
    std::vector<data::UserOrnaments::Shared> GetAllExpMaterialsForOrnament() const;
    Totals CalcTotalCharacterExpForAllElements(
        const std::vector<data::UserCharacters::Shared>& materials) const;
    Totals CalcTotalOrnamentExpForAllElements(
        const std::vector<data::UserOrnaments::Shared>& materials) const;
    // Sums for the element of one base character, without building totals for the other elements.
    int64_t CalcTotalMaterialExpForCharacter(const std::vector<data::UserCharacters::Shared>& materials,
                                             const data::UserCharacter& baseCharacter) const;
    int64_t CalcTotalMaterialExpForOrnament(const std::vector<data::UserOrnaments::Shared>& materials,
                                            const data::UserOrnament& baseOrnament) const;

protected:
    // Fills _trainingElementMatchBonus and _rankExpRateList, which ExpOf needs.
    void OnInjected() override;

private:
    template <class Unit>
    int64_t ExpOf(const Unit& material, bool isSameElement) const;

    Inject<TrainingMaterialReinforceExpCalculator> _calculator;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserFormations> _userFormations;
    Inject<data::MstConst> _mstConst;
    float _trainingElementMatchBonus = 0;
    TrainingMaterialReinforceExpCalculator::Rates _rankExpRateList;
    // A snapshot: it doesn't follow later changes to units or teams by itself.
    Totals _totalCharacterExpDic;
    Totals _totalOrnamentExpDic;
};

}  // namespace game::usecases
