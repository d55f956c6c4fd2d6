/*
 * Derives ready-to-use values from the texts of skill definitions: numbers, hashes of motion
 * names, and lists of the effect names that are filled in.
 */
#include "data/definition/SkillDefinitions.h"

#include <algorithm>

#include "platform/animation/NameHash.h"
#include "platform/text/Number.h"

namespace game::data {

// Weight and InvokeCount read the same text but fall back differently: one that is no number gives
// weight 0, yet one invocation.
int SkillSequenceSelectDefinition::Weight() const { return TryParse<int>(_value0).value_or(0); }
int SkillSequenceSelectDefinition::InvokeCount() const { return TryParse<int>(_value0).value_or(1); }

int SkillBehaviorVisualDefinition::CharacterMotionHash() const { return NameHash(CharacterMotionName); }
int SkillBehaviorVisualDefinition::PreCharacterMotionHash() const { return NameHash(PreCharacterMotionName); }
int SkillBehaviorVisualDefinition::PostCharacterMotionHash() const {
    return NameHash(PostCharacterMotionName);
}

std::vector<std::string> SkillBehaviorVisualDefinition::ValidEffects() const {
    std::vector<std::string> names;
    // Doubles stay: one name used for both the big and the small hit effect is listed twice.
    for (const auto* name : {&Effect.EffectName, &HitEffectBigName, &HitEffectSmallName,
                             &CriticalEffectBigName, &CriticalEffectSmallName}) {
        if (!name->empty()) names.push_back(*name);
    }
    return names;
}

std::vector<std::string> SkillBehaviorVisualDefinition::ValidHitFxNames() const {
    std::vector<std::string> names;
    for (const auto* name :
         {&HitEffectBigName, &HitEffectSmallName, &CriticalEffectBigName, &CriticalEffectSmallName,
          &CharacterMotionEffectName, &PreCharacterMotionEffectName, &PostCharacterMotionEffectName}) {
        // Here each name is listed once, at its first place; the search is linear, over seven
        // names at most.
        if (!name->empty() && std::ranges::find(names, *name) == names.end()) names.push_back(*name);
    }
    return names;
}

}  // namespace game::data
