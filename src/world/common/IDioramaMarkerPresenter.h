#pragma once

#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "platform/scene/Transform.h"
#include "platform/task/Task.h"

namespace game::world {

// The markers that show what is chosen in a diorama.
struct IDioramaMarkerPresenter {
    struct Model {
        int Order = 0;        // of the placement that the marker belongs to
        Ptr<Transform> Node;  // what the marker follows
    };

    virtual ~IDioramaMarkerPresenter() = default;
    virtual Task<> Setup(Vector3 offset) = 0;
    virtual void ShowChangeMarkers(const std::vector<Model>& targets, bool existsLeader,
                                   std::optional<Vector3> scale = std::nullopt) = 0;
    virtual void ShowSelectMarker(int order, const Ptr<Transform>& target, bool leader,
                                  std::optional<Vector3> scale = std::nullopt) = 0;
    virtual void ChangeColor(int order, bool highlight) = 0;
    virtual void DeleteAllMarker() = 0;
};

}  // namespace game::world
