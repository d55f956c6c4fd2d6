#include "platform/card/Card.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <link.h>

#include "platform/camera/Camera.h"
#include "platform/camera/RenderTarget.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Texture.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tests/support/TemporaryFolder.h"

// What the driver never gives back is no fault of the game's.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\nleak:mesa\nleak:libLLVM\n"; }

namespace platform {

namespace {

// Otherwise it is gone before its leaks are looked at, and they have no name.
void KeepDriverLoaded() {
    const auto keep = [](dl_phdr_info* library, size_t, void*) {
        const std::string name = library->dlpi_name;
        if (name.find("_dri.so") != std::string::npos || name.find("mesa") != std::string::npos)
            dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
        return 0;
    };
    dl_iterate_phdr(keep, nullptr);
}

// A window that nobody sees, drawn by a card that the processor plays.
class CardTest : public testing::Test {
protected:
    CardTest() {
        File::WriteAllBytes(_folder / "settings.json", BytesOf(R"({"display": {"renderer": "card"}})"));
        if (!Window::Open({"Test", 540, 960}) || !Card::Current()) ADD_FAILURE() << "OpenGL ES 3 is missing";
        KeepDriverLoaded();
        Texture::SetWaiting(true);
        Screen::SetSize(540, 960);
    }
    ~CardTest() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        SetTemplateDresser(nullptr);
        Window::Close();
        Screen::SetSize(1280, 720);
    }

    // Eyes see small areas, not pixels: the largest difference of their mean colours, from 0 to 255.
    static int Difference(const Bitmap& a, const Bitmap& b) {
        constexpr int c_block = 8;
        int largest = 0;
        for (int top = 0; top + c_block <= a.Height(); top += c_block) {
            for (int left = 0; left + c_block <= a.Width(); left += c_block) {
                int sums[4] = {};
                for (int i = 0; i < c_block * c_block; ++i) {
                    const int x = left + i % c_block, y = top + i / c_block;
                    for (int part = 0; part < 4; ++part)
                        sums[part] += int(a.Row(y)[x] >> 8 * part & 255) - int(b.Row(y)[x] >> 8 * part & 255);
                }
                for (const int sum : sums) largest = std::max(largest, std::abs(sum) / (c_block * c_block));
            }
        }
        return largest;
    }

    // What there is now, drawn in memory and on the card.
    static int DifferenceOfScene() {
        Bitmap inMemory(Screen::Width(), Screen::Height());
        const auto onCard = New<RenderTexture>(Screen::Width(), Screen::Height());
        ScenePicture::Draw(inMemory);
        ScenePicture::Draw(*onCard);
        return Difference(inMemory, onCard->Picture());
    }

    static int DifferenceOfThing(const char* address) {
        PlainLook::Install();
        const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetFieldOfView(40);
        camera->GetTransform()->SetPosition({0, 52, -13});
        camera->GetTransform()->SetEulerAngles({57, 0, 0});
        Instantiate(address);
        FrameLoop::RunFrames(3);
        return DifferenceOfScene();
    }

private:
    test::TemporaryFolder _folder;
    test::Environment _display{"SDL_VIDEODRIVER", "offscreen"};
    test::Environment _settings{"GAME_SETTINGS", _folder / "settings.json"};
};

constexpr int c_unseen = 3;
constexpr int c_unseenAtEdges = 12;  // a line one pixel beside another

}  // namespace

TEST_F(CardTest, ScreensLookAsInMemory) {
    PlainLook::Install();
    const auto canvas = Canvas::Create("Canvas");
    canvas->GetSceneObject()->AddComponent<CanvasScaler>()->SetReferenceResolution({1080, 1920});
    int count = 0;
    for (const auto& file : Directory::GetFiles("content/Samples/Screens", "*.json", false)) {
        const std::string name(Path::NameOnly(file));
        const auto screen = Instantiate("Samples/Screens/" + name, canvas->GetSceneObject());
        FrameLoop::RunFrames(3);
        EXPECT_LE(DifferenceOfScene(), c_unseen) << name;
        DestroyNow(screen);
        ++count;
    }
    EXPECT_GT(count, 20);
}

TEST_F(CardTest, AFightLooksAsInMemory) {
    EXPECT_LE(DifferenceOfThing("Samples/Things/fight"), c_unseenAtEdges);
}
TEST_F(CardTest, TheSeaLooksAsInMemory) {
    EXPECT_LE(DifferenceOfThing("Samples/Things/sea_map"), c_unseenAtEdges);
}

}  // namespace platform
