#include "scenes/bindings/InGameInstallers.h"

#include "battle/ai/TargetRelationChecker.h"
#include "battle/field/HideDiscovery.h"
#include "battle/flow/InGameModelPreLoader.h"
#include "battle/skills/InGameFxPreLoader.h"
#include "battle/skills/SkillBehaviorResolver.h"
#include "battle/skills/SkillLog.h"
#include "battle/units/InGameTimer.h"
#include "data/master/EventAccessors.h"
#include "data/records/Enumerations.h"
#include "data/rows/EventRows.h"
#include "framework/core/ServiceLocator.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "platform/template/Template.h"
#include "scenes/bindings/BattleResultInstallers.h"
#include "scenes/bindings/InGamePageInstallers.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/ingame/MainBattleManagers.h"
#include "scenes/ingame/MainCharacterManagers.h"
#include "scenes/tutorial/InGameTutorialStoryPlayer.h"
#include "screens/battle/InGameStartViewController.h"
#include "screens/hud/Announcements.h"
#include "screens/hud/InGameMenuViewController.h"
#include "screens/hud/InGameUIPresenters.h"
#include "screens/hud/VirtualPad.h"
#include "screens/staging/InGameDioramaModule.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "services/analyzers/FormationAnalyzer.h"
#include "ui/input/IGameInputService.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/common/FormationCheckers.h"
#include "usecases/home/FormationUseCase.h"

namespace game::scenes {

using namespace battle;
using namespace screens;

static const Template<InGameInstaller> s_inGameScene{"Scenes/InGame/InGame"};

// ---- The battle

void InGameMainInstaller::InstallBindings() {
    BindWithInterfaces<InGameFxPreLoader, InGameModelPreLoader, HideStatusChecker, SkillManagerLogger,
                       SkillBehaviorResolver, GameOverChecker>()
        .Single();
    Bind<ICoinGatCalculator, DefaultCoinGetCalculator>().Single();
    if (_tutorialTrigger->IsMain01_01_01()) {
        Bind<ISurveyPointCalculator, DropSurveyPointCalculator_Tutorial_01_01_01>().Single();
    } else {
        Bind<ISurveyPointCalculator, SurveyPointCalculator>().Single();
    }
    BindWithInterfaces<MainBattleManager>().OnNewSceneObject().Single();
    Bind<BattleManager>().From<MainBattleManager>();
    BindWithInterfaces<MainInGameManager>().OnNewSceneObject().Single();
    Bind<InGameManager>().From<MainInGameManager>();
    Bind<IReadOnlyInGameLogger>().From<MainInGameManager>(&InGameManager::InGameLogger);

    const auto entry = InGameEntryParamBase::Of(_entryParam);
    if (IsPvPBattle(entry.InGameType)) {
        InstallPvp();
    } else {
        InstallAdventure();
    }
    Bind<data::UserDungeon>().Instance(*entry.UserDungeon).IfNotBound();
}

void InGameMainInstaller::InstallAdventure() {
    const auto* adventure = std::get_if<InGameEntryParam>(&BattleOf(_entryParam));
    InstallLoggers(!adventure || IsHarvestFestivalLeague(*adventure->UserDungeon));
    BindWithInterfaces<usecases::DiscoverySkillSearcher, VirtualPad>().Single();
    if (adventure) {
        BindWithInterfaces<InGameUIAdventurePresenter>().Single();
    } else {
        BindWithInterfaces<InGameUIRaidPresenter>().Single();
    }

    BindWithInterfaces<MainPlayerManager>().OnNewSceneObject().Single();
    Bind<UserCharacterManager>().From<MainPlayerManager>();
    Bind<PlayerManager>().From<MainPlayerManager>();
    Bind<IBattleManagerNotification>().From<MainPlayerManager>().WithId("Player");
    Bind<ITargetSearchServiceMediator, PlayerManager::SearchService>().Single().WithId(
        CharacterGroupFlag::Player);
    Bind<ITargetSearchServiceMediator>().Instance(nullptr).WithId(CharacterGroupFlag::Friend);

    BindWithInterfaces<MainEnemyManager>().OnNewSceneObject().Single();
    Bind<EnemyManager>().From<MainEnemyManager>();
    Bind<ITargetSearchServiceMediator>().From<MainEnemyManager>().WithId(CharacterGroupFlag::Enemy);
    Bind<IBattleManagerNotification>().From<MainEnemyManager>().WithId("Enemy");
    Bind<IAutoModeTargetCollection>().From<MainEnemyManager>().WithId("EnemyManager");
    Bind<ITargetRelationCheckerFactory, AdventureTargetRelationChecker::Factory>().Single();
}

void InGameMainInstaller::InstallPvp() {
    InstallLoggers(std::get_if<DuelBattleEntryParam>(&BattleOf(_entryParam)));
    BindWithInterfaces<DummyVirtualPad, InGameUIPvPPresenter>().Single();
    BindWithInterfaces<MainPvpCharacterManager>().OnNewSceneObject().Single();
    Bind<UserCharacterManager>().From<MainPvpCharacterManager>();
    Bind<PvpCharacterManager>().From<MainPvpCharacterManager>();
    Bind<IBattleManagerNotification>().From<MainPvpCharacterManager>().WithId("Player");
    Bind<ITargetSearchServiceMediator, PvpCharacterManager::PlayerSearchService>().Single().WithId(
        CharacterGroupFlag::Player);
    Bind<ITargetSearchServiceMediator, PvpCharacterManager::FriendSearchService>().Single().WithId(
        CharacterGroupFlag::Friend);
    Bind<ITargetSearchServiceMediator>().Instance(nullptr).WithId(CharacterGroupFlag::Enemy);
    Bind<ITargetRelationCheckerFactory, PvpTargetRelationChecker::Factory>().Single();

    const auto damage = New<PvpPartyDamageLogger>();
    BindWithInterfaces<PvpPartyDamageLogger>().Instance(damage);
    Bind<IAttackDamageLogger>()
        .Instance(damage->GetAttackDamageLogger(CharacterGroupFlag::Player))
        .WithId("Player");
    Bind<IAttackDamageLogger>()
        .Instance(damage->GetAttackDamageLogger(CharacterGroupFlag::Friend))
        .WithId("Friend");
    Bind<IReceiveDamageLogger>()
        .Instance(damage->GetReceiveDamageLogger(CharacterGroupFlag::Player))
        .WithId("Player");
    Bind<IReceiveDamageLogger>()
        .Instance(damage->GetReceiveDamageLogger(CharacterGroupFlag::Friend))
        .WithId("Friend");
}

void InGameMainInstaller::InstallLoggers(bool isRecording) {
    if (isRecording) {
        BindWithInterfaces<SkillEffectLogger, BattleStatusLogger>().Cached();
    } else {
        BindWithInterfaces<EmptySkillEffectLogger, EmptyBattleStatusLogger>().Cached();
    }
}

// The dungeon yields what the open festival collects, and its league counts it.
bool InGameMainInstaller::IsHarvestFestivalLeague(const data::UserDungeon& dungeon) const {
    const auto* event =
        _mstEventSummaries->Get(_timeProvider->TimeOffset(), data::EnumEventSummaryType::Harvest);
    if (!event) return false;
    const auto dropItemId = _mstEventHarvestFestivalItemDrop->GetDropItemId(event->Id, dungeon.WorldMapAreaId,
                                                                            dungeon.WorldMapSectionId);
    const auto& item = dungeon.MapGenerateParam ? dungeon.MapGenerateParam->InGameItem : std::nullopt;
    return item && item->ItemId == dropItemId && _mstEventLeague->IsLeagueOpenByGroupId(event->LeagueGroupId);
}

void InGameInstaller::InstallBindings() {
    QueueForInjection(ui::GameUIManager::GetInstance());  // from now on it shows everything on this canvas
    BindWithInterfaces<InGameDioramaModule, InGameTimer, InGameTimeLimitTimer>().Single();
    BindPageFactory<InGameViewController, InGameViewInstaller>();
    BindPageFactory<InGameMenuViewController, InGameMenuViewInstaller>();
    Install<InGamePvPPausePageFactoryInstaller>();

    Bind<ui::IGameInputService>().Instance(ServiceLocator<ui::IGameInputService>::Instance()).IfNotBound();
    BindInterfaces<InGameTutorialStoryPlayerImp>().Single();
    BindInterfaces<WorldStoryPlayer>().Single();
    Bind<IBattleStoryPlayer>()
        .FromMethod([](Container& container) {
            return New<BattleStoryPlayer>(
                Ptr<IWorldStoryPlayer>(container.Resolve<IWorldStoryPlayer>()),
                Ptr<IBattleStoryDelegate>(container.Resolve<IBattleStoryDelegate>()));
        })
        .Single();
}

// ---- Its start and its result

void InGameStartInstaller::InstallBindings() {
    if (_tutorialTrigger->IsIntroduction()) {
        BindInterfaces<TutorialInGameStartSePlayer>().Single();
    } else {
        BindInterfaces<InGameStartSePlayer>().Single();
    }
    BindPageFactory<InGameStartViewController, InGameStartViewInstaller>();
}
void InGameResultInstaller::InstallBindings() {
    BindWithInterfaces<usecases::FormationUseCase, services::FormationAnalyzer>().Single();
    Install<BattleResultPagesInstaller>();
}

}  // namespace game::scenes
