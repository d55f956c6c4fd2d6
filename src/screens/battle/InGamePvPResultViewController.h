/*
 * Declares the end screen of a battle between players and the presenter that runs it. The view
 * controller loads the announcement layout and then calls OnInitialize; from there the presenter
 * goes through staging, announcement, server request and handover to the wire frame. It works from
 * Args, where Param carries what the battle left behind and the optionals carry what each mode
 * adds.
 */
#pragma once

#include "battle/flow/BattleResults.h"
#include "platform/container/Inject.h"
#include "remote/social/DuelBattleModels.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::data {
class UserFormations;
}
namespace game::ui {
struct IBgmPlayer;
struct IJinglePlayer;
struct IScreenInteractionControl;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class ExplorerGetEffectModelCreator;
class InGamePvPResultUseCase;
class RankingUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapInfoRequester;
}

namespace game::screens {

class HomeContentMissionDataCache;
class UILayoutPvPBattleResult;
struct IInGamePvPResultWireFrame;
struct IInGameResultSceneTransitionWireFrame;

// What the view controller knows of its presenter: a single start signal, after which the
// presenter drives the screen.
struct IInGamePvPResultViewDelegate {
    virtual ~IInGamePvPResultViewDelegate() = default;
    virtual void OnInitialize() = 0;
};

// Announces how a duel or a battle with a friend has ended.
class InGamePvPResultViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        battle::InGamePvPResultParam Param;
        // Needed by a friend battle, whose end request takes the reward id from it.
        std::optional<battle::InGameFriendBattleResultParam> FriendBattleResultParam;  // the one of the mode
        // Needed by a duel: DuelBattleEnd throws without it, whereas OpponentUserName falls back
        // to an empty name.
        std::optional<battle::InGameDuelBattleResultParam> DuelBattleResultParam;

        battle::EnumInGameType InGameType() const { return Param.InGameModeParam.Type; }
        // Throws for a type that is neither a friend battle nor a duel.
        std::string OpponentUserName() const;
    };

    // Null until ViewDidLoad has created the layout, so it is for use from OnInitialize on.
    Ptr<UILayoutPvPBattleResult> Announcement() const { return _layout; }

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<IInGamePvPResultViewDelegate> _viewDelegate;
    Ptr<UILayoutPvPBattleResult> _layout;
};

// Stages the last moment, announces the result, tells the server, and hands over to the result on the map.
class InGamePvPResultPresenter final : public Object, public Implements<IInGamePvPResultViewDelegate> {
public:
    // Starts ShowResult and returns without waiting for it.
    void OnInitialize() override;

private:
    using ResultType = data::EnumFriendBattleResultType;
    using Party = Ptr<battle::PartyBaseController>;

    Task<> ShowResult();
    Task<> StageEnd();
    Task<> StageOpponentsFall(Ptr<battle::UserCharacterController> lastDead);
    Task<> Announce();
    // The transition is passed by value, so the callback that runs after the server's answer holds
    // its own pointer to it.
    Task<> FinishFriendBattle(Ptr<ISceneTransition> transition, ResultType resultType);
    Task<> FinishDuelBattle(Ptr<ISceneTransition> transition, ResultType resultType);
    // Reports the battle and builds the model for the map. Failed requests come out as exceptions,
    // which HandOver sorts.
    Task<world::FriendBattleEndInfoModel> FriendBattleEnd(ResultType resultType);
    Task<world::DuelBattleEndInfoModel> DuelBattleEnd(ResultType resultType);
    // Const, yet not without effect: it also starts pausing the root scene.
    usecases::InGamePvPResultInfo CreateResultInfo(const Ptr<ISceneTransition>& transition) const;
    std::vector<usecases::InGamePvPResultCharacterInfo> FindCharacterInfos(
        const battle::PartyBaseController& group, battle::CharacterGroupFlag groupFlag) const;
    data::UserFormation CurrentFormation() const;
    void HideHPGauges(const Party& group) const;
    // Belongs to the view, so what is waited for with it can end when the screen goes.
    CancellationToken ScreenToken() const;
    // A reference into _args, which the coroutines read again after their waits.
    const battle::InGamePvPResultParam& Param() const { return _args->Param; }

    Inject<InGamePvPResultViewController::Args> _args;
    Inject<InGamePvPResultViewController> _viewController;
    Inject<usecases::InGamePvPResultUseCase> _useCase;
    Inject<IInGameResultSceneTransitionWireFrame> _transitionWireFrame;
    Inject<IInGamePvPResultWireFrame> _wireFrame;
    Inject<battle::BattleManager> _battleManager;
    Inject<battle::IBattleCameraMediator> _battleCameraMediator;
    // FriendBattleEnd caps its EndTime at the time limit of the battle.
    Inject<battle::IInGameTimer> _timer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    // Optional, and handed to ShowLoadingDuring as it is.
    Inject<ui::IUILoading> _uiLoading{Optional};
    Inject<ui::IJinglePlayer> _jinglePlayer;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<services::IDungeonAnalyzer> _dungeonAnalyzer;
    Inject<data::UserFormations> _userFormations;
    Inject<usecases::RankingUseCase> _rankingUseCase;
    Inject<usecases::ExplorerGetEffectModelCreator> _explorerGetEffectModelCreator;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;
};

}  // namespace game::screens
