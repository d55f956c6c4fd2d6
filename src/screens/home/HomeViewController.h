/*
 * Puts header, buttons and badges over the world map and passes taps on to injected delegates.
 * Setup happens in the protected steps of the view's life, and the public update methods let other
 * code push in new values afterwards. The badge flags live in an injected collection and not in
 * the class, which is why finding them out and showing them are two methods. The class is itself
 * the map's selection listener and stays registered from the end of loading until it's unloaded.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "screens/home/HomeContracts.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/home/Stamina.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace platform {
class DirectionalLight;
}
namespace game::data {
class MstConst;
class MstEventSummaries;
class UserCharacters;
class UserFundPasses;
class UserItems;
class UserOrnaments;
class UserPictureBooks;
class UserRouletteList;
}  // namespace game::data
namespace game::ui {
class UILayoutCmnHeader;
struct IUILayerRoot;
struct IUILockRegister;
}  // namespace game::ui
namespace game::usecases {
class EngagementBadgeUseCase;
class HomeUseCase;
class QuickDigBadgeUseCase;
struct IMarketplaceGetter;
struct IMarketplaceNotifier;
}  // namespace game::usecases
namespace game::world {
class RotationDuelBattleHeldInfo;
class WorldMapBadgeCollection;
class WorldMapInputController;
class WorldMapManager;
}  // namespace game::world

namespace game::screens {

class UILayoutHomeContents;
struct ITrainingExplorerBadgeService;

// The screen over the map: header, buttons, badges. What happens on it is up to its delegates.
class HomeViewController final : public ui::RZUIViewControllerOf<ui::RZUIView>,
                                 public Implements<world::IWorldMapSelectListener> {
public:
    // From where the player comes.
    struct Args {
        // With none of the three set, the player comes from somewhere else.
        bool IsFromTitle = false;
        bool IsFromBattle = false;
        bool IsFromArena = false;
    };

    Ptr<UILayoutHomeContents> Contents() const { return _uiHomeContents; }  // from OnInitialize on

    // Draws without working anything out again, so it's the one to call after setting a flag in
    // the collection that UpdateBadges leaves alone.
    void UpdateHomeContentsBadge();  // shows what the map's badges say
    // Ends by calling UpdateHomeContentsBadge, so there's no need to call both.
    void UpdateBadges();             // finds out which there are, as far as this machine can tell
    // Dropped without a word while no header is set in GameUIManager. UpdateCoin and UpdateDia
    // behave the same way.
    void UpdateStamina(const usecases::StaminaModel& stamina);
    void UpdateCoin(int64_t coin, int64_t limit);
    void UpdateDia(int64_t paid, int64_t free, int64_t limit);
    void UpdateShopRemainingTime();
    // Has to be called once the buttons exist. Until then the duel balloon isn't touched.
    void SetupDuelBattleButton(EnumElementType element);

    void UpdateByFrame() override;
    void ViewDidUnload() override;

    // Ships and clouds go straight to the view delegate. The empty overrides below are there
    // because the interface asks for them, and their taps have no effect here.
    void OnSelectShip(Ptr<world::IShip> ship) override { _viewDelegate->OnSelectShip(std::move(ship)); }
    void OnSelectCloud(const world::CloudTouchResult& cloud) override { _viewDelegate->OnSelectCloud(cloud); }
    void OnSelectQuestDiscoverer(Ptr<world::IWorldMapQuestDiscovererPresenter>) override {}
    void OnSelectDungeon(Ptr<world::IWorldMapDungeonPresenter>) override {}  // the map frames it first
    void OnSelectFreeQuest(const Vector3&) override {}
    void OnSelectNpc(Ptr<world::INpcController>) override {}
    void OnSelectLandmark(bool, const std::string&, const Vector3&) override {}
    void OnSelectEventSymbol(const std::string&, const Vector3&) override {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;
    Task<> ViewDidDisappear() override;

private:
    Task<> CreateHeader();
    Task<> CreateContents();
    void SubscribeToDataChanges();
    void ListenToMap();
    void UpdateDuelBalloon();

    Inject<IHomeViewDelegate> _viewDelegate;
    Inject<IHomeContentsDelegate> _contentsDelegate;
    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<usecases::EngagementBadgeUseCase> _engagementBadgeUseCase;
    Inject<usecases::QuickDigBadgeUseCase> _quickDigBadgeUseCase;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<usecases::IMarketplaceNotifier> _marketplaceNotifier;
    Inject<ITrainingExplorerBadgeService> _trainingExplorerBadgeService;
    // UpdateBadges writes into it and UpdateHomeContentsBadge reads from it; the screen keeps no
    // flags of its own.
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<world::RotationDuelBattleHeldInfo> _duelStatus;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapInputController> _inputController;
    Inject<world::IWorldMapSelectObservable> _selections;
    // Asked for by name as well as by type, unlike the other injected fields.
    Inject<DirectionalLight> _worldLight{"WorldLight"};
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUILockRegister> _lockRegister;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserItems> _userItems;
    Inject<data::UserRouletteList> _userRouletteList;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::UserPictureBooks> _userPictureBooks;

    // Empty until CreateContents has stored it, which UpdateByFrame and UpdateHomeContentsBadge
    // check for.
    Ptr<UILayoutHomeContents> _uiHomeContents;
    // Set by SetupDuelBattleButton and never taken back. It keeps UpdateDuelBalloon from working
    // on a button that isn't ready.
    bool _isDuelBattleButtonSetUp = false;
    // Filled by SubscribeToDataChanges and disposed one by one in ViewDidUnload.
    std::vector<Subscription> _dataChanges;
    // Holding it keeps map input enabled, and setting it to null in ViewDidUnload gives it up.
    AutoReleaseHandle _input;
};

}  // namespace game::screens
