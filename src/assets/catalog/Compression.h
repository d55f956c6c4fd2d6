#pragma once

#include "framework/Platform.h"
#include "platform/crypto/Deflate.h"

namespace game::assets {

// Compression for what is downloaded: nothing becomes larger than a multiple of what came, so a small file
// can't fill the memory.
Bytes Pack(ByteView data, DeflateFormat format);
Bytes Unpack(ByteView packed, DeflateFormat format);  // DamagedContentException for what Pack hasn't made

}  // namespace game::assets
