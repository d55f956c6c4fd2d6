#include "server/game/Events.h"

#include <algorithm>

#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/collection/Sort.h"
#include "platform/record/Json.h"
#include "server/game/Belongings.h"
#include "server/game/Captains.h"
#include "server/game/Missions.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr int c_notPlayable = 4011;
constexpr int c_eventNotFound = 31000;
constexpr int c_noReplacement = 31003;
constexpr int c_noReward = 31007;

// ---- Rankings

constexpr int c_captains = 40;
constexpr int c_shownPlaces = 30;
constexpr const char* c_fleets[] = {"", " II", " III", " IV", " V", " VI", " VII"};

template <class Row>
const Row* Find(const std::vector<Row>& rows, const std::string& id) {
    const auto row = std::ranges::find(rows, id, &Row::Id);
    return row == rows.end() ? nullptr : &*row;
}

// Each captain has as many points more than the one below him.
class Contest {
public:
    Contest(const Visit& visit, const std::string& leagueGroup, int pointsOfAPlace)
        : _visit(visit), _pointsOfAPlace(pointsOfAPlace) {
        for (auto& league : visit.Table<EventLeague>("event_leagues")) {
            if (league.GroupId == leagueGroup) _leagues.push_back(std::move(league));
        }
    }

    int PlaceOf(int score) const { return std::max(1, c_captains - score / _pointsOfAPlace); }
    // The best places have leagues of their own, the others go by points.
    const EventLeague* LeagueOf(int score) const {
        const EventLeague* best = nullptr;
        for (const auto& league : _leagues) {
            if (league.RequirePoint > score || (league.TopN && PlaceOf(score) > *league.TopN)) continue;
            if (!best || league.RequirePoint >= best->RequirePoint) best = &league;
        }
        return best;
    }
    std::string LeagueIdOf(int score) const {
        const auto* league = LeagueOf(score);
        return league ? league->Id : std::string();
    }
    int NextGoal(int score) const {  // 0 at the top
        int next = 0;
        for (const auto& league : _leagues) {
            const int goal = static_cast<int>(league.RequirePoint);
            if (goal > score && (next == 0 || goal < next)) next = goal;
        }
        return next;
    }

    EventRankingInfoPostDefaultResponse Ranking(int playerScore) const {
        EventRankingInfoPostDefaultResponse ranking;
        auto& scores = ranking.TopScores;
        scores.push_back(Player(playerScore));  // before who has as many points, as PlaceOf() has it
        for (int number = 0; number < c_captains; ++number) scores.push_back(ScoreOf(number));
        platform::StableSort(scores, platform::ByDescending(&EventScore::Score));
        for (size_t i = 0; i < scores.size(); ++i) scores[i].Ranking = static_cast<double>(i + 1);
        ranking.MyScore = *std::ranges::find(scores, _visit.player.User.UserId, &EventScore::UserId);
        scores.resize(c_shownPlaces);
        return ranking;
    }

private:
    EventScore ScoreOf(int number) const {
        const int score = _pointsOfAPlace * number;
        const auto leader = CrewOf(_visit, number).UserCharacters.front().value();
        return {.UserId = "captain" + std::to_string(number),
                .Name = CaptainName(number) + c_fleets[number / 6],
                .IconCharacterId = leader.CharacterId,
                .IconCharacterRank = static_cast<double>(leader.Rank),
                .LeagueId = LeagueIdOf(score),
                .Score = static_cast<double>(score)};
    }
    EventScore Player(int score) const {
        const auto& player = _visit.player;
        EventScore own{.UserId = player.User.UserId,
                       .Name = player.User.Name,
                       .LeagueId = LeagueIdOf(score),
                       .Score = static_cast<double>(score)};
        if (player.Formations.empty() || player.Formations.front().UserCharacterIds.empty()) return own;
        if (const auto* leader =
                Find(player.Characters, player.Formations.front().UserCharacterIds.front())) {
            own.IconCharacterId = leader->CharacterId;
            own.IconCharacterRank = leader->Rank;
        }
        return own;
    }

    const Visit& _visit;
    const int _pointsOfAPlace;
    std::vector<EventLeague> _leagues;
};

// ---- Seasons

constexpr const char* c_duelTicket = "Item_11_duel_ticket";
constexpr int c_duelPoints = 90;
constexpr int c_ticketsOfADay = 3;

const DateTime c_firstSeason(2024, 1, 1, 0, 0, 0, platform::DateKind::Utc);  // a Monday
const auto c_season = TimeSpan::FromDays(7);
const auto c_counting = TimeSpan::FromMinutes(1);  // at the end of each

int CurrentSeason() {
    return 1 + static_cast<int>((DateTime::UtcNow() - c_firstSeason).TotalDays() / c_season.TotalDays());
}
std::string NameOf(int season) { return "season" + std::to_string(season); }
DateTime StartOf(int season) { return c_firstSeason + TimeSpan::FromDays(7.0 * (season - 1)); }

Contest DuelContest(const Visit& visit) { return Contest(visit, "league_strand", c_duelPoints); }

UserItem DuelTickets(const Player& player) {
    return UserItem(c_duelTicket, c_duelTicket, player.Duels.Tickets, EnumItemType::EventTicket);
}

// Each season begins anew, but nobody loses tickets that he has bought. Each day brings some.
void EnterSeason(Visit& visit) {
    auto& duels = visit.player.Duels;
    const int season = CurrentSeason();
    if (duels.Season != season) {
        const Duels last = std::exchange(duels, {.Tickets = std::max(duels.Tickets, Duels().Tickets),
                                                 .Season = season,
                                                 .IsNewcomer = duels.IsNewcomer});
        duels.FinishedSeason = last.HasFought ? last.Season : last.FinishedSeason;
        duels.FinishedScore = last.HasFought ? last.Score : last.FinishedScore;
    }
    const auto today = StartOfDay(visit);
    if (duels.Day == today) return;
    duels.Day = today;
    duels.TicketRecoveries = 0;
    duels.Tickets = std::max(duels.Tickets, c_ticketsOfADay);
}

// The first duel of all counts for the season before as well, so that the player sees soon how one ends.
void TakePart(Duels& duels) {
    duels.HasFought = true;
    if (!std::exchange(duels.IsNewcomer, false)) return;
    duels.FinishedSeason = CurrentSeason() - 1;
    duels.FinishedScore = duels.Score;
}

}  // namespace

void TellOfEvents(Visit& visit, UserLoginPostDefaultResponse& login) {
    EnterSeason(visit);
    const auto& duels = visit.player.Duels;
    const int season = CurrentSeason();
    const auto end = StartOf(season + 1), nextEnd = StartOf(season + 2);
    login.UserItems.push_back(DuelTickets(visit.player));
    login.RotationPvpScheduleParameter = {.AutoNumberingEventId = NameOf(season),
                                          .StartAt = StartOf(season),
                                          .EndAt = end - c_counting,
                                          .AggregateStartAt = end - c_counting,
                                          .AggregateEndAt = end,
                                          .NextStartAt = end,
                                          .NextEndAt = nextEnd - c_counting,
                                          .NextAggregateStartAt = nextEnd - c_counting,
                                          .NextAggregateEndAt = nextEnd};
    if (duels.FinishedSeason != 0)
        login.SeasonRewardRotationPvPAutoNumberingEventId = NameOf(duels.FinishedSeason);
    login.IsEndRaidQuest = HasRaidResult(visit);
}

EventRotationPvpInfoPostDefaultResponse GetSeason(Visit& visit, const EventRotationPvpInfoPostRequest&) {
    EnterSeason(visit);
    const auto& duels = visit.player.Duels;
    const auto contest = DuelContest(visit);
    return {.ElementType = static_cast<EnumElementType>(1 + duels.Season % 6),
            .Score = duels.Score,
            .NextGoalScore = contest.NextGoal(duels.Score),
            .LeagueId = contest.LeagueIdOf(duels.Score),
            .Ranking = contest.PlaceOf(duels.Score),
            .TicketRecoverCount = duels.TicketRecoveries,
            .AutoNumberingEventId = NameOf(CurrentSeason()),
            .BannerUrl = "strand",
            .BiomeName = "Strand"};
}
EventRankingInfoPostDefaultResponse GetSeasonRanking(Visit& visit,
                                                     const EventRotationPvpRankingInfoPostRequest&) {
    return DuelContest(visit).Ranking(visit.player.Duels.Score);
}

EventReceiveSeasonRewardPostDefaultResponse ReceiveSeasonReward(
    Visit& visit, const EventRotationPvpReceiveSeasonRewardPostRequest& request) {
    auto& duels = visit.player.Duels;
    if (duels.FinishedSeason == 0 || request.AutoNumberingEventId != NameOf(duels.FinishedSeason))
        throw RuleBroken{c_noReward};
    duels.FinishedSeason = 0;
    const auto contest = DuelContest(visit);
    const auto* league = contest.LeagueOf(duels.FinishedScore);
    if (!league) throw RuleBroken{c_noReward};
    Gifts gifts;
    const auto give = [&](std::optional<int> type, const std::string& id, std::optional<int> count) {
        if (type && count) SendPresent(visit, gifts, static_cast<EnumItemType>(*type), id, *count);
    };
    give(league->RewardItemType1, league->RewardItemId1, league->RewardItemNum1);
    give(league->RewardItemType2, league->RewardItemId2, league->RewardItemNum2);
    give(league->RewardItemType3, league->RewardItemId3, league->RewardItemNum3);
    return {EventSeasonReward{"Duel_Strand", league->Id, contest.PlaceOf(duels.FinishedScore)}};
}

// ---- Duels

namespace {

constexpr int c_others = 3;        // opponents at a time
constexpr int c_replacements = 3;  // of all of them in a season
constexpr int c_boughtTickets = 3;
constexpr int c_ticketCost = 30;
constexpr int c_costOfReplacement = 10;

// The captain's crew and his place grow with his number.
DuelBattleOpponentDetail MakeOpponent(const Visit& visit, int number) {
    const int score = c_duelPoints * number;
    const auto contest = DuelContest(visit);
    return {.OpponentType = EnumDuelBattleOpponentType::Dummy,
            .UserId = "captain" + std::to_string(number),
            .Name = CaptainName(number),
            .Formation = CrewOf(visit, number),
            .LeagueId = contest.LeagueIdOf(score),
            .Score = score,
            .AddScore = 18 + 13 * (number % c_others),
            .DifficultyLevel = 1,
            .ExplorerPowerRank = 4 + number,
            .Ranking = contest.PlaceOf(score)};
}
std::vector<DuelBattleOpponentDetail> Opponents(const Visit& visit) {
    std::vector<DuelBattleOpponentDetail> opponents;
    for (int i = 0; i < c_others; ++i)
        opponents.push_back(MakeOpponent(visit, visit.player.Duels.Replacements * c_others + i));
    return opponents;
}

}  // namespace

EventDuelBattleOpponentsPostDefaultResponse GetOpponents(Visit& visit,
                                                         const EventRotationPvpOpponentsPostRequest&) {
    const auto& duels = visit.player.Duels;
    return {.Opponents = Opponents(visit),
            .OpponentUpdateCount = duels.Replacements,
            .TicketRecoverCount = duels.TicketRecoveries,
            .Score = duels.Score};
}

EventDuelBattleUpdateOpponentsPostDefaultResponse ReplaceOpponents(
    Visit& visit, const EventRotationPvpUpdateOpponentsPostRequest&) {
    auto& duels = visit.player.Duels;
    if (duels.Replacements >= c_replacements) throw RuleBroken{c_noReplacement};
    PayDiamonds(visit.player.Wallet, c_costOfReplacement * duels.Replacements++, c_notPlayable);
    return {.Opponents = Opponents(visit),
            .OpponentUpdateCount = duels.Replacements,
            .UserParameter = visit.player.Wallet};
}

EventTicketRecoverPostDefaultResponse RecoverTickets(Visit& visit,
                                                     const EventRotationPvpTicketRecoverPostRequest&) {
    auto& player = visit.player;
    PayDiamonds(player.Wallet, c_ticketCost * ++player.Duels.TicketRecoveries, c_notPlayable);
    player.Duels.Tickets += c_boughtTickets;
    return {.UserParameter = player.Wallet,
            .TicketRecoverCount = player.Duels.TicketRecoveries,
            .UserItems = {DuelTickets(player)}};
}

// The arena is like the floor of the first dungeon.
FriendBattleParam MakeArena(const Visit& visit) {
    const auto dungeons = AllDungeons(visit);
    if (dungeons.empty()) throw RuleBroken{c_notPlayable};
    FriendBattleParam arena;
    platform::ReadJson(platform::WriteJson(dungeons.front()), arena);
    arena.UserDungeonId = "Arena";
    return arena;
}

EventRotationPvpStartPostDefaultResponse StartDuel(Visit& visit, const EventRotationPvpStartPostRequest&) {
    if (visit.player.Duels.Tickets < 1) throw RuleBroken{c_notPlayable};
    --visit.player.Duels.Tickets;
    EventRotationPvpStartPostDefaultResponse start;
    start.DuelBattleParam = MakeArena(visit);
    start.UserParameter = visit.player.Wallet;
    return start;
}

EventRotationPvpEndPostDefaultResponse EndDuel(Visit& visit, const EventRotationPvpEndPostRequest& request) {
    auto& score = visit.player.Duels.Score;
    const auto contest = DuelContest(visit);
    EventRotationPvpEndPostDefaultResponse end;
    end.BeforeScore = score;
    end.BeforeLeagueId = contest.LeagueIdOf(score);
    end.BeforeRanking = contest.PlaceOf(score);
    if (const auto* league = contest.LeagueOf(score)) {
        const bool isWon = request.ResultType == EnumFriendBattleResultType::ChallengerWin;
        score = std::max(0, score + static_cast<int>(isWon ? league->WinPoint : -league->LosePoint));
    }
    end.AfterScore = score;
    end.NextGoalScore = contest.NextGoal(score);
    end.AfterLeagueId = contest.LeagueIdOf(score);
    end.AfterRanking = contest.PlaceOf(score);
    TakePart(visit.player.Duels);
    end.UserItems = {DuelTickets(visit.player)};
    end.UserParameter = visit.player.Wallet;
    return end;
}

// ---- The giant

namespace {

constexpr const char* c_giant = "Raid_Whale";  // also its event
constexpr int c_giantHealth = 12600;
constexpr int c_healthLeftByOthers = 4812;
constexpr int c_damageOfAPoint = 10;
constexpr int c_wayToTheGiant = 3;
constexpr int c_pointsOfVictory = 100;

// The player has come as far as the event asks.
bool IsOpen(const Visit& visit, const EventSummary& event) {
    const auto& cleared = visit.player.ClearedDungeons;
    return event.UnlockValue.empty() ||
           std::ranges::find(cleared, event.UnlockValue, &Cleared::DungeonId) != cleared.end();
}

Contest RaidContest(const Visit& visit) { return Contest(visit, "league_giant", 60); }

int DamageToday(const Visit& visit) {
    const auto& contests = visit.player.Contests;
    return contests.GiantDay == StartOfDay(visit) ? contests.GiantDamage : 0;
}

UserRaidDungeon DescribeGiant(const Visit& visit) {
    const auto today = StartOfDay(visit);
    const int damage = DamageToday(visit);
    return {.UserCount = 218,
            .Damage = damage,
            .RemoveAt = today + TimeSpan::FromDays(1),
            .MaxHp = c_giantHealth,
            .RemainingHp = c_healthLeftByOthers - damage,
            .DiscoveryUserName = CaptainName(0),
            .IsJoinRaidQuest = damage > 0,
            .IsDefeat = damage >= c_healthLeftByOthers,
            .CreatedAt = today};
}

// It lies off the island that opens the event, and is as strong as who lives there.
std::optional<UserDungeon> MakeGiant(const Visit& visit) {
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* event = Find(events, c_giant);
    if (!event || !IsOpen(visit, *event)) return std::nullopt;
    auto dungeons = AllDungeons(visit);
    const auto like = std::ranges::find(dungeons, event->UnlockValue, &UserDungeon::UserDungeonId);
    if (like == dungeons.end()) return std::nullopt;
    UserDungeon giant = std::move(*like);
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
    giant.ModelName = floor.MapGenerateEnemyGroups.front().Spawns.front().EnemyId;
    giant.Position[0] += 20;
    giant.Position[2] += 2;
    return giant;
}

}  // namespace

std::optional<UserDungeon> GiantFor(const Visit& visit) {
    return DamageToday(visit) < c_healthLeftByOthers ? MakeGiant(visit) : std::nullopt;
}

DungeonRaidInfoPostDefaultResponse GetRaid(Visit& visit, const DungeonRaidInfoPostRequest&) {
    return {DescribeGiant(visit)};
}

void StrikeGiant(Visit& visit, int damage, DungeonRaidEndPostDefaultResponse& end) {
    auto& contests = visit.player.Contests;
    const auto contest = RaidContest(visit);
    damage = std::clamp(damage, 0, DescribeGiant(visit).RemainingHp);
    contests.GiantDamage = DamageToday(visit) + damage;
    contests.GiantDay = StartOfDay(visit);
    end.UserRaidDungeon = DescribeGiant(visit);
    end.UserRaidDungeon->Damage = damage;
    contests.IsGiantResultNew = end.UserRaidDungeon->IsDefeat;
    if (end.UserDungeon && contests.IsGiantResultNew)
        end.UserDungeon->SetStatus(EnumDungeonStatus::Disappear);

    end.BeforeEventRaidScore = contests.RaidScore;
    end.BeforeLeagueId = contest.LeagueIdOf(contests.RaidScore);
    contests.RaidScore += damage / c_damageOfAPoint;
    end.AfterEventRaidScore = contests.RaidScore;
    end.AfterLeagueId = contest.LeagueIdOf(contests.RaidScore);
    end.NextGoalScore = contest.NextGoal(contests.RaidScore);
}

bool HasRaidResult(const Visit& visit) { return visit.player.Contests.IsGiantResultNew; }

DungeonRaidResultsPostDefaultResponse GetRaidResults(Visit& visit, const DungeonRaidResultsPostRequest&) {
    DungeonRaidResultsPostDefaultResponse results;
    auto giant = MakeGiant(visit);
    if (!std::exchange(visit.player.Contests.IsGiantResultNew, false) || !giant) return results;
    giant->SetStatus(EnumDungeonStatus::Disappear);
    results.UserDungeons.push_back(std::move(*giant));
    auto& record = results.UserRaidDungeons.emplace_back(DescribeGiant(visit));
    record.Damage = visit.player.Contests.GiantDamage;  // perhaps on an earlier day
    record.RemainingHp = 0;
    record.IsDefeat = true;
    record.DefeatedAt = DateTime::UtcNow();
    Gifts gifts;
    Give(visit, gifts, EnumItemType::Coin, "Item_02_coin", 300);
    SendPresent(visit, gifts, EnumItemType::SurveyMedal, "Item_06_medal", 5);
    results.DisplayObtainInfos = std::move(gifts.Shown);
    results.UserParameter = visit.player.Wallet;

    int& score = visit.player.Contests.RaidScore;
    const auto contest = RaidContest(visit);
    results.BeforeEventRaidScore = score;
    results.BeforeLeagueId = contest.LeagueIdOf(score);
    score += c_pointsOfVictory;
    results.AfterEventRaidScore = score;
    results.AfterLeagueId = contest.LeagueIdOf(score);
    results.NextGoalScore = contest.NextGoal(score);
    return results;
}

EventRaidInfoPostDefaultResponse GetRaidEvent(Visit& visit, const EventRaidInfoPostRequest&) {
    const int score = visit.player.Contests.RaidScore;
    const auto contest = RaidContest(visit);
    return {.Score = score,
            .Ranking = contest.PlaceOf(score),
            .LeagueId = contest.LeagueIdOf(score),
            .NextGoalScore = contest.NextGoal(score)};
}

// ---- The festival

namespace {

constexpr const char* c_festival = "Harvest_Kiln";
constexpr const char* c_festivalItem = "Item_13_pumpkin";

Contest FestivalContest(const Visit& visit) { return Contest(visit, "league_feast", 150); }

// Companions who know the feast find more, from a rank on.
double BonusOf(const Visit& visit) {
    double bonus = 1;
    const auto helpers =
        visit.Table<EventHarvestFestivalSpecialCharacter>("event_harvest_festival_special_characters");
    const auto& player = visit.player;
    const auto& teams = player.Formations;
    const auto team = std::ranges::find(teams, true, &UserFormation::IsActive);
    if (team == teams.end()) return bonus;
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
    const auto events = visit.Table<EventSummary>("event_summaries");
    const auto* feast = Find(events, c_festival);
    return feast && IsOpen(visit, *feast);
}

bool Gather(Visit& visit, const UserDungeon& quest, int count, DungeonMainEndPostDefaultResponse& end) {
    const auto drops = visit.Table<EventHarvestFestivalItemDrop>("event_harvest_festival_item_drops");
    const bool isHeld = std::ranges::any_of(drops, [&](const auto& drop) {
        return drop.AreaId == quest.WorldMapAreaId && drop.SectionId == quest.WorldMapSectionId;
    });
    if (quest.Type() != EnumDungeonType::LotCoinQuest || !isHeld) return false;

    const int found = static_cast<int>(count * BonusOf(visit));
    auto& item = ItemOf(visit, c_festivalItem);
    item.ItemNum += found;
    end.UserItems.push_back(item);
    end.EventItemBaseCount = count;
    end.EventItemObtainCount = found;

    auto& score = visit.player.Contests.FestivalScore;
    const auto contest = FestivalContest(visit);
    auto& ranking = end.EventRanking.emplace();
    ranking.BeforeScore = score;
    ranking.BeforeLeagueId = contest.LeagueIdOf(score);
    score += found;
    ranking.AfterScore = score;
    ranking.AfterLeagueId = contest.LeagueIdOf(score);
    ranking.NextGoalScore = contest.NextGoal(score);
    return true;
}

EventHarvestFestivalInfoPostDefaultResponse GetFestival(Visit& visit,
                                                        const EventHarvestFestivalInfoPostRequest& request) {
    if (request.EventSummaryId != c_festival) throw RuleBroken{c_eventNotFound};
    const int score = visit.player.Contests.FestivalScore;
    const auto contest = FestivalContest(visit);
    return {.Score = score,
            .LeagueId = contest.LeagueIdOf(score),
            .NextGoalScore = contest.NextGoal(score),
            .Ranking = contest.PlaceOf(score),
            .EventUserItems = {{c_festivalItem, static_cast<int>(ItemOf(visit, c_festivalItem).ItemNum)}}};
}

EventRankingInfoPostDefaultResponse GetRanking(Visit& visit, const EventRankingInfoPostRequest& request) {
    const auto& contests = visit.player.Contests;
    if (request.EventSummaryId == c_giant) return RaidContest(visit).Ranking(contests.RaidScore);
    if (request.EventSummaryId == c_festival) return FestivalContest(visit).Ranking(contests.FestivalScore);
    throw RuleBroken{c_eventNotFound};
}

}  // namespace server
