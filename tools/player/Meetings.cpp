#include "tools/player/Meetings.h"

#include <fnmatch.h>

#include <algorithm>
#include <cstdio>
#include <vector>

#include "platform/record/Json.h"
#include "platform/text/Text.h"
#include "tools/check/NeverMet.cpp"

using namespace platform;

namespace {

constexpr std::pair<const char*, const char*> c_kinds[] = {
    {"characters", "CharacterId"},   {"ornaments", "OrnamentId"},
    {"enemies", "EnemyId"},          {"items", "Id"},
    {"map_gimmicks", "Id"},          {"main_dungeons", "Id"},
    {"event_leagues", "Id"},         {"missions", "Id"},
    {"fixed_location_quests", "Id"}, {"clues", "Id"},
    {"hard_boss_quests", "Id"}};

// What is there and hardly comes on a voyage, however long. Tests play it.
constexpr std::pair<const char*, const char*> c_seldom[] = {
    {"It has come as nought, which is one of its values.",
     "*.PolicyType *.VignetteItemType *.ConditionSaleType *.OpponentType *.QuestShareResultStatus "
     "*.BonusType *.ResumeType *.TargetType *.RegisterStatus *.ResumeCount"},
    {"It takes another player, or another machine of his.",
     "Invite*.* *.InviteData *.IsInputInviteCode *.InviteeUserNames *.AccountInfo *.IdToken "
     "*.IsGooglePlayGameRegister OtherShip.IsTutorial *.ShareUserId *.AddUserDungeon"},
    {"It takes money, an age or new terms.",
     "UserStoreProduct*.* UserStoreInfo.* *.UserStoreInfo *.IsUpdatableTermsVersion *.IsReceiveFundPass"},
    {"It takes another day.",
     "FixedScheduleContent.* *.FixedScheduleContents *.IsReceivedReward *.TicketRecoverCount "
     "*.ReceivePresentCumulativeRewardCount UserActionLog.OrnamentData"},
    {"It is asked once, or for somebody without room.",
     "*.ServerTimeUnix *.NotReceivedMissionIds MissionLandmarkRead*.IsRead"},
    {"It takes a friend's place, a story that was broken off, the feast or an ornament that is trained.",
     "*.ShareTicket *.UnreadRewardScenario* *.EventRanking Training*.UserOrnament *.IsOpenedPopArea"}};

// Takes out those that hardly come, and says so.
void PrintSeldom(std::vector<std::string>& parts, const std::set<std::string>& met) {
    for (const auto& [reason, patterns] : c_seldom) {
        std::string names;
        std::erase_if(parts, [&, patterns = patterns](const std::string& part) {
            const bool isSeldom =
                !met.contains(part) && std::ranges::any_of(Split(patterns, " "), [&](const auto& pattern) {
                    return fnmatch(std::string(pattern).c_str(), part.c_str(), 0) == 0;
                });
            if (isSeldom) names += " " + part;
            return isSeldom;
        });
        if (!names.empty()) std::printf("%s%s\n", reason, names.c_str());
    }
}

void PrintMissing(const std::string& kind, const std::vector<std::string>& all,
                  const std::set<std::string>& met) {
    std::string missing;
    size_t count = 0;
    for (const auto& each : all) {
        if (met.contains(each))
            ++count;
        else
            missing += " " + each;
    }
    std::printf("%24s %3zu of %3zu %s\n", kind.c_str(), count, all.size(), missing.c_str());
}

}  // namespace

void Meetings::Hear(const std::string& answer) {
    if (!answer.starts_with('{')) return;
    const auto value = ReadJson<Value>(answer);
    std::lock_guard hold(_lock);
    Note(value);
}

void Meetings::Note(const Value& value) {
    if (const auto* list = value.As<Value::List>()) {
        for (const auto& each : *list) Note(each);
    } else if (const auto* map = value.As<PropertyMap>()) {
        for (const auto& [name, inner] : *map) {
            const auto text = inner.ToText();
            const bool isEmpty = inner.IsNull() || text.empty() || text == "0" || text == "False" ||
                                 text == "false" || text == "[]" || text == "{}";
            if (!isEmpty) _parts.insert(ToUpper(name));
            Note(inner);
        }
    } else if (const auto* text = value.As<std::string>()) {
        _names.insert(*text);
    }
}

void Meetings::Print() const {
    std::lock_guard hold(_lock);
    std::printf("\nMet, and what never was:\n");
    std::vector<std::string> parts;
    std::set<std::string> met;
    for (const auto& part : content::FindAnswers(".")) {
        parts.push_back(part);
        if (_parts.contains(ToUpper(part.substr(part.find('.') + 1)))) met.insert(part);
    }
    PrintSeldom(parts, met);
    PrintMissing("parts of answers", parts, met);
    for (const auto& [table, key] : c_kinds) {
        const std::string path = std::string("content/master/master_") + table + ".json";
        if (!File::Exists(path)) continue;
        std::vector<std::string> names;
        for (const auto& row : ReadJsonFile<Value::List>(path)) names.push_back(row[key].ToText());
        PrintMissing(table, names, _names);
    }
    std::printf(
        "Missing ornaments come with their owners out of shells, or as prizes of leagues, matches and "
        "the book. Missing enemies are rare, wait on the last islands or belong to the first lesson.\n");
}
