#pragma once

#include "usecases/training/MaterialWarnings.h"

namespace game::ui {
struct ITutorialFreeTrigger;
}

namespace game::screens {

class TrainingSelection;

// What the chosen materials would do to the one who is trained.
class TrainingPreview final : public Object {
public:
    int64_t CurrentTrainingGainExp() const;
    int64_t CurrentTrainingRequireCoin() const;  // a rise in rank costs none, and no lesson does
    data::UIStatusLevelModel LevelAfter() const { return LevelWith(CurrentTrainingGainExp()); }
    bool IsReachMaxLevel() const { return LevelAfter().IsMax(); }
    bool IsMaxLevel() const;  // already without them

private:
    data::UIStatusLevelModel LevelWith(int64_t exp) const;

    Inject<TrainingSelection> _selection;
    Inject<usecases::ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter> _placementTypeGetter;
    Inject<usecases::TrainingSelectMaterialCurrentTrainingType> _trainingType;
    Inject<usecases::TrainingMaterialExp> _trainingMaterialExp;
    Inject<usecases::TrainingPickupInfoGetter> _trainingPickupInfoGetter;
    Inject<usecases::UIStatusLevelModelCalculator> _uiStatusLevelModelCalculator;
    Inject<usecases::UIStatusLevelUpNeedCoinCalculator> _uiStatusLevelUpNeedCoinCalculator;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::screens
