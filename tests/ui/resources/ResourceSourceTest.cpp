#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/async/ExceptionHelper.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"
#include "tests/ui/ContentStage.h"
#include "ui/common/ElementColors.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/resources/RemoteResourceSource.h"
#include "ui/resources/RenderTextureMisc.h"

namespace game::ui {
namespace {

using ::test::Await;
using ::test::FailureOf;

struct Reports final : Object, Implements<ICrashReportCenter> {
    void Log(const std::string& message) override { text += message; }
    void LogException(const std::exception_ptr&) override {}
    std::string text;
};

// Keeps loads waiting until it is told to go on, and then fails those of one address.
class Gate final : public Object, public Implements<IContentLocator, IContentProvider> {
public:
    const std::string& LocatorId() const override { return _id; }
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const override {
        if (key != address) return {};
        return {std::make_shared<ContentLocation>(ContentLocation{key, key, "Gate", type, {}, {}})};
    }
    Task<Ref<Object>> Provide(ContentLocationRef, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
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
        source->Dispose();
        CrashReporter::Dispose();
        Catalogs::Remove(*gate);
        Catalogs::SetProvider("Gate", nullptr);
    }
    void WriteThings(const std::vector<std::string>& addresses) {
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
    EXPECT_FALSE(source->GetSearchQuestPrefab(true, EnumElementType::Green));
    EXPECT_THROW(source->GetDioramaBasePrefab(EnumElementType::Green), Exception);
    Await(source->Load(CancellationToken()));

    EXPECT_EQ(source->GetSearchQuestPrefab(true, EnumElementType::Green)->Name(), "Wor_QuestBaseS_Green");
    EXPECT_EQ(source->GetSearchQuestPrefab(false, EnumElementType::Green)->Name(), "Wor_QuestBaseL_Green");
    EXPECT_FALSE(source->GetSearchQuestPrefab(true, EnumElementType::Unknown));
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

    Await(LoadBattle({"Drm_Lost", "Drm_Mine"}));
    reports->text.clear();
    EXPECT_TRUE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->ValidateBattleResource());
    EXPECT_EQ(reports->text,
              "Not found BattleResource For RemoteResourceSource.\nPrefabs/Dioramas/Drm_Lost\n");
}

TEST_F(ResourceSources, ALoadThatFailsStillEndsTheWait) {
    WriteBattle();
    gate->address = "Prefabs/Dioramas/Drm_Torn";
    gate->isOpen = gate->fails = true;
    Await(LoadBattle({"Drm_Torn"}));
    EXPECT_TRUE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->ValidateBattleResource());
    EXPECT_NE(reports->text.find("Drm_Torn"), std::string::npos);
}

TEST_F(ResourceSources, WhatArrivesAfterTheUnloadIsNotKept) {
    WriteBattle();
    gate->address = "Prefabs/Dioramas/Drm_Late";
    auto load = LoadBattle({"Drm_Late"});
    ::test::RunFramesUntil([&] { return source->GetBattleCameraPrefab() != nullptr; });
    source->Unload();
    gate->isOpen = true;
    FailureOf(load);
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(source->IsBattleLoadFinished());
    EXPECT_FALSE(source->GetDioramaPrefab("Drm_Late"));
    EXPECT_TRUE(source->ValidateBattleResource());
}

TEST_F(ResourceSources, LayoutsOfTheScreensAreThereAfterTheirLoad) {
    WriteThings({"Prefabs/UI/OutGame/Title/UI_Layout_Splash", "Prefabs/UI/Common/UI_Layout_CmnHeader",
                 "Other/Thing"});
    const auto layouts = New<LocalResourceSource>();
    EXPECT_FALSE(layouts->GetUISplash());
    Await(layouts->LoadForTitle({}));
    EXPECT_TRUE(layouts->GetUISplash());
    Await(layouts->LoadForTitle({}));
    EXPECT_TRUE(layouts->GetUISplash());
    EXPECT_FALSE(layouts->GetUICommonHeader());

    const auto& thing = DescribedType<SceneObject>();
    Await(layouts->LoadResource(thing, "Prefabs/UI/Common/UI_Layout_CmnHeader", {}));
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
    Await(source->LoadVignette(nullptr, {&cub}, {&lamp}, {}));
    EXPECT_FALSE(source->GetDioramaPrefab("Drm_Pier"));
    Await(source->LoadVignette(&pier, {nullptr, &cub}, {&lamp, nullptr}, {}));
    EXPECT_TRUE(source->GetDioramaPrefab("Drm_Pier"));
}

struct ContentOfTheGame : ContentStage {
    ContentOfTheGame() : ContentStage("content") {}
};

TEST_F(ContentOfTheGame, HasWhatEveryBattleAndDioramaNeeds) {
    const auto source = New<RemoteResourceSource>();
    Await(source->Load({}, {}, {}, {}));
    EXPECT_TRUE(source->ValidateBattleResource());
    EXPECT_TRUE(source->GetDioramaCmnBasePrefab());
    for (int i = 0; i <= static_cast<int>(EnumElementType::Max); ++i)
        EXPECT_TRUE(source->GetDioramaBasePrefab(static_cast<EnumElementType>(i))) << i;
    source->Dispose();
}

TEST(SharedTexture, IsOneForAllScreens) {
    EXPECT_EQ(RenderTextureMisc::UIRT()->Width(), 640);
    EXPECT_EQ(RenderTextureMisc::UIRT(), RenderTextureMisc::UIRT());
}

}  // namespace
}  // namespace game::ui
