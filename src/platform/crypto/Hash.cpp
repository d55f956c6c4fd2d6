#include "platform/crypto/Hash.h"

#include <openssl/evp.h>

#include "platform/object/Exception.h"

namespace platform {

namespace {

const EVP_MD* DigestOf(HashKind kind) {
    switch (kind) {
        case HashKind::Md5:
            return EVP_md5();
        case HashKind::Sha1:
            return EVP_sha1();
        case HashKind::Sha256:
            break;
    }
    return EVP_sha256();
}

Bytes HashOf(HashKind kind, ByteView data) {
    Hash hash(kind);
    hash.Add(data);
    return hash.Finish();
}

}  // namespace

Hash::Hash(HashKind kind) : _context(EVP_MD_CTX_new()), _kind(kind) { Begin(); }
Hash::~Hash() { EVP_MD_CTX_free(_context); }

void Hash::Begin() {
    if (EVP_DigestInit_ex(_context, DigestOf(_kind), nullptr) != 1) {
        throw InvalidOperationException("The system offers no such hash");
    }
}

void Hash::Add(ByteView data) { EVP_DigestUpdate(_context, data.data(), data.size()); }

Bytes Hash::Finish() {
    Bytes digest(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    EVP_DigestFinal_ex(_context, digest.data(), &size);
    digest.resize(size);
    Begin();
    return digest;
}

Bytes Md5(ByteView data) { return HashOf(HashKind::Md5, data); }
Bytes Sha1(ByteView data) { return HashOf(HashKind::Sha1, data); }
Bytes Sha256(ByteView data) { return HashOf(HashKind::Sha256, data); }

std::string ToHex(ByteView data) {
    constexpr char c_digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(data.size() * 2);
    for (const auto byte : data) {
        text += c_digits[byte >> 4];
        text += c_digits[byte & 15];
    }
    return text;
}

}  // namespace platform
