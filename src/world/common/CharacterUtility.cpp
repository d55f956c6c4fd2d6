/*
 * Computes sizes and positions of characters from their capsule or box, matches keywords, formats
 * bonus rates and counts merges by rank. The functions keep no state, and results depend on the
 * arguments, apart from the localized text.
 */
#include "world/common/CharacterUtility.h"

#include <algorithm>

#include "data/rows/CharacterRows.h"
#include "framework/localization/Localization.h"
#include "platform/math/Rounding.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

namespace game::world {

float CharacterUtility::GetCharacterRadius(const Vector3& size) { return std::max(size.x, size.z) * 0.5f; }

Vector3 CharacterUtility::GetCharacterGroundPosition(const CharacterCapsule& capsule, const Vector3& position,
                                                     const Vector3& localScale) {
    // A capsule lower than its two radii is a sphere, hence the maximum. With radius 0.5, height 2
    // and centre 1 this is 0, so the position rises by the skin width alone; with centre 0 it is
    // 1, times the scale.
    const float lowest = std::max(capsule.Radius, capsule.Height * 0.5f) - capsule.Center.y;
    return {position.x, position.y + localScale.y * lowest + capsule.SkinWidth, position.z};
}
float CharacterUtility::GetCharacterHitRadius(const CharacterCapsule& capsule, const Vector3& localScale) {
    return localScale.y * capsule.Radius + capsule.SkinWidth;
}
float CharacterUtility::GetCharacterHeight(const CharacterCapsule& capsule, const Vector3& localScale) {
    return localScale.y * std::max(capsule.Height, 2 * capsule.Radius);
}

Bounds CharacterUtility::GetQuasiBoundsFromGroundBaseSize(const Vector3& ground, const Vector3& size) {
    return Bounds::FromSize({ground.x, ground.y + size.y * 0.5f, ground.z}, size);
}

float CharacterUtility::GetCharaScaleSize(std::optional<data::CharacterSize> size) {
    // An absent size equals neither constant and ends at 1.
    if (size == data::CharacterSize::M) return 1.2f;
    if (size == data::CharacterSize::L) return 1.4f;
    return 1;
}

bool CharacterUtility::ExistsKeyword(std::string_view text, std::string_view keyword) {
    if (keyword.empty()) return false;
    // Whole pieces are compared: "boss" is not found in "bossy", and a keyword that contains a
    // separator never matches.
    const auto pieces = SplitAny(text, " ,|");
    return std::ranges::find(pieces, keyword) != pieces.end();
}

std::string CharacterUtility::ConvertBonusRateToString(double rate) {
    // Rounded before the subtraction, so 1.254 gives 25. A rate between 0 and 1 gives a negative
    // number, 0.5 being -50.
    return Localization::Get("event_item_rate", rate <= 0 ? 0 : (RoundHalfToEven(rate, 2) - 1) * 100);
}

std::array<int, 5> RankUpCalculator::CalculateCountByRank(const std::string& baseCharacterId,
                                                          std::span<const std::string> materialCharacterIds,
                                                          const GetRank& getRank) {
    std::array<int, 5> counts{}, merged{};
    const auto count = [&](const std::string& id) {
        const int rank = getRank(id);
        // Characters of a rank outside 1 to 5 are left out.
        if (rank >= 1 && rank <= 5) ++counts[static_cast<size_t>(rank - 1)];
    };
    count(baseCharacterId);
    for (const auto& id : materialCharacterIds) count(id);
    // Goes upwards because merged characters count again in the next rank. Four of rank 1 and two
    // of rank 2 give 4 / 2 = 2, then (2 + 2) / 3 = 1, then 1 / 4 = 0.
    for (size_t i = 0; i + 1 < counts.size(); ++i) {
        merged[i] = counts[i] / static_cast<int>(i + 2);
        counts[i + 1] += merged[i];
    }
    return merged;
}

}  // namespace game::world
