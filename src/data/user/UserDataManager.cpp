/*
 * Hands the repositories to the stores, has the stores load, and passes the lists that a response
 * adds on to the accessors in the data namespace.
 */
#include "data/user/UserDataManager.h"

namespace game::data {

void UserDataManager::SetInterface(RepositoryInfo info) {
    UserCharacterData.SetInterface(std::move(info.UserCharacterData));
    UserFormationData.SetInterface(std::move(info.UserFormationData));
    UserOrnamentData.SetInterface(std::move(info.UserOrnamentData));
}

void UserDataManager::Load() {
    UserCharacterData.Load();
    UserFormationData.Load();
    UserOrnamentData.Load();
    // The item store gets its repository from the other SetInterface overload, so both overloads
    // have to run before this.
    UserItemData.Load();
}

void UserDataManager::AddUserCharacter(std::vector<UserCharacter> characters) {
    data::UserCharacters().AddAll(std::move(characters));
}
void UserDataManager::AddUserOrnament(std::vector<UserOrnament> ornaments) {
    data::UserOrnaments().AddAll(std::move(ornaments));
}
void UserDataManager::AddAndUpdateUserItem(std::vector<UserItem> items) {
    data::UserItems().AddAndUpdateAll(std::move(items));
}

}  // namespace game::data
