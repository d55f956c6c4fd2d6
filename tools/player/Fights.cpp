#include "tools/player/Fights.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <functional>
#include <numeric>

#include "battle/enemies/EnemyController.h"
#include "battle/enemies/EnemyManager.h"
#include "battle/flow/InGameManager.h"
#include "data/master/SkillAccessors.h"
#include "data/rows/SkillRows.h"
#include "platform/camera/ScenePicture.h"
#include "platform/card/Card.h"
#include "platform/card/Gl.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "platform/window/Window.h"
#include "scenes/ingame/InGame.h"
#include "tests/play/WorldMapVisit.h"
#include "tools/Film.h"

using namespace platform;
using namespace game;

namespace {

double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// What one part of the frames took: by the clock, and of the processor by the main thread. The second is the
// same on a busy machine.
class Times {
public:
    void Measure(const std::function<void()>& work) {
        const double start = Milliseconds(CLOCK_MONOTONIC), ownStart = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        work();
        _all.push_back(Milliseconds(CLOCK_MONOTONIC) - start);
        _own.push_back(Milliseconds(CLOCK_THREAD_CPUTIME_ID) - ownStart);
    }
    size_t Count() const { return _all.size(); }
    Times operator+(const Times& other) const {
        Times sum = *this;
        std::ranges::transform(_all, other._all, sum._all.begin(), std::plus());
        std::ranges::transform(_own, other._own, sum._own.begin(), std::plus());
        return sum;
    }
    void Print(const char* name) const {
        std::printf("%-8s", name);
        for (auto times : {_all, _own}) {
            std::ranges::sort(times);
            std::printf(" |%8.2f %8.2f %8.2f %8.2f",
                        std::accumulate(times.begin(), times.end(), 0.0) / double(Count()),
                        times[Count() / 2], times[Count() * 99 / 100], times.back());
        }
        std::printf("\n");
    }

private:
    std::vector<double> _all, _own;
};

class Fight final : public play::WorldMapVisit {
public:
    explicit Fight(bool isOnCard) {
        if (isOnCard) OpenCard();
        Screen::SetSize(720, 1280);
    }
    ~Fight() override { Window::Close(); }

    void Measure(int fighters, const std::string& picture) {
        Begin();
        if (fighters > 0) Gather(fighters);
        const auto manager = Battle<battle::InGameManager>();
        const int frames = 60 * (fighters > 0 ? 30 : 600);
        Times game, drawing;
        const double start = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
        Time::UseVirtualTime(false);  // workers have the time between the frames, as in a window
        for (int i = 0; i < frames && !manager->IsStateFlag(battle::InGameManager::StateFlag::GameEnd); ++i) {
            if (fighters > 0) Strengthen();
            game.Measure([] { FrameLoop::RunFrame(1.0f / 60); });
            drawing.Measure(&ScenePicture::ShowInWindow);
            Window::AwaitFrame();
        }
        const double all = Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - start;
        Time::UseVirtualTime(true);
        std::printf("%zu frames, in ms by the clock | of the main thread's processor time\n", game.Count());
        std::printf("%-8s |    mean   median    99 %%    worst |    mean   median    99 %%    worst\n", "");
        (game + drawing).Print("frame");
        game.Print("game");
        drawing.Print("drawing");
        std::printf("all threads together: %.2f ms of processor time a frame\n", all / double(game.Count()));
        player.TakePicture(picture);
    }

    void FilmSkills(const std::string& folder, const std::string& part) {
        Begin();
        const auto manager = Battle<battle::InGameManager>();
        manager->UserCharacterManager()->SetAutoMode(false);
        Gather(6);
        for (const auto& skill : data::MstSkills().GetAll()) {
            if (skill.SkillId.find(part) == std::string::npos) continue;
            Strengthen();
            const auto enemies = Battle<battle::EnemyManager>()->EnumerateEnemy();
            for (const auto& enemy : enemies) {  // they would hide it by skills of their own
                enemy->SetCharacterStateFlag(battle::CharacterStateFlag::IgnoreUseSkill, true);
                enemy->SetCharacterStateFlag(battle::CharacterStateFlag::StopAllAction, true);
            }
            const auto crew = manager->GetPlayerParty()->GetControllers();
            for (const auto& friendly : crew)  // somebody to heal
                friendly->CharacterStatus().SetHP(friendly->CharacterStatus().MaxHP() / 2);
            const auto leader = crew.front();
            const auto distance = [&](const auto& enemy) {
                return Vector3::Distance(enemy->GetPosition(), leader->GetPosition());
            };
            const auto nearest = *std::ranges::min_element(enemies, {}, distance);
            manager->ExecuteSkillFromScript(leader, skill, nearest->GetPosition(), 1, {}, {}, 0);
            Draw(folder, skill.SkillId, leader, 5);
            player.Wait(3);
        }
    }

    void FilmKeeper(const std::string& folder) {
        Begin();
        Ptr<battle::EnemyController> keeper;
        const auto hasCome = [&] {
            for (const auto& enemy : FindAll<battle::EnemyController>()) {
                if (enemy->IsBoss() && !enemy->IsBossHidden()) keeper = enemy;
            }
            return keeper != nullptr;
        };
        player.WaitFor("the keeper", hasCome, 290);
        Draw(folder, "keeper_comes", keeper, 10);
        player.WaitFor(
            "the keeper's end", [&] { return !keeper || keeper->IsDead(); }, 200);
        Draw(folder, "keeper_falls", keeper, 10);
    }

    // In a window's rhythm, as a player waits who taps at once.
    void MeasureWay() {
        PrepareVisit();
        program.reset();
        Time::UseVirtualTime(false);
        PrintUntil("start to title", [this] {
            if (!program) program.emplace();
            return player.Sees(play::c_invitation) && player.CanTap("Tap");
        });
        player.Tap("Tap");
        bool isLoading = false;
        PrintUntil("title to map", [&] {
            if (!isLoading && player.CanTap("OK")) {  // to load what is new
                player.Tap("OK");
                isLoading = true;
            }
            return player.Sees("Missions");
        });
        player.Wait(3);
        TapDungeon("MD_001_001");
        player.WaitToSee("Set out");
        player.Wait(1);
        player.Tap("Set out");
        PrintUntil("map to fight", [this] { return player.Sees("AUTO"); });
        Time::UseVirtualTime(true);
    }

private:
    void TestBody() override {}

    // What is around somebody, also where he was when he has gone.
    static void Draw(const std::string& folder, const std::string& name,
                     const Ptr<battle::BaseCharacterController>& shown, int framesBetween) {
        constexpr int c_pictures = 24, c_size = 240;
        Film film;
        Vector3 place;
        for (int i = 0; i < c_pictures; ++i) {
            FrameLoop::RunFrames(framesBetween);
            Bitmap picture(Screen::Width(), Screen::Height());
            ScenePicture::Draw(picture);
            if (shown) place = shown->GetPosition();
            const auto middle = Camera::Main()->WorldToScreenPoint(place);
            const int side = picture.Width() * 2 / 3, highest = picture.Height() - side;
            const int x = std::clamp(int(middle.x) - side / 2, 0, picture.Width() - side);
            const int y = std::clamp(picture.Height() - int(middle.y) - side * 6 / 10, 0, highest);
            film.Add(picture.Part(x, y, side, side).Scaled(c_size, c_size));
        }
        Directory::Create(folder);
        film.Save(folder + "/" + name + ".png");
    }

    static void PrintUntil(const char* way, const std::function<bool()>& isThere) {
        constexpr double c_longest = 120'000;
        const double start = Milliseconds(CLOCK_MONOTONIC);
        const auto passed = [start] { return Milliseconds(CLOCK_MONOTONIC) - start; };
        double last = 0;
        while (!isThere() && passed() < c_longest) {
            const double now = passed();  // menus have half as many frames as fights
            FrameLoop::RunFrame(static_cast<float>((now - last) / 1000));
            last = now;
            Window::AwaitFrame();
        }
        std::printf("%-14s %5.1f s\n", way, passed() / 1000);
        std::fflush(stdout);
    }

    void OpenCard() {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        const auto settings = File::ReadAllText(Settings::FilePath());
        Write(_program / "card.json", Replace(settings, "\"automatic\"", "\"card\""));
        _settings.emplace("GAME_SETTINGS", _program / "card.json");
        if (!Window::Open({"Fight", 720, 1280}) || !Card::Current())
            throw InvalidOperationException("There is no graphics card, and nobody who plays one");
        gl.DrawArraysInstanced = [](unsigned, int, int, int) {};
        gl.DrawElementsInstanced = [](unsigned, int, unsigned, const void*, int) {};
        gl.DrawArrays = [](unsigned, int, int) {};
    }

    template <class T>
    static Ptr<T> Battle() {
        const auto scene = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>();
        return scene->GetContainer()->template Resolve<T>();
    }

    void Begin() {
        EnterMap();
        TapDungeon("MD_001_001");
        player.WaitToSee("Set out");
        player.Wait(1);
        player.Tap("Set out");
        player.WaitToSee("AUTO", play::c_patience);
        player.Wait(2);
        Battle<battle::InGameManager>()->UserCharacterManager()->SetAutoMode(true);
    }

    // Enemies of several kinds around the party.
    void Gather(int fighters) {
        const auto party = Battle<battle::InGameManager>()->GetPlayerParty()->GetControllers();
        const Vector3 middle = party.front()->GetPosition();
        constexpr const char* c_kinds[] = {"EN_MossHare",  "EN_TideCub", "EN_RootBoar",
                                           "EN_CinderFox", "EN_SunPuff", "EN_DuskMoth"};
        constexpr int c_health = 100'000'000;  // one blow fells nobody
        std::vector<battle::CreateEnemyUnitParam> units;
        for (int i = 0; i < fighters - int(party.size()); ++i) {
            const float turn = float(i) * 2.4f, way = std::sqrt(float(i + 2));
            data::mapgen::MGEnemySpawnParam spawn{.Level = 1};
            spawn.OverrideMaxHp = spawn.OverrideHp = c_health;
            units.push_back(
                {.EnemyVariant = {c_kinds[size_t(i) % std::size(c_kinds)], EnumElementType::Green},
                 .Position = middle + Vector3{way * std::cos(turn), 0, way * std::sin(turn)},
                 .SpawnParam = std::make_shared<const data::mapgen::MGEnemySpawnParam>(std::move(spawn))});
        }
        const auto enemies = Battle<battle::EnemyManager>();
        test::Await(enemies->CreateEnemy(std::move(units), battle::CreateEnemyGroupParam::Create_GroupId(
                                                               battle::EnemyManager::DefaultEnemyGroupId)));
        for (const auto& group : enemies->EnumerateEnemyGroup()) group->SetSearchTargetAndInBattle();
        player.Wait(2);
    }
    static void Strengthen() {
        const auto heal = [](const auto& fighters) {
            for (const auto& fighter : fighters)
                fighter->CharacterStatus().SetHP(fighter->CharacterStatus().MaxHP());
        };
        heal(Battle<battle::InGameManager>()->GetPlayerParty()->GetControllers());
        heal(Battle<battle::EnemyManager>()->EnumerateEnemy());
    }
};

}  // namespace

bool MeasureWay() {
    Fight(false).MeasureWay();
    return !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}

bool FilmSkills(const std::string& folder, const std::string& part) {
    if (part == "keeper") {
        Fight(false).FilmKeeper(folder);
    } else {
        Fight(false).FilmSkills(folder, part);
    }
    return !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}

bool MeasureFight(int fighters, bool isOnCard, const std::string& picture) {
    Fight(isOnCard).Measure(fighters, picture);
    return !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}
