#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"

namespace game::assets {

// A release of the content as hosts offer it: the catalog with its version, and the bundles.
struct ContentRelease {
    std::string Hash;
    // By name: "catalog_1.hash", "catalog_1.data" and one for each bundle.
    std::map<std::string, Bytes> Files;
    std::vector<std::string> Mistakes;  // in JSON and SVG files, which are in the release all the same

    void Write(const std::string& folder) const;  // into an empty or a new one, wholly or not at all
};

// Makes releases of a content folder. The files of one folder become one bundle, so that a change is a small
// download. What the program always has with it ("builtin", "strings") and what it downloads in another way
// ("master") is left out.
//
// A JSON file needs the files that it names by their paths, and all files below a folder that it names with a
// slash at the end; "/" is everything. They are downloaded along with it.
class ContentPacker {
public:
    static std::vector<std::string> FilesIn(const std::string& folder);  // their paths in it
    static ContentRelease Pack(const std::string& folder, const std::string& password);
};

}  // namespace game::assets
