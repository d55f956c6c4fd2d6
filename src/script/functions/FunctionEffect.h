#pragma once

#include "script/functions/FunctionEvent.h"

namespace game::script {

// Attach: on the script's owner, who is asked unless IgnoreState is set. Managed effects end with their
// event.
ENUM(PlayEffectFlag, Attach = 1, Managed = 2, ManagedImmediate = 4, IgnoreState = 8);

struct EffectRequest {
    std::string Path;
    PlayEffectFlag Flags{};
    std::string ManagedName;
    std::optional<Vector3> Position;  // else the owner's, as the rotation
    std::optional<Quaternion> Rotation;
};

struct IFunctionListener_Effect : IFunctionListener_Base {
    // The callback gets the effect's id once it has started; the empty one when none came of it.
    virtual bool PlayEffect(const Ptr<ScriptModule>& module, const EffectRequest& request,
                            std::function<void(const std::string& id)> completedAction) = 0;
    virtual bool PlayEffectOL(const Ptr<ScriptModule>&, const ObjectSelection&, const EffectRequest&,
                              std::function<void(const std::vector<std::string>& ids)>) {
        return false;
    }
    virtual bool StopEffect(const std::vector<std::string>& ids, bool immediate) = 0;
};

class Function_Effect final : public Function_Base<IFunctionListener_Effect> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Effect"; }

private:
    void OnRegister() override;
};

}  // namespace game::script
