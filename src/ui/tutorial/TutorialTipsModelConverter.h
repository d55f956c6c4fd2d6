#pragma once

#include <vector>

#include "data/rows/GeneralRows.h"
#include "data/view/DialogModels.h"

namespace game::ui {

using TutorialTipsModel = data::TutorialTipsData;

// Makes pages of the player's language out of master rows, in their order.
struct TutorialTipsModelConverter {
    static TutorialTipsModel Convert(const data::TutorialTips& tutorialTips);
    static std::vector<TutorialTipsModel> ConvertList(
        const std::vector<const data::TutorialTips*>& tutorialTips);
};

}  // namespace game::ui
