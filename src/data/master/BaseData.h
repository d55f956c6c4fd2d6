#pragma once

#include <atomic>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/object/Object.h"
#include "platform/task/Task.h"

// Tables of rows with a text as key, or with their place. Tables are changed on the main thread only; others
// may read while nobody changes them. Rows that a table lets go stay in memory until those that came after
// them go as well, so whoever holds one may finish what he does.
namespace platform {
class RecordList;
}

namespace game::data {

// What a table has to know of its rows.
struct RowTraits {
    std::string_view tableName;  // for messages
    // The text that a row is found by: a field of it, else one that is put together in made. None: rows are
    // found by their place.
    std::string_view (*key)(const void* row, std::string& made);
    bool (*accepts)(const void* row) = nullptr;  // none: every row
    void (*buildup)(void* row) = nullptr;        // computes what the row derives from its fields; may be none
    const void* empty = nullptr;                 // what a look-up gives that finds nothing
    bool isNotFoundDefault = false;              // it gives none instead
    bool isNotFoundSilent = false;               // and isn't logged
};

// Rows that were made together.
struct RowBatch {
    std::shared_ptr<void> owner;
    std::vector<void*> rows;

    static RowBatch Of(std::shared_ptr<RecordList> list);
    template <class List>
    static RowBatch Of(List rows) {
        const auto owner = std::make_shared<List>(std::move(rows));
        RowBatch batch{owner, {}};
        batch.rows.reserve(owner->size());
        for (auto& row : *owner) batch.rows.push_back(&row);
        return batch;
    }
};

// The rows of a table at one moment, in its order.
template <class Row>
class Rows {
public:
    using value_type = Row;
    using Array = std::shared_ptr<const std::vector<const void*>>;

    class iterator {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = Row;
        using reference = const Row&;
        using pointer = const Row*;
        using iterator_category = std::forward_iterator_tag;

        iterator() = default;
        explicit iterator(const void* const* at) : _at(at) {}
        reference operator*() const { return *static_cast<const Row*>(*_at); }
        pointer operator->() const { return &**this; }
        iterator& operator++() { return ++_at, *this; }
        iterator operator++(int) { return iterator(_at++); }
        bool operator==(const iterator&) const = default;

    private:
        const void* const* _at = nullptr;
    };
    using const_iterator = iterator;

    explicit Rows(Array rows) : _rows(std::move(rows)) {}

    iterator begin() const { return iterator(_rows->data()); }
    iterator end() const { return iterator(_rows->data() + _rows->size()); }
    size_t size() const { return _rows->size(); }
    bool empty() const { return _rows->empty(); }
    const Row& operator[](size_t index) const { return *static_cast<const Row*>(_rows->at(index)); }

    // The first row that matches; none without one.
    template <class Match>
    const Row* First(Match&& match) const {
        for (const auto& row : *this) {
            if (match(row)) return &row;
        }
        return nullptr;
    }
    template <class Match>
    std::vector<const Row*> Where(Match&& match) const {
        std::vector<const Row*> found;
        for (const auto& row : *this) {
            if (match(row)) found.push_back(&row);
        }
        return found;
    }

private:
    Array _rows;
};

// Everything that doesn't depend on the type of the rows.
class CommonBaseData {
public:
    using Array = std::shared_ptr<const std::vector<const void*>>;  // rows in their order

    explicit CommonBaseData(const RowTraits& traits) : _traits(traits) {}
    CommonBaseData(const CommonBaseData&) = delete;
    virtual ~CommonBaseData() = default;

    bool Remove(std::string_view key);
    bool RemoveDynamic(std::string_view key);
    void RemoveAll() { Replace({}); }
    void RemoveDynamicAll();
    bool ContainsKey(std::string_view key) const;
    int Count() const;  // without the rows that were added at run time

    // All rows anew. They are built up already.
    void Replace(RowBatch batch);

protected:
    virtual void PostLoad() {}  // follows on Replace

    void AddRow(std::shared_ptr<void> row);
    void AddDynamicRow(std::shared_ptr<void> row);
    const void* Find(std::string_view key) const;  // none when missing
    const void* FindAt(int index) const;
    const void* NotFound(std::string_view key, std::optional<bool> notFoundDefault,
                         std::optional<bool> notFoundSilent) const;
    Array AllRows() const;

private:
    using Index = HashMap<std::string_view, void*>;  // the keys stay in their rows

    void Insert(void* row);
    void Put(Index& index, void* row);

    const RowTraits& _traits;
    Index _data;
    Index _dynamicData;                 // come first, and live until they are removed
    std::deque<std::string> _madeKeys;  // of rows that have no such field
    std::vector<void*> _list;           // of a table without keys
    std::vector<std::shared_ptr<void>> _owners, _formerOwners;
    std::vector<std::shared_ptr<void>> _dynamicOwners, _formerDynamicOwners;
    mutable std::atomic<Array> _arrayCache;
};

// The table of such rows that the manager holds now; none without a manager.
template <class Row>
inline std::atomic<CommonBaseData*> s_currentTable = nullptr;

// A table of one type of rows. A missing key gives the empty row, or none in tables that say so.
template <class TValue>
class BaseData : public CommonBaseData {
public:
    using Row = TValue;
    using CommonBaseData::CommonBaseData;

    void Add(Row row) { AddRow(std::make_shared<Row>(std::move(row))); }
    void AddDynamic(Row row) { AddDynamicRow(std::make_shared<Row>(std::move(row))); }
    void SetAll(std::vector<Row> rows) { Replace(RowBatch::Of(std::move(rows))); }
    const Row* Get(std::string_view key, std::optional<bool> notFoundDefault = std::nullopt,
                   std::optional<bool> notFoundSilent = std::nullopt) const {
        const auto* row = Find(key);
        return static_cast<const Row*>(row ? row : NotFound(key, notFoundDefault, notFoundSilent));
    }
    Rows<Row> GetAll() const { return Rows<Row>(AllRows()); }
};

// A table whose rows are found by their place.
template <class TValue>
class BaseDataList : public CommonBaseData {
public:
    using Row = TValue;
    using CommonBaseData::CommonBaseData;

    void Add(Row row) { AddRow(std::make_shared<Row>(std::move(row))); }
    void SetAll(std::vector<Row> rows) { Replace(RowBatch::Of(std::move(rows))); }
    const Row* Get(int index, std::optional<bool> notFoundDefault = std::nullopt) const {
        const auto* row = FindAt(index);
        return static_cast<const Row*>(row ? row : NotFound({}, notFoundDefault, true));
    }
    Rows<Row> GetAll() const { return Rows<Row>(AllRows()); }
};

}  // namespace game::data
