#pragma once

#include "framework/Platform.h"
#include "platform/animation/Callable.h"
#include "platform/animation/Timeline.h"

// What lies in the scene of a draw's performance.
namespace game::screens {

// The performance in parts. Some tracks stand for one of several courses that it can take.
class GachaPlayTimelineHolder final : public Component {
public:
    using Tracks = std::vector<Ptr<TimelineTrack>>;

    Ptr<Timeline> StartLoopTimeline() const { return _startLoopTimeline; }  // until the player touches it
    Ptr<Timeline> StartMainTimeline() const { return _startMainTimeline; }
    Ptr<Timeline> AcquireCharacterTimeline() const { return _acquireCharacterTimeline; }  // one door
    Ptr<Timeline> HideWipeTimeline() const { return _hideWipeTimeline; }

    // Without those that are missing.
    Tracks GetGachaPlayStartLoopShipTrackAssets() const { return ShipTracks(_startLoopTimeline); }
    Tracks GetGachaPlayStartMainShipTrackAssets() const { return ShipTracks(_startMainTimeline); }
    Tracks GetGachaAcquireCharacterDoorTrackAssets() const;
    Tracks GetGachaAcquireCharacterDoorShineTrackAssets() const;

    std::function<void()> OnGachaAcquireCharacterUIAppeared;  // who was drawn can be seen from now on

private:
    Tracks ShipTracks(const Ptr<Timeline>& timeline) const;

    Serialized<Timeline> _startLoopTimeline{"startLoopTimeline"}, _startMainTimeline{"startMainTimeline"};
    Serialized<Timeline> _acquireCharacterTimeline{"acquireCharacterTimeline"};
    Serialized<Timeline> _hideWipeTimeline{"hideWipeTimeline"};
    Callable _appear{"OnGachaAcquireCharacterUIAppear", [this] {
                         if (OnGachaAcquireCharacterUIAppeared) OnGachaAcquireCharacterUIAppeared();
                     }};
};

// How often which ship arrives, and which door opens.
class GachaPlayDirectionProbabilityHolder final : public Component {
public:
    Serialized<int> StartNormalShipProbability{"startNormalShipProbability", 30};
    Serialized<int> StartGreatShipProbability{"startGreatShipProbability", 40};
    Serialized<int> StartNormalToGreatShipProbability{"startNormalToGreatShipProbability", 30};
    Serialized<int> NormalDoorProbability{"normalDoorProbability", 50};
    Serialized<int> GoodDoorProbability{"goodDoorProbability", 50};
};

}  // namespace game::screens
