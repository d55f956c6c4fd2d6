#include "scenes/tabs/LogbookScene.h"

#include "assets/loader/ResourceLoader.h"

namespace game::scenes {

std::vector<Ref<IInstaller>> LogbookScene::Installers() {
    return {AssetInstaller::Load("Installers/UI_RT_Installer")};
}

Task<> LogbookScene::PrepareStage() {
    _backGroundObj = co_await assets::ResourceLoader::InstantiateAsset(
        "Prefabs/UI/OutGame/Logbook/UI_Layout_LogbookBG", _uiLayerRoot->CanvasRoot());
    if (_backGroundObj) _backGroundObj->SetAsFirstSibling();
}

Task<> LogbookScene::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitPictureBook");
    if (_backGroundObj) Destroy(_backGroundObj);
}

}  // namespace game::scenes
