// Plays the real game by touches alone, on a new player's machine with a server of its own:
//   player [--rounds N] [--seed N] [--minutes N] [--pictures FOLDER]
//   player --sights FOLDER     draws the pictures that the README shows
//   player --kills N [--seed N]     kills the game at random moments, and sees whether it goes on
// A round goes from a start of the program to the result of a survey, or for as many minutes of the game's
// time. Beside each one stands what it reached, and what it left behind when the program had ended: objects,
// unfinished tasks and memory in use. The end is 1 when a screen stayed locked or the log had an error.

#include <gtest/gtest.h>

#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <deque>
#include <set>
#include <thread>

#include "platform/device/Application.h"
#include "platform/event/EventSystem.h"
#include "platform/log/Log.h"
#include "platform/task/Living.h"
#include "platform/text/Number.h"
#include "scenes/ingame/InGame.h"
#include "scenes/worldmap/WorldMap.h"
#include "tests/play/Program.h"
#include "tests/support/RandomHand.h"
#include "tests/support/Sight.h"
#include "tools/player/Kills.h"
#include "tools/player/Sights.h"

using namespace platform;

namespace {

struct Wish {
    int rounds = 1, seed = 1, minutes = 15, kills = 0;
    std::string pictures = "build/pictures";
};

Wish ReadArguments(int count, char** arguments) {
    Wish wish;
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        const auto number = TryParse<int>(value);
        if (name == "--pictures" && !value.empty()) {
            wish.pictures = value;
        } else if (name == "--rounds" && number) {
            wish.rounds = *number;
        } else if (name == "--seed" && number) {
            wish.seed = *number;
        } else if (name == "--minutes" && number) {
            wish.minutes = *number;
        } else if (name == "--kills" && number) {
            wish.kills = *number;
        } else {
            throw ArgumentException("player [--rounds N] [--seed N] [--minutes N] [--pictures FOLDER]");
        }
    }
    return wish;
}

// The game's remarks would hide the table.
class QuietLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override {
        const bool isRemark = entry.type == LogType::Log || entry.type == LogType::Warning;
        if (!isRemark) Log::DefaultHandler()->Handle(std::move(entry));
    }
};

double MegabytesInUse() {
    const auto memory = mallinfo2();
    return double(memory.uordblks + memory.hblkhd) / (1 << 20);
}

class Sailor final : public game::play::Program {
public:
    explicit Sailor(const Wish& wish) : _wish(wish), _hand(uint32_t(wish.seed)) {}

    bool PlayAll() {
        std::printf("%5s %8s %8s %8s %8s %8s %8s  %s\n", "round", "minutes", "battles", "requests", "objects",
                    "tasks", "MB", "new screens");
        for (int round = 1; round <= _wish.rounds; ++round) {
            _round = round;
            _newScreens.clear();
            _server.ForgetRequests();
            const int battles = _battles;
            if (round > 1) program.emplace();
            const float minutes = PlayRound();
            std::string screens;
            for (const auto& screen : _newScreens) screens += " " + screen;
            player.TakePicture(PictureOf("end"));
            program.reset();
            std::printf("%5d %8.1f %8d %8zu %8d %8d %8.1f %s\n", round, minutes, _battles - battles,
                        _server.Requests().size(), LivingObjects(), LivingTasks(), MegabytesInUse(),
                        screens.c_str());
            std::fflush(stdout);
        }
        return !_hasFailed && !Result().Failed();
    }

private:
    static constexpr float c_step = 0.5f, c_lockedAfter = 90, c_afterwards = 60;  // seconds
    using Clock = std::chrono::steady_clock;
    static constexpr auto c_lockedAfterReally = std::chrono::seconds(60);

    void TestBody() override {}
    static const testing::TestResult& Result() {
        return testing::UnitTest::GetInstance()->ad_hoc_test_result();
    }

    static Ptr<game::SceneBase> Battle() {
        const auto manager = game::GameSceneManager::GetInstance();
        const auto root = manager ? manager->RootScene() : nullptr;
        const auto battle = root ? root->GetSubScene<game::scenes::InGame>() : nullptr;
        return battle && battle->IsStarted() ? Ptr<game::SceneBase>(battle) : nullptr;
    }

    float PlayRound() {
        float time = 0, untouched = 0;  // what is loaded takes none of the round's
        float end = float(_wish.minutes) * 60;
        auto lastTouch = Clock::now();
        bool hasFought = false;
        while (time < end && !Application::IsQuitting()) {
            player.Wait(c_step);
            NoteScreens();
            const bool isFighting = Battle() != nullptr;
            if (isFighting && !hasFought) ++_battles;
            if (hasFought && !isFighting) end = std::min(end, time + c_afterwards);
            hasFought = isFighting;
            const bool isTouched = isFighting ? Fight() : LookAround();
            if (const int errors = Result().total_part_count(); errors != std::exchange(_errors, errors))
                PrintTouches();
            if (isTouched) {
                time += c_step;
                untouched = 0;
                lastTouch = Clock::now();
                continue;
            }
            untouched += c_step;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));  // files and servers take real time
            if (untouched < c_lockedAfter || Clock::now() - lastTouch < c_lockedAfterReally) continue;
            ReportLocked();
            break;
        }
        return time / 60;
    }

    bool Fight() {
        if (_hand.Happens(0.5f)) _hand.Push(0.8f);
        if (_hand.Happens(0.02f)) PressBack();
        return _hand.Happens(0.3f) && TapSomething();
    }
    bool LookAround() {
        if (_hand.Happens(0.1f)) PressBack();
        if (_hand.Happens(0.25f)) _hand.TapAnywhere();
        if (_hand.Happens(0.1f)) _hand.DragSomething();
        if (_hand.Happens(0.05f) && _hand.DragAsShown("UI_Layout_DragSet_Tutorial")) return true;
        return TapSomething();
    }
    bool TapSomething() {
        const auto name = _hand.TapSomething();
        if (!name.empty()) Note(name);
        return !name.empty();
    }
    void PressBack() {
        _hand.PressBack();
        if (_touches.empty() || _touches.back() != "(back)") Note("(back)");
    }
    void Note(const std::string& touch) {
        _touches.push_back(touch);
        if (_touches.size() > 10) _touches.pop_front();
    }

    void NoteScreens() {
        test::Screenful::FindAnywhere([this](const SceneObject& object) {
            const auto& name = object.Name();
            if (name.starts_with("UI_Layout_") && object.IsActiveInHierarchy()) {
                const auto screen = name.substr(0, name.find('('));
                if (_screens.insert(screen).second) _newScreens.push_back(screen);
            }
            return false;
        });
    }

    void PrintTouches() const {
        std::printf("The last touches:");
        for (const auto& touch : _touches) std::printf(" %s,", touch.c_str());
        std::printf("\n");
    }
    std::string PictureOf(const std::string& moment) const {
        return _wish.pictures + "/" + moment + "_" + std::to_string(_wish.seed) + "_" +
               std::to_string(_round) + ".png";
    }
    void ReportLocked() {
        _hasFailed = true;
        const auto picture = PictureOf("locked");
        player.TakePicture(picture);
        std::printf("Nothing takes a tap any more, see %s. ", picture.c_str());
        PrintTouches();
        std::printf("Over the middle of the screen lie:");
        for (const auto& hit : EventSystem::HitsAt(Screen::Size() / 2))
            std::printf(" %s", hit.object->Name().c_str());
        std::printf("\n");
    }

    Wish _wish;
    test::RandomHand _hand;
    std::set<std::string> _screens;
    std::vector<std::string> _newScreens;
    std::deque<std::string> _touches;
    int _round = 0, _battles = 0, _errors = 0;
    bool _hasFailed = false;
};

}  // namespace

int main(int count, char** arguments) {
    try {
        testing::InitGoogleTest();
        Log::SetHandler(New<QuietLog>());
        if (count == 3 && std::string(arguments[1]) == "--sights") return DrawSights(arguments[2]) ? 0 : 1;
        if (count == 3 && std::string(arguments[1]) == "--until-killed")
            return PlayUntilKilled(std::atoi(arguments[2]));
        const auto wish = ReadArguments(count, arguments);
        if (wish.kills > 0) return GoOnAfterKills(wish.kills, wish.seed) ? 0 : 1;
        return Sailor(wish).PlayAll() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
