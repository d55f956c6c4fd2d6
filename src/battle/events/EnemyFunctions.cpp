/*
 * Finds the enemies or groups that a script means, then creates, commands or questions them. The
 * Select functions share one rule: without a label the module's owner is meant, with a label
 * whoever matches it. An empty optional says that the request itself was unusable, an empty list
 * that nobody matched. Short commands run at once through EachSelected, whose result says whether
 * there was anybody to command. Creating enemies and using skills start coroutines, and their
 * functions return true as soon as the work is started, leaving the outcome to the callback.
 */
#include "battle/enemies/EnemyGroupController.h"
#include "battle/events/InGameFunctionImplementation.h"
#include "battle/units/BattleUtility.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "framework/async/AsyncFlow.h"
#include "framework/text/TextParameters.h"
#include "platform/text/Guid.h"

// Scripts bring enemies and command them.
namespace game::battle {

// ---- Whom they mean

std::optional<InGameFunctionImplementation::Enemies> InGameFunctionImplementation::SelectEnemies(
    Module module, Label label) const {
    // Callers rely on the difference between no list and an empty one: UseSkillEnemy and
    // GetSkillHitResult accept an empty list but give up without one.
    if (!module) return std::nullopt;
    if (!label) {
        const auto enemy = Cast<EnemyController>(GetCharacterController(OwnerOf(module)));
        // The owner may be a character that is no enemy, and then nobody is meant. Otherwise the
        // list has exactly one entry.
        return enemy ? std::optional(Enemies{enemy}) : std::nullopt;
    }
    if (!label->HasLabel()) return std::nullopt;
    Enemies enemies;
    // If no collection of enemies is set, the list stays empty, which counts as a label that
    // matched nobody.
    if (_characters.Enemies) _characters.Enemies->GetMatchLabelList(enemies, *label);
    return enemies;
}

std::optional<InGameFunctionImplementation::EnemyGroups> InGameFunctionImplementation::SelectEnemyGroups(
    Module module, Label label) const {
    if (!module) return std::nullopt;
    if (!label) {
        const auto enemy = Cast<EnemyController>(GetCharacterController(OwnerOf(module)));
        const auto group = enemy ? enemy->EnemyGroupController() : nullptr;
        // An enemy that belongs to no group gives no list, the same as an owner that is no enemy.
        return group ? std::optional(EnemyGroups{group}) : std::nullopt;
    }
    if (!label->HasLabel()) return std::nullopt;
    EnemyGroups groups;
    BattleUtility::GetMatchLabelEnemyGroupList(groups, *label, _characters.EnemyGroups);
    return groups;
}

std::optional<InGameFunctionImplementation::Characters> InGameFunctionImplementation::SelectAnyOrEnemies(
    Module module, Label label) const {
    // Only the unlabelled case accepts other characters than enemies. A label, or a missing
    // module, goes on to SelectEnemies, so a label given here finds enemies and nobody else.
    if (module && !label) {
        const auto character = GetCharacterController(OwnerOf(module));
        return character ? std::optional(Characters{character}) : std::nullopt;
    }
    const auto enemies = SelectEnemies(module, label);
    return enemies ? std::optional(Characters(enemies->begin(), enemies->end())) : std::nullopt;
}

// Whether there was anybody to call the function for.
template <class List, class F>
static bool EachSelected(const std::optional<List>& list, F&& f) {
    if (!list) return false;
    // The list is a separate one, so a function that destroys its character does not disturb the
    // loop. Entries must not be null.
    for (const auto& each : *list) f(*each);
    return !list->empty();
}

// ---- New ones

static std::shared_ptr<const mapgen::MGEnemySpawnParam> SpawnParamOf(const script::EnemyCreation& creation,
                                                                     const mapgen::EnemyVariant& variant) {
    const auto exParam = DecodeGeneralStrOptionParam(creation.ExParam);
    // A missing key and an empty value are treated alike, as an empty text.
    const auto textOf = [&](const char* key) {
        const auto* value = exParam.Find(key);
        return value ? *value : std::string();
    };
    auto spawn = std::make_shared<mapgen::MGEnemySpawnParam>();
    // A script can give a fixed UID to recognise the spawn by. Otherwise each call makes a new
    // one.
    spawn->UID = textOf("UID").empty() ? ToText(Guid::New()) : textOf("UID");
    spawn->EnemyVariant = variant;
    spawn->Level = creation.Level;
    // Only the turn around the vertical axis is kept, brought into the range from 0 up to but not
    // including 360: -90 becomes 270. The full rotation travels in the unit's own parameter.
    spawn->Rotation = creation.Rotation ? Maths::Repeat(creation.Rotation->EulerAngles().y, 360) : 0;
    // There is room for a single label here. With two or more it stays unset, and just the unit's
    // ObjectLabelParam carries them.
    if (creation.ObjectLabel && creation.ObjectLabel->Enumerate().size() == 1)
        spawn->ObjectLabel = creation.ObjectLabel->Enumerate().front();
    if (const auto type = textOf("Type"); !type.empty())
        spawn->DropItemType = ParseEnum<data::EnumDropItemType>(type);
    spawn->DropItemId = textOf("Id");
    const auto numbers = DictionaryValueToInt(exParam);
    // Without an amount the count keeps the default of the spawn parameter.
    if (const int* amount = numbers.Find("Amount")) spawn->DropItemCount = *amount;
    spawn->Weight = -1;
    spawn->Flags = ParseFlags<mapgen::MGEnemySpawnFlag>(creation.Flags);
    return spawn;
}

bool InGameFunctionImplementation::CreateEnemy(Module module, const script::EnemyCreation& creation,
                                               Completed completedAction) {
    const auto handle = HandleOf(module);
    // A position from the script comes first, then that of the module's owner. With neither,
    // nothing is created and completedAction is not called, so the script has to look at the
    // return value.
    const auto position = creation.Position ? creation.Position
                          : handle          ? handle->OwnerPosition()
                                            : std::nullopt;
    if (!position || !_characters.EnemyCreateFunction) return false;
    CreateEnemyUnitParam unit;
    const auto* row = data::Master<data::EnemyMasterData>().Get(creation.EnemyId);
    // An enemy id without a row does not stop the request here: it goes on with an unknown
    // element, and the creation decides.
    unit.EnemyVariant = {creation.EnemyId, row ? row->ElementType() : EnumElementType::Unknown, false};
    unit.Position = *position;
    unit.Rotation = creation.Rotation;
    unit.Scale = creation.Scale;
    unit.ObjectLabelParam = creation.ObjectLabel;
    // Must come after the variant has been set, since the spawn parameter takes a copy of it.
    unit.SpawnParam = SpawnParamOf(creation, unit.EnemyVariant);
    AsyncFlow::Run(
        CreateAndTell(std::move(unit),
                      CreateEnemyGroupParam::Create_GroupId(creation.GroupId, 0, creation.ObjectGroupLabel),
                      std::move(completedAction)));
    // Means that the creation has begun. Whether an enemy came of it is told later through
    // completedAction.
    return true;
}

// Tells the script in any case, or it would wait on.
static auto TellAtEnd(InGameFunctionImplementation::Completed completedAction, const bool& isSuccess) {
    // Holds the flag by reference and reads it only at the end of the scope, so it reports the
    // final value. The flag must therefore be declared before the returned object, because locals
    // are destroyed in reverse order.
    return OnRelease([completedAction = std::move(completedAction), &isSuccess] {
        if (completedAction) completedAction(isSuccess);
    });
}

Task<> InGameFunctionImplementation::CreateAndTell(CreateEnemyUnitParam unit, CreateEnemyGroupParam group,
                                                   Completed completedAction) {
    // Starts as false, so that an exception or a cancellation during the creation is reported to
    // the script as a failure.
    bool isCreated = false;
    const auto tell = TellAtEnd(std::move(completedAction), isCreated);
    isCreated = static_cast<bool>(
        co_await _characters.EnemyCreateFunction->CreateEnemy(std::move(unit), std::move(group)));
}

// ---- Commands

bool InGameFunctionImplementation::RemoveEnemy(Module module, Label label) {
    return EachSelected(SelectAnyOrEnemies(module, label), [](auto& character) { character.Destroy(); });
}
bool InGameFunctionImplementation::SetEscapeCompletedFlag(Module module, Label label) {
    return EachSelected(SelectEnemies(module, label), [](auto& enemy) { enemy.IsEscapeCompleted = true; });
}
bool InGameFunctionImplementation::SetSearchTargetAndInBattle(Module module, Label label) {
    return EachSelected(SelectEnemyGroups(module, label),
                        [](auto& group) { group.SetSearchTargetAndInBattle(); });
}
bool InGameFunctionImplementation::ChangeGroupActive(Module module, Label label, bool isActive) {
    return EachSelected(SelectEnemyGroups(module, label), [&](auto& group) { group.ChangeActive(isActive); });
}
bool InGameFunctionImplementation::SetLockingTarget(Module module, Label label, const Vector3& position) {
    return EachSelected(SelectEnemies(module, label),
                        [&](auto& enemy) { enemy.SetLockingTargetScript(position); });
}
bool InGameFunctionImplementation::SetEscapePosition(Module module, Label label,
                                                     std::optional<Vector3> position) {
    return EachSelected(SelectEnemies(module, label),
                        [&](auto& enemy) { enemy.SetEscapePosition(position); });
}
bool InGameFunctionImplementation::SetIgnoreBattle(Module module, Label label,
                                                   const std::string& managedName) {
    const auto handle = HandleOf(module);
    // Without a handle nobody is touched, as nothing would hold the releases that let the
    // characters fight again.
    return handle && EachSelected(SelectAnyOrEnemies(module, label), [&](auto& character) {
               handle->RegisterManagedDisposableObject(character.AutoReleaseIgnoreBattleAction(),
                                                       managedName);
           });
}

// ---- Skills

bool InGameFunctionImplementation::PrepareSkillEnemy(Module module, Label label, const std::string& skillId) {
    return EachSelected(SelectEnemies(module, label),
                        [&](auto& enemy) { enemy.PrepareSkillFromScript(skillId); });
}

bool InGameFunctionImplementation::UseSkillEnemy(Module module, Label label, const std::string& skillId,
                                                 const Vector3& position, float timingRate,
                                                 std::optional<float> preEffectTime,
                                                 Completed completedAction) {
    const auto enemies = SelectEnemies(module, label);
    // Only an unusable request ends here. A label that matches nobody goes on and is answered
    // through the callback.
    if (!enemies) return false;
    if (label) {
        // Passes the label instead of the list found above, and UseSkills searches again. The
        // label and the skill id are copied into the coroutine.
        AsyncFlow::Run(
            UseSkills(*label, skillId, position, timingRate, preEffectTime, std::move(completedAction)));
    } else {
        // The first entry exists for certain, since an unlabelled selection has exactly one. The
        // callback goes straight to the enemy here and may be called at the launch and again at
        // the end, while UseSkills calls it once.
        AsyncFlow::Run(enemies->front()->UseCharacterSkillFromScript(
            skillId, position, timingRate, std::move(completedAction), preEffectTime));
    }
    return true;
}

// All at once; a success when every one of them succeeds.
Task<> InGameFunctionImplementation::UseSkills(data::ObjectLabelParam label, std::string skillId,
                                               Vector3 position, float timingRate,
                                               std::optional<float> preEffectTime,
                                               Completed completedAction) {
    bool isSuccess = false;
    const auto tell = TellAtEnd(std::move(completedAction), isSuccess);
    Enemies enemies;
    if (_characters.Enemies) _characters.Enemies->GetMatchLabelList(enemies, label);
    std::vector<Task<bool>> uses;
    for (const auto& enemy : enemies)
        uses.push_back(
            UseCharacterSkillFromScriptInternal(enemy, skillId, position, timingRate, preEffectTime));
    // Waits for the slowest enemy. The answers are about the launch of the skills, not about hits,
    // which GetSkillHitResult tells.
    const auto results = co_await GetAppTask().WhenAll(std::move(uses));
    // For an empty list all_of is true, so a label that matches nobody is reported as a success.
    isSuccess = std::ranges::all_of(results, [](bool isUsed) { return isUsed; });
}

Task<bool> InGameFunctionImplementation::UseCharacterSkillFromScriptInternal(
    Ptr<EnemyController> enemy, std::string skillId, Vector3 position, float timingRate,
    std::optional<float> preEffectTime) {
    // Shared with the callback, which the skill keeps and may call after this coroutine has ended.
    // A local variable would be gone by then.
    const auto result = std::make_shared<std::optional<bool>>();  // the answer may come twice
    co_await enemy->UseCharacterSkillFromScript(
        std::move(skillId), position, timingRate, [result](bool isSuccess) { *result = isSuccess; },
        preEffectTime);
    // Mostly passes at once, because the enemy answers on each path by which its coroutine
    // returns. The second condition ends the wait if the enemy is destroyed without an answer,
    // which then counts as false.
    co_await GetAppTask().FastWaitUntil([=] { return result->has_value() || !enemy; });
    co_return result->value_or(false);
}

bool InGameFunctionImplementation::GetSkillHitResult(Module module, Label label, const std::string& skillId,
                                                     bool& isCompleted, bool& isHit) {
    using Result = EnemyController::SkillFromScriptResultType;
    // Starting values that fit the loop: one Waiting makes isCompleted false, and one Hit makes
    // isHit true. With one enemy waiting and another that has hit, the result is not completed but
    // already a hit. With nobody it is completed without a hit.
    isCompleted = true;
    isHit = false;
    const auto enemies = SelectEnemies(module, label);
    EachSelected(enemies, [&](auto& enemy) {
        const auto result = enemy.GetSkillFromScriptResult(skillId);
        isCompleted &= result != Result::Waiting;
        isHit |= result == Result::Hit;
    });
    // True for an empty list too: the question was valid, and the two flags hold the answer.
    return enemies.has_value();
}

// Of several enemies the first one answers.
std::optional<int> InGameFunctionImplementation::GetSkillCoolTime(Module module, Label label) {
    const auto enemies = SelectEnemies(module, label);
    // Both tests are needed, as a label that matches nobody gives a list without a first entry.
    if (!enemies || enemies->empty()) return std::nullopt;
    return enemies->front()->GetSkillCoolTimeScript();
}
std::optional<float> InGameFunctionImplementation::GetSkillCircleRangeRadius(Module module, Label label) {
    const auto enemies = SelectEnemies(module, label);
    if (!enemies || enemies->empty()) return std::nullopt;
    return enemies->front()->GetSkillCircleRangeRadiusScript();
}

// ---- Groups

std::vector<double> InGameFunctionImplementation::GetStatusOL(Module module, const std::string& statusType,
                                                              Label label) {
    std::vector<double> values;
    const auto type = TryParseEnum<script::StatusType>(statusType);
    // A label is required here, although SelectEnemyGroups could fall back to the group of the
    // owner. Without one the result is empty.
    const auto groups = label ? SelectEnemyGroups(module, label) : std::nullopt;
    if (!type) return values;
    EachSelected(groups, [&](auto& group) {
        const auto info = group.EnemyGroupStatusInfo();
        // Groups have totals for HP, its maximum and its rate only. For these each group adds one
        // value, so two groups give two, while any other known status leaves the list empty.
        if (*type == script::StatusType::HP) values.push_back(static_cast<double>(info.TotalHP));
        if (*type == script::StatusType::MaxHP) values.push_back(static_cast<double>(info.TotalMaxHP));
        if (*type == script::StatusType::HPRate) values.push_back(info.FillAmount());
    });
    return values;
}

}  // namespace game::battle
