#include "tools/player/Storms.h"

#include <fnmatch.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <set>

#include "data/user/UserDataManager.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserManager.h"
#include "net/api/NetworkManager.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Text.h"
#include "server/game/PlayerData.h"
#include "tools/player/Errands.h"
#include "tools/player/Interruption.h"

using namespace platform;
using namespace game;
using Clock = std::chrono::steady_clock;

namespace {

constexpr int c_always = 1'000'000;
constexpr auto c_delay = std::chrono::seconds(3);  // in which the game's time runs several times as fast

const Trouble c_troubles[] = {
    {"refused", {.answer = server::ApiAnswer::Error(1)}},
    {"late", {.delay = c_delay}},
    {"lost", {.times = c_always, .isCutShort = true}},  // the server has done it
    {"cut", {.times = c_always, .answer = server::ApiAnswer::Plain("-", "text/plain"), .isCutShort = true}},
};

// All answers of an errand take their time, and the player only goes on.
const Trouble c_slow{"slow", {.path = "/api/", .times = c_always, .delay = std::chrono::milliseconds(1500)}};
// What the game asks besides, while the player does something else.
constexpr const char* c_besides[] = {"/api/mission/list", "/api/event/rotation-pvp-info",
                                     "/api/event/rotation-pvp-ranking-info",
                                     "/api/picture-book/read-contents"};

// What no errand asks for, below "/api/".
constexpr std::pair<const char*, const char*> c_noErrand[] = {
    {"The game never asks",
     "game/provision game/play-game user/get-vignette-items world/set-ship tutorial/get-progress ign/list "
     "formation/get-all dungeon/set-main-dungeon-infos"},
    {"The local server gives no win that opens an offer", "user/data"},
    {"The first hour asks, whose tests have troubles of their own",
     "user/set-name tutorial/* invite/inviter-info invite/accept"},
    {"It makes somebody else of the player", "user/delete device-link/password-link*"},
    {"It takes an account of another service", "device-link/social-*"},
    {"It takes another country's law", "user/change-age-limit-type"},
    {"No mission in the tables leads there", "mission/sns mission/landmark-read"},
};

using Amounts = std::map<std::string, int64_t>;

Amounts Owned(const server::Player& player) {
    const auto& wallet = player.Wallet;
    Amounts all{{"coins", wallet.Money},
                {"free diamonds", wallet.FreeDiamond},
                {"paid diamonds", wallet.PaidDiamond},
                {"stamina", wallet.Stamina},
                {"bunks", wallet.CharacterExtensionPurchasedCount},
                {"crew", int64_t(player.Characters.size())},
                {"ornaments", int64_t(player.Ornaments.size())},
                {"presents", int64_t(player.Presents.size())},
                {"duel tickets", player.Duels.Tickets}};
    for (const auto& pass : player.FundPasses)
        all["paid passes"] += pass.IsNormalPricePurchased + pass.IsExtraPricePurchased;
    for (const auto& item : player.Items) all[item.ItemId] += item.ItemNum;
    for (const auto& character : player.Characters) all["levels"] += character.Level + 1000 * character.Rank;
    return all;
}
Amounts Shown(const Amounts& owned) {
    const auto root = GameSceneManager::GetInstance()->RootScene();
    const auto passes = root->GetContainer()->Resolve<data::UserFundPasses>();
    const auto& wallet = data::UserManager::GetInstance()->Parameter.value();
    Amounts all{{"coins", wallet.Money},
                {"free diamonds", wallet.FreeDiamond},
                {"paid diamonds", wallet.PaidDiamond},
                {"stamina", wallet.Stamina},
                {"bunks", wallet.CharacterExtensionPurchasedCount},
                {"crew", int64_t(data::UserCharacters().GetAll().size())},
                {"ornaments", int64_t(data::UserOrnaments().GetAll().size())},
                {"paid passes", passes->GetPassPaymentNum()}};
    for (const auto& character : data::UserCharacters().GetAll())
        all["levels"] += character->Level + 1000 * character->Rank;
    // The game looks when it opens them.
    for (const char* thing : {"presents", "duel tickets"}) all[thing] = owned.at(thing);
    for (const auto& [item, amount] : owned) {
        if (!all.contains(item)) all[item] = data::UserItems().GetByItemId(item)->ItemNum;
    }
    return all;
}
// "coins +500, crew -1"
std::string Difference(const Amounts& before, Amounts after) {
    std::string text;
    for (const auto& [name, amount] : before) after[name] -= amount;
    for (const auto& [name, amount] : after) {
        if (amount == 0) continue;
        text += (text.empty() ? "" : ", ") + name + (amount > 0 ? " +" : " ") + std::to_string(amount);
    }
    return text.empty() ? "nothing" : text;
}

class Storms final : public Errands {
public:
    Storms() : _watch(FrameLoop::AddStep(LoopTiming::PostLateUpdateEnd, 0, [this] { WatchForSign(); })) {}
    ~Storms() override { FrameLoop::RemoveStep(_watch); }

    bool Sail(const std::string& only, const std::string& onlyTrouble) {
        const auto errands = Named(only, AllErrands());
        Prepare();
        if (!only.empty() && !only.starts_with(AllErrands().front().name)) {
            BeginAnew(AllErrands().front());
            _server.ForgetRequests();
            Run(AllErrands().front());
            NewPaths();
        }
        for (const auto& errand : errands) {
            const auto paths = Learn(errand);
            if (onlyTrouble.empty() || onlyTrouble == c_slow.name) Try(errand, c_slow.fault.path, c_slow);
            for (const auto& path : paths) {
                for (const auto& trouble : AllTroubles()) {
                    if (IsInterrupted()) return _isWell;
                    if (!onlyTrouble.empty() && onlyTrouble != trouble.name) continue;
                    Try(errand, path, trouble);
                }
            }
        }
        if (only.empty()) PrintUntried();
        return _isWell;
    }

private:
    static constexpr float c_aMoment = 4;  // in which nobody wonders yet

    void TestBody() override {}

    std::vector<std::string> NewPaths() {
        std::vector<std::string> paths;
        for (const auto& request : _server.Requests()) {
            const bool isCall = request.path.starts_with("/api/") || request.path.starts_with("/auth/");
            if (isCall && _known.insert(request.path).second) paths.push_back(request.path);
        }
        return paths;
    }
    // The requests that no errand before has made.
    std::vector<std::string> Learn(const Errand& errand) {
        _server.ForgetFaults();
        if (!BeginAnew(errand)) {
            Report(errand, "", "", "NO WAY TO THE MAP " + Texts(), false);
            return {};
        }
        _server.ForgetRequests();
        const auto before = Owned(Remembered());
        auto end = Run(errand);
        const bool isDone = end == "done";  // else its way has changed, and nothing would be tried
        if (!isDone) end += " " + Texts();
        const auto paths = NewPaths();
        const bool isHome = GoHome();
        _usual = Difference(before, Owned(Remembered()));
        const auto unlike = Difference(Owned(Remembered()), Shown(Owned(Remembered())));
        Report(
            errand, "", "",
            end + " | " + _usual + " | shown besides: " + unlike + (isHome ? "" : " | NOT HOME " + Texts()),
            isDone && isHome);
        return paths;
    }
    // A new endpoint stands below "No errand asks" until it has one, or a reason.
    void PrintUntried() const {
        std::map<std::string, std::string> untried;
        int tried = 0;
        for (const auto& path : server::AnsweredPaths()) {
            if (_known.contains(path)) {
                ++tried;
                continue;
            }
            const auto* reason = std::ranges::find_if(c_noErrand, [&](const auto& row) {
                return std::ranges::any_of(Split(row.second, " "), [&](const auto& pattern) {
                    return fnmatch(std::string(pattern).c_str(), path.c_str() + 5, 0) == 0;
                });
            });
            untried[reason == std::end(c_noErrand) ? "No errand asks" : reason->first] += " " + path;
        }
        std::printf("\n%d of %zu endpoints have an errand.\n", tried, server::AnsweredPaths().size());
        for (const auto& [reason, paths] : untried) std::printf("%s:%s\n", reason.c_str(), paths.c_str());
    }
    void Try(const Errand& errand, const std::string& path, const Trouble& trouble) {
        _server.ForgetFaults();
        if (!BeginAnew(errand))
            return Report(errand, path, trouble.name, "NO WAY TO THE MAP " + Texts(), false);
        const auto before = Owned(Remembered());
        _server.ForgetRequests();
        auto fault = trouble.fault;
        fault.path = path;
        _server.Fail(fault);
        _patience = fault.times == c_always ? 100 : 30;  // it is asked again for half a minute
        if (trouble.name == std::string("late"))
            _afterTap = [&](const std::function<void()>& tap) { Bother(path, tap); };
        _waited.clear();
        _isWatching = &trouble == &c_slow;
        auto end = Run(errand);
        if (end != "done" && end != "told") {
            end += " " + Texts();
            player.TakePicture(PictureOf(errand, trouble));
        }
        bool isHome = end != "told" && GoHome();  // more is asked on the way
        _afterTap = nullptr;
        _isWatching = false;
        _patience = 30;
        _server.ForgetFaults();
        if (!isHome && IsTold()) {
            if (end != "told") end += ", told on the way home";
            end += " " + AnswerFailure();
            isHome = SailFromTitle(false);
            if (!isHome && (isHome = GoHome())) end += ", and on without the title";
        }
        const auto change = Difference(before, Owned(Remembered()));
        end += " | " + (change == _usual ? "as usual" : change);
        std::string leftWaiting;
        for (const auto& [waited, seconds] : _waited) {
            if (seconds > c_aMoment && std::ranges::count(c_besides, waited) == 0)
                leftWaiting += " " + waited;
        }
        if (!leftWaiting.empty()) end += " | NO SIGN OF WAITING FOR" + leftWaiting;
        if (_starts > 0) end += " | started in vain " + std::to_string(_starts) + " times";
        if (!isHome) {
            player.TakePicture(PictureOf(errand, trouble));
            return Report(errand, path, trouble.name, end + " | LOCKED " + Texts(), false);
        }
        const auto owned = Owned(Remembered());
        const auto unlike = Difference(owned, Shown(owned));
        if (unlike != "nothing") end += " | SHOWN BESIDES " + unlike;
        if (!TakesInput()) end += " | NO INPUT";
        const bool isSpoilt = end.starts_with("stuck") && _usual != "nothing";  // his restless hands did it
        if (change == "nothing" && (isSpoilt || (trouble.fault.answer && fault.times == 1))) {
            GoHome();  // a page may have come after the map
            const auto again = Run(errand);
            end += " | again " + again;
            GoHome();
            const auto total = Difference(before, Owned(Remembered()));
            if (total != _usual) end += ", " + total;
        }
        Report(errand, path, trouble.name, end, unlike == "nothing" && TakesInput() && leftWaiting.empty());
    }
    // While the answer is on its way: the same button, the back key, and somewhere.
    void Bother(const std::string& path, const std::function<void()>& tap) {
        if (!IsSoonAsked(path)) return;
        const auto end = Clock::now() + c_delay;
        while (Clock::now() < end) {
            tap();
            player.Wait(0.5f);
            player.PressBack();
            player.Wait(0.5f);
            player.TapAt({540, 960});
            player.Wait(0.5f);
        }
        _afterTap = nullptr;
    }
    bool IsSoonAsked(const std::string& path) {
        return Comes(
            [&] { return std::ranges::count(_server.Requests(), path, &server::ApiRequest::path) > 0; }, 1);
    }
    bool IsLeftWaiting() const {
        const auto network = net::NetworkManager::Instance();
        return _isWatching && network && network->IsAwaited() && !player.Sees("UI_Layout_Loading") &&
               !player.Sees("Progress/What");  // the title's own sign
    }
    // Whoever has to wait for an answer sees that he does, wherever he is.
    void WatchForSign() {
        if (!IsLeftWaiting()) return _waiting.clear();
        const auto requests = _server.Requests();
        if (requests.empty()) return;
        const auto& path = requests.back().path;
        const auto before = _waiting[path];
        const auto now = _waiting[path] += Time::UnscaledDelta();
        _waited[path] = std::max(_waited[path], now);
        if (before <= c_aMoment && now > c_aMoment)
            player.TakePicture("build/pictures/waiting" + Replace(path, "/", "_") + ".png");
    }
    static std::string PictureOf(const Errand& errand, const Trouble& trouble) {
        return "build/pictures/storm_" + std::string(errand.name) + "_" + trouble.name + ".png";
    }
    static bool TakesInput() {
        const auto manager = ui::UIManager::GetInstance();
        return manager->EventEnabled() && manager->BackButtonEnabled();
    }
    void Report(const Errand& errand, const std::string& path, const std::string& trouble,
                const std::string& text, bool isWell) {
        _isWell = _isWell && isWell;
        std::printf("%-12s %-42s %-8s %s\n", errand.name, path.c_str(), trouble.c_str(), text.c_str());
        std::fflush(stdout);
    }

    const int _watch;
    std::set<std::string> _known;
    std::string _usual;  // what the errand changes
    bool _isWatching = false;
    std::map<std::string, float> _waiting, _waited;  // seconds without a sign: now, and at most
    bool _isWell = true;
};

}  // namespace

std::span<const Trouble> AllTroubles() { return c_troubles; }

bool SailThroughStorms(const std::string& errands, const std::string& trouble) {
    const bool isWell = Storms().Sail(errands, trouble);
    return isWell && testing::UnitTest::GetInstance()->ad_hoc_test_result().Passed();
}
