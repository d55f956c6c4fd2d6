/*
 * Presents a survey before it starts: the dungeon, its cost and enemies, earlier clues, the team
 * and what restricts it, and the buttons to start, delete or leave. The caller awaits Create,
 * fills the layout through the setters and calls PlayShow, then awaits Hide to close it. Presses
 * come back through the callbacks, and the layout itself decides nothing about the survey beyond
 * keeping the start button closed during a violation. The parts come from the template, and those
 * made at run time are held by pointers.
 */
#pragma once

#include "screens/survey/SurveyPlanTranslator.h"

namespace platform {
class Timeline;
}
namespace game::ui {
class UIButton;
class UIPartsCmnBtnItemDisplay;
class UIPartsIcon;
class UIPlacementIcon;
class UIText;
struct ICmnBtnBackUIPresenter;
struct IGlobalResourceSource;
struct TeamListInfo;
}  // namespace game::ui
namespace game::data {
struct QuestStartConstraint;
}
namespace game::usecases {
struct QuestStartConstraintResultModel;
}

namespace game::screens {

class UIDifficultySelectionTab;
class UIPartsClueSurvey;
class UIPartsQuestStartConstraint;
class UIPartsSurveyPlanChangeTeam;
class UIPartsSurveyPlanHarvestFestivalItem;
struct ClueIconViewModel;
struct DifficultySelectionData;
struct DungeonCostParameter;

// The plan of a survey.
class UILayoutSurveyPlan final : public CancellationComponent {
public:
    using Action = std::function<void()>;

    // Hidden until PlayShow. None when the template has no layout.
    static Task<Ptr<UILayoutSurveyPlan>> Create(Ptr<SceneObject> parent,
                                                Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                std::vector<std::string> memberIconNames,
                                                CancellationToken token);

    // Each may be empty or assigned late, as the buttons look it up when pressed.
    Action OnStart, OnDelete, OnClose, OnTeamChangeLeft, OnTeamChangeRight;
    std::function<void(int level)> OnDifficultySelected;
    // The index is that of the list given to SetClueHistories. A click that takes the choice back
    // is reported too.
    std::function<void(int index)> OnClickClue;

    // The dungeon
    void SetUp(const SurveyPlanViewModel& plan, const data::UserDungeon& userDungeon);
    void SetUpPhoto(const SurveyPlanPhotoViewModel& photo) { _photSet->Setup(photo); }
    void UpdatePhotoLevel(int level) { _photSet->UpdateLevel(level); }
    void WarnOfStrength(bool isAboveCrew) { _photSet->WarnOfStrength(isAboveCrew); }
    void SetDifficultySelection(DifficultySelectionData data);
    void SetCostQuantity(const DungeonCostParameter& cost);
    void ClearPopEnemies();
    Task<> SetPopEnemyIcons(std::vector<SurveyPlanPopEnemyViewModel> enemies, CancellationToken token);
    void SetClueHistories(const std::vector<ClueIconViewModel>& clues);  // none hide the whole area
    Ptr<SceneObject> HistoryClueArea() const { return _historyClueArea; }

    // The team
    void SetTeamChangeArrow(bool enable);
    void ChangeTeam(bool isLeft, const ui::TeamListInfo& origin, const ui::TeamListInfo& target);
    void SetElementBonus(bool isActive);
    void SetUpConstraint(const std::optional<data::QuestStartConstraint>& constraint);
    void UpdateConstraintViolation(const std::optional<usecases::QuestStartConstraintResultModel>& result);

    // The item that drops during a harvest festival
    Task<> CreateEventItem(std::string iconName);
    void SetHarvestFestivalItemRate(const std::string& rate, bool hasBonus);

    // The buttons. A team that may not go keeps the start closed.
    void SetButtonEnable(bool value);
    // Graying out and blocking presses are separate for this button, whereas SetButtonEnable does
    // both at once for start and delete.
    void SetBackButtonGrayOut(bool grayOut);
    void SetBackButtonInteractable(bool interactable);
    // An interactable or gray state set on it directly lasts until the next SetButtonEnable or
    // UpdateConstraintViolation.
    Ptr<ui::UIPartsCmnBtnItemDisplay> StartButton() const { return _startButton; }

    void PlayShow();
    // The timeline's whole length, not what is left of it while it plays.
    float SecondsToAppear() const;  // from then until everything is in its place
    Task<> Hide();

private:
    Task<> Setup(std::vector<std::string> memberIconNames);
    Task<> SetupDifficultySelection();
    void SelectClue(size_t index);

    Serialized<Timeline> _appearTimeline{"appearTimeline"}, _disappearTimeline{"disappearTimeline"};
    Serialized<Label> _name{"name"}, _date{"date"};
    Serialized<UIPartsPhoto> _photSet{"photSet"};
    Serialized<ui::UIPartsCmnBtnItemDisplay> _startButton{"startButton"};
    Serialized<SceneObject> _staminaSign{"staminaSign", Optional}, _ticketSign{"ticketSign", Optional};
    Serialized<ui::UIButton> _deleteButton{"deleteButton"};
    Serialized<UIPartsSurveyPlanChangeTeam> _changeTeam{"changeTeam"};
    // Reused for each list of enemies; their number caps how many can be shown.
    Serialized<std::vector<ui::UIPlacementIcon>> _enemyIconList{"enemyIconList"};
    Serialized<ui::UIText> _campaignText{"campaignText"};
    Serialized<SceneObject> _friendIcon{"friendIcon"};  // a friend has shared it
    Serialized<SceneObject> _discovererFriendNameObj{"discovererFriendNameObj"};
    Serialized<SceneObject> _discovererNameObj{"discovererNameObj"};
    Serialized<Label> _discovererFriendName{"discovererFriendName"}, _discovererName{"discovererName"};
    Serialized<SceneObject> _noteBook{"noteBook"};  // holds the event's item
    Serialized<SceneObject> _eventBonus{"eventBonus"};
    Serialized<Label> _eventBonusRate{"eventBonusRate"};
    Serialized<ui::UIPartsIcon> _eventBonusIcon{"eventBonusIcon"};
    Serialized<SceneObject> _historyClueArea{"historyClueArea"};
    // A fixed row of slots; clues beyond their number aren't shown.
    Serialized<std::vector<UIPartsClueSurvey>> _historyClues{"historyClues"};
    // Without it no tab is made, and SetDifficultySelection does nothing.
    Serialized<SceneObject> _difficultySelectionTabContainer{"difficultySelectionTabContainer", Optional};
    Serialized<SceneObject> _witnessRoot{"witnessRoot"};  // in the constraint's place
    Serialized<UIPartsQuestStartConstraint> _questStartConstraint{"questStartConstraint"};

    // Made during Setup, so it is there before Create returns, if at all.
    Ptr<UIDifficultySelectionTab> _difficultySelectionTab;
    // The back button, made at the end of Setup under this layout's own object.
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    // None until CreateEventItem has finished; Hide disposes of it.
    Ptr<UIPartsSurveyPlanHarvestFestivalItem> _eventItem;
    // The last value asked for, which the start button doesn't show while the constraint is
    // violated.
    bool _buttonEnbaled = false;
};

}  // namespace game::screens
