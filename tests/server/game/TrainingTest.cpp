/*
 * Runs the training requests (level-up, rank-up and their bulk forms) against a test server and
 * checks both the answer and the player it remembers. The fixture stores a player with known
 * companions and ornaments. A test posts a request through Ask, which throws when the server
 * refuses, and then reads the stored state again through Remembered or Companion. Tests needing
 * other companions change a copy of the player and store it before they ask.
 */
#include <set>

#include "data/requests/UserRequests.h"
#include "server/game/rewards/Missions.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using data::UserCharacter;

// A player with companions of all sorts: "base" and "twins" of his kind, and others.
class TrainingServer : public PlayerServerTest {
protected:
    TrainingServer() {
        // The changes are made on a copy and count only once Remember has stored it. Index 3 below
        // is "favourite", so the order of the list matters; "member" is bound by standing in a
        // formation.
        auto player = Remembered();
        player.Wallet.Money = 100;
        player.Characters = {Hare("base"),   Hare("twin"),    Hare("twin2"), Hare("favourite"),
                             Hare("member"), Hare("high", 2), Fox("fox")};
        player.Characters[3].SetFavorite(true);
        player.Formations[0].UserCharacterIds = {"member"};
        player.Ornaments = {{.Id = "lantern", .OrnamentId = "OR_PaperLantern", .Rank = 1, .Level = 1},
                            {.Id = "lantern2", .OrnamentId = "OR_PaperLantern", .Rank = 1, .Level = 1}};
        _server.Remember(_id, WriteJson(player));
    }
    static UserCharacter Hare(const char* id, int rank = 1) {
        return {.ElementType = EnumElementType::Green,
                .Id = id,
                .CharacterId = "CH_MossHare",
                .Rank = rank,
                .Level = 1};
    }
    static UserCharacter Fox(const char* id) {
        return {.ElementType = EnumElementType::Red,
                .Id = id,
                .CharacterId = "CH_CinderFox",
                .Rank = 1,
                .Level = 1};
    }
    // Reads the stored player anew at each call, so a result taken before a request does not show
    // its effects. An unknown id gives a default character with an empty Id, which is how the
    // tests see that a material was used up.
    UserCharacter Companion(const char* id) const {
        for (const auto& character : Remembered().Characters) {
            if (character.Id == id) return character;
        }
        return {};
    }
    static int NumberOf(const Value& value) { return std::stoi(value.ToText()); }
    // The caller gives the fields of the JSON object without its outer braces, which are added
    // here.
    Value Ask(const char* what, const std::string& rest) {
        return Post(_api, std::string("/api/training/") + what, "{" + rest + "}");
    }
};

TEST_F(TrainingServer, ALevelCostsMaterialsAndCoinsAndIsRemembered) {
    // Type 0 trains a companion and Type 1, further down, an ornament. The twin brings 120 * 3 / 2
    // = 180 and the fox 240, together 420.
    const auto answer = Ask("level-up", R"("Type":0,"BaseId":"base","MaterialIds":["twin","fox"])");
    // A twin of the same element gives half as much again; the fox is rarer.
    EXPECT_EQ(NumberOf(answer["addBaseExp"]), 120 * 3 / 2 + 240);
    const auto trained = Companion("base");
    EXPECT_GT(trained.Level, 3);
    // Holds because "base" starts without experience: its total is then just what this request
    // added.
    EXPECT_EQ(trained.Exp, NumberOf(answer["addExp"]));
    EXPECT_EQ(Companion("twin").Id + Companion("fox").Id, "");
    EXPECT_EQ(Remembered().Wallet.Money, 100 - NumberOf(answer["useMoney"]));
    EXPECT_GE(NumberOf(answer["useMoney"]), 2);

    Ask("level-up", R"("Type":1,"BaseId":"lantern","MaterialIds":["lantern2"])");
    EXPECT_GT(Remembered().Ornaments.at(0).Level, 1);
}

TEST_F(TrainingServer, ARankTakesAsManyOfTheSameRankAsItSays) {
    Ask("rank-up", R"("Type":0,"BaseId":"base","MaterialIds":["twin"])");
    EXPECT_EQ(Companion("base").Rank, 2);
    // "base" now has rank 2 like "high", so the rank fits and the refusal is about the number: the
    // next step takes two of rank 2.
    EXPECT_ANY_THROW(Ask("rank-up", R"("Type":0,"BaseId":"base","MaterialIds":["high"])"))
        << "one is missing";
}

// Whoever closes the game over its result would be led into it again, and those whom it needs are gone.
TEST_F(TrainingServer, ALessonIsLearntAsSoonAsItHasUsedUpItsMaterials) {
    Ask("rank-up", R"("Type":0,"BaseId":"base","MaterialIds":["twin"],"IsTutorial":true)");
    EXPECT_EQ(std::ranges::count(Remembered().Tutorial.ConfirmedFreeTutorials, EnumTutorialFree::RankUp), 1);
}

// The tables may have given its kind another one since it came.
TEST_F(TrainingServer, EverybodyHasTheSkillOfHisKindAndRank) {
    auto player = Remembered();
    // Five of rank 4 are one to raise and the four materials it takes. The rise of "h1" must also
    // mend the forgotten skills of those who had no part in it, such as "base" and "fox".
    for (const char* id : {"h1", "h2", "h3", "h4", "h5"}) player.Characters.push_back(Hare(id, 4));
    for (auto& companion : player.Characters) companion.SkillId = "SK_Forgotten";
    _server.Remember(_id, WriteJson(player));
    const auto answer = Ask("rank-up", R"("Type":0,"BaseId":"h1","MaterialIds":["h2","h3","h4","h5"])");
    EXPECT_EQ(answer["userCharacter"]["skillId"].ToText(), "SK_PouncePlus");
    EXPECT_EQ(Companion("h1").SkillId, "SK_PouncePlus");
    EXPECT_EQ(Companion("base").SkillId, "SK_Pounce");
    EXPECT_EQ(Companion("fox").SkillId, "SK_Ember");
}

TEST_F(TrainingServer, SeveralRanksAtOnceAreMadeOfLowerCopies) {
    auto player = Remembered();
    player.Characters.push_back(Hare("twin3"));
    _server.Remember(_id, WriteJson(player));
    // "base" and one twin make rank 2, the other two twins make a second of rank 2, and with
    // "high" there are the two materials that lift "base" to 3.
    const auto all = R"("BaseId":"base","MaterialIds":["high","twin","twin2","twin3"])";
    Ask("super-bulk-rank-up", std::string(R"("RankUpItems":[{"ItemType":0,)") + all + "}]");
    EXPECT_EQ(Companion("base").Rank, 3) << "two of rank 2, one of them made of two of rank 1";
    // The copy has to outlive the search, as the iterator found below points into it.
    const auto logbook = Remembered().Logbook;
    const auto deed =
        std::ranges::find(logbook, EnumActionLogType::MaxCharacterRank, &data::UserActionLog::LogType);
    ASSERT_NE(deed, logbook.end()) << "his log tells of it";
    EXPECT_NE(deed->CharacterData.find("CH_MossHare"), std::string::npos);
    EXPECT_EQ(Companion("high").Id, "");
}

TEST_F(TrainingServer, EachWhoRisesCountsForTheMissions) {
    Ask("super-bulk-rank-up", R"("RankUpItems":[
        {"ItemType":0,"BaseId":"base","MaterialIds":["twin"]},
        {"ItemType":1,"BaseId":"lantern","MaterialIds":["lantern2"]}])");
    // One request raises a companion and an ornament, and the count is 2: it goes by those who
    // rise, not by requests.
    EXPECT_EQ(CountDeeds(Remembered(), static_cast<int>(Trigger::Train), "", {}, 100), 2);
}

TEST_F(TrainingServer, RefusesWhatIsNotAllowedAndChangesNothing) {
    const auto before = WriteJson(Remembered());
    struct Case {
        const char *what, *materials;
    };
    // The materials are refused for different reasons: a favourite, a formation member, the base
    // itself, one named twice, an unknown id, another kind, a wrong rank, or one too many. In the
    // bulk case the fox spoils the whole request, though the twins beside it are of the right
    // kind.
    for (const auto& c :
         {Case{"level-up", R"("favourite")"}, Case{"level-up", R"("member")"}, Case{"level-up", R"("base")"},
          Case{"level-up", R"("twin","twin")"}, Case{"level-up", R"("nobody")"}, Case{"level-up", ""},
          Case{"rank-up", R"("fox")"}, Case{"rank-up", R"("high")"}, Case{"rank-up", R"("twin","twin2")"},
          Case{"bulk-rank-up", R"("twin","twin2","fox")"}}) {
        EXPECT_ANY_THROW(
            Ask(c.what, std::string(R"("Type":0,"BaseId":"base","MaterialIds":[)") + c.materials + "]"))
            << c.what << " " << c.materials;
    }
    // Compared once after all the cases, so a material or coin taken by any of them before its
    // refusal would show here.
    EXPECT_EQ(WriteJson(Remembered()), before);

    auto player = Remembered();
    player.Wallet.Money = 0;
    _server.Remember(_id, WriteJson(player));
    EXPECT_ANY_THROW(Ask("level-up", R"("Type":0,"BaseId":"base","MaterialIds":["twin"])"))
        << "without coins";
    // The price has to be checked before the material is taken, or the twin would be lost for
    // nothing.
    EXPECT_EQ(Companion("twin").Id, "twin");
}

TEST_F(TrainingServer, ANewCompanionNeverTakesThePlaceOfAnother) {
    Ask("level-up", R"("Type":0,"BaseId":"base","MaterialIds":["twin"])");
    const auto count = Remembered().Characters.size();
    for (int i = 0; i < 2; ++i) {
        Get(_api, "/api/tutorial/add-level-up-characters");
        // Using up the twin leaves 6 companions, so both rounds must end at 7: the second request
        // finds the knight there and adds none.
        EXPECT_EQ(Remembered().Characters.size(), count + 1) << "the lesson's straw knight comes once";
    }
    std::set<std::string> ids;
    for (const auto& character : Remembered().Characters) ids.insert(character.Id);
    // A set drops repeated ids, so its size reaches the number of companions only if the newcomer
    // has an id of its own.
    EXPECT_EQ(ids.size(), count + 1);
}

}  // namespace
}  // namespace server
