/*
 * Keeps the list of those who aim at one object and works out where around it each should stand.
 * Add creates one record that the collector's list and the returned handle share, and the record's
 * pointer back to the collector tells a handle whether it is still registered. That pointer is
 * cleared on every way out of the list, so a handle may outlive both its registration and the
 * collector. Places are pulled, not pushed: a handle shows its old index and offset until
 * UpdateIndex is called on it.
 */
#include "battle/ai/TargetHolder.h"

#include <algorithm>
#include <cmath>

#include "platform/math/Random.h"

namespace game::battle {

struct TargetHolderHandle::Info {
    Ptr<ITargetHolder> holder;
    TargetHolderCollector* collector = nullptr;  // none once the holder has left
    std::optional<float> rotation;               // the side from which it came, in degrees
};

bool TargetHolderHandle::IsValid() const { return _info && _info->collector; }

bool TargetHolderHandle::UpdateIndex() {
    if (!IsValid()) return false;
    _index = _info->collector->FindIndex(_info->holder);
    _offset = _info->collector->CalculateTargetOffset(_index, *_info);
    return true;
}

TargetHolderCollector::~TargetHolderCollector() {
    // Handles may still hold these records, and without this they would call into a destroyed
    // collector.
    for (const auto& info : _holders) info->collector = nullptr;
}

TargetHolderHandle TargetHolderCollector::Add(Ptr<ITargetHolder> holder) {
    TargetHolderHandle handle;
    if (IsNullOrInvalidTargetHolder(holder) || FindIndex(holder) >= 0) return handle;
    handle._info = std::make_shared<Info>(Info{std::move(holder), this, {}});
    _holders.push_back(handle._info);
    // Comes after push_back, since both the index and the holder count must include the newcomer.
    // The first holder gets a zero offset here and keeps it until it calls UpdateIndex with a
    // second one present.
    handle.UpdateIndex();
    return handle;
}

bool TargetHolderCollector::Remove(const Ptr<ITargetHolder>& holder) {
    const int index = IsNullOrInvalidTargetHolder(holder) ? -1 : FindIndex(holder);
    if (index < 0) return false;
    // The handle can keep the record alive after the erase, so the link has to be cut first.
    _holders[index]->collector = nullptr;
    _holders.erase(_holders.begin() + index);
    return true;
}

int TargetHolderCollector::FindIndex(const Ptr<ITargetHolder>& holder) const {
    const auto found = std::ranges::find(_holders, holder.GetLife(),
                                         [](const auto& info) { return info->holder.GetLife(); });
    return found == _holders.end() ? -1 : static_cast<int>(found - _holders.begin());
}

std::vector<Ptr<ITargetHolder>> TargetHolderCollector::Enumerate(bool includeInvalid) const {
    std::vector<Ptr<ITargetHolder>> holders;
    for (const auto& info : _holders) {
        if (includeInvalid || !IsNullOrInvalidTargetHolder(info->holder)) holders.push_back(info->holder);
    }
    return holders;
}

void TargetHolderCollector::CleanupUpdate() {
    std::erase_if(_holders, [](const auto& info) {
        const bool isGone = IsNullOrInvalidTargetHolder(info->holder);
        // Those behind a removed holder move up in the list, but their handles learn of it only
        // through UpdateIndex.
        if (isGone) info->collector = nullptr;
        return isGone;
    });
}

Vector3 TargetHolderCollector::CalculateTargetOffset(int index, Info& info) {
    const auto param = info.holder->TargetOffsetParam();
    if (HolderCount() < 2 || !param.IsValid()) {
        // Negative means no phase is drawn; the next crowd draws a new one.
        _randomRotation = -1;
        return {};
    }
    if (_randomRotation < 0) _randomRotation = Random::Range(0.0f, 360.0f);
    const auto own = _ownParam();
    // Measured once, at the first calculation with company, then kept, so walking to the place
    // doesn't turn the arc. Zero degrees is along z, ninety along x.
    if (!info.rotation) {
        const auto way = info.holder->HolderPosition() - own.Position;
        info.rotation = std::atan2(way.x, way.z) * 57.29578f;
    }
    const float range = param.RotationRange;
    // The shared phase turns all places together and fmod wraps them into the arc. With a range of
    // 90, two holders and a phase of 100, the places are 10 and 55; less half the range, they lie
    // at -35 and +10 degrees from the side each holder came from.
    const float place = std::fmod(
        _randomRotation + range / static_cast<float>(HolderCount()) * static_cast<float>(index), range);
    const float angle = (place + *info.rotation - range * 0.5f) * 0.017453292f;
    return Vector3{std::sin(angle), 0, std::cos(angle)} * (param.Distance + own.Range);
}

}  // namespace game::battle
