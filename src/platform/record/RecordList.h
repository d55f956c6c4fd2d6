#pragma once

#include <memory>
#include <vector>

#include "platform/record/RecordType.h"

namespace platform {

// Records of a type that only the description knows, so that a hundred tables need no code of their own. They
// keep their places while more come.
class RecordList {
public:
    explicit RecordList(const RecordType& type);
    RecordList(const RecordList&) = delete;
    ~RecordList();

    const std::vector<void*>& Records() const { return _records; }
    void* Add();
    void Clear();

    const ValueType& Form() const { return _form; }  // as which the formats read and write it

private:
    const RecordType& _type;
    const ValueType _element;
    const ValueType _form;
    std::vector<std::unique_ptr<std::byte[]>> _blocks;
    size_t _blockSize = 0;  // in records
    size_t _free = 0;       // in the last block
    std::vector<void*> _records;
};

}  // namespace platform
