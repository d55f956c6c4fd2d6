/*
 * Orders the icons and chooses which ones are listed while a lesson runs. Both sort classes share
 * one stable sort and differ only in the test that marks the icons of the lesson. Both list
 * classes get their icons from the ordinary creator. The free formation pair asks its trigger on
 * every call, so it changes over to the ordinary behaviour without being rebuilt.
 */
#include "screens/formation/TutorialInventory.h"

#include <tuple>

#include "data/master/ConstAccessors.h"
#include "platform/collection/Sort.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::screens {

using data::UIPlacementIconModel;

template <class Test>
static PlacementIcons Sort(PlacementIcons data, Test isOfLesson) {
    // The smallest tuple comes first, and false sorts before true, hence the negated test. Ticks,
    // Level and Rank are negated so that the larger value leads. With equal ticks, Order 3 comes
    // before Order -1.
    const auto place = [&](const UIPlacementIconModel& icon) {
        return std::tuple(!isOfLesson(icon), -icon.CreatedAt.UtcDateTime().Ticks(), icon.Order < 0,
                          icon.Order, -icon.Level, -icon.Rank, icon.LibraryNo);
    };
    StableSort(data, [&](const auto& a, const auto& b) { return place(*a) < place(*b); });
    return data;
}

PlacementIcons FormationSort_Tutorial::SortDefault(PlacementIcons data) const {
    const auto character = _mstConst->GetValueString("TUTORIAL_RANKUP_ADD_CHARACTER_ID");
    // A target of 3 asks for a character of exactly rank 4; the ornament matches at any rank.
    const int rank = _mstConst->GetValue("TUTORIAL_RANKUP_TARGET_RANK") + 1;
    const auto ornament = _mstConst->GetValueString("TUTORIAL_FORMATION_ADD_ORNAMENT_ID");
    return Sort(std::move(data), [&](const UIPlacementIconModel& icon) {
        return (icon.MasterId == character && icon.Rank == rank) || icon.MasterId == ornament;
    });
}

PlacementIcons FormationUIModelCreator_Tutorial::ConvertIconModels(DioramaPlacementType type) const {
    if (type == DioramaPlacementType::Ornament) return ConvertOrnamentIconModels();
    return type == DioramaPlacementType::Character ? ConvertCharacterIconModels() : PlacementIcons();
}

PlacementIcons FormationSort_TutorialFreeFormation::SortDefault(PlacementIcons data) const {
    if (_tutorialFreeTrigger->IsCompleteFreeFormationEnd()) return _base->SortDefault(std::move(data));
    // No icon passes this test, so the first key ties and the time of creation decides.
    return Sort(std::move(data), [](const UIPlacementIconModel&) { return false; });
}

PlacementIcons FormationUIModelCreator_TutorialFreeFormation::ConvertIconModels(
    DioramaPlacementType type) const {
    return _tutorialFreeTrigger->IsCompleteFreeFormationEnd()
               ? _base->ConvertIconModels(type)
               : FormationUIModelCreator_Tutorial::ConvertIconModels(type);
}

}  // namespace game::screens
