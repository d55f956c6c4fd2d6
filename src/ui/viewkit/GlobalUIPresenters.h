#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace game::ui {

// The parts of the screen that all pages share, as the UI manager sees them.

struct IGlobalUIPresenter {
    virtual ~IGlobalUIPresenter() = default;
    virtual void Show() = 0;
    virtual Task<> Hide(bool immediate = false) = 0;
    virtual void SetInformationButtonBadgeActive(bool isActive) = 0;
    virtual void SetPresentButtonBadgeActive(bool isActive) = 0;
    virtual void SetMissionButtonBadgeActive(bool isActive) = 0;
    virtual void SetFriendButtonBadgeActive(bool isActive) = 0;
    virtual void SetShopButtonBadgeActive(bool isActive) = 0;
    virtual void SetSettingButtonBadgeActive(bool isActive) = 0;
};

// The footer with the global menu.
struct IGlobalMenuUIPresenter {
    virtual ~IGlobalMenuUIPresenter() = default;
    virtual void Show(bool immediate) = 0;
    virtual Task<> Hide(bool immediate) = 0;
    virtual bool IsHide() const = 0;
};

struct ICmnHeaderUIPresenter {
    virtual ~ICmnHeaderUIPresenter() = default;
    virtual void Show() = 0;
    virtual Task<> Hide(bool immediate) = 0;
    virtual bool IsHide() const = 0;
};

// The buttons beside the home screen.
struct IBtnMenuUIPresenter {
    virtual ~IBtnMenuUIPresenter() = default;
    virtual void Show(bool immediate) = 0;
    virtual void Hide(bool immediate) = 0;
    virtual bool IsHide() const = 0;
    virtual void SetInformationButtonBadgeActive(bool isActive) = 0;
    virtual void SetPresentButtonBadgeActive(bool isActive) = 0;
    virtual void SetMissionButtonBadgeActive(bool isActive) = 0;
    virtual void SetFriendButtonBadgeActive(bool isActive) = 0;
    virtual void SetTradeButtonBadgeActive(bool isActive) = 0;
    virtual void SetSettingButtonBadgeActive(bool isActive) = 0;
};

// The toast that answers a back key without effect. It goes with its disposal.
struct ICmnToastPresenter : Implements<IDisposable> {
    virtual void Show() = 0;
    virtual void ToLastSibling() = 0;
};

}  // namespace game::ui
