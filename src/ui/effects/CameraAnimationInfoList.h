#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/animation/AnimationClip.h"
#include "platform/content/DataAsset.h"

namespace game::ui {

struct CameraAnimationInfo {
    std::string Name;
    Ref<AnimationClip> Clip;
    FIELDS(CameraAnimationInfo, Name, Clip)
};

// The camera's ways, by name.
struct CameraAnimationInfoList final : DataAsset {
    std::vector<CameraAnimationInfo> List;
    FIELDS(CameraAnimationInfoList, List)

    const CameraAnimationInfo* GetInfo(const std::string& name);  // none when it is unknown
    void ClearCache() { _cache.clear(); }                         // after a change of the list

private:
    std::map<std::string, const CameraAnimationInfo*> _cache;
};

}  // namespace game::ui
