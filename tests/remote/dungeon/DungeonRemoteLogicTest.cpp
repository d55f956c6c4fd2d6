/*
 * Runs two dungeon logics without a network and checks what they send and what they make of an
 * answer. The first test replaces the two posting methods of the placement logic, so the inherited
 * subdivision runs as it is while its batches end up in one string. The second stores a JSON
 * answer under a path of the prepared server, makes the call and reads the mapped model.
 */
#include <gtest/gtest.h>

#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"

namespace game::remote {
namespace {

// Answers with the dungeons that it was told of.
class Placements final : public SetDungeonInfoRemoteLogic {
public:
    std::string sent;
    // Compared with the letter and the ids together, as in "MB"; left empty it matches no batch,
    // since each begins with M or Q.
    std::string failing;  // the batch that fails

    Task<DungeonSetDungeonInfosPostDefaultModel> DungeonSetMainDungeonInfosPost(
        std::vector<data::UserDungeon> dungeons, std::vector<data::UserCloud>, CancellationToken) override {
        return Answer("M", std::move(dungeons));
    }
    Task<DungeonSetDungeonInfosPostDefaultModel> DungeonSetQuestDungeonInfosPost(
        std::vector<data::UserDungeon> dungeons, std::vector<data::UserCloud>, CancellationToken) override {
        return Answer("Q", std::move(dungeons));
    }

private:
    Task<DungeonSetDungeonInfosPostDefaultModel> Answer(std::string batch,
                                                        std::vector<data::UserDungeon> dungeons) {
        co_await wait::Yield();
        for (const auto& dungeon : dungeons) batch += dungeon.UserDungeonId;
        // Noted before the throw, so a batch that fails is listed too.
        sent += batch + " ";
        if (batch == failing) throw InvalidOperationException("no");
        co_return DungeonSetDungeonInfosPostDefaultModel{std::move(dungeons)};
    }
};

std::vector<data::UserDungeon> Dungeons(const std::string& ids) {  // quests are in lower case
    std::vector<data::UserDungeon> dungeons;
    for (const char id : ids) {
        auto& dungeon = dungeons.emplace_back();
        dungeon.UserDungeonId = id;
        // Character codes decide: 'B' (66) is below 'a' (97) and becomes Main, 'x' (120) becomes
        // BossQuest.
        dungeon.SetType(id < 'a' ? data::EnumDungeonType::Main : data::EnumDungeonType::BossQuest);
    }
    return dungeons;
}

TEST(SetDungeonInfo, GoesInBatchesMainDungeonsFirst) {
    struct Case {
        const char* dungeons;
        int batch;
        const char* sent;
    };
    // With a batch of 3, the seven main dungeons go as ABC, DEF and G in their old order, then x
    // and y together. A batch of 0 still sends what there is, and no dungeons means no call.
    for (const auto& [dungeons, batch, sent] : {Case{"AxBCDyEFG", 3, "MABC MDEF MG Qxy "},
                                                {"ABCD", 2, "MAB MCD "},
                                                {"xA", 0, "MA Qx "},
                                                {"", 3, ""}}) {
        const auto logic = New<Placements>();
        const auto all =
            test::Await(logic->DungeonSetDungeonInfosPostSubdivision(Dungeons(dungeons), {}, batch));
        EXPECT_EQ(logic->sent, sent);
        EXPECT_EQ(all.UserDungeons.size(), std::string(dungeons).size());
    }
    const auto logic = New<Placements>();
    logic->failing = "MB";
    // One dungeon a batch would make four calls; the failure of B ends the run, so neither C nor
    // the quest x is sent.
    test::FailureOf(logic->DungeonSetDungeonInfosPostSubdivision(Dungeons("ABCx"), {}, 1));
    EXPECT_EQ(logic->sent, "MA MB ");
}

TEST(DungeonRemoteLogic, AnEndsFixedNoticesSpeakTheCurrentLanguage) {
    const auto server = New<test::PreparedServer>();
    server->answers["/api/dungeon/quest-end"] =
        R"({"existsNext": true, "fixedInGameNotices": [{"id": "n", "titleEn": "News", "titleJp": "お知らせ"}]})";
    const auto end =
        test::Await(New<DungeonRemoteLogic>()->DungeonQuestEndPost("t", 0, {}, {}, {}, {}, {}, {}));
    EXPECT_TRUE(end.ExistsNextMainDungeon);
    ASSERT_EQ(end.InGameNotices.size(), 1u);
    EXPECT_EQ(end.InGameNotices[0].Id, "n");
    EXPECT_EQ(end.InGameNotices[0].Title(), "News");
    // The Japanese title was in the answer but is not carried over.
    EXPECT_EQ(end.InGameNotices[0].TitleJp, "");
}

}  // namespace
}  // namespace game::remote
