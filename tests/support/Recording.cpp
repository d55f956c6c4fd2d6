#include "tests/support/Recording.h"

#include <algorithm>
#include <cmath>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioOutput.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"

namespace test {

using namespace platform;

Recording::Recording() {
    AudioOutput::Record([this](std::span<const float> values) {
        _values.insert(_values.end(), values.begin(), values.end());
    });
}
Recording::~Recording() { AudioOutput::Record(nullptr); }

float Recording::Peak(float from, float to) const {
    const auto at = [&](float seconds) {
        return std::min(_values.size(), 2 * size_t(std::max(0.0f, seconds) * c_rate));
    };
    float peak = 0;
    for (size_t i = at(from); i < at(to); ++i) peak = std::max(peak, std::abs(_values[i]));
    return peak;
}

void Recording::Save(const std::string& path) const {
    AudioSamples samples;
    samples.channels = 2;
    samples.rate = c_rate;
    for (const float value : _values)
        samples.values.push_back(int16_t(std::lround(32767 * std::clamp(value, -1.0f, 1.0f))));
    Directory::Create(std::string(Path::Folder(path)));
    File::WriteAllBytes(path, New<AudioClip>(std::move(samples))->ToWav());
}

}  // namespace test
