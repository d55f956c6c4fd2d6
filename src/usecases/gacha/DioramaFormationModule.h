#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::usecases {

// Who stands in which hole of a diorama that the player changes, by their unique ids; empty for nobody.
class DioramaFormationModule final : public Object {
public:
    explicit DioramaFormationModule(std::vector<std::string> uniqueIds)
        : _base(uniqueIds), _current(std::move(uniqueIds)) {}

    const std::vector<std::string>& GetAll() const { return _current; }
    bool IsFull() const { return std::ranges::none_of(_current, &std::string::empty); }
    bool IsDirty() const { return _current != _base; }  // not as it was at first

    std::string GetUniqueId(int hole) const { return IsValid(hole) ? _current[hole] : std::string(); }
    bool IsExist(int hole) const { return !GetUniqueId(hole).empty(); }
    int GetDioramaHoleId(const std::string& uniqueId) const {  // -1 when he stands nowhere
        const auto found = uniqueId.empty() ? _current.end() : std::ranges::find(_current, uniqueId);
        return found == _current.end() ? -1 : static_cast<int>(found - _current.begin());
    }
    bool IsExist(const std::string& uniqueId) const { return GetDioramaHoleId(uniqueId) >= 0; }

    void Set(int hole, const std::string& uniqueId) {
        if (IsValid(hole)) _current[hole] = uniqueId;
    }
    void Reset(int hole) { Set(hole, {}); }

private:
    bool IsValid(int hole) const { return hole >= 0 && hole < static_cast<int>(_current.size()); }

    const std::vector<std::string> _base;
    std::vector<std::string> _current;
};

}  // namespace game::usecases
