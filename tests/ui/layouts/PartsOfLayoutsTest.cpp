/*
 * Builds small layout parts from templates and looks at what the player would see: pictures,
 * texts, animation time and the objects left behind. Most parts are instantiated under the canvas
 * by template path, set up through their own methods and then read back. The star effects get
 * their layer root from a container instead, so the test can count who still holds it.
 */
#include "platform/animation/Animator.h"
#include "platform/container/Container.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/layouts/StatusParts.h"
#include "ui/layouts/UIDialogPartsCompletion.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {
namespace {

// The parts are instantiated below by these same paths, so a path must match its template here
// exactly.
const Template<UIPartsRarityColorBG> s_background{"Test/Background"};
const Template<UIPartsChangeSwitch> s_switch{"Test/Switch"};
const Template<UIPartsHarvestFestivalEventItem> s_item{"Test/Item"};
const Template<UIPatsGroupRanking> s_ranking{"Test/Ranking"};

class LayoutParts : public IconStage {};

}  // namespace

TEST_F(LayoutParts, TheBackgroundHasTheColourOfTheLatestRank) {
    const auto background = Instantiate<UIPartsRarityColorBG>("Test/Background", canvas);
    const auto icon = background->GetSceneObject()->FindDeep("icon")->GetComponent<Image>();
    for (const auto& [rank, picture] : {std::pair{2, "ChrStatus_bgRarityUC"}, {7, "ChrStatus_bgRaritySR"}}) {
        test::Await(background->SetRankBG(rank));
        ASSERT_TRUE(icon->GetSprite());
        EXPECT_EQ(icon->GetSprite()->name, picture);
    }
    // The first request is started but not awaited, so two are under way together. The later one
    // must win whichever picture arrives first, and the icon must end up visible.
    AsyncFlow::Run(background->SetRankBG(1));
    test::Await(background->SetRankBG(3));
    EXPECT_TRUE(icon->IsActiveAndEnabled());
    EXPECT_EQ(icon->GetSprite()->name, "ChrStatus_bgRarityR");
}

TEST_F(LayoutParts, ASwitchTellsOfItsTap) {
    const auto toggle = Instantiate<UIPartsChangeSwitch>("Test/Switch", canvas);
    int taps = 0;
    toggle->OnSwitch = [&] { ++taps; };
    toggle->Setup();
    player.Tap("Switch/button");
    EXPECT_EQ(taps, 1);
}

TEST_F(LayoutParts, AllLevelUpMarkersMoveInStep) {
    const auto mark = [&] {
        return Instantiate<UIPartsCmnLevelUpIcon>("Prefabs/UI/Common/UI_Parts_CmnLevelUpIcon", canvas)
            ->GetComponent<Animator>();
    };
    const auto first = mark();
    // The second marker starts 0.7 seconds after the first, yet both must read the same time; a
    // clock of its own for each would leave them apart.
    player.Wait(0.7f);
    const auto second = mark();
    player.Wait(0.3f);
    const float time = first->CurrentState().normalizedTime;
    EXPECT_FLOAT_EQ(time, second->CurrentState().normalizedTime);
    // True tells the game that it is paused. The marker may still move a little, hence the
    // tolerance of 0.1.
    TimeEx::SetGameTimeFunc([] { return true; });
    player.Wait(0.3f);
    EXPECT_NEAR(first->CurrentState().normalizedTime, time, 0.1f) << "the game is paused";
}

TEST_F(LayoutParts, AnEventItemHasItsIconAndAmount) {
    const auto item = Instantiate<UIPartsHarvestFestivalEventItem>("Test/Item", canvas);
    item->SetIcon("item_bread");
    item->SetAmount("x 12");
    // Gives the icon time to arrive before its sprite is read.
    player.Wait(0.3f);
    EXPECT_TRUE(player.Sees("x 12"));
    const auto icon = item->GetSceneObject()->FindDeep("icon")->GetComponent<Image>()->GetSprite();
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->name, "item_bread");
}

TEST_F(LayoutParts, TheCompletionSaysWhatCameAndWhatThereIs) {
    const auto part = test::Await(UIDialogPartsCompletion::Create());
    // The part is created without a parent; the caller has to place it.
    EXPECT_FALSE(part->GetSceneObject()->Parent());
    part->GetSceneObject()->SetParent(canvas, false);
    part->Setup("1,200", "45,000+");
    EXPECT_TRUE(player.Sees("1,200") && player.Sees("45,000+"));
}

TEST_F(LayoutParts, APlaceHidesWhatHasNotChanged) {
    const auto ranking = Instantiate<UIPatsGroupRanking>("Test/Ranking", canvas);
    ranking->SetRankingText("12th", "up 3");
    EXPECT_TRUE(player.Sees("12th") && player.Sees("up 3"));
    // Without a second text the line for the change is hidden, and a later call with a text does
    // not bring it back.
    ranking->SetRankingText("12th");
    EXPECT_FALSE(player.Sees("up 3"));
    ranking->SetRankingText("9th", "up 1");
    EXPECT_FALSE(player.Sees("up 1")) << "once hidden it stays so";
}

TEST_F(LayoutParts, GainedStarsLeaveNothingBehind) {
    const auto layers = New<StageLayers>(MakePlace("Post"));
    const auto container = New<Container>("Test");
    // Bound by its interface, which is how the providers made by this container reach the layers.
    // The test keeps its own reference to count the holders.
    container->Bind<IUILayerRoot>().Instance(Ptr<StageLayers>(layers));
    const auto flying = container->Make<GetStartStampCharacterEffectProvider>();
    const auto post = layers->CanvasRoot();

    bool isEarly = false;
    // The callback writes to a local variable, so the effect has to be over before the test
    // returns; the wait for the end sees to that.
    const auto all = flying->CreateAndAppear(
        {}, 3, {}, [&] { isEarly = true; }, nullptr);
    player.WaitFor("the stars", [&] { return post->ChildCount() == 1; });
    EXPECT_EQ(layers->holders, 1);
    player.WaitFor("the end", [&] { return all.IsCompleted(); });
    EXPECT_TRUE(isEarly);
    player.Wait(0.1f);
    // Neither the objects on the canvas nor the hold on the layers may outlast the effect.
    EXPECT_EQ(post->ChildCount() + layers->holders, 0);

    const CancellationTokenSource over;
    const auto stamp = container->Make<GetStarStampEffectProvider>();
    const auto cut = stamp->CreateAndAppear(5, over.Token(), canvas);
    player.Wait(0.1f);
    // Cancelled about 0.1 seconds in. The flow must still complete, let go of the layers and take
    // its count off the screen, just as after a full run.
    over.Cancel();
    player.WaitFor("the end", [&] { return cut.IsCompleted(); });
    player.Wait(0.1f);
    EXPECT_EQ(layers->holders, 0);
    EXPECT_FALSE(player.Sees("Count"));
}

}  // namespace game::ui
