#pragma once

#include "data/records/Shop.h"
#include "framework/async/AsyncFlow.h"
#include "platform/camera/Camera.h"
#include "screens/formation/SimpleStatus.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "ui/common/VignetteSortFilter.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/home/InventoryDragModule.h"

namespace game::ui {
struct IScreenInteractionControl;
struct IUILayerRoot;
struct IVignetteSortFilterSettingDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class DioramaFormationModule;
class GachaSelectPickupUseCase;
}  // namespace game::usecases
namespace game::world {
struct IDioramaAnchorPresenter;
}

namespace game::screens {

class DioramaTurner;
class GachaSelectPickupDioramaModule;
class GachaSelectPickupIconModelCreator;
class UILayoutGachaSelectPickup;
struct IFormationSort;
struct IGachaWireFrame;

struct GachaSelectPickupArgs {
    std::string GachaId;
    std::vector<IDioramaVignetteHoleViewModel> VignetteHoles;
    std::vector<data::GachaVignetteItem> VignetteItems;  // among whom the player chooses
    int AnchorCount = 0;                                 // holes
    // Who is featured now: one for each hole, empty for nobody. Only when the player comes back.
    std::function<void(std::vector<std::string> characterIds)> OnChanged;
};

// The player drags those whom a gacha shall feature out of a list onto its diorama. What he has changed is
// stored when he leaves.
class GachaSelectPickupViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    using Args = GachaSelectPickupArgs;

    GachaSelectPickupViewController();
    ~GachaSelectPickupViewController() override;

    void UpdateByFrame() override;
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    using Icon = std::shared_ptr<data::UIPlacementIconModel>;
    using Anchor = Ptr<world::IDioramaAnchorPresenter>;

    void Run(Task<> task) const;  // touches wait meanwhile
    void BindLayout();
    void BindFooter();
    void BindDrags();
    void BindPickup(usecases::InventoryDragModule::Events& events);
    void SetUpFrontCamera();

    // The list
    void UpdateList();
    void UpdateSortedOrFilteredButton();
    Task<> ShowFilter();
    Icon IconAt(int index) const;
    int IndexOf(const std::string& uniqueId) const;  // -1 when he isn't in the list

    // Those who are touched or dragged
    void OnItemTap(int index);
    void OnSelectedDioramaAnchor(const Anchor& anchor);
    void ShowSimpleDetail(const Icon& icon);
    Task<> ShowStatusDetail(Icon icon);
    bool IgnoresDrag(bool isBeginning) const;
    void DragStart(int rank);
    void DragEnd();
    Task<> TakeOutOfList(Icon icon, CancellationToken token);

    // Leaving
    std::vector<std::string> SelectedCharacterIds() const;
    Task<> SaveSelection(std::vector<std::string> characterIds) const;
    Task<> Leave();

    Inject<Args> _args;
    Inject<Camera> _camera{"GachaTopCamera"};
    Inject<Camera> _frontCamera{"GachaTopFrontCamera"};  // shows who is held, over the diorama
    Inject<GachaSelectPickupDioramaModule> _diorama;
    Inject<usecases::DioramaFormationModule> _formation;
    Inject<usecases::GachaSelectPickupUseCase> _useCase;
    Inject<GachaSelectPickupIconModelCreator> _iconModelCreator;
    Inject<IFormationSort> _sort;
    Inject<IGachaWireFrame> _gachaWireFrame;
    Inject<ui::IVignetteSortFilterSettingDialogPlayer> _filterDialogPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IUILayerRoot> _uiLayerRoot;

    Ptr<UILayoutGachaSelectPickup> _layout;
    std::unique_ptr<SimpleDetailViewer> _simpleDetailViewer;
    std::unique_ptr<DioramaTurner> _turner;
    Ref<usecases::OutGameDragProcessor> _dragProcessor;
    Ref<usecases::InventoryDragModule> _drags;
    ui::PlacementIcons _icons;  // as the list shows them
    AsyncFlow::CancellableTaskTokenSource _pickupCancellation;
    std::function<void(int tab)> _footerEvent;  // the footer's own, without this screen
};

}  // namespace game::screens
