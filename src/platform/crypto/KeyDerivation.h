#pragma once

#include "platform/file/Bytes.h"

namespace platform {

// PBKDF2 with HMAC-SHA1. The salt has at least 8 bytes.
Bytes DeriveKey(ByteView password, ByteView salt, int iterations, size_t size);
// PBKDF1 with SHA-1: at most 20 bytes.
Bytes DeriveShortKey(ByteView password, ByteView salt, int iterations, size_t size);

Bytes SecureRandom(size_t size);  // fit for keys, salts and vectors

}  // namespace platform
