/*
 * Loads the action log of the player or a friend page by page. Each page that has entries leaves
 * behind the id and time of its last one, from which the next request goes on, and is added to the
 * list that IsActionLogExpired searches. SetupFirstActionLogs has to come first, since it asks
 * without a previous entry.
 */
#include "usecases/map/LogAdventureUseCase.h"

#include <algorithm>

#include "data/user/PlayerGetters.h"
#include "net/serialize/TimeProvider.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/LogAdventureModels.h"

namespace game::usecases {

Task<LogAdventureUseCase::Logs> LogAdventureUseCase::SetupFirstActionLogs(CancellationToken token) {
    return FetchPage({}, {}, std::move(token));
}
Task<LogAdventureUseCase::Logs> LogAdventureUseCase::FetchNextActionLogs(CancellationToken token) {
    // After the last page the answer is an empty list, without a request.
    if (_isLast) return Task<Logs>::FromResult({});
    return FetchPage(_lastActionId, _lastStartAt, std::move(token));
}

Task<LogAdventureUseCase::Logs> LogAdventureUseCase::FetchPage(std::string previousId,
                                                               DateTimeOffset previousTime,
                                                               CancellationToken token) {
    const std::string userId = _accountGetter->GetUserAccount().UserId;
    auto& server = *_actionLogRemoteLogic;
    auto page =
        co_await (FriendInfo->IsFriend ? server.ActionLogGetFriend(userId, FriendInfo->FriendId, previousId,
                                                                   previousTime, token)
                                       : server.ActionLogGetPlayer(userId, previousId, previousTime, token));
    _isLast = page.IsLast;
    const auto& logs = page.UserActionLogs;
    // An empty page keeps the old position, and back() must not be called on it.
    if (!logs.empty()) {
        _lastActionId = logs.back()->ActionId;
        _lastStartAt = logs.back()->CreateSeverAt;
        _logAdventureModels.insert(_logAdventureModels.end(), logs.begin(), logs.end());
    }
    // The move is written out because a member of a local is not moved implicitly on return.
    co_return std::move(page.UserActionLogs);
}

bool LogAdventureUseCase::IsActionLogExpired(const std::string& actionLogId) const {
    const auto log = std::ranges::find(
        _logAdventureModels, actionLogId, [](const auto& each) -> const auto& { return each->ActionId; });
    // An unknown id counts as not expired, and so does a log that is no sharable reward quest.
    if (log == _logAdventureModels.end()) return false;
    const auto* quest = dynamic_cast<const remote::ILogAdventureSharableRewardQuestModel*>(log->get());
    // A quest whose AvailableAt equals the present time has already expired.
    return quest && quest->AvailableAt <= _timeProvider->TimeOffset();
}

}  // namespace game::usecases
