#include "battle/parties/FormationKeeper.h"

#include <algorithm>
#include <cmath>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/Character.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

Vector3 Flat(const Vector3& position) { return {position.x, 0, position.z}; }

}  // namespace

class FormationKeepController::FormationAnchor final : public Object, public Implements<IFormationAnchor> {
public:
    struct Place {
        Vector3 position;
        float radius;
    };
    struct AnchorData {
        Vector3 Position;  // in the pivot's space
        float Length = 0;
        Vector3 Normal;
    };

    FormationAnchor(const Vector3& originalPosition, Ptr<SceneObject> node)
        : _originalPosition(originalPosition), _node(std::move(node)) {}

    void SetUp(AnchorType type, const Vector3& center) {
        const auto position =
            type == AnchorType::Diorama
                ? (_originalPosition - center) * GameConfigParam::Player_OffsetFormationRadiusRate
                : Data(AnchorType::Diorama).Position - center;
        _anchorData[Index(type)] = {position, position.Magnitude(), position.Normalized()};
    }
    const AnchorData& Data(AnchorType type) const { return _anchorData[Index(type)]; }
    void Show(AnchorType type) {
        _currentType = type;
        _node->GetTransform()->SetLocalPosition(Data(type).Position);
    }
    void ShowWhole() { Show(_currentType); }

    // As far out as a wall lets the member stand.
    void UpdateNavMeshEffect(float characterRadius) {
        const auto& data = Data(_currentType);
        const float reach = data.Length > 0 ? Reach(data.Normal, data.Length, characterRadius) : 0;
        _node->GetTransform()->SetLocalPosition(reach < data.Length ? data.Normal * reach : data.Position);
    }
    bool IsWhole() const { return _node->GetTransform()->LocalPosition() == Data(_currentType).Position; }

    // Where the wall leaves him no room beside the others, he stands elsewhere around the pivot: at the free
    // place that is nearest to him, or at least where there is most room.
    void StandApart(const std::vector<Place>& others, float radius, const Vector3& memberPosition) {
        constexpr float c_standWidth = 1.5f;  // of the bodies: whoever keeps it can be told from the others
        const auto room = [&](const Vector3& position) {
            float least = 1;
            for (const auto& other : others) {
                const float apart = (position - other.position).Magnitude();
                least = std::min(least, apart / (c_standWidth * (other.radius + radius)));
            }
            return least;
        };
        const auto keeper = _node->Parent()->GetTransform();
        const auto turnBack = keeper->Rotation().Inverse();
        const auto member = turnBack * (memberPosition - keeper->Position());
        auto best = _node->GetTransform()->LocalPosition();
        float mostRoom = room(best), shortest = 0;
        if (mostRoom >= 1) return;
        const float length = std::max(Data(_currentType).Length, 2 * c_standWidth * radius);
        for (const float reach : {length, length + 2 * c_standWidth * radius}) {
            for (int turn = 0; turn < 360; turn += 30) {
                const auto direction =
                    turnBack * Quaternion::AngleAxis(float(turn), Vector3::Up) * Vector3::Forward;
                const auto place = direction * Reach(direction, reach, radius);
                const float space = room(place), way = (place - member).SqrMagnitude();
                if (space < mostRoom || (space == mostRoom && way >= shortest)) continue;
                best = place;
                mostRoom = space;
                shortest = way;
            }
        }
        _node->GetTransform()->SetLocalPosition(best);
    }

    Vector3 GetPosition(std::optional<Vector3> forward) const override {
        if (!forward) return _node->GetTransform()->Position();
        return _node->Parent()->GetTransform()->Position() + GetOffsetPosition(forward);
    }
    Vector3 GetOffsetPosition(std::optional<Vector3> forward) const override {
        const auto offset = _node->GetTransform()->LocalPosition();
        return forward ? Quaternion::FromToRotation(Vector3::Forward, *forward) * offset : offset;
    }
    Ptr<Transform> GetPositionAsTransform() const override { return _node->GetTransform(); }
    bool IsFrontPosition() const override { return Row == AnchorPositionType::Front; }

    AnchorPositionType Row = AnchorPositionType::Front;

private:
    // So far from the pivot, or to where a body of that radius touches a wall.
    float Reach(const Vector3& direction, float length, float radius) const {
        const auto keeper = _node->Parent()->GetTransform();
        const auto source = keeper->Position();
        NavMeshHit hit;
        const bool isBlocked = InGameNavMeshHelper::Player().Raycast(
            source, source + keeper->Rotation() * direction * (length + radius), hit);
        return isBlocked ? std::max(hit.distance - radius, 0.0f) : length;
    }

    const Vector3 _originalPosition;
    Ptr<SceneObject> _node;
    AnchorType _currentType = AnchorType::Diorama;
    std::array<AnchorData, 2> _anchorData;
};

bool FormationKeepController::Slot::IsActive() const {
    return member && member->IsValidTarget() && !member->IsDead();
}

void FormationKeepController::Initialize(const Vector3& centerAnchor) {
    _centerAnchorPosition = Flat(centerAnchor);
    _currentType = AnchorType::Diorama;
}

void FormationKeepController::RegisterAnchorPosition(const Ptr<BaseCharacterController>& member,
                                                     const Vector3& position) {
    if (std::ranges::find(_slots, member, &Slot::member) != _slots.end())
        throw ArgumentException("The member has a place already");
    const auto node = SceneObject::Create("anchor_" + member->GetSceneObject()->Name(), GetSceneObject());
    auto anchor = New<FormationAnchor>(Flat(position), node);
    anchor->SetUp(AnchorType::Diorama, _centerAnchorPosition);
    anchor->Show(AnchorType::Diorama);
    _slots.push_back({member, std::move(anchor), true});
}

Ptr<IFormationAnchor> FormationKeepController::GetAnchor(const Ptr<BaseCharacterController>& member) const {
    const auto found = std::ranges::find(_slots, member, &Slot::member);
    if (found == _slots.end()) throw ArgumentException("The member has no place");
    return found->anchor;
}

void FormationKeepController::PostInitialize() {
    Center(false);
    UpdateRadius(AnchorType::Diorama, false);
    UpdateRadius(AnchorType::ActualGravity, false);
    UpdatePositionType();
    UpdateFormationRange();
}

// The box around the places in the picture stands in the middle.
void FormationKeepController::Center(bool activeOnly) {
    std::optional<Bounds> box;
    for (const auto& slot : _slots) {
        if (activeOnly && !slot.IsActive()) continue;
        const auto& position = slot.anchor->Data(AnchorType::Diorama).Position;
        if (box) {
            box->Encapsulate(position);
        } else {
            box = Bounds{position, {}};
        }
    }
    if (!box) return;
    for (const auto& slot : _slots) slot.anchor->SetUp(AnchorType::ActualGravity, box->center);
}

void FormationKeepController::UpdateRadius(AnchorType type, bool activeOnly) {
    float outSide = 0, inSide = 0;
    for (const auto& slot : _slots) {
        if (activeOnly && !slot.IsActive()) continue;
        const float length = slot.anchor->Data(type).Length;
        inSide = std::max(inSide, length);
        outSide = std::max(outSide, length + slot.member->TargetRange().GetSafeRadius());
    }
    _outSideRadius[Index(type)] = outSide;
    _inSideRadius[Index(type)] = inSide;
}

void FormationKeepController::ChangeActualGravityMode() {
    if (IsActualGravityMode()) return;
    _currentType = AnchorType::ActualGravity;
    for (const auto& slot : _slots) slot.anchor->Show(_currentType);
    UpdateFormationRange();
}

// Somebody has fallen, or stands again.
void FormationKeepController::UpdateGravityCenter() {
    bool hasChanged = false, isAnyActive = false;
    for (auto& slot : _slots) {
        const bool isActive = slot.IsActive();
        isAnyActive |= isActive;
        hasChanged |= std::exchange(slot.wasActive, isActive) != isActive;
    }
    if (!hasChanged || !isAnyActive) return;
    Center(true);
    UpdateRadius(AnchorType::ActualGravity, true);
    UpdatePositionType();
    UpdateFormationRange();
}

// Front, middle and back: a row ends where somebody stands half the formation's depth behind its first.
void FormationKeepController::UpdatePositionType() {
    std::vector<FormationAnchor*> anchors;
    const auto ahead = [](const FormationAnchor* anchor) {
        return anchor->Data(AnchorType::ActualGravity).Position.z;
    };
    float depth = 0;
    for (const auto& slot : _slots) {
        if (!slot.IsActive()) continue;
        anchors.push_back(slot.anchor.Get());
        depth = std::max(depth, std::abs(ahead(anchors.back())));
    }
    depth /= 2;
    StableSort(anchors, [&](const auto* a, const auto* b) { return ahead(a) > ahead(b); });
    auto row = AnchorPositionType::Front;
    std::optional<float> first;
    for (auto* anchor : anchors) {
        if (!first) first = ahead(anchor);
        if (depth > 0 && *first - ahead(anchor) >= depth) {
            row = row == AnchorPositionType::Front ? AnchorPositionType::Middle : AnchorPositionType::Back;
            first = ahead(anchor);
        }
        anchor->Row = row;
    }
}

void FormationKeepController::UpdateFormation(bool forceReset) {
    if (IsActualGravityMode()) UpdateGravityCenter();
    const auto edge =
        forceReset ? std::nullopt : InGameNavMeshHelper::Player().FindClosestEdge(GetTransform()->Position());
    const bool isWallNear = edge && edge->distance < GetOutSideRadius();
    for (const auto& slot : _slots) {
        if (!slot.IsActive()) continue;
        if (isWallNear) {
            slot.anchor->UpdateNavMeshEffect(slot.member->TargetRange().GetSafeRadius());
        } else {
            slot.anchor->ShowWhole();
        }
    }
    if (isWallNear) StandApart();
}

// Whom no wall bothers stays where he is.
void FormationKeepController::StandApart() {
    ScratchList<FormationAnchor::Place> taken;
    for (const bool isWhole : {true, false}) {
        for (const auto& slot : _slots) {
            if (!slot.IsActive() || slot.anchor->IsWhole() != isWhole) continue;
            const float radius = slot.member->TargetRange().GetSafeRadius();
            if (!isWhole) slot.anchor->StandApart(taken, radius, slot.member->TargetPosition());
            taken.push_back({slot.anchor->GetOffsetPosition({}), radius});
        }
    }
}

void FormationKeepController::UpdateFormationRange() {
    _onUpdateFormationRange.Raise(world::RangeSphere(GetOutSideRadius(), GetTransform()),
                                  world::RangeSphere(GetInSideRadius(), GetTransform()));
}

}  // namespace game::battle
