/*
 * Checks the parts that movement is built of: the module that moves and turns an object, the
 * checker that notices when someone is stuck, and the layer that merges values from several
 * sources. A request to the module is made first and then carried out by Frame, which lets time
 * pass before it updates. The checker and the layer are tried without any scene object.
 */
#include <gtest/gtest.h>

#include "platform/scene/EngineScene.h"
#include "tests/world/movement/MoverFixture.h"
#include "world/movement/BaseLayer.h"
#include "world/movement/MoveStuckChecker.h"

namespace game::world {
namespace {

class MoveModuleTest : public MoverFixture {
protected:
    void Frame() {
        Run(1.0f / 30);
        module->UpdateMove();
    }
    float Yaw() const { return object->GetTransform()->EulerAngles().y; }

    Ptr<SceneObject> object = SceneObject::Create("Object");
    std::optional<Quaternion> fallback;
    // Must come after the object and the fallback, which it uses. The lambda reads the fallback
    // anew each time, so a test can set it later.
    Ref<MoveNavMeshCharacterModule> module =
        New<MoveNavMeshCharacterModule>(object->GetTransform(), nullptr, [this] { return fallback; });
};

TEST_F(MoveModuleTest, ARequestHoldsForOneUpdate) {
    module->SetMovePosition(Vector3{1, 0, 0});
    Frame();
    EXPECT_EQ(object->GetTransform()->Position(), (Vector3{1, 0, 0}));
    // If the request were still in force, the next update would pull the object back to x = 1.
    object->GetTransform()->SetPosition({2, 0, 0});
    Frame();
    EXPECT_EQ(object->GetTransform()->Position(), (Vector3{2, 0, 0}));
}

TEST_F(MoveModuleTest, ItTurnsBitByBitToWhereItGoes) {
    // A turn covers about 8 / 30 = 0.27 of the remaining angle in one frame. Of 90 degrees that is
    // 24, and the limits of 16.8 and 31.2 allow for another way of smoothing.
    constexpr float share = 8.0f / 30;
    module->SetMovePosition(std::nullopt, Vector3{1, 0, 0});
    Frame();
    EXPECT_GT(Yaw(), 90 * share * 0.7f);
    EXPECT_LT(Yaw(), 90 * share * 1.3f);

    const float before = Yaw();
    // The direction is 0.2 long and the threshold 0.3, so the object keeps its heading instead of
    // turning round.
    module->SetMovePosition(std::nullopt, Vector3{-0.2f, 0, 0}, 0.3f);
    Frame();
    EXPECT_NEAR(Yaw(), before, 0.01f) << "shorter than the threshold";
    module->SetMovePosition(std::nullopt, Vector3{0, 5, 0});
    Frame();
    EXPECT_NEAR(Yaw(), before, 0.01f) << "only upwards";

    // Used when nobody asks for a direction. After 60 frames at such a share, practically nothing
    // of the angle is left.
    fallback = Quaternion::Euler(0, 180, 0);
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_NEAR(Yaw(), 180, 1);

    module->SetMoveRotation(Quaternion::Euler(0, 45, 0));
    Frame();
    EXPECT_NEAR(Yaw(), 45, 0.01f) << "at once";
    // The same kind of request, but now by a share: from 45 towards 90 the first frame should
    // reach about 57.
    module->SetMoveRotation(Quaternion::Euler(0, 90, 0), MoveCharacterRotationType::Interpolation);
    Frame();
    EXPECT_GT(Yaw(), 46);
    EXPECT_LT(Yaw(), 80);
}

TEST_F(MoveModuleTest, AnAgentFollowsItsObject) {
    Build({platform::test::Floor(20, 20)});
    const auto mover = AddMover({0, 0, 0});
    mover->Start({-5, 0, 0});
    Run(0.3f);
    mover->module->WarpPosition(Vector3{5, 0, 5});
    // Compared before another frame runs, so the warp itself must take the agent along. Otherwise
    // the agent would go on from its old place.
    EXPECT_EQ(mover->controller->RawNextPosition(), mover->Position());
    Run(4);
    EXPECT_LE(Apart(mover->Position(), {-5, 0, 0}), 0.5f) << "it still knows where to go";
}

TEST_F(MoveModuleTest, WhoStaysTooLongIsStuck) {
    MoveStuckChecker checker(GameConfigParam::MoveStuckCheckerParam_Default);
    const auto checkFor = [&](float seconds, const Vector3& position) {
        int times = 0;
        // Counts how often the checker reports, not whether it is stuck, so a report in each frame
        // would show up as a large number.
        for (int i = 0; i < seconds * 30; ++i) {
            Run(1.0f / 30);
            times += checker.CheckUpdateStuck(position);
        }
        return times;
    };
    // Time carries over between the calls. The 0.9 seconds here and the first 0.1 of the next call
    // make one report, then the count starts afresh. Moving from x = 0.5 to 1.5 starts it again,
    // so the last 0.9 seconds aren't enough.
    EXPECT_EQ(checkFor(0.9f, {0, 0, 0}), 0);
    EXPECT_EQ(checkFor(1, {0.5f, 9, 0}), 1) << "heights don't count";
    EXPECT_EQ(checkFor(1, {0.5f, 0, 0}), 1);
    EXPECT_EQ(checkFor(0.9f, {1.5f, 0, 0}), 0);
    // The flag stays set after the object has moved on, until it is cleared.
    EXPECT_TRUE(checker.IsStuck);
    checker.ClearStuck();
    EXPECT_FALSE(checker.IsStuck);
}

// ---- Layers

struct Factor {
    std::optional<int> value;
    bool IsEnabled() const { return value.has_value(); }
    bool Equals(const Factor& other) const { return value == other.value; }
    void MergeFrom(const Factor& other) {
        // An empty value has no say and leaves the result as it is. The first value is multiplied
        // by 1, so 2 followed by 5 gives 2 and then 10.
        if (other.value) value = value.value_or(1) * *other.value;
    }
    void Reset() { value.reset(); }
};
class Factors final : public BaseLayer<Factor> {
public:
    // Four sources, so the indexes 1 to 3 used below are within range.
    Factors() : BaseLayer(4) {}
    int ActiveIndex() const override { return 0; }
    Factor CreateDefaultParam() const override { return {}; }
};

TEST(BaseLayer, FoldsWhatItsSourcesSay) {
    Factors factors;
    std::vector<std::optional<int>> told;
    factors.SetUpdateFunc([&](const Factor& result) {
        told.push_back(result.value);
        // Asks to be told again for 6 alone, which makes the first late update repeat it.
        return result.value == 6 ? LayerUpdateResult::NeedUpdate : LayerUpdateResult::Completed;
    });
    Factor active;
    factors.SetParam(1, {});
    EXPECT_FALSE(factors.TryGetActiveInfo(active)) << "nothing was said";
    factors.SetParam(1, {2});
    factors.SetParam(1, {2});
    factors.SetParam(3, {5});
    factors.SetParam(3, {});
    factors.SetParam(2, {3});
    factors.LateUpdateLayer();
    factors.SetParam(2, {4});
    factors.LateUpdateLayer();
    // Setting 2 tells 2, and the same value again tells nothing. Adding 5 gives 10, taking it away
    // gives 2, and adding 3 gives 6. The late update repeats the 6, then 4 in place of 3 gives 8.
    // As 8 was completed, the last late update is silent.
    EXPECT_EQ(told, (std::vector<std::optional<int>>{2, 10, 2, 6, 6, 8}));
    factors.ResetAllLayer();
    // Unlike at the start there is a result now, but an empty one.
    EXPECT_TRUE(factors.TryGetActiveInfo(active));
    EXPECT_FALSE(active.IsEnabled());
}

}  // namespace
}  // namespace game::world
