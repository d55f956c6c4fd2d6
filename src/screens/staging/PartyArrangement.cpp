/*
 * Gathers the living characters on fixed places around a point once a fight is won, turns them to
 * one yaw and starts their happy motion. Both entry points drop the dead, settle who takes the
 * front place and let FindPlaces pair the others with positions. ArrangeCharacterInternal then
 * works through that list in a strict order: homes are set, the walking is awaited up to a time
 * limit, TurnToCamera runs, and the motion comes last. SendHome runs side by side for the places
 * and reports through a shared counter.
 */
#include <algorithm>
#include <cmath>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleManager.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "platform/math/Random.h"
#include "screens/staging/BattleDirectionPresenter.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/RaycastHelper.h"

// How a party gathers after a victory.
namespace game::screens {

using namespace battle;

namespace {

using Player = Ptr<UserCharacterController>;

// From the place around which they gather; the first one stands in front.
constexpr Vector3 c_charaOffsetPos[] = {{0, 0, -8}, {-2, 0, -4}, {2, 0, -4}, {-4, 0, 0}, {4, 0, 0}};

std::vector<Player> LivingOf(std::vector<Player> characters) {
    std::erase_if(characters, [](const Player& character) { return !character || character->IsDead(); });
    return characters;
}

// Where somebody can stand: there, or as far as one gets on the way.
Vector3 GetValidPosition(const Vector3& clearPosition, const Vector3& offset) {
    // Falls back in two steps. If the wanted spot has no point on the mesh, the ray from the
    // centre yields a spot on the way, which is moved onto the mesh if that works and taken as it
    // is if not, so a position comes back in any case.
    const auto& feet = InGameNavMeshHelper::Player();
    if (const auto point = feet.SamplePosition(clearPosition + offset)) return *point;
    const auto safe = world::RaycastHelper::GetBetweenSafePositionRay(clearPosition, clearPosition + offset,
                                                                      0.2f, std::nullopt, false);
    return feet.SamplePosition(safe).value_or(safe);
}

// Squared distances order the characters just as real ones would. On a tie the earlier one wins,
// and an empty list gives null.
Player GetNearPlayer(const std::vector<Player>& characters, const Vector3& target) {
    const auto distance = [&](const Player& character) {
        return (character->TargetPosition() - target).SqrMagnitude();
    };
    const auto nearest = std::ranges::min_element(characters, {}, distance);
    return nearest == characters.end() ? nullptr : *nearest;
}

}  // namespace

Task<> BattleDirectionPresenter::ArrangePlayer(Vector3 basePosition, CancellationToken token) {
    auto living = LivingOf(_inGameMediator->GetPlayerParty()->GetControllers());
    const auto lastAttacker = Cast<UserCharacterController>(_battleStatus->LastAttackPlayer());
    const bool isLeading = lastAttacker && !lastAttacker->IsDead();
    // When the last attacker is dead or none, the first living member leads. With nobody alive the
    // lead stays null and nothing is arranged.
    const auto lead = isLeading ? lastAttacker : living.empty() ? nullptr : living.front();
    if (lead) co_await ArrangeCharacterInternal(FindPlaces(std::move(living), lead, basePosition), token);
}

Task<> BattleDirectionPresenter::ArrangeGroup(Ptr<UserCharacterGroup> group, Player lastAttackCharacter,
                                              Vector3 basePosition, CancellationToken token) {
    // No substitute is picked here: a null lead makes FindPlaces give the front place to whoever
    // is nearest to it.
    const bool isLeading = lastAttackCharacter && !lastAttackCharacter->IsDead();
    co_await ArrangeCharacterInternal(FindPlaces(LivingOf(group->GetControllers()),
                                                 isLeading ? lastAttackCharacter : nullptr, basePosition),
                                      LinkedToken(token));
}

// Without anybody in front the nearest one goes there, too.
std::vector<BattleDirectionPresenter::Place> BattleDirectionPresenter::FindPlaces(
    std::vector<Player> living, Player lead, const Vector3& basePosition) {
    std::vector<Place> places;
    // Slots are filled from the front, so three living characters take (0, 0, -8), (-2, 0, -4) and
    // (2, 0, -4). Beyond five, the rest get no place.
    const size_t count = std::min(living.size(), std::size(c_charaOffsetPos));
    for (size_t slot = 0; slot < count; ++slot) {
        const auto position = GetValidPosition(basePosition, c_charaOffsetPos[slot]);
        const auto character = slot == 0 && lead ? lead : GetNearPlayer(living, position);
        if (character) places.push_back({character, position});
        // Whoever has a place leaves the list, or the next slot could pick the same character
        // again. Earlier slots thus choose first.
        std::erase(living, character);
    }
    return places;
}

Task<> BattleDirectionPresenter::ArrangeCharacterInternal(std::vector<Place> places,
                                                          CancellationToken token) {
    const auto task = GetAppTask();
    // Shared, because a SendHome may still be running and counting when this task has been
    // cancelled and its locals are gone.
    const auto setCount = std::make_shared<int>(0);
    for (const auto& place : places) AsyncFlow::Run(SendHome(place, setCount, token));
    co_await task.WaitUntil([&] { return *setCount >= std::ssize(places); }, token);
    co_await task.Yield(token);

    // The limit keeps a character that can't reach its place from holding up the others. One that
    // has vanished counts as standing still.
    const float endTime = TimeEx::GameTime() + MoveLimitTime;
    const auto isMoving = [](const Place& place) { return place.character && place.character->IsMoving(); };
    co_await task.WaitUntil(
        [&] { return TimeEx::GameTime() > endTime || std::ranges::none_of(places, isMoving); }, token);

    co_await TurnToCamera(places, token);
    co_await task.Yield(token);
    for (const auto& [character, position] : places) {
        const auto motion = character ? character->MotionPresenter() : nullptr;
        if (motion) motion->PlayMotion(AnimationParam::AnimatorHash_Happy);
    }
}

// Counts in any case, so that nobody keeps the others waiting.
Task<> BattleDirectionPresenter::SendHome(Place place, std::shared_ptr<int> setCount,
                                          CancellationToken token) {
    // Set up before the first wait, so the count also rises on the early return and when the delay
    // is cancelled.
    const auto count = OnRelease([setCount] { ++*setCount; });
    co_await GetAppTask().DelaySecond(Random::Range(0.0f, 0.15f), TimeMode::GameTime, token);
    // Asked only after the delay, since the character may have gone in the meantime.
    if (!place.character) co_return;
    place.character->DisposeAutoReleaseGameEndAIStateInvalid();
    place.character->SetHomePosition(place.position);
}

Task<> BattleDirectionPresenter::TurnToCamera(std::vector<Place> places, CancellationToken token) {
    std::vector<float> yaws;
    for (const auto& place : places) {
        const float yaw =
            place.character ? place.character->TargetRotation().EulerAngles().y : LastCameraAngle;
        // Brings the yaw into 0 to 360: -30 becomes 330 and 390 becomes 30. A vanished character
        // still gets an entry, so that yaws and places keep the same indices.
        yaws.push_back(yaw - 360 * std::floor(yaw / 360));
    }
    // The pause sits in the loop's increment, so the first step is made at once and later ones
    // follow a frame apart.
    for (;; co_await GetAppTask().Yield(token)) {
        bool isTurning = false;
        const float step = ArrangePlayerRotSpeed * TimeEx::GameDeltaTime();
        for (size_t i = 0; i < places.size(); ++i) {
            const auto& character = places[i].character;
            if (!character) continue;
            // The clamp makes the last step land exactly on LastCameraAngle, which is why the
            // plain comparison below can end the loop. With a step of 6, a yaw 4 away moves only
            // 4.
            yaws[i] = yaws[i] < LastCameraAngle ? std::min(yaws[i] + step, LastCameraAngle)
                                                : std::max(yaws[i] - step, LastCameraAngle);
            isTurning |= yaws[i] != LastCameraAngle;
            const auto angles = character->TargetRotation().EulerAngles();
            character->MoveCharacterModule().SetMoveRotation(
                Quaternion::Euler({angles.x, yaws[i], angles.z}));
        }
        if (!isTurning) co_return;
    }
}

}  // namespace game::screens
