/*
 * Gives the logbook's scenes their shared background, the back key that leads home and their
 * clean-up. Derived scenes call LetBackKeyLeadHome() after PrepareStage(), because the key is
 * created under the background.
 */
#include "scenes/tabs/LogbookScene.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/AsyncFlow.h"
#include "platform/widget/Selectable.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::scenes {

std::vector<Ref<IInstaller>> LogbookScene::Installers() {
    return {AssetInstaller::Load("Installers/UI_RT_Installer")};
}

Task<> LogbookScene::PrepareStage() {
    _backGroundObj = co_await assets::ResourceLoader::InstantiateAsset(
        "Prefabs/UI/OutGame/Logbook/UI_Layout_LogbookBG", _uiLayerRoot->CanvasRoot());
    // First among its siblings, so the pages are drawn over it.
    if (_backGroundObj) _backGroundObj->SetAsFirstSibling();
}

void LogbookScene::LetBackKeyLeadHome() {
    if (!_backGroundObj) return;
    const auto key = SceneObject::Create("logbookBackKey", _backGroundObj)->AddComponent<Selectable>();
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        key, [](const auto&) { return Subscription(); },
        {this, [this] { AsyncFlow::Run(_globalMenuWireFrame->ToHome()); }}, "onBackLogbook");
}

Task<> LogbookScene::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    // ExplorerTraining, History and PictureBook inherit this call and Shop raises the same event,
    // so a listener cannot tell from the name which scene was left.
    SingletonHelper::CallEvent_DestroyAndReset("ExitPictureBook");
    if (_backGroundObj) Destroy(_backGroundObj);
}

}  // namespace game::scenes
