/*
 * Carries out script calls that aim at labelled battle objects: playing effects, entering events,
 * asking for an event's state and adding listeners. Each call turns the module and selection into
 * a list of objects, works through them and folds the results into one answer. Effects finish in a
 * task that reports their ids later, while listeners are registered with the calling event's
 * handle and call back into the script module.
 */
#include "battle/events/InGameFunctionImplementation.h"

#include "battle/enemies/EnemyGroupController.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/UserCharacter.h"
#include "framework/async/AsyncFlow.h"
#include "framework/math/EnumFlag.h"
#include "ui/effects/EffectInfo.h"
#include "ui/effects/EffectSetup.h"

namespace game::battle {

// ---- Whom a script means

Ptr<ITarget> InGameFunctionImplementation::OwnerOf(Module module) {
    const auto handle = module ? module->GetEventHandle<InGameEventHandle>() : nullptr;
    return handle ? ValidTarget(handle->OwnerTarget()) : nullptr;
}

InGameFunctionImplementation::Objects InGameFunctionImplementation::GetBattleObjectOLList(
    Module module, Selection selection) const {
    Objects objects;
    if (!module) return objects;
    // A label param may be present and still hold no label; with flags set it then fits neither
    // branch, and the list stays empty rather than falling back to the owner.
    if (selection.ObjectFlags.empty() && !selection.ObjectLabel) {
        if (const auto owner = GetBattleObjectController(OwnerOf(module))) objects.push_back(owner);
    } else if (!selection.ObjectFlags.empty() && selection.ObjectLabel && selection.ObjectLabel->HasLabel()) {
        BattleUtility::GetMatchLabelObjectList(
            objects, EvalEnumFlag<EnumerateObjectLabelFlag>(selection.ObjectFlags), *selection.ObjectLabel,
            _characters.Players, _characters.Enemies, _characters.EnemyGroups);
    }
    return objects;
}

InGameFunctionImplementation::Characters InGameFunctionImplementation::GetCharacterOLList(
    Module module, Selection selection) const {
    Characters characters;
    for (const auto& object : GetBattleObjectOLList(module, selection)) {
        // Objects that aren't characters drop out silently, so the result can be shorter than the
        // object list.
        if (auto character = Cast<BaseCharacterController>(object))
            characters.push_back(std::move(character));
    }
    return characters;
}

// ---- Effects

bool InGameFunctionImplementation::PlayEffectOL(
    Module module, Selection objects, const script::EffectRequest& request,
    std::function<void(const std::vector<std::string>& ids)> completedAction) {
    const auto handle = HandleOf(module);
    if (!handle || request.Path.empty()) return false;
    // The task isn't awaited here: true means that playing was started, even for an empty
    // selection, and the outcome comes only through completedAction.
    AsyncFlow::Run(
        PlayAndTellOL(handle, GetBattleObjectOLList(module, objects), request, std::move(completedAction)));
    return true;
}

Task<> InGameFunctionImplementation::PlayAndTellOL(
    Ptr<world::EventHandle> handle, Objects objects, script::EffectRequest request,
    std::function<void(const std::vector<std::string>& ids)> completedAction) {
    std::vector<Task<ui::EffectInfoRef>> playing;
    for (const auto& object : objects) {
        // Each object needs its own copy: filling gaps in the shared request would give the second
        // object's effect the first one's position. A position that the script set itself is kept
        // for all of them.
        auto own = request;
        if (!HasAny(request.Flags, script::PlayEffectFlag::Attach)) {
            if (!own.Position) own.Position = object->TargetPosition();
            if (!own.Rotation) own.Rotation = object->TargetRotation();
        }
        playing.push_back(PlayEffectInternal(handle, object->EffectTarget(), std::move(own)));
    }
    const auto effects = co_await GetAppTask().WhenAll(std::move(playing));
    std::vector<std::string> ids;
    // Null results are left out: three objects with one null give two ids, so ids can't be matched
    // to objects by their index.
    for (const auto& effect : effects) {
        if (effect) ids.push_back(effect->Id);
    }
    if (completedAction) completedAction(ids);
}

// ---- Events

bool InGameFunctionImplementation::EntryEventOL(Module module, Selection objects, const std::string& name,
                                                data::ScriptSourceFlag flags) {
    const auto handle = HandleOf(module);
    if (!handle) return false;
    const world::EventEntryParam entry{name, handle->DynamicId(), {}, {}, flags};
    // Gathered with |= because || would stop entering events after the first success.
    bool isEntered = false;
    for (const auto& object : GetBattleObjectOLList(module, objects))
        isEntered |= static_cast<bool>(Bridge()->EntryEvent(handle->EventType(), entry, object));
    return isEntered;
}

script::EntryEventState InGameFunctionImplementation::GetEntryEventStateOL(Module module, Selection objects,
                                                                           const std::string& name) {
    auto state = script::EntryEventState::NotFound;
    for (const auto& object : GetBattleObjectOLList(module, objects)) {
        const auto preparation = GetInPreparationState(world::EventHandleKey{object, name});
        // One object in preparation decides for the whole selection, whatever the others say.
        // Completed followed by InPreparation gives Waiting; Completed alone goes on to the end
        // and is returned there.
        if (preparation == script::InPreparationState::InPreparation) return script::EntryEventState::Waiting;
        if (preparation == script::InPreparationState::Completed) state = script::EntryEventState::Completed;
    }
    return state;
}

// Calls the function in the script that listens.
static world::EventListener ScriptListener(const Ptr<script::ScriptModule>& module,
                                           const std::string& functionName, bool once) {
    // Captures copies, since the listener can be called after AddEventListener has returned and
    // its reference arguments are gone.
    return std::make_shared<const world::EventListenerFunc>(
        [=](const world::EventSubscribeKey& key, const world::EventPayload& payload) {
            if (!module) return false;
            script::IFInfo call;
            call.FunctionName = functionName;
            // Only animation events pass an argument. The script gets "param" even if the payload
            // holds no string, then with an empty value.
            if (key.Subscribe == world::EventSubscribeType::BattleObject_AnimationEvent) {
                const auto* text = payload.Value<std::string>();
                call.Arguments.emplace_back("param", text ? script::Value(*text) : script::Value());
            }
            module->AddInvokeFunction(std::move(call));
            // With once set this gives false after the call, the same answer that a null module
            // gives without any call. The listener itself keeps no record of earlier calls.
            return !once;
        });
}

bool InGameFunctionImplementation::AddEventListener(Module module, const std::string& keyType,
                                                    const std::string& subType,
                                                    const std::string& functionName, Selection objects,
                                                    const std::string& managedName, bool once) {
    const auto handle = HandleOf(module);
    const auto key = world::EventSubscribeKey::CreateFromString(keyType, subType);
    if (!handle || key.IsEmpty()) return false;
    const auto listener = ScriptListener(module, functionName, once);
    bool isAdded = false;
    for (const auto& object : GetBattleObjectOLList(module, objects))
        isAdded |=
            handle->RegisterManagedDisposableObject(object->AddAutoEventListener(key, listener), managedName);
    return isAdded;
}

}  // namespace game::battle
