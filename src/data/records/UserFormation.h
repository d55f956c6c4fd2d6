#pragma once

#include "data/records/UserCharacter.h"

// Teams: places for characters, then places for ornaments.
namespace game::data {

struct UserFormation {
    struct Placement {
        DioramaPlacementType Type = DioramaPlacementType::Character;
        std::string TargetUniqueId;

        bool IsEmpty() const { return TargetUniqueId.empty(); }
        bool IsCharacter() const { return !IsEmpty() && Type == DioramaPlacementType::Character; }
        bool IsOrnament() const { return !IsEmpty() && Type == DioramaPlacementType::Ornament; }
        bool operator==(const Placement&) const = default;
    };

    std::string Id;
    int FormationNo = 0;
    std::vector<std::string> UserCharacterIds;  // in the order of their places; a free one is empty
    std::vector<std::string> UserOrnamentIds;
    int Flags = 0;
    bool IsActive = false;

    static const UserFormation Empty;

    // The places are made of the two lists, and every change goes back into them.
    void Build();
    void Create(int characterLength, int ornamentLength);
    const std::vector<Placement>& Placements() const { return _placements; }
    Placement Get(int index) const;  // a free one outside the team
    Placement Leader() const { return Get(0); }
    void Set(int index, DioramaPlacementType type, const std::string& targetUniqueId);
    void Clear(int index);
    void ClearAll();
    void Dispose();
    int GetIndex(const std::string& uniqueId) const;  // -1 without one
    bool Contains(const std::string& uniqueId) const { return GetIndex(uniqueId) >= 0; }
    std::vector<Placement> CharacterPlacements() const;
    std::vector<Placement> OrnamentPlacements() const;
    bool IsFull() const;
    bool IsEmptyPlacement() const { return _placements.empty(); }
    bool IsValidIndex(int index) const { return index >= 0 && index < static_cast<int>(_placements.size()); }

    bool Favorite() const { return NetUtil::GetFlag(Flags, 1); }
    void SetFavorite(bool value) { NetUtil::SetFlag(Flags, 1, value); }
    bool IsDirty() const { return _isDirty; }
    void ResetDirty() { _isDirty = false; }
    bool Equals(const UserFormation& formation) const { return _placements == formation._placements; }

    FIELDS(UserFormation, Id, FormationNo, UserCharacterIds, UserOrnamentIds, Flags, IsActive)

private:
    void Put(int index, Placement placement);

    std::vector<Placement> _placements;
    bool _isDirty = false;
};

// Another player's team. A free place is none.
struct UserFriendFormation {
    std::vector<std::optional<UserFriendCharacter>> UserCharacters;
    std::vector<std::optional<UserFriendOrnament>> UserOrnaments;

    const UserFriendCharacter* Leader() const;  // none in a team whose first place is free
    int ValidCharacterCount() const;
    int CalculateTeamLv() const;  // the mean level

    FIELDS(UserFriendFormation, UserCharacters, UserOrnaments)
};

}  // namespace game::data
