/*
 * Sets up how battle events reach the characters of a battle. Initialize runs the base setup and
 * then fills the event parameters from two master data rows. The creation hooks supply the
 * battle's own function implementation, the script functions that call into it, and the battle's
 * kind of event handle, which that implementation later asks for the event's owner.
 */
#include "battle/events/InGameEventManager.h"

#include "battle/events/InGameFunctionImplementation.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/EventRows.h"

namespace game::battle {

static data::KVExParam ExParamOf(const char* key) {
    const auto* row = data::Master<data::EventExParamMasterData>().Get(key);
    // A key without a row gives default parameters, so Initialize can merge the two results
    // without testing either.
    return row ? row->ExParam : data::KVExParam();
}

Task<> InGameEventManager::Initialize() {
    co_await EventManager::Initialize();
    EventKVExParam().Param = ExParamOf("InGame").Merge(ExParamOf("Generate"));
}

Ref<world::FunctionImplimentation> InGameEventManager::CreateFunctionImplementation() {
    return New<InGameFunctionImplementation>(
        Ptr<InGameEventManager>(this), LabeledCharacters{_labeledPlayerCollection, _labeledEnemyCollection,
                                                         _labeledEnemyGroupCollection, _enemyCreateFunction});
}

void InGameEventManager::SetFunctionsFromImplimentation(Ref<world::FunctionImplimentation> implementation) {
    // Taken before the move below, after which the argument can't be relied on; the four functions
    // added afterwards all call this one listener.
    const auto listener = Cast<InGameFunctionImplementation>(implementation);
    EventManager::SetFunctionsFromImplimentation(std::move(implementation));
    AddFunction(std::make_unique<script::Function_Speed>(listener));
    AddFunction(std::make_unique<script::Function_Character>(listener));
    AddFunction(std::make_unique<script::Function_Enemy>(listener));
    AddFunction(std::make_unique<script::Function_EnemyGroup>(listener));
}

Ref<world::EventHandle> InGameEventManager::CreateEventHandle(world::EventId eventId, world::EventType type,
                                                              const world::EventEntryParam& entryParam,
                                                              Ptr<world::IEventOwner> owner,
                                                              Ptr<world::IEventAction> eventAction) {
    return New<InGameEventHandle>(eventId, type, entryParam, std::move(owner), std::move(eventAction));
}

}  // namespace game::battle
