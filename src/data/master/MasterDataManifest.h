#pragma once

#include "net/storage/DataRepository.h"

namespace game::data {

struct MasterFile {
    std::string name;
    std::string md5;
    int64_t size = 0;  // in bytes
    FIELDS(MasterFile, name, md5, size)
};

// A release of the fixed tables, as the server describes it.
struct MasterDataManifest {
    std::string release_key;
    std::string hash;
    std::vector<MasterFile> master_file_list;
    int64_t size = 0;
    FIELDS(MasterDataManifest, release_key, hash, master_file_list, size)
};

using net::IMasterDataSaltFactory, net::MasterDataCorruptedException;

// One salt for all files of a release.
class MasterDataSaltFactory final : public Object, public Implements<IMasterDataSaltFactory> {
public:
    explicit MasterDataSaltFactory(const MasterDataManifest& manifest)
        : _salt(manifest.release_key + "_" + manifest.hash) {}
    Bytes Create(const std::string& masterFileName) override { return {_salt.begin(), _salt.end()}; }

private:
    const std::string _salt;
};

// Files are still missing or broken after the last attempt to load them.
class MasterDataNotFoundException : public Exception {
public:
    explicit MasterDataNotFoundException(std::string message, std::exception_ptr inner = nullptr)
        : Exception(std::move(message), std::move(inner)) {}
    std::string_view TypeName() const override { return "MasterDataNotFoundException"; }
};

// The file of a type of rows: CharacterParameter is in master_character_parameters.json.
class MasterFineNameGetter {
public:
    static std::string GetFileName(std::string_view rowName);
    template <class Row>
    static std::string GetFileName() {
        return GetFileName(TypeOf<Row>().Name());
    }
    static std::string ConvertToSnakeCase(std::string_view name);
    static std::string GetSimplePluralForm(std::string name);
};

// The way back. It doesn't find every name: some plurals are ambiguous.
class MasterTypeNameGetter {
public:
    static std::string GetTypeNameFromFileName(std::string fileName);
    static std::string GetSingularForm(std::string word);
    static std::string ConvertToPascalCase(std::string_view name);
};

}  // namespace game::data
