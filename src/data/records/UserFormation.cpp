/*
 * Keeps a team in two forms: the id lists for characters and ornaments, and one row of placements
 * made from them. Build derives the placements from the lists, and must run after the lists are
 * filled directly. Later changes go through Put, which writes both forms and marks the team dirty.
 * The friend's team below only reads its own lists.
 */
#include "data/records/UserFormation.h"

#include <algorithm>

#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserFormation, UserFriendFormation)

const UserFormation UserFormation::Empty;

// Characters must come first, because Put works out the list from the index alone. Building counts
// as a fresh state and clears the dirty mark.
void UserFormation::Build() {
    _placements.clear();
    for (const auto& id : UserCharacterIds) _placements.push_back({DioramaPlacementType::Character, id});
    for (const auto& id : UserOrnamentIds) _placements.push_back({DioramaPlacementType::Ornament, id});
    _isDirty = false;
}

void UserFormation::Create(int characterLength, int ornamentLength) {
    UserCharacterIds.assign(static_cast<size_t>(characterLength), {});
    UserOrnamentIds.assign(static_cast<size_t>(ornamentLength), {});
    Build();
}

UserFormation::Placement UserFormation::Get(int index) const {
    return IsValidIndex(index) ? _placements[static_cast<size_t>(index)] : Placement();
}

void UserFormation::Set(int index, DioramaPlacementType type, const std::string& targetUniqueId) {
    if (IsValidIndex(index)) Put(index, {type, targetUniqueId});
}

void UserFormation::Clear(int index) {
    // The default placement has type Character, even in an ornament's place; its empty id is what
    // marks it free.
    if (IsValidIndex(index)) Put(index, {});
}

void UserFormation::ClearAll() {
    for (int index = 0; IsValidIndex(index); ++index) Clear(index);
}

void UserFormation::Put(int index, Placement placement) {
    const auto place = static_cast<size_t>(index);
    const size_t characters = UserCharacterIds.size();
    auto& ids = place < characters ? UserCharacterIds : UserOrnamentIds;
    // With 3 character and 2 ornament places, index 4 goes to ornament 4 - 3 = 1. The id is copied
    // before placement is moved from.
    ids.at(place < characters ? place : place - characters) = placement.TargetUniqueId;
    _placements[place] = std::move(placement);
    _isDirty = true;
}

void UserFormation::Dispose() {
    _placements.clear();
    UserCharacterIds.clear();
    UserOrnamentIds.clear();
    _isDirty = true;
}

// The first match wins, so an empty id finds the first free place.
int UserFormation::GetIndex(const std::string& uniqueId) const {
    const auto found = std::ranges::find(_placements, uniqueId, &Placement::TargetUniqueId);
    return found == _placements.end() ? -1 : static_cast<int>(found - _placements.begin());
}

std::vector<UserFormation::Placement> UserFormation::CharacterPlacements() const {
    std::vector<Placement> characters;
    std::ranges::copy_if(_placements, std::back_inserter(characters), &Placement::IsCharacter);
    return characters;
}

std::vector<UserFormation::Placement> UserFormation::OrnamentPlacements() const {
    std::vector<Placement> ornaments;
    std::ranges::copy_if(_placements, std::back_inserter(ornaments), &Placement::IsOrnament);
    return ornaments;
}

// A team without any places also counts as full.
bool UserFormation::IsFull() const { return std::ranges::none_of(_placements, &Placement::IsEmpty); }

const UserFriendCharacter* UserFriendFormation::Leader() const {
    return !UserCharacters.empty() && UserCharacters.front() ? &*UserCharacters.front() : nullptr;
}

int UserFriendFormation::ValidCharacterCount() const {
    return static_cast<int>(
        std::ranges::count_if(UserCharacters, [](const auto& character) { return character.has_value(); }));
}

int UserFriendFormation::CalculateTeamLv() const {
    int64_t levels = 0;
    for (const auto& character : UserCharacters) levels += character ? character->Level : 0;
    // Free places don't count: levels 10 and 15 beside a free place give 25 / 2 = 12.5, cut to 12.
    // The max keeps an empty team from dividing by zero, giving 0.
    return static_cast<int>(static_cast<float>(levels) /
                            static_cast<float>(std::max(1, ValidCharacterCount())));
}

}  // namespace game::data
