#include "framework/io/GZUtility.h"

#include "framework/device/PluginInterface.h"
#include "platform/task/Waits.h"

namespace game {

Task<std::optional<Bytes>> GZUtility::GZInflate(size_t outDataSize, Bytes inData, bool nowrap,
                                                CancellationToken token) {
    co_return co_await wait::OnWorker([&] { return PluginInterface::GZInflate(inData, outDataSize, nowrap); },
                                      token);
}

Task<std::optional<Bytes>> GZUtility::GZDeflate(size_t outDataSize, Bytes inData, int level,
                                                CancellationToken token) {
    co_return co_await wait::OnWorker([&] { return PluginInterface::GZDeflate(inData, outDataSize, level); },
                                      token);
}

}  // namespace game
