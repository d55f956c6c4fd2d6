/*
 * Shows the short-lived things of a battle: the announcement at the start, the cut-in of a special
 * skill and the count of items picked up; it also plays stories and watches the area near the
 * goal. The first two are cloned hidden under the canvas root, and their Show switches the object
 * on and starts a task nobody awaits. The item count has a canceller of its own, so a new number
 * replaces the run in progress. A story is bracketed by StartStory and EndStory, and contacts of
 * the captain become a BattleNearEndAreaEvent.
 */
#include "screens/hud/Announcements.h"

#include "battle/flow/BattleDirection.h"
#include "battle/flow/SceneNotice.h"
#include "data/view/UIUtility.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const Template<UILayoutAnnounceStart> s_announceStart{
    "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_AnnounceStart"};
static const Template<UILayoutCutIn> s_cutIn{"Prefabs/UI/InGame/BattleAnnounce/UI_Layout_CutIn"};
static const Template<UIPartsAcquiredItem> s_acquiredItem{"Prefabs/UI/InGame/Battle/UI_Parts_AcquiredItem"};
static const ComponentType<TutorialIntroductionBGMRegulator> s_bgmRegulator;

// The clone is switched off before it is handed out, so nothing is seen until Show. The component
// is added when the original does not carry it.
template <class T>
static Ptr<T> CreateHidden(const Ptr<SceneObject>& original) {
    const auto object = Clone(*original, ui::GameUIManager::GetInstance()->CanvasRoot());
    object->SetActive(false);
    return object->GetOrAddComponent<T>();
}

// The start

Ptr<UILayoutAnnounceStart> UILayoutAnnounceStart::Create(
    const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    return CreateHidden<UILayoutAnnounceStart>(
        globalBattleResourceSource->GetUIBattleAnnounceUILayoutAnnounceStart());
}
void UILayoutAnnounceStart::Set(const std::string& text) { _text->SetText(text); }
void UILayoutAnnounceStart::Show() {
    GetSceneObject()->SetActive(true);
    AsyncFlow::Run(HideAtEnd());
}
// Polls until the animation has ended, then only switches the object off, so the same instance can
// be shown again.
Task<> UILayoutAnnounceStart::HideAtEnd() {
    co_await GetAppTask().WaitUntil([this] {
        return ui::AnimationUtility::CheckAnimatorPlayEndMultiFrame(
            _animator, AnimationParam::AnimatorHash_UIAnnounceStart_Play);
    });
    GetSceneObject()->SetActive(false);
}

// The special skill

Ptr<UILayoutCutIn> UILayoutCutIn::Create(
    const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    return CreateHidden<UILayoutCutIn>(globalBattleResourceSource->GetUIBattleAnnounceUILayoutCutIn());
}
void UILayoutCutIn::Show(Ptr<Texture> targetTexture, bool flip) {
    _rawImageCutIn->SetTexture(std::move(targetTexture));
    GetSceneObject()->SetActive(true);
    // Minus one on x mirrors the whole layout for the opponent. It is set on each Show, so the
    // flip of an earlier cut-in does not stay.
    GetTransform()->SetLocalScale({flip ? -1.0f : 1.0f, 1, 1});
    AsyncFlow::Run(flip ? ChangeLayoutOpponent() : ChangeLayoutPlayer());
}
Task<> UILayoutCutIn::ChangeLayoutPlayer() {
    return ui::TimelineHelper::PlayTimeline(_layoutPlayerTimeline, GetCancellationToken());
}
Task<> UILayoutCutIn::ChangeLayoutOpponent() {
    return ui::TimelineHelper::PlayTimeline(_layoutOpponentTimeline, GetCancellationToken());
}

// What was picked up

void UIPartsAcquiredItem::SetIcon(Ref<Sprite> icon) {
    // Without a new icon the old sprite remains.
    if (_itemIcon && icon) _itemIcon->SetSprite(std::move(icon));
}
void UIPartsAcquiredItem::UpdateItemNum(int count) {
    _targetNum = count;
    // Must come before the direct write below, too: a run still counting would overwrite that
    // number.
    _countCanceller.Cancel();
    // Only a rise is counted up; zero and a smaller number are written at once.
    if (count == 0 || count < _currentNum) return Write(count);
    AsyncFlow::CancellableTaskRun(
        _countCanceller, [this](CancellationToken token) { return CountUp(token); }, GetCancellationToken());
}
void UIPartsAcquiredItem::Write(int count) { _itemNumText->SetText(data::UIUtility::NumToString(count)); }

Task<> UIPartsAcquiredItem::CountUp(CancellationToken token) {
    // Nothing is written before the next update, so several calls before it end in one run with
    // the last target.
    co_await wait::Yield(LoopTiming::Update, token);
    // Skips all but the last three steps: from 0 to 10 it starts at 7 and writes 8, 9 and 10. If
    // 12 arrives while 9 is shown, it goes on from 9.
    _currentNum = std::max(_currentNum, _targetNum - NumDeff);
    while (_currentNum < _targetNum) {
        Write(++_currentNum);
        _animator->SetTrigger(AnimationParam::TriggerHash_UIAcquiredItem_Count);
        co_await GetAppTask().WaitUntil(
            [this] {
                // A trigger that is still set has not been taken up by the animator, so an end
                // seen then would be that of the step before.
                constexpr auto count = AnimationParam::TriggerHash_UIAcquiredItem_Count;
                return !_animator->GetBool(count) &&
                       ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, count);
            },
            token);
    }
}

// Scenes

Task<> BattleStoryPlayer::PlayAsync(std::string scenarioId, StoryVariables variables,
                                    StoryInterruption interruptFunc, bool isOverlay,
                                    CancellationToken cancellationToken) {
    _battleStoryDelegate->StartStory();
    // Runs however the coroutine is left, also by an exception out of the story, so the delegate
    // does not stay in story mode.
    const auto end = OnRelease([this] { _battleStoryDelegate->EndStory(); });
    co_await _worldStoryPlayer->PlayAsync(std::move(scenarioId), std::move(variables),
                                          std::move(interruptFunc), isOverlay, std::move(cancellationToken));
}

void TutorialIntroductionBGMRegulator::Tell(const Ptr<Collider>& other, bool isEnter) {
    // Searches within the name, so an object with something added before or after it matches as
    // well.
    if (other && other->Name().find(TutorialCaptainObjName) != std::string::npos)
        battle::NotifyScenes(battle::BattleNearEndAreaEvent{isEnter});
}

}  // namespace game::screens
