/*
 * Tests how the party gathers around the prize after a victory. The fixture gives NotedBattle the
 * camera and party of PartyFixture, puts the item at z = 10 and ends the fight. The tests then
 * start a staging, let frames run and compare positions, the names still held in `battle->held`
 * and the state of the task.
 */
#include "battle/field/FieldItem.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "tests/battle/parties/PartyFixture.h"
#include "tests/screens/staging/NotedBattle.h"

namespace game::screens {
namespace {

class ArrangementTest : public PartyFixture {
protected:
    ArrangementTest() {
        battle->camera = camera;
        battle->party = party;
        presenter = battle->AddPresenter();
        item->GetTransform()->SetPosition({0, 0, 10});
        party->OnInGameEnd();
    }
    ~ArrangementTest() override { GameSceneManager::Destroy(); }

    float YawOf(int member) const { return Member(member)->TargetRotation().EulerAngles().y; }

    Ref<NotedBattle> battle = New<NotedBattle>();
    Ptr<BattleDirectionPresenter> presenter;
    Ptr<GameClearItemController> item = SceneObject::Create("Item")->AddComponent<GameClearItemController>();
};

}  // namespace

TEST_F(ArrangementTest, ThePartyGathersAtThePrizeAndLooksIntoTheCamera) {
    battle->lastAttacker = Member(2);
    const auto staging = presenter->GameClearStart(item, {});
    EXPECT_TRUE(presenter->GameClearStart(item, {}).IsCompleted());
    // A multiset would show a name twice if the second call had taken it too, so this also proves
    // that the repeated call did nothing.
    EXPECT_EQ(battle->held, (std::multiset<std::string>{"GameOver", "input", "menu", "taps"}));
    Play(8);
    EXPECT_TRUE(staging.IsCompleted());
    EXPECT_TRUE(battle->held.empty());
    // The last attacker stands eight in front of the item at z = 10; the others stand four in
    // front and two to either side.
    EXPECT_LT(Apart(Member(2)->GetTransform()->Position(), {0, 0, 2}), 1);
    EXPECT_LT(Apart(Member(0)->GetTransform()->Position(), {-2, 0, 6}), 1);
    EXPECT_LT(Apart(Member(1)->GetTransform()->Position(), {2, 0, 6}), 1);
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(YawOf(i), 180, 1);
}

TEST_F(ArrangementTest, WhoIsDeadOrGoneKeepsNobodyWaiting) {
    // The chosen leader is dead and another member vanishes on the way, so member 0 has to take
    // the leader's place at z = 2.
    Member(2)->CharacterStatus().SetHP(0);
    const auto staging = presenter->ArrangeGroup(party, Member(2), {0, 0, 10}, {});
    DestroyNow(Member(1)->GetSceneObject());
    Play(8);
    EXPECT_TRUE(staging.IsCompleted());
    EXPECT_LT(Apart(Member(0)->GetTransform()->Position(), {0, 0, 2}), 1);
}

TEST_F(ArrangementTest, AVictoryThatIsCutShortLeavesTheFightAsItWas) {
    // Ten rounds cut the staging off after 0, 20 and up to 180 frames, that is 0 to 6 seconds.
    for (int frames = 0; frames < 200; frames += 20) {
        const auto staging = presenter->GameClearStart(item, {});
        Play(float(frames) / 30);
        // Read before the presenter is destroyed, since that cancels a staging which still runs.
        const bool hasEnded = staging.IsCompleted();
        DestroyNow(presenter->GetSceneObject());
        Play(0.1f);
        EXPECT_TRUE(battle->held.empty()) << "after " << frames << " frames";
        EXPECT_EQ(staging.IsCanceled(), !hasEnded);
        EXPECT_NE(camera->ActiveTarget(), item->GetTransform());
        presenter = battle->AddPresenter();
    }
}

}  // namespace game::screens
