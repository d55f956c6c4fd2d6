#include "battle/parties/FormationKeeper.h"

#include <algorithm>
#include <cmath>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/Character.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

Vector3 Flat(const Vector3& position) { return {position.x, 0, position.z}; }

}  // namespace

class FormationKeepController::FormationAnchor final : public Object, public Implements<IFormationAnchor> {
public:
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
        auto position = data.Position;
        if (data.Length > 0) {
            const auto keeper = _node->Parent()->GetTransform();
            const auto source = keeper->Position();
            const auto way = keeper->Rotation() * data.Normal * (data.Length + characterRadius);
            NavMeshHit hit;
            if (InGameNavMeshHelper::Player().Raycast(source, source + way, hit))
                position = data.Normal * std::max(hit.distance - characterRadius, 0.0f);
        }
        _node->GetTransform()->SetLocalPosition(position);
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
}

void FormationKeepController::UpdateFormationRange() {
    _onUpdateFormationRange.Raise(world::RangeSphere(GetOutSideRadius(), GetTransform()),
                                  world::RangeSphere(GetInSideRadius(), GetTransform()));
}

}  // namespace game::battle
