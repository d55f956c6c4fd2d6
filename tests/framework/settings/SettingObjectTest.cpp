/*
 * Checks how settings are loaded from a JSON file and how keywords in angle brackets are replaced
 * in texts and addresses. The keyword tests work on a bare Keyword_Setting; the others write a
 * settings file, which an environment variable points to, and let the singleton be made from it.
 * So Write has to come before the call that creates the instance, and the destructor ends the
 * scenes so that the next test starts without one.
 */
#include "framework/settings/SettingObject.h"

#include <gtest/gtest.h>

#include "framework/bytes/PackUtility.h"
#include "framework/io/IOUtility.h"
#include "framework/settings/GameConstants.h"
#include "platform/crypto/Base64.h"
#include "platform/file/File.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Text.h"
#include "tests/support/TemporaryFolder.h"

namespace game {
namespace {

TEST(Keywords, AreReplacedAsFarAsSomebodyKnowsThem) {
    // Inner keywords go first: a inside x gives xA, which is ok. A value may hold keywords itself:
    // deep gives m followed by /x, and then y/x. An unknown, empty or unclosed keyword stays as it
    // is, and an escaped bracket loses its backslash and opens nothing.
    const struct {
        const char* text;
        const char* result;
    } cases[] = {
        {"", ""},
        {"data/<platform>/x", "data/android/x"},
        {"<nobody>/<>", "<nobody>/<>"},
        {"ab\\<cd", "ab<cd"},
        {"ab\\<cd<k>", "ab<cdv"},
        {"x<abc", "x<abc"},
        {"<x<a>>", "ok"},
        {"<deep>", "y/x"},
        {"<both>", "environment"},
        {"<+path>|<+path>", "Assets/Data|Assets/Data"},
    };
    // This value for both wins over the one in the list, which says build.
    const std::vector<KeywordData> environment{{"both", "environment"}};
    for (const auto& c : cases) {
        Keyword_Setting keywords;
        keywords.List = {{"k", "v"}, {"a", "A"},        {"xA", "ok"},           {"deep", "<m>/x"},
                         {"m", "y"}, {"both", "build"}, {"path", "Assets/Data"}};
        EXPECT_EQ(keywords.Replace(c.text, environment, &IOUtility::GetKeyword), c.result) << c.text;
    }
}

TEST(Keywords, ThatNameEachOtherComeToAnEnd) {
    Keyword_Setting keywords;
    // Each round doubles the text: a gives two b, these give four a, and so on, so Replace needs a
    // limit to return.
    keywords.List = {{"a", "<b><b>"}, {"b", "<a><a>"}};
    EXPECT_FALSE(keywords.Replace("<a>").empty());

    const auto manyOf = [](std::string_view text) { return Join(std::vector(1000, text), ""); };
    Keyword_Setting growing;
    // Unlimited, 1000 keywords with three levels of 1000 would make 1000^4 = 10^12 letters, so the
    // growth has to stop early.
    growing.List = {{"a", manyOf("<b>")}, {"b", manyOf("<c>")}, {"c", manyOf("x")}};
    EXPECT_LT(growing.Replace(manyOf("<a>")).size(), 100'000'000u) << "instead of a million million";
}

class SettingObjects : public testing::Test {
protected:
    ~SettingObjects() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    test::TemporaryFolder _folder;
    void Write(std::string_view settings) {
        File::WriteAllBytes(_folder / "settings.json", BytesOf(settings));
    }
    // Takes its path from _folder, so it has to be declared after it.
    test::Environment _file{"GAME_SETTINGS", _folder / "settings.json"};
};

TEST_F(SettingObjects, HaveDefaultsAndAnEmptyEnvironment) {
    Write("{}");
    EXPECT_EQ(SettingObject::Instance(), nullptr);
    const auto setting = SettingObject::GetInstance();
    EXPECT_EQ(setting->Name(), "Settings");
    EXPECT_EQ(setting->Current->Name, "[Empty]");
    EXPECT_EQ(setting->Current->NetworkSetting.SSLCheckType, ESSLCheckType::EnableSSLRootCheck);
    EXPECT_EQ(setting->SystemSetting.UUAExecuteTimeSec, 37);
    EXPECT_EQ(setting->GetAndroidPaymentPublicKey(), "");

    const auto second = SceneObject::Create("Second")->AddComponent<SettingObject>();
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(second);
    EXPECT_EQ(SettingObject::GetInstance(), setting);
}

TEST_F(SettingObjects, FillKeywordsIntoAddressesOnce) {
    Write(R"({"build": {
        "KeywordSetting": {"List": [{"Key": "Host", "Value": "http://a//"}]},
        "Current": {"Name": "One", "NetworkSetting": {"ServerURL": "<Host><platform>", "DownloadFileExt": "<Host>"}},
        "Environments": [{"Name": "Two", "NetworkSetting": {"ServerURL": "<Host>"}}]}})");
    const auto setting = SettingObject::GetInstance();
    EXPECT_EQ(SettingObject::Alias::ServerURL(), "http://a//android");
    EXPECT_EQ(SettingObject::Alias::DownloadFileExt(), "<Host>");
    // With the last argument true, a double slash in the path becomes one, while the one behind
    // the scheme stays.
    EXPECT_EQ(IOUtility::ReplaceSettingKeywordURL("<Host>x", nullptr, true), "http://a/x");
    EXPECT_TRUE(setting->SetEnvironmentFromName("One"));
    EXPECT_FALSE(setting->SetEnvironmentFromName("Three"));
    EXPECT_TRUE(setting->SetEnvironmentFromName("Two"));
    // Two, chosen later, keeps its keyword: they were filled in for the environment that was
    // current at loading.
    EXPECT_EQ(SettingObject::Alias::ServerURL(), "<Host>");
}

TEST_F(SettingObjects, AreMadeWhenATextHasKeywords) {
    Write("{}");
    const auto lookup = [](const std::string& keyword) {
        return keyword == "mine" ? std::optional<std::string>("a//b") : std::nullopt;
    };
    EXPECT_EQ(IOUtility::ReplaceSettingKeyword("<Platform>/<other>", lookup), "Android/<other>");
    EXPECT_EQ(IOUtility::ReplaceSettingKeywordURL("<mine>", lookup, true), "a/b");
}

TEST_F(SettingObjects, UnpackThePaymentKey) {
    Write(R"({"keys": {"AndroidPaymentSecureKey": "12345678901234"}})");
    Bytes key{'k', 'e', 'y'};
    // Packs the key in place with the secure key, then Base64 makes it text; the getter undoes
    // both.
    PackUtility::CryptDataFromKey(true, key, GlobalParam::AndroidPaymentSecureKey());
    const auto setting = SettingObject::GetInstance();
    setting->Current->PaymentSetting.AndroidPaymentPublicKey = ToBase64(key);
    EXPECT_EQ(setting->GetAndroidPaymentPublicKey(), "key");
}

}  // namespace
}  // namespace game
