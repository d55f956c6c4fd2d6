#include "tools/player/Sailor.h"

#include <gtest/gtest.h>

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <deque>
#include <map>
#include <set>
#include <thread>

#include "platform/content/KnownPictures.h"
#include "platform/device/Application.h"
#include "platform/event/EventSystem.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/task/Living.h"
#include "scenes/ingame/InGame.h"
#include "server/game/PlayerData.h"
#include "tests/support/RandomHand.h"
#include "tests/support/Sight.h"
#include "tools/QuietLog.h"
#include "tools/player/Errands.h"
#include "tools/player/Interruption.h"
#include "tools/player/Meetings.h"
#include "tools/player/Storms.h"
#include "tools/player/Worlds.h"
#include "tools/view/TextCheck.h"

using namespace platform;

namespace {

constexpr std::string_view c_screen = "UI_Layout_";

// Of all threads, among them the server's.
double MegabytesInUse() {
    char* text = nullptr;
    size_t size = 0;
    FILE* const report = open_memstream(&text, &size);
    malloc_info(0, report);
    std::fclose(report);
    const std::string all(text, size);
    std::free(text);
    // The totals come after what each arena has.
    const auto total = [&](std::string_view kind) {
        const auto line = all.rfind(kind);
        const auto number = line == all.npos ? line : all.find("size=\"", line);
        return number == all.npos ? 0 : std::strtod(all.c_str() + number + 6, nullptr);
    };
    const double bytes = total("<system type=\"current\"") - total("<total type=\"fast\"") -
                         total("<total type=\"rest\"") + total("<total type=\"mmap\"");
    return bytes / (1 << 20);
}

// The screens that there are, by the folder of their family.
class Screens {
public:
    Screens() {
        const std::string pattern = std::string(c_screen) + "*.json";
        for (const auto& file : Directory::GetFiles("content/Prefabs", pattern, true)) {
            const std::string name(Path::WithoutExtension(Path::FileName(file)));
            _families[std::string(Path::FileName(Path::Folder(file)))][name] = false;
        }
    }
    void Reach(const std::string& name) {
        for (auto& [family, screens] : _families) {
            if (const auto screen = screens.find(name); screen != screens.end()) screen->second = true;
        }
    }
    void Print() const {
        std::printf("\nScreens reached, and those that never were:\n");
        for (const auto& [family, screens] : _families) {
            std::string missing;
            size_t reached = 0;
            for (const auto& [name, isReached] : screens) {
                if (isReached)
                    ++reached;
                else
                    missing += " " + name.substr(c_screen.size());
            }
            std::printf("%24s %2zu of %2zu %s\n", family.c_str(), reached, screens.size(), missing.c_str());
        }
    }

    static std::set<std::string> Shown() {
        std::set<std::string> shown;
        test::Screenful::FindAnywhere([&](const SceneObject& object) {
            const auto& name = object.Name();
            if (name.starts_with(c_screen) && object.IsActiveInHierarchy())
                shown.insert(name.substr(0, name.find('(')));
            return false;
        });
        return shown;
    }

private:
    std::map<std::string, std::map<std::string, bool>> _families;
};

class Sailor final : public Worlds {
public:
    Sailor(const Voyage& voyage, Screens& screens, Meetings& meetings)
        : _voyage(voyage), _hand(uint32_t(voyage.seed)), _screens(screens), _meetings(meetings) {
        if (voyage.isStormy) Log::SetHandler(nullptr);  // errors are the game's business
    }

    bool PlayAll() {
        _server.Listen([this](const std::string& answer) { _meetings.Hear(answer); });
        std::printf("%5s %-8s %8s %8s %8s %8s %8s %8s  %s\n", "round", "world", "minutes", "battles",
                    "requests", "objects", "tasks", "MB", "new screens");
        for (int round = 1; round <= _voyage.rounds && !IsInterrupted(); ++round) {
            _round = round;
            _server.ForgetRequests();
            const int battles = _battles;
            const size_t known = _known.size();
            const bool isElsewhere = round % 2 == 1;  // every other round goes on where the last one ended
            program.reset();
            if (isElsewhere) ChooseWorld(_voyage.seed + round / 2, _voyage.language);
            program.emplace();
            if (isElsewhere) SailThere();
            if (_voyage.isStormy) BrewStorms();
            const float minutes = PlayRound();
            if (_voyage.isStormy) NoteStorms();
            player.TakePicture(PictureOf("end"));
            program.reset();
            KnownPictures::Forget();  // what they take has a limit, and would hide what stays
            std::printf("%5d %-8s %8.1f %8d %8zu %8d %8d %8.1f  %zu\n", round,
                        isElsewhere ? WorldName() : "same", minutes, _battles - battles,
                        _server.Requests().size(), LivingObjects(), LivingTasks(), MegabytesInUse(),
                        _known.size() - known);
            std::fflush(stdout);
        }
        _server.Listen({});
        if (_voyage.isStormy) PrintStorms();
        return !_hasFailed && !Result().Failed();
    }

private:
    using Clock = std::chrono::steady_clock;
    // Seconds.
    static constexpr float c_step = 0.5f, c_restsAfter = 1, c_lockedAfter = 90, c_lockedAfterTouches = 180;
    static constexpr auto c_lockedAfterReally = std::chrono::seconds(60);

    void TestBody() override {}

    // Whatever the hand asks for first fails, and it must find a way on.
    void BrewStorms() {
        constexpr int c_tries = 8;  // more than the game makes by itself
        const auto& trouble = AllTroubles()[size_t(_round - 1) % AllTroubles().size()];
        _server.ForgetRequests();
        _server.ForgetFaults();
        for (const auto& path : server::AnsweredPaths()) {
            auto fault = trouble.fault;
            fault.path = path;
            fault.times = std::min(fault.times, c_tries);
            _server.Fail(std::move(fault));
        }
    }
    void NoteStorms() {
        _server.ForgetFaults();
        for (const auto& request : _server.Requests())
            _storms[request.path].insert(AllTroubles()[size_t(_round - 1) % AllTroubles().size()].name);
    }
    void PrintStorms() const {
        std::printf("\nRequests that failed, and how:\n");
        for (const auto& path : server::AnsweredPaths()) {
            std::printf("%44s", path.c_str());
            const auto storms = _storms.find(path);
            if (storms == _storms.end())
                std::printf(" never made");
            else
                for (const auto& storm : storms->second) std::printf(" %s", storm.c_str());
            std::printf("\n");
        }
    }
    static const testing::TestResult& Result() {
        return testing::UnitTest::GetInstance()->ad_hoc_test_result();
    }

    static Ptr<game::SceneBase> Battle() {
        const auto manager = game::GameSceneManager::GetInstance(false);
        const auto root = manager ? manager->RootScene() : nullptr;
        const auto battle = root ? root->GetSubScene<game::scenes::InGame>() : nullptr;
        return battle && battle->IsStarted() ? Ptr<game::SceneBase>(battle) : nullptr;
    }

    static bool TakesInput() {
        const auto manager = game::ui::UIManager::GetInstance(false);
        return !manager || (manager->EventEnabled() && manager->BackButtonEnabled());
    }

    // What is loaded takes none of its time. Who leaves the game comes back at once.
    float PlayRound() {
        const float end = float(_voyage.minutes) * 60;
        float time = 0, untouched = 0;
        auto lastTouch = Clock::now();
        bool hasFought = false;
        int hours = 0;
        _shownSince = _freeSince = 0;
        while (time < end && !IsInterrupted()) {
            if (time >= float(hours + 1) * 3600) PrintHour(++hours);
            if (Application::IsQuitting()) {
                program.reset();
                program.emplace();
            }
            player.Wait(c_step);
            const bool isFighting = Battle() != nullptr;
            if (isFighting && !hasFought) ++_battles;
            hasFought = isFighting;
            if (NoteScreens() || isFighting) _shownSince = time;
            if (time - _shownSince >= c_restsAfter) ReadScreen();
            if (TakesInput() || isFighting) _freeSince = time;
            const bool isTouched = isFighting ? Fight() : LookAround();
            if (const int errors = Result().total_part_count(); errors != std::exchange(_errors, errors))
                PrintTouches();
            if (isTouched) {
                time += c_step;
                untouched = 0;
                lastTouch = Clock::now();
                if (time - std::min(_shownSince, _freeSince) < c_lockedAfterTouches) continue;
                ReportLocked(_shownSince < _freeSince ? "No touch changes anything"
                                                      : "Somebody keeps the back key or the taps");
                break;
            }
            untouched += c_step;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));  // files and servers take real time
            if (untouched < c_lockedAfter || Clock::now() - lastTouch < c_lockedAfterReally) continue;
            ReportLocked("Nothing takes a tap any more");
            break;
        }
        return time / 60;
    }

    // What stays within a program that runs for long.
    static void PrintHour(int hour) {
        std::printf("%14s%4d h %26d %8d %8.1f\n", "", hour, LivingObjects(), LivingTasks(), MegabytesInUse());
        std::fflush(stdout);
    }

    bool Fight() {
        if (_hand.Happens(0.5f)) _hand.Push(0.8f);
        if (_hand.Happens(0.02f)) PressBack();
        return _hand.Happens(0.7f) || TapSomething();
    }
    bool LookAround() {
        if (_hand.Happens(0.1f)) PressBack();
        if (_hand.Happens(0.25f)) _hand.TapAnywhere();
        if (_hand.Happens(0.1f)) _hand.DragSomething();
        if (_hand.Happens(0.05f)) _hand.HoldSomething();
        if (_hand.Happens(0.3f) && FollowGuide()) return true;
        return TapSomething();
    }
    // A hand on the screen shows what to do.
    bool FollowGuide() {
        for (const char* guide : {"UI_Layout_Tapset", "UI_Parts_TapSet"}) {
            if (_hand.TapAsShown(guide)) return Note(guide), true;
        }
        constexpr const char* drag = "UI_Layout_DragSet_Tutorial";
        return _hand.DragAsShown(drag) && (Note(drag), true);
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

    // Whether others are shown than before.
    bool NoteScreens() {
        const auto shown = Screens::Shown();
        for (const auto& name : shown) {
            if (_known.insert(name).second) _screens.Reach(name);
        }
        return std::exchange(_shown, shown) != shown;
    }

    // What a player can't read is told once. A page is drawn when it has words that were on none before.
    void ReadScreen() {
        std::string screens;
        for (const auto& name : _shown) screens += name.substr(c_screen.size()) + " ";
        for (const auto& mistake : FindTextMistakes()) {
            if (_mistakes.insert(mistake).second) std::printf("%s: %s\n", screens.c_str(), mistake.c_str());
        }
        if (_voyage.pages.empty()) return;
        const auto isNew = [&](const std::string& text) {
            return std::ranges::none_of(text, [](char letter) { return letter >= '0' && letter <= '9'; }) &&
                   _read.insert(text).second;
        };
        if (std::ranges::count_if(TextsOnScreen(), isNew) == 0) return;
        player.TakePicture(_voyage.pages + "/" + std::to_string(++_pages) + ".png");
    }

    void PrintTouches() const {
        std::printf("The last touches:");
        for (const auto& touch : _touches) std::printf(" %s,", touch.c_str());
        std::printf("\n");
    }
    std::string PictureOf(const std::string& moment) const {
        return _voyage.pictures + "/" + moment + "_" + std::to_string(_voyage.seed) + "_" +
               std::to_string(_round) + ".png";
    }
    void ReportLocked(const char* how) {
        _hasFailed = true;
        const auto picture = PictureOf("locked");
        player.TakePicture(picture);
        std::printf("%s, see %s. ", how, picture.c_str());
        PrintTouches();
        std::printf("Over the middle of the screen lie:");
        for (const auto& hit : EventSystem::HitsAt(Screen::Size() / 2))
            std::printf(" %s", hit.object->Name().c_str());
        std::printf("\n");
    }

    const Voyage _voyage;
    test::RandomHand _hand;
    Screens& _screens;
    Meetings& _meetings;
    std::set<std::string> _known, _shown, _read, _mistakes;
    std::map<std::string, std::set<std::string>> _storms;  // by path
    float _shownSince = 0, _freeSince = 0;                 // in the round: other screens, and no guard
    std::deque<std::string> _touches;
    int _round = 0, _battles = 0, _errors = 0, _pages = 0;
    bool _hasFailed = false;
};

// Does what takes more than one touch at the right moment: a random hand hardly ever trains anybody.
class Steward final : public Errands {
public:
    void RunAll(Screens& screens, Meetings& meetings) {
        Log::SetHandler(New<QuietLog>(false));
        _server.Listen([&](const std::string& answer) { meetings.Hear(answer); });
        _afterTap = [&](const auto&) {
            for (const auto& name : Screens::Shown()) screens.Reach(name);
        };
        Prepare();
        for (const auto& errand : AllErrands()) {
            if (IsInterrupted()) break;
            const auto end = Try(errand);
            if (end != "done") std::printf("Errand %s: %s\n", errand.name, end.c_str());
            std::fflush(stdout);
        }
        _server.Listen({});
    }

private:
    void TestBody() override {}

    std::string Try(const Errand& errand) {
        try {
            return BeginAnew(errand) ? Run(errand) : "no way to the map";
        } catch (const Exception& error) {
            return error.what();
        }
    }
};

}  // namespace

bool PlayByItself(const Voyage& voyage) {
    Screens screens;
    Meetings meetings;
    const bool isWell = Sailor(voyage, screens, meetings).PlayAll();
    constexpr int c_longVoyage = 20;  // rounds, in which he begins once with each of the players
    if (!voyage.isStormy && voyage.rounds >= c_longVoyage && !IsInterrupted())
        Steward().RunAll(screens, meetings);
    screens.Print();
    meetings.Print();
    return isWell;
}
