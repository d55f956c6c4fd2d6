/*
 * Offers stateless helpers for the texts of HTTP: header lookup, content types, the user agent and
 * language codes.
 */
#pragma once

#include "net/http/HttpTypes.h"
#include "platform/device/SystemLanguage.h"

namespace game::net {

struct HeaderUtility {
    // Empty without one.
    static std::string GetHeader(const platform::Headers& headers, std::string_view key);
    // Tells a missing header from an empty one, which look alike in GetHeader.
    static bool HasHeader(const platform::Headers& headers, std::string_view key) {
        return headers.Contains(key);
    }
    static std::string ConvertHeaderKey(std::string_view key);
};

struct MimeTypeUtility {
    static std::string MimeTypeToContentType(MimeTypes type);  // "*/*" for an undefined one
    // Undefined for a text that isn't in the table; anything after a semicolon is ignored.
    static MimeTypes ContentTypeToMimeType(std::string_view contentType);
};

struct UserAgentUtility {
    static std::string Current();  // "DEVICE (SYSTEM)"
};

struct LanguageCodeUtility {
    static std::string FindLanguageCode(SystemLanguage language) { return std::string(CodeOf(language)); }
};

}  // namespace game::net
