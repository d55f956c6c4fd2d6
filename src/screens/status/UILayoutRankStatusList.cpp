/*
 * Builds the dialog of ranks from pairs of a rank and its text. Setup writes the title, binds the
 * back button together with the back key, and starts AddRows, which loads the row prefab and makes
 * a cell for each pair. The rows arrive later than Setup returns.
 */
#include "screens/status/UILayoutRankStatusList.h"

#include "assets/loader/ResourceLoader.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIStatusRank.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutRankStatusList> s_rankStatusList{
    "Prefabs/UI/OutGame/Status/UI_Layout_RankStatusListDialog"};
static const Template<UIPartsRankStatusListCell> s_rankStatusListCell{
    "Prefabs/UI/OutGame/Status/UI_Parts_ListColumn"};

Task<Ptr<UILayoutRankStatusList>> UILayoutRankStatusList::Create(Ptr<SceneObject> parent,
                                                                 StatusGroupList statusGroupList) {
    return ui::CreateWidget<UILayoutRankStatusList>(s_rankStatusList.Address(), std::move(parent), {},
                                                    std::move(statusGroupList));
}

void UILayoutRankStatusList::Setup(const StatusGroupList& statusGroupList) {
    data::UIUtility::SetText(_title, Localization::Get("dlg_rank_status_list_title"));
    // The binding lasts as long as this handle is kept. OnSelectedBackButton is read at the click,
    // so it may be set after Setup.
    _backBinding =
        ui::GameUIManager::GetInstance()->SetButtonEventWithCancelTopPriority(_backButton->Button(),
                                                                              {this,
                                                                               [this] {
                                                                                   if (OnSelectedBackButton)
                                                                                       OnSelectedBackButton();
                                                                               }},
                                                                              "RankStatusBack");
    AsyncFlow::Run(AddRows(statusGroupList));
}

// The list is taken by value, since the loading goes on after the reference given to Setup may
// have ended.
Task<> UILayoutRankStatusList::AddRows(StatusGroupList statusGroupList) {
    // The prefab is loaded once and copied for each pair, so three pairs give one load and three
    // cells. The token is the dialog's own.
    const auto row = co_await assets::ResourceLoader::GetAsset<SceneObject>(s_rankStatusListCell.Address(),
                                                                            GetCancellationToken());
    // Without the prefab the dialog stays open with no rows.
    if (!row) co_return;
    for (const auto& [rank, text] : statusGroupList) {
        const auto cell =
            row->Instantiate(_scrollParent->GetSceneObject())->GetComponent<UIPartsRankStatusListCell>();
        if (cell) cell->Setup(rank, text);
    }
    // One rebuild after the loop is enough: each cell has already laid itself out in its Setup.
    Layout::RebuildNow(*_scrollParent);
}

void UILayoutRankStatusList::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // Letting go of the handle gives the back key back.
    _backBinding = nullptr;
}

void UIPartsRankStatusListCell::Setup(int rank, std::string_view detail) {
    data::UIUtility::SetText(_detail, detail);
    _rank->Setup(rank);
    // The text decides the size of the cell, so this has to follow SetText.
    Layout::RebuildNow(*RectangleOf(*this));
}

}  // namespace game::screens
