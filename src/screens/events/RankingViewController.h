#pragma once

#include "remote/social/EventRemoteLogic.h"
#include "screens/events/EventRankings.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
class MstEventLeague;
}  // namespace game::data
namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

// Who is where in the ranking of an event.
class RankingViewController final : public CommonWindow {
public:
    struct Args {
        std::string Title;          // key of the event's name
        std::string RestData = {};  // how long the event still lasts; empty: nothing is said about it
        Ref<remote::IRankingListHandler> RankingListHandler;
    };
    explicit RankingViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowRanking();
    UIRankingViewModel CreateRankingViewModel(const remote::RankingPostDefaultModel& model,
                                              int topPlayersCount) const;
    UIPartsRankingTopViewModel CreateTopViewModel(const data::EventScore& score) const;
    UIPartsRankingViewModel CreateViewModel(const data::EventScore& score) const;
    data::UIPlacementIconModel CreateIconModel(const data::EventScore& score) const;

    const Args _args;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<ui::IUILoading> _uiLoading;
    Ptr<UILayoutRanking> _layout;
};

}  // namespace game::screens
