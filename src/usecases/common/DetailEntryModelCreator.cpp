/*
 * Builds the entries that a detail window shows, from an owned copy, a master id or a plain item.
 * The ways for characters and ornaments end in one of the two Describe overloads, which carry the
 * values of a UserCharacter or UserOrnament into the entry. What nobody owns is first made as a
 * temporary copy of that kind and described under its master id, so owned and unowned ones share
 * the same calculations. Items take a separate way through CreateForItem.
 */
#include "usecases/common/DetailEntryModelCreator.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/master/OrnamentBuffs.h"
#include "platform/object/Exception.h"

namespace game::usecases {

using Entry = DetailEntryModelCreator::Entry;

Entry DetailEntryModelCreator::CreateForPlacementFromUserId(DioramaPlacementType dioramaPlacementType,
                                                            const std::string& uniqueId) const {
    // A character id that isn't found goes on to the throw and is not tried as an ornament: the
    // else belongs to the type check.
    if (dioramaPlacementType == DioramaPlacementType::Character) {
        if (const auto character = _userCharacters->Get(uniqueId)) return Describe(*character, uniqueId);
    } else if (const auto ornament = _userOrnaments->Get(uniqueId)) {
        return Describe(*ornament, uniqueId);
    }
    throw KeyNotFoundException("The player doesn't own " + uniqueId);
}

Entry DetailEntryModelCreator::CreateForPlacementFromMasterIdWithMax(
    DioramaPlacementType dioramaPlacementType, const std::string& masterId,
    EnumElementType elementType) const {
    const bool isCharacter = dioramaPlacementType == DioramaPlacementType::Character;
    const auto type =
        isCharacter ? data::EnumVignetteItemType::Character : data::EnumVignetteItemType::Ornament;
    // The character row is dereferenced at once, so masterId has to exist in the master data. The
    // rarity then decides both limits below.
    const int rarity =
        isCharacter ? _mstCharacters->Get(masterId)->Rarity : _mstOrnaments->GetRarity(masterId);
    const int rank = _mstMaxLevels->GetMaxRank(type, rarity);
    const int level = _mstMaxLevels->GetMaxLevel(type, rarity);
    // Level goes before rank in this call, while rank comes first in UserCharacter::Create; both
    // are ints, so a swap would compile unnoticed.
    return CreateForPlacementFromMasterId(dioramaPlacementType, masterId, level, rank, elementType);
}

Entry DetailEntryModelCreator::CreateForPlacementFromMasterId(DioramaPlacementType dioramaPlacementType,
                                                              const std::string& masterId, int level,
                                                              int rank, EnumElementType elementType) const {
    // Ornaments leave elementType unused here, and their remaining fields keep the defaults. The
    // master id serves as the unique id, since there is no owned copy.
    if (dioramaPlacementType != DioramaPlacementType::Character) {
        return Describe(data::UserOrnament{.OrnamentId = masterId, .Rank = rank, .Level = level}, masterId);
    }
    return Describe(data::UserCharacter::Create(masterId, rank, {}, level, elementType), masterId);
}

Entry DetailEntryModelCreator::CreateForPlacementFromMasterIdWithParameter(
    DioramaPlacementType dioramaPlacementType, const std::string& masterId,
    const data::VignetteDeliveryParameter& parameter) const {
    // What nobody has described arrives as everything begins.
    const int rank = std::max(parameter.Rank, 1), level = std::max(parameter.Level, 1);
    // With Rank 0 and Level 12 the copy gets rank 1 and level 12. Unlike
    // CreateForPlacementFromMasterId, this way gives an ornament its element, and both kinds their
    // colour flag.
    if (dioramaPlacementType != DioramaPlacementType::Character) {
        return Describe(data::UserOrnament{.ElementType = parameter.Element(),
                                           .OrnamentId = masterId,
                                           .Rank = rank,
                                           .Level = level,
                                           .ColorFlag = parameter.ColorFlag},
                        masterId);
    }
    return Describe(
        data::UserCharacter::Create(masterId, rank, {}, level, parameter.Element(), parameter.ColorFlag),
        masterId);
}

Entry DetailEntryModelCreator::CreateDetailEntryModel(data::EnumItemType itemType,
                                                      const std::string& presentItemId,
                                                      const std::string& vignetteDeliveryParameterId) const {
    // Plain items are described without a delivery parameter, so the third argument is ignored for
    // them.
    if (itemType != data::EnumItemType::Character && itemType != data::EnumItemType::Ornament)
        return CreateForItemFromItemId(presentItemId);
    return CreateForPlacementFromMasterIdWithParameter(
        itemType == data::EnumItemType::Character ? DioramaPlacementType::Character
                                                  : DioramaPlacementType::Ornament,
        presentItemId,
        _mstVignetteDeliveryParameters->Get(vignetteDeliveryParameterId, itemType, presentItemId));
}

Entry DetailEntryModelCreator::CreateForItem(const std::string& masterId, data::EnumItemType itemType,
                                             const std::string& name, const std::string& description,
                                             const std::string& itemIconName) const {
    // The number is fetched by masterId alone; name, description and icon are taken as the caller
    // gives them.
    return std::make_shared<data::ItemDetailEntryModel>(masterId, itemType, name, description, itemIconName,
                                                        _itemNumGetter->Create(masterId));
}

Entry DetailEntryModelCreator::CreateForItemFromItemId(const std::string& masterId) const {
    const auto* found = _mstItems->Get(masterId);
    // An unknown id is described by the empty row instead of failing. A row without a type counts
    // as Coin, and the entry keeps the id that was asked for.
    const auto& item = found ? *found : data::Item::Empty;
    return CreateForItem(masterId, item.ItemType.value_or(data::EnumItemType::Coin), item.LocalizeName(),
                         item.LocalizeDesc(), item.IconId);
}

Entry DetailEntryModelCreator::Describe(const data::UserCharacter& character, const std::string& id) const {
    auto entry = std::make_shared<data::CharacterDetailEntryModel>();
    entry->CharacterVariant = character.CharacterVariant();
    // These are addresses, so the data behind them has to outlive the entry. The character itself
    // may be a temporary, as in CreateForPlacementFromMasterId, and must not be pointed into.
    entry->Diorama = &character.DioramaMasterData();
    entry->Skill = &character.SkillMasterData();
    entry->Rank = character.Rank;
    entry->Exp = character.Exp;
    entry->LevelUpExp = character.LevelUpExp();
    entry->Level = character.Level;
    entry->MaxLevel = character.MaxLevel();
    entry->HP = character.CalcMaxHP();
    entry->Attack = character.CalcAttack();
    entry->Defense = character.CalcDefense();
    entry->Speed = character.CalcSpeed();
    entry->Wisdom = character.CalcWisdom();
    entry->Luck = character.CalcLuck();
    entry->IsReinforceCharacter = character.IsReinforceCharacter();
    entry->Habit = _characterHabitGetter->GetHabit(character.CharacterId);
    entry->UniqueCharacterId = id;
    entry->IsFavorite = character.Favorite();
    entry->IsColorDiff = character.ColorFlag;
    return entry;
}

Entry DetailEntryModelCreator::Describe(const data::UserOrnament& ornament, const std::string& id) const {
    using Buffs = data::OrnamentBuffsExtension;
    const auto& row = ornament.MasterData();
    // The row's trigger parameter becomes a condition first, because the additional buffs below
    // are worked out against it.
    const auto condition =
        data::OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(row.AdditionalBuffTriggerParam);
    // Both buff lookups read the ornament through this one object, so they start from the same
    // values.
    const data::IUserRawOrnamentBuff copy(ornament);

    auto entry = std::make_shared<data::OrnamentDetailEntryModel>();
    entry->OrnamentVariant = ornament.OrnamentVariant();
    entry->Ornament = &row;
    entry->Rank = ornament.Rank;
    entry->Exp = ornament.Exp;
    entry->LevelUpExp = ornament.LevelUpExp();
    entry->Level = ornament.Level;
    entry->MaxLevel = ornament.MaxLevel();
    entry->Buffs = Buffs::GetBuffWithTalent(copy);
    entry->AddtionalBuffs = Buffs::GetAdditionalBuffWithTalent(copy, condition);
    entry->Habit = _ornamentHabitGetter->GetHabit(ornament.OrnamentId);
    entry->UniqueOrnamentId = id;
    entry->IsFavorite = ornament.Favorite();
    return entry;
}

}  // namespace game::usecases
