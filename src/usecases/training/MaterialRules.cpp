#include "usecases/training/MaterialRules.h"

#include "data/master/CharacterAccessors.h"
#include "data/user/UserPlacements.h"
#include "usecases/common/FormationCheckers.h"

namespace game::usecases {

using data::RankUpUtility;

bool TrainingRankUpMaterialChecker::CanSetRankUpMaterial(const std::string& baseId,
                                                         const std::string& materialId,
                                                         DioramaPlacementType dioramaPlacementType,
                                                         RankUpMaterialConditions conditions) const {
    if (baseId == materialId) return false;
    const auto base = _userPlacementGetter->Get(baseId, dioramaPlacementType);
    const auto material = _userPlacementGetter->Get(materialId, dioramaPlacementType);
    if (!base || !material || (!conditions.IgnoreFavorite && material->Favorite())) return false;

    const bool isSameRank = base->GetRank() == material->GetRank();
    const bool isSameKind = base->GetMasterId() == material->GetMasterId();
    const bool isHighRank = base->GetRank() >= RankUpUtility::HighRank;
    if (isHighRank && isSameRank && !material->IsExpMaterial()) return conditions.Index != 0 || isSameKind;
    return (conditions.IsContainDifferentRank || isSameRank) &&
           (isSameKind || (material->IsRankUpMaterial() && isSameRank));
}

bool TrainingRankUpMaterialChecker::GetIsRankUpMaterial(const std::string& materialId,
                                                        DioramaPlacementType dioramaPlacementType) const {
    const auto material = _userPlacementGetter->Get(materialId, dioramaPlacementType);
    return material && material->IsRankUpMaterial();
}

bool TrainingRankUpUsableChecker::IsTrainingRankUpUsable(const data::UIPlacementIconModel& model) const {
    return _trainingRankUpMaterialChecker->CanSetRankUpMaterial(_currentBase->GetCurrentBaseUniqueId(),
                                                                model.UniqueId, model.DioramaPlacementType(),
                                                                {.IsContainDifferentRank = false});
}

TrainingSetMaterialValidatorResultType TrainingSetMaterialValidator::Validate(
    const data::UIPlacementIconModel& setMaterial, int materialIndex) const {
    if (_trainingType->CurrentTrainingType() == data::TrainingType::Rank) {
        const auto result = WhyNotRankUp(setMaterial, materialIndex);
        if (result != Result::Valid) return result;
    }
    if (setMaterial.Favorite) return Result::InvalidByFavorite;
    if (_formationMemberChecker->IsFormationMember(setMaterial.UniqueId))
        return Result::InvalidByFormationMember;
    return Result::Valid;
}

TrainingSetMaterialValidatorResultType TrainingSetMaterialValidator::WhyNotRankUp(
    const data::UIPlacementIconModel& material, int index) const {
    const auto canSet = [&](RankUpMaterialConditions conditions) {
        return _trainingRankUpMaterialChecker->CanSetRankUpMaterial(
            _currentBase->GetCurrentBaseUniqueId(), material.UniqueId, material.DioramaPlacementType(),
            conditions);
    };
    if (canSet({.IsContainDifferentRank = false, .IgnoreFavorite = true, .Index = index}))
        return Result::Valid;
    if (canSet({.Index = index})) return Result::InvalidByRankUpMaterialRank;
    return _trainingRankUpMaterialChecker->GetIsRankUpMaterial(material.UniqueId,
                                                               material.DioramaPlacementType())
               ? Result::InvalidByRankUpMaterialRare
               : Result::InvalidByRankUpMaterialTribe;
}

bool PlacementStatusMaxChecker::IsStatusMax(data::EnumVignetteItemType type, int rank, int rarity,
                                            int level) const {
    return rank == RankUpUtility::TopRank && level >= _maxLevels->GetMaxLevel(type, rarity, rank);
}

}  // namespace game::usecases
