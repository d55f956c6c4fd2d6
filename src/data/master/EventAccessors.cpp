#include "data/master/EventAccessors.h"

#include <algorithm>

#include "data/master/RowSearch.h"
#include "data/records/UserCharacter.h"
#include "data/rows/AllRows.h"
#include "platform/collection/Sort.h"
#include "platform/math/Rounding.h"

namespace game::data {

const EventSummary* MstEventSummaries::Get(const DateTimeOffset& time,
                                           EnumEventSummaryType eventSummaryType) const {
    return GetAll().First(
        [&](const auto& row) { return row.EventSummaryType() == eventSummaryType && row.IsValidDate(time); });
}

const EventSummary* MstEventSummaries::GetLeaguesByEventLeagueGroupId(
    const std::string& eventLeagueGroupId) const {
    return GetAll().First([&](const auto& row) { return row.LeagueGroupId == eventLeagueGroupId; });
}

const EventSummary* MstEventSummaries::GetRotationDuelBattle() const {
    const EventSummary* latest = nullptr;
    for (const auto& row : GetAll()) {
        if (row.Type == "rotation-pvp" && (!latest || row.StartAt > latest->StartAt)) latest = &row;
    }
    return latest;
}

Found<EventLeague> MstEventLeague::GetLeaguesByGroupId(const std::string& groupId) const {
    return GetAll().Where([&](const auto& row) { return row.GroupId == groupId; });
}

bool MstEventLeague::IsLeagueOpenByGroupId(const std::string& groupId) const {
    return GetAll().First([&](const auto& row) { return row.GroupId == groupId; }) != nullptr;
}

const EventDuelBattle* MstEventDuelBattles::GetByEventSummaryId(const std::string& eventSummaryId) const {
    return GetAll().First([&](const auto& row) { return row.EventSummaryId == eventSummaryId; });
}

const EventScenario* MstEventScenario::GetCurrent(const DateTimeOffset& time) const {
    return GetAll().First([&](const auto& row) { return IsInPeriod(time, row.StartAt, row.EndAt); });
}

Found<EventScenario> MstEventScenario::GetCurrentAll(const DateTimeOffset& time) const {
    auto rows = GetAll().Where([&](const auto& row) { return IsInPeriod(time, row.StartAt, row.EndAt); });
    StableSort(rows, By([](const auto* row) { return row->StartAt; }));
    return rows;
}

const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::Get(const std::string& eventSummaryId,
                                                                         const std::string& area,
                                                                         const std::string& section) const {
    return GetAll().First([&](const auto& row) {
        return row.EventSummaryId == eventSummaryId && row.AreaId == area && row.SectionId == section;
    });
}

const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::GetByItemId(
    const std::string& itemId) const {
    return GetAll().First([&](const auto& row) { return row.EventItemId == itemId; });
}

const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::GetByEventId(
    const std::string& eventId) const {
    return GetAll().First([&](const auto& row) { return row.EventSummaryId == eventId; });
}

std::string MstEventHarvestFestivalItemDrop::GetDropItemId(const std::string& eventSummaryId,
                                                           const std::string& area,
                                                           const std::string& section) const {
    const auto* row = Get(eventSummaryId, area, section);
    return row ? row->EventItemId : "";
}

std::string MstEventHarvestFestivalItemDrop::GetDropItemId(const std::string& eventSummaryId) const {
    const auto* row = GetByEventId(eventSummaryId);
    return row ? row->EventItemId : "";
}

std::vector<std::string> MstEventHarvestFestivalItemDrop::GetDropItemIds(
    const std::string& eventSummaryId) const {
    return Distinct(GetAll(), &EventHarvestFestivalItemDrop::EventItemId,
                    [&](const auto& row) { return row.EventSummaryId == eventSummaryId; });
}

Found<EventHarvestFestivalSpecialCharacter> MstEventHarvestFestivalSpecialCharacters::GetAll(
    const DateTimeOffset& date, const std::string& eventSummaryId) const {
    auto rows = GetAll(date);
    std::erase_if(rows, [&](const auto* row) { return row->EventSummaryId != eventSummaryId; });
    return rows;
}

Found<EventHarvestFestivalSpecialCharacter> MstEventHarvestFestivalSpecialCharacters::GetAll(
    const DateTimeOffset& date) const {
    return GetAll().Where([&](const auto& row) { return IsInPeriod(date, row.StartAt, row.EndAt); });
}

Found<EventHarvestFestivalSpecialCharacter>
MstEventHarvestFestivalSpecialCharacters::GetAllOderByDescendingBonusRate(
    const DateTimeOffset& date, const std::string& eventSummaryId) const {
    auto rows = GetAll(date, eventSummaryId);
    StableSort(rows, ByDescending([](const auto* row) { return row->ItemCountBonusRate; }));
    return rows;
}

double MstEventHarvestFestivalSpecialCharacters::GetItemCountBonusRate(
    const std::vector<UserCharacter>& userCharacters, const DateTimeOffset& date,
    const std::string& eventSummaryId) const {
    auto rows = GetAll(date, eventSummaryId);
    StableSort(rows, ByDescending([](const auto* row) { return row->Rank; }));
    double sum = 0;
    for (const auto& character : userCharacters) {
        const auto row = std::ranges::find_if(rows, [&](const auto* each) {
            return each->CharacterId == character.CharacterId && each->Rank <= character.Rank;
        });
        if (row != rows.end()) sum += RoundHalfToEven((*row)->ItemCountBonusRate, 2) - 1;
    }
    return sum + EventHarvestFestivalSpecialCharacter::BONUS_RATE_SUM_MIN;
}

std::string MstEventLocalizeTextReplacements::GetReplaceTextId(const std::string& eventSummaryId,
                                                               const std::string& localizeId) const {
    const auto* row = GetAll().First([&](const auto& each) {
        return each.EventSummaryId == eventSummaryId && each.LocalizeTextId == localizeId;
    });
    return row ? row->TextId : localizeId;
}

}  // namespace game::data
