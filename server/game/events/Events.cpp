#include "server/game/events/Events.h"

#include <algorithm>
#include <limits>

#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/Belongings.h"
#include "server/game/events/Contest.h"
#include "server/game/events/Duels.h"
#include "server/game/friends/Captains.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Prizes.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

const auto* Find(const auto& rows, const std::string& id) {
    const auto row = std::ranges::find(
        rows, id, [](const auto& each) -> const auto& { return each.Id; });
    return row == rows.end() ? nullptr : &*row;
}

// ---- The giant

constexpr const char* c_giant = "Raid_Whale";  // also its event
constexpr const char* c_friendsGiant = "giant@";
constexpr int c_giantHealth = 12600;
constexpr int c_healthLeftByOthers = 4812;
constexpr int c_damageOfAPoint = 10;
constexpr int c_damageOfAPumpkin = 60;
constexpr int c_wayToTheGiant = 3;
constexpr int c_pointsOfVictory = 100;

// The player has come as far as the event asks.
bool IsOpen(const Visit& visit, const EventSummary& event) {
    const auto& cleared = visit.player.ClearedDungeons;
    return event.UnlockValue.empty() ||
           std::ranges::find(cleared, event.UnlockValue, &Cleared::DungeonId) != cleared.end();
}

Contest RaidContest(const Visit& visit) { return Contest(visit, "league_giant", 300); }

// The points count, and the answer tells where they lead.
template <class Response>
void ScoreInHunt(Visit& visit, int points, Response& response) {
    int& score = visit.player.Contests.RaidScore;
    const auto contest = RaidContest(visit);
    response.BeforeEventRaidScore = score;
    response.BeforeLeagueId = contest.LeagueIdOf(score);
    score += points;
    response.AfterEventRaidScore = score;
    response.AfterLeagueId = contest.LeagueIdOf(score);
    response.NextGoalScore = contest.NextGoal(score);
}

// No fight begins on another day than the player's visit, but it may end then. It is that day's giant.
DateTime DayOfVisit(const Visit& visit) {
    return StartOfDay(visit, visit.player.User.LoginAt.value_or(DateTime::UtcNow()));
}

int DamageToday(const Visit& visit) {
    const auto& contests = visit.player.Contests;
    return contests.GiantDay == DayOfVisit(visit) ? contests.GiantDamage : 0;
}

// What the player has done to his own or to a friend's.
int DamageTo(const Visit& visit, const std::string& giantId) {
    return giantId == c_giant ? DamageToday(visit) : visit.player.Contests.FriendsGiantDamage;
}

UserRaidDungeon DescribeGiant(const Visit& visit, const std::string& giantId) {
    const auto today = StartOfDay(visit);
    const int damage = DamageTo(visit, giantId);
    return {
        .UserCount = 218,
        .Damage = damage,
        .RemoveAt = today + TimeSpan::FromDays(1),
        .MaxHp = c_giantHealth,
        .RemainingHp = std::max(c_healthLeftByOthers - damage, 0),
        .DiscoveryUserName = giantId == c_giant ? CaptainName(visit, 0) : visit.player.Contests.GiantFinder,
        .IsJoinRaidQuest = damage > 0,
        .IsDefeat = damage >= c_healthLeftByOthers,
        .CreatedAt = today};
}

// It lies off the island that opens the event, and is as strong as who lives there in the player's round.
std::optional<UserDungeon> MakeGiant(const Visit& visit) {
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* event = Find(events, c_giant);
    if (!event || !IsOpen(visit, *event)) return std::nullopt;
    const auto islands = visit.Table<MainDungeon>("main_dungeons");
    const auto* like = Find(islands, event->UnlockValue);
    if (!like) return std::nullopt;
    const auto wilder = std::ranges::find_if(islands, [&](const MainDungeon& island) {
        return island.Position == like->Position &&
               island.DifficultyLevel == visit.player.Wallet.DifficultyLevel;
    });
    auto giant = FindDungeon(visit, wilder != islands.end() ? wilder->Id : like->Id).value();
    giant.SetType(EnumDungeonType::RaidQuest);
    giant.SetStatus(EnumDungeonStatus::Playable);
    giant.UserDungeonId = c_giant;
    giant.MainDungeonId.clear();
    giant.LocalizeID = event->NameTextId;
    giant.MainDungeonNo = giant.ClearCount = 0;
    giant.SetModelType(EnumModelNameType::EnemyId);
    auto& floor = *giant.MapGenerateParam;  // nothing keeps the crew from the fight
    floor.MapGenerateEnemyGroups.erase(floor.MapGenerateEnemyGroups.begin(),
                                       floor.MapGenerateEnemyGroups.end() - 1);
    floor.MapGenerateFieldBreakables.clear();
    floor.EnemyGroupCount = floor.BreakableCount = 0;
    floor.MapLength = c_wayToTheGiant;
    auto& keeper = floor.MapGenerateEnemyGroups.front().Spawns.front();
    giant.ModelName = keeper.EnemyId;
    if (keeper.DropItemType != EnumDropItemType::Item) {  // the hunt has prizes of its own
        keeper.DropItemType.reset();
        keeper.DropItemId.clear();
    }
    giant.Position[0] -= 24;  // before the whale that leads to the event's page
    giant.Position[2] += 3;
    return giant;
}

// Each hunt begins anew, and the one before brings its reward.
void BeginHunt(Visit& visit) {
    auto& contests = visit.player.Contests;
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* hunt = Find(events, c_giant);
    if (!hunt || contests.RaidEnd == hunt->EndAt) return;
    const DateTime lastEnd = std::exchange(contests.RaidEnd, hunt->EndAt);
    if (lastEnd == DateTime()) return;
    const int score = std::exchange(contests.RaidScore, 0);
    const auto contest = RaidContest(visit);
    const auto* league = score > 0 ? contest.LeagueOf(score) : nullptr;
    if (league) SendRewards(visit, *league, "present_for_hunt");
}

}  // namespace

std::optional<UserDungeon> GiantFor(const Visit& visit) {
    return DamageToday(visit) < c_healthLeftByOthers ? MakeGiant(visit) : std::nullopt;
}

// ---- A friend's giant

std::string FriendsGiantId(const Visit& visit) {
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* event = Find(events, c_giant);
    return event && IsOpen(visit, *event) ? c_friendsGiant + ToText(StartOfDay(visit), "yyyyMMdd")
                                          : std::string();
}
bool IsFriendsGiant(const std::string& id) { return id.starts_with(c_friendsGiant); }

UserDungeon ShowFriendsGiant(Visit& visit, const std::string& friendUserId) {
    constexpr float c_apart = 46;  // the other side of the island, where the sky is clear
    auto giant = MakeGiant(visit).value();
    giant.UserDungeonId = FriendsGiantId(visit);
    giant.IsShareQuest = giant.IsShareFriend = true;
    giant.DiscoveryUserName = CaptainName(visit, CaptainWith(friendUserId));
    visit.player.Contests.GiantFinder = giant.DiscoveryUserName;
    giant.Position[0] += c_apart;
    visit.player.Contests.FriendsGiantDamage = 0;
    visit.player.Quests.push_back(giant);
    giant.SetStatus(EnumDungeonStatus::Discovery);  // the map shows it now, and not again later
    return giant;
}

// It stays until the day ends or it is beaten.
static void SendFriendsGiantsAway(Visit& visit) {
    const bool isBeaten = visit.player.Contests.FriendsGiantDamage >= c_healthLeftByOthers;
    std::erase_if(visit.player.Quests, [&](const UserDungeon& quest) {
        return quest.IsRaidQuest() && (isBeaten || quest.UserDungeonId != FriendsGiantId(visit));
    });
}

// ---- Fights against giants

DungeonRaidInfoPostDefaultResponse GetRaid(Visit& visit, const DungeonRaidInfoPostRequest& request) {
    return {DescribeGiant(visit, request.Id)};
}

static void GatherAround(Visit& visit, const std::string& teamId, int count,
                         DungeonRaidEndPostDefaultResponse& end);

void StrikeGiant(Visit& visit, const std::string& teamId, int damage,
                 DungeonRaidEndPostDefaultResponse& end) {
    auto& contests = visit.player.Contests;
    const std::string giantId = end.UserDungeon ? end.UserDungeon->UserDungeonId : c_giant;
    const bool isOwn = giantId == c_giant;
    const int before = DamageTo(visit, giantId);
    damage = std::clamp(damage, 0, std::numeric_limits<int>::max() - before);
    // The last blow may be harder than what is left.
    const int taken = std::min(damage, DescribeGiant(visit, giantId).RemainingHp);
    (isOwn ? contests.GiantDamage : contests.FriendsGiantDamage) = before + damage;
    if (isOwn) contests.GiantDay = DayOfVisit(visit);
    end.UserRaidDungeon = DescribeGiant(visit, giantId);
    end.UserRaidDungeon->Damage = damage;
    (isOwn ? contests.IsGiantResultNew : contests.IsFriendsGiantResultNew) |= end.UserRaidDungeon->IsDefeat;
    if (end.UserDungeon && end.UserRaidDungeon->IsDefeat)
        end.UserDungeon->SetStatus(EnumDungeonStatus::Disappear);
    SendFriendsGiantsAway(visit);

    ScoreInHunt(visit, taken / c_damageOfAPoint, end);
    CountForMissions(visit, Trigger::FightGiant);
    if (end.UserRaidDungeon->IsDefeat) CountForMissions(visit, Trigger::FellGiant);
    if (taken == 0) return;
    GatherAround(visit, teamId, taken / c_damageOfAPumpkin, end);
    Winnings winnings;
    Win(visit, winnings, DrawFrom(visit, "SG_Giant"));
    end.UserCharacters = std::move(winnings.Characters);
    end.UserOrnaments = std::move(winnings.Ornaments);
    std::ranges::move(winnings.Items, std::back_inserter(end.UserItems));
    end.DisplayObtainInfos = std::move(winnings.Shown);
}

bool HasRaidResult(const Visit& visit) {
    const auto& contests = visit.player.Contests;
    return contests.IsGiantResultNew || contests.IsFriendsGiantResultNew;
}

DungeonRaidResultsPostDefaultResponse GetRaidResults(Visit& visit, const DungeonRaidResultsPostRequest&) {
    DungeonRaidResultsPostDefaultResponse results;
    auto& contests = visit.player.Contests;
    auto giant = MakeGiant(visit);
    const bool isOwn = std::exchange(contests.IsGiantResultNew, false);
    if ((!isOwn && !std::exchange(contests.IsFriendsGiantResultNew, false)) || !giant) return results;
    if (!isOwn) giant->UserDungeonId = FriendsGiantId(visit);
    giant->SetStatus(EnumDungeonStatus::Disappear);
    auto& record = results.UserRaidDungeons.emplace_back(DescribeGiant(visit, giant->UserDungeonId));
    if (isOwn && GiantFor(visit)) giant->UserDungeonId += "_past";  // or today's would go from the map
    results.UserDungeons.push_back(std::move(*giant));
    record.Damage = isOwn ? contests.GiantDamage : contests.FriendsGiantDamage;  // perhaps on an earlier day
    record.RemainingHp = 0;
    record.IsDefeat = true;
    record.DefeatedAt = DateTime::UtcNow();
    Winnings winnings;
    Win(visit, winnings, EnumItemType::Coin, "Item_02_coin", 1500);
    Win(visit, winnings, EnumItemType::SurveyMedal, "Item_06_medal", 10);
    Win(visit, winnings, DrawFrom(visit, "SG_Giant_Fallen"));
    results.UserCharacters = std::move(winnings.Characters);
    results.UserOrnaments = std::move(winnings.Ornaments);
    results.UserItems = std::move(winnings.Items);
    results.DisplayObtainInfos = std::move(winnings.Shown);
    results.UserParameter = visit.player.Wallet;
    ScoreInHunt(visit, c_pointsOfVictory, results);
    return results;
}

EventRaidInfoPostDefaultResponse GetRaidEvent(Visit& visit, const EventRaidInfoPostRequest&) {
    const int score = visit.player.Contests.RaidScore;
    const auto contest = RaidContest(visit);
    return {.Score = score,
            .Ranking = contest.PlaceOf(score),
            .LeagueId = contest.LeagueIdOf(score),
            .MissionBadge = CanReceiveLimitedMission(visit),
            .NextGoalScore = contest.NextGoal(score)};
}

// ---- The festival

namespace {

constexpr const char* c_festival = "Harvest_Kiln";
constexpr const char* c_festivalItem = "Item_13_pumpkin";
constexpr int c_pumpkinsOfASurvey = 8;  // a quest for coins has several times as many

Contest FestivalContest(const Visit& visit) { return Contest(visit, "league_feast", 150); }

// The one that is held now, was held last or comes next.
std::optional<EventSummary> AnyFestival(const Visit& visit) {
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* feast = Find(events, c_festival);
    return feast ? std::optional(*feast) : std::nullopt;
}
// None before the player has come that far.
std::optional<EventSummary> Festival(const Visit& visit) {
    auto feast = AnyFestival(visit);
    return feast && IsOpen(visit, *feast) ? feast : std::nullopt;
}

// Each festival begins anew.
int FestivalScore(const Visit& visit) {
    const auto& contests = visit.player.Contests;
    const auto feast = AnyFestival(visit);
    return feast && contests.FestivalEnd == feast->EndAt ? contests.FestivalScore : 0;
}
void EndFestival(Visit& visit) {
    auto& contests = visit.player.Contests;
    if (contests.FestivalScore == 0 || contests.IsFestivalRewarded ||
        DateTime::UtcNow() < contests.FestivalEnd)
        return;
    contests.IsFestivalRewarded = true;
    const auto contest = FestivalContest(visit);
    if (const auto* league = contest.LeagueOf(contests.FestivalScore))
        SendRewards(visit, *league, "present_for_feast");
}

// The game names such a quest, and draws it, by what was on when it opened. What lies there goes by today.
void RenewCoinQuests(Player& player) {
    for (auto& quest : player.Quests) {
        if (quest.Type() == EnumDungeonType::LotCoinQuest) quest.PlayableAt = DateTime::UtcNow();
    }
}

// Companions who know the feast find more, from a rank on.
double BonusOf(const Visit& visit, const std::string& teamId) {
    double bonus = 1;
    const auto helpers =
        visit.Table<EventHarvestFestivalSpecialCharacter>("event_harvest_festival_special_characters");
    const auto& player = visit.player;
    const auto* team = Find(player.Formations, teamId);
    if (!team) return bonus;
    for (const auto& id : team->UserCharacterIds) {
        const auto* member = Find(player.Characters, id);
        for (const auto& helper : helpers) {
            if (member && member->CharacterId == helper.CharacterId && member->Rank >= helper.Rank)
                bonus += helper.ItemCountBonusRate - 1;
        }
    }
    return bonus;
}

}  // namespace

bool IsFeastOpen(const Visit& visit) {
    const auto feast = Festival(visit);
    return feast && feast->IsValidDate(Utc(DateTime::UtcNow()));
}
bool IsFeastKnown(const Visit& visit) { return Festival(visit).has_value(); }
DateTime StartOfFeast(const Visit& visit) {
    const auto feast = AnyFestival(visit);
    return feast ? feast->StartAt : DateTime();
}
// Its page leads there as soon as it opens, and the game hears of stalls only when it signs in.
std::optional<DateTime> EndOfFeastTrade(const Visit& visit) {
    const auto feast = AnyFestival(visit);
    const bool isOpen = feast && IsInPeriod(Utc(DateTime::UtcNow()), feast->StartAt, feast->TradeEndAt);
    return isOpen ? std::optional(feast->TradeEndAt) : std::nullopt;
}

// The feast reaches so far. Plans promise its items there to everybody, also before its page opens.
static bool IsFeastAt(const Visit& visit, const UserDungeon& place) {
    const auto feast = AnyFestival(visit);
    const auto drops = visit.Table<EventHarvestFestivalItemDrop>("event_harvest_festival_item_drops");
    return feast && feast->IsValidDate(Utc(DateTime::UtcNow())) &&
           std::ranges::any_of(drops, [&](const auto& drop) {
               return drop.AreaId == place.WorldMapAreaId && drop.SectionId == place.WorldMapSectionId;
           });
}

void LayFeast(const Visit& visit, UserDungeon& place) {
    if (!place.IsRaidQuest() && place.Type() != EnumDungeonType::LotCoinQuest) return;
    if (!IsFeastAt(visit, place)) return;
    auto& floor = *place.MapGenerateParam;
    floor.InGameItem = {c_festivalItem, place.IsRaidQuest() ? 0 : floor.CoinCount};  // the giant has them all
    if (place.IsRaidQuest()) return;
    const auto fill = [](auto& holder) {  // its coins are counted with what lies there
        if (holder.DropItemType == EnumDropItemType::Coin) holder.DropItemType = EnumDropItemType::Item;
        if (holder.DropItemType == EnumDropItemType::Item) holder.DropItemId = c_festivalItem;
    };
    std::ranges::for_each(floor.MapGenerateFieldBreakables, fill);
    for (auto& group : floor.MapGenerateEnemyGroups) std::ranges::for_each(group.Spawns, fill);
}

// He has seen its items there when he set out.
static bool HasFeast(const UserDungeon& place) {
    const auto& item = place.MapGenerateParam ? place.MapGenerateParam->InGameItem : std::nullopt;
    return item && item->ItemId == c_festivalItem;
}

static int TakeFound(Visit& visit, const std::string& teamId, int count, std::vector<UserItem>& items) {
    constexpr double c_hair = 0.001;  // by which a sum of tenths may be too small
    const int found = static_cast<int>(count * BonusOf(visit, teamId) + c_hair);
    auto& item = ItemOf(visit, c_festivalItem);
    item.ItemNum += found;
    items.push_back(item);
    CountForMissions(visit, Trigger::GatherFeast, found);
    return found;
}

// The result's page shows these counts where it would show the coins.
template <class Response>
static int TakeForCoins(Visit& visit, const std::string& teamId, int count, Response& end) {
    end.EventItemBaseCount = count;
    end.EventItemObtainCount = TakeFound(visit, teamId, count, end.UserItems);
    return *end.EventItemObtainCount;
}

// Elsewhere the coins stay, so these lie with the other finds.
static int TakeBesides(Visit& visit, const std::string& teamId, DungeonMainEndPostDefaultResponse& end) {
    const int found = TakeFound(visit, teamId, c_pumpkinsOfASurvey, end.UserItems);
    AddShown(end.DisplayObtainInfos, EnumItemType::EventItem, c_festivalItem, found);
    return found;
}

// Gives the score before.
static int ScoreInFeast(Visit& visit, int found) {
    auto& contests = visit.player.Contests;
    const int before = FestivalScore(visit);
    contests.FestivalScore = before + found;
    contests.FestivalEnd = AnyFestival(visit)->EndAt;
    contests.IsFestivalRewarded = false;
    return before;
}

// The giant has swallowed some, and coughs at each blow.
static void GatherAround(Visit& visit, const std::string& teamId, int count,
                         DungeonRaidEndPostDefaultResponse& end) {
    if (!end.UserDungeon || !HasFeast(*end.UserDungeon)) return;
    const int found = TakeForCoins(visit, teamId, count, end);
    if (IsFeastAt(visit, *end.UserDungeon)) ScoreInFeast(visit, found);
}

bool Gather(Visit& visit, const Play& play, int count, DungeonMainEndPostDefaultResponse& end) {
    const bool isForCoins = HasFeast(play.Dungeon);
    const bool isHeld = IsFeastAt(visit, play.Dungeon);  // it may have begun or ended meanwhile
    if (!isForCoins && !isHeld) return false;
    const int found = isForCoins ? TakeForCoins(visit, play.FormationId, count, end)
                                 : TakeBesides(visit, play.FormationId, end);
    if (!isHeld) return isForCoins;
    const int before = ScoreInFeast(visit, found);
    if (!IsFeastOpen(visit)) return isForCoins;
    const auto contest = FestivalContest(visit);
    const int score = visit.player.Contests.FestivalScore;
    auto& ranking = end.EventRanking.emplace();
    ranking.BeforeScore = before;
    ranking.BeforeLeagueId = contest.LeagueIdOf(before);
    ranking.AfterScore = score;
    ranking.AfterLeagueId = contest.LeagueIdOf(score);
    ranking.NextGoalScore = contest.NextGoal(score);
    return isForCoins;
}

EventHarvestFestivalInfoPostDefaultResponse GetFestival(Visit& visit,
                                                        const EventHarvestFestivalInfoPostRequest& request) {
    if (request.EventSummaryId != c_festival) Refuse<game::net::EventNotFoundException>();
    const int score = FestivalScore(visit);
    const auto contest = FestivalContest(visit);
    return {.Score = score,
            .LeagueId = contest.LeagueIdOf(score),
            .NextGoalScore = contest.NextGoal(score),
            .Ranking = contest.PlaceOf(score),
            .EventUserItems = {{c_festivalItem, static_cast<int>(ItemOf(visit, c_festivalItem).ItemNum)}},
            .MissionBadge = CanReceiveLimitedMission(visit)};
}

EventRankingInfoPostDefaultResponse GetRanking(Visit& visit, const EventRankingInfoPostRequest& request) {
    const auto& contests = visit.player.Contests;
    if (request.EventSummaryId == c_giant) return RaidContest(visit).Ranking(contests.RaidScore);
    if (request.EventSummaryId == c_festival) return FestivalContest(visit).Ranking(FestivalScore(visit));
    Refuse<game::net::EventNotFoundException>();
}

void TellOfEvents(Visit& visit, UserLoginPostDefaultResponse& login) {
    TellOfSeason(visit, login);
    SendFriendsGiantsAway(visit);
    BeginHunt(visit);
    EndFestival(visit);
    RenewCoinQuests(visit.player);
    login.IsEndRaidQuest = HasRaidResult(visit);
}

}  // namespace server
