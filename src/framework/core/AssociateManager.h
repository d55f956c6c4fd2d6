#pragma once

#include <unordered_map>
#include <unordered_set>

#include "framework/core/Singleton.h"

namespace game {

// Keeps what code made at run time (a texture, a material, a mesh) for as long as one of the objects that use
// it lives.
class AssociateManager : public SingletonGO<AssociateManager> {
public:
    bool AssociateEngineObject(Ref<Object> source, const Ptr<Object>& reference);  // false when known already
    // Without any other reference the source goes in the next frame.
    bool UnassociateEngineObject(const Ptr<Object>& source, const Ptr<Object>& reference);

protected:
    void OnUpdate() override;

private:
    std::unordered_map<Ref<Object>, std::unordered_set<Ptr<Object>>> _engineObjects;
};

}  // namespace game
