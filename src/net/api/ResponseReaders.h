#pragma once

#include "net/http/AesEncryption.h"
#include "net/http/DeserializerRegistry.h"
#include "platform/object/Exception.h"

namespace game::net {

// A response is no record of the wanted kind. When it tells of an error, the message is a ServerErrorContent
// in JSON; otherwise it says nothing of the body, which may hold what is the player's alone.
EXCEPTION(JsonParseException, Exception);

// Reads the server's JSON. A body with an error code is refused, so that the code comes to whoever handles
// errors.
class RZJsonSerializer final : public Object, public Implements<ISerializer> {
public:
    using ISerializer::Deserialize;
    void Deserialize(ByteView data, const ResponseTarget& target) override;
};

class MsgPackSerializer final : public Object, public Implements<ISerializer> {
public:
    using ISerializer::Deserialize;
    void Deserialize(ByteView data, const ResponseTarget& target) override;
};

// As RZJsonSerializer, but also reads bodies with an error code.
class MapperJsonSerializer final : public Object, public Implements<ISerializer> {
public:
    using ISerializer::Deserialize;
    void Deserialize(ByteView data, const ResponseTarget& target) override;
};

// A request record as the server expects it: names begin in lower case, empty texts are null.
// A field that may have to be "" is an optional text.
std::string WriteRequestJson(const ValueType& type, const void* record);

// Bodies are encrypted under the password of the settings.
class RZEncryptionSettings final : public Object, public Implements<IEncryptionSettings> {
public:
    RZEncryptionSettings();
    static const std::string& EncryptionPassword();

    Ptr<IRequestEncryptor> RequestEncryptor() const override { return _requestEncryptor; }
    Ptr<IResponseDecryptor> ResponseDecryptor() const override { return _responseDecryptor; }

private:
    Ref<IRequestEncryptor> _requestEncryptor;
    Ref<IResponseDecryptor> _responseDecryptor;
};

struct RZEncryptionSettingsCreator {
    static Ref<IEncryptionSettings> Create() { return New<RZEncryptionSettings>(); }
};

}  // namespace game::net
