#include <gtest/gtest.h>

#include "ui/common/VignetteSortFilter.h"

namespace game::ui {
namespace {

std::string Names(const PlacementIcons& icons) {
    std::string names;
    for (const auto& icon : icons) names += icon->UniqueId;
    return names;
}

struct Upgradable final : IRankUpableChecker {
    bool IsRankUpable(const data::UIPlacementIconModel& icon) const override { return icon.Amount > 0; }
};

class SortFilterTest : public testing::Test {
protected:
    SortFilterTest() { VignetteSortFilterSettingGlobal::Load({}); }

    void Add(const char* id, int rarity, int level, int number, EnumElementType element = {},
             int amount = 0) {
        auto& icon = *_icons.emplace_back(std::make_shared<data::UIPlacementIconModel>());
        icon.UniqueId = id;
        icon.Rarity = rarity;
        icon.Level = level;
        icon.LibraryNo = number;
        icon.Element = element;
        icon.Amount = amount;
    }
    PlacementIcons _icons;
};

TEST_F(SortFilterTest, EachKeyHasItsDirectionAndTheLastDecidesTheBooksOrder) {
    Add("a", 2, 1, 1);
    Add("b", 1, 5, 2);
    Add("c", 1, 5, 3);
    Add("d", 1, 5, 1, {}, 1);
    Add("e", 1, 9, 4);
    const Upgradable checker;
    EXPECT_EQ(Names(SortUtility::PlacementIconSort(_icons, &checker)), "abcde");

    auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    const auto old = setting;
    setting.PrimarySortCondition = SortType::Rarity;
    setting.SecondarySortCondition = SortType::Level;
    setting.IsSecondarySortAscending = false;
    EXPECT_EQ(Names(SortUtility::PlacementIconSort(_icons, &checker)), "edcba");
    EXPECT_EQ(Names(SortUtility::PlacementIconSort(_icons)), "ecbda");
    EXPECT_FALSE(setting == old);

    VignetteSortFilterSettingGlobal::SetWindowType(SortFilterWindowType::SaleCharacter);
    EXPECT_FALSE(SortUtility::IsEnableSort());
    VignetteSortFilterSettingGlobal::SetWindowType(SortFilterWindowType::FormationCharacter);
}

TEST_F(SortFilterTest, WhatPassesAnyFilterStaysAndSoDoFixedIcons) {
    Add("a", 1, 1, 1, EnumElementType::Blue);
    Add("b", 1, 1, 2, EnumElementType::Red);
    Add("c", 1, 1, 3, EnumElementType::Green);
    Add("d", 1, 1, 4, EnumElementType::Red);
    _icons[0]->IsFix = _icons[3]->IsFix = true;
    _icons[2]->MaterialType = data::EnumTrainingType::LevelUp;
    auto icons = _icons;
    FilterUtility::PlacementIconCharacterFilter(icons);
    EXPECT_EQ(Names(icons), "abcd");

    FilterUtility::SetFilter(true, FilterType::TrainingOnly);
    FilterUtility::SetFilter(true, FilterType::Element, EnumElementType::Red);
    FilterUtility::PlacementIconCharacterFilter(icons);
    EXPECT_EQ(Names(icons), "cbda");
    FilterUtility::PlacementIconOrnamentFilter(icons);
    EXPECT_EQ(Names(icons), "c");
}

}  // namespace
}  // namespace game::ui
