#include "data/master/SkillAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/view/UIPlacementIconModel.h"
#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/ui/Label.h"
#include "screens/formation/DiffStatus.h"
#include "screens/formation/SimpleStatus.h"
#include "screens/formation/TeamStatus.h"
#include "screens/training/ExplorerBuffValues.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {
namespace {

class TeamCards : public ui::IconStage {
protected:
    TeamCards() { test::Await(Localization::InitializeLocalization({})); }
};

TEST_F(TeamCards, WhatSomebodyWouldBringCanBeRead) {
    const auto card = Instantiate<DiffStatusUI>("Prefabs/UI/Common/UI_Parts_DiffStatus", canvas);
    Put(card->GetSceneObject(), {100, 100}, {482, 176});
    const data::Character row;
    const data::UIPlacementIconModel strong(row, 1, 75, 24139, 833, 724, 99, 99, 99, EnumElementType::Blue,
                                            false);
    card->Setup();
    card->SetData(&strong, "First Snow", "Snowball Fight", 20630, 516, 474);
    player.Wait(0.2f);
    for (const auto* name : {"hp", "attack", "defense"}) {
        const auto label = card->GetSceneObject()->FindDeep(name)->GetComponent<Label>();
        EXPECT_GT(RectangleOf(*label)->Width(), label->PreferredSize().x * 0.7f) << label->Text();
    }
}

TEST_F(TeamCards, ValuesAtTheHighestLevelAreMarkedInEachLanguage) {
    const auto card = Instantiate<SimpleStatusUI>("Prefabs/UI/Common/UI_Parts_SimpleStatus", canvas);
    const auto before = Locales::Selected().Code;
    for (const auto& language : Locales::Available()) {
        Locales::Select(language.Code);
        const auto shown = card->ShowSelection({}, nullptr, nullptr, true);
        EXPECT_TRUE(IsOn(card->GetSceneObject(), "Max")) << language.Code;
    }
    Locales::Select(before);
}

TEST_F(TeamCards, ATeamWithoutALeaderSkillSaysSoOnce) {
    const auto details = test::Await(UIPartsTeamDetails::Create(canvas));
    details->SetData({}, *New<data::MstLeaderSkills>(), *New<data::MstDiscoverySkills>(), {});
    details->Show();
    player.Wait(0.5f);
    EXPECT_TRUE(IsOn(details->GetSceneObject(), "skillName"));
    EXPECT_FALSE(IsOn(details->GetSceneObject(), "skillDesc"));
}

}  // namespace
}  // namespace game::screens
