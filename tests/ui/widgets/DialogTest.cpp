#include <gmock/gmock.h>

#include "assets/loader/ResourceLoader.h"
#include "framework/localization/Localization.h"
#include "platform/event/EventSystem.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Button.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/widgets/CommonDialogViewController.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UILayoutCmnToast.h"
#include "ui/widgets/UILayoutTutorialInfoDialog.h"

namespace game::ui {
namespace {

using data::DialogButtonType;
using Type = DialogBase::CallbackType;

class Dialogs : public PaintedStage {
protected:
    Dialogs() {
        screen = New<CommonScreen>();
        screen->View()->GetSceneObject()->SetParent(canvas, false);
        layers = New<StageLayers>(MakePlace("Post"));
        presentation = New<RZPostModalPresentationDelegateWithoutBlurAndBg>(layers, false);
        player.Wait(0.1f);
    }
    Ref<CommonDialogViewController> Ask(const data::UIDialogModel& model, CreateDialogFlag flags = {},
                                        bool isCancelable = true) {
        const auto callback = [this](DialogBase& dialog, Type type, const UIEventParams& params) {
            told.push_back(type);
            if (type != Type::Action) return;
            answer = std::any_cast<int>(params.at(0));
            dialog.Finish();
        };
        auto page = New<CommonDialogViewController>(
            CommonDialogViewController::Args{model, flags, callback, nullptr, isCancelable});
        page->TapGuard = Ptr<ITapGuard>(layers);
        page->PresentationStyle = RZUIModalPresentationStyle::Custom;
        page->PresentationDelegate = presentation;
        test::Await(screen->PresentModally(page));
        told.clear();
        answer = -1;
        return page;
    }

    class CommonScreen final : public RZUIViewControllerOf<RZUIView> {};
    Ref<CommonScreen> screen;
    Ref<StageLayers> layers;
    Ref<IRZUIModalPresentationDelegate> presentation;
    std::vector<Type> told;
    int answer = -1;
};

TEST_F(Dialogs, EachButtonAnswersWithThePlaceOfItsText) {
    struct Case {
        DialogButtonType type;
        std::vector<std::string> texts;
    };
    for (const auto& [type, texts] :
         {Case{DialogButtonType::Confirm, {"Fine"}}, Case{DialogButtonType::YesNo, {"Yes", "No"}},
          Case{DialogButtonType::YesYesNo, {"One", "Two", "None"}},
          Case{DialogButtonType::NegativeCloseSetting, {"Retire", "Close", "Options"}}}) {
        for (size_t i = 0; i < texts.size(); ++i) {
            SCOPED_TRACE(texts[i]);
            const auto page = Ask({type, "Title", "Message", texts});
            EXPECT_EQ(layers->guards, 1) << "the screen behind can't be touched";
            player.WaitToSee("Title");
            player.Wait(0.5f);
            player.Tap(texts[i]);
            player.WaitFor("the end", [&] { return !page->IsViewLoaded(); });
            EXPECT_EQ(answer, static_cast<int>(i));
            EXPECT_EQ(layers->guards, 0);
        }
    }
}

TEST_F(Dialogs, ADisabledButtonIsDeafAndTheBackKeyAnswersIfItMay) {
    const auto page =
        Ask({DialogButtonType::YesNo, "", "Message", {"Yes", "No"}}, CreateDialogFlag::DisableNegative);
    player.Wait(0.5f);
    EXPECT_FALSE(page->View()
                     ->GetSceneObject()
                     ->FindDeep("negativeButton")
                     ->GetComponent<UIButton>()
                     ->Button()
                     ->IsInteractable());
    player.PressBack();
    player.WaitFor("the end", [&] { return !page->IsViewLoaded(); });
    EXPECT_THAT(told, testing::Contains(Type::Canceled));

    const auto stubborn = Ask({DialogButtonType::Confirm, "", "Message", {"Fine"}}, {}, false);
    player.Wait(0.5f);
    player.PressBack();
    player.Wait(0.5f);
    EXPECT_TRUE(stubborn->IsViewLoaded());
}

TEST_F(Dialogs, WhenItsObjectGoesThePageGoesToo) {
    const auto page = Ask({DialogButtonType::Confirm, "", "Message", {"Fine"}});
    DestroyNow(UIManager::GetInstance()->GetDisplayDialog()->GetSceneObject());
    player.WaitFor("the end", [&] { return !page->IsViewLoaded(); });
    EXPECT_EQ(layers->guards, 0);
    EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled());
}

TEST_F(Dialogs, TipsAreReadPageByPage) {
    const auto base = UIManager::GetInstance();
    const auto content = test::Await(
        assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/UI/Common/UI_Layout_Tutorial_InfoDialog"));
    ASSERT_TRUE(content);
    const auto dialog = base->CreateDialog<UILayoutTutorialInfoDialog>(
        content->GetOriginal(assets::HolderCollectionType::NoCollection), canvas, 0, nullptr);
    dialog->Setup({{{"First", 1, "", "One"}, {"Second", 2, "", "Two"}}}, {}, layers, nullptr, nullptr);
    base->OpenDialog(dialog);
    player.WaitToSee("One");
    player.PressBack();
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("One")) << "it can't be left on the first page";
    player.Tap("positiveButton");
    EXPECT_TRUE(player.Sees("Two"));
    player.Wait(0.2f);
    player.PressBack();
    player.Wait(0.2f);
    EXPECT_TRUE(player.Sees("One"));
    for (int i = 0; i < 2; ++i) {
        player.Tap("positiveButton");
        player.Wait(0.2f);
    }
    player.WaitFor("the end", [&] { return !dialog; });
}

TEST_F(Dialogs, TheBackButtonAndTheBackKeyDoTheSame) {
    int backs = 0;
    const auto button = test::Await(UILayoutCmnBtnBack::Create(MakePlace("Screen")));
    ASSERT_TRUE(button);
    EXPECT_FALSE(player.Sees("button"));
    button->SetButtonEvent([&] { ++backs; }, "Screen");
    button->Show();
    player.Tap("button");
    player.Wait(0.2f);
    player.PressBack();
    player.Wait(0.2f);
    EXPECT_EQ(backs, 2);
    button->SetGrayOut(true);
    player.PressBack();
    player.Wait(0.2f);
    button->SetGrayOut(false);
    button->RemoveButtonEvent("Screen");
    player.PressBack();
    player.Tap("button");
    EXPECT_EQ(backs, 2);
    button->Dispose();
    player.Wait(0.1f);
    EXPECT_FALSE(button);
}

TEST_F(Dialogs, AToastLiesOnTop) {
    test::Await(Localization::InitializeLocalization({}));
    const auto toast = test::Await(UILayoutCmnToast::Create(canvas));
    ASSERT_TRUE(toast);
    MakePlace("Later");
    toast->Show();
    toast->ToLastSibling();
    EXPECT_EQ(toast->GetSceneObject()->SiblingIndex() + 1, static_cast<int>(canvas->ChildCount()));
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("You can't go back"));
    player.Wait(2);
    EXPECT_FALSE(player.Sees("You can't go back")) << "it goes by itself";
    const auto corners = RectangleOf(*toast)->WorldCorners();
    for (const auto& hit : EventSystem::HitsAt(((corners[0] + corners[2]) * 0.5f).XY()))
        EXPECT_FALSE(hit.object->IsChildOf(*toast->GetSceneObject())) << "unseen, it kept touches away";
    toast->Dispose();
}

}  // namespace
}  // namespace game::ui
