/*
 * Turns rows into pages one by one, with the title and text looked up in the localization and the
 * rest copied as it is.
 */
#include "ui/tutorial/TutorialTipsModelConverter.h"

#include "framework/localization/Localization.h"

namespace game::ui {

TutorialTipsModel TutorialTipsModelConverter::Convert(const data::TutorialTips& tutorialTips) {
    return {Localization::Get(tutorialTips.TitleText), tutorialTips.PageNo, tutorialTips.ImagePath,
            Localization::Get(tutorialTips.TextId)};
}

std::vector<TutorialTipsModel> TutorialTipsModelConverter::ConvertList(
    const std::vector<const data::TutorialTips*>& tutorialTips) {
    std::vector<TutorialTipsModel> pages;
    // Each pointer is followed unchecked, so none may be null.
    for (const auto* tips : tutorialTips) pages.push_back(Convert(*tips));
    return pages;
}

}  // namespace game::ui
