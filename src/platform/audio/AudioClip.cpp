#include "platform/audio/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <iterator>
#include <numbers>
#include <optional>

#include "platform/log/Log.h"

namespace platform {

namespace {

constexpr int64_t c_mostValues = 2 * 48000 * 60 * 8;  // eight minutes in stereo, 92 MB

// A file in memory, as the sound library reads and writes it.
struct SoundFile {
    std::span<const uint8_t> read;
    std::vector<uint8_t> written;
    sf_count_t place = 0;

    sf_count_t Size() const { return sf_count_t(read.empty() ? written.size() : read.size()); }

    static SF_VIRTUAL_IO Access() {
        static constexpr auto of = [](void* file) { return static_cast<SoundFile*>(file); };
        return {[](void* file) { return of(file)->Size(); },
                [](sf_count_t offset, int from, void* file) {
                    const auto start = from == SEEK_SET   ? 0
                                       : from == SEEK_CUR ? of(file)->place
                                                          : of(file)->Size();
                    return of(file)->place = std::clamp<sf_count_t>(start + offset, 0, of(file)->Size());
                },
                [](void* to, sf_count_t count, void* file) {
                    count = std::clamp<sf_count_t>(count, 0, of(file)->Size() - of(file)->place);
                    if (count > 0) std::memcpy(to, of(file)->read.data() + of(file)->place, size_t(count));
                    of(file)->place += count;
                    return count;
                },
                [](const void* from, sf_count_t count, void* file) {
                    auto& written = of(file)->written;
                    const auto end = size_t(of(file)->place + count);
                    if (written.size() < end) written.resize(end);
                    std::memcpy(written.data() + of(file)->place, from, size_t(count));
                    of(file)->place += count;
                    return count;
                },
                [](void* file) { return of(file)->place; }};
    }
};

std::optional<AudioSamples> ReadSamples(std::span<const uint8_t> bytes) {
    if (bytes.empty()) return {};
    SoundFile file{bytes, {}};
    SF_VIRTUAL_IO access = SoundFile::Access();
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(
        sf_open_virtual(&access, SFM_READ, &info, &file), sf_close);
    if (!sound || info.channels < 1 || info.channels > 8 || info.samplerate < 1000 ||
        info.samplerate > 200000)
        return {};

    // Read in pieces: the length in a file's header may be anything.
    AudioSamples samples{{}, std::min(info.channels, 2), info.samplerate};
    if (info.frames > 0) samples.values.reserve(std::min(info.frames, c_mostValues / 2) * samples.channels);
    std::vector<int16_t> piece(size_t(4096) * info.channels);
    while (true) {
        const sf_count_t count = sf_readf_short(sound.get(), piece.data(), 4096);
        if (count <= 0) break;
        if (int64_t(samples.values.size()) > c_mostValues) return {};
        for (sf_count_t i = 0; i < count; ++i) {
            const int16_t* moment = &piece[size_t(i) * info.channels];
            samples.values.insert(samples.values.end(), moment, moment + samples.channels);
        }
    }
    if (samples.values.empty()) return {};
    return samples;
}

}  // namespace

AudioClip::AudioClip(AudioSamples samples, std::string name)
    : name(std::move(name)), _samples(std::make_shared<const AudioSamples>(std::move(samples))) {}

Ref<AudioClip> AudioClip::FromFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::vector<uint8_t> bytes{std::istreambuf_iterator<char>(file), {}};
    return FromBytes(bytes, path);
}

Ref<AudioClip> AudioClip::FromBytes(std::span<const uint8_t> file, std::string name) {
    if (auto samples = ReadSamples(file)) return New<AudioClip>(std::move(*samples), std::move(name));

    Log::Warning("The sound " + name + (file.empty() ? " is missing." : " can't be read."));
    AudioSamples silence;
    silence.values.resize(size_t(silence.rate));
    return New<AudioClip>(std::move(silence), std::move(name));
}

Ref<AudioClip> AudioClip::Tone(float frequency, float seconds, std::string name) {
    AudioSamples samples;
    samples.values.resize(size_t(std::max(seconds, 0.01f) * samples.rate));
    for (size_t i = 0; i < samples.values.size(); ++i) {
        const float time = float(i) / samples.rate, angle = 2 * std::numbers::pi_v<float> * frequency * time;
        const float loudness = std::min(time / 0.005f, 1.0f) * std::pow(1 - time / seconds, 2.0f);
        samples.values[i] = int16_t(12000 * loudness * (std::sin(angle) + 0.25f * std::sin(2 * angle)));
    }
    return New<AudioClip>(std::move(samples), std::move(name));
}

std::vector<uint8_t> AudioClip::ToWav() const {
    SoundFile file;
    SF_VIRTUAL_IO access = SoundFile::Access();
    SF_INFO info{};
    info.channels = _samples->channels;
    info.samplerate = _samples->rate;
    info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SNDFILE* sound = sf_open_virtual(&access, SFM_WRITE, &info, &file);
    if (!sound) throw IOException("The sound " + name + " can't be written.");
    sf_writef_short(sound, _samples->values.data(), _samples->Count());
    sf_close(sound);
    return std::move(file.written);
}

}  // namespace platform
