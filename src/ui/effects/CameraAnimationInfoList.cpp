/*
 * Looks up an entry by name through a map that is filled on the first call.
 */
#include "ui/effects/CameraAnimationInfoList.h"

#include "platform/record/Records.h"

namespace game::ui {

RECORDS(CameraAnimationInfo, CameraAnimationInfoList)
static const DataAssetKind<CameraAnimationInfoList> s_cameraAnimationInfoList;

const CameraAnimationInfo* CameraAnimationInfoList::GetInfo(const std::string& name) {
    if (_cache.empty()) {
        // These point into List, so they dangle once it reallocates. Of two equal names the later
        // one wins.
        for (const auto& info : List) _cache[info.Name] = &info;
    }
    const auto found = _cache.find(name);
    return found == _cache.end() ? nullptr : found->second;
}

}  // namespace game::ui
