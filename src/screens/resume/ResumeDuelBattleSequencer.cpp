/*
 * Offers to go on with a duel that was broken off, and then either returns the player to it or
 * gives it up. DoSequence runs DoResume and then reports the matter as settled. DoResume checks
 * the stored session, the season and the resume count before Ask is reached. Resume gets the duel
 * from the server, starts loading both teams and goes to the battle. Retire ends the duel on the
 * server and stores a result as the new session. True comes back only when Resume has gone
 * through.
 */
#include "screens/resume/ResumeDuelBattleSequencer.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "data/user/StatusCalculators.h"
#include "data/user/UserFormations.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/http/HttpErrors.h"
#include "screens/resume/BattleParty.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/map/WorldMapUseCase.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/IInitializeWaiter.h"

namespace game::screens {

using usecases::Needed;

Task<bool> ResumeDuelBattleSequencer::DoSequence(Parent parent, CancellationToken token) {
    const bool isResumed = co_await DoResume(parent, token);
    // Set for false as well: it says that the question of resuming is settled, not that a duel is
    // running.
    _initializeWaiter->IsFinishBattleResume = true;
    co_return isResumed;
}

Task<bool> ResumeDuelBattleSequencer::DoResume(Parent parent, CancellationToken token) {
    const auto session = _gameSessionStore->SessionResumeDuelBattle();
    if (!session) co_return false;
    // Captures by reference, which holds because each call is awaited inside this method.
    const auto tell = [&](std::string message) {
        return _dialogs->PlayConfirmDialogAsync(parent, std::move(message), {.flag = {}});
    };
    // The player is only told; neither Resume nor Retire is sent for such a session.
    if (session->ResumeType == data::EnumDungeonResumeType::NotResumable) {
        co_await tell(Localization::Get("dig_invalid_date_resume_survey"));
        co_return false;
    }
    const auto* season = Season();
    if (!season) co_return false;

    const int maxResumeCount = _mstConst->GetValue("PVP_CONTINUE_LIMIT", 3);
    // Stays Retire when the limit is reached: the player is told, not asked, and the duel is given
    // up. With a limit of 3, a count of 1 asks and names 2 resumes left, while a count of 3 goes
    // straight to retiring.
    auto choice = Choice::Retire;
    if (session->ResumeCount >= maxResumeCount) {
        co_await tell(Localization::Get("dlg_duel_battle_resume_count_over", session->Name, maxResumeCount));
    } else {
        choice = co_await Ask(parent, session->Name, maxResumeCount - session->ResumeCount, token);
    }
    if (choice == Choice::Retire) co_await Retire(season->Id, session->AutoNumberingEventId, token);
    // Retire and None both end here with false, but only Retire has told the server anything.
    if (choice != Choice::Resume) co_return false;

    // Holds the text key of what went wrong, as the dialog can't be awaited inside a handler.
    // Exceptions other than these two go on to the caller.
    const char* hindrance = nullptr;
    try {
        co_await Resume(season->Id, session->AutoNumberingEventId, token);
    } catch (const net::EventOpponentMismatchException&) {
        hindrance = "dlg_duel_player_mismatch";
    } catch (const net::EventOpponentDeleteException&) {
        hindrance = "dlg_duel_player_notfound";
    }
    if (hindrance) co_await tell(Localization::Get(hindrance));
    co_return !hindrance;
}

// A duel event counts as a season only if its league group has at least one league. Otherwise the
// caller gets null and stops before asking anything.
const data::EventSummary* ResumeDuelBattleSequencer::Season() const {
    const auto* summary = _mstEventSummaries->GetRotationDuelBattle();
    return summary && !_mstEventLeague->GetLeaguesByGroupId(summary->LeagueGroupId).empty() ? summary
                                                                                            : nullptr;
}

Task<ResumeDuelBattleSequencer::Choice> ResumeDuelBattleSequencer::Ask(Parent parent, std::string opponent,
                                                                       int remainCount,
                                                                       CancellationToken token) {
    // Declining to resume leads to the question of retiring, and declining that leads back to the
    // first, so the player leaves only by choosing one. The token is looked at once per round,
    // before the first question; cancellation then gives None, which leaves the duel as it is.
    while (!token.IsCancellationRequested()) {
        const bool isResumed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
            parent, {},
            Localization::Get("dig_ask_resume_survey_with_count",
                              Localization::Get("league_rank_resume_title", opponent), remainCount),
            Localization::Get("cmn_mes_resume"), Localization::Get("cmn_mes_cancel"), {.flag = {}});
        if (isResumed) co_return Choice::Resume;
        const bool isRetired = co_await _dialogs->PlayConfirmAlertNegativeDialogAsync(
            parent, {}, Localization::Get("dig_ask_retire_resume_duelbattle_survey"),
            Localization::Get("cmn_mes_retire"), Localization::Get("cmn_mes_cancel"), {.flag = {}});
        if (isRetired) co_return Choice::Retire;
    }
    co_return Choice::None;
}

// Needs a current formation, which is dereferenced untested. The load is started and not awaited,
// so the caller goes on while it runs.
void ResumeDuelBattleSequencer::LoadBattleResource(const data::UserFriendFormation& opponentFormation) {
    BattleParty parties;
    parties.Add(opponentFormation);
    parties.Add(*_userFormations->GetCurrentFormation());
    AsyncFlow::Run(parties.Load(_battleResourceSource));
}

Task<> ResumeDuelBattleSequencer::Resume(std::string baseEventSummaryId, std::string autoNumberingEventId,
                                         CancellationToken token) {
    const auto answer = co_await _useCase->Resume(autoNumberingEventId, token);
    const auto& opponent = Needed(answer.Opponent);
    const auto& opponentFormation = Needed(opponent.Formation);
    // Must come before LoadBattleResource, which reads the current formation. The other way round,
    // the team selected until now would be loaded instead of the one the server names for this
    // duel.
    _userFormations->SetCurrentParty(answer.FormationId);
    LoadBattleResource(opponentFormation);

    const auto dungeon = data::UserDungeon::ConvertFromFriendBattleParam(Needed(answer.DuelBattleParam));
    // The second argument is the limit used when the master data has no value of its own.
    const float timeLimit =
        _mstConst->GetValueFloat(data::MstConstKeyDef::DUEL_BATTLE_TIME_LIMIT,
                                 usecases::InGameTimeLimitDefine::DuelBattleDefaultTimeLimit);
    // Awaited here rather than returned, so the dungeon and the answer that holds the opponent's
    // formation stay alive in this frame until the call is done.
    co_await _wireFrame->ToDuelBattle(
        dungeon, opponentFormation,
        {.PlayerReceiveExplorerPowerFundPassLevel = answer.PlayerReceiveExplorerPowerFundPassLevel,
         .OpponentReceiveExplorerPowerFundPassLevel = answer.OpponentReceiveExplorerPowerFundPassLevel,
         .OpponentType = opponent.OpponentType.value_or(data::EnumDuelBattleOpponentType()),
         .OpponentUserId = opponent.UserId,
         .OpponentUserName = opponent.Name,
         .BaseEventSummary = baseEventSummaryId,
         .AutoNumberingEventId = autoNumberingEventId,
         .MapBgmPath = _mstMapBgms->GetBgmPathByUserDungeon(&dungeon).Bgm,
         .TimeLimit = timeLimit,
         .GroundAssetName = answer.FloorAssetName,
         .WallAssetName = answer.WallAssetName});
}

namespace {

// A template because the player's and the opponent's characters are filled in by the same code.
// The values are given by position, so their order has to match the fields of SessionPvPPartyInfo.
// A character without an element is entered as Unknown, and the maximum HP is calculated on the
// spot.
template <class Character>
data::SessionPvPPartyInfo PartyInfo(const Character& character) {
    return {character.MasterData().CharacterId,
            character.Rank,
            character.CharacterVariant().ElementType.value_or(EnumElementType::Unknown),
            character.CharacterStatusCalculator().CalcMaxHP(),
            character.ColorFlag,
            character.MasterData().Rarity};
}

}  // namespace

// A server that fails here has ended the duel all the same; then there is no result to show.
Task<> ResumeDuelBattleSequencer::Retire(std::string baseEventSummaryId, std::string autoNumberingEventId,
                                         CancellationToken token) {
    // Only the internal server error is swallowed; cancellation and other failures reach the
    // caller. The block also spans the ranking request, so an internal error there leaves no
    // result either, although the retirement has already been answered.
    try {
        const auto answer = co_await _useCase->Retire(autoNumberingEventId, token);
        // Asked for after the retirement, so the standings are fetched when the duel is already
        // over.
        const auto ranking = co_await _rankingUseCase->FetchRotationDuelBattle(autoNumberingEventId, token);
        const auto& opponent = Needed(answer.Opponent);
        const auto& opponentFormation = Needed(opponent.Formation);
        LoadBattleResource(opponentFormation);

        // The result is put together from three sources: the retirement answer, the opponent in it
        // and the ranking. GameOverType is fixed to Lose, since giving up counts as a defeat.
        data::SessionDuelBattleResult result{.BaseEventSummaryId = baseEventSummaryId,
                                             .AutoNumberingEventId = autoNumberingEventId,
                                             .UserCharacters = answer.UserCharacters,
                                             .UserOrnaments = answer.UserOrnaments,
                                             .UserItems = answer.UserItems,
                                             .UserParameter = answer.UserParameter,
                                             .ChallengerReward = answer.ChallengerReward,
                                             .BeforeScore = answer.BeforeScore,
                                             .AfterScore = answer.AfterScore,
                                             .NextGoalScore = answer.NextGoalScore,
                                             .BeforeLeagueId = answer.BeforeLeagueId,
                                             .AfterLeagueId = answer.AfterLeagueId,
                                             .GameOverType = GameOverType::Lose,
                                             .Name = opponent.Name,
                                             .EventScores = ranking.Others(),
                                             .UserPictureBookCharacters = answer.UserPictureBookCharacters,
                                             .UserPictureBookOrnaments = answer.UserPictureBookOrnaments,
                                             .UserFundPasses = answer.UserFundPasses,
                                             .UserPictureBooks = answer.UserPictureBooks,
                                             .BeforeRanking = answer.BeforeRanking,
                                             .AfterRanking = answer.AfterRanking};
        for (const auto& character :
             _userCharacters->Get(_userFormations->GetCurrentFormation()->UserCharacterIds))
            result.PlayerCharacters.push_back(PartyInfo(*character));
        for (const auto& character : opponentFormation.UserCharacters) {
            // Empty slots in the opponent's team are left out, so this list can be shorter than
            // the formation.
            if (character) result.FriendCharacters.push_back(PartyInfo(*character));
        }
        // Stored last, when both teams are filled in, so a failure further up never leaves half a
        // result in the session.
        _gameSessionStore->SetSession(std::move(result));
    } catch (const net::InternalServerErrorException&) {
    }
}

}  // namespace game::screens
