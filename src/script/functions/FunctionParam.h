#pragma once

#include "data/definition/ExParam.h"
#include "script/functions/FunctionBase.h"

namespace game::script {

enum class ExParam_ParamType { Static, Dynamic };
enum class ExParam_ModeType { ReadOnly, Write, Remove };

// The extra parameters of the running events.
struct IFunctionListener_ExParam : IFunctionListener_Base {
    // None where there are none; the dynamic ones are made for writing.
    virtual const data::KVExParam* GetKVExParam(ExParam_ParamType type) = 0;
    virtual data::KVExParam* GetKVDynamicExParam(ExParam_ModeType mode) = 0;
};

class Function_ExParam final : public Function_Base<IFunctionListener_ExParam> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_ExParam"; }

private:
    void OnRegister() override;
    void RegisterReads(const std::string& prefix, ExParam_ParamType type);
    void RegisterWrites();
};

// Speeds that hold until they are cleared or the script ends.
struct IFunctionListener_Speed : IFunctionListener_Base {
    virtual bool SetGameSpeed(const Ptr<ScriptModule>& module, const std::string& name, float speed) = 0;
    virtual bool SetOwnerSpeed(const Ptr<ScriptModule>& module, const std::string& name,
                               std::optional<float> effect, std::optional<float> motion,
                               std::optional<float> move, std::optional<int> priority) = 0;
    virtual bool ClearSpeed(const Ptr<ScriptModule>& module, const std::string& name) = 0;
    virtual void ClearSpeed(const Ptr<ScriptModule>& module) = 0;
};

class Function_Speed final : public Function_Base<IFunctionListener_Speed> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Speed"; }

private:
    void OnRegister() override;
};

// "@ex: boss" gives every parameter of a call that is left open the extra parameter "boss.NAME". "boss.DYN"
// takes those of that name, "boss:2" one element of lists, "boss:1:3" up to three.
class FallbackArgument final {
public:
    static constexpr const char* FallbackKey = "@ex";
    using Getter = std::function<const data::KVExParam*()>;

    FallbackArgument() = default;
    FallbackArgument(const FallbackArgument&) = delete;
    ~FallbackArgument() { Dispose(); }
    void Setup();
    void Dispose();
    void SetKVExParamGetter(const std::string& key, Getter getter);  // the empty key is the plain one

private:
    std::vector<std::pair<std::string, Value>> Find(const std::string& text,
                                                    const std::vector<std::string>& parameters) const;
    std::map<std::string, Getter> _getters;
    bool _isSetUp = false;
};

}  // namespace game::script
