/*
 * Tests the boards on which teams stand, in battle with InGameDioramaModule and for photos with
 * HomeDioramaModule. The fixture binds the user's formations, characters and ornaments and a
 * source of prefabs in a container, and makes the battle module from it. Each test first fills the
 * master tables and user data it needs, then creates a board and looks at what stands on it by
 * name, position or number of animators. Boxes lends one prefab to all elements, so a clone's name
 * tells which element was asked for.
 */
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserFormations.h"
#include "platform/animation/Animator.h"
#include "platform/container/Container.h"
#include "screens/diorama/HomeDioramaModule.h"
#include "screens/staging/InGameDioramaModule.h"
#include "tests/screens/hud/HudStage.h"
#include "world/common/PlacementCreator.h"

namespace game::screens {
namespace {

// Boxes of every element, each under its name.
struct Boxes final : Object, Implements<ui::IDioramaResourceSource> {
    Ptr<SceneObject> box;
    Ptr<SceneObject> GetChrMovePrefab() const override { return nullptr; }
    Ptr<SceneObject> GetDioramaPrefab(const std::string&) const override { return nullptr; }
    Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType element) const override {
        // It is the same box each time, so a clone keeps the name the box had when it was copied,
        // such as "Blue(Clone)".
        box->SetName(std::string(EnumText(element)));
        return box;
    }
    Ptr<SceneObject> GetDioramaCmnBasePrefab() const override { return box; }
};

class DioramaTest : public HudStage {
protected:
    DioramaTest() {
        container->Bind<data::UserFormations>().Single();
        container->Bind<data::UserCharacters>().Single();
        container->Bind<data::UserOrnaments>().Single();
        container->Bind<ui::IDioramaResourceSource>().Instance(Ptr<ui::IDioramaResourceSource>(boxes));
        // A real board is borrowed as the box, since the tests look only at its name.
        boxes->box = resources->GetDioramaPrefab("Drm_Green_0000");
        module = container->Make<InGameDioramaModule>();
    }
    void TearDown() override {
        // The module and the container go before the data singletons they work with, and the stage
        // goes last.
        module = nullptr;
        container = nullptr;
        data::MasterDataManager::Destroy();
        data::UserDataManager::Destroy();
        HudStage::TearDown();
    }
    // What stands on a place of the board.
    std::string On(int index) const {
        std::string things;
        for (const auto& child : module->GetDioramaAnchor(index)->GetSceneObject()->Children())
            if (child->Name() != "Place" && child->Name() != "Element") things += child->Name() + " ";
        return things;
    }

    Ref<Boxes> boxes = New<Boxes>();
    Ref<Container> container = New<Container>("Battle");
    Ref<InGameDioramaModule> module;
    Ptr<SceneObject> floor = SceneObject::Create("Floor");
};

}  // namespace

TEST_F(DioramaTest, TheTeamsBoardStandsWhereTheBattleBegins) {
    auto* user = data::UserDataManager::GetInstance().Get();
    user->UserCharacterData.Add(
        {.ElementType = EnumElementType::Blue, .Id = "leader", .CharacterId = "hare"});
    user->UserCharacterData.Add({.ElementType = EnumElementType::Red, .Id = "other", .CharacterId = "fox"});
    user->UserOrnamentData.Add({.Id = "thing", .OrnamentId = "crate"});
    data::Master<data::DioramaMasterData>().SetAll(
        {{.DioramaId = "board", .PrefabName = "Drm_Board_010010", .CharacterAnchorCount = 4}});
    // The formation below names no board of its own, so this default leads to the one with four
    // places for characters.
    data::Master<data::ConstMasterData>().SetAll({{.Key = "DEFAULT_DIORAMA_ID", .Value = "board"}});
    data::Ornament crate;
    crate.OrnamentId = "crate";
    crate.ModelName = "crate";
    data::Master<data::OrnamentMasterData>().SetAll({crate});
    data::UserFormation formation;
    formation.Id = "1";
    formation.IsActive = true;
    // The second place is empty and nobody owns "stranger"; both must stay bare without moving the
    // others up.
    formation.UserCharacterIds = {"leader", "", "other", "stranger"};
    formation.UserOrnamentIds = {"thing"};
    formation.Build();
    container->Resolve<data::UserFormations>()->Put({formation});

    module->Setup(floor->GetTransform());
    ::test::Await(module->CreateDioramaBase({5, 0, 7}, resources));
    EXPECT_EQ(module->GetDioramaAnchor(0)->Position(), Vector3(5, 0, 7));
    EXPECT_TRUE(module->GetDioramaAnchor(0)->GetSceneObject()->IsActiveInHierarchy());
    // Places 0 and 2 get the box of their character's element, while 1 and 3 stay empty.
    EXPECT_EQ(On(0), "Blue(Clone) ");
    EXPECT_EQ(On(1), "");
    EXPECT_EQ(On(2), "Red(Clone) ");
    EXPECT_EQ(On(3), "");
    // The four places for characters have the numbers 0 to 3, so the first ornament stands on 4.
    EXPECT_NE(On(4).find("crate"), std::string::npos);
    // A number past the last place gives an empty pointer, not an error.
    EXPECT_FALSE(module->GetDioramaAnchor(99));
    ::test::Await(module->CallMotion_StartIngame());
}

TEST_F(DioramaTest, TeamsForPhotosStandApartFromEachOther) {
    container->BindInterfaces<world::PlacementCreator>().Cached();
    data::Master<data::CharacterMasterData>().SetAll(
        {{.CharacterId = "hare", .DioramaId = "board", .ModelName = "character_MossHare"}});
    data::Master<data::DioramaMasterData>().SetAll(
        {{.DioramaId = "board", .PrefabName = "Drm_Board_010010", .CharacterAnchorCount = 4}});
    data::Master<data::ConstMasterData>().Add({.Key = "DEFAULT_DIORAMA_ID", .Value = "board"});
    data::UserDataManager::GetInstance()->UserCharacterData.Add({.Id = "leader", .CharacterId = "hare"});
    data::Ornament kettle;
    kettle.OrnamentId = "kettle";
    kettle.ModelName = "ornament_TinKettle";
    kettle.ColorModelName = "ornament_TinKettle_rare";
    data::Master<data::OrnamentMasterData>().SetAll({kettle});
    data::UserFormation own;
    own.UserCharacterIds = {"leader"};
    own.Build();
    // Two hares with an empty place between them, against one in the user's own team, and a kettle
    // in its special colour.
    const data::UserFriendFormation other{
        .UserCharacters = {data::UserFriendCharacter{.CharacterId = "hare"},
                           {},
                           data::UserFriendCharacter{.CharacterId = "hare"}},
        .UserOrnaments = {data::UserFriendOrnament{.OrnamentId = "kettle", .ColorFlag = true}}};
    const auto count = [](const Ptr<SceneObject>& diorama) {
        // Counts inactive figures too, and gives 0 for a diorama that is already destroyed.
        return diorama ? diorama->GetComponentsInChildren<Animator>(true).size() : 0;
    };

    auto first = container->Make<HomeDioramaModule>();
    const auto second = container->Make<HomeDioramaModule>();
    first->Setup();
    second->Setup();
    // A repeated Setup must keep the place. If the first module moved on to a new one, the
    // distance to the second would no longer be 100.
    first->Setup();
    const auto ownDiorama = ::test::Await(first->CreateDiorama(own));
    const auto otherDiorama = ::test::Await(second->CreateFriendDiorama(other));
    // Whatever the board has of its own is in both counts, so the difference is the one additional
    // hare.
    EXPECT_EQ(count(otherDiorama), count(ownDiorama) + 1);
    // ColorFlag has to choose ColorModelName over ModelName.
    EXPECT_TRUE(otherDiorama->FindDeep("ornament_TinKettle_rare(Clone)")) << "the kettle is golden";
    EXPECT_EQ(second->GetLotPosition() - first->GetLotPosition(), Vector3(100, 0, 0));
    EXPECT_EQ(otherDiorama->GetTransform()->Position(), second->GetLotPosition());
    // A formation without characters gives no diorama.
    EXPECT_FALSE(::test::Await(first->CreateDiorama({})));
    second->DeleteDiorama();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(count(otherDiorama), 0u);

    // Dropping the module has to remove its diorama and give back its place. The second module
    // still holds the one at 100, so the new module gets the origin.
    first = nullptr;
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(ownDiorama);
    first = container->Make<HomeDioramaModule>();
    first->Setup();
    EXPECT_EQ(first->GetLotPosition(), Vector3::Zero) << "the free place is taken again";
}

TEST_F(DioramaTest, WithoutATeamThereIsOnlyAPlace) {
    // No formation was put into the container, so there is no board to place.
    module->Setup(floor->GetTransform());
    ::test::Await(module->CreateDioramaBase({5, 0, 7}, resources));
    EXPECT_FALSE(module->GetDioramaAnchor(0));
    // The opening motion that follows has to finish even with no board to move.
    EXPECT_FALSE(module->GetDioramaCenterAnchor());
    ::test::Await(module->CallMotion_StartIngame());
}

}  // namespace game::screens
