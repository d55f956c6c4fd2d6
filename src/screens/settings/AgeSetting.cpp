#include "screens/settings/AgeSetting.h"

#include "data/user/UserHolders.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/AgeUseCases.h"

namespace game::screens {

using data::EnumAgeLimitType;

static std::string AgeName(EnumAgeLimitType age) {
    switch (age) {
        case EnumAgeLimitType::Under15:
            return Localization::Get("age_setting_under15");
        case EnumAgeLimitType::Over16Under19:
            return Localization::Get("age_setting_over16Under19");
        default:
            return Localization::Get("age_setting_over20");
    }
}

static std::string AgeLimit(EnumAgeLimitType age) {
    if (age == EnumAgeLimitType::Over20) return Localization::Get("age_setting_unlimited");
    const int limit = usecases::AgeSettingUseCase().GetPurchaseLimitValue(0).at(age);
    return Localization::Get("age_setting_limit", data::UIUtility::NumToString(limit));
}

// The list

struct UILayoutAgeSetting final : CancellationComponent {
    Serialized<Label> title{"title"}, topDescription{"topDescription"};
    Serialized<Label> bottomDescription{"bottomDescription"};
    Serialized<Label> limitUnder15{"limitUnder15"}, limitOver16Under19{"limitOver16Under19"};
    Serialized<Label> limitOver20{"limitOver20"};
    Serialized<Label> under15Class{"under15Class"}, over16Under19Class{"over16Under19Class"};
    Serialized<Label> over20Class{"over20Class"};
    Serialized<ui::UIButton> under15Button{"under15Button"}, over16Under19Button{"over16Under19Button"};
    Serialized<ui::UIButton> over20Button{"over20Button"}, backButton{"backButton"};
};
static const Template<UILayoutAgeSetting> s_ageSetting{"Prefabs/UI/OutGame/Menu/UI_Layout_AgeSetting"};

Task<> AgeSettingViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutAgeSetting>(s_ageSetting.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->title->SetText(Localization::Get("age_setting_title"));
    layout->topDescription->SetText(Localization::Get("age_setting_top_description"));
    layout->bottomDescription->SetText(Localization::Get("age_setting_bottom_description"));
    const std::tuple<EnumAgeLimitType, Ptr<ui::UIButton>, Ptr<Label>, Ptr<Label>> rows[] = {
        {EnumAgeLimitType::Under15, layout->under15Button, layout->under15Class, layout->limitUnder15},
        {EnumAgeLimitType::Over16Under19, layout->over16Under19Button, layout->over16Under19Class,
         layout->limitOver16Under19},
        {EnumAgeLimitType::Over20, layout->over20Button, layout->over20Class, layout->limitOver20}};
    for (const auto& [age, button, name, limit] : rows) {
        button->SetButtonEvent({this, Tapped([this, age = age] { return Choose(age); })});
        name->SetText(AgeName(age));
        limit->SetText(AgeLimit(age));
    }
    layout->backButton->SetButtonEventWithCancel({this, Tapped([this] { return OnBack(); })},
                                                 "onBackAgeSetting");
}

Task<> AgeSettingViewController::Choose(EnumAgeLimitType age) {
    const auto confirmation = _ageConfirmFactory->Create({age});
    co_await _windows.ShowAndWait(this, confirmation, WindowPlace::SystemBare, true);
    if (confirmation->IsConfirmed) co_await Dismiss(false);
}

Task<> AgeSettingViewController::OnBack() {
    co_await Dismiss();
    if (OnClickBackButton) OnClickBackButton();
}

// The question

struct UILayoutAgeConfirm final : CancellationComponent {
    Serialized<Label> title{"title"}, description{"description"}, age{"age"}, limit{"limit"};
    Serialized<ui::UIButton> okButton{"okButton"}, cancelButton{"cancelButton"};
};
static const Template<UILayoutAgeConfirm> s_ageConfirm{"Prefabs/UI/OutGame/Menu/UI_Layout_AgeConfrimation"};

Task<> AgeConfirmViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutAgeConfirm>(s_ageConfirm.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->title->SetText(Localization::Get("age_setting_title"));
    layout->description->SetText(Localization::Get("age_confirm_description"));
    layout->age->SetText(AgeName(_args.LimitType));
    layout->limit->SetText(AgeLimit(_args.LimitType));
    layout->okButton->SetButtonEvent(
        {this, Tapped([this, object = layout->GetSceneObject()] { return OnOk(object); })});
    layout->cancelButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onBackAgeConfirm");
}

Task<> AgeConfirmViewController::OnOk(Ptr<SceneObject> layout) {
    _userStoreInfo->Set(co_await _useCase->ChangeAgeLimit(_args.LimitType));
    IsConfirmed = true;
    if (layout) layout->SetActive(false);
    co_await _dialogs->PlayConfirmDialogAsync(
        this, Localization::Get("age_setting_title"), Localization::Get("age_confirm_done"),
        {.isSwitchWindow = true, .flag = ui::CreateDialogFlag::DisableBG});
    co_await Dismiss(false);
}

// The answer of last time

struct UILayoutAgeDialog final : CancellationComponent {
    Serialized<Label> age{"age"}, money{"money"};
    Serialized<ui::UIButton> backButton{"backButton"};
};
static const Template<UILayoutAgeDialog> s_ageDialog{"Prefabs/UI/OutGame/Menu/UI_Layout_AgeDialog"};

Task<> AgeDialogViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutAgeDialog>(s_ageDialog.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseAgeDialog");
    const bool isKnown =
        _args.AgeLimitType >= EnumAgeLimitType::Under15 && _args.AgeLimitType <= EnumAgeLimitType::Over20;
    layout->age->SetText(isKnown ? AgeName(_args.AgeLimitType) : "");
    layout->money->SetText(isKnown ? AgeLimit(_args.AgeLimitType) : "");
}

}  // namespace game::screens
