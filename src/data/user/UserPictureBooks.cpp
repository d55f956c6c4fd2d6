#include "data/user/UserPictureBooks.h"

#include "data/user/UserDataManager.h"

namespace game::data {

namespace {
struct {
    const std::string& operator()(const UserPictureBookCharacter& entry) const { return entry.CharacterId; }
    const std::string& operator()(const UserPictureBookOrnament& entry) const { return entry.OrnamentId; }
} constexpr IdOf;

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
    Table().SetAll(std::move(entries), IdOf);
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
        if (const auto known = Table().Get(IdOf(entry))) Append(entry.Details, known->Details);
        Table().Set(IdOf(entry), std::move(entry));
    }
}

template class UserPictureBookEntries<UserPictureBookCharacter>;
template class UserPictureBookEntries<UserPictureBookOrnament>;

void UserPictureBooks::AddAndUpdate(UserPictureBook book) {
    if (const auto known = Get(book.PictureBookId)) {
        Append(book.UserPictureBookRewards, known->UserPictureBookRewards);
        Append(book.UserPictureBookVignettes, known->UserPictureBookVignettes);
    }
    AddAndPut(std::move(book));
}
void UserPictureBooks::AddAndUpdate(std::vector<UserPictureBook> books) {
    for (auto& book : books) AddAndUpdate(std::move(book));
}
bool UserPictureBooks::HasBadge(const std::string& ignorePictureBookId) const {
    return _userPictureBooks.First([&](const UserPictureBook& book) {
        return book.HasProgress() && book.PictureBookId != ignorePictureBookId;
    }) != nullptr;
}

}  // namespace game::data
