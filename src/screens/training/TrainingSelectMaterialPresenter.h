#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Event.h"
#include "screens/training/TrainingSelectMaterialViewController.h"
#include "usecases/training/TrainingDirectionUseCase.h"

namespace game::data {
class MstCampaign;
class UserCharacters;
class UserOrnaments;
struct UIDiffStatusModel;
enum class EnumCampaignType : int32_t;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ILevelUpChecker;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
struct IUIBlur;
struct IVignetteSortFilterSettingDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class BulkRankUpCandidateCollection;

class PlacementNameGetter;
class TrainingBulkRankUpRequester;
struct ITrainingIconsEntity;
struct ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter;
}  // namespace game::usecases

namespace game::screens {

class AllRankUp;
class BatchSelectionPlayer;
class RankUpPlaceholder;
class SimpleDetailViewer;
class TrainingDioramaCreator;
class TrainingDirectionDialogPlayer;
class TrainingPreview;
class TrainingSelectMaterialDialogPlayer;
struct IDioramaPlacementPresenter;
struct IStatusDetailPlayer;
struct ITrainingSceneWireFrame;

// Puts together whom to train, and with what, and has it done.
class TrainingSelectMaterialPresenter final
    : public Object,
      public Implements<ITrainingSelectMaterialViewDelegate, IDisposable> {
public:
    TrainingSelectMaterialPresenter();
    ~TrainingSelectMaterialPresenter() override;

    void OnInitialize() override;
    void OnAppear() override;
    void OnSelectedGroundAnchor(Anchor anchor) override;
    void OnItemSelected(int index) override;
    void OnSortSelected() override;
    void OnSelectedPlacementTab(int index) override;
    void OnBatchSelection() override;
    void OnExecuteButtonClicked() override;
    void OnBulkRankUpButtonClicked() override;
    void OnDragItemStart(int index) override;
    Task<> OnDragItemEnd(bool isCancel, CancellationToken token) override;
    void OnDragModelStart(int order) override;
    Task<> OnDragModelEnd(bool isCancel, CancellationToken token) override;
    void OnBack() override;
    void OnUpdate() override;
    void Dispose() override;

    // For whoever stands before it.
    void ShowSelectMarker();  // where what is carried may go
    void HideGuides();
    void ShowConsumables();
    Task<> Execute();

private:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    using Icon = std::shared_ptr<data::UIPlacementIconModel>;
    using Icons = std::vector<Icon>;
    using Ids = std::vector<std::string>;

    // What is seen
    bool HasCampaign(data::EnumCampaignType type) const;
    void ShowGuides();
    void SetGuideBalloonMessage();
    std::string RankUpMaterialMessage(DioramaPlacementType type) const;
    void ShowStatusAfter();
    void UpdateExecuteEnable();
    void UpdateUIStatus();
    void UpdateAllRankUpButtonState();
    void ShowSimpleDetail(data::UIDiffStatusModel status, DioramaPlacementType type, std::string uniqueId);
    Task<> OpenStatusDetail(DioramaPlacementType type, std::string uniqueId);
    Task<> Sort();

    // Who is chosen
    void PrepareGround();  // for another base; a rise in rank begins anew
    void ShowPlaces();     // for as many materials as the base takes
    void ResetPlacements(bool saveBase);
    void ClearBase(bool needDestroy = true);
    void ClearSelect();
    void DeleteCurrentSetMaterials();
    void ShowBase();
    void SetBase(const Icon& icon);
    void AddMaterialId(const std::string& materialId);
    void ShowMaterialChange(const std::string& materialId, bool isSet);

    // The finger (TrainingPlacement.cpp)
    Task<> DropModel(int from, Anchor to, CancellationToken token);
    Task<> TakeOut();
    void TakeBack(const std::string& uniqueId);  // from the ground to the list
    Task<bool> MayBeBase(Icon icon);
    Task<bool> MayBeMaterial(Icon icon);
    Task<> SayNoPlaceIsLeft();
    Task<bool> MayStandThere(Icon icon);  // beside the others; the player may let them go
    Task<> PlaceCarried(int order, CancellationToken token);
    Task<> Place(Placement model, int order, CancellationToken token);
    Task<> RemoveMaterial(std::string materialId, bool needDestroy, CancellationToken token);
    void RemoveAllMaterials();
    void BeginDrag(int rank);
    void EndDrag();
    void DropCarried();
    void PutCarriedBack();

    // Many materials at once (TrainingExecution.cpp, as what follows)
    Task<> SelectMaterials();
    Task<> SelectMaterialsForLevelUp();
    Task<> SelectMaterialsForRankUp();
    Task<> SetMaterials(Icons materials);
    Task<> SetMaterialModel(std::string materialId, int order);

    void RefreshTrained();  // the materials are gone, and the base has changed
    void OnAfterExecute();  // also when the player has thought better of it; his materials stay then
    Task<> LevelUp();
    Task<> RankUp();
    Task<> BulkRankUp();
    Task<> RankUp(Ids materialIds, int targetRank, std::vector<int> rankUpCounts);
    Task<usecases::RankUpResultModel> PlayTrainingEffect(Ids materialIds, bool isBulk);
    Task<> TellThatMaterialsAreMissing();
    Task<> TellThatLevelIsHighest();
    AutoReleaseHandle LockFooter() const;

    bool IsRankUp() const { return _viewController->Arguments().TrainingType == data::TrainingType::Rank; }
    bool IsHighRankUp() const;  // that needs another copy of the base in the first place
    Ptr<TrainingDragLayout> Layout() const { return _viewController->Layout(); }
    CancellationToken Token() const { return _viewController->ViewToken(); }

    Inject<TrainingSelectMaterialViewController> _viewController;
    Inject<TrainingSelection> _selection;
    Inject<TrainingPickup> _pickup;
    Inject<TrainingMaterialList> _list;
    Inject<TrainingPreview> _preview;
    Inject<TrainingDioramaCreator> _trainingDioramaCreator;
    Inject<RankUpPlaceholder> _placeholder;
    Inject<TrainingSelectMaterialDialogPlayer> _dialogs;
    Inject<TrainingDirectionDialogPlayer> _rankUpDialogs;
    Inject<BatchSelectionPlayer> _batchSelectionPlayer;
    Inject<AllRankUp> _allRankUp;
    Inject<usecases::ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter> _placementTypeGetter;
    Inject<usecases::ITrainingIconsEntity> _trainingIconsEntity;
    Inject<usecases::TrainingBulkRankUpRequester> _trainingBulkRankUpRequester;
    Inject<usecases::BulkRankUpCandidateCollection> _bulkRankUpCandidateCollection;

    Inject<usecases::PlacementNameGetter> _placementNameGetter;
    Inject<ITrainingSceneWireFrame> _trainingSceneWireFrame;
    Inject<IStatusDetailPlayer> _statusDetailPlayer;
    Inject<world::IDioramaMarkerPresenter> _markers;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ILevelUpChecker> _levelUpChecker;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IUIBlur> _uiBlur;
    Inject<ui::IVignetteSortFilterSettingDialogPlayer> _sortDialogPlayer;
    std::unique_ptr<SimpleDetailViewer> _simpleDetailViewer;
};

}  // namespace game::screens
