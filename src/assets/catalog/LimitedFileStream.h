#pragma once

#include <list>
#include <mutex>

#include "framework/Platform.h"
#include "platform/file/File.h"
#include "platform/file/Stream.h"

namespace platform {
class FileHandle;
}

namespace game::assets {

// A file for reading that is only open while it is used. Any number of these streams may be kept; the process
// holds the files of the latest ones open, and a read opens its file again where needed. For any thread.
class LimitedFileStream final : public Stream {
public:
    explicit LimitedFileStream(std::string path);  // throws when there is no such file
    ~LimitedFileStream() override;

    static void SetOpenSizeMax(int count);  // at least 10; counts until the first stream is made
    static int OpenStreamCount();

    bool CanRead() const override { return true; }
    bool CanSeek() const override { return true; }
    size_t Read(std::span<uint8_t> buffer) override;
    int64_t Seek(int64_t offset, SeekOrigin origin) override;  // a place before the beginning becomes it
    int64_t Position() const override;
    int64_t Length() const override;
    void Dispose() override;

    bool CloseStream();  // gives up the file for now; false while a read uses it

private:
    struct Limits;
    static Limits& SharedLimits();
    void Open();
    void KeepOpen();
    void ForgetOpen();

    std::string _path;
    FileTime _writeTime;
    mutable std::mutex _use;  // held by a read; after the lock of the open streams, if both are needed
    int64_t _length;
    int64_t _position = 0;
    std::unique_ptr<FileHandle> _file;
    bool _isDisposed = false;
    std::list<LimitedFileStream*>::iterator _place;  // among the open streams
    bool _isListed = false;
};

}  // namespace game::assets
