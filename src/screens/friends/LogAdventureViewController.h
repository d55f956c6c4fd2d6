#pragma once

#include "data/records/OtherShip.h"
#include "data/user/UserHolders.h"
#include "screens/friends/LogAdventureList.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/map/LogAdventureUseCase.h"

namespace game::screens {

class LogAdventurePresenter;
class LogAdventureRememberButtonPresenter;
class LogAdventureShareButtonPresenter;

// What the player, or somebody whose ship he has met, did lately.
class LogAdventureViewController final : public Implements<CommonWindow, ui::IRZAutoLoadCollectionPager> {
public:
    struct Args {
        std::optional<data::UserAccount> UserAccount;  // one of the two
        std::optional<data::OtherShip> OtherShip;

        usecases::LogAdventureFriendInfo FriendInfo() const;
    };
    using Models = UIPartsLogAdventureList::Models;

    void SetViewModel(Models viewModels) { _logAdventureView->SetViewModel(std::move(viewModels)); }
    void AddViewModel(Models viewModels) { _logAdventureView->AddViewModel(std::move(viewModels)); }
    void UpdateActionLogViewModel(const std::string& actionLogId, SharedButtonStatusType status) {
        if (_logAdventureView) _logAdventureView->UpdateActionLogViewModel(actionLogId, status);
    }
    void EnableLoading(bool enable) {
        if (_logAdventureView) _logAdventureView->EnableLoading(enable);
    }

    bool IsAutoPagerLocked() const override { return _isAutoPagerLocked; }
    void SetAutoPagerLocked(bool locked) override { _isAutoPagerLocked = locked; }
    Task<> LoadNext() override;

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    void OnShareButton(const LogAdventureShareButtonArgument& argument);
    void Close();

    Inject<usecases::LogAdventureFriendInfo> _friendInfo;
    Inject<LogAdventurePresenter> _presenter;
    Inject<LogAdventureShareButtonPresenter> _shareButtonPresenter;
    Inject<LogAdventureRememberButtonPresenter> _rememberButtonPresenter;
    Ptr<UILayoutLogAdventure> _logAdventureView;
    bool _isAutoPagerLocked = false;
};

// The sign that the first page is on its way; nothing can be touched meanwhile.
class ActionLogLoadingControl final : public Object, public Implements<IAsyncActivityControl> {
public:
    void ActivityBegin() override { SetActive(true); }
    void ActivityEnd() override { SetActive(false); }

private:
    void SetActive(bool isActive);

    Inject<LogAdventureViewController> _viewController;
    bool _isActivate = false;
};

// Fetches the pages and puts a date over each day.
class LogAdventurePresenter final : public Object {
public:
    using Models = UIPartsLogAdventureList::Models;
    using Lines = std::vector<std::pair<DateTimeOffset, LogAdventureViewModel>>;

    void OnInitialize();
    void OnClose();
    Task<> OnNext();

    // The newest day comes first; the one with which the list ends so far has its date already.
    static Models UnderDates(Lines lines, const std::string& lastDay);

private:
    using Logs = usecases::LogAdventureUseCase::Logs;

    Task<> ShowFirstPage();
    Models CreateViewModel(const Logs& logs) const;
    void SaveLastElementCreateAt(const Logs& logs);

    Inject<usecases::LogAdventureUseCase> _useCase;
    Inject<usecases::LogAdventureFriendInfo> _friendInfo;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<LogAdventureViewController> _viewController;
    Inject<LogAdventureViewModelCreator> _viewModelCreator;
    Inject<ActionLogLoadingControl> _loadingControl;
    std::string _lastStartAt;  // the day with which the list ends; empty before the first page
    bool _closedLogAdventure = false;
};

}  // namespace game::screens
