/*
 * Sets up the container, master data and player data that tests of duel, raid and friend battle
 * screens start from. The real remote logic and use cases run, while the routes out of the screens
 * are replaced by doubles that append a word to a string for each recorded call. A test drives a
 * screen and then compares such a string, which proves both what was called and in which order.
 * Each entry ends in a blank, so expected texts need that trailing blank too. The global place
 * lookup is bound in the constructor and released in the destructor, so fixtures must not overlap.
 */
#pragma once

#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "remote/account/AccountManager.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "scenes/bindings/DuelInstallers.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "tests/screens/survey/SurveyStage.h"
#include "tests/services/analyzers/SilentDungeonAnalyzer.h"
#include "ui/layouts/StarStampProviders.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/Grants.h"
#include "usecases/map/WorldMapUseCase.h"
#include "usecases/social/EventUseCases.h"
#include "world/common/PlacementCreator.h"
#include "world/map/RotationDuelBattleHeldInfo.h"

namespace game::screens {

// Where the screens of battles against others lead.
struct DuelRoutes final : SilentHomeRoutes {
    std::string led;
    // Yields before it looks at the parent, so the word is added only after the caller's frame has
    // moved on, and what counts is whether the view is loaded at that later moment. A null parent
    // is noted as "results over nothing " as well.
    Task<> ToRaidResult(Parent parent) override {
        co_await wait::Yield();
        led += parent && parent->IsViewLoaded() ? "results " : "results over nothing ";
    }
    Task<> ToStaminaRecover(Parent, CancellationToken, bool) override {
        led += "stamina ";
        return {};
    }
    void CloseAllModal() override { led += "closed "; }

    // May stay empty, in which case the visit changes nothing.
    std::function<void()> onTrade;  // what the player does there
    // Runs the callback before the task is handed back, so whatever the player did there is in
    // place when the awaiting screen goes on. The check is needed because calling an empty
    // std::function throws.
    Task<> ToTrade(Parent, std::string, bool) override {
        if (onTrade) onTrade();
        return {};
    }
};
struct DuelWindows final : SilentCommonRoutes {
    std::string shown;
    // Joins both names into one entry: "bronze" and "silver" give "bronze-silver ".
    Task<> ShowLeagueRankUp(Parent, Ptr<ui::IUILayerRoot>, data::EnumEventSummaryType, std::string before,
                            std::string after) override {
        shown += before + "-" + after + " ";
        return {};
    }
    // Agrees to every payment and notes its price, so a cost of 50 leaves "pay 50 ". A test of a
    // declined payment needs another double.
    Task<bool> ToDiamondUseWindow(Parent, int64_t cost, std::string) override {
        shown += "pay " + std::to_string(cost) + " ";
        co_return true;
    }
};
struct DuelMap final : SilentMapRoutes {
    std::string fought;
    // Null by default, which lets battles start. Once set it is thrown on each start until a test
    // clears it, so a second try fails as well.
    std::exception_ptr refusal;
    // Throws before the model is built when a refusal is set. Otherwise the dungeon is moved into
    // the start model unchanged and the model's other fields keep their defaults.
    Task<usecases::StartDungeonModel> ToInGameLogic(data::UserDungeon dungeon, world::DungeonCluePrepareInfo,
                                                    int, CancellationToken) override {
        if (refusal) std::rethrow_exception(refusal);
        co_return usecases::StartDungeonModel{.UserDungeon = std::move(dungeon)};
    }
    // Notes the boss's remaining strength next to the dungeon, as in "d1 with 500 ", so a test can
    // check the battle data that was passed on and not just that a raid began.
    Task<> ToRaid(data::UserDungeon dungeon, SurveyPointComboRates, data::MapBgmPath,
                  RaidBattle battle) override {
        fought += dungeon.UserDungeonId + " with " + std::to_string(battle.BossHp) + " ";
        return {};
    }
    Task<> ToFriendBattle(data::UserDungeon, data::UserFriendFormation, FriendBattle battle) override {
        fought += battle.FriendName + " ";
        return {};
    }
    Task<> ToDuelBattle(data::UserDungeon, data::UserFriendFormation, DuelBattle battle) override {
        fought += battle.OpponentUserName + " ";
        return {};
    }
};

// Plays several roles in one object, so what the different callers celebrate lands in one string
// in the order it happened.
struct DuelCompany final
    : Object,
      Implements<IHomeWaiter, INewGetDiscoveryPlayer, ui::IGetStartStampIconEffectProvider,
                 usecases::INewGetLazyDiscoveryPlayer, services::SilentDungeonAnalyzer> {
    std::string celebrated;
    // Finishes at once and leaves no trace. Only the overload that takes a placement type writes
    // to celebrated.
    Task<> PlayDiscovery(Ptr<ui::RZUIViewController>, std::vector<data::ObtainItemEntryModel>,
                         CancellationToken) override {
        return {};
    }
    // Wraps this object in a pointer whose deleter does nothing, because the object already has an
    // owner and a normal deleter would destroy it a second time. The pointer therefore doesn't
    // keep the object alive and must not be used after the fixture is gone.
    std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> CreateLazyPlayer() override {
        return {this, [](auto*) {}};
    }
    Task<> PlayDiscovery(Ptr<ui::RZUIViewController>, DioramaPlacementType, std::string uniqueId,
                         CancellationToken) override {
        celebrated += uniqueId + " ";
        return {};
    }
    // Writes one asterisk per star, so three stars give "*** " and none give a lone blank. The
    // count must not be negative, as the cast would turn it into an enormous length.
    Task<> CreateAndAppear(Vector3, int64_t stars, CancellationToken, Ptr<SceneObject>) override {
        celebrated += std::string(static_cast<size_t>(stars), '*') + " ";
        return {};
    }
};

class DuelStage : public SurveyStage {
protected:
    // The base constructor has already run, so the container exists and the calls below add to its
    // bindings. Bindings come first, then the objects resolved from them, then the data.
    DuelStage() {
        using namespace data;
        container->BindWithInterfaces<DuelRoutes, DuelWindows, DuelMap, DuelCompany, SilentMenuRoutes>()
            .Cached();
        container->BindInterfaces<HudResources>().Cached();
        // Takes the canvas registered under an id and binds it again without one, so that types
        // which ask for a plain canvas receive this one.
        container->Bind<ui::RZUICanvas>().Instance(container->Resolve<ui::RZUICanvas>("SystemCanvas"));
        container
            ->BindWithInterfaces<remote::DuelBattleRemoteLogic, remote::FriendBattleRemoteLogic,
                                 remote::EventRemoteLogic, world::RotationDuelBattleHeldInfo>()
            .Cached();
        BindAll<usecases::WorldMapUseCase, usecases::GrantReceiver, usecases::ExplorerGetEffectModelCreator,
                usecases::ItemIconNameGetter, usecases::DisplayObtainInfoTranslator,
                usecases::DetailEntryModelCreator, usecases::DuelBattleHandlerCache, DiamondDialog,
                HomeContentMissionDataCache, MstMapBgms, MstMissionGroups, MstMissions, MstClientPaths>();
        // Binds the existing singleton instead of a new object, so code that is given a
        // UserManager and code that calls GetInstance see the same state.
        container->Bind<UserManager>().Instance(UserManager::GetInstance());
        BindToNothing<world::IWorldMapVisualizer, remote::WorldInfoGetRemoteLogic,
                      remote::ScenarioRemoteLogic, remote::MissionRemoteLogic, remote::ITutorialStatusSetter,
                      LastChallengedAreaHolder, usecases::WorldMapUserDungeonRemover,
                      world::IPopUpDungeonSearchSetter, world::WorldMapInfoRequester,
                      world::IWorldSecretAreaInfoRequester, usecases::ICharacterHabitGetter,
                      usecases::IOrnamentHabitGetter>();
        container->BindInterfaces<world::PlacementCreator>().Cached();
        container->Install<scenes::BattlePlanInstaller>();
        container->Install<scenes::BattleResultInstaller>();
        // The binding is cached, so this is the same object that the screens reach through its
        // interfaces, and its celebrated string shows what they did. It can't be resolved earlier
        // because its binding is made in this body.
        waiter = container->Resolve<DuelCompany>();
        // The locator is static and outlives the fixture, hence the matching Unbind in the
        // destructor.
        ServiceLocator<IWorldMapPlaces>::Bind(&*places);

        // All three characters point to the diorama "board", whose row follows. They differ in
        // element, so tests can tell teams apart by it.
        Master<CharacterMasterData>().SetAll({{.CharacterId = "hare",
                                               .ElementType = 1,
                                               .DioramaId = "board",
                                               .ModelName = "character_MossHare"},
                                              {.CharacterId = "fox",
                                               .ElementType = 4,
                                               .DioramaId = "board",
                                               .ModelName = "character_CinderFox"},
                                              {.CharacterId = "witch",
                                               .ElementType = 2,
                                               .DioramaId = "board",
                                               .ModelName = "character_PearlWitch"}});
        Master<DioramaMasterData>().SetAll({{.DioramaId = "board",
                                             .OrnamentAnchorCount = 4,
                                             .PrefabName = "Drm_Board_010010",
                                             .CharacterAnchorCount = 4}});
        Instantiate("Prefabs/World/WorldMapSettings")->SetName("WorldMapSettings");
        Master<ItemMasterData>().SetAll({{.Id = "ticket"}, {.Id = "rope"}});
        // A battle is priced at one "ticket", an item from the list above. The league group must
        // equal the one that League() writes, or the duel would have no leagues to match.
        EventSummary duel;
        duel.Id = "duel";
        duel.Type = "rotation-pvp";
        duel.CostSymbolItemId = "ticket";
        duel.CostSymbolItemNum = 1;
        duel.LeagueGroupId = "sea";
        Master<EventSummaryMasterData>().SetAll({duel});
        // The thresholds are 100 points apart and start at 0, so a player without points already
        // meets the lowest one. With 150 points bronze and silver are met and gold is not.
        Master<EventLeagueMasterData>().SetAll({League("bronze", EnumEventLeagueRank::Bronze, 0),
                                                League("silver", EnumEventLeagueRank::Silver, 100),
                                                League("gold", EnumEventLeagueRank::Gold, 200)});
        auto& player = *UserDataManager::GetInstance();
        player.UserCharacterData.Add({.Id = "1", .CharacterId = "hare", .Rank = 1, .Level = 12});
        player.UserCharacterData.Add({.Id = "2", .CharacterId = "fox", .Rank = 2, .Level = 20});
        // A formation that has its number but no members, stored beside the two filled ones so
        // that tests can pick an empty team.
        UserFormation nobody;
        nobody.FormationNo = 3;
        player.UserFormationData.SetAll({TeamOf("1", 1), TeamOf("2", 2), nobody});
        Set("DEFAULT_DIORAMA_ID", "board");
        Set("DISPLAY_LIMIT_COIN", "99999");
        ui::GameUIManager::Base()->SetBackButtonEnabled(true);
    }

    // Members are destroyed after this body, so places is still valid here. Without the call the
    // static locator would keep a pointer to an object this fixture no longer holds.
    ~DuelStage() override { ServiceLocator<data::IWorldMapPlaces>::Unbind(&*places); }

    // Builds a league of the group "sea". All share one name text, so only id, rank and required
    // points tell them apart.
    static data::EventLeague League(const char* id, data::EnumEventLeagueRank rank, int points) {
        data::EventLeague league;
        league.Id = id;
        league.NameTextId = "league_rank_none_name";
        league.GroupId = "sea";
        league.Rank = rank;
        league.RequirePoint = points;
        return league;
    }
    // Adds a constant.
    static void Set(const char* key, const char* value) {
        data::Master<data::ConstMasterData>().Add({.Key = key, .Value = value});
    }

    Ref<DuelCompany> waiter;
    // Initialised after the base class but before the constructor body, so Surroundings must
    // already be bound by the base. A binding added in the body would come too late.
    Ref<usecases::Surroundings> places = container->Resolve<usecases::Surroundings>();
};

}  // namespace game::screens
