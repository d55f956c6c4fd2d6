/*
 * Taps on the map with a finger that the tests steer and checks which choice reaches the listener,
 * then follows clues from sampled places through pictures to results. The fixture adds the input
 * controller, its flaggers and the dispatcher to the quest stage. Tap aims the camera, sets the
 * finger, lets frames pass, updates the input and returns what the listener noted. Nothing is
 * heard unless the listener is registered and the input enabled, and the handle from EnableInput
 * has to be kept for that.
 */
#include "framework/core/ServiceLocator.h"
#include "framework/localization/Localization.h"
#include "tests/ui/input/SilentInput.h"
#include "tests/world/manager/QuestMapStage.h"
#include "ui/input/IGameInputService.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/manager/DungeonCandidateListCreator.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/DungeonClueResult.h"
#include "world/manager/InputFlaggers.h"
#include "world/map/LandmarkController.h"
#include "world/map/WorldMapNpcController.h"

namespace game::world {
namespace {

struct SectionNames final : ITextMaster {
    std::string name = "Section_{0}";
    const std::string* FindText(std::string_view key) const override {
        // Gives out the address of a member, so this object must outlive its use as text master.
        // Other keys yield null.
        return key == "base_section_id" ? &name : nullptr;
    }
};

struct TappingFinger final : Object, Implements<ui::SilentInput> {
    // The finger is up unless a test says otherwise, so each update of the input sees a touch that
    // has just ended, which is what a tap is.
    bool isDown = false;
    Vector2 place, way;

    bool IsTouchUp() const override { return !isDown; }
    bool IsTouch() const override { return isDown; }
    Vector2 CurrentTouchPos() const override { return place; }
    Vector2 InputVelocity() const override { return way; }
};

struct SelectionNotes final : Object, Implements<IWorldMapSelectListener> {
    // Notes are appended and not replaced, so a choice that is reported twice shows up as a
    // doubled text.
    std::string told;

    void OnSelectQuestDiscoverer(Ptr<IWorldMapQuestDiscovererPresenter>) override { told += "discoverer"; }
    void OnSelectDungeon(Ptr<IWorldMapDungeonPresenter> dungeon) override {
        told += "dungeon " + dungeon->Transform()->GetSceneObject()->Name();
    }
    void OnSelectShip(Ptr<IShip>) override { told += "ship"; }
    void OnSelectFreeQuest(const Vector3& place) override {
        // The place comes from a ray through the screen and is not exact, so anything less than 1
        // away from the sea point of the first test counts as that point.
        told += (place - Vector3{0, 0, -50}).Magnitude() < 1 ? "sea" : "elsewhere";
    }
    void OnSelectNpc(Ptr<INpcController> npc) override { told += "person " + npc->ActorId(); }
    void OnSelectLandmark(bool, const std::string& id, const Vector3&) override { told += "landmark " + id; }
    void OnSelectEventSymbol(const std::string& id, const Vector3&) override { told += "event " + id; }
    void OnSelectCloud(const CloudTouchResult& cell) override {
        told += "cloud " + std::to_string(cell.W) + " " + std::to_string(cell.H);
    }
};

class MapTapTest : public MapQuestTest {
protected:
    MapTapTest() {
        ui::GameUIManager::SetCreator<ui::GameUIManager>();
        _container->BindWithInterfaces<WorldMapSelectDispatcher>().Cached();
        BindFlaggers<DungeonInputFlagger, LandmarkInputFlagger, EventSymbolInputFlagger,
                     FreeQuestInputFlagger, NpcInputFlagger, ShipInputFlagger, CloudInputFlagger>();
        Bind<WorldMapInputController>();
        ServiceLocator<ui::IGameInputService>::Bind(Ptr<TappingFinger>(finger));
        Localization::SetTextMaster(&_sectionNames);
    }
    ~MapTapTest() override {
        // The text master and the finger belong to this fixture but are registered globally, so
        // they are withdrawn here, before the members are destroyed.
        Localization::SetTextMaster(nullptr);
        ServiceLocator<ui::IGameInputService>::Unbind();
        ui::GameUIManager::Destroy();
        ui::UIManager::Destroy();
    }
    // Gives each flagger a cached binding of its own. The fold over the comma runs from left to
    // right, so the container receives them in the order of the list.
    template <class... Flagger>
    void BindFlaggers() {
        ([&] { _container->BindInterfaces<Flagger>().Cached(); }(), ...);  // in this order
    }
    Ptr<SceneObject> Put(const char* name, int layer, const Vector3& place) {
        const auto object = SceneObject::Create(name, area->GetSceneObject());
        object->SetLayer(layer);
        object->GetTransform()->SetPosition(place);
        // The shape extends 2 to each side of the place, so a tap aimed at the middle hits it with
        // room to spare.
        object->AddComponent<BoxCollider>()->SetSize({4, 4, 4});
        return object;
    }
    // The map lies with this place in the middle of the screen.
    std::string Tap(const Vector3& place) {
        const auto lens = manager->WorldMapCameraController()->WorldCamera();
        // As far above the place as it is behind it, 100 each, which is why a pitch of 45 degrees
        // looks straight at it.
        lens->GetTransform()->SetPosition(place + Vector3{0, 100, -100});
        lens->GetTransform()->SetEulerAngles({45, 0, 0});
        // Has to be worked out after the camera has moved, since the same place has another screen
        // point from each position.
        const Vector3 point = lens->WorldToScreenPoint(place);
        finger->place = {point.x, point.y};
        for (int i = 0; i < 5; ++i) FrameLoop::RunFrame(0.1f);
        Get<WorldMapInputController>()->UpdateByFrame();
        // Hands over the notes and empties them, so each tap is judged by itself.
        return std::exchange(notes->told, {});
    }

    const Ref<TappingFinger> finger = New<TappingFinger>();
    const Ref<SelectionNotes> notes = New<SelectionNotes>();

private:
    SectionNames _sectionNames;
};

TEST_F(MapTapTest, ATapChoosesWhatLiesUnderTheFinger) {
    Start();
    Get<WorldMapSelectDispatcher>()->RegisterListener(Ptr<SelectionNotes>(notes));
    // Registered twice on purpose: the expected texts are single, so a second registration must
    // not make the listener hear things twice.
    Get<WorldMapSelectDispatcher>()->RegisterListener(Ptr<SelectionNotes>(notes));
    first->GetSceneObject()->AddComponent<BoxCollider>()->SetSize({5, 5, 5});
    const auto sight = [&](const char* id, const Vector3& place) {
        Put(id, Layers::Outline, place)->AddComponent<LandmarkController>()->SetAssetKey(AssetKey(id));
    };
    sight("L", {-40, 0, 0});
    sight("behind", {40, 0, 0});
    // This landmark and the person at z 90 lie under clouds, so a tap there chooses the cloud's
    // cell instead.
    sight("covered", {-40, 0, 90});
    // For a tap at (40, 0, 0) the camera stands at (40, 100, -100), and its ray passes exactly
    // through (40, 10, -10). The ship is therefore met before the landmark behind it.
    Put("ship", Layers::Ship, {40, 10, -10});
    const auto person = [&](const char* id, const Vector3& place) {
        const auto object = Put(id, Layers::Outline, place);
        object->SetTag("EventObject");
        object->AddComponent<WorldMapNpcController>()->Setup(id, "");
    };
    person("P", {0, 0, 20});
    person("unseen", {10, 5, 90});
    FrameLoop::RunFrame(0.1f);

    const Vector3 sea{0, 0, -50};
    const auto input = Get<WorldMapInputController>();
    EXPECT_EQ(Tap(sea), "") << "off until somebody enables it";
    const auto enabled = input->EnableInput();
    const std::pair<Vector3, const char*> cases[] = {
        {first->GetTransform()->Position(), "dungeon MD_1"},
        {{-40, 0, 0}, "landmark L"},
        {{40, 0, 0}, ""},  // the ship takes the tap
        {{0, 0, 20}, "person P"},
        {sea, "sea"},
        {{10, 5, 90}, "cloud 0 4"},
        {{-40, 0, 90}, "cloud -3 4"},
    };
    for (const auto& [place, chosen] : cases) EXPECT_EQ(Tap(place), chosen) << place.x << " " << place.z;

    // The length of (6, 8) is exactly 10 and already counts as a flick, while (6, 7.9) comes to
    // about 9.92 and is still a tap.
    finger->way = {6, 8};
    EXPECT_EQ(Tap(sea), "") << "a flick";
    finger->way = {6, 7.9f};
    EXPECT_EQ(Tap(sea), "sea");
    // Two enablings outweigh one disabling, so the input stays on. With one of each it is off, and
    // it comes on again when the disabling is withdrawn.
    const auto second = input->EnableInput();
    const auto disabled = input->DisableInput();
    EXPECT_EQ(Tap(sea), "sea");
    second->Dispose();
    // Disposing a handle again must change nothing. If it counted twice, the first enabling would
    // be used up as well and the last tap would find the input off.
    second->Dispose();
    EXPECT_EQ(Tap(sea), "");
    disabled->Dispose();
    EXPECT_EQ(Tap(sea), "sea");
}

// Their shapes for a thumb overlap, and the front one's is met first.
TEST_F(MapTapTest, OfTwoThatStandCloseTogetherTheOneUnderTheFingerIsMeant) {
    AddDungeon("front", Vector3{0, 0, 0});
    AddDungeon("back", Vector3{2, 0, 5});
    Start();
    test::Await(InitializeQuests());
    Get<WorldMapSelectDispatcher>()->RegisterListener(Ptr<SelectionNotes>(notes));
    for (const char* id : {"front", "back"}) {
        const auto marker = MarkerOf(id)->GetSceneObject();
        // The listener notes the object's name, so the markers are named after their quests.
        marker->SetName(id);
        // The markers' own shapes are switched off so that just the spheres of radius 7 are hit.
        // The centres are about 5.4 apart, so each lies inside the other's sphere, and the first
        // hit alone would not settle which one is meant.
        for (const auto& shape : marker->GetComponentsInChildren<Collider>(true)) shape->SetEnabled(false);
        marker->AddComponent<SphereCollider>()->SetRadius(7);
    }
    const auto enabled = Get<WorldMapInputController>()->EnableInput();
    for (const char* id : {"front", "back"})
        EXPECT_EQ(Tap(MarkerOf(id)->GetTransform()->Position()), std::string("dungeon ") + id);
}

TEST_F(MapTapTest, CluesLeadToFreePlacesNearTheDungeonAndIntoItsCloud) {
    Bind<CloudPositionSearcher, DungeonCluePrepareInfoCreator, DungeonCandidateListCreator>();
    BindToNothing<ui::ITutorialTrigger>();
    const auto quest = AddDungeon("Q", Vector3{10, 0, 55});
    Start();
    quest->BiomeName = "elsewhere";  // no place near it has this biome
    // This asks for a place in the cloud in addition to the three on the water, which makes four
    // samples, with the cloud's at the end.
    quest->InCloud = true;
    const auto places = Get<DungeonCluePrepareInfoCreator>()->CreateDungeonCluePrepareInfo(*quest);
    const auto samples = places.PositionSamplingResults();
    ASSERT_EQ(samples.size(), 4u);
    using Slot = data::EnumPositionSlot;
    const Slot slots[] = {Slot::Center, Slot::Left, Slot::Right};
    for (size_t i = 0; i < 4; ++i) {
        // The cloud's sample is left out here, as there are just three slots to compare.
        if (i < 3) EXPECT_EQ(samples[i].PositionSlot, slots[i]);
        EXPECT_EQ(samples[i].IsCloud, i == 3);
        EXPECT_EQ(samples[i].AreaId, "A");
        // The capture id is the sample's index as text. Clues refer to their pictures by this id.
        EXPECT_EQ(samples[i].SampledPositions.at(0).PositionCaptureId, std::to_string(i));
    }

    // Pictures taken during the start are forgotten, so the count below is that of the candidates:
    // four places and two of the quest make 6.
    screens->pictures.clear();
    const auto list = Get<DungeonCandidateListCreator>()->CreateDungeonCandidates(*quest, places);
    EXPECT_EQ(screens->pictures.size(), 6u) << "of each place, and two of the quest";
    // Pins that were hidden for the pictures have to be shown again by now.
    EXPECT_EQ(screens->hiddenPins, 0);
    EXPECT_TRUE(list->MoveShareTexture());
    // The texture can be moved out once; after that the list has none left to give.
    EXPECT_FALSE(list->MoveShareTexture());

    data::Master<data::ClueMasterData>().SetAll(
        {{.Id = "trace", .ClueType = "Trace"}, {.Id = "land", .ClueType = "UnexploredLand"}});
    const auto clue = [](const char* id, const char* place) {
        return data::UserClue{
            .Id = id, .ClueId = id, .UserDungeon = data::UserDungeon(), .PositionCaptureId = place};
    };
    // The captures have ids 0 to 3, so "7" matches none of them, and "3" is named by two clues.
    // Two of the four clues come through.
    DungeonClueResult result({clue("trace", "2"), clue("land", "3"), clue("trace", "7"), clue("land", "3")},
                             {}, list, false);
    result.SetUpDungeonClueResultInfo();
    const auto& shown = result.DungeonClueResultInfos();
    ASSERT_EQ(shown.size(), 2u) << "the others have no picture";
    // The clue's own dungeon was empty, so the area must have been filled in from the sampled
    // place.
    EXPECT_EQ(shown[0].UserDungeon().WorldMapAreaId, "A");
    EXPECT_EQ(shown[1].PositionCaptureId(), "0");
    // The argument is an index into the results shown, where the clue that leads into the cloud
    // comes second.
    EXPECT_EQ(result.GetCloudPosition(1), places.OriginCloudPositionList().at(0));
}

}  // namespace
}  // namespace game::world
