/*
 * Gives units their skills and passes the calls that run or cancel them to the skill manager.
 * Registering has a fixed order: the manager gets the skill first, then its sequences are looked
 * up by id, and KeepEffects starts loading their effects and returns the data as a shared,
 * read-only object. Getting a battle ready also belongs here: the common effects are loaded in
 * small steps, and the leader's special skill is run once far away.
 */
#include "battle/flow/InGameManager.h"
#include "battle/skills/InGameFxPreLoader.h"
#include "data/rows/SkillRows.h"
#include "platform/log/Log.h"
#include "platform/math/Random.h"

// How units get at their skills.
namespace game::battle {
namespace {

constexpr const char* c_normalAttackEffects[]{"Hit_Big", "Hit_Small", "Hit_CriticalBig", "Hit_CriticalSmall"};
constexpr int c_normalAttackEffectCount = 10;  // of each, for one attack

}  // namespace

// Makes one entry for each sequence, in the skill's own order, so an index into the skill's
// sequences also fits the result. The second half of an entry is null when the sequence names no
// just sequence.
RegisteredSkillData InGameManager::CreateRegisteredData(const data::Skill& skill) const {
    RegisteredSkillData data;
    for (const auto& sequence : skill.Sequences) {
        data.Sequences.push_back({_skillManager->TryToGetRegisteredData(sequence.SkillSequenceId),
                                  sequence.JustSkillSequenceId.empty()
                                      ? nullptr
                                      : _skillManager->TryToGetRegisteredData(sequence.JustSkillSequenceId)});
    }
    return data;
}

ISkillMediator::SkillData InGameManager::KeepEffects(RegisteredSkillData data) {
    // Not awaited: the caller gets its data while the effects may still be loading. The load has
    // to be started before the move below, after which data can no longer be used.
    _inGameFxPreLoader->PreLoad(data, GetCancellationToken()).Forget();
    return std::make_shared<const RegisteredSkillData>(std::move(data));
}

ISkillMediator::SkillData InGameManager::RegisterSkill(const Ptr<ISkillOwner>& owner,
                                                       const data::Skill& skill) {
    _skillManager->Register(owner, skill);
    return KeepEffects(CreateRegisteredData(skill));
}
ISkillMediator::SkillData InGameManager::RegisterSpecialSkill(const Ptr<ISkillOwner>& owner,
                                                              const data::Skill& skill) {
    _skillManager->RegisterSpecialSkill(owner, skill);
    return KeepEffects(CreateRegisteredData(skill));
}

// A normal attack has one sequence, so the result has exactly one entry, and its second half is
// null. The common hit effects are added here because they have to be loaded along with the
// attack's own.
ISkillMediator::SkillData InGameManager::RegisterNormalSkill(
    const Ptr<ISkillOwner>& owner, const data::NormalAttackSkill& normalAttackSkill) {
    _skillManager->Register(owner, normalAttackSkill);
    const auto registered = _skillManager->TryToGetRegisteredData(normalAttackSkill.SkillSequenceId);
    // Without registered data there is still one entry, with both halves null, so whoever reads
    // the first entry finds one but must check it for null.
    if (!registered) return KeepEffects({{{nullptr, nullptr}}});
    // Works on a copy, so the data the skill manager holds does not get the hit effects added to
    // it.
    const auto withHits = std::make_shared<RegisteredSkillSequenceData>(*registered);
    for (const auto* effect : c_normalAttackEffects) {
        withHits->EffectNames.emplace_back(effect);
        // Four names with a count of 10 each, so one attack asks for 40 hit effects.
        withHits->PreloadCountDic.emplace(effect, c_normalAttackEffectCount);
    }
    return KeepEffects({{{withHits, nullptr}}});
}

void InGameManager::UnregisterSkill(const Ptr<ISkillOwner>& owner) {
    // Unregistering and cancelling do nothing when there is no skill manager. Registering and
    // executing have no such check and need it to be set.
    if (_skillManager) _skillManager->Unregister(owner);
}

void InGameManager::ExecuteSkillFromScript(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                                           const Vector3& wayPoint, float timingRate,
                                           std::function<void(bool completed)> onCompletedAction,
                                           std::function<void(bool hit)> onHitCompletedAction,
                                           int sequenceIndex) {
    // An empty skill is only logged: neither callback is called, so a caller must not count on
    // hearing back in this case.
    if (skill.IsEmpty()) return Log::Warning("Failed in an attempt to call skill from script.");
    // Both wrappers hold their own copy of the script's callback, which may be empty, and reduce
    // the manager's result to a bool. Any result type but Completed is reported as false.
    const auto onCompleted = [onCompletedAction](const SkillExecutionResult& result) {
        if (onCompletedAction) onCompletedAction(result.ResultType == SkillExecutionResultType::Completed);
    };
    const auto onHitCompleted = [onHitCompletedAction](const SkillHitResult& result) {
        if (onHitCompletedAction) onHitCompletedAction(result.IsHit());
    };
    _skillManager->Execute(owner, skill, {skill, owner->GetPosition(), wayPoint, timingRate}, onCompleted,
                           onHitCompleted, sequenceIndex);
}

void InGameManager::Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                            const SkillRangeResult& skillRangeResult, Completed onCompleted,
                            int sequenceIndex) {
    _skillManager->Execute(owner, skillSequenceType, skillRangeResult, std::move(onCompleted), nullptr,
                           sequenceIndex);
}
void InGameManager::ExecuteNormalAttackSkill(const Ptr<ISkillOwner>& owner, const Vector3& targetPosition) {
    Execute(owner, SkillSequenceType::NormalAttack, {owner->GetPosition(), targetPosition}, nullptr, 0);
}
void InGameManager::CancelSkill(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                                bool lockContextOnly) {
    if (_skillManager) _skillManager->CancelBy(owner, skillSequenceType, lockContextOnly, false);
}
void InGameManager::CancelAll(bool immediately) {
    if (_skillManager) _skillManager->CancelAll(immediately);
}

float InGameManager::GetRandom() { return Random::Value(); }

// What every battle needs, spread over a few frames.
Task<> InGameManager::PreloadCommonFx() {
    const auto token = GetCancellationToken();
    // Held in a local, so the steps after each wait go on with the same loader.
    const Ptr<IInGameFxPreLoader> loader = _inGameFxPreLoader;
    for (const char* name :
         {"@UIRadialBlur", "$Prefabs/Common/Volume/SkillCutin_RadialBlur", "Skill_Cutin_000"}) {
        co_await loader->PreLoadCommonFx(name, 1, token);
        // Gives the frame back after each load, so that the loads do not pile up in a single one.
        co_await wait::Yield(LoopTiming::Update, token);
    }
    co_await _surveyPointEffectPlayer->Preload(loader, token);
    co_await wait::Yield(LoopTiming::Update, token);
    for (const char* name : {"Item_SurveyPointMultiple", "Item_CoinMultiple"}) {
        co_await loader->PreLoadCommonFx(name, 1, token);
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

// The first skill takes longest; nobody sees this one.
void InGameManager::SkillWarming() {
    const auto leader = _userCharacterManager->LeaderPlayer();
    if (!leader) return;
    // Aims at a point far from the leader and passes no callbacks, so nothing is told when the run
    // ends.
    _skillManager->Execute(leader, SkillSequenceType::SpecialSkill,
                           {leader->GetPosition(), Vector3(10000, 10000, 10000)}, nullptr, nullptr, 0);
}

}  // namespace game::battle
