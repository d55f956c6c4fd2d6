#pragma once

#include <string>

#include "platform/file/Bytes.h"

struct evp_md_ctx_st;

namespace platform {

enum class HashKind { Md5, Sha1, Sha256 };

// The digest of bytes that come piece by piece.
class Hash {
public:
    explicit Hash(HashKind kind);
    Hash(const Hash&) = delete;
    ~Hash();

    void Add(ByteView data);
    Bytes Finish();  // begins anew afterwards

private:
    void Begin();

    evp_md_ctx_st* _context;
    HashKind _kind;
};

Bytes Md5(ByteView data);
Bytes Sha1(ByteView data);
Bytes Sha256(ByteView data);

std::string ToHex(ByteView data);  // lower-case, two digits a byte

}  // namespace platform
