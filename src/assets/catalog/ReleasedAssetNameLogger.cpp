/*
 * Keeps a ring of text entries: each call joins a name with the current time, stores it in the
 * next slot and moves the slot on.
 */
#include "assets/catalog/ReleasedAssetNameLogger.h"

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace game::assets {

namespace {

size_t s_nextReleased = 0;

ReleasedAssetNameLogger::Entries& ReleasedAssetNames() {
    static auto* names = new ReleasedAssetNameLogger::Entries;  // also for what is released at the very end
    return *names;
}

}  // namespace

void ReleasedAssetNameLogger::Log(const std::string& assetName) {
    auto& names = ReleasedAssetNames();
    names[s_nextReleased] =
        (assetName.empty() ? "Unknown" : assetName) + " : " + ToText(DateTime::Now(), "yyyy/MM/dd HH:mm:ss");
    // After slot 4 the index returns to 0, so the sixth entry replaces the first.
    s_nextReleased = (s_nextReleased + 1) % names.size();
}

const ReleasedAssetNameLogger::Entries& ReleasedAssetNameLogger::GetLog() { return ReleasedAssetNames(); }

}  // namespace game::assets
