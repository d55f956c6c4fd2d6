#include "data/user/UserQuickDigs.h"
#include "net/api/ServerErrors.h"
#include "remote/account/GameRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/billing/LocalStore.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/Items.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/shop/MarketplaceItemCreator.h"
#include "usecases/shop/MarketplaceListUseCase.h"
#include "usecases/shop/MarketplaceModule.h"
#include "usecases/shop/ShopCoreModule.h"

namespace game::usecases {
namespace {

using namespace data;

struct Bank final : Object, Implements<services::IProviderPurchasingModule, services::IPurchaseAnalyzer> {
    Ref<services::IStore> BuildPurchasingModule() override { return store; }
    void RequestShopView() override {}
    void RequestPurchase(const std::string& id, double, const std::string&, int paidAmount, bool,
                         bool) override {
        reported += id + ":" + std::to_string(paidAmount) + " ";
    }
    Ref<services::LocalStore> store = New<services::LocalStore>();
    std::string reported;
};
struct Nowhere final : Object, Implements<ICharacterHabitGetter, IOrnamentHabitGetter> {
    HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

const DateTime c_before(2025, 6, 1), c_after(2025, 7, 1), c_past(2025, 6, 10);

ShopProduct Ware(const char* id, EnumCostType cost, int price = 0) {
    ShopProduct ware;
    ware.Id = id;
    ware.CostType = cost;
    ware.CostValue = price;
    ware.LimitSaleType = EnumLimitSaleType::None;
    ware.ConditionSaleType = EnumConditionSaleType::None;
    ware.StartAt = c_before;
    ware.EndAt = c_after;
    return ware;
}
ShopProduct ForMoney(const char* id, const char* storeId) {
    auto ware = Ware(id, EnumCostType::Money);
    ware.MstStoreProductId = ware.ProductId = storeId;
    return ware;
}

// A shop with packs, diamonds and passes, and two stands that trade.
class Marketplace : public UseCaseStage {
protected:
    Marketplace() {
        Master<StoreProductMasterData>().SetAll({{.Id = "1", .ProductIdAndroid = "gems"}});
        Master<ItemMasterData>().SetAll({{.Id = "rope"},
                                         {.ItemType = EnumItemType::Coin, .Id = "Item_02_coin"},
                                         {.ItemType = EnumItemType::PaidDiamond, .Id = "Item_01_paid_dia"}});
        Master<ConstMasterData>().SetAll({{"INVENTORY_CHARACTER_EXTENSION_SHOP_PROD_ENABLE", "1"},
                                          {"INVENTORY_EXTENSION_PURCHASABLE_COUNT", "2"},
                                          {"CHARACTER_INVENTORY_LIMIT", "100"}});
        Bind<remote::ShopRemoteLogic, remote::TradeRemoteLogic, remote::GameRemoteLogic, MstStoreProducts>();
        _container->Bind<UserManager>().Instance(UserManager::GetInstance());
        _market
            ->BindWithInterfaces<Bank, Nowhere, ItemNumGetter, DetailEntryModelCreator,
                                 MarketplaceItemCreator, ShopCoreModule, MarketplaceModule,
                                 MarketplaceConsumptionChecker, MarketplaceListUseCase>()
            .Cached();
        packs.ShopProducts = {Ware("rest", EnumCostType::FreeDiamond, 30), ForMoney("unknown", "nobody's"),
                              ForMoney("chest", "gems")};
        diamonds.ShopProducts = {ForMoney("ten", "gems")};
        rope.TradeProducts = {
            {.TradeId = "kite", .PurchasableAmount = 1, .CostItemId = "rope", .CostValue = 5}};
    }
    void Open() { test::Await(Module()->Initialize({packs, diamonds, passes}, {rope}, nullptr, {})); }
    Ptr<MarketplaceModule> Module() { return Keep<MarketplaceModule>(); }
    template <class T>
    Ptr<T> Keep() {
        const auto object = _market->Resolve<T>();  // the container owns it
        return object;
    }
    std::string Wares(const IMarketplaceGetter::Menu& menu) {
        std::string ids;
        for (const auto& item : Module()->FetchCurrent(menu.value()))
            ids += item.MarketplaceItem.MarketplaceItemId + (item.CanObtain ? " " : "! ");
        return ids;
    }
    // What the server is asked for when the player buys this.
    std::string Buy(const std::string& id) {
        _server->TakeRequests();
        const auto option = MarketplaceObtainOption::Create(Module()->Get(id).value());
        const auto failure = test::Await(
            wait::Outcome(wait::WithoutResult(Keep<MarketplaceListUseCase>()->Obtain(option, {}))));
        return _server->TakeRequests() + (failure ? " " + MessageOf(failure) : "");
    }

    Ref<Container> _market = New<Container>("Market", _container);
    Shop packs{EnumShopCategoryType::Pack, "f001"};
    Shop diamonds{EnumShopCategoryType::Diamond, "f002"};
    Shop passes{EnumShopCategoryType::Pass, "f003"};
    Trade rope{.Id = "t1", .StartAt = c_before, .EndAt = c_after};
};

TEST_F(Marketplace, ShowsWhatCanBeHadNow) {
    const auto change = [](ShopProduct ware, auto edit) {
        edit(ware);
        return ware;
    };
    const auto plain = Ware("w", EnumCostType::Coin, 5);
    const std::pair<ShopProduct, const char*> cases[] = {
        {plain, "w "},
        {change(plain, [](auto& w) { w.EndAt = c_past; }), ""},
        {change(plain, [](auto& w) { w.StartAt = c_after; }), ""},
        {change(plain, [](auto& w) { w.PurchasableAmount = w.PurchaseCount = 1; }), ""},
        {change(plain,
                [](auto& w) {
                    w.LimitSaleType = EnumLimitSaleType::Day;  // there is more tomorrow
                    w.LimitSaleAmountValue = w.PurchaseCount = 2;
                }),
         "w! "},
        {change(plain, [](auto& w) { w.ConditionSaleType = EnumConditionSaleType::ArrivalArea; }), ""},
        {change(plain,
                [](auto& w) {
                    w.ConditionSaleType = EnumConditionSaleType::Comeback;
                    w.ClosedAt = c_past;
                }),
         ""},
        {change(plain,
                [](auto& w) {
                    w.StartAt = c_after;  // doesn't matter for a pass
                    w.ShopProductPasses = {{.RepurchasableAt = c_after}};
                }),
         "w! "},
    };
    Open();
    for (const auto& [ware, seen] : cases) {
        diamonds.ShopProducts = {ware};
        Module()->RegisterShopItem({diamonds});
        EXPECT_EQ(Wares(Module()->GetDiamondMenu()), seen);
    }
}

TEST_F(Marketplace, SellsForMoneyOnlyWhatTheStoreKnows) {
    Open();
    EXPECT_EQ(Wares(Module()->GetPackMenu()), "rest chest shop_chara_extension ten ");
    EXPECT_EQ(Module()->Get("chest")->MarketplaceItem.PriceValue.PriceForStore, "¥160");
}

TEST_F(Marketplace, AsksForEachKindOfPriceElsewhere) {
    UserManager::GetInstance()->Parameter->FreeDiamond = 40;
    _server->answers["/api/shop/purchase-with-resource"] = R"({"UserParameter":{"FreeDiamond":10}})";
    _server->answers["/api/trade/purchase"] =
        R"({"UserParameter":{"Money":1},"UserItem":{"Id":"1","ItemId":"rope","ItemNum":2}})";
    _server->answers["/api/shop/prepare-purchase"] =
        R"({"UserStoreAllowance":{"ProductId":"gems","OprProductId":"chest"}})";
    _server->answers["/api/shop/purchase"] = R"({"UserParameter":{"PaidDiamond":60},"OprProductId":"chest"})";
    Open();
    EXPECT_EQ(Buy("rest"), R"(/api/shop/purchase-with-resource 0 {"oprProductId":"rest"})");
    EXPECT_EQ(UserManager::GetInstance()->Parameter->FreeDiamond, 10);
    EXPECT_EQ(Buy("kite"), R"(/api/trade/purchase 0 {"oprTradeProductId":"kite"})");
    EXPECT_EQ(UserItems().GetByItemId("rope")->ItemNum, 2);
    EXPECT_EQ(Buy("chest").find("/api/shop/prepare-purchase"), 0u);
    EXPECT_EQ(UserManager::GetInstance()->Parameter->PaidDiamond, 60);
    EXPECT_EQ(Keep<Bank>()->reported, "chest:0 ");
}

TEST_F(Marketplace, AsksNobodyForWhatWaitsForApproval) {
    _server->answers["/api/shop/prepare-purchase"] =
        R"({"UserStoreAllowance":{"ProductId":"gems","OprProductId":"chest"}})";
    Open();
    Keep<Bank>()->store->outcome = services::StoreOutcome::Deferred;
    EXPECT_NE(Buy("chest"), "");
    EXPECT_TRUE(Keep<ShopCoreModule>()->HasPurchasedProductDeferred());
    EXPECT_EQ(Buy("chest"), " product id gems is deferred.");
    EXPECT_EQ(UserManager::GetInstance()->Parameter->Money, 50);
}

TEST_F(Marketplace, TheNewestShopsAreThoseOfAPurchaseThatIsGrantedAtTheStart) {
    _server->answers["/api/shop/purchase"] =
        R"({"UserParameter":{},"OprProductId":"ten","Shops":[{"ShopCategoryType":1,"Id":"f002","ShopProducts":
            [{"Id":"ten","PaidAmount":10,"CostType":4,"LimitSaleType":0,"EndAt":"2025-07-01T00:00:00"}]}]})";
    const auto bank = Keep<Bank>();
    struct Deaf final : Object, Implements<services::IStoreListener> {
        void OnInitialized() override {}
        void OnInitializeFailed(services::InitializationFailureReason, const std::string&) override {}
        void ProcessPurchase(const services::StoreItem&) override {}
        void OnPurchaseFailed(const services::StoreItem&, services::PurchaseFailureReason,
                              const std::string&) override {}
        void OnPurchaseDeferred(const services::StoreItem&) override {}
    };
    const auto closedGame = New<Deaf>();
    bank->store->Initialize(closedGame, {"gems"});
    bank->store->InitiatePurchase("gems");
    FrameLoop::RunFrames(2);

    Open();
    EXPECT_EQ(bank->reported, "ten:10 ");
    EXPECT_FALSE(Module()->GetPackMenu());
    EXPECT_EQ(Wares(Module()->GetDiamondMenu()), "ten ");
}

TEST_F(Marketplace, AStandIsOpenWhileItsTimeAndSomethingToPayWithLast) {
    rope.IsHideWithoutItem = true;
    Open();
    const auto list = Keep<MarketplaceListUseCase>();
    EXPECT_FALSE(list->CurrentMarketplaceIgnoreEndAtModel());
    EXPECT_EQ(list->CurrentMarketplace()->Id, "f001");
    list->ChangeMenu(Module()->GetTradeMenu());
    EXPECT_EQ(list->CurrentMarketplace()->Id, "t1");

    UserItems().AddAndUpdate(UserItem("rope", "1", 0));
    EXPECT_EQ(list->CurrentMarketplace()->Id, "f001");
    EXPECT_EQ(list->CurrentMarketplaceIgnoreEndAtModel()->Id, "t1");

    UserItems().AddAndUpdate(UserItem("rope", "1", 7));
    EXPECT_EQ(list->CurrentMarketplace()->Id, "t1");
    Get<test::StandingClock>()->now = c_after + TimeSpan::FromDays(1);
    EXPECT_EQ(Module()->GetTradeMenu("t1")->Id, "f001");
}

TEST_F(Marketplace, PassesTellWhatComesOnWhichDay) {
    auto pass = Ware("p", EnumCostType::None);
    pass.PaidAmount = 500;
    pass.ShopProductItems = {{.ItemType = EnumItemType::PaidDiamond, .ItemNum = 100}};
    pass.ShopProductPasses = {
        {.ShopProductPassItems = {{.ItemType = EnumItemType::Coin, .Day = 0, .ItemNum = 1},
                                  {.ItemType = EnumItemType::Coin, .Day = 1, .ItemNum = 2}},
         .IsQuickDigPass = true}};
    passes.ShopProducts = {pass};
    Open();
    const auto item = Module()->Get("p")->MarketplaceItem;
    const auto counts = [](const auto& entries) {
        std::string all;
        for (const auto& entry : entries) all += std::to_string(entry.ItemCount) + entry.MasterId() + " ";
        return all;
    };
    EXPECT_EQ(counts(item.Rewards), "500Item_01_paid_dia ");
    EXPECT_EQ(item.PassItemsFirstDay->back().MasterId(), "QUICK_DIG_PASS_DUMMY");
    EXPECT_EQ(item.PassItemsFirstDay->size(), 2u);
    EXPECT_EQ(item.PassItemsEveryDay->size(), 1u);
    EXPECT_TRUE(Module()->ExistsFreePass());
}

TEST_F(Marketplace, MoreRoomCanBeBoughtUpToALimit) {
    _server->answers["/api/shop/purchase-inventory"] =
        R"({"UserParameter":{"CharacterExtensionPurchasedCount":2}})";
    Open();
    EXPECT_TRUE(Module()->Get("shop_chara_extension")->CanObtain);
    test::Await(Keep<MarketplaceListUseCase>()->ExtendInventory(EnumPurchaseInventoryType::Character, {}));
    EXPECT_FALSE(Module()->Get("shop_chara_extension")->CanObtain);
    Bind<MarketplaceInventoryObtainConfirmUseCase>();
    const auto room = Get<MarketplaceInventoryObtainConfirmUseCase>();
    EXPECT_EQ(room->GetCurrentInventoryCount(EnumPurchaseInventoryType::Character), 140);
    EXPECT_EQ(room->GetMaxInventoryCount(EnumPurchaseInventoryType::Character), 140);
}

TEST_F(Marketplace, FreeDiamondsCountBesideThePaidOnes) {
    UserManager::GetInstance()->Parameter = UserParameter{.FreeDiamond = 30, .PaidDiamond = 20, .Money = 5};
    const auto can = [this](PriceType type, int64_t cost) {
        UserMarketplaceItemModel item;
        item.MarketplaceItem.PriceValue = {cost, type, "rope"};
        return Keep<MarketplaceConsumptionChecker>()->CanConsume(item);
    };
    EXPECT_TRUE(can(PriceType::FreeDiamond, 50));
    EXPECT_FALSE(can(PriceType::PaidDiamond, 30));
    EXPECT_FALSE(can(PriceType::Coin, 6));
    EXPECT_TRUE(can(PriceType::Item, 7));
    EXPECT_FALSE(can(PriceType::Item, 8));
}

}  // namespace
}  // namespace game::usecases
