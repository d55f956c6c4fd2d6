/*
 * Gives the tests of stagings a world without real effects or real time. StagingTest puts
 * StagedEffects in the place of the EffectManager, so the effects that are asked for land in a
 * list with the game's time, and Pass moves the clocks on by frames. A test sets isPaused to stop
 * the game's clock while frames still run.
 */
#pragma once

#include <gtest/gtest.h>

#include "framework/core/TimeEx.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "tests/support/Frames.h"
#include "tests/world/buffs/SomeEffect.h"
#include "ui/effects/EffectManager.h"

namespace game::screens {

// Writes down which effects play, and keeps them until somebody stops them.
class StagedEffects final : public ui::EffectManager {
public:
    struct Played {
        std::string name;
        // The same object goes to the caller in its EffectInfo, so an effect stopped there no
        // longer counts in Playing.
        Ref<world::SomeEffect> effect;
        float time;  // the game's
    };
    std::vector<Played> played;

    bool HasPlayed(std::string_view name) const { return Count(name) > 0; }
    int64_t Count(std::string_view name) const { return std::ranges::count(played, name, &Played::name); }
    int Playing() const {
        return int(std::ranges::count_if(played, [](const auto& each) { return each.effect->isPlaying; }));
    }
    std::string Names() const {
        std::string names;
        for (const auto& each : played) names += each.name + " ";
        return names;
    }

    Task<ui::EffectInfoRef> Create(ui::EffectType type, std::string name, Target, SetupParam,
                                   CancellationToken token) override {
        // A request that was cancelled beforehand throws here and leaves no entry in played.
        token.ThrowIfCancellationRequested();
        played.push_back({name, New<world::SomeEffect>(), TimeEx::GameTime()});
        co_return std::make_shared<ui::EffectInfo>("effect", type, played.back().effect, name);
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam, SetupParam,
                                                   CancellationToken, int) override {
        co_return nullptr;
    }
};
inline const ComponentType<StagedEffects> s_stagedEffects;

// The game's clocks run in virtual time, and effects are only noted.
class StagingTest : public testing::Test {
protected:
    StagingTest() {
        Time::UseVirtualTime(true);
        // The function reads isPaused through this fixture, so the destructor has to replace it
        // before the fixture is gone.
        TimeEx::SetGameTimeFunc([this] { return isPaused; });
        SingletonHelper::SetupDerivedGO<StagedEffects, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<StagedEffects>();
    }
    ~StagingTest() override {
        // The members of a derived test are already destroyed here, as they go before this body
        // runs.
        ui::EffectManager::Destroy();
        ui::EffectManager::SetCreator(nullptr);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }
    static void Pass(float seconds) {
        // Rounds to the nearest number of frames of 0.05 seconds: 0.15 gives int(3.5) = 3, and
        // anything below 0.025 gives none.
        for (int i = int(seconds * 20 + 0.5f); i > 0; --i) FrameLoop::RunFrame(0.05f);
    }

    bool isPaused = false;
    Ptr<StagedEffects> effects;
};

}  // namespace game::screens
