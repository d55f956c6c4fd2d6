#include "screens/worldmap/QuestParts.h"

#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::QuestStartConstraint;
using Rule = data::QuestStartConstraintRuleFlag;
using Icons = UIResources::IconHelper;

static const Template<UIPartsQuestStartConstraintContent> s_questStartConstraintContent{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_QuestStartConstraintContent"};
static const Template<UIPartsSurveyPlanHarvestFestivalItem> s_surveyPlanHarvestFestivalItem{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_SurveyPlanHarvestFestivalItem"};

static bool Has(Rule rules, Rule rule) { return (static_cast<int>(rules) & static_cast<int>(rule)) != 0; }

// As many icons as there are values, each with the picture of its address.
template <class Address>
static void ShowIcons(const std::vector<Ptr<ui::UIPartsIcon>>& icons, const std::vector<int>& values,
                      const Address& address) {
    for (size_t i = 0; i < icons.size(); ++i) {
        icons[i]->GetSceneObject()->SetActive(i < values.size());
        if (i < values.size()) icons[i]->SetIcon(address(values[i]));
    }
}

void UIPartsQuestStartConstraintContent::Setup(Rule ruleFlag,
                                               const QuestStartConstraint& questStartConstraint) {
    _title->SetText(QuestStartConstraint::GetConstraintName(ruleFlag));
    _attributeRoot->SetActive(Has(ruleFlag, Rule::ElementType));
    _rarityRoot->SetActive(Has(ruleFlag, Rule::Rarity));
    _attackRangeTypeRoot->SetActive(Has(ruleFlag, Rule::AttackDistanceType));

    ShowIcons(_attributes, questStartConstraint.ElementTypes, [](int element) {
        return Icons::GetElementIconPath(UIResources::GetElementResName(
            UIResources::Element::IconName_Color_Format, static_cast<EnumElementType>(element)));
    });
    _attributeSecondLine->SetActive(questStartConstraint.ElementTypes.size() > 3);
    ShowIcons(_rarities, questStartConstraint.CharacterRarities, [](int rarity) {
        return Icons::GetRarityIconPath(UIResources::Rarity::GetIconResName(rarity));
    });
    ShowIcons(_attackRangeTypes, questStartConstraint.AttackDistanceTypes,
              [](int range) { return Icons::GetRangeIconPath(Format("UI_RangeIcon{0:d2}", range)); });
    SetCondition(ruleFlag, questStartConstraint);
    SetConstraintViolation(true);
}

void UIPartsQuestStartConstraintContent::SetCondition(Rule ruleFlag,
                                                      const QuestStartConstraint& questStartConstraint) {
    struct Limit {
        Rule rule;
        int value;
        const char* condition;
    };
    const Limit limits[] = {
        {Rule::MinLevel, questStartConstraint.MinCharacterLevel, "quest_start_constraint_condition_over"},
        {Rule::MaxLevel, questStartConstraint.MaxCharacterLevel, "quest_start_constraint_condition_under"},
        {Rule::MinCharacterCount, questStartConstraint.MinCharacterCount,
         "quest_start_constraint_condition_over"},
        {Rule::MaxCharacterCount, questStartConstraint.MaxCharacterCount,
         "quest_start_constraint_condition_under"}};
    const auto* limit =
        std::ranges::find_if(limits, [&](const Limit& each) { return Has(ruleFlag, each.rule); });
    const bool isLimited = limit != std::end(limits);
    _contentText->GetSceneObject()->SetActive(isLimited);
    if (isLimited) _contentText->SetText(std::to_string(limit->value));
    _conditionText->SetText(
        Localization::Get(isLimited ? limit->condition : "quest_start_constraint_condition_only"));
}

void UIPartsQuestStartConstraintContent::SetConstraintViolation(bool isViolation) {
    _constraintNg->SetActive(isViolation);
    _constraintOk->SetActive(!isViolation);
}

// The item of a harvest festival

Task<Ptr<UIPartsSurveyPlanHarvestFestivalItem>> UIPartsSurveyPlanHarvestFestivalItem::Create(
    Ptr<SceneObject> parent) {
    return ui::CreateWidget<UIPartsSurveyPlanHarvestFestivalItem>(s_surveyPlanHarvestFestivalItem.Address(),
                                                                  std::move(parent));
}

void UIPartsSurveyPlanHarvestFestivalItem::SetHarvestFestivalItemIcon(const std::string& iconName) {
    _eventItem->SetIcon(UIIconType::Item, iconName);
}
void UIPartsSurveyPlanHarvestFestivalItem::SetHarvestFestivalItemRate(const std::string& rate) {
    _eventItemRate->SetText(rate);
}
void UIPartsSurveyPlanHarvestFestivalItem::Play(const Ptr<Timeline>& timeline) {
    AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(timeline, GetCancellationToken()));
}
void UIPartsSurveyPlanHarvestFestivalItem::Dispose() {
    if (IsAlive()) Destroy(GetSceneObject());
}

}  // namespace game::screens
