#include "net/http/DeserializerRegistry.h"

#include "platform/record/Json.h"

namespace game::net {

void JsonSerializer::Deserialize(ByteView data, const ResponseTarget& target) {
    ReadJson(target.Type(), target.Value(), TextOf(data), {});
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
