/*
 * Gives scripts a wait on a chosen clock, facts about their owner, time readings, vector
 * arithmetic and calls into their own module. Entries that need the listener are made with Add;
 * those that need only the module, a clock or their arguments are made with Create and work
 * without a listener. The module comes from the calling context and may be null, so code that uses
 * it directly tests it first. The wait keeps its state in the pending it returns, which comes back
 * to it at each later step.
 */
#include "script/functions/FunctionCore.h"

#include <algorithm>

#include "framework/async/AppTask.h"
#include "framework/core/TimeEx.h"
#include "platform/task/Time.h"

namespace game::script {

void Function_Internal::OnRegister() {
    // The module does the work itself, so no listener is asked. A caller without a module gets the
    // same empty result as one with it.
    Create("Internal::StartInvoke", "id name", [](Context c, const PendingRef&) -> ScriptResult {
        if (const auto module = FunctionHelper::GetScriptModule(c))
            module->StartInvoke(c.Text("id"), c.Text("name"));
        return {};
    });
    Create("Internal::EndInvoke", "id name", [](Context c, const PendingRef&) -> ScriptResult {
        if (const auto module = FunctionHelper::GetScriptModule(c)) module->EndInvoke(c.Text("id"));
        return {};
    });
}

namespace {

float Clock(TimeMode mode) {
    switch (mode) {
        case TimeMode::GameTime:
            return TimeEx::GameTime();
        case TimeMode::GamePlayTime:
            return TimeEx::GamePlayTime();
        case TimeMode::IgnoreTimeScaleGameTime:
            return TimeEx::GameUnscaledTime();
        case TimeMode::IgnoreTimeScaleGamePlayTime:
            return TimeEx::GamePlayUnscaledTime();
        // Modes without a case of their own, TimeMode::Default among them, read the time since the
        // start.
        default:
            return static_cast<float>(Time::SinceStart());
    }
}

TimeMode ModeCalled(const std::string& name) {
    // The place in this table becomes the enum's number, so the order must follow TimeMode:
    // "GamePlayTime" stands at 2 and gives the mode numbered 2.
    constexpr std::string_view c_names[] = {"Default",
                                            "GameTime",
                                            "GamePlayTime",
                                            "IgnoreTimeScale",
                                            "IgnoreTimeScaleGameTime",
                                            "IgnoreTimeScaleGamePlayTime"};
    const auto found = std::ranges::find(c_names, name);
    // A name that isn't in the table means GameTime, not the table's first entry, "Default".
    return found == std::end(c_names) ? TimeMode::GameTime : static_cast<TimeMode>(found - c_names);
}

// Strictly later than the time to wake, so a wait takes at least one step.
struct Wake final : Pending {
    // A reading of the clock the call named, so it can be compared only with that same clock.
    float time = 0;
};

// Runs once without a pending to set the time to wake, then again with that pending until it
// answers without one.
ScriptResult WaitOnClock(const CallContext& c, const PendingRef& pending) {
    // Read anew at each step, so a clock that stands still also holds up the wait.
    const auto now = Clock(ModeCalled(c.Text("timeMode")));
    if (!pending) {
        const auto wake = std::make_shared<Wake>();
        wake->time = now + static_cast<float>(c.Number("seconds"));
        return PendingRef(wake);
    }
    // The cast relies on getting back the Wake made above. With 2 seconds asked for at 10, time is
    // 12: a reading of 12 still waits, and the first one beyond it ends the wait.
    if (now > static_cast<const Wake&>(*pending).time) return {};
    return pending;
}

}  // namespace

void Function_Core::OnRegister() {
    // Set without Add, which would return the pending unchanged at each later step, so the time
    // would never be compared and the wait would not end.
    Intrinsics::Create("wait").Takes("seconds", 1).TakesByName("timeMode").code = &WaitOnClock;

    using Listener = IFunctionListener_Core;
    // The closing {} replaces the default failure of 0, so without a valid listener the script
    // gets an empty value where it expects a position. The entries down to Core::Id do the same.
    Add("Core::BootOwnerPosition", "",
        [](Listener& l, Module m, Context) {
            return Converter_Vector::Vector3ToScriptMap(l.GetBootOwnerPosition(m));
        },
        {});
    Add("Core::BootOwnerRotation", "",
        [](Listener& l, Module m, Context) {
            return Converter_Quaternion::QuaternionToScriptMap(l.GetBootOwnerRotation(m));
        },
        {});
    Add("Core::OwnerPosition", "",
        [](Listener& l, Module m, Context) {
            return Converter_Vector::Vector3ToScriptMap(l.GetOwnerPosition(m));
        },
        {});
    Add("Core::OwnerRotation", "",
        [](Listener& l, Module m, Context) {
            return Converter_Quaternion::QuaternionToScriptMap(l.GetOwnerRotation(m));
        },
        {});
    Add("Core::DynamicId", "",
        [](Listener& l, Module m, Context) {
            const auto id = l.GetDynamicId(m);
            return id ? Value(*id) : Value();
        },
        {});
    Add("Core::Id", "id",
        [](Listener& l, Module m, Context c) {
            const auto id = l.GetDynamicId(m);
            // Without a dynamic id the answer is empty, not the plain id that the script gave.
            return id ? Value(data::GetIdWithDynamic(*id, c.Text("id"))) : Value();
        },
        {});
    Add("Core::DisposeManaged", "managedName",
        [](Listener& l, Module m, Context c) { return l.DisposeManaged(m, c.Text("managedName")); });
    Add("Core::DisposeManagedAll", "", [](Listener& l, Module m, Context) { return l.DisposeManaged(m); });

    // Needs no listener; the mode is fixed at registration, but the clock is read at each call.
    const auto clock = [](const char* name, TimeMode mode) {
        Create(name, "", [mode](Context, const PendingRef&) -> ScriptResult {
            return static_cast<double>(Clock(mode));
        });
    };
    // Default has no case in Clock, so this is the time since the start.
    clock("Core::Time", TimeMode::Default);
    clock("Core::GameTime", TimeMode::GameTime);
    clock("Core::GamePlayTime", TimeMode::GamePlayTime);
    Create("Core::ScriptName", "", [](Context c, const PendingRef&) -> ScriptResult {
        const auto module = FunctionHelper::GetScriptModule(c);
        return module ? Value(module->Name()) : Value();
    });
    // One body serves both names. The reset declares no parameter, so it finds no "time" and
    // clears the limit; setting a null time does the same. The answer tells whether there was a
    // module to change.
    const auto limit = [](const char* name, const char* parameters) {
        Create(name, parameters, [](Context c, const PendingRef&) -> ScriptResult {
            const auto module = FunctionHelper::GetScriptModule(c);
            if (module) module->ScriptTimeLimit = Float(c, "time");
            return module != nullptr;
        });
    };
    limit("Core::SetScriptTimeLimit", "time");
    limit("Core::ResetScriptTimeLimit", "");
    Add("Core::AllowInvalidOwner", "allow", [](Listener& l, Module m, Context c) {
        const auto allow = c.Get("allow");
        // Keeps three cases apart: null passes none, while 0 passes false and 1 passes true.
        return l.AllowInvalidOwner(m, allow.IsNull() ? std::nullopt : std::optional(allow.Truth()));
    });
}

void Function_Math::OnRegister() {
    using V = Converter_Vector;
    // Hands both values over unread, so each compute decides what a missing one means.
    const auto add = [](const std::string& name, const char* parameters, auto compute) {
        Create("Math::" + name, parameters, [compute](Context c, const PendingRef&) -> ScriptResult {
            return compute(c.Get("value1"), c.Get("value2"));
        });
    };
    // Makes the three operations for one vector size. read gives an optional vector, whose type
    // sets Vector, and write turns the result back into a script value.
    const auto addFor = [&](const std::string& size, auto read, auto write) {
        using Vector = typename decltype(read(Value()))::value_type;
        const auto each = [](Vector a, const Vector& b) {  // by its parts
            a.x *= b.x;
            a.y *= b.y;
            // Parts the type lacks are left out at compile time, so one body serves all sizes: (1,
            // 2) by (3, 4) gives (3, 8).
            if constexpr (requires { a.z; }) a.z *= b.z;
            if constexpr (requires { a.w; }) a.w *= b.w;
            return a;
        };
        add("AddVector" + size, "value1 value2", [read, write](const Value& a, const Value& b) {
            const auto x = read(a);
            const auto y = read(b);
            // A missing operand leaves the other as the sum; if both are missing, the empty y is
            // written.
            return write(x && y ? std::optional<Vector>(*x + *y) : x ? x : y);
        });
        add("MultiVector" + size, "value1 value2", [read, write](const Value& a, const Value& b) {
            // A missing vector counts as a default one, so a vector is written in any case.
            return write(std::optional<Vector>(read(a).value_or(Vector()) * NumericReading(b)));
        });
        add("XMultiVector" + size, "value1 value2", [read, write, each](const Value& a, const Value& b) {
            const auto x = read(a);
            const auto y = read(b);
            // One missing operand gives a default vector here, not the other operand as in the
            // addition.
            return write(std::optional<Vector>(x && y ? each(*x, *y) : Vector()));
        });
    };
    // Made with Create, since add reads value1 and value2 while this takes a single "value".
    Create("Math::ToEuler", "value", [](Context c, const PendingRef&) -> ScriptResult {
        const auto rotation = Rotation(c, "value");
        return V::Vector3ToScriptMap(rotation ? std::optional(rotation->EulerAngles()) : std::nullopt);
    });
    // The converter does the work: whatever it can read as a rotation comes out as a quaternion
    // map.
    Create("Math::ToQuaternion", "value", [](Context c, const PendingRef&) -> ScriptResult {
        return Converter_Quaternion::QuaternionToScriptMap(Rotation(c, "value"));
    });
    addFor("2", &V::ValueToVector2, &V::Vector2ToScriptMap);
    addFor("3", &V::ValueToVector3, &V::Vector3ToScriptMap);
    addFor("4", &V::ValueToVector4, &V::Vector4ToScriptMap);
    Create("Math::NormalizedVector3", "value", [](Context c, const PendingRef&) -> ScriptResult {
        return V::Vector3ToNormalized(Vector(c, "value"));
    });
    // Stands outside addFor because distance exists for three parts only and gives a number, not a
    // vector.
    add("DistanceVector3", "value1 value2", [](const Value& a, const Value& b) -> Value {
        return static_cast<double>(V::Vector3ToDistance(V::ValueToVector3(a), V::ValueToVector3(b)));
    });
}

}  // namespace game::script
