/*
 * Declares the home lessons that end at a menu tab, built on one base that waits for the tap and
 * opens the screen. One branch announces a newly opened tab, and differs between its lessons only
 * by constructor arguments. The others lead to training or formation, two of them with a gift
 * fetched on the way. How each lesson behaves towards the home screen is set by the flags it
 * passes to HomeLesson.
 */
#pragma once

#include "screens/lessons/HomeLesson.h"
#include "ui/tutorial/UILayoutTutorialFunctionRelease.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace game::data {
class MstConst;
}
namespace game::remote {
class TutorialRemoteLogic;
}
namespace game::ui {
struct ITutorialFreeSetter;
struct IUILoading;
struct IUILockUpdater;
}  // namespace game::ui
namespace game::usecases {
class FreeTeamMenuTutorialOrnamentRequest;
class GrantReceiver;
}  // namespace game::usecases

// Lessons that lead to a tab of the menu, whose screen goes on with them and knows when they are learnt.
namespace game::screens {

class FormationTapShowerForTutorial;
class HomeGuides;
struct IGlobalMenuWireFrame;
struct ITutorialFunctionReleasePlayer;

class TabLesson : public HomeLesson {
protected:
    using Tab = ui::GlobalUICategory;
    using HomeLesson::HomeLesson;

    // Waits for the tap, then opens the tab. If the wait yields no guide, it goes on as usual
    // instead.
    Task<> LeadTo(Tab tab, CancellationToken token);
    // Knows Formation, Training, ExplorerTraining and Gacha; any other tab throws
    // NotSupportedException. A lesson for a new tab needs a case there first.
    void Open(Tab tab) const;

    Inject<HomeGuides> _guides;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
};

// Tells that a tab has opened, and leads there.
class FunctionReleaseLesson : public TabLesson {
protected:
    using Type = ui::TutorialFunctionReleaseType;
    // The story's pointer is kept, not its text, so it must outlive the lesson, as string literals
    // do.
    FunctionReleaseLesson(Type type, Tab tab, const char* story, bool isMapOpen = false)
        : TabLesson({.isMapOpen = isMapOpen, .endsElsewhere = true, .hasHeader = true}),
          _type(type),
          _tab(tab),
          _story(story) {}

    Task<> Teach(CancellationToken token) override;

private:
    // Returns once the player reports the announcement as seen, not when it appears.
    Task<> Announce(CancellationToken token);

    Inject<ITutorialFunctionReleasePlayer> _functionReleasePlayer;
    Inject<ui::IUILockUpdater> _lockUpdater;
    // Picks the announcement, while _tab picks what is unlocked and opened. Nothing checks that
    // the two belong together.
    const Type _type;
    const Tab _tab;
    const char* const _story;  // none for an announcement alone
};
class HomePresenter_TutorialFreeGacha final : public FunctionReleaseLesson {
public:
    HomePresenter_TutorialFreeGacha() : FunctionReleaseLesson(Type::Gacha, Tab::Gacha, "free_guide_gacha") {}
};
class HomePresenter_TutorialFreeFormation final : public FunctionReleaseLesson {
public:
    // The only announcement given with the map open, hence its own handling of portals.
    HomePresenter_TutorialFreeFormation()
        : FunctionReleaseLesson(Type::Formation, Tab::Formation, "free_guide_formation", true) {}
    Task<> OnSelectEventPortal(std::string id) override;
};
class HomePresenter_TutorialFreeExplorerTraining final : public FunctionReleaseLesson {
public:
    // No story: the lesson begins with the announcement.
    HomePresenter_TutorialFreeExplorerTraining()
        : FunctionReleaseLesson(Type::ExplorerTraining, Tab::ExplorerTraining, nullptr) {}
};

// The first training.
class HomePresenter_TutorialFreeLevelUp final : public TabLesson {
public:
    // Only the map flag is set here; the rest keep the defaults of Manner.
    HomePresenter_TutorialFreeLevelUp() : TabLesson({.isMapOpen = false}) {}

protected:
    Task<> Teach(CancellationToken token) override;
};

// Whoever taps a certain island is given somebody to train for it first.
// Until then, the visit is like any other.
class HomePresenter_TutorialFreeRankUp final : public TabLesson {
public:
    HomePresenter_TutorialFreeRankUp() : TabLesson(Manner{}) {}

    Task<> OnStart() override;
    // Compares the island's MainDungeonId with a constant from the master tables. Only a match
    // starts Teach.
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) override;

protected:
    Task<> Teach(CancellationToken token) override;

private:
    // Requests the characters, records the lesson as complete, then hands them to the receiver, in
    // that order.
    Task<> TakeGift(CancellationToken token);
    // Shows loading and blocks touches only if the gift is still under way.
    Task<> AwaitGift(Task<> gift);

    Inject<FormationTapShowerForTutorial> _formationTapShower;
    Inject<remote::TutorialRemoteLogic> _tutorialRemoteLogic;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::IUILoading> _uiLoading;
    Inject<usecases::GrantReceiver> _grantReceiver;
    Inject<data::MstConst> _mstConst;
};

// He has been given him, but hasn't trained him yet.
class HomePresenter_TutorialFreeRankUp_02 final : public TabLesson {
public:
    HomePresenter_TutorialFreeRankUp_02()
        : TabLesson({.isMapOpen = false, .endsElsewhere = true, .hasHeader = true, .alwaysComesIn = true}) {}

protected:
    // No story and no gift here, since those belong to the lesson before; only the tap on the tab
    // is left.
    Task<> Teach(CancellationToken token) override { return LeadTo(Tab::Training, std::move(token)); }
};

// Ornaments for the teams, and a second team.
class HomePresenter_TutorialFreeTeamMenu final : public TabLesson {
public:
    HomePresenter_TutorialFreeTeamMenu()
        : TabLesson({.isMapOpen = false, .endsElsewhere = true, .hasHeader = true, .alwaysComesIn = true}) {}

protected:
    Task<> Teach(CancellationToken token) override;

private:
    Inject<usecases::FreeTeamMenuTutorialOrnamentRequest> _ornamentRequest;
    // Records the lesson as complete once the ornaments have come, and only if the player was led
    // to the tab.
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
};
class HomePresenter_TutorialFreeTeamMenu_02 final : public TabLesson {
public:
    HomePresenter_TutorialFreeTeamMenu_02()
        : TabLesson({.isMapOpen = false, .endsElsewhere = true, .hasHeader = true, .alwaysComesIn = true}) {}

protected:
    // Asks for no ornaments and records nothing itself.
    Task<> Teach(CancellationToken token) override { return LeadTo(Tab::Formation, std::move(token)); }
};

}  // namespace game::screens
