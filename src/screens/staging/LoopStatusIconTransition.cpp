/*
 * Shows several status icons in one place by letting two icon objects take turns. When an icon
 * comes or goes, the running loop is first asked to stop between two turns, then the list is
 * edited, and then a new loop starts on a copy of it if at least two icons remain. Both sides talk
 * through shared fields: the request that MustStop reads, the flag that tells when the loop has
 * ended, and the index of the front icon, which must fit the list as it will be after the change.
 */
#include "screens/staging/LoopStatusIconTransition.h"

#include <algorithm>

#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const ComponentType<UIPartsLoopStatusIconTransition> s_loopTransition;

namespace {

// The tracks of the turn: of the icon that leaves and of the one that comes, and of their own motions.
constexpr std::pair<const char*, const char*> c_bindingNames[] = {{"CurrentTarget", "CurrentTargetAnim"},
                                                                  {"NextTarget", "NextTargetAnim"}};

// The turn binds its objects by these names, so a timeline that lacks one of the four tracks is
// refused on creation and not in the middle of a fight.
void CheckTracks(const TimelineAsset& asset) {
    const auto tracks = asset.OutputTracks();
    for (const auto& [object, animator] : c_bindingNames) {
        for (const std::string name : {object, animator}) {
            if (std::ranges::none_of(tracks, [&](const auto& track) { return track->Name() == name; }))
                throw InvalidOperationException("The turn of status icons has no track " + name);
        }
    }
}

}  // namespace

void UIPartsLoopStatusIconTransition::OnCreated() {
    if (const auto asset = _transition->Asset()) CheckTracks(*asset);
}

void UIPartsLoopStatusIconTransition::OnDestroyed() {
    _updateTokenSource.Cancel();
    StatusIconTransition::OnDestroyed();
}

Task<> UIPartsLoopStatusIconTransition::OnUpdateStatusIcon(StatusIconTransitionType type,
                                                           std::string iconPath, CancellationToken token) {
    if (type == StatusIconTransitionType::Update) co_return;
    co_await StopFlipping(type, iconPath, token);
    // An icon already in the list is not added twice. The first one is shown directly; later ones
    // are only listed and come into view through the turns.
    if (type == StatusIconTransitionType::Appear && std::ranges::count(_appearIconSet, iconPath) == 0) {
        _appearIconSet.push_back(iconPath);
        if (_appearIconSet.size() == 1) {
            const auto front = (co_await PrepareIconPair(iconPath, {}, token)).first;
            co_await front->ShowAsync(iconPath, token);
            _isAppeared = true;
        }
    } else if (type == StatusIconTransitionType::Disappear && std::erase(_appearIconSet, iconPath) > 0) {
        if (_appearIconSet.empty()) {
            // Asks for the pair by path, as either of the two objects may be showing the last
            // icon.
            const auto front = (co_await PrepareIconPair(iconPath, {}, token)).first;
            co_await front->HideAsync(token);
            // Cleared only after the hiding has ended, so IsDisappearReady does not answer true
            // while the icon is still fading.
            _isAppeared = false;
        }
    }
    // Needed even if the list did not change, because StopFlipping has ended the loop in any case.
    StartFlipping(token);
}

// ---- Taking turns

void UIPartsLoopStatusIconTransition::StartFlipping(const CancellationToken& token) {
    _iconPaths = _appearIconSet;
    if (_flipIndex >= _iconPaths.size()) _flipIndex = 0;
    if (_iconPaths.size() < 2) return;
    // The old request must go before the new loop starts, or MustStop would end it at once.
    _requestTransitionType = StatusIconTransitionType::None;
    AsyncFlow::CancellableTaskRun(
        _updateTokenSource, [this](CancellationToken flipToken) { return FlipIcons(std::move(flipToken)); },
        token);
}

Task<> UIPartsLoopStatusIconTransition::StopFlipping(StatusIconTransitionType type, std::string iconPath,
                                                     CancellationToken token) {
    if (!_isFlipStarted) co_return;
    _requestTransitionType = type;
    _requestIconPath = std::move(iconPath);
    // Waits for the loop to end by itself instead of cancelling it, so a running turn is played
    // out.
    co_await GetAppTask().WaitWhile([this] { return _isFlipStarted; }, token);
}

Task<> UIPartsLoopStatusIconTransition::FlipIcons(CancellationToken token) {
    _isFlipStarted = true;
    // Also runs on cancellation or an exception; otherwise StopFlipping would wait for a loop that
    // is gone.
    const auto end = OnRelease([this] { _isFlipStarted = false; });
    while (!MustStop()) {
        const size_t next = (_flipIndex + 1) % _iconPaths.size();
        const auto [front, back] = co_await PrepareIconPair(_iconPaths[_flipIndex], _iconPaths[next], token);
        // Bound anew for each turn, since the two objects swap their parts from one turn to the
        // next.
        _transition->Bind(c_bindingNames[0].first, front->GetSceneObject());
        _transition->Bind(c_bindingNames[0].second, front->GetSceneObject());
        _transition->Bind(c_bindingNames[1].first, back->GetSceneObject());
        _transition->Bind(c_bindingNames[1].second, back->GetSceneObject());
        co_await ui::TimelineHelper::PlayTimeline(_transition, {}, false, token);
        co_await GetAppTask().Yield(token);  // where nobody sees it, a turn takes no time
        _flipIndex = next;
    }
}

// Between two turns. An icon that leaves while it is in front makes room first.
bool UIPartsLoopStatusIconTransition::MustStop() {
    if (_requestTransitionType == StatusIconTransitionType::Appear) return true;
    if (_requestTransitionType != StatusIconTransitionType::Disappear) return false;
    // The leaving icon is in front, so one more turn moves it away before the loop stops.
    if (_iconPaths[_flipIndex] == _requestIconPath) return false;
    const auto front = _iconPaths.begin() + std::ptrdiff_t(_flipIndex);
    // Keeps the index on the same icon once the other is erased. With A, B, C and C in front (2),
    // A leaving gives 1, which is C in B, C. With B in front (1), C leaving changes nothing.
    const bool liesBefore = std::find(front, _iconPaths.end(), _requestIconPath) == _iconPaths.end();
    if (liesBefore && _flipIndex > 0) --_flipIndex;
    return true;
}

// An icon that is seen keeps its object.
Task<std::pair<UIPartsLoopStatusIconTransition::Icon, UIPartsLoopStatusIconTransition::Icon>>
UIPartsLoopStatusIconTransition::PrepareIconPair(std::string frontIconPath, std::string backIconPath,
                                                 CancellationToken token) {
    Icon front = _iconPair.at(0), back = _iconPair.at(1);
    const bool isFrontKnown = front->IconPath() == frontIconPath;
    // After a turn from A to B the objects hold A and B. The next pair is B and C, so they swap:
    // the one with B stays as it is and becomes the front, and the one with A loads C.
    const bool isSwapped =
        !isFrontKnown && (back->IconPath() == frontIconPath || front->IconPath() == backIconPath);
    if (isSwapped) std::swap(front, back);
    co_await wait::All(front->LoadIcon(std::move(frontIconPath), token),
                       back->LoadIcon(std::move(backIconPath), token));
    front->GetSceneObject()->SetActive(true);
    back->GetSceneObject()->SetActive(true);
    front->GetSceneObject()->SetAsFirstSibling();
    back->GetSceneObject()->SetAsLastSibling();
    co_return std::pair(front, back);
}

}  // namespace game::screens
