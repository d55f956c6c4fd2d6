#include "platform/device/Device.h"

#include <gtest/gtest.h>

#include "platform/device/Application.h"
#include "platform/file/File.h"
#include "platform/thread/ThreadPool.h"
#include "tests/support/FakeBrowser.h"

namespace platform {
namespace {

TEST(Device, SpeaksTheLanguageOfTheSystem) {
    const struct {
        const char *all, *messages, *usual, *languages;
        SystemLanguage language;
    } cases[] = {{"", "", "ja_JP.UTF-8", "", SystemLanguage::Japanese},
                 {"", "", "en_GB", "", SystemLanguage::English},
                 {"", "", "zh_TW.UTF-8", "", SystemLanguage::ChineseTraditional},
                 {"", "", "zh_CN", "", SystemLanguage::ChineseSimplified},
                 {"", "", "zh.UTF-8", "", SystemLanguage::Chinese},
                 {"", "", "vi_VN", "", SystemLanguage::Vietnamese},
                 {"", "", "hi_IN", "", SystemLanguage::Hindi},
                 {"", "", "fr_BE@euro", "", SystemLanguage::French},
                 {"", "", "eo", "", SystemLanguage::Unknown},
                 {"", "", "", "fr", SystemLanguage::Unknown},
                 {"", "", "C.UTF-8", "fr", SystemLanguage::Unknown},
                 {"", "", "en_US.UTF-8", "fr:en", SystemLanguage::French},
                 {"", "th_TH.UTF-8", "en_US.UTF-8", "", SystemLanguage::Thai},
                 {"fr_FR.UTF-8", "th_TH.UTF-8", "en_US.UTF-8", "", SystemLanguage::French},
                 {"C", "th_TH.UTF-8", "en_US.UTF-8", "", SystemLanguage::Unknown}};
    for (const auto& c : cases) {
        test::Environment all("LC_ALL", c.all), messages("LC_MESSAGES", c.messages), usual("LANG", c.usual),
            languages("LANGUAGE", c.languages);
        EXPECT_EQ(Device::Language(), c.language)
            << c.all << "|" << c.messages << "|" << c.usual << "|" << c.languages;
    }
    EXPECT_EQ(static_cast<int>(SystemLanguage::ChineseTraditional), 41);
    EXPECT_EQ(static_cast<int>(SystemLanguage::Unknown), 43);
}

TEST(Device, KnowsItself) {
    EXPECT_EQ(Device::Id().size(), 32u);
    EXPECT_GT(Device::MemoryUsage(), 1 << 20);
    EXPECT_GT(Device::ProcessorCount(), 0);
    EXPECT_GT(Device::SystemMegabytes(), 0);
    EXPECT_FALSE(Device::Model().empty());
    EXPECT_FALSE(Device::OperatingSystem().empty());
    Device::SetClipboard("copied");
    EXPECT_EQ(Device::Clipboard(), "copied");
}

TEST(AwakeScreen, LastsUntilTheLastHandleIsGone) {
    AwakeScreen first;
    {
        AwakeScreen second;
        AwakeScreen moved = std::move(second);
        first.Release();
        first.Release();
        EXPECT_TRUE(AwakeScreen::IsHeld());
    }
    EXPECT_FALSE(AwakeScreen::IsHeld());
}

TEST(Application, AnAddressReachesTheBrowserAsOneArgument) {
    test::FakeBrowser browser;
    const std::string url = "https://host/a?b=c&d='$(touch${IFS}x)';e|f";
    EXPECT_TRUE(Application::OpenUrl(url));
    EXPECT_EQ(browser.Opened(), url + "|");
}

// It would keep a lock for as long as it is open.
TEST(Application, TheBrowserInheritsNoFile) {
    test::FakeBrowser browser;
    ASSERT_EQ(dup2(STDERR_FILENO, 77), 77);
    EXPECT_TRUE(Application::OpenUrl("https://host"));
    EXPECT_EQ(browser.Opened(), "https://host|");
    close(77);
}

// The end of the game waits for its workers, and a browser stays open for hours.
TEST(Application, TheBrowserKeepsNoWorkerBusy) {
    test::FakeBrowser browser;
    File::WriteAllBytes(browser.folder / "xdg-open", BytesOf("#!/bin/sh\nexec /bin/sleep 1\n"));
    EXPECT_TRUE(Application::OpenUrl("https://host"));
    EXPECT_FALSE(ThreadPool::IsBusy());
}

TEST(Application, OpensNothingButWebPages) {
    test::FakeBrowser browser;
    for (const char* url : {"", "https://", "file:///etc/passwd", "--help", "market://details?id=a",
                            "javascript:x", " https://host", "https://host/a b", "https://host/\n"}) {
        EXPECT_FALSE(Application::OpenUrl(url)) << url;
    }
    EXPECT_FALSE(File::Exists(browser.folder / "opened"));
    test::Environment path("PATH", browser.folder / "none");
    EXPECT_FALSE(Application::OpenUrl("https://host"));
}

TEST(Application, TellsOfFocusOnlyWhenItChanges) {
    std::vector<bool> told;
    auto subscription =
        Application::FocusChanged().Subscribe([&](bool hasFocus) { told.push_back(hasFocus); });
    for (const bool hasFocus : {true, false, false, true}) Application::SetFocus(hasFocus);
    subscription.Dispose();
    EXPECT_EQ(told, (std::vector{false, true}));
}

}  // namespace
}  // namespace platform
