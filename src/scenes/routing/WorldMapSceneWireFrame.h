/*
 * Leads the player from the world map into dungeons, raids, friend battles and duels, and on to
 * results, dialogs and the title. Screens reach it through screens::IWorldMapWireFrame, so they
 * need not know this class. The ways that return a Task are awaited by their caller, while
 * CloseAllModal() and CreateWorldMapInGameResultParam() are plain calls. The injected
 * collaborators need only forward declarations here; the types in the override signatures come
 * with the interface's header.
 */
#pragma once

#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/routing/Windows.h"

namespace platform {
class Timeline;
template <class T>
class IFactory;
}  // namespace platform
namespace game::data {
class MstCharacters;
class MstConst;
class MstMapBgms;
class UserCharacters;
class UserDungeons;
class UserFormations;
class UserOrnaments;
}  // namespace game::data
namespace game::net {
class LocalFileManager;
}
namespace game::screens {
class EmptyTopViewController;
class LandmarkDialogViewController;
class ReDrawClueWindowViewController;
struct ICommonWireFrame;
}  // namespace game::screens
namespace game::services {
struct IProcessMeasurementModule;
}
namespace game::ui {
struct IBattleResourceSource;
struct IGlobalUIPresenter;
struct ISystemSePlayer;
struct ITapGuard;
}  // namespace game::ui
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
class CloudGetter;
class DungeonCandidateListCreator;
class DungeonCluePrepareInfoCreator;
class DungeonImageUploader;
class WorldMapInputController;
class WorldMapManager;
struct ITapPinPlayer;
}  // namespace game::world

namespace game::scenes {

class WorldMap;
class WorldMapInGameResultParamCreator;
// Incomplete here although passed and returned by value below. A declaration allows that, but code
// that defines or calls those methods needs the full type.
struct BattleCast;
struct InGameEntryParam;

class WorldMapSceneWireFrame final : public Object, public Implements<screens::IWorldMapWireFrame> {
public:
    Task<> ToInGameForAdventure(data::UserDungeon userDungeon,
                                screens::SurveyPointComboRates surveyPointComboRates,
                                int selectedDifficultyLevel, CancellationToken token) override;
    // Unlike the other public ways into a battle, this one hands a StartDungeonModel back to its
    // caller, and it takes the clue info ready made instead of combo rates.
    Task<usecases::StartDungeonModel> ToInGameLogic(data::UserDungeon userDungeon,
                                                    world::DungeonCluePrepareInfo dungeonCluePrepareInfo,
                                                    int selectedDifficultyLevel,
                                                    CancellationToken token) override;
    Task<> ToTutorialInGame(data::UserDungeon userDungeon,
                            screens::SurveyPointComboRates surveyPointComboRates,
                            CancellationToken token) override;
    Task<> ToIntroductionTutorial() override;
    // Neither this nor the friend and duel battles take a token, so a caller has no argument with
    // which to cancel them once begun.
    Task<> ToRaid(data::UserDungeon userDungeon, screens::SurveyPointComboRates surveyPointComboRates,
                  data::MapBgmPath mapBgmPath, screens::RaidBattle battle) override;
    Task<> ToFriendBattle(data::UserDungeon userDungeon, data::UserFriendFormation friendFormation,
                          screens::FriendBattle battle) override;
    Task<> ToDuelBattle(data::UserDungeon userDungeon, data::UserFriendFormation friendFormation,
                        screens::DuelBattle battle) override;

    Task<> ToResult(Ptr<screens::WorldMapViewController> viewController, CancellationToken token) override;
    // Takes the kind of param that CreateWorldMapInGameResultParam() returns. Ownership is shared,
    // so the param outlives the caller's own pointer.
    Task<> ToWorldMapInGameResult(Parent parent,
                                  std::shared_ptr<screens::WorldMapInGameResultParam> param) override;
    // A duel's outcome comes as a session result, with no WorldMapInGameResultParam to create
    // first.
    Task<> ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session,
                              CancellationToken token) override;
    // Calling preloadFunc yields a Task, so the preload is done only when that Task has been
    // awaited. This method returns a plain pointer and cannot await it itself.
    std::shared_ptr<screens::WorldMapInGameResultParam> CreateWorldMapInGameResultParam(
        const usecases::SurveyResult& result, std::function<Task<>()> preloadFunc) override;

    Task<> ToTitle() override;
    Task<> ToEnemyEvent(Ptr<world::QuestDiscovererController> questDiscovererController,
                        std::function<void()> onEndEvent) override;
    Task<> ToGlobalUI() override;
    Task<> ToResultResumeGlobalUI() override;
    Task<> ToIntroductionTutorialWorldMapStart() override;
    Task<> ToMembershipForm() override;
    void CloseAllModal() override;

    Task<> ToDataLink(Parent parent) override;
    // The strings and the callback come by value, since a Task may resume when the caller's own
    // variables are gone.
    Task<bool> ToLandmark(Parent parent, std::string title, std::string message, bool hasLandmarkEffect,
                          std::function<void()> onAppear) override;
    Task<bool> ShowReDrawClueWindow(Parent parent, bool isControlCancel) override;
    Task<bool> ShowAdSkipGuideWindow(Parent parent, CancellationToken token) override;

private:
    Task<> ToInGamePlayable();
    void GiveMapBack();  // when it can't be left after all
    // By value for the same reason as in ToLandmark(): a reference among these arguments could
    // dangle after the first suspension.
    Task<> EnterDungeon(InGameEntryParam entry, world::DungeonCluePrepareInfo info, data::UserDungeon chosen,
                        CancellationToken token);
    BattleCast PlayerCast() const;
    void LoadBattle(BattleCast cast) const;

    Inject<WorldMap> _worldMap;
    Inject<WorldMapInGameResultParamCreator> _resultParamCreator;
    Inject<screens::ICommonWireFrame> _commonWireFrame;
    Inject<IFactory<screens::EmptyTopViewController>> _dataLinkFactory;
    Inject<IFactory<screens::LandmarkDialogViewController>> _landmarkDialogFactory;
    Inject<IFactory<screens::ReDrawClueWindowViewController>> _reDrawClueWindowFactory;
    // Held by value and not injected, which is why Windows.h is included above instead of a
    // forward declaration.
    screens::Windows _windows;

    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapInputController> _worldMapInputController;
    Inject<world::ITapPinPlayer> _tapPinPlayer;
    Inject<world::DungeonCluePrepareInfoCreator> _cluePrepareInfoCreator;
    Inject<world::DungeonCandidateListCreator> _candidateListCreator;
    Inject<world::DungeonImageUploader> _dungeonImageUploader;
    Inject<world::CloudGetter> _cloudGetter;
    // Asked for by id as well as by type, as TabScene does with its camera. The binding has to
    // carry the same string, or it is not the one found here.
    Inject<Timeline> _dungeonEntryPlayable{"DungeonIntroPlayable"};

    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::IGlobalUIPresenter> _globalUIPresenter;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<services::IProcessMeasurementModule> _measurement{"Home_Battle"};
    Inject<net::LocalFileManager> _localFileManager;

    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserFormations> _userFormations;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstMapBgms> _mstMapBgms;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::scenes
