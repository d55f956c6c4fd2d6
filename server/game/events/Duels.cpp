#include "server/game/events/Duels.h"

#include <algorithm>

#include "platform/record/Json.h"
#include "server/game/Belongings.h"
#include "server/game/events/Contest.h"
#include "server/game/events/Duellists.h"
#include "server/game/friends/Captains.h"
#include "server/game/friends/Journals.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Prizes.h"

namespace server {

using namespace game::data;
using namespace game::net;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr const char* c_duelTicket = "Item_11_duel_ticket";
constexpr int c_duelPoints = 50;
constexpr int c_ticketsOfADay = 3;

// ---- Seasons

const auto c_season = TimeSpan::FromDays(7);
const auto c_counting = TimeSpan::FromMinutes(1);  // at the end of each

DateTime StartOf(const Visit& visit, int season) {
    const auto first = platform::Parse<DateTime>(ConstOf(visit, "FIRST_DUEL_SEASON_AT"));
    return first + TimeSpan::FromDays(c_season.TotalDays() * (season - 1));
}
int CurrentSeason(const Visit& visit) {
    return 1 + static_cast<int>((DateTime::UtcNow() - StartOf(visit, 1)).TotalDays() / c_season.TotalDays());
}
std::string NameOf(int season) { return "season" + std::to_string(season); }
EnumElementType ElementOf(int season) { return static_cast<EnumElementType>(1 + season % 6); }

Contest DuelContest(const Visit& visit) { return Contest(visit, "league_strand", c_duelPoints); }

UserItem DuelTickets(const Player& player) {
    return UserItem(c_duelTicket, c_duelTicket, player.Duels.Tickets, EnumItemType::EventTicket);
}

// Who was among the best wears their sign until the next season ends.
std::string SignFor(const Contest& contest, int score) {
    const auto* league = contest.LeagueOf(score);
    return league && league->IsRanker() ? league->Id : std::string();
}

// For the season that is finished. Gives none when it has brought nothing.
std::optional<EventSeasonReward> SendRewardOf(Visit& visit, const Duels& duels) {
    const auto contest = DuelContest(visit);
    const auto* league = contest.LeagueOf(duels.FinishedScore);
    if (!league) return std::nullopt;
    SendRewards(visit, *league, "present_for_duels");
    return EventSeasonReward{"Duel_Strand", league->Id, contest.PlaceOf(duels.FinishedScore)};
}

// Each season begins anew, but nobody loses tickets that he has bought. Each day brings some.
void EnterSeason(Visit& visit) {
    auto& duels = visit.player.Duels;
    const int season = CurrentSeason(visit);
    if (season < duels.Season) duels.Season = season;  // the clock was ahead: nobody loses his score again
    if (season > duels.Season) {
        const Duels last =
            std::exchange(duels, {.Tickets = std::max(duels.Tickets, Duels().Tickets), .Season = season});
        if (last.HasFought && last.FinishedSeason != 0) SendRewardOf(visit, last);  // there is place for one
        duels.FinishedSeason = last.HasFought ? last.Season : last.FinishedSeason;
        duels.FinishedScore = last.HasFought ? last.Score : last.FinishedScore;
        const bool isJustOver = last.HasFought && last.Season == season - 1;
        visit.player.Wallet.RotationPvpRankingIconLeagueId =
            isJustOver ? SignFor(DuelContest(visit), last.Score) : std::string();
    }
    const auto today = StartOfDay(visit);
    if (duels.Day == today) return;
    duels.Day = today;
    duels.TicketRecoveries = duels.Replacements = 0;
    duels.Tickets = std::max(duels.Tickets, c_ticketsOfADay);
}

// ---- Opponents

constexpr int c_replacements = 3;  // of all of them on a day
constexpr int c_costOfReplacement = 10;
constexpr int c_ticketCost = 30;

std::string OpponentId(int number) { return "captain" + std::to_string(number); }

// Three who follow each other in the ranking, near the player. Others come from just above or below them.
int FirstOpponent(const Duels& duels) {
    constexpr int c_groups = 13, c_near = 3;
    const int own = std::clamp(duels.Score / c_duelPoints / c_duellists, 0, c_groups - 1);
    const int lowest = std::clamp(own - 1, 0, c_groups - c_near);
    return c_duellists * (lowest + (own - lowest + duels.Offer) % c_near);
}

DuelBattleOpponentDetail MakeOpponent(const Visit& visit, int number) {
    const int own = visit.player.Duels.Score;
    const auto contest = DuelContest(visit);
    const auto standings = contest.Standings(own);
    const auto rival = std::ranges::find(standings, OpponentId(number), &EventScore::UserId);
    if (rival == standings.end()) Refuse<EventOpponentMismatchException>();
    const auto* league = contest.LeagueOf(own);
    return {.OpponentType = EnumDuelBattleOpponentType::Dummy,
            .UserId = rival->UserId,
            .Name = rival->Name,
            .Formation = DuellistCrew(visit, number),
            .LeagueId = rival->LeagueId,
            .Score = static_cast<int>(rival->Score),
            .AddScore = WorthOf(number, league ? league->WinPoint : 0),
            .DifficultyLevel = RoundOfCaptain(visit, number),
            .ExplorerPowerRank = 4 + number / 2,
            .Ranking = static_cast<int>(rival->Ranking.value_or(0))};
}
std::vector<DuelBattleOpponentDetail> Opponents(const Visit& visit) {
    const int first = FirstOpponent(visit.player.Duels);
    std::vector<DuelBattleOpponentDetail> opponents;
    for (int i = 0; i < c_duellists; ++i) opponents.push_back(MakeOpponent(visit, first + i));
    return opponents;
}

// Only those who were offered.
int NumberOfOpponent(const Visit& visit, const std::string& userId) {
    const int first = FirstOpponent(visit.player.Duels);
    for (int number = first; number < first + c_duellists; ++number) {
        if (OpponentId(number) == userId) return number;
    }
    Refuse<EventOpponentMismatchException>();
}

// ---- Fights

// The one that goes on.
Duel& DuelOf(Visit& visit, const std::string& season) {
    auto& duel = visit.player.Duel;
    if (!duel || season != NameOf(duel->Season)) Refuse<EventNotFoundException>();
    return *duel;
}

// A victory pays by the league of who has won it.
template <class Response>
void Reward(Visit& visit, const std::string& leagueId, Response& end) {
    const auto rows = visit.Table<DuelBattleChallengerReward>("duel_battle_challenger_rewards");
    const auto row = std::ranges::find(rows, leagueId, &DuelBattleChallengerReward::Id);
    if (row == rows.end()) return;
    end.ChallengerReward = {.ItemType = static_cast<EnumItemType>(row->ItemType),
                            .Id = row->Id,
                            .ItemId = row->ItemId,
                            .ItemNum = row->ItemNum};
    Winnings winnings;
    Win(visit, winnings, *end.ChallengerReward->ItemType, row->ItemId, row->ItemNum);
    end.UserCharacters = std::move(winnings.Characters);
    end.UserOrnaments = std::move(winnings.Ornaments);
    end.UserItems = std::move(winnings.Items);
}

template <class Response>
Response Settle(Visit& visit, bool isWon) {
    auto& player = visit.player;
    const int worth = MakeOpponent(visit, player.Duel->Opponent).AddScore;  // as he was told before
    NoteDeed(player, EnumActionLogType::DuelBattlePlayed).FriendName =
        RivalName(visit, player.Duel->Opponent);
    player.Duel.reset();
    auto& score = player.Duels.Score;
    const auto contest = DuelContest(visit);
    Response end;
    end.BeforeScore = score;
    end.BeforeLeagueId = contest.LeagueIdOf(score);
    end.BeforeRanking = contest.PlaceOf(score);
    if (const auto* league = contest.LeagueOf(score))
        score = std::max(0, score + (isWon ? worth : -static_cast<int>(league->LosePoint)));
    end.AfterScore = score;
    end.NextGoalScore = contest.NextGoal(score);
    end.AfterLeagueId = contest.LeagueIdOf(score);
    end.AfterRanking = contest.PlaceOf(score);
    player.Duels.HasFought = true;
    if (isWon) {
        ++player.Duels.Offer;  // others come
        Reward(visit, end.BeforeLeagueId, end);
        CountForMissions(visit, Trigger::WinDuel);
    }
    end.UserItems.push_back(DuelTickets(player));
    end.UserParameter = player.Wallet;
    return end;
}

}  // namespace

// Each season somebody else of those who sail nearby was among the best.
std::string SignOfCaptain(const Visit& visit, int number) {
    constexpr int c_nearby = 5, c_bestScore = c_duelPoints * 39;
    return (CurrentSeason(visit) + number) % c_nearby == 0 ? SignFor(DuelContest(visit), c_bestScore)
                                                           : std::string();
}
DateTime EndOfSeason(const Visit& visit) { return StartOf(visit, CurrentSeason(visit) + 1); }

void TellOfSeason(Visit& visit, UserLoginPostDefaultResponse& login) {
    EnterSeason(visit);
    const auto& duels = visit.player.Duels;
    const int season = CurrentSeason(visit);
    const auto end = StartOf(visit, season + 1), nextEnd = StartOf(visit, season + 2);
    login.UserItems.push_back(DuelTickets(visit.player));
    login.RotationPvpScheduleParameter = {.AutoNumberingEventId = NameOf(season),
                                          .StartAt = StartOf(visit, season),
                                          .EndAt = end - c_counting,
                                          .AggregateStartAt = end - c_counting,
                                          .AggregateEndAt = end,
                                          .NextStartAt = end,
                                          .NextEndAt = nextEnd - c_counting,
                                          .NextAggregateStartAt = nextEnd - c_counting,
                                          .NextAggregateEndAt = nextEnd};
    if (duels.FinishedSeason != 0)
        login.SeasonRewardRotationPvPAutoNumberingEventId = NameOf(duels.FinishedSeason);
}

void TellOfDuel(Visit& visit, UserLoginPostDefaultResponse& login) {
    auto& duel = visit.player.Duel;
    if (!duel) return;
    const bool isOver = duel->Season != CurrentSeason(visit) || !IsRival(duel->Opponent);
    login.UnfinishedPlayRotationPvp = {
        .ResumeType = isOver ? EnumDungeonResumeType::NotResumable : EnumDungeonResumeType::Resumable,
        .AutoNumberingEventId = NameOf(duel->Season),
        .ResumeCount = duel->Resumes,
        .Name = RivalName(visit, duel->Opponent)};
    if (isOver) duel.reset();
}

EventRotationPvpInfoPostDefaultResponse GetSeason(Visit& visit, const EventRotationPvpInfoPostRequest&) {
    EnterSeason(visit);
    const auto& duels = visit.player.Duels;
    const auto contest = DuelContest(visit);
    return {.ElementType = ElementOf(duels.Season),
            .Score = duels.Score,
            .NextGoalScore = contest.NextGoal(duels.Score),
            .LeagueId = contest.LeagueIdOf(duels.Score),
            .Ranking = contest.PlaceOf(duels.Score),
            .TicketRecoverCount = duels.TicketRecoveries,
            .MissionBadge = CanReceiveLimitedMission(visit),
            .AutoNumberingEventId = NameOf(CurrentSeason(visit)),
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
        Refuse<EventNotRankingRewardException>();
    duels.FinishedSeason = 0;
    auto reward = SendRewardOf(visit, duels);
    if (!reward) Refuse<EventNotRankingRewardException>();
    return {std::move(reward)};
}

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
    if (duels.Replacements >= c_replacements) Refuse<EventDuelReloadLimitException>();
    PayDiamonds(visit.player.Wallet, c_costOfReplacement * duels.Replacements++);
    ++duels.Offer;
    return {.Opponents = Opponents(visit),
            .OpponentUpdateCount = duels.Replacements,
            .UserParameter = visit.player.Wallet};
}

EventTicketRecoverPostDefaultResponse RecoverTickets(Visit& visit,
                                                     const EventRotationPvpTicketRecoverPostRequest&) {
    EnterSeason(visit);
    auto& player = visit.player;
    int& recoveries = player.Duels.TicketRecoveries;
    if (recoveries >= NumberOf(visit, "DUEL_BATTLE_TICKET_COST_RECOVERY_MAX"))
        Refuse<EventTicketReloadLimitException>();
    PayDiamonds(player.Wallet, c_ticketCost * ++recoveries);
    player.Duels.Tickets += NumberOf(visit, "DUEL_BATTLE_TICKET_RECOVERY_NUM");
    return {
        .UserParameter = player.Wallet, .TicketRecoverCount = recoveries, .UserItems = {DuelTickets(player)}};
}

EventRotationPvpStartPostDefaultResponse StartDuel(Visit& visit,
                                                   const EventRotationPvpStartPostRequest& request) {
    EnterSeason(visit);
    auto& player = visit.player;
    if (request.AutoNumberingEventId != NameOf(CurrentSeason(visit))) Refuse<EventNotOpenException>();
    const int opponent = NumberOfOpponent(visit, request.OpponentUserId);
    if (player.Duel) Settle<EventRotationPvpEndPostDefaultResponse>(visit, false);
    if (player.Duels.Tickets < 1) Refuse<GachaNotEnoughCostException>();
    --player.Duels.Tickets;
    player.Duel = {
        .Opponent = opponent, .FormationId = request.UserFormationId, .Season = CurrentSeason(visit)};
    auto arena = ArenaOf(visit, opponent, ElementOf(player.Duel->Season));
    return {.DuelBattleParam = std::move(arena.Floor),
            .UserParameter = player.Wallet,
            .FloorAssetName = arena.Ground,
            .WallAssetName = arena.Wall};
}

EventRotationPvpResumePostDefaultResponse ResumeDuel(Visit& visit,
                                                     const EventRotationPvpResumePostRequest& request) {
    auto& duel = DuelOf(visit, request.AutoNumberingEventId);
    if (duel.Resumes >= NumberOf(visit, "PVP_CONTINUE_LIMIT", 3)) Refuse<EventNotOpenException>();
    ++duel.Resumes;
    auto arena = ArenaOf(visit, duel.Opponent, ElementOf(duel.Season));
    return {.DuelBattleParam = std::move(arena.Floor),
            .Opponent = MakeOpponent(visit, duel.Opponent),
            .OpponentUpdateCount = visit.player.Duels.Replacements,
            .FormationId = duel.FormationId,
            .UserParameter = visit.player.Wallet,
            .FloorAssetName = arena.Ground,
            .WallAssetName = arena.Wall};
}

EventRotationPvpRetirePostDefaultResponse RetireFromDuel(Visit& visit,
                                                         const EventRotationPvpRetirePostRequest& request) {
    const int opponent = DuelOf(visit, request.AutoNumberingEventId).Opponent;
    auto end = Settle<EventRotationPvpRetirePostDefaultResponse>(visit, false);
    end.Opponent = MakeOpponent(visit, opponent);
    return end;
}

EventRotationPvpEndPostDefaultResponse EndDuel(Visit& visit, const EventRotationPvpEndPostRequest& request) {
    if (OpponentId(DuelOf(visit, request.AutoNumberingEventId).Opponent) != request.OpponentUserId)
        Refuse<EventOpponentMismatchException>();
    return Settle<EventRotationPvpEndPostDefaultResponse>(
        visit, request.ResultType == EnumFriendBattleResultType::ChallengerWin);
}

// ---- Friends

// Each friend who is beaten on a day brings something else.
static FriendBattleInfoPostDefaultResponse PrizeOf(const Visit& visit, const std::string& friendUserId) {
    const auto& beaten = visit.player.BeatenFriends;
    const auto rows = visit.Table<FriendBattleChallengerReward>("friend_battle_challenger_rewards");
    return {
        .IsReceivedReward = std::ranges::find(beaten, friendUserId) != beaten.end(),
        .ChallengerReward = beaten.size() < rows.size() ? std::optional(rows[beaten.size()]) : std::nullopt};
}

FriendBattleInfoPostDefaultResponse GetFriendBattle(Visit& visit,
                                                    const FriendBattleInfoPostRequest& request) {
    auto& player = visit.player;
    const auto today = StartOfDay(visit);
    if (std::exchange(player.BattleDay, today) != today) player.BeatenFriends.clear();
    return PrizeOf(visit, request.FriendUserId);
}

FriendBattleStartPostDefaultResponse StartFriendBattle(Visit& visit,
                                                       const FriendBattleStartPostRequest& request) {
    GetOtherShip(visit, {.TargetUserId = request.FriendUserId});  // refuses whom nobody knows
    visit.player.FriendBattle = request.FriendUserId;
    const auto biomes = visit.Table<Biome>("biomes");
    const auto biome = std::ranges::find_if(biomes, [&](const Biome& row) {
        return row.BiomeName == request.BiomeName && row.AreaId == request.AreaId;
    });
    const auto element = biome == biomes.end() ? std::nullopt : biome->BaseElementType;
    return {.FriendBattleParam = ArenaOf(visit, CaptainWith(request.FriendUserId), element).Floor,
            .UserParameter = visit.player.Wallet};
}

FriendBattleEndPostDefaultResponse EndFriendBattle(Visit& visit, const FriendBattleEndPostRequest& request) {
    const auto opponent = std::exchange(visit.player.FriendBattle, {});
    if (opponent.empty() || opponent != request.FriendUserId) Refuse<EventOpponentMismatchException>();
    NoteDeed(visit.player, EnumActionLogType::FriendBattlePlayed).FriendName =
        CaptainName(visit, CaptainWith(opponent));
    FriendBattleEndPostDefaultResponse end;
    const auto battle = PrizeOf(visit, opponent);  // as its plan has shown it, perhaps yesterday
    if (request.ResultType == EnumFriendBattleResultType::ChallengerWin && !battle.IsReceivedReward) {
        visit.player.BeatenFriends.push_back(opponent);
        ++FriendshipWith(visit.player, opponent).Battles;
        end.ChallengerReward = battle.ChallengerReward;
        if (const auto& prize = battle.ChallengerReward) {
            Winnings winnings;
            Win(visit, winnings, *prize->ItemType, prize->ItemId, prize->ItemNum);
            end.UserCharacters = std::move(winnings.Characters);
            end.UserOrnaments = std::move(winnings.Ornaments);
            end.UserItems = std::move(winnings.Items);
        }
    }
    end.UserParameter = visit.player.Wallet;
    return end;
}

}  // namespace server
