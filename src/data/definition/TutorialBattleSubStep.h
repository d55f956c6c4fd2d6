#pragma once

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game::data {

// The steps of the first tutorial battle.
ENUM(TutorialBattleSubStep, None, FirstTap, EnemyApproach, EnemyTap, FieldBreakableApproach,
     FieldBreakableBreak, FeverTap, SkillTap, BossAreaApproach);

}  // namespace game::data
