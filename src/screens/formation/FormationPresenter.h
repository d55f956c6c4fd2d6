#pragma once

#include "data/user/InventoryLimit.h"
#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/formation/IFormationViewDelegate.h"
#include "screens/routing/InGameWireFrames.h"
#include "usecases/home/FormationUseCase.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
struct IVignetteSortFilterSettingDialogPlayer;
}  // namespace game::ui

namespace game::screens {

class FormationDioramaModule;
class FormationTapShowerForTutorial;
class FormationViewController;
class GlobalMenuEventOverrider;
class UserFormationGetter;
struct IExplorerTrainingDetailViewModelCreator;
struct IFormationSort;
struct IFormationUIModelCreator;
struct IGlobalMenuWireFrame;

// What the player's touches mean on the screen where he changes his teams.
class FormationPresenter final : public Object, public Implements<IFormationViewDelegate, IDisposable> {
public:
    void OnInitialize() override;
    void OnUpdateByFrame() override;
    void OnBackKey() override;
    void OnSelectedGlobalMenu() override;
    void Dispose() override { _simpleDetailViewer = nullptr; }

    void OnCharacterLongTap(DioramaPlacementType type, const std::string& uniqueId) override;
    void OnCharacterTap(DioramaPlacementType type, const std::string& uniqueId) override;
    void OnItemTap(int index) override;
    void OnSelectedDioramaAnchor(Anchor anchor) override;

    void OnSortSelected() override;
    void OnSelectedPlacementTab(int index) override;

    void OnChangeFormation(int index, bool force, bool makeBusy) override;
    void OnChangedFormation() override;
    void OnChangeTeamFavorite(int index) override;
    Task<> OnChangeTeamPower(bool isPlayPowerUp) override;
    void OnNotifyNoChangeDioramaForLeader() override;
    void OnFormationEditEvent(FormationEditEvent event) override;
    bool OnShowTeamChangeBegan() override;
    void OnTeamEditMode(bool isTeamEditMode) override { _isTeamEditMode = isTeamEditMode; }
    void OnCloseTeamEdit() override;
    void OnCloseTeamChange() override;
    void OnShowTeamUIAsFirst() override;

    bool IsDragModelValid(int anchorOrder) override;
    void OnDragModelStart(int anchorOrder) override;
    void OnDragModelEnd(bool isCancel, Layer releaseLayer) override;
    bool IsDragItemValid(int index) override;
    void OnDragItemStart(int index) override;
    void OnDragItemEnd(bool isCancel, Layer releaseLayer) override;
    void OnDisablePickup() override;
    void OnDioramaEnterAnchor(Anchor anchor) override;
    void OnDioramaExitAnchor(Anchor anchor) override;
    void OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) override;

    // For the lessons
    bool IsAnchorOrderLeader() const { return _anchorOrder == 0; }  // of the place under the finger
    bool IsAnchorOrderValid() const { return _anchorOrder.has_value(); }
    void ChangeDioramaAnchorColor(DioramaPlacementType type, int anchorOrder);
    void DeleteAllMarkers();
    Task<bool> IfNecessaryShowAskChangeLeader();  // whether the leader changes

    static int GetTeamLevel(const std::vector<Ptr<IDioramaPlacementPresenter>>& placements);

private:
    using Icon = std::shared_ptr<data::UIPlacementIconModel>;

    void Run(Task<> task) const;  // touches wait meanwhile
    UILayoutFormation& Layout() const;

    // The list
    void UpdateList(int page);
    void UpdateSortedOrFilteredButton();
    Task<> ShowSortFilter();
    Icon IconAt(int index) const;
    int IndexOf(const std::string& uniqueId) const;  // -1 when it isn't in the list

    // The team
    void UpdateStatus();
    void UpdateFavoriteFormationView();
    void UpdateFooterTouchEvent();
    void UpdateTeamStatusView();
    Task<> ChangeTeam(int index, bool force, bool makeBusy);
    Task<> LeaveForHome();
    Task<> ShowWarningNonLeader();
    void IfNecessaryShowWarningNonLeader();
    void Copy();
    void Paste();
    void IfNecessaryShowAskDeleteTeam();
    Task<> ShowAskDeleteTeam();
    Task<> ShowNotice(std::string textKey) const;

    // Those who are touched or dragged
    void ShowSimpleDetail(data::UIDiffStatusModel status, DioramaPlacementType type,
                          const std::string& uniqueId);
    Task<> ShowStatusDetail(DioramaPlacementType type, std::string uniqueId);
    Task<> TakeOutOfList(Icon icon, CancellationToken token);
    void SayWhyNotThere() const;
    data::UserFormation TeamAfterDropAt(int order) const;
    void LeaveAnchor();
    void ShowDragged();

    Inject<usecases::FormationUseCase> _useCase;
    Inject<usecases::FormationLocalStorage> _formationLocalStorage;
    Inject<UserFormationGetter> _formationGetter;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstLeaderSkills> _leaderSkills;
    Inject<data::MstDiscoverySkills> _discoverySkills;
    data::InventoryLimit _inventoryLimit;
    Inject<ui::IVignetteSortFilterSettingDialogPlayer> _sortFilterDialogPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<IStatusDetailPlayer> _statusDetailPlayer;
    Inject<IFormationUIModelCreator> _formationUIModelCreator;
    Inject<IFormationSort> _formationSort;
    Inject<FormationViewController> _viewController;
    Inject<FormationDioramaModule> _dioramaManager;
    Inject<GlobalMenuEventOverrider> _globalMenuEventOverrider;
    Inject<FormationTapShowerForTutorial> _formationTapShower;
    Inject<IExplorerTrainingDetailViewModelCreator> _explorerBuffs;

    std::optional<int> _anchorOrder;  // of the place under whoever is dragged
    std::optional<int> _pickupOrder;  // of the place from which a model was dragged last
    DioramaPlacementType _selectTabType = DioramaPlacementType::Character;
    data::UIDiffStatusModel _baseDiffStatusModel;  // of whoever is dragged
    ui::PlacementIcons _inventoryData;             // as the list shows them
    TeamStatusViewModel _teamStatusViewModel;      // as it was shown last
    data::UserFormation _copyFormation;
    AsyncFlow::CancellableTaskTokenSource _pickupCancellation;
    std::unique_ptr<SimpleDetailViewer> _simpleDetailViewer;
    bool _changingFormation = false;
    bool _isTeamEditMode = false;
};

}  // namespace game::screens
