#include "platform/sdk/Ads.h"
#include "platform/sdk/Sdk.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/ads/AdvertisingCore.h"

namespace game::usecases {
namespace {

struct Habitats final : Object, Implements<ICharacterHabitGetter, IOrnamentHabitGetter> {
    data::HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

// Asks the server, which may be out of reach.
struct AdShop final : Object, Implements<IMarketplaceObtainExecutor> {
    std::string asked;
    bool isReachable = false;

    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption, CancellationToken) override {
        throw NotSupportedException();
    }
    Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption option,
                                                   CancellationToken) override {
        if (!isReachable) throw SocketException("No connection");
        asked += option.ShopProductId + (option.VerificationId.empty() ? "?" : "") + " ";
        co_return MarketplaceObtainResult{.UserParameter = data::UserParameter{.Money = 90},
                                          .AddPresentNum = 2,
                                          .UserItem = data::UserItem("rope", "1", 9)};
    }
};

class AdvertisingTest : public UseCaseStage {
protected:
    AdvertisingTest() {
        Sdk<IAds>::Set(_ads);
        _files->Register<IAAUnreceivedRewardsDataList>("list");
        _files->Register<IAAUnreceivedRewardsData>("old");
        _container->BindWithInterfaces<Habitats, AdShop, ItemNumGetter>().Cached();
        Bind<remote::IaaRemoteLogic, ExplorerGetEffectModelCreator, GrantReceiver, ItemIconNameGetter,
             DetailEntryModelCreator, DisplayObtainInfoTranslator, UnreceivedRewardsStorage,
             net::LocalDataSaveAndLoader<IAAUnreceivedRewardsData>, IAARestoreShopRewards>();
        _core = SceneObject::Create("ads")->AddComponent<AdvertisingCore>();
        _container->InjectNow(_core);
    }
    ~AdvertisingTest() override {
        Destroy(_core->GetSceneObject());
        Sdk<IAds>::Set(nullptr);
    }
    Task<services::SSVVerificationData> Watch(std::string productId) {
        return _core->ShowRewardAd({"Shop", productId}, "player", productId, EnumAdRewardType::Shop,
                                   {{IAAUnreceivedRewardsData::ShopProductId, productId}}, {});
    }

    Ref<LocalAds> _ads = New<LocalAds>();
    Ptr<AdvertisingCore> _core;
};

TEST_F(AdvertisingTest, ARewardThatTheConnectionHasLostComesAtTheNextStart) {
    const auto restore = Get<IAARestoreShopRewards>();
    EXPECT_FALSE(test::Await(restore->Restore({})).Entries);
    test::Await(_core->InitializeAndLoadAd("player"));
    EXPECT_FALSE(test::Await(Watch("lantern")).VerificationId.empty());
    EXPECT_EQ(Get<Surroundings>()->music, "calm");

    const auto before = Everything();
    test::FailureOf(restore->Restore({}));
    EXPECT_EQ(Everything(), before);

    Get<AdShop>()->isReachable = true;
    Get<Analytics>()->told.clear();
    EXPECT_EQ(test::Await(restore->Restore({})).AddPresentNum, 2);
    EXPECT_EQ(test::Await(restore->Restore({})).AddPresentNum, 0);
    EXPECT_EQ(Get<AdShop>()->asked, "lantern ");
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 90);
    EXPECT_EQ(Get<data::UserItems>()->GetByItemId("rope")->ItemNum, 9);
    EXPECT_EQ(Get<Analytics>()->told, "assets shop coins:50-90 ");
}

TEST_F(AdvertisingTest, EachPlatformHasAnAdUnitOfItsOwn) {
    EXPECT_EQ(_core->GetAdUnit(), "development-rewarded-android");
}

TEST_F(AdvertisingTest, AnEntryThatNamesNoProductIsDropped) {
    Get<UnreceivedRewardsStorage>()->Edit([](auto& list) {
        list.SetUnreceivedRewardsData(EnumAdRewardType::Clue, {});
        list.SetUnreceivedRewardsData(EnumAdRewardType::Shop, {.VerificationId = "1"});
    });
    EXPECT_FALSE(test::Await(Get<IAARestoreShopRewards>()->Restore({})).Entries);
    const auto list = Get<UnreceivedRewardsStorage>()->Load();
    EXPECT_FALSE(list.HasUnreceivedRewardsData(EnumAdRewardType::Shop));
    EXPECT_TRUE(list.HasUnreceivedRewardsData(EnumAdRewardType::Clue));
}

TEST_F(AdvertisingTest, WithoutAnAdThePlayerCanTryAgain) {
    _ads->hasAds = false;
    test::FailureOf(_core->InitializeAndLoadAd("player"));
    test::FailureOf(Watch("lantern"));
    EXPECT_TRUE(Get<Analytics>()->told.starts_with("ad:"));
    EXPECT_FALSE(Get<UnreceivedRewardsStorage>()->IsExist());

    _ads->hasAds = true;
    test::Await(Watch("lantern"));
    test::Await(Watch("rope"));  // which needs another ad
    EXPECT_EQ(Get<UnreceivedRewardsStorage>()->Load()._unreceivedRewardsDatas.size(), 1u);

    test::Await(_core->InitializeAndLoadAd("player"));
    _ads->isExpired = true;
    test::FailureOf(Watch("lantern"));
    _ads->isExpired = false;
    test::Await(Watch("lantern"));
}

}  // namespace
}  // namespace game::usecases
