#pragma once

#include <optional>
#include <vector>

#include "battle/ai/Target.h"
#include "platform/math/Vector2.h"
#include "platform/object/Event.h"

// What the player's finger means for the party: gestures, the flag that it plants, and the targets around it.
namespace game::battle {

enum class VirtualPadState { None, Down, NonDragUp, Drag, Up, Cancel };

struct VirtualPadPartyMoveEventData {
    VirtualPadState State = VirtualPadState::None;
    Vector2 DragVec;
    std::optional<Vector3> GroundPosition;  // below the finger
};

enum class VirtualPadPartyStateEventType { None, SkillSelectingCancel };
struct VirtualPadPartyStateEventData {
    VirtualPadPartyStateEventType StateEventType = VirtualPadPartyStateEventType::None;
};

struct IVirtualPadEventProvider {
    virtual ~IVirtualPadEventProvider() = default;
    virtual Event<const VirtualPadPartyMoveEventData&>& EventAction() = 0;
    virtual Event<const VirtualPadPartyStateEventData&>& StateEventAction() = 0;
    virtual bool IsTapVirtualPad() const = 0;
};

using TargetCollection = std::vector<Ptr<ITarget>>;

// The flag at the party's goal, with a dotted circle and outlined targets until it is confirmed.
struct ITapFlagEffect {
    virtual ~ITapFlagEffect() = default;
    virtual bool IsBuilt() const = 0;
    virtual Vector3 CurrentPosition() const = 0;
    virtual void ShowFlagBuildPoint(const Vector3& position, float radius,
                                    const TargetCollection& targets) = 0;
    virtual void UpdateFlagBuildPoint(const Vector3& position, const TargetCollection& targets) = 0;
    virtual void ConfirmFlagBuildPoint(bool isConfirmed) = 0;  // otherwise only the circle ends
    virtual void ClearFlag(bool immediately) = 0;
};

// The targets that the party was sent to, as long as they are valid.
struct IActionTargetListProcessor {
    virtual ~IActionTargetListProcessor() = default;
    virtual void SetActionTargetList(const TargetCollection& targets, const Vector3& searchPosition,
                                     float searchLength) = 0;
    virtual void DisposeActionTargetList() = 0;
    virtual void ValidateActionTargetList(bool checkSearchRange) = 0;  // an empty one ends
    virtual const TargetCollection& ActionTargetList() const = 0;
    virtual bool IsActive() const = 0;
    virtual const TargetCollection& ValidObjects() const = 0;
    virtual const TargetCollection& ValidEnemies() const = 0;
    virtual const TargetCollection& ValidDestroyableTargets() const = 0;
};

}  // namespace game::battle
