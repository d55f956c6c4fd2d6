#pragma once

#include <string>
#include <vector>

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/container/Inject.h"
#include "platform/text/DateTime.h"
#include "world/map/IWorldMapCloudMediator.h"

namespace game::data {
class MstConst;
class MstRestrictClouds;
class UserDungeons;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::world {

class CloudCalculator;
class RestrictCloudBounds;
class RestrictCloudBoundsGetter;

enum class EnumOpenSpaceAroundCloud { None = 0, Front = 1, Back = 2, Left = 3, Right = 4 };

// Switches colliders on for the moment of a question. Handles aren't counted: the first one that ends
// switches them off.
class CloudManipulator final : public Object {
public:
    [[nodiscard]] AutoReleaseHandle EnableRestrictCloudBounds() const;
    [[nodiscard]] AutoReleaseHandle EnableCloudCollider() const;  // of all covered cells

private:
    Inject<RestrictCloudBoundsGetter> _restrictCloudBoundsGetter;
    Inject<IWorldMapCloudMediator> CloudMediator;
};

// Tells whether a cell of the sea is still covered ("valid"). One that nobody opened is, and so is all that
// lies in a closed part of the sea.
class CloudChecker final : public Object {
public:
    void Init();
    void RefreshRestrictCloudTime();  // learns the seasons that haven't ended yet
    void SetUserSeaDifficultyLevel(int level) { _userSeaDifficultyLevel = level; }

    bool IsValidCloud(const Vector3& pos) const { return IsValidCloud(pos.x, pos.z); }
    bool IsValidCloud(float x, float z) const;
    bool IsValidCloud(int w, int h) const;
    bool IsHiddenByCloud(const Vector3& pos) const;  // it lies below one, or close beside or behind one
    bool IsValidNormalCloud(float posX, float posZ) const;
    bool IsValidNormalCloud(int w, int h) const;
    bool IsValidRestrictCloud(int w, int h) const;
    bool IsValidRestrictCloud(const Vector3& pos) const;
    // By the position itself, not by its cell.
    bool CheckInsideBounds(const Vector3& pos, std::string& restrictCloudAreaId) const;
    EnumOpenSpaceAroundCloud GetSpaceAroundCloud(int w, int h) const;  // the first open neighbour

    bool IsUnlockEventAreaTargetId(const std::string& mainDungeonId) const {
        return mainDungeonId == _eventAreaUnlockTriggerMainDungeonId;
    }
    bool IsUnlockedEventArea() const;
    // Since the last refresh a season has ended, or one has begun that still runs.
    bool HasShowRestrictCloud() const;
    bool HasHideRestrictCloud() const;
    bool IsNeedUpdateRestrictCloud() const;

    // The player hasn't opened them.
    bool IsOpenedRestrictCloudLocator(const CloudList& controllers) const;
    bool IsOpenedRestrictCloudLocator(int w, int h) const;

private:
    Ptr<RestrictCloudBounds> FindBounds(const Vector3& pos) const;

    Inject<CloudCalculator> _cloudCalculator;
    Inject<CloudManipulator> Manipulator;
    Inject<RestrictCloudBoundsGetter> _restrictCloudBoundsGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstRestrictClouds> _mstRestrictClouds;
    Inject<data::MstConst> _mstConst;

    std::vector<DateTimeOffset> _showRestrictTime, _hideRestrictTime;
    std::string _eventAreaUnlockTriggerMainDungeonId;
    int _userSeaDifficultyLevel = GameConfigParam::FirstRoundSeaDifficultyLevel;
};

}  // namespace game::world
