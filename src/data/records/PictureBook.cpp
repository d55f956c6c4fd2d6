/*
 * Decides whether a character or an ornament counts as discovered at a wanted rank and colour.
 * Both checks search Details for one entry that suffices and share the rule for rank and colour;
 * characters must match in element as well.
 */
#include "data/records/PictureBook.h"

#include <algorithm>

#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserPictureBookReward, UserPictureBookVignette, UserPictureBook, UserPictureBookCharacterDetail,
        UserPictureBookCharacter, UserPictureBookOrnamentDetail, UserPictureBookOrnament,
        UserPictureBookProgress)

namespace {
// A coloured variant counts for the plain one too; a detail without the flag never counts.
bool ShowsAtLeast(const auto& detail, int rank, bool colorFlag) {
    // An entry of rank 3 with ColorFlag 1 passes for rank 2 plain, as 1 >= 0, while ColorFlag 0
    // fails for coloured, as 0 >= 1. The flag's presence must be tested before it is dereferenced.
    return detail.Rank >= rank && detail.ColorFlag && *detail.ColorFlag >= (colorFlag ? 1 : 0);
}
}  // namespace

bool UserPictureBookCharacter::IsDiscovered(int rank, bool colorFlag,
                                            std::optional<EnumElementType> elementType) const {
    return std::ranges::any_of(Details, [&](const auto& detail) {
        // One entry has to meet all the conditions by itself. An absent elementType is no
        // wildcard: it matches entries that have no element either.
        return ShowsAtLeast(detail, rank, colorFlag) && detail.ElementType == elementType;
    });
}

bool UserPictureBookOrnament::IsDiscovered(int rank, bool colorFlag) const {
    return std::ranges::any_of(Details,
                               [&](const auto& detail) { return ShowsAtLeast(detail, rank, colorFlag); });
}

}  // namespace game::data
