/*
 * Loads an encrypted master file into memory, then decrypts and parses it when rows are asked for.
 * Preload stores the raw bytes in a shared State, and Read turns them into a RecordList on each
 * call, so parsed rows aren't kept here. State's lock guards the bytes, and a failed Read drops
 * them.
 */
#include "net/storage/DataRepository.h"

#include <mutex>

#include "framework/settings/Credentials.h"
#include "net/http/AesEncryption.h"
#include "platform/file/File.h"
#include "platform/object/Type.h"
#include "platform/record/Json.h"
#include "platform/task/Cancellation.h"

namespace game::net {

namespace {

// What a file of master data holds: its rows as Data.
struct Content {
    const std::shared_ptr<RecordList> data;
    bool hasData = false;
};

// Presents the list to the JSON reader as an optional value: append marks it present and hands out
// the list itself to be filled, clear marks it absent.
constexpr ValueType::Elements c_data{
    .clear = [](void* content) { static_cast<Content*>(content)->hasData = false; },
    .append = [](void* content) -> void* {
        static_cast<Content*>(content)->hasData = true;
        return static_cast<Content*>(content)->data.get();
    },
};

std::shared_ptr<RecordList> ReadContent(std::string_view json, const RecordType& row) {
    Content content{std::make_shared<RecordList>(row)};
    const ValueType data{.shape = Shape::Optional,
                         .size = sizeof(content),
                         .element = &content.data->Form(),
                         .elements = &c_data};
    const RecordType::Source fields[] = {{&content, &data}};
    RecordType file(TypeOf<Content>(), &content, sizeof(content));
    file.Add("Data", fields, 1);
    ReadJson({.shape = Shape::Record, .size = sizeof(content), .record = file}, &content, json, {});
    // Without this check a file that lacks Data would pass for an empty table.
    if (!content.hasData) throw KeyNotFoundException("There is no Data.");
    return content.data;
}

}  // namespace

struct MasterDataFile::State {
    std::string fileName;
    Ptr<IMasterDataSaltFactory> salts;
    Ptr<IMasterDataDownloadPathGetter> paths;
    std::mutex lock;
    std::optional<Bytes> content;  // an empty file is in memory too, and can't be read

    // Takes the State by shared pointer, so a read that is still running outlives its
    // MasterDataFile. The lock is taken only after the await, so it isn't held while the disk
    // works.
    static Task<> Preload(std::shared_ptr<State> self) {
        const auto path = self->paths->GetMasterFilePath(self->fileName);
        if (!File::Exists(path)) co_return;
        auto content = co_await File::ReadAllBytesAsync(path, {});
        std::lock_guard hold(self->lock);
        self->content = std::move(content);
    }
};

MasterDataFile::MasterDataFile(std::string fileName, Ptr<IMasterDataSaltFactory> masterDataSaltFactory,
                               Ptr<IMasterDataDownloadPathGetter> masterDataDownloadPathGetter)
    : _state(std::make_shared<State>()) {
    _state->fileName = std::move(fileName);
    _state->salts = std::move(masterDataSaltFactory);
    _state->paths = std::move(masterDataDownloadPathGetter);
}

MasterDataFile::~MasterDataFile() = default;

Task<> MasterDataFile::Preload() {
    // A second call during a read gets the same task. After a read that found no file, the content
    // is still unset and the next call looks again.
    if (!_preload.IsCompleted()) return _preload;
    {
        std::lock_guard hold(_state->lock);
        if (_state->content) return {};
    }
    return _preload = State::Preload(_state);
}

bool MasterDataFile::IsInMemory() const {
    std::lock_guard hold(_state->lock);
    return _state->content.has_value();
}

void MasterDataFile::Release() {
    std::lock_guard hold(_state->lock);
    _state->content.reset();
}

std::shared_ptr<RecordList> MasterDataFile::ReadRows(const RecordType& row) {
    std::shared_ptr<RecordList> all;
    Read(row, [&](const std::shared_ptr<RecordList>& rows) { all = rows; });
    // all stays null when the content isn't in memory, since Read then returns without calling the
    // function.
    return all ? all : std::make_shared<RecordList>(row);
}

void MasterDataFile::Read(const RecordType& row, Callback<void(const std::shared_ptr<RecordList>&)> take) {
    // Held while take runs, and the mutex isn't recursive: take must not call Preload, IsInMemory,
    // Release or a read on this same file.
    std::lock_guard hold(_state->lock);
    if (!_state->content) return;
    const auto& fileName = _state->fileName;
    try {
        static const std::string s_password = Credentials::Encryption_Settings_PRODUCTION();
        const auto json =
            AesEncryption::Decrypt(*_state->content, BytesOf(s_password), _state->salts->Create(fileName));
        // Inside the try on purpose: an exception from take also counts as corruption. Rows that
        // EachRow handed over before the failure are not taken back.
        take(ReadContent(TextOf(json), row));
    } catch (...) {
        // Dropping the bytes makes IsInMemory false, so the next Preload reads the disk again
        // instead of returning early.
        _state->content.reset();
        throw MasterDataCorruptedException(fileName,
                                           "Master data is corrupted and removed from cache: " + fileName,
                                           std::current_exception());
    }
}

}  // namespace game::net
