#pragma once

#include <string>
#include <string_view>

// Pictures within texts.
namespace game {

struct SpriteTagDef {
    static constexpr const char* BaseTagFormat = "<sprite name={0}>";
    static constexpr const char* IconNameFormat = "UI_CmnIcon{0:D2}";
    static constexpr const char* ClueNameFormat = "UI_ClueIcon_{0}";
    static constexpr const char* ElementIconNameFormat = "UI_E_{0}";

    static std::string SpriteTagCoin() { return CommonIcon(1); }
    static std::string SpriteTagDiamond() { return CommonIcon(2); }
    static std::string SpriteTagStamina() { return CommonIcon(3); }
    static std::string SpriteTagQuestTicket() { return CommonIcon(4); }
    static std::string SpriteTagMap() { return CommonIcon(5); }
    static std::string SpriteTagClue() {
        return GetSpriteTagItem(ClueNameFormat);
    }  // to be filled with a clue's name
    static std::string GetSpriteTagItem(std::string_view itemId);
    static std::string GetSpriteTagElement(std::string_view elementName);
    static std::string GetSpriteIcon(std::string_view itemIconId);  // of the usual currencies their own

private:
    static std::string CommonIcon(int number);
};

struct TextIcon {
    static std::string GetRarity(int rarity);  // throws for one that doesn't exist
    static std::string GetRank() { return Icon("Rank"); }
    static std::string GetHP() { return Icon("HP"); }
    static std::string GetAttack() { return Icon("Attack"); }
    static std::string GetDefense() { return Icon("Defense"); }
    static std::string GetSpeed() { return Icon("Speed"); }
    static std::string GetWisdom() { return Icon("Wisdom"); }
    static std::string GetLuck() { return Icon("Luck"); }
    static std::string GetFlag() { return Icon("Flag"); }

private:
    static std::string Icon(std::string_view name);
};

}  // namespace game
