#pragma once

#include "data/records/PictureBook.h"
#include "data/user/RecordStore.h"
#include "platform/object/Object.h"

// What the player has met, and how far each picture book is.
namespace game::data {

// Characters or ornaments by their kind.
template <class Entry>
class UserPictureBookEntries : public Object {
public:
    using Shared = std::shared_ptr<Entry>;

    void Put(std::vector<Entry> entries);
    std::vector<Shared> GetAll() const { return Table().GetAll(); }
    Shared GetFilteredById(const std::string& masterId) const { return Table().Get(masterId); }
    bool HasNew() const;
    void RemoveNewBadge(const std::string& masterId);
    void AddAndUpdate(std::vector<Entry> entries);  // the details of what was known stay, after the new ones

private:
    static RecordStore<Entry>& Table();
};
extern template class UserPictureBookEntries<UserPictureBookCharacter>;
extern template class UserPictureBookEntries<UserPictureBookOrnament>;

class UserPictureBookCharacters final : public UserPictureBookEntries<UserPictureBookCharacter> {
public:
    bool HasNewCharacter() const { return HasNew(); }
    Shared GetFilteredByCharacterId(const std::string& characterId) const {
        return GetFilteredById(characterId);
    }
};
class UserPictureBookOrnaments final : public UserPictureBookEntries<UserPictureBookOrnament> {
public:
    bool HasNewOrnament() const { return HasNew(); }
    Shared GetFilteredByOrnamentId(const std::string& ornamentId) const {
        return GetFilteredById(ornamentId);
    }
};

class UserPictureBooks final : public Object {
public:
    using Shared = std::shared_ptr<UserPictureBook>;

    void Put(std::vector<UserPictureBook> books) {
        _userPictureBooks.SetAll(std::move(books), &UserPictureBook::PictureBookId);
    }
    void AddAndPut(UserPictureBook book) { _userPictureBooks.Set(book.PictureBookId, std::move(book)); }
    // Rewards and vignettes of the known one stay, after the new ones.
    void AddAndUpdate(UserPictureBook book);
    void AddAndUpdate(std::vector<UserPictureBook> books);
    Shared Get(const std::string& pictureBookId) const {  // none when missing
        return _userPictureBooks.Get(pictureBookId);
    }
    // A survey rate has risen, and the player hasn't seen it.
    bool HasBadge(const std::string& ignorePictureBookId = {}) const;

private:
    RecordStore<UserPictureBook> _userPictureBooks;
};

}  // namespace game::data
