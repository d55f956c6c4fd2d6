#pragma once

#include "framework/Platform.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"
#include "world/map/AssetKey.h"

namespace game::world {

// A sight on the map, at its own place or at one that was drawn.
class LandmarkController final : public Component {
public:
    static constexpr float DefaultSearchDistance = 20;

    world::AssetKey AssetKey() const { return _assetKey.Get(); }  // the landmark's id
    void SetAssetKey(const world::AssetKey& assetKey) { _assetKey = assetKey.Value; }
    float SearchDistance() const { return _searchDistance; }
    bool IsFixed() const { return _isFixed; }
    void SetFixed(bool isFixed) { _isFixed = isFixed; }
    Vector3 CenterPosition() const {
        return (_center ? Ptr<Transform>(_center) : GetTransform())->Position();
    }
    Ptr<Transform> TopLocator() const { return GetTransform()->Find("loc_top"); }

private:
    Serialized<std::string> _assetKey{"_assetKey"};
    Serialized<float> _searchDistance{"_searchDistance", DefaultSearchDistance};
    Serialized<Transform> _center{"_center", Optional};
    Serialized<bool> _isFixed{"isFixed", true};
};

}  // namespace game::world
