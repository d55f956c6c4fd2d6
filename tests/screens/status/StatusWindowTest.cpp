#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/SkillRows.h"
#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/status/UILayoutRankStatusList.h"
#include "screens/status/UILayoutStatus.h"
#include "screens/status/UILayoutStatusForDiscovery.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {
namespace {

class StatusWindows : public ui::IconStage {
protected:
    StatusWindows() {
        test::Await(Localization::InitializeLocalization({}));
        data::Character witch;
        witch.CharacterId = "witch";
        witch.ModelName = "character_PearlWitch";
        witch.Rarity = 3;
        witch.LeaderSkillId = "song";
        data::Character stone = witch;
        stone.CharacterId = "stone";
        stone.TrainingType = data::EnumTrainingType::RankUp;
        data::Character hare = witch;
        hare.CharacterId = "hare";
        hare.ModelName = "character_MossHare";
        hare.Rarity = 0;
        hare.LeaderSkillId = "";
        data::Master<data::CharacterMasterData>().SetAll({witch, stone, hare});
        vane.OrnamentId = "vane";
        vane.ModelName = "ornament_WindVane";
        data::Master<data::OrnamentMasterData>().SetAll({vane});
        skill.SkillId = "splash";
        skill.CooldownTime = 12;
        skill.DisplaySkillPower = 1250;
    }
    void Fill(StatusWindow& window, const std::string& character, EnumElementType element,
              data::StatusDetailViewDefine::LayoutType layout = {}) {
        const data::CharacterVariant variant(character, element, false);
        data::UIStatusModel model;
        model.Name = character;
        model.Rarity = variant.GetCharacter().Rarity;
        model.Rank = 5;
        model.Level = 33;
        model.MaxLevel = 50;
        model.Exp = 2640;
        model.LevelUpExp = 7000;
        model.HP = 4120;
        model.Attack = 964;
        model.Favorite = true;
        model.FlavorText = "Sings to the tide.";
        model.Habit = {"The pier", "area_001", "Kiln Island"};
        test::Await(window.SetData(variant, nullptr, nullptr, nullptr, &skill, model, layout, false, {}));
        player.Wait(0.3f);
    }
    bool IsOn(const Ptr<Component>& window, std::string_view name) const {
        return IconStage::IsOn(window->GetSceneObject(), name);
    }
    static std::string TextOn(const Ptr<Component>& window, std::string_view name) {
        return window->GetSceneObject()->FindDeep(name)->GetComponent<Label>()->Text();
    }

    data::Ornament vane;
    data::Skill skill;
};

TEST_F(StatusWindows, ACardOfItsOwnIsOnlyForTheVeryRareThatFight) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    EXPECT_FALSE(player.Sees("Panel"));
    window->Show({}, nullptr);
    for (const auto& [who, hasCard] : {std::pair{"witch", true}, {"stone", false}, {"hare", false}}) {
        Fill(*window, who, EnumElementType::Blue);
        EXPECT_EQ(IsOn(window, "SRBG"), hasCard) << who;
        EXPECT_EQ(IsOn(window, "modelPoint"), hasCard) << who;
        EXPECT_TRUE(IsOn(window, "rankButton"));
        EXPECT_FALSE(IsOn(window, "changeStatusSwitch"));
    }
    EXPECT_EQ(TextOn(window, "skillPower"), "1,250");
    EXPECT_EQ(TextOn(window, "skillCooldown"), "12.0 s");
    player.Tap("As leader");
    EXPECT_EQ(TextOn(window, "skillDesc"), "No leader skill\n\n");
    EXPECT_FALSE(IsOn(window, "skillCooldown"));
    player.Wait(0.3f);
    player.TakePicture("build/pictures/status.png");
    Fill(*window, "witch", EnumElementType::Blue, data::StatusDetailViewDefine::LayoutType::GachaPickup);
    EXPECT_TRUE(IsOn(window, "beginVisibleLabelDefault") && IsOn(window, "skillCooldown"));
    window->SwitchVisibleStatus(ui::UIPartsChangeSwitch::ChangeSwitchState::Second);
    EXPECT_FALSE(IsOn(window, "beginVisibleLabelDefault"));
    EXPECT_TRUE(IsOn(window, "secondVisibleLabelDefault"));
    EXPECT_FALSE(IsOn(window, "rankButton"));
    player.TakePicture("build/pictures/status_card.png");

    data::UIStatusModel model;
    model.Rank = model.Level = model.MaxLevel = 1;
    test::Await(window->SetData(&vane, model, false, {}));
    player.Wait(0.3f);
    EXPECT_TRUE(IsOn(window, "ornamentStatus") && IsOn(window, "changeStatusSwitch"));
    EXPECT_FALSE(IsOn(window, "SRBG") || IsOn(window, "rankButton") || IsOn(window, "skillTab"));
    player.TakePicture("build/pictures/status_ornament.png");
}

TEST_F(StatusWindows, WhoLeadsAtAHigherRankIsntSaidNeverTo) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    window->Show({}, nullptr);
    for (const auto& [who, told] :
         {std::pair{"hare", "No leader skill\n\n"}, {"witch", "Leader skill still locked\n\n"}}) {
        Fill(*window, who, EnumElementType::Blue);
        player.Tap("As leader");
        EXPECT_EQ(TextOn(window, "skillDesc"), told);
    }
}

TEST_F(StatusWindows, TheSwitchOfAPickupIsLabelledInEachLanguage) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    window->Show({}, nullptr);
    Fill(*window, "witch", EnumElementType::Blue, data::StatusDetailViewDefine::LayoutType::GachaPickup);
    const auto before = Locales::Selected().Code;
    for (const auto& language : Locales::Available()) {
        Locales::Select(language.Code);
        window->SwitchVisibleStatus(ui::UIPartsChangeSwitch::ChangeSwitchState::Begin);
        EXPECT_TRUE(IsOn(window, "beginVisibleLabelDefault")) << language.Code;
    }
    Locales::Select(before);
}

TEST_F(StatusWindows, OneTapClosesOnceHoweverOftenItWasOpened) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    int opened = 0, closes = 0, closed = 0;
    window->Actions.OnClose = [&] { ++closes; };
    const auto show = [&] { window->Show({}, [&] { ++opened; }); };
    const auto hide = [&] { window->Hide([&] { ++closed; }); };
    for (int i = 0; i < 3; ++i) {
        show();
        player.WaitFor("the window", [&] { return opened == i + 1; });
        hide();
        player.WaitFor("its end", [&] { return closed == i + 1; });
        EXPECT_FALSE(player.Sees("Panel"));
    }
    show();
    player.Wait(0.05f);
    hide();
    player.WaitFor("its end", [&] { return closed == 4; });
    EXPECT_EQ(opened, 3) << "it never came so far";
    show();
    player.WaitFor("the window", [&] { return opened == 4; });
    player.Tap("closeButton");
    player.Wait(0.2f);
    player.PressBack();
    EXPECT_EQ(closes, 2);
    DestroyNow(window->GetSceneObject());
    player.Wait(0.2f);
    player.PressBack();
    EXPECT_EQ(closes, 2);
}

TEST_F(StatusWindows, ACloserLookTakesTheWayOutAway) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    window->Show({.StatusDetailEffectOption = {.IsDisableFavorite = true}}, nullptr);
    Fill(*window, "witch", EnumElementType::Blue);
    int favourites = 0, frames = 0;
    window->Actions.OnClickFavorite = [&] { ++favourites; };
    window->Actions.OnUpdate = [&] { ++frames; };
    EXPECT_FALSE(IsOn(window, "favorite"));
    window->PickupSRImage();
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("closeButton"));
    window->ReturnSRImage();
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("closeButton") && frames > 1);
    EXPECT_EQ(window->ButtonInputVelocity(), Vector2());

    window->PickupSRModel();
    player.Wait(0.5f);
    bool isClosed = false;
    window->Hide([&] { isClosed = true; });
    player.WaitFor("the end", [&] { return isClosed; });
    window->Show({}, nullptr);
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("skillDesc")) << "all of it is back";
    player.Tap("favorite");
    EXPECT_EQ(favourites, 1);
}

TEST_F(StatusWindows, SomebodyNewComesWithWhatTheBookTells) {
    const auto window = test::Await(UILayoutStatusForDiscovery::Create(canvas));
    bool isOpen = false;
    window->Show({.StatusDetailEffectOption = {.IsDiscovery = true}, .Is2DCharaFrame = true},
                 [&] { isOpen = true; });
    Fill(*window, "witch", EnumElementType::Blue);
    player.WaitFor("the window", [&] { return isOpen; });
    EXPECT_TRUE(player.Sees("Sings to the tide.") && player.Sees("The pier") && player.Sees("Kiln Island"));
    EXPECT_TRUE(IsOn(window, "SRBG") && IsOn(window, "areaIcon"));
    player.TakePicture("build/pictures/discovery.png");
    test::Await(window->SetData(&vane, {}, false, {}));
    player.Wait(0.3f);
    EXPECT_FALSE(IsOn(window, "SRBG") || IsOn(window, "areaIcon"));
}

TEST_F(StatusWindows, TheRanksAreListedOverTheWindow) {
    const auto window = test::Await(UILayoutStatus::Create(canvas));
    int closes = 0, backs = 0;
    window->Actions.OnClose = [&] { ++closes; };
    bool isOpen = false;
    window->Show({}, [&] { isOpen = true; });
    player.WaitFor("the window", [&] { return isOpen; });
    const auto list = test::Await(
        UILayoutRankStatusList::Create(canvas, {{2, "A stronger skill"}, {9, "A vignette\nand a dungeon"}}));
    list->OnSelectedBackButton = [&] { ++backs; };
    player.WaitToSee("A stronger skill");
    player.Wait(0.3f);
    player.TakePicture("build/pictures/ranks.png");
    player.PressBack();
    EXPECT_EQ(std::pair(closes, backs), std::pair(0, 1));
    const auto rows = list->GetSceneObject()->GetComponentsInChildren<UIPartsRankStatusListCell>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_TRUE(IsOn(rows[0], "Rank2") && IsOn(rows[1], "Rank7"));
    DestroyNow(list->GetSceneObject());
    player.Wait(0.2f);
    player.PressBack();
    EXPECT_EQ(closes, 1);
}

}  // namespace
}  // namespace game::screens
