#pragma once

#include "battle/ai/PartyStateMachine.h"
#include "battle/parties/PartyInput.h"

namespace game::battle {

enum class MoveFormationType { Start, Update, ForceMove };

// The party as its states see it. What a handle changes ends with it.
struct IPartySubStateIdleStrategyAgent {
    virtual ~IPartySubStateIdleStrategyAgent() = default;
    [[nodiscard]] virtual AutoReleaseHandle Stop() = 0;  // of the formation
    // Gives the members targets that they can reach; true when one has any.
    virtual bool QueryTargetInAttackRange() = 0;
};
struct IPartySubStateMoveStrategyAgent : Implements<IPartySubStateIdleStrategyAgent> {
    virtual bool IsMoveCompleted() const = 0;
    virtual bool IsArriveAtFlagPoint(const Vector3& flagPoint) const = 0;
    virtual Vector3 CurrentPosition() const = 0;
    [[nodiscard]] virtual AutoReleaseHandle StartEscapeMode() = 0;    // nobody fights
    [[nodiscard]] virtual AutoReleaseHandle StartDragDashMode() = 0;  // all run, straight on
    [[nodiscard]] virtual AutoReleaseHandle StartMoveMode() = 0;
    virtual void Move(const Vector3& targetPosition, MoveFormationType formationType) = 0;
    virtual void SearchTapTargets(const Vector3& targetPosition, TargetCollection& targets) = 0;  // fills it
    virtual float SearchLength() const = 0;
    virtual bool IsSearchable() const = 0;  // the party does as it is told
    virtual bool IsMovable() const = 0;
    virtual bool IsStopped() const = 0;  // by a blow
    virtual bool IsShowFlagVisual() const = 0;
    // What breakable thing blocks the way; may be none.
    virtual Ptr<ITarget> FindBreakableObject(const Vector3& currentPosition,
                                             const Vector3& targetPosition) const = 0;
    virtual bool IsVirtualPadDragPartyMoveSpeedUp() const = 0;
    virtual bool IsVirtualPadDragIgnoreAreaCost() const = 0;
};

// Moves the party as the player's finger or the auto mode says. Nobody acts on targets while a finger is
// down; when the party has arrived, it does.
class PartySubStateMoveStrategy final : public PartySubStateStrategy {
public:
    PartySubStateMoveStrategy() : PartySubStateStrategy(EnumText(PartyAISearchStateType::Move)) {}
    void Initialize(PartyStateStrategy& stateStrategy, Ptr<IPartySubStateMoveStrategyAgent> agent,
                    Ptr<IPartyAIStateRequestReceiver> requestReceiver, Ptr<ITapFlagEffect> tapFlagEffect,
                    Ptr<IActionTargetListProcessor> actionTargetListProcessor,
                    Ptr<IVirtualPadEventProvider> virtualPadEventProvider);

    // The auto mode's goal, or as far as one gets. Nothing while the party is on its way.
    void SetTargetPosition(const Vector3& position, bool showFlag);

protected:
    void OnEnterSubState(const std::string& previousState, const std::any& argument,
                         Disposables& disposables) override;
    PartyAIStrategyCommand OnUpdateSubState() override;
    void OnExitSubState(const std::string& nextState) override;

private:
    // What lasts as long as a touch. It serves one touch after the other.
    class TouchTimingDisposable final : public IAutoReleaseObject {
    public:
        bool IsDisposed() const { return _handles.empty(); }
        void Add(AutoReleaseHandle handle) { _handles.push_back(std::move(handle)); }
        void SetEscapeModeDisposable(AutoReleaseHandle handle);
        void Dispose() override;

    private:
        std::vector<AutoReleaseHandle> _handles;
        AutoReleaseHandle _escapeMode;
    };

    void OnVirtualPad(const VirtualPadPartyMoveEventData& data);
    void BeginFlagMove(const Vector3& movePoint, const std::optional<Vector3>& touchPoint);
    void MoveFlag(const Vector3& position);
    bool IsAtBay(const Vector3& partyPosition, const Vector3& direction);
    void DragMove(const Vector3& partyPosition, const Vector3& goal);
    void EndTouch(bool isConfirmed, bool showFlag, bool isDragging);

    Vector3 CalcAvailableTouchPosition(const Vector3& next, const Vector3& current) const;
    void SearchTargets(const Vector3& position);
    void UpdateActionTargetList();
    void RequestMoveToTargetPosition(const Vector3& position, std::function<void()> onChangeFailed);
    void UpdateTargetPosition(const Vector3& position, bool fromPad);
    void ReleaseDragDash();

    Ptr<IPartySubStateMoveStrategyAgent> _agent;
    Ptr<IPartyAIStateRequestReceiver> _requestReceiver;
    std::shared_ptr<TouchTimingDisposable> _touchTiming = std::make_shared<TouchTimingDisposable>();
    Ptr<ITapFlagEffect> _tapFlagEffect;
    Ptr<IActionTargetListProcessor> _actionTargets;
    Vector3 _targetPosition;           // the party's last goal
    TargetCollection _currentTargets;  // found by the last search
    Vector3 _searchPosition;
    float _searchLength = 0;
    AutoReleaseHandle _dragDash;  // while a drag lasts
    Vector3 _dragPosition, _dragDirection;
    float _dragTime = 0;  // for which the finger has led no farther, in seconds of the game
};

}  // namespace game::battle
