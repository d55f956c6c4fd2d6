#pragma once

#include "screens/duel/PvPResult.h"
#include "screens/survey/LeagueGauge.h"

namespace game::usecases {
class DuelBattleHandlerCache;
}
namespace game::world {
class RotationDuelBattleHeldInfo;
}

namespace game::screens {

class UILayoutDuelBattleResult;

// How a duel has ended, and what it has done to the player's place in the league.
class DuelBattleResultViewController final : public PvPResultViewController {
public:
    struct Args {
        std::shared_ptr<usecases::DuelBattleResultParam> Param;
    };
    explicit DuelBattleResultViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> PlayResult() override;
    Battle GetBattle() const override;
    const std::function<void()>& FinishSequenceAction() const override {
        return _args.Param->FinishSequenceAction;
    }

private:
    bool IsClosing() const;  // the duel came too late to count
    void ShowGroupRanking();
    void ShowLeague();

    const Args _args;
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlerSetupper;
    Inject<world::RotationDuelBattleHeldInfo> _rotationDuelBattleHeldStatus;
    Inject<LeagueRankTranslator> _leagueRankTranslator;
    Inject<data::MstEventLeague> _mstEventLeagues;
    Ptr<UILayoutDuelBattleResult> _layout;
    std::optional<LeagueGauge> _leagueGauge;  // none when it is closing
};

}  // namespace game::screens
