#pragma once

#include <memory>
#include <string>

#include "platform/file/Bytes.h"
#include "platform/object/Implements.h"

namespace platform {

enum class SeekOrigin { Begin, Current, End };

// A run of bytes with a position. A stream over another one shares it; the last owner closes it. What a kind
// of stream can't do throws NotSupportedException.
class Stream : public Implements<IDisposable> {
public:
    virtual bool CanRead() const { return false; }
    virtual bool CanWrite() const { return false; }
    virtual bool CanSeek() const { return false; }

    // Fills at least one byte, at most the whole buffer; 0 only at the end.
    virtual size_t Read(std::span<uint8_t> buffer);
    virtual void Write(ByteView data);
    virtual void Flush() {}

    virtual int64_t Seek(int64_t offset, SeekOrigin origin);  // gives the new position
    virtual int64_t Position() const;
    virtual int64_t Length() const;
    virtual void SetLength(int64_t length);

    void Dispose() override {}  // closes early; calling it again does nothing

    void SetPosition(int64_t position) { Seek(position, SeekOrigin::Begin); }
    int ReadByte();  // -1 at the end
    Bytes ReadToEnd();
    void CopyTo(Stream& target);
};

class MemoryStream final : public Stream {
public:
    MemoryStream() = default;
    explicit MemoryStream(Bytes content) : _content(std::move(content)) {}

    const Bytes& Content() const { return _content; }

    bool CanRead() const override { return true; }
    bool CanWrite() const override { return true; }
    bool CanSeek() const override { return true; }
    size_t Read(std::span<uint8_t> buffer) override;
    void Write(ByteView data) override;
    int64_t Seek(int64_t offset, SeekOrigin origin) override;
    int64_t Position() const override { return static_cast<int64_t>(_position); }
    int64_t Length() const override { return static_cast<int64_t>(_content.size()); }
    void SetLength(int64_t length) override;

private:
    Bytes _content;
    size_t _position = 0;
};

enum class FileMode {
    Open,    // for reading; the file exists
    Create,  // for reading and writing; emptied when it exists
    Append,  // for writing at the end; created when missing
};

class FileHandle;

class FileStream final : public Stream {
public:
    FileStream(const std::string& path, FileMode mode);
    ~FileStream() override;

    bool CanRead() const override { return _file && _mode != FileMode::Append; }
    bool CanWrite() const override { return _file && _mode != FileMode::Open; }
    bool CanSeek() const override { return _file != nullptr; }
    size_t Read(std::span<uint8_t> buffer) override;
    void Write(ByteView data) override;
    int64_t Seek(int64_t offset, SeekOrigin origin) override;
    int64_t Position() const override;
    int64_t Length() const override;
    void SetLength(int64_t length) override;
    void Dispose() override;

private:
    const FileHandle& File() const;  // throws once the stream is disposed

    std::unique_ptr<FileHandle> _file;
    FileMode _mode;
};

}  // namespace platform
