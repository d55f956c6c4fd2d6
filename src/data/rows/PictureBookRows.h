/*
 * Plain data rows for picture books, joined by string ids instead of pointers. A book's id is
 * repeated in its contents, rewards and scenes, and a scene's id in its item slots; scenes, reward
 * reactions and reward scenarios name their delivery parameter the same way. Nothing here resolves
 * an id, so a caller has to look up the next row itself. Where a type has an Empty object, its
 * IsEmpty recognises that object by the blank key. Many enum fields are optional, and an unset one
 * equals no enumerator.
 */
#pragma once

#include "data/records/Periods.h"
#include "data/rows/OrnamentRows.h"

// The picture book: what there is to find in each area, the scenes made of it, and what a complete book
// gives.
namespace game::data {

ENUM(EnumBonusType, ColorDifferenceDetectionRate);
ENUM(EnumDirectionType, Front, Back, Right, Left, RightFront, LeftFront, RightBack, LeftBack);
ENUM(EnumPictureBookCategory, Main, Event, Collabo, Memorial, Special, Extra);
ENUM(EnumPictureBookVignetteCategory, Normal, Difficult);
ENUM(EnumReactionType, QuestShareClear, AutoShare);
// Unknown is no direction on the map but the fallback that VignetteItemDiscoveryData passes when
// it parses its direction texts.
ENUM(EnumWorldMapDirection, NorthWest, North, NorthEast, West, Centre, East, SouthWest, South, SouthEast,
     Unknown);

struct PictureBook {
    std::optional<EnumPictureBookCategory> Category;
    std::string Id;
    std::string WorldMapAreaId;
    std::string IconId;
    std::string BgId;
    std::string AreaNameId;
    std::string AreaDescriptionId;
    // The numbers here start at 0 explicitly; without that, a row created as a local variable
    // could hold indeterminate values.
    int Priority = 0;
    float MaxHpBuff = 0;
    float MaxAttackBuff = 0;
    float MaxDefenseBuff = 0;
    float MaxSpeedBuff = 0;
    float MaxWisdomBuff = 0;
    float MaxLuckBuff = 0;
    int64_t ReleaseKey = 0;
    DateTime StartAt;
    DateTime EndAt;

    static const PictureBook Empty;
    // Looks at the key alone: a row with an Id is not empty even if all its other fields still
    // have their defaults.
    bool IsEmpty() const { return Id.empty(); }
    // StartAt and EndAt carry no offset of their own. Use these two when comparing with a
    // DateTimeOffset, so that both ends of the period go through the same Utc conversion.
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(PictureBook, Category, Id, WorldMapAreaId, IconId, BgId, AreaNameId, AreaDescriptionId, Priority,
           MaxHpBuff, MaxAttackBuff, MaxDefenseBuff, MaxSpeedBuff, MaxWisdomBuff, MaxLuckBuff, ReleaseKey,
           StartAt, EndAt)
};

// Links one book to one item. The item is named by type and id together, so read VignetteItemType
// along with VignetteItemId.
struct PictureBookContent {
    std::optional<EnumVignetteItemType> VignetteItemType;
    std::string Id;
    std::string PictureBookId;
    std::string VignetteItemId;

    static const PictureBookContent Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(PictureBookContent, VignetteItemType, Id, PictureBookId, VignetteItemId)
};

struct PictureBookReward {
    std::optional<EnumPictureBookRewardType> RewardType;
    std::optional<EnumItemType> ItemType;
    std::optional<EnumBonusType> BonusType;
    std::string Id;
    std::string PictureBookId;
    std::string NameTextId;
    std::string DescriptionTextId;
    int RequiredSurveyRate = 0;
    // The data:: prefix is needed on these four fields: each is named like its type, and the bare
    // name would change its meaning inside the class.
    std::optional<data::CharacterVariant> CharacterVariant;
    std::optional<data::OrnamentVariant> OrnamentVariant;
    std::optional<data::ItemVariant> ItemVariant;
    std::optional<data::VignetteVariant> VignetteVariant;
    std::optional<int> ItemNum;
    std::optional<float> BonusNum;
    int64_t ReleaseKey = 0;

    static const PictureBookReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    // An unset RewardType compares unequal to Bonus, so the answer is then false, with no need to
    // test the optional first.
    bool IsBonusBuff() const { return RewardType == EnumPictureBookRewardType::Bonus; }
    // Decides by ItemType only. It does not tell whether CharacterVariant or OrnamentVariant is
    // filled, so test the optional before reading it.
    bool IsBonusCharaOrOrnament() const {
        return ItemType == EnumItemType::Character || ItemType == EnumItemType::Ornament;
    }
    // One of the two is enough: an unset RewardType with ItemType Ornament still gives true.
    bool IsAreaBonus() const { return IsBonusBuff() || IsBonusCharaOrOrnament(); }
    std::string GetRequiredSurveyRateDescription() const;
    std::string GetRewardDescription() const;
    // Reads VignetteVariant only. A reward that stands in one of the other three variants gives an
    // empty id here.
    std::string GetRewardItemIdOrDefault() const { return VignetteVariant ? VignetteVariant->ItemId : ""; }
    // FreeDiamond also comes back when there is no VignetteVariant. To tell that from a real
    // diamond reward, test VignetteVariant itself.
    EnumItemType GetRewardItemTypeOrDefault() const {
        return VignetteVariant ? VignetteVariant->GetItemTypeOrDefault() : EnumItemType::FreeDiamond;
    }
    FIELDS(PictureBookReward, RewardType, ItemType, BonusType, Id, PictureBookId, NameTextId,
           DescriptionTextId, RequiredSurveyRate, CharacterVariant, OrnamentVariant, ItemVariant,
           VignetteVariant, ItemNum, BonusNum, ReleaseKey)
};

// A scene that wants certain characters and ornaments.
struct PictureBookVignette {
    std::optional<EnumItemType> ItemType;
    std::optional<EnumPictureBookVignetteCategory> Category;
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string PictureBookId;
    std::string VignetteTextId;
    std::string DescriptionTextId;
    std::string DioramaId;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;
    int64_t ReleaseKey = 0;
    int Rank = 0;
    int PriorityAsc = 0;

    static const PictureBookVignette Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Goes by the count alone: 0, the default, means no reward, whatever ItemType and ItemId say.
    bool ExistsReward() const { return ItemNum > 0; }
    FIELDS(PictureBookVignette, ItemType, Category, ElementType, Id, PictureBookId, VignetteTextId,
           DescriptionTextId, DioramaId, ItemId, ItemNum, VignetteDeliveryParameterId, ReleaseKey, Rank,
           PriorityAsc)
};

// One place in a scene: PictureBookVignetteId names the scene, DioramaHoleId the spot, and
// VignetteItemType with VignetteItemId what belongs there.
struct PictureBookVignetteItem {
    std::optional<EnumVignetteItemType> VignetteItemType;
    std::optional<EnumDirectionType> Direction;
    std::string Id;
    std::string PictureBookVignetteId;
    std::string VignetteItemId;
    std::string DioramaHoleId;
    int64_t ReleaseKey = 0;
    bool VignetteColorFlag = false;

    static const PictureBookVignetteItem Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(PictureBookVignetteItem, VignetteItemType, Direction, Id, PictureBookVignetteId, VignetteItemId,
           DioramaHoleId, ReleaseKey, VignetteColorFlag)
};

// The state in which a character or ornament arrives.
struct VignetteDeliveryParameter {
    std::string Id;
    int Rank = 0;
    int Level = 0;
    bool ColorFlag = false;
    // Kept as a bare number; Element gives the typed form.
    int ElementType = 0;
    std::string TalentGroupId;

    static const VignetteDeliveryParameter Empty;
    bool IsEmpty() const { return Id.empty(); }
    // The cast checks nothing, so a number without an enumerator passes through and a switch on
    // the result needs a default branch.
    EnumElementType Element() const { return static_cast<EnumElementType>(ElementType); }
    FIELDS(VignetteDeliveryParameter, Id, Rank, Level, ColorFlag, ElementType, TalentGroupId)
};

// Where to look for it.
struct VignetteItemDiscoveryData {
    // Serves as the key, as there is no Id; IsEmpty tests this field.
    std::string VignetteItemId;
    int64_t ReleaseKey = 0;
    std::string AreaId;
    // Biome and direction belong together by their number: Direction1 goes with BiomeName1,
    // Direction2 with BiomeName2.
    std::string BiomeName1;
    std::string Direction1;
    std::string BiomeName2;
    std::string Direction2;
    std::string LandmarkId1;
    std::string LandmarkId2;

    static const VignetteItemDiscoveryData Empty;
    bool IsEmpty() const { return VignetteItemId.empty(); }
    // The direction is stored as text and parsed anew on each call, with Unknown as the fallback.
    // Callers should handle Unknown as a tenth value beside the nine real ones.
    EnumWorldMapDirection EnumDirection1() const {
        return ParseEnum(Direction1, EnumWorldMapDirection::Unknown);
    }
    EnumWorldMapDirection EnumDirection2() const {
        return ParseEnum(Direction2, EnumWorldMapDirection::Unknown);
    }
    FIELDS(VignetteItemDiscoveryData, VignetteItemId, ReleaseKey, AreaId, BiomeName1, Direction1, BiomeName2,
           Direction2, LandmarkId1, LandmarkId2)
};

// Texts for an item in one area or, with a blank AreaId, in all of them. A search by area
// therefore has to accept the blank as a match too.
struct OverrideVignetteItemDiscoveryData {
    std::string VignetteItemId;
    int64_t ReleaseKey = 0;
    std::string AreaId;  // empty for every area
    std::string PreSpontaneityTextId;
    std::string PostSpontaneityTextId;

    static const OverrideVignetteItemDiscoveryData Empty;
    bool IsEmpty() const { return VignetteItemId.empty(); }
    FIELDS(OverrideVignetteItemDiscoveryData, VignetteItemId, ReleaseKey, AreaId, PreSpontaneityTextId,
           PostSpontaneityTextId)
};

// Has neither Empty nor IsEmpty, so a search that finds nothing must report that in some other
// way, such as a null pointer or an empty list.
struct VignetteItemDiscoveryLandmarkMap {
    std::string VignetteItemId;
    std::string LandmarkId;
    int Weight = 0;
    FIELDS(VignetteItemDiscoveryLandmarkMap, VignetteItemId, LandmarkId, Weight)
};

// Like the landmark map it has no Empty, but it places the item by area, section and biome.
struct VignetteItemDiscoveryMap {
    std::string VignetteItemId;
    std::string AreaId;
    std::string SectionId;
    std::string BiomeName;
    int Weight = 0;
    FIELDS(VignetteItemDiscoveryMap, VignetteItemId, AreaId, SectionId, BiomeName, Weight)
};

struct Reaction {
    std::optional<EnumDungeonType> DungeonType;
    std::optional<EnumReactionType> ReactionType;
    std::string Id;
    std::string TargetModelName;
    std::string ScenarioId;

    static const Reaction Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(Reaction, DungeonType, ReactionType, Id, TargetModelName, ScenarioId)
};

// Pairs a scenario with an item. ItemType is a typed enum here, whereas RewardScenario keeps a
// bare number.
struct RewardReaction {
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;
    std::string ScenarioId;
    int64_t ReleaseKey = 0;

    static const RewardReaction Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(RewardReaction, ItemType, Id, ItemId, ItemNum, VignetteDeliveryParameterId, ScenarioId, ReleaseKey)
};

// A story that gives something.
struct RewardScenario {
    std::string Id;
    int ScenarioType = 0;
    // An optional number, not an EnumItemType: check that it is set and convert it before
    // comparing it with the enum.
    std::optional<int> ItemType;
    std::string ItemId;
    std::optional<int> ItemNum;
    std::string VignetteDeliveryParameterId;
    std::string ScenarioId;
    // An int, while the other ReleaseKey fields in this header are int64_t; copying one of those
    // into it would narrow the value.
    int ReleaseKey = 0;

    static const RewardScenario Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Asks whether ItemNum is set, not whether it is positive. With an ItemId, a stored 0 gives
    // true and an unset count gives false.
    bool HasReward() const { return ItemNum && !ItemId.empty(); }
    FIELDS(RewardScenario, Id, ScenarioType, ItemType, ItemId, ItemNum, VignetteDeliveryParameterId,
           ScenarioId, ReleaseKey)
};

// Option is free text and Type may be unset, so neither can be taken for granted when reading a
// log row.
struct ActionLog {
    std::optional<EnumActionLogType> Type;
    std::string Id;
    std::string ScenarioId;
    std::string Option;

    static const ActionLog Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(ActionLog, Type, Id, ScenarioId, Option)
};

}  // namespace game::data
