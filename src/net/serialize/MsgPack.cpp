/*
 * Ties the library's MessagePack reader and writer to values of any kind.
 */
#include "net/serialize/MsgPack.h"

#include "platform/record/MsgPack.h"

namespace game::net {

Bytes MsgPack::Serialize(const Value& obj) { return WriteMsgPack(obj); }

void MsgPack::Serialize(Stream& stream, const Value& obj) {
    struct Close {
        Stream& stream;
        ~Close() { stream.Dispose(); }
    };
    // Stands before the encoding too, so a value that fails to encode still closes the stream.
    const Close close{stream};
    stream.Write(Serialize(obj));
}

Value MsgPack::Deserialize(ByteView buffer) {
    return ReadMsgPack<Value>(buffer, {.takesNumberKeys = false, .repairsTexts = true});
}

}  // namespace game::net
