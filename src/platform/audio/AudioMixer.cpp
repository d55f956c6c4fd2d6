#include "platform/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr float c_silentDecibels = -80;
constexpr float c_maxDecibels = 20;

std::string PathOf(const AudioMixerGroup& group) {
    const auto outer = group.Outer();
    return outer ? PathOf(*outer) + "/" + group.Name() : group.Name();
}

}  // namespace

float AudioLevel::Loudness() const {
    const float own = std::min(decibels.load(std::memory_order_relaxed), c_maxDecibels);
    if (!(own > c_silentDecibels)) return 0;
    return std::pow(10.0f, own / 20) * (outer ? outer->Loudness() : 1);
}

float AudioLevel::Speed() const {
    return std::clamp(pitch.load(std::memory_order_relaxed), 0.01f, 10.0f) * (outer ? outer->Speed() : 1);
}

AudioMixerGroup::AudioMixerGroup(std::string name, Ptr<AudioMixerGroup> outer)
    : _name(std::move(name)), _outer(outer) {
    if (outer) _level->outer = outer->Level();
}

AudioMixer::AudioMixer() {
    const auto master = AddGroup("Master", nullptr);
    for (const char* name : {"BGM", "SE", "Voice"}) AddGroup(name, master);
}

Ptr<AudioMixerGroup> AudioMixer::AddGroup(std::string name, Ptr<AudioMixerGroup> outer) {
    return _groups.emplace_back(New<AudioMixerGroup>(std::move(name), std::move(outer)));
}

std::vector<Ptr<AudioMixerGroup>> AudioMixer::FindMatchingGroups(std::string_view text) const {
    std::vector<Ptr<AudioMixerGroup>> found;
    for (const auto& group : _groups) {
        if (PathOf(*group).find(text) != std::string::npos) found.emplace_back(group);
    }
    return found;
}

std::atomic<float>* AudioMixer::Find(std::string_view parameter, float* own) const {
    for (const auto& group : _groups) {
        if (!parameter.starts_with(group->Name())) continue;
        const auto rest = parameter.substr(group->Name().size());
        if (own) *own = rest == "Pitch" ? 1 : 0;
        if (rest == "Volume") return &group->Level()->decibels;
        if (rest == "Pitch") return &group->Level()->pitch;
    }
    return nullptr;
}

bool AudioMixer::SetFloat(std::string_view parameter, float value) {
    auto* found = Find(parameter);
    if (found) *found = value;
    return found;
}

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) const {
    const auto* found = Find(parameter);
    if (!found) return {};
    return found->load();
}

bool AudioMixer::ClearFloat(std::string_view parameter) {
    float own = 0;
    auto* found = Find(parameter, &own);
    if (found) *found = own;
    return found;
}

}  // namespace platform
