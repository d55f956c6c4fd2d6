/*
 * Checks the short-lived parts of the battle HUD: health bars over characters, flying damage
 * numbers, announcements, the item counter, and the story player that tells the battle of a start
 * and an end. Most tests create one part, feed it values, let the player wait and then compare
 * gauge fills, heights or the number of visible objects. Bars ask a camera mediator for the battle
 * camera, so two small mediators supply either none or a real one. Pooled objects outlive a single
 * call, so the pools are emptied after each test.
 */
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleMediators.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "screens/hud/Announcements.h"
#include "screens/hud/CharacterStatusUIPresenter.h"
#include "screens/hud/DamageUIPresenter.h"
#include "screens/hud/UILayoutBattleResult.h"
#include "tests/screens/hud/HudStage.h"

namespace game::screens {
namespace {

// Makes a bar work without any battle camera, for tests where its place on the screen doesn't
// matter.
class NoCamera final : public Object, public Implements<battle::IBattleCameraMediator> {
public:
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return nullptr; }
};

class OneCamera final : public Object, public Implements<battle::IBattleCameraMediator> {
public:
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return camera; }
    Ptr<battle::BattleCameraController> camera;
};

class BattleNotices : public HudStage {
protected:
    void TearDown() override {
        // The pools go first, while the stage their objects belong to still stands.
        ui::ObjectPoolService::Destroy();
        HudStage::TearDown();
    }
    // Everything on the canvas that is seen and has the component.
    template <class T>
    int Seen() const {
        return static_cast<int>(canvas->GetComponentsInChildren<T>().size());
    }
    static float ShareOf(const Ptr<Component>& bar, std::string_view gauge) {
        return bar->GetSceneObject()->FindDeep(gauge)->GetComponent<Image>()->FillAmount();
    }

    Ref<NoCamera> noCamera = New<NoCamera>();
};

TEST_F(BattleNotices, ABarShowsWhatHappensWhileItIsSeen) {
    const auto bar = CharacterStatusUIPresenter::Create<EnemyStatusUIPresenter>(resources);
    bar->SetInterface(noCamera);
    // An update before the bar is displayed leaves no mark: after the next call the meter reads 80
    // / 100 = 0.8, not 0.1.
    bar->UpdateHPGuage(10, 100, {}, false);
    bar->DispHPGuage(80, 100, {}, {});
    EXPECT_FLOAT_EQ(ShareOf(bar, "GaugeMeter"), 0.8f);
    // The front meter drops to 0.6 at once, while the damage gauge behind it takes time to follow
    // and has caught up after 0.4 s.
    bar->UpdateHPGuage(60, 100, {}, false);
    EXPECT_FLOAT_EQ(ShareOf(bar, "GaugeMeter"), 0.6f) << "the loss is seen behind it";
    EXPECT_GT(ShareOf(bar, "GaugeDamage"), 0.9f) << "the first one runs from the maximum";
    player.Wait(0.4f);
    EXPECT_FLOAT_EQ(ShareOf(bar, "GaugeDamage"), 0.6f);
    // The bar is out of sight as long as this is held. An update in between neither shows it early
    // nor keeps it from returning afterwards.
    auto suspension = bar->GetSuspendDisplayHpGaugeObject();
    EXPECT_EQ(Seen<EnemyStatusUIPresenter>(), 0);
    bar->UpdateHPGuage(20, 100, {}, false);
    suspension = nullptr;
    EXPECT_EQ(Seen<EnemyStatusUIPresenter>(), 1);
    // A gain doesn't trail: the gauge behind rises to the full 1 at once. With 0.5 as third
    // argument the bar is still seen after 0.3 s and gone after 0.8 s.
    bar->UpdateHPGuage(100, 100, 0.5f, false);
    EXPECT_FLOAT_EQ(ShareOf(bar, "GaugeDamage"), 1);
    player.Wait(0.3f);
    EXPECT_EQ(Seen<EnemyStatusUIPresenter>(), 1);
    player.Wait(0.5f);
    EXPECT_EQ(Seen<EnemyStatusUIPresenter>(), 0);
    bar->DispHPGuage(0, 0, {}, {});
    EXPECT_FLOAT_EQ(ShareOf(bar, "GaugeMeter"), 0);
    // Hiding wins over the suspension: when that is released, a bar hidden meanwhile must not come
    // back.
    suspension = bar->GetSuspendDisplayHpGaugeObject();
    bar->HideHPGauge();
    suspension = nullptr;
    EXPECT_EQ(Seen<EnemyStatusUIPresenter>(), 0);

    const auto ally = PlayerStatusUIPresenter::CreateWithColor({255, 136, 57}, resources);
    // Compared as bytes, since the colour's own channels are floats.
    EXPECT_EQ(Color32(ally->GetSceneObject()->FindDeep("GaugeMeter")->GetComponent<Image>()->GetColor()),
              Color32(255, 136, 57));
    ally->Destroy();
}

TEST_F(BattleNotices, NoBarCoversAnother) {
    const auto mediator = New<OneCamera>();
    mediator->camera = Instantiate<battle::BattleCameraController>("Prefabs/Camera/BattleCamera");
    std::vector<Ptr<CharacterStatusUIPresenter>> bars;
    for (int i = 0; i < 4; ++i)
        bars.push_back(PlayerStatusUIPresenter::CreateWithColor({0, 0, 255}, resources));
    // Heights are rounded so that float noise can't pass for a different place. The set drops
    // duplicates, so four entries mean that no two bars share a height.
    std::set<float> heights;
    for (const auto& bar : bars) {
        bar->SetInterface(mediator);
        bar->DispHPGuage(80, 100, {0, 0, 10}, {});
        heights.insert(
            std::round(RectangleOf(*bar->GetSceneObject()->Find("AnimPos"))->AnchoredPosition().y));
    }
    EXPECT_EQ(heights.size(), bars.size()) << "all stand in one place";
    bars.front()->HideHPGauge();
    // Moved aside to x = 3, where no other bar stands, it goes back to 26, the height of a bar
    // with the place to itself.
    bars.back()->SetHPGuagePosition({3, 0, 10}, {});
    EXPECT_EQ(RectangleOf(*bars.back()->GetSceneObject()->Find("AnimPos"))->AnchoredPosition().y, 26)
        << "nobody is there";
    // Now bars[1] alone is left at the old place. The last bar joins it and gives way by a single
    // step of 32, from 26 to -6, instead of keeping the distance that four bars needed.
    bars[2]->HideHPGauge();
    bars[1]->SetHPGuagePosition({0, 0, 10}, {});
    bars.back()->SetHPGuagePosition({0, 0, 10}, {0, 4});
    EXPECT_NEAR(RectangleOf(*bars.back()->GetSceneObject()->Find("AnimPos"))->AnchoredPosition().y, 26 - 32,
                0.1f)
        << "no farther from its owner than the other one needs";
}

TEST_F(BattleNotices, NumbersFlyFromTheirPoolsAndComeBack) {
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    // Moves the camera back, so that numbers at the origin lie in front of it.
    camera->GetTransform()->SetPosition({0, 0, -10});
    const auto numbers = DamageUIPresenter::Create(camera, resources);
    const auto parent = canvas->FindDeep("UI_Layout_DamageNumParent(Clone)");
    ASSERT_TRUE(parent);
    // Twenty objects are made in advance, before any number is asked for.
    EXPECT_EQ(parent->ChildCount(), 20u);
    // Sixteen ordinary numbers and one with other flags make the 17 counted below, all in flight
    // together.
    for (int i = 0; i < 16; ++i)
        numbers->ShowDamageText(386, {}, i % 2 ? battle::ShowDamageType::Left : battle::ShowDamageType::Right,
                                true, false);
    numbers->ShowDamageText(-2418, {0, 1, 0}, battle::ShowDamageType::Right, false, true);
    player.Wait(0.2f);
    EXPECT_TRUE(player.Sees("386") && player.Sees("-2418"));
    EXPECT_EQ(Seen<UILayoutDamageNum>(), 17);
    player.TakePicture("build/pictures/battle_numbers.png");
    player.Wait(1);
    EXPECT_EQ(Seen<UILayoutDamageNum>(), 0);
    // Objects are kept after their flight, and one more than the first 20 was made on the way.
    EXPECT_EQ(parent->ChildCount(), 21u);
    // Disposed of with a number still in the air. The parent has to go as well: the pointer turns
    // false once its object is destroyed, and the wait gives the unfinished flight time to cause
    // trouble.
    numbers->ShowDamageText(1, {}, battle::ShowDamageType::Right, true, false);
    numbers->Dispose();
    player.Wait(1);
    EXPECT_FALSE(parent);
}

TEST_F(BattleNotices, AnnouncementsLeaveByThemselves) {
    const auto start = UILayoutAnnounceStart::Create(resources);
    start->Set("Lantern Cove");
    // Setting the text alone shows nothing; that takes Show.
    EXPECT_FALSE(player.Sees("Lantern Cove"));
    start->Show();
    player.Wait(0.6f);
    EXPECT_TRUE(player.Sees("Lantern Cove"));
    player.TakePicture("build/pictures/battle_start.png");
    player.Wait(2);
    EXPECT_EQ(Seen<UILayoutAnnounceStart>(), 0);

    const auto result = test::Await(UILayoutBattleResult::Create());
    // One result object plays all three endings in turn, so each has to leave it fit for the next.
    for (const auto& [show, word] : {std::pair{&UILayoutBattleResult::ShowGameClear, "CLEAR!"},
                                     {&UILayoutBattleResult::ShowGameOver, "DEFEAT"},
                                     {&UILayoutBattleResult::ShowTimeOver, "TIME UP!"}}) {
        const auto shown = (result.Get()->*show)();
        player.Wait(0.8f);
        EXPECT_TRUE(player.Sees(word));
        // Four letters are enough for a file name and keep the space and the exclamation mark out:
        // "TIME UP!" gives "TIME".
        player.TakePicture("build/pictures/battle_" + std::string(word, 4) + ".png");
        player.WaitFor(word, [&] { return shown.IsCompleted(); });
        // The task may complete only when the layout is out of sight.
        EXPECT_EQ(Seen<UILayoutBattleResult>(), 0);
    }
    result->DestroyResult();
}

TEST_F(BattleNotices, TheLastThreeThingsAreCountedOneByOne) {
    const auto counter =
        Instantiate<UIPartsAcquiredItem>("Prefabs/UI/InGame/Battle/UI_Parts_AcquiredItem", canvas);
    const auto number = counter->GetSceneObject()->FindDeep("Number")->GetComponent<Label>();
    std::vector<std::string> seen;
    counter->UpdateItemNum(10);
    // The condition also records: each time it is polled it adds the text if that differs from the
    // last one, so the list holds every change it saw.
    player.WaitFor("the count", [&] {
        if (seen.empty() || seen.back() != number->Text()) seen.push_back(number->Text());
        return number->Text() == "10";
    });
    // The count jumps from 0 to 10 - 2 = 8 and then goes up one by one.
    EXPECT_EQ(seen, (std::vector<std::string>{"0", "8", "9", "10"}));
    counter->UpdateItemNum(4);
    // A smaller number is shown at once, with no counting down.
    EXPECT_EQ(number->Text(), "4");
}

class TestStory final : public Object, public Implements<IWorldStoryPlayer, IBattleStoryDelegate> {
public:
    Task<> PlayAsync(std::string, StoryVariables, StoryInterruption, bool, CancellationToken token) override {
        // Far longer than the test, so in practice only the token can end the story.
        return wait::Seconds(100, false, LoopTiming::Update, token);
    }
    void StartStory() override { ++started; }
    void EndStory() override { ++ended; }
    int started = 0, ended = 0;
};

TEST_F(BattleNotices, AStoryEndsForTheBattleHoweverItEnds) {
    const auto story = New<TestStory>();
    // The same object is passed for both roles, as the one who plays and the one who is told.
    const auto stories = New<BattleStoryPlayer>(story, story);
    const CancellationTokenSource source;
    const auto scene = stories->PlayAsync("scene", {}, nullptr, true, source.Token());
    // The start is reported before PlayAsync hands back its task.
    EXPECT_TRUE(story->started == 1 && story->ended == 0);
    source.Cancel();
    player.WaitFor("the end", [&] { return scene.IsCompleted(); });
    // The caller still learns of the cancellation, though the battle has been told of the end, and
    // told just once.
    EXPECT_TRUE(scene.IsCanceled());
    EXPECT_EQ(story->ended, 1);
}

}  // namespace
}  // namespace game::screens
