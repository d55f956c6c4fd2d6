#include <gtest/gtest.h>

#include <limits>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserManager.h"
#include "net/storage/UserDataRepository.h"
#include "platform/container/Container.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"

namespace game::usecases {
namespace {

using data::EnumItemType;

struct Habits final : Object, Implements<ICharacterHabitGetter, IOrnamentHabitGetter> {
    data::HabitResult GetHabit(const std::string& id, const std::string&) override {
        return {"home of " + id};
    }
};

class ItemsTest : public testing::Test {
protected:
    ItemsTest() {
        using namespace data;
        Master<CharacterMasterData>().SetAll(
            {{.CharacterId = "wolf", .ElementType = 1, .Rarity = 1, .ModelName = "grey"}});
        Master<ItemMasterData>().SetAll({{.ItemType = EnumItemType::FreeDiamond, .Id = "free"},
                                         {.ItemType = EnumItemType::PaidDiamond, .Id = "paid"},
                                         {.ItemType = EnumItemType::Coin, .Id = "coin", .IconId = "gold"},
                                         {.Id = "rope"}});
        UserManager::GetInstance()->Parameter =
            UserParameter{.FreeDiamond = 3, .PaidDiamond = 4, .Money = 50};
        UserDataManager::GetInstance()->UserCharacterData.SetInterface(
            New<net::UserDataRepository<UserCharacterData, UserCharacter>>());
        Bind<MstCharacters, MstOrnaments, MstItems, MstMaxLevels, MstVignetteDeliveryParameters, MstConst,
             UserItems, UserCharacters, UserOrnaments, ItemIconNameGetter, ItemLimitCountGetter,
             DetailEntryModelCreator, DisplayObtainInfoTranslator>();
        _container->BindWithInterfaces<ItemNumGetter>().Cached();
        _container->BindWithInterfaces<Habits>().Cached();
    }
    ~ItemsTest() override {
        data::UserManager::Destroy();
        data::UserDataManager::Destroy();
        data::MasterDataManager::Destroy();
    }
    template <class... T>
    void Bind() {
        (_container->Bind<T>().Cached(), ...);
    }

    Ref<Container> _container = New<Container>("Test");
};

TEST_F(ItemsTest, CountsComeFromTheWalletOrTheBag) {
    const auto counts = _container->Resolve<ItemNumGetter>();
    const auto ropes = counts->Create("rope");
    EXPECT_EQ(ropes->Num(), 0);
    _container->Resolve<data::UserItems>()->AddAndUpdate(data::UserItem("rope", "1", 7));
    const std::pair<const char*, int64_t> cases[] = {
        {"free", 7}, {"paid", 7}, {"coin", 50}, {"rope", 7}, {"unknown", 0}};
    for (const auto& [id, count] : cases) EXPECT_EQ(counts->GetItemNum(id), count) << id;
    EXPECT_EQ(ropes->Num(), 7);

    const auto limits = _container->Resolve<ItemLimitCountGetter>();
    EXPECT_EQ(limits->GetLimitCount(EnumItemType::Coin), 0);
    EXPECT_EQ(limits->GetLimitCount(data::PriceType::Ad), std::numeric_limits<int64_t>::max());
}

TEST_F(ItemsTest, WhatWasObtainedIsShownAsThePlayerHasIt) {
    _container->Resolve<data::UserCharacters>()->Add(
        {.Id = "1", .CharacterId = "wolf", .Rank = 2, .Level = 9});
    const auto translator = _container->Resolve<DisplayObtainInfoTranslator>();
    const DisplayObtainInfoTranslator::Infos infos = {
        {.ItemType = EnumItemType::Coin, .MasterId = "coin", .ItemNum = 250},
        {.ItemType = EnumItemType::Character, .MasterId = "wolf", .ItemNum = 5, .UniqueId = "1"},
        {.ItemType = EnumItemType::Character, .MasterId = "wolf"},
        {.MasterId = "of no type"}};
    const auto entries = translator->TranslateToObtainItemEntryModels(infos);
    const auto icons = translator->TranslateToUIPlacementIconModels(infos);
    ASSERT_EQ(entries.size(), 4u);
    EXPECT_EQ(entries[0]->ItemCount, 250);
    EXPECT_EQ(icons[0]->Amount, 250);
    EXPECT_EQ(icons[0]->IconName, "gold");
    EXPECT_EQ(entries[1]->ItemCount, 1);
    EXPECT_EQ(entries[1]->Level(), 9);
    EXPECT_EQ(entries[1]->Character()->Habit.HabitText, "home of wolf");
    EXPECT_EQ(icons[1]->UniqueId, "1");
    EXPECT_EQ(entries[2]->Level(), 1);
    EXPECT_EQ(entries[2]->ElementType(), EnumElementType::Green);
    EXPECT_EQ(icons[2]->IconName, "grey");
    EXPECT_FALSE(entries[3] || icons[3]);
}

}  // namespace
}  // namespace game::usecases
