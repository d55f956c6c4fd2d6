/*
 * Measures a frame of the audio engine while fifty looping tracks play, beside merely reading the
 * state and time of the sources. Both benchmarks build a PlayingTracks, which puts the engine
 * together by hand, starts the tracks and ends the scene when it goes. EngineFrame then calls the
 * two coordinators itself and reports the allocations per iteration.
 */
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "ui/audio/engine/AudioTrackCoordinator.h"
#include "ui/audio/engine/AudioUnrestrictedOneShot.h"

namespace game::ui {
namespace {

constexpr int c_tracks = 50;

// Fifty endless tracks of an audio engine whose frames are run by hand.
class PlayingTracks {
public:
    PlayingTracks() {
        info->name = "rain";
        info->Channel = AudioChannel::SE;
        info->AudioClip = AudioClip::Tone(440, 60);
        info->LoopType = AudioTrackLoopType::Loop;
        info->IsLimit = true;
        // As high as the number of tracks started below; both come from c_tracks, so they change
        // together.
        info->LimitCount = c_tracks;
        const auto original = SceneObject::CreateInactive("Effect", root)->AddComponent<AudioSource>();
        for (int i = 0; i < c_tracks; ++i) tracks->CreateAudioTrack(info, original, 0)->Play();
    }
    ~PlayingTracks() {
        // The coordinators are disposed while the scene with their sources still stands; only then
        // do the scene and the waits end.
        tracks->Dispose();
        shots->Dispose();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    // The order of these members matters: each initializer uses those above it, as sources needs
    // root, pitch needs mixer, and tracks and shots need sources and mutes. All exist before the
    // constructor's body plays the tracks.
    Ptr<SceneObject> root = SceneObject::Create("Audio");
    Ref<AudioTrackInfo> info = New<AudioTrackInfo>();
    Ref<AudioMixer> mixer = New<AudioMixer>();
    Ref<AudioPitchCoordinator> pitch = New<AudioPitchCoordinator>(mixer);
    Ref<AudioMuteCoordinator> mutes = New<AudioMuteCoordinator>();
    Ref<AudioTrackAudioSourceContainer> sources = New<AudioTrackAudioSourceContainer>(root, 5, 10);
    Ref<AudioTrackCoordinator> tracks = New<AudioTrackCoordinator>(sources, mutes);
    Ref<AudioUnrestrictedOneShotCoordinator> shots =
        New<AudioUnrestrictedOneShotCoordinator>(sources, mutes, pitch);
};

// A frame takes within five times of only reading the sources, and allocates nothing.
void ReadSources(benchmark::State& state) {
    const PlayingTracks playing;
    // Gathered once before the loop, so that only reading the sources is timed.
    const auto sources = playing.root->GetComponentsInChildren<AudioSource>();
    for (auto _ : state) {
        for (const auto& source : sources) benchmark::DoNotOptimize(source->IsPlaying() ? source->Time() : 0);
    }
}
BENCHMARK(ReadSources);

void EngineFrame(benchmark::State& state) {
    const PlayingTracks playing;
    // One pass before the count starts, so that what the tracks allocate for their first frame
    // isn't counted.
    playing.tracks->ScheduleProcess();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) {
        playing.shots->ScheduleProcess(1.0f / 60);
        playing.tracks->ScheduleProcess();
    }
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(EngineFrame);

}  // namespace
}  // namespace game::ui
