/*
 * Builds the paths of master files per environment: with "dev", the file "items" lies in
 * Resource/dev/MasterData/items under the persistent data folder.
 */
#include "net/storage/MasterDataDownloadPathGetter.h"

#include "net/storage/EnvironmentName.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"

namespace game::net {

void MasterDataDownloadPathGetter::SetEnv(const std::string& env) {
    _env = CheckedEnvironmentName(env);
    // An empty name passes the check above, but then GetMasterDataPath throws and HasEnv stays
    // false.
    Directory::Create(GetMasterDataPath());
}

std::string MasterDataDownloadPathGetter::GetMasterDataPath() const {
    if (!HasEnv()) throw InvalidOperationException("The server environment isn't known yet");
    return Folders::PersistentData() + "/Resource/" + _env + "/MasterData";
}

std::string MasterDataDownloadPathGetter::GetMasterFilePath(const std::string& fileName) {
    if (!Path::IsPlainName(fileName)) throw ArgumentException("'" + fileName + "' is no plain file name");
    return GetMasterDataPath() + "/" + fileName;
}

}  // namespace game::net
