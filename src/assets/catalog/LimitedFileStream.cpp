/*
 * Reads files through streams that share one bounded set of open handles. A read takes a shared
 * read slot, reopens the file if its handle was given up, and reads from the stream's own
 * position. The stream then moves to the back of a shared list, and streams at the front lose
 * their handles while the list is too long. A read lets go of the stream's lock before it takes
 * the list's, because closing takes them the other way round.
 */
#include "assets/catalog/LimitedFileStream.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <semaphore>

#include "platform/file/FileHandle.h"

namespace game::assets {

namespace {

int s_openSizeMax = 100;

}  // namespace

// The streams whose files are open, the one that was used longest ago first.
struct LimitedFileStream::Limits {
    const size_t openFiles = s_openSizeMax;
    // At the default of 100 this is max(90, 8) = 90 reads at once; at the lowest setting of 10 it
    // is max(0, 8) = 8.
    std::counting_semaphore<> reads{std::max(s_openSizeMax - 10, 8)};
    std::mutex lock;
    std::list<LimitedFileStream*> open;
};

LimitedFileStream::Limits& LimitedFileStream::SharedLimits() {
    static auto* limits = new Limits;  // streams may outlive static objects
    return *limits;
}

void LimitedFileStream::SetOpenSizeMax(int count) { s_openSizeMax = std::max(count, 10); }

int LimitedFileStream::OpenStreamCount() {
    auto& limits = SharedLimits();
    std::lock_guard guard(limits.lock);
    return static_cast<int>(limits.open.size());
}

LimitedFileStream::LimitedFileStream(std::string path)
    : _path(std::move(path)), _writeTime(File::LastWriteTime(_path)), _length(File::Size(_path)) {
    SharedLimits();
}

LimitedFileStream::~LimitedFileStream() { Dispose(); }

void LimitedFileStream::Open() {
    _file = std::make_unique<FileHandle>(_path, O_RDONLY);
    // The kept position and length fit only the file seen at construction, so a changed size or
    // write time drops the handle and throws.
    if (_file->Length() != _length || File::LastWriteTime(_path) != _writeTime) {
        _file = nullptr;
        throw IOException("Another file has taken the place of " + _path);
    }
}

size_t LimitedFileStream::Read(std::span<uint8_t> buffer) {
    auto& limits = SharedLimits();
    limits.reads.acquire();
    struct End {
        Limits& limits;
        ~End() { limits.reads.release(); }
    } end{limits};
    size_t count = 0;
    {
        std::lock_guard guard(_use);
        if (_isDisposed) throw ObjectDisposedException("LimitedReadFileStream");
        if (buffer.empty()) return 0;
        if (!_file) Open();
        // A reopened handle starts at the beginning, so the place is set again before each read.
        _file->Seek(_position, SEEK_SET);
        count = _file->Read(buffer);
        _position += static_cast<int64_t>(count);
    }
    KeepOpen();
    return count;
}

void LimitedFileStream::KeepOpen() {
    auto& limits = SharedLimits();
    std::lock_guard guard(limits.lock);
    if (_isListed) limits.open.erase(_place);
    _place = limits.open.insert(limits.open.end(), this);
    _isListed = true;
    // With a limit of 100 and 101 listed, closing the first is enough. A busy stream is skipped,
    // so the list may stay too long until a later read. The iterator moves on before the erase
    // that would invalidate it.
    for (auto place = limits.open.begin();
         place != limits.open.end() && limits.open.size() > limits.openFiles;) {
        auto* stream = *place++;
        if (!stream->CloseStream()) continue;
        limits.open.erase(stream->_place);
        stream->_isListed = false;
    }
}

void LimitedFileStream::ForgetOpen() {
    auto& limits = SharedLimits();
    std::lock_guard guard(limits.lock);
    // Disposal may come twice, by hand and from the destructor; the exchange keeps the place from
    // being erased again.
    if (std::exchange(_isListed, false)) limits.open.erase(_place);
}

bool LimitedFileStream::CloseStream() {
    std::unique_lock guard(_use, std::try_to_lock);
    if (guard) _file = nullptr;
    return guard.owns_lock();
}

int64_t LimitedFileStream::Seek(int64_t offset, SeekOrigin origin) {
    std::lock_guard guard(_use);
    const auto from = origin == SeekOrigin::Begin ? 0 : origin == SeekOrigin::Current ? _position : _length;
    return _position = std::max<int64_t>(from + offset, 0);
}

int64_t LimitedFileStream::Position() const {
    std::lock_guard guard(_use);
    return _position;
}

int64_t LimitedFileStream::Length() const {
    std::lock_guard guard(_use);
    return _length;
}

void LimitedFileStream::Dispose() {
    {
        std::lock_guard guard(_use);
        _isDisposed = true;
        _file = nullptr;
        _length = 0;
    }
    ForgetOpen();
}

}  // namespace game::assets
