#include <gtest/gtest.h>

#include "ui/common/ViewModelBase.h"

namespace game::ui {
namespace {

TEST(ViewModel, TellsOfEachChangeOnce) {
    const auto model = ViewModel_UI::GetInstance();
    std::string told;
    auto message = model->Bind("Message", [&](ViewModel_UI& changed) { told += changed.Message() + " "; });
    (void)model->Bind("Interactable", [&](ViewModel_UI&) { told += "touch "; });
    model->SetMessage("a");
    model->SetMessage("a");
    model->SetInteractable(true);
    message.Dispose();
    model->SetMessage("b");
    EXPECT_EQ(told, "a touch ");
    ViewModel_UI::Destroy();
    EXPECT_FALSE(ViewModel_UI::IsInstance());
}

}  // namespace
}  // namespace game::ui
