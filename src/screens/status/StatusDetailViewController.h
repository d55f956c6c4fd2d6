#pragma once

#include "platform/math/Vector3.h"
#include "screens/status/IStatusDetailUIPresenter.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstDiscoverySkills;
class MstLeaderSkills;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
struct IGetStartStampCharacterEffectProvider;
struct IRTCameraProvider;
struct ISystemSePlayer;
struct ITapGuard;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class StatusDetailUseCase;
}

namespace game::screens {

class StatusDetailAssetPreloader;
struct ICommonWireFrame;

// One character or ornament: its model, which the player turns and takes a closer look at, its values, and
// the heart that marks it.
class StatusDetailViewController final : public CommonWindow {
public:
    struct Args {
        std::shared_ptr<data::IStatusDetailEntryModel> EntryModel;

        data::StatusDetailViewDefine::LayoutType LayoutType() const;
        std::shared_ptr<data::GachaPickUpStatusDetailEntryModel> GachaPickUpEntryModel() const;  // or none
    };
    explicit StatusDetailViewController(Args args);

    bool IsFavorite = false;  // as the player leaves it

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;
    void ViewDidUnload() override;

private:
    enum class Phase { Default, PickupSRModel, PickupSRImage, Close };
    using ChangeSwitchState = ui::UIPartsChangeSwitch::ChangeSwitchState;
    using DetailEntry = std::shared_ptr<data::IDetailEntryModel>;

    Task<> LoadUI();
    void BindActions();
    Task<bool> SetupStatusDetail(DetailEntry detail, bool isHideWithLoadingTime);  // false: it shows neither
    Task<> SetupStatusDetailDiorama(std::string modelName, EnumElementType element,
                                    DioramaPlacementType type);
    void SetupModel();
    void Turn();

    void OnClickSRModel();
    void OnClickSRImage();
    void OnClickFavorite();
    void OnClickRankStatusList();
    Task<> OnSwitchVisibleStatus();
    Task<> PlayStarEffect();
    void OnClose();
    Task<> Leave();
    void Exit();

    const Args _args;
    Inject<usecases::StatusDetailUseCase> _useCase;
    Inject<data::MstLeaderSkills> _leaderSkills;
    Inject<data::MstDiscoverySkills> _discoverySkills;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource{Optional};
    Inject<ui::IGetStartStampCharacterEffectProvider> _starEffects{Optional};
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<StatusDetailAssetPreloader> _assetPreloader;

    Ptr<IStatusDetailUIPresenter> _statusDetailUI;
    Ptr<SceneObject> _root;  // of the model and its camera
    Ptr<ui::IRTCameraProvider> _rtCameraProvider;
    Ptr<SceneObject> _statusDetailModel;
    Phase _phase = Phase::Default;
    ChangeSwitchState _currentVisibleStatusState{};
    bool _isFavoriteInitial = false;
    bool _isDragging = false;  // the finger turns the model, so its end is no tap
    bool _isExited = false;
};

}  // namespace game::screens
