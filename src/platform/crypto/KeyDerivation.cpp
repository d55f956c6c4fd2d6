#include "platform/crypto/KeyDerivation.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "platform/crypto/Hash.h"
#include "platform/object/Exception.h"

namespace platform {

Bytes DeriveKey(ByteView password, ByteView salt, int iterations, size_t size) {
    if (salt.size() < 8) throw ArgumentException("Salt is not at least eight bytes.");
    if (iterations < 1) throw ArgumentOutOfRangeException("iterations");
    Bytes key(size);
    if (PKCS5_PBKDF2_HMAC_SHA1(reinterpret_cast<const char*>(password.data()),
                               static_cast<int>(password.size()), salt.data(), static_cast<int>(salt.size()),
                               iterations, static_cast<int>(size), key.data()) != 1) {
        throw InvalidOperationException("The system can't derive a key");
    }
    return key;
}

Bytes DeriveShortKey(ByteView password, ByteView salt, int iterations, size_t size) {
    if (iterations < 1) throw ArgumentOutOfRangeException("iterations");
    Hash hash(HashKind::Sha1);
    hash.Add(password);
    hash.Add(salt);
    auto key = hash.Finish();
    if (size > key.size()) throw ArgumentOutOfRangeException("size");
    for (int i = 1; i < iterations; ++i) {
        hash.Add(key);
        key = hash.Finish();
    }
    key.resize(size);
    return key;
}

Bytes SecureRandom(size_t size) {
    Bytes data(size);
    if (RAND_bytes(data.data(), static_cast<int>(size)) != 1) {
        throw InvalidOperationException("The system offers no random numbers");
    }
    return data;
}

}  // namespace platform
