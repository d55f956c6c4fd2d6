#pragma once

#include <iosfwd>

// A record describes its fields once, as the last thing in the struct:
//
//   struct Character {
//       std::string Id;
//       int Rank = 1;
//       std::vector<Skill> Skills;
//       std::optional<int> Limit;
//       FIELDS(Character, Id, Rank, Skills, Limit)
//   };
//
// and one source file says RECORDS(Character) (Records.h) in the record's namespace. That gives it equality,
// a text form ("Character { Id = a, Rank = 1, ... }"), and reading and writing as JSON (Json.h) and
// MessagePack (MsgPack.h). Members that are left out (caches, derived data) are neither read, written nor
// compared.
//
// A field is a number, bool, text, enumeration, record, Value, or a list, set, map or optional of those; a
// Nullable (Nullable.h) where a record may be missing or nests in itself.
#define FIELDS(Self, ...) RECORD_(Self, , __VA_ARGS__)

// The same for a record that extends another one, whose fields come first.
#define FIELDS_AFTER(Base, Self, ...) RECORD_(Self, Base::EachField(visit), __VA_ARGS__)

// "struct Self" names the record even where a member has its name.
#define RECORD_(Self, baseFields, ...)                                                            \
    _Pragma("clang diagnostic push")                                                              \
        _Pragma("clang diagnostic ignored \"-Wmismatched-tags\"") using RecordSelf = struct Self; \
    static const ::platform::RecordType& DescribeRecord();                                        \
    template <class Visitor>                                                                      \
    void EachField(Visitor& visit) {                                                              \
        baseFields;                                                                               \
        visit(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                           \
    }                                                                                             \
    friend bool operator==(const struct Self& a, const struct Self& b) {                          \
        return ::platform::AreEqual(DescribeRecord(), &a, &b);                                    \
    }                                                                                             \
    friend std::ostream& operator<<(std::ostream& out, const struct Self& record) {               \
        return ::platform::WriteRecord(out, DescribeRecord(), &record);                           \
    }                                                                                             \
    _Pragma("clang diagnostic pop")

namespace platform {

class RecordType;

bool AreEqual(const RecordType& type, const void* a, const void* b);
std::ostream& WriteRecord(std::ostream& out, const RecordType& type, const void* record);

// How a type of its own is read and written: as another type that the formats know (a text, a number, a list,
// a record, a Value). Specialise it beside the type:
//
//   template <> struct platform::StoredAs<DateTimeOffset> {
//       using Form = std::string;
//       static DateTimeOffset Read(const std::string& text);    // throws FormatException
//       static std::string Write(const DateTimeOffset& time);
//   };
template <class T>
struct StoredAs;

}  // namespace platform
