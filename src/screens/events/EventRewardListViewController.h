/*
 * Declares the window that shows the rewards of an event's leagues. The caller says by Args which
 * event it is and lends a handler that fetches the ranking; the rest comes from injected master
 * data. ViewDidLoad makes the layout and starts ShowRewards, which builds the view model through
 * the const Create methods below. These only read, so the layout changes in one place.
 */
#pragma once

#include "remote/social/EventRemoteLogic.h"
#include "screens/events/EventRankings.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
class MstEventLeague;
class MstOrnaments;
class MstVignetteDeliveryParameters;
struct EventLeague;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

// What each league of an event brings, and in which one the player is.
class EventRewardListViewController final : public CommonWindow {
public:
    struct Args {
        std::string Title;    // key of the event's name
        std::string GroupId;  // of the leagues
        // Compared with the current time to show either the time left or that the event is over.
        DateTimeOffset EndAt;
        // Asked for the ranking once per opening, for the player's own score.
        Ref<remote::IRankingListHandler> RankingListHandler;
    };
    explicit EventRewardListViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    using League = data::EventLeague;

    Task<> ShowRewards();
    UIEventRewardViewModel CreateEventRewardViewModel(const League& userEventLeague, int userScore) const;
    std::vector<const League*> SortedLeagues() const;  // the best places first, then by points
    // The point is the player's score in his own row, and the points a league requires in the
    // others.
    UIPartsEventRewardViewModel CreateUIPartsEventRewardViewModel(const League& eventLeague, int64_t point,
                                                                  bool isUser) const;
    // The parameter id takes part in the icon's name for all types, but in rank and element only
    // for characters and ornaments.
    RewardIconInfoViewModel CreateRewardIconInfoViewModel(data::EnumItemType type, const std::string& itemId,
                                                          int count, const std::string& parameterId) const;
    int GetRewardRarity(data::EnumItemType type, const std::string& itemId) const;

    const Args _args;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstVignetteDeliveryParameters> _deliveryParameters;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<ui::IUILoading> _uiLoading;
    // Set by ViewDidLoad before ShowRewards runs, which uses it unchecked.
    Ptr<UILayoutEventRewardList> _layout;
};

}  // namespace game::screens
