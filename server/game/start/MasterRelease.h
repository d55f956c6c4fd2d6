#pragma once

#include <map>
#include <string>

#include "platform/file/Bytes.h"
#include "platform/record/Value.h"

namespace server {

// The tables of content/master as the game downloads them: one encrypted file each, and a list of them all. A
// table is a JSON file named as the game asks for it ("master_characters.json"), with a list of rows.
class MasterRelease {
public:
    MasterRelease(const std::string& folder, const std::string& password);

    static constexpr int Key = 1;
    const std::string& Hash() const { return _hash; }  // changes with any change in the tables
    platform::Value Manifest() const;
    const platform::Bytes* Find(const std::string& name) const;

private:
    std::string _hash;
    std::map<std::string, platform::Bytes> _files;
};

}  // namespace server
