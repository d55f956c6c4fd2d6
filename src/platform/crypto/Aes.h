#pragma once

#include <memory>

#include "platform/file/Stream.h"

struct evp_cipher_ctx_st;

namespace platform {

enum class CipherMode { Cbc, Ecb };
enum class CipherPadding {
    Pkcs7,
    Zeros,  // added up to a whole block, none when it is whole already; decrypting leaves them
    None,   // the data is whole blocks
};
enum class CipherDirection { Encrypt, Decrypt };

constexpr size_t c_aesBlockSize = 16;

// Data that can't have been encrypted this way, or not under this key, throws CryptographicException. A key
// or vector of a wrong length throws ArgumentException. The key's length chooses AES-128, 192 or 256; ECB
// takes no vector.
class AesCipher {
public:
    AesCipher(CipherDirection direction, CipherMode mode, CipherPadding padding, ByteView key,
              ByteView iv = {});
    AesCipher(AesCipher&& other) noexcept;
    ~AesCipher();

    // Writes the blocks that are complete now, at most the data's size plus one block; gives their size.
    size_t Update(ByteView data, uint8_t* out);
    // Writes what is left, at most one block.
    size_t Finish(uint8_t* out);

private:
    evp_cipher_ctx_st* _context;
    size_t _fed = 0;
    CipherDirection _direction;
    CipherPadding _padding;
};

// AES-CBC with PKCS7 padding over whole data.
Bytes AesEncrypt(ByteView data, ByteView key, ByteView iv);
Bytes AesDecrypt(ByteView data, ByteView key, ByteView iv);

// Runs what is written to it, or read from it, through a cipher. Disposing writes the last block and disposes
// the stream below.
class CipherStream final : public Stream {
public:
    enum class Use { Read, Write };

    CipherStream(std::shared_ptr<Stream> inner, AesCipher cipher, Use use);
    ~CipherStream() override;  // a last block that can't be written any more is only logged

    bool CanRead() const override { return _use == Use::Read; }
    bool CanWrite() const override { return _use == Use::Write; }
    size_t Read(std::span<uint8_t> buffer) override;
    void Write(ByteView data) override;
    void Flush() override { _inner->Flush(); }
    void FlushFinalBlock();  // nothing can be written afterwards
    void Dispose() override;

private:
    std::shared_ptr<Stream> _inner;
    AesCipher _cipher;
    Use _use;
    Bytes _ready;  // read and run through the cipher, but not asked for yet
    size_t _taken = 0;
    bool _isFinished = false;
};

}  // namespace platform
