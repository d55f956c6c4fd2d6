#include "screens/windows/CommonItemObtainWindow.h"

#include <algorithm>

#include "data/view/ExplorerGetEffectModel.h"
#include "framework/localization/Localization.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

class UILayoutGetDialog final : public CancellationComponent {
public:
    using Row = ui::UICmnItemList::Row;

    void Setup() {
        const auto manager = ui::GameUIManager::GetInstance();
        manager->SetButtonEventWithCancel(_backButton, {this, [this] { OnBack(); }}, "onGetDialogBack");
        manager->SetButtonEvent(_skipButton, {this, [this] { _isSkipEffect = true; }});
        _itemList->Setup();
        _itemList->OnSelected = [this](int index) { OnItemSelected(index); };
    }
    void SetTitle(std::string title) { _titleText->SetText(std::move(title)); }
    void SetNotices(bool isOverCapacity, bool isOutOfTime) {
        _capacityLabel->SetActive(isOverCapacity);
        _outOfTimeLabel->SetActive(isOutOfTime);
    }
    void MakeRoomFor(size_t things) {  // as it is, the panel has room for three lines of three
        constexpr Vector2 c_room{300, 276};
        const auto [columns, lines] = _itemList->ArrangeFor(things);
        Vector2 missing{columns < 3 ? 1.0f : 0, static_cast<float>(3 - std::min(lines, 3))};
        if (things < 2) {  // it is shown larger
            _itemList->GetTransform()->SetLocalScale({1.4f, 1.4f, 1});
            missing.y = 1.45f;
        }
        _panel->SetSizeDelta(_panel->SizeDelta() - c_room * missing);
    }
    Vector3 GetIconPosition(const Row& row) const { return _itemList->GetIconPosition(row); }
    Task<> DoSetItemSequence(std::vector<Row> rows, CancellationToken token);

    std::function<void()> OnBack;
    std::function<void(int index)> OnItemSelected;
    std::function<Task<>(Row row)> OnNotifyStopItem;

private:
    void EnableBack(bool enable) {
        _backButton->SetInteractable(enable);
        _backButton->SetGrayOut(!enable);
    }
    Task<> AddRows(std::vector<Row> rows, CancellationToken token);

    Serialized<ui::UIButton> _backButton{"backButton"}, _skipButton{"skipButton"};
    Serialized<SceneObject> _capacityLabel{"capacityLabel"}, _outOfTimeLabel{"outOfTimeLabel"};
    Serialized<ui::UICmnItemList> _itemList{"itemList"};
    Serialized<Rectangle> _panel{"panel"};
    Serialized<Label> _titleText{"titleText"};
    bool _isSkipEffect = false;  // rows follow one another at once
};
static const Template<UILayoutGetDialog> s_getDialog{"Prefabs/UI/Common/UI_Layout_GetDialog"};

Task<> UILayoutGetDialog::DoSetItemSequence(std::vector<Row> rows, CancellationToken token) {
    const struct End {
        Ptr<UILayoutGetDialog> self;
        ~End() {
            if (!self) return;
            self->_skipButton->GetSceneObject()->SetActive(false);
            self->EnableBack(true);
        }
    } end{this};
    if (std::ranges::any_of(rows, [](const Row& row) { return row->IsStopInitialCreate(); })) {
        EnableBack(false);
        co_await AddRows(std::move(rows), std::move(token));
    } else {
        _itemList->SetData(std::move(rows));
        AsyncFlow::Run(_itemList->PlayAppear(std::move(token)));
    }
}

Task<> UILayoutGetDialog::AddRows(std::vector<Row> rows, CancellationToken token) {
    constexpr int c_pause = 100;  // milliseconds
    for (const auto& row : rows) {
        _itemList->AddData(row);
        _itemList->PlayLastAppear();
        _itemList->ScrollToBottom();
        if (row->IsStopInitialCreate()) {
            co_await wait::Milliseconds(c_pause, false, LoopTiming::Update, token);
            co_await OnNotifyStopItem(row);
        }
        if (!_isSkipEffect) co_await wait::Milliseconds(c_pause, false, LoopTiming::Update, token);
    }
}

// The window

Task<> CommonItemObtainWindowViewController::ViewDidLoad() {
    _dialog = co_await ui::CreateWidget<UILayoutGetDialog>(s_getDialog.Address(), View()->GetSceneObject());
    if (!_dialog) throw InvalidOperationException("The list of what was obtained has no layout");
    _dialog->OnBack = Tapped([this] { return Back(); });
    _dialog->OnItemSelected = [this](int index) { RunBlocking(ShowDetail(index)); };
    _dialog->OnNotifyStopItem = [this](Row row) { return OnNotifyStopItem(std::move(row)); };

    for (const auto& entry : _args.ItemList) _rows.push_back(ToRow(entry));
    _dialog->SetTitle(_args.TitleName.empty() ? Localization::Get("dlg_common_item_obtain_title")
                                              : _args.TitleName);
    _dialog->MakeRoomFor(_rows.size());
    _dialog->SetNotices(_args.IsOverCapacity, _args.IsOutOfTime);
    AsyncFlow::Run(PlaySequence());
}

// Marks what it will celebrate, so that it happens once.
auto CommonItemObtainWindowViewController::ToRow(const data::ObtainItemEntryModel& entry) const -> Row {
    auto row = std::make_shared<ui::UICmnItemListViewModel>(ui::UICmnItemListViewModel::Of(entry));

    auto& effects = *_args.EffectModel;
    const auto masterId = entry.MasterId();
    if (effects.IsPlayDiscoveryEffect(masterId)) {
        row->IsNew = true;
        row->GetExplorerPower = row->Rank;
    } else if (effects.IsPlayRankUpEffect(masterId, row->Rank)) {
        row->GetExplorerPower = effects.GetRankUpStarCount(masterId, row->Rank);
    } else {
        return row;
    }
    effects.MarkAsRead(masterId, row->Rank);
    return row;
}

Task<> CommonItemObtainWindowViewController::PlaySequence() {
    co_await _dialog->DoSetItemSequence(_rows, ViewToken());
    _isSequenceCompleted = true;
}

Task<> CommonItemObtainWindowViewController::OnNotifyStopItem(Row row) {
    if (row->IsNew) {
        const auto index = std::ranges::find(_rows, row) - _rows.begin();
        if (_newGetDiscoveryPlayer) {
            co_await _newGetDiscoveryPlayer->PlayDiscovery(this, {_args.ItemList[index]}, ViewToken());
        }
    } else if (_getStartStampIconEffectProvider) {
        co_await _getStartStampIconEffectProvider->CreateAndAppear(
            _dialog->GetIconPosition(row), row->GetExplorerPower, {}, View()->GetSceneObject());
    }
}

Task<> CommonItemObtainWindowViewController::ShowDetail(int index) {
    const auto entry = _args.ItemList.at(index);
    if (entry.IsItem()) {
        co_await _commonWireFrame->ToItemDetail(this, entry.DetailEntryModel, true);
    } else if (_statusDetailPlayer) {
        co_await _statusDetailPlayer->Play(this, entry.DetailEntryModel, false, true);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this, entry.DetailEntryModel, false, true);
    }
}

Task<> CommonItemObtainWindowViewController::Back() {
    if (_isSequenceCompleted) co_await Dismiss();
}

}  // namespace game::screens
