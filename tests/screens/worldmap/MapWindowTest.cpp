/*
 * Opens the world map's windows on a test stage, presses their buttons as a player would, and
 * checks the answer each one leaves behind. The fixture supplies a home controller to present
 * from, the stage layers and a fresh user parameter. Most windows go through one helper that
 * presents, acts and waits for the end, after which the result is read from the window itself; the
 * removal dialog returns its answer as a task instead. User and master data are reached through
 * singletons, so they have to be set before a window is made.
 */
#include "data/master/ConstAccessors.h"
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "platform/container/Container.h"
#include "screens/worldmap/InventoryLimitDialog.h"
#include "screens/worldmap/LandmarkDialog.h"
#include "screens/worldmap/QuestDeleteWindow.h"
#include "screens/worldmap/ReDrawClueWindow.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {
namespace {

// The user parameter is optional and is filled with defaults in the constructor, as the tests
// write through it without asking. The manager is a singleton that would outlive the fixture, so
// the destructor destroys it and the next test begins anew.
struct MapWindows : ui::IconStage {
    struct Home final : ui::RZUIViewControllerOf<ui::RZUIView> {};

    MapWindows() {
        test::Await(Localization::InitializeLocalization({}));
        layers = New<ui::StageLayers>(MakePlace("Post"));
        container->BindInterfaces<ui::StageLayers>().Instance(Ptr<ui::StageLayers>(layers));
        home = New<Home>();
        home->View()->GetSceneObject()->SetParent(canvas, false);
        data::UserManager::GetInstance()->Parameter.emplace();
    }
    ~MapWindows() override { data::UserManager::Destroy(); }

    // Shows a window, does something there, and waits for its end.
    template <class Window>
    Ref<Window> Answer(const Ref<Window>& window, const std::function<void()>& act) {
        // The task is kept and not awaited here, because the window ends only through what act
        // does. The half second lets it open before anything is tapped. The window is returned
        // after its end so that callers can read its result fields.
        const auto task = PresentAndWait(home, window);
        player.Wait(0.5f);
        act();
        player.WaitFor("the end", [&] { return task.IsCompleted(); });
        task.GetResult();
        return window;
    }

    Ref<Container> container = New<Container>("Test");
    Ref<ui::StageLayers> layers;
    Ref<ui::RZUIViewController> home;
};

TEST_F(MapWindows, OnlyAYesTakesAPlaceOffTheMap) {
    container->BindFactory<QuestDeleteWindowViewController>();
    container->BindWithInterfaces<RemoveDungeonYesNoDialogPlayer>().Cached();
    const auto dialog = container->Resolve<IRemoveDungeonYesNoDialogPlayer>();
    data::Item coin;
    coin.IconId = "UI_CmnIcon01";
    // An item may be null, and isYes is the answer expected from the task.
    struct Case {
        const data::Item* item;
        int count;
        std::function<void()> act;
        bool isYes;
    };
    // Confirming gives true; declining and the back button both give false. Only the first case
    // has an amount, so "x250" is seen there and must be absent for a count of 0 and for a null
    // item.
    const Case cases[] = {{&coin, 250, [&] { player.Tap("Take it off"); }, true},
                          {&coin, 0, [&] { player.Tap("Keep it"); }, false},
                          {nullptr, 0, [&] { player.PressBack(); }, false}};
    for (const auto& [item, count, act, isYes] : cases) {
        // The dialog is started without waiting, since its answer depends on the act further down.
        const auto answer = dialog->PlayDialogAsync(home, "Whale Inlet", item, count, {});
        player.Wait(0.5f);
        EXPECT_EQ(player.Sees("x250"), count > 0);
        player.TakePicture("build/pictures/quest_delete.png");
        act();
        player.WaitFor("the answer", [&] { return answer.IsCompleted(); });
        EXPECT_EQ(answer.GetResult(), isYes);
    }
}

TEST_F(MapWindows, TheBoxSaysWhetherToAskForOtherCluesAgain) {
    // Makes a new window each time, so a ticked box can't carry over from one question to the
    // next.
    const auto ask = [&](const std::function<void()>& act) {
        return Answer(New<ReDrawClueWindowViewController>(
                          ReDrawClueWindowViewController::Args{.NeedCancelTopPriority = true}),
                      act);
    };
    const auto yes = ask([&] {
        player.TakePicture("build/pictures/clue_change.png");
        player.Tap("Yes");
    });
    // Left alone, the box means that the question is to be shown again.
    EXPECT_TRUE(yes->IsSelect && yes->IsShowAgain);
    const auto never = ask([&] {
        // Ticking the box clears IsShowAgain, and this holds even if the window is left by the
        // back button, which counts as not selecting.
        player.Tap("checkBox");
        player.PressBack();
    });
    EXPECT_FALSE(never->IsSelect || never->IsShowAgain);
}

// Answers with whatever the test has set.
struct Lessons final : Object,
                       Implements<ui::ITutorialFreeTrigger, ui::ITutorialFreeSetter, ui::IGuideIconProvider> {
    bool IsActiveFreeTutorial(Free) const override { return isActive; }
    bool IsCompleteFreeTutorial(Free) const override { return false; }
    // Notes which lesson was completed, so the test can tell it from the others.
    Task<> CompleteFreeTutorial(Free tutorial, bool, CancellationToken) override {
        completed = tutorial;
        return {};
    }
    void UpdateTutorialFreeStatus(Free, bool) override {}
    // Keeps the click action instead of drawing a guide. The test calls it later in place of a
    // tap, and the null handler means there is nothing to take down.
    Task<ui::TutorialGuideHandlerRef> Appear(std::string, ui::GuideAim aim, CancellationToken) override {
        onClick = aim.OnClick;
        co_return nullptr;
    }
    Task<std::shared_ptr<ui::VirtualPadTutorialGuideHandler>> AppearVirtualPadIcon(
        std::string, ui::GuideAim, CancellationToken) override {
        co_return nullptr;
    }
    Task<std::shared_ptr<ui::TutorialMessageAndTapGuidHandler>> AppearAfterMessage(
        std::string, ui::GuideAim, std::string, CancellationToken) override {
        co_return nullptr;
    }
    Task<ui::TutorialGuideHandlerRef> AppearWithMessage(std::string, std::string, ui::GuideAim,
                                                        CancellationToken) override {
        co_return nullptr;
    }

    bool isActive = false;
    std::optional<Free> completed;
    std::function<void()> onClick;
};

TEST_F(MapWindows, ThePlayerDigsWhereThereIsSomethingToFind) {
    const auto lessons = New<Lessons>();
    container->BindInterfaces<Lessons>().Instance(Ptr<Lessons>(lessons));
    container->Bind<data::MstConst>().Single();
    container->Bind<data::UserDungeons>().Single();
    // The same manager the test changes through GetInstance, so the dialog sees the new difficulty
    // level.
    container->Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
    container->Bind<ui::RZUICanvas>()
        .Instance(Canvas::Create("System")->GetSceneObject()->AddComponent<ui::RZUICanvas>())
        .WithId("SystemCanvas");
    // Returns IsDoDig, the player's decision, once the dialog has closed.
    const auto visit = [&](bool hasEffect, const std::function<void()>& act) {
        const auto dialog = container->Make<LandmarkDialogViewController>(
            LandmarkDialogViewController::Args{"The lighthouse", "Its lamp never rests.", hasEffect});
        return Answer(dialog, act)->IsDoDig;
    };
    // Digging needs two things: an effect at the landmark and a raised difficulty level. Here the
    // level is still at its default, and in the next visit the effect is missing, so neither shows
    // the button; the third visit has both.
    EXPECT_FALSE(visit(true, [&] {
        EXPECT_FALSE(player.Sees("Dig here")) << "nothing is cleared yet";
        player.Tap("Close");
    }));
    data::UserManager::GetInstance()->Parameter->DifficultyLevel = 1;  // after all dungeons of the first
    EXPECT_FALSE(visit(false, [&] {
        EXPECT_FALSE(player.Sees("Dig here"));
        player.PressBack();
    }));
    EXPECT_TRUE(visit(true, [&] {
        player.TakePicture("build/pictures/landmark.png");
        player.Tap("Dig here");
    }));

    lessons->isActive = true;
    EXPECT_TRUE(visit(true, [&] {
        // During the lesson the back button doesn't end the dialog: the guide still appears
        // afterwards, and its click closes the dialog as a dig. Waiting for onClick is necessary,
        // as calling an empty function would throw.
        player.PressBack();
        player.WaitFor("the guide", [&] { return lessons->onClick != nullptr; });
        // One guard is held while the guide waits for its click, and it must be released by the
        // end, or the count would stay at 1.
        EXPECT_EQ(layers->guards, 1);
        lessons->onClick();
    }));
    EXPECT_EQ(lessons->completed, data::EnumTutorialFree::FreeQuestArea3Search);
    EXPECT_EQ(layers->guards, 0);
}

TEST_F(MapWindows, AFullInventoryOffersTheWaysThatAreLeft) {
    container->Bind<data::MstConst>().Single();
    container->Bind<data::UserCharacters>().Single();
    container->Bind<data::UserOrnaments>().Single();
    container->Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
    const auto row = [](const char* key, const char* value) {
        data::Const row;
        row.Key = key;
        row.Value = value;
        return row;
    };
    // Room for two characters at first, and one extension that can be bought.
    data::Master<data::ConstMasterData>().SetAll({row("CHARACTER_INVENTORY_LIMIT", "2"),
                                                  row("ORNAMENT_INVENTORY_LIMIT", "50"),
                                                  row("INVENTORY_EXTENSION_PURCHASABLE_COUNT", "1")});
    // The crew is shared by the cases and never emptied between them, so their numbers of
    // characters have to rise.
    auto& crew = data::UserDataManager::GetInstance()->UserCharacterData;
    struct Case {
        size_t characters;
        int extensions;
        bool isFull, canShop;
    };
    // Without an extension the limit is 2: one character fits, two fill it. One extension lifts it
    // to 22, so 21 still fit and 22 are full. The shop is missing just in that last case, where
    // the crew is full and the only extension has been bought.
    for (const auto& [characters, extensions, isFull, canShop] :
         {Case{1, 0, false, true}, Case{2, 0, true, true}, Case{21, 1, false, true},
          Case{22, 1, true, false}}) {
        // Adds just those still lacking: going from 2 to 21 creates the ids "2" to "20".
        for (size_t i = crew.GetAll().size(); i < characters; ++i)
            crew.Add({.Id = std::to_string(i), .CharacterId = "hare"});
        data::UserManager::GetInstance()->Parameter->CharacterExtensionPurchasedCount = extensions;
        // Set by whichever callback the dialog runs, and read after Answer has seen the window
        // end.
        std::string went;
        Answer(container->Make<InventoryLimitDialogViewController>(InventoryLimitDialogViewController::Args{
                   [&] { went = "training"; }, [&] { went = "shop"; }, true}),
               [&] {
                   EXPECT_EQ(player.Sees("Your crew is full"), isFull) << characters;
                   EXPECT_EQ(player.Sees("there was no room"), !isFull) << characters;
                   EXPECT_EQ(player.Sees("Shop"), canShop) << characters;
                   player.TakePicture("build/pictures/inventory" + std::to_string(characters) + ".png");
                   // Takes the shop where it is offered and training otherwise, so both callbacks
                   // are reached over the four cases.
                   player.Tap(canShop ? "Shop" : "Training");
               });
        EXPECT_EQ(went, canShop ? "shop" : "training");
    }
}

}  // namespace
}  // namespace game::screens
