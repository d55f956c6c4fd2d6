/*
 * Orders the icons for training in layers of stable sorts, where each later pass takes precedence
 * and the earlier order survives among equal keys. The usual sort starts with the player's chosen
 * order or a default one, then puts on top what matters for the current base or, without one, for
 * a rise in rank. The two lesson sorts use SortForBase of the usual one when there is a base, and
 * a key of their own otherwise. Keys are tuples compared from left to right, smallest first.
 */
#include "usecases/training/TrainingSelectMaterialSort.h"

#include <map>
#include <tuple>

#include "data/master/ConstAccessors.h"
#include "data/user/UserFormations.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/Sort.h"

namespace game::usecases {

using data::EnumTrainingType;
using data::TrainingType;
using Icon = data::UIPlacementIconModel;

// The smallest key first; equal ones keep their order.
template <class KeyOf>
static void OrderBy(ui::PlacementIcons& icons, const KeyOf& keyOf) {
    using Key = decltype(keyOf(std::declval<const Icon&>()));
    // Each key is computed once per icon and not at each comparison, which matters because some
    // keys search the player's copies.
    std::vector<std::pair<Key, std::shared_ptr<Icon>>> keyed;
    keyed.reserve(icons.size());
    // The key is complete before the pointer moves, since the move takes effect only inside
    // emplace_back.
    for (auto& icon : icons) keyed.emplace_back(keyOf(*icon), std::move(icon));
    // Compares the keys alone. Comparing whole pairs would order equal keys by pointer and lose
    // the earlier order.
    StableSort(keyed, [](const auto& a, const auto& b) { return a.first < b.first; });
    for (size_t i = 0; i < icons.size(); ++i) icons[i] = std::move(keyed[i].second);
}

void TrainingSelectMaterialSort::SortArgumentEnumerable(ui::PlacementIcons& icons, DioramaPlacementType type,
                                                        TrainingType trainingType) {
    const bool isRankUp = trainingType == TrainingType::Rank;
    if (ui::SortUtility::IsEnableSort()) {
        // The sorter passes itself along only for a rise in rank; otherwise the utility gets null.
        icons = ui::SortUtility::PlacementIconSort(icons, isRankUp ? this : nullptr);
    } else {
        SortByDefault(icons, trainingType);
    }
    // A second pass over the order made above: the groups come from the base, the order within
    // each group from the first pass.
    if (_currentBase->IsSetBase()) {
        SortForBase(icons, type, trainingType);
    } else if (isRankUp) {
        OrderBy(icons, BasePriority);
    }
}

bool TrainingSelectMaterialSort::IsRankUpable(const Icon& icon) const {
    const auto ask = [&](const auto& copies) {
        return copies->CanRankUp(icon.MasterId, icon.Rank, icon.CanUseMaterialForRankUp);
    };
    switch (icon.DioramaPlacementType()) {
        case DioramaPlacementType::Character:
            return ask(_userCharacters);
        case DioramaPlacementType::Ornament:
            return ask(_userOrnaments);
        default:
            return false;
    }
}

void TrainingSelectMaterialSort::SortByDefault(ui::PlacementIcons& icons, TrainingType trainingType) const {
    if (trainingType == TrainingType::Level) {
        OrderBy(icons, [this](const Icon& icon) {
            // False sorts before true, so the negated flags put members of a formation first, then
            // those that can level up. Negated numbers put the highest first: level 50 becomes -50
            // and comes before level 10 with -10.
            return std::tuple(!_userFormations->IsExist(icon.UniqueId), !icon.CanLevelUp, -icon.Level,
                              -icon.Rank, icon.LibraryNo);
        });
    } else {
        OrderBy(icons, [this](const Icon& icon) {
            // Used for each type but Level. Whether a copy can rise comes before its level here,
            // and formations play no part.
            return std::tuple(!IsRankUpable(icon), -icon.Level, -icon.Rank, icon.LibraryNo);
        });
    }
}

int TrainingSelectMaterialSort::BasePriority(const Icon& icon) {
    const bool isTopRank = icon.Rank >= data::RankUpUtility::TopRank;
    switch (icon.MaterialType) {
        case EnumTrainingType::Normal:
            // Of the normal ones, those that can still rise come first with 1, and those at the
            // top rank fall behind both material types with 4.
            return isTopRank ? 4 : 1;
        case EnumTrainingType::LevelUp:
            return 2;
        case EnumTrainingType::RankUp:
            return 3;
    }
    // Reached only by a material type that isn't listed above.
    return isTopRank ? 4 : 5;
}

// How many copies of each kind there are, by rank.
using OwnedRanks = std::map<std::string, std::map<int, int>>;

static OwnedRanks CountRanks(const auto& copies) {
    OwnedRanks counts;
    // Missing entries start at 0. Copies of one kind with ranks 0, 0 and 2 give {0: 2, 2: 1}.
    for (const auto& copy : copies) ++counts[copy->GetMasterId()][copy->Rank];
    return counts;
}

static int MaterialPriority(const Icon& icon, const OwnedRanks& owned, const std::string& baseMasterId,
                            int baseRank) {
    const auto kind = owned.find(icon.MasterId);
    // The number of different ranks owned, not of copies. Ranks 0, 0 and 2 make 2; three copies
    // that all have rank 0 make 1.
    const size_t ranks = kind != owned.end() ? kind->second.size() : 0;
    const bool isOwned = ranks > 0 && kind->second.contains(icon.Rank);
    switch (icon.MaterialType) {
        case EnumTrainingType::Normal:
            // Copies of the base's kind and rank come first, favorites right behind the others.
            // The base itself matches too, but SortForBase has already set it apart.
            if (isOwned && icon.MasterId == baseMasterId && icon.Rank == baseRank)
                return icon.Favorite ? 1 : 0;
            // A kind owned in two or more ranks gets 3, one owned in a single rank 6, so the
            // latter stands behind RankUp materials that are owned, with 2.
            return ranks >= 2 ? 3 : 6;
        case EnumTrainingType::RankUp:
            return isOwned ? 2 : 9;
        case EnumTrainingType::LevelUp:
            return 7;
    }
    return 9;
}

void TrainingSelectMaterialSort::SortForBase(ui::PlacementIcons& icons, DioramaPlacementType type,
                                             TrainingType trainingType) const {
    if (trainingType == TrainingType::Level) {
        // Just two groups, LevelUp materials and the rest. Neither the base nor greyed-out icons
        // get a place of their own.
        OrderBy(icons, [](const Icon& icon) { return icon.MaterialType != EnumTrainingType::LevelUp; });
        return;
    }
    // Counts all copies the player owns and not the icons given, so a filter on the list doesn't
    // change the priorities.
    const auto owned = type == DioramaPlacementType::Character ? CountRanks(_userCharacters->GetAll())
                                                               : CountRanks(_userOrnaments->GetAll());
    const auto uniqueId = _currentBase->GetCurrentBaseUniqueId();
    const auto masterId = _currentBase->GetCurrentBaseMasterId();
    const int rank = _currentBase->GetCurrentBaseRank();
    OrderBy(icons, [&](const Icon& icon) {
        // The base comes first, even if it is greyed out; then those not greyed out by priority,
        // and the greyed-out ones last, again by priority.
        return std::tuple(icon.UniqueId != uniqueId, icon.IsGrayOut,
                          MaterialPriority(icon, owned, masterId, rank));
    });
}

// The lessons

static bool HasBase(const ITrainingSelectMaterialCurrentBaseIdGetter& base) {
    // Needs both ids, because SortForBase reads both. With only one of them a lesson sorts as if
    // there were no base.
    return !base.GetCurrentBaseUniqueId().empty() && !base.GetCurrentBaseMasterId().empty();
}

// What both lessons have behind their own.
static auto LessonKey(const Icon& icon) {
    // A negative Order goes behind all others: 0, 3 and -1 stay in that sequence, where Order
    // alone would put -1 first.
    return std::tuple(icon.Order < 0, icon.Order, TrainingSelectMaterialSort::BasePriority(icon), -icon.Level,
                      -icon.Rank, icon.LibraryNo);
}

void TrainingSelectMaterialSort_Tutorial::SortArgumentEnumerable(ui::PlacementIcons& icons,
                                                                 DioramaPlacementType type, TrainingType) {
    // The training type that is passed in is ignored; the current one is asked for instead.
    if (HasBase(*_currentBase)) return _sort->SortForBase(icons, type, _trainingType->CurrentTrainingType());
    const auto characterId = _mstConst->GetValueString("TUTORIAL_RANKUP_ADD_CHARACTER_ID");
    const int rank = _mstConst->GetValue("TUTORIAL_RANKUP_TARGET_RANK");
    OrderBy(icons, [&](const Icon& icon) {
        // Only copies with both the lesson's character and its exact rank go to the front. The
        // same character at another rank is sorted among the rest.
        return std::pair(icon.MasterId != characterId || icon.Rank != rank, LessonKey(icon));
    });
}

void TrainingSelectMaterialSort_FreeTutorialLevelUp::SortArgumentEnumerable(ui::PlacementIcons& icons,
                                                                            DioramaPlacementType type,
                                                                            TrainingType) {
    if (!HasBase(*_currentBase)) {
        // The oldest come first, and LessonKey decides only between icons created at the same
        // time.
        OrderBy(icons, [](const Icon& icon) { return std::pair(icon.CreatedAt, LessonKey(icon)); });
        return;
    }
    const auto trainingType = _trainingType->CurrentTrainingType();
    _sort->SortForBase(icons, type, trainingType);
    if (trainingType != TrainingType::Level) return;
    const auto characterId =
        _mstConst->GetValueString("TUTORIAL_LEVEL_UP_ADD_CHARACTER_ID",
                                  GameConfigParam::DefaultConstTrainingTutorialMaterialCharacterId);
    // Runs after SortForBase and so outranks it: the lesson's character leads, then the other
    // LevelUp materials, then the rest in their order.
    OrderBy(icons, [&](const Icon& icon) { return icon.MasterId != characterId; });
}

}  // namespace game::usecases
