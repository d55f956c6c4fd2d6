/*
 * Declares this game's own resource, user and account managers, each a thin layer over a general
 * base class. The resource and account managers are reset by the "Reboot" event, which a restart
 * raises before it loads its scene.
 */
#pragma once

#include "app/errors/GlobalErrorHandler.h"
#include "assets/loader/ResourceManager.h"
#include "data/user/UserManager.h"
#include "remote/account/AccountManager.h"

// What this game adds to the managers of the floors below, until the next restart.
namespace game::app {

class MainResourceManager final : public assets::ResourceManager {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().NeedCreator().ResetOn("Reboot"); }

    void SetErrorDelegate(const Ptr<IResourceErrorDelegate>& errorDelegate);
    void RemoveErrorDelegate();

protected:
    Task<Ref<assets::IAddressableAssetManager>> CreateAddressableAssetManager(
        std::string remoteHost) override;

private:
    // Kept so that the delegate's subscription can be ended or replaced.
    Subscription _exceptions;
};

class MainUserManager final : public data::UserManager {
public:
    MainUserManager();
};

class MainAccountManager final : public remote::AccountManager {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().NeedCreator().ResetOn("Reboot"); }
    void Initialize();
};

}  // namespace game::app
