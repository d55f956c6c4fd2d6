#pragma once

#include <memory>

#include "platform/file/Stream.h"

namespace platform {

enum class DeflateFormat {
    Zlib,  // with a short header and a check value
    Raw,   // the compressed data alone
    Gzip,
};

// Compressed data that is damaged, cut off or larger than allowed.
EXCEPTION(InvalidDataException, Exception);

constexpr int c_defaultLevel = -1;  // levels go from 0, none, to 9, the smallest

Bytes Deflate(ByteView data, DeflateFormat format, int level = c_defaultLevel);
// Never holds more than mostBytes, whatever the data claims to become.
Bytes Inflate(ByteView data, DeflateFormat format, size_t mostBytes);

// Writes the compressed, or the original, form of what is written to it into another stream, in pieces of
// 2048 bytes. The other stream stays open and outlives this one.
class ZlibStream final : public Stream {
public:
    static std::unique_ptr<ZlibStream> Compress(Stream& target, DeflateFormat format,
                                                int level = c_defaultLevel);
    static std::unique_ptr<ZlibStream> Decompress(Stream& target, DeflateFormat format);
    ~ZlibStream() override;

    bool CanWrite() const override { return true; }
    void Write(ByteView data) override;
    void Finish();            // writes the rest; throws InvalidDataException when compressed data was cut off
    void Dispose() override;  // as Finish, but never throws

private:
    ZlibStream(Stream& target, std::unique_ptr<class ZlibCoder> coder);

    Stream& _target;
    std::unique_ptr<class ZlibCoder> _coder;
    bool _isFinished = false;
};

}  // namespace platform
