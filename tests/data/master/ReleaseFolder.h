/*
 * Lets a test place encrypted master data files in a temporary folder and load them through the
 * shared MasterDataManager. The object registers itself as the manager's repository factory and
 * serves as path getter for the files it creates, so both sides use one folder. Password and salt
 * must match between writing and loading, so the manifest has to hold its final release key and
 * hash before a file is written.
 */
#pragma once

#include <map>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterDataManifest.h"
#include "net/http/AesEncryption.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/record/Value.h"
#include "platform/settings/Settings.h"
#include "platform/task/FrameLoop.h"
#include "server/game/start/MasterRelease.h"
#include "tests/support/TemporaryFolder.h"

namespace test {

// A downloaded release of master data in a folder, and the manager bound to it.
class ReleaseFolder final
    : public platform::Object,
      public platform::Implements<game::data::IRepositoryFactory, game::net::IMasterDataDownloadPathGetter> {
public:
    game::data::MasterDataManifest manifest{.release_key = "7", .hash = "abcdef"};

    std::string GetMasterFilePath(const std::string& fileName) override { return _folder / fileName; }
    std::unique_ptr<game::net::MasterDataFile> Create(
        const std::string& fileName, platform::Ptr<game::net::IMasterDataSaltFactory> salts) override {
        return std::make_unique<game::net::MasterDataFile>(fileName, salts, this);
    }

    // The rows are pasted unescaped after "Data":, so they must be JSON already. The salt joins
    // key and hash: the default manifest gives "7_abcdef".
    void Write(const std::string& fileName, std::string_view rows) {
        const auto password = platform::Settings::Get("credentials.Encryption_Settings_PRODUCTION");
        const auto salt = manifest.release_key + "_" + manifest.hash;
        WriteEncrypted(fileName,
                       game::net::AesEncryption::Encrypt(
                           platform::BytesOf("{\"Data\":" + std::string(rows) + "}"), password, salt));
    }
    void WriteEncrypted(const std::string& fileName, platform::ByteView content) {
        platform::File::WriteAllBytes(_folder / fileName, content);
    }

    // The tables of a content folder, as a server releases them.
    std::vector<std::string> LoadTables(const std::string& folder) {
        const server::MasterRelease content(
            folder, platform::Settings::Get("credentials.Encryption_Settings_PRODUCTION"));
        // The folder's own key and hash replace the defaults before Load binds the manifest, so
        // that it describes the release these files come from.
        const auto release = content.Manifest();
        manifest.release_key = release["release_key"].ToText();
        manifest.hash = release["hash"].ToText();
        for (const auto& path : platform::Directory::GetFiles(folder, "*.json")) {
            const std::string name(platform::Path::FileName(path));
            WriteEncrypted(name, *content.Find(name));
        }
        return Load();
    }
    // Binds, loads everything, and tells which files failed.
    std::vector<std::string> Load() {
        // The factory and the manifest are set before any loading, and the preload is run to its
        // end before LoadAsync starts. Only the result of LoadAsync is returned.
        auto& manager = *game::data::MasterDataManager::GetInstance();
        manager.SetInterface({platform::Ref<game::data::IRepositoryFactory>::Share(this)});
        manager.Binding(manifest);
        Finish(manager.PreloadMasterFiles());
        return Finish(manager.LoadAsync());
    }

    // Runs frames by hand in steps of 0.01, so it returns only once the task has completed.
    template <class T>
    static T Finish(platform::Task<T> task) {
        while (!task.IsCompleted()) platform::FrameLoop::RunFrame(0.01f);
        return task.GetResult();
    }

private:
    TemporaryFolder _folder;
};

}  // namespace test
