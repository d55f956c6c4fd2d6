/*
 * Carries out what a move skill asks of its movers, one character or several. Constructing a
 * target already changes the movers' state through handles, which stay in the collection until
 * Dispose. The target hands out a visualizer for each mover but keeps none, so the caller runs
 * their Initialize, Play and Dispose, in that order.
 */
#include "battle/skills/CharacterMoveTarget.h"

#include <algorithm>

#include "battle/ai/AIController.h"
#include "platform/navigation/NavMesh.h"
#include "platform/scene/SceneObject.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

// ---- The look

Task<> MoveVisualizer::Initialize(SkillVisualizerDataRef moveVisualizerData, Vector3 endPosition,
                                  CancellationToken token) {
    // The data may be shared with other visualizers, so the offset goes into a private copy. With
    // an owner at x 0, an end at x 10 and an offset of 2, this look runs from 2 to 12.
    auto data = std::make_shared<SkillBehaviorVisualizerData>(*moveVisualizerData);
    data->OwnerPosition += _formationOffset;
    data->RangeEndPosition = endPosition + _formationOffset;
    _visualizerData = std::move(data);

    const auto size = _controller->GetSize();
    // Moving the centre forward by half the depth lets the box begin at the character: a depth of
    // 2 gives a centre at 1 and a span from 0 to 2.
    _visualRoot = SkillBehaviorExecutorUtility::CreateVisualRoot(
        _controller->GetSceneObject(), *_visualizerData, {{0, 0, size.z * 0.5f}, size});
    auto visualizer =
        co_await SkillBehaviorVisualizerUtility::PrepareVisualizer(_visualizerData, size, _controller, token);
    // Dispose may have run during the wait. A visualizer stored after that would stay, since a
    // second Dispose does nothing.
    if (!_isDisposed) _visualizer = std::move(visualizer);
}

Task<> MoveVisualizer::Play(CancellationToken token) {
    if (!_visualizer) return {};
    return SkillBehaviorVisualizerUtility::PlayVisualizer(ui::EffectTarget(_visualRoot), _controller,
                                                          _visualizer, _visualizerData, std::move(token));
}

// A gentle cancel changes nothing here; an immediate one hides the look now and has the later
// Dispose ignore the animation.
void MoveVisualizer::PreCancel(bool immediately) {
    if (!immediately) return;
    _ignoreAnimation = true;
    if (_visualRoot) _visualRoot->SetActive(false);
}

void MoveVisualizer::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    SkillBehaviorVisualizerUtility::StopVisualizer(std::move(_visualizer),
                                                   std::exchange(_visualRoot, nullptr), _ignoreAnimation);
}

// ---- One character

namespace {

// Binds the temporary changes into one handle, so that they are held together. A handle left out
// of the list would be dropped on return. For a character that is no valid target nothing is
// changed and the result is null.
AutoReleaseHandle CharacterMoveControl(const Ptr<BaseCharacterController>& character) {
    if (!character->IsValidTarget()) return nullptr;
    auto searching = character->AutoReleaseForceSearchTarget();
    auto inBattle = character->AutoReleaseCharacterStateFlag(CharacterStateFlag::IgnoreChangeInBattleTarget);
    auto repulsion = character->AutoReleaseIgnoreRepulsiveForceFlag(RelativeTargetFlags::OtherSideCharacter);
    auto acceleration = character->NavMeshController()->AutoReleaseMaximizeAcceleration();
    auto areas = character->AutoReleaseSkillAreaMask();
    return std::make_shared<AutoReleaseObjectBinder>(
        std::vector<AutoReleaseHandle>{searching, inBattle, repulsion, acceleration, areas});
}

}  // namespace

SkillCharacterMoveTarget::SkillCharacterMoveTarget(Ptr<BaseCharacterController> controller)
    : _controller(std::move(controller)) {
    _skillDisposableCollection.Add(CharacterMoveControl(_controller));
}

std::vector<Ref<MoveVisualizer>> SkillCharacterMoveTarget::CreateVisualizers(const Vector3&) const {
    return {New<MoveVisualizer>(_controller, Vector3())};
}

std::optional<Vector3> SkillCharacterMoveTarget::RaycastWallHit(const Vector3& targetPosition) const {
    NavMeshHit hit;
    // A false result means a clear way, and then hit is not read.
    if (!_controller->NavMeshController()->Raycast(targetPosition, hit)) return std::nullopt;
    return hit.position;
}

Ptr<IAIStrategyController> SkillCharacterMoveTarget::AIStrategyController() const {
    return _controller->BaseAIController();
}

void SkillCharacterMoveTarget::Cancel(bool forceStop) {
    if (_controller) _controller->OnCancelMoveSkill(forceStop);
}

// ---- A party

SkillPartyMoveTarget::SkillPartyMoveTarget(Ptr<ISkillMovableParty> party,
                                           const std::vector<Ptr<ISkillOwner>>& members)
    : _party(std::move(party)) {
    for (const auto& member : members) {
        const auto character = member ? Cast<BaseCharacterController>(member) : nullptr;
        if (!character) continue;
        _controllers.push_back(character);
        // The first member found executing a skill stays the executor, even if later ones are
        // executing too.
        if (!_skillExecutor && character->IsInSkillExecuting()) _skillExecutor = character;
        _skillDisposableCollection.Add(CharacterMoveControl(character));
    }
}

std::vector<Ref<MoveVisualizer>> SkillPartyMoveTarget::CreateVisualizers(const Vector3& forward) const {
    std::vector<Ref<MoveVisualizer>> visualizers;
    for (const auto& member : _controllers) {
        if (member) visualizers.push_back(New<MoveVisualizer>(member, member->GetFormationOffset(forward)));
    }
    return visualizers;
}

Vector3 SkillPartyMoveTarget::Forward() const {
    return (_skillExecutor ? _skillExecutor->GetTransform() : GetTransform())->Forward();
}

float SkillPartyMoveTarget::CollisionRadius() const {
    const float radius = _party->PartyRange().GetSafeRadius();
    // A party radius of 0 gives way to the executor's, say 0.5; with no executor the 0 is returned
    // as it is.
    return radius <= 0 && _skillExecutor ? _skillExecutor->TargetRange().GetSafeRadius() : radius;
}

std::optional<Vector3> SkillPartyMoveTarget::RaycastWallHit(const Vector3& targetPosition) const {
    NavMeshHit hit;
    if (!_party->Raycast(targetPosition, hit)) return std::nullopt;
    return hit.position;
}

void SkillPartyMoveTarget::Start(const Vector3& skillForward) {
    _party->RequestRotation(skillForward);
    // The filter owns a copy of the list, so it doesn't depend on this object's lifetime, and it
    // matches members by address. The handle joins the others and is held until Dispose.
    _skillDisposableCollection.Add(
        _party->AutoReleasePartyControlFromSkill([movers = _controllers](const auto& member) {
            return std::ranges::any_of(movers, [&](const auto& mover) { return mover.Get() == &member; });
        }));
}

void SkillPartyMoveTarget::Cancel(bool forceStop) {
    if (_party) _party->OnCancelPartyMoveSkill(forceStop);
}

}  // namespace game::battle
