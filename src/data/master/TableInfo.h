#pragma once

#include "data/master/BaseData.h"
#include "net/storage/DataRepository.h"

namespace game::data {

// A fixed table: its rows, and how they come out of its file. Reading may happen on any thread.
struct TableInfo {
    RowTraits traits;
    const Type& row;
    std::atomic<CommonBaseData*>& current;
    CommonBaseData* (*create)(const RowTraits& traits);  // who asks owns it
    RowBatch (*read)(net::MasterDataFile& file, const std::string& localeCode);
};
const std::vector<TableInfo>& MasterTableInfos();

}  // namespace game::data
