#include "server/game/start/MasterRelease.h"

#include "net/http/AesEncryption.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"
#include "server/game/TableFile.h"

namespace server {

using platform::BytesOf;

MasterRelease::MasterRelease(const std::string& folder, const std::string& password) {
    std::map<std::string, std::string> tables;
    platform::Hash hash(platform::HashKind::Md5);
    if (platform::Directory::Exists(folder)) {
        for (const auto& path : platform::Directory::GetFiles(folder, "*.json")) {
            auto text = "{\"Data\":" + ReadTable(path) + "}";
            hash.Add(BytesOf(platform::Path::FileName(path)));
            hash.Add(BytesOf(text));
            tables.emplace(platform::Path::FileName(path), std::move(text));
        }
    }
    _hash = platform::ToHex(hash.Finish());
    const auto salt = std::to_string(Key) + "_" + _hash;
    for (const auto& [name, text] : tables) {
        _files.emplace(name,
                       game::net::AesEncryption::Encrypt(BytesOf(text), BytesOf(password), BytesOf(salt)));
    }
}

platform::Value MasterRelease::Manifest() const {
    platform::Value::List files;
    int64_t total = 0;
    for (const auto& [name, content] : _files) {
        const auto size = static_cast<int64_t>(content.size());
        files.push_back(platform::PropertyMap{
            {"name", name}, {"md5", platform::ToHex(platform::Md5(content))}, {"size", size}});
        total += size;
    }
    return platform::PropertyMap{
        {"release_key", std::to_string(Key)}, {"hash", _hash}, {"master_file_list", files}, {"size", total}};
}

const platform::Bytes* MasterRelease::Find(const std::string& name) const {
    const auto found = _files.find(name);
    return found == _files.end() ? nullptr : &found->second;
}

}  // namespace server
