/*
 * Binds script names for characters, enemies and enemy groups to calls on a listener. The entries
 * read their arguments from the call's context, pass them on with the calling module and turn the
 * answer into a script value. Small lambdas and loops over variants let one body serve several
 * names; what differs is captured by value, because the entries run after registration has
 * returned. Calls that wait give the listener a callback that completes a pending, and Add returns
 * that pending on later steps without calling the listener again.
 */
#include "script/functions/FunctionCharacter.h"

#include "platform/scene/Transform.h"

namespace game::script {

using Characters = IFunctionListener_Character;

namespace {

// An entry that uses this must declare both characterFlags and objectLabel among its parameters.
ObjectSelection Selected(const CallContext& c) {
    return {c.Text("characterFlags"),
            Converter_ObjectLabelParam::ValueToObjectLabelParam(c.Get("objectLabel"))};
}
// Makes the doubles of a status answer into the script list that FirstOrList takes.
platform::script::List Numbers(const std::vector<double>& numbers) {
    return {numbers.begin(), numbers.end()};
}

}  // namespace

void Function_Character::OnRegister() {
    // Texts joined to this one carry their own blanks, as Split parts parameters there: "element "
    // + selection + " ?managedName" declares element, characterFlags and objectLabel, then
    // managedName by name only.
    const std::string selection = "characterFlags objectLabel";
    // For questions that need nothing but a selection. The reference capture serves only during
    // registration; the entry itself keeps a copy of the member pointer.
    const auto ask = [&](const char* name, bool (Characters::*question)(Module, const ObjectSelection&)) {
        Add(name, selection,
            [question](Characters& l, Module m, Context c) { return (l.*question)(m, Selected(c)); });
    };
    ask("Character::IsInBattle", &Characters::IsInBattle);
    Add("Character::SetFieldElement", "element " + selection + " ?managedName",
        [](Characters& l, Module m, Context c) {
            // An empty element answers false before the listener is called.
            const auto element = c.Text("element");
            return !element.empty() && l.SetFieldElement(m, element, Selected(c), c.Text("managedName"));
        });
    ask("Character::IsMoving", &Characters::IsMoving);
    Add("Character::SetHomeAndSpawnPosition", "position " + selection,
        [](Characters& l, Module m, Context c) {
            return l.SetHomeAndSpawnPosition(m, Vector(c, "position"), Selected(c));
        });
    // Two passes make four names: Character::Status and Character::StatusOL, then
    // Character::RawStatus and Character::RawStatusOL.
    for (const bool raw : {false, true}) {
        const std::string status = raw ? "Character::RawStatus" : "Character::Status";
        Add(status, "type", [raw](Characters& l, Module m, Context c) {
            const auto value = l.GetStatus(m, c.Text("type"), raw);
            // A status the listener doesn't have gives an empty value, while an invalid listener
            // gives Add's default failure, 0.
            return value ? Value(*value) : Value();
        });
        Add(status + "OL", "type " + selection + " ?isMulti", [raw](Characters& l, Module m, Context c) {
            // For the answers 5 and 8, isMulti gives the list of both and its absence gives 5.
            // Without answers the results are an empty list and an empty value.
            return FirstOrList(c, Numbers(l.GetStatusOL(m, c.Text("type"), raw, Selected(c))));
        });
    }
    RegisterStrategies();
    Add("Character::SetContinuationMove", "velocity stopTime stopAmount flags " + selection,
        [](Characters& l, Module m, Context c) {
            // A velocity that can't be read is passed on as none, so the listener has to decide
            // what that means.
            return l.SetContinuationMove(m, Vector(c, "velocity"), NumericReading(c.Get("stopTime")),
                                         NumericReading(c.Get("stopAmount")), c.Text("flags"), Selected(c));
        });
    ask("Character::HasContinuationMove", &Characters::HasContinuationMove);
    RegisterTransforms();
    Add("Character::SetIgnoreMoveRotation", "name " + selection, [](Characters& l, Module m, Context c) {
        return ToScriptList(l.SetIgnoreMoveRotation(m, c.Text("name"), Selected(c)));
    });
    Add("Character::ClearIgnoreMoveRotation", "name", [](Characters& l, Module m, Context c) {
        return l.ClearIgnoreMoveRotation(m, TextsOf(c.Get("name")));
    });
    ask("Character::IsExistOL", &Characters::IsExistOL);
}

// Makes five entries for Move and the same five for Attack, ten in all.
void Function_Character::RegisterStrategies() {
    for (const auto type : {StrategyType::Move, StrategyType::Attack}) {
        const std::string ending = type == StrategyType::Move ? "Move" : "Attack";
        const char* added = "type param characterFlags objectLabel skillId";
        // The one path to AddPriorityStrategy for both the plain and the waiting entry. The
        // script's own "type" is the strategy's type name, while the captured type tells move from
        // attack.
        const auto start = [type](Characters& l, Module m, Context c, std::function<void()> completed) {
            return l.AddPriorityStrategy(m, type, c.Text("type"), c.Text("param"), Selected(c),
                                         c.Text("skillId"), std::move(completed));
        };
        Add("Character::AddPriority" + ending, added,
            [start](Characters& l, Module m, Context c) { return start(l, m, c, nullptr); });
        Add("Character::WaitAddPriority" + ending, added, [start](Characters& l, Module m, Context c) {
            // Wait runs this lambda before it returns, so references to the arguments still hold.
            // The callback inside may run much later and therefore keeps its own copy of pending.
            // If the listener answers false the script gets 0 at once; otherwise it waits and gets
            // 1.
            return Wait([&](const PendingRef& pending) {
                return start(l, m, c, [pending] { pending->Complete(1); });
            });
        });
        // The parameter given by name differs between the next three entries: managedName, name
        // and strategyName. Each must match the text its code reads.
        Add("Character::StopDefault" + ending, "characterFlags objectLabel ?managedName",
            [type](Characters& l, Module m, Context c) {
                return l.StopDefaultStrategy(m, type, Selected(c), c.Text("managedName"));
            });
        Add("Character::CancelPriority" + ending, "characterFlags objectLabel ?name",
            [type](Characters& l, Module m, Context c) {
                return l.CancelPriorityStrategy(m, type, Selected(c), c.Text("name"));
            });
        Add("Character::HasPriority" + ending, "characterFlags objectLabel ?strategyName",
            [type](Characters& l, Module m, Context c) {
                return l.HasPriorityStrategy(m, type, Selected(c), c.Text("strategyName"));
            });
    }
}

void Function_Character::RegisterTransforms() {
    for (const auto type : {TransformType::Forward, TransformType::Position, TransformType::Rotation}) {
        // The ending is the enum's text, so renaming a TransformType value renames the script
        // function.
        Add("Character::GetTransform" + std::string(EnumText(type)), "characterFlags objectLabel ?isMulti",
            [type](Characters& l, Module m, Context c) {
                platform::script::List answers;
                for (const auto& transform : l.GetTransform(m, Selected(c))) {
                    // Missing transforms are left out, so the list can be shorter than the
                    // selection, and the first answer is the first transform that exists.
                    if (!transform) continue;
                    answers.push_back(type == TransformType::Rotation
                                          ? Converter_Quaternion::QuaternionToScriptMap(transform->Rotation())
                                          : Converter_Vector::Vector3ToScriptMap(std::optional(
                                                type == TransformType::Forward ? transform->Forward()
                                                                               : transform->Position())));
                }
                return FirstOrList(c, std::move(answers));
            });
    }
    Add("Character::GetCurrentTargetPosition", "characterFlags objectLabel ?isMulti",
        [](Characters& l, Module m, Context c) {
            platform::script::List answers;
            // Unlike the transforms above, a missing position is converted too and keeps its place
            // in the list.
            for (const auto& position : l.GetCurrentTargetPosition(m, Selected(c)))
                answers.push_back(Converter_Vector::Vector3ToScriptMap(position));
            return FirstOrList(c, std::move(answers));
        });
}

// ---- Enemies

using Enemies = IFunctionListener_Enemy;

void Function_Enemy::OnRegister() {
    for (const bool waits : {false, true}) {
        Add(waits ? "Enemy::WaitCreate" : "Enemy::Create",
            "enemyId level position rotation scale objectLabel groupId objectGroupLabel exParam flags",
            [waits](Enemies& l, Module m, Context c) -> ScriptResult {
                // Filled by position, so the order must follow the fields of EnemyCreation; two
                // texts swapped here would still compile. A missing level becomes 0.
                const EnemyCreation creation{c.Text("enemyId"),     Int(c, "level").value_or(0),
                                             Vector(c, "position"), Rotation(c, "rotation"),
                                             Vector(c, "scale"),    Label(c),
                                             c.Text("groupId"),     Label(c, "objectGroupLabel"),
                                             c.Text("exParam"),     c.Text("flags")};
                // Tested before the two forms part, so Enemy::WaitCreate doesn't start to wait for
                // an enemy without an id.
                if (creation.EnemyId.empty()) return 0;
                if (!waits) return l.CreateEnemy(m, creation, nullptr);
                // The creation is lent by reference only for the call that starts it. When
                // CreateEnemy answers false, Wait drops the pending and gives 0; otherwise the
                // callback's success becomes the value.
                return Wait([&](const PendingRef& pending) {
                    return l.CreateEnemy(m, creation,
                                         [pending](bool isSuccess) { pending->Complete(isSuccess); });
                });
            });
    }
    // For actions that need only a label, bound by member pointer as ask does for characters.
    const auto act = [&](const char* name, bool (Enemies::*action)(Module, Enemies::Label)) {
        Add(name, "objectLabel",
            [action](Enemies& l, Module m, Context c) { return (l.*action)(m, Label(c)); });
    };
    act("Enemy::Remove", &Enemies::RemoveEnemy);
    act("Enemy::SetEscapeCompletedFlag", &Enemies::SetEscapeCompletedFlag);
    act("Enemy::SetSearchTargetAndInBattle", &Enemies::SetSearchTargetAndInBattle);
    RegisterSkills();
    Add("Enemy::SetLockingTarget", "objectLabel position", [](Enemies& l, Module m, Context c) {
        const auto position = Vector(c, "position");
        // The listener takes a plain position here, so none answers false without a call.
        // Enemy::SetEscapePosition passes a missing position on instead.
        return position && l.SetLockingTarget(m, Label(c), *position);
    });
    Add("Enemy::ChangeGroupActive", "objectLabel isActive", [](Enemies& l, Module m, Context c) {
        return l.ChangeGroupActive(m, Label(c), c.Get("isActive").Truth());
    });
    Add("Enemy::SetEscapePosition", "objectLabel position", [](Enemies& l, Module m, Context c) {
        return l.SetEscapePosition(m, Label(c), Vector(c, "position"));
    });
    Add("Enemy::SetIgnoreBattle", "objectLabel ?managedName", [](Enemies& l, Module m, Context c) {
        return l.SetIgnoreBattle(m, Label(c), c.Text("managedName"));
    });
}

void Function_Enemy::RegisterSkills() {
    Add("Enemy::UseSkill", "objectLabel position ?skillId ?timingRate ?preEffectTime",
        [](Enemies& l, Module m, Context c) -> ScriptResult {
            const auto position = Vector(c, "position");
            // Answered before Wait, so no pending is made for a skill without a position.
            if (!position) return 0;
            // A missing timingRate counts as 1, but a missing preEffectTime stays none, so the
            // listener can tell it from 0.
            return Wait([&](const PendingRef& pending) {
                return l.UseSkillEnemy(m, Label(c), c.Text("skillId"), *position,
                                       Float(c, "timingRate").value_or(1), Float(c, "preEffectTime"),
                                       [pending](bool isSuccess) { pending->Complete(isSuccess); });
            });
        });
    Add("Enemy::PrepareSkill", "objectLabel skillId", [](Enemies& l, Module m, Context c) {
        const auto skill = c.Text("skillId");
        return !skill.empty() && l.PrepareSkillEnemy(m, Label(c), skill);
    });
    // Asks at each step until the skill has hit or missed.
    const auto listener = GetListener();
    // Add would return the pending on later steps without asking the listener again. Create leaves
    // that to this code, which must therefore capture the listener and test its validity itself,
    // at each step.
    Create("Enemy::GetSkillHitResult", "objectLabel ?skillId",
           [listener](Context c, const PendingRef& pending) -> ScriptResult {
               bool isCompleted = false;
               bool isHit = false;
               const bool isKnown = listener && listener->IsValidListener() &&
                                    listener->GetSkillHitResult(FunctionHelper::GetScriptModule(c), Label(c),
                                                                c.Text("skillId"), isCompleted, isHit);
               // Also ends a wait already begun, when the listener stops being valid or no longer
               // knows the skill.
               if (!isKnown) return 0;
               if (isCompleted) return isHit;
               // The first step makes the pending and later steps return the same one. Nothing
               // here completes it; the wait ends when one of the returns above is reached.
               return pending ? pending : std::make_shared<Pending>();
           });
    // No cool time is answered as 0, just like a cool time of 0.
    Add("Enemy::GetSkillCoolTime", "objectLabel",
        [](Enemies& l, Module m, Context c) { return l.GetSkillCoolTime(m, Label(c)).value_or(0); });
    Add("Enemy::GetSkillCircleRangeRadius", "objectLabel", [](Enemies& l, Module m, Context c) {
        return static_cast<double>(l.GetSkillCircleRangeRadius(m, Label(c)).value_or(0));
    });
}

// Groups are picked by label alone, so there are no character flags to read; the numbers are
// answered as for Character::StatusOL.
void Function_EnemyGroup::OnRegister() {
    Add("EnemyGroup::GetStatusOL", "type objectLabel ?isMulti",
        [](IFunctionListener_EnemyGroup& l, Module m, Context c) {
            return FirstOrList(c, Numbers(l.GetStatusOL(m, c.Text("type"), Label(c))));
        });
}

}  // namespace game::script
