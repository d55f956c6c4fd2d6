#pragma once

#include "platform/container/Inject.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"
#include "usecases/login/CollaborationTitle.h"

// How the title looks and sounds while the game has guests, and otherwise.
namespace game::screens {

void ClearExistingChildren(SceneObject& container);  // at once

struct TitlePrefabConfiguration {
    std::string TitleImagePath;
    std::string CopyrightPath;
    bool ShowLogo = true;
    bool IsCollaboration = false;
};

// Each question goes by the theme of that moment.
class CollaborationTitleController final : public Object {
public:
    Task<Ptr<SceneObject>> LoadTitleImagePrefabWithoutParent();  // none when the theme has no picture
    Task<Ptr<SceneObject>> LoadCopyrightPrefab(Ptr<SceneObject> parent);
    TitlePrefabConfiguration GetTitlePrefabConfiguration() const;

private:
    Inject<usecases::CollaborationTitleUseCase> _useCase;
};

// The music of the first theme that is asked for stays.
class TitleBGMStrategyController final : public Object {
public:
    void InitializeStrategy() { _currentStrategy = _useCase->GetCurrentBGMStrategy(); }
    void PlayTitleBGM() { Strategy().PlayTitleBGM(); }
    void PlayTutorialBGM() { Strategy().PlayTutorialBGM(); }
    usecases::BGMStrategyType GetCurrentStrategyType() const;
    // While the handle is held; none before any other music was asked for.
    [[nodiscard]] AutoReleaseHandle DisposablePlayRouletteBgm() const;

private:
    const usecases::TitleBGMStrategy& Strategy();

    Inject<usecases::TitleBGMStrategyUseCase> _useCase;
    Ref<usecases::TitleBGMStrategy> _currentStrategy;
};

// The place of the theme's picture on the title.
class TitleImageController final : public Component {
public:
    void SetTitleImage(const Ptr<SceneObject>& titleImage);  // in place of the one before
    void ClearTitleImage();

protected:
    void OnDestroyed() override { ClearTitleImage(); }

private:
    Serialized<SceneObject> _titleImageContainer{"titleImageContainer", Optional};
    Ptr<SceneObject> _currentTitleImage;
};

}  // namespace game::screens
