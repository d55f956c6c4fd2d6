#include "data/user/UserItems.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDataManager.h"

namespace game::data {

void UserItemData::Load() {
    Initialize();
    _items.Clear();
    _repository->Load(*this);
}
UserItemData::Shared UserItemData::FindByItemId(const std::string& itemId) const {
    return _items.First([&](const UserItem& item) { return item.ItemId == itemId; });
}
void UserItemData::Add(UserItem item) {
    if (!item.IsEmpty()) _items.Set(item.Id, std::move(item));
    NotifyChanged();
}
void UserItemData::AddAndUpdate(UserItem item) {
    const auto held = FindByItemId(item.ItemId);
    if (!held) return Add(std::move(item));
    if (item.Id.empty()) item.Id = held->Id;
    if (item.Id != held->Id) _items.Rename(held->Id, item.Id);
    *held = std::move(item);
    NotifyChanged();
}
bool UserItemData::Remove(const std::string& uniqueId) {
    const bool isRemoved = _items.Remove(uniqueId);
    NotifyChanged();
    return isRemoved;
}
void UserItemData::SetAll(std::vector<UserItem> items) {
    _items.Clear();
    for (auto& item : items) Add(std::move(item));
    NotifyChanged();
}

UserItemData& UserItems::Table() { return UserDataManager::GetInstance()->UserItemData; }

void UserItems::AddAndUpdateAll(std::vector<UserItem> items) {
    for (auto& item : items) AddAndUpdate(std::move(item));
}
UserItems::Shared UserItems::GetByItemId(const std::string& itemId) const {
    if (auto held = Table().FindByItemId(itemId)) return held;
    return std::make_shared<UserItem>(itemId, "", 0, Master<ItemMasterData>().Get(itemId)->ItemType);
}
UserItems::Shared UserItems::GetCommonTicket() const {
    return GetByItemId(Master<ConstMasterData>().Get("GENERAL_GACHA_TICKET_ITEM_ID")->Value);
}
bool UserItems::HasItem(const std::string& itemId) const {
    const auto held = Table().FindByItemId(itemId);
    return held && held->ItemNum > 0;
}

}  // namespace game::data
