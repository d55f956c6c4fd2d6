#pragma once

#include <map>

#include "assets/loader/ResourceContent.h"
#include "framework/core/Singleton.h"
#include "platform/content/SpriteAtlas.h"

namespace game::ui {

// Brings the atlases that pictures ask for when they are shown. Each is loaded once and kept.
class AtlasManager final : public SingletonGO<AtlasManager> {
public:
    using Callback = SpriteAtlas::Receiver;

    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // None: not loaded.
    Ref<Sprite> GetSprite(const std::string& atlasName, const std::string& spriteName) const;
    Task<> LoadAtlas(std::string atlasName, Callback callback = nullptr);
    void Clear();

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void AtlasRequested(const std::string& atlasName, const Callback& callback);

    std::map<std::string, assets::ResourceContentRef<SpriteAtlas>> _atlasInfos;
    Subscription _requests;
};

}  // namespace game::ui
