#pragma once

#include <string>

#include "platform/file/Bytes.h"

namespace platform {

// An open file of the system; throws the exceptions of FileError.h. Closed with the handle.
class FileHandle {
public:
    FileHandle(std::string path, int flags, int mode = 0666);  // as for open()
    FileHandle(const FileHandle&) = delete;
    ~FileHandle();

    size_t Read(std::span<uint8_t> buffer) const;  // at least one byte, 0 at the end
    void Write(ByteView data) const;               // all of it
    int64_t Seek(int64_t offset, int whence) const;
    int64_t Length() const;
    void SetLength(int64_t length) const;
    void Sync() const;  // returns when the content is on the disk
    void Close();       // also tells of writes that failed late

private:
    std::string _path;
    int _file;
};

}  // namespace platform
