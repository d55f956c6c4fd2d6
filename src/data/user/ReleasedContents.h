#pragma once

#include "data/rows/CharacterRows.h"

namespace game::data {

// What a character has at its rank.
struct ExtractCharacterReleasedContents {
    using Releases = std::vector<EnumCharacterRankContent>;

    static const std::string& GetReleasedSkillId(const Releases& releases,
                                                 const CharacterParameter& parameter);
    // Its own board once it is released, else the usual one of its element.
    static std::string GetReleasedDioramaId(const Releases& releases,
                                            const ElementCharacter* elementCharacter,
                                            const std::string& defaultDioramaIdFormat);
};

}  // namespace game::data
