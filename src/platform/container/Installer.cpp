#include "platform/container/Installer.h"

#include <map>

namespace platform {

namespace {

using InstallerTable = std::map<std::string_view, Ref<AssetInstaller> (*)()>;
InstallerTable& AllInstallers() {
    static auto* all = new InstallerTable;  // filled by static objects of other sources
    return *all;
}

}  // namespace

InstallerPath::InstallerPath(std::string_view path, Ref<AssetInstaller> (*make)()) {
    AllInstallers()[path] = make;
}

Ref<AssetInstaller> AssetInstaller::Load(std::string_view path) {
    const auto found = AllInstallers().find(path);
    if (found == AllInstallers().end())
        throw ArgumentException("There is no installer '" + std::string(path) + "'");
    return found->second();
}

}  // namespace platform
