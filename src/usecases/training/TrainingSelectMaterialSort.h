#pragma once

#include <span>

#include "data/user/OwnedCopies.h"
#include "usecases/training/MaterialRules.h"

namespace game::data {
class MstConst;
class UserFormations;
}  // namespace game::data

// In which order the training lists its bases and materials.
namespace game::usecases {

struct ITrainingSelectMaterialSort {
    virtual ~ITrainingSelectMaterialSort() = default;
    virtual void SortArgumentEnumerable(ui::PlacementIcons& icons, DioramaPlacementType dioramaPlacementType,
                                        data::TrainingType trainingType) = 0;
};

// The player's own order counts first. Within it, who is trained most usefully comes first, and once a base
// is set, what fits it best.
class TrainingSelectMaterialSort final
    : public Object,
      public Implements<ITrainingSelectMaterialSort, ui::IRankUpableChecker> {
public:
    void SortArgumentEnumerable(ui::PlacementIcons& icons, DioramaPlacementType dioramaPlacementType,
                                data::TrainingType trainingType) override;
    bool IsRankUpable(const data::UIPlacementIconModel& icon) const override;

    void SortForBase(ui::PlacementIcons& icons, DioramaPlacementType type,
                     data::TrainingType trainingType) const;
    static int BasePriority(const data::UIPlacementIconModel& icon);  // the lowest is raised first

private:
    void SortByDefault(ui::PlacementIcons& icons, data::TrainingType trainingType) const;

    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserFormations> _userFormations;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
};

// During the lesson about ranks the lesson's character is in front.
class TrainingSelectMaterialSort_Tutorial final : public Object,
                                                  public Implements<ITrainingSelectMaterialSort> {
public:
    void SortArgumentEnumerable(ui::PlacementIcons& icons, DioramaPlacementType dioramaPlacementType,
                                data::TrainingType trainingType) override;

private:
    Inject<TrainingSelectMaterialSort> _sort;
    Inject<data::MstConst> _mstConst;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<TrainingSelectMaterialCurrentTrainingType> _trainingType;
};

// During the lesson about levels the oldest are in front, and then the lesson's material.
class TrainingSelectMaterialSort_FreeTutorialLevelUp final : public Object,
                                                             public Implements<ITrainingSelectMaterialSort> {
public:
    void SortArgumentEnumerable(ui::PlacementIcons& icons, DioramaPlacementType dioramaPlacementType,
                                data::TrainingType trainingType) override;

private:
    Inject<TrainingSelectMaterialSort> _sort;
    Inject<data::MstConst> _mstConst;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<TrainingSelectMaterialCurrentTrainingType> _trainingType;
};

}  // namespace game::usecases
