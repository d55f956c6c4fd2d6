#include "server/game/events/Contest.h"

#include <algorithm>

#include "platform/collection/Sort.h"
#include "server/game/Belongings.h"
#include "server/game/friends/Captains.h"

namespace server {

using namespace game::data;

static constexpr int c_rivals = 40;
// The last of them has the points of the highest league below: the game shows the best places as the next
// goal as soon as somebody on the list has fewer than a league asks for.
static constexpr int c_shownPlaces = 20;
static constexpr const char* c_fleets[] = {"", " II", " III", " IV", " V", " VI", " VII"};

Contest::Contest(const Visit& visit, const std::string& leagueGroup, int pointsOfAPlace)
    : _visit(visit), _pointsOfAPlace(pointsOfAPlace) {
    for (const auto& league : visit.Table<EventLeague>("event_leagues")) {
        if (league.GroupId == leagueGroup) _leagues.push_back(league);
    }
}

int Contest::PlaceOf(int score) const {
    const int captainsBehind = (score + _pointsOfAPlace - 1) / _pointsOfAPlace;
    return 1 + std::max(0, c_rivals - captainsBehind);
}

int Contest::PointsFor(const EventLeague& league) const {
    return league.IsRanker() ? _pointsOfAPlace * (c_rivals - *league.TopN) + 1
                             : static_cast<int>(league.RequirePoint);
}

const EventLeague* Contest::LeagueAt(int place, int score) const {
    const EventLeague* best = nullptr;
    for (const auto& league : _leagues) {
        const bool isIn = league.IsRanker() ? place <= *league.TopN : league.RequirePoint <= score;
        if (isIn && (!best || PointsFor(league) > PointsFor(*best))) best = &league;
    }
    return best;
}

const EventLeague* Contest::LeagueOf(int score) const { return LeagueAt(PlaceOf(score), score); }

std::string Contest::LeagueIdOf(int score) const {
    const auto* league = LeagueOf(score);
    return league ? league->Id : std::string();
}

int Contest::NextGoal(int score) const {
    int next = 0;
    for (const auto& league : _leagues) {
        const int goal = PointsFor(league);
        if (goal > score && (next == 0 || goal < next)) next = goal;
    }
    return next;
}

std::vector<EventScore> Contest::Standings(int playerScore) const {
    std::vector<EventScore> scores;
    for (int number = 0; number < c_rivals; ++number) scores.push_back(ScoreOf(number));
    scores.push_back(Player(playerScore));
    platform::StableSort(scores, platform::ByDescending(&EventScore::Score));
    int place = 0;
    for (auto& score : scores) {
        score.Ranking = ++place;
        const auto* league = LeagueAt(place, static_cast<int>(score.Score));
        score.LeagueId = league ? league->Id : "";
    }
    return scores;
}

EventRankingInfoPostDefaultResponse Contest::Ranking(int playerScore) const {
    EventRankingInfoPostDefaultResponse ranking{.TopScores = Standings(playerScore)};
    auto& scores = ranking.TopScores;
    ranking.MyScore = *std::ranges::find(scores, _visit.player.User.UserId, &EventScore::UserId);
    scores.resize(c_shownPlaces);
    return ranking;
}

EventScore Contest::ScoreOf(int number) const {
    const int score = _pointsOfAPlace * number;
    const auto leader = CrewOf(_visit, number).UserCharacters.front().value();
    return {.UserId = "captain" + std::to_string(number),
            .Name = RivalName(_visit, number),
            .IconCharacterId = leader.CharacterId,
            .IconCharacterRank = static_cast<double>(leader.Rank),
            .Score = static_cast<double>(score)};
}

EventScore Contest::Player(int score) const {
    const auto& player = _visit.player;
    EventScore own{
        .UserId = player.User.UserId, .Name = player.User.Name, .Score = static_cast<double>(score)};
    if (player.Formations.empty() || player.Formations.front().UserCharacterIds.empty()) return own;
    const auto& crew = player.Characters;
    const auto leader =
        std::ranges::find(crew, player.Formations.front().UserCharacterIds.front(), &UserCharacter::Id);
    if (leader != crew.end()) {
        own.IconCharacterId = leader->CharacterId;
        own.IconCharacterRank = leader->Rank;
    }
    return own;
}

bool IsRival(int number) { return number >= 0 && number < c_rivals; }
std::string RivalName(const Visit& visit, int number) {
    return CaptainName(visit, number) + (IsRival(number) ? c_fleets[number / 6] : "");
}

void SendRewards(Visit& visit, const EventLeague& league, const std::string& note) {
    Gifts gifts{.Note = note};
    const auto give = [&](std::optional<int> type, const std::string& id, std::optional<int> count,
                          const std::string& state) {
        if (!type || !count) return;
        SendPresent(visit, gifts, static_cast<EnumItemType>(*type), id, *count, state);
    };
    give(league.RewardItemType1, league.RewardItemId1, league.RewardItemNum1,
         league.RewardVignetteDeliveryParameter1);
    give(league.RewardItemType2, league.RewardItemId2, league.RewardItemNum2,
         league.RewardVignetteDeliveryParameter2);
    give(league.RewardItemType3, league.RewardItemId3, league.RewardItemNum3,
         league.RewardVignetteDeliveryParameter3);
}

}  // namespace server
