#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"

namespace game {

class JavaObject;
using JavaObjectRef = std::shared_ptr<JavaObject>;  // none is Java's null
using JavaValue = std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, Bytes,
                               std::vector<std::string>, JavaObjectRef>;

// A Java object, or a class for its static members. A call that fails throws.
class JavaObject {
public:
    virtual ~JavaObject() = default;
    virtual JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments = {}) = 0;
    virtual JavaValue Field(const std::string& name) = 0;

    // The result as its C++ type; the default value for null and for another type.
    template <class T, class... Args>
    T CallFor(const std::string& method, Args... arguments) {
        return As<T>(Call(method, {JavaValue(std::move(arguments))...}));
    }
    template <class T>
    T FieldFor(const std::string& name) {
        return As<T>(Field(name));
    }

private:
    template <class T>
    static T As(const JavaValue& value) {
        const auto* held = std::get_if<T>(&value);
        return held ? *held : T();
    }
};

// The way into a Java machine; the Android program brings it.
class JavaRuntime {
public:
    virtual ~JavaRuntime() = default;
    virtual JavaObjectRef FindClass(const std::string& name) = 0;  // "android.os.Build$VERSION"
    virtual JavaObjectRef NewObject(const std::string& className,
                                    const std::vector<JavaValue>& arguments) = 0;
    virtual JavaObjectRef NewRunnable(std::function<void()> action) = 0;
    virtual JavaObjectRef CurrentActivity() = 0;
};

}  // namespace game
