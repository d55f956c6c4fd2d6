#include "platform/crypto/Aes.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "platform/log/Log.h"
#include "platform/object/Exception.h"

namespace platform {

namespace {

constexpr size_t c_cipherChunk = 2048;

const EVP_CIPHER* CipherOf(CipherMode mode, size_t keySize) {
    const bool isCbc = mode == CipherMode::Cbc;
    switch (keySize) {
        case 16:
            return isCbc ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
        case 24:
            return isCbc ? EVP_aes_192_cbc() : EVP_aes_192_ecb();
        case 32:
            return isCbc ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
        default:
            throw ArgumentException("Specified key is not a valid size for this algorithm.");
    }
}

Bytes RunCipher(CipherDirection direction, ByteView data, ByteView key, ByteView iv) {
    AesCipher cipher(direction, CipherMode::Cbc, CipherPadding::Pkcs7, key, iv);
    Bytes result(data.size() + c_aesBlockSize);
    auto size = cipher.Update(data, result.data());
    size += cipher.Finish(result.data() + size);
    result.resize(size);
    return result;
}

}  // namespace

AesCipher::AesCipher(CipherDirection direction, CipherMode mode, CipherPadding padding, ByteView key,
                     ByteView iv)
    : _direction(direction), _padding(padding) {
    const auto* cipher = CipherOf(mode, key.size());
    if (iv.size() != (mode == CipherMode::Cbc ? c_aesBlockSize : 0)) {
        throw ArgumentException("Specified initialization vector (IV) does not match the block size.");
    }
    _context = EVP_CIPHER_CTX_new();
    if (EVP_CipherInit_ex(_context, cipher, nullptr, key.data(), iv.data(),
                          direction == CipherDirection::Encrypt) != 1) {
        EVP_CIPHER_CTX_free(_context);
        throw InvalidOperationException("The system offers no AES");
    }
    EVP_CIPHER_CTX_set_padding(_context, padding == CipherPadding::Pkcs7);
}

AesCipher::AesCipher(AesCipher&& other) noexcept
    : _context(std::exchange(other._context, nullptr)),
      _fed(other._fed),
      _direction(other._direction),
      _padding(other._padding) {}

AesCipher::~AesCipher() { EVP_CIPHER_CTX_free(_context); }

size_t AesCipher::Update(ByteView data, uint8_t* out) {
    constexpr size_t c_most = size_t(1) << 30;  // the library counts in int
    size_t written = 0;
    while (!data.empty()) {
        const auto part = data.first(std::min(data.size(), c_most));
        int size = 0;
        if (EVP_CipherUpdate(_context, out + written, &size, part.data(), static_cast<int>(part.size())) !=
            1) {
            throw InvalidOperationException("The cipher has ended already");
        }
        written += static_cast<size_t>(size);
        _fed += part.size();
        data = data.subspan(part.size());
    }
    return written;
}

size_t AesCipher::Finish(uint8_t* out) {
    const auto rest = _fed % c_aesBlockSize;
    const bool isEncrypting = _direction == CipherDirection::Encrypt;
    if (isEncrypting && _padding == CipherPadding::Zeros && rest > 0) {
        constexpr uint8_t c_zeros[c_aesBlockSize] = {};
        return Update(ByteView(c_zeros).first(c_aesBlockSize - rest), out);
    }
    if (rest > 0 && !(isEncrypting && _padding == CipherPadding::Pkcs7)) {
        throw CryptographicException("The input data is not a complete block.");
    }
    if (_fed == 0 && !isEncrypting) return 0;
    int size = 0;
    if (EVP_CipherFinal_ex(_context, out, &size) != 1) {
        throw CryptographicException("Padding is invalid and cannot be removed.");
    }
    return static_cast<size_t>(size);
}

Bytes AesEncrypt(ByteView data, ByteView key, ByteView iv) {
    return RunCipher(CipherDirection::Encrypt, data, key, iv);
}
Bytes AesDecrypt(ByteView data, ByteView key, ByteView iv) {
    return RunCipher(CipherDirection::Decrypt, data, key, iv);
}

CipherStream::CipherStream(std::shared_ptr<Stream> inner, AesCipher cipher, Use use)
    : _inner(std::move(inner)), _cipher(std::move(cipher)), _use(use) {}

CipherStream::~CipherStream() {
    try {
        FlushFinalBlock();
    } catch (...) {
        Log::Warning("The end of an encrypted stream is lost: " + MessageOf(std::current_exception()));
    }
}

size_t CipherStream::Read(std::span<uint8_t> buffer) {
    if (_use == Use::Write) return Stream::Read(buffer);
    while (_taken == _ready.size() && !_isFinished) {
        uint8_t chunk[c_cipherChunk];
        const auto count = _inner->Read(chunk);
        _ready.resize(count + c_aesBlockSize);
        _taken = 0;
        _isFinished = count == 0;
        _ready.resize(_isFinished ? _cipher.Finish(_ready.data())
                                  : _cipher.Update(ByteView(chunk).first(count), _ready.data()));
    }
    const auto count = std::min(buffer.size(), _ready.size() - _taken);
    if (count > 0) std::memcpy(buffer.data(), _ready.data() + _taken, count);
    _taken += count;
    return count;
}

void CipherStream::Write(ByteView data) {
    if (_use == Use::Read) return Stream::Write(data);
    if (_isFinished) throw InvalidOperationException("The last block is written already");
    while (!data.empty()) {
        uint8_t chunk[c_cipherChunk + c_aesBlockSize];
        const auto part = data.first(std::min(data.size(), c_cipherChunk));
        _inner->Write(ByteView(chunk).first(_cipher.Update(part, chunk)));
        data = data.subspan(part.size());
    }
}

void CipherStream::FlushFinalBlock() {
    if (_use == Use::Read || std::exchange(_isFinished, true)) return;
    uint8_t block[c_aesBlockSize];
    _inner->Write(ByteView(block).first(_cipher.Finish(block)));
    _inner->Flush();
}

void CipherStream::Dispose() {
    FlushFinalBlock();
    _inner->Dispose();
}

}  // namespace platform
