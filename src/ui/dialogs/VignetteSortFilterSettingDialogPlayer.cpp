/*
 * Lets the player edit the sorting and filtering of vignettes in a dialog and tells the caller
 * whether the setting changed. Play copies the global setting, wires the parts through SetupParts
 * and shows them inside a confirm dialog. Each press acts at once: sorting goes through ChooseSort
 * into the global setting, filters through FilterUtility. There is no step that takes choices back
 * on closing; Play only compares the setting with its copy and saves on a difference.
 */
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"

#include "data/master/EventAccessors.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIDialogPartsCmnSort.h"

namespace game::ui {

static VignetteSortFilterSetting& SortFilterSetting() {
    return VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
}

// A value goes from off to falling, rising, and off again; a long press turns it off at once. There are two
// of them: without a first one the next choice becomes it, otherwise it takes the place of the second.
static void ChooseSort(UIDialogPartsCmnSort& parts, SortType type, UISortButton& button, bool isLongPress) {
    auto& setting = SortFilterSetting();
    const auto turnOff = [&](SortType& place) {
        place = SortType::None;
        button.SetNumber(0);
        button.SetOrder(UISortButton::Order::None);
        button.ChangeState(false);
    };
    // For a value that already has a place: falling becomes rising, and rising or a long press
    // empties the place.
    const auto goOn = [&](SortType& place, bool& isAscending) {
        if (isAscending || isLongPress) return turnOff(place);
        isAscending = true;
        button.SetOrder(UISortButton::Order::Asc);
        button.ChangeState(true);
    };
    const auto begin = [&](SortType& place, bool& isAscending, int number) {
        place = type;
        // The place may still carry the direction of an earlier value, as turnOff leaves it alone;
        // a new value has to start falling.
        isAscending = false;
        button.SetNumber(number);
        button.SetOrder(UISortButton::Order::Desc);
        button.ChangeState(true);
    };

    if (type == setting.PrimarySortCondition) {
        goOn(setting.PrimarySortCondition, setting.IsPrimarySortAscending);
    } else if (type == setting.SecondarySortCondition) {
        goOn(setting.SecondarySortCondition, setting.IsSecondarySortAscending);
    } else if (isLongPress) {
        // The value holds neither place, so the setting stays untouched and only the button is
        // cleared.
        button.Clear();
    } else if (setting.PrimarySortCondition == SortType::None) {
        begin(setting.PrimarySortCondition, setting.IsPrimarySortAscending, 1);
    } else {
        // With A first and B second, choosing C clears B's button and makes C number 2. With the
        // second place empty there may be no button to clear.
        if (const auto replaced = parts.GetButton(setting.SecondarySortCondition)) replaced->Clear();
        begin(setting.SecondarySortCondition, setting.IsSecondarySortAscending, 2);
    }
}

void VignetteSortFilterSettingDialogPlayer::SetupParts(const Ptr<UIDialogPartsCmnSort>& parts) {
    // Off by default; Play turns it on afterwards, so this has to run before that.
    parts->SetActiveButton(SortType::Bonus, false);
    parts->OnSelectedSort = [parts](SortType type, const Ptr<UISortButton>& button, bool isLongPress) {
        ChooseSort(*parts, type, *button, isLongPress);
    };
    parts->OnSelectedFilter = [](FilterType type, EnumElementType element,
                                 const Ptr<ExSwitchButton>& button) {
        // Flips the stored state and shows the result, so the button follows the filter and not
        // its own last look.
        const bool isOn = !FilterUtility::GetFilter(type, element);
        FilterUtility::SetFilter(isOn, type, element);
        button->ChangeState(isOn, false, true);
    };
    parts->OnReset = [parts] {
        PlaySystemSe("sys_pop_close");
        parts->Clear();
        SortFilterSetting() = {};
    };
}

Task<bool> VignetteSortFilterSettingDialogPlayer::PlayAsyncFromFormation(Ptr<RZUIViewController> parent) {
    return Play(std::move(parent),
                !_mstEventHarvestFestivalSpecialCharacters->GetAll(_timeProvider->TimeOffset()).empty());
}

Task<bool> VignetteSortFilterSettingDialogPlayer::Play(Ptr<RZUIViewController> parent, bool hasBonus) {
    // Has to be a copy: the function returns a reference to the setting that the buttons change.
    const auto before = SortFilterSetting();
    const auto parts = co_await UIDialogPartsCmnSort::Create();
    if (!parts) co_return false;
    SetupParts(parts);
    if (hasBonus) parts->SetActiveButton(SortType::Bonus, true);

    data::UIDialogModel model{data::DialogButtonType::CloseIcon,
                              {},
                              {},
                              {Localization::Get("cmn_mes_close"), Localization::Get("cmn_mes_reset")}};
    ConfirmDialogOptions options;
    // Replaces the default flags, so this dialog is not Topmost.
    options.flag = CreateDialogFlag::BackBlur;
    options.attachParts = parts->GetTransform();
    // Stands in for the player's usual callback, which would finish at any button. Here only index
    // 0, close, does; index 1, reset, leaves the dialog open. The sound also has to be played
    // here.
    options.callback = [](DialogBase& dialog, DialogBase::CallbackType type, const UIEventParams& params) {
        const int* button = params.empty() ? nullptr : std::any_cast<int>(&params[0]);
        const bool isClosed = type == DialogBase::CallbackType::Action && button && *button == 0;
        if (isClosed || type == DialogBase::CallbackType::Canceled) PlaySystemSe("sys_pop_close");
        if (isClosed) dialog.Finish();
    };
    co_await _dialogPlayer->PlayConfirmDialogAsync(std::move(parent), std::move(model), std::move(options));

    // Compares values, not presses: choices that end where they began save nothing and return
    // false.
    if (SortFilterSetting() == before) co_return false;
    _vignetteSortFilterSettingSaver->Save(VignetteSortFilterSettingGlobal::Record());
    co_return true;
}

}  // namespace game::ui
