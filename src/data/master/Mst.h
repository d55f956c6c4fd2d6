#pragma once

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"

// How the game reads its fixed tables: Inject<MstCharacters> asks for an accessor, and "class MstCharacters;"
// declares it. An accessor keeps nothing: every call asks the table as it is. Members and arguments that are
// asked for by IMstX get the MstX; there is no other implementation, since tests can fill the tables
// themselves. Get gives the table's answer for a missing key (MasterTables.h), every other look-up none
// unless it says otherwise.
namespace game::data {

template <class T>
using Found = std::vector<const T*>;

template <class Table>
class Mst : public Object {
public:
    using Row = typename Table::Row;

    const Row* Get(const std::string& masterId) const { return Master<Table>().Get(masterId); }
    Rows<Row> GetAll() const { return Master<Table>().GetAll(); }
};

}  // namespace game::data
