/*
 * Declares the screen for one season of duels, built on the shared event portal. The base class
 * brings the taps for rules, ranking, exchange, missions and rewards; this class adds the season's
 * dates, the battle plan and the tickets. The page's data comes in two parts: a "before" model
 * that takes no arguments, and an "after" model built with the ranking's top scores.
 */
#pragma once

#include "screens/events/EventPortalViewController.h"

namespace game::data {
class MstConst;
class MstItems;
class UserItems;
struct UserItem;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class DuelBattlePvPOponentsHandler;
}

namespace game::screens {

class BattlePlanRoutes;
class CommonMissionPresenter;

// The portal of the duels of this season, from which they begin.
class DuelBattlePortalViewController final : public EventPortalViewController {
public:
    struct Args {
        DateTimeOffset EndAt;  // of the season
        DateTimeOffset AggregateEndAt;
        // Handed in by whoever opens the screen and kept in a const member, so it doesn't change
        // if the season ends while the page is open.
        bool IsAggregate = false;
        Ref<remote::IDuelBattlePortalHandler> DuelBattlePortalHandler;
        Ref<remote::IRankingListHandler> RankingListHandler;
    };
    explicit DuelBattlePortalViewController(Args args);
    ~DuelBattlePortalViewController() override;

protected:
    Task<> ViewDidLoad() override;
    std::string RestData() const override;
    void Leave() override;
    Task<> UpdateMissionBadge(CancellationToken token) override;

private:
    Task<> ShowStanding();
    void SetBeforeData();
    UIDuelBattlePortalBeforeViewModel CreateDuelBattlePortalBeforeViewModel() const;
    UIDuelBattlePortalAfterViewModel CreateDuelBattlePortalAfterViewModel(
        const std::vector<data::EventScore>& topScores) const;
    int64_t TicketCount() const;
    bool IsTodayCanPlay() const;
    void UpdateBadge();
    Task<> ShowPlan();

    const Args _args;
    Inject<BattlePlanRoutes> _battlePlans;
    Inject<CommonMissionPresenter> _missions;
    Inject<data::UserItems> _userItems;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;

    Ptr<UILayoutDuelBattlePortal> _layout;
    // Test it before use, as reading an empty optional is undefined behaviour.
    std::optional<remote::DuelBattlePostDefaultModel> _duel;  // none until the server has answered
    Ref<remote::DuelBattlePvPOponentsHandler> _opponents;     // likewise
};

}  // namespace game::screens
