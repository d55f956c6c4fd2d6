#include "server/game/friends/Journals.h"

#include <algorithm>

#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/collection/Sort.h"
#include "platform/text/Guid.h"
#include "server/game/friends/Captains.h"
#include "server/game/map/Encounters.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using namespace game::net;
using game::net::EnumActionLogType;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr size_t c_noted = 5;
const auto c_shown = TimeSpan::FromDays(2);  // so long a place can be found again
constexpr const char* c_shared = "shared";
constexpr const char* c_cleared = "cleared ";

constexpr std::pair<EnumDungeonType, EnumActionLogType> c_quests[] = {
    {EnumDungeonType::BossQuest, EnumActionLogType::ClearBossQuest},
    {EnumDungeonType::LotEnemyQuest, EnumActionLogType::ClearLotEnemyQuest},
    {EnumDungeonType::LotCoinQuest, EnumActionLogType::ClearLotCoinQuest},
    {EnumDungeonType::LotBreakableQuest, EnumActionLogType::ClearLotBreakableQuest},
    {EnumDungeonType::TreasureQuest, EnumActionLogType::ClearTreasureQuest},
    {EnumDungeonType::RaidQuest, EnumActionLogType::ClearRaidQuest}};

const EnumActionLogType* LogTypeOf(const UserDungeon& quest) {
    const auto type =
        std::ranges::find(c_quests, quest.Type(), &std::pair<EnumDungeonType, EnumActionLogType>::first);
    return type == std::end(c_quests) ? nullptr : &type->second;
}

UserActionLog Entry(EnumActionLogType type, int hoursAgo) {
    UserActionLog log;
    log.LogType = type;
    log.CreateAt = DateTime::UtcNow() - TimeSpan::FromHours(hoursAgo);
    log.ActionId = std::string(platform::EnumText(type)) + std::to_string(hoursAgo);
    return log;
}

// The character or ornament that the quest was about.
std::string TargetOf(const Visit& visit, const UserDungeon& quest) {
    if (quest.ModelType() != EnumModelNameType::EnemyId) return quest.ModelName;
    const auto enemies = visit.Table<Enemy>("enemies");
    const auto enemy = std::ranges::find(enemies, quest.ModelName, &Enemy::EnemyId);
    return enemy == enemies.end() ? std::string() : enemy->CharacterId;
}

UserActionLog Describe(const Visit& visit, const JournalEntry& entry) {
    using enum EnumShareQuestButtonType;
    const auto& quest = entry.Quest;
    UserActionLog log;
    log.ActionId = entry.Id;
    log.LogType = *LogTypeOf(quest);
    log.CreateAt = entry.ClearedAt;
    log.Position = quest.Position;
    log.WorldMapAreaId = quest.WorldMapAreaId;
    const auto end = entry.ClearedAt + c_shown;
    log.ShareQuestButtonType = quest.IsRaidQuest()         ? disable
                               : entry.IsRemembered        ? cleared
                               : end <= DateTime::UtcNow() ? overTime
                                                           : inTime;
    log.QuestData = {.ElementType = quest.ElementType,
                     .ShareableId = quest.UserDungeonId,
                     .Rank = quest.Rank,
                     .TargetId = TargetOf(visit, quest),
                     .WorldMapAreaId = quest.WorldMapAreaId,
                     .AvailableAt = end,
                     .DungeonId = quest.UserDungeonId,
                     .DifficultyLevel = quest.DifficultyLevel};
    return log;
}

// ---- Friends' places

// Each friend has one, near an island that he knows.
std::string SharedIdOf(int captain) { return c_shared + std::to_string(captain); }
size_t IslandOf(int captain) { return static_cast<size_t>(captain % 5); }

UserActionLog SharedQuest(const Visit& visit, int captain) {
    using enum EnumShareQuestButtonType;
    auto log = Entry(EnumActionLogType::ClearBossQuest, 20);
    const auto id = log.ActionId = SharedIdOf(captain);
    log.ShareQuestButtonType = HasMet(visit.player, c_cleared + id) ? cleared
                               : HasMet(visit.player, id)           ? received
                                                                    : inTime;
    log.WorldMapAreaId = "Area_000_001";
    log.QuestData = {.ElementType = EnumElementType::Blue,
                     .ShareableId = id,
                     .Rank = 1 + captain,
                     .TargetId = "CH_TideCub",
                     .WorldMapAreaId = log.WorldMapAreaId,
                     .AvailableAt = DateTime::UtcNow() + c_shown,
                     .DungeonId = id,
                     .DifficultyLevel = 1};
    return log;
}

UserDungeon ShowPlace(Visit& visit, int captain) {
    auto place = NewPlaceNear(visit, AllDungeons(visit).at(IslandOf(captain)));
    place.UserDungeonId = SharedIdOf(captain);
    place.IsShareQuest = place.IsShareFriend = true;
    place.DiscoveryUserName = CaptainName(captain);
    return visit.player.Quests.emplace_back(std::move(place));
}

bool IsOnMap(const Player& player, const std::string& questId) {
    return std::ranges::count(player.Quests, questId, &UserDungeon::UserDungeonId) > 0;
}

}  // namespace

UserActionLog& NoteDeed(Player& player, EnumActionLogType deed) {
    constexpr size_t c_kept = 50;
    auto& logbook = player.Logbook;
    if (logbook.size() >= c_kept) logbook.erase(logbook.begin());
    auto& log = logbook.emplace_back();
    log.ActionId = ToText(platform::Guid::New(), "N");
    log.LogType = deed;
    log.CreateAt = DateTime::UtcNow();
    return log;
}

void NoteIsland(Visit& visit, const UserDungeon& cleared) {
    auto& player = visit.player;
    NoteDeed(player, EnumActionLogType::ClearDungeon).DungeonId = cleared.UserDungeonId;
    const auto islands = visit.Table<MainDungeon>("main_dungeons");
    const auto island = std::ranges::find(islands, cleared.UserDungeonId, &MainDungeon::Id);
    if (cleared.ClearCount != 1 || island == islands.end()) return;
    const auto next = island + 1;
    if (next != islands.end() && next->AreaId == island->AreaId) return;
    NoteDeed(player, EnumActionLogType::ClearArea).WorldMapAreaId = island->AreaId;
    if (next != islands.end() && next->DifficultyLevel == 1)
        NoteDeed(player, EnumActionLogType::DiscoverArea).WorldMapAreaId = next->AreaId;
}

void NoteQuest(Visit& visit, const UserDungeon& quest) {
    auto& player = visit.player;
    if (quest.UserDungeonId.starts_with(c_shared)) {
        player.Encounters.push_back(c_cleared + quest.UserDungeonId);
    } else if (LogTypeOf(quest) && quest.Position.size() == 3) {
        player.Journal.push_back({ToText(platform::Guid::New(), "N"), DateTime::UtcNow(), quest});
        if (player.Journal.size() > c_noted) player.Journal.erase(player.Journal.begin());
    }
}

ActionLogGetActionLogPostDefaultResponse GetActionLog(Visit& visit,
                                                      const ActionLogGetActionLogPostRequest& request) {
    ActionLogGetActionLogPostDefaultResponse page{.IsLast = true};
    auto& logs = page.UserActionLogs;
    const auto clear = [&](const std::string& dungeonId, int hoursAgo) {
        logs.push_back(Entry(EnumActionLogType::ClearDungeon, hoursAgo));
        logs.back().DungeonId = dungeonId;
    };
    if (request.FriendId.empty()) {
        logs = visit.player.Logbook;
        for (const auto& entry : visit.player.Journal) logs.push_back(Describe(visit, entry));
        platform::StableSort(logs, platform::ByDescending(&UserActionLog::CreateAt));
        return page;
    }
    logs.push_back(Entry(EnumActionLogType::Login, 1));
    const int number = CaptainWith(request.FriendId);
    logs.push_back(Entry(EnumActionLogType::FriendshipPoint, 3));
    logs.back().FriendName = visit.player.User.Name;
    logs.back().FriendshipPoint = 10;
    logs.push_back(SharedQuest(visit, number));
    logs.push_back(Entry(EnumActionLogType::MaxCharacterRank, 21));
    logs.back().CharacterData = R"({"character_id": "CH_TideCub", "element_type": 2, "rank": 10})";
    for (int i = 0; i <= number; ++i) clear("MD_001_00" + std::to_string(1 + i % 5), 26 + 5 * i);
    return page;
}

ActionLogRememberShareQuestPostDefaultResponse RememberOwnQuest(
    Visit& visit, const ActionLogRememberMyQuestPostRequest& request) {
    auto& journal = visit.player.Journal;
    const auto entry = std::ranges::find(journal, request.ActionLogId, &JournalEntry::Id);
    if (entry == journal.end() || entry->Quest.IsRaidQuest()) Refuse<QuestShareShareableNotFoundException>();
    if (entry->ClearedAt + c_shown <= DateTime::UtcNow()) Refuse<QuestShareOutOfTimeException>();
    if (std::exchange(entry->IsRemembered, true)) Refuse<QuestShareAlreadyDidException>();
    auto& quest = visit.player.Quests.emplace_back(entry->Quest);
    quest.SetStatus(EnumDungeonStatus::Discovery);
    return {.AddUserDungeon = quest};
}

// ---- Places that friends show

DungeonManualSharePostDefaultResponse TakeSharedQuest(Visit& visit,
                                                      const DungeonManualSharePostRequest& request) {
    auto& player = visit.player;
    if (!IsFriend(player, request.FriendUserId)) Refuse<QuestShareNotFriendUserException>();
    const int captain = CaptainWith(request.FriendUserId);
    if (request.ShareableId != SharedIdOf(captain)) Refuse<QuestShareShareableNotFoundException>();
    if (HasMet(player, request.ShareableId)) Refuse<QuestShareAlreadyDidException>();
    DungeonManualSharePostDefaultResponse answer{.ShareableId = request.ShareableId};
    if (player.ClearedDungeons.size() < IslandOf(captain)) {  // that water still lies under clouds
        answer.QuestShareResultStatus = EnumQuestShareResultStatus::CloudLimited;
        answer.UserDungeon = AllDungeons(visit).at(IslandOf(captain));
        return answer;
    }
    player.Encounters.push_back(request.ShareableId);
    answer.QuestShareResultStatus = EnumQuestShareResultStatus::Success;
    answer.UserDungeon = ShowPlace(visit, captain);
    return answer;
}

ActionLogRememberShareQuestPostDefaultResponse RememberSharedQuest(
    Visit& visit, const ActionLogRememberShareQuestPostRequest& request) {
    const auto& player = visit.player;
    const auto& id = request.ActionLogId;
    if (!id.starts_with(c_shared) || !HasMet(player, id)) Refuse<QuestShareShareableNotFoundException>();
    if (HasMet(player, c_cleared + id) || IsOnMap(player, id)) Refuse<QuestShareAlreadyDidException>();
    return {.AddUserDungeon = ShowPlace(visit, std::atoi(id.c_str() + std::string_view(c_shared).size()))};
}

}  // namespace server
