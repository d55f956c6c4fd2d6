/*
 * Builds the icons for everything the player owns and derives two lists from them: possible bases
 * and possible materials. Each kind of entity first refills its own character and ornament lists,
 * then picks the chosen tab, narrows it, and hands both results to SetLists, which sorts and
 * stores them. The two lesson kinds borrow the icon building of the usual entity but keep lists of
 * their own. The getters return what the last update left, so an update has to come before them.
 */
#include "usecases/training/TrainingIconsEntity.h"

#include <algorithm>
#include <unordered_set>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "platform/collection/Sort.h"
#include "ui/common/ILevelUpChecker.h"
#include "usecases/common/FormationCheckers.h"
#include "usecases/training/TrainingSelectMaterialSort.h"

namespace game::usecases {

using data::TrainingType;
using ui::PlacementIcons;

// Throws on other types instead of falling back to one of the lists, so a wrong tab shows up at
// once.
static bool IsCharacter(DioramaPlacementType type) {
    if (type == DioramaPlacementType::Character) return true;
    if (type == DioramaPlacementType::Ornament) return false;
    throw ArgumentOutOfRangeException("Only characters and ornaments are trained");
}

// Searches both kinds, whatever tab is chosen, and the own lists rather than the displayed ones,
// so an icon that a filter hides is still found.
TrainingIconLists::Icon TrainingIconLists::GetUIPlacementIconModel(const std::string& targetUniqueId) const {
    for (const auto* icons : {&_ownCharacterIconModelData, &_ownOrnamentIconModelData}) {
        const auto found = std::ranges::find(*icons, targetUniqueId, &data::UIPlacementIconModel::UniqueId);
        if (found != icons->end()) return *found;
    }
    return nullptr;
}

const PlacementIcons& TrainingIconLists::GetItemIconModelList(DioramaPlacementType placementType) const {
    return IsCharacter(placementType) ? _ownCharacterIconModelData : _ownOrnamentIconModelData;
}

// Takes both lists by value, because callers pass their own lists, and sorting those in place
// would reorder what GetItemIconModelList returns.
void TrainingIconLists::SetLists(PlacementIcons bases, PlacementIcons materials,
                                 DioramaPlacementType selectTabType, TrainingType trainingType) {
    _trainingSelectMaterialSort->SortArgumentEnumerable(bases, selectTabType, trainingType);
    _trainingSelectMaterialSort->SortArgumentEnumerable(materials, selectTabType, trainingType);
    _currentDisplayBaseIconModelData = std::move(bases);
    _currentDisplayMaterialIconModelData = std::move(materials);
}

// Usually

template <class Record>
PlacementIcons TrainingIconsEntity::Icons(const data::OwnedCopies<Record>& copies,
                                          bool grayOutTopRank) const {
    PlacementIcons icons;
    for (const auto& copy : copies.GetAll()) {
        const auto icon = std::make_shared<data::UIPlacementIconModel>(copy);
        // Membership is asked when the icon needs it, not now, so a later change of formation
        // shows without new icons. The id and the checker's pointer are captured by value, since
        // the loop's copy is gone by then.
        icon->GetIsFormationMemberFunc = [checker = Ptr<FormationMemberChecker>(_formationMemberChecker),
                                          id = copy->Id] { return checker->IsFormationMember(id); };
        icon->IsLevelMax =
            _mstMaxLevels->IsLevelMax(icon->VignetteItemType(), copy->Rank, copy->GetRarity(), copy->Level);
        icon->CanRankUp =
            copies.CanRankUp(copy->GetMasterId(), copy->Rank, !copy->CannotUseMaterialForRankUp());
        icon->CanLevelUp = icon->DioramaPlacementType() == DioramaPlacementType::Character
                               ? _levelUpChecker->IsShowCharacterLevelUpBadge(copy->Id)
                               : _levelUpChecker->IsShowOrnamentLevelUpBadge(copy->Id);
        // Only greys the icon out; a copy of the top rank stays in the list.
        icon->IsGrayOut = grayOutTopRank && copy->IsMaxRank();
        icons.push_back(icon);
    }
    return icons;
}
PlacementIcons TrainingIconsEntity::CharacterIcons(bool grayOutTopRank) const {
    return Icons<data::UserCharacter>(*_userCharacters, grayOutTopRank);
}
PlacementIcons TrainingIconsEntity::OrnamentIcons(bool grayOutTopRank) const {
    return Icons<data::UserOrnament>(*_userOrnaments, grayOutTopRank);
}

PlacementIcons TrainingIconsEntity::ForRankUp(PlacementIcons icons, DioramaPlacementType type,
                                              const std::string& baseId, int materialCount) const {
    // Without a base there is nothing to compare with, so the list comes back whole.
    if (baseId.empty()) return icons;
    // The base comes in twice, as baseId and through _currentBase, and both must mean the same
    // one. Otherwise the kind that is kept and the materials that are checked belong to different
    // bases.
    const auto masterId = _currentBase->GetCurrentBaseMasterId();
    std::erase_if(icons, [&](const Icon& icon) {
        // The base's own kind stays even when a copy can't be spent, which also keeps the base
        // itself in the list. Other kinds stay only if the checker accepts them, with favorites
        // not ruled out here.
        return icon->MasterId != masterId &&
               !_trainingRankUpMaterialChecker->CanSetRankUpMaterial(
                   baseId, icon->UniqueId, type, {.IgnoreFavorite = true, .Index = materialCount});
    });
    return icons;
}

void TrainingIconsEntity::UpdateCurrentIconState(DioramaPlacementType selectTabType,
                                                 TrainingType trainingType, const std::string& baseId,
                                                 int materialCount) {
    const bool isRankUp = trainingType == TrainingType::Rank;
    // Both kinds are refilled whatever the tab, because GetUIPlacementIconModel searches both.
    _ownCharacterIconModelData = CharacterIcons(isRankUp);
    _ownOrnamentIconModelData = OrnamentIcons(isRankUp);

    // A copy of the list, so the filters below can't shorten the own list. The icons themselves
    // are shared between all lists.
    auto bases = GetItemIconModelList(selectTabType);
    // Made from the unfiltered list; each list then passes the filter on its own.
    auto materials = isRankUp ? ForRankUp(bases, selectTabType, baseId, materialCount) : bases;
    for (auto* icons : {&bases, &materials}) {
        if (IsCharacter(selectTabType)) {
            ui::FilterUtility::PlacementIconCharacterFilter(*icons);
        } else {
            ui::FilterUtility::PlacementIconOrnamentFilter(*icons);
        }
    }
    SetLists(std::move(bases), std::move(materials), selectTabType, trainingType);
}

// During the lessons

void TrainingIconsEntity_Tutorial::UpdateCurrentIconState(DioramaPlacementType selectTabType,
                                                          TrainingType trainingType,
                                                          const std::string& baseId, int) {
    // Asks the usual entity only for fresh icons and doesn't update its lists. Characters of the
    // top rank are greyed out whatever the training type, ornaments aren't.
    _ownCharacterIconModelData = _entity->CharacterIcons(true);
    _ownOrnamentIconModelData = _entity->OrnamentIcons(false);
    // Must run before the list is read below, so that the surplus copies appear neither as bases
    // nor as materials.
    KeepNewestOfLesson();
    const auto& own = GetItemIconModelList(selectTabType);
    // No filter is applied here. The caller's material count is ignored, and -1 goes to the
    // checker in its place.
    SetLists(own, _entity->ForRankUp(own, selectTabType, baseId, -1), selectTabType, trainingType);
}

void TrainingIconsEntity_Tutorial::KeepNewestOfLesson() {
    const auto characterId = _mstConst->GetValueString("TUTORIAL_RANKUP_ADD_CHARACTER_ID");
    const int rank = _mstConst->GetValue("TUTORIAL_RANKUP_TARGET_RANK");
    PlacementIcons ofLesson;
    for (const auto& icon : _ownCharacterIconModelData) {
        if (icon->MasterId == characterId && icon->Rank == rank) ofLesson.push_back(icon);
    }
    // One more than the rank in the constant. If that rank were 2, three copies would be needed:
    // out of five that match, the newest three stay and the two oldest go.
    const size_t needed = rank + 1;
    // Also keeps the iterator arithmetic below in range, since begin() + needed must not pass the
    // end.
    if (ofLesson.size() <= needed) return;
    StableSort(ofLesson, [](const Icon& a, const Icon& b) { return a->CreatedAt > b->CreatedAt; });
    // Compares pointers, not contents. That works because ofLesson holds the same shared icons as
    // the own list.
    const std::unordered_set<Icon> tooMany(ofLesson.begin() + needed, ofLesson.end());
    std::erase_if(_ownCharacterIconModelData, [&](const Icon& icon) { return tooMany.contains(icon); });
}

// Ignores the base and the count: bases and materials start as the same unfiltered list, and the
// sorting alone sets what comes first.
void TrainingIconsEntity_TutorialFreeLevelUp::UpdateCurrentIconState(DioramaPlacementType selectTabType,
                                                                     TrainingType trainingType,
                                                                     const std::string&, int) {
    _ownCharacterIconModelData = _entity->CharacterIcons(false);
    _ownOrnamentIconModelData = _entity->OrnamentIcons(false);
    const auto& own = GetItemIconModelList(selectTabType);
    SetLists(own, own, selectTabType, trainingType);
}

}  // namespace game::usecases
