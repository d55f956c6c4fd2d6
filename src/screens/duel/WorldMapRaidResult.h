/*
 * Declares the window that reports ended raids, together with the state it keeps between its two
 * pages. The caller passes the finished result model in Args, and ViewDidLoad builds the pages
 * from it. The layout, the optional gauge and the page flag then carry the state from one press of
 * the button to the next.
 */
#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "remote/worldmap/QuickDigModels.h"
#include "screens/survey/LeagueGauge.h"
#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct IUILayerRoot;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class DisplayObtainInfoTranslator;
class RankingUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapManager;
}

namespace game::screens {

class UILayoutWorldMapRaidResult;
struct ICommonWireFrame;

// The raids that have ended since the player's last visit: first how, then what they have brought together.
class WorldMapRaidResultViewController final : public CommonWindow {
public:
    struct Args {
        remote::WorldMapRaidResultDefaultModel Model;
    };
    explicit WorldMapRaidResultViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> SetUp();
    void PlayDisappearDungeons() const;
    std::vector<data::UIPlacementIconModel> CreateRewardIconModelData() const;
    Task<> SetUpRankingView();
    void OnBack();
    Task<> TurnPage();
    Task<> PlayRankProgress();
    Task<> ShowDetail(data::UIPlacementIconModel icon);

    // Constant for the life of the window, so coroutines may hold references into the model across
    // their waits.
    const Args _args;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::RankingUseCase> _rankingUseCase;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<LeagueRankTranslator> _leagueRankTranslator;
    Inject<data::MstEventLeague> _mstEventLeagues;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUILoading> _uiLoading;

    // Set at the start of ViewDidLoad, before any callback or page can use it.
    Ptr<UILayoutWorldMapRaidResult> _ui;
    std::optional<LeagueGauge> _leagueGauge;  // none without a ranking
    // A tap during the gauge animation cancels it.
    CancellationTokenSource _skip;
    // Becomes false once the first page is hidden and decides what the button does next.
    bool _isPage1 = true;
};

}  // namespace game::screens
