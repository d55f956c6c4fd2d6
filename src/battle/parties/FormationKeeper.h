#pragma once

#include <array>
#include <memory>
#include <vector>

#include "framework/async/Cancellation.h"
#include "platform/math/Quaternion.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"
#include "world/movement/Range.h"

namespace game::battle {

class BaseCharacterController;

// One member's place in the formation. Without a direction: where it is now.
struct IFormationAnchor {
    virtual ~IFormationAnchor() = default;
    virtual Vector3 GetPosition(std::optional<Vector3> forward = {}) const = 0;
    virtual Vector3 GetOffsetPosition(std::optional<Vector3> forward = {}) const = 0;
    virtual Ptr<Transform> GetPositionAsTransform() const = 0;  // what its member follows
    virtual bool IsFrontPosition() const = 0;
};

// Keeps the places of a party around its pivot: first as in the picture of the team, later around the middle
// of those who still stand. Walls push places in.
class FormationKeepController final : public CancellationComponent {
public:
    enum class AnchorType { Diorama, ActualGravity, _MAX };
    ENUM(AnchorPositionType, Front = 1, Middle = 2, Back = 4);

    void Initialize(const Vector3& centerAnchor);
    void RegisterAnchorPosition(const Ptr<BaseCharacterController>& member, const Vector3& position);
    void PostInitialize();  // once all members are there

    Ptr<IFormationAnchor> GetAnchor(const Ptr<BaseCharacterController>& member) const;
    float GetOutSideRadius() const { return _outSideRadius[Index(_currentType)]; }
    float GetInSideRadius() const { return _inSideRadius[Index(_currentType)]; }
    bool IsActualGravityMode() const { return _currentType == AnchorType::ActualGravity; }
    void ChangeActualGravityMode();         // for good
    void UpdateFormation(bool forceReset);  // each frame

    Event<const world::Range&, const world::Range&>& OnUpdateFormationRange() {  // outer, inner
        return _onUpdateFormationRange;
    }

private:
    class FormationAnchor;
    struct Slot {
        Ptr<BaseCharacterController> member;
        Ref<FormationAnchor> anchor;
        bool wasActive = true;
        bool IsActive() const;
    };
    static size_t Index(AnchorType type) { return static_cast<size_t>(type); }

    void Center(bool activeOnly);
    void UpdateRadius(AnchorType type, bool activeOnly);
    void UpdateGravityCenter();
    void UpdatePositionType();
    void UpdateFormationRange();
    void StandApart();

    std::vector<Slot> _slots;  // in the order of the party
    Vector3 _centerAnchorPosition;
    AnchorType _currentType = AnchorType::Diorama;
    std::array<float, 2> _outSideRadius{}, _inSideRadius{};
    Event<const world::Range&, const world::Range&> _onUpdateFormationRange;
};

}  // namespace game::battle
