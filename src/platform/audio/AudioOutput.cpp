#include "platform/audio/AudioOutput.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <mutex>
#include <utility>
#include <vector>

#include "platform/log/Log.h"
#include "platform/task/FrameLoop.h"

namespace platform {

namespace {

struct Voices {
    std::mutex lock;
    std::vector<std::shared_ptr<AudioVoice>> all;
    float peak = 0;  // of the last moments' sum
    std::atomic<bool> isHidden = false;
    float shown = 1;  // 0 when hidden, and between them for a moment
    SDL_AudioDeviceID device = 0;
    AudioOutput::Recorder recorder;
};
Voices& Playing() {
    static Voices voices;
    return voices;
}

double StepOf(const AudioVoice& voice) {
    const float speed = std::max(voice.pitch.load(), 0.0f) * (voice.group ? voice.group->Speed() : 1);
    return double(speed) * voice.samples->rate / AudioOutput::c_rate;
}

// Where a place lies once the loop has jumped.
double Looped(const AudioVoice& voice, double place) {
    if (!voice.isLooping) return place;
    const double from = voice.loopFrom,
                 to = voice.loopTo > 0 ? voice.loopTo.load() : double(voice.samples->Count());
    return place >= to && from < to ? from + std::fmod(place - to, to - from) : place;
}

// Where it is after the place was moved; marks a voice that has reached its end, with nothing left to fade.
void Place(AudioVoice& voice, double place) {
    place = Looped(voice, place);
    if (place >= double(voice.samples->Count())) {
        place = 0;
        voice.isEnded = true;
        voice.heard = 0;
    }
    voice.place = place;
}

// At the end of the next piece. What is told to end dies away like a string under a hand.
float LoudnessOf(const AudioVoice& voice, size_t count) {
    constexpr float c_damping = 0.06f * AudioOutput::c_rate;
    if (voice.isEnded) return voice.heard > 0.002f ? voice.heard * std::exp(-float(count) / c_damping) : 0;
    return voice.isPaused ? 0 : voice.volume * (voice.group ? voice.group->Loudness() : 1);
}

// The value at a place between two moments, on a smooth curve through their neighbours.
float ValueAt(const AudioSamples& samples, int64_t known, double place, int channel, bool isRound) {
    const auto count = samples.Count();
    const auto moment = int64_t(place);
    const auto at = [&](int64_t i) -> float {
        if (isRound) i = (i + count) % count;
        return i < 0 || i >= known ? 0 : samples.values[size_t(i) * samples.channels + channel];
    };
    const float t = float(place - double(moment));
    const float a = at(moment - 1), b = at(moment), c = at(moment + 1), d = at(moment + 2);
    return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}

void AddVoice(AudioVoice& voice, std::span<float> values, float loudness) {
    const AudioSamples& samples = *voice.samples;
    const int64_t known = samples.Known();
    const int right = samples.channels - 1;
    const size_t count = values.size() / 2;
    const double step = StepOf(voice);
    const float before = voice.heard, change = (loudness - before) / float(count);
    const bool isRound = voice.isLooping && voice.loopTo <= 0 && voice.loopFrom <= 0;
    double place = voice.place;
    for (size_t i = 0; i < count && place < double(samples.Count()); ++i) {
        const float factor = (before + change * float(i + 1)) / 32768;
        const float left = ValueAt(samples, known, place, 0, isRound);
        values[2 * i] += factor * left;
        values[2 * i + 1] += factor * (right == 0 ? left : ValueAt(samples, known, place, right, isRound));
        place = Looped(voice, place + step);
    }
    voice.heard = loudness;
}

// Turns everything down where the sum is louder than a device can play, and slowly up again.
void Limit(std::span<float> values, float& peak) {
    constexpr float c_release = 1 - 1 / (0.2f * AudioOutput::c_rate);
    for (size_t i = 0; i + 1 < values.size(); i += 2) {
        peak = std::max({peak * c_release, std::abs(values[i]), std::abs(values[i + 1])});
        if (peak <= 1) continue;
        values[i] /= peak;
        values[i + 1] /= peak;
    }
}

void MixVoices(std::span<float> values) {
    auto& playing = Playing();
    const std::scoped_lock lock(playing.lock);
    std::ranges::fill(values, 0.0f);

    // When too many play, the less important ones move on unheard.
    if (playing.all.size() > AudioOutput::c_maxHeard) {
        std::ranges::sort(playing.all, {},
                          [](const auto& v) { return std::pair(v->priority.load(), v.get()); });
    }
    int heard = 0;
    const size_t count = values.size() / 2;
    for (const auto& voice : playing.all) {
        if (voice->samples->Known() == 0 && !voice->isEnded) continue;  // it begins when there is something
        const float loudness = LoudnessOf(*voice, count);
        if (voice->heard < 0) voice->heard = loudness;
        const bool isHeard = (loudness > 0 || voice->heard > 0) && heard++ < AudioOutput::c_maxHeard;
        if (isHeard) AddVoice(*voice, values, loudness);
        if (voice->isEnded || !voice->isPaused) Place(*voice, voice->place + StepOf(*voice) * double(count));
    }
    std::erase_if(playing.all, [](const auto& voice) { return voice->isEnded && voice->heard <= 0; });
    Limit(values, playing.peak);
    const float shown = playing.isHidden ? 0 : 1, step = (shown - playing.shown) / float(count);
    for (size_t i = 0; i < values.size(); ++i) values[i] *= playing.shown + step * float(i / 2 + 1);
    playing.shown = shown;
}

}  // namespace

bool AudioOutput::HasDevice() { return Playing().device != 0; }

bool AudioOutput::OpenDevice() {
    auto& playing = Playing();
    if (playing.device != 0) return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        SDL_AudioSpec wanted{};
        wanted.freq = c_rate;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = 1024;
        wanted.callback = [](void*, Uint8* bytes, int size) {
            MixVoices({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)});
        };
        playing.device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (playing.device == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (playing.device == 0) {
        Log::Info(std::string("No sound device: the game plays silently. ") + SDL_GetError());
        return false;
    }
    SDL_PauseAudioDevice(playing.device, 0);
    return true;
}

void AudioOutput::CloseDevice() {
    auto& playing = Playing();
    if (playing.device == 0) return;
    SDL_CloseAudioDevice(playing.device);
    playing.device = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioOutput::Reset() {
    if (!HasDevice()) return;
    CloseDevice();
    OpenDevice();
}

void AudioOutput::SetHidden(bool hidden) { Playing().isHidden = hidden; }

static void MoveOnWithFrames(void (*advance)()) {
    static const int step = FrameLoop::AddStep(LoopTiming::EarlyUpdate, 0, advance);
    (void)step;
}

void AudioOutput::Play(std::shared_ptr<AudioVoice> voice) {
    MoveOnWithFrames(AdvanceSilently);
    const std::scoped_lock lock(Playing().lock);
    Playing().all.push_back(std::move(voice));
}

void AudioOutput::Render(std::span<float> values) { MixVoices(values); }
void AudioOutput::Record(Recorder recorder) {
    MoveOnWithFrames(AdvanceSilently);
    Playing().recorder = std::move(recorder);
}

void AudioOutput::AdvanceSilently() {
    auto& playing = Playing();
    if (playing.device != 0) return;
    if (playing.recorder) {
        std::vector<float> values(2 * size_t(std::lround(Time::UnscaledDelta() * c_rate)));
        if (!values.empty()) MixVoices(values);
        return playing.recorder(values);
    }
    const std::scoped_lock lock(playing.lock);
    for (const auto& voice : playing.all) {
        if (voice->isEnded || voice->isPaused) continue;
        Place(*voice, voice->place + StepOf(*voice) * c_rate * double(Time::UnscaledDelta()));
    }
    std::erase_if(playing.all, [](const auto& voice) { return voice->isEnded.load(); });
}

}  // namespace platform
