#pragma once

#include "framework/settings/GameEnums.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
class MstElementCharacters;
class MstOrnaments;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
struct IRTCameraProvider;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class VignetteItemDiscoveredAreaGetter;
struct ICharacterHabitGetter;
struct IOrnamentHabitGetter;
}  // namespace game::usecases

namespace game::screens {

class UILayoutPictureBookCharacterDetail;

// All that the book tells of somebody whom the player has met.
// Who is touched can be turned, or fills the window.
class PictureBookCharacterDetailViewController final : public CommonWindow {
public:
    struct Args {
        std::string TargetId;
        std::string AreaId;  // in which it tells where to find him
        DioramaPlacementType Type = DioramaPlacementType::Character;
    };
    explicit PictureBookCharacterDetailViewController(Args args) : _args(std::move(args)) {}

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    enum class Phase { Default, PickUpSrModel, PickUpSrImage, Close };

    void Bind();
    Task<> SetUpCharacter();
    Task<> SetUpOrnament();
    Task<> SetupDiorama(std::string modelName, EnumElementType element);
    void UpdateStatusDetailModel();

    void OnClickSRModel();
    void OnClickSRImage();
    void Touch(Phase pickedUp, Task<> (UILayoutPictureBookCharacterDetail::*pickUp)(),
               Task<> (UILayoutPictureBookCharacterDetail::*putBack)());
    Task<> MoveOn(Task<> motion, Phase next);
    void OnClose();

    const Args _args;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstElementCharacters> _mstElementCharacters;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::ICharacterHabitGetter> _characterHabitGetter;
    Inject<usecases::IOrnamentHabitGetter> _ornamentHabitGetter;
    Inject<usecases::VignetteItemDiscoveredAreaGetter> _vignetteItemDiscoveredAreaGetter;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;

    Ptr<UILayoutPictureBookCharacterDetail> _uiCharacterDetail;
    Ptr<SceneObject> _root;  // of the model and its camera
    Ptr<ui::IRTCameraProvider> _rtCameraProvider;
    Ptr<SceneObject> _statusDetailModel;
    Phase _phase = Phase::Default;
    bool _isDragging = false;  // the finger turns the model, so its end is no tap
    bool _viewAppeared = false;
};

}  // namespace game::screens
