/*
 * Keeps a table's rows as untyped pointers, indexed by key or listed by place, beside owners that
 * hold their memory. Replace exchanges everything and passes each row through Insert, while rows
 * added at run time have an index of their own that Find and AllRows prefer. Each change drops the
 * array that AllRows caches, so the next call gathers it anew.
 */
#include "data/master/BaseData.h"

#include "framework/async/ExceptionHelper.h"
#include "platform/record/RecordList.h"

namespace game::data {

RowBatch RowBatch::Of(std::shared_ptr<RecordList> list) {
    auto rows = list->Records();
    return {std::move(list), std::move(rows)};
}

bool CommonBaseData::Remove(std::string_view key) {
    _arrayCache = Array();
    // Only the index entry goes. The owner stays, so pointers handed out earlier still hold.
    return !key.empty() && _data.Remove(key);
}

bool CommonBaseData::RemoveDynamic(std::string_view key) {
    _arrayCache = Array();
    return !key.empty() && _dynamicData.Remove(key);
}

void CommonBaseData::RemoveDynamicAll() {
    _arrayCache = Array();
    _dynamicData.Clear();
    // Calls with nothing to remove must not push out the former owners, whose rows may still be in
    // use.
    if (!_dynamicOwners.empty()) _formerDynamicOwners = std::exchange(_dynamicOwners, {});
}

bool CommonBaseData::ContainsKey(std::string_view key) const {
    return !key.empty() && (_data.Contains(key) || _dynamicData.Contains(key));
}

int CommonBaseData::Count() const { return _traits.key ? _data.Count() : static_cast<int>(_list.size()); }

void CommonBaseData::Put(Index& index, void* row) {
    std::string made;
    auto key = _traits.key(row, made);
    // The index holds only a view of the key. A deque doesn't move its elements when it grows at
    // the end, so earlier views stay valid.
    if (!made.empty()) key = _madeKeys.emplace_back(std::move(made));
    index[key] = row;
}

void CommonBaseData::Insert(void* row) {
    if (_traits.accepts && !_traits.accepts(row)) return;
    if (_traits.key) {
        Put(_data, row);
    } else {
        _list.push_back(row);
    }
}

void CommonBaseData::Replace(RowBatch batch) {
    RemoveDynamicAll();
    _data.Clear();
    _madeKeys.clear();
    _list.clear();
    // Keeps one generation back: when C replaces B, the rows of B stay and those of A are
    // released.
    _formerOwners = std::exchange(_owners, {std::move(batch.owner)});
    (_traits.key ? _data.Reserve(batch.rows.size()) : _list.reserve(batch.rows.size()));
    for (auto* row : batch.rows) Insert(row);
    PostLoad();
}

void CommonBaseData::AddRow(std::shared_ptr<void> row) {
    _arrayCache = Array();
    Insert(row.get());
    _owners.push_back(std::move(row));
}

void CommonBaseData::AddDynamicRow(std::shared_ptr<void> row) {
    if (_traits.accepts && !_traits.accepts(row.get())) return;
    _arrayCache = Array();
    // Put calls the key function, so only tables with keys can take such rows.
    Put(_dynamicData, row.get());
    _dynamicOwners.push_back(std::move(row));
}

const void* CommonBaseData::Find(std::string_view key) const {
    if (key.empty()) return nullptr;
    if (!_dynamicData.IsEmpty()) {
        if (auto* const* row = _dynamicData.Find(key)) return *row;
    }
    return _data.GetOr(key);
}

const void* CommonBaseData::FindAt(int index) const {
    return index >= 0 && index < static_cast<int>(_list.size()) ? _list[index] : nullptr;
}

const void* CommonBaseData::NotFound(std::string_view key, std::optional<bool> notFoundDefault,
                                     std::optional<bool> notFoundSilent) const {
    if (!key.empty() && !notFoundSilent.value_or(_traits.isNotFoundSilent))
        CrashReporter::Log("NotFound " + std::string(_traits.tableName) + " [" + std::string(key) + "]");
    // What the caller passes goes before the table's own setting.
    return notFoundDefault.value_or(_traits.isNotFoundDefault) ? nullptr : _traits.empty;
}

CommonBaseData::Array CommonBaseData::AllRows() const {
    if (auto cached = _arrayCache.load()) return cached;
    auto rows = std::make_shared<std::vector<const void*>>(_list.begin(), _list.end());
    rows->reserve(rows->size() + _data.size() + _dynamicData.size());
    // With a and b in _data and b and c added at run time, the result is a, the added b, then c.
    for (const auto& [key, row] : _data) rows->push_back(_dynamicData.GetOr(key, row));
    for (const auto& [key, row] : _dynamicData) {
        if (!_data.Contains(key)) rows->push_back(row);
    }
    _arrayCache = rows;
    return rows;
}

}  // namespace game::data
