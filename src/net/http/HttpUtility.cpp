/*
 * Translates between MIME types and the Content-Type texts of HTTP, looks up and normalises
 * headers, and builds the user agent. One table serves both directions of the translation, so a
 * new type takes a single row.
 */
#include "net/http/HttpUtility.h"

#include "platform/device/Device.h"
#include "platform/text/Text.h"

namespace game::net {
namespace {

constexpr std::pair<MimeTypes, std::string_view> c_contentTypes[] = {
    {MimeTypes::Text, "text/plain"},
    {MimeTypes::Html, "text/html"},
    {MimeTypes::Json, "application/json"},
    {MimeTypes::MsgPack, "application/msgpack"},
    {MimeTypes::Octet, "application/octet-stream"},
};

}  // namespace

std::string HeaderUtility::GetHeader(const platform::Headers& headers, std::string_view key) {
    const auto* value = headers.Find(key);
    return value ? *value : std::string();
}

std::string HeaderUtility::ConvertHeaderKey(std::string_view key) { return ToLower(key); }

std::string MimeTypeUtility::MimeTypeToContentType(MimeTypes type) {
    for (const auto& [mimeType, text] : c_contentTypes) {
        if (mimeType == type) return std::string(text);
    }
    return "*/*";
}

MimeTypes MimeTypeUtility::ContentTypeToMimeType(std::string_view contentType) {
    // Parameters are cut off before the comparison: "text/html; charset=utf-8" becomes
    // "text/html". Without a semicolon find gives npos, and substr then keeps the whole text.
    contentType = contentType.substr(0, contentType.find(';'));
    for (const auto& [mimeType, text] : c_contentTypes) {
        if (text == contentType) return mimeType;
    }
    return MimeTypes::Undefined;
}

std::string UserAgentUtility::Current() {
    // Built on the first call and kept until the process ends.
    static const std::string s_current = Device::Id() + " (" + Device::OperatingSystem() + ")";
    return s_current;
}

}  // namespace game::net
