/*
 * Plain data rows for missions, login bonuses, passes, roulettes, invites, campaigns and the shop.
 * Parents and children are joined by string ids: a mission names its group, a bonus item its login
 * bonus, and a pass reaches its levels through a group id, with the rewards naming their level.
 * Nothing here follows those ids or checks a period against the clock; callers do both. IsEmpty
 * tests one key field, which is not Id in every type. Rewards come in two forms, either as
 * optional variants or as an item type, id and count.
 */
#pragma once

#include "data/records/Periods.h"
#include "data/rows/OrnamentRows.h"

// What players get done and get for it: missions, login bonuses, passes, roulettes, campaigns.
namespace game::data {

// None is a value of its own and differs from an unset optional. Code that looks for rows without
// a campaign type has to cover both.
ENUM(EnumCampaignType, None, TrainingCharacterBonus, TrainingOrnamentBonus, CharacterPopRate, OrnamentPopRate,
     Stamina, ShareTicket);
ENUM(EnumEngagementType, Roulette);
// Free2 stands after ExtraPrice, so sorting by value does not put it next to Free.
ENUM(EnumFundPassRewardType, Free, NormalPrice, ExtraPrice, Free2);
ENUM(EnumFundPassType, Season, RankUp, DailyReward);
// Numbering starts at 1, which makes Loop 2, Term 3 and Comeback 4. A stored 0 matches none of
// them.
ENUM(EnumLoginBonusType, Beginner = 1, Loop, Term, Comeback);
ENUM(EnumMissionCategoryType, None, Tutorial, Survey, Destroy, Challenge, Training, Friend, Player,
     PictureBook, Shop);
ENUM(EnumMissionResetType, None, Daily, Weekly, Monthly);
ENUM(EnumMissionTagType, Daily, Weekly, Monthly, TermEvent, Beginner, SevenDays);
// NotDisplay and an unset field both mean no guide; Mission::IsNeedTapGuide treats them alike.
ENUM(EnumMissionWorldDisplayGuideType, NotDisplay, Training, MainDungeon, FixedLocationQuest, Landmark,
     Position);
ENUM(EnumRouletteRewardBgColor, None, Red, Gold, LightBlue, Gray, Base);

// The reward stands in the variant of its kind.
struct Mission {
    std::optional<EnumMissionCategoryType> CategoryType;
    std::optional<EnumMissionWorldDisplayGuideType> WorldDisplayGuideType;
    std::string Id;
    std::string MissionGroupId;
    std::string TitleTextId;
    std::string ClientPathId;
    // Optional, unlike TriggerType: a mission can do without an unlock type, so test this before
    // reading UnlockCondition.
    std::optional<int> UnlockType;
    std::string UnlockCondition;
    // The type is a bare number and both conditions are text, so whoever evaluates the trigger has
    // to interpret them together.
    int TriggerType = 0;
    std::string TriggerCondition1;
    std::string TriggerCondition2;
    int TriggerProgress = 0;
    // A bare number, to be converted before it is compared with EnumItemType. It does not
    // guarantee that the matching variant below is filled.
    int RewardItemType = 0;
    // The data:: prefix is needed because each of these fields is named like its type.
    std::optional<data::CharacterVariant> CharacterVariant;
    std::optional<data::OrnamentVariant> OrnamentVariant;
    std::optional<data::ItemVariant> ItemVariant;
    std::optional<data::VignetteVariant> VignetteVariant;
    int RewardItemNum = 0;
    int WorldDisplayPriority = 0;
    std::string WorldDisplayGuideValue;
    std::string WorldDisplayGuideMessageTextId;
    bool IsFundPassPoint = false;

    static const Mission Empty;
    bool IsEmpty() const { return Id.empty(); }
    // value_or turns an unset type into NotDisplay, so both give false, while Landmark, for
    // instance, gives true. Comparing the optional directly would give true for an unset type,
    // since an empty optional differs from every value.
    bool IsNeedTapGuide() const {
        return WorldDisplayGuideType.value_or(EnumMissionWorldDisplayGuideType::NotDisplay) !=
               EnumMissionWorldDisplayGuideType::NotDisplay;
    }
    FIELDS(Mission, CategoryType, WorldDisplayGuideType, Id, MissionGroupId, TitleTextId, ClientPathId,
           UnlockType, UnlockCondition, TriggerType, TriggerCondition1, TriggerCondition2, TriggerProgress,
           RewardItemType, CharacterVariant, OrnamentVariant, ItemVariant, VignetteVariant, RewardItemNum,
           WorldDisplayPriority, WorldDisplayGuideValue, WorldDisplayGuideMessageTextId, IsFundPassPoint)
};

// Carries what its missions share, above all the period and the reset type. A Mission has no dates
// of its own, so whether it is running has to be read from the group named by its MissionGroupId.
struct MissionGroup {
    std::optional<EnumMissionResetType> ResetType;
    std::optional<EnumMissionTagType> TagType;
    std::string Id;
    int MissionListType = 0;
    DateTime StartAt;
    DateTime EndAt;
    std::string GroupTextId;
    int Priority = 0;
    bool ClearHide = false;
    std::string EventSummaryId;
    bool RandomFlag = false;
    int MaxRandomCount = 0;

    static const MissionGroup Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Both ends of the period go through Utc. Compare these with a DateTimeOffset, not the raw
    // fields, which carry no offset.
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(MissionGroup, ResetType, TagType, Id, MissionListType, StartAt, EndAt, GroupTextId, Priority,
           ClearHide, EventSummaryId, RandomFlag, MaxRandomCount)
};

// Repeats the trigger and reward fields of Mission but is a separate type with no common base, so
// a change to the one does not reach the other.
struct SevenDaysMission {
    std::string Id;
    std::string SevenDaysMissionGroupId;
    int Day = 1;  // on which it opens
    std::string TitleTextId;
    std::string ClientPathId;
    int TriggerType = 0;
    std::string TriggerCondition1;
    std::string TriggerCondition2;
    int TriggerProgress = 0;
    // A bare number, as in Mission; the reward itself stands in one of the four variants.
    int RewardItemType = 0;
    std::optional<data::CharacterVariant> CharacterVariant;
    std::optional<data::OrnamentVariant> OrnamentVariant;
    std::optional<data::ItemVariant> ItemVariant;
    std::optional<data::VignetteVariant> VignetteVariant;
    int RewardItemNum = 0;
    bool IsChallengeMedalMission = false;

    static const SevenDaysMission Empty;
    bool IsEmpty() const { return Id.empty(); }
    // This field and RewardItemId are left out of FIELDS. They stay 0 and blank until code assigns
    // them, so do not rely on them in a row that has not been through such a step.
    int Priority = 0;  // set by the screens, as the next one
    std::string RewardItemId;
    FIELDS(SevenDaysMission, Id, SevenDaysMissionGroupId, Day, TitleTextId, ClientPathId, TriggerType,
           TriggerCondition1, TriggerCondition2, TriggerProgress, RewardItemType, CharacterVariant,
           OrnamentVariant, ItemVariant, VignetteVariant, RewardItemNum, IsChallengeMedalMission)
};

// Its period is named by TriggerStartAt and TriggerEndAt, and the day on which a mission opens is
// kept in the mission, not here.
struct SevenDaysMissionGroup {
    std::string Id;
    DateTime TriggerStartAt;
    DateTime TriggerEndAt;
    std::string TitleTextId;
    std::string IconButtonAssetKey;

    static const SevenDaysMissionGroup Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset TriggerStartAtOffset() const { return Utc(TriggerStartAt); }
    DateTimeOffset TriggerEndAtOffset() const { return Utc(TriggerEndAt); }
    FIELDS(SevenDaysMissionGroup, Id, TriggerStartAt, TriggerEndAt, TitleTextId, IconButtonAssetKey)
};

struct LoginBonus {
    std::optional<EnumLoginBonusType> LoginBonusType;
    std::string Id;
    int Priority = 0;
    // Text whatever the LoginBonusType, so a reader that needs a number must parse it and cope
    // with a blank.
    std::string LoginBonusValue;
    std::string MessageTextId;
    std::string LogoUrl;
    DateTime StartAt;
    DateTime EndAt;

    static const LoginBonus Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(LoginBonus, LoginBonusType, Id, Priority, LoginBonusValue, MessageTextId, LogoUrl, StartAt, EndAt)
};

// One reward of a login bonus, found through LoginBonusId and Days. Days starts at 0, so a row
// left at its default names no first day.
struct LoginBonusItem {
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string LoginBonusId;
    int Days = 0;
    bool IsPickup = false;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;

    static const LoginBonusItem Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(LoginBonusItem, ItemType, Id, LoginBonusId, Days, IsPickup, ItemId, ItemNum,
           VignetteDeliveryParameterId)
};

// Rewards by level, for all and for those who bought a track.
struct FundPass {
    std::optional<EnumFundPassType> PassType;
    std::string Id;
    // Matches GroupId in FundPassLevel. Since the pass names a group and the levels do not name
    // the pass, several passes can share one set of levels.
    std::string FundPassLevelGroupId;
    // Picks the overwrite rows by their Group_id, which lets passes with the same levels differ in
    // single rewards.
    std::string FundPassLevelRewardOverwriteGroupId;
    std::string NameTextId;
    DateTime StartAt;
    DateTime EndAt;
    // A date apart from EndAt, so the end of the pass and this date have to be checked separately.
    DateTime RewardReceivedAt;
    // Blank when no product is named; test it before looking up a shop product. The same holds for
    // the extra price.
    std::string NormalPriceShopProductId;
    std::string ExtraPriceShopProductId;
    std::string BgId;
    std::string ExplanationTextId;

    static const FundPass Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    DateTimeOffset RewardReceivedAtOffset() const { return Utc(RewardReceivedAt); }
    FIELDS(FundPass, PassType, Id, FundPassLevelGroupId, FundPassLevelRewardOverwriteGroupId, NameTextId,
           StartAt, EndAt, RewardReceivedAt, NormalPriceShopProductId, ExtraPriceShopProductId, BgId,
           ExplanationTextId)
};

// Level and Point are stored separately and nothing here ties one to the other, so the level must
// be looked up, not calculated from the points.
struct FundPassLevel {
    std::string Id;
    std::string GroupId;
    bool IsRecommendLevel = false;
    int Level = 0;
    int Point = 0;

    static const FundPassLevel Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(FundPassLevel, Id, GroupId, IsRecommendLevel, Level, Point)
};

// An item, or else a buff.
struct FundPassLevelReward {
    std::optional<EnumFundPassRewardType> RewardType;
    std::optional<EnumItemType> RewardItemType;
    std::string Id;
    std::string FundPassLevelId;
    std::string RewardItemId;
    int RewardItemNum = 0;
    std::string RewardVignetteDeliveryParameterId;
    std::string RewardBuffId;

    static const FundPassLevelReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    // A filled RewardBuffId decides the kind of the reward, even if item fields are filled as
    // well.
    bool HasRewardBuff() const { return !RewardBuffId.empty(); }
    // The exact opposite of HasRewardBuff, so one of the two is always true. It does not check
    // RewardItemId or RewardItemNum: Empty, with no buff, also answers true. Test IsEmpty first.
    bool HasRewardItem() const { return RewardBuffId.empty(); }
    FIELDS(FundPassLevelReward, RewardType, RewardItemType, Id, FundPassLevelId, RewardItemId, RewardItemNum,
           RewardVignetteDeliveryParameterId, RewardBuffId)
};

// Brings its own item, count, delivery parameter and buff, so it can stand in for the original
// reward as a whole. It lacks HasRewardBuff and HasRewardItem; a caller has to test RewardBuffId
// itself.
struct FundPassLevelRewardOverwrite {
    std::optional<EnumFundPassRewardType> RewardType;
    std::optional<EnumItemType> RewardItemType;
    std::string Id;
    // The spelling has to agree with the FIELDS list below, so change both together.
    std::string Group_id;
    std::string FundPassLevelRewardId;  // the one that it replaces
    std::string RewardItemId;
    int RewardItemNum = 0;
    std::string RewardVignetteDeliveryParameterId;
    bool IsRecommendReward = false;
    std::string RewardBuffId;

    static const FundPassLevelRewardOverwrite Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(FundPassLevelRewardOverwrite, RewardType, RewardItemType, Id, Group_id, FundPassLevelRewardId,
           RewardItemId, RewardItemNum, RewardVignetteDeliveryParameterId, IsRecommendReward, RewardBuffId)
};

// Ties a period to a roulette through GroupId, which the roulette rows repeat as
// EngagementGroupId. It has no Offset methods, unlike the other rows with a period here, so
// callers must pass its three dates through Utc themselves.
struct Engagement {
    std::optional<EnumEngagementType> EngagementType;
    std::string Id;
    std::string GroupId;
    DateTime StartAt;
    DateTime EndAt;
    DateTime RewardReceivedLimitAt;
    std::string OprTradeId;
    std::string MasterMissionId;
    std::string MasterFundPassId;

    static const Engagement Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(Engagement, EngagementType, Id, GroupId, StartAt, EndAt, RewardReceivedLimitAt, OprTradeId,
           MasterMissionId, MasterFundPassId)
};

// Names its engagement by group and has no dates; the period comes from the Engagement row.
struct Roulette {
    std::string Id;
    std::string EngagementGroupId;
    std::string TitleTextId;
    std::string TicketId;
    int MinGuaranteedCount = 0;

    static const Roulette Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(Roulette, Id, EngagementGroupId, TitleTextId, TicketId, MinGuaranteedCount)
};

// One possible prize. It shares EngagementGroupId and TicketId with Roulette instead of naming a
// roulette's Id, so a search has to go by those fields.
struct RouletteReward {
    std::optional<EnumRouletteRewardBgColor> Color;
    std::optional<EnumItemType> RewardItemType;
    std::string Id;
    std::string EngagementGroupId;
    std::string TicketId;
    int MinGuaranteedCount = 0;
    int Priority = 0;
    bool IsFixedReward = false;
    std::string RewardItemId;
    int RewardItemNum = 0;
    std::string VignetteDeliveryParameterId;
    // A float with no fixed total here; code that draws by weight has to add up the weights of the
    // rows it considers and handle a sum of 0.
    float Weight = 0;

    static const RouletteReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Needs both a count and an id: 1 with a blank id gives false, and so does 0 with an id. The
    // colour and the weight play no part.
    bool HasReward() const { return RewardItemNum >= 1 && !RewardItemId.empty(); }
    FIELDS(RouletteReward, Color, RewardItemType, Id, EngagementGroupId, TicketId, MinGuaranteedCount,
           Priority, IsFixedReward, RewardItemId, RewardItemNum, VignetteDeliveryParameterId, Weight)
};

struct RouletteCumulativeReward {
    // Uses the reward enum of the passes, so a change to EnumFundPassRewardType affects roulettes
    // too.
    std::optional<EnumFundPassRewardType> RewardType;
    std::optional<EnumItemType> RewardItemType;
    std::string Id;
    std::string EngagementGroupId;
    int Count = 0;  // of spins
    std::string RewardItemId;
    int RewardItemNum = 0;
    std::string VignetteDeliveryParameterId;

    static const RouletteCumulativeReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    // The same test as in RouletteReward; keep the two in step.
    bool HasReward() const { return RewardItemNum >= 1 && !RewardItemId.empty(); }
    FIELDS(RouletteCumulativeReward, RewardType, RewardItemType, Id, EngagementGroupId, Count, RewardItemId,
           RewardItemNum, VignetteDeliveryParameterId)
};

struct Invite {
    std::string Id;
    int Limit = 0;
    DateTime StartAt;
    DateTime EndAt;

    static const Invite Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(Invite, Id, Limit, StartAt, EndAt)
};

// Belongs to the Invite named by InviteId. Category is plain text, not an enum, so comparisons
// depend on the exact spelling.
struct InviteReward {
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string InviteId;
    std::string Category;
    int Progress = 0;
    bool PickupFlag = false;
    bool DisplayFlag = false;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;

    static const InviteReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(InviteReward, ItemType, Id, InviteId, Category, Progress, PickupFlag, DisplayFlag, ItemId, ItemNum,
           VignetteDeliveryParameterId)
};

struct Campaign {
    std::optional<EnumCampaignType> CampaignType;
    std::string Id;
    std::string CampaignTarget1;  // areas between commas
    std::string CampaignTarget2;
    // Text for each campaign type, so the reader has to know the type before it can parse the
    // value.
    std::string CampaignValue;
    DateTime StartAt;
    DateTime EndAt;
    std::string CampaignTextId;

    static const Campaign Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(Campaign, CampaignType, Id, CampaignTarget1, CampaignTarget2, CampaignValue, StartAt, EndAt,
           CampaignTextId)
};

// Maps one product to its id in each store.
struct StoreProduct {
    std::string Id;
    std::string ProductIdIos;
    std::string ProductIdAndroid;

    static const StoreProduct Empty;
    // Tests the Android id, the one ProductId hands out, not Id. A row with an Id and an iOS id
    // but no Android id counts as empty.
    bool IsEmpty() const { return ProductIdAndroid.empty(); }
    // Returns a reference into the row, so copy the text if it must outlive the row.
    const std::string& ProductId() const { return ProductIdAndroid; }
    FIELDS(StoreProduct, Id, ProductIdIos, ProductIdAndroid)
};

// What the next recovery costs.
struct PaidRecoveryStamina {
    int Count = 0;
    int DiamondNum = 0;

    static const PaidRecoveryStamina Empty;
    // Count is the key, and 0 marks the empty row. Real rows therefore have to start at 1: a row
    // with Count 0 and a price would pass for empty.
    bool IsEmpty() const { return Count == 0; }
    FIELDS(PaidRecoveryStamina, Count, DiamondNum)
};

// Keyed by Id, not by Rank: a row with an Id and Rank 0 is not empty.
struct FriendshipRank {
    std::string Id;
    int Rank = 0;
    int TotalPoint = 0;

    static const FriendshipRank Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(FriendshipRank, Id, Rank, TotalPoint)
};

}  // namespace game::data
