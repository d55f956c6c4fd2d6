#pragma once

#include <string>

namespace game::screens {

// The mission of the home screen that sends the player to a landmark.
struct ILandmarkMission {
    virtual ~ILandmarkMission() = default;
    virtual bool IsTargetLandmarkMission(const std::string& landmarkId) const = 0;
    virtual bool IsClearedLandmarkMission(const std::string& landmarkId) const = 0;
    // Counts at once, before the server says so, and is shown.
    virtual void ClearLandmarkMission(const std::string& landmarkId) = 0;
};

}  // namespace game::screens
