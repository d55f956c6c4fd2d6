/*
 * Runs a skill sequence as a set of coroutines that start one another through results published in
 * the SkillContext. SetUp makes the behaviour players and checks the links; it has to succeed
 * before Prepare, Execute or GetRegisteredData, which use those players. Execute launches Play,
 * which calls PlayNode for each node; PlayNode draws triggers from Triggers and begins a Fire for
 * each. What Fire publishes is what the Triggers of dependent nodes wait for. The run is over when
 * all nodes have ended and the context is completed.
 */
#include "battle/skills/SkillSequencePlayer.h"

#include <algorithm>

#include "battle/skills/ObjectAction.h"
#include "framework/async/AsyncFlow.h"
#include "framework/collections/WorkList.h"
#include "framework/core/TimeEx.h"

namespace game::battle {

using State = SkillBehaviorPlayerStateType;
using Result = SkillBehaviorPlayerResult;
using Trigger = data::SkillSequenceStartConditionTriggerType;

namespace {

// The lowest CancelResistant that gives super armor: 5 sets the flag, 4 does not.
constexpr int c_cancelResistantOfSuperArmor = 5;

// Which results of the watched node make a node fire.
bool Fires(Trigger trigger, const Result& result) {
    switch (trigger) {
        case Trigger::WithId:
            return result.PlayerState == State::Start;
        case Trigger::AfterCompletion:
            return result.PlayerState == State::Completed;
        case Trigger::AfterHit:
            return result.PlayerState == State::Hit;
        case Trigger::AfterHitDefeat:
            // Defeat and critical are read from HitTrace results, which is why Prepare switches
            // hit tracing on for nodes with these triggers.
            return result.PlayerState == State::HitTrace && result.HitTraceData.IsDead;
        case Trigger::AfterHitCritical:
            return result.PlayerState == State::HitTrace && result.HitTraceData.IsCritical;
        // AllWays ends up here too, but Triggers does not subscribe for a start node and so does
        // not ask.
        default:
            return false;
    }
}

bool IsHitTraced(Trigger trigger) {
    return trigger == Trigger::AfterHitDefeat || trigger == Trigger::AfterHitCritical;
}
// For these triggers a RepeatCount of 0 means no limit; see Triggers.
bool IsAfterHit(Trigger trigger) { return trigger == Trigger::AfterHit || IsHitTraced(trigger); }

// Waits for all, whatever becomes of them, and passes on the first failure; a cancellation only when there is
// no other. The list belongs to the caller.
Task<> AllEnded(const std::vector<Task<>>* tasks) {
    // First means first in the list, not in time. If the tasks end in a cancellation, error A and
    // error B, in that order, A is thrown.
    std::exception_ptr failure, cancellation;
    for (size_t i = 0; i < tasks->size(); ++i) {
        try {
            co_await (*tasks)[i];
        } catch (const OperationCanceledException&) {
            cancellation = std::current_exception();
        } catch (...) {
            if (!failure) failure = std::current_exception();
        }
    }
    if (!failure) failure = cancellation;
    if (failure) std::rethrow_exception(failure);
}

// Gives a lock back on every way out.
class LockHold {
public:
    explicit LockHold(std::shared_ptr<SkillOwnerLocker> locker) : _locker(std::move(locker)) {}
    // A copy would dispose of the same locker a second time.
    LockHold(const LockHold&) = delete;
    ~LockHold() {
        RunHook([this] { _locker->Dispose(); });
    }
    const std::shared_ptr<SkillOwnerLocker>& Locker() const { return _locker; }

private:
    std::shared_ptr<SkillOwnerLocker> _locker;
};

// Gives the Invalid locker instead of null when no lock is needed, so LockHold can dispose of
// either in the same way.
std::shared_ptr<SkillOwnerLocker> LockIf(bool isNeeded, SkillContext& context) {
    return isNeeded ? context.LockOwner(context.SkillOwner()) : SkillOwnerLocker::Invalid();
}

}  // namespace

// Copies the conditions out of the rows; the behaviour players stay empty until SetUp. The
// logger's scope reads the member _skillSequence, as the parameter has been moved from by then, so
// that member must stay declared before _logger.
SkillSequencePlayer::SkillSequencePlayer(data::SkillSequence skillSequence,
                                         const std::vector<const data::SkillSequenceGroup*>& sequenceGroups,
                                         battle::SkillSequenceType skillSequenceType,
                                         Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                                         Ptr<ISkillBehaviorPlayerFactory> behaviorPlayerFactory,
                                         const SkillSystemLogger& logger)
    : _skillSequence(std::move(skillSequence)),
      _skillSequenceType(skillSequenceType),
      _behaviorMasterManager(std::move(behaviorMasterManager)),
      _behaviorPlayerFactory(std::move(behaviorPlayerFactory)),
      _logger(logger.GetSubScope(_skillSequence.SkillSequenceId)) {
    for (const auto* row : sequenceGroups) _nodes.push_back({row->StartCondition, row->EndCondition, {}});
}

// ---- The graph

const BehaviorPlayerHolder* SkillSequencePlayer::Find(const std::string& triggerId) const {
    const auto found = std::ranges::find(_nodes, triggerId, &BehaviorPlayerHolder::Id);
    return found == _nodes.end() ? nullptr : &*found;
}

// The constant false lets a check warn and leave in one statement.
bool SkillSequencePlayer::Refuse(const std::string& reason) const {
    _logger.MasterDataWarn(Id() + reason);
    return false;
}

bool SkillSequencePlayer::SetUp() {
    for (auto& node : _nodes) {
        const auto& condition = node.StartCondition;
        // Find gives the first node with an id, so a repeated one finds another node than itself:
        // with a, b, a the third finds the first.
        if (Find(node.Id()) != &node) {
            throw ArgumentException("The sequence " + Id() + " has the trigger " + node.Id() + " twice");
        }
        node.BehaviorPlayer = _behaviorPlayerFactory->Create(
            condition.FireBehaviorType, condition.FireBehaviorId, _behaviorMasterManager);
    }
    // Without a start node all would wait for each other and nothing would fire. An empty sequence
    // is refused here too.
    if (std::ranges::none_of(_nodes, &BehaviorPlayerHolder::IsStartNode)) {
        return Refuse(" is not contain startup behavior (SkillSequenceStartConditionTriggerType = AllWays)");
    }
    for (const auto& node : _nodes) {
        if (node.IsStartNode()) continue;
        const auto& watched = node.StartCondition.CheckTriggerId;
        if (!Find(watched)) return Refuse("/" + node.Id() + " depends invalid triggerID " + watched);
        if (watched == node.Id()) return Refuse("/" + node.Id() + " depends oneself " + watched);
    }
    for (const auto& node : _nodes) {
        const auto& watched = node.EndCondition.EndCheckTriggerId;
        // An empty id means that the node's end does not hang on another node. Start nodes are
        // checked here as well.
        if (watched.empty()) continue;
        if (!Find(watched)) return Refuse("/" + node.Id() + " depends invalid end triggerID " + watched);
        if (watched == node.Id()) return Refuse("/" + node.Id() + " depends oneself " + watched);
    }
    return true;
}

SkillFlag SkillSequencePlayer::CollectSkillFlags() const {
    return _skillSequence.CancelResistant >= c_cancelResistantOfSuperArmor ? SkillFlag::SuperArmor
                                                                           : SkillFlag{};
}

std::shared_ptr<const RegisteredSkillSequenceData> SkillSequencePlayer::GetRegisteredData() const {
    auto data = std::make_shared<RegisteredSkillSequenceData>();
    data->SkillSequenceId = Id();
    for (const auto& node : _nodes) {
        // A RepeatCount of 0 still fires at least once, so it is registered as 1; a count of 3
        // stays 3.
        node.BehaviorPlayer->TryToGetRegisteredData(*data, std::max(node.StartCondition.RepeatCount, 1));
    }
    // Drops repeated names and keeps the order of first appearance: a, b, a becomes a, b.
    const auto keepFirsts = [](std::vector<std::string>& names) {
        std::vector<std::string> firsts;
        for (auto& name : names) {
            if (std::ranges::find(firsts, name) == firsts.end()) firsts.push_back(std::move(name));
        }
        names = std::move(firsts);
    };
    keepFirsts(data->BuffIds);
    keepFirsts(data->EffectNames);
    return data;
}

// ---- A run

bool SkillSequencePlayer::Prepare(const Ptr<SkillContext>& context) {
    try {
        // Stops at the first node that refuses; those after it stay unprepared and do not get to
        // switch on hit tracing.
        return std::ranges::all_of(_nodes, [&](const auto& node) {
            if (IsHitTraced(node.StartCondition.TriggerType)) context->EnableSkillHitTrace();
            return node.BehaviorPlayer->Prepare(context, node.StartCondition, node.EndCondition);
        });
    } catch (const std::exception& failure) {
        context->SystemError(failure.what());
        return false;
    }
}

bool SkillSequencePlayer::Execute(const Ptr<SkillContext>& context) {
    // Serves just to find out whether the context is still open; Triggers fetches a token of its
    // own.
    CancellationToken token;
    if (!context->TryGetCancellationToken(token)) return false;
    AsyncFlow::Run(Play(context));
    return true;
}

// The context goes back only when everybody has left the run, so that nobody reaches into the next one. A
// failure completes the run at once, where it happens.
Task<> SkillSequencePlayer::Play(Ptr<SkillContext> context) {
    const auto use = context->GetUseScope();
    const WorkList<Task<>> nodes;
    // AllEnded awaits these one by one although an early node may depend on a later one, so they
    // must advance without being awaited. They point into _nodes, so the player has to outlive the
    // run.
    for (const auto& node : _nodes) nodes->push_back(PlayNode(&node, context));
    try {
        context->Start();
    } catch (...) {
        context->Complete();
        // The failure joins the list as a task, so the nodes already begun are still waited for
        // before it is passed on.
        nodes->push_back(Task<>::FromException(std::current_exception()));
    }
    co_await AllEnded(&*nodes);
    context->Complete();
}

Task<> SkillSequencePlayer::PlayNode(Node node, Ptr<SkillContext> context) {
    // A behaviour that needs the owner's lock holds it for the node's whole life, gaps between
    // firings included. IsLockedWhileFiring is false for such a node, so Triggers and Fire do not
    // lock again.
    const LockHold lock(LockIf(node->BehaviorPlayer->IsNeedOwnerLock(), *context));
    const WorkList<Task<>> firings;
    // Carries a failure out of the catch blocks, where co_await is not allowed.
    std::exception_ptr failure;
    try {
        const auto triggers = Triggers(node, context);
        while (auto trigger = co_await triggers.Next()) {
            const float probability = node->StartCondition.TriggerProbability;
            // A probability of 0 or less means certain and draws no random number. Otherwise 0.3
            // fires on a draw of 0.25 and not on 0.4. An unlucky trigger still goes to Fire, which
            // reports it as Canceled.
            const bool isLucky = probability <= 0 || probability >= context->GetRandom();
            // Firings are not awaited here, so they may overlap: one that lasts 3 seconds with an
            // interval of 1 is joined by the next after 1. The lambda refers to variables of this
            // loop pass, so it must be called before the pass ends; Fire takes its arguments by
            // value.
            firings->push_back(context->PlayBehaviorPlayer(node->Id(), [&](auto instanceId, auto token) {
                return Fire(node, context, std::move(*trigger), isLucky, std::move(instanceId),
                            std::move(token));
            }));
        }
    } catch (const OperationCanceledException&) {
        failure = std::current_exception();
    } catch (...) {
        failure = std::current_exception();
        context->Complete();
    }
    // Goes behind the firings, so they are waited for first and an error of theirs wins. The
    // exchange empties failure, so that afterwards it holds just what AllEnded threw.
    if (failure) firings->push_back(Task<>::FromException(std::exchange(failure, nullptr)));
    try {
        co_await AllEnded(&*firings);
    } catch (...) {
        failure = std::current_exception();
    }
    // Sent after a failure too, and after the last firing: the Triggers of nodes that watch this
    // one stop at it.
    context->Publish({{node->Id()}, State::Terminated});
    if (failure) std::rethrow_exception(failure);
}

AsyncSequence<Result> SkillSequencePlayer::Triggers(Node node, Ptr<SkillContext> context) {
    // Covers the gaps between repeats, while Fire's own hold covers a firing that outlasts this
    // sequence.
    const LockHold lock(LockIf(node->IsLockedWhileFiring(), *context));
    CancellationToken token;
    if (!context->TryGetCancellationToken(token)) co_return;

    const auto& condition = node->StartCondition;
    // Other triggers with a count of 0 fire once, because the countdown below goes from 0 to -1
    // and stops. A count of 3 goes 2, 1, 0 and so fires three times.
    const bool isEndless = condition.RepeatCount == 0 && IsAfterHit(condition.TriggerType);
    std::optional<AsyncSequence<Result>> results;
    if (!node->IsStartNode()) results = context->AsyncSubscribe(condition.CheckTriggerId);
    for (int remaining = condition.RepeatCount;;) {
        Result trigger;
        if (results) {
            auto result = co_await results->Next();
            // The watched node will send nothing more, so this ends even when repeats are left.
            if (!result || result->PlayerState == State::Terminated) break;
            if (!Fires(condition.TriggerType, *result)) continue;
            trigger = std::move(*result);
        } else if (token.IsCancellationRequested()) {
            break;
        }
        // Taken before the yield, so time spent until the next request counts towards the
        // interval: with an interval of 2, fired at 10 and resumed at 10.5, the wait is 1.5.
        const float firedAt = TimeEx::GameTime();
        co_yield std::move(trigger);
        if (--remaining < 1 && !isEndless) break;
        const float delay = condition.RepeatInterval + firedAt - TimeEx::GameTime();
        if (delay > 0) co_await context->DelaySecond(delay, token);
    }
    // Tells a cancelled run from a sequence that simply ran out.
    context->ThrowIfCancellationRequested();
}

Task<> SkillSequencePlayer::Fire(Node node, Ptr<SkillContext> context, Result trigger, bool isLucky,
                                 SkillBehaviorPlayerInstanceId instanceId, CancellationToken token) {
    const LockHold lock(LockIf(node->IsLockedWhileFiring(), *context));
    try {
        context->Publish({instanceId, State::Created});
        // Stays Canceled when the trigger was unlucky or the behaviour is cancelled, so a
        // dependent node sees no completion.
        Result last(instanceId, State::Canceled);
        if (isLucky) {
            const float delay = node->StartCondition.FireDelayTime;
            if (delay > 0) co_await context->DelaySecond(delay, token);
            token.ThrowIfCancellationRequested();
            // Nodes with a WithId trigger fire on this, before the behaviour itself begins.
            context->Publish({instanceId, State::Start, context->SkillRangeResult().TouchPosition});
            // A cancelled behaviour ends just its own firing; a cancellation during the delay
            // above leaves Fire instead.
            try {
                last = co_await node->BehaviorPlayer->Execute(
                    context, std::move(trigger), instanceId, lock.Locker(),
                    node->StartCondition.CheckTriggerId, node->EndCondition.EndCheckTriggerId);
            } catch (const OperationCanceledException&) {
            }
        }
        context->Publish(last);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (...) {
        // PlayNode learns of the failure after waiting for its other firings, so the run is
        // completed here without that delay.
        context->Complete();
        throw;
    }
}

}  // namespace game::battle
