/*
 * Lends loading indicators and takes them back for reuse. A lent one comes from the front of the
 * idle queue or, if that has none, from the provider; a returned one is deactivated and put below
 * _objectRoot. Once that object is gone, nothing is lent or taken back.
 */
#include "assets/image/LoadingIndicatorPool.h"

#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::assets {

Ptr<SceneObject> LoadingIndicatorProvider::Instantiate() { return platform::Instantiate(_address); }

Ptr<SceneObject> LoadingIndicatorPool::DequeueReusableIndicator() {
    if (!_objectRoot) return nullptr;
    Ptr<SceneObject> indicator;
    // An idle indicator may have been destroyed while it waited; such entries are dropped.
    while (!indicator && !_reusableIndicators.empty()) {
        indicator = _reusableIndicators.front();
        _reusableIndicators.pop_front();
    }
    if (!indicator) indicator = _provider->Instantiate();
    if (!indicator) return nullptr;
    indicator->SetActive(true);
    indicator->GetTransform()->SetLocalPosition({1, 1, 1});
    indicator->GetTransform()->SetLocalScale({1, 1, 1});
    return indicator;
}

void LoadingIndicatorPool::EnqueueReusableIndicator(Ptr<SceneObject> indicator) {
    if (!_objectRoot || !indicator) return;
    indicator->SetActive(false);
    // Taken off the loader, so that it can outlive it.
    indicator->SetParent(_objectRoot, false);
    _reusableIndicators.push_back(std::move(indicator));
}

void LoadingIndicatorPool::Dispose() {
    if (_objectRoot) Destroy(_objectRoot);
    _reusableIndicators.clear();
}

}  // namespace game::assets
