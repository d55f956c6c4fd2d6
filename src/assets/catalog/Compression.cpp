#include "assets/catalog/Compression.h"

#include "platform/content/ContentErrors.h"

namespace game::assets {

static size_t MostUnpacked(size_t packedSize) { return (size_t{1} << 20) + 12 * packedSize; }

Bytes Pack(ByteView data, DeflateFormat format) {
    auto packed = Deflate(data, format);
    // Pictures and sounds are compressed already; they only get a check value. So does what is all alike.
    const bool isWorthIt =
        packed.size() < data.size() * 95 / 100 && data.size() <= MostUnpacked(packed.size());
    return isWorthIt ? packed : Deflate(data, format, 0);
}

Bytes Unpack(ByteView packed, DeflateFormat format) {
    try {
        return Inflate(packed, format, MostUnpacked(packed.size()));
    } catch (const InvalidDataException& error) {
        throw DamagedContentException(error.Message(), std::current_exception());
    }
}

}  // namespace game::assets
