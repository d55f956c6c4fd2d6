/*
 * Resolves a cue name into the audio tracks to play. The first lookup indexes the sequences by
 * name; a sequence then gives all its tracks or a single one drawn by weight, and references to
 * other cues are followed into the same result. The index points into cueSequenceList, so that
 * list must not change once a lookup has been made.
 */
#include "ui/audio/CueSheet.h"

#include <algorithm>

#include "platform/math/Random.h"
#include "platform/record/Records.h"

namespace game::ui {

RECORDS(CueTrack, CueSequence, CueSheet)
static const DataAssetKind<CueSheet> s_cueSheet;

std::vector<const CueTrack*> CueSequence::GetPlayTracks() const {
    std::vector<const CueTrack*> validTracks;
    for (const auto& track : tracks) {
        if (track) validTracks.push_back(track.Get());
    }
    if (validTracks.empty() || synthType != CueSequenceSynthType::SynthRandom) return validTracks;
    return {GetRandomTrack(validTracks)};
}

const CueTrack* CueSequence::GetRandomTrack(const std::vector<const CueTrack*>& validTracks) {
    int total = 0;
    for (const auto* track : validTracks) total += track->weight;
    // With weights 100 and 300 the total is 400: a draw of 99 is below the first sum and takes the
    // first track, a draw of 100 takes the second.
    const int drawn = Random::Range(0, total);
    int sum = 0;
    for (const auto* track : validTracks) {
        sum += track->weight;
        if (drawn < sum) return track;
    }
    // Reached when no sum exceeds the draw, as with weights that are all 0.
    return validTracks.front();
}

// Descriptions that stand in the sheet itself are named after their cues, so that tracks can be told apart.
void CueSheet::Prepare() {
    if (!_cueSequenceDictionary.empty()) return;
    for (const auto& sequence : cueSequenceList) {
        if (!_cueSequenceDictionary.emplace(sequence.cueName, &sequence).second) continue;
        int number = 0;
        for (const auto& track : sequence.tracks) {
            if (!track || !track->trackInfo || track->trackInfo->name != TypeOf<AudioTrackInfo>().Name())
                continue;
            // The tracks of a cue "tap" become "tap", "tap_2" and "tap_3". Tracks that carry a
            // name of their own are skipped above and don't count.
            track->trackInfo->name = sequence.cueName + (number++ > 0 ? "_" + std::to_string(number) : "");
        }
    }
}

const CueSequence* CueSheet::GetCueSequence(const std::string& cueName) {
    Prepare();
    const auto found = _cueSequenceDictionary.find(cueName);
    return found == _cueSequenceDictionary.end() ? nullptr : found->second;
}

std::vector<Ptr<AudioTrackInfo>> CueSheet::GetPlayTracks(const std::string& cueName) {
    std::vector<Ptr<AudioTrackInfo>> tracks;
    AddPlayTracks(cueName, tracks);
    return tracks;
}

void CueSheet::AddPlayTracks(const std::string& cueName, std::vector<Ptr<AudioTrackInfo>>& tracks) {
    const auto* sequence = GetCueSequence(cueName);
    // Ends circular references: if A refers to B and B back to A, A is still open and adds nothing
    // the second time.
    if (!sequence || std::ranges::find(_openSequences, sequence) != _openSequences.end()) return;
    _openSequences.push_back(sequence);
    for (const auto* track : sequence->GetPlayTracks()) {
        if (track->materialType == CueTrackMaterialType::CueNameRef) {
            if (!track->cueNameRef.empty()) AddPlayTracks(track->cueNameRef, tracks);
        } else if (track->trackInfo && track->trackInfo->AudioClip) {
            tracks.emplace_back(track->trackInfo);
        }
    }
    // Only open sequences are barred, so two tracks side by side may refer to the same cue and
    // both add it.
    _openSequences.pop_back();
}

}  // namespace game::ui
