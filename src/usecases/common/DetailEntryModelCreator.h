/*
 * Declares the factory for detail entries and the two interfaces that tell it where something
 * lives. Callers pick a way in by what they know: the id of an owned copy, a master id with or
 * without values, or an item id. Results are shared pointers to the common base IDetailEntryModel,
 * so a caller needs the concrete type to read fields that belong to one kind. The factory has no
 * members beyond its injected sources.
 */
#pragma once

#include "data/rows/PictureBookRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/PlayerGetters.h"
#include "data/view/DetailEntries.h"
#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstCharacters;
class MstItems;
class MstMaxLevels;
class MstOrnaments;
class MstVignetteDeliveryParameters;
}  // namespace game::data

namespace game::usecases {

// Where a character or an ornament lives: in one area, or in the first one.
struct ICharacterHabitGetter {
    virtual ~ICharacterHabitGetter() = default;
    // The default of areaId is taken from the type that the call is made through, so an override
    // with another default would not be heeded here.
    virtual data::HabitResult GetHabit(const std::string& characterId, const std::string& areaId = {}) = 0;
};
struct IOrnamentHabitGetter {
    virtual ~IOrnamentHabitGetter() = default;
    virtual data::HabitResult GetHabit(const std::string& ornamentId, const std::string& areaId = {}) = 0;
};

// Describes anything that the player can obtain for its detail window. Every placement type other than
// Character makes an ornament.
class DetailEntryModelCreator final : public Object {
public:
    using Entry = std::shared_ptr<data::IDetailEntryModel>;

    // Of the player's own; throws when he has none with the id.
    Entry CreateForPlacementFromUserId(DioramaPlacementType dioramaPlacementType,
                                       const std::string& uniqueId) const;
    // Of one that nobody owns.
    Entry CreateForPlacementFromMasterIdWithMax(DioramaPlacementType dioramaPlacementType,
                                                const std::string& masterId,
                                                EnumElementType elementType) const;
    // Takes level before rank. The element matters for characters and is ignored for ornaments.
    Entry CreateForPlacementFromMasterId(DioramaPlacementType dioramaPlacementType,
                                         const std::string& masterId, int level, int rank,
                                         EnumElementType elementType) const;
    Entry CreateForPlacementFromMasterIdWithParameter(DioramaPlacementType dioramaPlacementType,
                                                      const std::string& masterId,
                                                      const data::VignetteDeliveryParameter& parameter) const;
    // Chooses by itemType: characters and ornaments go through their delivery parameter, other
    // types are looked up as items by presentItemId.
    Entry CreateDetailEntryModel(data::EnumItemType itemType, const std::string& presentItemId,
                                 const std::string& vignetteDeliveryParameterId) const;
    Entry CreateForItem(const std::string& masterId, data::EnumItemType itemType, const std::string& name,
                        const std::string& description, const std::string& itemIconName) const;
    // Doesn't fail on an unknown id: the empty item row is described then.
    Entry CreateForItemFromItemId(const std::string& masterId) const;

private:
    // The id is separate from the copy because an unowned one is entered under its master id.
    Entry Describe(const data::UserCharacter& character, const std::string& id) const;
    Entry Describe(const data::UserOrnament& ornament, const std::string& id) const;

    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstMaxLevels> _mstMaxLevels;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::IItemNumGetter> _itemNumGetter;
    Inject<ICharacterHabitGetter> _characterHabitGetter;
    Inject<IOrnamentHabitGetter> _ornamentHabitGetter;
};
using IDetailEntryModelCreator = DetailEntryModelCreator;

}  // namespace game::usecases
