/*
 * Checks when a mesh graphic rebuilds its triangles and what its material's shader does to them.
 * Steps draws a row of numbered squares and counts its builds, and Seen turns a drawn picture into
 * a string with one sign for each of four places. Comparing that string with the count shows
 * whether a change led to new triangles or only to a new drawing.
 */
#include "platform/ui/MeshGraphic.h"

#include <gtest/gtest.h>

#include "platform/camera/Material.h"
#include "platform/camera/ScenePicture.h"
#include "platform/camera/Shader.h"
#include "platform/draw/Bitmap.h"
#include "platform/scene/EngineScene.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

// Steps of a hundred units beside each other, numbered for the shader.
class Steps final : public MeshGraphic {
public:
    int count = 2;
    int builds = 0;
    bool wasRebuilding = false;

protected:
    void BuildMesh(MeshBuilder& mesh) override {
        ++builds;
        wasRebuilding = Canvas::IsRebuilding();
        for (int i = 0; i < count; ++i) {
            MeshVertex corners[4];
            // Steps start at the rectangle's left edge; at a width of 400 around a central pivot
            // that is -200, -100, 0 and 100.
            const Vector2 least{GetRectangle()->Area().x + 100.0f * i, -50};
            const Vector2 places[] = {{0, 0}, {0, 100}, {100, 100}, {100, 0}};
            for (int k = 0; k < 4; ++k) {
                corners[k].position = least + places[k];
                corners[k].color = GetColor();
                corners[k].extra.x = float(i);
            }
            mesh.AddQuad(corners);
        }
    }
};

const Shader s_firstSteps{"Test/FirstSteps", [](const Material& material, MeshVertex& corner) {
                              // Transparent corners hide a step. A length of 1 leaves step 0
                              // alone, and before the length is set no step shows.
                              if (corner.extra.x >= material.GetFloat("_Length")) corner.color.a = 0;
                          }};

class MeshGraphicTest : public testing::Test {
protected:
    ~MeshGraphicTest() override { EngineScene::EndAll(); }

    // Which of the steps are seen, from the left.
    std::string Seen() {
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::Draw(picture);
        std::string seen;
        // The rectangle covers 440 to 840, so 490, 590, 690 and 790 are the middles of its four
        // places.
        for (int x = 490; x < 800; x += 100) seen += picture.At(x, 360).g > 0.5f ? '#' : '.';
        return seen;
    }

    Ptr<Canvas> canvas = Canvas::Create("Canvas");
    // Uses the canvas, so it has to be declared after it.
    Ptr<Steps> steps = [this] {
        const auto made = SceneObject::Create("Steps", canvas->GetSceneObject())->AddComponent<Steps>();
        made->GetRectangle()->SetSizeDelta({400, 100});
        made->SetColor(Color::Green);
        return made;
    }();
};

}  // namespace

TEST_F(MeshGraphicTest, ItsTrianglesAreKeptUntilSomethingChanges) {
    EXPECT_EQ(Seen(), "##..");
    EXPECT_TRUE(steps->wasRebuilding);
    EXPECT_FALSE(Canvas::IsRebuilding());
    steps->count = 3;
    // The new count alone triggers no build; MarkMeshDirty does.
    EXPECT_EQ(Seen(), "##..");
    steps->MarkMeshDirty();
    EXPECT_EQ(Seen(), "###.");
    steps->GetRectangle()->SetAnchoredPosition({100, 0});
    EXPECT_EQ(Seen(), ".###");
    EXPECT_EQ(steps->builds, 2) << "moving changes no triangle";
    steps->SetColor(Color::Red);
    EXPECT_EQ(Seen(), "....");
    steps->GetRectangle()->SetWidth(200);
    // Drawing brings about the rebuild, so the count is read after it. The builds are the first,
    // the dirty mark, the colour and the width.
    Seen();
    EXPECT_EQ(steps->builds, 4);
}

TEST_F(MeshGraphicTest, TheShaderOfItsMaterialReachesEveryCorner) {
    auto material = New<Material>("Test/FirstSteps");
    steps->SetMaterial(material);
    EXPECT_EQ(Seen(), "....");
    material->SetFloat("_Length", 1);
    EXPECT_EQ(Seen(), "#...");
    // The shader works on finished triangles, so material changes need no new build.
    EXPECT_EQ(steps->builds, 1);
    EXPECT_EQ(Shader::Find("Test/Unknown"), nullptr);
}

TEST(MeshBuilder, RefusesCornersThatItDoesNotHave) {
    MeshBuilder mesh;
    mesh.AddVertex({});
    EXPECT_THROW(mesh.AddTriangle(0, 0, 1), ArgumentOutOfRangeException);
}

}  // namespace platform
