/*
 * Lends out sound sources and takes them back, with a pool for each pair of channel and index.
 * RentOrCreate wakes an idle source or clones the pool's template, and Release silences a source
 * and keeps or destroys it. After Dispose these calls only log a warning.
 */
#include "ui/audio/engine/AudioTrackAudioSourceContainer.h"

#include "platform/template/Template.h"

namespace game::ui {

static constexpr const char* c_sourcePoolTag = "AudioTrackAudioSourceContainer";

bool AudioTrackAudioSourceContainer::RefusesSoftly() const {
    if (IsEnded()) ApplicationLog::LogWarning(c_sourcePoolTag, "already disposed");
    return IsEnded();
}

Ptr<AudioSource> AudioTrackAudioSourceContainer::RentOrCreate(const Ptr<AudioSource>& original,
                                                              AudioChannel audioChannel, int channelIndex) {
    if (RefusesSoftly()) return nullptr;
    auto& pool = _audioSourcePool[{audioChannel, channelIndex}];
    if (!pool.original) {
        pool.original = original;
        pool.idle.reserve(_defaultCapacity);
    }
    Ptr<AudioSource> source;
    if (pool.idle.empty()) {
        source = Clone(*pool.original->GetSceneObject(), _root)->GetComponent<AudioSource>();
    } else {
        source = pool.idle.back();
        pool.idle.pop_back();
    }
    source->GetSceneObject()->SetActive(true);
    ++_rentedCount;
    return source;
}

void AudioTrackAudioSourceContainer::Release(AudioChannel audioChannel, int channelIndex,
                                             const Ptr<AudioSource>& source) {
    if (RefusesSoftly()) return;
    // Looked up without creating, so an unknown lane gets no pool and leaves the count alone.
    const auto found = _audioSourcePool.find({audioChannel, channelIndex});
    if (found == _audioSourcePool.end()) {
        return ApplicationLog::LogWarning(c_sourcePoolTag,
                                          "Not found Pool: (" + std::to_string(channelIndex) + ")");
    }
    // Counted before the check below, so a source that was destroyed while rented doesn't stay in
    // the count.
    --_rentedCount;
    if (!source) return;  // gone with its scene
    source->Stop();
    // An idle source should not hold on to its clip.
    source->SetClip(nullptr);
    source->GetSceneObject()->SetActive(false);
    // The limit is on idle sources, not on rented ones: with a limit of 2 and two idle, a third is
    // destroyed.
    if (static_cast<int>(found->second.idle.size()) < _maxSize) {
        found->second.idle.push_back(source);
    } else {
        Destroy(source->GetSceneObject());
    }
}

void AudioTrackAudioSourceContainer::Dispose() {
    if (RefusesSoftly()) return;
    End();
    for (const auto& [lane, pool] : _audioSourcePool) {
        for (const auto& source : pool.idle) {
            if (source) Destroy(source->GetSceneObject());
        }
    }
    _audioSourcePool.clear();
}

}  // namespace game::ui
