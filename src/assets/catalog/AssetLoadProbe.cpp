/*
 * Lists the loadable scene objects of the catalogs as buttons and shows one instance at a time.
 * Start waits for the manager, collects keys from the locators and then adds the buttons; a click
 * runs ReplaceCurrentSceneObject. Loads may overlap, and a request number decides which of them
 * may show its result.
 */
#include "assets/catalog/AssetLoadProbe.h"

#include "assets/catalog/AddressableAssetManager.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "platform/log/Log.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Button.h"

namespace game::assets {

namespace {

const ComponentType<AssetLoadProbe> s_assetLoadProbe;

}  // namespace

AssetLoadProbe::AssetLoadProbe() : _addressableAssetManager(New<AddressableAssetManager>()) {}

void AssetLoadProbe::OnStarted() { Start().Forget(); }

Task<> AssetLoadProbe::Start() {
    co_await _addressableAssetManager->Initialize({});
    for (const auto& locator : Catalogs::Locators()) {
        for (auto& key : locator->Keys()) {
            // Keys that lead to no SceneObject are skipped. A key that two locators know is listed
            // twice.
            if (!locator->Locate(key, &TypeOf<SceneObject>()).empty()) _keys.push_back(std::move(key));
        }
    }
    for (const auto& key : _keys) AddButton(key);
}

void AssetLoadProbe::AddButton(const std::string& key) {
    const auto object = Clone(*_buttonTemplate->GetSceneObject(), _buttonParent->GetSceneObject());
    if (const auto label = object->GetComponentInChildren<Label>(true)) label->SetText(key);
    // The clone is switched on explicitly, so the template itself can stay hidden.
    object->SetActive(true);
    object->GetComponent<Button>()->Clicked().Subscribe(
        [this, key] { ReplaceCurrentSceneObject(key).Forget(); });
}

Task<> AssetLoadProbe::ReplaceCurrentSceneObject(std::string key) {
    if (_current) {
        ReleasedAssetNameLogger::Log("TestInstance_" + key);
        Destroy(std::exchange(_current, nullptr));
    }
    // Each call takes the next number. If call 2 starts while call 1 still loads, call 1 finds 2
    // in the count afterwards and leaves without making an instance.
    const int request = ++_requestCount;
    const auto startTime = DateTime::UtcNow();
    Ref<Object> original;
    try {
        original = co_await Catalogs::Load(TypeOf<SceneObject>(), key);
    } catch (const Exception& error) {
        Log::Warning("There is no instance of " + key + ": " + error.Message());
    }
    // The component may have been destroyed during the wait, so this comes before its fields are
    // used. A failed load gets past it and still shows its time.
    if (!IsAlive() || request != _requestCount) co_return;
    if (original) _current = Clone(*Cast<SceneObject>(original));
    _displayText->SetText(Format("Used Time: {0}ms", (DateTime::UtcNow() - startTime).TotalMilliseconds()));
}

void AssetLoadProbe::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _addressableAssetManager->Dispose();
    _keys.clear();
}

}  // namespace game::assets
