#include "framework/io/GZUtility.h"

#include "platform/crypto/Deflate.h"
#include "platform/task/Waits.h"

namespace game {

namespace {

constexpr int c_usualLevel = 8;

}  // namespace

Task<std::optional<Bytes>> GZUtility::GZInflate(size_t outDataSize, Bytes inData, bool nowrap,
                                                CancellationToken token) {
    const auto format = nowrap ? DeflateFormat::Raw : DeflateFormat::Zlib;
    co_return co_await wait::OnWorker(
        [&]() -> std::optional<Bytes> {
            try {
                return Inflate(inData, format, outDataSize);
            } catch (const InvalidDataException&) {
                return std::nullopt;
            }
        },
        token);
}

Task<std::optional<Bytes>> GZUtility::GZDeflate(size_t outDataSize, Bytes inData, int level,
                                                CancellationToken token) {
    co_return co_await wait::OnWorker(
        [&]() -> std::optional<Bytes> {
            auto packed = Deflate(inData, DeflateFormat::Zlib, level < 0 ? c_usualLevel : level);
            return packed.size() <= outDataSize ? std::optional(std::move(packed)) : std::nullopt;
        },
        token);
}

}  // namespace game
