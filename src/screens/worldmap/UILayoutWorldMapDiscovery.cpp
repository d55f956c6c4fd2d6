/*
 * Plays the discovery of something on the map: blur and entrance, a drawn rank animation, the
 * reveal, then the exit. Init must succeed before the entrance, which uses the blur volume. The
 * reveal can be set off by the timeline or by the code after it, and a three-step state makes sure
 * that it runs once. Clouds, dungeon and camera are reached through callbacks, which may be left
 * unset.
 */
#include "screens/worldmap/UILayoutWorldMapDiscovery.h"

#include <algorithm>

#include "platform/animation/Timeline.h"
#include "platform/math/Random.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/effects/Volumes.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const ComponentType<DiscoveryLotteryAnimation> s_lotteryAnimation;
static const ComponentType<UIPartsDiscoveryStar> s_discoveryStar;
static const Template<UILayoutWorldMapDiscovery> s_discoveryLayout{
    "Prefabs/UIEffect/OutGame/WorldMap/UI_Layout_Discovery"};

float DiscoveryLotteryAnimation::WeightOf(int rank) const {
    const auto& weights = _weight.Get();
    if (weights.empty()) return 0;
    // Ranks count from 1 and are held within the list. With weights 5, 3, 1, rank 2 gives 3, rank
    // 0 gives 5 and rank 7 gives 1.
    return weights[std::clamp(rank - 1, 0, static_cast<int>(weights.size()) - 1)];
}

void UIPartsDiscoveryStar::Setup(bool is5over) {
    _star->SetActive(!is5over);
    _star5over->SetActive(is5over);
}

// What it says

Task<Ptr<UILayoutWorldMapDiscovery>> UILayoutWorldMapDiscovery::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<UILayoutWorldMapDiscovery>(s_discoveryLayout.Address(), std::move(parent));
}

bool UILayoutWorldMapDiscovery::Init(Ptr<ui::RadialBlurVolume> blurVolume, Options options) {
    // Refused without a volume, and the former settings stay.
    if (!blurVolume) return false;
    _blurVolume = std::move(blurVolume);
    _options = options;
    return true;
}

void UILayoutWorldMapDiscovery::SetName(const std::string& name) { _name->SetText(name); }

void UILayoutWorldMapDiscovery::SetVisibleIcon(DiscoveryEffectType effectType) {
    using Type = DiscoveryEffectType;
    _mapIcon->SetActive(effectType == Type::Dungeon);
    _bookIcon->SetActive(effectType == Type::Quest || effectType == Type::SearchQuest);
}

void UILayoutWorldMapDiscovery::SetRank(int rank, int investigation) {
    // An investigation level above 0 takes the place of the stars.
    _starParent->SetActive(investigation < 1);
    _investigationParent->SetActive(investigation > 0);
    for (int i = 0; i < static_cast<int>(_starIcons.size()); ++i) {
        _starIcons[i]->GetSceneObject()->SetActive(i < std::max(rank, 1));
        // Ranks above 5 turn stars from the left into the other kind. With five icons and rank 7,
        // the first two change (7 and 6 are above 5) and the third doesn't. Rank 0 still shows one
        // star.
        _starIcons[i]->Setup(rank - i > 5);
    }
    for (int i = 0; i < static_cast<int>(_investigationIcons.size()); ++i)
        _investigationIcons[i]->GetSceneObject()->SetActive(i < investigation);
}

void UILayoutWorldMapDiscovery::HideRank() {
    _starParent->SetActive(false);
    _investigationParent->SetActive(false);
}

// What it plays

Task<> UILayoutWorldMapDiscovery::Play(Ptr<Timeline> timeline) {
    co_await ui::TimelineHelper::PlayTimeline(timeline, {});
    // The timeline can be destroyed while it plays. Throwing here stops the awaiting sequence
    // before it touches a layout that is gone.
    if (!timeline) throw OperationCanceledException();
}
Task<> UILayoutWorldMapDiscovery::Delay(float seconds) { return GetAppTask().DelaySecond(seconds); }

Task<> UILayoutWorldMapDiscovery::PlayInAnim() {
    constexpr float c_blurSeconds = 0.1f;
    // The blur lasts as long as this handle, which PlayOutAnim drops after the exit has played.
    _blur = _blurVolume->Play(c_blurSeconds);
    return Play(_inAnim);
}
Task<> UILayoutWorldMapDiscovery::PlayOutAnim() {
    co_await Play(_outAnim);
    _blur = nullptr;
}

Task<> UILayoutWorldMapDiscovery::WaitForEffect() {
    return GetAppTask().DelaySecond(_beginWaitLotteryDiscoverySec, TimeMode::GameTime);
}

Task<> UILayoutWorldMapDiscovery::PlayRankLotteryEffect(int rank) {
    co_await WaitForEffect();
    if (!_params.empty()) co_await Play(_params[GetRandomDiscoveryAnimIndex(rank)]->TimeLine());
}

size_t UILayoutWorldMapDiscovery::GetRandomDiscoveryAnimIndex(int rank) const {
    if (rank == 0 || !_options.IsShowRankEffect) return 0;
    double total = 0;
    // Negative weights count as 0, matching the loop below, which skips them.
    for (const auto& animation : _params) total += std::max(animation->WeightOf(rank), 0.0f);
    const float draw = Random::Range(0.0f, static_cast<float>(total));
    double sum = 0;
    for (size_t i = 0; i < _params.size(); ++i) {
        const float weight = _params[i]->WeightOf(rank);
        // Without this, a draw of exactly 0 could pick an animation whose weight is 0.
        if (weight <= 0) continue;
        sum += weight;
        // With weights 1 and 3 the draw lies between 0 and 4: 0.5 picks index 0, and 2.5 picks
        // index 1, so the second comes three times as often.
        if (draw <= sum) return i;
    }
    // Reached when no weight is above 0, or when rounding puts the draw just past the sum.
    return 0;
}

Task<> UILayoutWorldMapDiscovery::PlayDiscovery() {
    co_await Play(_discovery);
    // Does nothing if the timeline has already called it.
    PlayDiscoveryEffectFromTimeline();  // at the latest now
    co_await GetAppTask().WaitUntil([this] { return _revealing == Revealing::Done; });
    SetVisibleIcon(DiscoveryEffectType::None);
}

void UILayoutWorldMapDiscovery::PlayDiscoveryEffectFromTimeline() {
    if (_revealing != Revealing::No) return;
    // Set before Reveal starts, which may run to its end without waiting. Set afterwards, it would
    // overwrite Done and PlayDiscovery would wait forever.
    _revealing = Revealing::Begun;
    AsyncFlow::Run(Reveal());
}

Task<> UILayoutWorldMapDiscovery::Reveal() {
    constexpr float c_secondsBeforeMedal = 0.8f;
    // Runs alongside. The dungeon's appearance depends on the fixed delay below, not on the end of
    // this task.
    if (OnHideCloud) AsyncFlow::Run(OnHideCloud());
    if (_options.IsWaitHideCloud) co_await Delay(_hideCloudWaitSec);
    if (OnShowDungeon) OnShowDungeon();
    if (_options.IsShowMedalIcon) {
        co_await Delay(c_secondsBeforeMedal);
        co_await Play(_medalTimeLine);
    }
    _revealing = Revealing::Done;
}

void UILayoutWorldMapDiscovery::PlayCameraZoomFromTimeline() {
    if (OnZoomCamera) OnZoomCamera(_zoomSecond, _zoomFov);
}
Task<> UILayoutWorldMapDiscovery::PlayCameraZoom(CancellationToken token) {
    // The camera is told first, then the wait lasts as long as the zoom. The token is given to the
    // wait alone.
    PlayCameraZoomFromTimeline();
    return GetAppTask().DelaySecond(_zoomSecond, token);
}

}  // namespace game::screens
