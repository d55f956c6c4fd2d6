#include "tools/player/Kills.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <map>
#include <random>
#include <thread>

#include "platform/log/Log.h"
#include "platform/object/Implements.h"
#include "scenes/ingame/InGame.h"
#include "scenes/worldmap/WorldMap.h"
#include "tests/play/Program.h"
#include "tests/support/RandomHand.h"
#include "tools/player/Interruption.h"

using namespace platform;
using Clock = std::chrono::steady_clock;

namespace {

constexpr float c_shortest = 0.3f, c_longest = 5;      // seconds of a life
constexpr auto c_patience = std::chrono::seconds(15);  // for a moment of its own

constexpr int c_countEach = 20;  // kills: who ends a long run early has what it had shown

// When the game is killed.
enum class Moment { Any, Fight, Loading, SettingOut };
Moment MomentOf(int life) {
    constexpr Moment c_moments[] = {Moment::SettingOut, Moment::Any,        Moment::Fight,
                                    Moment::SettingOut, Moment::SettingOut, Moment::Loading};
    return c_moments[life % 6];
}

// The server outlives the game.
class Shore final : public game::play::Program {
public:
    Shore() { program.reset(); }

    void ForgetContent() { std::filesystem::remove_all(std::string(_data / "cache")); }
    bool IsLoadingContent() const {
        return std::ranges::any_of(_server.Requests(), [](const server::ApiRequest& request) {
            return request.path.starts_with("/assets/");
        });
    }
    // A survey or a duel, which the server knows of before the game has it.
    bool IsSettingOut() const {
        return std::ranges::any_of(_server.Requests(), [](const server::ApiRequest& request) {
            return request.path.ends_with("/start") || request.path.ends_with("-start");
        });
    }
    // Whom the server remembers, so that a failure can be looked at again.
    std::string Player() const {
        for (const auto& request : _server.Requests()) {
            if (const auto id = _server.PlayerId(request); !id.empty()) return _server.Memory(id);
        }
        return {};
    }
    // Who has played signs up again only when he has deleted his game.
    bool HasLostPlayer() {
        bool isLost = false;
        for (const auto& request : _server.Requests()) {
            if (request.path == "/auth/sign_up") isLost = std::exchange(_isMember, false) || isLost;
            if (request.path == "/api/user/login") _isMember = true;
            if (request.path == "/api/user/delete") _isMember = false;
        }
        _server.ForgetRequests();
        return isLost;
    }

private:
    void TestBody() override {}

    bool _isMember = false;
};

struct Life {
    std::string lastPlace;
    int end = 0;  // what it said when it ended by itself
    std::string output;
};

// Adds what has been written since.
void Hear(int output, std::string& places) {
    char part[256];
    for (ssize_t size; (size = read(output, part, sizeof part)) > 0;) places.append(part, size_t(size));
}

Life LiveUntil(Moment moment, std::chrono::duration<float> time, int seed, const Shore& shore) {
    int output[2];
    if (pipe2(output, O_CLOEXEC | O_NONBLOCK) != 0) throw Exception("There is no pipe left");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    const std::string number = std::to_string(seed), killer = std::to_string(getpid());
    const char* arguments[] = {"player", "--until-killed", number.c_str(), killer.c_str(), nullptr};
    pid_t game = 0;
    const int error =
        posix_spawn(&game, "/proc/self/exe", &actions, nullptr, const_cast<char* const*>(arguments), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(output[1]);
    if (error != 0) throw Exception("The game can't be started");

    Life life;
    int status = 0;
    bool hasEnded = false, hasCome = moment == Moment::Any;
    std::string places;
    auto end = Clock::now() + (hasCome ? std::chrono::duration_cast<Clock::duration>(time) : c_patience);
    while (!hasEnded && !IsInterrupted() && Clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        hasEnded = waitpid(game, &status, WNOHANG) == game;
        Hear(output[0], places);
        if (hasCome) continue;
        hasCome = moment == Moment::Fight     ? places.ends_with("battle\n")
                  : moment == Moment::Loading ? shore.IsLoadingContent()
                                              : shore.IsSettingOut();
        if (hasCome) end = Clock::now() + std::chrono::duration_cast<Clock::duration>(time / 4);
    }
    if (hasEnded) {
        life.end = WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    } else {
        kill(game, SIGKILL);
        waitpid(game, &status, 0);
    }
    Hear(output[0], places);
    close(output[0]);
    life.output = places;
    if (!places.empty()) places.pop_back();
    life.lastPlace = places.substr(places.rfind('\n') + 1);
    if (hasCome && moment == Moment::Loading) life.lastPlace = "loading";
    if (hasCome && moment == Moment::SettingOut) life.lastPlace = "setting out";
    return life;
}

void PrintCount(int kills, const std::map<std::string, int>& places, bool isWell) {
    std::printf("%d kills:", kills);
    for (const auto& [place, count] : places)
        std::printf(" %d %s,", count, place.empty() ? "start" : place.c_str());
    std::printf(" %s\n", isWell ? "and each time it went on" : "and it did not always go on");
    std::fflush(stdout);
}

// The player's time runs ahead of the server's, and so does his stamina: a survey may be refused for want of
// it. The game has an answer for that.
class Understanding final : public Object, public Implements<ILogHandler> {
public:
    explicit Understanding(Ref<ILogHandler> next) : _next(std::move(next)) {}

    void Handle(LogEntry entry) override {
        if (entry.Text().find("QuestNotEnoughStamina") == std::string::npos) _next->Handle(std::move(entry));
    }

private:
    Ref<ILogHandler> _next;
};

const char* Place() {
    const auto manager = game::GameSceneManager::GetInstance(false);
    const auto root = manager ? manager->RootScene() : nullptr;
    if (!root) return "start";
    const auto isIn = [](const auto& scene) { return scene && scene->IsStarted(); };
    if (isIn(root->template GetSubScene<game::scenes::InGame>())) return "battle";
    return isIn(root->template GetSubScene<game::scenes::WorldMap>()) ? "map" : "title";
}

}  // namespace

bool GoOnAfterKills(int kills, int seed) {
    Shore shore;
    std::mt19937 dice{uint32_t(seed)};
    std::map<std::string, int> places;
    bool isWell = true;
    int i = 0;
    while (i < kills && !IsInterrupted()) {
        ++i;
        const float seconds = std::uniform_real_distribution<float>(c_shortest, c_longest)(dice);
        const auto moment = MomentOf(i);
        if (moment == Moment::Loading) shore.ForgetContent();
        const auto life = LiveUntil(moment, std::chrono::duration<float>(seconds), seed * 1000 + i, shore);
        ++places[life.end == 0 ? life.lastPlace : "by themselves"];
        const auto remembered = life.end == 0 ? std::string() : shore.Player();
        if (shore.HasLostPlayer()) {
            isWell = false;
            std::printf("After %d kills the game had forgotten who plays\n", i);
        }
        if (life.end != 0 && !IsInterrupted()) {
            isWell = false;
            std::printf("After %d kills the game ended by itself with %d:\n%s\n%s\n", i - 1, life.end,
                        life.output.c_str(), remembered.c_str());
            std::fflush(stdout);
        }
        if (i % c_countEach == 0 && i < kills) PrintCount(i, places, isWell);
    }
    PrintCount(i, places, isWell);
    return isWell;
}

int PlayUntilKilled(int seed, int killer) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (getppid() != killer) return 0;  // he had ended before
    constexpr int hasFailed = 3, isLocked = 4;
    constexpr auto patience = std::chrono::seconds(60);
    Screen::SetSize(1080, 1920);
    test::Player::SetGate([] {
        const auto manager = game::ui::UIManager::GetInstance(false);
        return !manager || manager->EventEnabled();
    });
    test::Player player;
    Log::SetHandler(New<Understanding>(Log::Handler()));
    test::RandomHand hand{uint32_t(seed)};
    game::app::GameProgram program;
    std::string place;
    for (auto lastTouch = Clock::now(); Clock::now() - lastTouch < patience;) {
        player.Wait(0.5f);
        if (testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed()) return hasFailed;
        if (place != Place()) {
            std::printf("%s\n", (place = Place()).c_str());
            std::fflush(stdout);
        }
        if (place == "battle" && hand.Happens(0.5f)) hand.Push(0.8f);
        if (hand.Happens(0.05f)) hand.PressBack();
        if (hand.Happens(0.25f)) hand.TapAnywhere();
        if (hand.DragAsShown("UI_Layout_DragSet_Tutorial") || !hand.TapSomething().empty())
            lastTouch = Clock::now();
        else
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return isLocked;
}
