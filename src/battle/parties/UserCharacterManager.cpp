/*
 * Sets up the parties of a battle and passes the battle's events on to them. Initialize has the
 * subclass create the parties and starts them with one shared parameter set; PostInitialize then
 * finishes them and marks the manager as ready. After that the frame steps, pauses and mode
 * switches go through EachParty, while questions about the leader, the group buff or an option
 * flag go to the player's party alone. The end of the game, the exit and the destruction all
 * release the aiming visualizer.
 */
#include "battle/parties/UserCharacterManager.h"

#include <algorithm>

#include "battle/control/SkillSettingProcessorVisualizer.h"
#include "battle/mapgen/MapManager.h"
#include "battle/units/BattleManager.h"
#include "battle/units/BattleUtility.h"

namespace game::battle {

// Defined here, where SkillSettingProcessorVisualizer is a complete type; the header only declares
// its name.
UserCharacterManager::~UserCharacterManager() = default;

// The manager's own resources go first, and the base class does its part of the teardown after
// that.
void UserCharacterManager::OnDestroyed() {
    ReleaseResources();
    CancellationComponent::OnDestroyed();
}
void UserCharacterManager::ReleaseResources() {
    // The visualizer exists only if PrepareAiming has run. The reference is not cleared here, and
    // OnInGameEnd, OnExit and OnDestroyed can all come by, so its Dispose has to bear being called
    // more than once.
    if (_skillSettingProcessorVisualizer) _skillSettingProcessorVisualizer->Dispose();
}

Task<> UserCharacterManager::PrepareAiming() {
    // Stored before its initialisation starts, so that ReleaseResources can reach it even while
    // the returned task is still running.
    _skillSettingProcessorVisualizer = New<SkillSettingProcessorVisualizer>();
    return _skillSettingProcessorVisualizer->Initialize(BattleUtility::GetSkillRoot(), BattleResourceSource,
                                                        _interface.SePlayer, GetCancellationToken());
}

Task<> UserCharacterManager::Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                                        const GeneratedInfo& generatedInfo,
                                        const InGameModeParam& inGameModeParam,
                                        Ptr<BattleManager> battleManager,
                                        Ptr<IAutoModeTargetCollection> hideTargetCollection) {
    // Comes first because CreateParties is not given the dungeon; a subclass that needs it there
    // reads it through UserDungeon().
    _userDungeon = std::move(userDungeon);
    // If the map has no root for players, the parties are created below the manager's own object.
    const auto root = MapManager::Instance()->PlayerRoot();
    _parties =
        CreateParties(root ? root->GetSceneObject() : GetSceneObject(), inGameModeParam, generatedInfo);

    PartyInitializeParam param;
    // Asked only after CreateParties, so a subclass may make its initializer depend on the parties
    // it has just created.
    param.Initializer = QueryPlayerInitializer();
    param.UserDungeon = _userDungeon;
    param.MstLeaderSkills = MstLeaderSkills.Get();
    param.HideSearchRange = MstConst->GetValueFloat(data::MstConstKeyDef::HIDE_TARGET_SEARCH_RANGE,
                                                    GameConfigParam::HideTargetSearchDef);
    param.TapFlagPresenterGetter = _interface.TapFlagPresenterGetter;
    // The camera mediator is dereferenced without a check: SetInterface must have supplied one
    // before Initialize runs.
    param.BattleCameraController = _interface.BattleCameraMediator->BattleCameraController();
    param.SePlayer = _interface.SePlayer;
    param.InGameStatus = InGameStatus;
    param.SkillMediator = _interface.SkillMediator;
    param.BattleSpecialSkillNotification = battleManager;
    param.BattleResourceSource = BattleResourceSource;
    param.HideTargetCollection = std::move(hideTargetCollection);
    param.MstConst = MstConst.Get();
    param.VirtualPad = VirtualPad;
    // All parties are started before the first wait, so their loading overlaps. The loop does not
    // check for null, so CreateParties must return real parties. The parameter set lives in this
    // coroutine until the joint wait is over.
    std::vector<Task<>> initializations;
    for (const auto& party : _parties) initializations.push_back(party->Initialize(param));
    co_await GetAppTask().WhenAll(std::move(initializations));
}

Task<> UserCharacterManager::PostInitialize(Ptr<data::GameSettingControl> gameSettingControl) {
    // The subclass hook runs before any party is finished, so what it sets up is there for them.
    OnPostInitialize(gameSettingControl);
    std::vector<Task<>> initializations;
    for (const auto& party : _parties)
        initializations.push_back(party->PostInitialize(QueryPlayerInitializer()));
    co_await GetAppTask().WhenAll(std::move(initializations));
    // Set last: if a party fails, the exception leaves the flag false.
    _isInitialized = true;
}

void UserCharacterManager::ActivateAll() {
    EachParty([](auto& party) { party.Activate(); });
}
void UserCharacterManager::PlayProtectionEffect(EnumElementType groundElement) {
    EachParty([=](auto& party) { party.PlayProtectionEffect(groundElement); });
}
Task<> UserCharacterManager::JumpInGameStart(CancellationToken cancellationToken) {
    // Goes over a copy, because the coroutine is suspended between parties and a change to
    // _parties in that time would invalidate the iterators. The second party starts only when the
    // first has finished.
    for (const auto& party : std::vector(_parties)) {
        if (party) co_await party->OnInGameStart(cancellationToken);
    }
}
void UserCharacterManager::OnEndPlayStartMotion() {
    // Only the player's party is handled here; the members of other parties keep their spawn
    // positions.
    const auto party = GetPlayerParty();
    if (!party) return;
    for (const auto& member : party->GetControllers()) member->SetSpawnPosition({});
}

void UserCharacterManager::UpdateScene() {
    EachParty([](auto& party) { party.UpdateScene(); });
}
void UserCharacterManager::PostUpdateScene() {
    EachParty([](auto& party) { party.PostUpdateScene(); });
}
void UserCharacterManager::LateUpdateScene() {
    EachParty([](auto& party) { party.LateUpdateScene(); });
}
void UserCharacterManager::OnGamePause() {
    EachParty([](auto& party) { party.OnGamePause(); });
}
void UserCharacterManager::OnGameResume() {
    EachParty([](auto& party) { party.OnGameResume(); });
}

void UserCharacterManager::SetAutoMode(bool active) {
    EachParty([=](auto& party) { party.SetAutoMode(active); });
}
void UserCharacterManager::SetAutoModeBossMode(bool enable) {
    EachParty([=](auto& party) { party.SetAutoModeBossMode(enable); });
}
bool UserCharacterManager::IsOptionFlag(AutoModeOptionFlag flags) const {
    const auto party = GetPlayerParty();
    // Reads the player's party only, although SetOptionFlag writes to all of them. Without a party
    // the answer is false.
    return party && party->IsOptionFlag(flags);
}
void UserCharacterManager::SetOptionFlag(AutoModeOptionFlag flags, bool val) {
    EachParty([=](auto& party) { party.SetOptionFlag(flags, val); });
}
void UserCharacterManager::ForceStopMoveAllGroups() {
    EachParty([](auto& party) { party.ForceStopMove(); });
}
void UserCharacterManager::QuitBattleUI() {
    EachParty([](auto& party) { party.QuitBattleUI(); });
}
void UserCharacterManager::SkillCancelAndResetSkillAutoUse() {
    EachParty([](auto& party) { party.SkillCancelAndResetSkillAutoUse(); });
}
void UserCharacterManager::ResetAllSkillCooldown() {
    EachParty([](auto& party) {
        for (const auto& member : party.GetControllers()) member->ResetSkillCooldown();
    });
}
void UserCharacterManager::OnInGameEnd() {
    // The parties hear of the end while the aiming visualizer has not yet been released by this
    // call; OnExit keeps the same order.
    EachParty([](auto& party) { party.OnInGameEnd(); });
    ReleaseResources();
}
void UserCharacterManager::OnExit() {
    EachParty([](auto& party) { party.ExitGame(); });
    ReleaseResources();
}

std::vector<Ptr<ICharacterControllerGroup<UserCharacterController>>> UserCharacterManager::GetGroups() const {
    // Converts the pointers to the group interface in a new list, in the same order, so the
    // player's group stays first. Null entries are not filtered out.
    return {_parties.begin(), _parties.end()};
}
Ptr<UserCharacterController> UserCharacterManager::LeaderPlayer() const {
    const auto party = GetPlayerParty();
    return party ? party->GetLeader() : nullptr;
}
Ptr<world::BuffModule_PlayerGroup> UserCharacterManager::GroupBuff() const {
    const auto party = GetPlayerParty();
    return party ? party->BuffModulePlayerGroup() : nullptr;
}
bool UserCharacterManager::IsInBattle() const {
    // Every party has to be fighting: with one in battle and one not, the result is false, and a
    // null entry also makes it false. An empty list gives true, as all_of does.
    return std::ranges::all_of(_parties, [](const auto& party) { return party && party->IsInBattle(); });
}
void UserCharacterManager::GetMatchLabelList(std::vector<Ptr<UserCharacterController>>& list,
                                             const data::ObjectLabelParam& label) const {
    // One list is handed on from party to party, so the caller gets a single result for the whole
    // battle.
    EachParty([&](auto& party) {
        BattleObjectControllerHelper::GetMatchLabelList(list, party.GetControllers(), label);
    });
}

}  // namespace game::battle
