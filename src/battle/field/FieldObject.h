#pragma once

#include "battle/units/BattleObject.h"
#include "framework/core/ComponentCache.h"

namespace platform {
class Collider;
class NavMeshObstacle;
}  // namespace platform
namespace game::data::mapgen {
struct FieldObject;
}
namespace game::ui {
struct ISystemSePlayer;
}
namespace game::world {
class DynamicNavMeshMarker;
}

namespace game::battle {

namespace mapgen = data::mapgen;

ENUM(FieldObjectType, None, Coin, Breakable, DropItem, GameClearItem);

struct FieldObjectInitializeParam {
    std::string ObjectId;
    FieldObjectType ObjectType = FieldObjectType::None;
    world::Range OwnRange;
    std::shared_ptr<const mapgen::FieldObject> FieldObject;  // what it was laid out from; may be none
};

// Belongs to a hidden thing, or to one that the party has found.
struct IHideTargetController {
    virtual ~IHideTargetController() = default;
};

// A gimmick on a field object, which something that happens to it may set off.
struct IFieldObjectGimmick {
    virtual ~IFieldObjectGimmick() = default;
    virtual bool IsFieldObjectTrigger() const = 0;
    virtual bool IsValidBootingTrigger() const = 0;  // set off, and not yet begun
    virtual void BootTrigger_FieldObject(const Ptr<FieldObjectController>& fieldObject,
                                         const Ptr<ITarget>& target) = 0;
};

// Whatever lies on a dungeon's floor: coins, things to break, decorations. Skills may hit it, it may stand in
// everybody's way, and it goes only after its gimmicks have begun.
class FieldObjectController : public Implements<BaseBattleObjectController, IHideTargetController> {
public:
    void SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter,
                      std::optional<MotionPresenterGetterType> motionPresenterGetter,
                      std::optional<EventMediatorGetterType> eventMediatorGetter,
                      Ptr<ITargetRelationCheckerFactory> targetRelationCheckerFactory,
                      Ptr<ui::ISystemSePlayer> systemSePlayer);
    virtual Task<> Initialize(FieldObjectInitializeParam param);
    // Destroys it in the end, whatever fails on the way. Only the first call counts.
    virtual Task<> DeleteObject(Ptr<ITarget> target = nullptr);

    const std::string& ObjectId() const { return _initializeParam.ObjectId; }
    const FieldObjectInitializeParam& InitializeParam() const { return _initializeParam; }
    FieldObjectType Type() const { return _initializeParam.ObjectType; }
    const mapgen::FieldObject* CoreFieldObject() const { return _initializeParam.FieldObject.get(); }

    bool IsDeleting() const { return _isDeleting; }
    bool IsBreaked = false;
    virtual bool IsHideTarget() const { return _isHideTarget; }  // hidden at the battle's beginning
    virtual bool IsHidden() const { return _isHidden; }          // and not found yet
    void SetHideTarget(bool isHideTarget) { _isHideTarget = isHideTarget; }
    void SetHidden(bool isHidden) { _isHidden = isHidden; }
    virtual bool IsValidHit() const { return !IsDeleting() && !IsHidden(); }

    virtual void EnterGimmickTrigger(const Ptr<ITarget>& target);
    virtual void GetNeedPreloadEffectNames(std::vector<std::string>& names) {}

    // The obstacle comes back as it was before the first of these.
    void DisableObstacle();
    void RestoreDisableObstacle();
    void DisableObstacleCarving();
    void RestoreDisableObstacleCarving();

    // Its part in the mesh that follows what breaks.
    bool HasRealTimeNavMeshObject();
    void DisableRealTimeNavMesh();  // for good
    [[nodiscard]] AutoReleaseHandle AutoReleaseInactiveDynamicNavMeshMarker();
    Ptr<world::DynamicNavMeshMarker> DynamicNavMeshMarker();
    Ptr<platform::Collider> Collider();

    battle::TargetOwnerInfo TargetOwnerInfo() const override;
    SkillObjectActionCollisionTargetType SkillCollisionTargetType() const override {
        return SkillObjectActionCollisionTargetType::Object;
    }

protected:
    virtual Task<> OnDelete(Ptr<ITarget> target);
    virtual Task<> WaitForGimmickActivation();
    virtual bool CheckRestoreDisableObstacle() const { return true; }
    bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                const SkillObjectActionHitCheckParam& checkParam) const override;

    Ptr<ui::ISystemSePlayer> SystemSePlayer;

private:
    const std::vector<Ptr<IFieldObjectGimmick>>& Gimmicks();
    Ptr<platform::NavMeshObstacle> NavMeshObstacle();
    void TellNavMeshChange();

    FieldObjectInitializeParam _initializeParam;
    GetComponentCache<platform::NavMeshObstacle> _navMeshObstacle;
    GetComponentCache<platform::Collider> _collider;
    GetComponentCache<world::DynamicNavMeshMarker> _dynamicNavMeshMarker;
    std::optional<std::vector<Ptr<IFieldObjectGimmick>>> _gimmicks;
    bool _isDeleting = false;
    bool _isHidden = false;
    bool _isHideTarget = false;
    std::optional<bool> _originalObstacleEnabled;
    std::optional<bool> _originalObstacleCarving;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_InactiveDynamicNavMeshMarker;
};

}  // namespace game::battle
