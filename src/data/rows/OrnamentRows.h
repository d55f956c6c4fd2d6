/*
 * Rows for ornaments and items, the small variants that refer to them by id, and the rule that
 * wakes an ornament's additional buffs. An ornament is loaded as ids and names, then Buildup
 * derives its typed trigger once. A caller describes a character in a condition parameter and
 * passes it with a rank. The ornament compares it with the trigger and returns pointers to buffs,
 * or none. Variants hold no copy of the master row and look it up when asked.
 */
#pragma once

#include "data/rows/CharacterRows.h"

// Ornaments and items, and what names a reward.
namespace game::data {

// A declaration is enough, since the rows here hold pointers to buffs and never look inside one.
struct Buff;

ENUM(EnumTriggerType, None, Character, DioramaElement, SkillId);

// What wakes the additional buffs of an ornament.
struct OrnamentAdditionalBuffTriggerParam {
    EnumTriggerType TriggerType = EnumTriggerType::None;
    std::string CharacterId;
    EnumElementType ElementType = EnumElementType::Unknown;  // Unknown: any
    std::string SkillId;

    // Tells just that there is a trigger; the id or element that goes with the type is not
    // checked.
    bool IsValid() const { return TriggerType != EnumTriggerType::None; }
};

// What a character offers an ornament that stands beside it.
struct OrnamentAdditionalBuffConditionParam {
    std::string CharacterId;
    EnumElementType ElementType = EnumElementType::Unknown;
    std::string SkillId;

    // One filled field is enough, so a condition with a skill id and nothing else is valid.
    bool IsValid() const {
        return !CharacterId.empty() || ElementType != EnumElementType::Unknown || !SkillId.empty();
    }
};

// Holds no state; both functions work on their arguments alone.
struct OrnamentAdditionalBuffConditionParamExtension {
    static bool IsMatch(const OrnamentAdditionalBuffTriggerParam& trigger,
                        const OrnamentAdditionalBuffConditionParam& condition);
    // The reverse of IsMatch: from a trigger, a condition that would satisfy it.
    static OrnamentAdditionalBuffConditionParam ToMatchCondition(
        const OrnamentAdditionalBuffTriggerParam& trigger);
};

// A piece that stands beside characters and strengthens them, the more the higher its rank.
struct Ornament {
    std::optional<EnumTrainingType> TrainingType;
    std::string OrnamentId;
    std::string ModelName;
    std::string ColorModelName;
    int Rarity = 0;
    // Stored as a number, which Element() casts without a range check.
    int ElementType = 0;
    // The buffs of rank 1. Higher ranks have lists of their own below, which replace this one
    // rather than add to it.
    std::vector<std::string> BuffIds;
    // The rank 1 list of the buffs that need the trigger; the lists by rank below follow the same
    // pattern.
    std::vector<std::string> AdditionalBuffIds;
    std::vector<std::string> EnhancedBuffIdsRank2;
    std::vector<std::string> AdditionalBuffIdsRank2;
    std::vector<std::string> EnhancedBuffIdsRank3;
    std::vector<std::string> AdditionalBuffIdsRank3;
    std::vector<std::string> EnhancedBuffIdsRank4;
    std::vector<std::string> AdditionalBuffIdsRank4;
    std::vector<std::string> EnhancedBuffIdsRank5;
    std::vector<std::string> AdditionalBuffIdsRank5;
    std::vector<std::string> EnhancedBuffIdsRank6;
    std::vector<std::string> AdditionalBuffIdsRank6;
    std::vector<std::string> EnhancedBuffIdsRank7;
    std::vector<std::string> AdditionalBuffIdsRank7;
    // Used by the Character trigger, whereas elements and skills come from TriggerTargetId.
    std::string TriggerCharacterId;
    std::string TribeId;
    bool ColorFlag = false;
    int64_t SalesAmount = 0;
    // The length is not fixed and may be zero, so check it before reading a component.
    std::vector<float> OffsetPosition;
    int RandomRotationMin = 0;
    int RandomRotationMax = 0;
    // Stays a text; Buildup does not parse it.
    std::string Flags;
    int64_t ReleaseKey = 0;
    int64_t TrainingExpAmount = 0;
    std::string NameTextId;
    std::string DescriptionTextId;
    int LibraryNo = 0;
    std::string CapturedAreaTextId;
    std::string CapturedAreaIconId;
    bool SecretFlag = false;
    std::string TriggerType;      // an EnumTriggerType by name
    std::string TriggerTargetId;  // an element by name or a skill
    bool UsePictureBookDescription = false;
    std::string _Element;

    // Its trigger type is None and its lists are empty, so it gives no buffs at any rank.
    static const Ornament Empty;
    bool IsEmpty() const { return OrnamentId.empty(); }
    using Buffs = std::optional<std::vector<const Buff*>>;

    // Not among FIELDS, as it is derived from the trigger texts. Changing those texts later has no
    // effect on it until Buildup runs again.
    OrnamentAdditionalBuffTriggerParam AdditionalBuffTriggerParam;  // computed once
    // Call it after the fields are filled and before asking for conditional buffs or trigger
    // texts.
    void Buildup();
    std::string LocalizeName() const;
    std::string LocalizeDesc() const;
    // The icon goes by the model's name; there is no icon field of its own.
    const std::string& IconName() const { return ModelName; }
    EnumElementType Element() const { return static_cast<EnumElementType>(ElementType); }
    // The same for every ornament, whatever the row says.
    EnumWorldEncounter WorldEncounterType() const { return EnumWorldEncounter::Amphibious; }
    // False as well when the row has no training type, since an empty optional equals no value.
    bool IsExpOrnament() const { return TrainingType == EnumTrainingType::LevelUp; }

    // None for a rank outside 1 to 7 or without buffs. The status buffs among them may be an empty list.
    Buffs GetBuffAll(int rank) const;
    // The buffs of GetBuffAll that pass IsStatusBuff. Check for none first, then for an empty
    // list.
    Buffs GetStatusUpBuffAll(int rank) const;
    // Ignores the trigger: it gives the additional buffs of a rank whether or not they are awake.
    // Use the overload with a condition to respect it.
    Buffs GetAdditionalBuffAll(int rank) const;
    // None unless awake.
    Buffs GetAdditionalBuffAll(const OrnamentAdditionalBuffConditionParam& param, int rank) const;
    // Applies the trigger first and the status filter second, so none means asleep, without buffs
    // or out of range, and an empty list means awake without a status buff.
    Buffs GetStatusUpAdditionalBuffAll(const OrnamentAdditionalBuffConditionParam& param, int rank) const;

    std::string TriggerTargetLocalizeName() const;
    std::string TriggerLocalizeKey() const;
    FIELDS(Ornament, TrainingType, OrnamentId, ModelName, ColorModelName, Rarity, ElementType, BuffIds,
           AdditionalBuffIds, EnhancedBuffIdsRank2, AdditionalBuffIdsRank2, EnhancedBuffIdsRank3,
           AdditionalBuffIdsRank3, EnhancedBuffIdsRank4, AdditionalBuffIdsRank4, EnhancedBuffIdsRank5,
           AdditionalBuffIdsRank5, EnhancedBuffIdsRank6, AdditionalBuffIdsRank6, EnhancedBuffIdsRank7,
           AdditionalBuffIdsRank7, TriggerCharacterId, TribeId, ColorFlag, SalesAmount, OffsetPosition,
           RandomRotationMin, RandomRotationMax, Flags, ReleaseKey, TrainingExpAmount, NameTextId,
           DescriptionTextId, LibraryNo, CapturedAreaTextId, CapturedAreaIconId, SecretFlag, TriggerType,
           TriggerTargetId, UsePictureBookDescription, _Element)
};

struct ElementOrnament {
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string CharacterId;
    int64_t ReleaseKey = 0;

    static const ElementOrnament Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(ElementOrnament, ElementType, Id, CharacterId, ReleaseKey)
};

struct OrnamentVariant {
    std::optional<EnumElementType> ElementType;
    std::string MasterId;
    bool ColorFlag = false;

    // Throws std::bad_optional_access when the row has no element, so it is for rows known to have
    // one.
    EnumElementType Element() const { return ElementType.value(); }
    // Looks the row up in the master table by MasterId on each call.
    const Ornament& Master() const;
    // The reference points into the master row, not into this variant.
    const std::string& ModelName() const { return Master().ModelName; }
    FIELDS(OrnamentVariant, ElementType, MasterId, ColorFlag)
};

struct Item {
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string NameTextId;
    std::string DescriptionTextId;
    std::string IconId;
    int64_t ReleaseKey = 0;
    std::string ModelName;

    static const Item Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Ids of items that code refers to directly; they have to agree with the Id values in the item
    // data.
    static constexpr const char* FreeDiamondItemId = "Item_00_free_dia";
    static constexpr const char* PaidDiamondItemId = "Item_01_paid_dia";
    static constexpr const char* MoneyCoinItemId = "Item_02_coin";
    // Unlike an ornament, an item has an icon field separate from its model name.
    const std::string& IconName() const { return IconId; }
    std::string LocalizeName() const;
    std::string LocalizeDesc() const;
    FIELDS(Item, ItemType, Id, NameTextId, DescriptionTextId, IconId, ReleaseKey, ModelName)
};

// An item that counts as several of another.
struct AmountConvertItem {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string ItemId;
    std::string BaseItemId;
    int Amount = 0;

    static const AmountConvertItem Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(AmountConvertItem, Id, ReleaseKey, ItemId, BaseItemId, Amount)
};

struct ItemVariant {
    std::string MasterId;
    FIELDS(ItemVariant, MasterId)
};

// A character or ornament as a reward, in the state that the delivery parameter tells.
struct VignetteVariant {
    std::optional<EnumItemType> ItemType;
    std::string ItemId;
    std::string VignetteDeliveryParameterId;

    // A row without a type reads as FreeDiamond. Look at ItemType itself where a missing type must
    // be told apart from a real one.
    EnumItemType GetItemTypeOrDefault() const { return ItemType.value_or(EnumItemType::FreeDiamond); }
    FIELDS(VignetteVariant, ItemType, ItemId, VignetteDeliveryParameterId)
};

}  // namespace game::data
