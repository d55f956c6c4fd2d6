#pragma once

#include <variant>

#include "data/user/OwnedCopies.h"

namespace game::data {

// An owned character or ornament, for whom it makes no difference.
class IUserPlacement {
public:
    explicit IUserPlacement(UserCharacters::Shared character) : _record(std::move(character)) {}
    explicit IUserPlacement(UserOrnaments::Shared ornament) : _record(std::move(ornament)) {}

    template <class Ask>
    auto Visit(Ask&& ask) const {
        return std::visit([&](const auto& record) { return ask(*record); }, _record);
    }
    game::DioramaPlacementType DioramaPlacementType() const {
        return Visit([](const auto& record) { return record.GetDioramaPlacementType(); });
    }
    EnumElementType GetElementType() const {
        return Visit([](const auto& record) { return record.GetElementType(); });
    }
    std::string GetMasterId() const {
        return Visit([](const auto& record) { return record.GetMasterId(); });
    }
    int GetRank() const {
        return Visit([](const auto& record) { return record.Rank; });
    }
    int64_t TrainingExp() const {
        return Visit([](const auto& record) { return record.TrainingExp(); });
    }
    bool IsExpMaterial() const {
        return Visit([](const auto& record) { return record.IsExpMaterial(); });
    }
    bool IsRankUpMaterial() const {
        return Visit([](const auto& record) { return record.IsRankUpMaterial(); });
    }
    bool Favorite() const {
        return Visit([](const auto& record) { return record.Favorite(); });
    }

private:
    std::variant<UserCharacters::Shared, UserOrnaments::Shared> _record;
};

class UserPlacementGetter final : public Object {
public:
    // None for one that the player doesn't own, and for other kinds.
    std::optional<IUserPlacement> Get(const std::string& uniqueId,
                                      DioramaPlacementType dioramaPlacementType) const {
        if (dioramaPlacementType == DioramaPlacementType::Character)
            return Found(UserCharacters().Get(uniqueId));
        if (dioramaPlacementType == DioramaPlacementType::Ornament)
            return Found(UserOrnaments().Get(uniqueId));
        return std::nullopt;
    }

private:
    template <class Shared>
    static std::optional<IUserPlacement> Found(Shared record) {
        return record ? std::optional(IUserPlacement(std::move(record))) : std::nullopt;
    }
};

}  // namespace game::data
