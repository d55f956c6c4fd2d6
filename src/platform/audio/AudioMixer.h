#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/object/Object.h"

namespace platform {

class AudioMixer;

// Loudness and speed of a group; the sound thread reads them while it plays.
struct AudioLevel {
    std::atomic<float> decibels{0};
    std::atomic<float> pitch{1};
    std::shared_ptr<const AudioLevel> outer;

    float Loudness() const;  // with all groups around it; -80 dB and less are silent
    float Speed() const;
};

// Sources play through a group; what is set on it holds for all of them, and for the groups inside it.
class AudioMixerGroup final : public Object {
public:
    AudioMixerGroup(std::string name, Ptr<AudioMixerGroup> outer);

    const std::string& Name() const { return _name; }
    Ptr<AudioMixerGroup> Outer() const { return _outer; }
    const std::shared_ptr<AudioLevel>& Level() const { return _level; }

private:
    std::string _name;
    Ptr<AudioMixerGroup> _outer;
    std::shared_ptr<AudioLevel> _level = std::make_shared<AudioLevel>();
};

// Groups with their parameters, each named after its group: "BGMVolume" in decibels and "BGMPitch" as a
// ratio.
class AudioMixer final : public Object {
public:
    AudioMixer();  // Master with BGM, SE and Voice inside

    Ptr<AudioMixerGroup> AddGroup(std::string name, Ptr<AudioMixerGroup> outer);
    // Those whose path of names contains the text, outer ones first: "Master" finds all.
    std::vector<Ptr<AudioMixerGroup>> FindMatchingGroups(std::string_view text) const;

    // False or none for a parameter that no group has.
    bool SetFloat(std::string_view parameter, float value);
    std::optional<float> GetFloat(std::string_view parameter) const;
    bool ClearFloat(std::string_view parameter);  // back to the mixer's own value

private:
    std::atomic<float>* Find(std::string_view parameter, float* own = nullptr) const;

    std::vector<Ref<AudioMixerGroup>> _groups;
};

}  // namespace platform
