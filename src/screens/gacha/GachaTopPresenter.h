/*
 * Declares the presenter behind the gacha page, which the view controller drives through
 * IGachaTopViewDelegate. OnInitialize fills the two lists and OnAppear starts the entrance, while
 * the other overrides answer to touches. Handlers that work on the page wrap their task in Run,
 * and the private tasks below them expect that lock to be held already.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/object/Implements.h"
#include "remote/economy/GachaModels.h"
#include "screens/gacha/GachaTopViewController.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "screens/gacha/IGachaTopViewDelegate.h"

namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
struct ITutorialFreeTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class GachaTopPickUpTimeStorage;
class GachaTopUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class GachaDioramaModule;
class GachaDrawSequence;
class GachaTopPresenter_TutorialFreeGacha;
class GachaTopViewModelTranslator;
class GachaTopVignetteController;
class InventoryIconPreloader;
struct IGachaDetailWireFrame;
struct IGachaWireFrame;
struct IGlobalMenuWireFrame;

// Pages through the open gachas, and draws from them.
class GachaTopPresenter final : public Object, public Implements<IGachaTopViewDelegate> {
public:
    Task<> OnInitialize() override;
    void OnAppear() override;
    void OnLeft() override;
    void OnRight() override;
    // The three buttons differ by position alone. Draw looks up the button that stands there in
    // the current view model.
    void OnLeftDraw() override { OnDraw(data::EnumGachaButtonPosition::Left); }
    void OnCenterDraw() override { OnDraw(data::EnumGachaButtonPosition::Center); }
    void OnRightDraw() override { OnDraw(data::EnumGachaButtonPosition::Right); }
    void OnGachaDetailClicked() override;
    void OnGachaSelectPickupClicked() override;
    void OnDiamondShop() override;
    void OnMileageClicked() override;
    void OnBackKey() override;

private:
    using GachaList = Task<remote::GachaListGetDefaultModel>;
    // Fills both lists and shows the starting page. Called directly when the list is in time, or
    // through ShowLateGachas.
    Task<> ShowGachas(GachaList list);
    Task<> ShowLateGachas(GachaList list);     // on the open page
    void Run(Task<> task);                     // while the screen and its diorama take no touches
    const GachaTopViewModel* Current() const;  // none when no gacha is open

    void PreloadCandidates() const;
    void ShowBadge() const;
    // Shows the gacha at _gachaIndex, which the caller has to move first.
    Task<> ChangeGachaTopView(bool isNext);

    void OnPickupChanged(const std::vector<std::string>& characterIds);
    Task<> ShowDioramaAgain();
    void ShowGuideBalloon() const;

    Task<> EnterCharacters();  // who is featured comes last
    void OnSelectPlacement(int hole);
    bool IsGachaCutInPlayed() const;  // today, of the gacha on the screen
    // Calls onFrameIn exactly once, whether the cut-in plays, is skipped or fails.
    Task<> ShowGachaCutIn(std::function<void()> onFrameIn);

    // For touches: takes the lock and doesn't wait. The tutorial calls Draw directly, as it holds
    // the lock already.
    void OnDraw(data::EnumGachaButtonPosition position) { Run(Draw(position)); }
    Task<> Draw(data::EnumGachaButtonPosition position);

    Inject<GachaTopViewController> _viewController;
    Inject<GachaTopViewController::Args> _args;
    Inject<GachaTopViewModelTranslator> _viewModelTranslator;
    Inject<GachaDrawSequence> _drawSequence;
    Inject<GachaTopVignetteController> _vignette;
    Inject<GachaDioramaModule> _diorama;
    Inject<usecases::GachaTopUseCase> _useCase;
    Inject<IGachaWireFrame> _gachaWireFrame;
    Inject<IGachaDetailWireFrame> _gachaDetailWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<usecases::GachaTopPickUpTimeStorage> _pickUpTimes;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<InventoryIconPreloader> _inventoryIconPreloader;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    // Null outside the tutorial, so test it before use.
    Inject<GachaTopPresenter_TutorialFreeGacha> _tutorial{Optional};

    // As the server sent them. A player's choice doesn't change them, so a page can be translated
    // from them again.
    std::vector<remote::GachaModel> _gachaModels;
    // Must keep the order and length of _gachaModels, since _gachaIndex is used on both. An entry
    // is replaced when the player chooses characters.
    std::vector<GachaTopViewModel> _gachaTopViewModels;  // one for each
    // Below the size of both lists, except when they are empty. Go through Current(), which checks
    // this.
    size_t _gachaIndex = 0;                              // of the one on the screen
    // Set by the first OnAppear. ShowGachas reads it to learn whether it came too late for that
    // entrance.
    bool _hasAppeared = false;
};

}  // namespace game::screens
