#pragma once

#include "battle/ai/Target.h"
#include "battle/field/FieldObject.h"
#include "data/rows/Gimmick.h"
#include "framework/core/Singleton.h"
#include "platform/template/Serialized.h"
#include "world/events/EventTypes.h"

namespace game::battle {

struct GeneratedInfo;
struct IGlobalGimmickNotification;

ENUM(BootGimmickTiming, Enter, Exit);

// An unseen place on the floor where something happens: whoever comes there, or breaks the object that
// carries it, sets it off.
class GimmickController final : public CancellationComponent,
                                public Implements<world::IEventOwner, IFieldObjectGimmick> {
public:
    bool Setup(const data::Gimmick& gimmick);  // false for an empty row
    const std::string& GimmickId() const { return _gimmickId.Get(); }
    const data::Gimmick& MasterData() const { return _masterData; }
    const world::Range& Range() const { return _range; }
    data::GimmickFlag Flags() const { return _flags; }
    bool IsFlag(data::GimmickFlag flags) const { return HasAny(_flags, flags); }
    void SetFlags(data::GimmickFlag flags, bool value) { _flags = WithFlags(_flags, flags, value); }

    bool IsIndividual() const;  // each target counts on its own
    bool IsEnterBoot() const;
    bool IsExitBoot() const;
    bool IsDestroyOnBoot() const { return IsFlag(data::GimmickFlag::DestroyOnBoot); }

    // Appends who sets it off in this frame.
    void CheckTrigger(std::vector<Ptr<ITarget>>& targets);

    bool IsFieldObjectTrigger() const override {
        return data::GimmickTriggerHelper::IsFieldObjectType(_masterData.TriggerType());
    }
    bool IsValidBootingTrigger() const override { return _isValidBootingTrigger; }
    void BootTrigger_FieldObject(const Ptr<FieldObjectController>& fieldObject,
                                 const Ptr<ITarget>& target) override;

    bool IsValidEventOwner() const override { return IsAlive(); }
    Vector3 EventOwnerPosition() const override { return GetTransform()->Position(); }
    Quaternion EventOwnerRotation() const override { return GetTransform()->Rotation(); }
    Ptr<Transform> EventOwnerNode() const override { return GetTransform(); }
    ui::EffectTarget EventOwnerEffectTarget() const override;
    std::optional<data::MultiValue> QueryEventOwer(world::QueryEventOwerType type) const override {
        return std::nullopt;
    }

private:
    bool IsTriggeredBy(const Ptr<ITarget>& target) const;
    void SearchInRange(std::vector<Ptr<ITarget>>& targets) const;

    Serialized<std::string> _gimmickId{"gimmickId"};
    data::Gimmick _masterData;
    world::Range _range;
    data::GimmickFlag _flags{};
    bool _isValidBootingTrigger = false;  // set off by its object, and not begun yet
    Ptr<ITarget> _bootingTriggerTarget;
};

// All gimmicks of the floor. Each frame it looks who has come to them and who has left.
class GimmickManager : public SingletonGO<GimmickManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }

    void SetInterface(Ptr<IGlobalGimmickNotification> globalGimmickNotification) {
        _globalGimmickNotification = std::move(globalGimmickNotification);
    }
    virtual void SetupInterface() {}
    const Ptr<IGlobalGimmickNotification>& GlobalGimmickNotification() const {
        return _globalGimmickNotification;
    }
    Task<> Initialize(GeneratedInfo generatedInfo);

    // None without an object. The second one makes an object there.
    Ptr<GimmickController> AddGimmickController(const Ptr<SceneObject>& object, const std::string& gimmickId);
    Ptr<GimmickController> AddGimmickController(const std::string& gimmickId, const Vector3& position);

    virtual void UpdateScene();

protected:
    // A target inside a gimmick; no target where all count as one.
    struct EnteringInfo {
        Ptr<GimmickController> Gimmick;
        Ptr<ITarget> KeyTarget;
        Ptr<ITarget> Target;        // who came first
        int64_t UpdateCounter = 0;  // the frame in which it was last seen there
        AutoReleaseHandle Managed;  // ends when it leaves
    };

    void OnDestroyed() override;
    virtual void GenerateFromGeneratedParam(const GeneratedInfo& generatedInfo);
    virtual void UpdateEnterGimmick(const Ptr<GimmickController>& gimmick);
    virtual void UpdateEnteringGimmick(const std::shared_ptr<EnteringInfo>& info);

private:
    void ClearGimmick();
    void OnBootGimmick(BootGimmickTiming timing, GimmickController& gimmick, const Ptr<ITarget>& target,
                       const std::shared_ptr<EnteringInfo>& info);
    void BootScript(const GimmickController& gimmick, const Ptr<world::IEventOwner>& owner) const;
    void BootSpawnEnemy(const GimmickController& gimmick) const;

    std::vector<Ptr<GimmickController>> _gimmickControllers;
    Ptr<SceneObject> _dynamicGimmickRoot;
    std::vector<std::shared_ptr<EnteringInfo>> _enteringGimmickInfos;
    Ptr<IGlobalGimmickNotification> _globalGimmickNotification;
    int64_t _enteringUpdateCounter = 0;
};

}  // namespace game::battle
