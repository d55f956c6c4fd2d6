/*
 * Shows one drawn character or ornament with its models, pictures and status, until a touch closes
 * the window. ViewDidLoad creates the layout and the stage, then starts SetUp without waiting for
 * it. SetUp fills the parts and starts the appearance, a timeline that calls back through two
 * Callables of the layout. One callback reveals the habit and, if no stars are due, the tap sign;
 * the other lets PlayStarEffect go on, which shows the sign after the stars. A touch closes the
 * window and then tells whoever opened it.
 */
#include "screens/gacha/GachaPlayAcquireCharacter.h"

#include "data/master/MasterAccessors.h"
#include "data/rows/OrnamentRows.h"
#include "platform/animation/Callable.h"
#include "platform/draw/Texture.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/layouts/StatusParts.h"
#include "ui/resources/RenderTextureMisc.h"
#include "ui/widgets/StatusPictures.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsStatusCmn.h"
#include "ui/widgets/UIPictureBookVignetteDetail.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/VignetteHabitGetter.h"

namespace game::screens {

class UILayoutGachaPlayAcquireCharacter final : public CancellationComponent {
public:
    void Setup() { srSet->SetUp(); }
    void SetRenderTexture(const Ptr<RenderTexture>& texture) {
        usuallySet->SetupRT(texture);
        commonStatus->SetRenderTexture(texture);
    }
    // Not waited for.
    void PlayAppear(bool isSr, bool isUnlockPopDungeon) {
        const Ptr<Timeline> timelines[] = {_normalAppearTimeline, _rAppearTimeline, _srUnuallyAppearTimeline,
                                           _srAppearTimeline};
        ui::PlaySystemSe("gacha_discovery");
        AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(timelines[2 * isSr + isUnlockPopDungeon],
                                                        GetCancellationToken()));
    }
    // Handed back as a task, where PlayAppear starts its timeline and returns, so that
    // ViewWillDisappear can hold the window until the animation is over.
    Task<> PlayDisappear() {
        return ui::TimelineHelper::PlayTimeline(_disappearTimeline, GetCancellationToken());
    }

    // Both belong in place before PlayAppear, since the timeline calls them while it plays. An
    // empty one is passed over, as OnGetStarEffect is when no stars are due.
    std::function<void()> OnAbleAcquireCharacterEnd, OnGetStarEffect;  // moments of the appearance

    Serialized<ui::UIButton> tapArea{"tapArea"};
    Serialized<SceneObject> tapSign{"tapSign"};  // from when on a touch is taken
    Serialized<ui::UIPartsStatusCmn> commonStatus{"commonStatus"};
    Serialized<ui::UIPartsSRSet> srSet{"srSet"};
    Serialized<ui::UIPartsUsuallySet> usuallySet{"usuallySet"};
    Serialized<ui::UIPartsRarityColorBG> bg{"bg"};
    Serialized<ui::UIPictureBookVignetteDetail> vignetteDetail{"pictureBookVignetteDetail"};
    // Added to the position the ornament already has, whereas the scale below replaces the
    // ornament's own.
    Serialized<Vector3> srOrnamentModelOffsetPosition{"srOrnamentModelOffsetPosition",
                                                      Vector3{-1.5f, -0.5f, 0}};
    Serialized<Vector3> srOrnamentModelOffsetScale{"srOrnamentModelOffsetScale", Vector3{0.6f, 0.6f, 0.6f}};

private:
    Serialized<Timeline> _rAppearTimeline{"rAppearTimeline"}, _normalAppearTimeline{"normalAppearTimeline"};
    Serialized<Timeline> _srAppearTimeline{"srAppearTimeline"};
    Serialized<Timeline> _srUnuallyAppearTimeline{"srUnuallyAppearTimeline"};
    Serialized<Timeline> _disappearTimeline{"disappearTimeline"};
    // The timeline finds this function by its name, so the name has to stay the same on both
    // sides.
    Callable _end{"AbleAcquireCharacterEndFromTimeline", [this] {
                      if (OnAbleAcquireCharacterEnd) OnAbleAcquireCharacterEnd();
                  }};
    Callable _star{"PlayGetStarEffectFromTimeline", [this] {
                       if (OnGetStarEffect) OnGetStarEffect();
                   }};
};
static const Template<UILayoutGachaPlayAcquireCharacter> s_acquireCharacter{
    "Prefabs/UI/OutGame/Gacha/UI_Layout_GachaPlayAcquireCharacter"};

Task<> GachaPlayAcquireCharacterViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutGachaPlayAcquireCharacter>(s_acquireCharacter.Address(),
                                                                           View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("Who was drawn has no layout");
    _layout->tapArea->SetButtonEvent({this, [this] { OnTap(); }});
    // SetUp puts its models on this stage, so it has to exist before SetUp starts.
    _stage.emplace();
    _layout->SetRenderTexture(ui::RenderTextureMisc::UIRT());
    // Has to come before SetUp: PlayStarEffect sets OnGetStarEffect ahead of its first wait, and
    // SetUp starts the timeline that calls it. The other way round, the moment could pass with
    // nobody listening.
    if (_args.RankUpStarCount > 0) RunBlocking(PlayStarEffect());
    AsyncFlow::Run(SetUp());
}

// Fresh from its shell: at its first level.
data::UIStatusModel GachaPlayAcquireCharacterViewController::Describe() const {
    const auto entry = _detailEntryModelCreator->CreateForPlacementFromMasterId(
        _args.Type, _args.TargetId, 1, _args.TargetRank, EnumElementType::Unknown);
    if (const auto* character = dynamic_cast<const data::CharacterDetailEntryModel*>(entry.get()))
        return {*character, false};
    // Whatever isn't a character has to be an ornament here: the cast to a reference throws
    // std::bad_cast for another type instead of giving null.
    return data::UIStatusModel(dynamic_cast<const data::OrnamentDetailEntryModel&>(*entry));
}

const std::string& GachaPlayAcquireCharacterViewController::ModelName() const {
    return _args.Type == DioramaPlacementType::Character ? _mstCharacters->Get(_args.TargetId)->ModelName
                                                         : _mstOrnaments->Get(_args.TargetId)->ModelName;
}

Task<> GachaPlayAcquireCharacterViewController::SetUp() {
    const auto status = Describe();
    // Called at once and again from the timeline's callback, so it keeps its own pointer to the
    // layout and checks it each time.
    const auto showHabit = [layout = _layout](const data::HabitResult& habit) {
        if (layout)
            layout->vignetteDetail->SetHabit(habit.HabitText, habit.HabitIconId, habit.DiscoveryAreaText);
    };
    _layout->vignetteDetail->Setup(status.FlavorText, "", "", "");
    // For IsUnlockPopDungeon the habit stays unknown during the appearance, and the callback below
    // puts the real one in its place. Otherwise both calls show the same habit.
    showHabit(_args.IsUnlockPopDungeon ? usecases::VignetteHabitGetter::UnknownHabit() : status.Habit);
    // The habit is copied into the function because status ends with this coroutine, while the
    // layout keeps the function. It is assigned before PlayAppear starts the timeline.
    _layout->OnAbleAcquireCharacterEnd = [this, showHabit, habit = status.Habit] {
        showHabit(habit);
        // A count of 0 brings the sign here. With a count of 2 it is left to PlayStarEffect, which
        // shows it once the stars have appeared.
        if (_args.RankUpStarCount <= 0) _layout->tapSign->SetActive(true);
    };

    const bool isOrnament = _args.Type != DioramaPlacementType::Character;
    _layout->srSet->GetSceneObject()->SetActive(_args.IsSr);
    if (_args.IsSr) {
        AsyncFlow::Run(_layout->srSet->ChangeSRImage(ModelName()));
        _layout->srSet->ChangeFlare(_args.TargetElement);
    }
    _layout->PlayAppear(_args.IsSr, _args.IsUnlockPopDungeon);
    const auto token = ViewToken();
    // The discovery plays on the picture in use, srSet for an SR and usuallySet for the rest; the
    // common base type lets one call serve both.
    Ptr<ui::StatusPicture> picture = _layout->usuallySet;
    if (_args.IsSr) picture = _layout->srSet;
    if (_args.IsNew) {
        ui::PlaySystemSe("result_discovery");
        AsyncFlow::Run(picture->PlayDiscovery(token));
    }
    // The four parts are filled side by side, and SetUp ends when the last one is done. Until then
    // status stays alive in this coroutine.
    co_await wait::All(
        _layout->bg->SetRankBG(_args.TargetRank),
        _layout->usuallySet->SetUp(_args.IsSr, _args.TargetElement, _args.TargetRank, isOrnament, nullptr),
        _layout->commonStatus->SetData(status, _args.IsSr, nullptr, token), SetUpDiorama());
}

// The models

Task<Ptr<SceneObject>> GachaPlayAcquireCharacterViewController::AddModel(std::string modelName,
                                                                         DioramaPlacementType type) {
    return _stage->Add(std::move(modelName), _args.TargetElement, type, _dioramaResourceSource, ViewToken());
}

Task<> GachaPlayAcquireCharacterViewController::SetUpDiorama() {
    // The drawn one is on the stage before the ornament that came along is added.
    co_await AddModel(ModelName(), _args.Type);
    if (_args.TargetOrnamentId.empty()) co_return;
    const auto ornament = co_await AddModel(_mstOrnaments->Get(_args.TargetOrnamentId)->ModelName,
                                            DioramaPlacementType::Ornament);
    // AddModel can come back with nothing, and then there is no transform to change.
    if (!ornament) co_return;
    const auto transform = ornament->GetTransform();
    // An ornament at (1, 0, 0) with an offset of (-1.5, -0.5, 0) ends at (-0.5, -0.5, 0). The
    // offset counts from where the stage has put it, so it has to be applied after AddModel and
    // only once.
    transform->SetLocalPosition(transform->LocalPosition() + _layout->srOrnamentModelOffsetPosition.Get());
    transform->SetLocalScale(_layout->srOrnamentModelOffsetScale.Get());
}

// Touches and the end

// Nobody leaves before the stars are there.
Task<> GachaPlayAcquireCharacterViewController::PlayStarEffect() {
    const auto token = ViewToken();
    // The function below takes a copy that completes the same task, so the wait ends when the
    // timeline reports its moment. The view's token ends the wait if the view goes first.
    const CompletionSource<> moment;
    _layout->OnGetStarEffect = [moment] { moment.TrySetResult(); };
    co_await wait::WithToken(moment.Task(), token);
    // The position is read only now, at the timeline's star moment, and not when the window loads.
    co_await _starEffects->CreateAndAppear(_layout->usuallySet->GetTransform()->Position(),
                                           _args.RankUpStarCount, token, nullptr, View()->GetSceneObject());
    _layout->tapSign->SetActive(true);
}

void GachaPlayAcquireCharacterViewController::OnTap() {
    Close();
    // In a draw this sets the flag that AcquireCharacterSequence waits for, and so lets the next
    // door open.
    if (_args.OnTapArea) _args.OnTapArea();
}

Task<> GachaPlayAcquireCharacterViewController::ViewWillDisappear(bool) {
    // A load that failed leaves no layout, and then there is nothing to play.
    if (_layout) co_await _layout->PlayDisappear();
}

void GachaPlayAcquireCharacterViewController::ViewDidUnload() {
    // Takes the models away before the base class unloads the view.
    _stage.reset();
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
