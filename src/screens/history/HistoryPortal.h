#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/record/Enum.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
class UIButton;
}

namespace game::screens {

struct IHistoryWireFrame;

ENUM(HistoryType, Adventure, Friend, PictureBook);

// A large button for each section of the logbook.
class UILayoutHistoryPortal final : public CancellationComponent {
public:
    void Setup();
    void Show();
    // Shows the choice, then ends with the action.
    void SelectedAction(HistoryType type, std::function<void()> endAction);

    std::function<void(HistoryType type)> OnSelected;

private:
    // One sequence at a time: the next one ends the last.
    void Play(int32_t state, std::function<void()> end);
    void SetButtonEnable(bool isEnabled);

    Serialized<std::vector<ui::UIButton>> _buttons{"button"};  // by their section
    AsyncFlow::CancellableTaskTokenSource _sequence;
};

// The logbook's first page. Adventures and the picture book have no pages here yet: choosing them leads back.
class HistoryViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    explicit HistoryViewController(Ptr<IHistoryWireFrame> wireFrame) : _wireFrame(std::move(wireFrame)) {}

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;

private:
    void OnSelected(HistoryType type);

    Ptr<IHistoryWireFrame> _wireFrame;
    Ptr<UILayoutHistoryPortal> _portalUI;
};

}  // namespace game::screens
