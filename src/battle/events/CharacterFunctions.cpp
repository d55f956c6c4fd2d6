/*
 * Answers scripts about the characters of a battle and applies lasting changes to them. Most
 * functions turn the selection into a list with GetCharacterOLList and then ask or change each
 * entry, while a few work on the module's owner alone. Lasting changes come as handles that undo
 * them when released. Speeds and rotation locks are stored in the module under a name, and the
 * matching clear functions release them by that name.
 */
#include "battle/events/InGameFunctionImplementation.h"
#include "battle/units/UserCharacter.h"
#include "framework/scenes/GameSceneManager.h"

// Scripts change the battle's speed, and ask and change its characters.
namespace game::battle {

// ---- Speed

bool InGameFunctionImplementation::SetGameSpeed(Module module, const std::string& name, float speed) {
    // Tested before the speed is changed, because a change without a module or name could not be
    // ended by ClearSpeed later.
    if (!module || name.empty()) return false;
    return module->SetAutoReleaseObject(name, GameSceneManager::GetInstance()->AutoReleaseGameSpeed(speed));
}

bool InGameFunctionImplementation::SetOwnerSpeed(Module module, const std::string& name,
                                                 std::optional<float> effect, std::optional<float> motion,
                                                 std::optional<float> move, std::optional<int> priority) {
    const auto owner = GetBattleObjectController(OwnerOf(module));
    if (!owner || name.empty()) return false;
    // Values left out stay empty in the layer, so a script can set the motion speed alone, for
    // example, without naming the others.
    const auto layer = SpeedLayerParam::Create(effect, motion, move, priority);
    return module->SetAutoReleaseObject(name, owner->AutoReleaseSpeedLayer(layer));
}

bool InGameFunctionImplementation::ClearSpeed(Module module, const std::string& name) {
    // The name must be the one used when the speed was set. The result tells whether the module
    // cleared something.
    return module && !name.empty() && module->ClearAutoReleaseObject(name);
}
void InGameFunctionImplementation::ClearSpeed(Module module) {
    // Takes no name and so is not limited to speeds: the locks of SetIgnoreMoveRotation are kept
    // in the same module.
    if (module) module->ClearAutoReleaseObject();
}

// ---- State

bool InGameFunctionImplementation::IsInBattle(Module module, Selection characters) {
    // One character in battle is enough, and an empty selection gives false.
    return std::ranges::any_of(GetCharacterOLList(module, characters),
                               [](const auto& character) { return character->IsInBattle(); });
}
bool InGameFunctionImplementation::IsMoving(Module module, Selection characters) {
    return std::ranges::any_of(GetCharacterOLList(module, characters),
                               [](const auto& character) { return character->IsMoving(); });
}
bool InGameFunctionImplementation::IsExistOL(Module module, Selection characters) {
    // Both the flags and the label are required. A selection that lacks either gives false without
    // a search, even if characters exist.
    return !characters.ObjectFlags.empty() && characters.ObjectLabel &&
           !GetCharacterOLList(module, characters).empty();
}

// Everything comes as a double, so that whole numbers and the HP rate fit one return type. Which
// status is read depends on raw alone, and both kinds go through the same cases.
static std::optional<double> CharacterStatus(const BaseCharacterController& character,
                                             script::StatusType type, bool raw) {
    const auto& status = raw ? character.RawBaseStatus() : character.BaseStatus();
    switch (type) {
        case script::StatusType::Level:
            return status.Level();
        case script::StatusType::HP:
            return status.HP();
        case script::StatusType::MaxHP:
            return status.MaxHP();
        case script::StatusType::Attack:
            return status.Attack();
        case script::StatusType::Defense:
            return status.Defense();
        case script::StatusType::HPRate:
            // A maximum below 1 gives 0 instead of a division by zero. The casts come before the
            // division: 50 of 200 gives 0.25, where whole numbers would give 0.
            return status.MaxHP() < 1
                       ? 0
                       : static_cast<double>(status.HP()) / static_cast<double>(status.MaxHP());
        case script::StatusType::Wisdom:
            return status.Wisdom();
        case script::StatusType::Luck:
            return status.Luck();
        case script::StatusType::Speed:
            return status.Speed();
    }
    // Reached only by a value that none of the cases handles.
    return std::nullopt;
}

std::optional<double> InGameFunctionImplementation::GetStatus(Module module, const std::string& statusType,
                                                              bool raw) {
    const auto type = TryParseEnum<script::StatusType>(statusType);
    const auto character = GetCharacterController(OwnerOf(module));
    // An unknown status name and a missing character both give no value, so the script cannot tell
    // them apart.
    return type && character ? CharacterStatus(*character, *type, raw) : std::nullopt;
}
std::vector<double> InGameFunctionImplementation::GetStatusOL(Module module, const std::string& statusType,
                                                              bool raw, Selection characters) {
    std::vector<double> values;
    const auto type = TryParseEnum<script::StatusType>(statusType);
    if (!type) return values;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        // Whether a value exists depends on the type, not on the character. The result therefore
        // has one value for each character, in the order of the selection, or none at all.
        if (const auto value = CharacterStatus(*character, *type, raw)) values.push_back(*value);
    }
    return values;
}

std::vector<Ptr<Transform>> InGameFunctionImplementation::GetTransform(Module module, Selection characters) {
    std::vector<Ptr<Transform>> transforms;
    for (const auto& character : GetCharacterOLList(module, characters))
        transforms.push_back(character->GetTransform());
    return transforms;
}
std::vector<std::optional<Vector3>> InGameFunctionImplementation::GetCurrentTargetPosition(
    Module module, Selection characters) {
    std::vector<std::optional<Vector3>> positions;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        const auto target = character->CurrentTarget();
        // A character without a target still gets an entry, an empty one. Position 2 in the result
        // thus belongs to character 2 of the selection, which skipping would break.
        positions.push_back(target ? std::optional(target->TargetPosition()) : std::nullopt);
    }
    return positions;
}

// ---- Changes

bool InGameFunctionImplementation::SetFieldElement(Module module, const std::string& element,
                                                   Selection characters, const std::string& managedName) {
    const auto type = TryParseEnum<EnumElementType>(element);
    const auto handle = HandleOf(module);
    if (!type || !handle) return false;
    for (const auto& character : GetCharacterOLList(module, characters))
        handle->RegisterManagedDisposableObject(character->AutoReleaseFieldElement(*type), managedName);
    return false;
}

bool InGameFunctionImplementation::SetHomeAndSpawnPosition(Module module, std::optional<Vector3> position,
                                                           Selection characters) {
    const auto selected = GetCharacterOLList(module, characters);
    for (const auto& character : selected) {
        character->SetHomePosition(position);
        // An empty position is passed on as the home position but leaves the spawn position as it
        // was.
        if (position) character->SetSpawnPosition(position);
    }
    // Tells whether anybody was selected, not whether a position really changed.
    return !selected.empty();
}

std::vector<std::string> InGameFunctionImplementation::SetIgnoreMoveRotation(Module module,
                                                                             const std::string& name,
                                                                             Selection characters) {
    std::vector<std::string> names;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        // The module keeps one handle per name, so the object's name is appended to tell the
        // characters apart: "Turn" on an object named "Slime" becomes "TurnSlime".
        auto ownName = name + character->GetSceneObject()->Name();
        // Only names that the module accepted are returned. The script must keep this list for
        // ClearIgnoreMoveRotation, because the plain name alone is not a key. The name is moved
        // only after its last use.
        if (module->SetAutoReleaseObject(ownName, character->AutoReleaseIgnoreMoveRotation()))
            names.push_back(std::move(ownName));
    }
    return names;
}
bool InGameFunctionImplementation::ClearIgnoreMoveRotation(Module module,
                                                           const std::vector<std::string>& names) {
    bool isCleared = false;
    // Each name is tried even after one has succeeded, so no lock is left behind. One success is
    // enough for a true result, and without a module nothing is cleared.
    for (const auto& name : names) isCleared |= module && module->ClearAutoReleaseObject(name);
    return isCleared;
}

}  // namespace game::battle
