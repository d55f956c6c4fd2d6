#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/record/Nullable.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

ENUM(CueSequenceSynthType, SynthPolyphonic, SynthRandom);  // all tracks together, or one of them by weight
ENUM(CueTrackMaterialType, AudioTrackInfo, CueNameRef);

struct CueTrack {
    int weight = 100;
    CueTrackMaterialType materialType = CueTrackMaterialType::AudioTrackInfo;
    Ref<AudioTrackInfo> trackInfo;
    std::string cueNameRef;  // another cue of the sheet
    FIELDS(CueTrack, weight, materialType, trackInfo, cueNameRef)
};

struct CueSequence {
    std::string cueName;
    int cueId = 0;
    CueSequenceSynthType synthType = CueSequenceSynthType::SynthPolyphonic;
    std::vector<Nullable<CueTrack>> tracks;
    FIELDS(CueSequence, cueName, cueId, synthType, tracks)

    std::vector<const CueTrack*> GetPlayTracks() const;  // what is chosen for this play

private:
    static const CueTrack* GetRandomTrack(const std::vector<const CueTrack*>& validTracks);
};

// What sounds when a cue is played.
struct CueSheet final : DataAsset {
    std::vector<CueSequence> cueSequenceList;
    FIELDS(CueSheet, cueSequenceList)

    const CueSequence* GetCueSequence(const std::string& cueName);  // the first of that name, or none
    std::vector<Ptr<AudioTrackInfo>> GetPlayTracks(const std::string& cueName);  // drawn anew at every call

private:
    void Prepare();
    void AddPlayTracks(const std::string& cueName, std::vector<Ptr<AudioTrackInfo>>& tracks);

    std::map<std::string, const CueSequence*, std::less<>> _cueSequenceDictionary;
    std::vector<const CueSequence*> _openSequences;  // each because the one before refers to it
};

}  // namespace game::ui
