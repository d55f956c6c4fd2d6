#pragma once

#include "data/requests/EventRequests.h"
#include "data/rows/EventRows.h"
#include "server/game/Visit.h"

namespace server {

// An event's ranking: the player among forty captains, each of whom has as many points more than the one
// below him.
class Contest {
public:
    Contest(const Visit& visit, const std::string& leagueGroup, int pointsOfAPlace);

    int PlaceOf(int score) const;  // behind who has as many points
    // The best places have leagues of their own, the others go by points.
    const game::data::EventLeague* LeagueOf(int score) const;
    std::string LeagueIdOf(int score) const;
    int NextGoal(int score) const;  // 0 at the top

    std::vector<game::data::EventScore> Standings(int playerScore) const;  // from the best one down
    game::data::EventRankingInfoPostDefaultResponse Ranking(int playerScore) const;

private:
    const game::data::EventLeague* LeagueAt(int place, int score) const;
    int PointsFor(const game::data::EventLeague& league) const;
    game::data::EventScore ScoreOf(int number) const;
    game::data::EventScore Player(int score) const;

    const Visit& _visit;
    const int _pointsOfAPlace;
    std::vector<game::data::EventLeague> _leagues;
};

bool IsRival(int number);                               // one of the forty
std::string RivalName(const Visit& visit, int number);  // captains of the same name sail in several fleets

// Into the present box.
void SendRewards(Visit& visit, const game::data::EventLeague& league, const std::string& note);

}  // namespace server
