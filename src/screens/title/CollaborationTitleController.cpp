/*
 * Turns the current title theme into prefabs, music and a picture. The theme is asked anew for
 * each prefab, whereas the music strategy is kept until InitializeStrategy runs again. The title
 * picture is loaded without a parent, and SetTitleImage puts a picture into the container.
 */
#include "screens/title/CollaborationTitleController.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/template/Template.h"

namespace game::screens {

static const ComponentType<TitleImageController> s_titleImageController;

// Relies on DestroyNow taking the child out at once: with a delayed destroy the count would stay
// and the loop wouldn't end.
void ClearExistingChildren(SceneObject& container) {
    while (container.ChildCount() > 0) DestroyNow(container.Children().back());
}

static Task<Ptr<SceneObject>> LoadTitlePart(std::string path, Ptr<SceneObject> parent) {
    // An empty path means that the theme lacks this part; the result is null and no load is tried.
    if (path.empty()) co_return nullptr;
    co_return co_await assets::ResourceLoader::InstantiateAsset("Prefabs/UI/OutGame/Title/" + path, parent);
}

Task<Ptr<SceneObject>> CollaborationTitleController::LoadTitleImagePrefabWithoutParent() {
    return LoadTitlePart(_useCase->GetCurrentTitleData().TitleImageAssetPath, nullptr);
}
Task<Ptr<SceneObject>> CollaborationTitleController::LoadCopyrightPrefab(Ptr<SceneObject> parent) {
    return LoadTitlePart(_useCase->GetCurrentTitleData().CopyrightAssetPath, std::move(parent));
}

TitlePrefabConfiguration CollaborationTitleController::GetTitlePrefabConfiguration() const {
    const auto& theme = _useCase->GetCurrentTitleData();
    return {theme.TitleImageAssetPath, theme.CopyrightAssetPath, theme.ShowLogo, theme.IsCollaboration};
}

const usecases::TitleBGMStrategy& TitleBGMStrategyController::Strategy() {
    if (!_currentStrategy) InitializeStrategy();
    return *_currentStrategy;
}

// Doesn't create a strategy, so it says Normal until there is one, whatever the theme.
usecases::BGMStrategyType TitleBGMStrategyController::GetCurrentStrategyType() const {
    return _currentStrategy ? _currentStrategy->GetStrategyType() : usecases::BGMStrategyType::Normal;
}

AutoReleaseHandle TitleBGMStrategyController::DisposablePlayRouletteBgm() const {
    return _currentStrategy ? _currentStrategy->DisposablePlayRouletteBgm() : nullptr;
}

void TitleImageController::SetTitleImage(const Ptr<SceneObject>& titleImage) {
    if (!_titleImageContainer) return;
    // Has to come before the new picture is attached, as it empties the whole container. Passing
    // null therefore just removes the old picture.
    ClearTitleImage();
    if (!titleImage) return;
    _currentTitleImage = titleImage;
    titleImage->SetParent(_titleImageContainer, false);
}

void TitleImageController::ClearTitleImage() {
    if (const auto image = std::exchange(_currentTitleImage, nullptr)) Destroy(image);
    if (_titleImageContainer) ClearExistingChildren(*_titleImageContainer);
}

}  // namespace game::screens
