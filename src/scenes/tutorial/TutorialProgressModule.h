/*
 * Keeps one player's tutorial progress and serves it through many small interfaces, so that
 * screens, the login and the UI each see just the part they need. The main tutorial is a single
 * current step, while the free ones are separate flags that can be completed independently. Both
 * feed the locks of the items that screens register. Whoever changes the progress must call
 * UnLockForTutorial afterwards if the visible items are to follow.
 */
#pragma once

#include <map>

#include "platform/container/Inject.h"
#include "remote/account/LoginStores.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::data {
class MstConst;
class MstTutorials;
class UserCharacters;
class UserDungeons;
class UserManager;
}  // namespace game::data
namespace game::remote {
class TutorialRemoteLogic;
}
namespace game::services {
struct IBasicAnalyzer;
struct IInviteAnalyzer;
}  // namespace game::services

namespace game::scenes {

// How far the player has come through the tutorials, and which menus and buttons are open because of it.
class TutorialProgressModule final
    : public Object,
      public Implements<ui::ITutorialTrigger, ui::ITutorialSetter, remote::ITutorialStatusSetter,
                        ui::ITutorialFreeTrigger, ui::ITutorialFreeSetter, ui::IUILockRegister,
                        ui::IUILockUpdater, ui::ITutorialGachaCharacterGetter,
                        ui::ITutorialUnderCloudDungeonGetter> {
public:
    using Event = ui::TutorialEvent;

    // The step
    bool IsTargetTutorial(Event step) const;
    // True for the steps that the master table counts as reached from the current one, whereas
    // IsTargetTutorial wants exactly the current one.
    bool IsTargetTutorialAchieved(Event step) const override;
    bool IsTargetTutorialFinished(Event step) const;  // it lies behind the player
    bool IsIntroduction() const override;
    bool IsDownload() const override { return IsTargetTutorial(Event::INTRO_START_DOWNLOAD); }
    bool IsMembershipForm() const override { return IsTargetTutorial(Event::INTRO_ENTER_NAME); }
    bool IsMain01_01_01() const override { return IsTargetTutorial(Event::MAIN_START_WORLD); }
    bool IsMain02_01() const override { return IsTargetTutorial(Event::MAIN_DUNGEON_1_1_VERSION_2); }
    // Reaching this step is also what lifts the general lock in UnLockForTutorial.
    bool IsMain02_02() const override { return IsTargetTutorial(Event::MAIN03_END_TUTORIAL_STORY_VERSION_2); }
    bool IsMain03_End() const override { return IsTargetTutorial(Event::MAIN03_END_TUTORIAL_VERSION_2); }
    // The tutorial counts as completed while the current step is exactly the last one.
    bool IsTutorialCompleted() const override { return IsMain03_End(); }
    Task<> SetCurrentTutorialId(Event step, CancellationToken token) override;
    void UpdateTutorialStatus(const std::optional<data::TutorialStatus>& status) override;
    // Empty until UpdateTutorialStatus has brought a status that contains it.
    std::string GetTutorialGachaMasterCharacterId() const override { return _gachaCharacterId; }
    std::string GetTutorialUserCloudDungeonId() const override { return _underCloudQuestId; }

    // Free tutorials
    bool IsActiveFreeTutorial(Free tutorial) const override;
    // A tutorial without an entry counts as not complete.
    bool IsCompleteFreeTutorial(Free tutorial) const override;
    Task<> CompleteFreeTutorial(Free tutorial, bool isIgnoreErrorWindow, CancellationToken token) override;
    // Changes the local flag alone; CompleteFreeTutorial also tells the server.
    void UpdateTutorialFreeStatus(Free tutorial, bool isComplete) override { _free[tutorial] = isComplete; }
    bool CanSeeRankUpFreeTutorial() const;  // the player owns a character twice, both of the first rank

    // Locks
    void RegisterGlobalUI(Items<ui::IGlobalMenuItemLockable> items) override;
    void RegisterHeader(Ptr<ui::ILockable> wholeHeader, Ptr<ui::ILockable> headerPlusButton) override;
    void RegisterContents(Items<ui::IHomeContentsLockable> items) override;
    void RegisterBattle(Ptr<ui::ILockable> battleMenu, Ptr<ui::ILockable> battleAuto,
                        Ptr<ui::ILockable> battleRetire) override;
    // Items are registered per screen, and a new registration replaces the previous one of the
    // same kind.
    void RegisterWorldMap(Ptr<ui::ILockable> popupQuest) override;
    void RegisterDungeonLabel(Ptr<ui::ILockable> dungeonLabel) override;
    void UnLockGlobalUI(ui::GlobalUICategory category) override;
    // Can be called at any time and repeatedly, since it derives the locks from the progress and
    // not from their former state.
    void UnLockForTutorial() override;
    // The button stays locked by this until the returned handle is released, so the caller has to
    // keep it.
    AutoReleaseHandle SetLockBattleRetire() override;

private:
    // Takes the key of a master constant, not a dungeon id; the id is the second argument.
    bool IsClearMainDungeon(const char* constant, const char* otherwise) const;
    void LockAll(bool isLocked) const;
    void LockForFreeTutorials() const;

    Inject<data::MstTutorials> _mstTutorials;
    Inject<data::MstConst> _mstConst;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserManager> _userManager;
    Inject<remote::TutorialRemoteLogic> _tutorialRemoteLogic;
    Inject<services::IBasicAnalyzer> _basicAnalyzer;
    Inject<services::IInviteAnalyzer> _inviteAnalyzer;

    // Kept as text, so a step that the enum doesn't know can still be stored.
    std::string _currentTutorialId;  // the name of a step; empty before the server has told it
    std::string _gachaCharacterId;
    std::string _underCloudQuestId;
    // A missing entry means the same as false.
    std::map<Free, bool> _free;  // true: complete

    // Null until the screen in question registers, and empty again when it has gone, so they are
    // reached through SetLock, which checks.
    Ptr<ui::ILockable> _wholeHeader, _headerPlusButton, _popupQuest, _dungeonLabel;
    Ptr<ui::ILockable> _battleMenu, _battleAuto, _battleRetire;
    Items<ui::IHomeContentsLockable> _homeContents;
    Items<ui::IGlobalMenuItemLockable> _globalMenu;
};

}  // namespace game::scenes
