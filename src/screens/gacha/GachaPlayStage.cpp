/*
 * Looks up timeline tracks by name for the sequencer, which leaves one of them audible or visible
 * and mutes the rest. Callers pick by position, so each list of names follows the order of its
 * enum.
 */
#include "screens/gacha/GachaPlayStage.h"

#include <algorithm>

#include "platform/template/Template.h"

namespace game::screens {

static const ComponentType<GachaPlayTimelineHolder> s_timelineHolder;
static const ComponentType<GachaPlayDirectionProbabilityHolder> s_probabilityHolder;

using Tracks = GachaPlayTimelineHolder::Tracks;

static Tracks TracksOfGroup(const Ptr<Timeline>& timeline, std::string_view group,
                            std::initializer_list<std::string_view> names) {
    Tracks tracks;
    // Without a timeline or its asset the list is empty, and PlayOnly then has nothing to do.
    if (!timeline || !timeline->Asset()) return tracks;
    const auto& roots = timeline->Asset()->RootTracks();
    const auto parent = std::ranges::find(roots, group, &TimelineTrack::Name);
    if (parent == roots.end()) return tracks;
    for (const auto name : names) {
        const auto track = std::ranges::find((*parent)->Children(), name, &TimelineTrack::Name);
        // A missing name leaves no gap, so positions match the enum only if all names are found.
        if (track != (*parent)->Children().end()) tracks.push_back(*track);
    }
    return tracks;
}

Tracks GachaPlayTimelineHolder::ShipTracks(const Ptr<Timeline>& timeline) const {
    return TracksOfGroup(timeline, "Start", {"NormalShip", "GreatShip", "NormalToGreatShip"});
}
Tracks GachaPlayTimelineHolder::GetGachaAcquireCharacterDoorTrackAssets() const {
    return TracksOfGroup(_acquireCharacterTimeline, "AcquireCharacter", {"DoorNormal", "DoorGood"});
}

Tracks GachaPlayTimelineHolder::GetGachaAcquireCharacterDoorShineTrackAssets() const {
    Tracks tracks;
    if (!_acquireCharacterTimeline || !_acquireCharacterTimeline->Asset()) return tracks;
    // Searches the asset's output tracks rather than the children of one group.
    const auto all = _acquireCharacterTimeline->Asset()->OutputTracks();
    for (const std::string_view name : {"SR", "R", "UC"}) {
        const auto track = std::ranges::find(all, name, &TimelineTrack::Name);
        if (track != all.end()) tracks.push_back(*track);
    }
    return tracks;
}

}  // namespace game::screens
