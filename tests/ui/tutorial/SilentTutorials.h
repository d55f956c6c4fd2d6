#pragma once

#include "platform/object/Implements.h"
#include "ui/tutorial/ITutorialTrigger.h"

namespace game::ui {

// The tutorials lie behind the player.
struct SilentTutorials : Implements<ITutorialTrigger> {
    bool IsIntroduction() const override { return false; }
    bool IsDownload() const override { return false; }
    bool IsMembershipForm() const override { return false; }
    bool IsMain01_01_01() const override { return false; }
    bool IsMain02_01() const override { return false; }
    bool IsMain02_02() const override { return false; }
    bool IsMain03_End() const override { return true; }
    bool IsTutorialCompleted() const override { return true; }
    bool IsTargetTutorialAchieved(TutorialEvent) const override { return true; }
};

}  // namespace game::ui
