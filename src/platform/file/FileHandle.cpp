/*
 * Owns one file descriptor from the constructor until Close or the destructor. Opening, reading,
 * writing, seeking and resizing go through Uninterrupted, which repeats a call stopped by a signal
 * and throws on other failures. A writer should call Close itself, since only that reports a late
 * error.
 */
#include "platform/file/FileHandle.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "platform/file/FileError.h"

namespace platform {

namespace {

// Repeats a call that a signal interrupted.
template <class Call>
auto Uninterrupted(const std::string& path, Call call) {
    while (true) {
        const auto result = call();
        if (result >= 0) return result;
        if (errno != EINTR) ThrowFileError(errno, path);
    }
}

}  // namespace

FileHandle::FileHandle(std::string path, int flags, int mode) : _path(std::move(path)) {
    // O_CLOEXEC keeps the file from passing to programs that this process starts. If opening
    // throws, the destructor doesn't run, so the unset descriptor isn't touched.
    _file = Uninterrupted(_path, [&] { return open(_path.c_str(), flags | O_CLOEXEC, mode); });
}

FileHandle::~FileHandle() {
    if (_file >= 0) close(_file);
}

size_t FileHandle::Read(std::span<uint8_t> buffer) const {
    return static_cast<size_t>(
        Uninterrupted(_path, [&] { return read(_file, buffer.data(), buffer.size()); }));
}

void FileHandle::Write(ByteView data) const {
    while (!data.empty()) {
        // The system may take less than it is offered: if 4 of 10 bytes go out, the next round
        // offers the other 6.
        const auto count = Uninterrupted(_path, [&] { return write(_file, data.data(), data.size()); });
        data = data.subspan(static_cast<size_t>(count));
    }
}

int64_t FileHandle::Seek(int64_t offset, int whence) const {
    return Uninterrupted(_path, [&] { return lseek(_file, offset, whence); });
}

int64_t FileHandle::Length() const {
    struct stat status;
    if (fstat(_file, &status) != 0) ThrowFileError(errno, _path);
    return status.st_size;
}

void FileHandle::SetLength(int64_t length) const {
    Uninterrupted(_path, [&] { return ftruncate(_file, length); });
}

void FileHandle::Sync() const {
    if (fsync(_file) != 0 && errno != EINVAL) ThrowFileError(errno, _path);  // devices have nothing to sync
}

void FileHandle::Close() {
    // Given up before closing, so neither a second Close nor the destructor closes the number
    // again, when it may belong to another file. For the same reason an interrupted close isn't
    // repeated.
    const auto file = std::exchange(_file, -1);
    if (file >= 0 && close(file) != 0 && errno != EINTR) ThrowFileError(errno, _path);
}

}  // namespace platform
