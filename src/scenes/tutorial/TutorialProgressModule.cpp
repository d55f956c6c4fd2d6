/*
 * Compares the player's current step with the master table of tutorials and turns the outcome into
 * locks on menus and buttons. The step and the free tutorials come from the server through
 * UpdateTutorialStatus, or are set here first and then reported to it. Screens hand in their
 * lockable items through the Register methods, and each of these ends in UnLockForTutorial, which
 * works out the locks from scratch. A change of progress alone doesn't touch the locks; they
 * follow at the next UnLockForTutorial.
 */
#include "scenes/tutorial/TutorialProgressModule.h"

#include <set>

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "platform/log/Log.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "services/analyzers/ContactAnalyzers.h"

namespace game::scenes {

using ui::GlobalUICategory;
using ui::HomeContentsCategory;

// ---- the step

bool TutorialProgressModule::IsTargetTutorial(Event step) const {
    // Steps are compared by the text of their enum value, the form in which the server sends and
    // receives them.
    return _currentTutorialId == EnumText(step);
}

// Covers three introduction steps; the download and the entry of the name have queries of their
// own.
bool TutorialProgressModule::IsIntroduction() const {
    return IsTargetTutorial(Event::INTRO_START_TUTORIAL) || IsTargetTutorial(Event::INTRO_START_BATTLE) ||
           IsTargetTutorial(Event::INTRO_START_EPILOGUE);
}

// A current step without a row in the master table counts as having achieved nothing. The order of
// the steps comes from that table, not from the enum.
bool TutorialProgressModule::IsTargetTutorialAchieved(Event step) const {
    return !_mstTutorials->Get(_currentTutorialId)->IsEmpty() &&
           _mstTutorials->IsAchieved(EnumText(step), _currentTutorialId);
}
// Here the step asked about must have a row, whereas IsTargetTutorialAchieved checks the row of
// the current step.
bool TutorialProgressModule::IsTargetTutorialFinished(Event step) const {
    return !_mstTutorials->Get(EnumText(step))->IsEmpty() &&
           _mstTutorials->IsFinished(EnumText(step), _currentTutorialId);
}

Task<> TutorialProgressModule::SetCurrentTutorialId(Event step, CancellationToken token) {
    // Set before the request, so the game goes on from the new step even when the request fails;
    // the failure is merely logged below.
    _currentTutorialId = EnumText(step);
    try {
        const auto answer = co_await _tutorialRemoteLogic->TutorialSetProgressPost(_currentTutorialId, token);
        // An invite code in the answer means that the player was invited, and the invitation is
        // then reported with both user ids.
        if (!answer.InviteCode.empty())
            _inviteAnalyzer->RequestInvitationTutorial(answer.InviterUserId, answer.InviteeUserId,
                                                       answer.InviteCode);
        // Reached only after the server has answered, so a failed request sends no completion
        // event.
        if (IsTutorialCompleted()) _basicAnalyzer->SendTutorialComplete();
    } catch (const std::exception& error) {
        Log::Warning(std::string("The server doesn't know the step of the tutorial yet: ") + error.what());
    }
}

// Replaces the whole local state with the server's. Without a status, everything stays as it was.
void TutorialProgressModule::UpdateTutorialStatus(const std::optional<data::TutorialStatus>& status) {
    if (!status) return;
    _currentTutorialId = status->TutorialProgress;
    _gachaCharacterId = status->TutorialGachaMasterCharacterId;
    _underCloudQuestId = status->TutorialFixedLocationQuestId;
    // Emptied first, so a free tutorial that the server doesn't list as confirmed becomes
    // incomplete again, even if it was marked locally.
    _free.clear();
    for (const auto tutorial : status->ConfirmedFreeTutorials) _free[tutorial] = true;
}

// ---- free tutorials

bool TutorialProgressModule::IsCompleteFreeTutorial(Free tutorial) const {
    // Uses find and not the index operator, which would add an entry and isn't possible on a const
    // map.
    const auto found = _free.find(tutorial);
    return found != _free.end() && found->second;
}

// Tells whether a free tutorial may be offered now. A completed one is refused at once; the others
// depend on an earlier tutorial, on the furthest cleared main dungeon, or on both.
bool TutorialProgressModule::IsActiveFreeTutorial(Free tutorial) const {
    if (IsCompleteFreeTutorial(tutorial)) return false;

    // Difficulty 1 is assumed as long as the user's parameters haven't been loaded.
    const int difficulty = _userManager->Parameter ? _userManager->Parameter->DifficultyLevel : 1;
    const auto isFurthest = [&](const std::string& dungeonId) {
        // Equality, not "at least": with MD_001_003 as the furthest dungeon Landmark is active,
        // and once MD_001_004 is the furthest it no longer is. An empty id matches nothing.
        return !dungeonId.empty() && _userDungeons->GetMaxClearMainDungeonId(difficulty) == dungeonId;
    };
    const auto constant = [&](const char* key, const char* otherwise = "") {
        return _mstConst->GetValueString(key, otherwise);
    };
    const auto isComplete = [&](Free other) { return IsCompleteFreeTutorial(other); };

    switch (tutorial) {
        // Not offered through this query, yet its completion is what opens FreeClue02.
        case Free::FreeClue01:
            return false;
        case Free::FreeClue02:
            return isComplete(Free::FreeClue01);
        case Free::RankUp:
            return isComplete(Free::AddRankupCharacters);
        case Free::TeamMenu:
            return isComplete(Free::AddTeamMenuOrnament);
        case Free::ExplorerPowerEnd:
            return isComplete(Free::ExplorerPowerStart);
        case Free::FreeFormationEnd:
            return isComplete(Free::FreeFormationStart);
        case Free::InvitationBonus:
            return isComplete(Free::TeamMenu);
        case Free::FormationAfterGacha:
            return IsTutorialCompleted();

        case Free::Landmark:
            return isFurthest("MD_001_003");
        case Free::FreeQuestArea1Cloud:
            // The two cloud tutorials share a dungeon and take turns: this one comes first, and
            // its completion activates FreeQuestArea1CloudEnd.
            return isFurthest("MD_001_004") && !isComplete(Free::FreeQuestArea1CloudEnd);
        case Free::FreeQuestArea1CloudEnd:
            return isFurthest("MD_001_004") && isComplete(Free::FreeQuestArea1Cloud);
        case Free::Review:
            return isFurthest(constant("FREE_TUTORIAL_REVIEW_TRIGGER_MAINDUNGEON_ID"));
        case Free::AddRankupCharacters:
            return isFurthest(constant("FREE_TUTORIAL_RANKUP_TRIGGER_BEFORE_MAINDUNGEON_ID"));
        case Free::Gacha:
            return isFurthest(constant("TUTORIAL_OPEN_GACHA_MAIN_DUNGEON_ID"));
        case Free::AddTeamMenuOrnament:
            // Has the same dungeon as Gacha, so completing Gacha is what moves the player on to
            // this one.
            return isFurthest(constant("TUTORIAL_OPEN_GACHA_MAIN_DUNGEON_ID")) && isComplete(Free::Gacha);
        case Free::FreeQuestArea3Search:
            return isFurthest(constant("TUTORIAL_OPEN_FREE_CLUE_LANDMARK_MAIN_DUNGEON_ID", "MD_003_002"));
        case Free::OpenRotationPvp:
            // Asks whether the dungeon has been cleared at all, so unlike the cases above it stays
            // active when the player goes further.
            return IsClearMainDungeon("TUTORIAL_OPEN_ROTATION_PVP_MAIN_DUNGEON_ID", "MD_002_008");
        default:
            return true;  // the screen that offers it knows more
    }
}

// The constant names the dungeon and the second argument is the id used in its absence. An empty
// id counts as not cleared, which keeps the feature locked.
bool TutorialProgressModule::IsClearMainDungeon(const char* constant, const char* otherwise) const {
    const auto id = _mstConst->GetValueString(constant, otherwise);
    const int difficulty = _userManager->Parameter ? _userManager->Parameter->DifficultyLevel : 1;
    return !id.empty() && _userDungeons->IsClearMainDungeon(id, difficulty);
}

Task<> TutorialProgressModule::CompleteFreeTutorial(Free tutorial, bool isIgnoreErrorWindow,
                                                    CancellationToken token) {
    // Marked before the request is sent, so IsActiveFreeTutorial refuses it from now on without
    // waiting for the server. This isn't a coroutine; the caller gets the request's own task and
    // its errors.
    _free[tutorial] = true;
    return _tutorialRemoteLogic->TutorialSetProgressFreePost(EnumText(tutorial), isIgnoreErrorWindow, token);
}

bool TutorialProgressModule::CanSeeRankUpFreeTutorial() const {
    std::set<std::string> seen;
    for (const auto& character : _userCharacters->GetAll()) {
        // Characters above the first rank and those that serve as reinforcement don't count
        // towards a pair.
        if (character->Rank != 1 || character->IsReinforceCharacter()) continue;
        // The insertion fails on an id already seen. With the ids A, B, A, the third one ends the
        // search with true.
        if (!seen.insert(character->CharacterId).second) return true;
    }
    return false;
}

// ---- locks

void TutorialProgressModule::RegisterGlobalUI(Items<ui::IGlobalMenuItemLockable> items) {
    // Replaces the items of an earlier screen. The new ones may come in any state, so the locks
    // are applied to them right away.
    _globalMenu = std::move(items);
    UnLockForTutorial();
}
void TutorialProgressModule::RegisterHeader(Ptr<ui::ILockable> wholeHeader,
                                            Ptr<ui::ILockable> headerPlusButton) {
    _wholeHeader = std::move(wholeHeader);
    _headerPlusButton = std::move(headerPlusButton);
    UnLockForTutorial();
}
void TutorialProgressModule::RegisterContents(Items<ui::IHomeContentsLockable> items) {
    _homeContents = std::move(items);
    UnLockForTutorial();
}
void TutorialProgressModule::RegisterBattle(Ptr<ui::ILockable> battleMenu, Ptr<ui::ILockable> battleAuto,
                                            Ptr<ui::ILockable> battleRetire) {
    _battleMenu = std::move(battleMenu);
    _battleAuto = std::move(battleAuto);
    _battleRetire = std::move(battleRetire);
    UnLockForTutorial();
}
void TutorialProgressModule::RegisterWorldMap(Ptr<ui::ILockable> popupQuest) {
    _popupQuest = std::move(popupQuest);
    UnLockForTutorial();
}
void TutorialProgressModule::RegisterDungeonLabel(Ptr<ui::ILockable> dungeonLabel) {
    _dungeonLabel = std::move(dungeonLabel);
    UnLockForTutorial();
}

static void SetLock(const Ptr<ui::ILockable>& item, bool isLocked) {
    if (item) item->SetIsLock(isLocked);  // screens that have gone are skipped
}
// Locks or opens the items of one category and leaves the others as they are; empty entries are
// skipped.
template <class Items, class Category>
static void SetLock(const Items& items, Category category, bool isLocked) {
    for (const auto& item : items) {
        if (item && item->Category() == category) item->SetIsLock(isLocked);
    }
}

// Opens a category at once, whatever the progress says. The next UnLockForTutorial decides anew
// and may lock it again.
void TutorialProgressModule::UnLockGlobalUI(GlobalUICategory category) {
    SetLock(_globalMenu, category, false);
}

AutoReleaseHandle TutorialProgressModule::SetLockBattleRetire() {
    SetLock(_battleRetire, true);
    // The handle may outlive this module, so it holds a Ptr and checks it before it opens the
    // button again.
    return OnRelease([self = Ptr<TutorialProgressModule>(this)] {
        if (self) SetLock(self->_battleRetire, false);
    });
}

// The order matters: LockAll sets every registered item, the battle's auto button is then opened
// as an exception, and the free tutorials come last because they can only add locks.
void TutorialProgressModule::UnLockForTutorial() {
    const bool isOpen = IsTargetTutorialAchieved(Event::MAIN03_END_TUTORIAL_STORY_VERSION_2);
    LockAll(!isOpen);
    // With MAIN_START_WORLD achieved but the story step above not yet, the auto button is the one
    // item that this opens while the rest stays locked.
    if (IsTargetTutorialAchieved(Event::MAIN_START_WORLD)) SetLock(_battleAuto, false);
    LockForFreeTutorials();
}

void TutorialProgressModule::LockAll(bool isLocked) const {
    for (const auto& item : {_wholeHeader, _headerPlusButton}) SetLock(item, isLocked);
    for (const auto& item : _homeContents) SetLock(item, isLocked);
    for (const auto& item : _globalMenu) SetLock(item, isLocked);
    for (const auto& item : {_popupQuest, _battleMenu, _battleAuto, _battleRetire, _dungeonLabel})
        SetLock(item, isLocked);
}

// Locks what its own tutorial or dungeon hasn't opened yet. It doesn't unlock anything, so it
// relies on LockAll having run before.
void TutorialProgressModule::LockForFreeTutorials() const {
    const auto lockMenu = [&](GlobalUICategory category, bool isOpen) {
        if (!isOpen) SetLock(_globalMenu, category, true);
    };
    lockMenu(GlobalUICategory::Gacha, IsCompleteFreeGacha());
    lockMenu(GlobalUICategory::ExplorerTraining, IsCompleteExplorerPowerEnd());
    lockMenu(GlobalUICategory::Formation, IsCompleteFreeFormationEnd());

    const auto lockHome = [&](HomeContentsCategory category, bool isOpen) {
        if (!isOpen) SetLock(_homeContents, category, true);
    };
    // The duel is open while its tutorial is being offered as well as afterwards; otherwise the
    // player couldn't enter it to complete the tutorial.
    lockHome(HomeContentsCategory::DuelBattle,
             IsActiveRotationDuelBattleOpen() || IsCompleteRotationDuelBattleOpen());
    // These three depend on a cleared dungeon instead of a free tutorial, so they stay open when
    // the player goes further.
    lockHome(HomeContentsCategory::Engagement,
             IsClearMainDungeon("TUTORIAL_OPEN_ENGAGEMENT_MAIN_DUNGEON_ID", "MD_001_005"));
    lockHome(HomeContentsCategory::QuickDig,
             IsClearMainDungeon("TUTORIAL_OPEN_QUICK_DIG_MAIN_DUNGEON_ID", "MD_001_002"));
    lockHome(HomeContentsCategory::InviteFriend,
             IsClearMainDungeon("TUTORIAL_OPEN_INVITE_MAIN_DUNGEON_ID", "MD_001_005"));
}

}  // namespace game::scenes
