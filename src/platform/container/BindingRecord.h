#pragma once

#include "platform/container/Binding.h"

namespace platform {

class SceneObject;

// What a container knows of one binding.
struct BindingRecord {
    const Type* implementation = nullptr;
    ListContracts list = nullptr;
    std::function<MadeSupply(Container&)> source;  // none for a ready instance
    ObjectScope scope = ObjectScope::Cached;
    Identifier id;
    bool ifNotBound = false;
    bool eager = false;
    bool copied = false;       // into child containers
    bool replaceable = false;  // gives way to a later binding of the same contract

    ContractList contracts;  // one without a type is served by an earlier binding
    Ptr<Object> object;
    Ref<Object> owner;
    Ptr<SceneObject> sceneObject;  // made for it
    bool making = false;
    bool ready = false;  // made, and its members are filled or being filled
    int depth = 0;       // of transient objects that need another one of their kind

    void Forget() {
        object = nullptr;
        sceneObject = nullptr;
        owner.Reset();
    }
};

}  // namespace platform
