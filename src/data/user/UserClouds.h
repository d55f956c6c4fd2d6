#pragma once

#include "data/records/User.h"
#include "data/user/RecordStore.h"

// Which cells of the world map's clouds are open.
namespace game::data {

struct UserCloudSheet {
    int SheetW = 0;  // column and row of the cell
    int SheetH = 0;
    bool IsCovered = true;
    bool Dirty = false;  // the client has opened or covered it on its own

    static std::string CreateUniqueId(int w, int h) { return std::to_string(w) + "_" + std::to_string(h); }
    std::string UniqueId() const { return CreateUniqueId(SheetW, SheetH); }
};

// A cell that nobody has touched is covered.
class UserCloudSheetData {
public:
    bool IsValidCloud(int w, int h) const;  // covered
    void InvalidCloud(int w, int h);        // opens it
    void ValidCloud(int w, int h) { _sheets.Remove(UserCloudSheet::CreateUniqueId(w, h)); }
    bool IsDirtyCloud() const;
    std::vector<std::shared_ptr<UserCloudSheet>> GetAll() const { return _sheets.GetAll(); }
    void ApplyHiddenCloud(const std::vector<UserCloud>& userClouds);  // open in the server's eyes
    // Open cells that the server doesn't know are covered again; without any cells nothing happens.
    void UpdateHideCloud(const std::vector<UserCloud>& userClouds);

private:
    RecordStore<UserCloudSheet> _sheets;
};

}  // namespace game::data
