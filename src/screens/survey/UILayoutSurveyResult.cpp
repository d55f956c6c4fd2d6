/*
 * Fills the two result pages from one view model and plays their animations. Create clones the
 * layout and runs Setup, which wires the buttons; Setting then fills both pages, and the caller
 * awaits the Play methods in the order it wants them seen. Clues are known by their index in the
 * list, but drawn in slots that may be shifted by _clueListIndexOffset. SettingClueList sets that
 * shift, and SlotOf, PlaySelectAnimation and the clue callbacks rely on it, so it has to run
 * before them.
 */
#include "screens/survey/UILayoutSurveyResult.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/Shown.h"
#include "screens/survey/SurveyAnimations.h"
#include "screens/survey/UIDropRewardList.h"
#include "screens/survey/UIPartsPhoto.h"
#include "screens/worldmap/DifficultySelection.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/RankGauge.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "world/common/GameUtility.h"

namespace game::screens {

static const Template<UILayoutSurveyResult> s_surveyResult{"Prefabs/UI/OutGame/Result/UI_Layout_Result"};

using data::UIUtility;
using ui::TimelineHelper;

Task<Ptr<UILayoutSurveyResult>> UILayoutSurveyResult::Create(
    Ptr<SceneObject> parent, Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource) {
    // A missing template throws here, and a template without the component gets one added, so a
    // finished Create gives a layout.
    const auto original = globalBattleResourceSource->GetUIResultUILayoutResult();
    if (!original) throw InvalidOperationException("The result of a survey has no layout");
    const auto layout = Clone(*original, parent)->GetOrAddComponent<UILayoutSurveyResult>();
    co_await layout->Setup();
    co_return layout;
}

// Keeps the pointer and not a copy of the text, so the cue has to outlive the returned function,
// as a string literal does.
std::function<void()> UILayoutSurveyResult::Sound(const char* cue) {
    return [cue] { ui::PlaySystemSe(cue); };
}

Task<> UILayoutSurveyResult::Setup() {
    // OnNext is looked up on each press, so it can be assigned after Create. The returned handle
    // is kept in _nextEvent until the layout is destroyed.
    _nextEvent = ui::GameUIManager::GetInstance()->SetButtonEventWithCancelTopPriority(_nextButton->Button(),
                                                                                       {this,
                                                                                        [this] {
                                                                                            if (OnNext)
                                                                                                OnNext();
                                                                                        }},
                                                                                       "onNextSurveyResult");
    _iaaReloadButton->SetButtonEvent({this, [this] {
                                          if (OnTapReload) OnTapReload();
                                      }});
    SetupRewards();
    // The template only serves as a source for clones, which ShowAppearEffect activates one by
    // one.
    SetShown(_uiClueEffectTemplate, false);
    if (_difficultySelectionTabContainer) {
        _difficultySelectionTab = co_await UIDifficultySelectionTab::Create(_difficultySelectionTabContainer,
                                                                            GetCancellationToken());
    }
}

void UILayoutSurveyResult::Dispose() {
    // The test lets Dispose be called again after the object has gone.
    if (IsAlive()) Destroy(GetSceneObject());
}
void UILayoutSurveyResult::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _nextEvent = nullptr;
    _clueText.ReleaseQualityIcons();
}

// An ordinary function, not a coroutine: the state starts at the call, before the task is awaited.
// The name is hashed before returning, so the view needn't outlive the call. The same hash is
// played and waited for, which keeps the two from drifting apart.
Task<> UILayoutSurveyResult::PlayState(std::string_view state, CancellationToken token) {
    const auto hash = NameHash(state);
    _animator->Play(hash, -1, 0);
    return ui::InOutAnimation::WaitForEnd(_animator, hash, std::move(token));
}

// The content

void UILayoutSurveyResult::Setting(const SurveyResultViewModel& viewModel) {
    _nextButton->SetText(viewModel.NextButtonText);
    SettingPage1(viewModel);
    SettingPage2(viewModel);
}

void UILayoutSurveyResult::SettingPage1(const SurveyResultViewModel& viewModel) {
    UIUtility::SetText(_dungeonName, viewModel.DungeonTitle);
    UIUtility::SetText(_clearTimeText, world::GameUtility::FloatToFormatTime(viewModel.ClearTime));
    UIUtility::SetText(_coinName, viewModel.CoinItemName);
    UIUtility::SetText(_coinText, viewModel.CoinCount);
    UIUtility::SetText(_coinBonusText, viewModel.CoinBonusCount);
    UIUtility::SetText(_coinBonusRateText, viewModel.CoinBonusRateTxt);
    // Runs on its own, so the rest of the page is filled without waiting for the icon. An empty
    // name leaves the image as it was.
    if (!viewModel.CoinIconName.empty()) AsyncFlow::Run(ShowCoin(viewModel.CoinIconName));
    if (_difficultySelectionTab) {
        // The tab shows the level that was played and offers no other: for level 3 both the
        // selection and the list of available levels are just 3.
        _difficultySelectionTab->SetSelectionData({.SelectedLevel = viewModel.DifficultyLevel,
                                                   .AvailableLevels = {viewModel.DifficultyLevel},
                                                   .IsEnabled = viewModel.IsEnabledDifficultySelection,
                                                   .IsDisplayOnly = true});
    }
    _photoSet->Setup({.Capture = viewModel.Capture,
                      .DungeonType = viewModel.DungeonType,
                      .Element = viewModel.DungeonElement,
                      .Level = viewModel.DungeonLevel,
                      .Rank = viewModel.DungeonRank,
                      .Investigation = viewModel.ShowGlassesCount});
    SetShown(_friendIcon, viewModel.IsShareFriend());
    SetShown(_discovererFriendNameObj, viewModel.IsShareFriend());
    SetShown(_discovererNameObj, viewModel.IsShare() && !viewModel.IsShareFriend());
    UIUtility::SetText(_discovererFriendName, viewModel.ShareUserName);
    UIUtility::SetText(_discovererName, viewModel.ShareUserName);
    Rewards()->SetData(viewModel.DropRewards);
}

// Takes the name by value, since the view model may be gone before the icon has loaded. The scale
// is set after the load, the same on each axis, 1.4 by default.
Task<> UILayoutSurveyResult::ShowCoin(std::string iconName) {
    co_await _coinImage->SetIconAsync(UIIconType::Item, std::move(iconName));
    const float scale = _coinItemIconScale;
    _coinImage->GetTransform()->SetLocalScale({scale, scale, scale});
}

void UILayoutSurveyResult::SettingPage2(const SurveyResultViewModel& viewModel) {
    // A main quest comes first, then a reward quest; whatever is neither gets the search layout.
    const Ptr<Timeline> layout = viewModel.IsMainQuest()     ? _layoutMainQuest
                                 : viewModel.IsRewardQuest() ? _layoutRewardQuest
                                                             : _layoutSearchQuest;
    layout->Play();
    _gaugeAnimation->Setting(viewModel);
    // ClueList is dereferenced unchecked, so it must be set even when there are no clues.
    SettingClueList(*viewModel.ClueList);
    UIUtility::SetText(_rewardQuestClearText, viewModel.RewardQuestClearText);

    const auto& pastClues = viewModel.RewardQuestPastClueIconViewModels;
    // Set i is made for i + 1 clues. Three past clues show _iconSets[2] and hide the others; none,
    // or more than there are sets, hides every set.
    for (size_t i = 0; i < _iconSets.size(); ++i) SetShown(_iconSets[i], i + 1 == pastClues.size());
    // Has to come before the index below, as size() - 1 would wrap round for an empty list.
    if (pastClues.empty()) return;
    if (pastClues.size() > _iconSets.size()) {
        Log::Warning("rewardQuestPastClueIconViewModels.Count > _photos.Count " +
                     std::to_string(pastClues.size()) + " > " + std::to_string(_iconSets.size()));
    } else {
        _iconSets[pastClues.size() - 1]->SettingPastClueList(pastClues);
    }
}

// The button

void UILayoutSurveyResult::SetEnableNextButton(Page page, bool enable) {
    // Enabling plays the entrance that belongs to the page, while disabling plays nothing and only
    // blocks the presses. The reward boxes follow the button in both cases.
    if (enable) _animator->Play(page == Page::Rewards ? "BtnIn" : "BtnIn2P", -1, 0);
    _nextButton->SetInteractable(enable);
    Rewards()->SetButtonEnable(enable);
}
void UILayoutSurveyResult::HideNextButton() {
    _animator->Play("BtnOut2P", -1, 0);
    _nextButton->SetInteractable(false);
    Rewards()->SetButtonEnable(false);
}
void UILayoutSurveyResult::GrayOutNextButton(bool active) { _nextButton->SetGrayOut(active); }

// The first page

Task<> UILayoutSurveyResult::PlayAppearAnimation(CancellationToken token) { return PlayState("In", token); }
Task<> UILayoutSurveyResult::PlayLayout(bool hasLeague, CancellationToken token) {
    return TimelineHelper::PlayTimeline(hasLeague ? _leagueLayout : _defaultLayout, token);
}
Task<> UILayoutSurveyResult::DelayStartResultAnim(CancellationToken token) {
    return wait::Seconds(_delayStartResultAnim, false, LoopTiming::Update, token);
}
Task<> UILayoutSurveyResult::PlayCoinBonus(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_coinBonusTimeline, token);
}

// The second page

Task<> UILayoutSurveyResult::PlayPage2AppearAnimation(CancellationToken token) {
    co_await PlayState("UI_Layout_Result@In2P", token);
    // Puts the animator at the end of the page change without showing it, so the second page
    // starts from where PlayChangePageAnimation would have left it.
    _animator->Play("PageChange", -1, 1);
}
Task<> UILayoutSurveyResult::PlayChangePageAnimation(CancellationToken token) {
    return PlayState("PageChange", token);
}
Task<> UILayoutSurveyResult::PlayStampAnimation(CancellationToken skipToken) {
    return _gaugeAnimation->PlayStampAnimation(std::move(skipToken));
}
bool UILayoutSurveyResult::IsStampPlaying() const { return _gaugeAnimation->IsStampPlaying(); }

// Turns a clue's index into its slot. With an offset of 1, clue 0 is in slot 1; an index that
// falls past the last slot gives none.
Ptr<UIPartsClue> UILayoutSurveyResult::SlotOf(size_t index) const {
    const size_t slot = index + _clueListIndexOffset;
    return slot < _clueList.size() ? _clueList[slot] : nullptr;
}

void UILayoutSurveyResult::SettingClueList(const std::vector<ClueIconViewModel>& clues) {
    _clueAppearAnimation->Setting(static_cast<int>(clues.size()));
    // One clue among three slots goes into slot 1, and slots 0 and 2 are scaled to nothing. Two
    // clues start at slot 0. If there is just one slot, the offset stays 0 so that the clue still
    // fits.
    _clueListIndexOffset = clues.size() == 1 && _clueList.size() > 1 ? 1 : 0;
    for (size_t i = 0; i < _clueList.size(); ++i) {
        // The first test keeps the unsigned subtraction from wrapping for slots before the offset.
        // Clues beyond the last slot are never set up.
        const bool isUsed = i >= _clueListIndexOffset && i - _clueListIndexOffset < clues.size();
        _clueList[i]->GetTransform()->SetLocalScale(isUsed ? Vector3::One : Vector3::Zero);
        if (isUsed) SetupClue(clues[i - _clueListIndexOffset], i - _clueListIndexOffset);
    }
    // Reset before the selection is applied, so that the first chosen clue of the new list plays
    // its icon again.
    _isClueSelected = false;
    UpdateSelectedClue(clues);
}

void UILayoutSurveyResult::SetupClue(const ClueIconViewModel& clue, size_t index) {
    const auto slot = SlotOf(index);
    slot->Setup(clue);
    slot->OnCallEffect = [this, slot, quality = clue.Quality](UIPartsClueAppearEffectType type) {
        // The first stamp effect needs a quality of 2, any other type 3. A clue of quality 2 thus
        // gets the first alone, and one of quality 3 gets both.
        const int needed = type == UIPartsClueAppearEffectType::ShowResultStampEffect1 ? 2 : 3;
        if (quality >= needed) ShowAppearEffect(slot);
    };
    // Reports the index in the clue list, not the slot, so a single clue in slot 1 is still 0.
    slot->OnClick = [this, index] {
        if (OnClickClue) OnClickClue(static_cast<int>(index));
    };
}

void UILayoutSurveyResult::ShowAppearEffect(const Ptr<UIPartsClue>& slot) {
    if (!_uiClueEffectTemplate) return;
    const auto effect = Clone(*_uiClueEffectTemplate, slot->GetSceneObject());
    effect->SetActive(true);
    slot->AddChildEffect(effect);
}

// Expects the list SettingClueList was given, as the offset isn't worked out again. Slots are
// touched only where the selection differs. If no clue is selected the old text stays, and if
// several are, the last one's text remains.
void UILayoutSurveyResult::UpdateSelectedClue(const std::vector<ClueIconViewModel>& clues) {
    for (size_t i = 0; i < clues.size(); ++i) {
        const auto slot = SlotOf(i);
        if (slot && slot->IsSelected() != clues[i].IsSelect) slot->SetSelected(clues[i].IsSelect);
        if (clues[i].IsSelect) ShowClueText(clues[i]);
    }
}

void UILayoutSurveyResult::ShowClueText(const ClueIconViewModel& clue) {
    UIUtility::SetText(_clueTitle, clue.Title);
    _clueText.Show(clue, GetCancellationToken());
    // The exchange hands back the former value, so the icon plays for the first choice only; later
    // ones just change the text.
    if (!std::exchange(_isClueSelected, true)) _selectClueIcon->Play();
}

Task<> UILayoutSurveyResult::PlayClueAppearAnimations(CancellationToken skipToken) {
    return _clueAppearAnimation->PlayAllLogTextAnimation(
        [this](int index) {
            const auto slot = SlotOf(static_cast<size_t>(index));
            // The animation counts the whole list, which can be longer than the row of slots.
            if (!slot) return;
            slot->PlayAppear();
            if (slot->IsSelected()) _selectClueIcon->Play();
        },
        std::move(skipToken));
}

Task<> UILayoutSurveyResult::PlayClueListAnimation(CancellationToken token) {
    SetShown(_photoLoadingIcon, false);
    return TimelineHelper::PlayTimeline(_clueTimeLine, token);
}
Task<> UILayoutSurveyResult::PlayReloadButton(bool appears, CancellationToken token) {
    // Compares with the state before this call and plays only on a change. Calling it with true,
    // true and false plays the appearance, nothing and the disappearance; a first call with false
    // does nothing.
    if (std::exchange(_isReloadOffered, appears) == appears) return {};
    return TimelineHelper::PlayTimeline(appears ? _appearIaaReloadButton : _disappearIaaReloadButton, token);
}
Task<> UILayoutSurveyResult::ReloadHideClueAndTextAnimation(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_reloadHideClueAndText, token);
}

Task<> UILayoutSurveyResult::PlayPastClueListAnimation(size_t count, CancellationToken token) {
    for (const auto& icons : _iconSets) icons->ExecuteLoadingIconQueue();
    SetShown(_photoLoadingIcon, false);
    // The count starts at 1 and the timelines at 0, so 2 clues use entry 1. Testing for at least 1
    // keeps count - 1 from wrapping.
    const bool isThere = count >= 1 && count <= _pastClueListTimeLines.size();
    return TimelineHelper::PlayTimeline(isThere ? _pastClueListTimeLines[count - 1] : nullptr, token);
}
Task<> UILayoutSurveyResult::PlayMainQuestAnimation(CancellationToken token) {
    SetShown(_photoLoadingIcon, false);
    return TimelineHelper::PlayTimeline(_mainQuestTimeLine, token);
}

Task<> UILayoutSurveyResult::PlaySelectAnimation(size_t index, CancellationToken token) {
    // The timelines are laid out by slot, so a single clue with index 0 uses entry 1 when it has
    // been shifted.
    const size_t slot = index + _clueListIndexOffset;
    return TimelineHelper::PlayTimeline(
        slot < _clueDecideTimeLine.size() ? _clueDecideTimeLine[slot] : nullptr, token);
}
Task<> UILayoutSurveyResult::PlayOpenCloudAnimation(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_cloudClueDecideTimeLine, token);
}

// Plays the exit only; the object stays until Dispose.
Task<> UILayoutSurveyResult::Hide() { return PlayState("Out", GetCancellationToken()); }

}  // namespace game::screens
