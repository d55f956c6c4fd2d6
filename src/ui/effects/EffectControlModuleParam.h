#pragma once

#include <map>
#include <string>

#include "data/definition/ExParam.h"
#include "framework/pooling/AutoReleaseProvider.h"

namespace game::ui {

// Counts the changes of an effect's parameters.
struct EffectControlModuleUpdateCounter {
    static constexpr int64_t Init_ExParam = 1;         // of new ones
    static constexpr int64_t Init_Module = -1;         // of a module that has read none yet
    static constexpr int64_t Module_NotAllocated = 0;  // nobody has set any
};

struct EffectConstants {
    struct ModuleParamId {
        static constexpr const char* UpdateVector_Scale = "UpdateVector_Scale";
        static constexpr const char* UpdateVector_Position = "UpdateVector_Position";
    };
    struct ExParamKey {
        static constexpr const char *Min = "Min", *Max = "Max";
        static constexpr const char *Multiply_X = "Multiply_X", *Multiply_Y = "Multiply_Y",
                                    *Multiply_Z = "Multiply_Z";
        static constexpr const char* Time = "Time";
        static constexpr const char *Start_X = "StartX", *Start_Y = "StartY", *Start_Z = "StartZ";
        static constexpr const char *End_X = "EndX", *End_Y = "EndY", *End_Z = "EndZ";
    };
};

// Lets callers set named values of a living effect. Its module reads them again when their counter has
// changed, which happens when the last one who writes has let go.
class EffectControlModuleParam {
public:
    using ExParamRef = std::shared_ptr<data::KVExParam>;
    struct ExParamInfo {
        std::shared_ptr<const data::KVExParam> ExParam;  // none when nobody has set any
        int64_t UpdateCounter = EffectControlModuleUpdateCounter::Module_NotAllocated;
    };

    // The handle's value are the parameters of that id, the same for all who write them.
    [[nodiscard]] std::shared_ptr<AutoReleaseObject<ExParamRef>> AutoReleaseDynamicExParam(
        const std::string& paramId = {});
    ExParamInfo GetExParamInfo(const std::string& paramId = {}) const;

private:
    struct Provider {
        std::shared_ptr<AutoReleaseProvider<ExParamRef>> handles;
        ExParamRef exParam = std::make_shared<data::KVExParam>();
        int64_t updateCounter = EffectControlModuleUpdateCounter::Init_ExParam;
    };
    std::map<std::string, std::shared_ptr<Provider>> _providers;
};

}  // namespace game::ui
