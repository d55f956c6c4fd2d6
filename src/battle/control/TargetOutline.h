#pragma once

#include "battle/parties/PartyInput.h"

namespace game::battle {

// Outlines targets; those that are in the first list alone lose their outline.
struct TargetOutline {
    static void Change(TargetCollection& outlined, const TargetCollection& targets);
    static void End(TargetCollection& outlined) { Change(outlined, {}); }
};

}  // namespace game::battle
