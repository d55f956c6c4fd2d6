#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/home/VisitNotices.h"

namespace game::data {
class UserRouletteList;
}
namespace game::remote {
class RouletteRemoteLogic;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::screens {

class UserRouletteUnreadRewardNotifier final : public Object,
                                               public Implements<IUserRouletteUnreadRewardNotifier> {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> NotifyIfUnreadAsync(Parent parent, CancellationToken token) override;
    Task<> NotifyIfCumulativeRewardAsync(Parent parent, CancellationToken token) override;

private:
    Task<> Tell(Parent parent, const char* message, int count);

    Inject<data::UserRouletteList> _userRouletteList;
    Inject<remote::RouletteRemoteLogic> _rouletteRemoteLogic;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
