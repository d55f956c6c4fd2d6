#include "platform/crypto/Deflate.h"

#include <zlib.h>

#include <algorithm>
#include <limits>
#include <utility>

namespace platform {

// Runs bytes through zlib, in one direction.
class ZlibCoder {
public:
    static std::unique_ptr<ZlibCoder> Compressor(DeflateFormat format, int level) {
        if (level < -1 || level > 9) throw ArgumentOutOfRangeException("level");
        auto coder = std::unique_ptr<ZlibCoder>(new ZlibCoder(true));
        coder->Check(
            deflateInit2(&coder->_state, level, Z_DEFLATED, WindowBits(format), 8, Z_DEFAULT_STRATEGY));
        return coder;
    }
    static std::unique_ptr<ZlibCoder> Decompressor(DeflateFormat format) {
        auto coder = std::unique_ptr<ZlibCoder>(new ZlibCoder(false));
        coder->Check(inflateInit2(&coder->_state, WindowBits(format)));
        return coder;
    }
    ~ZlibCoder() { _isCompressing ? deflateEnd(&_state) : inflateEnd(&_state); }

    // Takes the data away as far as it was used and gives the size of what it wrote.
    size_t Run(ByteView& data, std::span<uint8_t> out, bool isLast) {
        constexpr size_t c_most = std::numeric_limits<uInt>::max();
        const auto given = std::min(data.size(), c_most);
        const auto room = std::min(out.size(), c_most);
        _state.next_in = const_cast<Bytef*>(data.data());
        _state.avail_in = static_cast<uInt>(given);
        _state.next_out = out.data();
        _state.avail_out = static_cast<uInt>(room);
        const int flush = isLast && given == data.size() ? Z_FINISH : Z_NO_FLUSH;
        Check(_isCompressing ? deflate(&_state, flush) : inflate(&_state, Z_NO_FLUSH));
        data = data.subspan(given - _state.avail_in);
        return room - _state.avail_out;
    }

    bool HasEnded() const { return _hasEnded; }

private:
    explicit ZlibCoder(bool isCompressing) : _isCompressing(isCompressing) {}

    static int WindowBits(DeflateFormat format) {
        constexpr int c_bits[] = {MAX_WBITS, -MAX_WBITS, MAX_WBITS + 16};
        return c_bits[static_cast<int>(format)];
    }

    void Check(int result) {
        if (result == Z_STREAM_END) _hasEnded = true;
        if (result == Z_OK || result == Z_STREAM_END || result == Z_BUF_ERROR) return;
        throw InvalidDataException(std::string("The compressed data is damaged: ") +
                                   (_state.msg ? _state.msg : ""));
    }

    z_stream _state = {};
    bool _isCompressing;
    bool _hasEnded = false;
};

Bytes Deflate(ByteView data, DeflateFormat format, int level) {
    const auto coder = ZlibCoder::Compressor(format, level);
    Bytes result(compressBound(data.size()) + 32);
    size_t size = 0;
    while (!coder->HasEnded()) {
        if (size == result.size()) result.resize(size * 2);
        size += coder->Run(data, std::span(result).subspan(size), true);
    }
    result.resize(size);
    return result;
}

Bytes Inflate(ByteView data, DeflateFormat format, size_t mostBytes) {
    const auto coder = ZlibCoder::Decompressor(format);
    Bytes result(std::min(mostBytes, data.size() * 4 + 64));
    size_t size = 0;
    while (!coder->HasEnded()) {
        uint8_t oneTooMany;
        const bool isFull = size == mostBytes;
        if (size == result.size() && !isFull) result.resize(std::min(mostBytes, size * 2));
        const auto room = isFull ? std::span(&oneTooMany, 1) : std::span(result).subspan(size);
        const auto before = data.size();
        const auto written = coder->Run(data, room, true);
        if (isFull && written > 0) {
            throw InvalidDataException("The compressed data becomes larger than " +
                                       std::to_string(mostBytes) + " bytes");
        }
        size += written;
        if (written == 0 && data.size() == before && !coder->HasEnded()) {
            throw InvalidDataException("The compressed data is cut off");
        }
    }
    result.resize(size);
    return result;
}

ZlibStream::ZlibStream(Stream& target, std::unique_ptr<ZlibCoder> coder)
    : _target(target), _coder(std::move(coder)) {}
ZlibStream::~ZlibStream() { Dispose(); }

std::unique_ptr<ZlibStream> ZlibStream::Compress(Stream& target, DeflateFormat format, int level) {
    return std::unique_ptr<ZlibStream>(new ZlibStream(target, ZlibCoder::Compressor(format, level)));
}
std::unique_ptr<ZlibStream> ZlibStream::Decompress(Stream& target, DeflateFormat format) {
    return std::unique_ptr<ZlibStream>(new ZlibStream(target, ZlibCoder::Decompressor(format)));
}

void ZlibStream::Write(ByteView data) {
    if (_isFinished) throw InvalidOperationException("The compressed data has ended already");
    uint8_t piece[2048];
    size_t written = sizeof(piece);
    while ((!data.empty() || written == sizeof(piece)) && !_coder->HasEnded()) {
        written = _coder->Run(data, piece, false);
        _target.Write(ByteView(piece).first(written));
    }
}

void ZlibStream::Finish() {
    if (std::exchange(_isFinished, true)) return;
    uint8_t piece[2048];
    while (!_coder->HasEnded()) {
        ByteView none;
        const auto written = _coder->Run(none, piece, true);
        if (written == 0 && !_coder->HasEnded()) throw InvalidDataException("The compressed data is cut off");
        _target.Write(ByteView(piece).first(written));
    }
    _target.Flush();
}

void ZlibStream::Dispose() {
    try {
        Finish();
    } catch (const Exception&) {
        // Finish tells those who want to know
    }
}

}  // namespace platform
