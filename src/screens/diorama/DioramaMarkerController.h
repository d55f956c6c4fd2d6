#pragma once

#include <array>
#include <map>

#include "assets/loader/ResourceContent.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "world/common/IDioramaMarkerPresenter.h"

namespace platform {
class Animator;
}

namespace game::screens {

// Marks the places of a diorama: one to which somebody may go, and the one that he has left. Each place has
// one marker at most.
class DioramaMarkerController final : public CancellationComponent,
                                      public Implements<world::IDioramaMarkerPresenter> {
public:
    Task<> Setup(Vector3 offset) override;  // nothing is shown before it has ended
    void ShowChangeMarkers(const std::vector<Model>& targets, bool existsLeader,
                           std::optional<Vector3> scale = {}) override;
    void ShowSelectMarker(int order, const Ptr<Transform>& target, bool leader,
                          std::optional<Vector3> scale = {}) override;
    void ChangeColor(int order, bool highlight) override;
    void DeleteAllMarker() override;

protected:
    void OnDestroyed() override;

private:
    enum Type { LeaderChange, NormalChange, LeaderSelect, NormalSelect, c_types };
    using Template = assets::ResourceContentRef<SceneObject>;

    Task<> Load(Type type, std::shared_ptr<std::array<Template, c_types>> templates);
    void Create(int order, const Ptr<Transform>& target, Type type, std::optional<Vector3> scale);

    std::array<Template, c_types> _markerResourcesRC;
    std::map<int, Ptr<Animator>> _markers;  // by the number of their place
    Vector3 _offset;                        // of each from its place
};

}  // namespace game::screens
