/*
 * Checks how often FontController drops the letters that the default font has drawn. The fixture
 * brings up a resource manager over the content folder, through a subclass that supplies the
 * catalog bridge, and runs frames by hand until its tasks end. The test counts on those frames
 * too, as the controller limits its resets by them.
 */
#include "assets/font/FontController.h"

#include <gtest/gtest.h>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/loader/ResourceManager.h"
#include "platform/content/Catalogs.h"
#include "platform/draw/Font.h"
#include "platform/template/Template.h"

namespace game::assets {
namespace {

class FontResourceManager : public ResourceManager {
protected:
    Task<Ref<IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
const ComponentType<FontResourceManager> s_manager;

class Fonts : public testing::Test {
protected:
    void SetUp() override {
        _locator = New<FolderLocator>("content");
        Catalogs::Add(_locator);
        SingletonHelper::SetupDerivedGO<FontResourceManager, ResourceManager>();
        Finish(ResourceManager::GetInstance()->SetupAddressable());
    }
    void TearDown() override {
        ResourceManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Catalogs::Remove(*_locator);
    }
    template <class T>
    static void Finish(Task<T> task) {
        // Gives up after 50 frames, so a task that hangs fails the test and does not block it.
        for (int i = 0; i < 50 && !task.IsCompleted(); ++i) FrameLoop::RunFrame(0.01f);
        EXPECT_TRUE(task.IsSucceeded());
    }
    Ref<FolderLocator> _locator;
};

TEST_F(Fonts, ForgetTheirLettersAtMostOnceInThirtyFrames) {
    const auto controller = New<FontController>();
    Finish(controller->LoadFontsAsync({}));
    const auto font = Font::Default();
    const auto isKept = [&] { return font->GetCharacter(U'\u732b', 20).has_value(); };
    const auto draw = [&] { font->RequestCharacters("\u732b", 20); };

    draw();
    ASSERT_TRUE(isKept());
    controller->Reset();
    EXPECT_FALSE(isKept());
    draw();
    // No frame has run since the last reset, so this one must leave the letter.
    controller->Reset();
    EXPECT_TRUE(isKept());
    // 31 frames pass the limit of thirty, so TryReset forgets the letter again.
    for (int i = 0; i < 31; ++i) FrameLoop::RunFrame(0.01f);
    Finish(controller->TryReset({}));
    EXPECT_FALSE(isKept());
}

}  // namespace
}  // namespace game::assets
