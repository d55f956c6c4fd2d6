#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "screens/worldmap/SurveyServices.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game::data {
enum class QuestStartConstraintRuleFlag;
struct QuestStartConstraint;
}  // namespace game::data
namespace game::ui {
class UIPartsIcon;
}

// What the plan of a survey shows of a quest.
namespace game::screens {

// One rule for who may come along, and whether the chosen crew keeps it.
class UIPartsQuestStartConstraintContent final : public CancellationComponent {
public:
    // Counts as violated until somebody has looked.
    void Setup(data::QuestStartConstraintRuleFlag ruleFlag,
               const data::QuestStartConstraint& questStartConstraint);
    void SetConstraintViolation(bool isViolation);

private:
    void SetCondition(data::QuestStartConstraintRuleFlag ruleFlag,
                      const data::QuestStartConstraint& questStartConstraint);

    Serialized<Label> _title{"title"};
    Serialized<SceneObject> _attributeRoot{"attributeRoot"}, _attributeSecondLine{"attrtibuteSecondLine"};
    Serialized<SceneObject> _rarityRoot{"rarityRoot"}, _attackRangeTypeRoot{"attackRangeTypeRoot"};
    Serialized<std::vector<ui::UIPartsIcon>> _attributes{"attributes"}, _rarities{"rarities"},
        _attackRangeTypes{"attackRangeTypes"};
    Serialized<Label> _contentText{"contentText"}, _conditionText{"conditionText"};
    Serialized<SceneObject> _constraintOk{"constraintOk"}, _constraintNg{"constraintNg"};
};

class UIPartsSurveyPlanHarvestFestivalItem final : public CancellationComponent,
                                                   public Implements<ISurveyPlanEventItemPresenter> {
public:
    static Task<Ptr<UIPartsSurveyPlanHarvestFestivalItem>> Create(Ptr<SceneObject> parent);

    void SetActive(bool isActive) override { GetSceneObject()->SetActive(isActive); }
    void SetHarvestFestivalItemIcon(const std::string& iconName) override;
    void SetHarvestFestivalItemRate(const std::string& rate) override;
    void Show() override { Play(_appearTimeline); }
    void Hide() override { Play(_disappearTimeline); }
    void Dispose() override;

private:
    void Play(const Ptr<Timeline>& timeline);

    Serialized<ui::UIPartsIcon> _eventItem{"eventItem"};
    Serialized<Label> _eventItemRate{"eventItemRate"};
    Serialized<Timeline> _appearTimeline{"appearTimeline"}, _disappearTimeline{"disappearTimeline"};
};

}  // namespace game::screens
