#pragma once

#include "framework/Platform.h"
#include "platform/file/Stream.h"

namespace game {

// The next bytes of another stream and no more of it. Positions are those of the other stream, which stays
// open and outlives this one.
class LimitedStream final : public Stream {
public:
    LimitedStream(Stream& innerStream, int64_t size);

    bool CanRead() const override { return _innerStream.CanRead(); }
    bool CanSeek() const override { return _innerStream.CanSeek(); }
    size_t Read(std::span<uint8_t> buffer) override;
    int64_t Seek(int64_t offset, SeekOrigin origin) override { return _innerStream.Seek(offset, origin); }
    int64_t Position() const override { return _innerStream.Position(); }
    int64_t Length() const override { return _endPosition; }

private:
    Stream& _innerStream;
    int64_t _endPosition;
};

}  // namespace game
