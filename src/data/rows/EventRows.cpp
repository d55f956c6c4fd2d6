/*
 * Decides which status text an event shows, which name a league rank gets, and where extra
 * parameters come from. Event types arrive as texts and are matched in one place, TypeOf, for both
 * summaries and landmark symbols. Extra parameters are either parsed from the row's JSON by
 * Buildup or handed over through Create, and IsOverwrite keeps the first from undoing the second.
 */
#include "data/rows/EventRows.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(EventSummary, EventLeague, DuelBattleChallengerReward, EventDuelBattle, EventExParam,
        EventHarvestFestivalItemDrop, EventHarvestFestivalSpecialCharacter, EventLandmarkSymbol,
        EventLocalizeTextReplacement, EventScenario, EventSpecialCharacter, FixedSchedule,
        FixedScheduleContent, FixedScheduleI18n)

const EventSummary EventSummary::Empty;
// A const row without an initializer compiles only while each plain number or flag has a default
// in its struct.
const EventLeague EventLeague::Empty;
const DuelBattleChallengerReward DuelBattleChallengerReward::Empty;
const EventDuelBattle EventDuelBattle::Empty;
const EventExParam EventExParam::Empty;
const EventHarvestFestivalItemDrop EventHarvestFestivalItemDrop::Empty;
const EventHarvestFestivalSpecialCharacter EventHarvestFestivalSpecialCharacter::Empty;
const EventLandmarkSymbol EventLandmarkSymbol::Empty;
const EventLocalizeTextReplacement EventLocalizeTextReplacement::Empty;
const EventScenario EventScenario::Empty;
const EventSpecialCharacter EventSpecialCharacter::Empty;
const FixedSchedule FixedSchedule::Empty;

EnumEventSummaryType EventSummary::TypeOf(std::string_view type) {
    // The match is exact and case-sensitive: "Raid" falls through to None.
    if (type == "raid") return EnumEventSummaryType::Raid;
    if (type == "duel-battle") return EnumEventSummaryType::DuelBattle;
    if (type == "harvest-festival") return EnumEventSummaryType::Harvest;
    return EnumEventSummaryType::None;
}

std::string EventSummary::FindBalloonTitleForSymbol(const DateTimeOffset& now) const {
    if (IsEmpty()) return Localization::Get("event_status_close");
    // Tested before the counting period, so an event that is in both shows as open.
    if (IsValidDate(now)) return Localization::Get("event_status_open");
    return Localization::Get(HasLeague() && IsAggregateDate(now) ? "event_status_aggregate"
                                                                 : "event_status_close");
}

std::string EventSummary::RuleUrlWithSuffix() const {
    return LocalizeUtility::CreateFilePathWithLanguageSuffix(RuleUrl, Localization::GetCurrentLocaleCode());
}

std::string EventLeague::FindLocalizeName() const {
    if (NameTextId.empty()) return Localization::Get("league_rank_none_name");
    // With Rank Top and TopN 100 the text gets "100"; otherwise it gets Class. If the chosen
    // number is absent, an empty text is passed.
    const auto number = IsRanker() ? TopN : Class;
    return Localization::Get(NameTextId, number ? std::to_string(*number) : "");
}

EventExParam EventExParam::Create(std::string key, KVExParam overwriteExParam) {
    EventExParam row;
    row.Key = std::move(key);
    row.ExParam = std::move(overwriteExParam);
    row.IsOverwrite = true;
    return row;
}
void EventExParam::Buildup() {
    // When FromJson returns nothing, the row gets default parameters.
    if (!IsOverwrite) ExParam = KVExParam::FromJson(ExParamJson).value_or(KVExParam());
}

}  // namespace game::data
