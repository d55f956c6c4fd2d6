#include "platform/settings/Settings.h"

#include <gtest/gtest.h>

#include "platform/file/File.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

std::string MessageOfGet(std::string_view name) {
    try {
        return Settings::Get(name);
    } catch (const SettingException& error) {
        return error.Message();
    }
}

TEST(Settings, AMissingSecretIsNamedWithItsFile) {
    test::TemporaryFolder folder;
    test::Environment file("GAME_SETTINGS", folder / "settings.json");
    EXPECT_EQ(MessageOfGet("hosts.api").find("The settings file '" + folder / "settings.json' can't be read"),
              0u);
    File::WriteAllBytes(
        folder / "settings.json",
        BytesOf(R"({"hosts":{"api":"https://api"},"keys":{"a":"","c":"hidden","list":["a"]}})"));
    EXPECT_EQ(Settings::Get("hosts.api"), "https://api");
    EXPECT_EQ(MessageOfGet("keys.a"),
              "Missing or empty in the settings file '" + folder / "settings.json': keys.a");
    EXPECT_EQ(MessageOfGet("keys.list"),
              "keys.list in the settings file '" + folder / "settings.json' is no text");
    try {
        Settings::Require({"keys.a", "keys.c", "keys.b"});
        FAIL();
    } catch (const SettingException& error) {
        EXPECT_TRUE(error.Message().ends_with(": keys.a, keys.b"));
    }
}

TEST(Settings, OfDevelopmentHaveTheFormsThatTheirReadersExpect) {
    const struct {
        const char* name;
        size_t length;
    } cases[] = {{"credentials.Encryption_Settings_PRODUCTION", 36},
                 {"keys.AndroidPaymentSecureKey", 14},
                 {"keys.Default_MapGenerateSeedKey", 14},
                 {"keys.CatalogSaltSuffix", 5}};
    for (const auto& c : cases) EXPECT_EQ(Settings::Get(c.name).size(), c.length) << c.name;
    EXPECT_NO_THROW(std::stoul(Settings::Get("keys.MasterDataCryptKey")));
    EXPECT_NO_THROW(std::stoul(Settings::Get("credentials.Sound_Parameter_Data")));
}

}  // namespace
}  // namespace platform
