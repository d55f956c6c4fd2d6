/*
 * Supplies the refusals that a kind of stream inherits for what it can't do, the helpers built on
 * Read and Write, and the streams over memory and over a file. MemoryStream counts its own
 * position, while FileStream leaves it to the system's file offset, so there is no second count to
 * keep in step.
 */
#include "platform/file/Stream.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>

#include "platform/file/FileHandle.h"

namespace platform {

namespace {

[[noreturn]] void ThrowCannot(const char* what) {
    throw NotSupportedException(std::string("The stream does not support ") + what);
}

}  // namespace

size_t Stream::Read(std::span<uint8_t>) { ThrowCannot("reading"); }
void Stream::Write(ByteView) { ThrowCannot("writing"); }
int64_t Stream::Seek(int64_t, SeekOrigin) { ThrowCannot("seeking"); }
int64_t Stream::Position() const { ThrowCannot("a position"); }
int64_t Stream::Length() const { ThrowCannot("a length"); }
void Stream::SetLength(int64_t) { ThrowCannot("a new length"); }

int Stream::ReadByte() {
    uint8_t byte;
    return Read({&byte, 1}) == 1 ? byte : -1;
}

// Starts at the current position, not at the beginning.
Bytes Stream::ReadToEnd() {
    MemoryStream all;
    CopyTo(all);
    return all.Content();
}

void Stream::CopyTo(Stream& target) {
    // The loop takes 0 from Read as the end, so a stream must not return it earlier.
    Bytes buffer(64 * 1024);
    while (const auto count = Read(buffer)) target.Write(ByteView(buffer).first(count));
}

size_t MemoryStream::Read(std::span<uint8_t> buffer) {
    // Seek may leave the position beyond the end. That reads as the end, and the subtraction below
    // can't wrap.
    if (_position >= _content.size()) return 0;
    const auto count = std::min(buffer.size(), _content.size() - _position);
    if (count > 0) std::memcpy(buffer.data(), _content.data() + _position, count);
    _position += count;
    return count;
}

void MemoryStream::Write(ByteView data) {
    if (data.empty()) return;
    // With 3 bytes held and the position at 5, writing 2 bytes first grows the content to 7. Bytes
    // already there are overwritten.
    if (_content.size() < _position + data.size()) _content.resize(_position + data.size());
    std::memcpy(_content.data() + _position, data.data(), data.size());
    _position += data.size();
}

int64_t MemoryStream::Seek(int64_t offset, SeekOrigin origin) {
    // With 10 bytes, an offset of -3 from the end gives 7.
    const auto from = origin == SeekOrigin::Begin ? 0 : origin == SeekOrigin::Current ? Position() : Length();
    if (from + offset < 0) throw IOException("A position before the beginning of the stream");
    _position = static_cast<size_t>(from + offset);
    return Position();
}

void MemoryStream::SetLength(int64_t length) {
    if (length < 0) throw ArgumentOutOfRangeException("length");
    _content.resize(static_cast<size_t>(length));
    // Shortening pulls the position back to the new end.
    _position = std::min(_position, _content.size());
}

FileStream::FileStream(const std::string& path, FileMode mode) : _mode(mode) {
    // Indexed by FileMode, so the order must match the enum; the table in Seek depends on
    // SeekOrigin in the same way.
    constexpr int c_flags[] = {O_RDONLY, O_RDWR | O_CREAT | O_TRUNC, O_WRONLY | O_CREAT | O_APPEND};
    _file = std::make_unique<FileHandle>(path, c_flags[static_cast<int>(mode)]);
}

// Defined here because deleting the handle needs its full type, which the header only declares.
FileStream::~FileStream() = default;

const FileHandle& FileStream::File() const {
    if (!_file) throw ObjectDisposedException("Cannot access a closed file.");
    return *_file;
}

size_t FileStream::Read(std::span<uint8_t> buffer) {
    // The base method throws, since the file was opened for writing only.
    if (_mode == FileMode::Append) return Stream::Read(buffer);
    return buffer.empty() ? 0 : File().Read(buffer);
}

void FileStream::Write(ByteView data) {
    if (_mode == FileMode::Open) return Stream::Write(data);
    File().Write(data);
}

int64_t FileStream::Seek(int64_t offset, SeekOrigin origin) {
    constexpr int c_origins[] = {SEEK_SET, SEEK_CUR, SEEK_END};
    return File().Seek(offset, c_origins[static_cast<int>(origin)]);
}

int64_t FileStream::Position() const { return File().Seek(0, SEEK_CUR); }
int64_t FileStream::Length() const { return File().Length(); }
void FileStream::SetLength(int64_t length) { File().SetLength(length); }

void FileStream::Dispose() {
    // Moved out first, so a second call finds nothing, even when Close throws.
    const auto file = std::move(_file);
    if (file) file->Close();
}

}  // namespace platform
