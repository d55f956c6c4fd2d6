#pragma once

#include "screens/tutorial/TutorialTap.h"

namespace game::ui {
struct ITutorialFreeSetter;
}

namespace game::screens {

class ExplorerTutorialPlayer;
class SearchBonusPresenter;
class TrainingLessonGuide;
class UILayoutSearchBonus;

// The player's first visit. Bound only until he has had it:
// he takes what waits, reads what it is, and goes home.
class SearchBonusPresenter_TutorialFree final : public TutorialTap {
public:
    Task<> Play(Ptr<SearchBonusPresenter> presenter, Ptr<UILayoutSearchBonus> layout) const;

private:
    Inject<TrainingLessonGuide> _guide;
    Inject<ExplorerTutorialPlayer> _explorerTutorialPlayer;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
};

}  // namespace game::screens
