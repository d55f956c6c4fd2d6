#pragma once

#include "screens/windows/CommonWindow.h"

namespace platform {
class Timeline;
}
namespace game::ui {
struct ISystemSePlayer;
}

namespace game::screens {

// Celebrates that a friendship has risen, and goes by itself after that.
class FriendshipRankUpViewController final : public CommonWindow {
public:
    struct Args {
        std::string UserName;  // of the friend
        int BeforeFriendshipRank = 0;
        int AfterFriendshipRank = 0;
    };
    explicit FriendshipRankUpViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> PlayAndLeave();

    const Args _args;
    Ptr<Timeline> _staging;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::screens
