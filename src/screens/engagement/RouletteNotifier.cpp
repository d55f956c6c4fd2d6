#include "screens/engagement/RouletteNotifier.h"

#include "data/user/UserRouletteList.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

using RouletteNotifier = UserRouletteUnreadRewardNotifier;

Task<> RouletteNotifier::Tell(Parent parent, const char* message, int count) {
    return _dialogs->PlayConfirmDialogAsync(std::move(parent), Localization::Get("txt_roulette"),
                                            Localization::Get(message, data::UIUtility::NumToString(count)),
                                            Localization::Get("cmn_mes_ok"));
}

// One notice for all roulettes.
Task<> RouletteNotifier::NotifyIfUnreadAsync(Parent parent, CancellationToken token) {
    int unread = 0;
    for (const auto& roulette : _userRouletteList->GetAll()) {
        const auto count = static_cast<int>(roulette->UnreadRewards.size());
        if (count == 0) continue;
        const auto answer = co_await _rouletteRemoteLogic->ReadReward(roulette->RoulettetId, token);
        if (answer.UserRoulette) _userRouletteList->AddAndUpdate(*answer.UserRoulette);
        unread += count;
    }
    if (unread > 0) co_await Tell(parent, "cmn_dlg_roulette_present_send_description", unread);
}

// Told once, also when the notice is interrupted.
Task<> RouletteNotifier::NotifyIfCumulativeRewardAsync(Parent parent, CancellationToken) {
    const int count = _userRouletteList->ReceivePresentCumulativeRewardCount();
    if (count < 1) co_return;
    _userRouletteList->SetReceivePresentCumulativeRewardCount(0);
    co_await Tell(parent, "txt_roulette_reward_to_present", count);
}

}  // namespace game::screens
