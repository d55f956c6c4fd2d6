#include "tools/player/Errands.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

#include "battle/flow/BattleResults.h"
#include "battle/flow/InGameManager.h"
#include "platform/camera/Renderer.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/scene/Layers.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/web/Reachability.h"
#include "platform/window/Input.h"
#include "remote/home/PresentRemoteLogic.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/ingame/InGame.h"
#include "scenes/tabs/Training.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "screens/worldmap/WorldMapPresenter.h"
#include "tests/support/Sight.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapSelectDispatcher.h"

using namespace platform;
using namespace game;

namespace {

constexpr const char *c_quest = "quest", *c_questBelow = "quest below";

// Where an ornament lies.
data::UserDungeon Treasure(const char* id) {
    data::UserDungeon quest("Area_000_001", id);
    quest.SetType(data::EnumDungeonType::TreasureQuest);
    quest.SetStatus(data::EnumDungeonStatus::Playable);
    quest.SetElement(data::EnumElementType::Red);
    quest.ClearCondition = data::EnumClearConditionType::Treasure;
    quest.Rank = quest.Level = quest.DifficultyLevel = 1;
    quest.BiomeName = "Meadow";
    quest.WorldMapSectionId = "Section_001_cliffs";
    quest.LocalizeID = "name_quest_find";
    quest.SetModelType(data::EnumModelNameType::OrnamentId);
    quest.ModelName = "OR_TinKettle";
    quest.Position = {100.5f, 0, -73.5f};
    quest.PlayableAt = DateTime::UtcNow();
    quest.IsManualRemovable = true;
    return quest;
}

}  // namespace

const std::vector<Errand>& AllErrands() {
    static const std::vector<Errand> s_errands{
        {"Start", {"(start)"}},
        {"Chest", {"Shop", "Captain's Chest > obtainButton", "purchaseButton", "OK"}},
        {"Bread", {"Shop", "(lift) More room", "3 left > obtainButton", "purchaseButton", "OK"}},
        {"Bunks", {"Shop", "More bunks > obtainButton", "Buy", "OK"}},
        {"Film", {"Shop", "(lift) More room", "Watch", "OK"}},
        {"Stall", {"Menu", "Trade", "?Close", "Ship Bread > obtainButton", "purchaseButton", "OK"}},
        {"Wheel", {"Wheel", "Spin × 10", "OK", "?OK"}},
        {"Daily", {"Wheel", "Daily", "Claim all", "OK"}},
        {"DailyPass", {"Wheel", "Daily", "purchaseGoldBtn", "okButton", "OK"}},
        {"Miles", {"Digging", "?OK", "Claim all", "(back)"}},
        {"SilverMiles", {"Digging", "?OK", "purchaseSilverBtn", "okButton", "OK"}},
        {"Power", {"Explorer", "?Close", "Claim all", "?Close", "OK", "?OK"}},
        {"PowerPass",
         {"Explorer", "?Close", "Claim all", "?Close", "OK", "?OK", "purchaseButton", "okButton", "OK"}},
        {"Odds", {"Gacha", "gachaDetailButton", "Odds", "?nothing", "(back)"}},
        {"Shells", {"Gacha", "leftDrawButton", "Agree", "skipButton", "backButton"}},
        {"Levels", {"Training", "Levels", "(place) hare", "(place) straw", "Train", "Yes", "OK"}},
        {"Ranks",
         {"Training", "Rank up", "?Close", "(place) hare", "As far as it goes", "Back > Rank up", "OK",
          "OK"}},
        {"Rank",
         {"Training", "Rank up", "?Close", "(place) hare", "(place) twin", "executeButton", "Back > Rank up",
          "OK", "OK"}},
        {"AllRanks", {"Training", "Rank up", "?Close", "All at once", "Cancel > Rank up", "OK", "OK"}},
        {"Teams",
         {"Formation", "changeButton", "copyButton", "2", "pasteButton", "deleteButton", "Yes", "1"}},
        {"Accept", {"Menu", "Friends", "?OK", "Accept", "Yes"}},
        {"Refuse", {"Menu", "Friends", "?OK", "Decline", "Yes"}},
        {"Remove", {"Menu", "Friends", "?OK", "Otto > Remove", "Yes"}},
        {"Ask", {"Menu", "Friends", "?OK", "Search", "inputField = crew133333", "Search", "Send", "OK"}},
        {"FriendsPlace", {"Menu", "Friends", "?OK", "Otto > Visit", "shareButton", "To my map"}},
        {"Match",
         {"Menu", "Friends", "?OK", "Otto > Visit", "battleButton", "startFriendBattleButton",
          "(fight) Back to the map"}},
        {"Mission", {"Missions", "Come aboard > Claim", "(back)"}},
        {"Week", {"Week 1", "Come aboard > Claim", "(back)"}},
        {"Presents", {"Menu", "Presents", "Claim all", "(back)"}},
        {"Dig", {"QuickDig", "Stamina 25 > Dig", "(meet) Next"}},
        {"DigFilm", {"QuickDig", "Watch a film > Dig", "(meet) Next"}},
        {"Meal", {"Stamina/Plus", "Eat", "?OK"}},
        {"DataLink",
         {"Menu", "Settings", "Move my data", "Next", "Choose a password", "passwordInputField = lovelace",
          "Keep it", "Close"}},
        {"Duel",
         {"Duels", "Fight", "reloadButton", "?Yes", "startDuelBattleButton", "(fight) Back to the duels"}},
        {"Atlas", {"Menu", "Atlas", "Lantern Cove > areaButton"}},
        {"Book", {"Book", "All seas", "Lantern Cove > surveyButton", "OK", "?OK", "?OK", "?Close"}},
        {"Read", {"Book", "(icon)", "backButton"}},
        {"Invite", {"Menu", "Invite", "Send an invitation"}},
        {"Log", {"(ship)", "Adventures", "(back)"}},
        {"Whale", {"(whale)", "Ranking", "(back)"}},
        {"Feast", {"(feast)", "Ranking", "(back)"}},
        {"Giant", {"(giant)", "Set out", "AUTO", "(fight) Back to the map", "?Next", "(back)"}},
        {"Island", {"(island)", "Set out", "(win)", "?Next", "?Next", "?Next"}},
        {"Defeat", {"(island)", "Set out", "(lose)", "Give up", "Give up", "?Train"}},
        {"Continue", {"(island)", "Set out", "(lose)", "Go on", "?nothing"}},
        {"Leave", {"(island)", "Set out", "(begin)", "Menu", "Give up", "Give up", "(home)"}},
        {"Resume",
         {"(island)", "Set out", "(begin)", "(start)", "Go on", "(begin)", "Menu", "Give up", "Give up",
          "(home)"}},
        {"Abandon", {"(island)", "Set out", "(begin)", "(start)", "Cancel", "Give up", "(home)"}},
        {"ResumeDuel", {"Duels", "Fight", "startDuelBattleButton", "(begin)", "(start)", "Go on", "(begin)"}},
        {"AbandonDuel",
         {"Duels", "Fight", "startDuelBattleButton", "(begin)", "(start)", "Cancel", "Give up",
          "Back to the duels", "(home)"}},
        {"News", {"Menu", "News", "(back)"}},
        {"Season", {"Duels", "Ranking", "(back)"}},
        {"Wanderer", {"(lurker) wanderer"}},
        {"Find", {"(lurker) find"}},
        {"SeaContinue", {"(sea)", "Set out", "(lose)", "Go on", "?nothing"}},
        {"SeaLeave", {"(sea)", "Set out", "(begin)", "Menu", "Give up", "Give up", "(home)"}},
        {"Clue", {"(sea)", "Set out", "(win)", "(meet) Next", "Other clues", "Yes", "Close", "Card", "Next"}},
        {"ClueLater",
         {"(sea)", "Set out", "(win)", "(meet) Next", "Other clues", "Yes", "Close", "(start)", "?Card"}},
        {"Morning", {"(anew)"}, [](server::Player& player) { player.LoginBonuses.clear(); }},
        {"Notice",
         {"(anew)", "Show me"},
         [](server::Player& player) {
             player.ClearedDungeons.push_back({"MD_002_001", 1});
         }},
        {"Crowd",
         {"(anew)"},
         [](server::Player& player) {
             player.Quests = {Treasure(c_questBelow), Treasure(c_quest)};
         }},
        {"Forget",
         {"(quest)", "deleteButton", "Take it off"},
         [](server::Player& player) { player.Quests = {Treasure(c_quest)}; }},
        {"Remember",
         {"(ship)", "Adventures", "To my map", "(home)"},
         [](server::Player& player) {
             player.Journal = {{c_quest, DateTime::UtcNow(), Treasure(c_quest)}};
         }},
        {"RememberShared",
         {"Menu", "Friends", "?OK", "Otto > Visit", "shareButton", "To my map", "(home)"},
         [](server::Player& player) { player.Encounters.push_back("shared1"); }},
        {"SeasonEnd",
         {"(anew)"},
         [](server::Player& player) {
             player.Duels.FinishedSeason = 7;
             player.Duels.FinishedScore = 320;
         }},
        {"LastMonth", {"(anew)"}, [](server::Player& player) { player.RewardsOfLastMonth = {"miles_1_1"}; }},
        {"Terms", {"(anew)"}, [](server::Player& player) { player.Terms = 0; }},
        {"Discovery", {"(anew)"}, [](server::Player& player) { player.PlacedDungeons.pop_back(); }},
        {"Tickets",
         {"Duels", "Fight", "startDuelBattleButton", "Yes", "OK"},
         [](server::Player& player) { player.Duels.Tickets = 0; }},
        {"WheelPrize",
         {"Wheel", "Claim", "OK"},
         [](server::Player& player) { player.Roulettes.at(0).DrawCount = 8; }},
        {"Diamonds",
         {"Menu", "Settings", "My diamonds", "Purchases", "(back)"},
         [](server::Player& player) { player.Wallet.PaidDiamond = 60; }},
        {"Gift", {"(balloon) captain0", "Fast", "?OK"}},
        {"Place", {"(balloon) captain1", "Fast"}},
        {"Tale",
         {"(captain) captain1", "Fast"},
         [](server::Player& player) { player.Encounters.push_back("place"); }},
        {"Story", {"(story)", "Fast"}},
        {"Favorite", {"Formation", "(icon)", "charaDetailButton", "favorite", "(back)"}},
        {"Wish", {"Gacha", "(wish)", "backBtn"}},
        {"MyPlace",
         {"(sea)", "Set out", "(win)", "(meet) Next", "Card", "Next", "?Next", "(home)", "(ship)",
          "Adventures", "Set out"}},
        {"Stranger", {"(stranger)", "Add friend", "OK", "Requested", "OK", "(back)"}},
    };
    return s_errands;
}

std::vector<Errand> ErrandsAndMoments() {
    std::vector<std::string> tenShells{"Gacha", "rightDrawButton", "Agree", "tapArea"};
    tenShells.insert(tenShells.end(), 10, "Tap to go on > tapArea");
    tenShells.emplace_back("backButton");
    auto all = AllErrands();
    all.insert(all.end(),
               {{"OneShell",
                 {"Gacha", "leftDrawButton", "Agree", "tapArea", "Tap to go on > tapArea", "backButton"}},
                {"TenShells", tenShells},
                {"Gains", {"Missions", "Claim all", "OK", "(back)"}},
                {"Tabs",
                 {"Explorer", "?Close", "Home", "Training", "Levels", "?nothing", "Home", "Formation", "Shop",
                  "Gacha", "Home"}}});
    return all;
}

std::vector<Errand> Named(const std::string& names, std::vector<Errand> errands) {
    if (names.empty()) return errands;
    const auto chosen = Split(names, ",");
    for (const auto& name : chosen) {
        if (std::ranges::count(errands, name, &Errand::name) == 0)
            throw ArgumentException("There is no errand " + std::string(name));
    }
    std::erase_if(errands, [&](const Errand& each) { return std::ranges::count(chosen, each.name) == 0; });
    return errands;
}

bool RunEach(const std::vector<Errand>& errands, const std::function<std::string(const Errand&)>& run) {
    bool isDone = true;
    for (const auto& errand : errands) {
        const auto end = run(errand);
        std::printf("%-16s %s\n", errand.name, end.c_str());
        std::fflush(stdout);
        isDone &= end == "done";
    }
    return isDone;
}

Errands::Errands() {
    Log::SetHandler(nullptr);  // errors and warnings are the game's business
    warnings.Expect("");
    Write(_content / c_loginBonuses, File::ReadAllText(std::string("content/") + c_loginBonuses));
    program.reset();
    program.emplace();
}

void Errands::Prepare() {
    PrepareVisit({"Gacha",
                  "FreeFormationEnd",
                  "AddTeamMenuOrnament",
                  "TeamMenu",
                  "InvitationBonus",
                  "ExplorerPowerStart",
                  "AddRankupCharacters",
                  "RankUp",
                  "FreeClue01",
                  "FreeClue02",
                  "AddLevelUpCharacter",
                  "LevelUp",
                  "FreeQuestArea1Cloud",
                  "FreeQuestArea1CloudSurveyPlan",
                  "FreeQuestArea1CloudEnd",
                  "PictureBook",
                  "OpenRotationPvp",
                  "Review",
                  "AutoPopup",
                  "QuestShare1",
                  "QuestShare2"});
    test::Await(Resolve<remote::UserRemoteLogic>()->UserLoginPost());
    test::Await(Resolve<remote::LoginBonusRemoteLogic>()->LoginBonusReceivePost());
    _id = test::Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId;
    _usualPlayer = WriteJson(WellProvided(Remembered()));
}

// With islands behind him, money for everything, and whatever an errand needs.
server::Player Errands::WellProvided(server::Player player) const {
    player.PlacedDungeons = {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"};
    for (const auto& dungeon : player.PlacedDungeons) player.ClearedDungeons.push_back({dungeon, 1});
    player.PlacedDungeons.push_back("MD_002_001");
    player.Wallet.FreeDiamond = 5000;
    player.Wallet.Money = 200'000;
    for (auto& item : player.Items) item.ItemNum += 20;
    for (auto& character : player.Characters) character.Level = 60;
    for (const char* id : {"hare", "twin", "twin2", "twin3"}) {
        player.Characters.push_back({.ElementType = EnumElementType::Green,
                                     .Id = id,
                                     .CharacterId = "CH_MossHare",
                                     .Rank = 1,
                                     .Level = 1});
    }
    player.Characters.push_back({.ElementType = EnumElementType::Green,
                                 .Id = "straw",
                                 .CharacterId = "CH_StrawKnight",
                                 .Rank = 1,
                                 .Level = 1});
    std::erase_if(player.FundPasses, [](const auto& pass) { return pass.FundPassId == "pass_miles"; });
    player.FundPasses.push_back({.UserId = _id,
                                 .FundPassId = "pass_miles",
                                 .Point = 60,
                                 .PassEndAt = DateTime::UtcNow() + TimeSpan::FromDays(5)});
    player.Presents.clear();
    player.BookCharacters.push_back({.CharacterId = "CH_LampWhale", .CaptureMaxRank = 7});
    for (const char* id : {"first", "second"}) {
        player.Presents.push_back({.PresentType = data::EnumItemType::Coin,
                                   .Id = id,
                                   .PresentId = "Item_02_coin",
                                   .PresentNum = 7,
                                   .Message = "From the harbour",
                                   .ExpireAt = DateTime::UtcNow() + TimeSpan::FromHours(5)});
    }
    return player;
}

server::Player Errands::Remembered() const { return ReadJson<server::Player>(_server.Memory(_id)); }

// Other threads have a part in most things, so it also lasts a while of the clock.
bool Errands::Comes(const std::function<bool()>& happens, float seconds) {
    constexpr float c_step = 0.6f;
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(int(seconds * 250));
    for (float time = 0; time < seconds || std::chrono::steady_clock::now() < end; time += c_step) {
        if (happens()) return true;
        player.Wait(c_step);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}

// ---- failures, and the way back from them

bool Errands::IsTold() const {
    const auto tells = [](const Ptr<Label>& label) {
        const auto text = test::TextOn(*label->GetSceneObject());
        return text.find("returns to the title") != text.npos || text.find("Try again?") != text.npos;
    };
    return std::ranges::any_of(FindAll<Label>(), tells) && player.CanTap("Yes");
}

std::string Errands::AnswerFailure() {
    const auto texts = Texts();
    const auto code = texts.find("Code ");
    for (int i = 0; i < 5 && IsTold(); ++i) {
        player.Tap("Yes");
        player.Wait(2);
    }
    return code == texts.npos ? texts.substr(0, 100)
                              : texts.substr(code, texts.find_first_of(" '", code + 5) - code);
}

std::string Errands::Texts() {
    const test::Screenful screen;
    std::string texts;
    test::Screenful::FindAnywhere([&](const SceneObject& object) {
        const auto text = test::TextOn(object);
        if (!text.empty() && screen.Look(object).IsSeen()) texts = "'" + text + "' " + texts;
        return false;
    });
    std::ranges::replace(texts, '\n', ' ');
    return texts.substr(0, 300);
}

bool Errands::BeginAnew(const Errand& errand) {
    auto player = ReadJson<server::Player>(_usualPlayer);
    if (errand.change) errand.change(player);
    _start = WriteJson(player);
    App()->Reboot();
    return Comes([] { return !App()->IsRebooting(); }, 60) && SailFromTitle(true);
}

bool Errands::SailFromTitle(bool isNew) {
    _starts = 0;
    const auto isThere = [this] {
        if (player.Sees(play::c_invitation) && player.CanTap("Tap")) return true;
        for (const char* answer : {"Yes", "OK"}) {  // windows may lie over each other
            if (!player.CanTap(answer)) continue;
            player.Wait(0.7f);
            if (player.CanTap(answer)) player.Tap(answer);
            break;
        }
        return false;
    };
    if (!Comes(isThere, 100)) return false;
    if (isNew) _server.Remember(_id, _start);
    player.Wait(1);
    player.Tap("Tap");
    const auto isOver = [this] {
        return player.Sees("Missions") || player.CanTap("OK") || player.Sees("Discovered!") ||
               player.Sees("was interrupted") || player.Sees("Duel with") || player.CanTap("I agree") ||
               player.Sees("Which clue do you follow?") || player.Sees("Login bonus");
    };
    return Comes(isOver, 100) && GoHome();
}

bool Errands::IsHome() const { return player.CanTap("Missions"); }

// Whatever goes on only when it has its answer. False when nothing asks.
bool Errands::AnswerQuestion() {
    const auto awaitHome = [this] { Comes([this] { return IsHome() || IsTold(); }, 60); };
    if (player.Sees("was interrupted") || player.Sees("Duel with")) {
        player.Tap("Cancel");
        if (!Comes([this] { return player.Sees("Give up"); }, 5)) return true;
        player.Wait(1);
        player.Tap("Give up");
        awaitHome();
    } else if (player.Sees("A team needs a leader.")) {
        for (const char* button : {"OK", "changeButton", "1"}) {
            if (player.CanTap(button)) player.Tap(button);
            player.Wait(1);
        }
    } else if (player.CanTap("I agree")) {
        player.Tap("I agree");
    } else if (player.Sees("You lose the duel.") && player.CanTap("Yes")) {
        player.Tap("Yes");
        player.Wait(1);
    } else if (player.Sees("Pause") && player.CanTap("Give up")) {
        for (int question = 0; question < 2 && player.CanTap("Give up"); ++question) {
            player.Tap("Give up");
            player.Wait(1);
        }
        awaitHome();
    } else {
        return false;
    }
    return true;
}

bool Errands::GoHome() {
    constexpr int c_mostWindows = 40;
    for (int i = 0; i < c_mostWindows && _starts < 3; ++i) {
        if (Comes([&] { return IsHome() || IsTold(); }, i == 0 ? 4 : 1)) {
            if (IsTold()) return false;
            player.Wait(1.5f);
            if (IsHome()) return true;
        }
        if (player.Sees(play::c_invitation) && player.CanTap("Tap")) {  // the start has failed
            ++_starts;
            player.Tap("Tap");
            continue;
        }
        if (AnswerQuestion()) continue;
        if (player.Sees("Which clue do you follow?") && player.CanTap("Card")) player.Tap("Card");
        for (const char* button : {"Home", "No", "closeButton", "backButton", "tapArea", "OK", "Next",
                                   "Close", "Back to the map", "Back to the duels", "Give up", "Cancel"}) {
            if (!player.CanTap(button)) continue;
            player.Tap(button);
            player.Wait(1);
            break;
        }
        if (player.Sees("A team needs a leader.")) continue;  // it says why there is no way home
        if (player.Sees("Discovered!")) {
            player.TapAt({540, 960});
        } else if (!IsHome() && !player.Sees(play::c_invitation)) {
            player.PressBack();
        }
        player.Wait(1);
    }
    return false;
}

// ---- steps

std::string Errands::Run(const Errand& errand) {
    _placed = 0;
    for (const auto& step : errand.steps) {
        if (!Take(step)) return IsTold() ? "told" : "stuck at " + step;
    }
    return Comes([this] { return IsTold(); }, 2) ? "told" : "done";
}

bool Errands::Do(const std::string& deed, const std::string& thing) {
    if (deed == "back") return player.Wait(1), player.PressBack(), player.Wait(1), true;
    if (deed == "lift") return Lift(thing);
    if (deed == "start") return StartAgain();
    if (deed == "anew") return _server.Remember(_id, _start), StartAgain();
    if (deed == "begin") return Comes([this] { return player.Sees("AUTO") || IsTold(); }, 100) && !IsTold();
    if (deed == "home") return ReachMap();
    if (deed == "win" || deed == "lose") return EndBattle(deed == "win");
    if (deed == "fight") return AwaitVictory(thing);
    if (deed == "meet") return AwaitMeeting(thing);
    if (deed == "icon") return TapIcon();
    if (deed == "place") return PlaceOnGround(thing);
    if (deed == "island") return Touch(PlaceOf("MD_001_001"));
    if (deed == "ship") return Touch(OnMap<world::IUserShipPositionGetter>()->Position());
    if (deed == "quest") return Touch(PlaceOf(c_quest));
    if (deed == "whale") return Touch({68, 1, -54});
    if (deed == "feast") return Touch({92, 1, -48});
    if (deed == "giant") return Touch({66, 0, -67});
    if (deed == "story") return Touch({90, 0, 30});
    if (deed == "wish") return Wish();
    if (deed == "sea") return SearchSea();
    if (deed == "captain" || deed == "balloon") return MeetCaptain(thing, deed == "balloon");
    if (deed == "stranger") return MeetCaptain({}, false);
    if (deed == "lurker") return MeetLurker(thing == "wanderer");
    throw ArgumentException("Nobody knows how to do " + deed);
}

bool Errands::Take(const std::string& step) {
    if (step == "Menu" && player.CanTap("Settings")) return true;  // it is open
    if (step[0] == '(') {
        const auto end = step.find(')');
        return Do(step.substr(1, end - 1), step.substr(std::min(end + 2, step.size())));
    }
    constexpr float c_soon = 3;
    const bool isOptional = step[0] == '?';
    const auto what = step.substr(isOptional ? 1 : 0);
    const auto beside = what.find(" > "), typed = what.find(" = ");
    const auto neighbour = beside == what.npos ? "" : what.substr(0, beside);
    const auto name = beside == what.npos ? what.substr(0, typed) : what.substr(beside + 3);
    const auto text = typed == what.npos ? "" : what.substr(typed + 3);
    return Tap(neighbour, name, text, isOptional ? c_soon : _patience) || (isOptional && !IsTold());
}

bool Errands::Tap(const std::string& neighbour, const std::string& name, const std::string& text,
                  float patience) {
    const auto can = [&] {
        if (player.Sees("Sent to your presents") && player.CanTap("OK")) player.Tap("OK");  // it comes late
        return player.CanTapBeside(neighbour, name);
    };
    do {  // a window takes no taps while it comes
        if (!Comes([&] { return can() || IsTold(); }, patience) || IsTold()) return false;
        player.Wait(0.6f);
    } while (!can());
    const auto tap = [this, neighbour, name] {
        if (!player.CanTapBeside(neighbour, name)) return;
        neighbour.empty() ? player.Tap(name) : player.TapBeside(neighbour, name);
    };
    text.empty() ? tap() : player.Type(name, text);
    player.Wait(0.5f);
    if (_afterTap) _afterTap(tap);
    return true;
}

bool Errands::Touch(const Vector3& place) {
    HideOtherShips();  // they would catch the tap
    for (const auto& lurker : FindAll<world::QuestDiscovererController>()) {
        if (Vector3::Distance(lurker->GetTransform()->Position(), place) > 1)
            lurker->GetSceneObject()->SetActive(false);
    }
    LookAt(place);
    TapPlace(place);
    return true;
}

// To the map, or to the question what becomes of a broken-off fight.
bool Errands::StartAgain() {
    App()->Reboot();
    const auto isOver = [this] {
        if (App()->IsRebooting()) return false;
        if (IsTold() || player.Sees("was interrupted") || player.Sees("Duel with") ||
            player.Sees("Which clue do you follow?") || player.CanTap("Show me") || player.CanTap("Missions"))
            return true;
        if (player.Sees("Discovered!")) player.TapAt({540, 960});
        for (const char* button : {"Tap", "OK", "I agree", "Next", "Close", "closeButton", "backButton"}) {
            if (!player.CanTap(button)) continue;
            player.Tap(button);
            player.Wait(1);
            break;
        }
        return false;
    };
    return Comes(isOver, 300) && !IsTold();
}

bool Errands::SearchSea() {
    const Vector3 ship = OnMap<world::IUserShipPositionGetter>()->Position();
    const auto place = screens::WorldMapPresenter::GetLandmarkDigPosition(ship);
    if (place) OnMap<world::IWorldMapSelectObjectDelegate>()->OnSelectFreeQuest(*place);
    return place.has_value();
}

// Who lies in wait, or wanders about, tells of a quest.
bool Errands::MeetLurker(bool wanders) {
    for (const auto& lurker : FindAll<world::QuestDiscovererController>()) {
        if (lurker->IsWonderingCharacter() != wanders) continue;
        if (wanders) {  // he may be anywhere, also under a cloud
            lurker->SetUnderCloudState(false);
            lurker->StopAutoMove();
            lurker->Warp(PlaceOf("MD_001_003") + Vector3{-18, 0, -20});
        }
        Touch(lurker->GetTransform()->Position());
        return Comes([this] { return !player.CanTap("Missions") || IsTold(); }, _patience) && !IsTold();
    }
    return false;
}

// He stops when he is touched, or what floats over his ship.
// Without a name, a stranger who has no place to show today: that story would come first.
bool Errands::MeetCaptain(const std::string& captain, bool hasGift) {
    Ptr<world::ShipController> ship;
    const auto isMeant = [&](const data::OtherShip& other) {
        return captain.empty() ? other.FriendId.empty() && !other.AutoShareableDungeon
                               : other.UserId == captain;
    };
    const auto comes = [&] {
        for (const auto& each : OnMap<world::WorldMapManager>()->GetValidOtherShips()) {
            if (isMeant(*each->OtherShip())) ship = each;
        }
        return ship && (!hasGift || ship->IsPlayableRewardReaction() || ship->IsPlayableAutoShare());
    };
    if (!Comes(comes, _patience)) return false;
    const auto stop = ship->StopBySequenceOperation();
    const Vector3 place = ship->GetTransform()->Position();
    LookAt(place);
    const Vector3 point = MapCamera()->WorldToScreenPoint(place);
    player.TapAt({point.x, point.y + (hasGift ? 200 : 20)});
    return Comes([this] { return !player.CanTap("Missions") || IsTold(); }, _patience) && !IsTold();
}

bool Errands::ReachMap() {
    const auto isThere = [this] {
        if (player.Sees("Discovered!")) player.TapAt({540, 960});
        return player.CanTap("Missions") || IsTold();
    };
    return Comes(isThere, 100) && !IsTold();
}

// The first fox onto the stand of whom the shells bring more often.
bool Errands::Wish() {
    if (!Comes([this] { return player.CanTap("rightButton") || IsTold(); }, _patience) || IsTold())
        return false;
    player.Wait(5);
    player.Tap("rightButton");
    if (!Tap({}, "gachaSelectPickupButton", {}, _patience)) return false;
    if (!Comes([this] { return player.Sees("Drag them onto the stands!") || IsTold(); }, _patience) ||
        IsTold())
        return false;
    player.Wait(2);
    player.DragAt({510, 700}, {540, 970});
    player.Wait(2.5f);
    return true;
}

bool Errands::Lift(const std::string& thing) {
    if (!Comes([&] { return player.Sees(thing) || IsTold(); }, _patience) || IsTold()) return false;
    player.Wait(1);
    player.Drag(thing, Vector2{0, 500});
    player.Wait(1);
    return true;
}

bool Errands::EndBattle(bool isWon) {
    if (!Comes([this] { return player.Sees("AUTO") || IsTold(); }, 100) || IsTold()) return false;
    player.Wait(3);
    const auto battle = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>();
    if (!battle) return false;
    battle->ShowInGameResult(
        {.Type = isWon ? GameOverType::Win : GameOverType::Lose,
         .JudgeType = GameOverJudgeType::DestroyBossOrItem,
         .UserDungeon = scenes::InGameEntryParamBase::Of(battle->EntryParam()).UserDungeon,
         .InGameLogger = battle->GetContainer()->Resolve<battle::InGameManager>()->InGameLogger()});
    return true;
}

// By themselves; who joins for the first time shows his card.
bool Errands::AwaitVictory(const std::string& button) {
    const auto isOver = [&] {
        if (player.CanTap("closeButton")) player.Tap("closeButton");
        return player.CanTap(button) || IsTold();
    };
    return Comes(isOver, 300) && Tap({}, button, {}, _patience);
}

// Each who is new to the player introduces himself before.
bool Errands::AwaitMeeting(const std::string& button) {
    for (int i = 0; i < 40 && !player.CanTap(button) && !IsTold(); ++i) {
        player.Wait(2);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        if (i > 1 && !player.CanTap(button) && !IsTold()) player.PressBack();
    }
    return Tap({}, button, {}, _patience);
}

bool Errands::TapIcon() {
    if (!Comes([this] { return player.Sees("inventoryList") || IsTold(); }, _patience) || IsTold())
        return false;
    player.Wait(3);
    const auto list = player.Find("inventoryList")->GetComponent<ui::UIPlacementIconList>();
    auto icon = list->GetCellRt(0);
    if (!icon) icon = list->GetCellFromCollectionView(0)->GetComponent<Rectangle>();
    const auto corners = icon->WorldCorners();
    const auto middle = (corners[0] + corners[2]) * 0.5f;
    const auto camera = icon->GetRootCanvas()->GetCamera();
    player.TapAt(camera ? camera->WorldToScreenPoint(middle).XY() : middle.XY());
    player.Wait(1.5f);
    return true;
}

// From the list onto the training ground: first who is trained, then who helps.
bool Errands::PlaceOnGround(const std::string& companion) {
    if (!Comes([this] { return player.Sees("inventoryList") || IsTold(); }, _patience) || IsTold())
        return false;
    player.Wait(2);
    const auto layout = player.Find("inventoryList")->GetComponentInParent<screens::TrainingDragLayout>();
    const auto& icons = layout->List()->ListData();
    const auto icon = std::ranges::find(icons, companion, &data::UIPlacementIconModel::UniqueId);
    if (icon == icons.end()) return false;
    const auto cell = layout->List()->GetCellRt(int(icon - icons.begin()));
    const auto camera = cell->GetSceneObject()->GetComponentInParent<Canvas>()->GetCamera();
    const Vector2 from = camera->WorldToScreenPoint(cell->GetTransform()->Position()).XY();

    const auto training = Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Training>();
    const auto grounds = training->GetContainer()->Resolve<screens::TrainingGroundParent>();
    const auto findAnchor = [&] {
        auto ground = grounds->Select(data::TrainingType::Level);
        if (!ground->GetSceneObject()->IsActiveInHierarchy())
            ground = grounds->Select(data::TrainingType::Rank);
        return ground->GetAnchor(_placed);
    };
    if (!Comes([&] { return findAnchor() != nullptr; }, 10)) return false;
    player.Wait(0.5f);  // it comes with a leap
    const Vector3 place = findAnchor()->GetTransform()->Position();
    ++_placed;
    const Vector2 to =
        training->GetContainer()->Resolve<Camera>("TrainingCamera")->WorldToScreenPoint(place).XY();

    const auto countCarried = [] {
        return std::ranges::count_if(Renderer::All(), [](const Renderer* renderer) {
            return renderer->GetSceneObject()->Layer() == Layers::Front3D;
        });
    };
    const auto before = countCarried();
    Input::TouchDown(0, from);
    constexpr int c_steps = 10;
    for (int i = 0; i <= c_steps; ++i) {
        Input::TouchMove(0, Vector2::Lerp(from, to, float(i) / c_steps));
        player.Wait(0.1f);
    }
    Comes([&] { return countCarried() > before; }, 10);
    player.Wait(0.2f);
    Input::TouchUp(0, to);
    player.Wait(2);
    return true;
}
