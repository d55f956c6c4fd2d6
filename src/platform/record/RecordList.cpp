/*
 * Keeps records of a described type in raw blocks and shows them to the formats as a list, through
 * functions that get the list as a plain pointer. The type's Life makes and ends each record.
 * Blocks are added but not moved, so a record's address holds until Clear() or the destructor.
 */
#include "platform/record/RecordList.h"

#include <algorithm>

namespace platform {

namespace {

constexpr size_t c_firstBlock = 4, c_largestBlock = 1024;

RecordList& ListAt(void* value) { return *static_cast<RecordList*>(value); }
const RecordList& ListAt(const void* value) { return *static_cast<const RecordList*>(value); }

constexpr ValueType::Elements c_elements{
    .clear = [](void* list) { ListAt(list).Clear(); },
    .add = [](void* list, ValueType::Fill, ValueType::Fill fill) { fill(ListAt(list).Add()); },
    .append = [](void* list) { return ListAt(list).Add(); },
    .each =
        [](const void* list, ValueType::Visit visit) {
            for (const void* record : ListAt(list).Records()) visit(nullptr, record);
        },
    .count = [](const void* list) { return ListAt(list).Records().size(); },
};

}  // namespace

RecordList::RecordList(const RecordType& type)
    : _type(type),
      _element{.shape = Shape::Record, .size = static_cast<uint32_t>(type.Size()), .record = type},
      _form{.shape = Shape::List, .size = sizeof(RecordList), .element = &_element, .elements = &c_elements} {
}

RecordList::~RecordList() { Clear(); }

void* RecordList::Add() {
    if (_free == 0) {
        // Blocks double from 4 to 1024 records: at first 0 * 2 is clamped to 4, then come 8 and
        // 16.
        const auto next = std::clamp(_blockSize * 2, c_firstBlock, c_largestBlock);
        _blocks.push_back(std::make_unique_for_overwrite<std::byte[]>(next * _type.Size()));
        _blockSize = _free = next;
    }
    auto* place = _blocks.back().get() + (_blockSize - _free) * _type.Size();
    _records.push_back(place);
    try {
        _type.GetLife().make(place);
    } catch (...) {
        // _free is not lowered yet, so the next Add() takes the same place again.
        _records.pop_back();
        throw;
    }
    --_free;
    return place;
}

void RecordList::Clear() {
    for (auto* record : _records) _type.GetLife().end(record);
    _records.clear();
    _blocks.clear();
    _blockSize = _free = 0;
}

}  // namespace platform
