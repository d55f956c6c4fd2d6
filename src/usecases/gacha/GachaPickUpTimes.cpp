/*
 * Keeps the time of each gacha's last cut-in in a local file and tells whether the next day start
 * after it is still to come. Both methods load the list afresh, so nothing is cached between
 * calls.
 */
#include "usecases/gacha/GachaPickUpTimes.h"

#include <algorithm>

#include "framework/localization/TimeUtility.h"
#include "net/storage/LocalFileManager.h"
#include "platform/record/Records.h"

namespace game::usecases {

RECORDS(GachaTopPickUpTimeData, GachaTopPickUpTimeDataList)

void GachaTopPickUpTimeStorage::Save(const std::string& gachaId, DateTimeOffset time) const {
    const auto storage = _localFileManager->Get<GachaTopPickUpTimeDataList>();
    auto times = storage.Load();
    // Dropping the old entry first keeps one per gacha; the search below takes the first match and
    // would otherwise find the outdated time.
    std::erase_if(times.DataList, [&](const auto& each) { return each.GachaId == gachaId; });
    times.DataList.push_back({gachaId, time});
    storage.Save(times);
}

// Whatever can't be read counts as not seen.
bool GachaTopPickUpTimeStorage::IsOverTargetNextDayStartTime(const std::string& gachaId,
                                                             const std::string& dayStart,
                                                             DateTimeOffset now) const {
    const auto times = _localFileManager->Get<GachaTopPickUpTimeDataList>().Load().DataList;
    const auto last = std::ranges::find(times, gachaId, &GachaTopPickUpTimeData::GachaId);
    if (last == times.end()) return false;
    try {
        // The boundary still counts as seen: if the next start is 4:00, 4:00 gives true and any
        // later moment false.
        return now <= TimeUtility::NextDayStartUniqueDateUtcTime(dayStart, last->DateTime);
    } catch (const FormatException&) {
        return false;
    }
}

}  // namespace game::usecases
