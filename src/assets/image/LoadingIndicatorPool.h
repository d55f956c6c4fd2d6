#pragma once

#include <deque>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"

namespace game::assets {

struct ILoadingIndicatorProvider {
    virtual ~ILoadingIndicatorProvider() = default;
    virtual Ptr<SceneObject> Instantiate() = 0;
};

// Makes each indicator from a template.
class LoadingIndicatorProvider final : public Object, public Implements<ILoadingIndicatorProvider> {
public:
    explicit LoadingIndicatorProvider(std::string address) : _address(std::move(address)) {}
    Ptr<SceneObject> Instantiate() override;

private:
    std::string _address;
};

// Loading indicators for everybody; idle ones wait below an object of the pool's own.
class LoadingIndicatorPool final : public Object, public Implements<IDisposable> {
public:
    LoadingIndicatorPool(Ref<ILoadingIndicatorProvider> provider, Ptr<SceneObject> objectRoot)
        : _provider(std::move(provider)), _objectRoot(std::move(objectRoot)) {}

    Ptr<SceneObject> DequeueReusableIndicator();  // none once the pool's object is gone
    void EnqueueReusableIndicator(Ptr<SceneObject> indicator);
    void Dispose() override;

private:
    Ref<ILoadingIndicatorProvider> _provider;
    Ptr<SceneObject> _objectRoot;
    std::deque<Ptr<SceneObject>> _reusableIndicators;
};

}  // namespace game::assets
