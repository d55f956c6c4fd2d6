#pragma once

#include <string_view>
#include <vector>

#include "platform/object/Member.h"
#include "platform/object/Object.h"
#include "platform/record/Enum.h"

namespace platform {

enum class FieldShape { Value, Reference, ReferenceList };

class EnumType;
class RecordType;

// How a value of an enumeration or a record is read from a file, or a list of them; both none for other
// types.
struct FieldForm {
    const EnumType& (*enumeration)() = nullptr;
    const RecordType& (*record)() = nullptr;
    std::vector<void*> (*renew)(void* list, size_t count) = nullptr;  // gives the new elements
};

// A member whose value comes from the template of its component. It joins the component that declares it.
class SerializedField : public Member {
public:
    std::string_view Name() const { return _name; }
    virtual FieldShape Shape() const = 0;
    virtual const Type& ValueType() const = 0;  // of the value, or of what is referred to
    bool IsOptional() const { return _isOptional; }

    // References, as the template sees them; a value has none. Objects of another type are refused.
    virtual std::vector<Ptr<Object>> References() const { return {}; }
    virtual bool SetReferences(const std::vector<Ptr<Object>>& objects) { return false; }

    // A value's address, of type ValueType.
    virtual void* Value() { return nullptr; }
    virtual void CopyValue(const SerializedField& other) {}
    virtual FieldForm Form() const { return {}; }

protected:
    explicit SerializedField(std::string_view name, bool isOptional = false)
        : Member(MemberKind::Serialized), _name(name), _isOptional(isOptional) {}
    ~SerializedField() = default;

private:
    std::string_view _name;  // a literal
    bool _isOptional;
};

namespace detail {

template <class T>
concept Complete = requires {
    sizeof(T);
};
template <class T>
constexpr FieldForm FormOf() {
    if constexpr (DescribedEnum<T>) return {EnumOf<T>};
    if constexpr (requires { T::DescribeRecord; }) return {nullptr, T::DescribeRecord};
    return {};
}
template <class List>
std::vector<void*> Renew(void* address, size_t count) {
    List& list = *static_cast<List*>(address);
    list = List(count);
    std::vector<void*> elements;
    for (auto& element : list) elements.push_back(&element);
    return elements;
}
template <class T>
concept FormList = requires(T list) {
    list.emplace_back();
    requires DescribedEnum<typename T::value_type> || requires { T::value_type::DescribeRecord; };
};
template <class T>
concept Referred = std::is_class_v<T> &&(!Complete<T> || std::is_base_of_v<Object, T>);

// A reference made from the address that the type's description gives, since T may only be declared here.
template <class T>
bool Point(Ptr<T>& pointer, const Ptr<Object>& object) {
    if (!object) {
        pointer = nullptr;
        return true;
    }
    const Type& type = TypeOf<T>();
    if (!type.IsDescribed()) {
        throw InvalidOperationException("Fields can't refer to " + std::string(type.FullName()) +
                                        " until its source has a ComponentType of it");
    }
    void* address = type.Cast(*object);
    if (!address) return false;
    pointer = Ptr<T>::FromAddress(static_cast<T*>(address), object.GetLife());
    return true;
}

}  // namespace detail

// A value: Serialized<float> _duration{"duration", 3.0f};
template <class T>
class Serialized final : public SerializedField {
public:
    explicit Serialized(std::string_view name, T value = T())
        : SerializedField(name), _value(std::move(value)) {}

    operator const T&() const { return _value; }
    const T& Get() const { return _value; }
    const T* operator->() const { return &_value; }
    Serialized& operator=(T value) {
        _value = std::move(value);
        return *this;
    }

    FieldShape Shape() const override { return FieldShape::Value; }
    const Type& ValueType() const override { return TypeOf<T>(); }
    void* Value() override { return &_value; }
    void CopyValue(const SerializedField& other) override {
        _value = static_cast<const Serialized&>(other)._value;
    }
    FieldForm Form() const override {
        FieldForm form = detail::FormOf<T>();
        if constexpr (detail::FormList<T>) {
            form = detail::FormOf<typename T::value_type>();
            form.renew = detail::Renew<T>;
        }
        return form;
    }

private:
    T _value;
};

// A component or scene object below the template's root: Serialized<Button> _tapButton{"tapButton"};
template <detail::Referred T>
class Serialized<T> final : public SerializedField, public Ptr<T> {
public:
    explicit Serialized(std::string_view name) : SerializedField(name) {}
    Serialized(std::string_view name, OptionalTag) : SerializedField(name, true) {}
    Serialized& operator=(Ptr<T> target) {
        Ptr<T>::operator=(std::move(target));
        return *this;
    }

    FieldShape Shape() const override { return FieldShape::Reference; }
    const Type& ValueType() const override { return TypeOf<T>(); }
    std::vector<Ptr<Object>> References() const override { return {Ptr<Object>::FromLife(this->GetLife())}; }
    bool SetReferences(const std::vector<Ptr<Object>>& objects) override {
        return detail::Point<T>(*this, objects.empty() ? nullptr : objects.front());
    }
};

// Several of them: Serialized<std::vector<Button>> _tabs{"tabs"}; read like a vector of Ptr<Button>.
template <detail::Referred T>
class Serialized<std::vector<T>> final : public SerializedField, public std::vector<Ptr<T>> {
public:
    explicit Serialized(std::string_view name) : SerializedField(name) {}
    Serialized& operator=(std::vector<Ptr<T>> targets) {
        std::vector<Ptr<T>>::operator=(std::move(targets));
        return *this;
    }

    FieldShape Shape() const override { return FieldShape::ReferenceList; }
    const Type& ValueType() const override { return TypeOf<T>(); }
    std::vector<Ptr<Object>> References() const override {
        std::vector<Ptr<Object>> objects;
        for (const auto& target : *this) objects.push_back(Ptr<Object>::FromLife(target.GetLife()));
        return objects;
    }
    bool SetReferences(const std::vector<Ptr<Object>>& objects) override {
        this->clear();
        for (const auto& object : objects) {
            if (!detail::Point<T>(this->emplace_back(), object)) return false;
        }
        return true;
    }
};

}  // namespace platform
