#include "screens/survey/UIPartsQuestStartConstraint.h"

#include "data/rows/WorldMapRows.h"
#include "platform/template/Template.h"
#include "screens/survey/Shown.h"
#include "screens/worldmap/QuestParts.h"
#include "usecases/map/QuestStartConstraintChecker.h"

namespace game::screens {

static const Template<UIPartsQuestStartConstraint> s_constraint{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_QuestStartConstraint"};

void UIPartsQuestStartConstraint::SetConstraint(const std::optional<data::QuestStartConstraint>& constraint) {
    _rules = constraint ? constraint->Rules() : std::vector<data::QuestStartConstraintRuleFlag>();
    if (_rules.size() > _contents.size()) _rules.resize(_contents.size());
    for (size_t i = 0; i < _contents.size(); ++i) {
        SetShown(_contents[i], i < _rules.size());
        if (i < _rules.size()) _contents[i]->Setup(_rules[i], *constraint);
    }
    UpdateViolation(std::nullopt);
}

// Without a result every team may go.
void UIPartsQuestStartConstraint::UpdateViolation(
    const std::optional<usecases::QuestStartConstraintResultModel>& result) {
    _isViolated = result && !result->IsStartAvailable();
    SetShown(_ngFade, _isViolated);
    GetSceneObject()->SetActive(result.has_value() && !_rules.empty());
    if (!result) return;
    const int broken = static_cast<int>(result->FormationResult.ViolationRules);
    for (size_t i = 0; i < _rules.size(); ++i) {
        const int rule = static_cast<int>(_rules[i]);
        _contents[i]->SetConstraintViolation((rule & broken) == rule);
    }
}

}  // namespace game::screens
