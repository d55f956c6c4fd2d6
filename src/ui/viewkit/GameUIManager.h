#pragma once

#include "assets/loader/ResourceContent.h"
#include "data/view/DialogModels.h"
#include "framework/core/Singleton.h"
#include "framework/scenes/EnterSection.h"
#include "platform/container/Inject.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/DialogBase.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/viewkit/UIManager.h"

namespace platform {
class Material;
}

namespace game::ui {

// How a dialog is made; flags combine with "|".
enum class CreateDialogFlag {
    None = 0,
    Topmost = 1,  // on the system canvas
    BackBlur = 2,
    DisableBG = 4,
    DisableAlert = 8,
    DisableNegative = 16,
    EnableParts = 32,  // with a place for more content
};
constexpr CreateDialogFlag operator|(CreateDialogFlag a, CreateDialogFlag b) {
    return static_cast<CreateDialogFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool HasFlag(CreateDialogFlag flags, CreateDialogFlag flag) {
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

// The answers of a dialog that was waited for.
struct DialogAction {
    static constexpr int Action_Yes = 0;
    static constexpr int Action_No = 1;
    static constexpr int Action_Canceled = -1;

    // What the one who waits makes of the tapped button, and of the back key.
    template <class T>
    using Callback = std::function<T(DialogBase& dialog, const UIEventParams& params)>;
    template <class T>
    using CanceledCallback = std::function<T(DialogBase& dialog)>;
};

// Through which screens bind buttons, open dialogs and reach the header, the footer and the home buttons. The
// application registers the class that makes the dialogs.
class GameUIManager : public Singleton<GameUIManager>, public Implements<IGlobalUIPresenter> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().NeedCreator().ResetOn("Reboot"); }

    Ptr<SceneObject> CanvasRoot() const { return _uiLayerRoot->CanvasRoot(); }
    Ptr<Camera> UICamera() const { return _uiCameraProvider->UICamera(); }
    static Ptr<UIManager> Base() { return UIManager::GetInstance(); }

    // In place of a container.
    void SetLayers(Ptr<IUILayerRoot> uiLayerRoot, Ptr<IUICameraProvider> uiCameraProvider) {
        _uiLayerRoot = uiLayerRoot;
        _uiCameraProvider = uiCameraProvider;
    }

    virtual Task<> Initialize();
    Task<> LoadSrFrameMaterial();
    Ptr<Material> GetSrFrameMaterial() const;  // none before it is loaded

    // Handlers of taps and other events. Those "with cancel" answer the back key too, under an id of their
    // own, while their widget can be used; the newest comes first unless the order says otherwise.
    using Action = OwnedCallback<void()>;
    using Register = UIManager::Register;
    UIEventInfoRef SetButtonEvent(const SceneTarget& target, Action callback);
    UIEventInfoRef SetEvent(const SceneTarget& eventTarget, const Register& registerEvent, Action callback);
    UIEventInfoRef SetEventWithCancel(const Ptr<Selectable>& eventTarget, const Register& registerEvent,
                                      Action callback, const std::string& cancelId, int cancelOrder = 0);
    UIEventInfoRef SetButtonEventWithCancel(const SceneTarget& target, Action callback,
                                            const std::string& cancelId, int cancelOrder = 0);
    // Before all others. The end of the handle takes back the back key only; the button goes on.
    [[nodiscard]] AutoReleaseHandle SetButtonEventWithCancelTopPriority(const SceneTarget& target,
                                                                        Action callback,
                                                                        const std::string& cancelId,
                                                                        int cancelOrder = 0);
    void RemoveButtonEventWithCancel(const UIEventInfoRef& ei, const std::string& cancelId = {});

    // What is there of the header, the footer and the home buttons.
    void Show() override;
    void ShowIfNecessary();
    Task<> Hide(bool immediate = false) override;                           // who is hidden already stays so
    [[nodiscard]] AutoReleaseHandle HideForAWhile(bool immediate = false);  // until the handle ends
    // The entrance at a start. Who is hidden waits for whoever has hidden him.
    Task<> ComeIn(bool withHeader = true);
    void SetInformationButtonBadgeActive(bool isActive) override;
    void SetPresentButtonBadgeActive(bool isActive) override;
    void SetMissionButtonBadgeActive(bool isActive) override;
    void SetFriendButtonBadgeActive(bool isActive) override;
    void SetShopButtonBadgeActive(bool isActive) override;
    void SetSettingButtonBadgeActive(bool isActive) override;
    Ptr<IGlobalMenuUIPresenter> GlobalMenuUIPresenter;
    Ptr<ICmnHeaderUIPresenter> CmnHeaderUIPresenter;
    Ptr<IBtnMenuUIPresenter> BtnMenuUIPresenter;

    bool CanCreateCmnToast = false;  // whether a back key without effect is answered
    virtual Task<Ptr<ICmnToastPresenter>> CreateCmnToast();

    // Dialogs. None in this class.
    virtual Ptr<DialogBase> CreateAndOpenErrorDialog(const data::UIDialogModel& model,
                                                     DialogBase::Callback callback,
                                                     CreateDialogFlag flags = {},
                                                     Ptr<SceneObject> parent = nullptr);
    virtual Ptr<DialogBase> CreateAndOpenTutorialTipsDialog(const data::UITutorialTipsDialogModel& model,
                                                            DialogBase::Callback callback,
                                                            CreateDialogFlag flags = {},
                                                            Ptr<SceneObject> parent = nullptr);
    virtual Ptr<DialogBase> CreateAndOpenTutorialTipsLSizeDialog(const data::UITutorialTipsDialogModel& model,
                                                                 DialogBase::Callback callback,
                                                                 CreateDialogFlag flags = {},
                                                                 Ptr<SceneObject> parent = nullptr);
    virtual Ptr<DialogBase> CreateAndOpenDialog(const data::UIDialogModel& model,
                                                DialogBase::Callback callback, CreateDialogFlag flags = {},
                                                Ptr<SceneObject> parent = nullptr);

    // Open a dialog and give the player's answer when it has gone for good: what the callbacks made of the
    // tapped button or the back key, or T's default.
    template <class T>
    Task<T> WaitCreateAndOpenDialog(data::UIDialogModel model,
                                    DialogAction::Callback<T> callback_Action = nullptr,
                                    DialogAction::CanceledCallback<T> callback_Canceled = nullptr,
                                    DialogBase::Callback callback_Common = nullptr,
                                    CreateDialogFlag flags = {}, Ptr<SceneObject> parent = nullptr,
                                    CancellationToken cancellationToken = {}) {
        const auto answer = co_await WaitForAnswer(
            std::move(model), callback_Action ? AnswerFunction(callback_Action) : nullptr,
            callback_Canceled ? CancelFunction(callback_Canceled) : nullptr, std::move(callback_Common),
            flags, std::move(parent), std::move(cancellationToken));
        const T* given = std::any_cast<T>(&answer);
        co_return given ? *given : T();
    }
    template <class T>
    Task<T> WaitCreateAndOpenDialog_Param(data::UIDialogModel model, T cancelParam,
                                          CreateDialogFlag flags = {}, Ptr<SceneObject> parent = nullptr,
                                          CancellationToken cancellationToken = {}) {
        return WaitCreateAndOpenDialog<T>(
            std::move(model),
            [](DialogBase&, const UIEventParams& params) { return std::any_cast<T>(params.at(0)); },
            [cancelParam](DialogBase&) { return cancelParam; }, nullptr, flags, std::move(parent),
            std::move(cancellationToken));
    }
    // The tapped button's index, or Action_Canceled.
    Task<int> WaitCreateAndOpenDialog_SelectInt(data::UIDialogModel model, CreateDialogFlag flags = {},
                                                Ptr<SceneObject> parent = nullptr,
                                                CancellationToken cancellationToken = {}) {
        return WaitCreateAndOpenDialog_Param<int>(std::move(model), DialogAction::Action_Canceled, flags,
                                                  std::move(parent), std::move(cancellationToken));
    }

    void OnDestroyed() override;

protected:
    using AnswerFunction = DialogAction::Callback<std::any>;
    using CancelFunction = DialogAction::CanceledCallback<std::any>;
    virtual Task<std::any> WaitForAnswer(data::UIDialogModel model, AnswerFunction onAction,
                                         CancelFunction onCanceled, DialogBase::Callback onAny,
                                         CreateDialogFlag flags, Ptr<SceneObject> parent,
                                         CancellationToken cancellationToken);

    using TemplateContent = assets::ResourceContentRef<SceneObject>;
    TemplateContent CmnDialogRC;
    TemplateContent TutorialTipsDialogRC;
    TemplateContent TutorialTipsLSizeDialogRC;

private:
    void SetUpToast();
    Task<> ShowToast();
    Task<bool> MakeToast();
    void DropToast();

    Inject<IUILayerRoot> _uiLayerRoot{Optional};
    Inject<IUICameraProvider> _uiCameraProvider{Optional};
    Ptr<ICmnToastPresenter> _cmnToastPresenter;
    EnterSection<bool> _cmnToastCreateSection;
    assets::ResourceContentRef<Material> _srFrameMaterialRC;
};

}  // namespace game::ui
