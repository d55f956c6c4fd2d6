/*
 * Gathers one player's stores in a singleton, so that code elsewhere works on the same data
 * through GetInstance. Repositories go in first through the two SetInterface overloads, Load then
 * runs, and the Add methods bring in later changes. The stores are public members, so callers can
 * also reach them directly.
 */
#pragma once

#include "data/records/Notices.h"
#include "data/records/OtherShip.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserClouds.h"
#include "data/user/UserFormations.h"
#include "data/user/UserItems.h"
#include "data/user/UserPictureBooks.h"
#include "framework/core/Singleton.h"

namespace game::data {

struct UserStatus {
    std::string Name = "NoName";
    // A set keeps an id once, so recording a character again changes nothing.
    std::set<std::string> AcquiredCharacterList;  // of all kinds that the player ever had
    std::set<std::string> AcquiredOrnamentList;
};

// Holds the player's data until the next reboot.
class UserDataManager final : public Singleton<UserDataManager> {
public:
    struct RepositoryInfo {
        Ref<data::UserCharacterData::Repository> UserCharacterData;
        Ref<data::UserFormationData::Repository> UserFormationData;
        Ref<data::UserOrnamentData::Repository> UserOrnamentData;
    };
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // Several members bear the names of types, so those types need the data:: prefix; inside the
    // class the bare name means the member.
    data::UserCharacterData UserCharacterData;
    data::UserFormationData UserFormationData;
    data::UserOrnamentData UserOrnamentData;
    data::UserItemData UserItemData;
    RecordStore<UserPictureBookCharacter> UserPictureBookCharacters;
    RecordStore<UserPictureBookOrnament> UserPictureBookOrnaments;
    data::UserCloudSheetData UserCloudSheetData;
    data::UserStatus UserStatus;
    data::UserShip UserShip;
    RecordStore<UserFixedLocationQuest> UserFixedLocationQuestData;
    HashMap<std::string, OtherShip> OtherShips;

    void SetInterface(RepositoryInfo info);
    void SetInterface(Ref<data::UserItemData::Repository> repository) {
        UserItemData.SetInterface(std::move(repository));
    }
    // Moves what the server has delivered into the stores. Needs their repositories.
    void Load();

    // What a response adds.
    void AddUserCharacter(std::vector<UserCharacter> characters);
    void AddUserOrnament(std::vector<UserOrnament> ornaments);
    void AddAndUpdateUserItem(std::vector<UserItem> items);
};

}  // namespace game::data
