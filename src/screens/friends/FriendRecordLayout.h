#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/friends/FriendRecordViewModels.h"

namespace platform {
class Label;
class Rectangle;
}  // namespace platform
namespace game::ui {
class UIButton;
class UILayoutCmnBtnBack;
}  // namespace game::ui

namespace game::screens {

class UIFriendRecordList;

class UILayoutFriendRecord final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutFriendRecord>> Create(Ptr<SceneObject> parent);
    void Dispose();  // the back key belongs to the screen below again

    void SetData(const std::string& playerCode);
    void MoveIntoLogbook();  // above the footer, and too far away to visit anybody
    void UpdateList(std::vector<FriendRecordViewModel> records, int friendAmount, int friendLimitAmount);
    void Show();
    Task<> Hide();  // until it can't be seen

    std::function<void(int row, const std::string& key)> OnSelectedPanelAccessory;
    std::function<void()> OnBack, OnFriendCodeCopy, OnInvitation;

private:
    Task<> Setup();

    Serialized<Rectangle> _page{"page"};
    Serialized<Label> _playerCode{"playerCode"}, _friendNum{"friendNum"};
    Serialized<UIFriendRecordList> _friendList{"friendList"};
    Serialized<ui::UIButton> _friendCodeCopyButton{"friendCodeCopyButton"};
    Serialized<ui::UIButton> _invitationButton{"invitationButton"};
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
};

}  // namespace game::screens
