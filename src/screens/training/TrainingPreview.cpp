#include "screens/training/TrainingPreview.h"

#include "screens/training/TrainingSelection.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::screens {

data::UIStatusLevelModel TrainingPreview::LevelWith(int64_t exp) const {
    return _uiStatusLevelModelCalculator->CalculateStatusLevelModel(
        _selection->CurrentSetBaseUniqueId(), _placementTypeGetter->GetCurrentDioramaPlacementType(), exp);
}

int64_t TrainingPreview::CurrentTrainingGainExp() const {
    return _trainingMaterialExp->CalcMaterialExp(_placementTypeGetter->GetCurrentDioramaPlacementType(),
                                                 _selection->CurrentSetMaterialIdList,
                                                 _selection->CurrentSetBaseUniqueId());
}

int64_t TrainingPreview::CurrentTrainingRequireCoin() const {
    const bool isLesson = _tutorialFreeTrigger->IsActiveRankUp() || _tutorialFreeTrigger->IsActiveLevelUp();
    if (isLesson || _trainingType->CurrentTrainingType() != data::TrainingType::Level) return 0;
    return _uiStatusLevelUpNeedCoinCalculator->CalculateNeedLevelUpCoin(
        _selection->CurrentSetBaseUniqueId(), _placementTypeGetter->GetCurrentDioramaPlacementType(),
        LevelWith(0).Level, LevelAfter().Level,
        static_cast<int>(_selection->CurrentSetMaterialIdList.size()));
}

bool TrainingPreview::IsMaxLevel() const {
    return _selection->CurrentSetBase &&
           _trainingPickupInfoGetter
               ->GetTrainingPickupInfo(_selection->CurrentSetBaseUniqueId(),
                                       _placementTypeGetter->GetCurrentDioramaPlacementType())
               .IsMaxLevel;
}

}  // namespace game::screens
