/*
 * Holds the parts of the tuning parameters that need a search, localized text or rounding. The
 * lookups return copies and fall back to a default entry when nothing matches.
 */
#include "framework/settings/GameConfigParam.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "platform/text/Format.h"

namespace game {

EnemyAIOverrideParam EnemyAIOverrideParamExtension::GetParam(std::span<const EnemyAIOverrideParam> params,
                                                             EnumSkillKind skillKind) {
    const auto found = std::ranges::find_if(
        params, [&](const auto& param) { return param.IsValid() && param.SkillKind == skillKind; });
    return found == params.end() ? EnemyAIOverrideParam() : *found;
}

GameConfigParam::ComboParam GameConfigParam::FindCombParam(int comboCount) {
    using enum ComboEvalulationType;
    static constexpr ComboParam s_comboParams[] = {
        {None, 0}, {Good, 10}, {Great, 20}, {Excellent, 30}, {Marvelous, 50}};
    ComboParam found = s_comboParams[0];
    for (const auto& param : s_comboParams) {
        // Thresholds ascend, so the last one reached wins: 25 passes 10 and 20 and gives Great.
        if (param.ComboCount <= comboCount) found = param;
    }
    return found;
}

std::string GameConfigParam::GetDamageRateText(int comboCount) {
    if (comboCount < 10) return {};
    const auto ownWords = Localization::Get("combo_damage");
    return FormatLeniently(ownWords.empty() ? "+{0}% damage" : ownWords, GetDamagePercentage(comboCount));
}

int GameConfigParam::Status_CalcTrainingCoin(int64_t trainingExp) {
    // Rounds down to a multiple of 8, below zero too: 20 becomes 16 and gives 20 coins, -3 becomes
    // -8 and gives -10.
    return static_cast<int>((trainingExp - (trainingExp % 8 + 8) % 8) / 8 * 10);
}

}  // namespace game
