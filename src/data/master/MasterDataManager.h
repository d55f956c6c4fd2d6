#pragma once

#include "data/master/BaseData.h"
#include "framework/core/Singleton.h"

namespace game::net {
class MasterDataFile;
struct IMasterDataSaltFactory;
}  // namespace game::net

namespace game::data {

struct MasterDataManifest;

// Knows where a file of master data lies.
struct IRepositoryFactory {
    virtual ~IRepositoryFactory() = default;
    virtual std::unique_ptr<net::MasterDataFile> Create(
        const std::string& fileName, Ptr<net::IMasterDataSaltFactory> masterDataSaltFactory) = 0;
};

struct RepositoryInfo {
    Ref<IRepositoryFactory> Factory;
};

// Owns the fixed tables until the next reboot. They exist from the start, and are empty until their files are
// loaded.
class MasterDataManager final : public Singleton<MasterDataManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    MasterDataManager();
    ~MasterDataManager() override;
    void OnDestroyed() override;

    CommonBaseData& Find(const Type& row) const;  // the table of such rows

    void SetInterface(RepositoryInfo info);            // empties all tables
    void Binding(const MasterDataManifest& manifest);  // all tables count as not loaded afterwards

    Task<> PreloadMasterFiles(CancellationToken cancellationToken = {});  // into memory
    // Loads what isn't loaded yet, and tells which files can't be read. Those are tried again the next time.
    Task<std::vector<std::string>> LoadAsync(CancellationToken cancellationToken = {});
    void Load();  // the same at once for the files in memory; a broken one throws
    // Nothing happens for a file that belongs to no table.
    Task<> LoadSingleMasterDataByFileName(std::string fileName, bool forceReload = false,
                                          CancellationToken cancellationToken = {});
    void RemoveDynamicAll();

private:
    struct BoundTable;

    void Withdraw();  // the tables are no longer the current ones
    Task<> LoadTable(std::shared_ptr<BoundTable> table, CancellationToken cancellationToken);

    RepositoryInfo _repositoryInfo;
    Ref<net::IMasterDataSaltFactory> _masterDataSaltFactory;
    std::string _localeCode;  // of the texts
    std::vector<std::shared_ptr<BoundTable>> _tables;
};

// The table itself: Master<CharacterMasterData>().Get(id).
template <class Table>
Table& Master() {
    using Row = typename Table::Row;
    auto* table = s_currentTable<Row>.load(std::memory_order_acquire);
    if (!table) [[unlikely]]
        table = &MasterDataManager::GetInstance()->Find(TypeOf<Row>());
    return static_cast<Table&>(*table);
}

}  // namespace game::data
