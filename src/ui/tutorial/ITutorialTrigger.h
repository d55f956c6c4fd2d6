#pragma once

#include "platform/record/Enum.h"

namespace game::ui {

// The steps of the first hour.
ENUM(TutorialEvent, INTRO_START_TUTORIAL, INTRO_START_BATTLE, INTRO_START_EPILOGUE, INTRO_START_DOWNLOAD,
     INTRO_ENTER_NAME, MAIN_START_WORLD, MAIN_DUNGEON_1_1_VERSION_2, MAIN03_END_TUTORIAL_STORY_VERSION_2,
     MAIN03_END_TUTORIAL_VERSION_2);

// At which step the player stands.
struct ITutorialTrigger {
    virtual ~ITutorialTrigger() = default;
    virtual bool IsIntroduction() const = 0;
    virtual bool IsDownload() const = 0;
    virtual bool IsMembershipForm() const = 0;
    virtual bool IsMain01_01_01() const = 0;
    virtual bool IsMain02_01() const = 0;
    virtual bool IsMain02_02() const = 0;
    virtual bool IsMain03_End() const = 0;
    virtual bool IsTutorialCompleted() const = 0;
    virtual bool IsTargetTutorialAchieved(TutorialEvent tutorialEvent) const = 0;  // or a later one
};

}  // namespace game::ui
