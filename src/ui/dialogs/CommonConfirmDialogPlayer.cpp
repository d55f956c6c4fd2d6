/*
 * Asks the player a question in a modal dialog and turns the tapped button into an answer. The
 * forms that take texts fill in missing titles and button names, build a model and hand it to the
 * virtual form of the same kind. Those three forms all go through Play, which presents the dialog,
 * waits until it is unloaded and returns a button index. Each passes Play the index to assume when
 * nothing was tapped, and reads the result as nothing, a bool or a YesYesNoResultType.
 */
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/task/CompletionSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::ui {

namespace {

using data::DialogButtonType, data::UIDialogModel;

std::string Ok() { return Localization::Get("cmn_mes_ok"); }
std::string No() { return Localization::Get("cmn_mes_no"); }

// The order of buttonTexts matters, since answers are read back as indexes: the first text belongs
// to 0, the next to 1.
UIDialogModel Model(DialogButtonType type, std::string title, std::string message,
                    std::vector<std::string> buttonTexts, const ConfirmDialogOptions& options) {
    return {type, std::move(title), std::move(message), std::move(buttonTexts), options.isMessageCenter};
}

}  // namespace

Task<> ICommonConfirmDialogPlayer::PlayConfirmDialogAsync(Parent parent, std::string message,
                                                          Options options) {
    return PlayConfirmDialogAsync(std::move(parent), {}, std::move(message), Ok(), std::move(options));
}
Task<> ICommonConfirmDialogPlayer::PlayConfirmDialogAsync(Parent parent, std::string title,
                                                          std::string message, Options options) {
    return PlayConfirmDialogAsync(std::move(parent), std::move(title), std::move(message), Ok(),
                                  std::move(options));
}
Task<> ICommonConfirmDialogPlayer::PlayConfirmDialogAsync(Parent parent, std::string title,
                                                          std::string message, std::string buttonText,
                                                          Options options) {
    // Built in a statement of its own because Model reads options, which the call below moves
    // from. Within one argument list the order of the two would be open.
    auto model = Model(DialogButtonType::Confirm, std::move(title), std::move(message),
                       {std::move(buttonText)}, options);
    // With a model instead of texts, overload resolution picks the virtual form, which the
    // concrete player implements.
    return PlayConfirmDialogAsync(std::move(parent), std::move(model), std::move(options));
}
Task<bool> ICommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync(Parent parent, std::string message,
                                                                   Options options) {
    return PlayConfirmYesNoDialogAsync(std::move(parent), {}, std::move(message), Ok(), No(),
                                       std::move(options));
}
Task<bool> ICommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync(Parent parent, std::string title,
                                                                   std::string message, Options options) {
    return PlayConfirmYesNoDialogAsync(std::move(parent), std::move(title), std::move(message), Ok(), No(),
                                       std::move(options));
}
Task<bool> ICommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync(Parent parent, std::string title,
                                                                   std::string message,
                                                                   std::string okButtonText,
                                                                   Options options) {
    return PlayConfirmYesNoDialogAsync(std::move(parent), std::move(title), std::move(message),
                                       std::move(okButtonText), No(), std::move(options));
}
Task<bool> ICommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync(Parent parent, std::string title,
                                                                   std::string message,
                                                                   std::string okButtonText,
                                                                   std::string cancelButtonText,
                                                                   Options options) {
    // The agreeing text has to stay first, because only index 0 is read as true.
    auto model = Model(DialogButtonType::YesNo, std::move(title), std::move(message),
                       {std::move(okButtonText), std::move(cancelButtonText)}, options);
    return PlayConfirmYesNoDialogAsync(std::move(parent), std::move(model), std::move(options));
}
Task<bool> ICommonConfirmDialogPlayer::PlayConfirmAlertNegativeDialogAsync(Parent parent, std::string title,
                                                                           std::string message,
                                                                           std::string okButtonText,
                                                                           std::string cancelButtonText,
                                                                           Options options) {
    auto model = Model(DialogButtonType::AlertNegative, std::move(title), std::move(message),
                       {std::move(okButtonText), std::move(cancelButtonText)}, options);
    // Only the dialog type differs from a yes-no question; the answer is read the same way, so
    // true still means the first button.
    return PlayConfirmYesNoDialogAsync(std::move(parent), std::move(model), std::move(options));
}
auto ICommonConfirmDialogPlayer::PlayConfirmYesYesNoDialogAsync(Parent parent, std::string title,
                                                                std::string message, std::string yes1Button,
                                                                std::string yes2Button, Options options)
    -> Task<YesYesNoResultType> {
    // No comes third and so gets index 2, the value of YesYesNoResultType::No.
    auto model = Model(DialogButtonType::YesYesNo, std::move(title), std::move(message),
                       {std::move(yes1Button), std::move(yes2Button), No()}, options);
    return PlayConfirmYesYesNoDialogAsync(std::move(parent), std::move(model), std::move(options));
}

Task<> CommonConfirmDialogPlayer::PlayConfirmDialogAsync(Parent parent, UIDialogModel uiDialogModel,
                                                         Options options) {
    // There is nothing to choose, so the index is dropped and the 0 has no effect.
    co_await Play(std::move(parent), std::move(uiDialogModel), std::move(options), 0);
}

Task<bool> CommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync(Parent parent, UIDialogModel uiDialogModel,
                                                                  Options options) {
    // 1 is the answer assumed without a tap: a dialog that just goes away yields 1 == 0, which is
    // false.
    co_return co_await Play(std::move(parent), std::move(uiDialogModel), std::move(options), 1) == 0;
}

auto CommonConfirmDialogPlayer::PlayConfirmYesYesNoDialogAsync(Parent parent, UIDialogModel uiDialogModel,
                                                               Options options) -> Task<YesYesNoResultType> {
    constexpr auto no = static_cast<int>(YesYesNoResultType::No);
    const int index = co_await Play(std::move(parent), std::move(uiDialogModel), std::move(options), no);
    // 0 gives Yes1 and 1 gives Yes2. Anything else, be it 2, a negative index or one too large,
    // counts as No, so the cast can't produce a value that the enum doesn't name.
    co_return index >= 0 && index < no ? static_cast<YesYesNoResultType>(index) : YesYesNoResultType::No;
}

Ref<IRZUIModalPresentationDelegate> CommonConfirmDialogPlayer::Presentation(const Options& options) const {
    // The plain variant gets neither the blur nor the background presenter. The other gets both as
    // they were injected, and since they are optional, either may be missing.
    if (options.withoutBlurAndBg) {
        return New<RZSystemModalPresentationDelegateWithoutBlurAndBg>(_systemCanvas, _uiLayerRoot,
                                                                      options.isSwitchWindow);
    }
    return New<RZSystemModalPresentationDelegate>(_uiBlur, _systemCanvas, _uiLayerRoot, _topBgPresenter,
                                                  options.isSwitchWindow);
}

// Completes when the dialog has been unloaded, not at the tap, so a caller that goes on afterwards
// no longer has the dialog on the screen. The value of otherwise has to be one that the caller
// doesn't take for consent.
Task<int> CommonConfirmDialogPlayer::Play(Parent parent, UIDialogModel uiDialogModel, Options options,
                                          int otherwise) {
    if (!parent) parent = _systemCanvas->RootViewController();
    // Shared between this task and the callback, which the dialog keeps: whichever of them lives
    // longer still has a valid place to use.
    const auto tapped = std::make_shared<int>(otherwise);
    // With a callback of the caller's own nothing writes to tapped, so the result is the value of
    // otherwise: a yes-no question then returns false even if the first button was tapped. Such a
    // callback also has to finish the dialog and play the closing sound itself.
    if (!options.callback) {
        const Ptr<ISystemSePlayer> sounds = _sePlayer;
        options.callback = [tapped, sounds](DialogBase& dialog, DialogBase::CallbackType type,
                                            const UIEventParams& params) {
            if (type == DialogBase::CallbackType::Closed && sounds)
                sounds->PlaySe(SystemSeCue::sys_pop_close).Forget();
            if (type != DialogBase::CallbackType::Action) return;
            // The pointer form of any_cast gives null for another type instead of throwing. The
            // answer then stays as it was, but the dialog still finishes.
            const int* index = params.empty() ? nullptr : std::any_cast<int>(&params[0]);
            if (index) *tapped = *index;
            dialog.Finish();
        };
    }
    const Ref<CommonDialogViewController> controller =
        _commonDialogFactory->Create({std::move(uiDialogModel), options.flag, options.callback,
                                      options.attachParts, options.isCancelable});
    // Set before presenting, since it determines how the dialog comes up.
    controller->PresentationDelegate = Presentation(options);
    co_await parent->PresentModally(controller);
    if (options.onDialogOpened) options.onDialogOpened(*controller);

    // Waiting for the unloading rather than for a tap covers the other ways out too, such as the
    // back key or the asking screen going away; a wait for the tap would never end there.
    const CompletionSource<> gone;
    controller->OnUnLoad([gone] { gone.TrySetResult(); });
    co_await gone.Task();
    co_return *tapped;
}

}  // namespace game::ui
