#include "server/game/crew/Formations.h"

#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using data::UserFormation;

class FormationsServer : public PlayerServerTest {
protected:
    FormationsServer() {
        auto player = Remembered();
        player.Ornaments = {{.Id = "o1", .OrnamentId = "OR_TinKettle"},
                            {.Id = "o2", .OrnamentId = "OR_WindVane"}};
        _server.Remember(_id, WriteJson(player));
    }
    // The teams as a player's next start finds them.
    std::vector<UserFormation> Set(const std::string& team, const std::string& rest) {
        Post(_api, "/api/formation/set",
             R"({"Id":")" + team + R"(","FormationNo":)" + team + "," + rest + "}");
        return Get<data::FormationFavoritePostDefaultResponse>(_api, "/api/formation/get-all").UserFormations;
    }
};

using Ids = std::vector<std::string>;

TEST_F(FormationsServer, TeamsAreKeptWithTheFavouriteAndTheActiveOne) {
    const auto teams = Set("2", R"("UserCharacterIds":["3","","1",""],"UserOrnamentIds":["","o2","",""],
                                   "FavoriteFormationNo":1)");
    ASSERT_GE(teams.size(), 3u);
    EXPECT_EQ(teams[0].UserCharacterIds, (Ids{"1", "2", "3", ""}));
    EXPECT_EQ(teams[1].UserCharacterIds, (Ids{"3", "", "1", ""}));
    EXPECT_EQ(teams[1].UserOrnamentIds, (Ids{"", "o2", "", ""}));
    EXPECT_TRUE(teams[2].UserCharacterIds.empty());
    EXPECT_TRUE(teams[1].IsActive && !teams[0].IsActive);
    EXPECT_TRUE(teams[1].Favorite() && !teams[0].Favorite());
}

TEST_F(FormationsServer, OnlyThePlayersOwnStandInATeamEachOnce) {
    auto teams =
        Set("1", R"("UserCharacterIds":["1","stranger","1","2","3","2"],"UserOrnamentIds":["o1","o1"])");
    EXPECT_EQ(teams[0].UserCharacterIds, (Ids{"1", "", "", "2"}));
    EXPECT_EQ(teams[0].UserOrnamentIds, (Ids{"o1", "", "", ""}));
    teams = Set("1", R"("UserCharacterIds":["","2"],"UserOrnamentIds":["o1"])");
    EXPECT_TRUE(teams[0].UserCharacterIds.empty() && teams[0].UserOrnamentIds.empty());

    // A survey may wait for whoever comes back.
    const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
    EXPECT_EQ(all.UserFormations[0].UserCharacterIds, (Ids{"1", "2", "3", ""}));
}

// The game saves a team that was emptied, as the active one, before it shows another.
TEST_F(FormationsServer, NobodyBeginsWithTheTeamThatHeHasEmptied) {
    Set("2", R"("UserCharacterIds":["3"],"UserOrnamentIds":[])");
    Set("2", R"("UserCharacterIds":[],"UserOrnamentIds":[])");
    const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
    EXPECT_TRUE(all.UserFormations[0].IsActive);
    EXPECT_FALSE(all.UserFormations[1].IsActive);
}

// Whoever leads there for the first time loses nobody.
TEST_F(FormationsServer, NoBoardHasLessRoomThanTheUsualOne) {
    Player nobody;
    const std::string folder = "content";
    const Visit visit{nobody, folder};
    const auto boards = visit.Table<data::Diorama>("dioramas");
    const auto boardOf = [&](const std::string& id) {
        return *std::ranges::find(boards, id, &data::Diorama::DioramaId);
    };
    const auto usual = boardOf(ConstOf(visit, "DEFAULT_DIORAMA_ID"));
    for (const auto& own : visit.Table<data::ElementCharacter>("element_characters")) {
        const auto board = boardOf(own.DioramaId);
        EXPECT_GE(board.CharacterAnchorCount, usual.CharacterAnchorCount) << own.Id;
        EXPECT_GE(board.OrnamentAnchorCount, usual.OrnamentAnchorCount) << own.Id;
    }
}

TEST_F(FormationsServer, WhoRisesWithAllOthersBringsHisBoardAtOnce) {
    Change([](Player& player) {
        player.Characters = {{.Id = "1", .CharacterId = "CH_SunPuff", .Rank = 2},
                             {.Id = "2", .CharacterId = "CH_SunPuff", .Rank = 2},
                             {.Id = "3", .CharacterId = "CH_SunPuff", .Rank = 2},
                             {.Id = "4", .CharacterId = "CH_TideCub", .Rank = 1}};
        for (auto& each : player.Characters) each.ElementType = data::EnumElementType::Yellow;
        player.Formations.front().UserCharacterIds = {"1", "4"};
    });
    const auto answer = Post(_api, "/api/training/super-bulk-rank-up",
                             R"({"RankUpItems":[{"ItemType":0,"BaseId":"1","MaterialIds":["2","3"]}]})");
    const auto team = answer["userFormations"].As<Value::List>()->at(0)["userCharacterIds"];
    EXPECT_EQ(WriteJson(team), R"(["1","4","","",""])");
}

}  // namespace
}  // namespace server
