/*
 * Caps reads at an end position fixed on construction and measured on the inner stream, so reading
 * or seeking that stream directly also shifts what is left.
 */
#include "framework/io/LimitedStream.h"

#include <algorithm>

#include "platform/object/Exception.h"

namespace game {

LimitedStream::LimitedStream(Stream& innerStream, int64_t size)
    : _innerStream(innerStream), _endPosition(innerStream.Position() + size) {
    if (size < 0) throw ArgumentOutOfRangeException("size");
}

size_t LimitedStream::Read(std::span<uint8_t> buffer) {
    // After a seek beyond the end the difference is negative; unclamped, the cast to size_t would
    // make it huge.
    const auto left = std::max<int64_t>(_endPosition - _innerStream.Position(), 0);
    const auto part = buffer.first(std::min<size_t>(buffer.size(), static_cast<size_t>(left)));
    return part.empty() ? 0 : _innerStream.Read(part);
}

}  // namespace game
