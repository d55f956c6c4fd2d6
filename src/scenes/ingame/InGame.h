#pragma once

#include "battle/flow/InGameParams.h"
#include "scenes/base/GameSceneBase.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "screens/routing/InGameWireFrames.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::assets {
struct IFontController;
}
namespace game::battle {
class InGameModelPreLoader;
struct IInGameFxPreLoader;
struct IInGameTimeLimitTimer;
struct IInGameUIEntryPoint;
struct IInGameUIOpponentNamePresenter;
}  // namespace game::battle
namespace game::screens {
class InGameMenuViewController;
class InGamePvPPauseViewController;
class InGameViewController;
class MarketplaceListViewController;
struct InGameViewControllerParam;
}  // namespace game::screens
namespace game::ui {
struct IBgmPlayer;
struct IJinglePlayer;
struct ITopBGPresenter;
struct IUIBlur;
}  // namespace game::ui
namespace game::world {
struct IMemoryCleanerScheduler;
}

namespace game::scenes {

class DefaultCameraRemover;
class MainInGameManager;

// One battle, of whatever kind: its entry parameter says which. The battle's screen runs it, sub-scenes show
// its start and its result, and the moves between them are the scene's own.
class InGame final : public Implements<GameSceneBase, screens::IInGameWireFrame> {
public:
    // The battle's beginning and end
    void ShowInGameStart(usecases::SceneParam_InGameStart inGameStartParam) override;
    void ShowInGameResult(battle::SceneCustom_InGameResultParam inGameResultParam) override;
    void ShowRaidResult(battle::InGameRaidResultParam inGameResultParam) override;
    void ShowPvPResult(battle::InGamePvPResultParam inGameResultParam) override;
    Task<> ToIntroductionTutorial_BattleStart() override;
    Task<> ToIntroductionTutorial_BattleEnd() override;

    // Over the battle
    void ShowInGameMenu(Parent modalParentController, screens::InGameMenuArgs args,
                        bool isLockRetireButton) override;
    void ShowInGamePause(Parent modalParentController, battle::InGamePvPResultParam param) override;
    void EndInGameMenu(bool isRetire, const usecases::InGameResultInfo* info) override;
    Task<> ToShop() override;

    // To the world map, which shows the result
    void ToGlobalMenu(usecases::BattleResult result) override;

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/InGame/InGame"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    using ScreenParam = screens::InGameViewControllerParam;

    ScreenParam BeginBattle();
    ScreenParam Begin(const InGameEntryParam& entry);
    ScreenParam Begin(const RaidEntryParam& entry);
    ScreenParam Begin(const FriendBattleEntryParam& entry);
    ScreenParam Begin(const DuelBattleEntryParam& entry);

    void EnterResult(BattleResultEntry param, SceneArguments arguments = {});

    Inject<MainInGameManager> _inGameManager;
    Inject<IFactory<screens::InGameViewController>> _inGameViewFactory;
    Inject<IFactory<screens::InGameMenuViewController>> _menuFactory;
    Inject<IFactory<screens::InGamePvPPauseViewController>> _pauseFactory;
    Inject<IFactory<screens::MarketplaceListViewController>> _marketplaceFactory;
    screens::Windows _windows;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::IJinglePlayer> _jinglePlayer;
    Inject<ui::IUIBlur> _uiBlur;
    Inject<ui::ITopBGPresenter> _topBgPresenter;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<battle::IInGameUIEntryPoint> _uiEntryPoint;
    Inject<battle::IInGameUIOpponentNamePresenter> _opponentNamePresenter{Optional};
    Inject<battle::IInGameTimeLimitTimer> _timeLimitTimer;
    Inject<battle::IPvpPartyDamageRankingGetter> _damageRankingGetter{Optional};
    Inject<assets::IFontController> _fontController;
    Inject<battle::IInGameFxPreLoader> _fxPreLoader;
    Inject<battle::InGameModelPreLoader> _modelPreLoader;
    Inject<DefaultCameraRemover> _defaultCameraRemover;
    Inject<world::IMemoryCleanerScheduler> _memoryCleanerScheduler;
};

}  // namespace game::scenes
