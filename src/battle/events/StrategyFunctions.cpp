/*
 * Lets scripts give characters priority strategies, cancel them, ask for them, stop the default
 * ones and push characters with continuation moves. For a new strategy the script's JSON is read
 * into one common record, a factory picks the strategy class by name and copies the fields it
 * needs, and the AI controller of each selected character accepts or refuses the result. The
 * accepted ones are then watched by a task that calls the script's completed action. The other
 * functions go straight to the AI controllers, or to the movement controller for continuation
 * moves.
 */
#include "battle/ai/AIController.h"
#include "battle/ai/AreaAttackStrategies.h"
#include "battle/ai/CharacterAIControllers.h"
#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/EscortStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/events/InGameFunctionImplementation.h"
#include "framework/async/AsyncFlow.h"
#include "framework/math/EnumFlag.h"
#include "framework/math/SerializableVector.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "world/movement/NavMeshController.h"

// Scripts steer characters by strategies, which go before what these do by themselves.
namespace game::battle {

// What scripts can say of a strategy, under the names that its parameters have; each kind takes its own part.
struct ScriptRateParam : AttackRateParam {
    // FIELDS picks the inherited members that a script may set, here Power alone; whatever else
    // the base holds keeps its default. The next three structs narrow their bases in the same way.
    FIELDS(ScriptRateParam, Power)
};
struct ScriptSkillParam : AttackSkillParam {
    FIELDS(ScriptSkillParam, Critical, DelayTime, DelayTimeFluctuationRatio, DelayTimeBuffEffectType)
};
struct ScriptConditionParam : AttackConditionParam {
    FIELDS(ScriptConditionParam, AttackTimesWaitNum)
};
struct ScriptSearchParam : TargetSearchParam {
    FIELDS(ScriptSearchParam, SearchDistance, SearchFlag)
};
// One record serves all strategy names, and fields that a strategy doesn't use are ignored without
// an error. Stop, for instance, reads the interval, effect and two motions, ToPoint reads only
// Points, and ToHome, Chase and Escape read nothing.
struct ScriptStrategyParam {
    std::vector<SerializableVector3> Points;
    float StopInterval = 0;
    std::string StopEffect;
    int StopMotion = 0;
    int WakeupMotion = 0;

    // The type needs its namespace here and below, because the member has the same name and would
    // hide it inside the struct.
    battle::AttackActionType AttackActionType = battle::AttackActionType::None;
    // Optional, so that a list the script left out can be told from an empty one; the strategy
    // parameter receives that difference unchanged.
    std::optional<std::vector<battle::AttackActionType>> AttackActionTypeArray;
    battle::AttackActionFlag AttackActionFlag{};
    std::optional<ScriptRateParam> AttackRateParam;
    std::optional<ScriptSkillParam> AttackSkillParam;
    std::optional<ScriptConditionParam> AttackConditionParam;
    std::optional<float> OverwriteParam_EndAttackCompleteWaitTime;
    RelativeTargetFlags RangeAttackTargetFlags{};
    ScriptSearchParam SeachParam;
    std::optional<float> PriorityDelayTime;

    FIELDS(ScriptStrategyParam, Points, StopInterval, StopEffect, StopMotion, WakeupMotion, AttackActionType,
           AttackActionTypeArray, AttackActionFlag, AttackRateParam, AttackSkillParam, AttackConditionParam,
           OverwriteParam_EndAttackCompleteWaitTime, RangeAttackTargetFlags, SeachParam, PriorityDelayTime)
};
RECORDS(ScriptRateParam, ScriptSkillParam, ScriptConditionParam, ScriptSearchParam, ScriptStrategyParam)

static std::optional<ScriptStrategyParam> ReadStrategyParam(const std::string& json) {
    try {
        return ReadJson<ScriptStrategyParam>(json);
    } catch (const Exception&) {
        // Text that can't be read becomes none instead of an exception that would travel on to the
        // script. AddPriorityStrategy then answers false before it touches a character.
        return std::nullopt;
    }
}

// Builds the parameter type that a strategy asks for. T must have the seven members copied first;
// the range members and the delay sit behind if constexpr, which drops them at compile time for a
// T that fails the test, so such a type needn't have them.
template <class T>
static T AttackParam(const ScriptStrategyParam& from) {
    T param;
    param.AttackActionType = from.AttackActionType;
    param.AttackActionTypeArray = from.AttackActionTypeArray;
    param.AttackActionFlag = from.AttackActionFlag;
    param.AttackRateParam = from.AttackRateParam;
    param.AttackSkillParam = from.AttackSkillParam;
    param.AttackConditionParam = from.AttackConditionParam;
    param.OverwriteParam_EndAttackCompleteWaitTime = from.OverwriteParam_EndAttackCompleteWaitTime;
    // Holds for AttackStrategyParam_Range itself as well as for types derived from it, while the
    // next test wants one exact type.
    if constexpr (std::is_base_of_v<AttackStrategyParam_Range, T>) {
        param.RangeAttackTargetFlags = from.RangeAttackTargetFlags;
        param.SeachParam = from.SeachParam;
    }
    if constexpr (std::is_same_v<AttackStrategyParam_ContinuationRange, T>)
        param.PriorityDelayTime = from.PriorityDelayTime;
    return param;
}

// None for a name that scripts don't know.
static Ref<IMoveStrategy> CreateMoveStrategy(const std::string& name, const ScriptStrategyParam& from) {
    if (name == MoveStrategyName::Stop) {
        MoveStrategyParam_Stop param;
        param.StopInterval = from.StopInterval;
        param.StopEffect = from.StopEffect;
        param.StopMotion = from.StopMotion;
        param.WakeupMotion = from.WakeupMotion;
        return CreateStrategy<MoveStrategy_Stop>(std::move(param));
    }
    if (name == MoveStrategyName::ToHome)
        return CreateStrategy<MoveStrategy_ToHome>(MoveStrategyParam_ToHome());
    if (name == MoveStrategyName::ToPoint) {
        MoveStrategyParam_ToPoint param;
        // Copied through iterators, so that each SerializableVector3 can convert to the element
        // type of the parameter's list. No points in the JSON means an empty list here.
        param.Points.assign(from.Points.begin(), from.Points.end());
        return CreateStrategy<MoveStrategy_ToPoint>(std::move(param));
    }
    if (name == MoveStrategyName::Chase) return CreateStrategy<MoveStrategy_Chase>(MoveStrategyParam_Chase());
    // This Escape is the name of a move strategy, used with StrategyType::Move. It is not
    // StrategyType::Escape, which AddPriorityStrategy refuses.
    if (name == MoveStrategyName::Escape)
        return CreateStrategy<MoveStrategy_Escape>(MoveStrategyParam_Escape());
    return nullptr;
}
static Ref<IAttackStrategy> CreateAttackStrategy(const std::string& name, const ScriptStrategyParam& from) {
    if (name == AttackStrategyName::Normal)
        return CreateStrategy<AttackStrategy_Normal>(AttackParam<AttackStrategyParam_Normal>(from));
    if (name == AttackStrategyName::Range)
        return CreateStrategy<AttackStrategy_Range>(AttackParam<AttackStrategyParam_Range>(from));
    if (name == AttackStrategyName::ContinuationRange) {
        return CreateStrategy<AttackStrategy_ContinuationRange>(
            AttackParam<AttackStrategyParam_ContinuationRange>(from));
    }
    // As with moves, an unknown name gives null, which AddPriorityStrategy skips without asking
    // the controller.
    return nullptr;
}

// Callers have to test the result for null and pass over such a character, as all of them here do.
static Ptr<IAIStrategyController> StrategiesOf(const Ptr<BaseCharacterController>& character) {
    return character->BaseAIController();
}

// Whoever refuses his strategy has nothing to wait for.
bool InGameFunctionImplementation::AddPriorityStrategy(Module module, script::StrategyType type,
                                                       const std::string& typeName, const std::string& param,
                                                       Selection characters, const std::string& skillId,
                                                       std::function<void()> completedAction) {
    const auto from = ReadStrategyParam(param);
    // With Escape refused here, the loop below can treat whatever isn't Move as an attack.
    if (!from || type == script::StrategyType::Escape) return false;
    std::vector<Ptr<IStrategy>> accepted;
    const auto add = [&](auto strategy, auto&& addTo) {
        // The pointer is taken before the strategy is moved into the controller, as it is needed
        // afterwards for watching the end. A null strategy never reaches addTo, and a refused one
        // isn't remembered.
        const Ptr<IStrategy> added = strategy;
        if (strategy && addTo(std::move(strategy))) accepted.push_back(added);
    };
    for (const auto& character : GetCharacterOLList(module, characters)) {
        const auto strategies = StrategiesOf(character);
        if (!strategies) continue;
        if (type == script::StrategyType::Move) {
            // The strategy is made inside the loop, so each character owns a separate one and
            // shares no progress with the others.
            add(CreateMoveStrategy(typeName, *from),
                [&](auto strategy) { return strategies->AddPriorityMoveStrategy(std::move(strategy)); });
        } else {
            add(CreateAttackStrategy(typeName, *from),
                [&](auto strategy) { return strategies->AddPriorityAttackStrategy(std::move(strategy)); });
        }
    }
    // Without any accepted strategy completedAction is never called, so the script must go by the
    // false.
    if (accepted.empty()) return false;
    if (completedAction) {
        // Copies the list, because the task goes on asking after this function has returned. If
        // two of three characters accept, the script is told when both strategies have ended; a
        // pointer that has become null counts as ended.
        const auto isEnd = [accepted] {
            return std::ranges::all_of(accepted, [](const auto& each) { return !each || each->IsEnd(); });
        };
        AsyncFlow::Run(InspectingEndPriorityStrategy(isEnd, std::move(completedAction)));
    }
    return true;
}

// Also tells when the wait is broken off: no script stays waiting.
Task<> InGameFunctionImplementation::InspectingEndPriorityStrategy(std::function<bool()> isEnd,
                                                                   std::function<void()> completedAction) {
    // The guard needs a name to live until the coroutine ends or is destroyed. As an unnamed
    // temporary it would call completedAction at once, before the wait.
    const auto complete = OnRelease(std::move(completedAction));
    co_await GetAppTask().FastWaitUntil(std::move(isEnd));
}

bool InGameFunctionImplementation::StopDefaultStrategy(Module module, script::StrategyType type,
                                                       Selection characters, const std::string& managedName) {
    const auto handle = HandleOf(module);
    if (!handle || type == script::StrategyType::Escape) return false;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        const auto strategies = StrategiesOf(character);
        if (!strategies) continue;
        // Escape was refused above, so the second choice stands for attack strategies only.
        handle->RegisterManagedDisposableObject(type == script::StrategyType::Move
                                                    ? strategies->AutoReleaseStopDefaultMoveStrategy()
                                                    : strategies->AutoReleaseStopDefaultAttackStrategy(),
                                                managedName);
    }
    return false;
}

bool InGameFunctionImplementation::CancelPriorityStrategy(Module module, script::StrategyType type,
                                                          Selection characters,
                                                          const std::string& strategyName) {
    // An empty name matches every strategy, so it cancels all priority strategies of the given
    // type.
    const auto isMeant = [&](const auto& strategy) {
        return strategyName.empty() || strategy.StrategyName() == strategyName;
    };
    // Collected with |= so that every selected character is handled, not just those up to the
    // first success.
    bool isCancelled = false;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        const auto strategies = StrategiesOf(character);
        if (!strategies) continue;
        if (type == script::StrategyType::Move)
            isCancelled |= strategies->CancelPriorityMoveStrategy(isMeant);
        if (type == script::StrategyType::Attack)
            isCancelled |= strategies->CancelPriorityAttackStrategy(isMeant);
    }
    return isCancelled;
}

bool InGameFunctionImplementation::HasPriorityStrategy(Module module, script::StrategyType type,
                                                       Selection characters,
                                                       const std::string& strategyName) {
    const auto has = [&](const Ptr<BaseCharacterController>& character) {
        const auto strategies = StrategiesOf(character);
        if (!strategies) return false;
        if (type == script::StrategyType::Move) {
            return strategyName.empty() ? strategies->HasPriorityMoveStrategy()
                                        : strategies->HasPriorityMoveStrategyByName(strategyName);
        }
        // Escape fails this test and the one above, so it gives false for every character.
        return type == script::StrategyType::Attack &&
               (strategyName.empty() ? strategies->HasPriorityAttackStrategy()
                                     : strategies->HasPriorityAttackStrategyByName(strategyName));
    };
    // Stops at the first character that has a match; an empty selection gives false.
    return std::ranges::any_of(GetCharacterOLList(module, characters), has);
}

// ---- Moves that fade out

bool InGameFunctionImplementation::SetContinuationMove(Module module, std::optional<Vector3> velocity,
                                                       float stopTime, float stopAmount,
                                                       const std::string& flags, Selection characters) {
    if (!velocity) return false;
    // True needs just one character that accepts the move; the others are still asked, since |=
    // doesn't cut the loop short.
    bool isAccepted = false;
    for (const auto& character : GetCharacterOLList(module, characters)) {
        isAccepted |= character->NavMeshController()->GetContinuationMove().Set(
            *velocity, stopTime, stopAmount, nullptr, EvalEnumFlag<world::ContinuationMoveFlag>(flags));
    }
    return isAccepted;
}
bool InGameFunctionImplementation::HasContinuationMove(Module module, Selection characters) {
    return std::ranges::any_of(GetCharacterOLList(module, characters),
                               [](const auto& character) { return character->HasContinuationMove(); });
}

}  // namespace game::battle
