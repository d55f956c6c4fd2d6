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
#include "platform/thread/ThreadPool.h"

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

// A sound in a file, piece by piece. More than two channels lose the others.
class SoundReader {
public:
    explicit SoundReader(std::span<const uint8_t> bytes) : _file{bytes, {}} {
        if (bytes.empty()) return;
        _sound.reset(sf_open_virtual(&_access, SFM_READ, &_info, &_file));
        if (_info.channels < 1 || _info.channels > 8 || _info.samplerate < 1000 || _info.samplerate > 200000)
            _sound = nullptr;
        _piece.resize(_sound ? size_t(4096) * _info.channels : 0);
    }

    bool CanRead() const { return _sound != nullptr; }
    int Channels() const { return std::min(_info.channels, 2); }
    int Rate() const { return _info.samplerate; }
    int64_t ToldCount() const { return _info.frames; }  // in its header, where anything may stand

    // Nothing at its end.
    std::span<const int16_t> Next() {
        const sf_count_t count = std::max<sf_count_t>(sf_readf_short(_sound.get(), _piece.data(), 4096), 0);
        const int all = _info.channels, kept = Channels();
        for (sf_count_t i = 1; i < count && all > kept; ++i)
            std::copy_n(&_piece[size_t(i * all)], kept, &_piece[size_t(i * kept)]);
        return {_piece.data(), size_t(count * kept)};
    }

private:
    SoundFile _file;
    SF_VIRTUAL_IO _access = SoundFile::Access();
    SF_INFO _info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> _sound{nullptr, sf_close};
    std::vector<int16_t> _piece;
};

std::optional<AudioSamples> ReadSamples(std::span<const uint8_t> bytes) {
    SoundReader reader(bytes);
    if (!reader.CanRead()) return {};
    AudioSamples samples{{}, reader.Channels(), reader.Rate(), nullptr};
    if (reader.ToldCount() > 0)
        samples.values.reserve(std::min(reader.ToldCount(), c_mostValues / 2) * samples.channels);
    for (auto piece = reader.Next(); !piece.empty(); piece = reader.Next()) {
        if (int64_t(samples.values.size()) > c_mostValues) return {};
        samples.values.insert(samples.values.end(), piece.begin(), piece.end());
    }
    if (samples.values.empty()) return {};
    return samples;
}

// As many values as were told: what is missing in the file stays silent.
void ReadLater(std::span<const uint8_t> bytes, const std::shared_ptr<AudioSamples>& samples) {
    ThreadPool::Run([file = std::vector(bytes.begin(), bytes.end()), samples] {
        auto& [values, channels, rate, reading] = *samples;
        SoundReader reader(file);
        values.resize(size_t(reading->count * channels));
        for (size_t known = 0; known < values.size();) {
            const auto piece = reader.Next();
            if (piece.empty()) break;
            const size_t count = std::min(piece.size(), values.size() - known);
            std::copy_n(piece.begin(), count, values.begin() + std::ptrdiff_t(known));
            known += count;
            reading->known.store(int64_t(known) / channels, std::memory_order_release);
        }
        reading->known.store(reading->count, std::memory_order_release);
    });
}

}  // namespace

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

Ref<AudioClip> AudioClip::FromContent(std::span<const uint8_t> file, std::string name) {
    constexpr int64_t c_long = 5;  // seconds
    const SoundReader sound(file);
    const int64_t count = sound.CanRead() ? sound.ToldCount() : 0;
    if (count <= c_long * sound.Rate() || count > c_mostValues / sound.Channels())
        return FromBytes(file, std::move(name));
    const auto samples =
        std::make_shared<AudioSamples>(AudioSamples{{}, sound.Channels(), sound.Rate(), nullptr});
    samples->reading = std::make_shared<AudioSamples::Reading>(count);
    ReadLater(file, samples);
    return New<AudioClip>(samples, std::move(name));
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
