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

}  // namespace
}  // namespace server
