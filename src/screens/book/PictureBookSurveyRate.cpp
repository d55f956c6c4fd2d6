/*
 * Fills two windows about an area. The first looks everything up itself from the area's id: it
 * joins the player's record with the master tables to show the rate, the captured counts against
 * their maximum, and a list of area bonuses. The second shows stars and counts handed to it ready
 * made in its arguments. Both create their layout first, throw when there is none, and bind the
 * back button before they fill the labels.
 */
#include "screens/book/PictureBookSurveyRate.h"

#include <algorithm>

#include "data/master/PictureBookAccessors.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/book/PictureBookBonuses.h"
#include "screens/book/PictureBookCounts.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/Items.h"

namespace game::screens {

using data::EnumVignetteItemType;

// ---- the survey rate

struct UILayoutPictureBookSurveyRate final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<Label> areaName{"areaName"}, rate{"rate"};
    Serialized<Image> rateGauge{"rateGauge"};
    Serialized<UIPictureBookVignetteCount> charaCount{"charaCount"}, ornamentCount{"ornamentCount"};
    Serialized<UIPictureBookAreaBonusList> areaBonusList{"areaBonusList"};
};
static const Template<UILayoutPictureBookSurveyRate> s_surveyRate{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_SurveyRate"};

Task<> PictureBookSurveyRateViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPictureBookSurveyRate>(s_surveyRate.Address(),
                                                                                 View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The window of the survey rate has no layout");
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onPictureBookSurveyRateClose");

    // An area without a record of the player's is shown with a default one, so the rest of the
    // method needs no test for it.
    const auto known = _userPictureBooks->Get(_pictureBookId);
    const auto own = known ? *known : data::UserPictureBook();
    // The area itself has to be in the master table, as its row is used without a test.
    layout->areaName->SetText(Localization::Get(_mstPictureBooks->Get(_pictureBookId)->AreaNameId));
    layout->rate->SetText(std::to_string(own.AfterSurveyRate));
    // The gauge takes a fraction: a rate of 45 fills it to 0.45.
    layout->rateGauge->SetFillAmount(static_cast<float>(own.AfterSurveyRate) / 100);

    // Vignettes of other categories are left out, so their items do not raise the maximum.
    std::vector<std::string> normalVignettes;
    for (const auto* vignette : _mstPictureBookVignettes->GetFilteredByPictureBookId(_pictureBookId)) {
        if (vignette->Category == data::EnumPictureBookVignetteCategory::Normal)
            normalVignettes.push_back(vignette->Id);
    }
    // Counts the items of one type across the normal vignettes; both maxima come from the same
    // list of ids.
    const auto countOf = [&](EnumVignetteItemType type) {
        return static_cast<int>(
            _mstPictureBookVignetteItems->GetFilteredByVignetteIds(type, normalVignettes).size());
    };
    layout->charaCount->Setup(own.CharacterCapturedCount, countOf(EnumVignetteItemType::Character));
    layout->ornamentCount->Setup(own.OrnamentCapturedCount, countOf(EnumVignetteItemType::Ornament));
    layout->areaBonusList->Setup();
    layout->areaBonusList->SetData(CreateBonusViewModel(own));
}

std::vector<UIPictureBookAreaBonusViewModel> PictureBookSurveyRateViewController::CreateBonusViewModel(
    const data::UserPictureBook& own) const {
    std::vector<UIPictureBookAreaBonusViewModel> models;
    for (const auto* reward : _mstPictureBookRewards->GetFilteredByPictureBookId(_pictureBookId)) {
        // Rewards that are no area bonus are skipped; each bonus gets a row, received or not.
        if (!reward->IsAreaBonus()) continue;
        const auto& received = own.UserPictureBookRewards;
        // Received means that the player's record holds an entry with this reward's id.
        const bool isReceived =
            std::ranges::find(received, reward->Id, &data::UserPictureBookReward::PictureBookRewardId) !=
            received.end();
        // Read once, because the icon's name and the row both need the same type.
        const auto type = reward->GetRewardItemTypeOrDefault();
        // The badge, background, icon and crown all follow the one flag, so a row is wholly marked
        // or wholly plain.
        models.push_back(
            {.RewardName = Localization::Get(reward->NameTextId),
             .RewardDescription =
                 reward->GetRequiredSurveyRateDescription() + "\n" + reward->GetRewardDescription(),
             .EnableBadge = isReceived,
             .EnableBg = isReceived,
             .EnableIcon = isReceived,
             .EnableCrown = isReceived ? CrownState::enable : CrownState::disable,
             .ItemType = type,
             .ItemIconId = _itemIconNameGetter->GetItemIconName(type, reward->GetRewardItemIdOrDefault()),
             .BonusType = reward->BonusType});
    }
    return models;
}

// ---- the stars

struct UILayoutSurveyStatus final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<Label> areaName{"areaName"}, startCount{"startCount"};
    Serialized<Label> charaCount{"charaCount"}, ornamentCount{"ornamentCount"};
    Serialized<SceneObject> charaAllGet{"charaAllGet"}, ornamentAllGet{"ornamentAllGet"};
};
static const Template<UILayoutSurveyStatus> s_surveyStatus{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_SurveyStatus"};

Task<> SurveyStatusViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutSurveyStatus>(s_surveyStatus.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The window of an area's stars has no layout");
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                 "onPictureBookSurveyStatusClose");
    layout->areaName->SetText(_args.AreaName);
    layout->startCount->SetText(data::UIUtility::NumToString(_args.StartCount));
    // The counts are shown as given, such as 3/12, without being cut to the maximum.
    layout->charaCount->SetText(Format("{0}/{1}", _args.CharaCount, _args.MaxCharaCount));
    layout->ornamentCount->SetText(Format("{0}/{1}", _args.OrnamentCount, _args.MaxOrnamentCount));
    // A count that reaches or passes its maximum is complete, and with a maximum of 0 the mark
    // shows even when nothing has been captured.
    layout->charaAllGet->SetActive(_args.CharaCount >= _args.MaxCharaCount);
    layout->ornamentAllGet->SetActive(_args.OrnamentCount >= _args.MaxOrnamentCount);
}

}  // namespace game::screens
