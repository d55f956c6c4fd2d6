#include "ui/common/ElementColors.h"

#include <gtest/gtest.h>

#include "framework/localization/Localization.h"
#include "tests/ui/ContentStage.h"
#include "tests/ui/ElementColorSource.h"

namespace game::ui {
namespace {

class Texts final : public ITextMaster {
public:
    const std::string* FindText(std::string_view key) const override {
        static const std::string red = "red {0}", white = "white {0}", count = "x{0}";
        return key == "ui_cmn_color_red"     ? &red
               : key == "ui_cmn_color_white" ? &white
               : key == "ui_countable_item"  ? &count
                                             : nullptr;
    }
};

TEST(ElementColors, AreThereOnceTheyAreLoaded) {
    EXPECT_EQ(ElementColorTable::GetColor(EnumElementType::Red), Color::Clear);
    ElementColorTable::Load(New<ElementColorSource>()).GetResult();
    for (int element = 0; element < int(EnumElementType::Max); ++element) {
        EXPECT_EQ(ElementColorTable::GetColor(EnumElementType(element)).a, 1) << element;
        EXPECT_EQ(ElementColorTable::GetBrightColor(EnumElementType(element)).a, 1) << element;
    }
    EXPECT_EQ(ElementColorTable::GetColor(std::nullopt), Color::Clear);
}

class ElementTexts : public ContentStage {
protected:
    ElementTexts() : ContentStage("content") {}
};

TEST_F(ElementTexts, CanBeSeenOnceTheirColoursAreLoaded) {
    ::test::Await(ElementTextColorTable::Load());
    for (int element = 0; element < int(EnumElementType::Max); ++element)
        EXPECT_EQ(ElementTextColorTable::Get(EnumElementType(element)).a, 1) << element;
}

TEST(ElementColors, ACountsColourIsItsSign) {
    const Texts texts;
    Localization::SetTextMaster(&texts);
    EXPECT_EQ(UIColorExtension::ToColorText(-5), "red x5");
    EXPECT_EQ(UIColorExtension::ToColorText(0), "white x0");
    EXPECT_EQ(UIColorExtension::ToColorText(int64_t{4'294'967'297}), "white x1");
    Localization::SetTextMaster(nullptr);
}

}  // namespace
}  // namespace game::ui
