#pragma once

#include "data/records/Enumerations.h"
#include "data/view/UIUtility.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/widgets/UIPlacementIconViewModel.h"

namespace game::data {
class MstMaxLevels;
class UserPlacementGetter;
}  // namespace game::data

// Who may be material for whom.
namespace game::usecases {

class FormationMemberChecker;

// The one that is being trained.
struct ITrainingSelectMaterialCurrentBaseIdGetter {
    virtual ~ITrainingSelectMaterialCurrentBaseIdGetter() = default;
    virtual std::string GetCurrentBaseUniqueId() const = 0;  // empty without one
    virtual std::string GetCurrentBaseMasterId() const = 0;  // likewise
    virtual int GetCurrentBaseRank() const = 0;              // 1 without one
    virtual bool IsSetBase() const = 0;
};

// What the open page trains at the moment.
class TrainingSelectMaterialCurrentTrainingType final : public Object {
public:
    explicit TrainingSelectMaterialCurrentTrainingType(data::TrainingType type) : _type(type) {}
    data::TrainingType CurrentTrainingType() const { return _type; }
    void SetCurrentTrainingType(data::TrainingType type) { _type = type; }

private:
    data::TrainingType _type;
};

struct RankUpMaterialConditions {
    bool IsContainDifferentRank = true;
    bool IgnoreFavorite = false;
    int Index = -1;  // the place of the material, from 0; -1 for any
};

class TrainingRankUpMaterialChecker final : public Object {
public:
    // Whether the one can be spent to raise the other's rank. From rank 5 on, the first place needs another
    // copy of the base, and the others take anybody of its rank.
    bool CanSetRankUpMaterial(const std::string& baseId, const std::string& materialId,
                              DioramaPlacementType dioramaPlacementType,
                              RankUpMaterialConditions conditions = {}) const;
    bool GetIsRankUpMaterial(const std::string& materialId, DioramaPlacementType dioramaPlacementType) const;

private:
    Inject<data::UserPlacementGetter> _userPlacementGetter;
};

// For the mark on an icon of the list.
class TrainingRankUpUsableChecker final : public Object, public Implements<ui::ITrainingRankUpUsableChecker> {
public:
    bool IsTrainingRankUpUsable(const data::UIPlacementIconModel& model) const override;

private:
    Inject<TrainingRankUpMaterialChecker> _trainingRankUpMaterialChecker;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
};

enum class TrainingSetMaterialValidatorResultType {
    Valid,
    InvalidByFavorite,
    InvalidByFormationMember,
    InvalidByRankUpMaterialRank,   // the right kind with another rank
    InvalidByRankUpMaterialTribe,  // another kind
    InvalidByRankUpMaterialRare,   // a material for others
};

class TrainingSetMaterialValidator final : public Object {
public:
    using Result = TrainingSetMaterialValidatorResultType;
    Result Validate(const data::UIPlacementIconModel& setMaterial, int materialIndex) const;

private:
    Result WhyNotRankUp(const data::UIPlacementIconModel& material, int index) const;

    Inject<FormationMemberChecker> _formationMemberChecker;
    Inject<TrainingSelectMaterialCurrentTrainingType> _trainingType;
    Inject<ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<TrainingRankUpMaterialChecker> _trainingRankUpMaterialChecker;
};

class PlacementStatusMaxChecker final : public Object {
public:
    // Neither rank nor level can rise any more.
    bool IsStatusMax(data::EnumVignetteItemType type, int rank, int rarity, int level) const;
    bool IsStatusMax(const data::UIPlacementIconModel& model) const {
        return IsStatusMax(model.VignetteItemType(), model.Rank, model.Rarity, model.Level);
    }

private:
    Inject<data::MstMaxLevels> _maxLevels;
};

}  // namespace game::usecases
