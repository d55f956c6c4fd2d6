/*
 * Hashes names here, so the header needn't include NameHash.h.
 */
#include "framework/settings/BattleLayout.h"

#include "platform/animation/NameHash.h"

namespace game {

int InGame_UILayoutBattle_static::HashOf(const std::string& name) { return NameHash(name); }

}  // namespace game
