#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/record/Fields.h"
#include "platform/text/DateTime.h"

namespace game::net {
class LocalFileManager;
}

namespace game::usecases {

struct GachaTopPickUpTimeData {
    std::string GachaId;
    DateTimeOffset DateTime;  // of the server, when its cut-in began
    FIELDS(GachaTopPickUpTimeData, GachaId, DateTime)
};
struct GachaTopPickUpTimeDataList {
    std::vector<GachaTopPickUpTimeData> DataList;  // one for each gacha, the latest at the end
    FIELDS(GachaTopPickUpTimeDataList, DataList)
};

// Remembers on this machine when the cut-in of which gacha was last seen: once a day is enough.
class GachaTopPickUpTimeStorage final : public Object {
public:
    void Save(const std::string& gachaId, DateTimeOffset time) const;
    // Whether it was already seen in the game's day of that moment.
    bool IsOverTargetNextDayStartTime(const std::string& gachaId, const std::string& dayStart,
                                      DateTimeOffset now) const;

private:
    Inject<net::LocalFileManager> _localFileManager;
};

}  // namespace game::usecases
