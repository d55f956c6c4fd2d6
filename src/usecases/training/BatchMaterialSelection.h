#pragma once

#include "data/user/OwnedCopies.h"
#include "usecases/common/BatchSelection.h"
#include "usecases/training/MaterialRules.h"

// Choosing materials for training by criteria.
namespace game::usecases {

class BatchSelectionFilter final : public Object {
public:
    void Filter(ui::PlacementIcons& icons) const;  // leaves those that may be spent on the base

private:
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<TrainingSetMaterialValidator> _trainingSetMaterialValidator;
};

class BatchSelectionPrioritySort final : public Object {
public:
    // What could raise the base's rank is kept back; then the most useful come first.
    void OrderByPriority(ui::PlacementIcons& icons, DioramaPlacementType dioramaPlacementType) const;

private:
    Inject<data::UserPlacementGetter> _userPlacementGetter;
    Inject<TrainingRankUpMaterialChecker> _trainingRankUpMaterialChecker;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
};

class BatchSelectionExecutor final : public Object {
public:
    // All that fit, the first to be taken in front.
    ui::PlacementIcons GetBatchSelection(DioramaPlacementType dioramaPlacementType,
                                         const BatchSelectionModel& batchSelectionModel) const;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<BatchSelectionFilter> _batchSelectionFilter;
    Inject<BatchSelectionPrioritySort> _batchSelectionPrioritySort;
};

}  // namespace game::usecases
