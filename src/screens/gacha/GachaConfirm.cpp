/*
 * Asks the player to confirm a draw and decides what a yes leads to. ViewDidLoad creates the
 * layout, wires the buttons and calls Setup, which turns the arguments into texts, cost rows and
 * alerts. The next button runs OnNext, which checks the end date, the play limit and the cost, and
 * then either accepts the draw or shows a warning, the shop or the home screen. The draw isn't
 * made here: accepting sets IsDoDraw and closes the window.
 */
#include "screens/gacha/GachaConfirm.h"

#include "data/master/MasterAccessors.h"
#include "data/rows/OrnamentRows.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"
#include "screens/gacha/GachaTutorials.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/windows/GachaConfirmDiamondDiff.h"
#include "screens/windows/LegalNotice.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::EnumGachaCostType;

// Fewer chosen characters than this bring up the alert: 4 show it, 5 don't.
static constexpr size_t c_selectGachaPickUpMaxCount = 5;

// The controller fills and wires the public parts directly. The cost rows and the warning are
// private, so that their visibility and content change together through ShowCost and ShowWarning.
class UILayoutGachaConfirm final : public CancellationComponent {
public:
    // Each row depends on its own optional, so a draw can show both rows, one or none. A row
    // without a value is hidden and its content isn't touched.
    void ShowCost(const GachaConsumeDiffArgs& diff, int64_t limitDiamond, int64_t limitItem) {
        _diamondDiff->GetSceneObject()->SetActive(diff.DiamondDiff.has_value());
        _itemDiff->GetSceneObject()->SetActive(diff.ItemDiff.has_value());
        if (diff.DiamondDiff) _diamondDiff->SetAllValue(*diff.DiamondDiff, limitDiamond);
        if (diff.ItemDiff) {
            _itemDiff->SetAllValue(diff.ItemDiff->IconText, diff.ItemDiff->BeforeValue,
                                   diff.ItemDiff->AfterValue, limitItem);
        }
    }
    // An empty text hides the whole alert, not just the label.
    void ShowWarning(const std::string& text) {
        _alertRoot->SetActive(!text.empty());
        _warningMessage->SetText(text);
    }

    Serialized<Label> limitDateTime{"limitDateTime"}, title{"title"}, description{"description"};
    Serialized<ui::UIButton> backButton{"backButton"}, nextButton{"nextButton"};
    Serialized<ui::UIButton> specificTradeLawButton{"specificTradeLawButton"};
    Serialized<SceneObject> alertSelectCharaNotEnough{"alertSelectCharaNotEnough"};

private:
    Serialized<Label> _warningMessage{"warningMessage"};
    Serialized<SceneObject> _alertRoot{"alertRoot"};
    Serialized<GachaConfirmDiamondDiff> _diamondDiff{"diamondDiff"};
    Serialized<GachaConfirmItemDiff> _itemDiff{"itemDiff"};
};
static const Template<UILayoutGachaConfirm> s_gachaConfirm{"Prefabs/UI/OutGame/Gacha/UI_Layout_GachaConfirm"};

Task<> GachaConfirmViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutGachaConfirm>(s_gachaConfirm.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The question before a draw has no layout");
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onBackGachaConfirm");
    _layout->nextButton->SetButtonEvent({this, Tapped([this] { return OnNext(); })});
    _layout->specificTradeLawButton->SetButtonEvent(
        {this, Tapped([this] { return LegalNotice::Show(_commonWireFrame, this); })});
    Setup();
}

Task<> GachaConfirmViewController::ViewDidAppear() {
    // The presenter is an optional injection, so without it the window just waits for a tap.
    if (_tutorial) RunBlocking(PlayTutorial());
    return {};
}
// Ends in the same OnNext as a tap on the button, so the checks of date, limit and cost hold in
// the tutorial too.
Task<> GachaConfirmViewController::PlayTutorial() {
    co_await _tutorial->Play(_layout->nextButton, ViewToken());
    co_await OnNext();
}

void GachaConfirmViewController::Setup() {
    const auto texts = Describe();
    _layout->title->SetText(_args.Name);
    _layout->limitDateTime->SetText(GetEndAtText());
    _layout->description->SetText(texts.Description);
    _layout->nextButton->SetText(texts.NextButton);
    _layout->ShowWarning(texts.Warning);
    _layout->ShowCost(_args.GachaConsumeDiff, _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND"),
                      _mstConst->GetValueLong("DISPLAY_LIMIT_GACHA_TICKET"));
    const auto& chosen = _args.SelectableCharaIds;
    // No list at all means there is nothing to choose and no alert. A list that is present but
    // empty counts as 0 chosen and does show it.
    _layout->alertSelectCharaNotEnough->SetActive(chosen && chosen->size() < c_selectGachaPickUpMaxCount);
    _layout->specificTradeLawButton->GetSceneObject()->SetActive(LegalNotice::IsNeeded());
}

std::string GachaConfirmViewController::GetEndAtText() const {
    // Asked first, so that a draw without an end gets its own text and its date isn't formatted.
    if (TimeUtility::IsIndefinitely(_timeProvider->TimeOffset(), _args.EndAt))
        return Localization::Get("gacha_confirm_limit_indefinitely");
    return LocalizeUtility::FormatDateToStringWithPlaceholder(Localization::Get("gacha_confirm_limit"),
                                                              _args.EndAt.ToLocalTime());
}

std::string GachaConfirmViewController::GetItemName() const {
    switch (_args.CostType) {
        case EnumGachaCostType::Diamond:
            return Localization::Get("gacha_cost_type_name_diamond");
        case EnumGachaCostType::PaidDiamondOnly:
            return Localization::Get("gacha_cost_type_name_paid_diamond_only");
        case EnumGachaCostType::Ticket:
            // Only tickets are named through CostId; the two kinds of diamonds have fixed names.
            return _mstItems->Get(_args.CostId)->LocalizeName();
        default:
            return {};
    }
}

// Picks the texts by cost type and by whether the player can pay. The results are filled by
// position: description, warning, button.
GachaConfirmViewController::Texts GachaConfirmViewController::Describe() const {
    const auto yes = Localization::Get("gacha_confirm_button_yes");
    const auto& diff = _args.GachaConsumeDiff;
    // A lambda, so that the item name is looked up only in the branches that use this text, not
    // for free draws or ads.
    const auto usual = [this] {
        return Localization::Get("gacha_confirm_description", GetItemName(), _args.CostNum, _args.DrawCount);
    };
    const auto lines = [](std::initializer_list<const char*> keys) {
        std::string text;
        // Each line ends with a break, the last one too, so a text made of at least one key is
        // never empty and ShowWarning shows the alert.
        for (const char* key : keys) text += Localization::Get(key) + "\n";
        return text;
    };
    switch (_args.CostType) {
        case EnumGachaCostType::Free:
            return {Localization::Get("gacha_confirm_free_description", _args.DrawCount), "", yes};
        case EnumGachaCostType::Ticket:
            return {usual(), diff.IsOverCost ? lines({"gacha_warning_ticket_shortage_label"}) : "", yes};
        case EnumGachaCostType::Ad:
            // All three texts are empty, which also hides the alert.
            return {};
        default:
            break;
    }
    // The cost types left after the switch are treated as diamonds; those other than
    // PaidDiamondOnly may use paid and free ones together.
    const bool isPaidOnly = _args.CostType == EnumGachaCostType::PaidDiamondOnly;
    const char* label = isPaidOnly ? "gacha_warning_paid_only_diamond_label" : "gacha_warning_diamond_label";
    // The label is shown even when the player has enough, so the alert is visible for diamond
    // draws in either case.
    if (!diff.IsOverCost) return {usual(), lines({label}), yes};
    const auto rest = diff.DiamondDiff.value_or(data::UserParameter::DiamondDiff());
    // The After values are what would remain, so a shortage makes them negative and the sign is
    // turned for the text. With AfterPaid -50 and AfterFree 20, an ordinary draw lacks 30 and a
    // paid-only one 50.
    const int64_t missing = -(isPaidOnly ? rest.AfterPaid : rest.AfterPaid + rest.AfterFree);
    return {Localization::Get("gacha_confirm_warning_diamond_shortage", missing),
            lines({isPaidOnly ? "gacha_warning_paid_only_diamond_shortage" : "gacha_warning_diamond_shortage",
                   label}),
            Localization::Get("gacha_confirm_button_diamond")};
}

Task<> GachaConfirmViewController::OnNext() {
    const auto& diff = _args.GachaConsumeDiff;
    // Checked on the tap and not on opening, so a draw that ends while the window is open is
    // refused. It comes before the other checks, and the player is sent home once the warning is
    // over.
    if (TimeUtility::IsAlreadyEnd(_timeProvider->TimeOffset(), _args.EndAt)) {
        co_await _gachaDrawWarningDialogPlayer->ShowWarningInvalidDate(this);
        co_await _globalMenuWireFrame->ToHome();
    } else if (diff.IsLimitPlayCount) {
        // Comes before the cost, so a player who has reached the limit and also lacks diamonds is
        // told of the limit and not sent to the shop.
        co_await _gachaDrawWarningDialogPlayer->ShowWarningLimitPlayCountDialog(this);
    } else if (!diff.IsOverCost) {
        // Set before the window closes, so that code waiting for the closing finds the answer in
        // place. The other branches leave it false.
        IsDoDraw = true;
        co_await Dismiss();
    } else if (_args.CostType == EnumGachaCostType::Ticket) {
        co_await _gachaDrawWarningDialogPlayer->ShowWarningNonEnoughTicketDialog(this);
    } else {
        // Reached when the cost isn't covered and isn't paid in tickets; the description has then
        // named the missing amount.
        co_await _gachaWireFrame->ToShop(this);
    }
}

}  // namespace game::screens
