#pragma once

#include "platform/container/Binder.h"
#include "platform/container/Inject.h"

namespace platform {

// Adds bindings to the container that runs it. Its own members are filled before. A component of a scene may
// be one.
class IInstaller : public Binder {
public:
    virtual ~IInstaller() = default;
    virtual void InstallBindings() = 0;
};

class Installer : public Object, public IInstaller {};

// An installer that is found by a path:
//   static const InstallerAsset<AudioInstaller> s_audioInstaller{"Installers/AudioInstaller"};
class AssetInstaller : public Installer {
public:
    static Ref<AssetInstaller> Load(std::string_view path);  // a new one each time
};

class InstallerPath {
protected:
    InstallerPath(std::string_view path, Ref<AssetInstaller> (*make)());
};
template <class TInstaller>
class InstallerAsset : InstallerPath {
public:
    explicit InstallerAsset(std::string_view path)
        : InstallerPath(path, []() -> Ref<AssetInstaller> { return New<TInstaller>(); }) {}
};

}  // namespace platform
