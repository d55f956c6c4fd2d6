#pragma once

#include "data/user/OwnedCopies.h"
#include "usecases/training/MaterialRules.h"

namespace game::data {
class MstConst;
class MstMaxLevels;
}  // namespace game::data
namespace game::ui {
struct ILevelUpChecker;
}

namespace game::usecases {

struct ITrainingSelectMaterialSort;

// What the training lists: who can be trained, and once a base is set, what it can be trained with.
struct ITrainingIconsEntity {
    using Icon = std::shared_ptr<data::UIPlacementIconModel>;

    virtual ~ITrainingIconsEntity() = default;
    virtual Icon GetUIPlacementIconModel(const std::string& targetUniqueId) const = 0;  // may be none
    virtual const ui::PlacementIcons& GetCurrentDisplayIconModelList(const std::string& baseId) const = 0;
    // After each change of the player's copies, the tab, the base or the materials.
    virtual void UpdateCurrentIconState(DioramaPlacementType selectTabType, data::TrainingType trainingType,
                                        const std::string& baseId, int materialCount) = 0;
    virtual const ui::PlacementIcons& GetItemIconModelList(DioramaPlacementType placementType) const = 0;
};

// Keeps the lists; what is in them is the business of each kind.
class TrainingIconLists : public Object, public Implements<ITrainingIconsEntity> {
public:
    Icon GetUIPlacementIconModel(const std::string& targetUniqueId) const override;
    const ui::PlacementIcons& GetCurrentDisplayIconModelList(const std::string& baseId) const override {
        return baseId.empty() ? _currentDisplayBaseIconModelData : _currentDisplayMaterialIconModelData;
    }
    const ui::PlacementIcons& GetItemIconModelList(DioramaPlacementType placementType) const override;

protected:
    // Both lists have the same order, which depends on whether there is a base.
    void SetLists(ui::PlacementIcons bases, ui::PlacementIcons materials, DioramaPlacementType selectTabType,
                  data::TrainingType trainingType);

    ui::PlacementIcons _ownCharacterIconModelData;
    ui::PlacementIcons _ownOrnamentIconModelData;

private:
    Inject<ITrainingSelectMaterialSort> _trainingSelectMaterialSort;
    ui::PlacementIcons _currentDisplayBaseIconModelData;
    ui::PlacementIcons _currentDisplayMaterialIconModelData;
};

class TrainingIconsEntity final : public TrainingIconLists {
public:
    void UpdateCurrentIconState(DioramaPlacementType selectTabType, data::TrainingType trainingType,
                                const std::string& baseId, int materialCount) override;

    // All that the player owns.
    ui::PlacementIcons CharacterIcons(bool grayOutTopRank) const;
    ui::PlacementIcons OrnamentIcons(bool grayOutTopRank) const;
    // Those that have to do with raising the base: its kind, and what can be spent on it. All without a base.
    ui::PlacementIcons ForRankUp(ui::PlacementIcons icons, DioramaPlacementType type,
                                 const std::string& baseId, int materialCount) const;

private:
    template <class Record>
    ui::PlacementIcons Icons(const data::OwnedCopies<Record>& copies, bool grayOutTopRank) const;

    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<FormationMemberChecker> _formationMemberChecker;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<data::MstMaxLevels> _mstMaxLevels;
    Inject<TrainingRankUpMaterialChecker> _trainingRankUpMaterialChecker;
    Inject<ui::ILevelUpChecker> _levelUpChecker;
};

// The lesson about ranks offers only as many of its character as it needs, the newest, whatever the player
// filters.
class TrainingIconsEntity_Tutorial final : public TrainingIconLists {
public:
    void UpdateCurrentIconState(DioramaPlacementType selectTabType, data::TrainingType trainingType,
                                const std::string& baseId, int materialCount) override;

private:
    void KeepNewestOfLesson();

    Inject<TrainingIconsEntity> _entity;
    Inject<data::MstConst> _mstConst;
};

// The lesson about levels offers everybody.
class TrainingIconsEntity_TutorialFreeLevelUp final : public TrainingIconLists {
public:
    void UpdateCurrentIconState(DioramaPlacementType selectTabType, data::TrainingType trainingType,
                                const std::string& baseId, int materialCount) override;

private:
    Inject<TrainingIconsEntity> _entity;
};

}  // namespace game::usecases
