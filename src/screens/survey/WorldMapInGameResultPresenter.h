/*
 * Turns the callbacks of the survey result view into a sequence of two pages that can end in the
 * choice of a clue. WorldMapInGameResultViewController calls OnInitialize when its layout is
 * ready, and afterwards reports taps, opened rewards and shown clues through the other overrides.
 * The private tasks are the steps of that sequence; they share the view model, the gauge and the
 * flags as members. _reload records how far a redraw of the clues has come.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/object/Implements.h"
#include "screens/survey/LeagueGauge.h"
#include "screens/survey/WorldMapInGameResultViewController.h"

namespace game::data {
class UserDungeons;
}  // namespace game::data
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IGetStartStampIconEffectProvider;
struct IScreenInteractionControl;
struct IUILayerRoot;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DuelBattleHandlerCache;
class WorldMapInGameResultUseCase;
}  // namespace game::usecases
namespace game::world {
class CloudManager;
struct IInitializeWaiter;
struct IWorldMapCaptureController;
}  // namespace game::world

namespace game::screens {

class SurveyResultViewModelCreator;
struct IClueRedraw;
struct ICommonWireFrame;
struct IHomeWaiter;
struct IStatusDetailPlayer;

// Leads through the result of a survey, and tells the server which clue the player follows.
class WorldMapInGameResultPresenter final : public Object,
                                            public Implements<IWorldMapInGameResultViewDelegate> {
public:
    // The default argument belongs to the interface alone: the view controller calls through
    // IWorldMapInGameResultViewDelegate and so may pass nothing, while a call on this type must
    // name a dungeon or nullptr.
    void OnInitialize(std::shared_ptr<const data::UserDungeon> dungeon) override;
    void OnNext() override;
    Task<> OnRankUpRewardOpened(Model model, CancellationToken token) override;
    Task<> OnRewardOpened(Model model, CancellationToken token) override;
    void OnRewardSelected(const Model& model) override;
    void OnShowClue(bool isReloaded) override;
    void OnClickClue(int index) override;
    void OnTapReload() override;

private:
    // How far it is to draw the clues again.
    enum class ReloadStatus { None, TapReload, IaaComplete, ReloadComplete };

    // Gives write access to the shared parameter object, even from const methods. Param must be
    // set before the first call, since the pointer is dereferenced here.
    WorldMapInGameResultParam& Param() const { return *_args->Param; }
    // True from the tap until the redraw is complete: TapReload and IaaComplete count, None and
    // ReloadComplete do not.
    bool IsReloadPlaying() const {
        return _reload == ReloadStatus::TapReload || _reload == ReloadStatus::IaaComplete;
    }
    Ptr<IAsyncActivityControl> Control() const;

    // The sequence
    Task<> Start(std::shared_ptr<const data::UserDungeon> dungeon);
    Task<> DoPage1();
    Task<> PlayRankProgress();
    Task<> WaitForMap();
    Task<> DoPage2();
    Task<> Close();
    Task<> DecideClue();
    Task<> SelectClue();
    void PrepareSelectClue(const world::DungeonClueResult& result, const world::DungeonClueResultInfo& clue);

    Task<> Reload();

    Inject<WorldMapInGameResultViewController> _viewController;
    Inject<WorldMapInGameResultViewController::Args> _args;
    Inject<SurveyResultViewModelCreator> _viewModelCreator;
    Inject<IClueRedraw> _clueRedraw;
    Inject<LeagueRankTranslator> _leagueRankTranslator;
    Inject<usecases::WorldMapInGameResultUseCase> _mapInGameResultUseCase;
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlerSetupper;
    Inject<ICommonWireFrame> _commonWireFrame;
    // Optional, so it can be null; check it before use, as with _worldMapCaptureController.
    Inject<IStatusDetailPlayer> _statusDetailPlayer{Optional};
    Inject<IHomeWaiter> _homeWaiter;
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::IWorldMapCaptureController> _worldMapCaptureController{Optional};
    Inject<data::MstEventLeague> _mstEventLeagues;
    Inject<data::UserDungeons> _userDungeons;
    Inject<services::IAppService> _appInterface;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IGetStartStampIconEffectProvider> _getStartStampIconEffectProvider;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUILoading> _uiLoading;

    CancellationToken _token;  // of the view
    std::shared_ptr<SurveyResultViewModel> _viewModel;
    // Empty until a gauge is put in, so test it before access.
    std::optional<LeagueGauge> _leagueGauge;
    ReloadStatus _reload = ReloadStatus::None;
    bool _isTapNext = false;
    bool _clueSelecting = false;  // the second page waits for the player
};

}  // namespace game::screens
