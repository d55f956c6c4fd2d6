#pragma once

#include "data/records/Enumerations.h"
#include "platform/task/Cancellation.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/GlobalUIPresenters.h"

// How screens carry the tutorials forward, and what the tutorials lock on them.
namespace game::ui {

struct ITutorialSetter {
    virtual ~ITutorialSetter() = default;
    // At once; that the server is told may fail without anybody noticing.
    virtual Task<> SetCurrentTutorialId(TutorialEvent tutorialEvent, CancellationToken token = {}) = 0;
};
struct ITutorialFreeSetter {
    virtual ~ITutorialFreeSetter() = default;
    // At once; fails when the server can't be told.
    virtual Task<> CompleteFreeTutorial(data::EnumTutorialFree tutorial, bool isIgnoreErrorWindow,
                                        CancellationToken token = {}) = 0;
    virtual void UpdateTutorialFreeStatus(data::EnumTutorialFree tutorial, bool isComplete) = 0;
};
struct ITutorialGachaCharacterGetter {
    virtual ~ITutorialGachaCharacterGetter() = default;
    virtual std::string GetTutorialGachaMasterCharacterId() const = 0;
};
struct ITutorialUnderCloudDungeonGetter {
    virtual ~ITutorialUnderCloudDungeonGetter() = default;
    virtual std::string GetTutorialUserCloudDungeonId() const = 0;
};

// Screens register what can be locked, each time in place of what the same call had registered before.
struct IUILockRegister {
    template <class T>
    using Items = std::vector<Ptr<T>>;

    virtual ~IUILockRegister() = default;
    virtual void RegisterGlobalUI(Items<IGlobalMenuItemLockable> items) = 0;
    virtual void RegisterHeader(Ptr<ILockable> wholeHeader, Ptr<ILockable> headerPlusButton) = 0;
    virtual void RegisterContents(Items<IHomeContentsLockable> items) = 0;
    virtual void RegisterBattle(Ptr<ILockable> battleMenu, Ptr<ILockable> battleAuto,
                                Ptr<ILockable> battleRetire) = 0;
    virtual void RegisterWorldMap(Ptr<ILockable> popupQuest) = 0;
    virtual void RegisterDungeonLabel(Ptr<ILockable> dungeonLabel) = 0;
};
struct IUILockUpdater {
    virtual ~IUILockUpdater() = default;
    virtual void UnLockGlobalUI(GlobalUICategory category) = 0;
    virtual void UnLockForTutorial() = 0;  // as the progress says now
    [[nodiscard]] virtual AutoReleaseHandle SetLockBattleRetire() = 0;
};

}  // namespace game::ui
