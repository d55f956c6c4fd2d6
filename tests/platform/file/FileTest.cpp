#include "platform/file/File.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <atomic>
#include <thread>

#include "platform/file/Directory.h"
#include "platform/file/FileError.h"
#include "platform/file/Path.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Waits.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

using test::TemporaryFolder;
using Names = std::vector<std::string>;

TEST(Path, JoinsWithOneSeparatorUnlessTheRightPartStandsAlone) {
    const struct {
        const char *left, *right, *joined;
    } cases[] = {{"a", "b/c", "a/b/c"},
                 {"a/", "b", "a/b"},
                 {"https://host", "news/top.html", "https://host/news/top.html"},
                 {"a", "/b", "/b"},
                 {"", "b", "b"},
                 {"a", "", "a"}};
    for (const auto& c : cases) EXPECT_EQ(Path::Combine(c.left, c.right), c.joined);
    EXPECT_EQ(Path::Combine("a", "b", "c"), "a/b/c");
}

TEST(Path, TakesNamesApart) {
    const struct {
        const char *path, *folder, *nameOnly, *extension, *withoutExtension;
    } cases[] = {{"a.b/c.tar.gz", "a.b", "c.tar", ".gz", "a.b/c.tar"},
                 {"a.b/c", "a.b", "c", "", "a.b/c"},
                 {"/c.", "/", "c", "", "/c"},
                 {"c.txt", "", "c", ".txt", "c"}};
    for (const auto& c : cases) {
        EXPECT_EQ(Path::Folder(c.path), c.folder);
        EXPECT_EQ(Path::NameOnly(c.path), c.nameOnly);
        EXPECT_EQ(Path::Extension(c.path), c.extension);
        EXPECT_EQ(Path::WithoutExtension(c.path), c.withoutExtension);
    }
}

TEST(Path, TellsNamesThatWouldLeaveTheirFolder) {
    for (const char* name : {"a.bin", "..a", "日本"}) EXPECT_TRUE(Path::IsPlainName(name)) << name;
    for (const char* name : {"", ".", "..", "a/b", "/a", "..\\a"})
        EXPECT_FALSE(Path::IsPlainName(name)) << name;
    EXPECT_FALSE(Path::IsPlainName(std::string_view("a\0b", 3)));
}

TEST(File, ReadsBackWhatWasWritten) {
    TemporaryFolder folder;
    for (const size_t size : {0, 1, 4096, 100'001}) {
        Bytes data(size);
        for (size_t i = 0; i < size; ++i) data[i] = static_cast<uint8_t>(i * 7);
        File::WriteAllBytes(folder / "plain", data);
        EXPECT_EQ(File::ReadAllBytes(folder / "plain"), data);
        File::WriteSafely(folder / "safe", data);
        EXPECT_EQ(File::ReadAllBytes(folder / "safe"), data);
        EXPECT_EQ(File::Size(folder / "safe"), static_cast<int64_t>(size));
    }
    EXPECT_EQ(Directory::GetFiles(folder.Path()), (Names{folder / "plain", folder / "safe"}));
    EXPECT_FALSE(File::ReadAllText("/proc/self/statm").empty());  // tells no length
}

TEST(File, ASafeWriteThatFindsNoRoomKeepsTheOldContent) {
    TemporaryFolder folder;
    File::WriteSafely(folder / "record", BytesOf("old"));
    int32_t code = 0;
    {
        test::FullDisk limit(1000);
        try {
            File::WriteSafely(folder / "record", Bytes(5000));
        } catch (const DiskFullException& error) {
            code = error.Code();
        }
    }
    EXPECT_EQ(code, DiskFullException::StorageFullHandler);
    EXPECT_EQ(File::ReadAllText(folder / "record"), "old");
    EXPECT_EQ(Directory::GetFiles(folder.Path()), Names{folder / "record"});
}

TEST(File, AFullDiskIsToldWithItsCode) {
    try {
        File::WriteAllBytes("/dev/full", Bytes(10));
        FAIL();
    } catch (const DiskFullException& error) {
        EXPECT_EQ(error.Code(), DiskFullException::StorageFull);
        EXPECT_TRUE(error.Message().starts_with("Disk full."));
        EXPECT_EQ(error.TypeName(), "IOException");
    }
}

TEST(File, OnlyItsOwnerReadsASafelyWrittenFile) {
    TemporaryFolder folder;
    File::WriteSafely(folder / "key", BytesOf("secret"));
    struct stat status;
    ASSERT_EQ(stat((folder / "key").c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
}

TEST(File, MovingNeverReplacesAnything) {
    TemporaryFolder folder;
    File::WriteAllBytes(folder / "a", BytesOf("a"));
    File::WriteAllBytes(folder / "b", BytesOf("b"));
    EXPECT_THROW(File::Move(folder / "a", folder / "b"), IOException);
    EXPECT_EQ(File::ReadAllText(folder / "b"), "b");
    File::Move(folder / "a", folder / "c");
    EXPECT_EQ(File::ReadAllText(folder / "c"), "a");
    EXPECT_THROW(File::Move(folder / "a", folder / "d"), FileNotFoundException);
    EXPECT_THROW(File::Move(folder / "c", folder / "none/d"), DirectoryNotFoundException);
}

TEST(File, WhatIsMissingIsToldByKind) {
    TemporaryFolder folder;
    EXPECT_THROW(File::ReadAllBytes(folder / "none"), FileNotFoundException);
    EXPECT_THROW(File::ReadAllBytes(folder / "none/file"), DirectoryNotFoundException);
    EXPECT_THROW(File::ReadAllBytes(folder / std::string(300, 'x')), PathTooLongException);
    EXPECT_THROW(File::ReadAllBytes(folder.Path()), UnauthorizedAccessException);
    EXPECT_THROW(File::WriteSafely(folder / "none/file", {}), DirectoryNotFoundException);
    EXPECT_NO_THROW(File::Delete(folder / "none"));
    EXPECT_THROW(File::Delete(folder / "none/file"), DirectoryNotFoundException);
    EXPECT_FALSE(File::Exists(folder.Path()));
}

TEST(File, ReadingInTheBackgroundEndsOnTheMainThreadAndHonoursTheToken) {
    TemporaryFolder folder;
    File::WriteAllBytes(folder / "a", BytesOf("text"));
    const auto wait = [](const Task<Bytes>& task) {
        while (!task.IsCompleted()) {
            FrameLoop::RunFrame(0.01f);
            std::this_thread::yield();
        }
    };
    const auto read = File::ReadAllBytesAsync(folder / "a", {});
    wait(read);
    EXPECT_EQ(TextOf(read.GetResult()), "text");
    CancellationTokenSource source;
    const auto canceled = File::ReadAllBytesAsync(folder / "a", source.Token());
    source.Cancel();
    wait(canceled);
    EXPECT_TRUE(canceled.IsCanceled());
}

TEST(Directory, FindsFilesByPatternAlsoInSubfolders) {
    TemporaryFolder folder;
    Directory::Create(folder / "x/y");
    for (const char* name : {"a_token.bin", "b.txt", "x/token.bin", "x/y/[1].bin"}) {
        File::WriteAllBytes(folder / name, {});
    }
    EXPECT_EQ(Directory::GetFiles(folder.Path(), "*token.bin"), Names{folder / "a_token.bin"});
    EXPECT_EQ(Directory::GetFiles(folder.Path(), "*token.bin", true),
              (Names{folder / "a_token.bin", folder / "x/token.bin"}));
    EXPECT_EQ(Directory::GetFiles(folder.Path(), "[?].bin", true), Names{folder / "x/y/[1].bin"});
    EXPECT_EQ(Directory::GetDirectories(folder.Path()), Names{folder / "x"});
    EXPECT_THROW(Directory::GetFiles(folder / "none"), DirectoryNotFoundException);
}

TEST(Directory, GoesWithEverythingInItButNotWithWhatLinksLeadTo) {
    TemporaryFolder folder;
    Directory::Create(folder / "x/y");
    File::WriteAllBytes(folder / "kept", {});
    ASSERT_EQ(symlink(folder.Path().c_str(), (folder / "x/y/link").c_str()), 0);
    Directory::Delete(folder / "x");
    EXPECT_FALSE(Directory::Exists(folder / "x"));
    EXPECT_TRUE(File::Exists(folder / "kept"));
    EXPECT_THROW(Directory::Delete(folder / "x"), DirectoryNotFoundException);
}

TEST(Directory, GoesAlsoWhileSomebodyWritesThere) {
    const TemporaryFolder folder;
    std::atomic<bool> isOver = false;
    std::thread writer([&] {
        while (!isOver) {
            try {
                File::WriteSafely(folder / "x/file", Bytes(1));
            } catch (const IOException&) {  // the folder is gone at this moment
            }
        }
    });
    for (int i = 0; i < 300; ++i) {
        Directory::Create(folder / "x");
        EXPECT_NO_THROW(Directory::Delete(folder / "x"));
    }
    isOver = true;
    writer.join();
}

TEST(Directory, TestsWhetherThereIsRoom) {
    TemporaryFolder folder;
    EXPECT_GT(Directory::FreeBytes(folder.Path()), 0u);
    EXPECT_FALSE(Directory::TestWrite(folder.Path(), 1024));
    EXPECT_EQ(TypeNameOf(Directory::TestWrite(folder / "none", 1024)), "DirectoryNotFoundException");
    std::exception_ptr failure;
    {
        test::FullDisk limit(1000);
        failure = Directory::TestWrite(folder.Path(), 1024);
    }
    EXPECT_TRUE(MessageOf(failure).starts_with("Disk full."));
    EXPECT_TRUE(Directory::GetFiles(folder.Path()).empty());
}

TEST(Folders, FollowTheEnvironmentAndAreForTheirOwnerOnly) {
    TemporaryFolder folder;
    test::Environment data("GAME_DATA_FOLDER", ""), shared("XDG_DATA_HOME", folder / "share");
    const auto path = Folders::PersistentData();
    EXPECT_EQ(Path::Folder(path), folder / "share");
    struct stat status;
    ASSERT_EQ(stat(path.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0700u);
    test::Environment own("GAME_DATA_FOLDER", folder / "own");
    EXPECT_EQ(Folders::PersistentData(), folder / "own");
}

TEST(Folders, WithoutAHomeNothingGoesToAPlaceOfOthers) {
    TemporaryFolder folder;
    test::Environment own("GAME_DATA_FOLDER", ""), shared("XDG_DATA_HOME", ""), home("HOME", folder / "home");
    EXPECT_TRUE(Folders::PersistentData().starts_with(folder / "home/"));
    test::Environment none("HOME", "");
    EXPECT_FALSE(Folders::PersistentData().starts_with("/tmp"));
}

}  // namespace
}  // namespace platform
