/*
 * Clones the survey plan's layout, fills it and passes the player's presses on to callbacks.
 * Create clones the object, waits a frame and runs Setup, which wires the buttons, hides the
 * object and builds the team part, the difficulty tab and the back button. The setters then fill
 * in the content, PlayShow makes it visible and Hide plays it out again. The start button depends
 * on two things that change apart, the caller's wish and the constraint's violation, and
 * SetButtonEnable is where they meet.
 */
#include "screens/survey/UILayoutSurveyPlan.h"

#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/CluePanels.h"
#include "screens/survey/Shown.h"
#include "screens/survey/UIPartsQuestStartConstraint.h"
#include "screens/survey/UIPartsSurveyPlanChangeTeam.h"
#include "screens/worldmap/DifficultySelection.h"
#include "screens/worldmap/QuestParts.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const Template<UILayoutSurveyPlan> s_surveyPlan{"Prefabs/UI/OutGame/WorldMap/UI_Layout_SurveyPlan"};

// Keeps a reference to the callback, so it is read at the moment of the press: a caller can assign
// OnStart after Create and it still runs, and an empty one is skipped. The argument must therefore
// be a member that outlives the wrapper, not a temporary.
template <class... Args>
static std::function<void(Args...)> Forward(const std::function<void(Args...)>& callback) {
    return [&callback](Args... args) {
        if (callback) callback(args...);
    };
}

Task<Ptr<UILayoutSurveyPlan>> UILayoutSurveyPlan::Create(Ptr<SceneObject> parent,
                                                         Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                         std::vector<std::string> memberIconNames,
                                                         CancellationToken token) {
    const auto original = globalResourceSource->GetUISurveyPlan();
    const auto object = original ? Clone(*original, parent) : nullptr;
    const auto layout = object ? object->GetComponent<UILayoutSurveyPlan>() : nullptr;
    // A missing template and a clone without the component both end here, so callers must test the
    // result.
    if (!layout) co_return nullptr;
    co_await wait::Yield(LoopTiming::Update, token);
    co_await layout->Setup(std::move(memberIconNames));
    co_return layout;
}

Task<> UILayoutSurveyPlan::Setup(std::vector<std::string> memberIconNames) {
    _startButton->Change(ui::DisplayMode::Valid);
    _startButton->Set(Localization::Get("survey_start_btn_txt"), {this, Forward(OnStart)});
    _deleteButton->SetButtonEvent({this, Forward(OnDelete)});
    // Hidden before the first wait, so that the layout isn't seen while its parts are still being
    // made.
    GetSceneObject()->SetActive(false);
    _changeTeam->Init();
    _changeTeam->OnTeamChangeLeft = Forward(OnTeamChangeLeft);
    _changeTeam->OnTeamChangeRight = Forward(OnTeamChangeRight);
    co_await wait::All(_changeTeam->SetUp(std::move(memberIconNames), GetCancellationToken()),
                       SetupDifficultySelection());
    const auto back = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    back->SetSePlayerEnable(false);  // leaving has a sound of its own
    // Set last. PlayShow, Hide and the back button's setters use it unchecked, so they need a
    // finished Setup.
    _backUI = back;
}

Task<> UILayoutSurveyPlan::SetupDifficultySelection() {
    if (!_difficultySelectionTabContainer) co_return;
    _difficultySelectionTab =
        co_await UIDifficultySelectionTab::Create(_difficultySelectionTabContainer, GetCancellationToken());
    if (_difficultySelectionTab)
        _difficultySelectionTab->OnDifficultySelected = Forward(OnDifficultySelected);
}

// The dungeon

void UILayoutSurveyPlan::SetUp(const SurveyPlanViewModel& plan, const data::UserDungeon& userDungeon) {
    data::UIUtility::SetText(_name, plan.Title);
    data::UIUtility::SetText(_date, plan.DateTxt);
    _campaignText->SetText(plan.CampaignStaminaTxt);
    SetShown(_campaignText, !plan.CampaignStaminaTxt.empty());
    SetShown(_deleteButton, userDungeon.IsManualRemovable);
    // Shared by a friend, the plan shows the ticket, the friend icon and the friend's name object.
    // Shared by someone else, it shows the ticket and the plain name object. With neither flag
    // set, the stamina sign stands alone. Both labels get the same user name, whichever object is
    // shown.
    SetShown(_staminaSign, !userDungeon.IsShareQuest);
    SetShown(_ticketSign, userDungeon.IsShareQuest);
    SetShown(_friendIcon, userDungeon.IsShareFriend);
    SetShown(_discovererFriendNameObj, userDungeon.IsShareFriend);
    SetShown(_discovererNameObj, userDungeon.IsShareQuest && !userDungeon.IsShareFriend);
    data::UIUtility::SetText(_discovererFriendName, userDungeon.DiscoveryUserName);
    data::UIUtility::SetText(_discovererName, userDungeon.DiscoveryUserName);
}

void UILayoutSurveyPlan::SetDifficultySelection(DifficultySelectionData data) {
    if (_difficultySelectionTab) _difficultySelectionTab->SetSelectionData(std::move(data));
}

void UILayoutSurveyPlan::SetCostQuantity(const DungeonCostParameter& cost) {
    _startButton->SetLeftText(
        Localization::Get(cost.UseCostLabel, Localization::Get(cost.CostColorLabel, cost.UseQuantity)));
    _startButton->SetRightText(Localization::Get("cmn_dungeon_stamina_capacity", cost.CurrentQuantity));
}

void UILayoutSurveyPlan::ClearPopEnemies() {
    for (const auto& icon : _enemyIconList) SetShown(icon, false);
}

// The icons are reused: the old ones are hidden first, then as many as needed come back. With 5
// enemies and 3 icons the last two enemies are left out; with 2 enemies the third icon stays
// hidden.
Task<> UILayoutSurveyPlan::SetPopEnemyIcons(std::vector<SurveyPlanPopEnemyViewModel> enemies,
                                            CancellationToken token) {
    ClearPopEnemies();
    for (size_t i = 0; i < std::min(enemies.size(), _enemyIconList.size()); ++i) {
        SetShown(_enemyIconList[i], true);
        _enemyIconList[i]->SetIconByMaster(enemies[i].PlacementType, enemies[i].TargetId);
        co_await wait::Yield(LoopTiming::Update, token);  // one in each frame
    }
}

void UILayoutSurveyPlan::SetClueHistories(const std::vector<ClueIconViewModel>& clues) {
    SetShown(_historyClueArea, !clues.empty());
    for (size_t i = 0; i < _historyClues.size(); ++i) {
        const auto& slot = _historyClues[i];
        SetShown(slot, i < clues.size());
        if (i >= clues.size()) continue;
        slot->Setup(clues[i]);
        slot->Card()->OnClick = [this, i] {
            SelectClue(i);
            if (OnClickClue) OnClickClue(static_cast<int>(i));
        };
    }
}

// Toggles the clicked card and switches off another that is on, so at most one stays selected.
// With card 0 chosen, a click on 2 turns 0 off and 2 on; a second click on 2 leaves none.
void UILayoutSurveyPlan::SelectClue(size_t index) {
    for (size_t i = 0; i < _historyClues.size(); ++i) {
        const auto card = _historyClues[i]->Card();
        if (i == index || card->IsSelected()) card->SetSelected(!card->IsSelected());
    }
}

// The team

void UILayoutSurveyPlan::SetTeamChangeArrow(bool enable) { _changeTeam->SetTeamChangeArrow(enable); }

void UILayoutSurveyPlan::ChangeTeam(bool isLeft, const ui::TeamListInfo& origin,
                                    const ui::TeamListInfo& target) {
    if (isLeft) {
        _changeTeam->SetDataLeft(origin, target, nullptr, true, GetCancellationToken());
    } else {
        _changeTeam->SetDataRight(origin, target, nullptr, true, GetCancellationToken());
    }
}

void UILayoutSurveyPlan::SetElementBonus(bool isActive) { _changeTeam->SetElementBonus(isActive, true); }

// The start button isn't touched here; UpdateConstraintViolation brings it up to date.
void UILayoutSurveyPlan::SetUpConstraint(const std::optional<data::QuestStartConstraint>& constraint) {
    SetShown(_witnessRoot, !constraint);
    _questStartConstraint->SetConstraint(constraint);
}
void UILayoutSurveyPlan::UpdateConstraintViolation(
    const std::optional<usecases::QuestStartConstraintResultModel>& result) {
    _questStartConstraint->UpdateViolation(result);
    // Applies the last wish again, so the start button opens by itself once the violation is gone.
    // The result goes in first, since SetButtonEnable asks the constraint part about it.
    SetButtonEnable(_buttonEnbaled);
}

// The festival's item

Task<> UILayoutSurveyPlan::CreateEventItem(std::string iconName) {
    _eventItem = co_await UIPartsSurveyPlanHarvestFestivalItem::Create(_noteBook);
    _eventBonusIcon->SetIcon(UIIconType::Item, iconName);
    if (!_eventItem) co_return;
    _eventItem->SetHarvestFestivalItemIcon(iconName);
    _eventItem->SetActive(true);
    _eventItem->Show();
}

void UILayoutSurveyPlan::SetHarvestFestivalItemRate(const std::string& rate, bool hasBonus) {
    // Before CreateEventItem has finished, the rate reaches the bonus label alone.
    if (_eventItem) _eventItem->SetHarvestFestivalItemRate(rate);
    data::UIUtility::SetText(_eventBonusRate, rate);
    SetShown(_eventBonus, hasBonus);
    if (hasBonus) _changeTeam->PlayEventBonusAnimation();
}

// The buttons

void UILayoutSurveyPlan::SetButtonEnable(bool value) {
    // Keeps the wish, not the outcome. Asked for true during a violation, start stays gray while
    // delete opens, and the stored true is enough to open start later.
    _buttonEnbaled = value;
    const bool canStart = value && !_questStartConstraint->IsConstraintViolation();
    _startButton->SetInteractable(canStart);
    _startButton->SetGrayOut(!canStart);
    _deleteButton->SetInteractable(value);
    _deleteButton->SetGrayOut(!value);
}
void UILayoutSurveyPlan::SetBackButtonGrayOut(bool grayOut) { _backUI->SetGrayOut(grayOut); }
void UILayoutSurveyPlan::SetBackButtonInteractable(bool interactable) {
    _backUI->SetInteractable(interactable);
}

void UILayoutSurveyPlan::PlayShow() {
    GetSceneObject()->SetActive(true);
    _appearTimeline->Play();
    _backUI->Show();
    // Hide removes this event by the same key, so each show has to register it again.
    _backUI->SetButtonEvent({this, Forward(OnClose)}, "SurveyPlan");
}

float UILayoutSurveyPlan::SecondsToAppear() const { return static_cast<float>(_appearTimeline->Duration()); }

Task<> UILayoutSurveyPlan::Hide() {
    _backUI->RemoveButtonEvent("SurveyPlan");
    _backUI->Hide();
    co_await ui::TimelineHelper::PlayTimeline(_disappearTimeline, GetCancellationToken());
    // The layout may have been destroyed while the timeline ran, and its members can't be used
    // then.
    if (!IsAlive()) co_return;
    if (_eventItem) _eventItem->Dispose();
    GetSceneObject()->SetActive(false);
}

}  // namespace game::screens
