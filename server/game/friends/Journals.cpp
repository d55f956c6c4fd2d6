#include "server/game/friends/Journals.h"

#include <algorithm>

#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/collection/Sort.h"
#include "platform/record/Json.h"
#include "platform/text/Guid.h"
#include "server/game/friends/Captains.h"
#include "server/game/map/Seas.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using namespace game::net;
using game::net::EnumActionLogType;
using platform::DateTime, platform::TimeSpan;

namespace {

const auto c_shown = TimeSpan::FromDays(2);  // so long a place can be found again
constexpr const char* c_shared = "shared";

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

// ---- Friends

constexpr int c_daysOfAPlace = 3;  // then the friend has been elsewhere

int DayNumber(const DateTime& day) { return (day - DateTime(2024, 1, 1)).Days(); }

// So many islands of the round lie before his places. In the first one, who hasn't cleared them has clouds
// there.
size_t IslandOf(int captain) { return static_cast<size_t>(captain % 5); }
std::vector<UserDungeon> IslandsOfRound(const Visit& visit) {
    const int round = std::max(visit.player.Wallet.DifficultyLevel, 1);
    return AllDungeons(visit, [round](const MainDungeon& island, int) {
        return static_cast<int>(island.DifficultyLevel) == round;
    });
}

FriendsPlace NewFriendsPlace(const Visit& visit, int captain, const DateTime& clearedAt) {
    const auto island = IslandsOfRound(visit).at(IslandOf(captain));
    auto quest = NewHaunt(visit, island);
    constexpr float c_fromIsland = 15;
    quest.Position = island.Position;  // straight before it: who hasn't cleared it has clouds at its sides
    quest.Position.at(2) -= c_fromIsland;
    quest.SetType(EnumDungeonType::BossQuest);
    quest.WanderingObjectId.clear();  // he stays at home
    quest.UserDungeonId = c_shared + quest.UserDungeonId;
    quest.IsShareQuest = true;
    quest.DiscoveryUserName = CaptainName(visit, captain);
    quest.MapGenerateParam.reset();  // until somebody goes there
    return {.FriendUserId = CaptainId(captain), .ClearedAt = clearedAt, .Quest = std::move(quest)};
}

FriendsPlace* FindPlace(Player& player, const std::string& questId) {
    const auto place = std::ranges::find(player.FriendsPlaces, questId,
                                         [](const auto& each) { return each.Quest.UserDungeonId; });
    return place == player.FriendsPlaces.end() ? nullptr : &*place;
}

bool IsOnMap(const Player& player, const std::string& questId) {
    return std::ranges::count(player.Quests, questId, &UserDungeon::UserDungeonId) > 0;
}

UserDungeon& PutOnMap(Visit& visit, const UserDungeon& remembered) {
    auto& quest = visit.player.Quests.emplace_back(remembered);
    quest.PlayableAt = DateTime::UtcNow();  // a feast may have ended since then
    LayFloor(visit, quest);
    return quest;
}
// The game shows it once by itself, and never tells that it has.
const UserDungeon& PutBackOnMap(Visit& visit, const UserDungeon& remembered) {
    auto& quest = PutOnMap(visit, remembered);
    quest.SetStatus(EnumDungeonStatus::Playable);
    return quest;
}

// Friends show other places after some days.
[[noreturn]] void RefusePlace(const std::string& questId) {
    if (questId.starts_with(c_shared)) Refuse<QuestShareOutOfTimeException>();
    Refuse<QuestShareShareableNotFoundException>();
}

UserActionLog Describe(const Visit& visit, const FriendsPlace& place) {
    using enum EnumShareQuestButtonType;
    auto log = Describe(visit, JournalEntry{place.Quest.UserDungeonId, place.ClearedAt, place.Quest});
    log.ShareQuestButtonType = place.IsCleared ? cleared : place.IsShown ? received : inTime;
    log.QuestData->AvailableAt = place.ClearedAt + TimeSpan::FromDays(c_daysOfAPlace);
    return log;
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

bool IsFoundAgain(const Player& player, const UserDungeon& quest) {
    return std::ranges::any_of(player.Journal, [&](const JournalEntry& entry) {
        return entry.IsRemembered && entry.Quest.UserDungeonId == quest.UserDungeonId;
    });
}

// Each place is found again once: who clears it a second time has had it. What nobody can find any more is
// forgotten, but for the latest lines and the places that lie on the map again.
void NoteQuest(Visit& visit, const UserDungeon& quest) {
    constexpr size_t c_noted = 5;
    auto& player = visit.player;
    if (auto* place = FindPlace(player, quest.UserDungeonId)) place->IsCleared = true;
    if (quest.IsShareQuest || !LogTypeOf(quest) || quest.Position.size() != 3) return;
    auto& journal = player.Journal;
    const bool isFoundAgain = IsFoundAgain(player, quest);
    const auto now = DateTime::UtcNow();
    journal.push_back({ToText(platform::Guid::New(), "N"), now, quest, isFoundAgain});
    journal.back().Quest.MapGenerateParam.reset();
    while (journal.size() > c_noted && journal.front().ClearedAt + c_shown <= now &&
           !IsOnMap(player, journal.front().Quest.UserDungeonId))
        journal.erase(journal.begin());
}

const FriendsPlace& PlaceOf(Visit& visit, const std::string& userId) {
    const int captain = CaptainWith(userId);
    const auto today = StartOfDay(visit);
    const auto clearedAt = today.AddDays(-((DayNumber(today) + captain) % c_daysOfAPlace));
    auto& places = visit.player.FriendsPlaces;
    const auto known = std::ranges::find(places, userId, &FriendsPlace::FriendUserId);
    if (known == places.end()) return places.emplace_back(NewFriendsPlace(visit, captain, clearedAt));
    if (known->ClearedAt != clearedAt) *known = NewFriendsPlace(visit, captain, clearedAt);
    return *known;
}

UserActionLog DeedOf(const Visit& visit, const std::string& userId, const DateTime& day) {
    using enum EnumActionLogType;
    constexpr EnumActionLogType c_deeds[] = {
        ClearDungeon, AddPictureBookCharacter, DuelBattlePlayed, MaxOrnamentRank,
        DiscoverArea, ClearRaidQuest,          MaxCharacterRank, ClearBossQuest};
    const int captain = CaptainWith(userId);
    const auto number = static_cast<size_t>(DayNumber(day) + captain);
    UserActionLog log;
    log.ActionId = "story" + userId + ToText(day, "@yyyyMMdd");
    log.LogType = c_deeds[number % std::size(c_deeds)];
    log.CreateAt = std::min(day + TimeSpan::FromMinutes(25 + 70 * captain), DateTime::UtcNow());
    const size_t islands = IslandOf(captain) + 1;  // as far as he has come
    log.DungeonId = "MD_001_00" + std::to_string(1 + number % islands);
    log.WorldMapAreaId = "Area_000_002";  // begins behind the fifth
    if (log.LogType == DiscoverArea && islands < 5) log.LogType = ClearDungeon;
    log.FriendName = CaptainName(visit, captain + 1);
    const int rank = 3 + static_cast<int>(number % 5);
    const auto crew = CrewOf(visit, captain).UserCharacters;
    const auto& member = crew[number % crew.size()].value();
    if (log.LogType == AddPictureBookCharacter || log.LogType == MaxCharacterRank)
        log.CharacterData =
            platform::WriteJson(LoggedVignette{.character_id = member.CharacterId,
                                               .element_type = static_cast<int>(*member.ElementType),
                                               .rank = rank});
    if (log.LogType == MaxOrnamentRank)
        log.OrnamentData = platform::WriteJson(
            LoggedVignette{.ornament_id = "OR_GlassFloat", .element_type = 2, .rank = rank});
    const bool isGiant = log.LogType == ClearRaidQuest;
    if (isGiant || log.LogType == ClearBossQuest)
        log.QuestData = {.TargetType = isGiant ? EnumDungeonType::RaidQuest : EnumDungeonType::BossQuest,
                         .ElementType = EnumElementType::Blue,
                         .Rank = 1,
                         .TargetId = isGiant ? "CH_LampWhale" : "CH_TideCub",
                         .WorldMapAreaId = "Area_000_001",
                         .ShareUserId = isGiant ? std::string() : visit.player.User.UserId,
                         .DifficultyLevel = 1};
    return log;
}

// What he has told of in these days, without what has no line in a log, and the place that he can show.
static std::vector<UserActionLog> LogOf(Visit& visit, const std::string& userId) {
    constexpr int c_daysTold = 10;
    std::vector<UserActionLog> logs{Describe(visit, PlaceOf(visit, userId))};
    const auto today = StartOfDay(visit);
    for (int ago = 0; ago < c_daysTold; ++ago) {
        auto deed = DeedOf(visit, userId, today.AddDays(-ago));
        if (deed.LogType == EnumActionLogType::AddPictureBookCharacter) continue;
        deed.ShareQuestButtonType = EnumShareQuestButtonType::disable;
        logs.push_back(std::move(deed));
    }
    return logs;
}

ActionLogGetActionLogPostDefaultResponse GetActionLog(Visit& visit,
                                                      const ActionLogGetActionLogPostRequest& request) {
    ActionLogGetActionLogPostDefaultResponse page{.IsLast = true};
    auto& logs = page.UserActionLogs;
    if (!request.FriendId.empty()) {
        logs = LogOf(visit, request.FriendId);
    } else {
        logs = visit.player.Logbook;
        for (const auto& entry : visit.player.Journal) logs.push_back(Describe(visit, entry));
    }
    platform::StableSort(logs, platform::ByDescending(&UserActionLog::CreateAt));
    return page;
}

ActionLogRememberShareQuestPostDefaultResponse RememberOwnQuest(
    Visit& visit, const ActionLogRememberMyQuestPostRequest& request) {
    auto& journal = visit.player.Journal;
    const auto entry = std::ranges::find(journal, request.ActionLogId, &JournalEntry::Id);
    if (entry == journal.end() || entry->Quest.IsRaidQuest()) Refuse<QuestShareShareableNotFoundException>();
    if (entry->ClearedAt + c_shown <= DateTime::UtcNow()) Refuse<QuestShareOutOfTimeException>();
    if (std::exchange(entry->IsRemembered, true)) Refuse<QuestShareAlreadyDidException>();
    return {.AddUserDungeon = PutBackOnMap(visit, entry->Quest),
            .RemoveUserDungeons = LeaveOldPlaces(visit.player)};
}

// ---- Places that friends show

UserDungeon ShowPlace(Visit& visit, const std::string& questId) {
    auto* place = FindPlace(visit.player, questId);
    if (!place) RefusePlace(questId);
    if (std::exchange(place->IsShown, true)) Refuse<QuestShareAlreadyDidException>();
    place->Quest.IsShareFriend = IsFriend(visit.player, place->FriendUserId);
    return PutOnMap(visit, place->Quest);
}

// Later rounds find the sea open, but for the clouds that hide their strangers.
static bool IsUnderClouds(const Visit& visit, const FriendsPlace& place) {
    const auto& player = visit.player;
    if (player.Wallet.DifficultyLevel > 1)
        return std::ranges::find(player.Clouds, CellOf(place.Quest.VPosition())) == player.Clouds.end();
    const auto cleared = std::ranges::count_if(IslandsOfRound(visit), &UserDungeon::IsClear);
    return static_cast<size_t>(cleared) < IslandOf(CaptainWith(place.FriendUserId));
}

DungeonManualSharePostDefaultResponse TakeSharedQuest(Visit& visit,
                                                      const DungeonManualSharePostRequest& request) {
    auto& player = visit.player;
    if (!IsFriend(player, request.FriendUserId)) Refuse<QuestShareNotFriendUserException>();
    const auto& place = PlaceOf(visit, request.FriendUserId);
    if (request.ShareableId != place.Quest.UserDungeonId) RefusePlace(request.ShareableId);
    DungeonManualSharePostDefaultResponse answer{.ShareableId = request.ShareableId};
    if (IsUnderClouds(visit, place)) {
        answer.QuestShareResultStatus = EnumQuestShareResultStatus::CloudLimited;
        answer.UserDungeon = place.Quest;
        return answer;
    }
    answer.QuestShareResultStatus = EnumQuestShareResultStatus::Success;
    answer.UserDungeon = ShowPlace(visit, request.ShareableId);
    answer.RemoveUserDungeons = LeaveOldPlaces(visit.player);
    return answer;
}

ActionLogRememberShareQuestPostDefaultResponse RememberSharedQuest(
    Visit& visit, const ActionLogRememberShareQuestPostRequest& request) {
    const auto* place = FindPlace(visit.player, request.ActionLogId);
    if (!place || !place->IsShown) Refuse<QuestShareShareableNotFoundException>();
    if (place->IsCleared || IsOnMap(visit.player, request.ActionLogId))
        Refuse<QuestShareAlreadyDidException>();
    return {.AddUserDungeon = PutBackOnMap(visit, place->Quest),
            .RemoveUserDungeons = LeaveOldPlaces(visit.player)};
}

}  // namespace server
