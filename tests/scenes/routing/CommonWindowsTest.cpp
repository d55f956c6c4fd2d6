#include "assets/image/BannerManager.h"
#include "data/master/ConstAccessors.h"
#include "data/master/MasterAccessorInstaller.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserManager.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "framework/localization/Localization.h"
#include "platform/container/Container.h"
#include "remote/account/UserRemoteLogic.h"
#include "scenes/bindings/CommonInstallers.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/status/StatusDetailAssetPreloader.h"
#include "tests/data/master/ReleaseFolder.h"
#include "tests/services/support/RecordedServices.h"
#include "tests/support/StandingClock.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/audio/InValidSystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/UICmnItemList.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::scenes {
namespace {

struct NoLoading final : Object, Implements<ui::IUILoading, assets::IBannerSource> {
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }
    bool IsInMemoryCached(const std::string&) const override { return false; }
    Task<assets::AssetReferenceRef> GetBanner(CancellationToken, std::string, assets::LoadProgress) override {
        co_return nullptr;
    }
    Task<assets::AssetReferenceRef> GetDungeonScreenshot(CancellationToken, std::string,
                                                         assets::LoadProgress) override {
        co_return nullptr;
    }
};

struct NoHabits final : Object, Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    data::HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

struct Owned final : data::IItemNum {
    int64_t Num() const override { return 1234567; }
};

struct Favorites final : remote::UserRemoteLogic {
    std::string told;
    Task<remote::UserGetVignetteItemsGetDefaultModel> UserFavoriteVignetteItemsPost(
        data::EnumVignetteItemType, std::vector<std::string> set, std::vector<std::string> reset,
        CancellationToken) override {
        for (const auto& id : set) told += "+" + id;
        for (const auto& id : reset) told += "-" + id;
        co_return {};
    }
};

class CommonWindows : public ui::IconStage {
protected:
    struct Home final : ui::RZUIViewControllerOf<ui::RZUIView> {};

    CommonWindows() {
        test::Await(Localization::InitializeLocalization({}));
        layers = New<ui::StageLayers>(MakePlace("Post"));
        auto& bindings = *container;
        bindings.BindInterfaces<ui::StageLayers>().Instance(Ptr<ui::StageLayers>(layers));
        const auto systemCanvas = Canvas::Create("System")->GetSceneObject();
        bindings.Bind<ui::RZUICanvas>()
            .Instance(systemCanvas->AddComponent<ui::RZUICanvas>())
            .WithId("SystemCanvas");
        bindings.Bind<ui::RZUICanvas>().Instance(systemCanvas->GetComponent<ui::RZUICanvas>());
        bindings.BindInterfaces<ui::InValidSystemSePlayer>().Cached();
        bindings.BindInterfaces<NoLoading>().Cached();
        bindings.BindInterfaces<test::StandingClock>().Cached();
        bindings.BindInterfaces<NoHabits>().Cached();
        bindings.Bind<services::IAppService>().Instance(Ptr<services::IAppService>());
        bindings.Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
        bindings.Bind<ui::ICommonConfirmDialogPlayer, ui::CommonConfirmDialogPlayer>().Transient();
        bindings.BindFactory<ui::CommonDialogViewController>();
        bindings
            .BindWithInterfaces<data::UserCharacters, data::UserOrnaments, data::UserItems,
                                usecases::ItemNumGetter, usecases::ItemLimitCountGetter,
                                usecases::DetailEntryModelCreator, screens::StatusDetailAssetPreloader>()
            .Cached();
        favorites = New<Favorites>();
        bindings.Bind<remote::UserRemoteLogic>().Instance(Ptr<remote::UserRemoteLogic>(favorites));
        bindings.Install<data::MasterAccessorInstaller>();
        bindings.Install<CommonInstaller>();

        home = New<Home>();
        home->View()->GetSceneObject()->SetParent(canvas, false);
        data::UserManager::GetInstance()->Parameter.emplace();
        routes = container->Resolve<screens::ICommonWireFrame>();
    }
    ~CommonWindows() override { data::UserManager::Destroy(); }

    // The answer of a window in which somebody acts.
    template <class T>
    T Answer(Task<T> task, const std::function<void()>& act) {
        player.Wait(0.5f);
        act();
        player.WaitFor("the end", [&] { return task.IsCompleted(); });
        return task.GetResult();
    }
    static data::ObtainItemEntryModel Coins(int64_t count) {
        return {count, std::make_shared<data::ItemDetailEntryModel>("coin", data::EnumItemType::Coin, "Coins",
                                                                    "They shine.", "Item_02_000000",
                                                                    std::make_shared<Owned>())};
    }
    static std::shared_ptr<data::CharacterDetailEntryModel> Witch() {
        auto witch = std::make_shared<data::CharacterDetailEntryModel>();
        data::Character row;
        row.CharacterId = "witch";
        row.ModelName = "character_PearlWitch";
        row.Rarity = 3;
        data::Master<data::CharacterMasterData>().SetAll({row});
        witch->CharacterVariant = {"witch", EnumElementType::Blue, false};
        witch->UniqueCharacterId = "w1";
        witch->Rank = 3;
        witch->Level = 12;
        witch->MaxLevel = 30;
        return witch;
    }

    Ref<Container> container = New<Container>("Test");
    Ref<ui::StageLayers> layers;
    Ref<Favorites> favorites;
    Ref<ui::RZUIViewController> home;
    Ptr<screens::ICommonWireFrame> routes;
};

TEST_F(CommonWindows, WhatWasObtainedIsListedAndEachThingHasItsDetail) {
    const auto closed = routes->ToCommonItemObtain(home, {Coins(250), Coins(3)}, {.isOverCapacity = true});
    player.WaitToSee("250");
    player.TakePicture("build/pictures/obtained.png");
    player.Tap("250");
    player.WaitToSee("They shine.");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/item.png");
    player.PressBack();
    player.WaitFor("the list", [&] { return !player.Sees("They shine."); });
    player.Wait(0.5f);
    player.Tap("OK");
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(CommonWindows, WhatWasObtainedComesOneAfterTheOtherUnlessThePlayerIsInAHurry) {
    std::vector<data::ObtainItemEntryModel> finds{{10, Witch()}};
    for (int count = 11; count < 19; ++count) finds.push_back(Coins(count));
    const auto countSeen = [&] {
        return std::ranges::count_if(
            finds, [&](const auto& find) { return player.Sees(std::to_string(find.ItemCount)); });
    };
    const auto closed = routes->ToCommonItemObtain(home, finds, {});
    player.WaitToSee("11");
    EXPECT_LT(countSeen(), 5);
    player.TapAt({540, 60});
    player.Wait(0.1f);
    EXPECT_EQ(countSeen(), 9);
    player.Wait(0.5f);
    player.TakePicture("build/pictures/obtained_nine.png");
}

TEST_F(CommonWindows, ANewCharacterIsShownBeforeTheListGoesOn) {
    const auto effects = std::make_shared<data::ExplorerGetEffectModel>(
        data::ExplorerGetEffectModel::Ids{"witch"}, data::ExplorerGetEffectModel::Ids{},
        data::ExplorerGetEffectModel::Ranks{}, data::ExplorerGetEffectModel::Ranks{});
    const auto closed =
        routes->ToCommonItemObtain(home, {{1, Witch()}, Coins(250)}, {.effectModel = effects});
    player.Wait(3);
    player.TakePicture("build/pictures/new_character.png");
    EXPECT_FALSE(player.Sees("250"));
    EXPECT_FALSE(closed.IsCompleted());
}

TEST_F(CommonWindows, TheCardOfEachNewOneWaitsForThePlayer) {
    using Model = data::ExplorerGetEffectModel;
    const auto effects =
        std::make_shared<Model>(Model::Ids{"witch", "fox"}, Model::Ids{}, Model::Ranks{}, Model::Ranks{});
    const auto witch = Witch(), fox = Witch();
    fox->CharacterVariant.MasterId = "fox";
    auto& rows = data::Master<data::CharacterMasterData>();
    auto row = *rows.Get("witch");
    row.CharacterId = "fox";
    rows.SetAll({*rows.Get("witch"), row});
    const auto closed = routes->ToCommonItemObtain(
        home, {{1, witch}, {1, fox}, Coins(248), Coins(249), Coins(250)}, {.effectModel = effects});
    for (int card = 0; card < 2; ++card) {
        player.Wait(4);
        EXPECT_FALSE(player.Sees("250")) << card;
        player.PressBack();
        if (card == 0) continue;
        player.WaitFor("the list", [&] { return player.CanTap("skipButton"); });
        player.Tap("skipButton");
    }
    player.WaitFor(
        "the end of the list", [&] { return player.Sees("250") && player.CanTap("OK"); }, 20);
    player.Wait(0.5f);
    player.TakePicture("build/pictures/obtained_new.png");
    for (const auto& cell : FindAll<ui::UICmnItemListCell>())
        EXPECT_EQ(cell->GetTransform()->LocalScale(), Vector3::One) << "what came in a hurry is seen, too";
    player.Tap("OK");
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(CommonWindows, TheServerHearsOfAHeartOnceTheWindowCloses) {
    const auto witch = Witch();
    const auto tapHeart = [&](int times) {
        const auto result = Answer(routes->ToStatusDetail(home, witch, false, false), [&] {
            player.Wait(1);  // it opens
            player.TakePicture("build/pictures/status.png");
            for (int i = 0; i < times; ++i) player.Tap("favorite");
            player.Wait(0.5f);
            player.PressBack();
        });
        return result && result->IsFavorite;
    };
    EXPECT_TRUE(tapHeart(1));
    EXPECT_EQ(favorites->told, "+w1");
    EXPECT_TRUE(tapHeart(2));
    EXPECT_EQ(favorites->told, "+w1");
    EXPECT_FALSE(tapHeart(1));
    EXPECT_EQ(favorites->told, "+w1-w1");
}

TEST_F(CommonWindows, TheListOfRanksNamesTheSkills) {
    const auto release = New<test::ReleaseFolder>();
    release->LoadTables("content/master");
    const auto texts = container->Resolve<data::MstTexts>();
    Localization::SetTextMaster(texts.Get());
    const auto forget = OnRelease([] { Localization::SetTextMaster(nullptr); });
    const auto piper = std::make_shared<data::CharacterDetailEntryModel>();
    piper->CharacterVariant = {"CH_ReedPiper", EnumElementType::Green, false};
    const auto closed = routes->ToRankList(home, piper);
    player.WaitToSee("Stronger skill: Mending Tune +");
    player.TakePicture("build/pictures/rank_list.png");
    EXPECT_TRUE(player.Sees("Leader skill: Full Galley"));
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(CommonWindows, DiamondsAreSpentOnlyByAYesOfWhoeverHasThem) {
    auto& owned = *data::UserManager::GetInstance()->Parameter;
    owned.FreeDiamond = 40;
    owned.PaidDiamond = 30;
    const auto ask = [&](int64_t cost, const std::function<void()>& act) {
        return Answer(routes->ToDiamondUseWindow(home, cost, "New opponents?"), act);
    };
    EXPECT_TRUE(ask(50, [&] {
        player.TakePicture("build/pictures/diamonds.png");
        EXPECT_TRUE(player.Sees("beforeFree"));
        player.Tap("Yes");
    }));
    EXPECT_FALSE(ask(50, [&] { player.Tap("Refuse"); }));
    EXPECT_FALSE(ask(100, [&] {
        player.Tap("Yes");
        player.Wait(0.5f);
        player.PressBack();  // no shop either
        player.Wait(0.5f);
        player.Tap("Refuse");
    }));
}

TEST_F(CommonWindows, TheGuideToAdvertisementsKnowsWhetherToComeAgain) {
    const auto ask = [&](int ticks) {
        return Answer(routes->ToAdSkipGuide(home, {}, {}), [&] {
            for (int i = 0; i < ticks; ++i) player.Tap("checkBox");
            player.TakePicture("build/pictures/ad_skip.png");
            player.PressBack();
        });
    };
    EXPECT_FALSE(ask(0));
    EXPECT_TRUE(ask(1));
    EXPECT_FALSE(ask(2));
}

TEST_F(CommonWindows, AFriendshipsRiseGoesByItself) {
    const auto shown = routes->ShowFriendshipRankUp(home, Ptr<ui::StageLayers>(layers), "Ada", 4, 5);
    player.WaitFor("the end", [&] { return shown.IsCompleted(); });
}

}  // namespace
}  // namespace game::scenes
