/*
 * Turns response bodies into records, writes request records as JSON and supplies the encryption
 * of both directions. The three Deserialize methods report an unreadable body as a
 * JsonParseException that names only its size and keeps the cause as inner error. Only
 * RZJsonSerializer looks for an error code first, and then the same exception type carries the
 * server's error.
 */
#include "net/api/ResponseReaders.h"

#include "framework/settings/Credentials.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Value.h"
#include "platform/text/Text.h"

namespace game::net {
namespace {

// The text search is only a filter; the parse decides. A body {"data":{"errorCode":5}} passes the
// filter but isn't refused, since only a member of the outermost object counts.
bool HasErrorCode(std::string_view json) {
    if (!Contains(json, "\"errorCode\"")) return false;  // spares most bodies a second reading
    Value body;
    ReadJsonBody(json, ResponseTarget(body));
    const auto* members = body.As<PropertyMap>();
    return members && members->Contains("errorCode");
}

// Reading into the record and writing it again keeps other members of the body out of the
// exception's message.
std::string RefusalIn(std::string_view json) {
    ServerErrorContent content;
    ReadJsonBody(json, ResponseTarget(content));
    return WriteJson(content);
}

JsonParseException Unreadable(ByteView body, std::exception_ptr error) {
    return JsonParseException("A response of " + std::to_string(body.size()) + " bytes can't be read.",
                              error);
}

}  // namespace

void RZJsonSerializer::Deserialize(ByteView data, const ResponseTarget& target) {
    const auto json = TextOf(data);
    // A text target gets the body as it came, even one with an error code, because this returns
    // before any check.
    if (target.Type().shape == Shape::Text) {
        *static_cast<std::string*>(target.Value()) = json;
        return;
    }
    try {
        // Leading blanks are allowed, but a body such as [1] fails here and ends as Unreadable
        // below.
        if (!TrimStart(json).starts_with('{')) throw FormatException("The body is no JSON object.");
        if (HasErrorCode(json)) throw JsonParseException(RefusalIn(json));
        ReadJsonBody(json, target);
    } catch (const JsonParseException& refusal) {
        // Rethrown unwrapped, since Unreadable would replace the message that holds the server's
        // error.
        Log::Warning("パースエラが発生 " + std::string(refusal.TypeName()));
        throw;
    } catch (...) {
        const auto error = std::current_exception();
        Log::Warning("パースエラが発生 " + TypeNameOf(error));
        throw Unreadable(data, error);
    }
}

void MsgPackSerializer::Deserialize(ByteView data, const ResponseTarget& target) {
    try {
        ReadMsgPack(target.Type(), target.Value(), data, {.repairsTexts = true});
    } catch (...) {
        throw Unreadable(data, std::current_exception());
    }
}

// Unlike RZJsonSerializer it doesn't demand an opening brace itself and logs nothing.
void MapperJsonSerializer::Deserialize(ByteView data, const ResponseTarget& target) {
    const auto json = TextOf(data);
    if (target.Type().shape == Shape::Text) {
        *static_cast<std::string*>(target.Value()) = json;
        return;
    }
    try {
        ReadJsonBody(json, target, Keys::AnyFirstLetter);
    } catch (...) {
        throw Unreadable(data, std::current_exception());
    }
}

// JSON has no number for NaN or the infinities, so each goes out as a marker text of its own.
std::string WriteRequestJson(const ValueType& type, const void* record) {
    return WriteJson(type, record,
                     {.keys = KeyStyle::LowerFirst,
                      .asciiOnly = true,
                      .emptyTextIsNull = true,
                      .widensFloats = true,
                      .notANumber = "$.NaN",
                      .infinity = "$+Inf",
                      .minusInfinity = "$-Inf"});
}

// Read from Credentials at the first call and kept for the rest of the run; later calls return the
// same string.
const std::string& RZEncryptionSettings::EncryptionPassword() {
    static const std::string s_password = Credentials::Encryption_Settings_PRODUCTION();
    return s_password;
}

RZEncryptionSettings::RZEncryptionSettings()
    : _requestEncryptor(New<AesRequestEncryptor>(EncryptionPassword())),
      _responseDecryptor(New<AesResponseDecryptor>(EncryptionPassword())) {}

}  // namespace game::net
