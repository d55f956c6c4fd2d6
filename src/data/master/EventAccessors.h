#pragma once

#include "data/master/Mst.h"
#include "data/records/Periods.h"

// Events.
namespace game::data {

struct UserCharacter;
enum class EnumEventSummaryType : int32_t;

class MstDuelBattleChallengerReward final : public Mst<DuelBattleChallengerRewardMasterData> {};
class MstEngagement final : public Mst<EngagementMasterData> {};
class MstEventExParams final : public Mst<EventExParamMasterData> {};
class MstEventLandmarkSymbols final : public Mst<EventLandmarkSymbolMasterData> {};
class MstEventSpecialCharacters final : public Mst<EventSpecialCharacterMasterData> {};

class MstEventSummaries final : public Mst<EventSummaryMasterData> {
public:
    using Mst::Get;
    // The first of this type that is open.
    const EventSummary* Get(const DateTimeOffset& time, EnumEventSummaryType eventSummaryType) const;
    const EventSummary* GetLeaguesByEventLeagueGroupId(const std::string& eventLeagueGroupId) const;
    const EventSummary* GetRotationDuelBattle() const;  // the latest, also one that is over
};

class MstEventLeague final : public Mst<EventLeagueMasterData> {
public:
    Found<EventLeague> GetLeaguesByGroupId(const std::string& groupId) const;
    bool IsLeagueOpenByGroupId(const std::string& groupId) const;
};

class MstEventDuelBattles final : public Mst<EventDuelBattleMasterData> {
public:
    const EventDuelBattle* GetByEventSummaryId(const std::string& eventSummaryId) const;
};

class MstEventScenario final : public Mst<EventScenarioMasterData> {
public:
    const EventScenario* GetCurrent(const DateTimeOffset& time) const;
    Found<EventScenario> GetCurrentAll(const DateTimeOffset& time) const;  // the earliest first
};

class MstEventHarvestFestivalItemDrop final : public Mst<EventHarvestFestivalItemDropMasterData> {
public:
    using Mst::Get;
    const EventHarvestFestivalItemDrop* Get(const std::string& eventSummaryId, const std::string& area,
                                            const std::string& section) const;
    const EventHarvestFestivalItemDrop* GetByItemId(const std::string& itemId) const;
    const EventHarvestFestivalItemDrop* GetByEventId(const std::string& eventId) const;
    // Empty without a row.
    std::string GetDropItemId(const std::string& eventSummaryId, const std::string& area,
                              const std::string& section) const;
    std::string GetDropItemId(const std::string& eventSummaryId) const;
    std::vector<std::string> GetDropItemIds(const std::string& eventSummaryId) const;
    bool IsEventItem(const std::string& itemId) const { return GetByItemId(itemId) != nullptr; }
};

class MstEventHarvestFestivalSpecialCharacters final
    : public Mst<EventHarvestFestivalSpecialCharacterMasterData> {
public:
    using Mst::GetAll;
    Found<EventHarvestFestivalSpecialCharacter> GetAll(const DateTimeOffset& date,
                                                       const std::string& eventSummaryId) const;
    Found<EventHarvestFestivalSpecialCharacter> GetAll(const DateTimeOffset& date) const;
    Found<EventHarvestFestivalSpecialCharacter> GetAllOderByDescendingBonusRate(
        const DateTimeOffset& date, const std::string& eventSummaryId) const;
    // Each character adds its bonus at the best rank that it has reached.
    double GetItemCountBonusRate(const std::vector<UserCharacter>& userCharacters, const DateTimeOffset& date,
                                 const std::string& eventSummaryId) const;
};

class MstEventLocalizeTextReplacements final : public Mst<EventLocalizeTextReplacementMasterData> {
public:
    std::string GetReplaceTextId(const std::string& eventSummaryId, const std::string& localizeId) const;
};

}  // namespace game::data
