#include "screens/marketplace/MarketplaceItemViewModelCreator.h"

#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/Items.h"
#include "usecases/settings/AgeUseCases.h"

namespace game::screens {
namespace {

using namespace data;

const DateTimeOffset c_before(DateTime(2025, 6, 1, 0, 0, 0, DateKind::Utc));
const DateTimeOffset c_after(DateTime(2025, 7, 1, 0, 0, 0, DateKind::Utc));

UserMarketplaceItemModel Product(const char* id, int priority,
                                 EnumBannerFrameType frame = EnumBannerFrameType::Small) {
    UserMarketplaceItemModel product{.CanObtain = true};
    auto& item = product.MarketplaceItem;
    item.MarketplaceItemId = item.Title = id;
    item.DisplayPriority = priority;
    item.FrameType = frame;
    item.StartDate = c_before;
    item.EndDate = c_after;
    item.PriceValue.Type = PriceType::Coin;
    return product;
}
template <class Edit>
UserMarketplaceItemModel With(UserMarketplaceItemModel product, Edit edit) {
    edit(product);
    return product;
}

class MarketplaceCards : public usecases::UseCaseStage {
protected:
    MarketplaceCards() {
        Locales::Select("en");
        test::Await(Localization::InitializeLocalization({}));
        _container->Bind<UserManager>().Instance(UserManager::GetInstance());
        Bind<MstEventHarvestFestivalItemDrop, usecases::ItemLimitCountGetter, usecases::PaymentDisableChecker,
             MarketplaceItemViewModelCreator>();
    }
    Ref<MarketplaceItemViewModelCreator> Creator() { return Get<MarketplaceItemViewModelCreator>(); }
    // Rows in the order of the screen: "a b | c".
    std::string Rows(const MarketplaceItemViewModelCreator::Products& products) {
        std::string rows;
        for (const auto& section : Creator()->CreateViewModelMapping(products)) {
            for (const auto& row : section) {
                if (!rows.empty()) rows += "| ";
                for (const auto& product : row) rows += product.MarketplaceItem.Title + " ";
            }
        }
        return rows;
    }
    MarketplaceItemViewModel Card(const UserMarketplaceItemModel& product,
                                  MarketplaceType menu = MarketplaceType::Shop) {
        const auto creator = Creator();
        MarketplaceModel model;
        model.Type = menu;
        const auto screen =
            creator->CreateViewModelFromMapping(model, creator->CreateViewModelMapping({product}), {product});
        return std::get<MarketplaceItemGroupViewModel>(screen.ContentsBySection.at(0).at(0)).Items.at(0);
    }
};

TEST_F(MarketplaceCards, StandInRowsTheSoldOnesLast) {
    const auto soldOut = [](auto& product) {
        product.CanObtain = false;
        product.MarketplaceItem.IsForceVisible = true;
    };
    const auto large = Product("L", 5, EnumBannerFrameType::Large);
    EXPECT_EQ(
        Rows({Product("a", 1), Product("b", 9), large, Product("c", 4), Product("d", 3), Product("e", 2)}),
        "b | L | c d e | a ");
    EXPECT_EQ(Rows({With(Product("gone", 9), soldOut), Product("a", 1)}), "a gone ");
    EXPECT_EQ(
        Rows({With(Product("second", 9), [](auto& product) { product.MarketplaceItem.SectionIndex = 1; }),
              Product("first", 1)}),
        "first | second ");
}

TEST_F(MarketplaceCards, SomeProductsHideOthers) {
    const auto more = With(Product("more", 1), [](auto& product) {
        product.MarketplaceItem.ConditionSaleType = EnumConditionSaleType::IncreaseDiamond;
        product.MarketplaceItem.ConditionSaleValue = "ten";
    });
    EXPECT_EQ(Rows({Product("ten", 5), more}), "more ");

    const auto pass = [](const char* id) {
        return With(Product(id, 1),
                    [](auto& product) { product.MarketplaceItem.PassItemsFirstDay.emplace(); });
    };
    Master<ConstMasterData>().SetAll({{"QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID_OLD", "old"},
                                      {"QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID", "new"}});
    const auto running = With(pass("old"), [](auto& product) {
        product.CanObtain = false;
        product.MarketplaceItem.IsForceVisible = true;
    });
    EXPECT_EQ(Rows({pass("old"), pass("new")}), "new ");
    EXPECT_EQ(Rows({running, pass("new")}), "old ");
    EXPECT_EQ(Rows({With(pass("late"), [](auto& product) { product.MarketplaceItem.EndDate = c_before; })}),
              "");
}

TEST_F(MarketplaceCards, NothingIsSoldForMoneyOncePaymentsAreOff) {
    const auto forMoney = With(Product("chest", 2), [](auto& product) {
        product.MarketplaceItem.PriceValue.Type = PriceType::Money;
    });
    EXPECT_EQ(Rows({forMoney, Product("a", 1)}), "chest a ");
    Master<ConstMasterData>().SetAll({{"PAYMENT_DISABLE_DATE", "2025-06-01T00:00:00Z"}});
    EXPECT_EQ(Rows({forMoney, Product("a", 1)}), "a ");
}

TEST_F(MarketplaceCards, TellWhatIsLeftAndWhatTheyCost) {
    const auto price = [](int64_t cost) {
        return [cost](auto& product) {
            product.MarketplaceItem.PriceValue =
                PriceValue::CreateItemCoinType(cost, PriceType::Coin, "c", "c");
        };
    };
    EXPECT_TRUE(Card(With(Product("a", 1), price(50))).PriceText.ends_with("50"));
    EXPECT_FALSE(Card(With(Product("a", 1), price(51))).PriceText.ends_with("51")) << "it is red";

    const auto limited = With(Product("a", 1), [](auto& product) {
        product.MarketplaceItem.LimitSaleType = EnumLimitSaleType::Day;
        product.MarketplaceItem.LimitSaleDateValue = 1;
        product.MarketplaceItem.LimitSaleAmountValue = 3;
        product.MarketplaceItem.PurchaseCount = 1;
    });
    EXPECT_EQ(Card(limited).SaleLimitText, "3 a day");
    EXPECT_EQ(Card(limited).ConditionText, "2 left");
    EXPECT_TRUE(Card(Product("a", 1)).ConditionText.empty()) << "there is no limit";

    const auto comesBack = With(limited, [](auto& product) {
        product.CanObtain = false;
        product.MarketplaceItem.PurchaseCount = 3;
        product.MarketplaceItem.RepurchasableAt = c_after - TimeSpan::FromDays(10);
    });
    EXPECT_TRUE(Card(comesBack).IsSoldOut);
    EXPECT_TRUE(Card(comesBack).ConditionText.empty());
    EXPECT_FALSE(Card(comesBack).RepurchasableAt.empty());
    EXPECT_FALSE(Card(Product("a", 1)).DateLimitText.empty());
    EXPECT_TRUE(Card(Product("a", 1), MarketplaceType::Trade).DateLimitText.empty());
}

}  // namespace
}  // namespace game::screens
