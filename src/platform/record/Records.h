/*
 * Turns the field list of a record into its run-time description and registers the record for
 * lookup by name. RECORDS defines DescribeRecord for each type and a static RecordEntry that
 * refers to it. The first call of DescribeRecord runs MakeRecordType, which has EachField hand the
 * names and fields of a prototype to a FieldCollector, and that passes them to RecordType::Add.
 */
#pragma once

#include <new>

#include "platform/object/Type.h"
#include "platform/record/ValueTypes.h"

// Makes the descriptions of records; stands once per record in a source file, within the record's namespace:
//   RECORDS(Character, Skill, Talent)
// An Object may be a record too: then FindRecord(name)->GetType().Create() makes one.
#define RECORDS(...) __VA_OPT__(RECORDS_4_(RECORDS_EACH_(__VA_ARGS__)))

// Handles one name and leaves RECORDS_AGAIN_ with its parentheses apart for the rest. A macro
// isn't expanded inside itself, so the next name has to wait for a later rescan. The static local
// makes the description once, even when several threads ask first.
#define RECORDS_EACH_(Self, ...)                                                                        \
    const ::platform::RecordType& Self::DescribeRecord() {                                              \
        static const auto type = ::platform::MakeRecordType<RecordSelf>();                              \
        return type;                                                                                    \
    }                                                                                                   \
    static const ::platform::RecordEntry RECORDS_JOIN_(s_record, __COUNTER__)(::platform::TypeOf<Self>, \
                                                                              Self::DescribeRecord);    \
    __VA_OPT__(RECORDS_AGAIN_ RECORDS_PARENS_(__VA_ARGS__))
// The extra step expands __COUNTER__ before the pasting; joined directly, every entry would get
// the same name.
#define RECORDS_JOIN_(a, b) RECORDS_JOIN_NOW_(a, b)
#define RECORDS_JOIN_NOW_(a, b) a##b
#define RECORDS_PARENS_ ()
#define RECORDS_AGAIN_() RECORDS_EACH_
// Each level rescans four times, so RECORDS_0_ runs 4 * 4 * 4 * 4 = 256 times. The rescans bound
// how many names one RECORDS can take.
#define RECORDS_4_(...) RECORDS_3_(RECORDS_3_(RECORDS_3_(RECORDS_3_(__VA_ARGS__))))
#define RECORDS_3_(...) RECORDS_2_(RECORDS_2_(RECORDS_2_(RECORDS_2_(__VA_ARGS__))))
#define RECORDS_2_(...) RECORDS_1_(RECORDS_1_(RECORDS_1_(RECORDS_1_(__VA_ARGS__))))
#define RECORDS_1_(...) RECORDS_0_(RECORDS_0_(RECORDS_0_(RECORDS_0_(__VA_ARGS__))))
#define RECORDS_0_(...) __VA_ARGS__

namespace platform {

class Object;
template <class T>
const Type& DescribedType();

// Joins the list behind FindRecord. The description itself is made when somebody asks for it.
class RecordEntry {
public:
    RecordEntry(const Type& (*type)(), const RecordType& (*describe)());

    // Functions rather than references, so an entry can be made during static initialisation
    // without needing the type or description yet.
    const Type& (*const type)();
    const RecordType& (*const describe)();
    const RecordEntry* const next;
};

// Collects the fields of one object of the record.
class FieldCollector {
public:
    explicit FieldCollector(RecordType& type) : _type(type) {}
    template <class... Fields>
    void operator()(const char* names, Fields&... fields) {
        // The closing null pair keeps the array from having no elements when a record has no
        // fields; sizeof...(fields) leaves it out of the count.
        const RecordType::Source sources[] = {{&fields, &ValueTypeOf<Fields>()}..., {nullptr, nullptr}};
        _type.Add(names, sources, sizeof...(fields));
    }

private:
    RecordType& _type;
};

RecordType MakeRecordType(const Type& type, size_t size, RecordType::Life life,
                          void (*describe)(RecordType& record, void* prototype));

template <class T>
RecordType MakeRecordType() {
    // A record is made at a bare address in memory known only by its size, so the alignment of
    // plain new has to suffice.
    static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
    const auto& cppType = []() -> const Type& {
        if constexpr (std::is_base_of_v<Object, T>)
            return DescribedType<T>();
        else
            return TypeOf<T>();
    }();
    // The braces also zero plain members without an initialiser, unless T has a constructor of its
    // own. The second function runs the destructor but doesn't free the memory.
    const RecordType::Life life{[](void* place) { ::new (place) T{}; },
                                [](void* record) { static_cast<T*>(record)->~T(); }};
    // The lambda captures nothing, as it must become a plain function pointer.
    return MakeRecordType(cppType, sizeof(T), life, [](RecordType& record, void* prototype) {
        FieldCollector collector(record);
        static_cast<T*>(prototype)->EachField(collector);
    });
}

}  // namespace platform
