#pragma once

#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/collection/Sequence.h"
#include "platform/math/Bounds.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::world {

class CloudController;

using CloudList = std::vector<Ptr<CloudController>>;
using CloudCells = HashMap<int, HashMap<int, Ptr<CloudController>>>;  // by column and row; may hold none

// The clouds, as the rest of the map sees them. Positions are on the sea.
struct IWorldMapCloudMediator {
    virtual ~IWorldMapCloudMediator() = default;
    // Cells that are covered, or not, and have an open neighbour.
    virtual std::vector<Vector3> GetCloudCentersInRect(const Vector3& center, float width, float height,
                                                       bool isValidCloud = true) const = 0;
    // A random place near such a cell: one at most.
    virtual std::vector<Vector3> LotteryCloudPositionList(const Vector3& searchPos, float minSearchLength,
                                                          float maxSearchLength, bool isValid) const = 0;
    virtual std::optional<Vector3> LotteryCloudPosition(const Vector3& searchCenterPos, float minSearchLength,
                                                        float maxSearchLength, bool isValid) const = 0;
    virtual void SetShowCloud(bool isShow) = 0;  // all at once
    // The covered cells on the ship's way, if that is asked for, and at the locators.
    virtual Task<CloudList> CollectCloud(Vector3 startPos, Vector3 endPos, std::vector<Vector3> locatorList,
                                         bool path, CancellationToken token) = 0;
    virtual Bounds GetShowArea() const = 0;  // where clouds have models
    virtual const CloudCells& CloudMap() const = 0;
    virtual Sequence<Ptr<CloudController>> GetCloudEnumerator() const = 0;
};

struct ICloudValidator {
    virtual ~ICloudValidator() = default;
    virtual bool IsValidCloudView(const Vector3& position) const = 0;  // a cloud is there to be seen
};

}  // namespace game::world
