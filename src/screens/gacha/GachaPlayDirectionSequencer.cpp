/*
 * Runs the performance of a draw, from the ship to the opening of the results. StartSequence plays
 * the ship, then takes the results in turn, with a door and a window for each, until all are shown
 * or the player skips. Ship and door are picked partly by chance, and a pick takes effect by
 * muting the other tracks of a timeline. Two token sources steer the flow: _touch ends the loop of
 * the waiting ship, and _skip, linked with the view's token, ends the whole performance. Waits
 * come back when cancelled, so the token is checked after them.
 */
#include "screens/gacha/GachaPlayDirectionSequencer.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "platform/math/Random.h"
#include "screens/gacha/GachaPlayAcquireCharacter.h"
#include "screens/routing/GachaWireFrames.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/RZUIViewController.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

using data::UIPlacementIconModel;
using ui::TimelineHelper;

// Ranks above it count as very rare and open up the choice of ships; the rank itself is the first
// for which the door is left to chance.
static constexpr int c_rareRank = 3;

// Chance

GachaPlayStartType GachaPlayDirectionSequencer::DecideStartType(
    const usecases::GachaPlayParam& param, const GachaPlayDirectionProbabilityHolder& weights) {
    using enum GachaPlayStartType;
    // A ship fixed by the draw goes before chance, and the first flag that is set wins.
    if (param.IsImmediateNormalShip) return Normal;
    if (param.IsImmediateGreatShip) return Great;
    if (param.IsImmediateNormalToGreatShip) return NormalToGreat;
    const auto isVeryRare = [](const UIPlacementIconModel& result) { return result.Rank > c_rareRank; };
    // The great ships are a promise of something very rare, so without a rank of 4 or more there
    // is no draw of lots. An empty list also ends here.
    if (std::ranges::none_of(param.ResultIconModels, isVeryRare)) return Normal;

    const int normal = weights.StartNormalShipProbability, great = weights.StartGreatShipProbability;
    const int draw = Random::Range(0, normal + great + weights.StartNormalToGreatShipProbability);
    // The weights lie end to end. With 50, 30 and 20, a draw of 49 gives Normal, 50 to 79 give
    // Great, and from 80 on it is NormalToGreat.
    if (draw < normal) return Normal;
    return draw < normal + great ? Great : NormalToGreat;
}

DoorRarityType GachaPlayDirectionSequencer::DecideDoorRarityType(
    int rank, const GachaPlayDirectionProbabilityHolder& weights) {
    // The weights play no part for low ranks: rank 2 gets the normal door each time.
    if (rank < c_rareRank) return DoorRarityType::Normal;
    const int normal = weights.NormalDoorProbability;
    return Random::Range(1, normal + weights.GoodDoorProbability) > normal ? DoorRarityType::Good
                                                                           : DoorRarityType::Normal;
}

// The performance

static void PlayOnly(const GachaPlayTimelineHolder::Tracks& tracks, auto track) {
    // The enum value is the position in the list, so both have to keep the same order. Each track
    // is set, which also undoes the mute left by the person before.
    for (size_t i = 0; i < tracks.size(); ++i) tracks[i]->SetMuted(i != static_cast<size_t>(track));
}

static GachaPlayAcquireCharacterArgs Describe(const UIPlacementIconModel& result,
                                              data::ExplorerGetEffectModel& effects) {
    GachaPlayAcquireCharacterArgs who{
        .Type = result.DioramaPlacementType(),
        .TargetId = result.MasterId,
        .TargetRank = result.Rank,
        .TargetElement = result.Element,
        .IsSr = result.Rarity == static_cast<int>(data::EnumRarity::SuperRare) &&
                result.MaterialType == data::EnumTrainingType::Normal,
        .IsNew = result.IsDiscovery,
        .IsUnlockPopDungeon = result.IsUnlockPopDungeon};
    // Runs only when a result has its turn. Results that were skipped stay unread, and the result
    // screen plays their stars instead.
    if (effects.IsEffectTarget(result.MasterId, result.Rank)) {
        who.RankUpStarCount = effects.GetRankUpStarCount(result.MasterId, result.Rank);
        effects.MarkAsRead(result.MasterId, result.Rank);
    }
    return who;
}

Task<> GachaPlayDirectionSequencer::StartSequence(Parent parent, usecases::GachaPlayParam param) {
    const auto life = parent->ViewToken();
    // Cancelled by a skip as well as by the view going away. The view's own token is kept apart,
    // because the two cases part ways after the loop.
    const auto end = CancellationTokenSource::Linked(life, _skip.Token());
    co_await PlayStart(DecideStartType(param, *_weights), end.Token());
    for (size_t i = 0; i < param.ResultIconModels.size() && !end.IsCancellationRequested(); ++i) {
        auto who = Describe(param.ResultIconModels[i], param.EffectModel);
        // The key is the position in the results: a bonus under key 2 belongs to the third one.
        const auto bonus = param.BonusIconModels.find(static_cast<int>(i));
        const bool isSuperRare =
            param.ResultIconModels[i].Rarity == static_cast<int>(data::EnumRarity::SuperRare);
        if (isSuperRare && bonus != param.BonusIconModels.end())
            who.TargetOrnamentId = bonus->second.MasterId;
        co_await AcquireCharacterSequence(parent, std::move(who), end.Token());
    }
    // A skip goes on to the results, but if the view itself has gone, this throws and no result
    // screen opens.
    life.ThrowIfCancellationRequested();
    _timelines->HideWipeTimeline()->Play();
    // The parameter takes the read marks of its EffectModel along, which keeps the result screen
    // from repeating stars.
    co_await _gachaPlayWireFrame->ShowGachaResult(std::move(param));
}

Task<> GachaPlayDirectionSequencer::PlayStart(GachaPlayStartType startType, CancellationToken end) {
    const auto wave = co_await _sePlayer->PlaySe(ui::SystemSeCue::gacha_wave_loop);
    // Stops the looping sound on each way out, including the early return after a skip.
    const ScopeEnd calm([wave] { wave->Dispose(); });
    PlayOnly(_timelines->GetGachaPlayStartLoopShipTrackAssets(), startType);
    // Loops until _touch is cancelled. That source is never renewed, so one touch is enough and
    // later ones change nothing.
    co_await TimelineHelper::PlayTimeline(_timelines->StartLoopTimeline(), _touch.Token(), true, end);
    if (end.IsCancellationRequested()) co_return;
    _sePlayer->PlaySe(ui::SystemSeCue::gacha_confirm).Forget();
    PlayOnly(_timelines->GetGachaPlayStartMainShipTrackAssets(), startType);
    co_await TimelineHelper::PlayTimeline(_timelines->StartMainTimeline(), {}, false, end);
    if (!end.IsCancellationRequested()) _timelines->HideWipeTimeline()->Play();
}

Task<> GachaPlayDirectionSequencer::AcquireCharacterSequence(Parent parent, GachaPlayAcquireCharacterArgs who,
                                                             CancellationToken end) {
    using enum GachaPlayAcquireCharacterShineType;
    // Rank 4 gives SR, rank 3 gives R, and ranks 1 and 2 give UCorC. The value also indexes the
    // sounds below and the shine tracks, so all three share one order.
    const auto shine = who.TargetRank > c_rareRank ? SR : who.TargetRank == c_rareRank ? R : UCorC;
    const ui::SystemSeCue sounds[] = {ui::SystemSeCue::gacha_door_sr, ui::SystemSeCue::gacha_door_r,
                                      ui::SystemSeCue::gacha_door_uc};
    _sePlayer->PlaySe(sounds[static_cast<size_t>(shine)]).Forget();
    PlayOnly(_timelines->GetGachaAcquireCharacterDoorTrackAssets(),
             DecideDoorRarityType(who.TargetRank, *_weights));
    PlayOnly(_timelines->GetGachaAcquireCharacterDoorShineTrackAssets(), shine);

    // Shared, because the window keeps its function and may call it after this coroutine has
    // ended.
    const auto isTapped = std::make_shared<bool>(false);
    who.OnTapArea = [isTapped] { *isTapped = true; };
    // Called by the timeline and once more below, whichever comes first. The copies of this
    // function share isShown, so only one window opens for each person.
    const auto appear = [this, parent, who, end, isShown = std::make_shared<bool>(false)] {
        if (!std::exchange(*isShown, true)) AsyncFlow::Run(ShowAcquired(parent, who, end));
    };
    // Set before the door plays, and replaces the function of the person before.
    _timelines->OnGachaAcquireCharacterUIAppeared = appear;
    const auto door = _timelines->AcquireCharacterTimeline();
    co_await TimelineHelper::PlayTimeline(door, {}, false, end);
    if (!end.IsCancellationRequested()) {
        appear();  // unless the timeline has said so
        co_await wait::Until([=] { return *isTapped || end.IsCancellationRequested(); });
    }
    // After a touch the window closes itself, so only the wipe is left to do. The lines below are
    // for a skip or a view that has gone.
    if (!end.IsCancellationRequested()) co_return _timelines->HideWipeTimeline()->Play();
    TimelineHelper::StopTimeline(door);
    if (_acquired) AsyncFlow::Run(_gachaPlayWireFrame->HideGachaPlayAcquireCharacter(_acquired));
}

Task<> GachaPlayDirectionSequencer::ShowAcquired(Parent parent, GachaPlayAcquireCharacterArgs who,
                                                 CancellationToken end) {
    const auto window = co_await _gachaPlayWireFrame->ShowGachaPlayAcquireCharacter(parent, std::move(who));
    // The skip may come while the window is still opening. AcquireCharacterSequence then has no
    // pointer to it and can't hide it, so it is hidden here as soon as it arrives.
    if (!end.IsCancellationRequested()) {
        _acquired = window;
    } else if (window) {
        co_await _gachaPlayWireFrame->HideGachaPlayAcquireCharacter(window);
    }
}

}  // namespace game::screens
