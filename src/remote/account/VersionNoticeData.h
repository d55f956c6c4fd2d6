#pragma once

#include "net/storage/LocalFileManager.h"

namespace game::remote {

// Counts logins for which the server recommends a newer version of the app, so that a notice comes with the
// first and then with every sixth of them.
struct VersionNoticeData {
    static constexpr int AtCount = 5;
    int NoticeCount = 0;

    bool IsNotice() const { return NoticeCount == 1; }
    void CountUp() { NoticeCount = NoticeCount > AtCount ? 1 : NoticeCount + 1; }
    void Reset() { NoticeCount = 0; }
    FIELDS(VersionNoticeData, NoticeCount)
};

// The record on this device.
class VersionNoticeDataLocal final : public Object {
public:
    explicit VersionNoticeDataLocal(const net::LocalFileManager& localFileManager)
        : _localFileStorage(localFileManager.Get<VersionNoticeData>()) {}

    void Save(const VersionNoticeData& noticeData) { _localFileStorage.Save(noticeData); }
    VersionNoticeData Load() const { return _localFileStorage.Load(); }

private:
    net::LocalFileStorage<VersionNoticeData> _localFileStorage;
};

}  // namespace game::remote
