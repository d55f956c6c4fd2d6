#include "screens/book/UILayoutPictureBookCharacterDetail.h"

#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "ui/layouts/StatusParts.h"
#include "ui/widgets/StatusPictures.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsStatusCmn.h"
#include "ui/widgets/UIPictureBookVignetteDetail.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using ui::TimelineHelper;
using Layout = UILayoutPictureBookCharacterDetail;

static const Template<Layout> s_characterDetail{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_CharacterDetail"};

Task<Ptr<Layout>> Layout::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<Layout>(s_characterDetail.Address(), std::move(parent));
}

void Layout::Setup() {
    _srSet->SetUp();
    _srSet->OnClickImage = [this] {
        if (OnClickImage) OnClickImage();
    };
    BindBackButton();
    _changeButton->SetButtonEvent({this, [this] {
                                       if (OnChange) OnChange();
                                   }});
}

void Layout::BindBackButton() {
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               if (OnClose) OnClose();
                                           }},
                                          "onPictureBookCharacterDetailClose");
}

void Layout::SetRenderTexture(const Ptr<Texture>& renderTexture) {
    _usuallySet->SetupRT(renderTexture);
    _statusCmn->SetRenderTexture(renderTexture);
}

void Layout::SetDetailText(int libraryNo, std::string_view cvName, std::string_view flavorText,
                           const data::HabitResult& habit) {
    _pictureBookId->SetText(std::to_string(libraryNo));
    _characterCv->SetText(std::string(cvName));
    _pictureBookVignetteDetail->Setup(flavorText, habit.HabitText, habit.DiscoveryAreaText,
                                      habit.HabitIconId);
}

Task<> Layout::SetRankBG(int rank) { return _bg->SetRankBG(rank, true); }
Task<> Layout::SetSrSet(bool isSr, std::string modelName, EnumElementType element) {
    _srSet->GetSceneObject()->SetActive(isSr);
    if (!isSr) co_return;
    co_await _srSet->ChangeSRImage(std::move(modelName));
    _srSet->ChangeFlare(element);
}
Task<> Layout::SetUsuallySet(bool isSr, EnumElementType element, int rank, bool isOrnament) {
    co_await _usuallySet->SetUp(isSr, element, rank, isOrnament, [this] {
        if (OnBack) OnBack();
    });
    BindBackButton();  // the back key is the window's before it is the model's
}
Task<> Layout::SetStatusCmn(data::UIStatusModel param, bool isSr) {
    const auto onClickModel = [this] {
        if (OnClickModel) OnClickModel();
    };
    return _statusCmn->SetData(std::move(param), isSr, onClickModel, GetCancellationToken());
}

void Layout::SwitchOptionOrStatus() {
    const Ptr<Timeline> left = _isBookOption ? _bookOptionTimeLine : _statusTextTimeLine;
    const Ptr<Timeline> next = _isBookOption ? _statusTextTimeLine : _bookOptionTimeLine;
    TimelineHelper::StopTimeline(left);
    AsyncFlow::Run(Play(next));
    _isBookOption = !_isBookOption;
}

Vector2 Layout::ButtonInputVelocity() const {
    if (_srSet->IsTouch()) return _srSet->CurrentInputVelocity();
    if (_usuallySet->IsTouch()) return _usuallySet->CurrentInputVelocity();
    if (_statusCmn->IsTouchButton()) return _statusCmn->ButtonInputVelocity();
    return {};
}

Task<> Layout::Play(Ptr<Timeline> director) {
    return TimelineHelper::PlayTimeline(std::move(director), GetCancellationToken());
}
Task<> Layout::ShowView(bool isLarge, Ptr<Timeline> director) {
    const float height = isLarge ? _largeViewHeight : _viewHeight;
    return wait::All(Play(std::move(director)),
                     ui::ResizePicture(_view, RectangleOf(*_bg), height, GetCancellationToken()));
}
Task<> Layout::PickUpSrModel() { return ShowView(true, _pickUpSrModelDirector); }
Task<> Layout::ReturnSrModel() { return ShowView(false, _returnSrModelDirector); }
Task<> Layout::PickUpSrImage() {
    ui::ShowCloseButton(_backButton, false);
    return ShowView(true, _pickUpSrImageDirector);
}
Task<> Layout::ReturnSrImage() {
    ui::ShowCloseButton(_backButton, true);
    return ShowView(false, _returnSrImageDirector);
}

}  // namespace game::screens
