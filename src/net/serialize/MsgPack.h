#pragma once

#include "framework/Platform.h"
#include "platform/file/Stream.h"
#include "platform/record/Value.h"

namespace game::net {

// Values of any kind as MessagePack bytes. Bytes that are cut short, have an unknown form or a key that is no
// text throw MsgPackException; what follows the first value is left alone.
class MsgPack {
public:
    static Bytes Serialize(const Value& obj);
    static void Serialize(Stream& stream, const Value& obj);  // closes the stream, also on an error
    static Value Deserialize(ByteView buffer);
    template <class T>
    static constexpr bool IsIntegral() {
        return std::is_integral_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char>;
    }
};

}  // namespace game::net
