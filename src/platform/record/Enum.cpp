/*
 * Turns enumeration values into text and back by means of descriptions built at run time. A
 * description pairs the names cut from a declaration's text with the values gathered by running
 * that declaration, where an EnumMember stands for each enumerator and appends its value to the
 * list behind t_values. After that the members are only read, and values of any width travel as
 * int64_t.
 */
#include "platform/record/Enum.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "platform/record/Names.h"

namespace platform {

namespace {

// Where the running declaration notes its values. Each enumeration is described once, maybe on several
// threads at once.
thread_local std::vector<int64_t>* t_values = nullptr;

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const auto start = text.find_first_not_of(blanks);
    if (start == std::string_view::npos) return {};
    return text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

// Calls take(part) for each part between separators, empty ones included.
template <class F>
void EachPart(std::string_view text, std::string_view separators, F take) {
    // The <= lets a text that ends in a separator give a last empty part: "a|" gives "a" and "".
    for (size_t start = 0; start <= text.size();) {
        const auto end = std::min(text.find_first_of(separators, start), text.size());
        take(Trim(text.substr(start, end - start)));
        start = end + 1;
    }
}

}  // namespace

// Counts on from the member before, as the language does: after Blue = 5 comes 6. Needs a running
// declaration, since t_values is null otherwise.
EnumMember::EnumMember() { Note(t_values->empty() ? 0 : t_values->back() + 1); }

void EnumMember::Note(int64_t value) {
    _value = value;
    t_values->push_back(value);
}

EnumType::EnumType(std::string_view declaration, void (*declare)(), int width, bool isSigned)
    : _width(width), _isSigned(isSigned) {
    std::vector<int64_t> values;
    auto* outer = std::exchange(t_values, &values);
    declare();
    // Puts the former list back, so that a description begun within another's declaration leaves
    // that one intact.
    t_values = outer;
    // The count of members so far is the index of the next value; at() throws if there are more
    // names than values.
    for (const auto name : SplitNames(declaration)) _members.push_back({name, values.at(_members.size())});
}

bool EnumType::Holds(int64_t value) const {
    // Must come first, as a shift by 64 bits is undefined.
    if (_width == 8) return true;
    const int bits = _width * 8;
    if (_isSigned) return value >= -(int64_t{1} << (bits - 1)) && value < int64_t{1} << (bits - 1);
    return value >= 0 && value < int64_t{1} << bits;
}

const EnumType::Member* EnumType::Find(int64_t value) const {
    const auto found = std::ranges::find(_members, value, &Member::value);
    return found == _members.end() ? nullptr : &*found;
}

const EnumType::Member* EnumType::Find(std::string_view exactName) const {
    const auto found = std::ranges::find(_members, exactName, &Member::name);
    return found == _members.end() ? nullptr : &*found;
}

std::string EnumType::Text(int64_t value) const {
    if (const auto* member = Find(value)) return std::string(member->name);
    return _isSigned ? std::to_string(value) : std::to_string(static_cast<uint64_t>(value));
}

std::optional<int64_t> EnumType::Parse(std::string_view text) const {
    text = Trim(text);
    if (text.empty()) return std::nullopt;

    if (text[0] == '-' || text[0] == '+' || (text[0] >= '0' && text[0] <= '9')) {
        // from_chars takes a minus sign but no plus.
        if (text[0] == '+') text.remove_prefix(1);
        const auto* end = text.data() + text.size();
        int64_t number = 0;
        auto result = std::from_chars(text.data(), end, number);
        // Numbers beyond int64_t are read again as unsigned and keep their bits:
        // 18446744073709551615 is held as -1, and Text shows it as the large number again.
        if (result.ec != std::errc() && !_isSigned && _width == 8) {
            uint64_t large = 0;
            result = std::from_chars(text.data(), end, large);
            number = static_cast<int64_t>(large);
        }
        if (result.ec != std::errc() || result.ptr != end || !Holds(number)) return std::nullopt;
        return number;
    }

    // One unknown or empty part empties the result for good. "Rare, Locked" with values 1 and 2
    // gives 3, but "Rare, 4" gives nothing, as numbers count only when they stand alone.
    std::optional<int64_t> value = 0;
    EachPart(text, ",", [&](std::string_view part) {
        const auto* member = Find(part);
        if (!member) value.reset();
        if (value) *value |= member->value;
    });
    return value;
}

std::vector<int64_t> EnumType::ParseList(std::string_view text, std::string_view separators) const {
    std::vector<int64_t> values;
    EachPart(text, separators, [&](std::string_view part) {
        if (const auto value = Parse(part)) values.push_back(*value);
    });
    return values;
}

int64_t EnumType::ParseFlags(std::string_view text, std::string_view separators) const {
    int64_t flags = 0;
    for (const auto value : ParseList(text, separators)) flags |= value;
    return flags;
}

std::string EnumType::FlagText(int64_t flags, std::string_view separator) const {
    std::string text;
    auto rest = static_cast<uint64_t>(flags);
    // A negative value arrives with its sign spread over all 64 bits; -1 in 4 bytes is cut back to
    // 32 of them.
    if (_width < 8) rest &= (uint64_t{1} << (_width * 8)) - 1;
    for (; rest != 0; rest &= rest - 1) {
        auto bit = static_cast<int64_t>(rest & -rest);
        // The top bit alone is 2147483648 here, while a member with that bit holds -2147483648;
        // the cast lets Find match it.
        if (_isSigned && _width == 4) bit = static_cast<int32_t>(bit);
        if (!text.empty()) text += separator;
        text += Text(bit);
    }
    return text;
}

}  // namespace platform
