#include "platform/container/Factory.h"
#include "platform/device/Application.h"
#include "screens/settings/Diamonds.h"
#include "screens/settings/GameSetting.h"
#include "screens/settings/LanguageSetting.h"
#include "screens/settings/OtherMenu.h"
#include "tests/scenes/bindings/MenuStage.h"
#include "tests/screens/SilentRoutes.h"

namespace game::scenes {
namespace {

class SettingMenus : public MenuStage {
protected:
    SettingMenus() {
        container->BindInterfaces<screens::SilentMenuRoutes>().Cached();
        container->Install<OtherMenuInstaller>();
    }
    template <class T>
    Ref<T> Make() {
        return container->Resolve<IFactory<T>>()->Create();
    }
};

TEST_F(SettingMenus, EveryButtonOfTheMenuLeadsSomewhereAndBack) {
    Open(Make<screens::OtherMenuViewController>(), "Small print");
    Picture("menu");
    EXPECT_FALSE(player.Sees("Posts"));  // Japanese only
    const struct {
        const char *button, *seen, *picture;
    } c_ways[] = {{"Settings", "Frames per second", "settings"},
                  {"Language", "日本語", "language"},
                  {"Small print", "Terms of use", "others"},
                  {"My diamonds", "In total", "diamonds_owned"},
                  {"Help", "webView", "help"}};
    for (const auto& way : c_ways) {
        Tap(way.button);
        EXPECT_TRUE(player.WaitToSee(way.seen));
        Picture(way.picture);
        Back();
        EXPECT_FALSE(player.Sees(way.seen)) << way.button;
        EXPECT_TRUE(player.CanTap("Small print")) << way.button;
    }
    Tap("To the title");
    EXPECT_EQ(Notes::Take(), "reboot ");
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

TEST_F(SettingMenus, VolumesHoldAtOnceAndTheRestWhenTheScreenCloses) {
    const auto sound = container->Resolve<MenuSurroundings>();
    Open(Make<screens::GameSettingViewController>(), "Frames per second");
    player.Drag("bgmVolume/Bar/Knob", {400, 0});
    EXPECT_EQ(sound->music, 1);
    player.Drag("seVolume/Bar/Knob", {-400, 0});
    EXPECT_EQ(sound->effects, 0);
    Tap("Low");
    Tap("automodeContinueButton");
    Picture("settings_changed");
    Back();
    const auto kept = container->Resolve<data::GameSettingLocal>()->Load().GameSettingContent;
    EXPECT_EQ(kept.BgmVolume, 1);
    EXPECT_EQ(kept.SeVolume, 0);
    EXPECT_EQ(kept.GraphicsQuality, 0);
    EXPECT_EQ(kept.Fps, 60);
    EXPECT_FALSE(kept.InitialAutoModeContinue);
}

TEST_F(SettingMenus, TheFramesThatWereChosenHoldInEveryFight) {
    const auto settings = container->Resolve<usecases::GameSettingUseCase>();
    Open(Make<screens::GameSettingViewController>(), "Frames per second");
    Tap("High");
    Tap("30");
    Back();
    settings->ApplyGameSetting("Scenes/InGame/InGame");
    EXPECT_EQ(Time::TargetFrameRate(), 30);
    EXPECT_EQ(settings->CreateGameSettingModel().Fps, 30);
}

TEST_F(SettingMenus, AnotherLanguageIsConfirmedBeforeTheGameStartsAnew) {
    Open(Make<screens::OtherMenuViewController>(), "Small print");
    Tap("Language");
    EXPECT_FALSE(player.CanTap("Change"));  // still the same one
    player.TapBeside("日本語", "Row");
    player.Wait(0.3f);
    Picture("language_chosen");
    Tap("Change");
    Picture("language_confirm");
    Tap("Restart");
    EXPECT_EQ(Notes::Take(), "rebootja ");
}

TEST_F(SettingMenus, EachLanguageLeadsToEachOther) {
    const auto& languages = Locales::Available();
    ASSERT_EQ(languages.size(), 6u);
    for (const auto& own : languages) {
        SelectLanguage(own.Code.c_str());
        Open(Make<screens::LanguageSettingViewController>(), own.Name.c_str());
        for (const auto& other : languages) {
            if (other.Code == own.Code) continue;
            player.TapBeside(other.Name, "Row");
            Tap("Agree");
            EXPECT_TRUE(player.Sees(other.Name)) << "whoever chose it by mistake reads its name";
            Tap("Agree");
            EXPECT_EQ(Notes::Take(), "reboot" + other.Code + " ") << "from " << own.Name;
            Back();
        }
        Back();
    }
}

TEST_F(SettingMenus, TheSmallPrintDependsOnTheLanguageAndOnWhetherAnybodyMayPay) {
    const auto clock = container->Resolve<MenuSurroundings>();
    data::Const end;
    end.Key = "PAYMENT_DISABLE_DATE";
    end.Value = "2026-07-01 00:00:00";
    data::Master<data::ConstMasterData>().SetAll({end});
    const struct {
        const char* language;
        int year;
        const char* seen;
    } c_cases[] = {{"en", 2026, ""}, {"ja", 2026, "age pay law"}, {"ja", 2027, "pay law"}};
    for (const auto& each : c_cases) {
        SelectLanguage(each.language);
        clock->now = {each.year, 6, 15, 12, 0, 0, DateKind::Utc};
        Open(Make<screens::OthersViewController>(), "licenseButton");
        std::string seen;
        if (player.Sees("ageVarificationButton")) seen += "age ";
        if (player.Sees("paymentButton")) seen += "pay ";
        if (player.Sees("lawButton")) seen += "law";
        EXPECT_EQ(seen, each.seen) << each.language << each.year;
        Picture("others_ja");
        Back();
    }
}

TEST_F(SettingMenus, TheAgeIsAskedOnceAndShownAfterwards) {
    SelectLanguage("ja");
    Open(Make<screens::OthersViewController>(), "licenseButton");
    Tap("ageVarificationButton");
    EXPECT_TRUE(player.Sees("ひと月 20,000円まで"));
    Picture("age");
    Tap("over16Under19Button");
    Picture("age_confirm");
    player.PressBack();
    player.Wait(0.7f);
    EXPECT_EQ(Notes::Take(), "");
    Tap("over16Under19Button");
    Tap("OK");
    EXPECT_EQ(Notes::Take(), "age 2 ");
    Tap("OK");
    EXPECT_FALSE(player.Sees("over16Under19Button"));

    Tap("ageVarificationButton");
    EXPECT_TRUE(player.Sees("16〜19歳"));
    EXPECT_FALSE(player.Sees("over16Under19Button"));
    Picture("age_stated");
    Back();
}

TEST_F(SettingMenus, TheAgeIsAskedAgainWhenItsTimeHasCome) {
    const DateTimeOffset now(DateTime{2026, 6, 15, 12, 0, 0, DateKind::Utc});
    const auto isRequired = [&](int age, DateTime again) {
        data::UserStoreInfo info;
        info.Age = age;
        info.RenotifyAt = again;
        return screens::OthersViewController::IsAgeSettingRequired(info, now);
    };
    EXPECT_TRUE(screens::OthersViewController::IsAgeSettingRequired(std::nullopt, now));
    EXPECT_TRUE(isRequired(0, {2027, 1, 1}));
    EXPECT_TRUE(isRequired(2, {2026, 6, 15, 11, 59, 59}));
    EXPECT_FALSE(isRequired(2, {2026, 6, 15, 12, 0, 0}));
    EXPECT_FALSE(isRequired(2, DateTime::MinValue));
}

TEST_F(SettingMenus, PurchasesAreAskedForOnceAndOnlyByWhoeverHasPaid) {
    auto& owned = *data::UserManager::GetInstance()->Parameter;
    owned.FreeDiamond = 1234;
    Open(Make<screens::PossessDiamondViewController>(), "1,234");
    Tap("Purchases");
    EXPECT_TRUE(player.Sees("You have no paid diamonds."));
    Tap("OK");
    EXPECT_EQ(Notes::Take(), "");

    owned.PaidDiamond = 80;
    server->bought = {{"other_menu_title", 1200, 80, "¥ 610"}, {"other_menu_help", 100, 0, "¥ 160"}};
    for (const char* asked : {"purchases ", ""}) {
        Tap("Purchases");
        EXPECT_TRUE(player.Sees("¥ 610"));
        EXPECT_TRUE(player.Sees("1,200"));
        EXPECT_TRUE(player.Sees("¥ 160"));
        Picture("purchases");
        EXPECT_EQ(Notes::Take(), asked);
        Back();
    }
}

}  // namespace
}  // namespace game::scenes
