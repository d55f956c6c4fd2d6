/*
 * Declares the object through which scripts act in a battle. InGameEventManager creates it with
 * itself as the bridge and passes it as listener to the speed, character, enemy and enemy group
 * functions. A call brings its module, which leads to the running event and its owner, and often a
 * selection or a label, which the private selection helpers turn into objects. Work that takes
 * time goes into the private tasks, which report through a completed action. The only state added
 * to the base is the set of labelled characters.
 */
#pragma once

#include "battle/events/InGameEventManager.h"
#include "script/functions/FunctionCharacter.h"

namespace game::battle {

// What scripts do in a battle: with its speed, with characters, enemies and their groups, and with all
// objects that their labels name. Nothing here fails towards a script: what can't be done changes nothing and
// answers false or nothing.
class InGameFunctionImplementation final
    : public Implements<world::FunctionImplimentation, script::IFunctionListener_Speed,
                        script::IFunctionListener_Character, script::IFunctionListener_Enemy,
                        script::IFunctionListener_EnemyGroup> {
public:
    using Selection = const script::ObjectSelection&;
    using Label = const std::optional<data::ObjectLabelParam>&;

    // The bridge goes to the base class. InGameEventManager injects all four members of the
    // labelled characters as optional, so each of these pointers may be null.
    InGameFunctionImplementation(Ptr<IInGameFunctionImplimentationBridge> bridge,
                                 LabeledCharacters characters)
        : Implements(bridge), _characters(std::move(characters)) {}

    // Speed, held under names by the script
    bool SetGameSpeed(Module module, const std::string& name, float speed) override;
    bool SetOwnerSpeed(Module module, const std::string& name, std::optional<float> effect,
                       std::optional<float> motion, std::optional<float> move,
                       std::optional<int> priority) override;
    bool ClearSpeed(Module module, const std::string& name) override;
    void ClearSpeed(Module module) override;

    // Characters
    bool IsInBattle(Module module, Selection characters) override;
    bool IsMoving(Module module, Selection characters) override;
    bool IsExistOL(Module module, Selection characters) override;
    bool SetFieldElement(Module module, const std::string& element, Selection characters,
                         const std::string& managedName) override;
    bool SetHomeAndSpawnPosition(Module module, std::optional<Vector3> position,
                                 Selection characters) override;
    std::optional<double> GetStatus(Module module, const std::string& statusType, bool raw) override;
    std::vector<double> GetStatusOL(Module module, const std::string& statusType, bool raw,
                                    Selection characters) override;
    std::vector<Ptr<Transform>> GetTransform(Module module, Selection characters) override;
    std::vector<std::optional<Vector3>> GetCurrentTargetPosition(Module module,
                                                                 Selection characters) override;
    std::vector<std::string> SetIgnoreMoveRotation(Module module, const std::string& name,
                                                   Selection characters) override;
    bool ClearIgnoreMoveRotation(Module module, const std::vector<std::string>& names) override;

    // What they do by themselves
    bool AddPriorityStrategy(Module module, script::StrategyType type, const std::string& typeName,
                             const std::string& param, Selection characters, const std::string& skillId,
                             std::function<void()> completedAction) override;
    bool StopDefaultStrategy(Module module, script::StrategyType type, Selection characters,
                             const std::string& managedName) override;
    // An empty strategyName means every priority strategy of the given type. Escape matches
    // neither kind and gives false.
    bool CancelPriorityStrategy(Module module, script::StrategyType type, Selection characters,
                                const std::string& strategyName) override;
    bool HasPriorityStrategy(Module module, script::StrategyType type, Selection characters,
                             const std::string& strategyName) override;
    // A missing velocity is refused before any character is touched; true needs at least one
    // character that accepts the move.
    bool SetContinuationMove(Module module, std::optional<Vector3> velocity, float stopTime, float stopAmount,
                             const std::string& flags, Selection characters) override;
    bool HasContinuationMove(Module module, Selection characters) override;

    // Enemies
    bool CreateEnemy(Module module, const script::EnemyCreation& creation,
                     Completed completedAction) override;
    bool RemoveEnemy(Module module, Label label) override;
    bool SetEscapeCompletedFlag(Module module, Label label) override;
    bool SetSearchTargetAndInBattle(Module module, Label label) override;
    bool ChangeGroupActive(Module module, Label label, bool isActive) override;
    bool UseSkillEnemy(Module module, Label label, const std::string& skillId, const Vector3& position,
                       float timingRate, std::optional<float> preEffectTime,
                       Completed completedAction) override;
    bool PrepareSkillEnemy(Module module, Label label, const std::string& skillId) override;
    bool GetSkillHitResult(Module module, Label label, const std::string& skillId, bool& isCompleted,
                           bool& isHit) override;
    std::optional<int> GetSkillCoolTime(Module module, Label label) override;
    std::optional<float> GetSkillCircleRangeRadius(Module module, Label label) override;
    bool SetLockingTarget(Module module, Label label, const Vector3& position) override;
    bool SetEscapePosition(Module module, Label label, std::optional<Vector3> position) override;
    bool SetIgnoreBattle(Module module, Label label, const std::string& managedName) override;
    std::vector<double> GetStatusOL(Module module, const std::string& statusType, Label label) override;

    // Effects, events and listeners of labelled objects
    bool PlayEffectOL(Module module, Selection objects, const script::EffectRequest& request,
                      std::function<void(const std::vector<std::string>& ids)> completedAction) override;
    bool EntryEventOL(Module module, Selection objects, const std::string& name,
                      data::ScriptSourceFlag flags) override;
    // Waiting outranks Completed, and Completed outranks NotFound, which is also the answer for an
    // empty selection.
    script::EntryEventState GetEntryEventStateOL(Module module, Selection objects,
                                                 const std::string& name) override;
    // keyType and subType have to form a subscription key that isn't empty, or nothing is added.
    // The listeners are registered with the calling event's handle under managedName, and one
    // successful registration is enough for true.
    bool AddEventListener(Module module, const std::string& keyType, const std::string& subType,
                          const std::string& functionName, Selection objects, const std::string& managedName,
                          bool once) override;

private:
    using Objects = std::vector<Ptr<BaseBattleObjectController>>;
    using Characters = std::vector<Ptr<BaseCharacterController>>;
    using Enemies = std::vector<Ptr<EnemyController>>;
    using EnemyGroups = std::vector<Ptr<EnemyGroupController>>;

    // Null unless the module has a battle event handle and its owner passes ValidTarget. A
    // selection without flags and label then comes out empty.
    static Ptr<ITarget> OwnerOf(Module module);
    // Without flags and labels the event's owner; one without the other selects nothing.
    Objects GetBattleObjectOLList(Module module, Selection selection) const;
    Characters GetCharacterOLList(Module module, Selection selection) const;
    // Without a label the event's owner, if it is an enemy. None: the function fails.
    std::optional<Enemies> SelectEnemies(Module module, Label label) const;
    // An empty list is not the same as none: none makes the calling function fail, while an empty
    // list is still a valid selection.
    std::optional<EnemyGroups> SelectEnemyGroups(Module module, Label label) const;
    std::optional<Characters> SelectAnyOrEnemies(Module module, Label label) const;  // any owner will do

    // The tasks take their arguments by value because they can run on after the script call has
    // returned, when references to its arguments would dangle. Keep to this when adding a
    // parameter. PlayAndTellOL, for instance, gets a finished list of objects and not the
    // selection.
    Task<> CreateAndTell(CreateEnemyUnitParam unit, CreateEnemyGroupParam group, Completed completedAction);
    Task<> UseSkills(data::ObjectLabelParam label, std::string skillId, Vector3 position, float timingRate,
                     std::optional<float> preEffectTime, Completed completedAction);
    Task<bool> UseCharacterSkillFromScriptInternal(Ptr<EnemyController> enemy, std::string skillId,
                                                   Vector3 position, float timingRate,
                                                   std::optional<float> preEffectTime);
    // completedAction runs once isEnd holds and also when the wait is dropped, so its call doesn't
    // prove that the strategies came to their end.
    Task<> InspectingEndPriorityStrategy(std::function<bool()> isEnd, std::function<void()> completedAction);
    // Reports only effects that aren't null, so the ids can be fewer than the objects. An empty
    // completedAction is allowed and skipped.
    Task<> PlayAndTellOL(Ptr<world::EventHandle> handle, Objects objects, script::EffectRequest request,
                         std::function<void(const std::vector<std::string>& ids)> completedAction);

    // Set by the constructor alone. It holds pointers and not copies of the characters, so each
    // selection looks into the collections as they are at that moment.
    LabeledCharacters _characters;
};

}  // namespace game::battle
