#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "ui/common/VignetteSortFilter.h"

namespace game::ui {

struct ITrainingRankUpUsableChecker {
    virtual ~ITrainingRankUpUsableChecker() = default;
    // Whether it can raise the rank of the one that is being trained.
    virtual bool IsTrainingRankUpUsable(const data::UIPlacementIconModel& model) const = 0;
};
// In the checker's place: outside of the training nothing can.
inline constexpr std::nullptr_t TrainingRankUpUsableCheckerAlwaysFalse = nullptr;

// What a list has its icons show.
struct UIPlacementIconViewModel {
    SortType PrimarySortType = SortType::None;
    SortType SecondarySortType = SortType::None;
    bool IsRankUp = false;
    bool IsLevelUp = false;
    bool IsCheckedFade = true;  // checked icons are dimmed
    Ptr<ITrainingRankUpUsableChecker> TrainingRankUpUsableChecker;
    bool IsResetPagerOffsetNonSummaries = true;
    bool IsCharacterBadgeActive = false;
    bool IsOrnamentBadgeActive = false;

    bool IsTrainingRankUpUsable(const data::UIPlacementIconModel& model) const {
        return TrainingRankUpUsableChecker && TrainingRankUpUsableChecker->IsTrainingRankUpUsable(model);
    }
};
using IUIPlacementIconViewModel = UIPlacementIconViewModel;

}  // namespace game::ui
