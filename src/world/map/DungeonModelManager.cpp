/*
 * Loads the model that belongs to a quest, puts a copy at each locator and removes the copies on
 * request. SetResourceInfo must come before LoadModelAsync, which fetches the template, asks for
 * the locators only once it has arrived, and lets PlaceModel fill _instances and _objectAnimators.
 * UnloadModel destroys the copies and lets go of the template; after that, loading can start
 * again.
 */
#include "world/map/DungeonModelManager.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/ExceptionHelper.h"
#include "platform/animation/Animator.h"
#include "platform/log/Log.h"
#include "platform/text/Format.h"
#include "world/map/OrnamentAnimator.h"
#include "world/map/WorldMapErrors.h"

namespace game::world {

using data::EnumDungeonType;

DungeonModelManager::DungeonModelManager(UserDungeonRef userDungeon, EnumerateLocators enumerateLocators,
                                         GetAppearState getAppearState)
    : _userDungeon(std::move(userDungeon)),
      _enumerateLocators(std::move(enumerateLocators)),
      _getAppearState(std::move(getAppearState)) {}

void DungeonModelManager::SetResourceInfo(WorldMapEventItemSymbolModel eventItemSymbolModel,
                                          Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) {
    _eventItemSymbolModel = std::move(eventItemSymbolModel);
    _worldMapResourceSource = std::move(worldMapResourceSource);
}

void DungeonModelManager::UpdateDungeon(UserDungeonRef userDungeon) {
    // A template of another type no longer fits. Models already placed stay until UnloadModel, and
    // LoadModelAsync does nothing before that.
    if (_userDungeon && userDungeon && _userDungeon->Type() != userDungeon->Type()) _template = nullptr;
    _userDungeon = std::move(userDungeon);
}

Task<> DungeonModelManager::LoadModelAsync(CancellationToken token) {
    if (_isModelLoaded || _isLoading) co_return;
    if (!_userDungeon || !_eventItemSymbolModel || !_worldMapResourceSource) co_return;
    // The destructor clears _isLoading on each way out, also when cancellation throws; a flag left
    // set would block later loads.
    struct Loading {
        bool& flag;
        explicit Loading(bool& flag) : flag(flag) { flag = true; }
        ~Loading() { flag = false; }
    } const loading(_isLoading);

    const auto path = _userDungeon->GetModelPath(_eventItemSymbolModel->ItemModelName);
    if (path.empty()) co_return;
    if (path != std::exchange(_templateName, path)) _template = nullptr;
    _template = co_await assets::ResourceLoader::GetAsset<SceneObject>(path, token);
    token.ThrowIfCancellationRequested();
    // _isModelLoaded stays false here, so a later call tries again.
    if (!_template) co_return;
    _objectAnimators.clear();
    _instances.clear();
    for (const auto& locator : _enumerateLocators()) {
        // A locator that fails is reported and skipped, and the others still get their model.
        try {
            PlaceModel(locator);
        } catch (const Exception& error) {
            CrashReporter::LogException(std::make_exception_ptr(DungeonControllerAnimationException(
                Format("DungeonController Animation Error: {0} {1} {2} {3}", std::string(error.what()),
                       std::string(EnumText(_userDungeon->Type())), _userDungeon->ModelName,
                       _userDungeon->ID()),
                std::current_exception())));
        }
    }
    // Set even if some places failed, so those aren't tried again before UnloadModel.
    _isModelLoaded = true;
}

void DungeonModelManager::PlaceModel(const Ptr<Transform>& locator) {
    const auto type = _userDungeon->Type();
    const auto place = locator->GetSceneObject();
    Ptr<Animator> animator;
    if (type == EnumDungeonType::TreasureQuest || type == EnumDungeonType::LotBreakableQuest) {
        const auto stand = OrnamentAnimator::Create(_worldMapResourceSource, place);
        // Recorded before the model is added, so that UnloadModel removes the stand even if
        // Instantiate throws.
        _instances.push_back(stand->GetSceneObject());
        _template->Instantiate(stand->ModelRoot());
        animator = stand->Animator();
    } else {
        const auto model = _template->Instantiate(place);
        _instances.push_back(model);
        constexpr float c_itemScale = 2;  // they are made to lie at somebody's feet
        if (type == EnumDungeonType::LotCoinQuest) {
            model->GetTransform()->SetLocalScale(model->GetTransform()->LocalScale() * c_itemScale);
        }
        animator = model->GetComponentInChildren<Animator>(true);
    }
    // A model without an animator stays on show but isn't listed, so _objectAnimators can be
    // shorter than _instances.
    if (!animator) return;
    _objectAnimators.push_back(animator);
    if (const int32_t state = _getAppearState()) animator->Play(state);
}

void DungeonModelManager::UnloadModel() {
    if (!_isModelLoaded) return;
    for (const auto& instance : _instances) Destroy(instance);
    _instances.clear();
    _objectAnimators.clear();
    _template = nullptr;
    _isModelLoaded = false;
}

void DungeonModelManager::Dispose() {
    UnloadModel();
    // UnloadModel returns early when nothing counts as loaded, but a load cancelled after its wait
    // can leave a template behind; this drops it.
    _template = nullptr;
    _templateName.clear();
    _eventItemSymbolModel.reset();
    _worldMapResourceSource = nullptr;
}

}  // namespace game::world
