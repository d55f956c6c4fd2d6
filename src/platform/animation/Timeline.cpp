#include "platform/animation/Timeline.h"

#include <algorithm>
#include <cmath>

#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace platform {

RECORDS(TimelineTrackData, TimelineData)

static const ComponentType<Timeline> s_timelineType;

namespace {

constexpr double c_plainDuration = 0.3;  // without an asset

std::vector<Timeline*>& ActiveTimelines() {
    static std::vector<Timeline*> timelines;
    return timelines;
}

void CollectOutputs(const std::vector<Ref<TimelineTrack>>& tracks, std::vector<Ptr<TimelineTrack>>& outputs) {
    for (const auto& track : tracks) {
        if (track->Kind() != TrackKind::Group) outputs.emplace_back(track);
        CollectOutputs(track->Children(), outputs);
    }
}

}  // namespace

void AdvanceTimelines() {
    const std::vector<Timeline*>& all = ActiveTimelines();
    for (size_t i = 0; i < all.size(); ++i) all[i]->Advance(Time::Delta());
}

TimelineTrack::TimelineTrack(const TimelineTrackData& data)
    : _data(data), _clip(New<AnimationClip>(data.clip, data.name)) {
    for (const auto& child : _data.tracks) _children.push_back(New<TimelineTrack>(child));
    _data.tracks.clear();
}

TimelineAsset::TimelineAsset(const TimelineData& data, std::string name)
    : name(std::move(name)), _duration(data.duration) {
    for (const auto& track : data.tracks) _tracks.push_back(New<TimelineTrack>(track));
    if (_duration > 0) return;
    for (const auto& track : OutputTracks()) {
        _duration = std::max({_duration, track->_data.end, track->_data.start + track->_clip->Length()});
    }
}

std::vector<Ptr<TimelineTrack>> TimelineAsset::OutputTracks() const {
    std::vector<Ptr<TimelineTrack>> outputs;
    CollectOutputs(_tracks, outputs);
    return outputs;
}

double Timeline::Duration() const { return _asset ? _asset->Duration() : c_plainDuration; }

void Timeline::SetAsset(Ref<TimelineAsset> asset) {
    if (asset == _asset) return;
    _asset = std::move(asset);
    _bindings.clear();
}

void Timeline::OnEnabled() {
    static const int step = FrameLoop::AddStep(LoopTiming::PreLateUpdate, 1, AdvanceTimelines);
    (void)step;
    ActiveTimelines().push_back(this);
    if (_playsOnStart) Play();
}

void Timeline::OnDisabled() {
    std::erase(ActiveTimelines(), this);
    Stop();
}

void Timeline::Play() {
    if (!IsActiveAndEnabled()) return;
    const bool isAtEnd = _time >= Duration();
    if (!_isStarted || isAtEnd) _time = _sentUntil = 0;
    if (!_isStarted) _bindings.clear();  // other objects may stand at the tracks' paths by now
    _isStarted = _isPlaying = true;
    for (const auto& track : _asset ? _asset->OutputTracks() : std::vector<Ptr<TimelineTrack>>()) {
        if (!track->IsMuted() && !TargetOf(*track)) {
            Log::Warning("The timeline '" + Name() + "' finds no '" + track->_data.target +
                         "' for its track '" + track->Name() + "'");
        }
    }
    Show();
}

void Timeline::Play(Ref<TimelineAsset> asset, TimelineWrap wrap) {
    Stop();
    SetAsset(std::move(asset));
    _wrap = wrap;
    Play();
}

void Timeline::Pause() { _isPlaying = false; }
void Timeline::Resume() { _isPlaying = _isStarted; }

void Timeline::Stop() {
    if (!_isStarted) return;
    _time = _sentUntil = 0;
    Finish();
}

void Timeline::Finish() {
    _isStarted = _isPlaying = false;
    _stopped.Raise(*this);
}

void Timeline::SetTime(double seconds) {
    _time = std::clamp(seconds, 0.0, Duration());
    if (_time < _sentUntil) _sentUntil = _time;
    if (_isStarted) Show();
}

void Timeline::Evaluate() { Show(); }

void Timeline::Advance(double seconds) {
    if (!_isPlaying) return;
    _time += seconds;
    const double duration = Duration();
    if (_time < duration) return Show();

    if (_wrap == TimelineWrap::Loop && duration > 0) {
        const double next = std::fmod(_time, duration);
        _time = duration;
        Show();
        if (!_isPlaying) return;  // a signal has stopped it
        _time = next;
        _sentUntil = 0;
        return Show();
    }
    _time = duration;
    Show();
    const bool isAtEnd = _time >= Duration();  // a signal may have begun it anew
    if (_wrap == TimelineWrap::None && _isStarted && isAtEnd) Finish();
}

void Timeline::Show() {
    if (!_asset) return;
    const auto asset = _asset;
    ShowTracks(asset->RootTracks());
    const double from = std::exchange(_sentUntil, _time);
    if (_isStarted && _time > from) SendSignals(from);
}

Ptr<SceneObject> Timeline::TargetOf(const TimelineTrack& track) const {
    const auto bound = BoundObject(track.Name());
    return bound ? bound : FindAnimated(*GetSceneObject(), track._data.target);
}

void Timeline::ShowTracks(const std::vector<Ref<TimelineTrack>>& tracks) {
    const bool isOn = IsActiveAndEnabled();
    for (const auto& track : tracks) {
        const TimelineTrackData& data = track->_data;
        if (IsActiveAndEnabled() != isOn) return;  // a track has switched it off
        if (data.muted) continue;
        ShowTracks(track->_children);
        if (data.kind == TrackKind::Group || data.kind == TrackKind::Signal) continue;

        const auto target = TargetOf(*track);
        if (!target) continue;
        if (data.kind == TrackKind::Activation) {
            const bool isOn = _time >= data.start && (data.end <= 0 || _time < data.end);
            if (target->IsActiveSelf() != isOn && target != GetSceneObject()) target->SetActive(isOn);
            continue;
        }
        if (_time < data.start) continue;
        auto [binding, isNew] = _bindings.try_emplace(track.Get());
        if (isNew) binding->second = ClipBinding(*track->_clip, *target);
        const double until = data.end > 0 ? std::min<double>(_time, data.end) : _time;
        binding->second.Apply(track->_clip->TimeOf(float(until - data.start)));
    }
}

void Timeline::CollectSignals(const std::vector<Ref<TimelineTrack>>& tracks, double from,
                              std::vector<PassedSignal>& passed) const {
    for (const auto& track : tracks) {
        if (track->_data.muted) continue;
        CollectSignals(track->_children, from, passed);
        for (const auto& signal : track->_data.clip.signals) {
            const double at = track->_data.start + signal.time;
            const bool isPassed = (at > from || (at == 0 && from == 0)) && at <= _time;
            if (isPassed) passed.push_back({at, &signal, BoundObject(track->_data.name)});
        }
    }
}

void Timeline::SendSignals(double from) {
    const double until = _sentUntil;
    ScratchList<PassedSignal> passed;
    CollectSignals(_asset->RootTracks(), from, passed);
    StableSort(passed, By(&PassedSignal::at));
    for (const auto& [at, signal, bound] : passed) {
        CallMethod(bound ? *bound : *GetSceneObject(), signal->method, signal->argument);
        if (!_isStarted || _sentUntil < until) return;  // whoever heard it has stopped it or begun it anew
    }
}

void Timeline::Bind(std::string_view track, Ptr<SceneObject> object) {
    _bound.insert_or_assign(std::string(track), std::move(object));
    _bindings.clear();
}

Ptr<SceneObject> Timeline::BoundObject(std::string_view track) const {
    const auto found = _bound.find(track);
    return found == _bound.end() ? nullptr : found->second;
}

void Timeline::CopyState(const Component& original) {
    _asset = static_cast<const Timeline&>(original)._asset;
}

}  // namespace platform
