#pragma once

#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/physics/Collider.h"

namespace game::world {

// A part of the sea that is open only while a season runs.
class RestrictCloudBounds final : public Component {
public:
    void Set(std::string restrictCloudId, Ptr<platform::Collider> collider) {
        _restrictCloudId = std::move(restrictCloudId);
        _collider = std::move(collider);
    }
    const std::string& RestrictCloudId() const { return _restrictCloudId; }
    Ptr<platform::Collider> Collider() const { return _collider; }
    bool IsInsideCollider(const Vector3& normalizedPosition) const {  // never while the collider is off
        return _collider && _collider->WorldBounds().Contains(normalizedPosition);
    }

private:
    Serialized<std::string> _restrictCloudId{"_restrictCloudId"};
    Serialized<platform::Collider> _collider{"_collider"};
};

// The scene's closed parts, and the points whose cells open with them.
class RestrictCloudBoundsGetter final : public Object {
public:
    using List = std::vector<Ptr<RestrictCloudBounds>>;
    const List& GetList() const { return _list; }
    void SetList(List list) { _list = std::move(list); }
    bool IsInsideCollider(const Vector3& position) const;

private:
    List _list;
};
class RestrictCloudLocatesGetter final : public Object {
public:
    using List = std::vector<Ptr<Transform>>;
    const List& GetList() const { return _locatorList; }
    void SetList(List list) { _locatorList = std::move(list); }

private:
    List _locatorList;
};

}  // namespace game::world
