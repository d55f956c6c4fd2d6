/*
 * Pins down how constants and credentials behave at their edges. The credentials are asked for
 * under a temporary data folder, where an installation key appears. Names and values are converted
 * in both directions, and one without a match falls back to a default instead of failing.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "framework/settings/Credentials.h"
#include "framework/settings/GameConstants.h"
#include "tests/support/TemporaryFolder.h"

namespace game {
namespace {

TEST(Credentials, OfThisMachineComeFromAKeyThatOnlyItsOwnerCanRead) {
    const test::TemporaryFolder folder;
    // Has to be set before the first credential is asked for, so that the key is made in the
    // temporary folder.
    const test::Environment data("GAME_DATA_FOLDER", folder.Path());
    const auto password = Credentials::Storage_Account_Info();
    EXPECT_EQ(password.size(), 23u);
    EXPECT_EQ(Credentials::Storage_AdvertisingVerification_Data().size(), 32u);
    EXPECT_EQ(password, Credentials::Storage_Account_Info());
    EXPECT_NE(password, Credentials::Storage_Reach_Latest_Main_Dungeon_Data());

    struct stat status {};
    ASSERT_EQ(stat((folder / "installation.key").c_str(), &status), 0);
    // The mask strips the file type from the mode; 0600 leaves reading and writing to the owner
    // and nothing to others.
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    EXPECT_EQ(Credentials::Encryption_Settings_PRODUCTION().size(), 36u);
}

TEST(GameConstants, UnknownNamesMeanTheLowestSetting) {
    using Constants = GameSettingsConstants;
    using Quality = Constants::GraphicsQuality;
    for (const auto quality : {Quality::Low, Quality::Middle, Quality::High, Quality::Maximum}) {
        EXPECT_EQ(Constants::ToggleNameToGraphicsQuality(Constants::GraphicsQualityToToggleName(quality)),
                  quality);
    }
    EXPECT_EQ(Constants::GraphicsQualityToToggleName(static_cast<Quality>(7)), "low_graphic");
    EXPECT_EQ(Constants::ToggleNameToGraphicsQuality(""), Quality::Low);
    // Both directions end at 30 frames: 120 has no name of its own, and fps_45 no number.
    EXPECT_EQ(Constants::FpsToToggleName(120), "fps_30");
    EXPECT_EQ(Constants::ToggleNameToFps("fps_45"), 30);
    EXPECT_EQ(Constants::ToggleNameToFps("fps_60"), 60);
}

TEST(GameConstants, LandmarksAreNoTagOfTheSet) {
    EXPECT_FALSE(TagName::HasName(TagName::LANDMARK));
    EXPECT_TRUE(TagName::HasName("Ignore Drag"));
    EXPECT_FALSE(TagName::HasName("blue"));
    EXPECT_EQ(TagName::All().size(), 21u);
    EXPECT_TRUE(NavMeshAgentTypeName::HasName("SeaShip"));
    EXPECT_TRUE(SortingLayerName::HasName("Default"));
}

TEST(RTUserAccount, StorageFailuresHaveAnOffset) {
    EXPECT_EQ(RTUserAccount::Create_Failed_Storage(-201), RTUserAccount::Failed_Manager);
    EXPECT_TRUE(RTUserAccount(4).IsSucceeded());
    EXPECT_FALSE(RTUserAccount::Failed_Repository.IsSucceeded());
}

}  // namespace
}  // namespace game
