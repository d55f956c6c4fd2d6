#include "tools/player/Sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioOutput.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/text/Text.h"
#include "tools/player/Errands.h"

using namespace platform;
using namespace game;

namespace {

// What the game lets be heard, in the time of its frames.
class Recording {
public:
    Recording() {
        AudioOutput::Record([this](std::span<const float> values) {
            _values.insert(_values.end(), values.begin(), values.end());
        });
    }
    ~Recording() { AudioOutput::Record(nullptr); }
    Recording(const Recording&) = delete;
    Recording& operator=(const Recording&) = delete;

    float Seconds() const { return float(_values.size()) / 2 / AudioOutput::c_rate; }
    void Save(const std::string& path) const {
        AudioSamples samples;
        samples.channels = 2;
        samples.rate = AudioOutput::c_rate;
        for (const float value : _values)
            samples.values.push_back(int16_t(std::lround(32767 * std::clamp(value, -1.0f, 1.0f))));
        Directory::Create(std::string(Path::Folder(path)));
        File::WriteAllBytes(path, New<AudioClip>(std::move(samples))->ToWav());
    }

private:
    std::vector<float> _values;  // left and right in turn
};

class Ear final : public Errands {
public:
    Ear() {
        Prepare();
        _afterTap = [this](const auto&) { Note("a tap"); };
        sounds.OnChanged = [this](const Ptr<ui::AudioTrackInfo>& info, ui::AudioTrackState state, int) {
            Note(std::string(EnumText(state)) + " " + info->name);
        };
    }

    std::string Hear(const Errand& errand, const std::string& file) {
        _notes.clear();
        const Recording recording;
        _recording = &recording;
        const auto end = BeginAnew(errand) ? Run(errand) : "no way to the map";
        player.Wait(2);
        GoHome();
        player.Wait(2);
        _recording = nullptr;
        recording.Save(file + ".wav");
        Write(file + ".txt", _notes);
        return end;
    }

private:
    void TestBody() override {}
    void Note(const std::string& text) {
        char time[16];
        if (!_recording) return;
        std::snprintf(time, sizeof(time), "%9.3f ", _recording->Seconds());
        _notes += time + text + "\n";
    }

    const Recording* _recording = nullptr;
    std::string _notes;  // what changed, and when
};

}  // namespace

bool HearErrands(const std::string& folder, const std::string& errands) {
    const auto chosen = Named(errands, ErrandsAndMoments());
    Ear ear;
    return RunEach(chosen,
                   [&](const Errand& errand) { return ear.Hear(errand, folder + "/" + errand.name); });
}
