#pragma once

#include "assets/loader/AssetReference.h"
#include "scenes/base/GameSceneBase.h"
#include "usecases/gacha/GachaDrawParams.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class GachaDioramaModule;
class GachaPlayViewController;
class GachaSelectPickupViewController;
class GachaTopViewController;
struct GachaSelectPickupArgs;
struct ICommonWireFrame;
}  // namespace game::screens
namespace game::usecases {
class DetailEntryModelCreator;
}

namespace game::scenes {

// The tab of the gachas. It holds either those that are open, or a draw.
class Gacha final : public GameSceneBase {
public:
    Task<> ToGachaTop(usecases::GachaTopParam param);
    Task<> ToGachaPlay(usecases::GachaPlayParam param);
    Task<> ToGachaSelectPickup(screens::GachaSelectPickupArgs args);  // over those that are open
    Task<> ToStatusDetail(DioramaPlacementType placementType, std::string masterId, int level, int rank,
                          EnumElementType elementType);

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/Gacha"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    Task<> PreLoadUI();
    template <class Scene>
    Task<> SwitchTo(SceneArgument param);

    Inject<screens::ICommonWireFrame> _commonWireFrame;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Ptr<SceneBase> _currentSubScene;
    assets::AssetReferenceRef _preload;  // the layout of a screen that is opened later
};

// Its parameter is a GachaTopParam.
class GachaTop final : public GameSceneBase {
public:
    static float CalculateFOV(Vector2 screen);  // a long screen shows more of the height
    Task<> ToGachaSelectPickup(screens::GachaSelectPickupArgs args);

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/GachaTop"; }
    Task<> StartScene() override;

private:
    Inject<Camera> _camera{"GachaTopCamera"};
    Inject<SceneObject> _dioramaRoot{"GachaTopDiorama"};
    Inject<screens::GachaDioramaModule> _diorama;
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    Inject<IFactory<screens::GachaTopViewController>> _gachaTopFactory;
    Inject<IFactory<screens::GachaSelectPickupViewController>> _gachaSelectPickupFactory;
};

// The performance of a draw and its result, without header and footer. Its parameter is a GachaPlayParam.
class GachaPlay final : public GameSceneBase {
public:
    Task<Ptr<ISceneTransition>> CreateGachaTransition();

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/GachaPlay"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    Inject<Camera> _camera{"GachaPlayCamera"};
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    Inject<IFactory<screens::GachaPlayViewController>> _gachaPlayFactory;
};

}  // namespace game::scenes
