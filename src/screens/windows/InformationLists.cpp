/*
 * Fills the rows and lists of news from their models. A cell's SetData writes the title or
 * picture, and the banner and title cells pass date and category on to their tag.
 * UIInformationEventList clones a template for each model it can show, while the scrolling lists
 * get their cells from InformationRows in the header. Taps travel back as an index, through the
 * cell's OnTapped or the list's own callback.
 */
#include "screens/windows/InformationLists.h"

#include "framework/localization/Localization.h"
#include "framework/settings/GameEnums.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const ComponentType<UILayoutInformationCategoryTag> s_categoryTag;
static const ComponentType<UIInformationEventList> s_eventList;
static const ComponentType<UIInformationOperationList> s_operationList;
static const ComponentType<UIInformationTopicsList> s_topicsList;
static const ComponentType<UIInformationTopicsCell> s_topicsCell;
static const Template<UIInformationBannerCell> s_bannerCell{
    "Prefabs/UI/OutGame/Information/UI_Parts_InformationBanner"};
static const Template<UIInformationBannerCellM2> s_textCell{
    "Prefabs/UI/OutGame/Information/UI_Parts_InformationText"};
static const Template<UIInformationEventListWindow> s_eventListWindow{
    "Prefabs/UI/OutGame/Information/UI_Layout_InformationConnect"};

// The tag

void UILayoutInformationCategoryTag::SetScheduleText(const DateTimeOffset& postDate) {
    // The date is turned into the device's local time before it is put into the localized pattern.
    _scheduleText->SetText(LocalizeUtility::FormatDateToStringWithPlaceholder(
        Localization::Get("information_post_date_time"), postDate.ToLocalTime()));
}
// The category's number is the index into the list, so the objects in the prefab must stand in the
// order of InformationCategoryEnum. The value 2 shows categories[2] and hides the rest; a number
// past the end hides them all.
void UILayoutInformationCategoryTag::SetCategory(InformationCategoryEnum category) {
    const std::vector<Ptr<SceneObject>>& categories = _categories;
    for (size_t i = 0; i < categories.size(); ++i)
        categories[i]->SetActive(static_cast<size_t>(category) == i);
}

// Rows

void UIInformationBannerCell::SetData(const UIInformationBannerModel& model,
                                      Ptr<assets::IBannerSource> bannerSource) {
    Setup();
    _index = model.Index;
    const bool isPicture = model.HasBanner();
    if (isPicture && !_bannerLoader) return;
    // Switches the parents, so that whatever surrounds the picture or text goes too. Both are set
    // each time because a reused cell still has the state of its previous row.
    if (_bannerLoader) _bannerLoader->GetSceneObject()->Parent()->SetActive(isPicture);
    _textBanner->GetSceneObject()->Parent()->SetActive(!isPicture);
    // Emptied for a title row, whose text already stands in _textBanner.
    if (_caption) _caption->SetText(isPicture ? model.Title : std::string());
    if (isPicture) {
        _bannerLoader->Inject(bannerSource);
        _bannerLoader->LoadBannerFromServer(model.BannerPath);
    } else {
        _textBanner->SetText(model.Title);
    }
    _categoryTag->SetScheduleText(model.PostDate);
    _categoryTag->SetCategory(model.Category);
}
void UIInformationBannerCell::OnSelected() {
    RZUICollectionViewCell::OnSelected();
    if (OnTapped) OnTapped(_index);
}

void UIInformationBannerCellM2::SetData(const UIInformationBannerModel& model) {
    Setup();
    _index = model.Index;
    // Rows of the categories Problem and Important don't call OnTapped; their list reports the tap
    // through DidSelectRowAtIndexPath.
    _isTappable = !model.IsOperationTab();
    // Both labels get the title, but only one of the two banners below is visible, so no stale
    // text can turn up when a reused cell changes sides.
    _defectTextBanner->SetText(model.Title);
    _importantTextBanner->SetText(model.Title);
    _defectBanner->SetActive(!model.IsOperationTab());
    _importantBanner->SetActive(model.IsOperationTab());
    _categoryTag->SetScheduleText(model.PostDate);
    _categoryTag->SetCategory(model.Category);
}
void UIInformationBannerCellM2::OnSelected() {
    RZUICollectionViewCell::OnSelected();
    if (_isTappable && OnTapped) OnTapped(_index);
}

void UIInformationTopicsCell::SetData(const UIInformationTopicsModel& model,
                                      Ptr<assets::IBannerSource> bannerSource) {
    Setup();
    if (!_bannerLoader) return;
    _bannerLoader->Inject(bannerSource);
    _bannerLoader->LoadBannerFromServer(model.BannerPath);
    SetEventStatus(model);
}
// At most one mark is on. OutOfTerm matches none of them, so all three are hidden.
void UIInformationTopicsCell::SetEventStatus(const UIInformationTopicsModel& model) {
    using enum UIInformationTopicsModel::TopicsStatus;
    _statusNotice->SetActive(model.Status == Notice);
    _statusHeld->SetActive(model.Status == Held);
    _statusEnd->SetActive(model.Status == End);
}

// Lists

Ptr<SceneObject> UIInformationEventList::TemplateFor(const UIInformationBannerModel& model) const {
    // The order in the prefab matters: 0 is the large banner, 1 the middle one, 2 the plain title.
    // The at calls throw if the list is shorter.
    const std::vector<Ptr<SceneObject>>& templates = _listObject;
    if (!model.HasBanner()) return templates.at(2);
    // An empty size counts as M. Text that doesn't parse gives an empty optional, which equals
    // neither L nor M and so ends in nullptr, as does a valid size such as LL.
    const auto size =
        model.BannerSize.empty() ? EnumBannerSize::M : TryParseEnum<EnumBannerSize>(model.BannerSize);
    if (size == EnumBannerSize::L) return templates.at(0);
    return size == EnumBannerSize::M ? templates.at(1) : nullptr;
}

void UIInformationEventList::SetData(const Models& models, Ptr<assets::IBannerSource> bannerSource) {
    // Shared by all rows of this call. It looks up OnSelected at the tap, so the callback may be
    // set after the rows are built.
    const auto select = [self = Ptr<UIInformationEventList>(this)](int index) {
        if (self && self->OnSelected) self->OnSelected(index);
    };
    for (const auto& model : models) {
        const auto original = TemplateFor(model);
        // Leaving a model out doesn't shift the others, since taps report model.Index and not the
        // position in the list.
        if (!original) continue;
        const auto cell = Clone(*original, _content->GetSceneObject());
        // The clone takes over the template's active state, so it is switched on explicitly.
        cell->SetActive(true);
        // The component found on the clone decides how it is filled: banner templates need the
        // image source, title templates only the model.
        if (const auto banner = cell->GetComponent<UIInformationBannerCell>()) {
            banner->OnTapped = select;
            banner->SetData(model, bannerSource);
        } else if (const auto title = cell->GetComponent<UIInformationBannerCellM2>()) {
            title->OnTapped = select;
            title->SetData(model);
        }
    }
    // Once, after all rows are in, so that the content gets its final size right away rather than
    // at a later layout pass.
    Layout::RebuildNow(*_content);
}

Task<Ptr<UIInformationEventListWindow>> UIInformationEventListWindow::Create(Ptr<SceneObject> parent,
                                                                             CancellationToken token) {
    return ui::CreateWidget<UIInformationEventListWindow>(s_eventListWindow.Address(), parent, token);
}
void UIInformationEventListWindow::Setup() {
    // Connects the rows to the collection view; the back button is this window's own addition.
    InformationRows::Setup();
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               // Checked at the tap, so OnBack may be assigned
                                               // after Setup or left empty.
                                               if (OnBack) OnBack();
                                           }},
                                          "onBackInformationEventListWindow");
}
void UIInformationEventListWindow::SetTitle(std::string title) { _title->SetText(std::move(title)); }

}  // namespace game::screens
