#include "battle/skills/BehaviorPlayer.h"

#include <algorithm>

namespace game::battle {

void AbstractSkillBehaviorPlayer::SetPreloadFxCount(const data::SkillBehaviorVisualDefinition& visual,
                                                    RegisteredSkillSequenceData& skillSequenceData,
                                                    int preloadCount) {
    constexpr int c_leastHitEffects = 10;
    auto& counts = skillSequenceData.PreloadCountDic;
    if (const auto& effect = visual.Effect.EffectName; !effect.empty()) counts[effect] += preloadCount;
    for (const auto& name : visual.ValidHitFxNames()) {
        counts[name] = std::max(c_leastHitEffects, counts[name] + preloadCount);
    }
}

Ref<ISkillBehaviorPlayer> SkillBehaviorPlayerFactoryImpl::Create(
    data::SkillBehaviorType skillBehaviorType, const std::string& behaviorId,
    const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager) {
    switch (skillBehaviorType) {
        default:
            throw ArgumentOutOfRangeException("skillBehaviorType");
    }
}

}  // namespace game::battle
