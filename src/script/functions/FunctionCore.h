#pragma once

#include "script/functions/FunctionBase.h"

namespace game::script {

struct IFunctionListener_Core : IFunctionListener_Base {
    virtual std::optional<Vector3> GetBootOwnerPosition(const Ptr<ScriptModule>& module) = 0;
    virtual std::optional<Quaternion> GetBootOwnerRotation(const Ptr<ScriptModule>& module) = 0;
    virtual std::optional<Vector3> GetOwnerPosition(const Ptr<ScriptModule>& module) = 0;
    virtual std::optional<Quaternion> GetOwnerRotation(const Ptr<ScriptModule>& module) = 0;
    virtual std::optional<data::DynamicId> GetDynamicId(const Ptr<ScriptModule>& module) = 0;
    virtual bool DisposeManaged(const Ptr<ScriptModule>& module, const std::string& managedName) = 0;
    virtual bool DisposeManaged(const Ptr<ScriptModule>& module) = 0;
    // Answers the setting before; none only asks.
    virtual bool AllowInvalidOwner(const Ptr<ScriptModule>& module, std::optional<bool> allow) = 0;
};

// What the loop around calls from outside tells its module.
class Function_Internal final : public Function_Base<IFunctionListener_Base> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Internal"; }

private:
    void OnRegister() override;
};

// The owner of the event, clocks, and "wait" on the game's clocks.
class Function_Core final : public Function_Base<IFunctionListener_Core> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Core"; }

private:
    void OnRegister() override;
};

// Vectors and rotations.
class Function_Math final : public Function_Base<IFunctionListener_Base> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Math"; }

private:
    void OnRegister() override;
};

}  // namespace game::script
