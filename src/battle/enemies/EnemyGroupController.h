/*
 * Declares a group of enemies that the battle treats as one: the data it starts with, the
 * interface of whoever initialises it, and the group itself. EnemyManager fills an
 * EnemyGroupInitializeParam and passes it, together with the group, to an IEnemyInitializer;
 * post-initialisation comes after that. Members are made through CreateEnemy. The gauge works on a
 * stored result: UpdateStatusInfo recomputes the sums and the centre of the living members, while
 * the getters for status and position only read what the last update left.
 */
#pragma once

#include "battle/enemies/EnemyController.h"
#include "battle/enemies/EnemyCreation.h"
#include "battle/flow/BattleMediators.h"
#include "battle/parties/CharacterGroup.h"
#include "data/rows/WorldMapRows.h"

namespace game::world {
class BuffModule_EnemyGroup;
}

namespace game::battle {

// What the gauge of a group shows.
struct EnemyGroupStatusInfo {
    int64_t TotalHP = 0;
    int64_t TotalMaxHP = 0;
    Vector3 CenterPosition;

    static const EnemyGroupStatusInfo Empty;
    // A greatest HP below 1 gives 0, which avoids a division by zero in a group that has counted
    // nobody yet. 300 of 1200 gives 0.25. The result isn't clamped.
    float FillAmount() const {
        return TotalMaxHP < 1 ? 0 : static_cast<float>(TotalHP) / static_cast<float>(TotalMaxHP);
    }
};
// Defined outside the struct, because the type is still incomplete inside its own body; inline
// lets several sources include this header.
inline const EnemyGroupStatusInfo EnemyGroupStatusInfo::Empty;

struct EnemyGroupInitializeParam {
    int64_t UniqueID = 0;
    std::string EnemyGroupId;
    // Not owned: the row must outlive the group. It starts at the empty row instead of null, so
    // that EnemyGroupMaster() can dereference it without a check.
    const data::EnemyGroup* EnemyGroupMaster = &data::EnemyGroup::Empty;
    std::optional<data::ObjectLabelParam> ObjectLabelParam;
    bool isCubeBoxBoss = false;
    int StageLv = 0;
    const data::HardBossQuest* HardBossQuestMaster = nullptr;  // may be none
    data::EnemyMultiplierStatus EnemyMultiplierStatus;
};
// Keeps the group and its data together on the way to IEnemyInitializer. It is filled by position,
// so the order of the two fields matters.
struct EnemyGroupInitializerNotificationParam {
    Ptr<EnemyGroupController> GroupController;
    EnemyGroupInitializeParam InitializeParam;
};

// Equips groups and enemies with what the battle's scene knows, and initialises them.
struct IEnemyInitializer {
    virtual ~IEnemyInitializer() = default;
    // Takes its parameter by value, so the task owns the data while it is suspended and the caller
    // needn't keep it.
    virtual Task<> EnemyGroupInitialize(EnemyGroupInitializerNotificationParam param) = 0;
    virtual Task<> EnemyInitialize(EnemyInitializerNotificationParam param) = 0;
};

// Enemies that stand together. It sleeps while the battle is far away, helps its members into the fight, and
// calls the children of its bosses.
class EnemyGroupController final
    : public Implements<CharacterGroupController<EnemyController>, ISkillOwnerGroup,
                        ICharacterControllerGroup<EnemyController>,
                        ICharacterControllerCollection<EnemyController>, ICoveringOwnerGroup> {
public:
    static constexpr float InactiveDistance = 100;  // on the ground
    static constexpr float ObjDToObjMScale = 0.6f;  // of a model that stands in for a decoration

    EnemyGroupController();
    ~EnemyGroupController() override;

    Task<> Initialize(EnemyGroupInitializeParam param, Ptr<IBattleCameraMediator> battleCameraMediator,
                      Ptr<IEnemyInitializer> initializer);
    // Comes after Initialize has finished. EnemyManager awaits the initializer first and calls
    // this in a separate step.
    Task<> PostInitialize();
    void UpdateScene() override;
    void AddController(Ptr<EnemyController> controller) override;
    void Destroy();  // takes all members out of play

    int64_t UniqueId() const { return _param.UniqueID; }
    const std::string& EnemyGroupId() const { return _param.EnemyGroupId; }
    // A reference to the row itself, not to a copy held by the group.
    const data::EnemyGroup& EnemyGroupMaster() const { return *_param.EnemyGroupMaster; }
    bool IsBossGroup() const { return _isBossGroup; }  // it has, or had, a boss
    bool IsCubeBoxBoss() const { return _param.isCubeBoxBoss; }
    const data::HardBossQuest* HardBossQuestMaster() const { return _param.HardBossQuestMaster; }
    int QuestLv() const { return _param.StageLv; }
    const std::string& InitializeEnemyGroupId() const { return _initializeEnemyGroupId.Get(); }
    const Ptr<IBattleCameraMediator>& BattleCameraMediator() const { return _battleCameraMediator; }
    Ptr<ICharacterStatusIconPresenter> CharacterStatusIconPresenter;

    // Commands of scripts
    void ChangeActive(bool isActive);
    void SetSearchTargetAndInBattle();

    // None when it can't be made: an unknown enemy, no place to stand, no model. Its home is where it stands,
    // unless another place is given.
    Task<Ptr<EnemyController>> CreateEnemy(CreateEnemyUnitParam unit, EnemyGroupCreateEnemyFlag flags = {},
                                           std::optional<Vector3> spawnPosition = {},
                                           Ptr<IHideStatusChecker> hideStatusChecker = nullptr);
    static std::string GetModelResourceName(const mapgen::EnemyVariant& enemyVariant,
                                            const data::Enemy& enemyMaster);
    // Puts the folder before the model's name: a name "a/b" becomes "Prefabs/Characters/a/b".
    static std::string GetModelResourceFullPath(const mapgen::EnemyVariant& enemyVariant,
                                                const data::Enemy& enemyMaster) {
        return "Prefabs/Characters/" + GetModelResourceName(enemyVariant, enemyMaster);
    }
    // "": no such enemy.
    static std::string GetModelResourceFullPath(const mapgen::EnemyVariant& enemyVariant);
    void BossAppearanceSummon(const Ptr<EnemyController>& controller);  // all at once

    // Members that nobody has discovered yet
    void RemoveInvalidOrDiscoveredHideObject();
    // Reading doesn't prune the list; RemoveInvalidOrDiscoveredHideObject is the separate call for
    // that. The reference points into the group, so copy the entries if the group may change
    // meanwhile.
    const std::vector<Ptr<HideObjectController>>& HideEnemies() const { return _hideEnemies; }

    // The gauge: what is left of all that the group ever had
    void DispHPGuage() { UpdateStatusInfo(); }
    // Does the same work as DispHPGuage: both recompute everything from the present members.
    void UpdateHPGuage() { UpdateStatusInfo(); }
    // Returns a copy of the last computed state. The type is written with its namespace because
    // the method's own name hides it inside the class.
    battle::EnemyGroupStatusInfo EnemyGroupStatusInfo() const;
    Vector3 HpGuagePosition() const;

    // The group stands in as a skill owner without offering members or a status of its own: the
    // list is empty and Status() is null, so callers must check before they use it.
    std::vector<Ptr<ISkillOwner>> Members() const override { return {}; }
    const data::ObjectLabel& GroupLabel() const override;
    const data::IBaseObjectStatus* Status() const override { return nullptr; }
    bool IsGroupMovable() const override { return false; }
    int MaxMemberCount() const override { return 1; }
    // True as soon as the asked flags include Enemy, even when other flags are set beside it. A
    // mask without Enemy fails.
    bool IsGroupOf(battle::CharacterGroupFlag flag) const { return HasAny(flag, CharacterGroupFlag::Enemy); }
    battle::CharacterGroupFlag CharacterGroupFlag() const { return battle::CharacterGroupFlag::Enemy; }
    Ptr<EnemyController> GetLeader() const override;  // its first boss
    // The centre of the living members as of the last gauge update. It isn't the position of the
    // group's own object, which GetBaseTransform gives, and the two can lie far apart once members
    // move.
    Vector3 GetBasePosition() const;
    Ptr<Transform> GetBaseTransform() const { return GetTransform(); }
    Ptr<EnemyController> GetCharacter(int index) const { return GetController(index); }
    std::vector<Ptr<EnemyController>> GetControllers() const override;
    bool IsPlayerGroup() const override { return false; }
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override;
    // Accepts buffs aimed at everybody or at enemies and refuses the other targets.
    bool IsValidBuffTarget(world::BuffTarget target) const override {
        return target == world::BuffTarget::All || target == world::BuffTarget::Enemy;
    }

protected:
    void OnDestroyed() override;
    Ref<world::BuffModule_Base> CreateBuffModule() override;
    void OnBattleSynchronization(EnemyController& controller,
                                 const Ptr<EnemyController>& battleController) override;

private:
    // Only declared here and defined in EnemyGroupStatus.h. Since _statusInfo is a unique_ptr to
    // it, the group's constructor and destructor must be defined where that header is included.
    class StatusInfo;

    bool CheckIsActive();
    void SetAutoReleaseObjectInactive(bool isActive);
    void AdjustHideObjectEffectPos();
    Task<> CreateSummonEnemy(Ptr<EnemyController> parent);
    void SetupBuffEventListener(const Ptr<EnemyController>& controller);
    Task<> CreateObjM(const data::Enemy& enemyMaster, bool isColor, Ptr<SceneObject> model);
    void Place(const SceneObject& holder, const Vector3& position, const CreateEnemyUnitParam& unit,
               const data::Enemy& enemyMaster) const;
    void SetupHide(const Ptr<EnemyController>& enemy, const Ptr<IHideStatusChecker>& hideStatusChecker);
    void InvisibleSpawn(const Ptr<EnemyController>& enemy);
    EnemyInitializeParam CreateEnemyParam(const Ptr<EnemyController>& enemy, const CreateEnemyUnitParam& unit,
                                          const data::Enemy& enemyMaster);
    // Creates the status on first use, which is why a const method may call it and why _statusInfo
    // is mutable.
    StatusInfo& Info() const;
    void UpdateStatusInfo();

    // Set in the scene data of groups placed in the battlefield. EnemyManager::Initialize reads it
    // to find the group's row; groups made at run time get their id through the parameter instead.
    Serialized<std::string> _initializeEnemyGroupId{
        "initializeEnemyGroupId"};  // of one that the floor brings
    EnemyGroupInitializeParam _param;
    Ptr<IEnemyInitializer> _initializer;
    Ptr<IBattleCameraMediator> _battleCameraMediator;
    bool _isBossGroup = false;
    bool _isDisabled = false;
    bool _isActiveDistance = false;
    int _summondUniqueIdNumber = 0;
    Ptr<HideDiscoveryTargetEffector> _hideDiscoveryTargetEffector;
    std::vector<Ptr<HideObjectController>> _hideEnemies;
    mutable std::unique_ptr<StatusInfo> _statusInfo;
    // Mutable so that const getters can fill it; empty means that no label has been stored yet.
    mutable std::optional<data::ObjectLabel> _skillGroupLabel;
};

}  // namespace game::battle
