#pragma once

#include "framework/core/ServiceLocator.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "tests/ui/input/SilentInput.h"
#include "ui/input/IGameInputService.h"
#include "usecases/common/Items.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapInfoRequester.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {

// Nobody has come with the player.
struct EmptyBattle final
    : Object,
      Implements<battle::IInGameMediator, battle::IBattleCameraMediator, battle::IBattleNotification,
                 battle::IBattlePresentationMediator, ui::SilentInput> {
    AutoReleaseHandle AutoReleaseIgnoreSkillExecution() override { return nullptr; }
    AutoReleaseHandle AutoReleaseBattleDirecting(battle::InGameMediatorBattleDirectingType) override {
        return nullptr;
    }
    void SetAutoModeBossMode(bool) override {}
    void KillAllNormalEnemy() override {}
    Ptr<battle::PartyBaseController> GetPlayerParty() const override { return nullptr; }
    Ptr<battle::IPartyCollection> GetPartyCollection() const override { return nullptr; }
    void NoticeInGameEnd() override {}
    void QuitBattleUI() override {}
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return nullptr; }
};

// What the results of all battles ask for.
class ResultStage : public BattleScreenStage {
protected:
    ResultStage() {
        using namespace data;
        Bind<UserCharacters, UserOrnaments, UserFormations, UserDungeons, GameResultHolder,
             InGameNoticeDataCache, HomeContentMissionDataCache, remote::UserRemoteLogic,
             remote::EventRemoteLogic, remote::FormationRemoteLogic, remote::WorldMapRemoteLogic,
             remote::WorldInfoGetRemoteLogic, remote::WorldMapUpdateQuestInfoRemoteLogic,
             world::OtherShipsGetter, world::NotifyWorldMapInfo, world::WorldMapQuestFlagsUpdater,
             world::WorldMapInfoRequester, usecases::RankingUseCase, usecases::GrantReceiver,
             usecases::ExplorerGetEffectModelCreator, UserItems, UserPictureBooks, UserPictureBookCharacters,
             UserPictureBookOrnaments, UserFundPasses, SeasonFundPassManager, remote::DungeonRemoteLogic,
             usecases::FormationUseCase, usecases::ItemIconNameGetter,
             usecases::InGameResultRequestInfoTranslator>();
        container
            ->BindWithInterfaces<EmptyBattle, GameSessionStore, remote::ShipDataRepository,
                                 world::WorldSecretAreaInfoRequester>()
            .Cached();
        container->Bind<services::IProcessMeasurementModule>()
            .Instance(New<services::ProcessMeasurementModule>("Battle_Home", ObserverDisplayProperty::Normal))
            .WithId("Battle_Home");
        container->BindInterfaces<ui::ScreenInteractionControl>().Cached();
        container->BindInterfaces<ui::TapInterrupter>().Cached();
        battle = container->Resolve<EmptyBattle>();
        ServiceLocator<ui::IGameInputService>::Bind(battle);
        dungeon->UserDungeonId = "here";
        dungeon->DungeonType = EnumDungeonType::Main;
    }
    ~ResultStage() override { ServiceLocator<ui::IGameInputService>::Unbind(battle); }

    Ptr<EmptyBattle> battle;
    std::shared_ptr<data::UserDungeon> dungeon = std::make_shared<data::UserDungeon>();
};

}  // namespace game::screens
