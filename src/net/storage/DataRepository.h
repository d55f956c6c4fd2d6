#pragma once

#include <memory>
#include <optional>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/object/Exception.h"
#include "platform/object/Implements.h"
#include "platform/record/RecordList.h"
#include "platform/task/Task.h"

namespace game::net {

// Fills a table in two steps: what takes time ahead, the rows when the table asks.
template <class TData, class TValue>
struct IDataRepository {
    virtual ~IDataRepository() = default;
    virtual Task<> PreloadFile() = 0;
    virtual void Load(TData& data) = 0;
    virtual void InitializeData(std::vector<TValue> value) = 0;
};

struct IMasterDataSaltFactory {
    virtual ~IMasterDataSaltFactory() = default;
    virtual Bytes Create(const std::string& masterFileName) = 0;
};

struct IMasterDataDownloadPathGetter {
    virtual ~IMasterDataDownloadPathGetter() = default;
    virtual std::string GetMasterFilePath(const std::string& fileName) = 0;
};

// A file of master data can't be read. It was dropped from memory and is to be downloaded again.
class MasterDataCorruptedException : public Exception {
public:
    MasterDataCorruptedException(std::string fileName, std::string message,
                                 std::exception_ptr inner = nullptr)
        : Exception(std::move(message), std::move(inner)), _fileName(std::move(fileName)) {}
    std::string_view TypeName() const override { return "MasterDataCorruptedException"; }
    const std::string& FileName() const { return _fileName; }

private:
    std::string _fileName;
};

// One encrypted file of master data: read ahead, decrypted and parsed when its rows are wanted. Reading goes
// on asynchronously; the rest may happen on any thread.
class MasterDataFile {
public:
    MasterDataFile(std::string fileName, Ptr<IMasterDataSaltFactory> masterDataSaltFactory,
                   Ptr<IMasterDataDownloadPathGetter> masterDataDownloadPathGetter);
    ~MasterDataFile();

    Task<> Preload();  // nothing when the file is missing or in memory already
    bool IsInMemory() const;
    void Release();  // from memory
    // Its rows, which the description of one makes; none for a file that isn't in memory. One that can't be
    // read throws MasterDataCorruptedException.
    std::shared_ptr<RecordList> ReadRows(const RecordType& row);
    // Gives the file's rows to the function, one by one. If that refuses one, the file counts as broken too.
    template <class TSubValue, class Take>
    void EachRow(Take take) {
        Read(TSubValue::DescribeRecord(), [&](const std::shared_ptr<RecordList>& rows) {
            for (auto* row : rows->Records()) take(std::move(*static_cast<TSubValue*>(row)));
        });
    }

private:
    struct State;
    void Read(const RecordType& row, Callback<void(const std::shared_ptr<RecordList>&)> take);

    std::shared_ptr<State> _state;
    Task<> _preload;  // the last one; those who ask meanwhile share it
};

// The rows of a master table whose file holds them in another form than the table.
template <class TData, class TValue, class TSubValue>
class CustomDataRepository : public Object, public Implements<IDataRepository<TData, TValue>> {
public:
    using ConvertFunc = TValue (*)(TSubValue);

    CustomDataRepository(std::string fileName, Ptr<IMasterDataSaltFactory> masterDataSaltFactory,
                         Ptr<IMasterDataDownloadPathGetter> masterDataDownloadPathGetter,
                         ConvertFunc convertFunc)
        : _file(std::move(fileName), std::move(masterDataSaltFactory),
                std::move(masterDataDownloadPathGetter)),
          _convertFunc(convertFunc) {}

    Task<> PreloadFile() override { return _file.Preload(); }
    void Load(TData& data) override {
        _file.EachRow<TSubValue>([&](TSubValue row) { data.Add(_convertFunc(std::move(row))); });
    }
    void InitializeData(std::vector<TValue>) override {}

private:
    MasterDataFile _file;
    ConvertFunc _convertFunc;
};

template <class TData, class TValue>
class DataRepository final : public CustomDataRepository<TData, TValue, TValue> {
public:
    DataRepository(std::string fileName, Ptr<IMasterDataSaltFactory> masterDataSaltFactory,
                   Ptr<IMasterDataDownloadPathGetter> masterDataDownloadPathGetter)
        : CustomDataRepository<TData, TValue, TValue>(std::move(fileName), std::move(masterDataSaltFactory),
                                                      std::move(masterDataDownloadPathGetter),
                                                      [](TValue row) { return row; }) {}
};

}  // namespace game::net
