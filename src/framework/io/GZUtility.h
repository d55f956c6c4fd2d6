#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {

// Packs and unpacks on a worker. None when the outcome would be larger than allowed, or the data is damaged.
class GZUtility {
public:
    // Without the wrap, the data has neither header nor check value.
    static Task<std::optional<Bytes>> GZInflate(size_t outDataSize, Bytes inData, bool nowrap = false,
                                                CancellationToken token = {});
    static Task<std::optional<Bytes>> GZDeflate(size_t outDataSize, Bytes inData, int level = -1,
                                                CancellationToken token = {});
};

}  // namespace game
