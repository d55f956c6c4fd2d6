/*
 * Plays the short effects for gained stars: a stamp with a signed count, and stars that burst out
 * of a place in the world with sounds. Both kinds share the appear and disappear timelines of
 * their base class and run through TimelineHelper, which ends normally even on a cancelled token.
 * Setup puts the number in place, and has to come before Appear, since the flying stars take the
 * number of their sounds from it. Appear then goes through its steps one after another, while
 * sounds and the early completion run beside it without holding it up.
 */
#include "ui/widgets/StarStampEffects.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/particle/ParticleGraphic.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/ClickTools.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UIGetStarStampEffect> s_starStamp{"Prefabs/UI/Common/UI_Parts_GetStarStamp"};
static const Template<UIGetStarStampIconEffect> s_starIcon{"Prefabs/UI/Common/UI_Eff_SearchPoint_Star_Icon"};
static const Template<UIGetStarStampCharacterEffect> s_starCharacter{
    "Prefabs/UI/Common/UI_Eff_SearchPoint_Star_Character"};

// All

Task<> StarStampEffect::PlayAppear(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_appear, std::move(token));
}
Task<> StarStampEffect::PlayDisappear(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_disappear, std::move(token));
}
// Does nothing once the object is gone, so a second call does no harm.
void StarStampEffect::Dispose() {
    if (IsAlive()) Destroy(GetSceneObject());
}

// Stamp

Task<Ptr<UIGetStarStampEffect>> UIGetStarStampEffect::Create(Ptr<SceneObject> parent, int64_t count,
                                                             CancellationToken token) {
    return CreateWidget<UIGetStarStampEffect>(s_starStamp.Address(), std::move(parent), std::move(token),
                                              count);
}
void UIGetStarStampEffect::Setup(int64_t count) {
    data::UIUtility::SetText(_countText, data::UIUtility::GetSignedNumberString(static_cast<double>(count)));
}
// A token that is already cancelled leaves the stamp untouched; otherwise it appears, counts and
// disappears in this order.
Task<> UIGetStarStampEffect::Appear(CancellationToken token) {
    if (token.IsCancellationRequested()) co_return;
    co_await PlayAppear(token);
    // Both timelines start together, and the longer one decides when the stamp may disappear.
    co_await wait::WithToken(wait::All(TimelineHelper::PlayTimeline(_countUp, token),
                                       TimelineHelper::PlayTimeline(_absorb, token)),
                             token);
    co_await PlayDisappear(token);
}

// Flying stars

void FlyingStarsEffect::Setup(int64_t starCount) {
    _starCount = starCount;
    const auto root = _particleSystem->GetSceneObject();  // still hidden
    for (const auto& system : root->GetComponentsInChildren<ParticleSystem>(true)) {
        // The local list is a copy, so the new counts only reach the system through SetBursts.
        // Each burst gets the full number: with 3 stars, a system with two bursts has 3 in both.
        auto bursts = system->Bursts();
        for (auto& burst : bursts) burst.count = static_cast<int>(starCount);
        system->SetBursts(std::move(bursts));
    }
    if (!_particleCollideNotifier) return;
    _particleCollideNotifier->OnParticleCollisionEvent().Subscribe(
        this, [](const Ptr<SceneObject>&) { PlaySystemSe("sys_pop_close"); });
}

Task<> FlyingStarsEffect::Appear(Vector3 iconPosition, CancellationToken token) {
    if (token.IsCancellationRequested()) co_return;
    _baseRoot->SetActive(true);
    co_await wait::Yield(LoopTiming::Update, token);
    // The place is set before Play, so that the burst starts at the icon and not where the prefab
    // stood.
    _baseRoot->GetTransform()->SetPosition(iconPosition);
    _particleSystem->Play();
    // Not awaited: the sounds run beside the appear timeline, and a long row of them doesn't delay
    // the disappearance.
    AsyncFlow::Run(PlayStarSe(_starCount, token));
    co_await PlayAppear(token);
    OnAppeared(token);
    co_await wait::Seconds(1, false, LoopTiming::Update, token);
    co_await PlayDisappear(token);
}

Task<> FlyingStarsEffect::PlayStarSe(int64_t starCount, CancellationToken token) {
    // The sound comes before the pause, so the first is heard at once. With 3 stars and an
    // interval of 0.1 they start at about 0, 0.1 and 0.2 seconds. A count of 0 plays none.
    for (int64_t i = 0; i < starCount; ++i) {
        PlaySystemSe("ing_skill_efct_shortrangeslash_2");
        co_await wait::Seconds(_seInterval, false, LoopTiming::Update, token);
    }
}

Task<Ptr<UIGetStarStampIconEffect>> UIGetStarStampIconEffect::Create(Ptr<SceneObject> parent,
                                                                     int64_t starCount,
                                                                     CancellationToken token) {
    return CreateWidget<UIGetStarStampIconEffect>(s_starIcon.Address(), std::move(parent), std::move(token),
                                                  starCount);
}
Task<Ptr<UIGetStarStampCharacterEffect>> UIGetStarStampCharacterEffect::Create(Ptr<SceneObject> parent,
                                                                               int64_t starCount,
                                                                               CancellationToken token) {
    return CreateWidget<UIGetStarStampCharacterEffect>(s_starCharacter.Address(), std::move(parent),
                                                       std::move(token), starCount);
}

// Started without waiting, because Appear calls this in the middle of its course and would
// otherwise hold the stars 0.8 seconds longer.
void UIGetStarStampCharacterEffect::OnAppeared(CancellationToken token) {
    AsyncFlow::Run(CompleteEarly(std::move(token)));
}
Task<> UIGetStarStampCharacterEffect::CompleteEarly(CancellationToken token) {
    // Has to stay below the one second that Appear waits after OnAppeared: at 0.8 the callback
    // comes about 0.2 seconds before the stars begin to go.
    co_await wait::Seconds(WaitNextStepTime, false, LoopTiming::Update, token);
    // Looked up only now, so it may still be set while the effect is running; an empty one is
    // skipped.
    if (OnEarlyComplete) OnEarlyComplete();
}

}  // namespace game::ui
