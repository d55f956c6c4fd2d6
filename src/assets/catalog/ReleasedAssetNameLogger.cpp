#include "assets/catalog/ReleasedAssetNameLogger.h"

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace game::assets {

namespace {

ReleasedAssetNameLogger::Entries s_releasedAssetNames;
size_t s_nextReleased = 0;

}  // namespace

void ReleasedAssetNameLogger::Log(const std::string& assetName) {
    s_releasedAssetNames[s_nextReleased] =
        (assetName.empty() ? "Unknown" : assetName) + " : " + ToText(DateTime::Now(), "yyyy/MM/dd HH:mm:ss");
    s_nextReleased = (s_nextReleased + 1) % s_releasedAssetNames.size();
}

const ReleasedAssetNameLogger::Entries& ReleasedAssetNameLogger::GetLog() { return s_releasedAssetNames; }

}  // namespace game::assets
