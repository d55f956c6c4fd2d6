#pragma once

#include "data/records/User.h"
#include "data/user/DataChangeNotifier.h"
#include "data/user/RecordStore.h"
#include "net/storage/UserDataRepository.h"

// The player's items: one record for each kind, with how many there are.
namespace game::data {

class UserItemData final : public ThrottledDataChangeNotifier {
public:
    using Shared = std::shared_ptr<UserItem>;
    using Repository = net::IDataRepository<UserItemData, UserItem>;

    void SetInterface(Ref<Repository> repository) { _repository = std::move(repository); }
    void InitializeData(std::vector<UserItem> items) { _repository->InitializeData(std::move(items)); }
    void Load();

    Shared Get(const std::string& uniqueId) const { return _items.Get(uniqueId); }
    Shared FindByItemId(const std::string& itemId) const;
    std::vector<Shared> GetAll() const { return _items.GetAll(); }
    void Add(UserItem item);
    void AddAndUpdate(UserItem item);  // changes the record of its kind when there is one
    bool Remove(const std::string& uniqueId);
    void SetAll(std::vector<UserItem> items);

private:
    RecordStore<UserItem> _items;
    Ref<Repository> _repository;
};

class UserItems final : public Object {
public:
    using Shared = UserItemData::Shared;

    void InitializeData(std::vector<UserItem> items) { Table().InitializeData(std::move(items)); }
    void Put(std::vector<UserItem> items) { Table().SetAll(std::move(items)); }
    void Remove(const std::string& uniqueId) { Table().Remove(uniqueId); }
    void AddAndUpdate(UserItem item) { Table().AddAndUpdate(std::move(item)); }
    void AddAndUpdateAll(std::vector<UserItem> items);
    std::vector<Shared> GetAll() const { return Table().GetAll(); }
    Shared Get(const std::string& uniqueId) const { return Table().Get(uniqueId); }
    Shared GetByItemId(const std::string& itemId) const;  // of a kind that isn't owned one that counts none
    Shared GetCommonTicket() const;
    bool HasItem(const std::string& itemId) const;
    Subscription Subscribe(std::function<void()> handler) { return Table().Subscribe(std::move(handler)); }

private:
    static UserItemData& Table();
};

}  // namespace game::data
