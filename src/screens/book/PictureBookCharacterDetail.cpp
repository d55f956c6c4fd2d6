/*
 * Builds the window for one character or ornament of the picture book and answers its touches.
 * Loading creates the layout, binds its callbacks, makes a scene root with a render camera and
 * then fills in texts, status and options, along a separate path for each kind of target. The 3D
 * model loads in the background and is turned from the layout's per-frame callback. Taps run
 * through a small state machine in _phase: from Default the model or the picture is picked up, the
 * same tap puts it back, and Close is final.
 */
#include "screens/book/PictureBookCharacterDetail.h"

#include "data/master/CharacterAccessors.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/book/UILayoutPictureBookCharacterDetail.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/resources/RenderTextureMisc.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"
#include "world/common/PlacementCreator.h"

namespace game::screens {

using data::EnumVignetteItemType;
using Layout = UILayoutPictureBookCharacterDetail;

Task<> PictureBookCharacterDetailViewController::ViewDidLoad() {
    _uiCharacterDetail = co_await Layout::Create(View()->GetSceneObject());
    if (!_uiCharacterDetail)
        throw InvalidOperationException("The book's window about somebody has no layout");
    // Bind dereferences the layout, so it has to come after the check above.
    Bind();
    _root = SceneObject::Create("PictureBookDetail_Root");
    _rtCameraProvider = Instantiate<ui::RTCameraProvider>("Prefabs/UI/Common/RTCameraProvider", _root);
    const auto texture = ui::RenderTextureMisc::UIRT();
    // The camera draws into the same texture that the layout shows, which is how the model gets
    // into the window.
    _uiCharacterDetail->SetRenderTexture(texture);
    if (_rtCameraProvider) _rtCameraProvider->EnableRenderTexture(true, texture);
    // Any type other than Character is set up as an ornament.
    co_await (_args.Type == DioramaPlacementType::Character ? SetUpCharacter() : SetUpOrnament());
}
Task<> PictureBookCharacterDetailViewController::ViewDidAppear() {
    // Until this is set, Touch drops every tap, so nothing is picked up while the window is still
    // coming in.
    _viewAppeared = true;
    return {};
}

void PictureBookCharacterDetailViewController::Bind() {
    auto& layout = *_uiCharacterDetail;
    // Back has an effect just while the model is picked up. The click handler then finds its own
    // phase and puts the model back.
    layout.OnBack = [this] {
        if (_phase == Phase::PickUpSrModel) OnClickSRModel();
    };
    layout.OnClose = [this] { OnClose(); };
    layout.OnChange = [this] { _uiCharacterDetail->SwitchOptionOrStatus(); };
    layout.OnClickModel = [this] { OnClickSRModel(); };
    layout.OnClickImage = [this] { OnClickSRImage(); };
    layout.OnEachFrame = [this] { UpdateStatusDetailModel(); };
}

// ---- who it is: as it begins, but with the rank that the player has seen

Task<> PictureBookCharacterDetailViewController::SetUpCharacter() {
    const auto& character = *_mstCharacters->Get(_args.TargetId);
    const auto known = _userPictureBookCharacters->GetFilteredByCharacterId(_args.TargetId);
    // Without an entry of the player the window falls back to rank 1 with no details, so no own
    // elements and no color are reported further down.
    const auto own = known ? *known : data::UserPictureBookCharacter{.CaptureMaxRank = 1};
    // This one flag decides for the status, the SR set and the usual set alike whether there is a
    // picture, so the three calls must get the same value.
    const bool hasSrImage = character.IsSr() && character.TrainingType == data::EnumTrainingType::Normal;
    auto habit = _characterHabitGetter->GetHabit(_args.TargetId, _args.AreaId);
    // The habit comes without regard to this text, which has to be filled in before the habit goes
    // to SetDetailText.
    habit.DiscoveryAreaText = _vignetteItemDiscoveredAreaGetter->GetVignetteDiscoveryDataString(
        EnumVignetteItemType::Character, _args.TargetId, _args.AreaId);
    // A character without a voice text gets an empty string instead of a lookup with an empty key.
    const auto voice = character.CvTextId.empty() ? "" : Localization::Get(character.CvTextId);
    _uiCharacterDetail->SetDetailText(character.LibraryNo, voice, character.LocalizeDesc(), habit);

    // The entry is built from master data alone and knows nothing of the player. That is why the
    // status gets its rank separately from the picture book's entry.
    const auto entry = std::dynamic_pointer_cast<data::CharacterDetailEntryModel>(
        _detailEntryModelCreator->CreateForPlacementFromMasterId(
            DioramaPlacementType::Character, _args.TargetId, 1, 1, EnumElementType::Unknown));
    data::UIStatusModel status(*entry, false);
    status.Rank = own.CaptureMaxRank;
    // Both run side by side and are awaited, so ViewDidLoad doesn't end before the rank background
    // and the status are in place.
    co_await wait::All(_uiCharacterDetail->SetRankBG(own.CaptureMaxRank),
                       _uiCharacterDetail->SetStatusCmn(std::move(status), hasSrImage));

    // All elements in which the master data has this character; rows without an element are left
    // out. The player's own elements are gathered separately below, so the options can tell the
    // two apart.
    std::vector<int> elements;
    for (const auto& each : _mstElementCharacters->GetAll()) {
        if (each.CharacterId == _args.TargetId && each.ElementType)
            elements.push_back(static_cast<int>(*each.ElementType));
    }
    ui::UIPartsOption::Elements ownElements;
    bool hasColor = false;
    for (const auto& detail : own.Details) {
        ownElements.push_back(detail.ElementType);
        // One detail with a positive flag is enough, and a missing flag counts as 0: missing, 0
        // and 1 together give true.
        hasColor = hasColor || detail.ColorFlag.value_or(0) > 0;
    }
    // From here on the tasks are started without waiting, so the window can appear while options,
    // images and the model are still loading.
    AsyncFlow::Run(_uiCharacterDetail->Option()->InitCharacterOption(
        character.ModelName, std::move(elements), std::move(ownElements), !character.ColorModelName.empty(),
        hasColor));
    AsyncFlow::Run(_uiCharacterDetail->SetSrSet(hasSrImage, character.ModelName, character.Element()));
    AsyncFlow::Run(
        _uiCharacterDetail->SetUsuallySet(hasSrImage, character.Element(), own.CaptureMaxRank, false));
    AsyncFlow::Run(SetupDiorama(character.ModelName, character.Element()));
}

Task<> PictureBookCharacterDetailViewController::SetUpOrnament() {
    const auto& ornament = *_mstOrnaments->Get(_args.TargetId);
    const auto known = _userPictureBookOrnaments->GetFilteredByOrnamentId(_args.TargetId);
    const auto own = known ? *known : data::UserPictureBookOrnament{.CaptureMaxRank = 1};
    auto habit = _ornamentHabitGetter->GetHabit(_args.TargetId, _args.AreaId);
    habit.DiscoveryAreaText = _vignetteItemDiscoveredAreaGetter->GetVignetteDiscoveryDataString(
        EnumVignetteItemType::Ornament, _args.TargetId, _args.AreaId);
    _uiCharacterDetail->SetDetailText(ornament.LibraryNo, "", ornament.LocalizeDesc(), habit);

    const auto entry = std::dynamic_pointer_cast<data::OrnamentDetailEntryModel>(
        _detailEntryModelCreator->CreateForPlacementFromMasterId(
            DioramaPlacementType::Ornament, _args.TargetId, 1, 1, EnumElementType::Unknown));
    // Must be set before the status model is built from the entry on the next line.
    entry->DetailEntry = data::EnumDetailEntry::PictureBook;
    data::UIStatusModel status(*entry);
    status.Rank = own.CaptureMaxRank;
    co_await wait::All(_uiCharacterDetail->SetRankBG(own.CaptureMaxRank),
                       _uiCharacterDetail->SetStatusCmn(std::move(status), false));

    // With no details, as in the fallback entry, this is false.
    const bool hasColor =
        std::ranges::any_of(own.Details, [](const auto& detail) { return detail.ColorFlag.value_or(0) > 0; });
    AsyncFlow::Run(_uiCharacterDetail->Option()->InitOrnamentOption(
        ornament.ModelName, !ornament.ColorModelName.empty(), hasColor));
    // Ornaments have neither an SR picture nor an element here, hence the fixed false and Unknown
    // in these calls.
    AsyncFlow::Run(_uiCharacterDetail->SetSrSet(false, ornament.ModelName, EnumElementType::Unknown));
    AsyncFlow::Run(
        _uiCharacterDetail->SetUsuallySet(false, EnumElementType::Unknown, own.CaptureMaxRank, true));
    AsyncFlow::Run(SetupDiorama(ornament.ModelName, EnumElementType::Unknown));
}

// ---- the model

Task<> PictureBookCharacterDetailViewController::SetupDiorama(std::string modelName,
                                                              EnumElementType element) {
    constexpr int c_layer = 10;  // that the camera sees
    const auto creator = New<world::PlacementCreator>();
    const auto model = co_await creator->Create(modelName, element, _args.Type, _root, _dioramaResourceSource,
                                                true, ViewToken());
    // Without a model the window stays usable: _statusDetailModel remains null, and the turning
    // code checks for that.
    if (!model) co_return;
    // The layer is set before the model is activated, so it isn't shown on a layer that the camera
    // may not draw.
    SetLayerRecursively(model, c_layer);
    _statusDetailModel = model;
    model->SetActive(true);
}

// Runs on each frame. It turns the model about its vertical axis and notes that a drag is going
// on, so that Touch can tell the end of a drag from a tap.
void PictureBookCharacterDetailViewController::UpdateStatusDetailModel() {
    // Degrees per unit of velocity, negative so that the turn runs against the sign of the input:
    // a velocity of 20 gives -3 degrees in that frame, -10 gives 1.5.
    constexpr float c_degrees = -0.15f;
    if (_phase == Phase::PickUpSrImage) {
        // While the picture is picked up nothing is turned, and a leftover drag must not swallow
        // the tap that puts the picture back.
        _isDragging = false;
        return;
    }
    const float velocity = _uiCharacterDetail->ButtonInputVelocity().x;
    // The drag flag is deliberately left alone at rest. It has to outlast the movement until Touch
    // consumes it.
    if (velocity == 0) return;
    _isDragging = true;
    if (_statusDetailModel) _statusDetailModel->GetTransform()->Rotate({0, velocity * c_degrees, 0});
}

// ---- touches

void PictureBookCharacterDetailViewController::OnClickSRModel() {
    Touch(Phase::PickUpSrModel, &Layout::PickUpSrModel, &Layout::ReturnSrModel);
}
void PictureBookCharacterDetailViewController::OnClickSRImage() {
    Touch(Phase::PickUpSrImage, &Layout::PickUpSrImage, &Layout::ReturnSrImage);
}

// Handles a tap for both the model and the picture. From Default it plays pickUp and goes to
// pickedUp; from pickedUp it plays putBack and returns to Default. In any other phase the tap does
// nothing, so the picture can't be picked up while the model is.
void PictureBookCharacterDetailViewController::Touch(Phase pickedUp, Task<> (Layout::*pickUp)(),
                                                     Task<> (Layout::*putBack)()) {
    // The exchange stands first so that the drag flag is cleared even if the view hasn't appeared
    // yet. One drag thus swallows one tap at most.
    if (std::exchange(_isDragging, false) || !_viewAppeared) return;
    auto& layout = *_uiCharacterDetail;
    if (_phase == Phase::Default) {
        RunBlocking(MoveOn((layout.*pickUp)(), pickedUp));
    } else if (_phase == pickedUp) {
        RunBlocking(MoveOn((layout.*putBack)(), Phase::Default));
    }
}
// The phase changes after the motion has ended, not when it starts.
Task<> PictureBookCharacterDetailViewController::MoveOn(Task<> motion, Phase next) {
    co_await std::move(motion);
    // If the window was closed during the motion, Close must stay, or taps would work again on a
    // window that is being dismissed.
    if (_phase != Phase::Close) _phase = next;
}

// With the picture picked up, closing first puts the picture back and leaves the window open; it
// takes another close to dismiss it.
void PictureBookCharacterDetailViewController::OnClose() {
    if (_phase == Phase::PickUpSrImage) return OnClickSRImage();
    if (_phase == Phase::Close) return;
    // Set before the dismissal starts, so a second close returns above and Dismiss isn't run
    // twice.
    _phase = Phase::Close;
    AsyncFlow::Run(Dismiss());
}

void PictureBookCharacterDetailViewController::ViewDidUnload() {
    // The exchange clears the member before the layout's object is destroyed.
    if (const auto layout = std::exchange(_uiCharacterDetail, nullptr)) Destroy(layout->GetSceneObject());
    // The texture is switched off while the camera still exists; it goes with _root on the next
    // line.
    if (_rtCameraProvider) _rtCameraProvider->EnableRenderTexture(false);
    if (_root) Destroy(_root);
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
