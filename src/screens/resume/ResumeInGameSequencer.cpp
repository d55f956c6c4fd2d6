/*
 * Takes the player back into an interrupted dungeon or raid, or gives it up, starting from the
 * session kept in the game session store. DoSequence wraps DoResume, which asks the player and
 * then calls Retire or Resume. Resume fetches the state by play token, sets the party, starts
 * loading its resources and enters the raid or the dungeon. Only after that does it write the
 * in-game session to the same store. True means that the entry went through.
 */
#include "screens/resume/ResumeInGameSequencer.h"

#include "data/master/ConstAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "net/api/ServerErrors.h"
#include "screens/resume/BattleParty.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/map/CloudGetter.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

using ui::CreateDialogFlag;

Task<bool> ResumeInGameSequencer::DoSequence(Parent parent, CancellationToken token, bool isEnableRetire) {
    // Created only when giving up is disabled. As a local of the coroutine it lasts across the
    // dialogs and the entry, and it is released when DoSequence ends, also by an exception.
    std::optional<BackButtonHold> hold;
    if (!isEnableRetire) hold.emplace();
    const bool isResumed = co_await DoResume(parent, token, isEnableRetire);
    // Set whether DoResume gave true or false, so that a start without a session to resume lets
    // the waiting side go on too.
    _initializeWaiter->IsFinishBattleResume = true;
    co_return isResumed;
}

Task<bool> ResumeInGameSequencer::DoResume(Parent parent, CancellationToken token, bool isEnableRetire) {
    const auto session = _gameSessionStore->SessionResumeDungeon();
    if (!session) co_return false;
    // NotResumable skips the question and goes straight to the notice at the end. The handlers
    // below raise the same flag when the quest turns out to be closed only on resuming.
    bool isOver = session->ResumeType == data::EnumDungeonResumeType::NotResumable;
    if (!isOver) {
        if (session->UserDungeon.UserDungeonId.empty()) co_return false;  // the server has lost it
        const auto choice =
            co_await Ask(parent, session->UserDungeon.GetLocalizeText(), isEnableRetire, token);
        if (choice == Choice::Retire) co_await Retire(session, token);
        // Retire and None both end here with false. For Retire, the request and the switch on the
        // map are already done by now.
        if (choice != Choice::Resume) co_return false;
        // C++ forbids co_await inside a catch handler, so the handlers only raise isOver and the
        // dialog follows after the try. Other exceptions pass on to the caller.
        try {
            co_await Resume(session->PlayToken, token);
            co_return true;
        } catch (const net::QuestNotOpenException&) {
            isOver = true;
        } catch (const net::EventQuestNotOpenException&) {
            isOver = true;
        } catch (const net::EventRaidQuestTimeOutException&) {
            isOver = true;
        }
    }
    co_await _dialogs->PlayConfirmDialogAsync(parent, Localization::Get("dig_invalid_date_resume_survey"),
                                              {.flag = {}});
    co_return false;
}

// Until the player wants one or the other.
Task<ResumeInGameSequencer::Choice> ResumeInGameSequencer::Ask(Parent parent, std::string dungeonName,
                                                               bool isEnableRetire, CancellationToken token) {
    auto flags = CreateDialogFlag::Topmost | CreateDialogFlag::BackBlur;
    // Goes together with isCancelable below: without a way to give up, the negative button and
    // cancelling are both turned off.
    if (!isEnableRetire) flags = flags | CreateDialogFlag::DisableNegative;
    // Declining the first question leads to a second one about giving up, and declining that leads
    // back to the first. Cancel, cancel, resume thus takes two passes and gives Resume; cancel,
    // retire gives Retire in the first pass. The token is checked before each pass, and a
    // cancelled one gives None.
    while (!token.IsCancellationRequested()) {
        const bool isResumed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
            parent, {}, Localization::Get("dig_ask_resume_survey", dungeonName),
            Localization::Get("cmn_mes_resume"), Localization::Get("cmn_mes_cancel"),
            {.flag = flags, .isCancelable = isEnableRetire});
        if (isResumed) co_return Choice::Resume;
        const bool isRetired = co_await _dialogs->PlayConfirmAlertNegativeDialogAsync(
            parent, {}, Localization::Get("dig_ask_retire_resume_survey"),
            Localization::Get("cmn_mes_retire"), Localization::Get("cmn_mes_cancel"), {.flag = {}});
        if (isRetired) co_return Choice::Retire;
    }
    co_return Choice::None;
}

Task<> ResumeInGameSequencer::Retire(Session session, CancellationToken token) {
    co_await _useCase->Retire(session, token);
    // Comes after the retire request, so that the map's data is cached with the dungeon already
    // given up, and before the entry is switched.
    co_await _worldMapInfoRequester->Cache(false, token);
    _wireFrame->SwitchRetireEntry(session->UserDungeon.UserDungeonId, session->UserDungeon);
}

Task<> ResumeInGameSequencer::Resume(std::string playToken, CancellationToken token) {
    const auto result = co_await _useCase->Resume(playToken, token);
    // Must come before GetCurrentFormation, since the party is built from whichever formation is
    // current then. That formation has to exist, as the pointer is dereferenced without a check.
    _userFormations->SetCurrentParty(result.FormationId);
    BattleParty party;
    party.Add(*_userFormations->GetCurrentFormation());
    // Started but not awaited, so the entry below doesn't wait for the load to finish.
    AsyncFlow::Run(party.Load(_battleResourceSource));
    if (result.UserDungeon.Type() == data::EnumDungeonType::RaidQuest) {
        co_await EnterRaid(result);
    } else {
        co_await EnterDungeon(result, token);
    }
    // Written only once the entry has ended without an exception. The cloud position is taken out
    // of the survey log that came with the result.
    _gameSessionStore->SetSession(data::SessionInGame{
        result.UserDungeon, data::SurveyLogModelSerializer::Deserialize(result.SurveyLog).cloudPosition});
}

Task<> ResumeInGameSequencer::EnterRaid(usecases::ResumeInGameResult result) {
    // Without a play status a default one stands in, and hit points that aren't set are passed on
    // as 0.
    const auto status = result.UserDungeon.PlayStatus.value_or(data::DungeonPlayStatus());
    const float timeLimit = _mstConst->GetValueFloat(data::MstConstKeyDef::RAID_BATTLE_TIME_LIMIT,
                                                     usecases::InGameTimeLimitDefine::RaidDefaultTimeLimit);
    // This function is no coroutine: it hands on the task of ToRaid, and its own parameter and
    // locals may be gone while that task still runs.
    return _wireFrame->ToRaid(result.UserDungeon,
                              _mstConst->GetValueConvertedJson<SurveyPointComboRates>(
                                  data::MstConstKeyDef::SURVEY_POINT_COMBO_RATE),
                              _mstMapBgms->GetBgmPathByUserDungeon(&result.UserDungeon),
                              {result.ReceiveExplorerPowerFundPassLevel, timeLimit, status.MaxHp.value_or(0),
                               status.RemainingHp.value_or(0)});
}

Task<> ResumeInGameSequencer::EnterDungeon(usecases::ResumeInGameResult result, CancellationToken token) {
    auto dungeons = _userDungeons->GetUserMainDungeonList();
    // The resumed dungeon joins the main ones, so that opened clouds are looked up for it as well.
    dungeons.push_back(std::make_shared<data::UserDungeon>(result.UserDungeon));
    auto clouds = co_await _cloudGetter->LoadOpenedUserClouds(
        dungeons, data::UserManager::GetInstance()->Parameter.value().DifficultyLevel, token);
    // The clouds that this dungeon will open are appended behind the opened ones, and the wire
    // frame gets both as one list.
    std::ranges::copy(co_await _cloudGetter->LoadWillOpenUserClouds(result.UserDungeon, token),
                      std::back_inserter(clouds));
    co_await _wireFrame->ToInGame(result.UserDungeon, result.DungeonEndAnalyzeModel,
                                  result.ReceiveExplorerPowerFundPassLevel,
                                  _mstConst->GetValueConvertedJson<SurveyPointComboRates>(
                                      data::MstConstKeyDef::SURVEY_POINT_COMBO_RATE),
                                  _mstMapBgms->GetBgmPathByUserDungeon(&result.UserDungeon), clouds);
}

}  // namespace game::screens
