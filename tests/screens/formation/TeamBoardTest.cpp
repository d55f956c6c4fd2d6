#include "battle/units/FormationBonuses.h"
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserFormations.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/event/PointerEvent.h"
#include "platform/physics/Collider.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/FormationBuffSetter.h"
#include "screens/formation/FormationDioramaModule.h"
#include "tests/screens/hud/HudStage.h"
#include "world/models/DioramaSet.h"

namespace game::screens {
namespace {

struct Boards final : Object, Implements<ui::IDioramaResourceSource> {
    Ptr<HudResources> resources;
    Ptr<SceneObject> GetChrMovePrefab() const override {
        return resources->GetDioramaPrefab("Drm_ChrMove_000000");
    }
    Ptr<SceneObject> GetDioramaPrefab(const std::string& name) const override {
        return resources->GetDioramaPrefab(name);
    }
    Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType) const override {
        return resources->GetDioramaPrefab("Drm_Green_0000");
    }
    Ptr<SceneObject> GetDioramaCmnBasePrefab() const override { return GetDioramaBasePrefab({}); }
};

// Nobody has explored anything yet.
struct NoExplorer final : Object, Implements<battle::IExplorerPowerBuffFactory> {
    Ref<world::ExplorerPowerBuffs> GetBuffFactoryByReceiveFundPassLevel(int64_t) const override {
        return New<world::ExplorerPowerBuffs>(std::make_shared<std::vector<data::BuffId>>());
    }
};

// The player behind the screen. He agrees to another leader, or doesn't.
struct Captain final : Object, Implements<usecases::IFormationDioramaListener> {
    using Anchor = Ptr<usecases::IDioramaAnchorPresenter>;
    FormationDioramaModule* board = nullptr;
    bool agrees = true;
    int changes = 0, questions = 0, dragged = -1;
    void OnDioramaEnterAnchor(Anchor) override {}
    void OnDioramaExitAnchor(Anchor) override {}
    void OnBusyChanged(bool) override {}
    Task<> OnChangeTeamPower(bool) override { return {}; }
    void OnChangedFormation() override { ++changes; }
    void OnSelectedDioramaAnchor(Anchor) override {}
    void OnDragDioramaAnchor(Anchor anchor, bool, Ptr<PointerEvent>) override { dragged = anchor->Order(); }
    void OnNotifyNoChangeDioramaForLeader() override {
        ++questions;
        agrees ? board->ExecuteChangeDiorama() : board->CancelChangeDiorama();
    }
};

class TeamBoard : public HudStage {
protected:
    TeamBoard() {
        data::Diorama island{.DioramaId = "island",
                             .OrnamentAnchorCount = 4,
                             .PrefabName = "Drm_Board_010010",
                             .CharacterAnchorCount = 4,
                             .DioramaSize = "Big"};
        island.Elements.assign(8, "Green");
        island.Types = {"Character", "Character", "Character", "Character",
                        "Ornament",  "Ornament",  "Ornament",  "Ornament"};
        data::Master<data::DioramaMasterData>().SetAll({island});
        data::Master<data::ConstMasterData>().SetAll({{.Key = "DEFAULT_DIORAMA_ID", .Value = "island"}});
        data::Master<data::CharacterMasterData>().SetAll(
            {{.CharacterId = "hare", .DioramaId = "island", .ModelName = "character_MossHare"}});
        data::Ornament lamp;
        lamp.OrnamentId = "lamp";
        lamp.ModelName = "ornament_PaperLantern";
        data::Master<data::OrnamentMasterData>().SetAll({lamp});
        auto* user = data::UserDataManager::GetInstance().Get();
        for (const char* id : {"a", "b", "c", "d"})
            user->UserCharacterData.Add({.Id = id, .CharacterId = "hare", .Rank = 1, .Level = 1});
        user->UserOrnamentData.Add({.Id = "lamp", .OrnamentId = "lamp", .Rank = 1, .Level = 1});

        boards->resources = resources;
        container->Bind<data::UserFormations>().Single();
        container->Bind<data::UserCharacters>().Single();
        container->Bind<data::UserOrnaments>().Single();
        container->Bind<FormationBuffSetter>().Single();
        container->BindInterfaces<NoExplorer>().Single();
        container->Bind<ui::IDioramaResourceSource>().Instance(Ptr<ui::IDioramaResourceSource>(boards));
        container->Bind<SceneObject>().Instance(root).WithId("FormationRoot");
        board = container->Make<FormationDioramaModule>();
        captain->board = board.Get();
        board->AddListener(Ptr<usecases::IFormationDioramaListener>(captain));
    }
    void TearDown() override {
        board = nullptr;
        container = nullptr;
        data::MasterDataManager::Destroy();
        data::UserDataManager::Destroy();
        HudStage::TearDown();
    }

    static data::UserFormation Team(int number, std::vector<std::string> characters) {
        data::UserFormation team;
        team.Id = std::to_string(number);
        team.FormationNo = number;
        team.UserCharacterIds = std::move(characters);
        team.UserOrnamentIds.resize(4);
        team.Build();
        return team;
    }
    void Begin(std::vector<std::string> characters) {
        container->Resolve<data::UserFormations>()->Put({Team(1, std::move(characters))});
        ::test::Await(board->SetupFormation());
        FrameLoop::RunFrames(90);
    }
    void Finish() {
        FrameLoop::RunFrames(30);
        for (int i = 0; i < 600 && board->IsBusy(); ++i) FrameLoop::RunFrame(1.0f / 30);
        EXPECT_FALSE(board->IsBusy());
        FrameLoop::RunFrames(30);
    }
    // The ids on the places; "!" when the board shows somebody else there.
    std::string Team() const {
        std::string text;
        const auto team = data::UserFormations().GetCurrentFormation();
        for (int order = 0; team->IsValidIndex(order); ++order) {
            const auto info = team->Get(order);
            const auto placement = board->GetPlacement(info.TargetUniqueId);
            text += info.IsEmpty() ? "-" : info.TargetUniqueId;
            if (!info.IsEmpty() && (!placement || placement->DioramaOrder() != order)) text += "!";
        }
        return text + " " + std::to_string(board->GetPlacements().size());
    }
    void Take(const char* id) { ::test::Await(board->PickupChara(*data::UserCharacters().Get(id))); }

    Ptr<SceneObject> root = SceneObject::Create("Crew");
    Ref<Container> container = New<Container>("Teams");
    Ref<Boards> boards = New<Boards>();
    Ref<Captain> captain = New<Captain>();
    Ref<FormationDioramaModule> board;
};

TEST_F(TeamBoard, SomebodyNewTakesAFreePlaceOrThatOfAnother) {
    Begin({"a", "b", "", ""});
    EXPECT_EQ(Team(), "ab------ 2");
    Take("c");
    EXPECT_TRUE(board->SetPickup(3));
    Finish();
    EXPECT_EQ(Team(), "ab-c---- 3");
    Take("d");
    EXPECT_TRUE(board->SetPickup(1));
    Finish();
    EXPECT_EQ(Team(), "ad-c---- 3");
    ::test::Await(board->PickupOrnament(*data::UserOrnaments().Get("lamp")));
    EXPECT_TRUE(board->SetPickup(5));
    Finish();
    EXPECT_EQ(Team(), "ad-c-lamp-- 4");
    Take("b");
    board->PickupCancel();
    EXPECT_EQ(Team(), "ad-c-lamp-- 4");
    EXPECT_EQ(captain->changes, 3);
}

TEST_F(TeamBoard, WhoStandsBehindAnotherIsTakenToo) {
    Begin({"a", "b", "c", "d"});
    ::test::Await(board->PickupOrnament(*data::UserOrnaments().Get("lamp")));
    EXPECT_TRUE(board->SetPickup(5));
    Finish();
    board->EnableAnchorCollision(true);
    const auto places = root->GetComponentInChildren<world::DioramaSet>(true);
    const Vector3 middle = places->GetTransform()->Position();
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform()->SetPosition(middle + Vector3{0, 12, 17});
    camera->GetTransform()->LookAt(middle);
    const auto front = places->GetAnchor(2);
    for (const int order : {2, 5}) {
        const auto touched = places->GetAnchor(order)->GetComponent<Collider>()->WorldBounds().center;
        const auto point = camera->WorldToScreenPoint(touched);
        PointerEvent event;
        event.pressPosition = {point.x, point.y};
        event.pressHit = {front->GetSceneObject(), camera};
        front->OnBeginDrag(event);
        EXPECT_EQ(captain->dragged, order);
        front->OnEndDrag(event);
    }
}

TEST_F(TeamBoard, MembersChangePlacesAndLeave) {
    Begin({"a", "b", "c", ""});
    board->PickupPlacement("b");
    EXPECT_FALSE(board->SetPickup(1, true)) << "his own place";
    EXPECT_TRUE(board->SetPickup(2, true));
    Finish();
    EXPECT_EQ(Team(), "acb----- 3");
    board->PickupPlacement("c");
    EXPECT_TRUE(board->SetPickup(3, true));
    Finish();
    EXPECT_EQ(Team(), "a-bc---- 3");
    board->PickupPlacement("b");
    board->CancelPickupPlacement();
    EXPECT_EQ(Team(), "a-bc---- 3");
    board->PickupPlacement("b");
    board->DisposePickupPlacement();
    Finish();
    EXPECT_EQ(Team(), "a--c---- 2");
    EXPECT_EQ(captain->questions, 0);
}

TEST_F(TeamBoard, AnotherLeaderBeginsANewTeamOnceThePlayerAgrees) {
    Begin({"a", "b", "c", ""});
    captain->agrees = false;
    board->PickupPlacement("b");
    board->SetPickup(0, true);
    Finish();
    Take("d");
    board->SetPickup(0);
    Finish();
    board->PickupPlacement("a");
    board->DisposePickupPlacement();
    Finish();
    EXPECT_EQ(Team(), "abc----- 3");
    EXPECT_EQ(captain->questions, 3);

    captain->agrees = true;
    board->PickupPlacement("b");
    board->SetPickup(0, true);
    Finish();
    EXPECT_EQ(Team(), "b------- 1");
    Take("d");
    board->SetPickup(0);
    Finish();
    EXPECT_EQ(Team(), "d------- 1");
    board->PickupPlacement("d");
    board->DisposePickupPlacement();
    Finish();
    EXPECT_EQ(Team(), " 0");
    Take("a");
    board->SetPickup(0);
    Finish();
    EXPECT_EQ(Team(), "a------- 1");
}

TEST_F(TeamBoard, TheLastOfSeveralTeamsThatAreChosenIsShown) {
    Begin({"a", "b", "", ""});
    data::UserFormations().AddAll({Team(2, {"c", "", "", ""}), Team(3, {"d", "", "", ""})});
    EXPECT_FALSE(board->ChangeFormation(0, false, false)) << "it is shown already";
    EXPECT_FALSE(board->ChangeFormation(7, false, false));
    EXPECT_TRUE(board->ChangeFormation(1, false, false));
    EXPECT_TRUE(board->ChangeFormation(2, false, false));
    Finish();
    EXPECT_EQ(Team(), "d------- 1");
}

}  // namespace
}  // namespace game::screens
