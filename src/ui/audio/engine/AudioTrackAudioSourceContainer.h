#pragma once

#include <map>
#include <vector>

#include "framework/Platform.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/SceneObject.h"
#include "ui/audio/engine/ApplicationLog.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

// Sources for each lane of a channel. Idle ones wait for their next sound, up to a number.
class AudioTrackAudioSourceContainer final : public Object, private EndingAudioPart {
public:
    AudioTrackAudioSourceContainer(Ptr<SceneObject> parent, int defaultCapacity, int maxSize)
        : EndingAudioPart("AudioTrackAudioSourceContainer"),
          _root(std::move(parent)),
          _defaultCapacity(defaultCapacity),
          _maxSize(maxSize) {}

    // A new one is a copy of the first template that the lane ever had. None after the end.
    Ptr<AudioSource> RentOrCreate(const Ptr<AudioSource>& original, AudioChannel audioChannel,
                                  int channelIndex);
    void Release(AudioChannel audioChannel, int channelIndex, const Ptr<AudioSource>& source);
    int RentedCount() const { return _rentedCount; }
    void Dispose();  // destroys the idle ones

private:
    struct Pool {
        Ptr<AudioSource> original;
        std::vector<Ptr<AudioSource>> idle;
    };
    bool RefusesSoftly() const;

    std::map<std::pair<AudioChannel, int>, Pool> _audioSourcePool;
    Ptr<SceneObject> _root;
    int _defaultCapacity;
    int _maxSize;
    int _rentedCount = 0;
};

}  // namespace game::ui
