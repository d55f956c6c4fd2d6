#include "usecases/home/PresentUseCase.h"

#include <sstream>

#include "tests/usecases/UseCaseStage.h"

namespace game::usecases {
namespace {

class PresentBox : public UseCaseStage {
protected:
    PresentBox() {
        data::Master<data::ConstMasterData>().SetAll({{.Key = "PRESENT_RECEIVE_LIMIT_COUNT", .Value = "2"}});
        Bind<data::UserPresentGroups, remote::PresentRemoteLogic, ExplorerGetEffectModelCreator,
             GrantReceiver, PresentUseCase>();
        box = Get<PresentUseCase>();
    }
    // "a b c-": the third one has expired; "." ends the box.
    void Answer(const std::string& presents) {
        std::string rows, last;
        std::istringstream words(presents);
        for (std::string word; words >> word;) {
            if (word == ".") continue;
            last = word.substr(0, 1);
            rows += std::string(rows.empty() ? "" : ",") + R"({"id": ")" + last + R"(", "expireAt": ")" +
                    (word.ends_with("-") ? "2025-06-01" : "2025-07-01") + R"(T00:00:00Z"})";
        }
        _server->answers["/api/present/list"] = R"({"userPresents": [)" + rows + R"(], "isLast": )" +
                                                (presents.ends_with(".") ? "true" : "false") +
                                                R"(, "lastPresentId": ")" + last + R"("})";
    }
    void Update() {
        test::Await(box->RequestFirstPresentList(remote::PresentListHandler::CreateAndStartPost("", {}), {}));
    }
    static std::string Ids(const PresentUseCase::Presents& presents) {
        std::string ids;
        for (const auto& present : presents) ids += present.Id;
        return ids;
    }

    Ref<PresentUseCase> box;
};

TEST_F(PresentBox, GrowsByPagesAndIsAskedForNoMoreThanThereAre) {
    Answer("a b");
    Update();
    Answer("c .");
    EXPECT_EQ(Ids(test::Await(box->RequestNextPresentList({}))), "c");
    EXPECT_EQ(Ids(box->All()), "abc");
    EXPECT_EQ(Ids(box->RequestReceivePresentAll()), "ab");
    _server->requests.clear();
    EXPECT_TRUE(test::Await(box->RequestNextPresentList({})).empty());
    EXPECT_TRUE(_server->requests.empty());
}

TEST_F(PresentBox, WhoHasSeenMoreOfItKeepsThatUntilItExpires) {
    Answer("a b c-");
    Update();
    Answer("d e");
    test::Await(box->RequestNextPresentList({}));
    Answer("a b");
    Update();
    EXPECT_EQ(Ids(box->All()), "abde");
    _server->requests.clear();
    test::Await(box->RequestNextPresentList({}));
    EXPECT_NE(_server->TakeRequests().find(R"("e")"), std::string::npos)
        << "the pages go on after the last one";
    Answer("x a b");
    Update();
    EXPECT_EQ(Ids(box->All()), "xabde") << "what came meanwhile is seen";
    Answer("x a b d e f g h i .");
    Update();
    EXPECT_EQ(Ids(box->All()), "xabdefghi");
    Answer(".");
    Update();
    EXPECT_TRUE(box->All().empty());
}

TEST_F(PresentBox, ItsPagesGoOnAfterAPresentThatIsStillThere) {
    Answer("a b");
    Update();
    Answer("c d");
    test::Await(box->RequestNextPresentList({}));
    _server->answers["/api/present/receive"] = R"({"userPresentIds": ["d"]})";
    test::Await(box->RequestReceivePresent({"d"}));
    Answer("a b");
    Update();
    _server->TakeRequests();
    test::Await(box->RequestNextPresentList({}));
    EXPECT_NE(_server->TakeRequests().find(R"("c")"), std::string::npos);
}

TEST_F(PresentBox, OnlyWhatWasReceivedLeavesIt) {
    Answer("a b .");
    Update();
    _server->answers["/api/present/receive"] =
        R"({"userPresentIds": ["a"], "userParameter": {"money": 80},
            "userItems": [{"id": "1", "itemId": "rope", "itemNum": 9}]})";
    test::Await(box->RequestReceivePresent({"a", "b"}));
    EXPECT_EQ(Ids(box->All()), "b");
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 80);
    EXPECT_EQ(Get<Analytics>()->told, "assets rope:7-9 coins:50-80 ");
}

}  // namespace
}  // namespace game::usecases
