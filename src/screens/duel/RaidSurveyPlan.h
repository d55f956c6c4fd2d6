#pragma once

#include "data/records/DungeonPlay.h"
#include "screens/duel/BattlePlan.h"
#include "screens/survey/WorldMapSurveyPlanParam.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::data {
class MstConst;
class MstEventSummaries;
class MstMapBgms;
struct Item;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IAppService;
struct IDungeonAnalyzer;
}  // namespace game::services
namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class HarvestFestivalGetter;
class WorldMapRaidSurveyPlanUseCase;
}  // namespace game::usecases

namespace game::screens {

class ClueIconViewModelCreator;
class UILayoutRaidSurveyPlan;
struct IHomeWireFrame;
struct IStaminaNotEnoughDialogPlayer;
struct IWorldMapWireFrame;

// Before a battle against a boss whose wounds stay, and whom others fight too. A raid that has ended
// meanwhile leads to its result.
class WorldMapRaidSurveyPlanViewController final : public BattlePlanViewController {
public:
    struct Args {
        screens::WorldMapSurveyPlanParam WorldMapSurveyPlanParam;
        Ptr<ui::RZUIViewController> Below;  // is there when the plan has gone
    };
    explicit WorldMapRaidSurveyPlanViewController(Args args) : _args(std::move(args)) {}

    // A shared raid takes tickets, but nothing from who joins it for the first time; any other one takes
    // stamina.
    struct DungeonCostParameter {
        int CurrentQuantity = 0;
        int UseQuantity = 0;
        std::string UseCostLabel;
        bool IsFirstTimeZeroCost = false;
        bool IsEnough() const { return CurrentQuantity >= UseQuantity; }
    };

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;
    void ViewDidUnload() override;
    void OnTeamChanged() override { ShowEventItemBonus(); }

private:
    const data::UserDungeon& UserDungeon() const;
    Ptr<ui::RZUIViewController> Screen() const;  // for windows: the one below once this one goes
    DungeonCostParameter GetDungeonCostParameter() const;

    Task<> Initialize();
    Task<> LoadRaid();
    Task<> Show();
    void ShowCost();
    const data::Item* FindEventItem() const;
    void ShowEventItem();
    void ShowEventItemBonus();

    Task<> QuestUpdateDialog(const char* messageId);
    Task<> Close();
    Task<> CloseSurveyPlan();

    void Start();
    Task<> ShowStaminaNonEnoughDialog();
    Task<> StartInGame();
    Task<> OnRefused(std::exception_ptr failure);
    Task<> EnterRaid();

    const Args _args;
    Inject<usecases::WorldMapRaidSurveyPlanUseCase> _useCase;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<ClueIconViewModelCreator> _clueIconViewModelCreator;
    Inject<IStaminaNotEnoughDialogPlayer> _staminaNotEnoughDialogPlayer;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<services::IAppService> _appInterface;
    Inject<services::IDungeonAnalyzer> _dungeonAnalyzer;
    Inject<ui::IUILoading> _uiLoading;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstMapBgms> _mstMapBgms;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    InventoryRoom _inventoryRoom;

    Ptr<UILayoutRaidSurveyPlan> _layout;
    data::UserRaidDungeon _userRaidDungeon;
    int _startIndex = -1;  // of the team when the screen was opened
    bool _isStarted = false, _isErrorView = false, _isClosing = false;
};

}  // namespace game::screens
