#include "data/master/ConstAccessors.h"

#include "data/rows/AllRows.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::data {

int MstConst::GetValue(const std::string& key, int def) const {
    return TryParse<int32_t>(Get(key)->Value).value_or(def);
}

int64_t MstConst::GetValueLong(const std::string& key, int64_t def) const {
    return TryParse<int64_t>(Get(key)->Value).value_or(def);
}

float MstConst::GetValueFloat(const std::string& key, float def) const {
    return TryParse<float>(Get(key)->Value).value_or(def);
}

std::string MstConst::GetValueString(const std::string& key, const std::string& def) const {
    const auto* row = Get(key);
    return row->IsEmpty() ? def : row->Value;
}

Vector3 MstConst::GetLtoV3(const std::string& key) const {
    return LtoV3::ToVector3(GetValueConvertedJson<std::vector<float>>(key));
}

bool MstConst::ReadValue(const std::string& key, const ValueType& type, void* value) const {
    try {
        const auto text = Unescape(Get(key)->Value);
        const auto first = text.find_first_not_of('"');
        if (first == std::string::npos) return false;
        ReadJson(type, value, std::string_view(text).substr(first, text.find_last_not_of('"') + 1 - first),
                 {});
        return true;
    } catch (const Exception&) {
        return false;
    }
}

const std::string* MstTexts::FindText(std::string_view key) const {
    const auto* row = Master<TextMasterData>().Get(key, true, true);
    return row ? &row->Text : nullptr;
}

}  // namespace game::data
