#pragma once

#include <array>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/math/Bounds.h"

namespace game::data {
enum class CharacterSize : int32_t;
}

namespace game::world {

// The body of a character, without its scale.
struct CharacterCapsule {
    float Radius = 0;
    float Height = 0;
    Vector3 Center;
    float SkinWidth = 0;
};

// How large characters are, and texts about them.
struct CharacterUtility {
    static float GetCharacterRadius(const Vector3& size);
    static Vector3 GetCharacterGroundPosition(const CharacterCapsule& capsule, const Vector3& position,
                                              const Vector3& localScale);
    static float GetCharacterHitRadius(const CharacterCapsule& capsule, const Vector3& localScale);
    static float GetCharacterHeight(const CharacterCapsule& capsule, const Vector3& localScale);
    static Bounds GetQuasiBoundsFromGroundBaseSize(const Vector3& groundPosition, const Vector3& size);
    static float GetCharaScaleSize(std::optional<data::CharacterSize> size);

    // Between blanks, commas and "|".
    static bool ExistsKeyword(std::string_view text, std::string_view keyword);
    static std::string ConvertBonusRateToString(double rate);  // 1.25 is 25 more of a hundred
};

// How many characters of each next rank a set gives when those of one rank are merged upwards: two of the
// first rank make one, three of the second, and so on. By rank from 1 to 5; the last is always 0.
struct RankUpCalculator {
    using GetRank = std::function<int(const std::string& characterId)>;
    static std::array<int, 5> CalculateCountByRank(const std::string& baseCharacterId,
                                                   std::span<const std::string> materialCharacterIds,
                                                   const GetRank& getRank);
};

}  // namespace game::world
