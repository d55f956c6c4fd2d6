/*
 * Keeps one table for each entry of MasterTableInfos() and fills it from the files of a release.
 * The constructor makes the tables and puts them in the slots that Master() reads, so they can be
 * found before there is data. SetInterface has to come before Binding, which creates the files
 * through its factory; Binding has to come before a load. A load reads a RowBatch apart from the
 * table, builds its rows up and hands it over whole at the end, which lets the slow part run on a
 * worker.
 */
#include "data/master/MasterDataManager.h"

#include "data/master/MasterDataManifest.h"
#include "data/master/TableInfo.h"
#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::data {

// Held by shared_ptr, as a running LoadTable has to keep its table alive even if the manager goes
// meanwhile.
struct MasterDataManager::BoundTable {
    explicit BoundTable(const TableInfo& info) : info(info), rows(info.create(info.traits)) {}

    // Reads the file and builds its rows up, on any thread. A row whose build-up fails is left out.
    RowBatch Read(net::MasterDataFile& from, const std::string& localeCode) const {
        auto batch = info.read(from, localeCode);
        if (info.traits.buildup) std::erase_if(batch.rows, [&](void* row) { return !BuildUp(row); });
        return batch;
    }
    bool BuildUp(void* row) const {
        try {
            info.traits.buildup(row);
            return true;
        } catch (const std::exception& error) {
            std::string made;
            // The view that key() returns may point into made, so made has to outlive it. Tables
            // found by place have no key function.
            const std::string key(info.traits.key ? info.traits.key(row, made) : "");
            Log::Warning(std::string(info.traits.tableName) + " leaves out [" + key + "]: " + error.what());
            return false;
        }
    }
    void Take(RowBatch batch) {
        rows->Replace(std::move(batch));
        file->Release();  // another load reads it again
        isLoaded = true;
    }

    const TableInfo& info;
    const std::unique_ptr<CommonBaseData> rows;
    std::shared_ptr<net::MasterDataFile> file;  // none before the first release is known
    bool isLoaded = false;
};

MasterDataManager::MasterDataManager() {
    for (const auto& info : MasterTableInfos()) {
        _tables.push_back(std::make_shared<BoundTable>(info));
        info.current = _tables.back()->rows.get();
    }
}
MasterDataManager::~MasterDataManager() { Withdraw(); }

void MasterDataManager::OnDestroyed() {
    Singleton::OnDestroyed();
    Withdraw();
}

void MasterDataManager::Withdraw() {
    for (const auto& table : _tables) {
        auto* own = table->rows.get();
        // Clears the slot only while it still holds this manager's table; one that a newer manager
        // has put there stays. That also makes the second call, from the destructor after
        // OnDestroyed, harmless.
        table->info.current.compare_exchange_strong(own, nullptr);
    }
}

CommonBaseData& MasterDataManager::Find(const Type& row) const {
    // Types are compared by address. The row type has to be one that MasterTableInfos() lists.
    const auto table = std::ranges::find(_tables, &row, [](const auto& each) { return &each->info.row; });
    return *(*table)->rows;
}

void MasterDataManager::SetInterface(RepositoryInfo info) {
    _repositoryInfo = std::move(info);
    for (const auto& table : _tables) {
        // Without a file, loads pass the table over until Binding runs, and a load under way finds
        // that its file is no longer the bound one.
        table->file.reset();
        table->rows->Replace({});
    }
}

void MasterDataManager::Binding(const MasterDataManifest& manifest) {
    _masterDataSaltFactory = New<MasterDataSaltFactory>(manifest);
    // Taken once for all loads of this binding: texts in another language need a new Binding.
    _localeCode = Localization::GetCurrentLocaleCode();
    for (const auto& table : _tables) {
        table->file = _repositoryInfo.Factory->Create(
            MasterFineNameGetter::GetFileName(table->info.row.Name()), _masterDataSaltFactory);
        table->isLoaded = false;
    }
}

Task<> MasterDataManager::PreloadMasterFiles(CancellationToken cancellationToken) {
    std::vector<Task<>> files;
    for (const auto& table : _tables) {
        if (table->file) files.push_back(table->file->Preload());
    }
    co_await wait::WithToken(wait::All(std::move(files)), cancellationToken);
}

Task<> MasterDataManager::LoadTable(std::shared_ptr<BoundTable> table, CancellationToken cancellationToken) {
    const auto file = table->file;
    // Keeps the salts alive if Binding replaces the factory while this load waits.
    const auto salts = _masterDataSaltFactory;
    if (!file->IsInMemory()) co_await file->Preload();
    // The locale is copied, since Binding may change the member while the worker reads.
    auto batch = co_await wait::OnWorker(
        [table, file, locale = _localeCode] { return table->Read(*file, locale); }, cancellationToken);
    if (table->file == file) table->Take(std::move(batch));  // else another release was bound meanwhile
}

Task<std::vector<std::string>> MasterDataManager::LoadAsync(CancellationToken cancellationToken) {
    std::vector<Task<>> loads;
    for (const auto& table : _tables) {
        if (table->file && !table->isLoaded) loads.push_back(LoadTable(table, cancellationToken));
    }
    std::vector<std::string> failedFiles;
    for (auto& load : loads) {
        try {
            // A corrupted file is noted and the next load awaited; any other exception leaves
            // LoadAsync.
            co_await load;
        } catch (const MasterDataCorruptedException& error) {
            Log::Warning(error.FileName() + " is broken: " + MessageOf(error.Inner()));
            failedFiles.push_back(error.FileName());
        }
    }
    co_return failedFiles;
}

void MasterDataManager::Load() {
    for (const auto& table : _tables) {
        if (table->file && !table->isLoaded && table->file->IsInMemory())
            table->Take(table->Read(*table->file, _localeCode));
    }
}

Task<> MasterDataManager::LoadSingleMasterDataByFileName(std::string fileName, bool forceReload,
                                                         CancellationToken cancellationToken) {
    // For example, master_items.json gives Item and so ItemMasterData, the name under which
    // MasterTables.cpp lists the table.
    const auto tableName = MasterTypeNameGetter::GetTypeNameFromFileName(fileName) + "MasterData";
    const auto found =
        std::ranges::find(_tables, tableName, [](const auto& table) { return table->info.traits.tableName; });
    if (found == _tables.end() || !(*found)->file || ((*found)->isLoaded && !forceReload)) co_return;
    co_await LoadTable(*found, cancellationToken);
}

void MasterDataManager::RemoveDynamicAll() {
    for (const auto& table : _tables) table->rows->RemoveDynamicAll();
}

}  // namespace game::data
