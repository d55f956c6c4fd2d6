#include "ui/viewkit/GameUIManager.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/camera/Material.h"
#include "platform/widget/Button.h"

namespace game::ui {

using assets::ResourceLoader;

// ---- Life

Task<> GameUIManager::Initialize() {
    Base()->Initialize();
    CanCreateCmnToast = false;
    const auto token = GetCancellationToken();
    CmnDialogRC =
        co_await ResourceLoader::GetAsset<SceneObject>("Prefabs/UI/Common/UI_Layout_CmnDialog", token);
    TutorialTipsDialogRC = co_await ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/Common/UI_Layout_Tutorial_InfoDialog", token);
    TutorialTipsLSizeDialogRC = co_await ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/Common/UI_Layout_Tutorial_InfoDialog_Lsize", token);
    Base()->InitDialog(nullptr);
    SetUpToast();
}

Task<> GameUIManager::LoadSrFrameMaterial() {
    constexpr const char* c_frame = "Materials/UI/Common/UIPrismaticCard";
    const auto token = GetCancellationToken();
    if (co_await assets::ResourceManager::GetInstance()->HasAssetKey(c_frame, nullptr, token))  // else plain
        _srFrameMaterialRC = co_await ResourceLoader::GetAsset<Material>(c_frame, token);
}
Ptr<Material> GameUIManager::GetSrFrameMaterial() const {
    return _srFrameMaterialRC ? _srFrameMaterialRC->GetOriginal(assets::HolderCollectionType::NoCollection)
                              : nullptr;
}

void GameUIManager::OnDestroyed() {
    Singleton::OnDestroyed();
    CmnDialogRC = TutorialTipsDialogRC = TutorialTipsLSizeDialogRC = nullptr;
    _srFrameMaterialRC = nullptr;
    DropToast();
}

// ---- Handlers

namespace {

// A handler's failure must not end the game, but a button that does nothing needs a hint.
UIExceptionCallback WarnAbout(const SceneTarget& target) {
    return [name = target ? GetFullName(target) : std::string()](std::exception_ptr error) {
        if (ExceptionHelper::IsFatalException(error))
            Log::Warning("The handler of " + name + " has failed: " + MessageOf(error));
    };
}

UIEventCallback Plain(GameUIManager::Action callback) {
    return [callback = std::move(callback)](const Ptr<SceneObject>&, const UIEventParams&) {
        if (callback) callback();
        return false;
    };
}

// Leaves the back key to others while its widget can't be used or isn't seen.
template <class Widget>
UIEventCallback WhileInteractable(GameUIManager::Action callback) {
    return [callback = std::move(callback)](const Ptr<SceneObject>& target, const UIEventParams&) {
        const auto widget = target ? target->GetComponent<Widget>() : nullptr;
        if (widget && !(widget->IsActiveAndEnabled() && widget->IsInteractable())) return false;
        if (callback) callback();
        return true;
    };
}

}  // namespace

UIEventInfoRef GameUIManager::SetButtonEvent(const SceneTarget& target, Action callback) {
    return Base()->SetButtonEvent({}, target, Plain(std::move(callback)), WarnAbout(target));
}

UIEventInfoRef GameUIManager::SetEvent(const SceneTarget& eventTarget, const Register& registerEvent,
                                       Action callback) {
    return Base()->SetEvent({}, eventTarget, registerEvent, Plain(std::move(callback)),
                            WarnAbout(eventTarget));
}

UIEventInfoRef GameUIManager::SetEventWithCancel(const Ptr<Selectable>& eventTarget,
                                                 const Register& registerEvent, Action callback,
                                                 const std::string& cancelId, int cancelOrder) {
    return Base()->SetEventWithCancel({}, eventTarget, registerEvent,
                                      WhileInteractable<Selectable>(std::move(callback)),
                                      WarnAbout(eventTarget), cancelId, cancelOrder);
}

UIEventInfoRef GameUIManager::SetButtonEventWithCancel(const SceneTarget& target, Action callback,
                                                       const std::string& cancelId, int cancelOrder) {
    return Base()->SetButtonEventWithCancel({}, target, WhileInteractable<Button>(std::move(callback)),
                                            WarnAbout(target), cancelId, cancelOrder);
}

AutoReleaseHandle GameUIManager::SetButtonEventWithCancelTopPriority(const SceneTarget& target,
                                                                     Action callback,
                                                                     const std::string& cancelId,
                                                                     int cancelOrder) {
    const auto info =
        Base()->SetButtonEventWithCancel({}, target, WhileInteractable<Button>(std::move(callback)),
                                         WarnAbout(target), cancelId, cancelOrder, true);
    return OnRelease([manager = Base(), info, cancelId] {
        if (manager) manager->UnregisterTopPriorityManualCancel(cancelId, info);
    });
}

void GameUIManager::RemoveButtonEventWithCancel(const UIEventInfoRef& ei, const std::string& cancelId) {
    const auto base = UIManager::GetInstance(false);
    if (!base) return;
    base->RemoveButtonEvent(ei);
    base->UnregisterCancel(cancelId);
}

// ---- Header, footer and home buttons

template <class Presenter>
static bool IsShown(const Ptr<Presenter>& presenter) {
    return presenter && !presenter->IsHide();
}

void GameUIManager::Show() {
    if (GlobalMenuUIPresenter) GlobalMenuUIPresenter->Show(false);
    if (CmnHeaderUIPresenter) CmnHeaderUIPresenter->Show();
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->Show(false);
}

void GameUIManager::ShowIfNecessary() {
    if (GlobalMenuUIPresenter && GlobalMenuUIPresenter->IsHide()) GlobalMenuUIPresenter->Show(false);
    if (CmnHeaderUIPresenter && CmnHeaderUIPresenter->IsHide()) CmnHeaderUIPresenter->Show();
    if (BtnMenuUIPresenter && BtnMenuUIPresenter->IsHide()) BtnMenuUIPresenter->Show(false);
}

Task<> GameUIManager::Hide(bool immediate) {
    std::vector<Task<>> tasks;
    if (IsShown(GlobalMenuUIPresenter)) tasks.push_back(GlobalMenuUIPresenter->Hide(immediate));
    if (IsShown(BtnMenuUIPresenter)) BtnMenuUIPresenter->Hide(immediate);
    if (IsShown(CmnHeaderUIPresenter)) tasks.push_back(CmnHeaderUIPresenter->Hide(immediate));
    return wait::All(std::move(tasks));
}

AutoReleaseHandle GameUIManager::HideForAWhile(bool immediate) {
    AsyncFlow::Run(Hide(immediate));
    return OnRelease([self = Ptr<GameUIManager>(this)] {
        if (self) self->ShowIfNecessary();
    });
}

Task<> GameUIManager::ComeIn(bool withHeader) {
    std::vector<Task<>> tasks;
    if (IsShown(BtnMenuUIPresenter)) tasks.push_back(BtnMenuUIPresenter->ShowFromTitle());
    if (withHeader && IsShown(CmnHeaderUIPresenter)) tasks.push_back(CmnHeaderUIPresenter->PlayAppear());
    if (IsShown(GlobalMenuUIPresenter)) tasks.push_back(GlobalMenuUIPresenter->PlayAppear());
    return wait::All(std::move(tasks));
}

void GameUIManager::SetInformationButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetInformationButtonBadgeActive(isActive);
}
void GameUIManager::SetPresentButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetPresentButtonBadgeActive(isActive);
}
void GameUIManager::SetMissionButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetMissionButtonBadgeActive(isActive);
}
void GameUIManager::SetFriendButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetFriendButtonBadgeActive(isActive);
}
void GameUIManager::SetShopButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetTradeButtonBadgeActive(isActive);
}
void GameUIManager::SetSettingButtonBadgeActive(bool isActive) {
    if (BtnMenuUIPresenter) BtnMenuUIPresenter->SetSettingButtonBadgeActive(isActive);
}

// ---- The toast

void GameUIManager::SetUpToast() {
    Base()->OnToast = [self = Ptr<GameUIManager>(this)] {
        if (!self) return;
        self->DropToast();
        if (self->CanCreateCmnToast) AsyncFlow::Run(self->ShowToast());
    };
    Base()->SetToastToLastSibling = [self = Ptr<GameUIManager>(this)] {
        if (self && self->_cmnToastPresenter) self->_cmnToastPresenter->ToLastSibling();
    };
}

Task<Ptr<ICmnToastPresenter>> GameUIManager::CreateCmnToast() { co_return nullptr; }

Task<> GameUIManager::ShowToast() {
    const bool isMade =
        co_await _cmnToastCreateSection.Enter([this] { return MakeToast(); }, false, GetCancellationToken());
    if (isMade && IsValidAppTask() && _cmnToastPresenter) _cmnToastPresenter->Show();
}

Task<bool> GameUIManager::MakeToast() {
    const auto toast = co_await CreateCmnToast();
    if (!toast) co_return false;
    if (!IsValidAppTask()) {
        toast->Dispose();
        co_return false;
    }
    DropToast();
    _cmnToastPresenter = toast;
    co_return true;
}

void GameUIManager::DropToast() {
    if (const auto toast = std::exchange(_cmnToastPresenter, nullptr)) toast->Dispose();
}

// ---- Dialogs

Ptr<DialogBase> GameUIManager::CreateAndOpenErrorDialog(const data::UIDialogModel&, DialogBase::Callback,
                                                        CreateDialogFlag, Ptr<SceneObject>) {
    return nullptr;
}
Ptr<DialogBase> GameUIManager::CreateAndOpenTutorialTipsDialog(const data::UITutorialTipsDialogModel&,
                                                               DialogBase::Callback, CreateDialogFlag,
                                                               Ptr<SceneObject>) {
    return nullptr;
}
Ptr<DialogBase> GameUIManager::CreateAndOpenTutorialTipsLSizeDialog(const data::UITutorialTipsDialogModel&,
                                                                    DialogBase::Callback, CreateDialogFlag,
                                                                    Ptr<SceneObject>) {
    return nullptr;
}
Ptr<DialogBase> GameUIManager::CreateAndOpenDialog(const data::UIDialogModel&, DialogBase::Callback,
                                                   CreateDialogFlag, Ptr<SceneObject>) {
    return nullptr;
}

Task<std::any> GameUIManager::WaitForAnswer(data::UIDialogModel model, AnswerFunction onAction,
                                            CancelFunction onCanceled, DialogBase::Callback onAny,
                                            CreateDialogFlag flags, Ptr<SceneObject> parent,
                                            CancellationToken cancellationToken) {
    const auto answer = std::make_shared<std::any>();
    const auto callback = [=](DialogBase& dialog, DialogBase::CallbackType type,
                              const UIEventParams& params) {
        if (type == DialogBase::CallbackType::Canceled)
            *answer = onCanceled ? onCanceled(dialog) : std::any();
        if (type == DialogBase::CallbackType::Action) {
            *answer = onAction ? onAction(dialog, params) : std::any();
            dialog.Finish();
        }
        if (onAny) onAny(dialog, type, params);
    };
    const auto dialog = CreateAndOpenDialog(model, callback, flags, parent);
    if (!dialog) co_return std::any();
    // Not its "closed": a dialog that waits behind another one reports that too.
    co_await GetAppTask().WaitUntil([dialog] { return !dialog || dialog->IsOver(); }, cancellationToken);
    co_return *answer;
}

}  // namespace game::ui
