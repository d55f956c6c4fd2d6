#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "net/api/ServerErrors.h"
#include "server/game/Player.h"
#include "server/game/TableFile.h"

namespace server {

// Answers with an error of the game.
struct RuleBroken {
    int errorCode;
    std::string message = {};
};
template <class Error>  // as the client knows it
[[noreturn]] void Refuse(std::string message = {}) {
    throw RuleBroken{Error::Code, std::move(message)};
}

class GameServer;

// The rows of a table as they were when somebody asked. Many answers share them; who changes some takes a
// copy.
template <class Row>
class SharedRows {
public:
    explicit SharedRows(std::vector<Row> rows)
        : _rows(std::make_shared<const std::vector<Row>>(std::move(rows))) {}

    auto begin() const { return _rows->begin(); }
    auto end() const { return _rows->end(); }
    size_t size() const { return _rows->size(); }
    bool empty() const { return _rows->empty(); }
    const Row& front() const { return _rows->front(); }
    const Row& back() const { return _rows->back(); }
    const Row& operator[](size_t index) const { return (*_rows)[index]; }
    const Row& at(size_t index) const { return _rows->at(index); }
    operator std::vector<Row>() const { return *_rows; }

private:
    std::shared_ptr<const std::vector<Row>> _rows;
};

// A question of one player. The tables are as they are on the disk at that time, and what comes again in them
// as it is at that hour.
struct Visit {
    server::Player& player;
    const std::string& contentFolder;
    GameServer* server = nullptr;  // for what concerns other players
    std::string language = {};     // as the game names it to the server; English without one

    template <class Row>
    SharedRows<Row> Table(const char* name) const {
        struct Known {
            std::filesystem::file_time_type writtenAt;
            int64_t hour;
            SharedRows<Row> rows;
        };
        static std::mutex s_lock;
        static std::map<std::string, Known> s_known;
        const auto path = contentFolder + "/master/master_" + name + ".json";
        std::error_code missing;  // the reading tells of it
        const auto writtenAt = std::filesystem::last_write_time(path, missing);
        const auto hour = platform::DateTime::UtcNow().Ticks() / platform::TimeSpan::TicksPerHour;
        std::lock_guard hold(s_lock);
        const auto known = s_known.find(path);
        if (known != s_known.end() && !missing && known->second.writtenAt == writtenAt &&
            known->second.hour == hour)
            return known->second.rows;
        Known read{writtenAt, hour, SharedRows(ReadRows<Row>(path))};
        return s_known.insert_or_assign(path, std::move(read)).first->second.rows;
    }
};

// The value of a constant; empty without one.
std::string ConstOf(const Visit& visit, const char* key);
int NumberOf(const Visit& visit, const char* key, int otherwise = 0);
// A text of the tables in the player's language; the id without one.
std::string LocalText(const Visit& visit, const std::string& id);

// Gives companions the skills that their kinds have at their ranks.
void LearnSkills(const Visit& visit, std::span<game::data::UserCharacter> companions);
// Somebody joins the player's crew.
const game::data::UserCharacter& AddCompanion(Visit& visit, const game::data::Character& kind);
// An ornament that the player has from now on.
game::data::UserOrnament& AddOrnament(Visit& visit, const std::string& ornamentId);

// Throws unless the player has watched an ad for this, which then counts no more. Who has the pass for it may
// skip it.
void TakeAd(const Visit& visit, const std::string& type, const std::string& id,
            const std::string& verificationId, const std::string& digest, bool isSkipped = false);

// The main dungeons, as the tables have them. Filling a floor takes its time, so whoever needs only some says
// which.
using DungeonWish = std::function<bool(const game::data::MainDungeon& place, int clearCount)>;
std::vector<game::data::UserDungeon> AllDungeons(const Visit& visit, const DungeonWish& isWanted = {});
// The seas up to that of the next dungeon.
std::set<std::string> ReachedAreas(const Visit& visit);

}  // namespace server
