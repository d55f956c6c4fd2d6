/*
 * Checks how SurveyPointEffectPlayer sends orbs out and back and reports how many remain. Orbs
 * replaces the effect manager and creates bare objects instead of effects, Places supplies both
 * ends of the flight, and virtual time is advanced frame by frame. The reports collect in told, in
 * order of arrival.
 */
#include "battle/flow/SurveyPointEffects.h"

#include <gtest/gtest.h>

#include "framework/core/TimeEx.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "tests/support/Frames.h"
#include "tests/ui/effects/SilentEffect.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {
namespace {

// Plays until it is stopped.
class Orb final : public Component, public Implements<ui::SilentEffect> {
public:
    bool IsValidEffect() const override { return IsAlive(); }
    bool IsAlive() const override { return Object::IsAlive(); }
    // Destroys the object at once, which turns the pointers kept in Orbs::all false; Visible
    // relies on that.
    void Stop(bool) override { DestroyNow(GetSceneObject()); }
    Ptr<SceneObject> Node() const override { return GetSceneObject(); }
};

class Orbs final : public ui::EffectManager {
public:
    std::vector<Ptr<Orb>> all;

    using EffectManager::Play;
    Task<ui::EffectInfoRef> Play(ui::EffectType type, std::string path, Vector3 position, Target, SetupParam,
                                 CancellationToken) override {
        const auto orb = SceneObject::Create(path)->AddComponent<Orb>();
        orb->GetTransform()->SetPosition(position);
        // Only orbs are remembered. Effects with other paths get an object too, but do not count
        // as visible.
        if (path == "Item_SurveyPoint0") all.push_back(orb);
        co_return std::make_shared<ui::EffectInfo>("1", type, orb, path);
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
    int Visible() const {
        return static_cast<int>(std::ranges::count_if(all, [](const auto& orb) { return bool(orb); }));
    }
};
const ComponentType<Orbs> s_orbs;

struct Places final : ISurveyPointEmitPositionInfo {
    // Far along x compared with the spread of about 5 around the start, so the two parts of the
    // flight are easy to tell apart.
    std::optional<Vector3> receiver{{50, 0, 0}};
    Vector3 EmitPos() const override { return {1, 2, 3}; }
    std::optional<Vector3> SuctionPos() const override { return receiver; }
};

class SurveyPointEffects : public testing::Test {
protected:
    SurveyPointEffects() {
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
        SingletonHelper::SetupDerivedGO<Orbs, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<Orbs>();
    }
    ~SurveyPointEffects() override {
        // Disposed first and given 0.2 seconds, so that flights still under way can finish while
        // the effect manager exists.
        player->Dispose();
        Pass(0.2f);
        ui::EffectManager::Destroy();
        EngineScene::EndAll();
        TimeEx::SetGameTimeFunc();
        FrameLoop::EndAllWaits();
        Time::UseVirtualTime(false);
    }
    static void Pass(float seconds) {
        // Twenty frames of 0.05 make a second, so 0.9 gives 18. The added half rounds, so a
        // product just below a whole number does not lose a frame.
        for (int i = static_cast<int>(seconds * 20 + 0.5f); i > 0; --i) FrameLoop::RunFrame(0.05f);
    }
    void Play(int count, CancellationToken token = {}) {
        player
            ->PlaySearchPointEffect(
                places, count, [this](int remain) { told.push_back(remain); }, token)
            .Forget();
    }

    Ref<SurveyPointEffectPlayer> player = New<SurveyPointEffectPlayer>();
    Ptr<Orbs> effects;
    std::shared_ptr<Places> places = std::make_shared<Places>();
    std::vector<int> told;
};

// After 0.9 seconds the orbs hover level with their start, 4 to 6 units away, and none is
// reported. One second later all three have arrived, counted down from 2 to 0.
TEST_F(SurveyPointEffects, OrbsFlyOutAndThenToWhoEarnedThem) {
    Play(3);
    Pass(0.9f);
    ASSERT_EQ(effects->Visible(), 3);
    for (const auto& orb : effects->all) {
        const auto way = orb->GetTransform()->Position() - places->EmitPos();
        EXPECT_EQ(way.y, 0);
        EXPECT_NEAR(way.Magnitude(), 5, 1.01f);
    }
    EXPECT_TRUE(told.empty());
    Pass(1);
    EXPECT_EQ(told, (std::vector{2, 1, 0}));
    EXPECT_EQ(effects->Visible(), 0);
}

// With 30 orbs in flight, the next two are reported immediately. Disposing the player removes the
// 30, but each of them must still be reported, down to 0, or the points would never add up.
TEST_F(SurveyPointEffects, EveryOrbIsReportedWhateverHappensToIt) {
    Play(30);
    Play(2);
    EXPECT_EQ(told, (std::vector{1, 0})) << "too many at once: they land unseen";
    told.clear();
    player->Dispose();
    EXPECT_EQ(effects->Visible(), 0);
    Pass(0.1f);
    EXPECT_EQ(told.size(), 30u);
    EXPECT_EQ(told.back(), 0);
}

}  // namespace
}  // namespace game::battle
