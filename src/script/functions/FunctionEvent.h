#pragma once

#include "script/functions/FunctionBase.h"

namespace game::script {

enum class InPreparationState { Completed, InPreparation, NotFound };
enum class EntryEventState { Completed, Waiting, NotFound };

// The selectors of objects: without flags and without labels the script's owner is meant.
struct ObjectSelection {
    std::string ObjectFlags;  // a formula of their kinds
    std::optional<data::ObjectLabelParam> ObjectLabel;
};

struct IFunctionListener_Event : IFunctionListener_Base {
    virtual Ptr<ScriptModule> GetInvokeScriptModule(const std::string& functionName) = 0;
    virtual bool RegisterInvoke(const Ptr<ScriptModule>& module, const std::string& functionName) = 0;
    virtual bool EntryEvent(const Ptr<ScriptModule>& module, const std::string& name,
                            ScriptSourceFlag flags) = 0;
    virtual InPreparationState GetInPreparationState(const std::string& name) = 0;
    virtual Ptr<ScriptModule> FindEventFirst(const std::string& name) = 0;
    // On objects of a battle.
    virtual bool EntryEventOL(const Ptr<ScriptModule>&, const ObjectSelection&, const std::string&,
                              ScriptSourceFlag) {
        return false;
    }
    virtual EntryEventState GetEntryEventStateOL(const Ptr<ScriptModule>&, const ObjectSelection&,
                                                 const std::string&) {
        return EntryEventState::NotFound;
    }
    virtual bool AddEventListener(const Ptr<ScriptModule>&, const std::string& /*keyType*/,
                                  const std::string& /*subType*/, const std::string& /*functionName*/,
                                  const ObjectSelection&, const std::string& /*managedName*/, bool /*once*/) {
        return false;
    }
};

// Scripts report results, call each other's functions, start events and hear of others.
class Function_Event final : public Function_Base<IFunctionListener_Event> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Event"; }

private:
    void OnRegister() override;
    void RegisterResults();
    void RegisterCalls();
    void RegisterEntries();
};

}  // namespace game::script
