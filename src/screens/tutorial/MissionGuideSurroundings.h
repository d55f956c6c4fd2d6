#pragma once

#include <optional>
#include <string>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace platform {
class Rectangle;
}
namespace game::data {
struct UserDungeon;
}

// What the mission's guide asks of the world map and of the home screen.
namespace game::screens {

struct IMissionGuideMap {
    virtual ~IMissionGuideMap() = default;
    // Where the map shows them now; none for what it doesn't show.
    virtual std::optional<Vector3> GetDungeonPosition(const data::UserDungeon& userDungeon) const = 0;
    virtual std::optional<Vector3> GetLandmarkPosition(const std::string& landmarkId) const = 0;
    virtual bool IsValidCloud(const Vector3& position) const = 0;  // one still covers it
    virtual bool IsCompleteFreeCloud() const = 0;                  // the player has learnt to open clouds
    virtual Vector2 WorldToScreenPointFromWorldMapCamera(const Vector3& position) const = 0;
    virtual void SelectAt(const Vector3& position) = 0;  // as a tap on what stands there
};

struct ICurrentGuideMission {
    virtual ~ICurrentGuideMission() = default;
    virtual std::string GetCurrentMissionId() const = 0;  // empty without one
    virtual std::optional<bool> IsAchieved() const = 0;   // none without one
};

// The component that shows the mission in the home menu.
struct IGuideMissionItem {
    virtual ~IGuideMissionItem() = default;
    virtual Ptr<Rectangle> GetReceiveButtonRectTransform() const = 0;
};

}  // namespace game::screens
