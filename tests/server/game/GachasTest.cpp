#include "server/game/Belongings.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class GachaServer : public PlayerServerTest {
protected:
    GachaServer() {
        Change([](Player& player) {
            player.Wallet.FreeDiamond = 50;
            player.Wallet.PaidDiamond = 30;
            player.Characters.clear();
            player.Items.clear();
            player.Tutorial.ConfirmedFreeTutorials = {data::EnumTutorialFree::Gacha};
        });
    }
    void Own(const char* itemId, int count) {
        Change([&](Player& player) {
            std::erase_if(player.Items, [&](const auto& item) { return item.ItemId == itemId; });
            player.Items.push_back({itemId, itemId, count});
        });
    }
    int CountOf(const char* itemId) const {
        for (const auto& item : Remembered().Items) {
            if (item.ItemId == itemId) return static_cast<int>(item.ItemNum);
        }
        return 0;
    }
    Value Draw(const std::string& button, const char* more = "") {
        return Post(
            _api, "/api/gacha/draw",
            R"({"GachaId":")" + button.substr(0, 4) + R"(","GachaButtonId":")" + button + "\"" + more + "}");
    }
};

TEST_F(GachaServer, ShellsSpeakThePlayersLanguage) {
    const auto name = [this] {
        return Get(_api, "/api/gacha/list")["gachas"].As<Value::List>()->at(0)["name"].ToText();
    };
    EXPECT_EQ(name(), "Kite Festival");
    _api->AdditionalRequestHeaders.Set("X-Language", "ja");
    EXPECT_EQ(name(), "凧まつり");
}

TEST_F(GachaServer, AShellCostsItsPriceAndItsCompanionStays) {
    const auto answer = Draw("Kite_Center");
    EXPECT_EQ(answer["drawResults"].As<Value::List>()->size(), 1u);
    const auto player = Remembered();
    ASSERT_EQ(player.Characters.size(), 1u);
    EXPECT_EQ(answer["drawResults"].As<Value::List>()->at(0)["userCharacter"]["id"].ToText(),
              player.Characters[0].Id);
    EXPECT_EQ(player.Wallet.FreeDiamond + player.Wallet.PaidDiamond, 30);

    EXPECT_ANY_THROW(Draw("Kite_Center")) << "too few diamonds are left";
    EXPECT_ANY_THROW(Draw("Kite_Right"));
    EXPECT_ANY_THROW(Draw("Kite_Center", R"(,"UseGeneralTicket":true)")) << "no ticket";
    EXPECT_ANY_THROW(Draw("Kite_Nowhere"));
    EXPECT_EQ(WriteJson(Remembered()), WriteJson(player));

    Own("Item_09_ticket", 1);
    Draw("Kite_Center", R"(,"UseGeneralTicket":true)");
    EXPECT_EQ(CountOf("Item_09_ticket"), 0);
    EXPECT_EQ(Remembered().Wallet.PaidDiamond + Remembered().Wallet.FreeDiamond, 30);
}

TEST_F(GachaServer, NobodyComesWhereThereIsNoRoom) {
    Change([](Player& player) { player.Characters.resize(200, {.CharacterId = "CH_MossHare"}); });
    EXPECT_ANY_THROW(Draw("Kite_Center"));
    EXPECT_EQ(Remembered().Wallet.AllDiamond(), 80);
    Change([](Player& player) { player.Wallet.CharacterExtensionPurchasedCount = 1; });
    Draw("Kite_Center");
}

// Whoever has a thing of his own always brings it.
TEST_F(GachaServer, WhatSomebodyBringsWaitsWhereTheShelvesAreFull) {
    Change([](Player& player) {
        player.Wallet.FreeDiamond = 100'000;
        player.Wallet.CharacterExtensionPurchasedCount = 1000;
        player.Ornaments.resize(200, {.OrnamentId = "OR_MossCushion"});
        player.Presents.clear();
    });
    const std::map<std::string, std::string> things{{"CH_PearlWitch", "OR_PearlMirror"},
                                                    {"CH_BellCaptain", "OR_SpareBell"},
                                                    {"CH_VeilCat", "OR_YarnBall"}};
    for (int i = 0; i < 40; ++i) Draw("Kite_Right");
    const auto player = Remembered();
    for (const auto& [owner, thing] : things) {
        EXPECT_EQ(std::ranges::count(player.Characters, owner, &data::UserCharacter::CharacterId),
                  std::ranges::count(player.Presents, thing, &data::UserPresent::PresentId))
            << owner;
    }
    EXPECT_EQ(player.Ornaments.size(), 200u);
}

TEST_F(GachaServer, AFreeShellComesOnceADay) {
    const auto isMarked = [this] {
        return Post(_api, "/api/world/check-badge", "{}")["gachaBadge"].ToText();
    };
    EXPECT_EQ(isMarked(), "True");
    Draw("Kite_Left");
    EXPECT_EQ(isMarked(), "False");
    EXPECT_ANY_THROW(Draw("Kite_Left"));
    Change([](Player& player) { player.GachaPlays[0].Day = DateTime(); });
    Draw("Kite_Left");
    EXPECT_EQ(Remembered().Characters.size(), 2u);
}

TEST_F(GachaServer, TheHundredthShellHoldsTheBest) {
    Change([](Player& player) { player.Wallet.FreeDiamond = 1000; });
    Own("Item_12_wish", 95);
    Draw("Kite_Right");
    const auto crew = Remembered().Characters;
    ASSERT_EQ(crew.size(), 10u);
    EXPECT_EQ(crew[4].Rank, 4);
    EXPECT_GE(crew[9].Rank, 3) << "the last of ten";
    EXPECT_EQ(CountOf("Item_12_wish"), 5);
    EXPECT_EQ(Remembered().Deeds.back().Count, 10) << "missions count each shell";
}

TEST_F(GachaServer, RemembersWhoShallComeMoreOften) {
    const auto choose = [&](const char* id) {
        Post(_api, "/api/gacha/select-character",
             std::string(R"({"GachaId":"Wish","SelectedCharacterIds":[")") + id + "\"]}");
    };
    const auto odds = [&] {
        const auto page = Post(_api, "/api/gacha/rate-info", R"({"GachaId":"Wish"})")["html"].ToText();
        const auto at = page.find("Kiln Knight: ");
        return at == std::string::npos ? 0.0 : std::stod(page.substr(at + 13));
    };
    const double before = odds();
    choose("CH_KilnKnight");
    EXPECT_ANY_THROW(choose("CH_MossHare"));
    EXPECT_GT(odds(), 2 * before);
    const auto list = Get(_api, "/api/gacha/list")["gachas"];
    const auto& shown = list.As<Value::List>()->at(1)["vignette"]["vignetteItems"];
    EXPECT_EQ(shown.As<Value::List>()->at(0)["vignetteItemId"].ToText(), "CH_KilnKnight");
}

TEST_F(GachaServer, TheFirstShellOfAllIsFreeAndHoldsWhomItShows) {
    Change([](Player& player) { player.Tutorial.ConfirmedFreeTutorials.clear(); });
    const auto offers = [&] { return Get(_api, "/api/gacha/list")["gachas"].As<Value::List>()->size(); };
    EXPECT_EQ(offers(), 1u);
    Post(_api, "/api/gacha/draw", R"({"GachaId":"First","GachaButtonId":"First_Center"})");
    const auto player = Remembered();
    EXPECT_EQ(player.Characters.back().CharacterId, "CH_FernArcher");
    EXPECT_EQ(player.Tutorial.TutorialGachaMasterCharacterId, "CH_FernArcher");
    EXPECT_GT(offers(), 1u);
    EXPECT_ANY_THROW(Post(_api, "/api/gacha/draw", R"({"GachaId":"First","GachaButtonId":"First_Center"})"));
}

}  // namespace
}  // namespace server
