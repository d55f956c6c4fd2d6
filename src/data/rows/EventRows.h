/*
 * Tells which phase an event is in and holds the league, duel, harvest, symbol and schedule data
 * around it. EventSummary is the hub: several rows name their event by EventSummaryId, while it
 * names its league, trade and special characters by id. Times are kept as DateTime and go through
 * Utc or IsInPeriod when asked, with the current time handed in by the caller. Of these rows
 * EventExParam alone has a Buildup, which must run before its parsed parameters are read.
 */
#pragma once

#include "data/definition/ExParam.h"
#include "data/records/Enumerations.h"
#include "data/records/Periods.h"

// Events that last for a time.
namespace game::data {

ENUM(EnumEventLeagueRank, Iron, Bronze, Silver, Gold, Top);
ENUM(EnumEventSummaryType, None, Raid, DuelBattle, Harvest, RotationDuelBattle);
ENUM(EnumEventUnlockType, None, MainQuest);
ENUM(EnumFixedScheduleType, SpecificDay, DayOfWeek);
ENUM(EnumFixedScheduleEffectType, StaminaDiscount, MaxShipCount, MaxLetterCount, GoldRash, Landmark,
     OccurringChar, OccurringItem);

// An event, with the times when it is open, when it counts scores, and when it trades.
struct EventSummary {
    // Optional, so a missing value is kept apart from None.
    std::optional<EnumEventUnlockType> UnlockType;
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string Type;  // "raid" "duel-battle" "harvest-festival" or "rotation-pvp"
    std::string BannerUrl;
    // The open, counting and trade periods are independent; nothing here puts them in order or
    // stops them from overlapping.
    DateTime StartAt;
    DateTime EndAt;
    std::string RuleUrl;
    std::string CostFreeQuestItemId;
    int CostFreeQuestItemNum = 0;
    std::string CostQuestItemId;
    int CostQuestItemNum = 0;
    std::string CostSymbolItemId;
    int CostSymbolItemNum = 0;
    std::string SpecialCharacterGroupId;
    std::string UnlockValue;
    std::string NameTextId;
    // Empty for an event without a trade; HasTrade tests this alone and not the trade dates.
    std::string OprTradeId;
    // Empty for an event without a league; FindBalloonTitleForSymbol then skips the counting
    // phase.
    std::string LeagueGroupId;
    DateTime AggregateStartAt;
    DateTime AggregateEndAt;
    DateTime TradeStartAt;
    DateTime TradeEndAt;
    std::string HoldTextId;
    std::string AggregateTextId;

    static const EventSummary Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Static so that EventLandmarkSymbol can read its own type text by the same rule.
    static EnumEventSummaryType TypeOf(std::string_view type);
    // Compares the text anew on each call; nothing is cached.
    EnumEventSummaryType EventSummaryType() const { return TypeOf(Type); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    DateTimeOffset AggregateStartAtOffset() const { return Utc(AggregateStartAt); }
    DateTimeOffset AggregateEndAtOffset() const { return Utc(AggregateEndAt); }
    DateTimeOffset TradeStartAtOffset() const { return Utc(TradeStartAt); }
    DateTimeOffset TradeEndAtOffset() const { return Utc(TradeEndAt); }
    bool HasTrade() const { return !OprTradeId.empty(); }
    bool HasLeague() const { return !LeagueGroupId.empty(); }
    bool IsValidDate(const DateTimeOffset& now) const { return IsInPeriod(now, StartAt, EndAt); }
    bool IsAggregateDate(const DateTimeOffset& now) const {
        return IsInPeriod(now, AggregateStartAt, AggregateEndAt);
    }
    bool IsTradeDate(const DateTimeOffset& now) const { return IsInPeriod(now, TradeStartAt, TradeEndAt); }
    // True only outside all three periods. After EndAt but within the trade period this is false
    // and IsValidDate is false too, so the two are not opposites.
    bool IsEventNotOpenDate(const DateTimeOffset& now) const {
        return !IsValidDate(now) && !IsAggregateDate(now) && !IsTradeDate(now);
    }
    // Gives the open, counting or closed text. An empty row counts as closed, and so does a time
    // that lies in the trade period alone.
    std::string FindBalloonTitleForSymbol(const DateTimeOffset& now) const;
    std::string RuleUrlWithSuffix() const;  // of the current language
    FIELDS(EventSummary, UnlockType, Id, ReleaseKey, Type, BannerUrl, StartAt, EndAt, RuleUrl,
           CostFreeQuestItemId, CostFreeQuestItemNum, CostQuestItemId, CostQuestItemNum, CostSymbolItemId,
           CostSymbolItemNum, SpecialCharacterGroupId, UnlockValue, NameTextId, OprTradeId, LeagueGroupId,
           AggregateStartAt, AggregateEndAt, TradeStartAt, TradeEndAt, HoldTextId, AggregateTextId)
};

// One rank of a league. The rewards are three numbered sets of columns instead of a list, and the
// item type and count of a set may be absent.
struct EventLeague {
    std::optional<EnumEventLeagueRank> Rank;
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string GroupId;
    // The number shown in the name unless IsRanker is true.
    std::optional<int> Class;
    // Used for the name only when Rank is Top; on another rank it is ignored, even if set.
    std::optional<int> TopN;
    std::string NameTextId;
    int64_t RequirePoint = 0;
    int64_t WinPoint = 0;
    int64_t LosePoint = 0;
    std::optional<int> RewardItemType1;
    std::string RewardItemId1;
    std::optional<int> RewardItemNum1;
    std::string RewardVignetteDeliveryParameter1;
    std::optional<int> RewardItemType2;
    std::string RewardItemId2;
    std::optional<int> RewardItemNum2;
    std::string RewardVignetteDeliveryParameter2;
    std::optional<int> RewardItemType3;
    std::string RewardItemId3;
    std::optional<int> RewardItemNum3;
    std::string RewardVignetteDeliveryParameter3;

    static const EventLeague Empty;
    bool IsEmpty() const { return Id.empty(); }
    // An absent Rank compares unequal to Top, so it needs no test of its own.
    bool IsRanker() const { return TopN && Rank == EnumEventLeagueRank::Top; }
    // Falls back to a fixed text id when NameTextId is empty.
    std::string FindLocalizeName() const;
    FIELDS(EventLeague, Rank, Id, ReleaseKey, GroupId, Class, TopN, NameTextId, RequirePoint, WinPoint,
           LosePoint, RewardItemType1, RewardItemId1, RewardItemNum1, RewardVignetteDeliveryParameter1,
           RewardItemType2, RewardItemId2, RewardItemNum2, RewardVignetteDeliveryParameter2, RewardItemType3,
           RewardItemId3, RewardItemNum3, RewardVignetteDeliveryParameter3)
};

struct DuelBattleChallengerReward {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string EventSummaryId;
    // Plain numbers here, whereas the reward types and counts of EventLeague are optional.
    int ItemType = 0;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;

    static const DuelBattleChallengerReward Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(DuelBattleChallengerReward, Id, ReleaseKey, EventSummaryId, ItemType, ItemId, ItemNum,
           VignetteDeliveryParameterId)
};

// Where an event's duels are fought.
struct EventDuelBattle {
    // Optional, so a missing element is distinct from any listed one.
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string EventSummaryId;
    std::string BiomeName;
    std::string MapResourceId;
    std::string FloorAssetName;
    std::string WallAssetName;
    int64_t ReleaseKey = 0;

    static const EventDuelBattle Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EventDuelBattle, ElementType, Id, EventSummaryId, BiomeName, MapResourceId, FloorAssetName,
           WallAssetName, ReleaseKey)
};

// Parameters under a key, from one of two sources. A table row carries JSON that Buildup parses; a
// row from Create carries ready parameters and no JSON. ExParam and IsOverwrite are outside the
// FIELDS list, as they are not table values.
struct EventExParam {
    std::string Key;
    std::string ExParamJson;  // typed parameters
    int64_t ReleaseKey = 0;

    static const EventExParam Empty;
    // A row from Create has no JSON, so IsOverwrite is what keeps it from counting as empty. Key
    // is not looked at.
    bool IsEmpty() const { return ExParamJson.empty() && !IsOverwrite; }
    KVExParam ExParam;         // read from the text, unless the program gives it
    bool IsOverwrite = false;  // the program does
    // Takes both arguments by value and moves them in, so a caller that is done with its own can
    // move them here without a copy. The row comes back with IsOverwrite set.
    static EventExParam Create(std::string key, KVExParam overwriteExParam);
    // Must run before ExParam of a table row is read; it leaves a row from Create as it is.
    void Buildup();
    FIELDS(EventExParam, Key, ExParamJson, ReleaseKey)
};

struct EventHarvestFestivalItemDrop {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string EventSummaryId;
    std::string AreaId;
    std::string SectionId;
    std::string EventItemId;
    float ScoreRate = 0;

    static const EventHarvestFestivalItemDrop Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EventHarvestFestivalItemDrop, Id, ReleaseKey, EventSummaryId, AreaId, SectionId, EventItemId,
           ScoreRate)
};

struct EventHarvestFestivalSpecialCharacter {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string EventSummaryId;
    std::string CharacterId;
    double ItemCountBonusRate = 0;
    int Rank = 0;  // from which the bonus counts
    // The row has a period of its own, apart from that of the event that EventSummaryId names.
    DateTime StartAt;
    DateTime EndAt;

    static const EventHarvestFestivalSpecialCharacter Empty;
    bool IsEmpty() const { return Id.empty(); }
    static constexpr double BONUS_RATE_SUM_MIN = 1.0;
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(EventHarvestFestivalSpecialCharacter, Id, ReleaseKey, EventSummaryId, CharacterId,
           ItemCountBonusRate, Rank, StartAt, EndAt)
};

// What stands for an event on the world map.
struct EventLandmarkSymbol {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string NameTextId;
    // Takes the same texts as EventSummary::Type, since both go through TypeOf.
    std::string EventType;
    std::string ModelAssetKey;
    std::string AreaId;
    std::string FixedPositionId;
    DateTime DisplayStartAt;
    DateTime DisplayEndAt;

    static const EventLandmarkSymbol Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset DisplayStartAtOffset() const { return Utc(DisplayStartAt); }
    DateTimeOffset DisplayEndAtOffset() const { return Utc(DisplayEndAt); }
    EnumEventSummaryType EventSummaryType() const { return EventSummary::TypeOf(EventType); }
    // Tests the display period of the symbol, so it can differ from what EventSummary::IsValidDate
    // says of the event.
    bool IsValidDate(const DateTimeOffset& now) const {
        return IsInPeriod(now, DisplayStartAt, DisplayEndAt);
    }
    FIELDS(EventLandmarkSymbol, Id, ReleaseKey, NameTextId, EventType, ModelAssetKey, AreaId, FixedPositionId,
           DisplayStartAt, DisplayEndAt)
};

struct EventLocalizeTextReplacement {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string EventSummaryId;
    // Id of the text to replace; the next field names the replacement.
    std::string LocalizeTextId;
    std::string TextId;  // what takes its place

    static const EventLocalizeTextReplacement Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EventLocalizeTextReplacement, Id, ReleaseKey, EventSummaryId, LocalizeTextId, TextId)
};

struct EventScenario {
    std::string Id;
    int64_t ReleaseKey = 0;
    DateTime StartAt;
    DateTime EndAt;
    std::string ScenarioId;
    std::string ClientPathId;

    static const EventScenario Empty;
    bool IsEmpty() const { return Id.empty(); }
    // The period is only offered as offsets; unlike EventSummary, this row has no check against
    // the current time.
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(EventScenario, Id, ReleaseKey, StartAt, EndAt, ScenarioId, ClientPathId)
};

struct EventSpecialCharacter {
    std::string Id;
    int64_t ReleaseKey = 0;
    // Groups the rows; an EventSummary names a group through SpecialCharacterGroupId.
    std::string GroupId;
    std::string CharacterId;
    int StatusBuff = 0;

    static const EventSpecialCharacter Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EventSpecialCharacter, Id, ReleaseKey, GroupId, CharacterId, StatusBuff)
};

// What is special on a day or a weekday.
struct FixedSchedule {
    std::optional<EnumFixedScheduleType> Type;
    // Each effect goes with the EffectValue of the same number. Both are optional, so a schedule
    // may have two, one or none.
    std::optional<EnumFixedScheduleEffectType> EffectType1;
    std::optional<EnumFixedScheduleEffectType> EffectType2;
    std::string Id;
    std::string Value;
    // Has no matching end time in this row.
    DateTime StartAt;
    float EffectValue1 = 0;
    float EffectValue2 = 0;
    std::string ScenarioId;

    static const FixedSchedule Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    FIELDS(FixedSchedule, Type, EffectType1, EffectType2, Id, Value, StartAt, EffectValue1, EffectValue2,
           ScenarioId)
};

// Details for one effect type of a schedule, tied to it by FixedScheduleId. The row has no id of
// its own, no Empty constant and no IsEmpty.
struct FixedScheduleContent {
    std::optional<EnumFixedScheduleEffectType> EffectType;
    std::string FixedScheduleId;
    std::string AreaId;
    std::string BiomeName;
    std::string LandmarkId;
    std::string ScheduledPopQuestEnemyId;
    std::string ClueType;
    FIELDS(FixedScheduleContent, EffectType, FixedScheduleId, AreaId, BiomeName, LandmarkId,
           ScheduledPopQuestEnemyId, ClueType)
};

// Texts and banner for one language. The texts are given as ids to look up, not as the words
// themselves.
struct FixedScheduleI18n {
    std::string Id;
    std::string Language;
    std::string TextId;
    std::string DescriptionId;
    std::string BannerFilename;
    FIELDS(FixedScheduleI18n, Id, Language, TextId, DescriptionId, BannerFilename)
};

}  // namespace game::data
