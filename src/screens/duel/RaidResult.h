#pragma once

#include "data/records/DungeonPlay.h"
#include "screens/duel/BattleResult.h"
#include "screens/survey/LeagueGauge.h"

namespace game::ui {
struct IBgmPlayer;
}
namespace game::usecases {
class DisplayObtainInfoTranslator;
class RaidResultParam;
}  // namespace game::usecases

namespace game::screens {

class HarvestFestivalItemTranslator;
class UILayoutRaidResult;

// What a player's battle against a raid's boss has brought.
class RaidResultViewController final : public BattleResultViewController {
public:
    struct Args {
        std::shared_ptr<usecases::RaidResultParam> Param;
    };
    explicit RaidResultViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> PlayResult() override;
    const std::function<void()>& FinishSequenceAction() const override;

private:
    struct Reward {
        Model Icon;
        data::DisplayObtainInfo Info;
        int Rarity = 0;  // of characters and ornaments
    };
    void ShowLeague();
    std::vector<Reward> CollectRewards() const;
    Task<> PlayOpenRewards();
    Task<> OnRewardOpened(data::DisplayObtainInfo info);

    const Args _args;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<HarvestFestivalItemTranslator> _harvestFestivalItemTranslator;
    Inject<LeagueRankTranslator> _leagueRankTranslator;
    Inject<data::MstEventLeague> _mstEventLeagues;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Ptr<UILayoutRaidResult> _layout;
    std::optional<LeagueGauge> _leagueGauge;
    std::vector<Reward> _rewards;  // the commonest first
};

}  // namespace game::screens
