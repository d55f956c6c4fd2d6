#pragma once

#include "framework/Platform.h"
#include "platform/crypto/Aes.h"
#include "platform/file/Stream.h"

namespace game::assets {

// Enciphers what is written through it and deciphers what is read, the same way, at any position. Catalogs
// and bundles are stored in this form: each pair of 16-byte blocks shares one block of keystream.
class SeekableAesStream final : public Stream {
public:
    SeekableAesStream(std::shared_ptr<Stream> baseStream, std::string_view password, ByteView salt);
    ~SeekableAesStream() override;

    const std::shared_ptr<Stream>& BaseStream() const { return _baseStream; }
    void SetAutoDisposeBaseStream(bool isWanted) { _autoDisposeBaseStream = isWanted; }  // on unless unset

    bool CanRead() const override { return _baseStream->CanRead(); }
    bool CanWrite() const override { return _baseStream->CanWrite(); }
    bool CanSeek() const override { return _baseStream->CanSeek(); }
    size_t Read(std::span<uint8_t> buffer) override;
    void Write(ByteView data) override;
    void Flush() override { _baseStream->Flush(); }
    int64_t Seek(int64_t offset, SeekOrigin origin) override { return _baseStream->Seek(offset, origin); }
    int64_t Position() const override { return _baseStream->Position(); }
    int64_t Length() const override { return _baseStream->Length(); }
    void SetLength(int64_t length) override { _baseStream->SetLength(length); }
    void Dispose() override;

private:
    void ApplyKeystream(std::span<uint8_t> data, int64_t position);

    std::shared_ptr<Stream> _baseStream;
    AesCipher _encryptor;
    bool _autoDisposeBaseStream = true;
};

}  // namespace game::assets
