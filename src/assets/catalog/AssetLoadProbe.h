#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Button;
class Label;
class Rectangle;
}  // namespace platform

namespace game::assets {

class AddressableAssetManager;

// For trying the content by hand: a button for every object that the catalogs name, which shows a fresh
// instance of it and how long that took.
class AssetLoadProbe final : public CancellationComponent {
public:
    AssetLoadProbe();

    const std::vector<std::string>& Keys() const { return _keys; }
    Task<> ReplaceCurrentSceneObject(std::string key);

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Task<> Start();
    void AddButton(const std::string& key);

    Serialized<Button> _buttonTemplate{"buttonTemplate"};
    Serialized<Rectangle> _buttonParent{"buttonParent"};
    Serialized<Label> _displayText{"_displayText"};
    Ref<AddressableAssetManager> _addressableAssetManager;
    std::vector<std::string> _keys;
    Ptr<SceneObject> _current;
    int _requestCount = 0;
};

}  // namespace game::assets
