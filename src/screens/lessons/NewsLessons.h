#pragma once

#include "screens/lessons/HomeLesson.h"

namespace game::ui {
struct ITutorialFreeSetter;
}
namespace game::usecases {
class DuelBattleHandlerCache;
}

// Visits like any others, but for something that the player is told once, before the notices.
namespace game::screens {

class CommonMissionPresenter;
class HomeMapUpdates;

class NewsLesson : public HomeLesson {
protected:
    using HomeLesson::HomeLesson;
    Task<> TellTheRest(CancellationToken token);

    Inject<CommonMissionPresenter> _missions;
    Inject<HomeMapUpdates> _mapUpdates;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
};

// Asks for a review in the store. Whatever he answers, he is asked once.
class HomePresenter_TutorialFreeReview final : public NewsLesson {
public:
    HomePresenter_TutorialFreeReview() : NewsLesson({.hasHeader = true}) {}

    Task<> OnStart() override;

protected:
    Task<> Prepare(CancellationToken token) override;
    Task<> Teach(CancellationToken token) override;
};

// Duels have opened.
class HomePresenter_TutorialFreeRotationDuelBattle final : public NewsLesson {
public:
    HomePresenter_TutorialFreeRotationDuelBattle() : NewsLesson({.hasHeader = true}) {}

    Task<> OnStart() override;

protected:
    Task<> Prepare(CancellationToken token) override;
    Task<> Teach(CancellationToken token) override;

private:
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlers;
};

}  // namespace game::screens
