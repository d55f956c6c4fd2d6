#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Declares an enumeration that knows the names of its members:
//   ENUM(ElementType, Unknown, Green, Blue = 5);
//   ENUM_OF(CloudFlag, uint8_t, None, Rare = 1, Locked = 1 << 1, Both = Rare | Locked);
// The first word is INNER_ENUM or INNER_ENUM_OF inside a class. No comma after the last member.
#define ENUM(Name, ...) ENUM_(, Name, int32_t, __VA_ARGS__)
#define ENUM_OF(Name, Width, ...) ENUM_(, Name, Width, __VA_ARGS__)
#define INNER_ENUM(Name, ...) ENUM_(friend, Name, int32_t, __VA_ARGS__)
#define INNER_ENUM_OF(Name, Width, ...) ENUM_(friend, Name, Width, __VA_ARGS__)

#define ENUM_(place, Name, Width, ...)       \
    enum class Name : Width { __VA_ARGS__ }; \
    template <class EnumMember_>             \
    place void EachMember(Name) {            \
        EnumMember_ __VA_ARGS__;             \
    }                                        \
    place constexpr const char* MemberNames(Name) { return #__VA_ARGS__; }

namespace platform {

// The run-time description of an enumeration.
class EnumType {
public:
    struct Member {
        std::string_view name;
        int64_t value;
    };

    // The members' names stand in the text of their declaration, their values come from running it.
    EnumType(std::string_view declaration, void (*declare)(), int width, bool isSigned);

    const std::vector<Member>& Members() const { return _members; }
    int Width() const { return _width; }  // in bytes
    bool IsSigned() const { return _isSigned; }
    bool Holds(int64_t value) const;  // whether the number fits the width

    const Member* Find(int64_t value) const;  // the first member with that value
    const Member* Find(std::string_view exactName) const;
    std::string Text(int64_t value) const;  // the member's name, or the number without one

    // A member's name, several of them between commas, or a decimal number; blanks around them don't count.
    std::optional<int64_t> Parse(std::string_view text) const;
    // Parts that name no member are left out.
    std::vector<int64_t> ParseList(std::string_view text, std::string_view separators) const;
    int64_t ParseFlags(std::string_view text, std::string_view separators) const;
    // The texts of the single bits, lowest first.
    std::string FlagText(int64_t flags, std::string_view separator) const;

private:
    std::vector<Member> _members;
    int _width;
    bool _isSigned;
};

// Stands in for an enumerator while a declaration runs, and notes its value.
class EnumMember {
public:
    EnumMember();
    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) EnumMember(T value) {
        Note(static_cast<int64_t>(value));
    }
    EnumMember(const EnumMember& other) { Note(other._value); }
    operator int64_t() const { return _value; }

private:
    void Note(int64_t value);
    int64_t _value;
};

template <class E>
concept DescribedEnum = std::is_enum_v<E> && requires {
    MemberNames(E{});
};

template <DescribedEnum E>
const EnumType& EnumOf() {
    static const EnumType type(
        MemberNames(E{}), [] { EachMember<EnumMember>(E{}); }, sizeof(E),
        std::is_signed_v<std::underlying_type_t<E>>);
    return type;
}

inline constexpr std::string_view ListSeparators = "|, ";

template <DescribedEnum E>
std::optional<E> TryParseEnum(std::string_view text) {
    const auto value = EnumOf<E>().Parse(text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
template <DescribedEnum E>
E ParseEnum(std::string_view text, E otherwise = E{}) {
    return TryParseEnum<E>(text).value_or(otherwise);
}
template <DescribedEnum E>
E ParseFlags(std::string_view text, std::string_view separators = ListSeparators) {
    return static_cast<E>(EnumOf<E>().ParseFlags(text, separators));
}
template <DescribedEnum E>
std::vector<E> ParseEnums(std::string_view text, std::string_view separators = ListSeparators) {
    std::vector<E> values;
    for (const auto value : EnumOf<E>().ParseList(text, separators)) values.push_back(static_cast<E>(value));
    return values;
}

// The member's name, or the number when no member has the value.
template <DescribedEnum E>
std::string EnumText(E value) {
    return EnumOf<E>().Text(static_cast<int64_t>(value));
}
template <DescribedEnum E>
std::string FlagText(E flags, std::string_view separator = "|") {
    return EnumOf<E>().FlagText(static_cast<int64_t>(flags), separator);
}

}  // namespace platform
