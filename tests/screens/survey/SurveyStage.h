/*
 * Builds the surroundings in which survey screens run under test: a container taken from the use
 * case stage, a home screen to present on, and quiet doubles for the map, dialogs, tutorials and
 * stamina. The doubles answer without waiting for a player, and several note what they were asked
 * in strings or counters that a test compares afterwards. The constructor of SurveyStage binds
 * them and resolves Company. A derived fixture then adds the bindings, layout and data of its own
 * page before it creates that page.
 */
#pragma once

#include "data/user/PlayerGetters.h"
#include "platform/container/Container.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "scenes/bindings/SurveyInstallers.h"
#include "screens/survey/WorldMapSurveyPlanViewController.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/SurveyServices.h"
#include "services/IAppService.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/screens/hud/HudResources.h"
#include "tests/services/support/SilentApp.h"
#include "tests/ui/tutorial/SilentTutorials.h"
#include "tests/ui/widgets/IconStage.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/TopBackground.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

// The map below a screen.
class SurveyMap final : public world::WorldMapManager {
public:
    Task<> ReInitializeShip() override {
        ++ships;
        return {};
    }
    Task<> PlayDisappearDungeon(data::UserDungeon dungeon, bool) override {
        // Overwrites, while DestroyDungeonPresenter appends. A dungeon with the id "7" that
        // disappears and is then destroyed leaves "7 for good"; in the opposite order only "7"
        // would remain.
        gone = dungeon.UserDungeonId;
        return {};
    }
    void DestroyDungeonPresenter(const Ptr<world::IWorldMapDungeonPresenter>&) override {
        gone += " for good";
    }

    int ships = 0;
    std::string gone;

protected:
    // Left empty so that the base class's version does not run; many of the map's services are
    // null pointers on this stage.
    void OnDestroyed() override {}
};
inline const ComponentType<SurveyMap> s_surveyMap;

// Everybody whom the screens of a survey ask, noting it.
struct Company final : Object,
                       Implements<ui::ICommonConfirmDialogPlayer, ui::IUILoading, services::SilentApp,
                                  ui::SilentTutorials, ui::ITutorialFreeTrigger, world::IInitializeWaiter,
                                  IStaminaNotEnoughDialogPlayer, IRemoveDungeonYesNoDialogPlayer> {
    std::string told;
    // The answer to both yes-or-no questions below. The dialog with two kinds of yes ignores it
    // and always gets No.
    bool agrees = true;
    // At which tutorial the player is
    bool isFirstSurvey = false, isFirstDungeon = false;
    std::optional<data::EnumTutorialFree> dueTutorial;

    // Hands over the notes and empties them, so each call covers what happened since the one
    // before. Reading `told` directly leaves the notes in place.
    std::string Told() { return std::exchange(told, {}); }
    // Every note ends with a space, the last one too, so an expected text needs it as well, as in
    // "reboot ".
    Task<> Note(const std::string& what) {
        told += what + " ";
        return {};
    }

    Task<> PlayConfirmDialogAsync(Parent, data::UIDialogModel model, Options) override {
        return Note("[" + model.Message + "]");
    }
    // Leaves no note, unlike the plain confirmation above, so a test can see this question only by
    // its consequences.
    Task<bool> PlayConfirmYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
        co_return agrees;
    }
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
        co_return YesYesNoResultType::No;
    }
    Task<> PlayDialogAsync(Ptr<ui::RZUIViewController>, std::string messageLabel,
                           std::function<void()>) override {
        return Note(messageLabel);
    }
    // The question is noted whatever the answer will be. A name "rope" and a count of 2 give
    // "delete rope for 2 ".
    Task<bool> PlayDialogAsync(Ptr<ui::RZUIViewController>, std::string name, const data::Item*, int count,
                               CancellationToken) override {
        (void)Note("delete " + name + " for " + std::to_string(count));
        co_return agrees;
    }
    // The handle is null because no loading screen was opened and nothing has to be released.
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }

    void Reboot(std::string, std::string) override { (void)Note("reboot"); }

    bool FromTitle() const override { return false; }

    bool IsMain01_01_01() const override { return isFirstSurvey; }
    bool IsMain02_01() const override { return isFirstDungeon; }
    bool IsMain03_End() const override { return false; }
    // An empty optional equals no tutorial, so none is active until a test sets dueTutorial.
    bool IsActiveFreeTutorial(Free tutorial) const override { return dueTutorial == tutorial; }
    // Says yes even for the tutorial that is due; the two answers do not depend on each other.
    bool IsCompleteFreeTutorial(Free) const override { return true; }
};

// Tells the stories of the tutorials, and notes which one is behind the player.
struct Teacher final : Object,
                       Implements<IWorldStoryPlayer, ITutorialStoryPlayer, ui::ITutorialFreeSetter,
                                  ui::ITutorialTapInterrupter> {
    std::string told;
    Task<> PlayAsync(std::string scenarioId, StoryVariables, std::function<Task<>()>, bool,
                     CancellationToken) override {
        // Keeps what follows the last slash: "a/b.story" is noted as "b.story ". Without a slash,
        // npos + 1 wraps to 0 and the whole id is kept. The callback passed along with the story
        // is never called.
        told += scenarioId.substr(scenarioId.rfind('/') + 1) + " ";
        return {};
    }
    Task<> PlayAsync(std::string scenarioId, StoryVariables, CancellationToken token) override {
        // Goes through the longer form, so both kinds of story are noted alike.
        return PlayAsync(scenarioId, {}, nullptr, false, token);
    }
    CancellationToken progress;  // of what the server is told
    Task<> CompleteFreeTutorial(data::EnumTutorialFree tutorial, bool, CancellationToken token) override {
        // Kept beyond the call so that a test can ask, after the page is gone, whether the token
        // was cancelled.
        progress = token;
        told += EnumText(tutorial) + " ";
        return {};
    }
    // Not noted, so `told` holds nothing but stories and completed tutorials.
    void UpdateTutorialFreeStatus(data::EnumTutorialFree, bool) override {}
    Task<> Interrupt(CancellationToken, std::string) override { return {}; }
};

struct Stamina final : Object, Implements<data::IStaminaGetter, data::IItemNumGetter> {
    int stamina = 50;
    int CurrentStamina() const override { return stamina; }
    int MaxStamina() const override { return 100; }
    TimeSpan NextRecoverySpan() const override { return {}; }
    // Fits the initial 50 of 100 but is fixed: it does not follow when a test changes `stamina`.
    float GetStaminaNormalize() const override { return 0.5f; }
    int64_t GetItemNum(const std::string&) const override { return 0; }
    std::shared_ptr<const data::IItemNum> Create(const std::string&) const override { return nullptr; }
};

// What people stand on.
struct Boxes final : Object, Implements<ui::IDioramaResourceSource> {
    Ref<HudResources> resources = New<HudResources>();
    Ptr<SceneObject> GetChrMovePrefab() const override { return nullptr; }
    Ptr<SceneObject> GetDioramaPrefab(const std::string& name) const override {
        return resources->GetDioramaPrefab(name);
    }
    // The name is put together from the element's text, so the resources need a prefab
    // "Drm_<text>_0000" for each element a test uses.
    Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType element) const override {
        return GetDioramaPrefab("Drm_" + std::string(EnumText(element)) + "_0000");
    }
    Ptr<SceneObject> GetDioramaCmnBasePrefab() const override { return GetDioramaPrefab("Drm_Cmn_0000"); }
};

// A player's records beside a screen.
struct SurveyRecords : usecases::UseCaseStage {
    // A gtest fixture is abstract until it has a TestBody. The empty one lets the use case stage
    // be created as an ordinary member, which gtest itself does not run. The using line below
    // opens its protected parts to the screens' tests.
    void TestBody() override {}
    using UseCaseStage::_container, UseCaseStage::_server, UseCaseStage::_files;
};

// Pages over the map with their own bindings.
class SurveyStage : public ui::IconStage {
protected:
    struct Home final : ui::RZUIViewControllerOf<ui::RZUIView> {};

    SurveyStage() {
        using namespace data;
        ::test::Await(Localization::InitializeLocalization({}));
        layers = New<ui::StageLayers>(MakePlace("Post"));
        home = New<Home>();
        home->View()->GetSceneObject()->SetParent(canvas, false);
        map = SceneObject::Create("Map")->AddComponent<SurveyMap>();
        // Converted to the base type because the screens ask for a WorldMapManager; `map` keeps
        // the derived type, through which tests read `ships` and `gone`.
        container->Bind<world::WorldMapManager>().Instance(Ptr<world::WorldMapManager>(map));
        container->BindInterfaces<ui::StageLayers>().Instance(Ptr<ui::StageLayers>(layers));
        container->Bind<ui::RZUICanvas>()
            .Instance(Canvas::Create("System")->GetSceneObject()->AddComponent<ui::RZUICanvas>())
            .WithId("SystemCanvas");
        // Cached, so a test that resolves Company or Teacher gets the same object as the page and
        // can read its notes.
        container->BindWithInterfaces<Company, Teacher, Stamina, Boxes, ui::LocalResourceSource>().Cached();
        container
            ->BindWithInterfaces<ui::TutorialButtonController, ui::TutorialGuideProvider,
                                 ui::NullBgPresenter>()
            .Cached();
        container->BindWithInterfaces<usecases::HarvestFestivalGetter, remote::DungeonRemoteLogic>().Cached();
        BindAll<MstEventSummaries, MstEventLocalizeTextReplacements, MstEventHarvestFestivalSpecialCharacters,
                MstEventHarvestFestivalItemDrop, MstEventLeague, MstWorldMapSections, MstCampaign, MstEnemies,
                MstMainDungeonParams, MstCharacterRankContentReleases, MstClue, MstQuestStartConstraints,
                MstSurveyPointGrade, UserFixedLocationQuestses>();
        // What the map would need, if it did anything.
        container->Bind<SceneObject>().Instance(Ptr<SceneObject>(canvas)).WithId("WorldCanvasContentRoot");
        // Each of these resolves to a null pointer. That is enough for injection, but a screen
        // that comes to call one of them needs a working double in its place.
        BindToNothing<world::WorldMapAreaList, world::IWorldMapCaptureController, world::IUserShipTracker,
                      remote::IShipRepository, remote::IShipDataStorage, world::IWorldMapObjectCollection,
                      world::IWorldMapQuestGrid, world::IWorldMapQuestGridRegister,
                      world::WorldMapDungeonPositionAdjuster, world::IPopUpDungeonSearchGetter,
                      world::IShareDungeonViewCreator, ui::IWorldMapResourceSource, world::ITapPinPlayer,
                      world::CloudManager, world::CloudGetter, world::CloudChecker, world::CloudCalculator,
                      world::NewDifficultyCloudUpdateSequence, world::IDungeonControllerCreator,
                      remote::SetDungeonInfoRemoteLogic, world::IWorldMapCurrentAreaUpdater,
                      world::IWorldMapCameraMoveRestriction, data::MstFixedLocationQuests,
                      data::LotLandmarkInfo, data::MstEventLandmarkSymbols, data::MstLandmarks,
                      data::MstLotWorldMapPositions, data::MstDifficultyLevels, data::MstMainDungeons>();
        company = container->Resolve<Company>();
        records._files->Register<usecases::FormationLocalStoreInfo>("12345678901234567890");
    }

    // Makes one cached binding per type, in the order written, under the type itself and not under
    // its interfaces.
    template <class... T>
    void BindAll() {
        (container->Bind<T>().Cached(), ...);
    }
    template <class... T>
    void BindToNothing() {
        (container->Bind<T>().Instance(Ptr<T>()), ...);
    }
    template <class T>
    Ref<T> Get() {
        return container->Resolve<T>();
    }
    // The leader's id serves as the team's id too, and the second place stays empty. Build() comes
    // last, when the members are in.
    static data::UserFormation TeamOf(const char* leader, int number) {
        data::UserFormation team;
        team.Id = leader;
        team.FormationNo = number;
        team.UserCharacterIds = {leader, ""};
        team.Build();
        return team;
    }
    // Waits until the layout is loaded, so call it before the page that needs it is opened.
    void LoadLayout(const char* address) {
        ::test::Await(container->Resolve<ui::LocalResourceSource>()->LoadResource(
            DescribedType<SceneObject>(), address, {}));
    }

    // Must stay above `container`: members are initialised in the order of their declaration, and
    // `container` is read from here.
    SurveyRecords records;
    Ref<Container> container = records._container;
    Ref<ui::StageLayers> layers;
    Ref<ui::RZUIViewController> home;
    Ptr<SurveyMap> map;
    Ref<Company> company;
};

}  // namespace game::screens
