#include "platform/crypto/Base64.h"

#include <openssl/evp.h>

#include "platform/object/Exception.h"

namespace platform {

std::string ToBase64(ByteView data) {
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');
    const auto size = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), data.data(),
                                      static_cast<int>(data.size()));
    text.resize(static_cast<size_t>(size));
    return text;
}

Bytes FromBase64(std::string_view text) {
    std::string plain;
    plain.reserve(text.size());
    for (const char c : text) {
        if (c != ' ' && c != '\t' && c != '\r' && c != '\n') plain += c;
    }
    const auto end = plain.find('=');
    const auto padding = end == std::string::npos ? 0 : plain.size() - end;
    Bytes data(plain.size() / 4 * 3);
    const bool isWhole =
        plain.size() % 4 == 0 && padding <= 2 && plain.find_first_not_of('=', end) == std::string::npos;
    if (!isWhole || EVP_DecodeBlock(data.data(), reinterpret_cast<const unsigned char*>(plain.data()),
                                    static_cast<int>(plain.size())) != static_cast<int>(data.size())) {
        throw FormatException("The input is not a valid Base-64 string");
    }
    data.resize(data.size() - padding);
    return data;
}

}  // namespace platform
