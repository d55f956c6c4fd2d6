/*
 * Checks how the resource sources load assets, hand them out and let go of them. The fixture hooks
 * a reporter into CrashReporter and a Gate into Catalogs, so a test can read what validation
 * complains about and can hold back or fail one address. The tests on it write small files, run a
 * load to its end and ask the getters; some then unload and let frames pass until the assets are
 * gone. The pointers that the getters return don't keep an asset alive, the source does. At the
 * end come a map pin, the game's own content and a shared texture.
 */
#include "assets/loader/ResourceLoader.h"
#include "data/master/CharacterAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/master/PictureBookAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/core/TimeEx.h"
#include "platform/camera/Material.h"
#include "platform/camera/Renderer.h"
#include "platform/container/Container.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"
#include "tests/ui/ContentStage.h"
#include "ui/common/ElementColors.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/resources/RemoteResourceSource.h"
#include "ui/resources/RenderTextureMisc.h"
#include "ui/resources/TapPin.h"

namespace game::ui {
namespace {

using ::test::Await;
using ::test::FailureOf;

struct Reports final : Object, Implements<ICrashReportCenter> {
    // Messages are strung together without a break, so a test that compares the whole text clears
    // it first.
    void Log(const std::string& message) override { text += message; }
    void LogException(const std::exception_ptr&) override {}
    std::string text;
};

// Keeps loads waiting until it is told to go on, and then fails those of one address.
class Gate final : public Object, public Implements<IContentLocator, IContentProvider> {
public:
    const std::string& LocatorId() const override { return _id; }
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const override {
        // Other keys get an empty answer and are left to the other locators.
        if (key != address) return {};
        // The name matches the one that the fixture gives to SetProvider, which is how the load
        // gets to Provide.
        return {std::make_shared<ContentLocation>(ContentLocation{key, key, "Gate", type, {}, {}})};
    }
    Task<Ref<Object>> Provide(ContentLocationRef, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
        // The test decides when the load goes on by opening the gate. Whether it fails is read
        // after the wait, so that can still be changed until then.
        co_await wait::Until([this] { return isOpen; });
        if (fails) throw IOException("torn");
        co_return SceneObject::CreateInactive("Late")->TakeOut();
    }
    std::string address;
    bool isOpen = false, fails = false;

private:
    std::string _id = "Gate";
};

class ResourceSources : public ContentStage {
protected:
    ResourceSources() : source(New<RemoteResourceSource>()), reports(New<Reports>()), gate(New<Gate>()) {
        CrashReporter::Initialize(reports);
        Catalogs::Add(gate);
        Catalogs::SetProvider("Gate", gate);
    }
    ~ResourceSources() override {
        // The source lets go first, while the reporter and the gate are still in place. The
        // catalogs must drop the gate before the fixture's members are destroyed.
        source->Dispose();
        CrashReporter::Dispose();
        Catalogs::Remove(*gate);
        Catalogs::SetProvider("Gate", nullptr);
    }
    void WriteThings(const std::vector<std::string>& addresses) {
        // An empty object is enough for a file to load.
        for (const auto& address : addresses) Write(address + ".json", "{}");
    }
    // Everything that a battle without a party needs.
    void WriteBattle() {
        WriteThings({"Prefabs/Camera/BattleCamera", "Data/CameraAnimationList_InGame",
                     "Prefabs/Battle/SpecialSkillCutIn"});
        for (const char* name :
             {"Point_000", "Ring_000", "Ring_001", "Rectangle_000", "Rectangle_001", "Fan_000"})
            WriteThings({std::string("Prefabs/Effects/InGame/Eff_Skill_Range") + name + "_CMN"});
    }
    // The task is handed back unawaited, so a test can step in while the load is running.
    Task<> LoadBattle(std::vector<std::string> dioramas = {}) {
        return source->Load({}, std::move(dioramas), {}, {});
    }

    Ref<RemoteResourceSource> source;
    Ref<Reports> reports;
    Ref<Gate> gate;
};

TEST_F(ResourceSources, TheWorldMapFindsWhatItsLoadHolds) {
    WriteThings({"Prefabs/World/Wor_QuestBaseS_Green", "Prefabs/World/Wor_QuestBaseL_Green",
                 "Prefabs/World/Wor_ShipNormal_Purple", "Prefabs/Dioramas/Drm_Green_0000",
                 "Prefabs/Dioramas/Drm_Board_010001"});
    // Before a load, a quest prefab that isn't there is null, but a diorama base that isn't there
    // throws.
    EXPECT_FALSE(source->GetSearchQuestPrefab(true, EnumElementType::Green));
    EXPECT_THROW(source->GetDioramaBasePrefab(EnumElementType::Green), Exception);
    // Most elements have no files here, and the load ends all the same.
    Await(source->Load(CancellationToken()));

    EXPECT_EQ(source->GetSearchQuestPrefab(true, EnumElementType::Green)->Name(), "Wor_QuestBaseS_Green");
    EXPECT_EQ(source->GetSearchQuestPrefab(false, EnumElementType::Green)->Name(), "Wor_QuestBaseL_Green");
    EXPECT_FALSE(source->GetSearchQuestPrefab(true, EnumElementType::Unknown));
    // The purple ship is the one ship written above, so Max must lead to it.
    EXPECT_TRUE(source->GetShipRes(EnumElementType::Max));
    EXPECT_TRUE(source->GetDioramaBasePrefab(EnumElementType::Green));
    EXPECT_TRUE(source->GetDioramaPrefab("Drm_Board_010001"));
    EXPECT_THROW(source->GetDioramaCmnBasePrefab(), Exception);

    const auto ship = source->GetShipRes(EnumElementType::Max);
    source->Dispose();
    FrameLoop::RunFrames(3);
    EXPECT_FALSE(ship) << "nobody holds it any more";
    EXPECT_FALSE(source->GetShipRes(EnumElementType::Max));
}

TEST_F(ResourceSources, ABattleIsWholeOrRefusedWithWhatItLacks) {
    WriteBattle();
    WriteThings({"Prefabs/Dioramas/Drm_Mine"});
    // Nothing has been asked for yet, so nothing is lacking.
    EXPECT_TRUE(source->ValidateBattleResource());
    Await(LoadBattle({"Drm_Mine"}));
    EXPECT_TRUE(source->IsBattleLoadFinished());
    EXPECT_TRUE(source->ValidateBattleResource()) << reports->text;
    EXPECT_TRUE(source->GetCameraAnimationListSetting());
    const auto camera = source->GetBattleCameraPrefab(), diorama = source->GetDioramaPrefab("Drm_Mine");
    EXPECT_TRUE(camera && diorama);
    source->Unload();
    FrameLoop::RunFrames(3);
    EXPECT_FALSE(camera || diorama) << "nobody holds them any more";
    EXPECT_FALSE(source->IsBattleLoadFinished());

    // A missing diorama doesn't stop the load: it counts as finished, and only validation tells
    // that something is lacking. The report has a heading and then the missing path; Drm_Mine was
    // found and isn't in it.
    Await(LoadBattle({"Drm_Lost", "Drm_Mine"}));
    // Drops whatever was logged up to here, so that the comparison is with the text of this
    // validation alone.
    reports->text.clear();
    EXPECT_TRUE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->ValidateBattleResource());
    EXPECT_EQ(reports->text,
              "Not found BattleResource For RemoteResourceSource.\nPrefabs/Dioramas/Drm_Lost\n");
}

TEST_F(ResourceSources, ALoadThatFailsStillEndsTheWait) {
    WriteBattle();
    gate->address = "Prefabs/Dioramas/Drm_Torn";
    // Open from the start, so the load fails without being held. Load ends normally even so, and
    // the failure shows in the validation and its report.
    gate->isOpen = gate->fails = true;
    Await(LoadBattle({"Drm_Torn"}));
    EXPECT_TRUE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->ValidateBattleResource());
    EXPECT_NE(reports->text.find("Drm_Torn"), std::string::npos);
}

TEST_F(ResourceSources, WhatArrivesAfterTheUnloadIsNotKept) {
    WriteBattle();
    gate->address = "Prefabs/Dioramas/Drm_Late";
    // The load stops at the gate while the camera has already arrived, so the unload below comes
    // in the middle of it.
    auto load = LoadBattle({"Drm_Late"});
    ::test::RunFramesUntil([&] { return source->GetBattleCameraPrefab() != nullptr; });
    source->Unload();
    gate->isOpen = true;
    // Sees the load through to its end, which is expected to be a failure; the kind of failure
    // isn't checked.
    FailureOf(load);
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->GetDioramaPrefab("Drm_Late"));
    // After the unload nothing counts as needed any more, so validation passes as it does before a
    // first load.
    EXPECT_TRUE(source->ValidateBattleResource());
}

TEST_F(ResourceSources, LayoutsOfTheScreensAreThereAfterTheirLoad) {
    WriteThings({"Prefabs/UI/OutGame/Title/UI_Layout_Splash", "Prefabs/UI/Common/UI_Layout_CmnHeader",
                 "Other/Thing"});
    const auto layouts = New<LocalResourceSource>();
    EXPECT_FALSE(layouts->GetUISplash());
    Await(layouts->LoadForTitle({}));
    EXPECT_TRUE(layouts->GetUISplash());
    // A second load for the same screen must leave the layout in place.
    Await(layouts->LoadForTitle({}));
    EXPECT_TRUE(layouts->GetUISplash());
    // Its file exists, but the load for the title doesn't include it.
    EXPECT_FALSE(layouts->GetUICommonHeader());

    const auto& thing = DescribedType<SceneObject>();
    Await(layouts->LoadResource(thing, "Prefabs/UI/Common/UI_Layout_CmnHeader", {}));
    // This load ends without an error, but the source doesn't keep what lies under that path, so
    // the getter below gives null.
    Await(layouts->LoadResource(thing, "Other/Thing", {}));
    EXPECT_TRUE(layouts->GetUICommonHeader());
    EXPECT_FALSE(layouts->GetResource<Sprite>("Prefabs/UI/Common/UI_Layout_CmnHeader")) << "another kind";
    EXPECT_FALSE(layouts->GetResource<SceneObject>("Other/Thing"));
}

TEST_F(ResourceSources, AVignetteIsLoadedWithItsFigures) {
    WriteThings({"Prefabs/Dioramas/Drm_Pier", "Prefabs/Characters/Cub", "Prefabs/Objects/Lamp"});
    data::Diorama pier;
    pier.PrefabName = "Drm_Pier";
    data::Character cub;
    cub.ModelName = "Cub";
    data::Ornament lamp;
    lamp.ModelName = "Lamp";
    // The rows are passed by address and must outlive the load, so each load is awaited while they
    // are in scope. With no diorama, only the figures are asked for.
    Await(source->LoadVignette(nullptr, {&cub}, {&lamp}, {}));
    EXPECT_FALSE(source->GetDioramaPrefab("Drm_Pier"));
    // Null figures among the others are skipped.
    Await(source->LoadVignette(&pier, {nullptr, &cub}, {&lamp, nullptr}, {}));
    EXPECT_TRUE(source->GetDioramaPrefab("Drm_Pier"));
}

TEST_F(ResourceSources, TheBookHoldsTheIconOfEverybodyInIt) {
    using namespace data;
    // Comes before the tables are filled; Destroy at the end takes the data away again for later
    // tests.
    MasterDataManager::GetInstance();
    Character cub;
    cub.CharacterId = "cub";
    cub.ModelName = "Cub";
    Master<CharacterMasterData>().SetAll({cub});
    Ornament lamp;
    lamp.OrnamentId = "lamp";
    lamp.ModelName = "Lamp";
    Master<OrnamentMasterData>().SetAll({lamp});
    PictureBook book;
    book.Id = "pier";
    Master<PictureBookMasterData>().SetAll({book});
    PictureBookVignette day, night;
    day.Id = "day";
    night.Id = "night";
    day.PictureBookId = night.PictureBookId = "pier";
    Master<PictureBookVignetteMasterData>().SetAll({day, night});
    std::vector<PictureBookVignetteItem> items;
    // The cub is in both vignettes and "nobody" has no character row, so the load meets a
    // duplicate and an id that leads nowhere.
    for (const auto& [id, vignette, type, who] :
         {std::tuple{"1", "day", EnumVignetteItemType::Character, "cub"},
          {"2", "night", EnumVignetteItemType::Character, "cub"},
          {"3", "night", EnumVignetteItemType::Character, "nobody"},
          {"4", "night", EnumVignetteItemType::Ornament, "lamp"}}) {
        auto& item = items.emplace_back();
        item.Id = id;
        item.PictureBookVignetteId = vignette;
        item.VignetteItemType = type;
        item.VignetteItemId = who;
    }
    Master<PictureBookVignetteItemMasterData>().SetAll(items);
    const auto container = New<Container>("Test");
    container->Bind<MstPictureBooks>().Single();
    container->Bind<MstPictureBookVignettes>().Single();
    container->Bind<MstPictureBookVignetteItems>().Single();
    container->Bind<MstCharacters>().Single();
    container->Bind<MstOrnaments>().Single();
    // Made by the container, so that it can receive the five accessors bound above. The fixture's
    // own source is made with New and has none of these bindings.
    const auto book_ = container->Make<RemoteResourceSource>();

    // The file name is the ModelName, with one folder for characters and another for ornaments.
    for (const char* icon : {"Image/CharacterIcon/Cub", "Image/PartsIcon/Lamp"})
        Write(
            std::string(icon) + ".svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8" viewBox="0 0 8 8"><circle cx="4" cy="4" r="4" fill="#ff0000"/></svg>)");
    Await(book_->LoadIcons({}));
    std::vector<Ptr<Sprite>> icons;
    // The brackets name the sprite inside the file. What the loader returns here is a temporary,
    // so through the frames that follow it is the book that keeps the icons alive.
    for (const char* icon : {"Image/CharacterIcon/Cub[Cub]", "Image/PartsIcon/Lamp[Lamp]"})
        icons.push_back(Await(assets::ResourceLoader::GetAsset<Sprite>(icon))
                            ->GetOriginal(assets::HolderCollectionType::NoCollection));
    FrameLoop::RunFrames(5);
    EXPECT_TRUE(icons[0] && icons[1]) << "the book holds them";
    book_->Dispose();
    FrameLoop::RunFrames(3);
    EXPECT_FALSE(icons[0] || icons[1]);
    MasterDataManager::Destroy();
}

TEST_F(ResourceSources, APinHasTheColoursOfItsQuest) {
    // Two rows for Red test which one counts, and Blue has none. The animator and the renderer are
    // both found on the child named Look.
    Write("pin.json", R"({"components": ["TapPin"], "values": {"animator": "Look", "meshRenderer": "Look",
        "materialInfos": [{"ElementType": "Red", "Biome": "#ff0000", "Frame": "#000000"},
                          {"ElementType": "Red", "Biome": "#00ff00", "Frame": "#000000"}]},
        "children": [{"name": "Look", "shape": {"kind": "Box", "color": "#ffffff"},
            "animator": {"layers": [{"states": [{"name": "Wor_QuestBase_WorldAppear00", "clip": {"length": 0.5}},
                                                {"name": "Idle", "clip": {"length": 9}}]}]}}]})");
    TimeEx::SetGameTimeFunc([] { return false; });
    const auto map = SceneObject::Create("Map"), plain = SceneObject::Create("Plain");
    // Null comes back without an object, and also for an object that has no TapPin.
    EXPECT_FALSE(TapPin::Create(map, nullptr));
    EXPECT_FALSE(TapPin::Create(map, plain));
    const auto pin = TapPin::Create(map, Instantiate("pin"));
    ASSERT_TRUE(pin);
    const auto look = pin->GetSceneObject()->GetComponentInChildren<Renderer>(true);
    pin->SetElementMaterial(EnumElementType::Red);
    ASSERT_EQ(look->SharedMaterials().size(), 2u);
    EXPECT_EQ(look->SharedMaterials()[0]->GetColor("_BaseColor"), Color(1, 0, 0)) << "the first row counts";
    // Blue has no row, so both slots are emptied instead of keeping the red materials.
    pin->SetElementMaterial(EnumElementType::Blue);
    EXPECT_FALSE(look->SharedMaterials()[0] || look->SharedMaterials()[1]);

    const auto appear = pin->PlayAppear();
    // The clip lasts 0.5, so a step of 0.05 can't finish it.
    FrameLoop::RunFrame(0.05f);
    EXPECT_FALSE(appear.IsCompleted());
    Await(appear);
    const auto lost = pin->PlayAppear();
    // The pin goes while its animation runs, and the task must then end in a failure instead of
    // waiting for good.
    DestroyNow(pin->GetSceneObject());
    FailureOf(lost);
    // The function set above is global, so it is put back for later tests.
    TimeEx::SetGameTimeFunc();
}

struct ContentOfTheGame : ContentStage {
    // Uses the content folder instead of files that a test writes.
    ContentOfTheGame() : ContentStage("content") {}
};

TEST_F(ContentOfTheGame, HasWhatEveryBattleAndDioramaNeeds) {
    const auto source = New<RemoteResourceSource>();
    // Empty arguments leave just what a battle needs without a party or dioramas of its own.
    Await(source->Load({}, {}, {}, {}));
    EXPECT_TRUE(source->ValidateBattleResource());
    EXPECT_TRUE(source->GetDioramaCmnBasePrefab());
    // Max is included, since it is passed as an element in its own right, as in the ship lookup
    // above.
    for (int i = 0; i <= static_cast<int>(EnumElementType::Max); ++i)
        EXPECT_TRUE(source->GetDioramaBasePrefab(static_cast<EnumElementType>(i))) << i;
    source->Dispose();
}

TEST(SharedTexture, IsOneForAllScreens) {
    EXPECT_EQ(RenderTextureMisc::UIRT()->Width(), 640);
    // Two calls give the same texture, so whatever one screen draws into it is there for the
    // others too.
    EXPECT_EQ(RenderTextureMisc::UIRT(), RenderTextureMisc::UIRT());
}

}  // namespace
}  // namespace game::ui
