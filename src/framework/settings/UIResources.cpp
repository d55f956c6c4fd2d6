#include "framework/settings/UIResources.h"

#include <algorithm>

#include "framework/settings/ElementResources.h"
#include "platform/text/Format.h"

namespace game {

namespace {
constexpr const char* s_rarityAliases[] = {"C", "UC", "R", "SR"};
constexpr const char* s_cubeAliases[] = {"base", "silver", "gold", "rainbow"};

std::string FillWithRank(std::string_view format, int rank, const char* const (&aliases)[4]) {
    return rank < 1 ? std::string() : Format(format, aliases[std::min(rank, 4) - 1]);
}
}  // namespace

std::string UIResources::Rank::GetResName(std::string_view format, int rank) {
    return FillWithRank(format, rank, s_rarityAliases);
}
std::string UIResources::Rank::GetCubeResName(std::string_view format, int rank) {
    return FillWithRank(format, rank, s_cubeAliases);
}
std::string UIResources::Rarity::GetResName(std::string_view format, int rarity) {
    return rarity < 0 || rarity > 3 ? std::string() : Format(format, s_rarityAliases[rarity]);
}

std::string UIResources::IconHelper::ConvertSpriteAssetPath(std::string_view folder, std::string_view name) {
    return Format("{0}{1}[{1}]", folder, name);
}
std::string UIResources::IconHelper::GetDifficultyLevelIconPath(int level) {
    return ConvertSpriteAssetPath(SeaDangerLevelIconPath,
                                  Format("{0}{1:D2}", SeaDangerLevelIconCommonName, level));
}
std::string UIResources::IconHelper::GetInformationBubblePath(int level) {
    return ConvertSpriteAssetPath(SeaDangerLevelInformationPath,
                                  Format("{0}{1:D2}", InformationSpeechBubbleCommonName, level));
}

std::string UIResources::GetElementResName(std::string_view resName, EnumElementType element) {
    return Format(resName, ElementResources::GetElementName(element));
}
std::string UIResources::GetElementName(EnumElementType element) {
    return ElementResources::GetElementAlias(element);
}

std::string UIResources::GetDuelBattleIconName(EnumElementType element) {
    static constexpr const char* s_buttons[] = {"UI_Btn_Arena01", "UI_Btn_Arena03", "UI_Btn_Arena05",
                                                "UI_Btn_Arena06", "UI_Btn_Arena04", "UI_Btn_Arena01",
                                                "UI_Btn_Arena02"};
    const auto index = static_cast<size_t>(element);
    return std::string(RotationDuelBattleButton) + s_buttons[index < std::size(s_buttons) ? index : 0];
}

}  // namespace game
