#pragma once

#include <map>

#include "net/http/HttpTypes.h"
#include "platform/object/Implements.h"
#include "platform/record/ValueTypes.h"

namespace game::net {

// Where the body of a response goes: nowhere, into bytes as it is, or into a value by its description.
class ResponseTarget {
public:
    template <class T>
    requires(!std::is_same_v<T, ResponseTarget>) explicit ResponseTarget(T& value) {
        if constexpr (!std::is_base_of_v<HeadOK, T>) {
            _type = &ValueTypeOf<T>();
            _value = &value;
        }
    }

    bool IsWanted() const { return _type != nullptr; }
    Bytes* AsBytes() const { return _type == &ValueTypeOf<Bytes>() ? static_cast<Bytes*>(_value) : nullptr; }
    const ValueType& Type() const { return *_type; }
    void* Value() const { return _value; }

private:
    const ValueType* _type = nullptr;
    void* _value = nullptr;
};

// Fills the target from a JSON body. Half a character, as in a name that was cut, becomes U+FFFD.
void ReadJsonBody(std::string_view json, const ResponseTarget& target, Keys keys = Keys::AnyCase);

// Reads response bodies of one kind.
struct ISerializer {
    virtual ~ISerializer() = default;
    virtual void Deserialize(ByteView data, const ResponseTarget& target) = 0;

    template <class T>
    T Deserialize(ByteView data) {
        T value{};
        Deserialize(data, ResponseTarget(value));
        return value;
    }
};

class JsonSerializer final : public Object, public Implements<ISerializer> {
public:
    using ISerializer::Deserialize;
    void Deserialize(ByteView data, const ResponseTarget& target) override;
};

class DeserializerRegistry final : public Object {
public:
    // One that is there already is an error.
    void Register(MimeTypes mimeType, Ref<ISerializer> deserializer);
    void Set(MimeTypes mimeType, Ref<ISerializer> deserializer);
    Ptr<ISerializer> TryGetDeserializer(MimeTypes mimeType) const;  // none when there is none

private:
    std::map<MimeTypes, Ref<ISerializer>> _deserializerInstances;
};

}  // namespace game::net
