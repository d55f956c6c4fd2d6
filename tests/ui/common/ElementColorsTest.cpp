#include "ui/common/ElementColors.h"

#include <gtest/gtest.h>

#include "framework/localization/Localization.h"
#include "platform/object/Implements.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::ui {
namespace {

class Source final : public Object, public Implements<IGlobalResourceSource> {
public:
    Ref<ElementColorTable> table = Ref<ElementColorTable>::Share(
        Cast<ElementColorTable>(LoadContent("Data/ElementColorTable", TypeOf<ElementColorTable>())));

    Task<> LoadForTitle(CancellationToken) override { co_return; }
    Task<> Load(CancellationToken) override { co_return; }
    Ptr<ElementColorTable> GetElementColorTable() const override { return table; }
    Ptr<SceneObject> GetUICacheMonitor() const override { return nullptr; }
    Ptr<SceneObject> GetUICommonFooter() const override { return nullptr; }
    Ptr<SceneObject> GetUICommonHeader() const override { return nullptr; }
    Ptr<SceneObject> GetUIArkInformation() const override { return nullptr; }
    Ptr<SceneObject> GetUIDungeonView() const override { return nullptr; }
    Ptr<SceneObject> GetUIEventView() const override { return nullptr; }
    Ptr<SceneObject> GetUIShareDungeonView() const override { return nullptr; }
    Ptr<SceneObject> GetUIHomeContents() const override { return nullptr; }
    Ptr<SceneObject> GetUISurveyPlan() const override { return nullptr; }
    Ptr<SceneObject> GetUIRaidSurveyPlan() const override { return nullptr; }
    Ptr<SceneObject> GetUITrainingDrag() const override { return nullptr; }
    Ptr<SceneObject> GetUIRankupDrag() const override { return nullptr; }
    Ptr<SceneObject> GetUICmnBtnBack() const override { return nullptr; }
    Ptr<SceneObject> GetUISplash() const override { return nullptr; }
    Ptr<SceneObject> GetUIAttention() const override { return nullptr; }
    Ptr<SceneObject> GetUILandmarkLimitView() const override { return nullptr; }
};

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
    ElementColorTable::Load(New<Source>()).GetResult();
    for (int element = 0; element < int(EnumElementType::Max); ++element) {
        EXPECT_EQ(ElementColorTable::GetColor(EnumElementType(element)).a, 1) << element;
        EXPECT_EQ(ElementColorTable::GetBrightColor(EnumElementType(element)).a, 1) << element;
    }
    EXPECT_EQ(ElementColorTable::GetColor(std::nullopt), Color::Clear);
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
