#include "framework/io/GZUtility.h"

#include "platform/crypto/Deflate.h"
#include "platform/task/Waits.h"

namespace game {

namespace {

constexpr int c_usualLevel = 8;

}  // namespace

std::optional<Bytes> GZUtility::Inflated(size_t outDataSize, ByteView inData, bool nowrap) {
    try {
        return Inflate(inData, nowrap ? DeflateFormat::Raw : DeflateFormat::Zlib, outDataSize);
    } catch (const InvalidDataException&) {
        return std::nullopt;
    }
}

std::optional<Bytes> GZUtility::Deflated(size_t outDataSize, ByteView inData, int level) {
    auto packed = Deflate(inData, DeflateFormat::Zlib, level < 0 ? c_usualLevel : level);
    return packed.size() <= outDataSize ? std::optional(std::move(packed)) : std::nullopt;
}

Task<std::optional<Bytes>> GZUtility::GZInflate(size_t outDataSize, Bytes inData, bool nowrap,
                                                CancellationToken token) {
    co_return co_await wait::OnWorker([&] { return Inflated(outDataSize, inData, nowrap); }, token);
}

Task<std::optional<Bytes>> GZUtility::GZDeflate(size_t outDataSize, Bytes inData, int level,
                                                CancellationToken token) {
    co_return co_await wait::OnWorker([&] { return Deflated(outDataSize, inData, level); }, token);
}

}  // namespace game
