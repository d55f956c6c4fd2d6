/*
 * Keeps a list of notices in memory, in the order they came, until they are cleared, all at once
 * or by id.
 */
#pragma once

#include <algorithm>

#include "data/records/Notices.h"
#include "platform/object/Object.h"

namespace game::data {

// The notices that wait to be shown.
class InGameNoticeDataCache final : public Object {
public:
    const std::vector<InGameNotice>& GetAll() const { return _inGameNotices; }
    bool ExistsInGameNotice() const { return !_inGameNotices.empty(); }
    // Drops whatever still waited, while Add keeps it and appends without looking for duplicates.
    void Put(std::vector<InGameNotice> notices) { _inGameNotices = std::move(notices); }
    void Add(const std::vector<InGameNotice>& notices) {
        _inGameNotices.insert(_inGameNotices.end(), notices.begin(), notices.end());
    }
    void Clear() { _inGameNotices.clear(); }
    void Clear(const std::vector<std::string>& postedIgnIds) {
        // Ids that match no notice are ignored, and an empty list removes nothing.
        std::erase_if(_inGameNotices, [&](const InGameNotice& notice) {
            return std::ranges::find(postedIgnIds, notice.Id) != postedIgnIds.end();
        });
    }

private:
    std::vector<InGameNotice> _inGameNotices;
};

}  // namespace game::data
