#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace game::battle {

// How far from its target somebody wants to stand, and over what arc in degrees all who hold it spread.
struct TargetOffsetParam {
    float Distance = 0;
    float RotationRange = 0;
    bool IsValid() const { return Distance > 0 && RotationRange > 0; }
};

struct ITargetHolder {
    virtual ~ITargetHolder() = default;
    virtual bool IsValidTargetHolder() const = 0;
    virtual battle::TargetOffsetParam TargetOffsetParam() const = 0;
    virtual Vector3 HolderPosition() const = 0;
};
inline bool IsNullOrInvalidTargetHolder(const Ptr<ITargetHolder>& holder) {
    return !holder || !holder->IsValidTargetHolder();
}

class TargetHolderCollector;

// What a holder keeps of its place around the target.
class TargetHolderHandle {
public:
    bool IsEmpty() const { return !_info; }
    bool IsValid() const;
    int Index() const { return _index; }
    const Vector3& Offset() const { return _offset; }  // from the target's position

    // Places close up when others leave. False once the holder is registered no more.
    bool UpdateIndex();

private:
    friend class TargetHolderCollector;
    struct Info;

    std::shared_ptr<Info> _info;
    int _index = 0;
    Vector3 _offset;
};

// Those who aim at one object, in the order of their arrival. They spread over an arc on the side from which
// they came instead of running to the same point.
class TargetHolderCollector {
public:
    struct OwnParam {
        Vector3 Position;
        float Range = 0;
    };
    explicit TargetHolderCollector(std::function<OwnParam()> ownParam) : _ownParam(std::move(ownParam)) {}
    TargetHolderCollector(const TargetHolderCollector&) = delete;
    ~TargetHolderCollector();

    int HolderCount() const { return static_cast<int>(_holders.size()); }
    // Empty for an invalid holder and for one that is there already.
    TargetHolderHandle Add(Ptr<ITargetHolder> holder);
    bool Remove(const Ptr<ITargetHolder>& holder);
    int FindIndex(const Ptr<ITargetHolder>& holder) const;
    std::vector<Ptr<ITargetHolder>> Enumerate(bool includeInvalid = false) const;
    void CleanupUpdate();  // each frame: forgets those who are gone

private:
    friend class TargetHolderHandle;
    using Info = TargetHolderHandle::Info;

    Vector3 CalculateTargetOffset(int index, Info& info);

    std::vector<std::shared_ptr<Info>> _holders;
    std::function<OwnParam()> _ownParam;
    float _randomRotation = -1;  // the arc's phase, drawn while several hold the target
};

}  // namespace game::battle
