/*
 * Keeps which skill sequences each owner has registered and runs them. Registering builds one
 * SkillSequencePlayer for a sequence id, shared by all owners who register it, and notes id and
 * type under the owner. Executing finds the player, takes a SkillContext from the pool or makes
 * one, gives it a new run number and hands it to the player. A context that is disposed leaves
 * _contexts and returns to the pool. Unregistering cancels the owner's runs and drops the players
 * that no other owner refers to.
 */
#include "battle/skills/SkillManager.h"

#include <algorithm>

#include "data/rows/SkillRows.h"

namespace game::battle {

// Wraps the resolver in the standard player factory and leaves the rest to the other constructor,
// which accepts any factory.
SkillManager::SkillManager(AppTask appTask, Ptr<ISkillSequenceMasterManager> sequenceMasterManager,
                           Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                           Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver,
                           Ptr<ISkillRandomizer> randomizer, Ptr<ISkillManagerLogger> skillManagerLogger)
    : SkillManager(std::move(appTask), std::move(sequenceMasterManager), std::move(behaviorMasterManager),
                   New<SkillBehaviorPlayerFactoryImpl>(std::move(dependencyResolver)), std::move(randomizer),
                   std::move(skillManagerLogger)) {}

SkillManager::SkillManager(AppTask appTask, Ptr<ISkillSequenceMasterManager> sequenceMasterManager,
                           Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                           Ref<ISkillBehaviorPlayerFactory> behaviorPlayerFactory,
                           Ptr<ISkillRandomizer> randomizer, Ptr<ISkillManagerLogger> skillManagerLogger)
    : _rootAppTask(std::move(appTask)),
      _sequenceMasterManager(std::move(sequenceMasterManager)),
      _behaviorMasterManager(std::move(behaviorMasterManager)),
      _skillBehaviorPlayerFactory(std::move(behaviorPlayerFactory)),
      _skillRandomizer(std::move(randomizer)),
      _skillSystemLogger(std::move(skillManagerLogger)) {}

// Just timing matters for Skill only; the other two types ignore it. The switch has no default, so
// a value outside the three cases reaches the throw.
SkillManager::InternalSkillSequenceType SkillManager::ToInternal(SkillSequenceType skillSequenceType,
                                                                 bool isJustTiming) {
    switch (skillSequenceType) {
        case SkillSequenceType::Skill:
            return isJustTiming ? InternalSkillSequenceType::JustSkill : InternalSkillSequenceType::Skill;
        case SkillSequenceType::NormalAttack:
            return InternalSkillSequenceType::NormalAttack;
        case SkillSequenceType::SpecialSkill:
            return InternalSkillSequenceType::SpecialSkill;
    }
    throw ArgumentOutOfRangeException("skillSequenceType");
}

// ---- Registration

bool SkillManager::Register(const Ptr<ISkillOwner>& owner, const data::Skill& skill) {
    if (skill.IsEmpty()) {
        _skillSystemLogger.MasterDataWarn(skill.SkillName + "/" + skill.SkillId + " is invalid");
        return false;
    }
    using Type = InternalSkillSequenceType;
    // A sequence that the owner already has as Skill counts as success here, whereas
    // RegisterInternal would answer false to the duplicate.
    const auto register_ = [&](const std::string& sequenceId, Type type) {
        return IsRegistered(owner, SkillSequenceType::Skill, sequenceId) ||
               RegisterInternal(owner, sequenceId, type);
    };
    // Stops at the first sequence that fails. Those registered before it stay registered, and
    // those after it aren't tried.
    return std::ranges::all_of(skill.Sequences, [&](const auto& choice) {
        return register_(choice.SkillSequenceId, Type::Skill) &&
               (choice.JustSkillSequenceId.empty() || register_(choice.JustSkillSequenceId, Type::JustSkill));
    });
}

bool SkillManager::RegisterSpecialSkill(const Ptr<ISkillOwner>& owner, const data::Skill& specialSkill) {
    if (specialSkill.IsEmpty()) {
        _skillSystemLogger.MasterDataWarn(specialSkill.SkillName + "/" + specialSkill.SkillId +
                                          " is invalid");
        return false;
    }
    // Only the first sequence of a special skill is registered, and no just variant of it.
    return RegisterInternal(owner, specialSkill.GetSequenceId(0, false),
                            InternalSkillSequenceType::SpecialSkill);
}

bool SkillManager::Register(const Ptr<ISkillOwner>& owner, const data::NormalAttackSkill& normalAttackSkill) {
    if (normalAttackSkill.IsEmpty()) {
        _skillSystemLogger.MasterDataWarn(normalAttackSkill.NormalAttackSkillId + " is invalid");
        return false;
    }
    return RegisterInternal(owner, normalAttackSkill.SkillSequenceId,
                            InternalSkillSequenceType::NormalAttack);
}

// Adds the sequence to the owner's list and makes its player if there is none yet. Every refusal
// before that point leaves the list alone, so a sequence that can't be played never shows up as
// registered.
bool SkillManager::RegisterInternal(const Ptr<ISkillOwner>& owner, const std::string& sequenceId,
                                    InternalSkillSequenceType type) {
    if (sequenceId.empty()) {
        _skillSystemLogger.MasterDataWarn("Skill Sequence Id is Null or Empty");
        return false;
    }
    // Players are found by sequence id alone, so a second owner reuses the first one's player, and
    // the master data is neither read nor checked again.
    if (!_players.Contains(sequenceId)) {
        // Players know no JustSkill, so it becomes Skill. The cast for the others relies on both
        // enums numbering Skill, NormalAttack and SpecialSkill alike; keep them in step when
        // adding a type.
        const auto publicType = type == InternalSkillSequenceType::JustSkill
                                    ? SkillSequenceType::Skill
                                    : static_cast<SkillSequenceType>(type);
        auto player = CreatePlayer(sequenceId, publicType);
        if (!player) return false;
        _players.Add(sequenceId, std::move(player));
    }
    auto& registrations = _characterSkills[owner];
    const Registration registration{type, sequenceId};
    // The same id may stand in the list twice with different types, but not twice with the same
    // one.
    if (std::ranges::find(registrations, registration) != registrations.end()) return false;
    // Must go to the end, because ResolveSequenceId picks by position among the entries of one
    // type.
    registrations.push_back(registration);
    return true;
}

// Gives a player only when its setup succeeded; otherwise null, after a warning that names the
// sequence.
Ref<SkillSequencePlayer> SkillManager::CreatePlayer(const std::string& sequenceId,
                                                    SkillSequenceType skillSequenceType) const {
    const auto refuse = [&](const std::string& reason) {
        _skillSystemLogger.MasterDataWarn(sequenceId + reason);
        return nullptr;
    };
    const auto* row = _sequenceMasterManager->GetSkillSequence(sequenceId);
    if (!row || row->IsEmpty()) return refuse(" is not defined by master data.");
    const auto groups = _sequenceMasterManager->GetSkillSequenceGroups(sequenceId);
    if (groups.empty()) return refuse(" is not contain skill sequence groups.");

    auto player = New<SkillSequencePlayer>(*row, groups, skillSequenceType, _behaviorMasterManager,
                                           _skillBehaviorPlayerFactory, _skillSystemLogger);
    // Bad master data may make SetUp throw as well as answer false. Both end in the same refusal,
    // so one broken sequence doesn't stop the caller; a throw adds its own text to the log first.
    try {
        if (player->SetUp()) return player;
    } catch (const std::exception& failure) {
        player->Logger().MasterDataWarn(failure.what());
    }
    return refuse(" is not valid sequence.");
}

bool SkillManager::IsRegistered(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                                const std::string& sequenceId) const {
    if (sequenceId.empty()) {
        _skillSystemLogger.MasterDataWarn("Skill Sequence Id is Null or Empty");
        return false;
    }
    const auto* registrations = _characterSkills.Find(owner);
    return registrations &&
           std::ranges::find(*registrations, Registration{ToInternal(skillSequenceType, false),
                                                          sequenceId}) != registrations->end();
}

// Looks through all owners and ignores the type, since one player serves a sequence under any
// type.
bool SkillManager::IsReferred(const std::string& sequenceId) const {
    return std::ranges::any_of(_characterSkills.Values(), [&](const auto& registrations) {
        return std::ranges::find(registrations, sequenceId, &Registration::sequenceId) != registrations.end();
    });
}

bool SkillManager::Unregister(const Ptr<ISkillOwner>& owner) {
    // Runs are cancelled at once and first, while their players are still in _players.
    Cancel([&](const auto& context) { return context.SkillOwner() == owner; }, true);
    const auto registrations = _characterSkills.Take(owner);
    if (!registrations) return false;
    // The owner's list has been taken out by now, so IsReferred sees only what remains. If two
    // owners share a sequence, the first to unregister leaves the player in place and the second
    // removes it.
    for (const auto& [type, sequenceId] : *registrations) {
        if (!IsReferred(sequenceId)) _players.Remove(sequenceId);
    }
    return !registrations->empty();
}

void SkillManager::Dispose() {
    // The keys are copied because Unregister takes entries out of the map that would otherwise be
    // walked.
    std::vector<Ptr<ISkillOwner>> owners;
    for (const auto& owner : _characterSkills.Keys()) owners.push_back(owner);
    for (const auto& owner : owners) Unregister(owner);
}

std::shared_ptr<const RegisteredSkillSequenceData> SkillManager::TryToGetRegisteredData(
    const std::string& skillSequenceId) const {
    const auto* player = _players.Find(skillSequenceId);
    return player ? (*player)->GetRegisteredData() : nullptr;
}

// ---- Runs

std::string SkillManager::ResolveSequenceId(const Ptr<ISkillOwner>& owner,
                                            SkillSequenceType skillSequenceType, bool isJustTiming,
                                            int index) const {
    const auto type = ToInternal(skillSequenceType, isJustTiming);
    std::vector<const std::string*> ids;
    if (const auto* registrations = _characterSkills.Find(owner)) {
        for (const auto& registration : *registrations) {
            if (registration.type == type) ids.push_back(&registration.sequenceId);
        }
    }
    if (ids.empty()) return {};
    // An index out of range falls back to the first id. With two ids, index 1 gives the second,
    // while 2 or -1 gives the first.
    return *ids[index > 0 && index < std::ssize(ids) ? index : 0];
}

void SkillManager::Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                           const SkillRangeResult& skillRangeResult, CompletedHandler onCompleted,
                           HitHandler onHitCompleted, int sequenceIndex) {
    ExecuteInternal(owner, skillSequenceType, skillRangeResult,
                    ResolveSequenceId(owner, skillSequenceType, skillRangeResult.IsJustTiming, sequenceIndex),
                    std::move(onCompleted), std::move(onHitCompleted));
}

void SkillManager::Execute(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                           const SkillRangeResult& skillRangeResult, CompletedHandler onCompleted,
                           HitHandler onHitCompleted, int sequenceIndex) {
    const std::string sequenceId = skill.GetSequenceId(sequenceIndex, skillRangeResult.IsJustTiming);
    if (sequenceId.empty()) return;
    // The result of Register isn't needed: ExecuteInternal looks for the player itself and reports
    // Failed if there is none.
    if (!IsRegistered(owner, SkillSequenceType::Skill, sequenceId)) Register(owner, skill);
    ExecuteInternal(owner, SkillSequenceType::Skill, skillRangeResult, sequenceId, std::move(onCompleted),
                    std::move(onHitCompleted));
}

// Checks all that must hold before a context is taken, so a refused start uses up neither a
// context nor a run number.
Ref<SkillSequencePlayer> SkillManager::FindStartable(const Ptr<ISkillOwner>& owner,
                                                     SkillSequenceType skillSequenceType,
                                                     const std::string& sequenceId) const {
    if (!owner) return nullptr;
    // Only a special skill may break in while a skill controls the owner. For the others this is a
    // refusal without a log line, unlike a missing sequence.
    if (skillSequenceType != SkillSequenceType::SpecialSkill && IsInSkillControl(owner)) return nullptr;
    const auto typeName = EnumText(skillSequenceType);
    if (sequenceId.empty()) {
        _skillSystemLogger.SystemError(typeName + " is not found.");
        return nullptr;
    }
    if (const auto* player = _players.Find(sequenceId)) return *player;
    _skillSystemLogger.SystemError(typeName + "'s skill " + sequenceId + " is not registered.");
    return nullptr;
}

void SkillManager::ExecuteInternal(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                                   const SkillRangeResult& skillRangeResult, const std::string& sequenceId,
                                   CompletedHandler onCompleted, HitHandler onHitCompleted) {
    const auto player = FindStartable(owner, skillSequenceType, sequenceId);
    if (!player) {
        if (onCompleted) onCompleted({owner, skillSequenceType, SkillExecutionResultType::Failed});
        return;
    }
    const auto context = TakeContext();
    // Numbers rise by one from 1 and are never given twice, even when a context is reused. Cancel
    // relies on this for its order.
    const int64_t uuid = ++_uuid;
    context->SetUp(sequenceId, uuid, owner, skillRangeResult, skillSequenceType, player->CollectSkillFlags(),
                   player->Logger());
    // The run is entered before the player gets it, so that a cancellation during Prepare or
    // Execute can already find it.
    _contexts.Add(uuid, context);
    context->OnCompleted = std::move(onCompleted);
    context->OnHitCompleted = std::move(onHitCompleted);
    if (!player->Prepare(context)) return Abandon(context, "prepare");
    if (!player->Execute(context)) Abandon(context, "execute");
}

// Takes the context that was returned last, or makes a new one when none is free.
Ref<SkillContext> SkillManager::TakeContext() {
    if (!_usedSkillContexts.empty()) {
        auto context = std::move(_usedSkillContexts.back());
        _usedSkillContexts.pop_back();
        return context;
    }
    auto context = New<SkillContext>(_skillRandomizer, _rootAppTask);
    // Set once when the context is made, not for each reuse. It therefore reads the UUID only when
    // called, as the number changes with every run. The manager may be gone by then, hence the
    // test of self.
    context->OnDisposed = [self = Ptr<SkillManager>(this), context = Ptr<SkillContext>(context)] {
        if (!self) return;
        // Leaves the map before it joins the pool, so a context is not listed as in use and free
        // at once.
        self->_contexts.Remove(context->UUID());
        self->_usedSkillContexts.push_back(Ref<SkillContext>::Share(context));
    };
    return context;
}

void SkillManager::Abandon(const Ref<SkillContext>& context, const std::string& step) {
    // Held to the end of the method, so that both the reading of the id and the cancellation
    // happen within the scope.
    const auto use = context->GetUseScope();
    _skillSystemLogger.SystemError(context->SkillSequenceId() + "'s player is failed in attempt to " + step +
                                   " skill.");
    context->Cancel(true);
}

bool SkillManager::CancelBy(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                            bool lockContextOnly, bool immediately) {
    return Cancel(
        [&](const auto& context) {
            return context.SkillOwner() == owner && context.SkillSequenceType() == skillSequenceType &&
                   (!lockContextOnly || context.IsOwnerLocked());
        },
        immediately);
}

void SkillManager::CancelAll(bool immediately) {
    Cancel([](const auto&) { return true; }, immediately);
}

// In the order in which they began. What is told of one cancellation may end or start others.
bool SkillManager::Cancel(const Filter& filter, bool immediately) {
    // Only numbers are collected, since cancelling may change _contexts and would upset a walk
    // through it.
    std::vector<int64_t> runs;
    for (const auto& [uuid, context] : _contexts) {
        if (filter(*context)) runs.push_back(uuid);
    }
    std::ranges::sort(runs);
    for (const auto uuid : runs) {
        // Take skips a run that an earlier cancellation has already ended. Given runs 3, 5 and 8,
        // if cancelling 3 also ends 5, only 8 is left to cancel. A run started meanwhile isn't in
        // the list and goes on.
        if (const auto context = _contexts.Take(uuid)) (*context)->Cancel(immediately);
    }
    // Tells whether any run matched at the outset, even if some of them ended before their turn.
    return !runs.empty();
}

}  // namespace game::battle
