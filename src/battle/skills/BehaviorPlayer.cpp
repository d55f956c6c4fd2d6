/*
 * Builds the player for a behaviour from its type and id, and holds the steps that players share
 * for their visuals. A character move, for one, looks its visual up with FindVisual when it is
 * made and later hands it to RegisterVisual, which adds effect names and preload counts to the
 * data gathered for a sequence. These additions pile up, so several behaviours can contribute to
 * the same data.
 */
#include "battle/skills/BehaviorPlayer.h"

#include <algorithm>

#include "battle/skills/AdditionalVisual.h"
#include "battle/skills/CharacterMove.h"
#include "battle/skills/ObjectActionPlayer.h"
#include "data/rows/SkillBehaviorRows.h"

namespace game::battle {

void AbstractSkillBehaviorPlayer::SetPreloadFxCount(const data::SkillBehaviorVisualDefinition& visual,
                                                    RegisteredSkillSequenceData& skillSequenceData,
                                                    int preloadCount) {
    constexpr int c_leastHitEffects = 10;
    auto& counts = skillSequenceData.PreloadCountDic;
    if (const auto& effect = visual.Effect.EffectName; !effect.empty()) counts[effect] += preloadCount;
    for (const auto& name : visual.ValidHitFxNames()) {
        // The floor holds for the sum, not for each share: with a count of 3, a new name gets
        // max(10, 0 + 3) = 10, and a second visual with that name brings it to max(10, 10 + 3) =
        // 13.
        counts[name] = std::max(c_leastHitEffects, counts[name] + preloadCount);
    }
}

void AbstractSkillBehaviorPlayer::RegisterVisual(const data::SkillBehaviorVisualDefinition& visual,
                                                 RegisteredSkillSequenceData& skillSequenceData,
                                                 int preloadCount) {
    const auto effects = visual.ValidEffects();
    skillSequenceData.EffectNames.insert(skillSequenceData.EffectNames.end(), effects.begin(), effects.end());
    SetPreloadFxCount(visual, skillSequenceData, preloadCount);
}

data::SkillBehaviorVisualDefinition AbstractSkillBehaviorPlayer::FindVisual(
    ISkillBehaviorMasterManager& masters, const std::string& visualId) {
    if (visualId.empty()) return {};
    return Require(masters.GetSkillBehaviorVisual(visualId), visualId).Visual;
}

Ref<ISkillBehaviorPlayer> SkillBehaviorPlayerFactoryImpl::Create(
    data::SkillBehaviorType skillBehaviorType, const std::string& behaviorId,
    const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager) {
    using Type = data::SkillBehaviorType;
    const auto& masters = skillBehaviorMasterManager;
    switch (skillBehaviorType) {
        case Type::CharacterMove:
            return New<SkillCharacterMoveBehaviorPlayer>(behaviorId, masters, _dependencyResolver);
        case Type::ObjectAction:
            return New<SkillObjectActionBehaviorPlayer>(behaviorId, masters, _dependencyResolver);
        case Type::AdditionalVisual:
            return New<SkillAdditionalVisualBehaviorPlayer>(behaviorId, masters, _dependencyResolver);
    }
    // Each case returns, so this is reached by a value outside the handled types.
    throw ArgumentOutOfRangeException("skillBehaviorType");
}

}  // namespace game::battle
