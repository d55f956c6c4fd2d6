#pragma once

#include <memory>

#include "platform/record/Json.h"
#include "script/core/ScriptConverter.h"
#include "script/core/ScriptModule.h"

// What scripts can ask of the game: functions in groups, "Core::Time", each group with a listener that does
// the work. A group without a valid listener answers failure and calls nothing.
namespace game::script {

using platform::script::CallContext;
using platform::script::Intrinsic;
using platform::script::Intrinsics;
using platform::script::Pending;
using platform::script::PendingRef;
using ScriptResult = platform::script::Result;
using Module = const Ptr<ScriptModule>&;  // whose script calls

struct IFunctionListener_Base {
    virtual ~IFunctionListener_Base() = default;
    virtual bool IsValidListener() const { return true; }
};

struct FunctionHelper {
    // The module whose script calls; none for other scripts.
    static Ptr<ScriptModule> GetScriptModule(const CallContext& context) {
        return Cast<ScriptModule>(context.Caller().Host);
    }
    static void ResetIntrinsic() { Intrinsics::Reset(); }

    // A record of that name with what the text says; none for unknown names and unreadable texts.
    static std::shared_ptr<void> GetObjectJson(const std::string& typeName, const std::string& json);
    // As it is made when the text can't be read.
    template <class T>
    static T GetObjectJson(const std::string& json) {
        try {
            return ReadJson<T>(json);
        } catch (const Exception&) {
            return T{};
        }
    }
};

class IFunction_Base {
public:
    virtual ~IFunction_Base() = default;
    bool IsRegistered() const { return _isRegistered; }
    virtual std::string Name() const = 0;
    void Register() {
        if (!std::exchange(_isRegistered, true)) OnRegister();
    }

protected:
    virtual void OnRegister() = 0;

private:
    bool _isRegistered = false;
};

template <class T>
class Function_Base : public IFunction_Base {
public:
    explicit Function_Base(Ptr<T> listener = nullptr) : _listener(std::move(listener)) {}

protected:
    using Context = const CallContext&;
    using Code = std::function<ScriptResult(T& listener, const Ptr<ScriptModule>& module, Context context)>;

    // Parameters are separated by blanks; one that begins with "?" is given by name only.
    static Intrinsic& Create(const std::string& name, std::string_view parameters, Intrinsic::Code code);
    Intrinsic& Add(const std::string& name, std::string_view parameters, Code code, Value failure = 0) {
        return Create(name, parameters,
                      [listener = _listener, code = std::move(code), failure](
                          Context context, const PendingRef& pending) -> ScriptResult {
                          if (pending) return pending;
                          if (!listener || !listener->IsValidListener()) return failure;
                          return code(*listener, FunctionHelper::GetScriptModule(context), context);
                      });
    }

    // A waiting call: what the callback completes becomes the call's value.
    template <class Start>
    static ScriptResult Wait(Start&& start, Value failure = 0) {
        const auto pending = std::make_shared<Pending>();
        return start(pending) ? ScriptResult(pending) : ScriptResult(std::move(failure));
    }
    // The first answer, or with "isMulti" all of them.
    static ScriptResult FirstOrList(Context context, platform::script::List answers) {
        if (context.Get("isMulti").Truth()) return Value(std::move(answers));
        return answers.empty() ? Value() : answers.front();
    }

    static std::optional<Vector3> Vector(Context c, std::string_view name) {
        return Converter_Vector::ValueToVector3(c.Get(name));
    }
    static std::optional<Quaternion> Rotation(Context c, std::string_view name) {
        return Converter_Quaternion::ValueToQuaternion(c.Get(name));
    }
    static std::optional<data::ObjectLabelParam> Label(Context c, std::string_view name = "objectLabel") {
        return Converter_ObjectLabelParam::ValueToObjectLabelParam(c.Get(name));
    }
    static std::optional<float> Float(Context c, std::string_view name) {
        const auto value = c.Get(name);
        return value.IsNull() ? std::nullopt : std::optional(NumericReading(value));
    }
    static std::optional<int> Int(Context c, std::string_view name) {
        const auto value = c.Get(name);
        return value.IsNull() ? std::nullopt : std::optional(IntegerReading(value));
    }

    const Ptr<T>& GetListener() const { return _listener; }

private:
    Ptr<T> _listener;
};

Intrinsic& CreateFunction(const std::string& name, std::string_view parameters, Intrinsic::Code code);

template <class T>
Intrinsic& Function_Base<T>::Create(const std::string& name, std::string_view parameters,
                                    Intrinsic::Code code) {
    return CreateFunction(name, parameters, std::move(code));
}

}  // namespace game::script
