#include <gtest/gtest.h>

#include "platform/camera/Renderer.h"
#include "platform/content/Catalogs.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/look/LayoutFile.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/physics/Collider.h"
#include "platform/record/Value.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "tests/support/HeardLog.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

using ::test::Environment;
using ::test::TemporaryFolder;

class Torch final : public Component {
public:
    Serialized<ParticleSystem> flame{"flame"};
    Serialized<std::vector<Renderer>> parts{"parts"};
};
const Template<Torch> s_torch{"Things/torch"};

class Things : public testing::Test {
protected:
    Things() {
        PlainLook::Install();
        Log::SetHandler(_log);
    }
    ~Things() override {
        EngineScene::EndAll();
        SetTemplateDresser(nullptr);
        Log::SetHandler(nullptr);
    }
    void Write(const std::string& path, const std::string& text) {
        Directory::Create(std::string(Path::Folder(_content / path)));
        File::WriteAllBytes(_content / path, BytesOf(text));
    }

    std::string warnings;

private:
    TemporaryFolder _content;
    Environment _contentFolder{"GAME_CONTENT_FOLDER", _content.Path()};
    Ref<ILogHandler> _log = New<::test::HeardLog>(warnings);
};

TEST_F(Things, AFileAloneIsAThingWhoseColoursAndPartsItsUserReplaces) {
    Write("Things/hat.json", R"({"shape": {"kind": "Cone", "color": "$trim"}, "with": {"trim": "#0000ff"}})");
    Write("Things/doll.json", R"({"children": [
        {"name": "Body", "shape": {"color": "$cloth", "kind": "Sphere", "glow": 0.5}, "at": {"position": [0, 1, 0]}},
        {"name": "Hat", "at": {"position": [0, 2, 0], "scale": [2, 2, 2]}, "like": "$hat"}],
        "with": {"cloth": "#ff0000", "hat": "Things/hat"}})");
    Write("Things/green_doll.json",
          R"({"like": "Things/doll", "with": {"cloth": "#00ff00", "trim": "#ffff00"},
        "children": [{"name": "Body", "at": {"rotation": [0, 90, 0]}}, {"name": "Bell"}]})");
    const auto doll = Instantiate("Things/green_doll");
    ASSERT_TRUE(doll);
    EXPECT_EQ(warnings, "");
    EXPECT_EQ(doll->Name(), "green_doll");
    EXPECT_EQ(doll->ChildCount(), 3u) << "a child with a known name is the part's own";
    const auto body = doll->Find("Body"), hat = doll->Find("Hat");
    EXPECT_EQ(body->GetComponent<Renderer>()->GetColor(), Color::Green);
    EXPECT_EQ(body->GetComponent<Renderer>()->Shape(), PlainShape::Sphere);
    EXPECT_EQ(body->GetTransform()->LocalPosition(), Vector3::Up) << "what isn't named stays";
    EXPECT_EQ(hat->GetComponent<Renderer>()->GetColor(), Color(1, 1, 0));
    EXPECT_EQ(hat->GetTransform()->LocalScale(), Vector3::One * 2);
    EXPECT_FALSE(Instantiate("Things/nothing"));
}

TEST_F(Things, ComponentsStandSideBySideAndFieldsFindThem) {
    Write("Things/torch.json", R"({
        "values": {"flame": "", "parts": ["Pole", "Pole/Knob"], "ParticleSystem.shape": "Box", "Renderer.shape": "Cone"},
        "components": ["ParticleSystem", "Renderer", "BoxCollider", "BoxCollider"],
        "children": [{"name": "Pole", "shape": {"kind": "Cylinder"}, "children": [{"name": "Knob", "shape": {"kind": "Sphere"}}]}]})");
    const auto torch = Instantiate("Things/torch");
    ASSERT_TRUE(torch);
    EXPECT_EQ(warnings, "");
    const auto fields = torch->GetComponent<Torch>();
    EXPECT_EQ(fields->flame, torch->GetComponent<ParticleSystem>());
    ASSERT_EQ(fields->parts.size(), 2u);
    EXPECT_EQ(fields->parts[1]->Shape(), PlainShape::Sphere);
    EXPECT_EQ(torch->GetComponents<BoxCollider>().size(), 2u);
    EXPECT_EQ(torch->GetComponent<Renderer>()->Shape(), PlainShape::Cone);
}

// The value that a field has by itself is never the one that the file sets.
TEST_F(Things, EveryValueOfAParticleSystemStandsInAFile) {
    const auto object = SceneObject::Create("Smoke");
    const auto system = object->AddComponent<ParticleSystem>();
    int count = 0;
    for (auto* member = system->FirstMember(); member; member = member->Next()) {
        if (member->Kind() != MemberKind::Serialized) continue;
        auto& field = static_cast<SerializedField&>(*member);
        const std::string name(field.Name());
        const char* value = &field.ValueType() == &TypeOf<bool>()      ? "true"
                            : &field.ValueType() == &TypeOf<Vector2>() ? "[3, 4]"
                            : &field.ValueType() == &TypeOf<Vector3>() ? "[3, 4, 5]"
                            : &field.ValueType() == &TypeOf<Color>()   ? "\"#102030\""
                            : &field.ValueType() == &TypeOf<Curve>()   ? R"([{"time": 0, "value": 2}])"
                            : name == "bursts"                         ? R"([{"time": 1, "count": 3}])"
                            : field.Form().enumeration                 ? "\"Box\""
                                                                       : "7";
        ApplyLayout("{\"values\": {\"" + name + "\": " + value + "}}", "smoke.json", *object);
        ++count;
    }
    EXPECT_EQ(warnings, "");
    EXPECT_GT(count, 20);
    EXPECT_EQ(system->Duration(), 7);
    EXPECT_EQ(system->ShapeScale(), Vector3(3, 4, 5));
    EXPECT_EQ(system->Bursts().at(0).count, 3);
}

TEST_F(Things, MistakesAreNamedAndThingsThatContainThemselvesEnd) {
    Write("Things/echo.json", R"({"children": [{"like": "Things/echo"}]})");
    EXPECT_TRUE(Instantiate("Things/echo"));
    EXPECT_NE(warnings.find("is like itself"), std::string::npos) << warnings;
    const std::pair<const char*, const char*> cases[] = {
        {R"({"like": "Things/gone"})", "no part \"Things/gone\""},
        {R"({"shape": {"kind": "Turned", "profile": [[1, 1]]}})", "two points"},
        {R"({"shape": {"kind": "Sawn"}})", "three points"},
        {R"({"shape": {"kind": "Ball"}})", "no shape is called \"Ball\""},
        {R"({"components": ["Parrot"]})", "no component is called \"Parrot\""},
        {R"({"components": ["Texture"]})", "Texture"},
    };
    for (const auto& [text, mention] : cases) {
        warnings.clear();
        ApplyLayout(text, "thing.json", *SceneObject::Create("Thing"));
        EXPECT_NE(warnings.find(mention), std::string::npos) << text << "\n" << warnings;
    }
}

TEST_F(Things, AreAssetsLikeTemplates) {
    Write("Things/stone.json", R"({"shape": {"kind": "Block"}})");
    Catalogs::Add(New<FolderLocator>(Folders::Content(), "Test"));
    const auto stone = Catalogs::Load(TypeOf<SceneObject>(), "Things/stone").GetResult();
    ASSERT_TRUE(stone);
    const auto copy = Clone(*Cast<SceneObject>(stone));
    EXPECT_EQ(copy->GetComponent<Renderer>()->Shape(), PlainShape::Block);
    EXPECT_FALSE(Catalogs::Load(TypeOf<SceneObject>(), "Things/rock").GetResult());
    for (const auto& locator : std::vector(Catalogs::Locators())) Catalogs::Remove(*locator);
}

}  // namespace
}  // namespace platform
