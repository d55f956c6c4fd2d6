/*
 * Shows what a survey has brought on a first page and the clues, stamps and follow-up quests on a
 * second. The caller awaits Create, assigns the callbacks, fills both pages with Setting and then
 * drives the animations itself, since no Play method here starts the next one. The next button
 * serves both pages and is switched together with the reward boxes. Hide plays the layout out and
 * Dispose destroys it, so a full ending needs both in that order.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/survey/CluePanels.h"
#include "screens/survey/RewardsLayout.h"

namespace platform {
class Animator;
}
namespace game::ui {
class UIPartsRankGauge;
struct IGlobalBattleResourceSource;
}  // namespace game::ui

namespace game::screens {

class UIDifficultySelectionTab;
class UIDropRewardList;
class UILogTextAnimation;
class UIPartsPhoto;
class UISurveyResultGaugeAnimation;

// The result of a survey, on two pages: what it has brought, and where it leads.
class UILayoutSurveyResult final : public RewardsLayout {
public:
    // Picks the entrance animation of the next button; it doesn't turn the page.
    enum class Page { Rewards, Clues };

    // Throws when the resource source has no layout, so there is no empty result to test for.
    static Task<Ptr<UILayoutSurveyResult>> Create(
        Ptr<SceneObject> parent, Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource);

    // Read when the buttons are pressed; an empty one is ignored.
    std::function<void()> OnNext, OnTapReload;
    std::function<void(int index)> OnClickClue;  // of the clue in its list

    void Setting(const SurveyResultViewModel& viewModel);  // both pages
    Ptr<ui::UIPartsRankGauge> RankGauge() const { return _rankGauge; }

    // The button that leads on from both pages
    void SetEnableNextButton(Page page, bool enable);
    // Plays the second page's exit, so it belongs to that page. On the first, SetEnableNextButton
    // with false blocks the button without an animation.
    void HideNextButton();
    void GrayOutNextButton(bool active);
    // Switching it directly leaves the reward boxes as they are; SetEnableNextButton changes both.
    Ptr<ui::UIButton> NextButton() const { return _nextButton; }

    // The first page
    Task<> PlayAppearAnimation(CancellationToken token);
    Task<> PlayLayout(bool hasLeague, CancellationToken token);
    Task<> DelayStartResultAnim(CancellationToken token);
    Task<> PlayCoinBonus(CancellationToken token);

    // The second page
    Task<> PlayPage2AppearAnimation(CancellationToken token);  // without the first one
    // For going on from the first page; PlayPage2AppearAnimation reaches the same end without it.
    Task<> PlayChangePageAnimation(CancellationToken token);
    Task<> PlayStampAnimation(CancellationToken skipToken);
    bool IsStampPlaying() const;
    void SettingClueList(const std::vector<ClueIconViewModel>& clues);
    void UpdateSelectedClue(const std::vector<ClueIconViewModel>& clues);  // the same, of which others count
    // In the order of the slots, unused ones included. A single clue is at 1, not 0, if there is
    // more than one slot, so an index from OnClickClue doesn't fit here directly.
    const std::vector<Ptr<UIPartsClue>>& ClueList() const { return _clueList; }
    Task<> PlayClueAppearAnimations(CancellationToken skipToken);
    Task<> PlayClueListAnimation(CancellationToken token);
    // Does nothing when the button is already in the state asked for.
    Task<> PlayReloadButton(bool appears, CancellationToken token);
    Task<> ReloadHideClueAndTextAnimation(CancellationToken token);
    // Also lets the icon sets load the icons they have queued, so it matters beyond the timeline.
    Task<> PlayPastClueListAnimation(size_t count, CancellationToken token);
    Task<> PlayMainQuestAnimation(CancellationToken token);
    // Takes the index in the clue list and adds the offset itself.
    Task<> PlaySelectAnimation(size_t index, CancellationToken token);
    Task<> PlayOpenCloudAnimation(CancellationToken token);

    Task<> Hide();
    // Does nothing once the object has been destroyed.
    void Dispose();

protected:
    void OnDestroyed() override;

private:
    Task<> Setup();
    void SettingPage1(const SurveyResultViewModel& viewModel);
    void SettingPage2(const SurveyResultViewModel& viewModel);
    Task<> ShowCoin(std::string iconName);
    // Called just for clues that have a slot, as it uses the slot unchecked.
    void SetupClue(const ClueIconViewModel& clue, size_t index);
    void ShowAppearEffect(const Ptr<UIPartsClue>& slot);
    Ptr<UIPartsClue> SlotOf(size_t index) const;  // may be none
    void ShowClueText(const ClueIconViewModel& clue);
    Task<> PlayState(std::string_view state, CancellationToken token);

    // The timelines say when they are heard.
    static std::function<void()> Sound(const char* cue);
    // The first name is the one a timeline calls, the second the sound it is answered with.
    // Renaming the first here alone would cut that link.
    Callable _playFlame{"PlaySeResultFlame", Sound("result_flame")};
    Callable _playPin{"PlaySeResultPin", Sound("result_pin")};
    Callable _playCircle{"PlaySeResultCircle02", Sound("result_circle_02")};
    Callable _playCompletion{"PlaySeResultCompletion", Sound("result_completion")};

    Serialized<Animator> _animator{"animator"};
    Serialized<Timeline> _defaultLayout{"defaultLayout"}, _leagueLayout{"leagueLayout"};
    Serialized<Label> _dungeonName{"dungeonName"}, _clearTimeText{"clearTimeText"};
    Serialized<UIPartsPhoto> _photoSet{"photoSet"};
    // Without it the first page has no difficulty tab, and Setting leaves that step out.
    Serialized<SceneObject> _difficultySelectionTabContainer{"difficultySelectionTabContainer", Optional};
    Serialized<Timeline> _coinBonusTimeline{"coinBonusTimeline"};
    Serialized<ui::UIPartsIcon> _coinImage{"coinImage"};
    Serialized<Label> _coinName{"coinName"}, _coinText{"coinText"};
    Serialized<Label> _coinBonusText{"coinBonusText"}, _coinBonusRateText{"coinBonusRateText"};
    Serialized<ui::UIPartsRankGauge> _rankGauge{"rankGauge"};
    Serialized<SceneObject> _friendIcon{"friendIcon"};
    Serialized<SceneObject> _discovererFriendNameObj{"discovererFriendNameObj"};
    Serialized<SceneObject> _discovererNameObj{"discovererNameObj"};
    Serialized<Label> _discovererFriendName{"discovererFriendName"}, _discovererName{"discovererName"};
    Serialized<ui::UIButton> _nextButton{"nextButton"};
    // How long DelayStartResultAnim waits; the value here is the default.
    Serialized<float> _delayStartResultAnim{"delayStartResultAnim", 0.5f};  // seconds
    Serialized<float> _coinItemIconScale{"coinItemIconScale", 1.4f};

    Serialized<Timeline> _layoutMainQuest{"layoutMainQuest"}, _layoutSearchQuest{"layoutSearchQuest"};
    Serialized<Timeline> _layoutRewardQuest{"layoutRewardQuest"};
    // Gets the whole view model in Setting and later plays the stamps, which can be skipped.
    Serialized<UISurveyResultGaugeAnimation> _gaugeAnimation{"gaugeAnimation"};
    Serialized<UILogTextAnimation> _clueAppearAnimation{"clueAppearAnimation"};
    Serialized<Timeline> _clueTimeLine{"clueTimeLine", Optional};
    Serialized<std::vector<Timeline>> _clueDecideTimeLine{"clueDecideTimeLine"};  // by slot
    Serialized<Timeline> _cloudClueDecideTimeLine{"cloudClueDecideTimeLine"};
    // Played at the first choice of a clue and again when the chosen clue appears.
    Serialized<Timeline> _selectClueIcon{"selectClueIcon"};
    Serialized<Timeline> _mainQuestTimeLine{"mainQuestTimeLine"};
    Serialized<std::vector<Timeline>> _pastClueListTimeLines{"pastClueListTimeLines"};  // by their number
    Serialized<std::vector<UILayoutPastClueIconSet>> _iconSets{"iconSets"};             // likewise
    // Their number limits the clues that can be shown; unused ones are scaled to zero rather than
    // deactivated.
    Serialized<std::vector<UIPartsClue>> _clueList{"clueList"};
    Serialized<SceneObject> _uiClueEffectTemplate{"uiClueEffectTemplate", Optional};
    Serialized<SceneObject> _photoLoadingIcon{"photoLoadingIcon", Optional};
    Serialized<Label> _clueTitle{"clueTitle"};
    Serialized<Label> _rewardQuestClearText{"rewardQuestClearText"};
    Serialized<Timeline> _reloadHideClueAndText{"reloadHideClueAndText", Optional};
    Serialized<Timeline> _appearIaaReloadButton{"appearIaaReloadButton", Optional};
    Serialized<Timeline> _disappearIaaReloadButton{"disappearIaaReloadButton", Optional};
    Serialized<ui::UIButton> _iaaReloadButton{"iaaReloadButton"};
    // Its quality icons are released when the layout is destroyed.
    ClueText _clueText;  // of the chosen one

    // Dropped in OnDestroyed, so the next button's event isn't held any longer than the layout.
    AutoReleaseHandle _nextEvent;
    Ptr<UIDifficultySelectionTab> _difficultySelectionTab;
    // Added to a clue's index to get its slot. It is 0 or 1 and changes only in SettingClueList.
    size_t _clueListIndexOffset = 0;  // a single clue lies in the middle
    // True from the first shown clue text until SettingClueList brings a new list.
    bool _isClueSelected = false;
    // Changes as soon as PlayReloadButton is called, not when its timeline ends.
    bool _isReloadOffered = false;
};

}  // namespace game::screens
