// Plays the real game by touches alone, against a server of its own:
//   player [--rounds N] [--seed N] [--minutes N] [--language fr] [--pages FOLDER] [--pictures FOLDER]
//   player --sights FOLDER     draws the pictures that the README shows
//   player --film FOLDER [PART]     draws the first two seconds of each skill in a fight, or of those named
//                                         so; "keeper" draws his coming and his end
//   player --fight N [--painter card]     says what the frames of a fight take with N on the field, or with 0
//                                         in one as it comes
//   player --way               says how long it takes to the title, the map and a fight
//   player --sounds FOLDER [ERRAND,...]    records what is heard on errands, and writes down what began when
//   player --errands FOLDER ERRAND,...     draws what is seen on errands, ten pictures a second
//   player --storm [ERRAND,... [TROUBLE]]   lets each request fail in each way, or only in "slow" or another,
//                                         and says what the player sees and has
//   player --storms N [--seed N]     plays N rounds in which each request fails at first
//   player --kills N [--seed N]     kills the game at random moments, and sees whether it goes on
// At the end it names the screens, people, things and answers that it has met, and those that it has not.
// Each round takes so many minutes of the game's time. Every other one begins with a player who has come some
// way already, on a machine of his own, and the next goes on with him. Beside each one stands what it
// reached, and what it left behind when the program had ended: objects, unfinished tasks and memory in use.
// After 20 rounds or more he also runs errands that a random hand hardly manages, like training somebody.
// Texts that can't be read are named as he meets them, and --pages draws each screen once for looking it
// over. The end is 1 when a screen stayed locked or the log had an error. What the game warns of is named as
// it comes, each thing once.

#include <gtest/gtest.h>

#include <cstdio>
#include <mutex>
#include <optional>
#include <set>

#include "platform/log/Log.h"
#include "platform/object/Exception.h"
#include "platform/object/Implements.h"
#include "platform/text/Number.h"
#include "tools/player/Fights.h"
#include "tools/player/Films.h"
#include "tools/player/Interruption.h"
#include "tools/player/Kills.h"
#include "tools/player/Sailor.h"
#include "tools/player/Sights.h"
#include "tools/player/Sounds.h"
#include "tools/player/Storms.h"

using namespace platform;

namespace {

struct Wish : Voyage {
    int kills = 0;
    std::optional<int> fighters;
    bool isOnCard = false;
};

Wish ReadArguments(int count, char** arguments) {
    Wish wish;
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        const auto number = TryParse<int>(value);
        if (name == "--pictures" && !value.empty()) {
            wish.pictures = value;
        } else if (name == "--pages" && !value.empty()) {
            wish.pages = value;
        } else if (name == "--language" && !value.empty()) {
            wish.language = value;
        } else if (name == "--rounds" && number) {
            wish.rounds = *number;
        } else if (name == "--seed" && number) {
            wish.seed = *number;
        } else if (name == "--minutes" && number) {
            wish.minutes = *number;
        } else if (name == "--storms" && number) {
            wish.rounds = *number;
            wish.isStormy = true;
        } else if (name == "--kills" && number) {
            wish.kills = *number;
        } else if (name == "--fight" && number) {
            wish.fighters = *number;
        } else if (name == "--painter" && (value == "card" || value == "memory")) {
            wish.isOnCard = value == "card";
        } else {
            throw ArgumentException(
                "player [--rounds N] [--seed N] [--minutes N] [--language fr] [--pages FOLDER] "
                "[--pictures FOLDER]");
        }
    }
    return wish;
}

// The game's remarks would hide the table, and in a storm its warnings, but for what the code finds nowhere
// in the content.
class LogWithoutRemarks final : public Object, public Implements<ILogHandler> {
public:
    explicit LogWithoutRemarks(bool isStormy) : _isStormy(isStormy) {}

    void Handle(LogEntry entry) override {
        const bool isRemark = entry.type == LogType::Log;
        const bool isWarning = entry.type == LogType::Warning;
        if (!isRemark && (!isWarning || IsNews(entry.Text())))
            Log::DefaultHandler()->Handle(std::move(entry));
    }

private:
    bool IsNews(const std::string& text) {
        const std::lock_guard guard(_lock);
        return (!_isStormy || text.find(" finds no ") != text.npos) && _warnings.insert(text).second;
    }
    const bool _isStormy;
    std::mutex _lock;
    std::set<std::string> _warnings;
};

}  // namespace

int main(int count, char** arguments) {
    try {
        testing::InitGoogleTest();
        const std::string_view errand = count > 1 ? arguments[1] : "";
        const bool isKilled = errand == "--kills" || errand == "--until-killed";
        Log::SetHandler(New<LogWithoutRemarks>(isKilled || errand.starts_with("--storm")));
        if (count == 3 && std::string(arguments[1]) == "--sights") return DrawSights(arguments[2]) ? 0 : 1;
        if (count >= 3 && std::string(arguments[1]) == "--film")
            return FilmSkills(arguments[2], count > 3 ? arguments[3] : "") ? 0 : 1;
        if (count == 2 && std::string(arguments[1]) == "--way") return MeasureWay() ? 0 : 1;
        if (count == 4 && std::string(arguments[1]) == "--until-killed")
            return PlayUntilKilled(std::atoi(arguments[2]), std::atoi(arguments[3]));
        if (count >= 3 && std::string(arguments[1]) == "--sounds")
            return HearErrands(arguments[2], count > 3 ? arguments[3] : "") ? 0 : 1;
        if (count == 4 && std::string(arguments[1]) == "--errands")
            return FilmErrands(arguments[2], arguments[3]) ? 0 : 1;
        if (count >= 2 && std::string(arguments[1]) == "--storm") {
            HeedInterruption();
            return SailThroughStorms(count > 2 ? arguments[2] : "", count > 3 ? arguments[3] : "") ? 0 : 1;
        }
        const auto wish = ReadArguments(count, arguments);
        if (wish.fighters)
            return MeasureFight(*wish.fighters, wish.isOnCard, wish.pictures + "/fight.png") ? 0 : 1;
        HeedInterruption();
        if (wish.kills > 0) return GoOnAfterKills(wish.kills, wish.seed) ? 0 : 1;
        return PlayByItself(wish) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
