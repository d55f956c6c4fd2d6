/*
 * Turns what happens in the menus into events: data transfer and deletion, notices, login bonuses,
 * missions and the picture book. Most methods make one Send call with one set of properties. The
 * two mission methods instead walk the player's missions and call Track for each match, so one
 * call can give several events or none. Types, names and areas come from master rows, whose lookup
 * is dereferenced at once, so every id that gets that far must have its row.
 */
#include "services/analyzers/MenuAnalyzers.h"

#include <algorithm>

#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserMissions.h"
#include "framework/localization/Localization.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

namespace {

// A linear search, run once for every mission of the player. An empty list matches nothing.
bool Contains(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}

// The last day that the player has received; null before the first.
Value GetLoginDays(const data::UserLoginBonus& loginBonus) {
    // The order of the items doesn't matter, as the highest received day wins. With days 1 and 2
    // received and day 3 not, the result is 2. INT_MIN stands in until a first day is found.
    std::optional<int> days;
    for (const auto& item : loginBonus.UserLoginBonusItems) {
        if (item.IsReceived && item.Days > days.value_or(INT_MIN)) days = item.Days;
    }
    return OrNull(days);
}

PropertyMap GetLoginBonusLog(const data::UserLoginBonus& loginBonus) {
    const auto& row = *data::MstLoginBonuses().Get(loginBonus.Id);
    PropertyMap map{{"login_bonus_type", row.LoginBonusType ? EnumText(*row.LoginBonusType) : ""}};
    // A row without a type compares unequal to Beginner, so it takes the other branch and sends an
    // empty login_bonus_type.
    if (row.LoginBonusType == data::EnumLoginBonusType::Beginner) {
        map["new_user_login_days"] = GetLoginDays(loginBonus);
    } else {
        const auto start = row.StartAtOffset();
        // A list with a single map, where days is null as long as no day is received.
        map["existing_user_login_days"] = Value::List{PropertyMap{
            {"year", start.Year()}, {"month", start.Month()}, {"days", GetLoginDays(loginBonus)}}};
    }
    return map;
}

}  // namespace

void MenuAnalyzer::SendTransferData(data::EnumDeviceLinkAuthType type, bool isSuccess,
                                    const std::string& errorMessage) {
    Send("transfer_data",
         {{"transfer_type", EnumText(type)}, {"is_success", isSuccess}, {"error_type", errorMessage}});
}
void MenuAnalyzer::SendDeleteData() { Send("delete_data", PropertyMap()); }
void MenuAnalyzer::SendCheckInformation(const std::string& category, const std::string& id) {
    // The event and its keys go out exactly as spelled here, so a new spelling would make a
    // different event.
    Send("check_infomation", {{"infomation_type", category}, {"infomation_id", id}});
}
void MenuAnalyzer::SendLoginBonus(const data::UserLoginBonus& receivedLoginBonus) {
    Send("login_bonus", [&] { return GetLoginBonusLog(receivedLoginBonus); });
}

void MissionAnalyzer::SendMissionComplete(const std::vector<std::string>& missionIds) {
    AnalyticsExceptionExtension::TryCatch([&] {
        // Walks the player's missions rather than the ids. An id that no group holds gives no
        // event, and one that is listed twice in missionIds doesn't give two.
        for (const auto& group : _userMissionGroups->GetAll()) {
            for (const auto& mission : group->MissionList) {
                if (!Contains(missionIds, mission.MissionId)) continue;
                const auto& row = *data::MstMissions().Get(mission.MissionId);
                EventAgent().Track("mission_complete",
                                   {{"mission_type", row.CategoryType ? EnumText(*row.CategoryType) : ""},
                                    {"mission_id", mission.MissionId},
                                    {"mission_name", Localization::Get(row.TitleTextId)}});
            }
        }
    });
}

// Matches only within the given group. The type is made from the row's day, so day 3 gives
// "seven_days_3".
void SevenDaysMissionAnalyzer::SendSevenDayMissionComplete(const std::vector<std::string>& missionIds,
                                                           const std::string& sevenDaysMissionGroupId) {
    AnalyticsExceptionExtension::TryCatch([&] {
        for (const auto& mission : _userSevenDaysMissions->GetAll(sevenDaysMissionGroupId)) {
            if (!Contains(missionIds, mission->MissionId)) continue;
            const auto& row = *data::MstSevenDaysMissions().Get(mission->MissionId);
            EventAgent().Track("seven_day_mission_complete",
                               {{"mission_type", "seven_days_" + ToText(row.Day)},
                                {"mission_id", mission->MissionId},
                                {"mission_name", Localization::Get(row.TitleTextId)}});
        }
    });
}

void PictureBookAnalyzer::RequestPictureBookUpdateArea(const data::UserPictureBook& pictureBook) {
    // The return type must be written out, since a lambda can't deduce one from a braced list.
    Send("picturebook", [&]() -> PropertyMap {
        const auto& row = *data::MstPictureBooks().Get(pictureBook.PictureBookId);
        return {{"picturebook_id", pictureBook.PictureBookId},
                {"picturebook_num", pictureBook.TotalCapturedCount()},
                {"complete_info", PropertyMap{{"area_id", row.WorldMapAreaId},
                                              {"complete_rate", pictureBook.AfterSurveyRate}}}};
    });
}

}  // namespace game::services
