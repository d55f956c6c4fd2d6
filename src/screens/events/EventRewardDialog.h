#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventLeague;
struct EventSeasonReward;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class EventRewardDialogUseCase;
}
namespace game::world {
class NotifyWorldMapInfo;
}

namespace game::screens {

class UILayoutEventRewardDialog;

// Tells how the player has finished the last season of duels. To ask for it takes the season's reward.
class EventRewardDialogViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> ReceiveReward();
    void SetRanking(const data::EventSeasonReward& reward);

    Inject<usecases::EventRewardDialogUseCase> _useCase;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<world::NotifyWorldMapInfo> _notices;
    Ptr<UILayoutEventRewardDialog> _layout;
};

}  // namespace game::screens
