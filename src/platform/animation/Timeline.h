#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/AnimationClip.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

// What a track does between its start and its end with the object that it is bound to, or else with the
// target, a path as FindAnimated takes it.
ENUM(TrackKind, Group, Animation, Activation, Signal);

struct TimelineTrackData {
    std::string name;
    TrackKind kind = TrackKind::Animation;
    std::string target;
    float start = 0;
    float end = 0;       // the timeline's when 0
    AnimationData clip;  // of an animation; a signal track uses its signals
    bool muted = false;
    std::vector<TimelineTrackData> tracks;  // of a group
    FIELDS(TimelineTrackData, name, kind, target, start, end, clip, muted, tracks)
};

struct TimelineData {
    float duration = 0;  // the last track's end when 0
    std::vector<TimelineTrackData> tracks;
    FIELDS(TimelineData, duration, tracks)
};

class TimelineTrack final : public Object {
public:
    explicit TimelineTrack(const TimelineTrackData& data);

    const std::string& Name() const { return _data.name; }
    TrackKind Kind() const { return _data.kind; }
    const std::vector<Ref<TimelineTrack>>& Children() const { return _children; }
    bool IsMuted() const { return _data.muted; }
    void SetMuted(bool muted) { _data.muted = muted; }

private:
    friend class TimelineAsset;
    friend class Timeline;

    TimelineTrackData _data;
    Ref<AnimationClip> _clip;
    std::vector<Ref<TimelineTrack>> _children;
};

// Tracks on one line of time. A muted track does nothing in any timeline that plays the asset.
class TimelineAsset final : public Object {
public:
    explicit TimelineAsset(const TimelineData& data, std::string name = {});

    float Duration() const { return _duration; }
    const std::vector<Ref<TimelineTrack>>& RootTracks() const { return _tracks; }
    std::vector<Ptr<TimelineTrack>> OutputTracks() const;  // at any depth, groups excluded

    std::string name;

private:
    std::vector<Ref<TimelineTrack>> _tracks;
    float _duration = 0;
};

enum class PlayState { Paused = 0, Playing = 1 };
ENUM(TimelineWrap, Hold = 0, Loop = 1, None = 2);

// Plays a timeline on its object. Without an asset it takes a moment and shows nothing.
class Timeline final : public Component {
public:
    Ptr<TimelineAsset> Asset() const { return _asset; }
    void SetAsset(Ref<TimelineAsset> asset);

    void Play();
    void Play(Ref<TimelineAsset> asset, TimelineWrap wrap);
    void Pause();
    void Resume();
    void Stop();  // back to the start
    PlayState State() const { return _isPlaying ? PlayState::Playing : PlayState::Paused; }
    double Time() const { return _time; }
    // What lies between is passed: a jump forward still sends its signals.
    void SetTime(double seconds);
    double Duration() const;
    TimelineWrap Wrap() const { return _wrap; }
    void SetWrap(TimelineWrap wrap) { _wrap = wrap; }
    bool PlaysOnStart() const { return _playsOnStart; }
    void SetPlaysOnStart(bool plays) { _playsOnStart = plays; }
    Event<Timeline&>& Stopped() { return _stopped; }  // by its end or by a call

    // The object that a track works on.
    void Bind(std::string_view track, Ptr<SceneObject> object);
    Ptr<SceneObject> BoundObject(std::string_view track) const;
    void Evaluate();  // shows the current time now

    void CopyState(const Component& original) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void AdvanceTimelines();
    struct PassedSignal {
        double at;
        const AnimationSignal* signal;
        Ptr<SceneObject> bound;
    };

    void Advance(double seconds);
    void Show();
    Ptr<SceneObject> TargetOf(const TimelineTrack& track) const;
    void ShowTracks(const std::vector<Ref<TimelineTrack>>& tracks);
    void CollectSignals(const std::vector<Ref<TimelineTrack>>& tracks, double from,
                        std::vector<PassedSignal>& passed) const;
    void SendSignals(double from);  // up to now, in the order of their moments
    void Finish();

    Serialized<TimelineWrap> _wrap{"wrap", TimelineWrap::None};
    Serialized<bool> _playsOnStart{"playsOnStart"};
    Ref<TimelineAsset> _asset;
    std::map<std::string, Ptr<SceneObject>, std::less<>> _bound;
    std::map<const TimelineTrack*, ClipBinding> _bindings;
    Event<Timeline&> _stopped;
    double _time = 0;
    double _sentUntil = 0;  // signals before this moment are sent
    bool _isStarted = false, _isPlaying = false;
};

}  // namespace platform
