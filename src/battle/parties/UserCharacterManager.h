/*
 * Holds the common part of every kind of battle: the list of parties, the collaborators they need
 * and the calls that reach them. A subclass supplies CreateParties and QueryPlayerInitializer and
 * may fill the empty hooks. The calls have an order: SetInterface, then Initialize, then
 * PostInitialize, after which IsInitialized is true and the frame steps can follow. Calls to the
 * whole battle run through EachParty, and those about the player run through GetPlayerParty.
 */
#pragma once

#include "battle/flow/BattleDirection.h"
#include "battle/flow/InGameParams.h"
#include "battle/mapgen/GenerateParam.h"
#include "battle/parties/Party.h"
#include "data/master/ConstAccessors.h"
#include "data/master/SkillAccessors.h"
#include "platform/container/Inject.h"

namespace game::data {
class GameSettingControl;
}

namespace game::battle {

// Declared by name only, so that users of this header need not include the definitions; the source
// file does so.
class BattleManager;
class SkillSettingProcessorVisualizer;
struct GeneratedInfo;

// Owns the parties of a battle, steps them through each frame and hands them all that is said to them. Each
// kind of battle says which parties there are; the first one is the player's.
class UserCharacterManager
    : public CancellationComponent,
      public Implements<IBattleContinueNotification, ILabeledCharacterCollection<UserCharacterController>,
                        IPartyCollection, IBattleManagerNotification, IAutoModeOptionControl> {
public:
    // Collaborators that are handed over by the caller, unlike the Inject members further down.
    // Initialize copies several of them into the parameters of the parties, so a later
    // SetInterface does not change what the parties were given.
    struct Interface {
        Ptr<IBattleCameraMediator> BattleCameraMediator;
        Ptr<IBattleDropItemNotification> BattleDropItemNotification;
        Ptr<ISkillMediator> SkillMediator;
        Ptr<IAttackMediator> AttackMediator;
        std::optional<LazyGetter<Ptr<ITapFlagPresenter>>> TapFlagPresenterGetter;
        Ptr<ui::ISystemSePlayer> SePlayer;
    };
    ~UserCharacterManager() override;
    void SetInterface(Interface interface) { _interface = std::move(interface); }

    virtual Task<> Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                              const GeneratedInfo& generatedInfo, const InGameModeParam& inGameModeParam,
                              Ptr<BattleManager> battleManager,
                              Ptr<IAutoModeTargetCollection> hideTargetCollection);
    // Needs the parties that Initialize creates; with an empty list it would merely run the hook
    // and set the flag.
    Task<> PostInitialize(Ptr<data::GameSettingControl> gameSettingControl);
    bool IsInitialized() const { return _isInitialized; }
    Event<const PlayerInitializerNotificationParam&>& OnInitializedPlayer() { return _onInitializedPlayer; }

    // The battle's beginning
    void ActivateAll();
    void PlayProtectionEffect(EnumElementType groundElement);
    Task<> JumpInGameStart(CancellationToken cancellationToken);  // one party after the other
    void OnEndPlayStartMotion();

    void UpdateScene();
    void PostUpdateScene();
    void LateUpdateScene();
    void OnGamePause();
    void OnGameResume();
    // Does nothing here; a battle whose parties depend on the game speed overrides it.
    virtual void OnUpdateGameSpeed() {}

    void SetAutoMode(bool active);
    void SetAutoModeBossMode(bool enable);
    bool IsOptionFlag(AutoModeOptionFlag flags) const override;
    void SetOptionFlag(AutoModeOptionFlag flags, bool val) override;
    void ForceStopMoveAllGroups();
    void QuitBattleUI();
    void SkillCancelAndResetSkillAutoUse();
    void ResetAllSkillCooldown();
    // An empty default, so that only battles with items on the field have to deal with them.
    virtual void OnHitFieldItem(const Ptr<FieldObjectController>& item,
                                const Ptr<UserCharacterController>& player) {}

    void OnInGameEnd() override;
    virtual void OnExit();
    // This and the two boss demo notifications are required by the interfaces but change nothing
    // for the parties by default.
    void OnContinue() override {}
    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>& enemy,
                               const Ptr<EnemyGroupController>& group) override {}
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>& enemy) override {}

    // Returns the list itself, not a copy. Code that suspends while going through it should copy
    // it first, as JumpInGameStart does.
    const std::vector<Ptr<PartyBaseController>>& GetParties() const { return _parties; }
    std::vector<Ptr<ICharacterControllerGroup<UserCharacterController>>> GetGroups() const override;
    Ptr<ICharacterControllerGroup<UserCharacterController>> GetPrimaryGroup() const override {
        return GetPlayerParty();
    }
    // Relies on the order in which CreateParties returns the parties. The result is null before
    // Initialize, so callers have to check it.
    Ptr<PartyBaseController> GetPlayerParty() const { return _parties.empty() ? nullptr : _parties.front(); }
    Ptr<UserCharacterController> LeaderPlayer() const;
    Ptr<world::BuffModule_PlayerGroup> GroupBuff() const;
    bool IsInBattle() const;
    // Stays false unless a subclass knows of boss battles.
    virtual bool IsInBossBattle() const { return false; }
    void GetMatchLabelList(std::vector<Ptr<UserCharacterController>>& list,
                           const data::ObjectLabelParam& label) const override;

    // Empty until Initialize has stored the dungeon.
    const std::shared_ptr<const data::UserDungeon>& UserDungeon() const { return _userDungeon; }
    Ptr<ISkillMediator> SkillMediator() const { return _interface.SkillMediator; }
    Ptr<IAttackMediator> AttackMediator() const { return _interface.AttackMediator; }
    Ptr<IBattleCameraMediator> BattleCameraMediator() const { return _interface.BattleCameraMediator; }

protected:
    // Made below the floor's place for players.
    virtual std::vector<Ptr<PartyBaseController>> CreateParties(const Ptr<SceneObject>& root,
                                                                const InGameModeParam& inGameModeParam,
                                                                const GeneratedInfo& generatedInfo) = 0;
    // Called once in Initialize and once more per party in PostInitialize, so three times for two
    // parties. An override must cope with being asked repeatedly.
    virtual Ptr<IPlayerInitializer> QueryPlayerInitializer() = 0;
    // Runs at the start of PostInitialize, when the parties have been initialised but
    // IsInitialized is still false.
    virtual void OnPostInitialize(const Ptr<data::GameSettingControl>& gameSettingControl) {}
    void OnDestroyed() override;
    Task<> PrepareAiming();  // before the parties are made, where the player chooses whom a skill hits

    // These must be filled in before Initialize, which reads the status, the resources, the pad
    // and both master tables from them.
    Inject<IInGameStatus> InGameStatus;
    Inject<IInGameUIUpperWindowPresenter> UpperWindowPresenter;
    Inject<IInGameUIPlayerStatusPresenter> PlayerStatusPresenter;
    Inject<ui::IBattleResourceSource> BattleResourceSource;
    Inject<IVirtualPad> VirtualPad;
    Inject<data::MstLeaderSkills> MstLeaderSkills;
    Inject<data::MstConst> MstConst;
    Interface _interface;
    // Stays null in battles that never call PrepareAiming, which is why the release checks it.
    Ref<SkillSettingProcessorVisualizer> _skillSettingProcessorVisualizer;

private:
    void ReleaseResources();
    // Skips null entries, so the calls built on it need no check of their own. It walks the live
    // list, so f must not add or remove parties. Being const does not make the parties const: only
    // the pointers are, which lets both const and changing methods use it.
    template <class F>
    void EachParty(F&& f) const {
        for (const auto& party : _parties) {
            if (party) f(*party);
        }
    }

    // Filled by Initialize in one go. The order has a meaning: the front entry is taken for the
    // player's party.
    std::vector<Ptr<PartyBaseController>> _parties;
    std::shared_ptr<const data::UserDungeon> _userDungeon;
    Event<const PlayerInitializerNotificationParam&> _onInitializedPlayer;
    bool _isInitialized = false;
};

}  // namespace game::battle
