/*
 * Sends pictures over HTTP to the address that a survey's answer holds, and looks at what the
 * player's card then shows. An address is asked for first and used afterwards, so the tests can
 * put a deletion, a wrong key or a second upload between the two.
 */
#include "server/game/friends/Pictures.h"

#include <httplib.h>

#include "platform/draw/Bitmap.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class Pictures : public PlayerServerTest {
protected:
    Pictures() { ServePictures(_server, "content"); }
    std::string PathAfterSurvey() {
        // Cuts off the server's own address, as the client already has it. The query stays, for an
        // upload without it is refused.
        return Survey(_api, "MD_001_001")["screenshotUploadUrl"].ToText().substr(_server.Url("").size());
    }
    int Put(const std::string& path, const std::string& file) {
        return _web.Put(path, file, "image/jpeg")->status;
    }
    std::string Shown() {
        return Get<Value>(_api, "/api/user/info")["userParameter"]["lastDungeonScreenshot"].ToText();
    }

    // Its width of 40 is how the first test knows it again.
    const std::string _picture = [] {
        const auto file = platform::Bitmap(40, 30).ToJpeg();
        return std::string(file.begin(), file.end());
    }();
    httplib::Client _web{_server.Url("")};
};

TEST_F(Pictures, TheOneOfTheLastSurveyIsOnThePlayersCard) {
    const auto first = PathAfterSurvey();
    EXPECT_EQ(Shown(), "") << "it has not come yet";
    ASSERT_EQ(Put(first, _picture), 200);
    const auto shown = Shown();
    const auto seen = _web.Get("/" + shown);
    ASSERT_EQ(seen->status, 200);
    EXPECT_EQ(platform::Bitmap::Decode(platform::BytesOf(seen->body))->Width(), 40);

    const auto second = PathAfterSurvey();
    EXPECT_EQ(Shown(), shown) << "the next one has to come first";
    ASSERT_EQ(Put(second, _picture), 200);
    EXPECT_NE(Shown(), shown);
    EXPECT_EQ(_web.Get("/" + shown)->status, 404);
}

TEST_F(Pictures, NoneIsKeptOfWhoHasDeletedHisGame) {
    const auto stateOf = [this](const std::string& path) {
        return _web.Get(path.substr(0, path.find('?')))->status;
    };
    const auto first = PathAfterSurvey();
    ASSERT_EQ(Put(first, _picture), 200);
    // Asked for before the deletion, so that an address is still unused when the game is gone.
    const auto second = PathAfterSurvey();
    EXPECT_EQ(stateOf(first), 200);
    Post(_api, "/api/user/delete", "{}");
    EXPECT_EQ(stateOf(first), 404);
    EXPECT_EQ(Put(second, _picture), 403) << "it comes too late";
}

TEST_F(Pictures, OnlyTheAddressThatWasGivenTakesOneOnce) {
    const auto path = PathAfterSurvey();
    const auto name = path.substr(0, path.find('?'));
    // No key, a wrong key, and the right query under another name.
    EXPECT_EQ(Put(name, _picture), 403);
    EXPECT_EQ(Put(name + "?key=0", _picture), 403);
    EXPECT_EQ(Put("/pictures/mine" + path.substr(path.find('?')), _picture), 403);
    // A refused file doesn't use up the address: the same path still takes the picture below, and
    // only then is it spent.
    EXPECT_EQ(Put(path, "#!/bin/sh"), 403) << "this is no picture";
    EXPECT_EQ(Put(path, _picture), 200);
    EXPECT_EQ(Put(path, _picture), 403);
}

}  // namespace
}  // namespace server
