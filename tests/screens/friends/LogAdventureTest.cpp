#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "framework/localization/Localization.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "screens/friends/FriendRecordViewModels.h"
#include "screens/friends/LogAdventureList.h"
#include "screens/friends/LogAdventureViewController.h"
#include "tests/support/TimeZone.h"
#include "tests/ui/UIStage.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/social/FriendModels.h"
#include "world/story/StoryScene.h"

namespace game::screens {
namespace {

using data::Master;

struct FullMap final : Object, Implements<world::IWorldMapVisualizer, data::IAccountGetter> {
    std::string there;  // the one dungeon on the map
    data::UserAccount account;
    FullMap() { account.UserId = "me"; }
    const data::UserAccount& GetUserAccount() const override { return account; }
    void SetActiveDungeon(const std::string&, const std::string&, bool) override {}
    void SetVisibleDungeons(bool, bool) override {}
    void SetVisibleOtherShips(bool) override {}
    void SetVisibleUserShip(bool) override {}
    bool IsActiveDungeon(const std::string& dungeonId) const override { return dungeonId == there; }
    void SetVisibleWorldMapUI(bool) override {}
    void SetVisibleCloud(bool) override {}
    void SetVisibleLightpillar(bool) override {}
    void SetVisibleLotLandmarks(bool) override {}
};

class FriendScreens : public usecases::UseCaseStage {
protected:
    FriendScreens() {
        test::Await(Localization::InitializeLocalization({}));
        data::WorldMapArea area;
        area.WorldMapAreaId = "A";
        area.AreaNo = 3;
        Master<data::WorldMapAreaMasterData>().SetAll({area});
        data::MainDungeon dungeon;
        dungeon.Id = "M";
        dungeon.AreaId = "A";
        dungeon.MainDungeonNo = 12;
        dungeon.LocalizeId = "cmn_mes_ok";
        Master<data::MainDungeonMasterData>().SetAll({dungeon});
        data::Character witch;
        witch.CharacterId = "witch";
        witch.Rarity = 3;
        Master<data::CharacterMasterData>().SetAll({witch});
        _container->BindInterfaces<FullMap>().Instance(Ptr<FullMap>(map));
        Bind<data::MstMainDungeons, data::MstFriendshipRanks, AlreadyDiscoveryChecker,
             LogAdventureViewModelCreator, HistoryFriendRecordViewModelTranslator>();
    }
    template <class Log>
    LogAdventureViewModel Line(const Log& log, const char* userId = "other") {
        return Get<LogAdventureViewModelCreator>()->Create(log, userId, "friend");
    }

    Ref<FullMap> map = New<FullMap>();
};

TEST_F(FriendScreens, ALineSaysWhatHappened) {
    remote::ClearDungeonLogAdventureModel cleared;
    cleared.AreaNo = 3;
    cleared.AreaName = "the bay";
    cleared.DungeonNo = 12;
    EXPECT_EQ(Line(cleared).GetMessage(), "Cleared OK in the bay");
    cleared.DungeonNo = 1;
    EXPECT_EQ(Line(cleared).Area->DungeonName, "") << "there is no such dungeon";

    remote::FriendshipPointLogAdventureModel closer;
    closer.FriendName = "Ada";
    closer.FriendshipPoint = 10;
    EXPECT_EQ(Line(closer).GetMessage(), "Grew closer to Ada (+10)");
    EXPECT_EQ(Line(closer).GetIconType(), LogAdventureIconType::Friendship);
    EXPECT_EQ(Line(remote::LoginAdventureModel()).LogType, LogAdventureDef::LogType::Login);
}

TEST_F(FriendScreens, AQuestCanBeCalledUntilSomethingStandsInTheWay) {
    using enum data::EnumShareQuestButtonType;
    using enum SharedButtonStatusType;
    remote::ClearBossQuestLogAdventureModel quest;
    quest.UserDungeonId = "q";
    quest.BossUniqueId = "witch";
    const auto status = [&](data::EnumShareQuestButtonType type, const char* userId) {
        quest.ShareQuestButtonType = type;
        return Line(quest, userId).Area->SharedButtonStatusType;
    };
    const struct {
        data::EnumShareQuestButtonType type;
        SharedButtonStatusType others, own;
    } cases[] = {{disable, InActive, InActive},
                 {inTime, Active, Active},
                 {received, Active, Active},
                 {overTime, InActiveByOutByPeriod, InActiveByOutByPeriod},
                 {failed, InActiveByShared, ActiveWithGray},
                 {cleared, InActiveByCleared, InActiveByCleared}};
    for (const auto& each : cases) {
        EXPECT_EQ(status(each.type, "other"), each.others) << EnumText(each.type);
        EXPECT_EQ(status(each.type, "me"), each.own) << EnumText(each.type);
    }
    EXPECT_THROW(status(static_cast<data::EnumShareQuestButtonType>(9), "me"), ArgumentOutOfRangeException);
    map->there = "q";
    EXPECT_EQ(status(inTime, "other"), InActive) << "it is on the map already";

    EXPECT_EQ(Line(quest).Vignette->Rare, 3);
    quest.BossUniqueId = "nobody";
    EXPECT_TRUE(Line(quest).Vignette->IsCoinReward());
}

TEST_F(FriendScreens, TheNewestDayOfTheLogComesFirst) {
    const test::TimeZone place("UTC");
    const auto order = [](const std::string& lastDay) {
        LogAdventurePresenter::Lines lines;
        for (const auto& [month, day] : {std::pair(10, 10), {10, 9}, {9, 30}, {10, 9}})
            lines.emplace_back(data::Utc(DateTime(2026, month, day, 12, 0, 0)),
                               LogAdventureViewModel{.ActionLogId = std::to_string(lines.size())});
        std::string days;
        for (const auto& line : LogAdventurePresenter::UnderDates(std::move(lines), lastDay))
            days += line.DateTime + line.ActionLogId + " ";
        return days;
    };
    EXPECT_EQ(order(""), "2026/10/10 0 2026/10/9 1 3 2026/9/30 2 ");
    EXPECT_EQ(order("2026/10/10"), "0 2026/10/9 1 3 2026/9/30 2 ") << "an earlier page ended with it";
}

TEST_F(FriendScreens, AFriendIsDescribed) {
    usecases::UserFriendModel model;
    model.UserFriendType = usecases::UserFriendType::Pending;
    model.ReachedArea = "M";
    const auto translator = Get<HistoryFriendRecordViewModelTranslator>();
    EXPECT_EQ(translator->CreateFriendRecordViewModel(model, false).Type, FriendRecordPanelType::Awaiting);
    EXPECT_EQ(translator->CreateFriendRecordViewModel(model, true).Type, FriendRecordPanelType::SearchResult);
    EXPECT_EQ(translator->CreateFriendRecordViewModel(model, false).ArrivalArea, "3-12");
    model.ReachedArea = "nowhere";
    EXPECT_EQ(translator->CreateFriendRecordViewModel(model, false).ArrivalArea, "");
}

class LogAdventurePage : public ui::UIStage {};

// As when the game begins anew.
TEST_F(LogAdventurePage, MayEndWhileItComesOrGoes) {
    for (const bool isLeaving : {false, true}) {
        const auto place = MakePlace("Place");
        const auto page = test::Await(UILayoutLogAdventure::Create(nullptr, place));
        page->Show();
        if (isLeaving) page->Hide([] { FAIL() << "nobody is there any more"; });
        player.Wait(0.05f);
        Destroy(place);
        player.Wait(1);
        EXPECT_FALSE(page);
    }
}

}  // namespace
}  // namespace game::screens
