#pragma once

#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/widgets/CommonDialogViewController.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::ui {

class RZUICanvas;
struct IUIBlur;
struct ITopBGPresenter;

// How a question is shown; callers name only what is special: {.isCancelable = false}
struct ConfirmDialogOptions {
    bool isSwitchWindow = false;  // the screen below leaves meanwhile
    CreateDialogFlag flag = CreateDialogFlag::Topmost | CreateDialogFlag::BackBlur;
    DialogBase::Callback callback;  // instead of the usual one: the answer is then its own business
    Ptr<Transform> attachParts;     // more content inside the dialog
    bool isCancelable = true;       // by the back key, which counts as no
    bool isMessageCenter = false;   // of questions made from texts
    std::function<void(CommonDialogViewController& controller)> onDialogOpened;
    bool withoutBlurAndBg = false;
};

// Asks the player over a screen, or over everything without a parent. Each question ends with its dialog, and
// also when the screen that asks goes away; nobody has agreed to anything then.
struct ICommonConfirmDialogPlayer {
    enum class YesYesNoResultType { Yes1 = 0, Yes2 = 1, No = 2 };
    using Parent = Ptr<RZUIViewController>;
    using Options = ConfirmDialogOptions;

    virtual ~ICommonConfirmDialogPlayer() = default;
    virtual Task<> PlayConfirmDialogAsync(Parent parent, data::UIDialogModel uiDialogModel,
                                          Options options = {}) = 0;
    virtual Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, data::UIDialogModel uiDialogModel,
                                                   Options options = {}) = 0;
    virtual Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent parent,
                                                                    data::UIDialogModel uiDialogModel,
                                                                    Options options = {}) = 0;

    // From texts. The buttons are OK and No unless they are named.
    Task<> PlayConfirmDialogAsync(Parent parent, std::string message, Options options = {});
    Task<> PlayConfirmDialogAsync(Parent parent, std::string title, std::string message,
                                  Options options = {});
    Task<> PlayConfirmDialogAsync(Parent parent, std::string title, std::string message,
                                  std::string buttonText, Options options = {});
    Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, std::string message, Options options = {});
    Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, std::string title, std::string message,
                                           Options options = {});
    Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, std::string title, std::string message,
                                           std::string okButtonText, Options options = {});
    Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, std::string title, std::string message,
                                           std::string okButtonText, std::string cancelButtonText,
                                           Options options = {});
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent parent, std::string title,
                                                            std::string message, std::string yes1Button,
                                                            std::string yes2Button, Options options = {});
    // The negative button warns.
    Task<bool> PlayConfirmAlertNegativeDialogAsync(Parent parent, std::string title, std::string message,
                                                   std::string okButtonText, std::string cancelButtonText,
                                                   Options options = {});
};

class CommonConfirmDialogPlayer final : public Object, public Implements<ICommonConfirmDialogPlayer> {
public:
    using ICommonConfirmDialogPlayer::PlayConfirmDialogAsync;
    using ICommonConfirmDialogPlayer::PlayConfirmYesNoDialogAsync;
    using ICommonConfirmDialogPlayer::PlayConfirmYesYesNoDialogAsync;

    Task<> PlayConfirmDialogAsync(Parent parent, data::UIDialogModel uiDialogModel, Options options) override;
    Task<bool> PlayConfirmYesNoDialogAsync(Parent parent, data::UIDialogModel uiDialogModel,
                                           Options options) override;
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent parent, data::UIDialogModel uiDialogModel,
                                                            Options options) override;

private:
    // The index of the tapped button; the given one when none was tapped.
    Task<int> Play(Parent parent, data::UIDialogModel uiDialogModel, Options options, int otherwise);
    Ref<IRZUIModalPresentationDelegate> Presentation(const Options& options) const;

    Inject<IFactory<CommonDialogViewController>> _commonDialogFactory;
    Inject<IUIBlur> _uiBlur{Optional};
    Inject<IUILayerRoot> _uiLayerRoot;
    Inject<ITopBGPresenter> _topBgPresenter{Optional};
    Inject<RZUICanvas> _systemCanvas;
    Inject<ISystemSePlayer> _sePlayer{Optional};
};

}  // namespace game::ui
