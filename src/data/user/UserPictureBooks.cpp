#include "data/user/UserPictureBooks.h"

#include <algorithm>

#include "data/user/UserDataManager.h"

namespace game::data {

namespace {
const std::string& IdOf(const UserPictureBookCharacter& entry) { return entry.CharacterId; }
const std::string& IdOf(const UserPictureBookOrnament& entry) { return entry.OrnamentId; }

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
    list.insert(list.end(), more.begin(), more.end());
}
}  // namespace

template <class Entry>
RecordStore<Entry>& UserPictureBookEntries<Entry>::Table() {
    auto& manager = *UserDataManager::GetInstance();
    if constexpr (std::is_same_v<Entry, UserPictureBookCharacter>) {
        return manager.UserPictureBookCharacters;
    } else {
        return manager.UserPictureBookOrnaments;
    }
}

template <class Entry>
void UserPictureBookEntries<Entry>::Put(std::vector<Entry> entries) {
    Table().Clear();
    for (auto& entry : entries) {
        const std::string id = IdOf(entry);
        Table().Set(id, std::move(entry));
    }
}
template <class Entry>
bool UserPictureBookEntries<Entry>::HasNew() const {
    return Table().First([](const Entry& entry) { return entry.HasNewBadge; }) != nullptr;
}
template <class Entry>
void UserPictureBookEntries<Entry>::RemoveNewBadge(const std::string& masterId) {
    if (const auto entry = Table().Get(masterId)) entry->HasNewBadge = false;
}
template <class Entry>
void UserPictureBookEntries<Entry>::AddAndUpdate(std::vector<Entry> entries) {
    for (auto& entry : entries) {
        const std::string id = IdOf(entry);
        if (const auto known = Table().Get(id)) Append(entry.Details, known->Details);
        Table().Set(id, std::move(entry));
    }
}

template class UserPictureBookEntries<UserPictureBookCharacter>;
template class UserPictureBookEntries<UserPictureBookOrnament>;

UserPictureBook* UserPictureBooks::Find(const std::string& pictureBookId) {
    const auto found = std::ranges::find(_userPictureBooks, pictureBookId, &UserPictureBook::PictureBookId);
    return found == _userPictureBooks.end() ? nullptr : &*found;
}
const UserPictureBook* UserPictureBooks::Get(const std::string& pictureBookId) const {
    return const_cast<UserPictureBooks*>(this)->Find(pictureBookId);
}
void UserPictureBooks::AddAndPut(UserPictureBook book) {
    if (auto* known = Find(book.PictureBookId)) {
        *known = std::move(book);
    } else {
        _userPictureBooks.push_back(std::move(book));
    }
}
void UserPictureBooks::AddAndUpdate(UserPictureBook book) {
    if (const auto* known = Find(book.PictureBookId)) {
        Append(book.UserPictureBookRewards, known->UserPictureBookRewards);
        Append(book.UserPictureBookVignettes, known->UserPictureBookVignettes);
    }
    AddAndPut(std::move(book));
}
void UserPictureBooks::AddAndUpdate(std::vector<UserPictureBook> books) {
    for (auto& book : books) AddAndUpdate(std::move(book));
}
bool UserPictureBooks::HasBadge(const std::string& ignorePictureBookId) const {
    return std::ranges::any_of(_userPictureBooks, [&](const UserPictureBook& book) {
        return book.HasProgress() &&
               (ignorePictureBookId.empty() || book.PictureBookId != ignorePictureBookId);
    });
}

}  // namespace game::data
