#pragma once

#include <gtest/gtest.h>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/loader/ResourceManager.h"
#include "platform/content/Catalogs.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "tests/support/ErrorWatch.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::ui {

class ContentStageManager final : public assets::ResourceManager {
protected:
    Task<Ref<assets::IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<assets::AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
inline const ComponentType<ContentStageManager> s_contentStageManager;

// Content that the test writes, loaded as the game loads its own.
class ContentStage : public testing::Test {
protected:
    // Another folder is only read.
    explicit ContentStage(const std::string& folder = {})
        : _environment("GAME_CONTENT_FOLDER", folder.empty() ? _content.Path() : folder),
          _locator(New<FolderLocator>(folder.empty() ? _content.Path() : folder)) {
        PlainLook::Install();
        Catalogs::Add(_locator);
        SingletonHelper::SetupDerivedGO<ContentStageManager, assets::ResourceManager>();
        ::test::Await(assets::ResourceManager::GetInstance()->SetupAddressable());
    }
    ~ContentStage() override {
        EngineScene::EndAll();
        assets::ResourceManager::Destroy();
        FrameLoop::EndAllWaits();
        Catalogs::Remove(*_locator);
        SetTemplateDresser(nullptr);
    }

    void Write(const std::string& path, std::string_view text) {
        Directory::Create(std::string(Path::Folder(_content / path)));
        File::WriteAllBytes(_content / path, BytesOf(text));
    }

    ::test::ErrorWatch errors;

private:
    ::test::TemporaryFolder _content;
    ::test::Environment _environment;
    Ref<FolderLocator> _locator;
};

}  // namespace game::ui
