/*
 * Holds the state and the steps behind the plan of a survey, from its opening to the start or the
 * deletion. OnInitialize has to run before the other overrides, since it fills the token, the
 * dungeon's name, the event item and the difficulty that they read. OnBattleStart and
 * OnDeleteDungeon return at once, while their work goes on in the private tasks. The dungeon
 * itself isn't stored here but read through the args each time.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/object/Implements.h"
#include "screens/survey/WorldMapSurveyPlanViewController.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::data {
class MstConst;
class MstEventHarvestFestivalItemDrop;
class MstEventSummaries;
class MstItems;
class MstWorldMapAreas;
class MstWorldMapSections;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class HarvestFestivalGetter;
class WorldMapSurveyPlanUseCase;
}  // namespace game::usecases

namespace game::screens {

class ClueIconViewModelCreator;
class SurveyPlanTranslator;
struct IDifficultySelectionController;
struct IDungeonStaminaCostProvider;
struct IHomeWireFrame;
struct IRemoveDungeonYesNoDialogPlayer;
struct IStaminaNotEnoughDialogPlayer;

// Fills the plan, checks whether a survey can begin, and begins it.
class WorldMapSurveyPlanPresenter final : public Object, public Implements<IWorldMapSurveyPlanDelegate> {
public:
    void OnInitialize() override;
    void OnUnload() override;
    void OnChangeTeam(bool isLeft, int index) override;
    void OnDifficultySelected(int selectedLevel) override;
    bool OnBattleStart() override;
    void OnDeleteDungeon() override;

    // OnBattleStart asks this last; when it is false, the dialog below is offered instead of a
    // start.
    bool IsCanStartWithInInventoryLimit() const { return _inventoryRoom.IsThere(); }
    // Whether the player has left for the training.
    Task<bool> ShowOverInventoryLimitDialog() { return _inventoryRoom.Offer(_viewController); }

private:
    using Dungeon = std::shared_ptr<data::UserDungeon>;

    // Writes through this pointer change the shared record, so take a copy for a private change or
    // before a removal.
    const Dungeon& UserDungeon() const;  // the player's own record
    Ptr<ui::RZUIViewController> Screen() const;
    // Work during which the screen stays usable goes to AsyncFlow::Run directly, as the dialogs of
    // OnBattleStart do.
    void Run(Task<> task);  // while the screen takes no touches

    // Doesn't reload the enemy icons, so call RestartPopEnemies afterwards.
    void ShowSelectedDifficulty(int dungeonDifficultyLevel);
    void UpdateFreeQuestLevel();
    Task<> SetUpPopEnemies(CancellationToken token);
    void RestartPopEnemies();
    void ShowCost();

    Task<> SetUpEventItem();
    void ShowEventItemRate();
    double GetTeamEventItemRate() const;  // 0 when no such item drops

    bool HasEmptyTeam() const;
    Task<> StartInGame();
    Task<> InternalStartInGame();
    // A shared quest gets a dialog about its tickets. Otherwise the stamina recovery opens while
    // the plan is loaded, and a plain dialog once it has closed.
    Task<> ShowStaminaNonEnoughDialog();
    Task<> DeleteDungeon();

    Inject<WorldMapSurveyPlanViewController> _viewController;
    Inject<WorldMapSurveyPlanViewController::Args> _args;
    Inject<SurveyPlanTranslator> _surveyPlanTranslator;
    Inject<ClueIconViewModelCreator> _clueIconViewModelCreator;
    Inject<usecases::QuestStartConstraintChecker> _questStartConstraintChecker;
    Inject<usecases::WorldMapSurveyPlanUseCase> _worldMapSurveyPlanUseCase;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<IDungeonStaminaCostProvider> _dungeonStaminaCostProvider;
    Inject<IDifficultySelectionController> _difficultySelectionController;
    Inject<IStaminaNotEnoughDialogPlayer> _staminaNotEnoughDialogPlayer;
    Inject<IRemoveDungeonYesNoDialogPlayer> _removeDungeonYesNoDialogPlayer;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IUILoading> _uiLoading;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<services::IAppService> _appInterface;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstEventHarvestFestivalItemDrop;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstWorldMapSections> _mstWorldMapSections;
    Inject<data::UserFormations> _userFormations;
    InventoryRoom _inventoryRoom;

    CancellationToken _token;  // of the screen
    int _selectedDifficultyLevel = 1;
    // The plan's title, kept for the question before a deletion.
    std::string _dungeonName;
    std::string _eventItemId;  // that drops here during a harvest festival; else empty
    // Belongs to the latest load of enemy icons, which another difficulty or the unloading
    // cancels.
    AsyncFlow::CancellableTaskTokenSource _popEnemies;
};

}  // namespace game::screens
