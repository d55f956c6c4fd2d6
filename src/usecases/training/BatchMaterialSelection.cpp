/*
 * Picks training materials by the player's criteria. The executor turns owned copies into icons
 * and keeps those that match the model, the filter then drops what can't be spent on the current
 * base, and the sort puts the first to be taken in front. Filter and sort both read the current
 * base from the same kind of getter, so it should not change between the two steps.
 */
#include "usecases/training/BatchMaterialSelection.h"

#include <tuple>

#include "data/user/UserPlacements.h"
#include "platform/collection/Sort.h"

namespace game::usecases {

void BatchSelectionFilter::Filter(ui::PlacementIcons& icons) const {
    const auto baseId = _currentBase->GetCurrentBaseUniqueId();
    std::erase_if(icons, [&](const auto& icon) {
        // The base can't be its own material, so it goes without being validated.
        return icon->UniqueId == baseId || _trainingSetMaterialValidator->Validate(*icon, 0) !=
                                               TrainingSetMaterialValidatorResultType::Valid;
    });
}

void BatchSelectionPrioritySort::OrderByPriority(ui::PlacementIcons& icons, DioramaPlacementType type) const {
    const auto baseId = _currentBase->GetCurrentBaseUniqueId();
    // Without a base the first and third sort keys are the same for every icon, leaving material
    // type and experience to decide.
    const auto base = baseId.empty() ? std::nullopt : _userPlacementGetter->Get(baseId, type);
    const auto keyOf = [&](const data::UIPlacementIconModel& icon) {
        const bool raisesBase = base && _trainingRankUpMaterialChecker->CanSetRankUpMaterial(
                                            baseId, icon.UniqueId, icon.DioramaPlacementType());
        const auto copy = _userPlacementGetter->Get(icon.UniqueId, icon.DioramaPlacementType());
        // False sorts before true: rank raisers go last, LevelUp materials come early, then those
        // sharing the base's element. Experience is negated, so 500 precedes 200; an icon whose
        // copy isn't found counts as 0.
        return std::tuple(!base || raisesBase, icon.MaterialType != data::EnumTrainingType::LevelUp,
                          !base || icon.Element != base->GetElementType(), copy ? -copy->TrainingExp() : 0);
    };
    StableSort(icons, By([&](const auto& icon) { return keyOf(*icon); }));
}

static bool Satisfies(const data::UIPlacementIconModel& icon, bool isExpMaterial,
                      const BatchSelectionModel& model) {
    const bool rarities[] = {model.IsContainRarity0, model.IsContainRarity1, model.IsContainRarity2};
    const bool ranks[] = {model.IsContainRank1, model.IsContainRank2, model.IsContainRank3};
    // The range checks must precede the array accesses. Rank 3 reads ranks[2], while rank 4 or
    // rarity 3 never matches, whatever is ticked.
    return icon.Rarity >= 0 && icon.Rarity <= 2 && rarities[icon.Rarity] &&  //
           icon.Rank >= 1 && icon.Rank <= 3 && ranks[icon.Rank - 1] &&       //
           (icon.Exp < 1 || model.IsContainDidTraining) && (isExpMaterial || !model.IsOnlyReinforceMaterial);
}

ui::PlacementIcons BatchSelectionExecutor::GetBatchSelection(DioramaPlacementType type,
                                                             const BatchSelectionModel& model) const {
    ui::PlacementIcons icons;
    const auto choose = [&](const auto& copies) {
        for (const auto& copy : copies) {
            // Rank-up materials are left out whatever the criteria say.
            if (copy->IsRankUpMaterial()) continue;
            auto icon = std::make_shared<data::UIPlacementIconModel>(copy);
            if (Satisfies(*icon, copy->IsExpMaterial(), model)) icons.push_back(std::move(icon));
        }
    };
    switch (type) {
        case DioramaPlacementType::Character:
            choose(_userCharacters->GetAll());
            break;
        case DioramaPlacementType::Ornament:
            choose(_userOrnaments->GetAll());
            break;
        default:
            throw ArgumentOutOfRangeException("Only characters and ornaments are materials");
    }
    _batchSelectionFilter->Filter(icons);
    _batchSelectionPrioritySort->OrderByPriority(icons, type);
    return icons;
}

}  // namespace game::usecases
