#pragma once

#include "data/user/OwnedCopies.h"
#include "data/view/DetailEntries.h"
#include "platform/container/Inject.h"
#include "ui/common/VignetteSortFilter.h"

namespace game::usecases {

class DetailEntryModelCreator;
class FormationMemberChecker;

enum class AllRankUpItemType { Character, Ornament };

// What the player is to part with when everybody rises at once.
class AllRankUpConfirmUseCase final : public Object {
public:
    using Ids = std::vector<std::string>;
    using Entry = std::shared_ptr<data::IDetailEntryModel>;

    // The highest first; those that the player doesn't own are left out.
    ui::PlacementIcons GetPlacementIconModelsFromUserIds(const Ids& userIds,
                                                         AllRankUpItemType itemType) const;
    Entry GetCharacterDetailByUserId(const std::string& userId) const;  // none for what he doesn't own
    Entry GetOrnamentDetailByUserId(const std::string& userId) const;
    bool HasCharacterWithRankFourOrMore(const Ids& userIds) const;
    bool HasOrnamentWithRankFourOrMore(const Ids& userIds) const;

private:
    template <class Shared>
    ui::PlacementIcons Icons(const std::vector<Shared>& copies) const;

    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<FormationMemberChecker> _formationMemberChecker;
};

}  // namespace game::usecases
