/*
 * Checks the storage of one record per type and environment in password-protected files below
 * LocalData, and the removal of all of a user's data. The fixture points the data folder at a
 * temporary one, then sets the environment, registers the record with its password and gets a
 * handle for loading and saving. A save goes through side files next to the real one, ending in
 * .tran and .swap, and several tests leave these in a half-finished state. What must hold
 * throughout is that Load finds the old record or the new one, or falls back to the given default.
 */
#include "net/storage/LocalFileManager.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "net/storage/UserDeleteUtility.h"
#include "platform/file/File.h"
#include "platform/record/Records.h"
#include "tests/support/TemporaryFolder.h"

namespace game::net {
namespace {

struct SettingsRecord {
    std::string Name;
    int Volume = 50;
    std::vector<int> Steps;
    FIELDS(SettingsRecord, Name, Volume, Steps)
};
// Shares just Volume with SettingsRecord, so reading one as the other shows which fields are
// carried over.
struct OtherRecord {
    int Volume = 1;
    int Added = 9;
    FIELDS(OtherRecord, Volume, Added)
};
RECORDS(SettingsRecord, OtherRecord)

class LocalFileManagerTest : public testing::Test {
protected:
    LocalFileManagerTest() {
        _manager->SetEnv("dev");
        _manager->Register<SettingsRecord>("password");
        _records = _manager->Get<SettingsRecord>();
    }
    std::string Path() const { return _folder / "LocalData/dev/SettingsRecord"; }

    // The order counts: _data takes its path from _folder, and _manager is made when the variable
    // is already set.
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    Ref<LocalFileManager> _manager = New<LocalFileManager>();
    LocalFileStorage<SettingsRecord> _records;
    const SettingsRecord _record{"あ", 7, {1, 2}};
};

TEST_F(LocalFileManagerTest, KeepsARecordForEachEnvironment) {
    EXPECT_FALSE(_records.IsExist());
    // The argument is what Load returns when there is no record.
    EXPECT_EQ(_records.Load({"default"}).Name, "default");
    _records.Save(_record);
    const auto first = File::ReadAllBytes(Path());
    _records.Save(_record);
    EXPECT_NE(File::ReadAllBytes(Path()), first);  // each under its own salt
    EXPECT_EQ(_records.Load(), _record);
    // The same file read as another type: Volume is found as 7, Added is not in it and keeps 9.
    EXPECT_EQ(_manager->Get<SettingsRecord>().Cast<OtherRecord>().Load(), (OtherRecord{7, 9}));

    EXPECT_FALSE(LocalFileManager::GetDirect<SettingsRecord>("password", "prod").IsExist());
    EXPECT_EQ(LocalFileManager::GetDirect<SettingsRecord>("password", "dev").Load(), _record);
    _records.Delete();
    // The folder itself stays, but no side file may be left in it.
    EXPECT_TRUE(std::filesystem::is_empty(_folder / "LocalData/dev"));
    // The environment becomes part of the path, so a name that leads out of its folder is refused.
    EXPECT_THROW(_manager->SetEnv("../prod"), ArgumentException);
}

TEST_F(LocalFileManagerTest, AnUnregisteredRecordIsNeverWritten) {
    const auto records = _manager->Get<OtherRecord>();
    // Saving an unregistered record is silently skipped, so the later Load gives the defaults and
    // not 3 and 4.
    records.Save({3, 4});
    EXPECT_FALSE(records.IsExist());
    EXPECT_EQ(records.Load(), OtherRecord());
    EXPECT_THROW(_manager->Register<OtherRecord>(""), ArgumentException);

    _manager->Register<SettingsRecord>("another password");  // the first one stays
    _records.Save(_record);
    EXPECT_EQ(_manager->Get<SettingsRecord>().Load(), _record);
}

TEST_F(LocalFileManagerTest, ADamagedOrForeignFileCountsAsMissing) {
    _records.Save(_record);
    const auto good = File::ReadAllBytes(Path());
    auto truncated = good, altered = good;
    truncated.resize(40);
    // One flipped bit at unchanged length, so a check of the size alone would miss it.
    altered[40] ^= 1;
    for (const auto& content : {truncated, altered, Bytes(), Bytes(good.size(), 'x')}) {
        File::WriteAllBytes(Path(), content);
        EXPECT_EQ(_records.Load({"default"}).Name, "default");
    }
    // The file now holds the last content of the loop, all x; saving puts it aside under .damaged
    // before the new record takes its place.
    _records.Save(_record);
    EXPECT_EQ(File::ReadAllBytes(Path() + ".damaged"), Bytes(good.size(), 'x'))
        << "somebody may still mend it";
    EXPECT_EQ(_records.Load(), _record);

    // These bytes come from an earlier save and still load, so a file carries what is needed to
    // read it besides the password. A wrong password counts as no record and leaves the file
    // alone.
    File::WriteAllBytes(Path(), good);
    EXPECT_EQ(LocalFileManager::GetDirect<SettingsRecord>("other", "dev").Load({"default"}).Name, "default");
    EXPECT_EQ(_records.Load(), _record);
}

TEST_F(LocalFileManagerTest, AFullDiskLeavesTheOldRecord) {
    _records.Save(_record);
    // Writing to /dev/full fails with "no space left", so the save breaks in its side file, before
    // the real one is touched.
    std::filesystem::create_symlink("/dev/full", Path() + ".tran");
    try {
        _records.Save({"new"});
        FAIL();
    } catch (const StorageException& error) {
        EXPECT_EQ(error.StatusCode(), StorageStatusCodes::Full);
    }
    EXPECT_EQ(_records.Load(), _record);
    LocalFileManager::Delete();
    EXPECT_THROW(_records.Save(_record), StorageException);  // there is no folder any more
}

TEST_F(LocalFileManagerTest, RegisteringSettlesAnInterruptedReplacement) {
    _records.Save(_record);
    // The state after the old file was moved away and before the new one took its place; the empty
    // .tran must not win over .swap.
    std::filesystem::rename(Path(), Path() + ".swap");
    File::WriteAllBytes(Path() + ".tran", {});
    // A fresh manager, since it is Register that clears this up and the one of the fixture has
    // already registered the type.
    const auto manager = New<LocalFileManager>();
    manager->SetEnv("dev");
    manager->Register<SettingsRecord>("password");
    EXPECT_EQ(manager->Get<SettingsRecord>().Load(), _record);
    EXPECT_FALSE(File::Exists(Path() + ".swap") || File::Exists(Path() + ".tran"));
}

class LongLocalFileManagerTest : public LocalFileManagerTest {};

TEST_F(LongLocalFileManagerTest, AProcessKilledWhileSavingLeavesTheOldOrTheNewRecord) {
    // Steps repeats Volume, so a file mixed from two saves could not equal any number(i).
    const auto number = [](int i) { return SettingsRecord{std::string(3000, 'x'), i, {i}}; };
    _records.Save(number(0));
    const auto start = std::chrono::steady_clock::now();
    // Timed on the second save, which replaces a file as the saves of the child do.
    _records.Save(number(0));
    const auto saving = std::chrono::steady_clock::now() - start;
    int last = 0;
    for (int round = 0; round < 200; ++round) {
        int saved[2];
        ASSERT_EQ(pipe(saved), 0);
        const pid_t child = fork();
        if (child == 0) {
            // Starts above the last number seen, so whatever this child saves is newer than the
            // round before. It runs until it is killed.
            for (int i = last + 1;; ++i) {
                _records.Save(number(i));
                // Sends the closing zero of the empty text as a single byte. _exit leaves without
                // the cleanup handlers the child inherited from the parent.
                if (write(saved[1], "", 1) != 1) _exit(1);
            }
        }
        // Without this the parent would hold the pipe open itself, and read would wait forever if
        // the child died early.
        close(saved[1]);
        char signal;
        const bool hasSaved = read(saved[0], &signal, 1) == 1;
        // 37 and 200 share no factor, so round * 37 % 200 takes each value from 0 to 199 once. The
        // wait thus spreads from nothing to about one and a half times a save: round 1 waits
        // 37/130 of one.
        std::this_thread::sleep_for(saving * (round * 37 % 200) / 130);  // some moment of the next save
        kill(child, SIGKILL);
        // Waits until the child is really gone, so that nothing writes while the file is read.
        waitpid(child, nullptr, 0);
        close(saved[0]);
        ASSERT_TRUE(hasSaved);

        const auto record = LocalFileManager::GetDirect<SettingsRecord>("password", "dev").Load({"lost"});
        // A lost record would come back named "lost" with Volume 50 and fail here.
        ASSERT_EQ(record, number(record.Volume)) << round;
        ASSERT_GT(record.Volume, last);
        last = record.Volume;
    }
}

TEST_F(LocalFileManagerTest, DeletingTheUserLeavesNothing) {
    const test::TemporaryFolder cache;
    const test::Environment environment("GAME_CACHE_FOLDER", cache.Path());
    _records.Save(_record);
    std::filesystem::create_directories(cache / "a/b");
    for (const auto& path :
         {_folder / "dev_authenticate_id_token.bin", _folder / "other", cache / "a/file", cache / "file"}) {
        File::WriteAllBytes(path, {});
    }
    UserDeleteUtility::DeleteLocalData();
    EXPECT_FALSE(_records.IsExist());
    EXPECT_TRUE(std::filesystem::is_empty(cache.Path()));
    // What remains is "other": LocalData and the token file are gone, a file of unknown name in
    // the data folder is kept, and the cache is emptied altogether.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(_folder.Path()), {}), 1);
    EXPECT_TRUE(File::Exists(_folder / "other"));
}

}  // namespace
}  // namespace game::net
