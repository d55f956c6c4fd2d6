#include <gtest/gtest.h>

#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace game {
namespace {

// A stake in a rock would stick out of its top.
TEST(Palisade, HasStakesOnlyWhereNoRockClosesTheWay) {
    PlainLook::Install();
    for (const std::string biome : {"Meadow", "Cave", "Strand", "Snow", "Ember"}) {
        constexpr float c_rock = -6, c_halfWidth = 1.5f;
        Instantiate("Things/" + biome + "/wall")->GetTransform()->SetPosition({c_rock, 0, 30});
        for (const auto* effect : {"Prefabs/Effects/Stakes", "Prefabs/Effects/Stakes_Fall"}) {
            const auto palisade = Instantiate(effect);
            palisade->GetTransform()->SetPosition({0, 0, 30});
            FrameLoop::RunFrames(2, 0.05f);
            int count = 0;
            for (const auto& stake : palisade->Find("Stakes")->Children()) {
                if (stake->Name() != "Stake" || !stake->IsActiveSelf()) continue;
                EXPECT_GT(std::abs(stake->GetTransform()->Position().x - c_rock), c_halfWidth)
                    << effect << " in " << biome;
                ++count;
            }
            EXPECT_GE(count, 11);
        }
        EngineScene::EndAll();
    }
    SetTemplateDresser(nullptr);
}

}  // namespace
}  // namespace game
