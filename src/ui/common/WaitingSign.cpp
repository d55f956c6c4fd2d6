/*
 * Counts how long the player has been kept waiting and, past two seconds, runs one task that holds
 * the loading sign up. OnUpdate alone writes _waited, and Show reads it to learn when the wait is
 * over. _isShown marks the running task, so that no second one starts, and lets IsShownElsewhere
 * leave our own sign out of its count.
 */
#include "ui/common/WaitingSign.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/async/RunningActivities.h"
#include "framework/core/ScopeEnd.h"
#include "net/api/NeededRequests.h"
#include "net/api/NetworkManager.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/viewkit/UIManager.h"

namespace game::ui {

static const ComponentType<WaitingSign> s_waitingSign;

// What is asked besides counts while the game keeps the player's hands off, since he may wait for it after
// all. A dialog about a missing answer waits for him.
static bool IsPlayerWaiting() {
    const auto network = net::NetworkManager::Instance();
    const auto screens = UIManager::GetInstance(false);
    if (!network || !network->IsAwaited() || !screens || screens->GetDisplayDialog()) return false;
    return net::NeededRequests() > 0 || RunningActivities() > 0 || BackKeyCover::IsHeldOff() ||
           !screens->EventEnabled();
}

void WaitingSign::OnUpdate() {
    constexpr float c_aMoment = 2;  // seconds
    // A single frame without waiting resets the count, so separate waits don't add up: 1.5
    // seconds, a gap and 1 more second show nothing.
    _waited = IsPlayerWaiting() ? _waited + Time::UnscaledDelta() : 0;
    if (_waited > c_aMoment && !_isShown && !IsShownElsewhere()) AsyncFlow::Run(Show());
}

Task<> WaitingSign::Show() {
    _isShown = true;
    // Runs when loading throws as well; a flag left set would keep OnUpdate from starting a sign
    // again.
    const ScopeEnd end([this] { _isShown = false; });
    const auto sign = co_await _loading->PlayLoading();
    co_await wait::While([this] { return _waited > 0 && !IsShownElsewhere(); });
}

bool WaitingSign::IsShownElsewhere() const {
    const auto& children = _systemCanvas->GetSceneObject()->Children();
    const auto signs = std::ranges::count_if(
        children, [](const auto& child) { return child->Name().starts_with("UI_Layout_Loading"); });
    // While ours is up, one match is taken to be ours, and only a second one means another sign.
    return signs > (_isShown ? 1 : 0);
}

}  // namespace game::ui
