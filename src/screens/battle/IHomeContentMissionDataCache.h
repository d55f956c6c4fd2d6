#pragma once

namespace game::screens {

// The missions that the home screen shows.
struct IHomeContentMissionDataCache {
    virtual ~IHomeContentMissionDataCache() = default;
    bool NeedUpdateMissionList = false;  // the list may be old
};

}  // namespace game::screens
