#include "script/functions/FunctionBase.h"

#include "platform/text/Text.h"

namespace game::script {

Intrinsic& CreateFunction(const std::string& name, std::string_view parameters, Intrinsic::Code code) {
    auto& function = Intrinsics::Create(name);
    for (auto parameter : Split(parameters, " ", Pieces::NotEmpty)) {
        const bool isByName = parameter.starts_with('?');
        if (isByName) parameter.remove_prefix(1);
        isByName ? function.TakesByName(std::string(parameter)) : function.Takes(std::string(parameter));
    }
    function.code = std::move(code);
    return function;
}

}  // namespace game::script
