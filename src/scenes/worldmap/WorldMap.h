#pragma once

#include "scenes/base/GameSceneBase.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/routing/Windows.h"
#include "usecases/battles/BattleResult.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class UserDungeons;
}
namespace game::screens {
class WorldMapInGameResultViewController;
struct IBattleResultScreens;
struct IHomeWaiter;
struct INewGetDiscoveryPlayer;
struct IWorldMapResultAndDiscoveryController;
}  // namespace game::screens
namespace game::services {
struct IAppService;
}
namespace game::ui {
class RZUIViewController;
struct IBattleResourceSource;
struct IGlobalResourceSource;
struct ISystemSePlayer;
struct ITopBGPresenter;
struct IUIBlur;
}  // namespace game::ui
namespace game::world {
class CloudManager;
class QuestDiscovererController;
class WorldMapManager;
struct IInitializeWaiter;
}  // namespace game::world

namespace game::scenes {

// Scenes are told so when the game is to begin anew.
struct SceneCustom_ToTitle {};

// Stays while the player is out of battles. One scene at a time lies over it: at the start the title or the
// first lesson, then the global menu.
class WorldMap final : public Implements<GameSceneBase, screens::IDownloadWireFrame> {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    // What lies over the map. They end when the other scene has started.
    Task<> ToGlobalUI();
    Task<> ToResultResumeGlobalUI();  // under the transition of a result
    Task<> ToTitle();
    Task<> ToIntroductionTutorialWorldMapStart();
    Task<> ToEnemyEvent(Ptr<world::QuestDiscovererController> questDiscovererController,
                        std::function<void()> onEndEvent);
    void CloseAllModal();

    // Leave the map. Whoever asks for a battle needs no scene at hand; the map leaves after the call.
    Task<> ToIntroductionTutorial_MembershipForm();
    static void ToInGame(InGameEntryParam entry);  // with the pass level that the player has
    static void ToIntroductionTutorial_BattleStart(InGameEntryParam entry);
    static void ToRaid(RaidEntryParam entry);
    static void ToFriendBattle(FriendBattleEntryParam entry);
    static void ToDuelBattle(DuelBattleEntryParam entry);

    // Shows the result that the map was entered with, if any. The others show one that is given.
    Task<> ToResult(Parent viewController, CancellationToken token);
    Task<> ToWorldMapInGameResult(Parent parent, std::shared_ptr<screens::WorldMapInGameResultParam> param);
    Task<> ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session, CancellationToken token);

    // Back into a battle that was interrupted.
    Task<> ToInGame(data::UserDungeon dungeon, services::DungeonEndAnalyzeModel dungeonEndAnalyzeModel,
                    int64_t receiveExplorerPowerFundPassLevel,
                    screens::SurveyPointComboRates surveyPointComboRates, data::MapBgmPath mapBgmPath,
                    std::vector<data::UserCloud> addOpenClouds) override;
    Task<> ToRaid(data::UserDungeon userDungeon, screens::SurveyPointComboRates surveyPointComboRates,
                  data::MapBgmPath mapBgmPath, screens::RaidBattle battle) override;
    Task<> ToDuelBattle(data::UserDungeon userDungeon, data::UserFriendFormation opponentFormation,
                        screens::DuelBattle battle) override;
    void SwitchRetireEntry(std::string userDungeonId, data::UserDungeon userDungeon) override;

    const SceneArgument& EntryParam() const override;

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/OutGame/WorldMap"; }
    Task<> StartScene() override;
    void UpdateScene() override;
    void LateUpdateScene() override;
    Task<> DestroyScene(DestroySceneType type) override;
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;

private:
    Task<> PrepareEffects();
    Task<> CacheEffects();
    EntrySubSceneParam OwnEntry(EntrySceneFlag flags) const;
    Task<> LeaveForBattle(BattleEntry battle);
    Task<> ShowBattle(Parent parent, usecases::InGameResultInfo survey);
    Task<> ShowBattle(Parent parent, usecases::InGameRaidResultInfo raid);
    Task<> ShowBattle(Parent parent, usecases::InGameFriendBattleResultInfo visit);
    Task<> ShowBattle(Parent parent, usecases::InGameDuelBattleResultInfo duel);
    template <class Param>
    Task<> ShowResult(Parent parent, Param result, screens::WindowPlace place);
    void RemoveDisappearedDungeons();

    Inject<IFactory<screens::WorldMapViewController>> _worldMapFactory;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<screens::IHomeWaiter> _homeWaiter;
    Inject<screens::INewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
    Inject<screens::IWorldMapResultAndDiscoveryController> _resultAndDiscovery;
    Inject<screens::IBattleResultScreens> _battleResultScreens{Optional};
    Inject<IFactory<screens::WorldMapInGameResultViewController>> _surveyResultFactory;
    Inject<data::UserDungeons> _userDungeons;
    Inject<ui::IUIBlur> _uiBlur;
    Inject<ui::ITopBGPresenter> _topBgPresenter;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<services::IAppService> _appService;

    screens::Windows _windows;

    Ptr<SceneBase> _subScene;           // that lies over the map
    SceneArgument _switchedEntryParam;  // in place of the one that the scene came with
    std::vector<std::shared_ptr<IDisposable>> _effectCaches;
};

}  // namespace game::scenes
