/*
 * Draws the volume and pitch of a play from a description's base values and ranges, and makes the
 * name by which its tracks are grouped.
 */
#include "ui/audio/engine/AudioTrackInfo.h"

#include <algorithm>
#include <cmath>

#include "platform/file/Path.h"
#include "platform/math/Random.h"
#include "platform/record/Records.h"

namespace game::ui {

RECORDS(AudioTrackInfo)
static const DataAssetKind<AudioTrackInfo> s_audioTrackInfo;

// The sign of the range doesn't matter: 0.2 and -0.2 both give -0.1 to 0.1.
static float Spread(float range) {
    const float half = std::abs(range) / 2;
    return Random::Range(-half, half);
}

std::string AudioTrackInfo::TrackName() const { return std::string(Path::NameOnly(name)); }

float AudioTrackInfo::GetRandomVolumeRange() const { return Spread(VolumeRandomRange); }
float AudioTrackInfo::GetRandomPitchRange() const { return Spread(PitchRandomRange); }
float AudioTrackInfo::GetRandomVolume() const {
    // A volume of 1 with a range of 0.2 draws 0.9 to 1.1, and what lies above 1 becomes 1.
    return std::clamp(Volume + GetRandomVolumeRange(), MinVolume, MaxVolume);
}
float AudioTrackInfo::GetRandomPitch() const {
    return std::clamp(Pitch + GetRandomPitchRange(), MinPitch, MaxPitch);
}

}  // namespace game::ui
