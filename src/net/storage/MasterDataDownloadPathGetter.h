#pragma once

#include "net/storage/DataRepository.h"

namespace game::net {

// Where downloaded tables lie: a folder for each server environment, and beside each file the digest of what
// was stored. File names come from the server: plain ones only, anything else throws ArgumentException.
class MasterDataDownloadPathGetter final : public Object, public Implements<IMasterDataDownloadPathGetter> {
public:
    void SetEnv(const std::string& env);  // makes its folders
    bool HasEnv() const { return !_env.empty(); }
    std::string GetMasterDataPath() const;  // the folder; throws before there is an environment
    std::string GetMasterFilePath(const std::string& fileName) override;
    std::string GetMasterHashFilePath(const std::string& fileName) {
        return GetMasterFilePath(fileName + ".hash");
    }

private:
    std::string _env;
};

// What came of loading a stored text.
enum class ResultLoadStorageType {
    Succeeded = 0,
    Failed_Etc = -1,
    Failed_FileNotFound = -2,
    Failed_Read = -3,
    Failed_Header = -4,
    Failed_Hash = -5,
};
struct ResultLoadStorage {
    explicit ResultLoadStorage(std::string data)
        : Type(ResultLoadStorageType::Succeeded), Data(std::move(data)) {}
    explicit ResultLoadStorage(ResultLoadStorageType type) : Type(type) {}

    const ResultLoadStorageType Type;
    const std::optional<std::string> Data;  // none unless it succeeded
};

}  // namespace game::net
