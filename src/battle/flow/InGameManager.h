/*
 * Declares the object through which the parts of one battle reach each other. It holds the
 * injected managers, the state bits, the loaded resources and the running counts of a floor, and
 * gives other code narrow views of them through its interfaces. Questions such as whether skills
 * may be used are worked out from the state bits on each call. Several members are null until a
 * certain step of the beginning has run, so the order of the steps also decides when the getters
 * become useful.
 */
#pragma once

#include <array>
#include <set>

#include "assets/loader/ResourceContent.h"
#include "battle/enemies/EnemyManager.h"
#include "battle/field/SurveyPointCalculator.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleResults.h"
#include "battle/flow/HudPorts.h"
#include "battle/flow/SurveyPointEffects.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "battle/parties/UserCharacterManager.h"
#include "battle/skills/SkillManager.h"
#include "data/master/WorldMapAccessors.h"
#include "framework/pooling/AutoReleaseKeyProvider.h"

namespace game {
class CodeBlockObserver;
}
namespace game::ui {
struct ISystemSePlayer;
}

namespace game::battle {

class FieldBreakableController;
class HideDiscoverProcessor;
class SkillMasterDataResolver;
// A scoped enum has int as its underlying type unless it says otherwise, so this line is enough to
// pass it by value. The full definition must keep that type, or the two declarations will
// conflict.
enum class BreakType;
struct FieldObjectInitializerNotificationParam;
struct IInGameFxPreLoader;
struct IInGameModelPreLoader;

// The hub of one battle. It wires the managers of both sides, of attacks and of the floor, steps them through
// each frame, knows the battle's state, and counts what the battle yields. The battle's scene has a kind of
// its own, whose SetupInterface calls SetInterface with the scene's presenters.
// In this order: PreInitialize, SetupInterface, Initialize, PostInitialize, InGameStart.
class InGameManager
    : public CancellationComponent,
      public Implements<IInGameMediator, IInGameStatus, IBattleCameraMediator, ISkillMediator,
                        ISkillRandomizer, IBattleAttackNotification, IBattleDropItemNotification,
                        IBattlePresentationMediator, IFrustumCullingMediator, IGlobalGimmickNotification,
                        IBattleContinueNotification> {
public:
    // Values are bits and can be combined. GameEnd is no bit of its own but 16 + 32, so testing it
    // asks for GameOver or GameClear, while setting or clearing it would change both. A new state
    // needs a bit that is still free, not the next number.
    enum class StateFlag {
        Battle = 8,  // the player's characters fight
        GameOver = 16,
        GameClear = 32,
        GameEnd = 48,
        BattleDirecting = 64,  // something is staged
        BattleStarting = 128,
    };

    InGameManager();
    // Defined in the source file, which includes the headers for types that are only declared
    // above but held in Ref members.
    ~InGameManager() override;

    // The beginning
    void SetControl(Ptr<data::GameSettingControl> gameSettingControl) {
        // Has to come before Initialize, which copies the player's auto mode settings from it.
        // Without a control those options are left alone.
        _gameSettingControl = std::move(gameSettingControl);
    }
    // The dungeon may be null, but the timer may not: InGameStart uses it unchecked.
    Task<> PreInitialize(std::shared_ptr<data::UserDungeon> userDungeon, Ptr<IInGameTimer> timer,
                         InGameModeParam inGameModeParam);
    virtual void SetupInterface() {}
    void SetInterface(battle::BattleCameraController::CameraAnimationGetter cameraAnimationPresenterGetter,
                      battle::BattleCameraController::MotionGetter cameraMotionPresenterGetter,
                      LazyGetter<Ptr<ITapFlagPresenter>> tapFlagPresenterGetter);
    // The observer is taken by reference and used after several awaits, so the caller must keep it
    // alive until the task is done. The same holds for PostInitialize. The other arguments are
    // copies that live in the coroutine.
    Task<> Initialize(GeneratedInfo generatedInfo, InGameRuleParam inGameRuleParam,
                      data::EnemyMultiplierStatus enemyMultiplierStatus,
                      CodeBlockObserver& codeBlockObserver);
    Task<> PostInitialize(CodeBlockObserver& codeBlockObserver);
    // Call it only when PostInitialize has finished, since it sets the characters and the timer
    // going at once.
    void InGameStart();

    // Each frame
    void UpdateScene();
    void PostUpdateScene();
    void LateUpdateScene();
    void OnGamePause();
    void OnGameResume();
    void OnUpdateGameSpeed();
    void Exit();

    // State
    bool IsStateFlag(StateFlag flags) const { return HasAny(_stateFlags, flags); }
    // Changes only the named bits. With Battle and BattleStarting up the value is 136, and
    // lowering BattleStarting leaves 8, so Battle stays up.
    void SetStateFlag(StateFlag flags, bool value) { _stateFlags = WithFlags(_stateFlags, flags, value); }
    // Keep the handle for as long as the flag should stand, because releasing it lowers the flag.
    [[nodiscard]] AutoReleaseHandle AutoReleaseStateFlag(StateFlag flags);
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreSkillExecution() override;
    // Besides raising BattleDirecting, this may cancel skills and attacks and stop all groups, so
    // it is not a mere change of state.
    [[nodiscard]] AutoReleaseHandle AutoReleaseBattleDirecting(
        InGameMediatorBattleDirectingType directingType) override;
    bool IsIgnoreSkillExecution() const override;
    bool IsCharacterMovableState() const override;
    bool IsInBattleState() const override { return IsStateFlag(StateFlag::Battle); }
    // The plain opposite of IsIgnoreSkillExecution, so that a new reason to refuse skills has to
    // be added in one place only.
    bool IsUseSkillAvailableState() const override { return !IsIgnoreSkillExecution(); }

    // Who takes part
    Ptr<battle::UserCharacterManager> UserCharacterManager() const { return _userCharacterManager; }
    Ptr<battle::BattleManager> BattleManager() const { return _battleManager; }
    // Hands out the user character manager itself, as GetPartyCollection does. Both are views of
    // one object, so changes made through them take effect there.
    Ptr<IAutoModeOptionControl> AutoModeOptionControl() const { return _userCharacterManager; }
    Ptr<world::BuffModule_PlayerGroup> PlayerGroupBuff() const { return _userCharacterManager->GroupBuff(); }
    Ptr<battle::InGameLogger> InGameLogger();
    // Null until PreInitialize has stored it.
    Ptr<IInGameTimer> Timer() const { return _timer; }
    Ptr<data::GameSettingControl> GameSettingControl() const { return _gameSettingControl; }
    // Null until PreInitialize has made the camera, and for the whole battle if there is no camera
    // prefab. Callers have to check it.
    Ptr<battle::BattleCameraController> BattleCameraController() const override {
        return _battleCameraController;
    }
    Ptr<PartyBaseController> GetPlayerParty() const override {
        return _userCharacterManager->GetPlayerParty();
    }
    Ptr<IPartyCollection> GetPartyCollection() const override { return _userCharacterManager; }
    void SetAutoModeBossMode(bool enable) override { _userCharacterManager->SetAutoModeBossMode(enable); }
    void KillAllNormalEnemy() override;

    // Skills. The effects of what is registered load meanwhile.
    SkillData RegisterSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) override;
    SkillData RegisterNormalSkill(const Ptr<ISkillOwner>& owner,
                                  const data::NormalAttackSkill& normalAttackSkill) override;
    SkillData RegisterSpecialSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) override;
    void UnregisterSkill(const Ptr<ISkillOwner>& owner) override;
    void ExecuteSkillFromScript(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                                const Vector3& wayPoint, float timingRate,
                                std::function<void(bool completed)> onCompletedAction,
                                std::function<void(bool hit)> onHitCompletedAction,
                                int sequenceIndex) override;
    void Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                 const SkillRangeResult& skillRangeResult, Completed onCompleted, int sequenceIndex) override;
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>& owner, const Vector3& targetPosition) override;
    void CancelSkill(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                     bool lockContextOnly) override;
    void CancelAll(bool immediately) override;
    float GetRandom() override;

    // What others tell and ask while the battle runs
    void OnContinue() override;
    void OnPreAttack(const AttackEntry& entry) override;
    // The interface asks for both sides of an attack, but this manager does nothing once the
    // attack is over.
    void OnPostAttack(const AttackEntry& entry) override {}
    const world::FrustumCullingInfo& GetFrustumCullingInfo(bool force = false) override;
    void OnSpawnEnemy(data::SpawnEnemyType type, const std::vector<CreateEnemyUnitParam>& unitParams,
                      const CreateEnemyGroupParam& groupParam) override;
    void OnBootWithScript(const std::string&, const data::DynamicId&,
                          const Ptr<world::IEventOwner>&) override {}
    void QuitBattleUI() override;

    // Drops and survey points
    void OnTakeDropItem(const data::UserStageDrop& drop) override { AddDropItem(drop, true); }
    void AddDropItem(const data::UserStageDrop& drop, bool applyUi);
    void AddSurveyPoint(const AttackerInfo& attacker, const Ptr<EnemyController>& enemy);
    void AddSurveyPoint(const AttackerInfo& attacker, const FieldBreakableController& breakable);
    void AddSurveyPoint(const AttackerInfo& attacker, const FieldObjectController& item);  // a coin
    void PlaySurveyPointMultipleEffect(const Vector3& position);
    // A reference to the live list, not a copy. Initialize clears it and further drops may move
    // its elements, so copy what has to last longer.
    const std::vector<data::UserStageDrop>& UserStageDrops() const { return _userStageDrops; }

    // Reports for the server, made anew on each call
    data::InGameLog CreateInGameLog();
    // Not a mere read: it first brings the status logger up to date with the characters present,
    // so calling it changes what that logger holds.
    data::BattleLog CreateAndUpdateBattleLogs();

protected:
    // Gathers the arguments of the virtual AddSurveyPointCommon. A field with a default can be
    // added without touching the signature in derived classes.
    struct SurveyPointParam {
        SurveyPointSourceType SourceType{};
        data::EnumSurveyKind Kind{};
        EnumElementType ElementType = EnumElementType::Unknown;  // Unknown: any
        AttackerInfo Attacker;                                   // who earns them; may be none
        Vector3 Position;
        std::string SourceId;
        SurveyPointSource Source;  // but for the player's wisdom
        bool IsMultiple = false;   // always shown as many
    };

    void OnDestroyed() override;
    virtual void OnFieldBreakableBreak(const FieldBreakableController& breakable, BreakType breakType,
                                       const AttackerInfo& attacker);
    virtual void AddSurveyPointCommon(const SurveyPointParam& param);

private:
    // The beginning
    void WatchInitializedObjects();
    Task<> SetupBattleCamera();
    void CreateSkillManager();
    Task<> SetupEnvironment(GeneratedInfo generatedInfo);
    Task<> PreloadGimmicks(GeneratedInfo generatedInfo);
    // This and InitializeEnemies take the info by reference, which is sound only because
    // Initialize awaits them while holding its own copy. Do not start them without awaiting them.
    Task<> InitializePlayers(const GeneratedInfo& generatedInfo);
    Task<> InitializeEnemies(const GeneratedInfo& generatedInfo,
                             data::EnemyMultiplierStatus enemyMultiplierStatus);
    void SetupGameOverChecker(const InGameRuleParam& inGameRuleParam);
    Ptr<PartyBaseController> GetParty(CharacterGroupFlag group) const;

    // Frames and the end
    void CheckGameOver();
    void UpdateBattleState();
    void OnGameOver(GameOverType type);
    SceneCustom_InGameResultParam CreateAdventureResult(GameOverType type, data::InGameLog inGameLog);
    InGameRaidResultParam CreateRaidResult(GameOverType type, data::InGameLog inGameLog);
    InGamePvPResultParam CreatePvPResult(GameOverType type, data::InGameLog inGameLog);
    int64_t GetBossDamage() const;

    // Skills
    SkillData KeepEffects(RegisteredSkillData data);
    RegisteredSkillData CreateRegisteredData(const data::Skill& skill) const;
    Task<> PreloadCommonFx();
    void SkillWarming();

    // Drops and survey points
    void OnInitializedPlayer(const PlayerInitializerNotificationParam& param);
    void OnInitializedEnemy(const EnemyInitializerNotificationParam& param);
    void OnInitializedFieldObject(const FieldObjectInitializerNotificationParam& param);
    void OnDeadEnemyBegin(const Ptr<EnemyController>& enemy, const AttackerInfo& attacker);
    void OnDeadEnemyEnd(const Ptr<EnemyController>& enemy, const AttackerInfo& attacker);
    void CountDeadEnemy(const EnemyController& enemy);
    double GetRate(const char* key) const;
    double GetHideSurveyPointRate(bool isHideTarget, const char* bonusId) const;
    double GetDefeatRate(const EnemyController& enemy) const;
    const std::map<int, double>* GetSurveyPointComboRates() const;
    int GetFloorWisdom();
    void LandSurveyPoints(int points);
    void PlaySurveyPointEffect(const AttackerInfo& attacker, const Vector3& position, int count,
                               std::function<void(int remain)> onAbsorption);

    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<data::MstConst> _mstConst;
    Inject<battle::UserCharacterManager> _userCharacterManager;
    // Marked Optional, so every use has to test it first. The setup code uses the other injected
    // managers without a check.
    Inject<battle::EnemyManager> _enemyManager{Optional};  // none where users fight each other
    Inject<battle::BattleManager> _battleManager;
    Inject<ISkillManagerLogger> _skillManagerLogger;
    Inject<ISkillBehaviorExternalDependencyResolver> _skillBehaviorResolver;
    Inject<ISurveyPointCalculator> _surveyPointCalculator;
    Inject<IGameOverChecker> _gameOverChecker;
    Inject<IInGameFxPreLoader> _inGameFxPreLoader;
    Inject<IInGameModelPreLoader> _inGameModelPreLoader;
    Inject<ICoinGatCalculator> _coinGetCalculator;
    Inject<IInGameUIAcquiredItemPresenter> _acquiredItemPresenter;
    Inject<IInGameUISequenceDelegate> _sequenceDelegate;
    Inject<IInGameUIBossStatusPresenter> _bossStatusPresenter;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ISkillEffectLogGetter> _skillEffectLogGetter;
    Inject<IBattleStatusLogGetter> _battleStatusLogGetter;
    Inject<IBattleStatusLogger> _battleStatusLogger;
    Inject<data::MstHardBossQuests> _mstHardBossQuests;

    // Starts with no bit set. PreInitialize raises BattleStarting, the first one.
    StateFlag _stateFlags{};
    // Both providers stay null until a handle is first asked for, so code that queries them has to
    // allow for null, as IsIgnoreSkillExecution does.
    std::shared_ptr<AutoReleaseFlagProvider<StateFlag>> _stateFlagProvider;
    std::shared_ptr<AutoReleaseProvider<>> _ignoreSkillProvider;
    Ptr<data::GameSettingControl> _gameSettingControl;
    std::shared_ptr<data::UserDungeon> _userDungeon;  // may be none
    Ptr<IInGameTimer> _timer;
    InGameModeParam _inGameModeParam;
    // Taken from the mode in PreInitialize. The status given to Initialize is a separate value,
    // which goes straight to the enemy manager and is not stored here.
    data::EnemyMultiplierStatus _enemyMultiplierStatus;

    Ptr<battle::BattleCameraController> _battleCameraController;
    // Holds a list that was loaded by name, and stays null when the common list is used. It must
    // outlive the camera's use of the list.
    assets::ResourceContentRef<ui::CameraAnimationInfoList> _cameraAnimationList;
    world::FrustumCullingInfo _frustum;
    // The -1 matches no frame counted from zero, so the empty info above cannot pass for one
    // already taken.
    int64_t _frustumFrame = -1;  // in which it was taken

    // Kept beside the skill manager, which receives it in two roles.
    Ref<SkillMasterDataResolver> _skillMasterDataResolver;
    Ref<SkillManager> _skillManager;
    Ref<HideDiscoverProcessor> _hideDiscoverProcessor;
    // Made in the constructor, unlike the skill objects, which have to wait for Initialize.
    Ref<ISurveyPointEffectPlayer> _surveyPointEffectPlayer;

    // Null until InGameLogger() is first called. Go through that method unless an earlier step has
    // surely made it.
    Ref<battle::InGameLogger> _inGameLogger;
    std::vector<data::UserStageDrop> _userStageDrops;  // in the order in which they came
    // Goes back to zero in Initialize along with the logger's counts, so that points still in
    // flight from an earlier floor do not distort the new one.
    int _flyingSurveyPoints = 0;                       // counted, but not shown yet
    std::set<std::string> _countedCoins;               // by object id: one touch counts
    // Empty means not worked out for this floor yet, which a plain zero could not tell from a real
    // mean of zero. Initialize empties it for each floor.
    std::optional<int> _floorWisdom;                   // the mean of its enemies
};

}  // namespace game::battle
