#include "platform/file/Preferences.h"

#include <gtest/gtest.h>

#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

// Each folder is like a new start of the program.
struct DataFolder {
    test::TemporaryFolder folder;
    test::Environment environment{"GAME_DATA_FOLDER", folder.Path()};
};

TEST(Preferences, AreThereInTheNextRun) {
    DataFolder first;
    Preferences::Set("a/b.c", "line\n\"日本\"\\");
    Preferences::Set("empty", "");
    Preferences::Set("gone", "x");
    Preferences::Delete("gone");
    {
        DataFolder other;
        EXPECT_FALSE(Preferences::Has("a/b.c"));
    }
    EXPECT_EQ(Preferences::Get("a/b.c"), "line\n\"日本\"\\");
    EXPECT_EQ(Preferences::Get("empty", "fallback"), "");
    EXPECT_EQ(Preferences::Get("gone", "fallback"), "fallback");
}

TEST(Preferences, AChangeShowsAtOnceAlsoAfterAFirstLook) {
    DataFolder data;
    EXPECT_EQ(Preferences::Get("a"), "");
    Preferences::Set("a", "1");
    EXPECT_EQ(Preferences::Get("a"), "1");
    Preferences::DeleteAll();
    EXPECT_FALSE(Preferences::Has("a"));
}

TEST(Preferences, ADamagedFileIsKeptAsideAndDoesNotStopTheProgram) {
    DataFolder data;
    File::WriteAllBytes(data.folder / "preferences.json", BytesOf("{\"a\": \"b"));
    EXPECT_FALSE(Preferences::Has("a"));
    Preferences::Set("c", "d");
    EXPECT_EQ(Preferences::Get("c"), "d");
    EXPECT_EQ(File::ReadAllText(data.folder / "preferences.json.damaged"), "{\"a\": \"b");
}

TEST(Preferences, ATextThatWasCutInsideACharacterSpoilsNothing) {
    DataFolder data;
    Preferences::Set("a", "b");
    Preferences::Set("c", "d\xff");
    EXPECT_EQ(Preferences::Get("c"), "d\uFFFD");
    EXPECT_EQ(ReadJson<Value>(File::ReadAllText(data.folder / "preferences.json")),
              Value(PropertyMap{{"a", "b"}, {"c", "d\uFFFD"}}));
}

}  // namespace
}  // namespace platform
