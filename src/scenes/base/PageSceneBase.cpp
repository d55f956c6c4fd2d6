/*
 * Gives a scene one stack of pages and passes the scene's life on to it: frame updates,
 * notifications, the end of sub-scenes and destruction. The stack is made when first asked for,
 * and everything else tests the field directly, so a scene that never shows a page never creates
 * one. In each override the base class runs first.
 */
#include "scenes/base/PageSceneBase.h"

#include "scenes/base/PageNavigationViewControllerFactory.h"

namespace game::scenes {

Ptr<ui::PageNavigationController> PageNavigationViewControllerFactory::Create(
    const Ptr<SceneObject>& parent) {
    const auto navigation = New<ui::PageNavigationController>();
    navigation->View()->GetSceneObject()->SetParent(parent, false);
    return navigation;
}

Ptr<SceneObject> PageSceneBase::PagePlace() const {
    return _pageNavigationRoot ? _pageNavigationRoot : _uiLayerRoot->CanvasRoot();
}

Ptr<ui::PageNavigationController> PageSceneBase::PageNavigationController() {
    // Callers get the same stack until DestroyScene takes it out of the field.
    if (!_pageNavigationController)
        _pageNavigationController = PageNavigationViewControllerFactory::Create(PagePlace());
    return _pageNavigationController;
}

void PageSceneBase::SetPageNavigationRoot(Ptr<SceneObject> root) {
    _pageNavigationRoot = std::move(root);
    // A stack that exists moves at once; one made later reads the new root through PagePlace(). A
    // null root sends the pages back to the canvas.
    if (_pageNavigationController)
        _pageNavigationController->View()->GetSceneObject()->SetParent(PagePlace(), false);
}

void PageSceneBase::UpdateScene() {
    SceneBase::UpdateScene();
    if (_pageNavigationController) _pageNavigationController->UpdateByFrame();
}

void PageSceneBase::LateUpdateScene() {
    SceneBase::LateUpdateScene();
    if (_pageNavigationController) _pageNavigationController->LateUpdateByFrame();
}

Task<> PageSceneBase::DestroyScene(DestroySceneType type) {
    co_await SceneBase::DestroyScene(type);
    // Emptying the field first means that updates and notifications arriving from here on skip the
    // stack, and a second DestroyScene returns early.
    const auto pages = std::exchange(_pageNavigationController, nullptr);
    if (!pages) co_return;
    pages->View()->SetAlpha(0);  // they say goodbye unseen: the next scene's ground may be there already
    if (pages->TopViewController()) {
        // Not awaited, so the scene's destruction doesn't last as long as the dismissal.
        pages->Dismiss(true).Forget();
    } else {  // only windows have lain over it, and no page says goodbye
        pages->UnloadView();
    }
}

void PageSceneBase::OnNotification(SceneNotificationType notificationType, const SceneArguments& params) {
    SceneBase::OnNotification(notificationType, params);
    if (_pageNavigationController) _pageNavigationController->OnNotification(notificationType, params);
}

Task<> PageSceneBase::EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                                        SceneArgument resultParam) {
    co_await SceneBase::EndSubSceneNotify(endScene, endStatus, resultParam);
    if (_pageNavigationController)
        _pageNavigationController->EndSubSceneNotify(endScene, endStatus, resultParam);
}

}  // namespace game::scenes
