#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/ActionLogModels.h"

namespace game::data {
struct IAccountGetter;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class ActionLogRemoteLogic;
}

namespace game::usecases {

// Whose log is shown: the player's own, or a friend's.
struct LogAdventureFriendInfo {
    std::string UserId;
    bool IsFriend = false;
    std::string FriendId;
    std::string FriendName;
};

// What somebody has done on the map, page by page. One for each time that the log is opened.
class LogAdventureUseCase final : public Object {
public:
    using Logs = std::vector<std::shared_ptr<remote::ILogAdventureModel>>;

    Task<Logs> SetupFirstActionLogs(CancellationToken token);
    Task<Logs> FetchNextActionLogs(CancellationToken token);        // nothing after the last page
    bool IsActionLogExpired(const std::string& actionLogId) const;  // its quest can't be shared any more

private:
    Task<Logs> FetchPage(std::string previousId, DateTimeOffset previousTime, CancellationToken token);

    Inject<LogAdventureFriendInfo> FriendInfo;
    Inject<remote::ActionLogRemoteLogic> _actionLogRemoteLogic;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Logs _logAdventureModels;  // all that were fetched
    bool _isLast = false;
    std::string _lastActionId;
    DateTimeOffset _lastStartAt;
};

}  // namespace game::usecases
