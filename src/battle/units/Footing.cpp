#include "battle/units/Footing.h"

#include <algorithm>
#include <array>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/Character.h"
#include "platform/camera/Renderer.h"
#include "platform/physics/Collider.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"

namespace game::battle {

static const ComponentType<Footing> s_footingType;

static auto& s_all = *new std::vector<Footing*>;  // stays: the last scene outlives static objects

namespace {

constexpr float c_overFloor = 0.2f;  // of a ball that is as wide as a stand

Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }

// What is missing to the distance, away from there.
Vector3 StepAway(const Vector3& way, float distance) {
    const float length = way.Magnitude();
    return length > 0.01f && length < distance ? way * (distance / length - 1) : Vector3();
}

// Until a ball no longer touches the rock. Some close a way only when somebody is there already.
Vector3 WayOut(const Collider& rock, const Vector3& middle, float radius) {
    constexpr float c_far = 5;  // wider than any
    if (const auto way = Flat(middle - rock.ClosestPoint(middle)); way.Magnitude() > 0.01f)
        return StepAway(way, radius);
    Vector3 shortest;
    float least = c_far;
    for (const auto& direction : {Vector3::Back, Vector3::Left, Vector3::Right, Vector3::Forward}) {
        const auto way = Flat(rock.ClosestPoint(middle + direction * c_far) - middle);
        const float length = Vector3::Dot(way, direction) + radius;
        if (length >= least) continue;
        least = length;
        shortest = direction * length;
    }
    return shortest;
}

// Of his stand; a giant has none.
float RadiusOf(const SceneObject& model) {
    std::optional<Bounds> body;
    for (const auto& renderer : model.GetComponentsInChildren<Renderer>(true)) {
        if (renderer->GetSceneObject()->Name() == "Stand")
            return renderer->GetTransform()->LossyScale().x / 2;
        if (renderer->IsSoft()) continue;
        if (!body) body = renderer->WorldBounds();
        body->Encapsulate(renderer->WorldBounds());
    }
    return body ? std::min(body->extents.x, body->extents.z) : 0;
}

}  // namespace

void Footing::SetFighter(Ptr<BaseCharacterController> fighter) {
    _fighter = std::move(fighter);
    const auto model = _fighter->Model();
    _radius = RadiusOf(*model);
    const auto figure = model->Find("model/Figure");
    if (!figure) return;
    _figure = figure->GetTransform();
    for (const auto& part : figure->Parent()->Children()) {
        if (part != figure) _beside.emplace_back(part->GetTransform(), part->GetTransform()->LocalPosition());
    }
}

Vector3 Footing::PlaceOf(BaseCharacterController& fighter) {
    const auto joint = fighter.CharacterModelSetting()->GetBone(ui::CharacterModelSetting::Locator::RootJT);
    return (joint ? joint : fighter.ModelRoot())->Position();
}

void Footing::OnEnabled() { s_all.push_back(this); }
void Footing::OnDisabled() { std::erase(s_all, this); }

void Footing::OnLateUpdate() {
    // A skill may have taken his model elsewhere, and who lies in ambush shows none.
    const auto model = _fighter ? _fighter->Model() : nullptr;
    const bool isThere = model && model->IsActiveSelf() && model->Parent() == GetSceneObject();
    _isStanding = isThere && !_fighter->IsDead();
    _isFalling = isThere && !_isStanding && _fighter->IsBoss() &&
                 !_fighter->IsCharacterStateFlag(CharacterStateFlag::DeadEnd);
    if (_isStanding) StandAside();
    if (!_figure) return;
    Leap();
    TakeAlong();
}

void Footing::StandAside() {
    constexpr float c_speed = 12;
    constexpr int c_framesBetween = 8;  // rocks seldom come or go
    const auto place = GetTransform()->Position();
    if (!(place == _place) || (Time::FrameCount() + GetInstanceId()) % c_framesBetween == 0)
        _clear = BesideKeeper(place).value_or(BesideRocks(place));
    _place = place;
    const auto apart = BesideOthers(_clear);
    const auto aside = (apart == _clear ? apart : BesideRocks(apart)) - place;
    _aside = Vector3::MoveTowards(_aside.value_or(aside), aside, c_speed * Time::Delta());
    const auto model = _fighter->Model()->GetTransform();
    const auto position = GetTransform()->InverseTransformPoint(place + *_aside);
    if (!(model->LocalPosition() == position)) model->SetLocalPosition(position);
}

Vector3 Footing::BesideRocks(Vector3 place) const {
    constexpr float c_touching = 0.9f, c_step = 0.4f, c_farthest = 4;
    const Vector3 start = place;
    const Vector3 up = Vector3::Up * (_radius + c_overFloor);
    std::array<Ptr<Collider>, 8> rocks;
    const auto countAt = [&](const Vector3& there, float radius) {
        return Physics::OverlapSphere(there + up, radius, rocks, Layers::MaskOf(Layers::Navigation),
                                      QueryTriggerInteraction::Ignore);
    };
    const auto isFree = [&](const Vector3& there) { return countAt(there, c_touching * _radius) == 0; };
    for (int i = 0; i < 2; ++i) {  // the way out of one may lead into the next
        const int count = countAt(place, _radius);
        for (int k = 0; k < count; ++k) place += WayOut(*rocks[size_t(k)], place + up, _radius);
        if (count == 0) break;
    }
    if (place == start) return place;
    // Two of a row send him to and fro. It lies across the floor.
    for (float way = c_step; way < c_farthest && !isFree(place); way += c_step) {
        for (const auto& side : {Vector3::Back, Vector3::Forward}) {
            if (isFree(start + side * way)) place = start + side * way;
        }
    }
    // Where nobody can walk, he would stand in the bushes or outside of the picture.
    const auto ground = InGameNavMeshHelper::Player().SamplePosition(place);
    return ground ? Vector3(ground->x, place.y, ground->z) : place;
}

// Each gives way as far as the other one is large, and nobody into a rock.
Vector3 Footing::BesideOthers(const Vector3& place) const {
    constexpr Vector3 c_onePlace{0, 0, 0.02f};  // a charge ends at that of whom it hits
    constexpr float c_most = 0.9f;              // of his radius
    Vector3 aside;
    bool isLater = false;
    for (const auto* other : s_all) {
        isLater |= other == this;
        if (other == this || !other->_isStanding) continue;
        auto way = Flat(place - other->_clear);
        if (way == Vector3()) way = isLater ? c_onePlace : -c_onePlace;
        const float distance = _radius + other->_radius;
        aside += StepAway(way, distance) * (other->_radius / distance);
    }
    return place + Vector3::ClampMagnitude(aside, c_most * _radius);
}

// He falls towards the player, and whose charge has beaten him would stand in him all the while. Only where
// rocks are on either side there is no room.
std::optional<Vector3> Footing::BesideKeeper(const Vector3& place) const {
    for (const auto* keeper : s_all) {
        if (!keeper->_isFalling || Flat(place - keeper->_place).Magnitude() > keeper->_radius / 2) continue;
        const float middle = keeper->_place.x + keeper->_aside.value_or(Vector3()).x;
        const float distance = place.x < middle ? -_radius - keeper->_radius : _radius + keeper->_radius;
        for (const float way : {distance, -distance}) {
            const Vector3 beside{middle + way, place.y, place.z};
            if (BesideRocks(beside) == beside) return beside;
        }
    }
    return std::nullopt;
}

// His motions leap equally far, whoever is near.
void Footing::Leap() {
    auto place = _figure->LocalPosition();
    const bool isLeaping = std::abs(place.z) > 0.01f;
    if (isLeaping && !_isLeaping && _isStanding) _landing = FindLanding();
    if (_landing) {
        const auto landing = _figure->Parent()->InverseTransformPoint(*_landing);
        const float end = std::max(landing.z, 0.1f);
        place.z = std::min(place.z, end);
        place.x = isLeaping ? landing.x * std::max(place.z / end, 0.0f) : 0;
        _figure->SetLocalPosition(place);
    }
    if (!isLeaping) _landing = {};
    _isLeaping = isLeaping;
}

// At its height, wherever his motions take him.
void Footing::TakeAlong() {
    const auto leap = Flat(_figure->LocalPosition());
    if (leap == _leap) return;
    _leap = leap;
    for (const auto& [part, place] : _beside) part->SetLocalPosition(place + leap);
}

// Before his target, but beside the others and what is in the way.
std::optional<Vector3> Footing::FindLanding() const {
    const auto target = ValidTarget(_fighter->CurrentTarget());
    if (!target) return std::nullopt;
    const auto start = _fighter->Model()->GetTransform()->Position();
    const auto way = Flat(target->TargetPosition() - start);
    float length = std::max(way.Magnitude() - _radius - target->TargetRange().GetSafeRadius(), 0.0f);
    RaycastHit rock;
    if (Physics::SphereCastNearest({start + Vector3::Up * (_radius + c_overFloor), way.Normalized()},
                                   _radius / 2, length, rock, Layers::MaskOf(Layers::Navigation),
                                   QueryTriggerInteraction::Ignore))
        length = std::max(rock.distance - _radius / 2, 0.0f);
    auto landing = start + way.Normalized() * length;
    for (int i = 0; i < 2; ++i) {
        for (const auto* other : s_all) {
            if (other != this && other->_isStanding)
                landing += StepAway(Flat(landing - other->_landing.value_or(other->_clear)),
                                    _radius + other->_radius);
        }
    }
    return landing;
}

}  // namespace game::battle
