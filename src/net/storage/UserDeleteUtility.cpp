#include "net/storage/UserDeleteUtility.h"

#include "net/storage/LocalFileManager.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"

namespace game::net {

void UserDeleteUtility::DeleteLocalData() {
    Log::Info("[RZ] Delete player data.");
    LocalFileManager::Delete();
    DeleteIDTokenStorage();
    TryResetFolder(Folders::TemporaryCache());
}

void UserDeleteUtility::DeleteIDTokenStorage() {
    for (const auto& file :
         Directory::GetFiles(Folders::PersistentData(), "*authenticate_id_token.bin", true)) {
        File::Delete(file);
    }
}

void UserDeleteUtility::TryResetFolder(const std::string& folder) {
    try {
        if (Directory::Exists(folder)) {
            for (const auto& child : Directory::GetDirectories(folder)) Directory::Delete(child);
            for (const auto& file : Directory::GetFiles(folder)) File::Delete(file);
        }
        Directory::Create(folder);
    } catch (const Exception&) {
        // The rest stays; it is a cache.
    }
}

}  // namespace game::net
