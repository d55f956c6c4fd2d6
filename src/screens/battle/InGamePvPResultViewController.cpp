/*
 * Brings a battle between players to its end. Once the layout is loaded, ShowResult switches the
 * battle off, stages the last fall or the time-up, plays win or lose, and creates the scene
 * transition. Then the branch for the battle's mode reports to the server, turns the answer into a
 * model and gives it, with the transition and the characters of both parties, to the wire frame.
 * The order matters: the layout must exist before the presenter starts, and the transition before
 * the result info.
 */
#include "screens/battle/InGamePvPResultViewController.h"

#include "battle/flow/BattleCameraController.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleManager.h"
#include "data/user/UserFormations.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/ServerErrors.h"
#include "net/http/HttpErrors.h"
#include "screens/battle/Announcement.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/input/IGameInputService.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/BattleEndUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

using battle::CharacterGroupFlag, battle::EnumInGameType, battle::UserCharacterController;
using usecases::InGamePvPResultCharacterDamageRank, usecases::InGamePvPResultCharacterInfo;
using world::DuelBattleEndInfoModel, world::FriendBattleEndInfoModel;

std::string InGamePvPResultViewController::Args::OpponentUserName() const {
    // The name lies in the optional that belongs to the mode. If that is missing the name is
    // empty, while a type other than these two throws.
    switch (InGameType()) {
        case EnumInGameType::FriendBattle:
            return FriendBattleResultParam ? FriendBattleResultParam->FriendName : "";
        case EnumInGameType::DuelBattle:
            return DuelBattleResultParam ? DuelBattleResultParam->OpponentUserName : "";
        default:
            throw ArgumentOutOfRangeException("Nobody was fought in such a battle");
    }
}

Task<> InGamePvPResultViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    // Must be finished before OnInitialize, because the presenter plays its announcements on this
    // layout.
    _layout = co_await UILayoutPvPBattleResult::Create();
    _viewDelegate->OnInitialize();
}

// Runs detached: ViewDidLoad returns while the sequence goes on.
void InGamePvPResultPresenter::OnInitialize() { AsyncFlow::Run(ShowResult()); }

CancellationToken InGamePvPResultPresenter::ScreenToken() const { return _viewController->ViewToken(); }

Task<> InGamePvPResultPresenter::ShowResult() {
    // The battle is closed to the player first, in steps that don't wait, so none of it is left on
    // screen when the staging begins.
    Param().BattlePresentationMediator->QuitBattleUI();
    HideHPGauges(Param().PlayerPartyGroup);
    HideHPGauges(Param().OpponentPartyGroup);
    Param().BattleNotification->NoticeInGameEnd();
    // These four handles are kept in locals on purpose: they live in the coroutine until
    // ShowResult ends, also by an exception. Without a name they would be released in the same
    // statement.
    const auto directing =
        Param().InGameMediator->AutoReleaseBattleDirecting(battle::InGameMediatorBattleDirectingType::PvpEnd);
    const auto noSkills = Param().InGameMediator->AutoReleaseIgnoreSkillExecution();
    const auto noControl = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    const auto noTouches = _screenInteractionControl->Lock();

    co_await StageEnd();
    co_await Announce();
    // Created once here and carried down to the result info, so the map's result goes on with the
    // same transition.
    const auto transition = co_await _transitionWireFrame->CreateResultTransition(0.6f);
    // From here on the type is known to be a real outcome, so what isn't a win can be taken as a
    // loss.
    if (Param().Type == GameOverType::None) throw ArgumentOutOfRangeException("Nobody has won");
    // Seen from the player's side, who is the challenger in both modes.
    const auto resultType =
        Param().Type == GameOverType::Win ? ResultType::ChallengerWin : ResultType::ChallengerLose;
    // The type doesn't change on the way, so at most one of the two branches runs.
    if (_args->InGameType() == EnumInGameType::FriendBattle)
        co_await FinishFriendBattle(transition, resultType);
    if (_args->InGameType() == EnumInGameType::DuelBattle) co_await FinishDuelBattle(transition, resultType);
    // Comes after the server call and the handover, and isn't reached if either throws.
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsBattle();
}

// What is seen

void InGamePvPResultPresenter::HideHPGauges(const Party& group) const {
    // A missing party counts as one without gauges.
    if (!group) return;
    for (const auto& character : group->PlayerMember()) {
        if (const auto gauge = character->CharacterStatusUIPresenter()) gauge->HideHPGauge();
    }
}

// No coroutine itself: it does the immediate part at once and returns the task to wait for, or an
// empty one where there is nothing to watch.
Task<> InGamePvPResultPresenter::StageEnd() {
    // Null if nobody has died or the last one dead isn't a user character; the cases below allow
    // for both.
    const auto lastDead = Cast<UserCharacterController>(Param().LastDeadCharacterController);
    const auto announcement = _viewController->Announcement();
    switch (Param().JudgeType) {
        case GameOverJudgeType::PlayerPartyEliminated:
            // The camera stops even when the last one dead is unknown and there is no fall to
            // show.
            _battleCameraMediator->BattleCameraController()->SetStop();
            if (!lastDead) return {};
            return _battleManager->GetBattleDirectionPresenter()->PlayLastStandCharacterDeadStart(lastDead);
        case GameOverJudgeType::OpponentPartyEliminated:
            return lastDead ? StageOpponentsFall(lastDead) : Task<>();
        case GameOverJudgeType::TimeUpHpRate:
        case GameOverJudgeType::TimeUpAliveCount:
            return announcement->PlayTimeUp(ScreenToken());
        case GameOverJudgeType::Retire:
            return announcement->WaitRetireDelay(ScreenToken());
        default:
            return {};
    }
}

// The party gathers where the last opponent fell, around who defeated him.
Task<> InGamePvPResultPresenter::StageOpponentsFall(Ptr<UserCharacterController> lastDead) {
    const auto direction = _battleManager->GetBattleDirectionPresenter();
    co_await direction->PlayLastStandCharacterDeadStart(lastDead);
    // Without a known killer of this kind the fall is still shown, but the party doesn't gather.
    const auto killer = Cast<UserCharacterController>(Param().LastKillCharacterController);
    if (!killer) co_return;
    const auto& party = Param().PlayerPartyGroup->PlayerMember();
    // The blow may have come from someone outside the player's party; then null is passed and the
    // party gathers with nobody named as its centre.
    const bool isOwn = std::ranges::find(party, killer) != party.end();
    // Not awaited, so the win is announced while the party is still moving. It is given the
    // screen's token, so that it can end with the screen.
    AsyncFlow::Run(direction->ArrangeGroup(Param().PlayerPartyGroup, isOwn ? killer : nullptr,
                                           lastDead->GetTransform()->Position(), ScreenToken()));
}

// For a type of None nothing is played, and ShowResult throws soon after. Music and jingle are
// started before the animation's task is returned, so they accompany it.
Task<> InGamePvPResultPresenter::Announce() {
    if (Param().Type == GameOverType::Win) {
        _bgmPlayer->PlayBgm("Audio/BGM/stage_clear");
        return _viewController->Announcement()->PlayWin(ScreenToken());
    }
    if (Param().Type == GameOverType::Lose) {
        _bgmPlayer->SetBgmVolumeScale(0.1f);  // as after each defeat
        _jinglePlayer->PlayJingle("Audio/BGM/jingle_gameover");
        return _viewController->Announcement()->PlayLose(ScreenToken());
    }
    return {};
}

// The server

// Two failures leave the battle without what the server would have given. Others have no result at all.
template <class Model, class EndResult>
static Task<> HandOver(Task<Model> end, Ptr<ui::IUILoading> loading, CancellationToken token,
                       EndResult endResult) {
    // Has to come before the move below, as it needs the task while end still holds it. It follows
    // the request just for the loading display; the result is taken by the co_await.
    AsyncFlow::Run(ui::ShowLoadingDuring(loading, wait::WithoutResult(end)));
    // Declared outside the try, so after one of the two caught failures endResult still gets a
    // model, with default values. Another exception leaves HandOver before endResult.
    Model model;
    try {
        model = co_await std::move(end);
    } catch (const net::InternalServerErrorException&) {
    } catch (const net::EventNotOpenException&) {  // the season has ended meanwhile
    }
    // If the screen was closed during the request, nothing is handed over, since endResult works
    // with the presenter and its wire frame.
    if (!token.IsCancellationRequested()) endResult(std::move(model));
}

Task<> InGamePvPResultPresenter::FinishFriendBattle(Ptr<ISceneTransition> transition, ResultType resultType) {
    return HandOver(
        FriendBattleEnd(resultType), _uiLoading, ScreenToken(), [=, this](FriendBattleEndInfoModel model) {
            // CreateResultInfo is called in here and not earlier, so the root scene isn't paused
            // until the server has answered.
            _wireFrame->EndResult(
                usecases::InGameFriendBattleResultInfo{std::move(model), CreateResultInfo(transition)});
        });
}
Task<> InGamePvPResultPresenter::FinishDuelBattle(Ptr<ISceneTransition> transition, ResultType resultType) {
    // As for the friend battle, with the duel's own model and result type.
    return HandOver(
        DuelBattleEnd(resultType), _uiLoading, ScreenToken(), [=, this](DuelBattleEndInfoModel model) {
            _wireFrame->EndResult(
                usecases::InGameDuelBattleResultInfo{std::move(model), CreateResultInfo(transition)});
        });
}

// What the members of a party have received is what the other side has dealt: FriendBattleEnd
// passes the opponents to get the player's damage. Summed in 64 bits; an empty party gives 0.
static int64_t CalcTotalReceivedDamage(const battle::PartyBaseController& group) {
    int64_t damage = 0;
    for (const auto& character : group.PlayerMember()) damage += character->TotalReceivedDamage;
    return damage;
}

template <class Model, class Result>
static void TakeRewards(Model& model, const Result& result) {
    // Copies, since result is const and its callers go on reading it. Both kinds of result and
    // model must have these fields under the same names.
    model.UserCharacters = result.UserCharacters;
    model.UserOrnaments = result.UserOrnaments;
    model.UserItems = result.UserItems;
    model.UserParameter = result.UserParameter;
    model.UserPictureBookCharacters = result.UserPictureBookCharacters;
    model.UserPictureBookOrnaments = result.UserPictureBookOrnaments;
    model.UserFundPasses = result.UserFundPasses;
    model.UserPictureBooks = result.UserPictureBooks;
}

// The server hears nothing of a battle with a friend that was given up.
Task<FriendBattleEndInfoModel> InGamePvPResultPresenter::FriendBattleEnd(ResultType resultType) {
    // Needs FriendBattleParam to be set, which holds for a battle of this type.
    const auto& battle = *Param().InGameModeParam.FriendBattleParam;
    FriendBattleEndInfoModel model;
    // The timer may run past the limit before the battle is ended: with a limit of 180 and a timer
    // at 200 the result shows 180.
    model.EndTime = std::min(_timer->EndTime(), battle.TimeLimit);
    model.Damage = CalcTotalReceivedDamage(*Param().OpponentPartyGroup);
    // After a retreat the model carries just the end time and the damage; rewards keep their
    // defaults.
    if (Param().JudgeType != GameOverJudgeType::Retire) {
        // value() throws if the mode's parameters are missing. HandOver doesn't catch that, so it
        // surfaces instead of passing for a battle without rewards.
        const auto result = co_await _useCase->EndFriendBattle(
            battle.OpponentUserId, resultType,
            _args->FriendBattleResultParam.value().FriendBattleChallengerRewardId, ScreenToken());
        // The first argument tells a duel (true) from a friend battle (false). A friend battle has
        // no score or group, hence 0 and nullopt.
        _dungeonAnalyzer->PvpClear(false, resultType == ResultType::ChallengerWin, CurrentFormation(),
                                   Param().InGameLog, result.FriendBattleChallengerReward,
                                   battle.OpponentUserId, 0, std::nullopt);
        model.FriendBattleChallengerReward = result.FriendBattleChallengerReward;
        TakeRewards(model, result);
        model.ExplorerGetEffectModel = _explorerGetEffectModelCreator->CreateExplorerGetEffectModel(
            result, result.UserCharacters, result.UserOrnaments);
    }
    // Runs detached with the global token, so closing this screen doesn't cancel the refresh of
    // the map.
    AsyncFlow::Run(_worldMapInfoRequester->Cache(false, GlobalTask::GetCancellationToken()));
    co_return model;
}

// Unlike a friend battle, a duel is reported to the server even when it was given up.
Task<DuelBattleEndInfoModel> InGamePvPResultPresenter::DuelBattleEnd(ResultType resultType) {
    const auto& duel = _args->DuelBattleResultParam.value();
    const auto& opponentUserId = Param().InGameModeParam.DuelBattleParam->OpponentUserId;
    const auto result =
        co_await _useCase->EndDuelBattle(duel.AutoNumberingEventId, opponentUserId, resultType,
                                         duel.OpponentType, Param().BattleLog, ScreenToken());
    // Fetched after the end was reported, so the duel just fought can count in it. The model is
    // built when both requests have succeeded.
    auto ranking =
        co_await _rankingUseCase->FetchRotationDuelBattle(duel.AutoNumberingEventId, ScreenToken());
    _dungeonAnalyzer->PvpClear(true, resultType == ResultType::ChallengerWin, CurrentFormation(),
                               Param().InGameLog, result.ChallengerReward, opponentUserId, result.AfterScore,
                               result.GroupNo);
    DuelBattleEndInfoModel model;
    model.BaseEventSummaryId = duel.BaseEventSummry;
    model.AutoNumberingEventId = duel.AutoNumberingEventId;
    TakeRewards(model, result);
    model.ChallengerReward = result.ChallengerReward;
    model.BeforeScore = result.BeforeScore;
    model.AfterScore = result.AfterScore;
    model.NextGoalScore = result.NextGoalScore;
    model.BeforeLeagueId = result.BeforeLeagueId;
    model.AfterLeagueId = result.AfterLeagueId;
    model.PortalPosition = Param().UserDungeon->VPosition();
    // Passed on apart from the player's own standing, which comes from the end request as the
    // rankings before and after.
    model.EventScores = ranking.Others();
    model.BeforeRanking = result.BeforeRanking;
    model.AfterRanking = result.AfterRanking;
    AsyncFlow::Run(_worldMapInfoRequester->Cache(false, GlobalTask::GetCancellationToken()));
    co_return model;
}

// Without a current formation an empty one is reported, so the analyzer call needs no special
// case.
data::UserFormation InGamePvPResultPresenter::CurrentFormation() const {
    const auto formation = _userFormations->GetCurrentFormation();
    return formation ? *formation : data::UserFormation();
}

// For the result on the map

usecases::InGamePvPResultInfo InGamePvPResultPresenter::CreateResultInfo(
    const Ptr<ISceneTransition>& transition) const {
    // Building the info also sets off the pause of the root scene, without waiting for it. Call
    // this just when the result is really handed over.
    AsyncFlow::Run(GameSceneManager::GetInstance()->RootInterface()->PauseRootScene());
    return {.Transition = transition,
            .PlayerCharacters = FindCharacterInfos(*Param().PlayerPartyGroup, CharacterGroupFlag::Player),
            .FriendCharacters = FindCharacterInfos(*Param().OpponentPartyGroup, CharacterGroupFlag::Friend),
            .GameOverType = Param().Type,
            .GameOverJudgeType = Param().JudgeType,
            .FriendName = _args->OpponentUserName()};
}

// Who isn't in the ranking comes last.
static std::pair<int, int64_t> RankIn(const std::optional<battle::PvpPartyDamageRanking>& ranking,
                                      const std::string& uniqueId, int partySize) {
    // Places count from 0. In an order of a, b, c, with a party of 4, b gets 1 and an unlisted d
    // gets 4, behind every possible place. Score and place are looked up separately, so one can be
    // found without the other; a missing score is 0.
    if (!ranking) return {partySize, 0};
    const auto& order = ranking->DamageRank;
    const auto place = std::ranges::find(order, uniqueId);
    const auto score = ranking->DamageMap.find(uniqueId);
    return {place == order.end() ? partySize : static_cast<int>(place - order.begin()),
            score == ranking->DamageMap.end() ? 0 : score->second};
}

std::vector<InGamePvPResultCharacterInfo> InGamePvPResultPresenter::FindCharacterInfos(
    const battle::PartyBaseController& group, CharacterGroupFlag groupFlag) const {
    // Both the mode's parameters and the getter may be missing. The ranking is then an empty one
    // that isn't read, and the infos carry no damage ranks.
    const auto* mode = Param().InGameModeParam.PvPParam();
    const auto getter = mode ? mode->PartyDamageRankingGetter : nullptr;
    const auto ranking =
        getter ? getter->GetPartyDamageResult(groupFlag) : battle::PvpPartyDamageRankingResult();
    // Taken from the same party as the ranking, as RankIn uses it for the place after the last.
    const int partySize = static_cast<int>(group.PlayerMember().size());
    std::vector<InGamePvPResultCharacterInfo> infos;
    for (const auto& controller : group.PlayerMember()) {
        const auto& character = controller->UserCharacter();
        // The reference is good for this round of the loop; the next emplace_back may move the
        // elements.
        auto& info = infos.emplace_back();
        info.ElementType = character.GetElementType();
        info.CharacterId = character.MasterData->CharacterId;
        info.Rank = controller->Rank();
        info.Hp = controller->PlayerStatus().HP();
        info.MaxHp = controller->PlayerStatus().MaxHP();
        info.IsColorDiff = character.ColorFlag;
        info.Rarity = character.MasterData->Rarity;
        // Leaves DamageRank at its defaults, which differs from being ranked last with a score of
        // 0.
        if (!getter) continue;
        // tie spreads the returned pair over the two fields, place first and score second.
        std::tie(info.DamageRank.AttackRank, info.DamageRank.AttackScore) =
            RankIn(ranking.AttackRanking, character.UniqueId, partySize);
        std::tie(info.DamageRank.ReceiveRank, info.DamageRank.ReceiveScore) =
            RankIn(ranking.ReceiveRanking, character.UniqueId, partySize);
    }
    return infos;
}

}  // namespace game::screens
