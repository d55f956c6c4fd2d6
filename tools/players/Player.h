#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/startup/GameProgram.h"
#include "data/records/UserDungeon.h"
#include "server/game/GameServer.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/players/Journey.h"

namespace players {

// A new player's machine, and the server that it talks to.
class Machine {
public:
    explicit Machine(bool isWorldOpen);  // to whoever tries something out

private:
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder / "data"},
        _cache{"GAME_CACHE_FOLDER", _folder / "cache"};
    server::GameServer _server;
    std::optional<test::Environment> _settings;
};

// Somebody who plays the real game without looking at it. He fights on auto mode.
class Player {
public:
    // He may do what the server allows a person. With a level, he tries out any place as if all his friends
    // had that level and rank.
    explicit Player(int levelOfAll = 0, int rankOfAll = 0);

    // Starts the game anew. What the map shows after a survey is of no interest here, and waits for touches.
    void Begin();
    // The main dungeons that the server opens to him now: those of his round, the next one last.
    std::vector<game::data::UserDungeon> Islands();
    // The last one that they showed as won. Once its round has closed, it is the sea beside it.
    const std::optional<game::data::UserDungeon>& Won() const { return _won; }

    // Whether he won. Adds what it took.
    bool Survey(const game::data::UserDungeon& dungeon, Stage& stage);
    // Where he has won before he wins again: nothing is fought, and he brings home what such a survey does.
    void SurveyAgain(const game::data::UserDungeon& dungeon);
    // Against the first captain who is offered, as if his crew had that level. Whether the player won.
    bool Duel(int opponentLevel, Stage& stage);

private:
    void LogIn();
    void Pretend() const;  // what his friends can do

    const int _levelOfAll, _rankOfAll;
    int _points = 100;   // of the last victory
    bool _isNew = true;  // and passes over the lessons
    std::optional<game::data::UserDungeon> _won;
    Machine _machine;
    std::optional<game::app::GameProgram> _program;
};

}  // namespace players
