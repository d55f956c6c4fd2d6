/*
 * Writes small counts of the picture book into their labels and switches the icons that go with
 * them; each Setup sets everything anew, so it can be called again with other numbers.
 */
#include "screens/book/PictureBookCounts.h"

#include "data/view/UIUtility.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::screens {

static const ComponentType<UIPictureBookStarCount> s_starCount;
static const ComponentType<UIPictureBookRankCount> s_rankCount;
static const Template<UIPictureBookVignetteCount> s_vignetteCount{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_PictureBookVignetteCount"};

void UIPictureBookStarCount::Setup(int starCount) {
    _startText->SetText(data::UIUtility::NumToString(starCount));
}

void UIPictureBookRankCount::Setup(int rank, int progressCount) {
    _rankText->SetText(std::to_string(rank));
    // With a progress of 3 the stars at 0, 1 and 2 are lit and the rest are switched off.
    int index = 0;
    for (const auto& star : _progressStars) star->SetActive(index++ < progressCount);
}

void UIPictureBookVignetteCount::Setup(int currentCount, int maxCount) {
    _countText->SetText(std::to_string(currentCount) + "/" + std::to_string(maxCount));
    // Exactly one of the two icons shows. A count above the maximum is complete too, and so is
    // 0/0.
    _completeIcon->SetActive(currentCount >= maxCount);
    _incompleteIcon->SetActive(currentCount < maxCount);
}

}  // namespace game::screens
