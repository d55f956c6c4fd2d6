#include <gtest/gtest.h>

#include <thread>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Preferences.h"
#include "platform/locale/Locales.h"
#include "platform/locale/StringTable.h"
#include "platform/task/FrameLoop.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

// First, while none is selected.
TEST(Locales, ThereIsALanguageWithoutADataFolder) {
    test::Environment data("GAME_DATA_FOLDER", "/proc/none"), language("LC_ALL", "zh_CN.UTF-8"),
        others("LANGUAGE", "");
    EXPECT_EQ(Locales::Selected().Code, "zh-hant") << "the nearest that there is";
}

TEST(Locales, TheChosenLanguageIsToldOnceAndRemembered) {
    test::TemporaryFolder folder;
    test::Environment data("GAME_DATA_FOLDER", folder.Path());
    Locales::Select("ja");
    std::vector<std::string> told;
    auto subscription =
        Locales::SelectedChanged().Subscribe([&](const Locale& locale) { told.push_back(locale.Name); });
    Locales::Select("en");
    Locales::Select("en");
    EXPECT_THROW(Locales::Select("xx"), ArgumentException);
    subscription.Dispose();
    EXPECT_EQ(told, std::vector<std::string>{"English"});
    EXPECT_EQ(Locales::Selected().Code, "en");
    EXPECT_EQ(Preferences::Get("Locales/Selected"), "en");
}

struct Content {
    Content() {
        Directory::Create(folder / "strings/Menu");
        File::WriteAllBytes(folder / "strings/Menu/en.json", BytesOf(R"({"yes": "Yes", "no": ""})"));
        File::WriteAllBytes(folder / "strings/Menu/fr.json", BytesOf(R"({"yes": )"));
    }
    static Task<Ptr<StringTable>> Load(const std::string& locale) {
        auto task = StringTable::Load("Menu", locale, {});
        while (!task.IsCompleted()) {
            FrameLoop::RunFrame(0.01f);
            std::this_thread::yield();
        }
        return task;
    }
    test::TemporaryFolder folder;
    test::Environment environment{"GAME_CONTENT_FOLDER", folder.Path()};
};

TEST(StringTable, FindsTextsByKeyAndByNumber) {
    Content content;
    const auto table = content.Load("en").GetResult();
    ASSERT_TRUE(table);
    EXPECT_EQ(*table->Find("yes"), "Yes");
    EXPECT_EQ(*table->Find("no"), "");
    EXPECT_EQ(table->Find("maybe"), nullptr);
    EXPECT_EQ(*table->Find(StringReference{"", StringTable::IdOf("yes")}), "Yes");
    EXPECT_EQ(table->Find(StringReference{}), nullptr);
    EXPECT_TRUE(content.Load("en").GetResult() == table);
    StringTable::Release("Menu", "en");
    EXPECT_FALSE(table);
}

TEST(StringTable, AMissingFileGivesNoneAndABrokenOneAnError) {
    Content content;
    EXPECT_FALSE(content.Load("de").GetResult());
    try {
        content.Load("fr").GetResult();
        FAIL();
    } catch (const FormatException& error) {
        EXPECT_NE(error.Message().find("Menu/fr.json: JSON"), std::string::npos) << error.Message();
    }
}

}  // namespace
}  // namespace platform
