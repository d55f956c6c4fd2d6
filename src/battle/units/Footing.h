#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/scene/Component.h"

namespace game::battle {

class BaseCharacterController;

// Where a fighter is seen: beside the rocks and the others, and before whom he leaps at. Ways are open to
// whoever is narrower than his stand, so his place may be too near for it. He walks and strikes from his
// place.
class Footing final : public Component {
public:
    void SetFighter(Ptr<BaseCharacterController> fighter);  // who has his model

    static Vector3 PlaceOf(BaseCharacterController& fighter);  // on the ground, also while he leaps

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;  // after the motions

private:
    void StandAside();
    Vector3 BesideRocks(Vector3 place) const;
    std::optional<Vector3> BesideKeeper(const Vector3& place) const;
    Vector3 BesideOthers(const Vector3& place) const;
    void Leap();
    void TakeAlong();
    std::optional<Vector3> FindLanding() const;

    Ptr<BaseCharacterController> _fighter;
    Ptr<Transform> _figure;           // what his motions move
    Vector3 _leap;                    // by which they have moved it
    float _radius = 0;                // of his stand
    Vector3 _place;                   // in the last frame
    Vector3 _clear;                   // his place, but beside the rocks and a keeper who falls
    std::optional<Vector3> _aside;    // from his place
    std::optional<Vector3> _landing;  // while he leaps at somebody
    bool _isStanding = false, _isFalling = false, _isLeaping = false;

    // His shadow and what effects hang on, with their places while he stands.
    std::vector<std::pair<Ptr<Transform>, Vector3>> _beside;
};

}  // namespace game::battle
