#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventLeague;
class MstOrnaments;
struct EventLeague;
struct EventSeasonReward;
}  // namespace game::data
namespace game::ui {
struct CmnItemIconListViewModel;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class EventRewardDialogUseCase;
class ItemIconNameGetter;
}  // namespace game::usecases
namespace game::world {
class NotifyWorldMapInfo;
class WorldMapBadgeCollection;
}  // namespace game::world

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
    std::vector<ui::CmnItemIconListViewModel> RewardsOf(const data::EventLeague& league) const;

    Inject<usecases::EventRewardDialogUseCase> _useCase;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<world::NotifyWorldMapInfo> _notices;
    Inject<world::WorldMapBadgeCollection> _badges;
    Ptr<UILayoutEventRewardDialog> _layout;
};

}  // namespace game::screens
