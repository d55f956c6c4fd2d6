/*
 * Takes the page that shows a survey's result through its whole life, from presentation to
 * dismissal, with test doubles for the services round it. The fixture's constructor fills the
 * master tables and one parameter object; a test changes these before Open(), which creates the
 * page from them and presents it on the home screen. From then on the test taps and waits as a
 * player would. It judges by the words gathered in `events`, by the requests the server recorded
 * and by the counters in the doubles.
 */
#include "data/rows/DungeonObjectRows.h"
#include "data/user/PlayerGetters.h"
#include "net/api/ServerErrors.h"
#include "platform/sdk/Ads.h"
#include "platform/sdk/Sdk.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/survey/ClueRedraw.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "screens/survey/UILayoutSurveyResult.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "tests/screens/survey/SurveyStage.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/layouts/StarStampProviders.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/map/SurveyUseCases.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "world/manager/DungeonCandidateListCreator.h"

namespace game::screens {
namespace {

using data::EnumDungeonType;

struct ResultCompany final : Object,
                             Implements<IHomeWaiter, ui::IGetStartStampIconEffectProvider,
                                        world::IRotationDuelBattleHeldInfoGetter> {
    // Sum over all calls, so two calls with one star each look the same as one call with two.
    int stars = 0;
    Task<> CreateAndAppear(Vector3, int64_t starCount, CancellationToken, Ptr<SceneObject>) override {
        stars += static_cast<int>(starCount);
        return {};
    }
    std::string AutoNumberingEventId() const override { return {}; }
    DateTimeOffset StartAt() const override { return {}; }
    DateTimeOffset EndAt() const override { return {}; }
    DateTimeOffset AggregateStartAt() const override { return {}; }
    DateTimeOffset AggregateEndAt() const override { return {}; }
};

// Draws other clues without an advertisement.
struct OtherClues final : Object, Implements<IClueRedraw> {
    std::shared_ptr<world::DungeonClueResult> next;  // none: the player has declined
    int asked = 0;
    // Both arguments are ignored, and `next` stays set after a draw. A further call would hand out
    // the same clues, so only `asked` shows how often the page came here.
    Task<Drawn> Draw(std::shared_ptr<const world::DungeonClueResult>, bool) override {
        ++asked;
        co_return {next, nullptr};
    }
    Task<> ShowAdSKipGuideIfNecessary() override { return {}; }
};

// The dialog about a failed advertisement is only counted and never holds up the page.
struct AdSurroundings final : Object, Implements<data::IAccountGetter, ui::IIAAPlayFailedDialogPlayer> {
    data::UserAccount account;
    int failures = 0;
    const data::UserAccount& GetUserAccount() const override { return account; }
    Task<> PlayDialogAsync(Ptr<ui::RZUIViewController>, std::exception_ptr) override {
        ++failures;
        return {};
    }
};
// An offer is counted before it is answered, so `made` includes the declined ones.
struct Offer final : SilentMapRoutes {
    bool isAccepted = false;
    int made = 0;
    Task<bool> ShowReDrawClueWindow(Parent, bool) override {
        ++made;
        co_return isAccepted;
    }
};

struct Discoveries final : usecases::INewGetLazyDiscoveryPlayer {
    std::string shown;
    Task<> PlayDiscovery(Ptr<ui::RZUIViewController>, DioramaPlacementType, std::string uniqueId,
                         CancellationToken) override {
        // The id gets a "!" if the back button is disabled at that moment. An expected "1"
        // therefore also proves that the button was enabled while the discovery played.
        shown += uniqueId + (ui::GameUIManager::Base()->BackButtonEnabled() ? "" : "!");
        return {};
    }
};

class SurveyResultPage : public SurveyStage {
protected:
    SurveyResultPage() {
        using namespace data;
        container->BindWithInterfaces<ResultCompany>().Cached();
        container->BindWithInterfaces<Offer, SilentCommonRoutes>().Cached();
        container->Bind<usecases::DuelBattleHandlerCache>().Cached();
        container->BindPageFactory<WorldMapInGameResultViewController,
                                   scenes::WorldMapInGameResultViewControllerInstaller>();
        LoadLayout("Prefabs/UI/OutGame/Result/UI_Layout_Result");
        // The 40 points given to the page below lie between the thresholds 30 and 80, so neither
        // the first nor the last grade is at stake.
        Master<SurveyPointGradeMasterData>().SetAll({{.Id = "good", .SurveyPoint = 0},
                                                     {.Id = "great", .SurveyPoint = 30},
                                                     {.Id = "excellent", .SurveyPoint = 80}});
        Master<ClueMasterData>().SetAll(
            {{.Id = "track", .ClueType = "Trace", .ClueIconName = "UI_ClueIcon_Track", .Quality = 2}});
        Master<ItemMasterData>().SetAll({{.Id = "coin"}});
        dungeon.SetType(EnumDungeonType::SearchQuest);
        container->Resolve<UserDungeons>()->Add(dungeon);
        param->UserDungeonId = dungeon.UserDungeonId;
        param->DungeonClueResult = Clues({"a", "b", "c"});
        // The total and the log have to agree: the single entry of 40 makes up the whole 40.
        param->TotalSurveyPoint = 40;
        param->SurveyLogs = {{.Point = 40}};
        param->DropRewards = {Reward("rope", 1), Reward("lamp", 2), Reward("hat", 3)};
    }

    static data::UIPlacementIconModel Reward(const char* id, int rank) {
        return {id, UIIconType::Item, "Item_02_000000", 2, rank};
    }
    // Builds one clue for each id, in the order given, each with a boss quest of its own. Keep the
    // ids one character long and different, since SelectedClue() reads back a single character.
    static std::shared_ptr<world::DungeonClueResult> Clues(const std::vector<std::string>& ids,
                                                           bool isReDraw = false) {
        const auto places = std::make_shared<world::DungeonCandidateList>();
        std::vector<data::UserClue> clues;
        for (const auto& id : ids) {
            data::UserDungeon place("Area_000_001", "to " + id);
            place.SetType(EnumDungeonType::BossQuest);
            // All clues share "track", the one row in ClueMasterData. The size is read before the
            // clue is added, so the capture ids count from 0: "a", "b", "c" get "0", "1", "2".
            clues.push_back({.Id = id,
                             .ClueId = "track",
                             .UserDungeon = place,
                             .PositionCaptureId = std::to_string(clues.size())});
            places->Add(place, New<Texture>(Bitmap()));
        }
        const auto result = std::make_shared<world::DungeonClueResult>(
            std::move(clues), std::vector<data::UserClue>(), places, isReDraw);
        result->SetUpDungeonClueResultInfo();
        return result;
    }

    // Returns when the presentation is over. Bindings and changes to `param` that the page should
    // see from the start have to be made before this call.
    void Open() {
        // IfNotBound allows a second Open() within one test. With drawsForReal set, OtherClues
        // stays out and drawing goes as far as the recorded server.
        if (!drawsForReal) container->BindWithInterfaces<OtherClues>().Cached().IfNotBound();
        // Each callback adds one word. Comparing the whole of "preloaded finished gone " thus
        // checks the order and also that nothing happened twice.
        param->FinishSequenceAction = [this] { events += "finished "; };
        param->PreloadDungeonDiscoveryEffectFunc = [this] {
            events += "preloaded ";
            return Task<>();
        };
        page = container->Resolve<IFactory<WorldMapInGameResultViewController>>()->Create({param});
        ::test::Await(home->PresentModally(page));
        page->OnUnLoad([this] { events += "gone "; });
    }
    bool CanGoOn() { return player.CanTap("nextButton"); }
    // The button cannot be tapped at every moment, for instance while no clue is chosen, so this
    // waits for it, with a limit of 30, before tapping.
    void GoOn() {
        player.WaitFor(
            "the button", [&] { return CanGoOn(); }, 30);
        player.Tap("nextButton");
    }
    // Calls the layout's handler directly, without looking for something to tap. The index counts
    // from 0: among "a", "b", "c", Choose(1) means "b".
    void Choose(int index) {
        page->Layout()->OnClickClue(index);
        player.Wait(0.1f);
    }
    // Reads the first recorded request that selects a clue; later ones go unnoticed. The result is
    // empty if there was none.
    std::string SelectedClue() {
        for (const auto& request : records._server->requests) {
            // The text searched for has 13 characters, ten for the name and three for the quotes
            // and colon, so at + 13 is where the value begins.
            const auto at = request.find("userClueId\":\"");
            // The test against npos is needed: npos + 13 would wrap round to 12 and cut a
            // character out of an unrelated place.
            if (request.starts_with("/api/dungeon/select-clue") && at != request.npos)
                return request.substr(at + 13, 1);
        }
        return {};
    }

    data::UserDungeon dungeon{"Area_000_001", "meadow"};
    std::shared_ptr<WorldMapInGameResultParam> param = std::make_shared<WorldMapInGameResultParam>();
    Ref<WorldMapInGameResultViewController> page;
    std::string events;
    bool drawsForReal = false;  // other clues
};

TEST_F(SurveyResultPage, TheChosenClueIsWhatTheServerGets) {
    Open();
    player.Wait(3);
    player.TakePicture("build/pictures/survey_result_1.png");
    GoOn();
    // Set only after the first page has been left, so this run covers a map that is finished late.
    company->IsFinishWorldMapNavMeshBuild = true;
    player.Wait(8);
    EXPECT_FALSE(CanGoOn()) << "nothing is chosen yet";
    // The later choice replaces the earlier one: "b" has to reach the server, not "c".
    Choose(2);
    Choose(1);
    player.Wait(1);
    player.TakePicture("build/pictures/survey_result_2.png");
    GoOn();
    player.WaitFor("the end", [&] { return events == "preloaded finished gone "; });
    EXPECT_EQ(SelectedClue(), "b");
}

TEST_F(SurveyResultPage, OneThatWasInterruptedBeginsWithTheSecondPage) {
    param->IsInterrupted = true;
    const auto waiter = container->Resolve<ResultCompany>();
    // The waiter's flag starts out true, so the false expected after opening can only come from a
    // change made while the page opened.
    waiter->IsWaitInitializeWorldMap = company->IsFinishWorldMapNavMeshBuild = true;
    Open();
    player.Wait(1);
    EXPECT_FALSE(waiter->IsWaitInitializeWorldMap);
    Choose(0);
    GoOn();
    player.WaitFor("the end", [&] { return events == "preloaded finished gone "; });
    EXPECT_EQ(SelectedClue(), "a");
}

TEST_F(SurveyResultPage, CluesThatWereDrawnAgainTakeThePlaceOfTheOthers) {
    param->IsInterrupted = true;
    company->IsFinishWorldMapNavMeshBuild = true;
    Open();
    player.Wait(8);
    const auto others = container->Resolve<OtherClues>();
    // `next` is still null here. Declining must not use up the chance to draw, so the button has
    // to remain.
    page->Layout()->OnTapReload();  // declined
    player.Wait(1);
    EXPECT_EQ(others->asked, 1);
    EXPECT_TRUE(player.CanTap("iaaReloadButton"));

    others->next = Clues({"x", "y"}, true);
    // Two reloads and a step onward follow each other without a wait. Together they may cause just
    // one more draw, which makes 2 in all, and the page must not move on.
    page->Layout()->OnTapReload();
    page->Layout()->OnTapReload();
    page->Layout()->OnNext();
    player.Wait(8);
    EXPECT_EQ(others->asked, 2);
    EXPECT_FALSE(player.CanTap("iaaReloadButton")) << "once is all";
    EXPECT_FALSE(CanGoOn());
    Choose(1);
    GoOn();
    player.WaitFor("the end", [&] { return events == "preloaded finished gone "; });
    EXPECT_EQ(SelectedClue(), "y");
}

TEST_F(SurveyResultPage, WhatIsNewIsCelebratedAndTheBackKeyStaysAsItWas) {
    data::UIPlacementIconModel hare("hare", UIIconType::Character, "character_MossHare", 1, 3);
    hare.UniqueId = "1";
    // The copy keeps UniqueId "1", so `shown` can tell how many discoveries were played but not
    // whose they were.
    auto fox = hare;
    fox.MasterId = "fox";
    param->DropRewards = {hare, hare, fox};
    // The first list names the hare once although it drops twice, and the discovery must be played
    // once too.
    param->EffectModel = {{"hare"}, {}, {{"fox", 1}}, {}};
    const auto discoveries = std::make_shared<Discoveries>();
    param->NewGetLazyDiscoveryPlayer = discoveries;
    Open();
    player.WaitFor(
        "the button", [&] { return CanGoOn(); }, 30);
    EXPECT_EQ(discoveries->shown, "1");  // once
    EXPECT_EQ(container->Resolve<ResultCompany>()->stars, 2);
    EXPECT_TRUE(ui::GameUIManager::Base()->BackButtonEnabled());
}

// Whenever the player taps, the same is seen in the end.
TEST_F(SurveyResultPage, SkippingChangesNothingButTheTime) {
    using namespace data;
    Master<EventSummaryMasterData>().SetAll(
        {{.Id = "regatta", .Type = "harvest-festival", .NameTextId = "home_duels", .LeagueGroupId = "sea"}});
    Master<EventLeagueMasterData>().SetAll(
        {{.Rank = EnumEventLeagueRank::Bronze, .Id = "bronze", .GroupId = "sea", .RequirePoint = 500},
         {.Rank = EnumEventLeagueRank::Silver, .Id = "silver", .GroupId = "sea", .RequirePoint = 1000},
         {.Rank = EnumEventLeagueRank::Gold, .Id = "gold", .GroupId = "sea", .RequirePoint = 2000}});
    // 900 lies between bronze at 500 and silver at 1000, and 1200 between silver and gold at 2000.
    // The points therefore cross one threshold, in keeping with the change from "bronze" to
    // "silver".
    param->EventRanking = EventRanking{900, 1200, 2000, "bronze", "silver"};
    // Holds the contents of the picture files. Equal pictures collapse into one entry, so a size
    // of 1 means that all six runs ended alike to the byte.
    std::set<std::string> ends;
    for (const float moment : {0.0f, 0.4f, 1.0f, 1.6f, 2.5f, 60.0f}) {
        param->DropRewards = {Reward("rope", 1), Reward("lamp", 2), Reward("hat", 3)};
        Open();
        // Ends early once the button can be tapped. With 60 the page has ample time to finish by
        // itself, which gives the picture of a run without a real skip.
        for (float time = 0; time < moment && !CanGoOn(); time += 0.1f) player.Wait(0.1f);
        page->Layout()->DoSkip();
        player.WaitFor(
            "the button", [&] { return CanGoOn(); }, 30);
        player.Wait(1);
        EXPECT_TRUE(player.Sees("Duels")) << "several events have such leagues";
        page->Layout()->GetSceneObject()->Find("Body/Rays")->SetActive(false);  // they turn for ever
        const std::string file = "build/pictures/survey_skip.png";
        player.TakePicture(file);
        // Every round writes to the same file, so it has to be read before the next round replaces
        // it.
        ends.insert(File::ReadAllText(file));
        test::Await(page->Dismiss());
        player.Wait(1);
    }
    EXPECT_EQ(ends.size(), 1u);
}

TEST_F(SurveyResultPage, OtherCluesCostAnAdvertisementUnlessThePlayerHasTheRightToSkipIt) {
    const auto ads = New<LocalAds>();
    Sdk<IAds>::Set(ads);
    // The slot for the SDK outlives the test. The handle must stay in a named variable, because it
    // empties the slot when it goes out of scope.
    const auto reset = OnRelease([] { Sdk<IAds>::Set(nullptr); });
    container->BindWithInterfaces<AdSurroundings>().Cached();
    BindAll<remote::IaaRemoteLogic, usecases::UnreceivedRewardsStorage, usecases::PaymentDisableChecker,
            world::DungeonCandidateListCreator>();
    const auto core = SceneObject::Create("ads")->AddComponent<usecases::AdvertisingCore>();
    // The core is a component created by its scene object, not by the container, so it is injected
    // by hand. What it depends on has to be bound before this.
    container->InjectNow(core);
    container->Bind<usecases::AdvertisingCore>().Instance(core);
    const auto offer = container->Resolve<Offer>();
    // Has to come before Open(), which would otherwise bind OtherClues, and then no request would
    // be recorded.
    drawsForReal = company->IsFinishWorldMapNavMeshBuild = true;
    param->IsInterrupted = true;
    Open();
    player.Wait(8);
    // Clears the record first, so the number covers this one tap and not the earlier ones.
    const auto asks = [&] {
        records._server->requests.clear();
        page->Layout()->OnTapReload();
        player.Wait(3);
        return std::ranges::count_if(records._server->requests, [](const auto& request) {
            return request.starts_with("/api/dungeon/clue-re-draw-ad");
        });
    };
    EXPECT_EQ(asks(), 0) << "declined";
    offer->isAccepted = true;
    // The player accepts, but there is nothing to play: the second offer is made, the failure is
    // shown once, no request goes out and the three clues stay.
    ads->hasAds = false;
    EXPECT_EQ(asks(), 0);
    EXPECT_EQ(container->Resolve<AdSurroundings>()->failures, 1);
    EXPECT_EQ(page->Layout()->ClueList().size(), 3u);
    EXPECT_EQ(offer->made, 2);

    // With this right the request goes out without an offer, so `made` remains 2.
    data::UserManager::GetInstance()->Parameter->IsEternalAdSkip = true;
    // The server answers this path with an exception, which has to end in Company's Reboot and its
    // note "reboot ".
    records._server->failures["/api/dungeon/clue-re-draw-ad"] =
        std::make_exception_ptr(net::QuestNotOpenException());
    EXPECT_EQ(asks(), 1);
    EXPECT_EQ(offer->made, 2);
    EXPECT_TRUE(company->told.ends_with("reboot "));
}

// The tutorials

TEST_F(SurveyResultPage, ATutorialLeadsToTheSecondClue) {
    company->dueTutorial = data::EnumTutorialFree::FreeClue02;
    company->IsFinishWorldMapNavMeshBuild = true;
    Open();
    GoOn();
    const auto teacher = container->Resolve<Teacher>();
    // A first note from the teacher shows that the page has reached the tutorial.
    player.WaitFor(
        "the story", [&] { return !teacher->told.empty(); }, 30);
    player.Wait(1);
    Choose(0);          // counts for nothing
    player.Tap("Tap");  // below the hand
    GoOn();
    player.WaitFor(
        "the end", [&] { return events.ends_with("gone "); }, 30);
    EXPECT_EQ(SelectedClue(), "b");
    EXPECT_EQ(teacher->told, "free_clue_02_result.story FreeClue02 ");
    // The page is gone by now. A token bound to its life would be cancelled, and with it the
    // report that the tutorial is complete.
    EXPECT_FALSE(teacher->progress.IsCancellationRequested());
}

TEST_F(SurveyResultPage, WhereThereIsNothingToLeadToThePlayerChoosesHimself) {
    company->dueTutorial = data::EnumTutorialFree::FreeClue02;
    company->IsFinishWorldMapNavMeshBuild = true;
    // With a single clue there is no second one to lead to. The story is still told, but now
    // Choose(0) counts and "a" is sent.
    param->DungeonClueResult = Clues({"a"});
    Open();
    GoOn();
    const auto teacher = container->Resolve<Teacher>();
    player.WaitFor(
        "the story", [&] { return !teacher->told.empty(); }, 30);
    player.Wait(1);
    Choose(0);
    GoOn();
    player.WaitFor(
        "the end", [&] { return events.ends_with("gone "); }, 30);
    EXPECT_EQ(SelectedClue(), "a");
}

}  // namespace
}  // namespace game::screens
