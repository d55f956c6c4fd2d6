/*
 * Makes records of a named type from JSON text, and turns a parameter text into the declared
 * parameters of a new intrinsic before giving it its code.
 */
#include "script/functions/FunctionBase.h"

#include "platform/record/RecordList.h"
#include "platform/text/Text.h"

namespace game::script {

std::shared_ptr<void> FunctionHelper::GetObjectJson(const std::string& typeName, const std::string& json) {
    const auto* type = FindRecord(typeName);
    if (!type || type->GetType().IsDescribed()) return nullptr;  // objects are not made from texts
    const auto records = std::make_shared<RecordList>(*type);
    void* record = records->Add();
    try {
        ReadJson({.shape = Shape::Record, .size = static_cast<uint32_t>(type->Size()), .record = *type},
                 record, json, {});
    } catch (const Exception&) {
        return nullptr;
    }
    // The pointer shares ownership of the list while pointing at the record inside it, so the list
    // lives as long as the caller keeps the record.
    return {records, record};
}

Intrinsic& CreateFunction(const std::string& name, std::string_view parameters, Intrinsic::Code code) {
    auto& function = Intrinsics::Create(name);
    for (auto parameter : Split(parameters, " ", Pieces::NotEmpty)) {
        const bool isByName = parameter.starts_with('?');
        // The mark is no part of the name: "?isMulti" declares "isMulti".
        if (isByName) parameter.remove_prefix(1);
        isByName ? function.TakesByName(std::string(parameter)) : function.Takes(std::string(parameter));
    }
    function.code = std::move(code);
    return function;
}

}  // namespace game::script
