#pragma once

#include <optional>

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace game::data {
enum class QuestStartConstraintRuleFlag;
struct QuestStartConstraint;
}  // namespace game::data
namespace game::usecases {
struct QuestStartConstraintResultModel;
}

namespace game::screens {

class UIPartsQuestStartConstraintContent;

// The rules for who may go, and which of them the chosen team breaks.
class UIPartsQuestStartConstraint final : public CancellationComponent {
public:
    void SetConstraint(const std::optional<data::QuestStartConstraint>& constraint);  // hidden without one
    void UpdateViolation(const std::optional<usecases::QuestStartConstraintResultModel>& result);
    bool IsConstraintViolation() const { return _isViolated; }

private:
    Serialized<std::vector<UIPartsQuestStartConstraintContent>> _contents{"contents"};  // one for each rule
    Serialized<SceneObject> _ngFade{"ngFade"};  // over the start button
    std::vector<data::QuestStartConstraintRuleFlag> _rules;
    bool _isViolated = false;
};

}  // namespace game::screens
