#pragma once

#include <deque>
#include <map>

#include "framework/core/Singleton.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/scenes/BackButton.h"
#include "ui/viewkit/DialogBase.h"

namespace platform {
class Font;
class Selectable;
}  // namespace platform

namespace game::ui {

// What all screens share: named roots and parts, the stack of dialogs, the way from taps and the back key to
// their handlers, and the switches that hold both off.
class UIManager : public SingletonGO<UIManager>, public IBackButton {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    void Initialize();  // ends all roots and parts and lifts one ban on UI events

    // Roots are known by their object's name; the first one with a name counts.
    void AddRootObject(const SceneTarget& rootObj, const SceneTarget& contentRoot = nullptr);
    Ptr<SceneObject> GetRootObject(std::string_view key) const;
    Ptr<SceneObject> GetRootContent(std::string_view key) const;
    Ptr<SceneObject> GetRootContent() const;  // of the first one
    void DestroyRootObject(std::string_view key);

    // Parts. Refused without a key or an object, or when the key is taken.
    bool AddObject(std::string key, const SceneTarget& go);
    // With a new component that represents it.
    template <class T>
    Ptr<T> AddObject(std::string key, const SceneTarget& go) {
        static_assert(std::is_base_of_v<UIPartsRoot, T>);
        if (!AddObject(key, go)) return nullptr;
        const auto parts = go->template AddComponent<T>();
        _uiPartsList.back().parts = parts;
        return parts;
    }
    Ptr<SceneObject> GetObject(std::string_view key) const;
    Ptr<UIPartsRoot> GetPartsRoot(std::string_view key) const;
    void DestroyObject(std::string_view key);
    void DestroyObject(const Ptr<Component>& component);
    void RemoveParts(std::string_view key);  // the object stays
    void RemoveParts(const Ptr<Component>& component);

    Ptr<Font> GetFont(std::string_view fontName) const;
    void SetFont(const std::string& fontName, Ref<Font> font);
    void UnloadFont(std::string_view fontName);
    void UnloadAllFont() { _fontInfo.clear(); }

    void CreateDebugContent();  // a canvas over everything else, once
    Ptr<SceneObject> GetDebugRootContent() const { return _cacheDebugRootContent; }

    // Counted switches: each false needs a true. BackButtonHold and the handle keep the back key off.
    bool EventEnabled() const { return _eventDisableCount == 0; }
    void SetEventEnabled(bool enabled);
    bool BackButtonEnabled() const { return _backButtonDisableCount == 0; }
    void SetBackButtonEnabled(bool enabled) override;
    [[nodiscard]] AutoReleaseHandle AutoReleaseBackButtonDisable();

    // Handlers of taps. None is returned for an object without the widget.
    UIEventInfoRef SetButtonEvent(std::string name, const SceneTarget& target, UIEventCallback callback,
                                  UIExceptionCallback exceptionCallback = nullptr,
                                  UIEventParams cbParams = {});
    // The new value comes before the registration's own parameters.
    UIEventInfoRef SetToggleEvent(std::string name, const SceneTarget& target, UIEventCallback callback,
                                  UIExceptionCallback exceptionCallback = nullptr,
                                  UIEventParams cbParams = {});
    // For any other event: the function gets a listener to attach, and may return how to detach it.
    using Register = std::function<Subscription(std::function<void()> listener)>;
    UIEventInfoRef SetEvent(std::string name, const SceneTarget& target, const Register& regiser,
                            UIEventCallback callback, UIExceptionCallback exceptionCallback = nullptr,
                            UIEventParams cbParams = {});

    // The same, and the back key runs them too.
    UIEventInfoRef SetEventWithCancel(std::string name, const SceneTarget& target, const Register& regiser,
                                      UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                      const std::string& cancelId, int cancelOrder,
                                      UIEventParams cbParams = {});
    UIEventInfoRef SetButtonEventWithCancel(std::string name, const SceneTarget& target,
                                            UIEventCallback callback, UIExceptionCallback exceptionCallback,
                                            const std::string& cancelId, int cancelOrder,
                                            bool isTopPriorityManualCancel = false,
                                            UIEventParams cbParams = {});
    UIEventInfoRef SetButtonEventWithCancel(std::string name, const SceneTarget& target,
                                            UIEventCallback callback,
                                            UIExceptionCallback exceptionCallback = nullptr,
                                            UIEventParams cbParams = {});

    void RemoveButtonEvent(const UIEventInfoRef& ei);
    static void RemoveAllButtonEvent(const SceneTarget& target);
    static void RemoveAllButtonEventInChildren(const SceneTarget& target);

    // The back key goes to the dialog that is shown, then to the first top-priority handler, then along the
    // others until one acts. Order 0 comes first, a negative one last; an id has one handler.
    enum class CancelType { Order = 0, Object = 1 };
    void RegisterCancel(const UIEventInfoRef& ei, const std::string& cancelId, int cancelOrder,
                        bool isTopPriorityManualCancel = false);
    void RegisterCancel(const UIEventInfoRef& ei, const SceneTarget& cancelObject);
    bool UnregisterCancel(const std::string& cancelId);
    bool UnregisterCancel(const SceneTarget& cancelObject);
    void UnregisterTopPriorityManualCancel(const std::string& cancelId);
    // Only that one.
    void UnregisterTopPriorityManualCancel(const std::string& cancelId, const UIEventInfoRef& ei);
    void ClearCancel();  // but for those of top priority
    void SetCancelType(CancelType type) { _cancelType = type; }
    void SetDefaultCancelDelegate(UIEventCallback callback) { _defaultCancelHandler = std::move(callback); }
    void ClearDefaultCancelDelegate() { _defaultCancelHandler = nullptr; }

    // Dialogs. The front one is shown, the others wait and come back when it has gone.
    void InitDialog(Ptr<SceneObject> baseTemplate);
    bool DialogExists() const { return static_cast<bool>(_dialogTemplate); }
    template <class T>
    Ptr<T> CreateDialog(Ptr<SceneObject> dialogTemplate, Ptr<SceneObject> parent, float duration,
                        DialogBase::Callback callback, UIExceptionCallback exceptionCallback = nullptr) {
        static_assert(std::is_base_of_v<DialogBase, T>);
        return Cast<T>(CreateDialog(platform::DescribedType<T>(), std::move(dialogTemplate),
                                    std::move(parent), duration, std::move(callback),
                                    std::move(exceptionCallback)));
    }
    Ptr<DialogBase> CreateDialog(const Type& dialogType, Ptr<SceneObject> dialogTemplate,
                                 Ptr<SceneObject> parent, float duration, DialogBase::Callback callback,
                                 UIExceptionCallback exceptionCallback = nullptr);
    void RegisterDialog(const Ptr<DialogBase>& dialog);
    void OpenDialog(const Ptr<DialogBase>& dialog);
    void CloseDialog(const Ptr<DialogBase>& dialog);
    void DestroyDialog(const Ptr<DialogBase>& dialog);
    void DestroyAllDialog();
    int GetDialogCount() const { return static_cast<int>(_dialogList.size()); }
    Ptr<DialogBase> GetDisplayDialog() const;
    void SetAllDisplayDialogAsLastSibling();
    void ForDialog(const std::function<bool(DialogBase&)>& func, bool asc = false);

    std::function<void()> OnToast;                // a back key that nothing answered
    std::function<void()> SetToastToLastSibling;  // every frame
    static ExceptionDelegateType& ExceptionDelegate();

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    virtual void OnButtonClick(UIEventHandlerInfo& handler) { CallEventHandler(handler); }
    virtual void OnToggleClick(bool value, UIEventHandlerInfo& handler) {
        CallToggleEventHandler(value, handler);
    }
    virtual bool CallEventHandler(UIEventHandlerInfo& handler);
    virtual bool CallToggleEventHandler(bool value, UIEventHandlerInfo& handler);

private:
    static constexpr int c_multiTapFrames = 4;

    struct RootObjectInfo {
        std::string key;
        Ptr<SceneObject> sceneObject;
        Ptr<SceneObject> contentRoot;
    };
    struct UIPartsInfo {
        std::string key;
        Ptr<SceneObject> sceneObject;
        Ptr<UIPartsRoot> parts;
    };
    struct CancelObject {
        int index = 0;  // its place in the hierarchy
        Ptr<SceneObject> obj;
    };
    using Handler = std::shared_ptr<UIEventHandlerInfo>;

    static Handler MakeHandler(std::string name, const SceneTarget& target, UIEventCallback callback,
                               UIExceptionCallback exceptionCallback, UIEventParams cbParams);
    bool Run(UIEventHandlerInfo& handler, const UIEventParams& params);
    void UpdateDialogs();
    bool IsListed(const Ptr<DialogBase>& dialog) const;
    void HideOthers(const DialogBase& shown);
    void CheckBackKey();
    bool CallUICancel();
    bool CallObjectCancel();
    static std::string CancelKey(const SceneObject& object);

    int _eventDisableCount = 0;
    int _backButtonDisableCount = 0;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseBackButtonDisableProvider;
    std::vector<RootObjectInfo> _uiRootList;
    std::vector<UIPartsInfo> _uiPartsList;
    std::map<std::string, Ref<Font>, std::less<>> _fontInfo;
    Ptr<SceneObject> _dialogTemplate;
    std::vector<Ptr<DialogBase>> _dialogList;  // the front first

    std::map<std::string, Handler> _cancelParamMap;
    std::vector<std::string> _cancelIdOrderList;
    std::vector<CancelObject> _cancelObjectList;
    CancelType _cancelType = CancelType::Order;
    std::map<std::string, Handler> _topPriorityManualCancelParamMap;
    std::vector<std::string> _topPriorityManualCancelIdList;
    UIEventCallback _defaultCancelHandler;
    std::deque<std::function<void()>> _invalidBackKeyEvents;

    Ptr<SceneObject> _cacheDebugRootContent;
};

}  // namespace game::ui
