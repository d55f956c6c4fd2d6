#include "data/master/GameDay.h"

#include "data/master/ConstAccessors.h"
#include "framework/localization/TimeUtility.h"

namespace game::data {

DateTimeOffset EndOfDay(DateTimeOffset time) {
    const auto dayStart = MstConst().GetValueString("BORDER_TIME_DAY_START", "04:00:00");
    return TimeUtility::NextDayStartUniqueDateUtcTime(dayStart, time);
}

}  // namespace game::data
