/*
 * Walks a type description and a tree of values side by side: Write turns memory into a tree, Read
 * fills memory from one. Both test a few special types first, then switch on the shape and call
 * themselves again for what lists, records, enumerations and optionals contain. Marks count only
 * for the fields of records; they sit in one table for the whole program, where both directions
 * look up the key. JSON and MessagePack are an outer step, applied to the finished tree.
 */
#include "net/serialize/ObjSerializer.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "net/serialize/MsgPack.h"
#include "net/serialize/TimeProvider.h"
#include "platform/math/Rounding.h"
#include "platform/math/Stored.h"
#include "platform/record/Json.h"
#include "platform/text/Number.h"

namespace game::net {
namespace {

using Marks = std::map<std::pair<const RecordType*, std::string>, SerializableFieldAttribute, std::less<>>;

// Built on the first call, so a Mark made while other globals are still being set up finds a ready
// table.
Marks& AllMarks() {
    static Marks s_marks;
    return s_marks;
}

// A field without a mark gets the shared default: its own name as key, and nothing left out.
const SerializableFieldAttribute& MarkOf(const RecordType& record, const Field& field) {
    static const SerializableFieldAttribute s_usual;
    const auto found = AllMarks().find(std::pair(&record, std::string(field.name)));
    return found == AllMarks().end() ? s_usual : found->second;
}

std::string_view KeyOf(const SerializableFieldAttribute& mark, const Field& field) {
    return mark.fieldName.empty() ? field.name : mark.fieldName;
}

// Compares addresses, not contents, which needs ValueTypeOf to give the same object for a type
// every time.
template <class T>
bool Is(const ValueType& type) {
    return &type == &ValueTypeOf<T>();
}

[[noreturn]] void ThrowUnfit(const char* what) {
    throw InvalidCastException(std::string("The value is no ") + what);
}

// Relies on the order of Kind: the whole-number kinds must stay together between Int16 and UInt64.
bool IsWhole(const Value& tree) {
    return tree.GetKind() >= Value::Kind::Int16 && tree.GetKind() <= Value::Kind::UInt64;
}

// Texts are parsed and true counts as 1. Null, lists and maps throw, so callers that accept null
// must test for it first.
double NumberFrom(const Value& tree) {
    if (const auto* text = tree.As<std::string>()) return Parse<double>(*text);
    if (const auto* flag = tree.As<bool>()) return *flag;
    if (!IsWhole(tree) && !tree.As<float>() && !tree.As<double>()) ThrowUnfit("number");
    return tree.ToDouble();
}

// Whole numbers pass without loss; others are rounded to the nearest, halves to the even one.
template <class T>
T IntegerFrom(const Value& tree) {
    using Widest = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;
    // Parsed at full width and then checked against T: "300" for a uint8_t becomes 300 and throws
    // OverflowException instead of wrapping to 44.
    if (const auto* text = tree.As<std::string>()) return IntegerFrom<T>(Value(Parse<Widest>(*text)));
    // Kept apart from the other whole kinds, because values above 9223372036854775807 have no
    // int64_t form.
    if (const auto* large = tree.As<uint64_t>()) {
        if (std::in_range<T>(*large)) return static_cast<T>(*large);
    } else if (IsWhole(tree)) {
        if (std::in_range<T>(tree.ToInteger())) return static_cast<T>(tree.ToInteger());
    } else {
        // 2.5 becomes 2 and 3.5 becomes 4.
        const double number = RoundHalfToEven(NumberFrom(tree));
        // The limit lies just below 2^63, about 9.223e18, so the cast stays defined. NaN fails the
        // comparison and ends in the exception as well. The second call then checks the range of
        // T.
        if (std::abs(number) < 9.2e18) return IntegerFrom<T>(Value(static_cast<int64_t>(number)));
    }
    throw OverflowException("The number does not fit its field");
}

template <class T>
void ReadInteger(void* target, const Value& tree) {
    *static_cast<T*>(target) = IntegerFrom<T>(tree);
}

// With a member table a text is only looked up as a name: "3" is not parsed, and an unknown name
// gives the member chosen by MemberOrFirst. Without a table the text is parsed as a number.
// Numbers pass through even if no member has them.
void ReadEnum(const ValueType& type, void* target, const Value& tree) {
    const auto* name = tree.As<std::string>();
    const bool isMember = name && type.enumeration;
    ObjSerializer::Read(*type.element, target,
                        isMember ? Value(MemberOrFirst(type.enumeration(), *name)) : tree, {});
}

void ReadList(const ValueType& type, void* target, const Value& tree, const SerializationContext& context) {
    const auto* list = tree.As<Value::List>();
    // Thrown before the clearing, so a tree of the wrong kind leaves the old elements in place;
    // null empties the list.
    if (!list && !tree.IsNull()) ThrowUnfit("list");
    type.elements->clear(target);
    if (!list) return;
    for (const auto& element : *list) {
        type.elements->add(
            target, [](void*) {},
            [&](void* place) { ObjSerializer::Read(*type.element, place, element, context); });
    }
}

Value WriteList(const ValueType& type, const void* value, const SerializationContext& context) {
    Value::List list;
    type.elements->each(value, [&](const void*, const void* element) {
        list.push_back(ObjSerializer::Write(*type.element, element, context));
    });
    return list;
}

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// A full context brings back fields marked dontSerialize, but dontSerializeNull still applies. If
// two fields share a key, the later one overwrites the earlier.
Value WriteRecord(const RecordType& record, const void* value, const SerializationContext& context) {
    PropertyMap map;
    for (const auto& field : record.Fields()) {
        const auto& mark = MarkOf(record, field);
        if (mark.dontSerialize && !context.isFull) continue;
        auto tree = ObjSerializer::Write(*field.type, field.In(value), context);
        // Can only be tested after writing, since the null shows in the finished tree and not in
        // the field's type.
        if (mark.dontSerializeNull && tree.IsNull()) continue;
        map[KeyOf(mark, field)] = std::move(tree);
    }
    return map;
}

// The exact key wins. Otherwise only the first letter is lowered, and only from A to Z: "UserName"
// also finds "userName", but not "username".
const Value* FindEntry(const PropertyMap& map, std::string_view key, const SerializationContext& context) {
    const auto* value = map.Find(key);
    const bool hasUpperHead = !key.empty() && key[0] >= 'A' && key[0] <= 'Z';
    if (value || !context.IsCaseInsensitive || !hasUpperHead) return value;
    std::string lowered(key);
    lowered[0] += 'a' - 'A';
    return map.Find(lowered);
}

// A failing field does not stop the ones after it, so the target may be partly filled when the
// exception arrives.
void ReadRecord(const RecordType& record, void* target, const Value& tree,
                const SerializationContext& context) {
    const auto* map = tree.As<PropertyMap>();
    if (!map) return;  // no object
    std::exception_ptr error;
    for (const auto& field : record.Fields()) {
        const auto* value = FindEntry(*map, KeyOf(MarkOf(record, field), field), context);
        if (!value) continue;
        try {
            ObjSerializer::Read(*field.type, field.In(target), *value, context);
        } catch (...) {
            // Overwrites an earlier failure, so only the last one reaches the caller.
            error = std::current_exception();
        }
    }
    if (error) std::rethrow_exception(error);
}

// A vector takes the numbers it needs from a list that may be longer.
template <class Vector>
bool TryReadVector(const ValueType& type, void* target, const Value& tree) {
    if (!Is<Vector>(type)) return false;
    // Holds only while the vector consists of nothing but floats: 12 bytes give 3 numbers.
    constexpr size_t count = sizeof(Vector) / sizeof(float);
    const auto* list = tree.As<Value::List>();
    if (!list || list->size() < count) ThrowUnfit("vector");
    for (size_t i = 0; i < count; ++i) {
        // Written one by one, so a bad element leaves the numbers before it already changed.
        static_cast<float*>(target)[i] = static_cast<float>(NumberFrom((*list)[i]));
    }
    return true;
}

}  // namespace

// Values are compared as unsigned, so negative ones come last: among -1, 0 and 5 the fallback is
// 0. The enumeration needs at least one member, as the result of min_element is read unchecked.
int64_t MemberOrFirst(const EnumType& enumeration, std::string_view name) {
    if (const auto* member = enumeration.Find(name)) return member->value;
    const auto& members = enumeration.Members();
    const auto number = [](const auto& member) { return static_cast<uint64_t>(member.value); };
    return std::ranges::min_element(members, {}, number)->value;
}

// Takes the field's own name, not its key. A second mark for the same field replaces the first one
// whole.
void ObjSerializer::Mark(const RecordType& record, std::string_view field,
                         SerializableFieldAttribute attribute) {
    AllMarks()[{&record, std::string(field)}] = std::move(attribute);
}

Value ObjSerializer::Write(const ValueType& type, const void* value, const SerializationContext& context) {
    // Dates and time spans are matched by type before the switch, so their shape plays no part. A
    // date that is not valid is written as 0.
    if (Is<DateTime>(type)) {
        const auto& date = As<DateTime>(value);
        return DateTimeUtil::IsValid(date) ? ToInt(DateTimeUtil::ToUnixTimeStamp(date)) : 0;
    }
    if (Is<TimeSpan>(type)) return ToInt(As<TimeSpan>(value).TotalSeconds());

    switch (type.shape) {
        case Shape::Bool:
            return As<bool>(value);
        case Shape::Int8:
            return As<int8_t>(value);
        case Shape::UInt8:
            return As<uint8_t>(value);
        case Shape::Int16:
            return As<int16_t>(value);
        case Shape::UInt16:
            return As<uint16_t>(value);
        case Shape::Int32:
            return As<int32_t>(value);
        case Shape::UInt32:
            return As<uint32_t>(value);
        case Shape::Int64:
            return As<int64_t>(value);
        case Shape::UInt64:
            return As<uint64_t>(value);
        case Shape::Float:
            return As<float>(value);
        case Shape::Double:
            return As<double>(value);
        case Shape::Text:
            return As<std::string>(value);
        case Shape::Any:
            return As<Value>(value);
        case Shape::Enum: {
            // Written through the underlying integer type first, so that size and sign are right
            // before the name is looked up.
            const auto number = Write(*type.element, value, context).ToInteger();
            return type.enumeration ? Value(type.enumeration().Text(number)) : Value(number);
        }
        case Shape::Record:
            return WriteRecord(type.record(), value, context);
        case Shape::Map:
            return PropertyMap();  // a map has no fields
        case Shape::List:
            return WriteList(type, value, context);
        case Shape::Optional:
        case Shape::Stored: {
            Value written;
            // Runs for the element held, if there is one; an empty optional keeps the untouched
            // Value.
            type.elements->each(value, [&](const void*, const void* element) {
                written = Write(*type.element, element, context);
            });
            return written;
        }
    }
    return {};
}

void ObjSerializer::Read(const ValueType& type, void* target, const Value& tree,
                         const SerializationContext& context) {
    // Null counts as 0 for dates and time spans, whereas a plain number field throws on it.
    if (Is<DateTime>(type)) {
        *static_cast<DateTime*>(target) =
            DateTimeUtil::FromUnixTimeStamp(tree.IsNull() ? 0 : NumberFrom(tree));
        return;
    }
    if (Is<TimeSpan>(type)) {
        *static_cast<TimeSpan*>(target) = TimeSpan::FromSeconds(tree.IsNull() ? 0 : NumberFrom(tree));
        return;
    }
    // Must come before the switch, which would treat a vector by its general shape.
    if (TryReadVector<Vector2>(type, target, tree) || TryReadVector<Vector3>(type, target, tree)) return;

    switch (type.shape) {
        // Anything but a real bool goes through NumberFrom, so the text "0" gives false and "1"
        // gives true.
        case Shape::Bool:
            *static_cast<bool*>(target) = tree.As<bool>() ? *tree.As<bool>() : NumberFrom(tree) != 0;
            return;
        case Shape::Int8:
            return ReadInteger<int8_t>(target, tree);
        case Shape::UInt8:
            return ReadInteger<uint8_t>(target, tree);
        case Shape::Int16:
            return ReadInteger<int16_t>(target, tree);
        case Shape::UInt16:
            return ReadInteger<uint16_t>(target, tree);
        case Shape::Int32:
            return ReadInteger<int32_t>(target, tree);
        case Shape::UInt32:
            return ReadInteger<uint32_t>(target, tree);
        case Shape::Int64:
            return ReadInteger<int64_t>(target, tree);
        case Shape::UInt64:
            return ReadInteger<uint64_t>(target, tree);
        case Shape::Float:
            *static_cast<float*>(target) = static_cast<float>(NumberFrom(tree));
            return;
        case Shape::Double:
            *static_cast<double*>(target) = NumberFrom(tree);
            return;
        case Shape::Text:
            // Numbers and flags are not turned into text here; apart from texts, only null gets
            // past this check.
            if (!tree.IsNull() && !tree.As<std::string>()) ThrowUnfit("text");
            *static_cast<std::string*>(target) = tree.ToText();
            return;
        case Shape::Any:
            *static_cast<Value*>(target) = tree;
            return;
        case Shape::Enum:
            return ReadEnum(type, target, tree);
        case Shape::Record:
            return ReadRecord(type.record(), target, tree, context);
        case Shape::Map:
            return;
        case Shape::List:
            return ReadList(type, target, tree, context);
        case Shape::Optional:
            // ReadRecord ignores a tree that is no map, which would leave a default record in the
            // optional. Clearing it instead makes an empty list sent in place of an object read as
            // none.
            if (tree.IsNull() || (type.element->shape == Shape::Record && !tree.As<PropertyMap>())) {
                return type.elements->clear(target);
            }
            [[fallthrough]];
        case Shape::Stored:
            // A stored type gets null passed on too, since its form decides what that means:
            // StoredByLabel turns it into an empty pointer.
            type.elements->add(
                target, [](void*) {}, [&](void* place) { Read(*type.element, place, tree, context); });
            return;
    }
}

std::string Serializer::ToJson(const Value& tree) { return WriteJson(tree); }
// An empty text gives an empty Value instead of reaching the JSON reader, so a record read from it
// keeps its defaults.
Value Serializer::FromJson(std::string_view str) { return str.empty() ? Value() : ReadJson<Value>(str); }
Bytes Serializer::ToMsgPack(const Value& tree) { return MsgPack::Serialize(tree); }
Value Serializer::FromMsgPack(ByteView buffer) { return MsgPack::Deserialize(buffer); }

}  // namespace game::net
