/*
 * Keeps what all screens share: root and part objects, tap handlers, the back key and a list of
 * dialogs. A button tap goes from the widget's listener through OnButtonClick and CallEventHandler
 * to Run, which catches what the handler throws. Registered back-key handlers join that path at
 * CallEventHandler, so the same ban on events and the same tap gate apply to them. OnUpdate drives
 * the rest each frame: it drops entries whose object has gone, updates the dialogs and then checks
 * the back key, which a shown dialog gets before the registered handlers.
 */
#include "ui/viewkit/UIManager.h"

#include <algorithm>
#include <tuple>

#include "framework/core/TimeEx.h"
#include "platform/collection/Sort.h"
#include "platform/draw/Font.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/widget/Button.h"
#include "platform/widget/Toggle.h"
#include "platform/window/Input.h"
#include "ui/audio/HeardTaps.h"
#include "ui/viewkit/BackKeyButton.h"
#include "ui/viewkit/BackKeyCover.h"

namespace game::ui {

static const ComponentType<UIManager> s_manager;

ExceptionDelegateType& UIManager::ExceptionDelegate() {
    // A local static is built on first use, so handlers can subscribe before a manager exists, and
    // they outlast any one manager.
    static ExceptionDelegateType handlers;
    return handlers;
}

void UIManager::OnCreated() {
    ServiceLocator<IBackButton>::Bind(this);
    // A new manager starts with a disable count of 0, and BackKeyCover is told so, because
    // CheckBackKey asks it and not the count.
    BackKeyCover::NoteHolds(0);
}

void UIManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    ServiceLocator<IBackButton>::Unbind(this);
}

void UIManager::Initialize() {
    // The exchange empties the member list before anything is destroyed, so code that runs during
    // destruction finds no half-removed entries. Dialogs, fonts, cancel registrations and the back
    // button count are left as they are.
    for (const auto& parts : std::exchange(_uiPartsList, {})) platform::Destroy(parts.sceneObject);
    for (const auto& root : std::exchange(_uiRootList, {})) platform::Destroy(root.sceneObject);
    ClearDefaultCancelDelegate();
    SetEventEnabled(true);
}

void UIManager::OnUpdate() {
    const auto isGone = [](const auto& info) { return !info.sceneObject; };
    // Entries of destroyed objects go first, which also frees their keys for new objects.
    std::erase_if(_uiRootList, isGone);
    std::erase_if(_uiPartsList, isGone);
    UpdateDialogs();
    CheckBackKey();
    if (!_invalidBackKeyEvents.empty()) {
        // The event is taken out of the queue before it runs, so it may queue others. One runs per
        // frame; an empty one, queued while OnToast was not set, is dropped.
        const auto event = std::move(_invalidBackKeyEvents.front());
        _invalidBackKeyEvents.pop_front();
        if (event) event();
    }
    if (SetToastToLastSibling) SetToastToLastSibling();
}

// ---- Roots and parts

template <class List>
static auto FindByKey(List& list, std::string_view key) {
    // An empty key matches nothing, not even an entry whose own key is empty.
    return std::ranges::find_if(list, [key](const auto& info) { return !key.empty() && info.key == key; });
}

void UIManager::AddRootObject(const SceneTarget& rootObj, const SceneTarget& contentRoot) {
    // A root without a name passes this test every time, since empty keys never match. It can then
    // be reached only through GetRootContent() without a key, and only while it is the first in
    // the list.
    if (!rootObj || FindByKey(_uiRootList, rootObj->Name()) != _uiRootList.end()) return;
    _uiRootList.push_back({rootObj->Name(), rootObj.Get(), contentRoot ? contentRoot.Get() : rootObj.Get()});
}
Ptr<SceneObject> UIManager::GetRootObject(std::string_view key) const {
    const auto root = FindByKey(_uiRootList, key);
    return root == _uiRootList.end() ? nullptr : root->sceneObject;
}
Ptr<SceneObject> UIManager::GetRootContent(std::string_view key) const {
    const auto root = FindByKey(_uiRootList, key);
    return root == _uiRootList.end() ? nullptr : root->contentRoot;
}
Ptr<SceneObject> UIManager::GetRootContent() const {
    // The list keeps the order of adding, so this is the oldest root still alive. CreateDialog
    // uses it when no parent is given.
    return _uiRootList.empty() ? nullptr : _uiRootList.front().contentRoot;
}
void UIManager::DestroyRootObject(std::string_view key) {
    const auto root = FindByKey(_uiRootList, key);
    if (root == _uiRootList.end()) return;
    platform::Destroy(root->sceneObject);
    _uiRootList.erase(root);
}

bool UIManager::AddObject(std::string key, const SceneTarget& go) {
    if (key.empty() || !go || FindByKey(_uiPartsList, key) != _uiPartsList.end()) return false;
    // The entry must go to the back: the template overload of AddObject fills in its parts through
    // back() right after this call.
    _uiPartsList.push_back({std::move(key), go.Get(), nullptr});
    return true;
}
Ptr<SceneObject> UIManager::GetObject(std::string_view key) const {
    const auto parts = FindByKey(_uiPartsList, key);
    return parts == _uiPartsList.end() ? nullptr : parts->sceneObject;
}
Ptr<UIPartsRoot> UIManager::GetPartsRoot(std::string_view key) const {
    const auto parts = FindByKey(_uiPartsList, key);
    return parts == _uiPartsList.end() ? nullptr : parts->parts;
}
void UIManager::DestroyObject(std::string_view key) {
    // The object is looked up through its entry, so it has to be destroyed before the entry is
    // removed.
    platform::Destroy(GetObject(key));
    RemoveParts(key);
}
void UIManager::DestroyObject(const Ptr<Component>& component) {
    // The component's name serves as the key, so a part that was added under a different key is
    // not found this way.
    if (component) DestroyObject(component->Name());
}
void UIManager::RemoveParts(std::string_view key) {
    const auto parts = FindByKey(_uiPartsList, key);
    if (parts != _uiPartsList.end()) _uiPartsList.erase(parts);
}
void UIManager::RemoveParts(const Ptr<Component>& component) {
    if (component) RemoveParts(component->Name());
}

// ---- Fonts and the debug canvas

Ptr<Font> UIManager::GetFont(std::string_view fontName) const {
    const auto font = _fontInfo.find(fontName);
    return font == _fontInfo.end() ? nullptr : font->second;
}
void UIManager::SetFont(const std::string& fontName, Ref<Font> font) {
    // A null font is ignored and leaves the one already stored under that name; a valid one
    // replaces it.
    if (font) _fontInfo[fontName] = std::move(font);
}
void UIManager::UnloadFont(std::string_view fontName) {
    const auto font = _fontInfo.find(fontName);
    if (font != _fontInfo.end()) _fontInfo.erase(font);
}

void UIManager::CreateDebugContent() {
    // If the cached object has been destroyed, the test fails and a new canvas is built.
    if (_cacheDebugRootContent) return;
    const auto canvas = Canvas::Create("DebugCanvas");
    canvas->SetKind(CanvasKind::Overlay);
    canvas->SetSortingOrder(32767);
    _cacheDebugRootContent = canvas->GetSceneObject();
    EngineScene::KeepAcrossLoads(*_cacheDebugRootContent);
}

// ---- Switches

static void Count(int& disableCount, bool enabled) {
    // Counts bans and stops at 0, so a surplus enable is not saved up. Two calls with false and
    // one with true give 0, 1, 2, 1: still disabled.
    disableCount = std::max(0, disableCount + (enabled ? -1 : 1));
}

void UIManager::SetEventEnabled(bool enabled) { Count(_eventDisableCount, enabled); }
void UIManager::SetBackButtonEnabled(bool enabled) {
    Count(_backButtonDisableCount, enabled);
    // BackKeyCover must hear of each change, as CheckBackKey relies on its IsHeldOff. Changing the
    // count elsewhere would put the two out of step.
    BackKeyCover::NoteHolds(_backButtonDisableCount);
}

AutoReleaseHandle UIManager::AutoReleaseBackButtonDisable() {
    // Both functions go through SetBackButtonEnabled, so the handle's hold is counted together
    // with the direct calls and reported to BackKeyCover.
    return TakeHandle(
        _autoReleaseBackButtonDisableProvider, this, [this] { SetBackButtonEnabled(false); },
        [this] { SetBackButtonEnabled(true); });
}

// ---- Handlers

static int64_t s_frameCountAtCallEvent = 0;
// The target of the last accepted tap. With the frame number above it forms the gate in
// CallEventHandler, which buttons, custom events and the back key share.
static Ptr<SceneObject> s_beforeTarget;

UIManager::Handler UIManager::MakeHandler(std::string name, const SceneTarget& target,
                                          UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                          UIEventParams cbParams) {
    // One shared object serves the listener, the returned info and the cancel maps, so
    // SetForceEnable on the info affects taps and the back key alike.
    return std::make_shared<UIEventHandlerInfo>(UIEventHandlerInfo{std::move(name), target.Get(),
                                                                   std::move(cbParams), std::move(callback),
                                                                   std::move(exceptionCallback)});
}

UIEventInfoRef UIManager::SetButtonEvent(std::string name, const SceneTarget& target,
                                         UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                         UIEventParams cbParams) {
    const auto button = target ? target->GetComponent<Button>() : nullptr;
    if (!button) return nullptr;
    auto handler = MakeHandler(std::move(name), target, std::move(callback), std::move(exceptionCallback),
                               std::move(cbParams));
    auto listener = button->Clicked().Subscribe(this, [this, button = button.Get(), handler] {
        if (!button->IsInteractableItself()) return;
        // While events are disabled the call skips HeardTaps but still goes on, because a handler
        // with ForceEnable has to run; CallEventHandler turns the others away.
        if (!EventEnabled()) return OnButtonClick(*handler);
        HeardTaps::Follow(button->GetSceneObject(), [&] { OnButtonClick(*handler); });
    });
    return std::make_shared<UIEventInfo>(UIEventInfo{std::move(handler), std::move(listener)});
}

UIEventInfoRef UIManager::SetToggleEvent(std::string name, const SceneTarget& target,
                                         UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                         UIEventParams cbParams) {
    const auto toggle = target ? target->GetComponent<Toggle>() : nullptr;
    if (!toggle) return nullptr;
    auto handler = MakeHandler(std::move(name), target, std::move(callback), std::move(exceptionCallback),
                               std::move(cbParams));
    // Toggles go to CallToggleEventHandler, which has no tap gate, so two toggles that change in
    // the same frame both reach their handlers.
    auto listener =
        toggle->Changed().Subscribe(this, [this, handler](bool value) { OnToggleClick(value, *handler); });
    return std::make_shared<UIEventInfo>(UIEventInfo{std::move(handler), std::move(listener)});
}

UIEventInfoRef UIManager::SetEvent(std::string name, const SceneTarget& target, const Register& regiser,
                                   UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                   UIEventParams cbParams) {
    auto handler = MakeHandler(std::move(name), target, std::move(callback), std::move(exceptionCallback),
                               std::move(cbParams));
    // The listener is attached by foreign code and may outlive the manager, so it holds a Ptr and
    // tests it. The target is not checked here; without one the event still works, but
    // CallUICancel passes it over.
    auto listener = regiser([self = Ptr<UIManager>(this), handler] {
        if (self) self->OnButtonClick(*handler);
    });
    return std::make_shared<UIEventInfo>(UIEventInfo{std::move(handler), std::move(listener)});
}

UIEventInfoRef UIManager::SetEventWithCancel(std::string name, const SceneTarget& target,
                                             const Register& regiser, UIEventCallback callback,
                                             UIExceptionCallback exceptionCallback,
                                             const std::string& cancelId, int cancelOrder,
                                             UIEventParams cbParams) {
    auto info = SetEvent(std::move(name), target, regiser, std::move(callback), std::move(exceptionCallback),
                         std::move(cbParams));
    // An empty cancelId makes this do nothing: the event then works without the back key.
    RegisterCancel(info, cancelId, cancelOrder);
    return info;
}

UIEventInfoRef UIManager::SetButtonEventWithCancel(std::string name, const SceneTarget& target,
                                                   UIEventCallback callback,
                                                   UIExceptionCallback exceptionCallback,
                                                   const std::string& cancelId, int cancelOrder,
                                                   bool isTopPriorityManualCancel, UIEventParams cbParams) {
    auto info = SetButtonEvent(std::move(name), target, std::move(callback), std::move(exceptionCallback),
                               std::move(cbParams));
    // If the target had no Button, info is null; RegisterCancel ignores that and the caller gets
    // null.
    RegisterCancel(info, cancelId, cancelOrder, isTopPriorityManualCancel);
    return info;
}

UIEventInfoRef UIManager::SetButtonEventWithCancel(std::string name, const SceneTarget& target,
                                                   UIEventCallback callback,
                                                   UIExceptionCallback exceptionCallback,
                                                   UIEventParams cbParams) {
    auto info = SetButtonEvent(std::move(name), target, std::move(callback), std::move(exceptionCallback),
                               std::move(cbParams));
    // This registers the object and not an id in the order list, so it is meant for
    // CancelType::Object, where CallObjectCancel looks through the objects.
    RegisterCancel(info, target);
    return info;
}

void UIManager::RemoveButtonEvent(const UIEventInfoRef& ei) {
    // Only the listener on the widget is detached. A cancel registration holds the handler itself
    // and needs its own UnregisterCancel.
    if (ei) ei->EventAction.Dispose();
}

void UIManager::RemoveAllButtonEvent(const SceneTarget& target) {
    if (!target) return;
    // Clears every listener of the widget, including those that were not attached through this
    // manager.
    if (const auto button = target->GetComponent<Button>()) button->Clicked().Clear();
    if (const auto toggle = target->GetComponent<Toggle>()) toggle->Changed().Clear();
}

void UIManager::RemoveAllButtonEventInChildren(const SceneTarget& target) {
    if (!target) return;
    for (const auto& trigger : target->GetComponentsInChildren<EventTrigger>(true)) trigger->Clear();
    target->Each([](SceneObject& object) { RemoveAllButtonEvent(&object); });
}

bool UIManager::CallEventHandler(UIEventHandlerInfo& handler) {
    if (!handler.ForceEnable && _eventDisableCount > 0) return false;
    // A tap accepted at frame 100 shuts out other targets up to frame 104, since 100 + 4 >= 104;
    // at 105 they pass. The same target passes at once, but a null one is refused within the
    // window. ForceEnable does not get round this gate.
    const int64_t now = Time::FrameCount();
    // Two fingers on two buttons are one tap.
    if (s_frameCountAtCallEvent + c_multiTapFrames >= now &&
        (!s_beforeTarget || s_beforeTarget != handler.Target))
        return false;
    // Stored before the handler runs, whatever it will answer. A refused tap does not get here, so
    // it does not lengthen the window.
    s_frameCountAtCallEvent = now;
    s_beforeTarget = handler.Target;
    return Run(handler, handler.Params);
}

bool UIManager::CallToggleEventHandler(bool value, UIEventHandlerInfo& handler) {
    if (!handler.ForceEnable && _eventDisableCount > 0) return false;
    // The handler receives exactly two entries: the bool, and the registration's parameters as one
    // nested UIEventParams. With Params {7} the second entry is a list that holds 7, not the 7
    // itself.
    return Run(handler, {value, handler.Params});
}

bool UIManager::Run(UIEventHandlerInfo& handler, const UIEventParams& params) {
    // The copy keeps the function alive while it runs, even if the handler's Callback is replaced
    // meanwhile. It counts as false when it is unset or its owner has gone.
    const auto callback = handler.Callback;
    if (!callback) return false;
    try {
        return callback(handler.Target, params);
    } catch (...) {
        // The error goes to the first taker: the handler's own callback, then the shared delegate,
        // then the log. What an ExceptionCallback throws itself is not caught here.
        const auto error = std::current_exception();
        if (handler.ExceptionCallback) {
            handler.ExceptionCallback(error);
        } else if (ExceptionDelegate().HasSubscribers()) {
            ExceptionDelegate().Raise(error);
        } else {
            Log::Warning("The handler of " + handler.Name + " has failed: " + MessageOf(error));
        }
        // A failure counts as not having acted, so in CallUICancel the back key moves on to the
        // next ordinary handler.
        return false;
    }
}

// ---- The back key

template <class List, class Value>
static void InsertAt(List& list, int order, Value value) {
    // In a list {a, b, c}, order 0 goes before a, 1 between a and b, and -1 or 9 after c. The
    // order is a position at the time of insertion and is not stored: of two registered with 0,
    // the later one comes first.
    const auto place = order < 0 ? list.size() : std::min<size_t>(order, list.size());
    list.insert(list.begin() + place, std::move(value));
}

void UIManager::RegisterCancel(const UIEventInfoRef& ei, const std::string& cancelId, int cancelOrder,
                               bool isTopPriorityManualCancel) {
    if (!ei || !ei->EventHandlerInfo || cancelId.empty()) return;
    // The id is taken out of both lists before it is inserted, so it cannot be ordinary and top
    // priority at once, and the position is counted without its old entry.
    UnregisterCancel(cancelId);
    UnregisterTopPriorityManualCancel(cancelId);
    InsertAt(isTopPriorityManualCancel ? _topPriorityManualCancelIdList : _cancelIdOrderList, cancelOrder,
             cancelId);
    BackKeyCover::NoteRegistration(cancelId);
    (isTopPriorityManualCancel ? _topPriorityManualCancelParamMap : _cancelParamMap)[cancelId] =
        ei->EventHandlerInfo;
}

void UIManager::RegisterCancel(const UIEventInfoRef& ei, const SceneTarget& cancelObject) {
    if (!ei || !ei->EventHandlerInfo || !cancelObject) return;
    // The index is only a placeholder; CallObjectCancel works it out anew at each back key.
    _cancelObjectList.push_back({0, cancelObject.Get()});
    _cancelParamMap[CancelKey(*cancelObject.Get())] = ei->EventHandlerInfo;
}

std::string UIManager::CancelKey(const SceneObject& object) {
    // Parent "Menu" and object "Close" give "MenuClose". The key is built again for each lookup,
    // so an object that is renamed or moved to a parent of another name no longer finds its
    // handler.
    return (object.Parent() ? object.Parent()->Name() : std::string()) + object.Name();
}

bool UIManager::UnregisterCancel(const std::string& cancelId) {
    std::erase(_cancelIdOrderList, cancelId);
    // The answer covers ordinary registrations only: an id that exists just as top priority gives
    // false and stays.
    return _cancelParamMap.erase(cancelId) > 0;
}

bool UIManager::UnregisterCancel(const SceneTarget& cancelObject) {
    if (!cancelObject || !_cancelParamMap.erase(CancelKey(*cancelObject.Get()))) return false;
    const auto entry = std::ranges::find_if(
        _cancelObjectList, [&](const CancelObject& each) { return each.obj == cancelObject.Get(); });
    if (entry == _cancelObjectList.end()) return false;
    _cancelObjectList.erase(entry);
    return true;
}

void UIManager::UnregisterTopPriorityManualCancel(const std::string& cancelId) {
    std::erase(_topPriorityManualCancelIdList, cancelId);
    _topPriorityManualCancelParamMap.erase(cancelId);
}

void UIManager::UnregisterTopPriorityManualCancel(const std::string& cancelId, const UIEventInfoRef& ei) {
    const auto found = _topPriorityManualCancelParamMap.find(cancelId);
    // Keeps a late clean-up from removing a successor: if another registration has since taken the
    // id, the stored handler differs from the one in ei and nothing happens.
    if (ei && found != _topPriorityManualCancelParamMap.end() && found->second == ei->EventHandlerInfo)
        UnregisterTopPriorityManualCancel(cancelId);
}

void UIManager::ClearCancel() {
    // The default handler and the cancel type remain as well.
    _cancelParamMap.clear();
    _cancelIdOrderList.clear();
    _cancelObjectList.clear();
}

void UIManager::CheckBackKey() {
    if (!Input::IsBackReleased()) return;
    // A shown dialog takes the key away from BackKeyButton and from all registered handlers, even
    // when its Cancel answers false.
    const auto dialog = GetDisplayDialog();
    if (EventEnabled() && !dialog && BackKeyButton::Tap()) return;
    if (EventEnabled() && !BackKeyCover::IsHeldOff()) {
        if (dialog ? dialog->Cancel() : CallUICancel()) return;
        // Reached when the dialog or the handlers did not act. The callback is copied, so it may
        // clear or replace the default while it runs; it gets a null target and no parameters.
        if (const auto handler = _defaultCancelHandler) handler(nullptr, {});
    }
    _invalidBackKeyEvents.push_back(OnToast);
}

bool UIManager::CallUICancel() {
    // In this mode the two id lists are not consulted, not even the one of top priority.
    if (_cancelType == CancelType::Object) return CallObjectCancel();

    const auto find = [](const auto& handlers, const std::string& id) -> Handler {
        const auto found = handlers.find(id);
        // A covered id is passed over as if it were not registered, and so is a handler whose
        // target has gone or whose callback was never set.
        if (found == handlers.end() || BackKeyCover::IsCovered(id)) return nullptr;
        return found->second->Target && found->second->Callback.IsSet() ? found->second : nullptr;
    };
    // Handlers may register or unregister while they run, so both loops walk a copy of the ids.
    // The lookup uses the live map, so an id removed on the way is skipped.
    for (const auto& id : std::vector(_topPriorityManualCancelIdList)) {
        if (const auto handler = find(_topPriorityManualCancelParamMap, id)) {
            CallEventHandler(*handler);
            return true;  // whatever it answered
        }
    }
    for (const auto& id : std::vector(_cancelIdOrderList)) {
        const auto handler = find(_cancelParamMap, id);
        if (!handler) continue;
        // CallEventHandler notes each handler it runs as the last tap. Without putting the old
        // values back, a handler that declines would make the gate refuse the next one, which has
        // another target in the same frame.
        const auto lastTap = std::pair(s_frameCountAtCallEvent, s_beforeTarget);
        if (CallEventHandler(*handler)) return true;
        std::tie(s_frameCountAtCallEvent, s_beforeTarget) = lastTap;  // one that declines is no tap
    }
    return false;
}

// The object that lies on top of the others decides.
bool UIManager::CallObjectCancel() {
    // Each object's index is its place in a walk through the whole tree under its root: the tenth
    // object visited gets 9. This is done afresh for each key, since siblings may have been
    // reordered.
    for (auto& entry : _cancelObjectList) {
        if (!entry.obj) continue;
        int index = 0;
        GetRoot(entry.obj)->Each([&](SceneObject& object) {
            if (entry.obj == &object) entry.index = index;
            ++index;
        });
    }
    // Sorts by falling index, so of 3 and 8 the 8 comes first: the object visited later counts as
    // the upper one.
    StableSort(_cancelObjectList,
               [](const CancelObject& a, const CancelObject& b) { return b.index - a.index; });
    for (const auto& entry : _cancelObjectList) {
        // Inactive and destroyed objects are passed over. The first active one settles the matter:
        // if it has no usable handler the answer is false, and those below are not tried.
        if (!entry.obj || !entry.obj->IsActiveInHierarchy()) continue;
        const auto found = _cancelParamMap.find(CancelKey(*entry.obj));
        if (found == _cancelParamMap.end()) return false;
        // The copy of the shared pointer keeps the handler alive if it unregisters itself while
        // running.
        const auto handler = found->second;
        if (!handler->Target || !handler->Callback.IsSet()) return false;
        CallEventHandler(*handler);
        return true;
    }
    return false;
}

// ---- Dialogs

void UIManager::InitDialog(Ptr<SceneObject> baseTemplate) {
    // DialogExists answers from this template, so it tells whether one is set and not whether a
    // dialog is open.
    _dialogTemplate = std::move(baseTemplate);
    DestroyAllDialog();
}

Ptr<DialogBase> UIManager::CreateDialog(const Type& dialogType, Ptr<SceneObject> dialogTemplate,
                                        Ptr<SceneObject> parent, float duration,
                                        DialogBase::Callback callback,
                                        UIExceptionCallback exceptionCallback) {
    const auto dialog = DialogBase::Create(dialogType, dialogTemplate ? dialogTemplate : _dialogTemplate,
                                           parent ? parent : GetRootContent(), duration);
    if (!dialog) return nullptr;
    dialog->SetCallback(std::move(callback), std::move(exceptionCallback));
    // A new dialog waits at the back. UpdateDialogs starts it once it is at the front and idle;
    // OpenDialog brings it forward sooner.
    _dialogList.push_back(dialog);
    return dialog;
}

void UIManager::RegisterDialog(const Ptr<DialogBase>& dialog) {
    if (!dialog) return;
    // Removing it first prevents a double entry; a dialog that is already listed moves to the
    // back.
    std::erase(_dialogList, dialog);
    _dialogList.push_back(dialog);
}

bool UIManager::IsListed(const Ptr<DialogBase>& dialog) const {
    // The null test matters because the list can hold emptied pointers until the next
    // UpdateDialogs.
    return dialog && std::ranges::find(_dialogList, dialog) != _dialogList.end();
}

void UIManager::HideOthers(const DialogBase& shown) {
    // Walks a copy, so that EndDisplay may lead to changes of the list. The hidden dialogs stay
    // listed and can be shown again.
    for (const auto& other : std::vector(_dialogList)) {
        if (other && other != &shown) other->EndDisplay(false);
    }
}

void UIManager::OpenDialog(const Ptr<DialogBase>& dialog) {
    if (!IsListed(dialog)) return;
    // With {A, B, C}, opening C gives {C, A, B}. A dialog that is not listed is ignored, so
    // CreateDialog or RegisterDialog has to come first.
    std::erase(_dialogList, dialog);
    HideOthers(*dialog);
    _dialogList.insert(_dialogList.begin(), dialog);
    dialog->StartDisplay();
}

void UIManager::CloseDialog(const Ptr<DialogBase>& dialog) {
    // The entry is not removed here; UpdateDialogs drops it once the dialog itself has gone.
    if (IsListed(dialog)) dialog->EndDisplay(true);
}

void UIManager::DestroyDialog(const Ptr<DialogBase>& dialog) {
    if (!IsListed(dialog)) return;
    std::erase(_dialogList, dialog);
    platform::Destroy(dialog->GetSceneObject());
}

void UIManager::DestroyAllDialog() {
    // The member list is already empty while the dialogs are destroyed, so calls back into the
    // manager find none of them listed.
    for (const auto& dialog : std::exchange(_dialogList, {})) {
        if (dialog) platform::Destroy(dialog->GetSceneObject());
    }
}

Ptr<DialogBase> UIManager::GetDisplayDialog() const {
    // Runs from the back to the front, so if several are displayed the one furthest back in the
    // list is returned. The decrement inside the test keeps the unsigned index from wrapping: size
    // 3 gives 2, 1, 0, and an empty list gives nothing.
    for (size_t i = _dialogList.size(); i-- > 0;) {
        if (_dialogList[i] && _dialogList[i]->IsDisplay()) return _dialogList[i];
    }
    return nullptr;
}

void UIManager::SetAllDisplayDialogAsLastSibling() {
    // Goes from front to back, so among siblings the displayed dialog furthest back in the list
    // ends up last, the same one that GetDisplayDialog returns.
    for (const auto& dialog : _dialogList) {
        if (dialog && dialog->IsDisplay()) dialog->GetSceneObject()->SetAsLastSibling();
    }
}

void UIManager::ForDialog(const std::function<bool(DialogBase&)>& func, bool asc) {
    // The copy lets func open, close or destroy dialogs. By default the walk starts at the back,
    // and it ends as soon as func returns false.
    auto dialogs = _dialogList;
    if (!asc) std::ranges::reverse(dialogs);
    for (const auto& dialog : dialogs) {
        if (dialog && !func(*dialog)) return;
    }
}

void UIManager::UpdateDialogs() {
    // Must come before front() is read, so that the first entry is a living dialog and a destroyed
    // one makes way for the next.
    std::erase_if(_dialogList, [](const auto& dialog) { return !dialog; });
    if (_dialogList.empty()) return;
    const auto front = _dialogList.front();
    if (front->NowStatus() == DialogBase::Status::Idle) {
        front->StartDisplay();
        HideOthers(*front);
    }
    const float delta = TimeEx::ClampUnscaledDeltaTime();
    // An index and a fresh size are used because CallUpdate may change the list, which would
    // invalidate iterators. The local Ptr is a copy for the same reason.
    for (size_t i = 0; i < _dialogList.size(); ++i) {
        if (const auto dialog = _dialogList[i]) dialog->CallUpdate(delta);
    }
}

}  // namespace game::ui
