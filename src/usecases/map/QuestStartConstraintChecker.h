#pragma once

#include <map>
#include <span>

#include "data/rows/WorldMapRows.h"
#include "data/user/OwnedCopies.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstQuestStartConstraints;
struct UserDungeon;
}  // namespace game::data

// Some quests admit only certain teams.
namespace game::usecases {

using data::QuestStartConstraintRuleFlag;

struct QuestStartConstraintCharacterResult {
    int PlacementIndex = 0;
    std::string UniqueId;
    QuestStartConstraintRuleFlag ViolationRules{};
    bool IsViolation() const { return ViolationRules != QuestStartConstraintRuleFlag::None; }
};
struct QuestStartConstraintFormationResult {
    QuestStartConstraintRuleFlag ViolationRules{};  // of the team and of all characters
    int DiffFormationCount = 0;                     // how many too many, or too few
};

struct QuestStartConstraintResultModel {
    QuestStartConstraintFormationResult FormationResult;
    std::vector<QuestStartConstraintCharacterResult> CharacterResults;  // in the order of their places
    bool IsStartAvailable() const {
        return FormationResult.ViolationRules == QuestStartConstraintRuleFlag::None;
    }

    void AddViolationCharacter(int placementIndex, const std::string& uniqueId,
                               QuestStartConstraintRuleFlag flag);
    void AddViolationFormation(QuestStartConstraintRuleFlag flag);
    void SetViolationFormationCount(int diffCount, QuestStartConstraintRuleFlag flag);
};

// Holds the constraint of the dungeon that the player looks at.
class QuestStartConstraintChecker final : public Object {
public:
    void SetDungeon(const data::UserDungeon& userDungeon);
    void ClearConstraint() { _constraint.reset(); }
    void SetConstraint(data::QuestStartConstraint constraint) { _constraint = std::move(constraint); }
    const std::optional<data::QuestStartConstraint>& ConstraintModel() const { return _constraint; }

    // None when every team may start. No formation counts as an empty one.
    std::optional<QuestStartConstraintResultModel> CheckViolation(
        const data::UserFormation* userFormation) const;

private:
    Inject<data::MstQuestStartConstraints> _mstQuestStartConstraints;
    Inject<data::UserCharacters> _userCharacters;
    std::optional<data::QuestStartConstraint> _constraint;
};

}  // namespace game::usecases
