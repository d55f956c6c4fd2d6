#pragma once

#include <exception>

#include "battle/flow/BattleResults.h"
#include "data/records/Events.h"
#include "platform/container/Inject.h"
#include "platform/task/Waits.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::battle {
struct IInGameTimer;
}  // namespace game::battle
namespace game::data {
class MstEventLeague;
class MstEventSummaries;
class UserCharacters;
class UserFormations;
class UserOrnaments;
}  // namespace game::data
namespace game::services {
struct IAppService;
struct IDungeonAnalyzer;
}  // namespace game::services
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class InGameResultRequestInfoTranslator;
class RankingUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapInfoRequester;
}

namespace game::screens {

class HomeContentMissionDataCache;
struct IInGameResultSceneTransitionWireFrame;
struct IInGameResultWireFrame;
struct INewGetDiscoveryPlayer;

// How a battle on the map ends: its result is announced, and the screen covered, while the server is told.
class ReportedResultPresenter : public Object {
protected:
    static constexpr float TransitionDelay = 0.6f;  // seconds after the announcement

    virtual Ptr<ui::RZUIViewController> Screen() const = 0;
    CancellationToken ScreenToken() const { return Screen()->ViewToken(); }

    // Covers the screen when the announcement has ended.
    Task<> CoverAfter(Task<> announcement);
    // A quest that has closed meanwhile has no result: the player hears of it, and the game starts anew.
    Task<> RunWhileOpen(Task<> report);

    // While the server is slow to answer, the player sees that something is going on.
    template <class T>
    Task<T> Answer(Task<T> request) const {
        ShowWaiting(wait::WithoutResult(request));
        return request;
    }

    Task<std::vector<data::EventScore>> FetchEventScores(std::string leagueId);  // empty without an event
    std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> CreateLazyDiscoveryPlayer() const;
    data::UserFormation CurrentFormation() const;
    bool IsAutoMode() const;
    static std::string CoinItemId(const data::UserDungeon& dungeon);  // what counts as coins; may be empty
    static void PauseBattle();
    void StopCamera() const;
    Task<> WaitUntilAllHaveFallen() const;

    Inject<IInGameResultWireFrame> _wireFrame;
    Inject<IInGameResultSceneTransitionWireFrame> _transitionWireFrame;
    Inject<battle::IInGameTimer> _timer;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<services::IDungeonAnalyzer> _dungeonAnalyzer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<usecases::InGameResultRequestInfoTranslator> _requestInfoTranslator;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;

    Ptr<ISceneTransition> _transition;  // that covers the screen

private:
    void ShowWaiting(Task<> request) const;

    Inject<battle::IBattleCameraMediator> _battleCameraMediator;
    Inject<battle::IInGameMediator> _inGameMediator;
    Inject<data::MstEventLeague> _mstEventLeagues;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::UserFormations> _userFormations;
    Inject<services::IAppService> _appService;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading{Optional};
    Inject<usecases::RankingUseCase> _rankingUseCase;
    Inject<INewGetDiscoveryPlayer> _newGetDiscoveryPlayer{Optional};

    bool _isClosed = false;
};

}  // namespace game::screens
