/*
 * Derives the description of a C++ type at compile time, so that other code can handle a value
 * through a bare address. MakeValueType tests the type in a fixed order to pick its shape, then
 * links the descriptions of its element and key and a table of functions made for that very type.
 * Since each description is a variable template, a type has one description with one address.
 * Records are linked by a function instead, and so are described only on demand.
 */
#pragma once

#include <concepts>
#include <type_traits>
#include <utility>

#include "platform/record/Enum.h"
#include "platform/record/RecordType.h"

// Finds the description of a field's type. Containers are recognised by what they offer, so this needs none
// of their headers.
namespace platform {

class Value;

template <class T>
concept DescribedRecord = requires {
    typename T::RecordSelf;
};

template <class T>
const ValueType& ValueTypeOf();

namespace detail {

template <class T>
concept StoredType = requires {
    typename StoredAs<T>::Form;
};
template <class T>
concept MapType = requires {
    typename T::mapped_type;
};
template <class T>
concept ListType = requires(const T& list) {
    typename T::value_type;
    list.begin();
    list.size();
};
// Raw pointers can be dereferenced and tested too; the class test keeps them out.
template <class T>
concept OptionalType = std::is_class_v<T> && requires(T& value) {
    *value;
    static_cast<bool>(value);
};

// Depends on T so that the static_assert using it fails only when that branch is instantiated, not
// for the template as such.
template <class T>
inline constexpr bool Unsupported = false;

template <class T>
constexpr Shape NumberShape() {
    // Comes before the size tests, which would otherwise take a one-byte bool for UInt8.
    if constexpr (std::is_same_v<T, bool>)
        return Shape::Bool;
    else if constexpr (std::is_same_v<T, float>)
        return Shape::Float;
    else if constexpr (std::is_same_v<T, double>)
        return Shape::Double;
    else if constexpr (sizeof(T) == 1)
        return std::is_signed_v<T> ? Shape::Int8 : Shape::UInt8;
    else if constexpr (sizeof(T) == 2)
        return std::is_signed_v<T> ? Shape::Int16 : Shape::UInt16;
    else if constexpr (sizeof(T) == 4)
        return std::is_signed_v<T> ? Shape::Int32 : Shape::UInt32;
    else
        return std::is_signed_v<T> ? Shape::Int64 : Shape::UInt64;
}

// Declared ahead because the variable and the function need each other: a list of lists of int
// leads through three descriptions.
template <class T>
constexpr ValueType MakeValueType();
template <class T>
inline constexpr ValueType s_valueType = MakeValueType<T>();

// Unchecked: the address must be that of a T, which holds as long as description and address
// belong together.
template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}
template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

template <class T>
void ClearContainer(void* container) {
    if constexpr (requires { As<T>(container).clear(); })
        As<T>(container).clear();
    else
        As<T>(container).Clear();
}

template <class T>
struct ListElements {
    using Element = typename T::value_type;
    // False for sets, which have no emplace_back, and for std::vector<bool>, whose emplace_back
    // returns a proxy instead of a bool&.
    static constexpr bool appends = requires(T & list) {
        { list.emplace_back() } -> std::same_as<Element&>;
    };
    static void* Append(void* list) {
        // In a vector this address lasts only until the next append, so an element must be filled
        // before another is added.
        if constexpr (appends) return &As<T>(list).emplace_back();
        return nullptr;
    }
    static void Add(void* value, ValueType::Fill, ValueType::Fill fill) {
        auto& list = As<T>(value);
        if constexpr (appends) {
            // The element is in the list before it is filled, so if fill throws, it stays there
            // half filled.
            fill(Append(value));
        } else if constexpr (requires {
                                 { list.Add(Element{}) } -> std::same_as<Element&>;
                             }) {
            fill(&list.Add(Element{}));
        } else {
            // Filled before it goes in, since a set places an element by its value and must not
            // have it changed afterwards. A set drops a duplicate here.
            Element element{};
            fill(&element);
            if constexpr (requires { list.Add(element); })
                list.Add(std::move(element));
            else
                list.insert(list.end(), std::move(element));
        }
    }
    static void Each(const void* list, ValueType::Visit visit) {
        for (const auto& element : As<T>(list)) {
            // Where the iterator yields something other than an Element, this makes a temporary
            // one that lives through the visit, so the address is always that of a real Element.
            const Element& each = element;
            visit(nullptr, &each);
        }
    }
    static size_t Count(const void* list) { return As<T>(list).size(); }
    // A null append tells callers to go through Add.
    static constexpr ValueType::Elements s_elements{ClearContainer<T>, Add, appends ? Append : nullptr, Each,
                                                    Count};
};

template <class T>
struct MapElements {
    static void Add(void* map, ValueType::Fill fillKey, ValueType::Fill fill) {
        typename T::key_type key{};
        // The key has to be complete before the map is asked for its element.
        fillKey(&key);
        // A key that is already there leads to its existing element, so a repeated key fills over
        // the old value instead of adding an entry.
        fill(&As<T>(map)[std::move(key)]);
    }
    static void Each(const void* map, ValueType::Visit visit) {
        for (const auto& [key, element] : As<T>(map)) visit(&key, &element);
    }
    static size_t Count(const void* map) { return As<T>(map).size(); }
    static constexpr ValueType::Elements s_elements{ClearContainer<T>, Add, nullptr, Each, Count};
};

template <class T>
struct OptionalElement {
    using Element = std::remove_cvref_t<decltype(*std::declval<T&>())>;
    static void Clear(void* value) { As<T>(value) = T{}; }
    static void* Append(void* value) {
        auto& target = As<T>(value);
        if constexpr (requires { target.emplace(); }) {
            // A value that is already there stays and is filled in place, so whatever the fill
            // doesn't touch keeps its content.
            if (!target) target.emplace();
        } else if constexpr (requires { target.Emplace(); }) {
            if (!target) target.Emplace();
        } else {
            target.reset(new Element{});  // shared ones are replaced: others may look at the old value
        }
        return const_cast<Element*>(&*target);  // a constant one is still being made
    }
    static void Add(void* value, ValueType::Fill, ValueType::Fill fill) { fill(Append(value)); }
    static void Each(const void* value, ValueType::Visit visit) {
        if (As<T>(value)) visit(nullptr, &*As<T>(value));
    }
    static size_t Count(const void* value) { return As<T>(value) ? 1 : 0; }
    static constexpr ValueType::Elements s_elements{Clear, Add, Append, Each, Count};
    static bool Equal(const void* a, const void* b) {
        // Two empty ones are equal, and an empty one never equals a filled one. Otherwise the
        // values behind them are compared, so two pointers to separate but equal objects count as
        // equal.
        if (!As<T>(a) || !As<T>(b)) return !As<T>(a) && !As<T>(b);
        return *As<T>(a) == *As<T>(b);
    }
};

template <class T>
struct StoredElement {
    using Form = typename StoredAs<T>::Form;
    static void Clear(void* value) { As<T>(value) = T{}; }
    static void Add(void* value, ValueType::Fill, ValueType::Fill fill) {
        // The form is filled on the side and converted afterwards; if fill or Read throws, the old
        // value is still in place.
        Form form{};
        fill(&form);
        As<T>(value) = StoredAs<T>::Read(std::move(form));
    }
    static void Each(const void* value, ValueType::Visit visit) {
        // The form exists only during the visit, so a visitor must not keep its address.
        const Form form = StoredAs<T>::Write(As<T>(value));
        visit(nullptr, &form);
    }
    static size_t Count(const void*) { return 1; }
    static constexpr ValueType::Elements s_elements{Clear, Add, nullptr, Each, Count};
};

template <class T>
bool Equal(const void* a, const void* b) {
    return As<T>(a) == As<T>(b);
}

template <class T>
constexpr ValueType MakeValueType() {
    // Starts as Any, which is why the branch for Value sets no shape. Numbers, enums and records
    // leave equal null, so callers must check it before use.
    ValueType type{.shape = Shape::Any, .size = sizeof(T)};
    // Tested first, so a StoredAs overrides whatever else the type looks like.
    if constexpr (StoredType<T>) {
        type.shape = Shape::Stored;
        type.element = &s_valueType<typename StoredAs<T>::Form>;
        type.elements = &StoredElement<T>::s_elements;
        type.equal = Equal<T>;
    } else if constexpr (std::is_same_v<T, std::string>) {
        // Has to come before the list test, which a string would pass with its value_type, begin
        // and size.
        type.shape = Shape::Text;
        type.equal = Equal<T>;
    } else if constexpr (std::is_same_v<T, Value>) {
        type.equal = Equal<T>;
    } else if constexpr (std::is_enum_v<T>) {
        type.shape = Shape::Enum;
        if constexpr (DescribedEnum<T>) type.enumeration = EnumOf<T>;
        type.element = &s_valueType<std::underlying_type_t<T>>;
    } else if constexpr (std::is_arithmetic_v<T>) {
        type.shape = NumberShape<T>();
    } else if constexpr (DescribedRecord<T>) {
        // A type derived from a record inherits its RecordSelf; without this check it would be
        // described as its base and lose its own fields.
        static_assert(std::is_same_v<typename T::RecordSelf, T>,
                      "a record that extends another needs FIELDS_AFTER");
        type.shape = Shape::Record;
        // Only the function is stored, not its result, so a record may contain a list of its own
        // type without an endless description.
        type.record = T::DescribeRecord;
    } else if constexpr (MapType<T>) {
        // Tested before lists because maps also have value_type, begin and size.
        type.shape = Shape::Map;
        type.key = &s_valueType<typename T::key_type>;
        type.element = &s_valueType<typename T::mapped_type>;
        type.elements = &MapElements<T>::s_elements;
        type.equal = Equal<T>;
    } else if constexpr (ListType<T>) {
        type.shape = Shape::List;
        type.element = &s_valueType<typename T::value_type>;
        type.elements = &ListElements<T>::s_elements;
        type.equal = Equal<T>;
    } else if constexpr (OptionalType<T>) {
        type.shape = Shape::Optional;
        type.element = &s_valueType<typename OptionalElement<T>::Element>;
        type.elements = &OptionalElement<T>::s_elements;
        type.equal = OptionalElement<T>::Equal;
    } else {
        static_assert(Unsupported<T>, "the type has no FIELDS and no StoredAs");
    }
    return type;
}

}  // namespace detail

template <class T>
const ValueType& ValueTypeOf() {
    return detail::s_valueType<T>;
}

// The field with exactly that name and type; none when the record has no such field.
template <class F, DescribedRecord T>
F* FindField(T& record, std::string_view name) {
    // The type is compared by address, so asking for an int64_t where the field is an int32_t
    // gives none rather than reading beyond the field.
    const auto* field = T::DescribeRecord().Find(name);
    return field && field->type == &ValueTypeOf<F>() ? static_cast<F*>(field->In(static_cast<void*>(&record)))
                                                     : nullptr;
}

}  // namespace platform
