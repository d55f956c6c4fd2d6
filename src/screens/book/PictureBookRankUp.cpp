/*
 * Shows stars being stamped into a row and the rank rising whenever the row is full. The window
 * creates the layout and gives it the state before the gain; once it has appeared, a loop stamps
 * one row at a time, pausing and moving to the next rank after a full one. The layout knows the
 * row and its current rank, while the window keeps count of the stars that remain. The tap area
 * stays off until the loop is done, and a tap then reports the end and closes the window.
 */
#include "screens/book/PictureBookRankUp.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using ui::TimelineHelper;

// A star that is stamped onto its place.
class UIPictureBookRankUpStarStamp final : public CancellationComponent {
public:
    Task<> PlayAppear() {
        ui::PlaySystemSe(std::string(EnumText(ui::SystemSeCue::collection_rankup_stamp)));
        // The root is made visible before its timeline plays; the layout counts a star as stamped
        // from here on.
        SetActive(true);
        return TimelineHelper::PlayTimeline(_appearStar, GetCancellationToken());
    }
    void SetActive(bool isActive) { _starStampRoot->SetActive(isActive); }
    bool IsActive() const { return _starStampRoot->IsActiveSelf(); }

private:
    Serialized<Timeline> _appearStar{"appearStar"};
    Serialized<SceneObject> _starStampRoot{"starStampRoot"};
};
static const ComponentType<UIPictureBookRankUpStarStamp> s_starStamp;

class UILayoutPictureBookRankUp final : public CancellationComponent {
public:
    void Init(int beforeRank, int beforeStar, std::string acquiredStarMessage);
    void EnableTapArea(bool isActive);
    void SetAfterRank();  // one higher, without stars
    Task<> PlayStampStarEffects(int starCount);

    std::function<void()> OnTapArea;

private:
    Task<> PlayStampEffect(Ptr<UIPictureBookRankUpStarStamp> starStamp, float delayTime);
    void ShowRank(int rank, int stars);

    Serialized<Label> _rankText{"rankText"}, _starsCountText{"starsCountText"};
    Serialized<Timeline> _tapAreaAppear{"tapAreaAppear"}, _tapAreaDisappear{"tapAreaDisappear"};
    Serialized<ui::UIButton> _tapArea{"tapArea"};
    Serialized<std::vector<UIPictureBookRankUpStarStamp>> _starStamps{"starStamps"};
    Serialized<float> _starAppearDelay{"starAppearDelay", 0.1f};  // seconds from one star to the next
    int _currentRank = 0;
};
static const Template<UILayoutPictureBookRankUp> s_rankUp{
    "Prefabs/UIEffect/OutGame/PictorialBook/UI_Layout_PictureBook_RankUp"};

// ---- the layout

void UILayoutPictureBookRankUp::Init(int beforeRank, int beforeStar, std::string acquiredStarMessage) {
    ShowRank(beforeRank, beforeStar);
    _starsCountText->SetText(std::move(acquiredStarMessage));
    _tapArea->SetButtonEvent({this, [this] {
                                  if (OnTapArea) OnTapArea();
                              }});
    EnableTapArea(false);
}

void UILayoutPictureBookRankUp::ShowRank(int rank, int stars) {
    _currentRank = rank;
    _rankText->SetText(std::to_string(rank));
    int index = 0;
    // Lights the first stars of the row and hides the others: with 3, those at 0, 1 and 2 are lit.
    for (const Ptr<UIPictureBookRankUpStarStamp>& stamp : _starStamps) stamp->SetActive(index++ < stars);
}
void UILayoutPictureBookRankUp::SetAfterRank() { ShowRank(_currentRank + 1, 0); }

void UILayoutPictureBookRankUp::EnableTapArea(bool isActive) {
    _tapArea->GetSceneObject()->SetActive(isActive);
    AsyncFlow::Run(
        TimelineHelper::PlayTimeline(isActive ? _tapAreaAppear : _tapAreaDisappear, GetCancellationToken()));
}

Task<> UILayoutPictureBookRankUp::PlayStampStarEffects(int starCount) {
    std::vector<Task<>> stamps;
    int index = 0;
    for (const Ptr<UIPictureBookRankUpStarStamp>& stamp : _starStamps) {
        // Stars already there are left alone. The delay goes by place, so with 3 stars standing
        // and the default of 0.1 the next two start after 0.3 and 0.4 seconds.
        if (index < starCount && !stamp->IsActive())
            stamps.push_back(PlayStampEffect(stamp, _starAppearDelay * static_cast<float>(index)));
        ++index;
    }
    return wait::All(std::move(stamps));
}
Task<> UILayoutPictureBookRankUp::PlayStampEffect(Ptr<UIPictureBookRankUpStarStamp> starStamp,
                                                  float delayTime) {
    co_await wait::Seconds(delayTime, false, LoopTiming::Update, GetCancellationToken());
    co_await starStamp->PlayAppear();
}

// ---- the window

Task<> PictureBookRankUpViewController::ViewDidLoad() {
    _rankUpUI =
        co_await ui::CreateWidget<UILayoutPictureBookRankUp>(s_rankUp.Address(), View()->GetSceneObject());
    if (!_rankUpUI) throw InvalidOperationException("The window of stars has no layout");
    const auto& stars = _args.Stars;
    // Full rows make up the rank, which begins at 1, and the remainder stands in the current row:
    // 13 stars before give rank 3 with 3 stars.
    _rankUpUI->Init(stars.Before / StarsOfRank + 1, stars.Before % StarsOfRank,
                    Localization::Get("picturebook_new_stars", stars.Acquired));
    _rankUpUI->OnTapArea = [this] { OnTapArea(); };
}

Task<> PictureBookRankUpViewController::ViewDidAppear() {
    // Not awaited, so this method returns while the stamps still play.
    AsyncFlow::Run(PlayStampEffect(_args.Stars.Before % StarsOfRank, _args.Stars.Acquired));
    return {};
}

// The player can go on when everything has been stamped.
Task<> PictureBookRankUpViewController::PlayStampEffect(int beforeStarCount, int acquiredStarCount) {
    constexpr float c_pause = 0.4f;  // seconds with a full row
    // The coroutine's own pointer, since ViewDidUnload empties _rankUpUI.
    const auto layout = _rankUpUI;
    // With 3 stars before and 4 gained, 7 remain: the row fills to 5, the rank rises, and the last
    // 2 are stamped into the new row. With exactly 5 the loop ends on an empty row of the next
    // rank.
    for (int remaining = beforeStarCount + acquiredStarCount; remaining > 0; remaining -= StarsOfRank) {
        co_await layout->PlayStampStarEffects(std::min(remaining, StarsOfRank));
        if (remaining < StarsOfRank) break;
        co_await wait::Seconds(c_pause, false, LoopTiming::Update, layout->GetCancellationToken());
        layout->SetAfterRank();
    }
    layout->EnableTapArea(true);
}

void PictureBookRankUpViewController::OnTapArea() {
    // Switched off first, so that a second tap does not report the end twice.
    _rankUpUI->EnableTapArea(false);
    if (_args.OnEnd) _args.OnEnd();
    AsyncFlow::Run(Dismiss());
}

void PictureBookRankUpViewController::ViewDidUnload() {
    if (const auto layout = std::exchange(_rankUpUI, nullptr)) Destroy(layout->GetSceneObject());
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
