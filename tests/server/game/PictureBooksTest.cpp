/*
 * Plays the life of a picture book against a server: entries appear for what a player has, a full
 * picture pays once, and a feast's page opens and closes with its feast. The fixture rewrites the
 * stored player, then fetches his data before a test asks for rewards. The last test moves the
 * clock instead, and has to put it back.
 */
#include "platform/text/ShiftedClock.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class BookServer : public PlayerServerTest {
protected:
    BookServer() { Own({}); }
    // Replaces what the player has, and empties his presents too, so a later count of them covers
    // only what came since the last call. The copy changes nothing on the server until it is
    // remembered.
    void Own(std::initializer_list<const char*> characterIds) {
        auto player = Remembered();
        player.Presents.clear();
        player.Characters.clear();
        player.Ornaments.clear();
        for (const char* id : characterIds) {
            if (std::string(id).starts_with("OR_")) {
                player.Ornaments.push_back({.Id = id, .OrnamentId = id, .Rank = 1});
            } else {
                player.Characters.push_back({.Id = id, .CharacterId = id, .Rank = 1});
            }
        }
        _server.Remember(_id, WriteJson(player));
        Get(_api, "/api/user/data-all");
    }
    Value Update(const std::string& book) {
        return Post(_api, "/api/picture-book/update-area", R"({"PictureBookId":")" + book + "\"}");
    }
};

TEST_F(BookServer, AFullPictureGivesItsRewardOnce) {
    Own({"CH_MossHare", "CH_ReedPiper"});
    EXPECT_EQ(Update("PB_001")["addPresentNum"].ToText(), "0");
    Own({"OR_TinKettle"});  // who has left stays in the book
    EXPECT_EQ(Update("PB_001")["addPresentNum"].ToText(), "2")
        << "of the picture, and of a quarter of the sea";
    EXPECT_EQ(Update("PB_001")["addPresentNum"].ToText(), "0");
    EXPECT_EQ(Remembered().Presents.size(), 2u);
    EXPECT_ANY_THROW(Update("PB_002")) << "he has never been there";
}

TEST_F(BookServer, AnEntryIsNewUntilItIsRead) {
    Own({"CH_MossHare", "CH_ReedPiper"});
    Post(_api, "/api/picture-book/read-contents",
         R"({"VignetteItemType":"Character","VignetteItemId":"CH_MossHare"})");
    for (const auto& entry : Remembered().BookCharacters) {
        if (entry.CharacterId == "CH_MossHare") EXPECT_FALSE(entry.HasNewBadge);
        if (entry.CharacterId == "CH_ReedPiper") EXPECT_TRUE(entry.HasNewBadge);
    }
}

TEST_F(BookServer, TheFeastHasAPageThatIsOverWhenItEndsAndGoesOnWithTheNext) {
    Change([](Player& player) {
        for (const char* island : {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"})
            player.ClearedDungeons.push_back({island, 1});
    });
    std::string states;
    for (int day = 0; day < 63; ++day) {
        platform::ShiftClock(platform::TimeSpan::FromDays(day));
        Login();
        Get(_api, "/api/user/data-all");
        const auto books = Remembered().Books;
        const auto page = std::ranges::find(books, "PB_Feast", &data::UserPictureBook::PictureBookId);
        // '-' is no page, 'n' a running one, 'o' one that is over. Only changes are added, so the
        // days "--nnoon" become "-non", and "nono" needs two feasts that both ended.
        const char state = page == books.end() ? '-' : page->IsHistory ? 'o' : 'n';
        if (states.empty() || states.back() != state) states += state;
    }
    // Comes before the checks, as the shift would otherwise last into the next test.
    platform::ShiftClock({});
    EXPECT_TRUE(states.find("nono") != states.npos) << states;
    EXPECT_NE(states.front(), 'o') << "nobody gets a page that he has missed";
}

}  // namespace
}  // namespace server
