/*
 * Makes random ids and converts them to and from text and to the stored byte order. The bytes
 * stand in the order of the digits, so writing and reading both walk the array from front to back,
 * and just ToLittleEndian rearranges it.
 */
#include "platform/text/Guid.h"

#include <sys/random.h>

#include <cstring>
#include <utility>

#include "platform/object/Exception.h"
#include "platform/text/Text.h"

namespace platform {

Guid Guid::New() {
    Guid guid;
    // Fewer bytes than asked for count as a failure too, or the rest of the id would stay zero.
    if (getrandom(guid.bytes.data(), guid.bytes.size(), 0) != static_cast<ssize_t>(guid.bytes.size())) {
        throw IOException("The system gives no random bytes.");
    }
    // The upper half of byte 6 holds the version, 4, and the top two bits of byte 8 the variant,
    // binary 10. 0xFF becomes 0x4F in the first and 0xBF in the second; 122 bits stay random.
    guid.bytes[6] = 0x40 | (guid.bytes[6] & 0x0F);
    guid.bytes[8] = 0x80 | (guid.bytes[8] & 0x3F);
    return guid;
}

std::array<uint8_t, 16> Guid::ToLittleEndian() const {
    auto stored = bytes;
    // Reverses bytes 0 to 3, 4 to 5 and 6 to 7; the last eight keep their places.
    for (const auto [a, b] : {std::pair{0, 3}, {1, 2}, {4, 5}, {6, 7}}) std::swap(stored[a], stored[b]);
    return stored;
}

size_t Guid::GetHashCode() const {
    uint64_t halves[2];
    // The halves are read in the machine's own byte order, so the hash of an id can differ between
    // machines.
    std::memcpy(halves, bytes.data(), sizeof(halves));
    return halves[0] ^ halves[1];
}

std::string ToText(const Guid& guid, std::string_view format) {
    // Clearing bit 32 makes a small letter a capital, so "n" works like "N". Longer formats become
    // '\0' and are refused.
    const char kind = format.empty() ? 'D' : format.size() == 1 ? static_cast<char>(format[0] & ~32) : '\0';
    if (!kind || !Contains("NDBP", {&kind, 1})) {
        throw FormatException("An id can't be written as \"" + std::string(format) + "\".");
    }
    std::string text = kind == 'B' ? "{" : kind == 'P' ? "(" : "";
    for (int i = 0; i < 16; ++i) {
        if (kind != 'N' && (i == 4 || i == 6 || i == 8 || i == 10)) text += '-';
        text += "0123456789abcdef"[guid.bytes[i] >> 4];
        text += "0123456789abcdef"[guid.bytes[i] & 15];
    }
    if (kind == 'B') text += '}';
    if (kind == 'P') text += ')';
    return text;
}

template <>
std::optional<Guid> TryParse<Guid>(std::string_view text) {
    text = Trim(text);
    const auto isWithin = [&](char open, char close) {
        return text.size() > 2 && text.front() == open && text.back() == close;
    };
    // Brackets are removed just as a matching pair; otherwise they stay and make the text
    // unreadable.
    if (isWithin('{', '}') || isWithin('(', ')')) text = text.substr(1, text.size() - 2);

    std::string digits(text);
    if (text.size() == 36) {
        // Goes from back to front, so that erasing a hyphen doesn't move those still to be
        // checked.
        for (const int hyphen : {23, 18, 13, 8}) {
            if (digits[hyphen] != '-') return std::nullopt;
            digits.erase(hyphen, 1);
        }
    }
    if (digits.size() != 32) return std::nullopt;
    Guid guid;
    for (int i = 0; i < 32; ++i) {
        const char c = digits[i];
        const int value = c >= '0' && c <= '9'   ? c - '0'
                          : c >= 'a' && c <= 'f' ? c - 'a' + 10
                          : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                 : -1;
        if (value < 0) return std::nullopt;
        // The first digit of a pair moves to the upper half when the second arrives: "4f" gives
        // 0x04, then 0x4F.
        guid.bytes[i / 2] = static_cast<uint8_t>(guid.bytes[i / 2] << 4 | value);
    }
    return guid;
}

}  // namespace platform
