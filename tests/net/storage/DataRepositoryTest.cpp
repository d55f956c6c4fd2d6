/*
 * Checks that encrypted rows on disk reach a table, and how missing or damaged files are told
 * apart. PreloadFile reads the file over some frames, and Load afterwards hands the rows to the
 * table from what was preloaded, without going to the disk itself. So Preload has to finish before
 * Load, and a file written in between is not seen. A last test covers the storage below it, which
 * reports whether a folder can be written.
 */
#include "net/storage/DataRepository.h"

#include <gtest/gtest.h>

#include "net/http/AesEncryption.h"
#include "net/storage/MasterDataLocalFileStorage.h"
#include "platform/file/File.h"
#include "platform/record/Records.h"
#include "platform/settings/Settings.h"
#include "platform/task/FrameLoop.h"
#include "tests/support/TemporaryFolder.h"

namespace game::net {
namespace {

struct MasterRow {
    std::string Id;
    int Power = 0;
    FIELDS(MasterRow, Id, Power)
};
RECORDS(MasterRow)

struct MasterTable {
    std::vector<MasterRow> rows;
    void Add(MasterRow row) { rows.push_back(std::move(row)); }
};

class DataRepositoryTest : public testing::Test {
protected:
    // Serves as both the salt factory and the path getter, so the repository receives the same
    // object twice.
    class Release final : public Object,
                          public Implements<IMasterDataSaltFactory, IMasterDataDownloadPathGetter> {
    public:
        Bytes Create(const std::string&) override { return {salt.begin(), salt.end()}; }
        std::string GetMasterFilePath(const std::string& fileName) override { return folder / fileName; }
        test::TemporaryFolder folder;
        // Can be changed by a test, so that the repository looks for another salt than the one the
        // file was written with.
        std::string salt = "release_hash";
    };

    void WriteFile(std::string_view json) {
        const auto password = Settings::Get("credentials.Encryption_Settings_PRODUCTION");
        // The salt is spelled out here and not taken from _release, so files keep the first salt
        // even after a test changes the other.
        File::WriteAllBytes(_release->folder / "rows.json",
                            AesEncryption::Encrypt(BytesOf(json), password, "release_hash"));
    }
    void Preload() {
        // Both are started before a frame runs, so they overlap; neither may disturb the other.
        // GetResult brings out an exception that the task ended with.
        const auto first = _repository->PreloadFile(), second = _repository->PreloadFile();
        while (!first.IsCompleted() || !second.IsCompleted()) FrameLoop::RunFrame(0.01f);
        first.GetResult();
        second.GetResult();
    }

    // Must be declared before _repository, whose initialiser uses it.
    Ref<Release> _release = New<Release>();
    Ref<DataRepository<MasterTable, MasterRow>> _repository =
        New<DataRepository<MasterTable, MasterRow>>("rows.json", _release, _release);
    MasterTable _table;
};

TEST_F(DataRepositoryTest, AddsTheRowsOfAPreloadedFile) {
    Preload();  // there is no file yet
    // The keys are in lower case while the fields are Id and Power, so the match must ignore case.
    // Row b has no power and keeps 0, and its unknown key is skipped.
    WriteFile(R"({"data":[{"id":"a","power":1},{"id":"b","unknown":2}]})");
    _repository->Load(_table);
    EXPECT_TRUE(_table.rows.empty());
    Preload();
    _repository->Load(_table);
    EXPECT_EQ(_table.rows, (std::vector<MasterRow>{{"a", 1}, {"b", 0}}));
}

TEST_F(DataRepositoryTest, DropsAFileThatCannotBeRead) {
    // The top is an array, "data" is missing, the second row has a text for a number, and the JSON
    // breaks off.
    for (const char* json :
         {"[{\"id\":\"a\"}]", "{}", "{\"data\":[{\"id\":\"a\"},{\"power\":\"high\"}]}", "{\"data\":["}) {
        WriteFile(json);
        Preload();
        try {
            _repository->Load(_table);
            ADD_FAILURE() << json;
        } catch (const MasterDataCorruptedException& error) {
            EXPECT_EQ(error.FileName(), "rows.json");
        }
        _repository->Load(_table);  // nothing is left in memory
    }
    // An empty file is an error, unlike a missing one, which loads as no rows.
    File::WriteAllBytes(_release->folder / "rows.json", {});  // what a full disk leaves
    Preload();
    EXPECT_THROW(_repository->Load(_table), MasterDataCorruptedException);
    WriteFile("{\"data\":[]}");
    // The JSON is valid, but the salt no longer matches the one it was encrypted with.
    _release->salt = "older release";
    Preload();
    EXPECT_THROW(_repository->Load(_table), MasterDataCorruptedException);
}

TEST(MasterDataLocalFileStorage, TellsWhyItCannotWrite) {
    const test::TemporaryFolder folder;
    const auto storage = New<MasterDataLocalFileStorage>();
    std::exception_ptr error;
    EXPECT_TRUE(storage->WriteTest(folder.Path(), error, 1024));
    // The reason comes back through error and is not thrown.
    EXPECT_FALSE(storage->WriteTest(folder / "missing", error, 1024));
    EXPECT_EQ(TypeNameOf(error), "DirectoryNotFoundException");
    // Reading a missing file yields no bytes instead of an exception.
    EXPECT_TRUE(storage->ReadLocalFileBytes(folder / "missing", {}).GetResult().empty());
}

}  // namespace
}  // namespace game::net
