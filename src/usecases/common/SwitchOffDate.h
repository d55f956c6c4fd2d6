#pragma once

#include "data/master/ConstAccessors.h"
#include "net/serialize/TimeProvider.h"

namespace game::usecases {

// Whether the date of a constant has come. One that is missing or can't be read never comes.
inline bool HasDateCome(const data::MstConst& constants, const char* key, const net::ITimeProvider& clock) {
    const auto date = TryParseDate(constants.GetValueString(key), {});
    return date && clock.TimeOffset() >= *date;
}

}  // namespace game::usecases
