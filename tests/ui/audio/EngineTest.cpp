#include <gtest/gtest.h>

#include "platform/math/Random.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"
#include "tests/support/ErrorWatch.h"
#include "tests/support/Frames.h"
#include "tests/support/Seeds.h"
#include "ui/audio/engine/AudioPlayableEngine.h"
#include "ui/audio/engine/AudioUnrestrictedOneShot.h"

namespace game::ui {
namespace {

using ::test::FailureOf;

class SoundEngine : public testing::Test {
protected:
    SoundEngine() : engine(SceneObject::Create("Audio")->AddComponent<AudioPlayableEngine>()) {
        engine->SetOnStateChanged([this](const Ptr<AudioTrackInfo>& info, AudioTrackState state, int) {
            told += info->name + " " + std::string(EnumText(state)) + ", ";
        });
    }
    ~SoundEngine() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    Ref<AudioTrackInfo> Make(std::string name, AudioChannel channel, float seconds = 2) {
        const auto info = New<AudioTrackInfo>();
        info->name = std::move(name);
        info->Channel = channel;
        info->AudioClip = AudioClip::Tone(440, seconds);
        return info;
    }
    AudioTrackState StateOf(const AudioTrackInfo& info, int lane = 0) const {
        return engine->GetAudioTrackState(info.Channel, info.TrackName(), lane);
    }
    std::vector<Ptr<AudioSource>> Heard() const {
        auto sources = engine->GetSceneObject()->GetComponentsInChildren<AudioSource>();
        std::erase_if(sources, [](const auto& source) { return !source->IsPlaying(); });
        return sources;
    }
    static void Run(float seconds) { FrameLoop::RunFrames(static_cast<int>(seconds * 20 + 0.5f), 0.05f); }
    std::string TakeTold() { return std::exchange(told, {}); }

    ::test::ErrorWatch errors;
    Ptr<AudioPlayableEngine> engine;
    std::string told;
};

TEST_F(SoundEngine, NewMusicEndsTheOldAtOnce) {
    const auto calm = Make("calm", AudioChannel::BGM), battle = Make("battle", AudioChannel::BGM);
    calm->IsStopFadeOut = true;
    calm->StopFadeOutDuration = 1;
    engine->Play(calm);
    Run(0.2f);
    engine->Play(battle);
    EXPECT_EQ(TakeTold(), "calm Playing, calm Stopped, battle Playing, ");
    EXPECT_EQ(Heard().size(), 1u);
    Run(3);
    EXPECT_EQ(TakeTold(), "battle Finished, ");
    EXPECT_EQ(StateOf(*battle), AudioTrackState::Idle);
    EXPECT_EQ(engine->BusySourceCount(), 0);
}

TEST_F(SoundEngine, AFullDescriptionDropsItsOldestTrack) {
    const auto tap = Make("tap.wav", AudioChannel::SE);
    for (const int limit : {0, 1, 3}) {
        tap->IsLimit = limit > 0;
        tap->LimitCount = limit;
        for (int i = 0; i < 5; ++i) engine->Play(tap);
        engine->Play(tap, 1);  // another lane
        EXPECT_EQ(Heard().size(), std::max(limit, 1) + 1u) << limit;
        Run(3);
        EXPECT_EQ(engine->BusySourceCount(), 0);
    }
}

TEST_F(SoundEngine, ALoopWithAnIntroGoesBackToItsStart) {
    const auto music = Make("music", AudioChannel::BGM, 10);
    music->LoopType = AudioTrackLoopType::LoopWithIntro;
    music->LoopStartTime = 2;
    music->LoopEndTime = 5;
    engine->Play(music);
    Run(5.5f);
    EXPECT_EQ(TakeTold(), "music Playing, music Looped, music Playing, ");
    EXPECT_NEAR(Heard().at(0)->Time(), 2.5f, 0.11f);
    Run(6);
    EXPECT_EQ(TakeTold(), "music Looped, music Playing, music Looped, music Playing, ");
}

TEST_F(SoundEngine, AStopFadesOutUnlessTheTrackIsPaused) {
    const auto music = Make("music", AudioChannel::BGM, 20);
    music->IsStopFadeOut = true;
    music->StopFadeOutDuration = 1;
    engine->Play(music);
    engine->Stop(AudioChannel::BGM);
    Run(0.5f);
    EXPECT_EQ(StateOf(*music), AudioTrackState::Playing);
    EXPECT_NEAR(Heard().at(0)->Volume(), 0.5f, 0.1f);

    engine->Pause(AudioChannel::BGM);
    Run(2);
    EXPECT_EQ(StateOf(*music), AudioTrackState::Paused);
    engine->UnPause(AudioChannel::BGM);
    EXPECT_NEAR(Heard().at(0)->Volume(), 0.5f, 0.1f);

    engine->Stop(AudioChannel::BGM);
    Run(1.2f);
    EXPECT_EQ(engine->BusySourceCount(), 0);
}

TEST_F(SoundEngine, ACrossFadeReplacesTheMusicOrLeavesItAsItWas) {
    const auto calm = Make("calm", AudioChannel::BGM, 60), battle = Make("battle", AudioChannel::BGM, 60);
    calm->Volume = 0.8f;
    engine->Play(calm);
    Run(0.1f);

    CancellationTokenSource source;
    auto fade = engine->PlayWithCrossFade(source.Token(), battle, 1);
    Run(0.5f);
    EXPECT_EQ(Heard().size(), 2u);
    source.Cancel();
    EXPECT_THROW(std::rethrow_exception(FailureOf(fade)), OperationCanceledException);
    Run(0.1f);
    ASSERT_EQ(Heard().size(), 1u);
    EXPECT_FLOAT_EQ(Heard()[0]->Volume(), 0.8f);
    EXPECT_EQ(StateOf(*calm), AudioTrackState::Playing);

    ::test::Await(engine->PlayWithCrossFade({}, battle, 1));
    Run(0.1f);
    EXPECT_EQ(StateOf(*calm), AudioTrackState::Idle);
    EXPECT_EQ(StateOf(*battle), AudioTrackState::Playing);
    ::test::Await(engine->PlayWithCrossFade({}, battle, 0.5f));  // into itself
    EXPECT_EQ(Heard().size(), 1u);
}

TEST_F(SoundEngine, OverlappingShotsAreBoundedAndGetSofter) {
    using Data = AudioUnrestrictedOneShotAudioClipData;
    for (const auto& [voices, factor] : {std::pair{2, 0.6667f}, {3, 0.4574f}, {5, 0.4067f}, {10, 0.4001f}})
        EXPECT_NEAR(Data::GetAttenuated(voices, 0.6f), factor, 0.001f) << voices;

    const auto coin = Make("coin", AudioChannel::SE, 1), silent = Make("silent", AudioChannel::SE);
    coin->OneShotType = silent->OneShotType = AudioOneShotType::Unrestricted;
    silent->Volume = 0;
    engine->PlayOneShot(silent);
    for (int i = 0; i < 11; ++i) engine->PlayOneShot(coin);
    std::string ten;
    for (int i = 0; i < 10; ++i) ten += "coin Playing, ";
    EXPECT_EQ(TakeTold(), ten);
    EXPECT_EQ(engine->BusySourceCount(), 1);

    engine->SetPitch(AudioChannel::SE, 2);
    Run(0.6f);  // twice as fast
    engine->PlayOneShot(coin);
    EXPECT_EQ(TakeTold(), "coin Playing, ");
}

TEST_F(SoundEngine, VolumesAreDecibelsOfTheMixerAndMuteHoldsForLaterSounds) {
    for (const float volume : {0.0f, 0.6f, 1.0f}) {
        engine->SetVolume(AudioChannel::SE, volume);
        EXPECT_NEAR(engine->GetVolume(AudioChannel::SE), volume, 0.0001f);
    }
    ::test::Await(engine->ResetVolume({}));
    EXPECT_NEAR(engine->GetVolume(AudioChannel::SE), 0.8f, 0.0001f);

    const auto tap = Make("tap", AudioChannel::SE);
    engine->Mute(AudioChannel::SE, true);
    engine->Play(tap);
    EXPECT_TRUE(Heard().at(0)->IsMuted());
    engine->Mute(false);
    EXPECT_FALSE(Heard().at(0)->IsMuted());
}

TEST_F(SoundEngine, WhatCanNotBePlayedChangesNothing) {
    EXPECT_THROW(engine->Play(nullptr), ArgumentNullException);
    engine->Play(Make("voice", AudioChannel::Voice));
    EXPECT_EQ(told, "");
}

// Notices of the system must neither keep a stopped track nor bring it back.
TEST_F(SoundEngine, AfterAnyRunEverySourceIsBackInItsPool) {
    std::vector<Ref<AudioTrackInfo>> all{Make("a", AudioChannel::BGM), Make("b", AudioChannel::BGM, 0.3f),
                                         Make("c", AudioChannel::SE), Make("d", AudioChannel::SE, 0.1f)};
    all[0]->LoopType = AudioTrackLoopType::Loop;
    all[0]->IsStopFadeOut = all[2]->IsStopFadeOut = true;
    all[0]->StopFadeOutDuration = all[2]->StopFadeOutDuration = 0.3f;
    all[2]->LoopType = AudioTrackLoopType::LoopWithIntro;
    all[3]->IsLimit = true;
    all[3]->LimitCount = 4;
    // Whoever hears of an end may play on at once.
    int plays = 0;
    engine->SetOnStateChanged([&](const Ptr<AudioTrackInfo>& info, AudioTrackState state, int lane) {
        if (state == AudioTrackState::Finished && info == all[3] && ++plays % 3) engine->Play(all[3], lane);
    });
    for (const uint32_t seed : Seeds(5)) {
        Random::Generator random(seed);
        for (int i = 0; i < 400; ++i) {
            const auto& info = all[random.Range(0, 4)];
            const int lane = info->Channel == AudioChannel::SE ? random.Range(0, 2) : 0;
            switch (random.Range(0, 8)) {
                case 0:
                    engine->Stop(info->Channel, lane);
                    break;
                case 1:
                    engine->Stop(info->Channel, info->TrackName(), lane);
                    break;
                case 2:
                    engine->Pause(info->Channel, lane);
                    break;
                case 3:
                    engine->UnPause(info->Channel, lane);
                    break;
                case 4:
                    SceneLoop::ApplicationFocused(i % 2 == 0);
                    break;
                case 5:
                    SceneLoop::ApplicationPaused(i % 2 == 0);
                    break;
                default:
                    engine->Play(info, lane);
                    break;
            }
            if (random.Range(0, 3) == 0) Run(0.05f);
        }
        plays = 0;
        for (int i = 0; i < 2; ++i) {
            engine->Stop(AudioChannel::BGM);
            engine->Stop(AudioChannel::SE, 0);
            engine->Stop(AudioChannel::SE, 1);
            Run(1);
        }
        EXPECT_EQ(engine->BusySourceCount(), 0) << seed;
        EXPECT_TRUE(Heard().empty()) << seed;
    }
}

}  // namespace
}  // namespace game::ui
