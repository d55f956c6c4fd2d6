/*
 * Declares the common base of everything that can be aimed at, hit or scripted in a battle.
 * Outside code meets it through small interfaces, and most of their queries answer with null or an
 * empty value here, so a subclass overrides what it really offers. Handles and lists connect the
 * parts: a pause or a speed lasts as long as its handle is held, and effects and script events
 * stay listed until a frame step finds them ended. The class is abstract, as
 * OnSkillApplicableCheck has no body.
 */
#pragma once

#include <unordered_map>

#include "battle/ai/Target.h"
#include "battle/units/Attack.h"
#include "battle/units/SpeedLayer.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/collection/HashMap.h"
#include "world/events/EventListener.h"
#include "world/events/EventTypes.h"
#include "world/models/IMotionPresenter.h"
#include "world/models/ModelObjectComponent.h"

namespace game::battle {

ENUM(PlayEffectFlag, IgnoreState = 1);  // also when the object may play no effects now

// Whatever takes part in a battle: characters and field objects. It has labels, a range, listeners, events of
// scripts, effects that keep its speed, and those who aim at it. Its manager steps it through each frame.
class BaseBattleObjectController
    : public world::ModelObjectComponent,
      public Implements<ITarget, ITargetPositionProvider, world::IEventOwner, IAttackReceiver,
                        world::IEventListenerRemover, world::IEventListenerController,
                        world::IEventListenerCaller> {
public:
    using MotionPresenterGetterType = LazyGetter<Ptr<world::IMotionPresenter>>;
    using EventMediatorGetterType = LazyGetter<Ptr<world::IEventMediator>>;
    // Counts calls nested in one another on one object, not the number of listeners or of calls in
    // a frame.
    static constexpr int CallEventListenerNestMax = 100;

    BaseBattleObjectController();
    ~BaseBattleObjectController() override;

    // Comes before any use of motion, script events or target relations, since the constructor
    // sets none of them.
    void SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter,
                      std::optional<MotionPresenterGetterType> motionPresenterGetter,
                      std::optional<EventMediatorGetterType> eventMediatorGetter,
                      Ptr<ITargetRelationCheckerFactory> targetRelationCheckerFactory);

    // An object whose labels nobody has touched matches none.
    data::ObjectLabel& ObjectLabel();
    // Null until ObjectLabel has been called once, so test it before reading.
    const data::ObjectLabel* ObjectLabelIfCreated() const { return _objectLabel.get(); }

    // Read afresh for TargetRange and for the holders' radius, so a change takes effect without
    // telling anyone.
    world::Range OwnRange;
    std::optional<MotionPresenterGetterType> MotionPresenterGetter;
    std::optional<EventMediatorGetterType> EventMediatorGetter;
    Ptr<world::IMotionPresenter> MotionPresenter() const;  // may be none

    // Listeners that come or go during a call take part from the next one on.
    std::shared_ptr<world::AutoEventListener> AddAutoEventListener(const world::EventSubscribeKey& key,
                                                                   world::EventListener listener) override;
    bool AddEventListener(const world::EventSubscribeKey& key, world::EventListener listener) override;
    bool RemoveEventListener(const world::EventSubscribeKey& key,
                             const world::EventListener& listener) override;
    // The entry for whoever holds this object only as an IEventListenerRemover, such as the handle
    // made by AddAutoEventListener. It does the same as RemoveEventListener.
    bool OnRemove(const world::EventSubscribeKey& key, const world::EventListener& listener) override {
        return RemoveEventListener(key, listener);
    }
    void CallEventListener(const world::EventSubscribeKey& key,
                           const world::EventPayload& payload = {}) override;

    // Events of scripts that the object has entered; none without the battle's event manager.
    Ptr<world::EventHandle> EntryEvent(const world::EventEntryParam& param);
    // Returns a copy, so the caller may end events or enter new ones while walking through it.
    std::vector<Ptr<world::EventHandle>> EnumerateEvent(const std::string& eventName = {}) const;

    // The effect, or none. Without a target it plays on the object itself.
    Task<ui::EffectInfoRef> PlayEffect(std::string effectPath, ui::EffectType type,
                                       std::optional<ui::EffectSetupParam> setupParam = {},
                                       PlayEffectFlag flags = {});
    Task<ui::EffectInfoRef> PlayEffect(std::string effectPath, std::optional<ui::EffectTarget> target,
                                       ui::EffectType type,
                                       std::optional<ui::EffectSetupParam> setupParam = {},
                                       PlayEffectFlag flags = {}, CancellationToken token = {});
    // Unlike PlayEffect it has no form without a target: the caller must say what the effect is
    // attached to.
    Task<ui::EffectInfoRef> PlayAttach(std::string effectPath, ui::EffectTarget target, ui::EffectType type,
                                       std::optional<ui::EffectSetupParam> setupParam = {},
                                       PlayEffectFlag flags = {}, CancellationToken token = {});
    // An empty path stops nothing and returns 0; to stop everything, use the overload without a
    // parameter.
    int StopEffect(const std::string& effectPath);  // how many stopped
    int StopEffect();
    // The order is that in which loading finished, not that of the requests. This is the live
    // list, so do not play or stop effects while looping over it, and expect ended ones until the
    // next OnUpdate.
    const std::vector<ui::EffectInfoRef>& EffectList() const { return _effectList; }  // the oldest first
    // Asked before loading starts, not after it. A subclass returns false to keep effects off,
    // except for those played with IgnoreState.
    virtual bool IsValidPlayEffect() const { return true; }

    battle::SpeedLayer& SpeedLayer();
    // For code that should act only on an object whose speed has been touched; the pointer belongs
    // to the object.
    battle::SpeedLayer* SpeedLayerIfCreated() const { return _speedLayer.get(); }
    SpeedLayerParam ActiveSpeedLayerParam() const;
    void SetGameSpeed(float speed);
    // The result must be kept, because the speed is bound to the handle. Handles held at the same
    // time are merged and do not replace each other.
    [[nodiscard]] AutoReleaseHandle AutoReleaseSpeedLayer(const SpeedLayerParam& param);
    [[nodiscard]] AutoReleaseHandle AutoReleaseGamePause();
    // Derived from the context and not from a flag, so an override of CreateGamePauseContext that
    // returns no handles would make a paused object look unpaused.
    bool IsGamePause() const { return !_gamePauseContext.empty(); }

    virtual void UpdateScene();
    virtual void PostUpdateScene() {}
    // Drives the speed layer, so an override must call the base or speed changes may not arrive.
    virtual void LateUpdateScene();

    bool IsValidEventOwner() const override { return IsValidSelf(); }
    Vector3 EventOwnerPosition() const override;
    Quaternion EventOwnerRotation() const override;
    Ptr<Transform> EventOwnerNode() const override { return GetTransform(); }
    ui::EffectTarget EventOwnerEffectTarget() const override;
    std::optional<data::MultiValue> QueryEventOwer(world::QueryEventOwerType type) const override;

    bool IsValidTarget() const override { return IsValidSelf(); }
    // The second value follows the component, so a disabled object is still a valid target but not
    // an active one.
    battle::TargetState TargetState() const override { return {false, IsActiveAndEnabled()}; }
    battle::TargetOwnerInfo TargetOwnerInfo() const override { return {}; }
    Vector3 TargetPosition() const override;
    Quaternion TargetRotation() const override;
    world::Range TargetRange() const override { return OwnRange; }
    Ptr<PseudoAvoidanceRoute> AvoidanceRoute() const override { return nullptr; }
    Ptr<ITargetPositionProvider> TargetPositionProvider() const override;
    AttackerInfo QueryAttacker() const override { return nullptr; }
    // Null although the class is an IAttackReceiver itself: a subclass has to return itself before
    // attacks can find a receiver through the target.
    Ptr<IAttackReceiver> QueryAttackReceiver() const override { return nullptr; }
    Ptr<world::IEventListenerController> QueryEventListener() const override;
    Ptr<IAIController> QueryAIController() const override { return nullptr; }
    Ptr<world::IEventOwner> QueryEventOwner() const override;
    // The collector that keeps the holders is made when the first one enters.
    TargetHolderHandle OnEnterTarget(Ptr<ITargetHolder> holder) override;
    void OnLeaveTarget(const Ptr<ITargetHolder>& holder) override;

    const data::IBaseObjectStatus* QueryObjectStatus() const override { return nullptr; }
    Ptr<world::IBuffModule> QueryBuffModule() const override { return nullptr; }
    bool IsValidReceiver() const override { return IsValidSelf(); }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override { return nullptr; }
    bool IsApplicable(const Ptr<IReadOnlySkillOwner>& skillOwner,
                      const SkillObjectActionHitCheckParam& checkParam) const override {
        // Callers use this public method, while subclasses put their rule into the protected one.
        return OnSkillApplicableCheck(skillOwner, checkParam);
    }
    // Takes no damage and reports an empty result, which suits objects that cannot be hurt.
    // Anything with HP must override it.
    DamageResult OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                          const AttackAction& attackAction,
                          const Ptr<IDamageUIPresenter>& damageUIPresenter) override {
        return {};
    }

protected:
    // What ends with a pause, in this order.
    using GamePauseContext = std::vector<AutoReleaseHandle>;

    // An override should call the base, which clears ended effects and holders; without that both
    // lists would only grow.
    void OnUpdate() override;
    void OnDestroyed() override;
    void OnRecieveAnimationEvent_Fallback(const std::string& param) override;

    virtual bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                        const SkillObjectActionHitCheckParam& checkParam) const = 0;
    // Return NeedUpdate as long as some part has not taken the speed yet. An override that leaves
    // out the base must set the speed of effects and motion itself.
    virtual world::LayerUpdateResult OnUpdateSpeed(const SpeedLayerParam& param);
    // Called anew for each pause. The handles are disposed from first to last, so their order here
    // is the order of resuming.
    virtual GamePauseContext CreateGamePauseContext();
    virtual void OnGamePause();
    virtual void OnGameResume();
    // Runs once for an effect, after loading and before it shows up in EffectList; the effect is
    // not null.
    virtual void OnCreateEffect(const ui::EffectInfoRef& info);

    Ptr<ITargetRelationCheckerFactory> TargetRelationCheckerFactory;

private:
    bool IsValidSelf() const;
    // The one place that adds to _effectList, which is why the loops over the list need no test
    // for null.
    Task<ui::EffectInfoRef> Keep(Task<ui::EffectInfoRef> playing);
    TargetHolderCollector& TargetHolders();

    std::unique_ptr<data::ObjectLabel> _objectLabel;
    // Each list is in call order. A key can remain with an empty list after its last listener has
    // gone.
    HashMap<world::EventSubscribeKey, std::vector<world::EventListener>> _eventListeners;
    // Back at zero whenever no call is running.
    int _callEventListenerNestCount = 0;
    std::vector<Ptr<world::EventHandle>> _eventHandles;
    std::vector<ui::EffectInfoRef> _effectList;
    // Null means that the speed was never touched, and everything runs at the fallback of 1.
    std::unique_ptr<battle::SpeedLayer> _speedLayer;
    // Its callback writes to the speed layer, creating it if need be.
    std::shared_ptr<AutoReleaseStackProvider<SpeedLayerParam>> _autoReleaseProvider_SpeedLayer;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_GamePause;
    // Declared after the speed layer and the providers, so it is destroyed before them and its
    // handles do not outlast what they act on.
    GamePauseContext _gamePauseContext;
    // Null as long as nobody has aimed at the object, which spares OnUpdate the cleanup.
    std::unique_ptr<TargetHolderCollector> _targetHolderCollector;
};

}  // namespace game::battle
