/*
 * Shows the player's code, the number of friends and the list of records, and passes presses on to
 * the owner's callbacks. Create awaits Setup, so the back button exists by the time the owner has
 * the layout. Show and Hide move the back button together with the page and belong between Create
 * and Dispose.
 */
#include "screens/friends/FriendRecordLayout.h"

#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "screens/friends/FriendRecordList.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using RecordLayout = UILayoutFriendRecord;

static constexpr const char* c_recordCancelId = "FriendRecord";
static const Template<RecordLayout> s_friendRecord{"Prefabs/UI/OutGame/FriendRecord/UI_Layout_FriendRecord"};

Task<Ptr<RecordLayout>> RecordLayout::Create(Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<RecordLayout>(s_friendRecord.Address(), parent);
    if (layout) co_await layout->Setup();
    co_return layout;
}

Task<> RecordLayout::Setup() {
    // Takes the callback by reference and tests it at the press, so the owner can set or change it
    // after Create.
    const auto raise = [this](std::function<void()>& event) {
        return ui::UIButton::Action{this, [&event] {
                                        if (event) event();
                                    }};
    };
    _friendList->Setup();
    _friendList->OnSelectedAccessory = [this](int row, const std::string& key) {
        if (OnSelectedPanelAccessory) OnSelectedPanelAccessory(row, key);
    };
    _friendCodeCopyButton->SetButtonEvent(raise(OnFriendCodeCopy));
    _invitationButton->SetButtonEvent(raise(OnInvitation));
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_page->GetSceneObject());
    _backUI->SetButtonEvent(raise(OnBack), c_recordCancelId);
    _backUI->Show();
}

void RecordLayout::Dispose() {
    // The event is removed under the same id it was registered with, and before the button is
    // disposed.
    if (const auto back = std::exchange(_backUI, nullptr)) {
        back->RemoveButtonEvent(c_recordCancelId);
        back->Dispose();
    }
    Destroy(GetSceneObject());
}

void RecordLayout::SetData(const std::string& playerCode) { _playerCode->SetText(playerCode); }
void RecordLayout::MoveIntoLogbook() {
    constexpr float c_footerHeight = 180;
    // Lifts the lower edge of the page by 180 and leaves the other edges alone.
    _page->SetOffsetMin({0, c_footerHeight});
    // Rows read this when they are filled, so it should be set before UpdateList.
    _friendList->CanVisit = false;
}
void RecordLayout::UpdateList(std::vector<FriendRecordViewModel> records, int friendAmount,
                              int friendLimitAmount) {
    // The inner text makes the fraction, for example from 12 and 30, and the outer one puts it
    // into the sentence.
    _friendNum->SetText(Localization::Get(
        "friend_mes_num", Localization::Get("cmn_mes_param_fraction", friendAmount, friendLimitAmount)));
    _friendList->SetViewModel(std::move(records));
}

void RecordLayout::Show() {
    ui::InOutAnimation::PlayIn(GetSceneObject()->GetComponent<Animator>());
    ui::PlaySystemSe("sys_paper_02");
    _backUI->Show();
}
Task<> RecordLayout::Hide() {
    _backUI->Hide();
    return ui::InOutAnimation::Out(GetSceneObject()->GetComponent<Animator>(), GetCancellationToken());
}

}  // namespace game::screens
