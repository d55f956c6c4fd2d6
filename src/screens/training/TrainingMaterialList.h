#pragma once

#include "data/user/InventoryLimit.h"
#include "platform/container/Inject.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/training/MaterialWarnings.h"

namespace game::usecases {
struct ITrainingIconsEntity;
}

namespace game::screens {

class TrainingPickup;
class TrainingSelectMaterialViewController;
class TrainingSelection;

// The list of the page, in step with what the player has chosen. What is asked for within one frame is done
// once.
class TrainingMaterialList final : public Object {
public:
    DioramaPlacementType SelectTabType() const { return _selectTabType; }
    void SelectTab(DioramaPlacementType type);

    void RequestChangeListUI();  // on the page that is seen
    void RequestChangeListUI(std::string targetUniqueId);
    void RequestResetListUI();  // on the first page
    bool IsUpDateListUIRequest() const { return _request.has_value(); }
    bool Update();  // false when the base can't be trained any more and has to go

    std::string UniqueIdAt(int index) const;
    std::shared_ptr<data::UIPlacementIconModel> IconOf(const std::string& uniqueId) const;
    void SetCheck(const std::string& uniqueId, bool isChecked);  // of a material
    void SetViewed(const std::string& uniqueId);                 // whose detail is open; nobody's when empty

    void UpdateSortedOrFilteredButton();

private:
    struct Request {
        int Page = 0;
        std::string TargetUniqueId;
    };
    int IndexOf(const std::string& uniqueId) const;  // -1 without one
    void ShowList(const Request& request);
    void ShowInventory();
    bool RestoreUISelected();

    Inject<TrainingSelectMaterialViewController> _viewController;
    Inject<TrainingSelection> _selection;
    Inject<usecases::ITrainingIconsEntity> _trainingIconsEntity;
    Inject<usecases::TrainingSelectMaterialCurrentTrainingType> _trainingType;
    Inject<ui::ITrainingRankUpUsableChecker> _trainingRankUpUsableChecker;
    Inject<usecases::PlacementStatusMaxChecker> _placementStatusMaxChecker;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    data::InventoryLimit _inventoryLimit;
    DioramaPlacementType _selectTabType = DioramaPlacementType::Character;
    std::optional<Request> _request;
    std::string _viewedUniqueId;
};

// What stands on the ground, else what is carried, else what is listed.
class TrainingPlacementTypes final
    : public Object,
      public Implements<usecases::ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter> {
public:
    DioramaPlacementType GetCurrentDioramaPlacementType() const override;
    DioramaPlacementType GetCurrentPickUpItemType() const override;

private:
    Inject<TrainingSelection> _selection;
    Inject<TrainingPickup> _pickup;
    Inject<TrainingMaterialList> _list;
};

}  // namespace game::screens
