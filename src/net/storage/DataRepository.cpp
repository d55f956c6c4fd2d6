#include "net/storage/DataRepository.h"

#include <mutex>

#include "framework/settings/Credentials.h"
#include "net/http/AesEncryption.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/task/Cancellation.h"

namespace game::net {

struct MasterDataFile::State {
    std::string fileName;
    Ptr<IMasterDataSaltFactory> salts;
    Ptr<IMasterDataDownloadPathGetter> paths;
    std::mutex lock;
    std::optional<Bytes> content;  // an empty file is in memory too, and can't be read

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

void MasterDataFile::Require(bool hasData) {
    if (!hasData) throw KeyNotFoundException("There is no Data.");
}

void MasterDataFile::Read(const ValueType& type, void* content, Callback<void()> take) {
    std::lock_guard hold(_state->lock);
    if (!_state->content) return;
    const auto& fileName = _state->fileName;
    try {
        static const std::string s_password = Credentials::Encryption_Settings_PRODUCTION();
        const auto json =
            AesEncryption::Decrypt(*_state->content, BytesOf(s_password), _state->salts->Create(fileName));
        ReadJson(type, content, TextOf(json), {});
        take();
    } catch (...) {
        _state->content.reset();
        throw MasterDataCorruptedException(fileName,
                                           "Master data is corrupted and removed from cache: " + fileName,
                                           std::current_exception());
    }
}

}  // namespace game::net
