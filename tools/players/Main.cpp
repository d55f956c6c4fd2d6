/*
 * Each repetition of a fight, duel or play-through is a Run, a forked child that plays and writes
 * its stages as JSON into a pipe. The parent starts all children first, so they play side by side,
 * and then reads them one after the other through Result. Only when all are read does Print group
 * the stages by floor, and the exit code depends on what Result found out about each child's end.
 * The week is different: it forks nothing and prints from the callback while the game goes on in
 * this process.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <map>

#include "platform/object/Exception.h"
#include "platform/record/Json.h"
#include "platform/text/Number.h"
#include "tools/QuietLog.h"
#include "tools/players/Journey.h"

// Plays the dungeons many times and prints what they take, for whoever changes their numbers.

namespace {

using players::Stage;

constexpr const char* c_usage =
    "./world --play [PLAYERS [ROUND]]              from that round of the sea to the last dungeon\n"
    "./world --week [MINUTES]                      a first week with so many minutes a day\n"
    "./world --fight DUNGEON LEVEL [TIMES [RANK]]  one dungeon, by a new player's crew of that level\n"
    "./world --duel LEVEL LEVEL [TIMES]            a duel of that crew with another captain's\n";
// Counts for --play alone; --fight and --duel make a single attempt per Run.
constexpr int c_mostTries = 6;

struct Wish {
    std::string dungeon;
    int level = 0;
    int opponentLevel = 0;  // in a duel
    // Also the number of processes, as main makes one Run for each.
    int times = 3;
    int rank = 0;   // 0 for what the crew has
    int round = 1;  // of the sea, to begin with
};

// Takes 1 to 100 and answers anything else with the usage text, which main prints before it
// returns 2. As 0 can't be typed, it is free to mean "not given" in Wish.
int NumberOf(const char* text) {
    const auto number = platform::TryParse<int>(text);
    if (!number || *number < 1 || *number > 100) throw platform::ArgumentException(c_usage);
    return *number;
}
// The count includes the program's name: "--fight DUNGEON 20 5 3" makes 6 and gives level 20, 5
// times, rank 3. What isn't typed keeps the default from Wish. Play later tells the modes apart by
// the fields alone, so a mode must not fill in those of another.
Wish ReadArguments(int count, char** arguments) {
    const std::string mode = count > 1 ? arguments[1] : "";
    Wish wish;
    if (mode == "--play" && count <= 4) {
        if (count >= 3) wish.times = NumberOf(arguments[2]);
        if (count == 4) wish.round = NumberOf(arguments[3]);
    } else if (mode == "--fight" && count >= 4 && count <= 6) {
        wish.dungeon = arguments[2];
        wish.level = NumberOf(arguments[3]);
        if (count >= 5) wish.times = NumberOf(arguments[4]);
        if (count == 6) wish.rank = NumberOf(arguments[5]);
    } else if (mode == "--duel" && (count == 4 || count == 5)) {
        wish.level = NumberOf(arguments[2]);
        wish.opponentLevel = NumberOf(arguments[3]);
        if (count == 5) wish.times = NumberOf(arguments[4]);
    } else {
        throw platform::ArgumentException(c_usage);
    }
    return wish;
}

// Everybody has a process of his own: the game exists once in each.
class Run {
public:
    // The child never leaves this constructor, because Play ends its process. A Run has no
    // destructor, so the vector may move it while it grows without closing the stream.
    explicit Run(const Wish& wish) {
        int ends[2];
        if (pipe(ends) != 0) throw platform::IOException("No pipe");
        _process = fork();
        if (_process == 0) Play(wish, ends[1]);
        // The parent has to give up its writing end, or Result would wait forever for the end of
        // the text. Doing it before the next fork also keeps later children from inheriting it.
        close(ends[1]);
        _answer = fdopen(ends[0], "r");
    }
    // To be called once for each Run, since it closes the stream and collects the child.
    std::vector<Stage> Result() {
        std::string text;
        // Reads to the end before waiting for the process: a child whose text is larger than the
        // pipe holds blocks in write until somebody reads, and both sides would wait for each
        // other.
        for (int letter; (letter = std::fgetc(_answer)) != EOF;) text += static_cast<char>(letter);
        std::fclose(_answer);
        int end = 0;
        waitpid(_process, &end, 0);
        if (WIFSIGNALED(end)) std::fprintf(stderr, "A player's game crashed with signal %d\n", WTERMSIG(end));
        _hasEnded = WIFEXITED(end) && WEXITSTATUS(end) == 0;
        // A child that stopped before it wrote gives an empty journey, which adds nothing to the
        // averages.
        return text.empty() ? std::vector<Stage>() : platform::ReadJson<std::vector<Stage>>(text);
    }

    // Stays false until Result has run.
    bool HasEnded() const { return _hasEnded; }  // without an error

private:
    [[noreturn]] static void Play(const Wish& wish, int answer) {
        // What the game prints would get between the lines of the parent's table. Errors still
        // reach stderr.
        std::freopen("/dev/null", "w", stdout);
        platform::Log::SetHandler(platform::New<QuietLog>(false));
        int result = 0;
        try {
            // An opponent's level means a duel, otherwise a missing dungeon means the whole
            // journey, and what remains is a single fight.
            const auto stages = wish.opponentLevel > 0 ? players::Duel(wish.level, wish.opponentLevel)
                                : wish.dungeon.empty() ? players::PlayThrough(wish.round, c_mostTries)
                                                       : players::Fight(wish.dungeon, wish.level, wish.rank);
            const auto text = platform::WriteJson(stages);
            if (write(answer, text.data(), text.size()) != ssize_t(text.size())) result = 1;
        } catch (const std::exception& error) {  // refusals of the server have no words
            std::fprintf(stderr, "A player had to stop: %s %s\n",
                         platform::TypeNameOf(std::current_exception()).c_str(), error.what());
            result = 1;
        }
        // Leaves without running the exit handlers and static destructors that the child has from
        // its parent.
        _exit(result);
    }

    pid_t _process;
    FILE* _answer;
    bool _hasEnded = false;
};

// A line for each floor, with the averages of all players.
void Print(const std::vector<std::vector<Stage>>& journeys) {
    // The key sorts the rows by dungeon id and then by floor. An entry comes into being with its
    // first stage, so no mean divides by zero.
    std::map<std::pair<std::string, int>, std::vector<Stage>> floors;
    for (const auto& journey : journeys) {
        for (const auto& stage : journey) floors[{stage.Dungeon, stage.Floor}].push_back(stage);
    }
    std::printf("%-11s %5s %7s %6s %6s %8s %6s %4s %6s %7s %7s %6s %8s\n", "dungeon", "floor", "cleared",
                "tries", "detour", "seconds", "keeper", "day", "level", "health", "others", "points",
                "stamina");
    for (const auto& [floor, stages] : floors) {
        // Takes a pointer to a member, so that whole numbers and floats share one formula: tries
        // of 1, 2 and 6 give 3.0. It divides by the stages of this floor, not by the number of
        // players; who has no stage here doesn't count.
        const auto mean = [&](auto field) {
            double sum = 0;
            for (const auto& stage : stages) sum += static_cast<double>(stage.*field);
            return sum / static_cast<double>(stages.size());
        };
        const auto cleared = std::ranges::count(stages, true, &Stage::IsCleared);
        std::printf("%-11s %5d %4d/%-2d %6.1f %6.1f %8.0f %6.0f %4.0f %6.0f %6.0f%% %6.0f%% %6.0f %8.0f\n",
                    floor.first.c_str(), floor.second, int(cleared), int(stages.size()), mean(&Stage::Tries),
                    mean(&Stage::Detours), mean(&Stage::Seconds), mean(&Stage::Keeper), mean(&Stage::Day),
                    mean(&Stage::Level), mean(&Stage::Health), mean(&Stage::Opponents), mean(&Stage::Points),
                    mean(&Stage::Stamina));
    }
}

int PrintWeek(int minutesADay) {
    platform::Log::SetHandler(platform::New<QuietLog>(false));
    std::printf("%3s %7s %4s %4s %6s | %7s %5s %7s %6s | %7s %8s %6s %5s | %s\n", "day", "surveys", "lost",
                "digs", "shells", "islands", "level", "friends", "things", "coins", "diamonds", "medals",
                "lamps", "bought");
    int number = 0;
    // The days have no number of their own; the callback counts them as they end.
    const auto wishes = players::PlayWeek(minutesADay, [&number](const players::Day& day) {
        std::printf("%3d %7d %4d %4d %6d | %7d %5d %7d %6d | %7ld %8ld %6ld %5ld | %s\n", ++number,
                    day.Surveys, day.Lost, day.Digs, day.Shells, day.Islands, day.Level, day.Friends,
                    day.Things, long(day.Coins), long(day.Diamonds), long(day.Medals), long(day.Lamps),
                    day.Bought.c_str());
        // Shows each day at once even when the output goes to a file or a pipe.
        std::fflush(stdout);
    });
    std::printf("Saves for:\n");
    for (const auto& wish : wishes) {
        std::printf("  %-24s has %6ld of %6ld %s\n", wish.Ware.c_str(), long(wish.Has), long(wish.Cost),
                    wish.Purse.c_str());
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        if (count > 1 && std::string_view(arguments[1]) == "--week")
            return PrintWeek(count > 2 ? NumberOf(arguments[2]) : 45);
        const auto wish = ReadArguments(count, arguments);
        std::vector<Run> runs;
        for (int i = 0; i < wish.times; ++i) runs.emplace_back(wish);
        std::vector<std::vector<Stage>> journeys;
        // Reading in the order of the start costs no time: the others play on meanwhile, or block
        // in write until their turn.
        for (auto& run : runs) journeys.push_back(run.Result());
        Print(journeys);
        // 0 when all players ended without an error, 1 when one of them stopped or crashed, 2 for
        // an error in this process.
        return std::ranges::all_of(runs, &Run::HasEnded) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
