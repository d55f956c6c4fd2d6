#include "screens/friends/LogAdventureViewController.h"

#include <map>

#include "data/user/PlayerGetters.h"
#include "framework/localization/Localization.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "screens/friends/LogAdventureButtons.h"

namespace game::screens {

usecases::LogAdventureFriendInfo LogAdventureViewController::Args::FriendInfo() const {
    if (OtherShip) return {OtherShip->UserId, true, OtherShip->FriendId, OtherShip->Name};
    return {.UserId = UserAccount ? UserAccount->UserId : std::string()};
}

// ---- the screen

Task<> LogAdventureViewController::ViewDidLoad() {
    _logAdventureView = co_await UILayoutLogAdventure::Create(this, View()->GetSceneObject());
    if (!_logAdventureView) throw InvalidOperationException("The adventure log has no layout");
    _logAdventureView->Show();
    _logAdventureView->OnBack = [self = Ptr<LogAdventureViewController>(this)] {
        if (self) self->Close();
    };
    _logAdventureView->OnShareButton = [self = Ptr<LogAdventureViewController>(this)](const auto& argument) {
        if (self) self->OnShareButton(argument);
    };
    _logAdventureView->SetTitle(_friendInfo->IsFriend
                                    ? Localization::Get("log_adventure_title", _friendInfo->FriendName)
                                    : Localization::Get("log_adventure_title_player"));
    _presenter->OnInitialize();
}
void LogAdventureViewController::ViewDidUnload() {
    if (_logAdventureView) _logAdventureView->Dispose();
    _logAdventureView = nullptr;
}

void LogAdventureViewController::OnShareButton(const LogAdventureShareButtonArgument& argument) {
    if (_friendInfo->IsFriend) {
        _shareButtonPresenter->OnShareButtonTapped(argument);
    } else {
        _rememberButtonPresenter->OnRememberButtonTapped({argument.ActionLogId, argument.UserDungeonId});
    }
}
void LogAdventureViewController::Close() {
    _presenter->OnClose();
    _logAdventureView->Hide([this] { AsyncFlow::Run(Dismiss()); });
}
Task<> LogAdventureViewController::LoadNext() { return _presenter->OnNext(); }

void ActionLogLoadingControl::SetActive(bool isActive) {
    if (_isActivate == isActive || !_viewController || !_viewController->IsViewLoaded()) return;
    _isActivate = isActive;
    _viewController->EnableLoading(isActive);
    isActive ? _viewController->ActivityBegin() : _viewController->ActivityEnd();
}

// ---- the pages

void LogAdventurePresenter::OnInitialize() {
    AsyncFlow::Run(ShowFirstPage(),
                   Ptr<IAsyncActivityControl>(Ptr<ActionLogLoadingControl>(_loadingControl)));
}
void LogAdventurePresenter::OnClose() {
    _loadingControl->ActivityEnd();
    _closedLogAdventure = true;
}

Task<> LogAdventurePresenter::ShowFirstPage() {
    const auto logs = co_await _useCase->SetupFirstActionLogs(_viewController->ViewToken());
    if (_closedLogAdventure) co_return;
    _viewController->SetViewModel(CreateViewModel(logs));
    SaveLastElementCreateAt(logs);
}

Task<> LogAdventurePresenter::OnNext() {
    const struct Lock {
        Ptr<LogAdventureViewController> viewController;
        explicit Lock(Ptr<LogAdventureViewController> owner) : viewController(std::move(owner)) {
            viewController->SetAutoPagerLocked(true);
        }
        ~Lock() {
            if (viewController) viewController->SetAutoPagerLocked(false);
        }
    } lock(_viewController);
    const auto logs = co_await _useCase->FetchNextActionLogs(_viewController->ViewToken());
    _viewController->AddViewModel(CreateViewModel(logs));
    SaveLastElementCreateAt(logs);
}

static std::string DayOf(const DateTimeOffset& time) {
    return ToText(time.ToLocalTime(), Localization::Get("log_adventure_date"));
}

void LogAdventurePresenter::SaveLastElementCreateAt(const Logs& logs) {
    if (!logs.empty()) _lastStartAt = DayOf(logs.back()->CreateSeverAt);
}

LogAdventurePresenter::Models LogAdventurePresenter::CreateViewModel(const Logs& logs) const {
    const auto userId = _friendInfo->IsFriend ? _friendInfo->UserId : _accountGetter->GetUserAccount().UserId;
    Lines lines;
    for (const auto& log : logs)
        lines.emplace_back(log->CreateSeverAt,
                           _viewModelCreator->Create(*log, userId, _friendInfo->FriendId));
    return UnderDates(std::move(lines), _lastStartAt);
}

// What a date looks like doesn't tell which of two is the newer one.
LogAdventurePresenter::Models LogAdventurePresenter::UnderDates(Lines lines, const std::string& lastDay) {
    std::map<std::pair<DateTime, std::string>, Models, std::greater<>> days;
    for (auto& [time, line] : lines)
        days[{time.ToLocalTime().Date(), DayOf(time)}].push_back(std::move(line));

    Models dated;
    for (auto& [day, entries] : days) {
        if (day.second != lastDay)
            dated.push_back({.LogType = LogAdventureDef::LogType::Date, .DateTime = day.second});
        std::ranges::move(entries, std::back_inserter(dated));
    }
    return dated;
}

}  // namespace game::screens
