/*
 * Turns ids of owned characters or ornaments into sorted icons, opens details for single ones and
 * tells whether high ranks are among them. Everything starts from a lookup in the player's own
 * copies, and Icons does the same work for both kinds.
 */
#include "usecases/training/AllRankUpConfirmUseCase.h"

#include <algorithm>
#include <tuple>

#include "platform/collection/Sort.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/FormationCheckers.h"

namespace game::usecases {

template <class Shared>
ui::PlacementIcons AllRankUpConfirmUseCase::Icons(const std::vector<Shared>& copies) const {
    ui::PlacementIcons icons;
    for (const auto& copy : copies) {
        const auto icon = std::make_shared<data::UIPlacementIconModel>(copy);
        icon->IsUsed = _formationMemberChecker->IsFormationMember(copy->Id);
        // Captures the flag by value: capturing the shared icon would make it own itself and never
        // be freed.
        icon->GetIsFormationMemberFunc = [isMember = icon->IsUsed] { return isMember; };
        icons.push_back(icon);
    }
    // Negated keys sort downwards: level 50 at rank 1 comes before level 40 at rank 4. Equal level
    // and rank fall back to the rising LibraryNo.
    StableSort(icons,
               By([](const auto& icon) { return std::tuple(-icon->Level, -icon->Rank, icon->LibraryNo); }));
    return icons;
}

ui::PlacementIcons AllRankUpConfirmUseCase::GetPlacementIconModelsFromUserIds(
    const Ids& userIds, AllRankUpItemType itemType) const {
    switch (itemType) {
        case AllRankUpItemType::Character:
            return Icons(_userCharacters->Get(userIds));
        case AllRankUpItemType::Ornament:
            return Icons(_userOrnaments->Get(userIds));
    }
    // Reached only by a value outside the enum.
    return {};
}

AllRankUpConfirmUseCase::Entry AllRankUpConfirmUseCase::GetCharacterDetailByUserId(
    const std::string& userId) const {
    // Ownership is checked first, so the creator isn't asked about copies the player lacks.
    if (!_userCharacters->Get(userId)) return nullptr;
    return _detailEntryModelCreator->CreateForPlacementFromUserId(DioramaPlacementType::Character, userId);
}
AllRankUpConfirmUseCase::Entry AllRankUpConfirmUseCase::GetOrnamentDetailByUserId(
    const std::string& userId) const {
    if (!_userOrnaments->Get(userId)) return nullptr;
    return _detailEntryModelCreator->CreateForPlacementFromUserId(DioramaPlacementType::Ornament, userId);
}

static bool HasRankFour(const auto& copies) {
    // False for an empty list.
    return std::ranges::any_of(copies, [](const auto& copy) { return copy->Rank >= 4; });
}
bool AllRankUpConfirmUseCase::HasCharacterWithRankFourOrMore(const Ids& userIds) const {
    return HasRankFour(_userCharacters->Get(userIds));
}
bool AllRankUpConfirmUseCase::HasOrnamentWithRankFourOrMore(const Ids& userIds) const {
    return HasRankFour(_userOrnaments->Get(userIds));
}

}  // namespace game::usecases
