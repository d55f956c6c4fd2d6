#include "battle/flow/InGameManager.h"
#include "battle/units/BattleObject.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "scenes/ingame/InGame.h"
#include "tests/play/WorldMapVisit.h"

namespace game::play {
namespace {

// A failure may come at any moment of a battle, and leads back to the title.
class LongRestarts : public WorldMapVisit {
protected:
    static size_t CountObjects() {
        size_t count = 0;
        for (const auto& scene : EngineScene::All()) {
            for (const auto& root : scene->Roots())
                count += root->GetComponentsInChildren<Transform>(true).size();
        }
        return count;
    }
    static Ptr<scenes::InGame> Battle() {
        return GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>();
    }
};

TEST_F(LongRestarts, OutOfABattleLeaveNothingBehind) {
    EnterMap();
    TapDungeon("MD_001_001");
    ASSERT_TRUE(player.WaitToSee("Set out"));
    player.Wait(1);
    player.Tap("Set out");
    player.WaitFor(
        "the battle", [] { return Battle() != nullptr; }, c_patience);
    std::optional<size_t> count;
    for (const float seconds : {2.0f, 1.0f, 8.0f}) {
        player.Wait(seconds);
        Restart();
        player.Wait(2);
        EXPECT_TRUE(FindAll<battle::BaseBattleObjectController>(true).empty());
        if (count) {
            EXPECT_NEAR(CountObjects(), *count, 10) << "some services are made at their first use";
        }
        count = CountObjects();
        player.Tap("Tap");
        ASSERT_TRUE(player.WaitToSee("was interrupted", c_patience));
        player.Wait(1);
        player.Tap("Go on");
        player.WaitFor(
            "the battle", [] { return Battle() != nullptr; }, c_patience);
    }
}

}  // namespace
}  // namespace game::play
