/*
 * Shows the news in an event tab and an operation tab, each with its list and a badge for what is
 * unread. ViewDidLoad builds the layout and wires its buttons, then starts Update, which waits for
 * two requests together: SetupBadge compares the server's last update times with the stored read
 * times, and SetupLists sorts the entries into _tabs. Tapping an entry looks it up in _tabs by its
 * index and opens its web page. _lastUpdateModel is shared by SetupBadge and the tab handler, and
 * has to be set before SaveRead runs.
 */
#include "screens/windows/InformationWindow.h"

#include <algorithm>

#include "framework/localization/TimeUtility.h"
#include "net/api/ExternalHost.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/windows/InformationLists.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/InformationUseCases.h"

namespace game::screens {

// Matches the server's text against the enum's member names, ignoring case. Text that matches none
// of them counts as Gacha, so such an entry is still listed.
static InformationCategoryEnum CategoryOf(std::string_view text) {
    for (const auto& category : EnumOf<InformationCategoryEnum>().Members()) {
        if (EqualsIgnoringCase(category.name, text))
            return static_cast<InformationCategoryEnum>(category.value);
    }
    return InformationCategoryEnum::Gacha;
}

class UILayoutInformation final : public CancellationComponent {
public:
    void Setup() {
        OperationList->Setup();
        ListTab->Setup();
        ListTab->Init(InformationWindowViewController::EventTab);
        ShowContents();
    }
    void UpdateTab(int index) {
        // Selecting the open tab again changes nothing, so its badge stays too.
        if (index == _tabIndex) return;
        // The badge that goes is that of the tab being left, because _tabIndex still holds the old
        // index here: going from events to operation hides the event badge.
        ListTab->Change(index, true);
        (_tabIndex == InformationWindowViewController::EventTab ? _eventBadge : _operationBadge)
            ->SetActive(false);
        _tabIndex = index;
        ShowContents();
    }
    int TabIndex() const { return _tabIndex; }
    void InitBadge(bool isEvent, bool isOperation) {
        _eventBadge->SetActive(isEvent);
        _operationBadge->SetActive(isOperation);
    }

    Serialized<ui::UIButton> BackButton{"backButton"};
    Serialized<ui::UIGroupTab> ListTab{"listTab"};
    Serialized<UIInformationEventList> EventList{"eventList"};
    Serialized<UIInformationOperationList> OperationList{"operationList"};

private:
    void ShowContents() {
        EventList->GetSceneObject()->SetActive(_tabIndex == InformationWindowViewController::EventTab);
        OperationList->GetSceneObject()->SetActive(_tabIndex ==
                                                   InformationWindowViewController::OperationTab);
    }

    Serialized<SceneObject> _eventBadge{"eventBadge"}, _operationBadge{"operationBadge"};
    int _tabIndex = 0;
};
static const Template<UILayoutInformation> s_information{
    "Prefabs/UI/OutGame/Information/UI_Layout_Information"};

Task<> InformationWindowViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutInformation>(s_information.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The news have no layout");
    const auto open = [this](Tab tab) {
        // The index is a position in _tabs[tab], and at() throws for one past the end. OpenPage
        // takes its model by value, so the model outlives a change of _tabs while the page opens.
        return [self = Ptr<InformationWindowViewController>(this), tab](int index) {
            if (self) self->RunBlocking(self->OpenPage(self->_tabs[tab].at(index)));
        };
    };
    _layout->BackButton->SetButtonEventWithCancel({this, [this] { AsyncFlow::Run(Dismiss()); }},
                                                  "onBackInformation");
    _layout->ListTab->OnSelected = [self = Ptr<InformationWindowViewController>(this)](int index) {
        if (self) self->OnTabSelected(index);
    };
    _layout->EventList->OnSelected = open(EventTab);
    _layout->OperationList->OnSelected = open(OperationTab);

    _readTimes->SaveOpenWindow(_timeProvider->TimeOffset());
    // Not awaited, so the view finishes loading without waiting for the server.
    AsyncFlow::Run(Update());
}

Task<> InformationWindowViewController::Update() {
    const auto token = ViewToken();
    // Held in a local until this coroutine ends, so that it spans both requests.
    const auto loading = co_await _uiLoading->PlayLoading();
    std::vector<Task<>> steps;
    steps.push_back(SetupBadge());
    steps.push_back(SetupLists());
    co_await wait::All(std::move(steps));
    // If the view has gone during the requests, the topics aren't marked as seen.
    token.ThrowIfCancellationRequested();
    _readTimes->SaveTopics(_timeProvider->TimeOffset());
}

// Without a valid server time the requests are made with no time instead of a wrong one.
std::optional<DateTimeOffset> InformationWindowViewController::ServerTime() const {
    return _timeProvider->IsValid() ? std::optional(_timeProvider->TimeOffset()) : std::nullopt;
}

// What changed since the player read it

Task<> InformationWindowViewController::SetupBadge() {
    const auto lastUpdate = co_await _useCase->InformationLastUpdateGet(ViewToken(), ServerTime(), false);
    if (!lastUpdate) co_return;
    _lastUpdateModel = lastUpdate;
    // Loaded before SaveRead below replaces one of these times; loaded later, the open tab would
    // be compared with its own update.
    const auto read = _readTimes->Load();
    const auto events = lastUpdate->LastUpdateEvent.value_or(DateTimeOffset());
    const auto operation = lastUpdate->LastUpdateOperation.value_or(DateTimeOffset());
    _readTimes->SaveLastUpdateEvent(events);
    _readTimes->SaveLastUpdateOperation(operation);
    _layout->InitBadge(TimeUtility::IsAlreadyEnd(events, read.LastReadEvent),
                       TimeUtility::IsAlreadyEnd(operation, read.LastReadOperation));
    SaveRead(_layout->TabIndex());  // it lies open
}

// Before the update times are known this just switches the tab. SetupBadge catches up later by
// saving whichever tab is open by then.
void InformationWindowViewController::OnTabSelected(int tabIndex) {
    _layout->UpdateTab(tabIndex);
    if (_lastUpdateModel) SaveRead(tabIndex);
}
// Needs _lastUpdateModel to be set. It stores the time of the update, not the present time, so
// news published after the request still counts as newer.
void InformationWindowViewController::SaveRead(int tabIndex) {
    if (tabIndex == EventTab) {
        _readTimes->SaveEvent(_lastUpdateModel->LastUpdateEvent.value_or(DateTimeOffset()));
    } else if (tabIndex == OperationTab) {
        _readTimes->SaveOperation(_lastUpdateModel->LastUpdateOperation.value_or(DateTimeOffset()));
    }
}

// The lists

Task<> InformationWindowViewController::SetupLists() {
    const auto list = co_await _useCase->InformationListGet(ViewToken(), ServerTime());
    if (!list) co_return;
    for (const auto tab : {EventTab, OperationTab}) _tabs[tab] = ModelsFor(tab, list->Informations);
    _layout->EventList->SetData(_tabs[EventTab], _bannerSource);
    _layout->OperationList->SetData(_tabs[OperationTab]);
}

auto InformationWindowViewController::ModelsFor(Tab tab, const std::vector<remote::Information>& informations)
    -> Models {
    Models models;
    for (const auto& information : informations) {
        // PostDate is the later of start and last update: an entry edited on the 8th that starts
        // on the 10th is dated the 10th.
        UIInformationBannerModel model{
            .InformationId = information.InformationId,
            .BannerPath = information.BannerUrl,
            .Title = information.Title,
            .InformationPath = information.ContentsUrl,
            .Category = CategoryOf(information.Category),
            .PostDate = std::max(information.StartAt, information.LastUpdatedAt),
            .Priority = information.Priority,
            .BannerSize = information.BannerSize,
        };
        // Counts just the models kept for this tab so far, which gives the server's order within
        // the tab.
        model.Index = static_cast<int>(models.size());
        if (model.IsOperationTab() == (tab == OperationTab)) models.push_back(std::move(model));
    }
    // The sort isn't stable by itself, so the old index breaks ties. Priorities 1, 5, 5 give the
    // keys (-1, 0), (-5, 1), (-5, 2), and the order becomes second, third, first.
    std::ranges::sort(models, {}, [](const auto& model) { return std::pair(-model.Priority, model.Index); });
    // Renumbered after sorting, so that Index agrees with the position in the returned list.
    for (size_t i = 0; i < models.size(); ++i) models[i].Index = static_cast<int>(i);
    return models;
}

Task<> InformationWindowViewController::OpenPage(UIInformationBannerModel model) {
    _sePlayer->PlaySe(ui::SystemSeCue::sys_tap_01).Forget();
    _menuAnalyzer->SendCheckInformation(std::string(EnumText(model.Category)), model.InformationId);
    co_await _commonWireFrame->ToCommonWebViewWindow(
        this, model.Title, net::WebPageAddress(model.InformationPath), {.isSwitchWindow = true});
}

}  // namespace game::screens
