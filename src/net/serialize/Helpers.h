#pragma once

#include "framework/Platform.h"
#include "platform/object/AllTypes.h"
#include "platform/scene/EngineScene.h"
#include "platform/text/Format.h"

namespace game::net {

// Holders of one number each.
template <class T>
struct NumberHolder {
    T n = 0;
};
using sInt = NumberHolder<int32_t>;
using uInt = NumberHolder<uint32_t>;
using sLong = NumberHolder<int64_t>;
using uLong = NumberHolder<uint64_t>;

struct TypeHelper {
    static std::vector<const Type*> GetAllTypes() { return AllTypes(); }
    // By full name. None for an unknown type, or an exception when it must exist.
    static const Type* GetType(std::string_view typeName, bool enforceExisting) {
        const auto* type = typeName.empty() ? nullptr : FindType(typeName);
        if (type && type->FullName() == typeName) return type;
        if (!enforceExisting) return nullptr;
        if (typeName.empty()) throw ArgumentException("typeName cannot be empty.");
        throw InvalidOperationException("There is no type " + std::string(typeName));
    }
};

// Checks that only builds with ASSERT_ENABLED make. One that fails throws InvalidOperationException.
class Contract {
public:
    static void Assert(bool) {}  // has nothing to say, and fails never
    static void Assert(bool expression, std::string_view msg) {
        Check(expression, [&] { return "assertion failed: " + std::string(msg); });
    }
    template <class A, class B>
    static void Equals(const A& a, const B& b, std::string_view msg) {
        Check(a == b, [&] { return Format("{0} != {1}: {2}", a, b, msg); });
    }
    template <class A, class B>
    static void NotEquals(const A& a, const B& b, std::string_view msg) {
        Check(!(a == b), [&] { return Format("{0} == {1}: {2}", a, b, msg); });
    }
    template <class T>
    static void Null(const Ptr<T>& a, std::string_view msg) {
        Check(!a, [&] { return Format("{0} is not null: {1}", a->GetType().FullName(), msg); });
    }
    template <class T>
    static void NotNull(const Ptr<T>& a, std::string_view msg) {
        Check(static_cast<bool>(a), [&] { return Format("{0} is null: {1}", "", msg); });
    }
    // Only runs the action, which fails by throwing.
    template <class Action>
    static void Weak([[maybe_unused]] Action act) {
#ifdef ASSERT_ENABLED
        act();
#endif
    }

private:
    template <class Describe>
    static void Check([[maybe_unused]] bool holds, [[maybe_unused]] Describe describe) {
#ifdef ASSERT_ENABLED
        if (!holds) throw InvalidOperationException(describe());
#endif
    }
};

// A component of which there is one: the first live one in the loaded scenes,
// looked up again when it is gone.
template <class T>
class SingletonBehaviour : public Component {
public:
    static Ptr<T> Instance() {
        if (!s_instance) s_instance = FindFirst<T>();
        return s_instance;
    }

private:
    static inline Ptr<T> s_instance;
};

}  // namespace game::net
