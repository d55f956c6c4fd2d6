#include "scenes/worldmap/WorldMap.h"

#include "scenes/base/EntryParams.h"
#include "scenes/title/Title.h"
#include "ui/effects/MainEffectManager.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::scenes {

static const SceneType<WorldMap> s_worldMap;

std::vector<Ref<IInstaller>> WorldMap::Installers() {
    return {AssetInstaller::Load("Installers/TopBGInstaller"),
            AssetInstaller::Load("Installers/UI_CanvasInstaller")};
}

static Task<> PrepareEffects() {
    SingletonHelper::SetupDerivedGO<ui::MainEffectManager, ui::EffectManager>();
    const auto effects = ui::EffectManager::GetInstance();
    if (!effects) co_return;
    co_await effects->Initialize(nullptr);
    effects->GetEffectRoot();
}

Task<> WorldMap::StartScene() {
    co_await GameSceneBase::StartScene();
    co_await PrepareEffects();
    ui::UIKitInitializer::Initialize(_uiBlur, _uiLayerRoot, _topBgPresenter);
    if (std::any_cast<TitleEntryParam>(&EntryParam())) {
        const auto transition = AbandonCurrentTransition();
        _subScene = co_await EntrySubScene<Title>(std::nullopt, transition);
    }
}

Task<> WorldMap::DestroyScene(DestroySceneType type) {
    co_await GameSceneBase::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitWorldMap");
}

}  // namespace game::scenes
