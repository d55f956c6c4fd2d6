/*
 * Turns JSON response bodies into typed values and keeps one deserializer for each MIME type.
 * JsonSerializer hands the bytes on as text to ReadJsonBody, while Register, Set and
 * TryGetDeserializer work on one shared map.
 */
#include "net/http/DeserializerRegistry.h"

#include "platform/record/Json.h"
#include "platform/text/Unicode.h"

namespace game::net {

void ReadJsonBody(std::string_view json, const ResponseTarget& target, Keys keys) {
    try {
        ReadJson(target.Type(), target.Value(), json, {.keys = keys});
    } catch (const JsonException&) {
        // Text that is valid UTF-8 failed for its JSON, so a repair couldn't help and the error
        // goes on to the caller. Only broken text is read a second time.
        if (IsValidUtf8(json)) throw;
        ReadJson(target.Type(), target.Value(), RepairUtf8(json), {.keys = keys});
    }
}

void JsonSerializer::Deserialize(ByteView data, const ResponseTarget& target) {
    ReadJsonBody(TextOf(data), target);
}

void DeserializerRegistry::Register(MimeTypes mimeType, Ref<ISerializer> deserializer) {
    if (TryGetDeserializer(mimeType)) {
        throw ArgumentException("There is a deserializer for " + EnumText(mimeType) + " already");
    }
    Set(mimeType, std::move(deserializer));
}

void DeserializerRegistry::Set(MimeTypes mimeType, Ref<ISerializer> deserializer) {
    _deserializerInstances[mimeType] = std::move(deserializer);
}

Ptr<ISerializer> DeserializerRegistry::TryGetDeserializer(MimeTypes mimeType) const {
    const auto found = _deserializerInstances.find(mimeType);
    return found == _deserializerInstances.end() ? nullptr : Ptr<ISerializer>(found->second);
}

}  // namespace game::net
