#include "battle/units/BattleManager.h"
#include "net/api/ServerErrors.h"
#include "net/http/HttpErrors.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "screens/battle/InGamePvPResultViewController.h"
#include "screens/battle/InGameRaidResultViewController.h"
#include "tests/screens/battle/ResultStage.h"
#include "usecases/battles/BattleEndUseCases.h"

namespace game::screens {
namespace {

class PvPResult : public ResultStage {
protected:
    PvPResult() {
        Bind<remote::DuelBattleRemoteLogic, remote::FriendBattleRemoteLogic,
             usecases::InGamePvPResultUseCase>();
        container->Bind<battle::BattleManager>().Instance(Ptr<battle::BattleManager>());  // stages nothing
        for (auto* party : {&param.PlayerPartyGroup, &param.OpponentPartyGroup})
            *party = MakePlace("Party")->AddComponent<battle::PartyBaseController>();
        witness->End();
        param.Type = GameOverType::Lose;
        param.UserDungeon = dungeon;
        param.InGameMediator = battle;
        param.BattleNotification = battle;
        param.BattlePresentationMediator = battle;
    }
    void Fight(battle::InGameModeParam mode, GameOverJudgeType judge) {
        param.InGameModeParam = std::move(mode);
        param.JudgeType = judge;
        witness->friendResult.reset();
        witness->duelResult.reset();
        Open<InGamePvPResultViewController, InGamePvPResultPresenter>(
            {param, battle::InGameFriendBattleResultParam{.FriendName = "Ann"},
             battle::InGameDuelBattleResultParam{.AutoNumberingEventId = "season",
                                                 .OpponentUserName = "Bo"}});
        player.WaitFor("the result", [&] { return witness->friendResult || witness->duelResult; });
    }
    battle::InGamePvPResultParam param;
};

TEST_F(PvPResult, NobodyIsToldOfABattleWithAFriendThatWasGivenUp) {
    const auto mode = battle::InGameModeParam::CreateFriendBattleParam({{}, 60});
    Fight(mode, GameOverJudgeType::Retire);
    EXPECT_EQ(server->TakeRequests().find("/api/friend-battle/end"), std::string::npos);
    EXPECT_EQ(witness->friendResult->FriendBattleEndInfoModel.EndTime, 60) << "not longer than allowed";
    EXPECT_EQ(witness->friendResult->InGamePvPResultInfo.FriendName, "Ann");
    Fight(mode, GameOverJudgeType::TimeUpHpRate);
    EXPECT_NE(server->TakeRequests().find("/api/friend-battle/end"), std::string::npos);
}

TEST_F(PvPResult, ThePlayerLeavesADuelAlsoWhenTheServerFails) {
    const auto mode = battle::InGameModeParam::CreateDuelBattleParam({});
    server->answers["/api/event/rotation-pvp-end"] = R"({"AfterScore":7})";
    Fight(mode, GameOverJudgeType::Retire);
    EXPECT_EQ(witness->duelResult->DuelBattleEndInfoModel.AfterScore, 7);
    EXPECT_EQ(witness->duelResult->DuelBattleEndInfoModel.AutoNumberingEventId, "season");
    for (const auto& failure : {std::make_exception_ptr(net::InternalServerErrorException("500")),
                                std::make_exception_ptr(net::EventNotOpenException("over"))}) {
        server->failures["/api/event/rotation-pvp-end"] = failure;
        Fight(mode, GameOverJudgeType::Retire);
        EXPECT_EQ(witness->duelResult->DuelBattleEndInfoModel.AutoNumberingEventId, "");
        EXPECT_EQ(witness->duelResult->InGamePvPResultInfo.FriendName, "Bo");
    }
}

class RaidResult : public ResultStage {};

TEST_F(RaidResult, WhatIsNewIsNamedOnceAndTheTimeHasItsLimit) {
    Bind<usecases::InGameRaidResultUseCase>();
    server->answers["/api/dungeon/raid-end"] =
        R"({"UserDungeon":{},"UserRaidDungeon":{"IsDefeat":true},"UserParameter":{},
            "DisplayObtainInfos":[{"ItemType":"Character","MasterId":"wolf","UniqueId":"1"},
                                  {"ItemType":"Character","MasterId":"wolf","UniqueId":"2"},
                                  {"ItemType":"Coin","MasterId":"coin","UniqueId":"3"}]})";
    battle::InGameRaidResultParam param;
    param.JudgeType = GameOverJudgeType::OpponentPartyEliminated;
    param.UserDungeon = dungeon;
    param.TotalDamage = int64_t{1} << 33;
    param.InGameModeParam = battle::InGameModeParam::CreateRaidParam({.TimeLimit = 60});
    Open<InGameRaidResultViewController, InGameRaidResultPresenter>({param});
    player.WaitFor("the result", [&] { return witness->raidResult.has_value(); });
    EXPECT_EQ(witness->raidResult->NewAcquiredIds, std::vector<std::string>{"1"});
    EXPECT_EQ(witness->raidResult->EndTime, 60);
    EXPECT_EQ(witness->raidResult->Damage, int64_t{1} << 33) << "though the server gets 32 bits";
}

}  // namespace
}  // namespace game::screens
