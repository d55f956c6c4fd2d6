/*
 * Encrypts and decrypts whole buffers with AES under keys derived from a password. One form
 * derives key and vector together from the password and an agreed salt, and goes through
 * SharedKey, which keeps results for all threads. The other draws a random salt and vector on each
 * call and writes them ahead of the ciphertext, so that the reader needs just the password. In
 * both, the two sides must agree on iterations, sizes and text conversion, or the keys differ and
 * existing data can't be read.
 */
#include "net/http/AesEncryption.h"

#include <algorithm>
#include <deque>
#include <mutex>

#include "platform/crypto/Aes.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/text/Unicode.h"

namespace game::net {
namespace {

constexpr int c_bodyIterations = 2000;
constexpr int c_bodyKeySize = 32;
constexpr int c_fileIterations = 1000;
constexpr size_t c_fileKeySize = 16;
constexpr size_t c_saltSize = 16;
constexpr size_t c_headSize = c_saltSize + c_aesBlockSize;

// One byte a character; what is not ASCII becomes "?".
Bytes ToAscii(std::string_view text) {
    Bytes ascii;
    for (const char16_t unit : ToUtf16(text)) ascii.push_back(unit < 0x80 ? static_cast<uint8_t>(unit) : '?');
    return ascii;
}

void RequirePassword(std::string_view password) {
    if (password.empty()) throw Exception("Storage Password is null or Empty.");
}

// Takes the password's bytes as they are, without ToAscii, so a non-ASCII password enters
// differently here than in the text overloads.
Bytes FileKey(std::string_view password, ByteView salt) {
    return DeriveKey(BytesOf(password), salt, c_fileIterations, c_fileKeySize);
}

// The keys used last are kept: all files of a release share theirs, and so do a request and its answer.
// Making one takes longer than reading most of them.
std::pair<Bytes, Bytes> SharedKey(ByteView password, ByteView salt) {
    constexpr size_t c_kept = 16;
    struct Known {
        Bytes password, salt;
        std::pair<Bytes, Bytes> key;
    };
    static std::mutex s_lock;
    static std::deque<Known> s_known;
    // Call it only with s_lock held.
    const auto find = [&] {
        return std::ranges::find_if(s_known, [&](const Known& known) {
            return std::ranges::equal(known.password, password) && std::ranges::equal(known.salt, salt);
        });
    };
    {
        std::lock_guard hold(s_lock);
        if (const auto known = find(); known != s_known.end()) return known->key;
    }
    // Derived outside the lock so that other threads needn't wait. Two may then make the same key
    // at once, hence the second search before storing.
    auto key = AesEncryption::KeyAndIV(password, salt, c_bodyKeySize, c_aesBlockSize);
    std::lock_guard hold(s_lock);
    if (find() != s_known.end()) return key;
    // Drops the entry stored longest ago; a hit does not move an entry.
    if (s_known.size() == c_kept) s_known.pop_back();
    s_known.push_front({{password.begin(), password.end()}, {salt.begin(), salt.end()}, key});
    return key;
}

}  // namespace

std::pair<Bytes, Bytes> AesEncryption::KeyAndIV(ByteView password, ByteView salt, int keyLen, int ivLen) {
    // One derivation is cut in two: for 32 and 16 it makes 48 bytes, the first 32 for the key and
    // the rest for the vector.
    const auto derived = DeriveKey(password, salt, c_bodyIterations, static_cast<size_t>(keyLen + ivLen));
    return {Bytes(derived.begin(), derived.begin() + keyLen), Bytes(derived.begin() + keyLen, derived.end())};
}

Bytes AesEncryption::Encrypt(ByteView data, ByteView password, ByteView salt) {
    const auto [key, iv] = SharedKey(password, salt);
    return AesEncrypt(data, key, iv);
}

Bytes AesEncryption::Decrypt(ByteView data, ByteView password, ByteView salt) {
    // Plain bodies are common, so whole blocks are asked for before the costly part.
    if (data.size() % c_aesBlockSize != 0) {
        throw CryptographicException("The input data is not a complete block.");
    }
    const auto [key, iv] = SharedKey(password, salt);
    return AesDecrypt(data, key, iv);
}

Bytes AesEncryption::Encrypt(ByteView data, std::string_view password, std::string_view salt) {
    return Encrypt(data, ByteView(ToAscii(password)), ByteView(ToAscii(salt)));
}

Bytes AesEncryption::Decrypt(ByteView data, std::string_view password, std::string_view salt) {
    return Decrypt(data, ByteView(ToAscii(password)), ByteView(ToAscii(salt)));
}

Bytes AesEncryption::EncryptSaltInManaged(ByteView src, std::string_view password) {
    RequirePassword(password);
    Bytes result = SecureRandom(c_headSize);
    // A view into result, so it must be used up before the insert below, which may move the
    // buffer.
    const ByteView head(result);
    const auto encrypted =
        AesEncrypt(src, FileKey(password, head.first(c_saltSize)), head.subspan(c_saltSize));
    result.insert(result.end(), encrypted.begin(), encrypted.end());
    return result;
}

Bytes AesEncryption::DecryptSaltInManaged(ByteView src, std::string_view password) {
    RequirePassword(password);
    // A head with nothing behind it is refused too: 32 bytes fail, while 48 leave one block to
    // decrypt.
    if (src.size() <= c_headSize) throw CryptographicException("The encrypted data is cut short.");
    return AesDecrypt(src.subspan(c_headSize), FileKey(password, src.first(c_saltSize)),
                      src.subspan(c_saltSize, c_aesBlockSize));
}

}  // namespace game::net
