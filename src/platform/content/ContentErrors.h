#pragma once

#include "platform/crypto/Deflate.h"
#include "platform/object/Exception.h"

// Failures of finding and reading content.
namespace platform {

EXCEPTION(InvalidAssetKeyException, KeyNotFoundException);  // no catalog has an asset of the key
EXCEPTION(UnknownProviderException, Exception);             // a location names a provider that isn't there
EXCEPTION(DamagedContentException, InvalidDataException);   // a bundle or a catalog that can't be right

}  // namespace platform
