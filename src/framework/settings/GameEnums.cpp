/*
 * Translates between enumerations that describe similar things but differ in length or numbering;
 * a value without a counterpart goes through ToFirst, which logs it and yields a default.
 */
#include "framework/settings/GameEnums.h"

#include "platform/log/Log.h"
#include "platform/text/Format.h"

namespace game {

namespace {
template <class To, class From>
To ToFirst(From type) {
    Log::Warning(Format("SettingConverter: unknown type: {0}", EnumText(type)));
    return To{};
}
}  // namespace

UIIconType SettingConverter::ConvertToUIIconType(DioramaPlacementType type) {
    if (type < DioramaPlacementType::Character || type > DioramaPlacementType::Coin)
        return ToFirst<UIIconType>(type);
    // The cast goes by position, so both enumerations must keep their order: Coin, 2, becomes
    // Item, 2.
    return static_cast<UIIconType>(type);
}

DioramaPlacementType SettingConverter::ConvertToDioramaPlacementType(UIIconType type) {
    if (type == UIIconType::Character) return DioramaPlacementType::Character;
    // Item is not matched, so a Coin that was turned into Item comes back as Character.
    if (type == UIIconType::Ornament) return DioramaPlacementType::Ornament;
    return ToFirst<DioramaPlacementType>(type);
}

SurveyPointSourceType SettingConverter::ConvertToSurveyPointSourceType(std::optional<EnumIconType> type) {
    // A missing type is a normal input and gives None without a warning.
    if (!type) return SurveyPointSourceType::None;
    if (*type < EnumIconType::Enemy || *type > EnumIconType::Coin)
        return ToFirst<SurveyPointSourceType>(*type);
    // One more, because the target begins with None: FieldBreakable, 1, becomes Breakable, 2.
    return static_cast<SurveyPointSourceType>(static_cast<int>(*type) + 1);
}

}  // namespace game
