#include "data/view/UIUtility.h"

#include <cmath>

#include "data/rows/BuffRows.h"
#include "data/view/UIPlacementIconModel.h"
#include "framework/localization/Localization.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/UIResources.h"
#include "framework/text/StringExtension.h"
#include "platform/draw/Sprite.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace game::data {

std::string UIUtility::DescNoneText() { return Localization::Get("desc_None"); }

std::string UIUtility::NumToString(int64_t number) { return ToNumberFixedCultureString(number); }
std::string UIUtility::NumToString(double number) { return ToNumberFixedCultureString(number); }
std::string UIUtility::NumToString(int64_t number, int64_t limit) {
    return number > limit ? NumToString(limit) + "+" : NumToString(number);
}
std::string UIUtility::GetSignedNumberString(double num) { return (num > 0 ? "+" : "") + NumToString(num); }

std::string UIUtility::GetBuffText(const Buff& buff, int level) {
    const double value = buff.GetEffectValue(level);
    return buff.EffectType == "Param_SkillCoolTimeDownSpeed" ? NumToString(std::abs(1 - value) * 100)
                                                             : GetSignedNumberString(value);
}

std::string UIUtility::HexOf(const Color32& color) {
    return Format("{0:X2}{1:X2}{2:X2}", color.r, color.g, color.b);
}

static std::string WithChange(const std::string& value, double change) {
    return Format("{0}(<color=#{2}>{1}</color>)", value, UIUtility::GetSignedNumberString(change),
                  UIUtility::HexOf(change > 0 ? UIParam::LevelUpColor : UIParam::WarnColor));
}
std::string UIUtility::GetParamText(int64_t rawValue, int64_t addValue) {
    if (addValue == 0) return NumToString(rawValue);
    return WithChange(std::to_string(rawValue), static_cast<double>(addValue));
}
std::string UIUtility::GetChangeText(double newValue, double difference) {
    return difference == 0 ? NumToString(newValue) : WithChange(NumToString(newValue), difference);
}
std::string UIUtility::GetPercentText(float num) { return Localization::Get("cmn_mes_percent", num); }
float UIUtility::CalcDownloadSize(float size) { return std::ceil(size * 0x1p-20f * 100) / 100; }

std::string UIUtility::GetLocalizeNameFrom(TrainingType type) {
    static constexpr const char* Keys[] = {"cmn_mes_levelup", "cmn_mes_rankup", "cmn_mes_skillup"};
    const auto index = static_cast<size_t>(type);
    if (index >= std::size(Keys)) throw IndexOutOfRangeException();
    return Localization::Get(Keys[index]);
}
std::string UIUtility::GetLocalizeNameFrom(DioramaPlacementType type) {
    switch (type) {
        case DioramaPlacementType::Character:
            return Localization::Get("cmn_mes_character");
        case DioramaPlacementType::Ornament:
            return Localization::Get("cmn_mes_item");
        default:
            return {};
    }
}
std::string UIUtility::GetPlacementIconPath(const UIPlacementIconModel& model) {
    return model.DioramaPlacementType() == DioramaPlacementType::Ornament
               ? UIResources::IconHelper::GetOrnamentIconPath(model.IconName)
               : UIResources::IconHelper::GetCharacterIconPath(model.IconName);
}

void UIUtility::SetText(Ptr<Label> label, std::string_view text) {
    if (label) label->SetText(std::string(text));
}
void UIUtility::SetText(Ptr<Label> label, std::string_view text, const Color32& color) {
    if (label) label->SetText(Format("<color=#{0}>{1}</color>", HexOf(color), text));
}
void UIUtility::SetAlignment(Ptr<Label> label, HorizontalAlignment horizontal, VerticalAlignment vertical) {
    if (label) label->SetAlignment(horizontal, vertical);
}

bool UIUtility::IsCloneImageOverrideSprite(Ptr<Image> image) {
    const Ref<Sprite> sprite = image ? image->OverrideSprite() : nullptr;
    return sprite && (sprite->name.ends_with("(Clone)") || sprite->name.ends_with("(Instance)"));
}
bool UIUtility::DestroyCloneImageOverrideSprite(Ptr<Image> image) {
    if (!IsCloneImageOverrideSprite(image)) return false;
    image->SetOverrideSprite(nullptr);
    return true;
}

}  // namespace game::data
