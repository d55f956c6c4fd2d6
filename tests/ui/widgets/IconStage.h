#pragma once

#include "data/master/MasterDataManager.h"
#include "data/user/UserDataManager.h"
#include "framework/core/TimeEx.h"
#include "platform/content/Catalogs.h"
#include "tests/ui/ContentStage.h"
#include "tests/ui/ElementColorSource.h"
#include "tests/ui/UIStage.h"

namespace game::ui {

// A painted screen that finds the pictures of the game's own content.
class IconStage : public PaintedStage {
protected:
    IconStage() : _locator(New<FolderLocator>("content")) {
        TimeEx::SetGameTimeFunc([] { return false; });
        Catalogs::Add(_locator);
        assets::ResourceManager::Destroy();
        SingletonHelper::SetupDerivedGO<ContentStageManager, assets::ResourceManager>();
        ::test::Await(assets::ResourceManager::GetInstance()->SetupAddressable());
        ::test::Await(RZUIViewBundle::Main().Load());
        ElementColorTable::Load(New<ElementColorSource>()).GetResult();
    }
    ~IconStage() override {
        Catalogs::Remove(*_locator);
        TimeEx::SetGameTimeFunc();
        data::UserDataManager::Destroy();
        data::MasterDataManager::Destroy();
    }

    Ptr<Rectangle> Put(const Ptr<SceneObject>& object, Vector2 place, Vector2 size) {
        const auto rectangle = RectangleOf(*object);
        rectangle->SetAnchors({0, 1}, {0, 1});
        rectangle->SetPivot({0, 1});
        rectangle->SetSizeDelta(size);
        rectangle->SetAnchoredPosition({place.x, -place.y});
        return rectangle;
    }
    static bool IsOn(const Ptr<SceneObject>& root, std::string_view name) {
        const auto found = root->FindDeep(name);
        return found && found->IsActiveInHierarchy();
    }

private:
    Ref<FolderLocator> _locator;
};

}  // namespace game::ui
