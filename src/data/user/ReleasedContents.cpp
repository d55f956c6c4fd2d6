/*
 * Picks a character's skill and diorama id from the contents that its rank has released, by
 * searching a plain list of them.
 */
#include "data/user/ReleasedContents.h"

#include <algorithm>

#include "platform/text/Format.h"

namespace game::data {

namespace {
bool Has(const ExtractCharacterReleasedContents::Releases& releases, EnumCharacterRankContent content) {
    return std::ranges::find(releases, content) != releases.end();
}
}  // namespace

const std::string& ExtractCharacterReleasedContents::GetReleasedSkillId(const Releases& releases,
                                                                        const CharacterParameter& parameter) {
    // The enhanced skill is asked for first, so it wins when both are released. The returned
    // reference points into parameter and lives no longer than it.
    if (Has(releases, EnumCharacterRankContent::EnhanceSkill)) return parameter.EnhancedSkillId;
    if (Has(releases, EnumCharacterRankContent::ReleaseSkill)) return parameter.SkillId;
    return parameter.DefaultSkillId;
}

std::string ExtractCharacterReleasedContents::GetReleasedDioramaId(
    const Releases& releases, const ElementCharacter* elementCharacter,
    const std::string& defaultDioramaIdFormat) {
    if (Has(releases, EnumCharacterRankContent::ReleaseVignette)) {
        // A released vignette without an elementCharacter gives an empty id, not the default one.
        return elementCharacter ? elementCharacter->DioramaId : std::string();
    }
    const auto element = elementCharacter ? elementCharacter->ElementType : std::nullopt;
    return Format(defaultDioramaIdFormat, element ? EnumText(*element) : std::string());
}

}  // namespace game::data
