#pragma once

#include <map>
#include <memory>
#include <typeinfo>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/object/Exception.h"
#include "platform/record/Value.h"
#include "platform/record/ValueTypes.h"

namespace game::net {

struct SerializationContext {
    bool isFull = false;             // writing: also the fields that are usually left out
    bool IsCaseInsensitive = false;  // reading: a key may begin in lower case
};

// How a field of a record differs from the others, which are written under their own names.
struct SerializableFieldAttribute {
    std::string fieldName = {};  // the key; empty: the field's name
    bool dontSerialize = false;
    bool dontSerializeNull = false;
};

// Turns records into trees of plain values and back: enumerations as names, dates and time spans as whole
// seconds, vectors as lists. Reading tries every field and then throws the last failure; keys that are
// missing change nothing. A type with a tree of its own has a StoredAs whose form is a Value.
class ObjSerializer {
public:
    template <class T>
    static Value Serialize(const T& o, const SerializationContext& context = {}) {
        return Write(ValueTypeOf<T>(), &o, context);
    }
    template <class T>
    static T Deserialize(const Value& o, const SerializationContext& context = {}) {
        T target{};
        Read(ValueTypeOf<T>(), &target, o, context);
        return target;
    }
    // At the start of the program.
    template <class T>
    static void Mark(std::string_view field, SerializableFieldAttribute attribute) {
        Mark(T::DescribeRecord(), field, std::move(attribute));
    }

    static Value Write(const ValueType& type, const void* value, const SerializationContext& context);
    static void Read(const ValueType& type, void* target, const Value& tree,
                     const SerializationContext& context);

private:
    static void Mark(const RecordType& record, std::string_view field, SerializableFieldAttribute attribute);
};

// The member of exactly that name; else the one with the smallest value.
int64_t MemberOrFirst(const EnumType& enumeration, std::string_view name);

enum class SubClassLabel { STRING, INT };  // the label's name, or its number

// The records that extend one base, told apart by a label in their tree. A tree without a readable label is
// the one of the enumeration's first member.
template <class Base>
class SubClassTable {
public:
    template <DescribedEnum E>
    static void SetLabels(std::string field = "type", SubClassLabel form = SubClassLabel::STRING) {
        s_field = std::move(field);
        s_form = form;
        s_labels = &EnumOf<E>();
    }
    template <class Derived, DescribedEnum E>
    static void Add(E label) {
        s_classes[static_cast<int64_t>(label)] = {&typeid(Derived), &ValueTypeOf<Derived>(), [] {
                                                      auto object = std::make_shared<Derived>();
                                                      void* const address = object.get();
                                                      return std::pair<std::shared_ptr<Base>, void*>(object,
                                                                                                     address);
                                                  }};
    }

    static Value Serialize(const Base& object, const SerializationContext& context = {}) {
        for (const auto& [label, entry] : s_classes) {
            if (*entry.type != typeid(object)) continue;
            auto tree = ObjSerializer::Write(*entry.record, dynamic_cast<const void*>(&object), context);
            (*tree.template As<PropertyMap>())[s_field] = s_form == SubClassLabel::STRING
                                                              ? Value(s_labels->Text(label))
                                                              : Value(static_cast<int32_t>(label));
            return tree;
        }
        throw InvalidOperationException("The class has no label");
    }
    // None for a tree that is no map. A label without a class throws InvalidOperationException.
    static std::shared_ptr<Base> Deserialize(const Value& tree, const SerializationContext& context = {}) {
        if (!tree.As<PropertyMap>()) return nullptr;
        const int64_t label = LabelOf(tree[s_field]);
        const auto found = s_classes.find(label);
        if (found == s_classes.end()) {
            throw InvalidOperationException("label: " + s_labels->Text(label) + " not found");
        }
        const auto [object, address] = found->second.create();
        ObjSerializer::Read(*found->second.record, address, tree, context);
        return object;
    }

private:
    struct Class {
        const std::type_info* type;
        const ValueType* record;
        std::pair<std::shared_ptr<Base>, void*> (*create)();
    };

    static int64_t LabelOf(const Value& value) {
        if (const auto* name = value.As<std::string>()) return MemberOrFirst(*s_labels, *name);
        return value.ToInteger(MemberOrFirst(*s_labels, {}));
    }

    static inline std::string s_field = "type";
    static inline SubClassLabel s_form = SubClassLabel::STRING;
    static inline const EnumType* s_labels = nullptr;
    static inline std::map<int64_t, Class> s_classes;
};

// Lets a field hold any of these records, or none:
//   template <> struct platform::StoredAs<std::shared_ptr<Figure>> : game::net::StoredByLabel<Figure> {};
template <class Base>
struct StoredByLabel {
    using Form = Value;
    static std::shared_ptr<Base> Read(const Value& tree) { return SubClassTable<Base>::Deserialize(tree); }
    static Value Write(const std::shared_ptr<Base>& object) {
        return object ? SubClassTable<Base>::Serialize(*object) : Value();
    }
};

// The same trees as JSON text and as MessagePack bytes.
class Serializer {
public:
    template <class T>
    static std::string Serialize(const T& obj) {
        return ToJson(ObjSerializer::Serialize(obj));
    }
    template <class T>
    static T Deserialize(std::string_view str, const SerializationContext& context = {}) {
        return ObjSerializer::Deserialize<T>(FromJson(str), context);
    }
    template <class T>
    static Bytes Pack(const T& obj) {
        return ToMsgPack(ObjSerializer::Serialize(obj));
    }
    template <class T>
    static T Unpack(ByteView buffer) {
        return ObjSerializer::Deserialize<T>(FromMsgPack(buffer));
    }

private:
    static std::string ToJson(const Value& tree);
    static Value FromJson(std::string_view str);
    static Bytes ToMsgPack(const Value& tree);
    static Value FromMsgPack(ByteView buffer);
};

}  // namespace game::net
